#pragma once

#include <vector>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "platform/camera/Material.h"
#include "platform/camera/VolumeSettings.h"
#include "platform/math/Vector2.h"
#include "platform/record/Enum.h"

namespace game::ui {

// An effect over the whole picture: its settings, and how much of it is shown at the moment. Whoever draws
// it reads the current instance of its type.
class BaseVolume : public VolumeSettings, public CancellationOwner {
public:
    static constexpr float DefaultChangeTime = 0.1f;  // seconds

    // While the handle is held, the effect grows to its full strength and stays there. The newest request
    // says how long that takes.
    [[nodiscard]] AutoReleaseHandle Play(float time);

    float Speed() const { return _speed; }  // of the changes
    void SetSpeed(float speed) { _speed = speed; }

protected:
    void OnDestroyed() override { EndAppTask(); }
    float StrengthRate() const { return _strengthRate; }  // 0 to 1

private:
    struct StrengthParam {
        float Value = 0;
        float ChangeTime = DefaultChangeTime;
    };
    void FollowNewest(const AutoReleaseStackProvider<StrengthParam>& requests);
    Task<> ChangeStrength(float value, float changeTime, CancellationToken cancellationToken);

    AsyncFlow::CancellableTaskTokenSource _change;
    float _speed = 1;
    float _strengthRate = 0;
    std::shared_ptr<AutoReleaseStackProvider<StrengthParam>> _requests;
};

class BlurVolume : public BaseVolume {
public:
    Serialized<int> blurSize{"blurSize", 8};       // 0 to 32
    Serialized<float> strength{"strength"};        // 0 to 0.5
    Serialized<float> clearRadius{"clearRadius"};  // 0 to 1
    Serialized<Vector2> clearCentre{"clearCentre", Vector2{0.5f, 0.5f}};
    Serialized<bool> downSample{"downSample", true};

    bool IsActive() const { return blurSize >= 1 && GetStrength() > 0; }
    float GetStrength() const { return strength * StrengthRate(); }
};

class DoFVolume final : public BaseVolume {
public:
    Serialized<int> blurSize{"blurSize", 8};           // 0 to 32
    Serialized<float> strength{"strength"};            // 0 to 0.5
    Serialized<float> fadeBorder{"fadeBorder", 0.5f};  // 0.01 to 1
    Serialized<bool> downSampling{"downSampling"};

    bool IsActive() const { return blurSize >= 1 && GetStrength() > 0; }
    float GetStrength() const { return strength * StrengthRate(); }
};

class RadialBlurVolume : public BaseVolume {
public:
    Serialized<int> sampleCount{"sampleCount", 4};  // 2 to 16
    Serialized<float> strength{"strength"};         // 0 to 1
    Serialized<float> offsetX{"offsetX"};           // 0 to 0.48
    Serialized<float> offsetY{"offsetY"};
    float OWStrength = -1;  // from 0 on in place of the strength

    bool IsActive() const { return GetStrength() > 0; }
    float GetStrength() const;
};

// Draws one of its materials over the picture.
class SimplePostEffectsVolume final : public BaseVolume {
public:
    enum class MaterialType { Normal, Red };

    Serialized<int> type{"type"};  // a MaterialType
    std::vector<Ptr<Material>> materials;

    bool IsActive() const { return !materials.empty(); }
    float GetStrength() const { return StrengthRate(); }
    Ptr<Material> GetMaterial() const;  // none without any
};

// The same for the screens' canvases, apart from the scene's.
class UIBlurVolume final : public BlurVolume {};
class UIRadialBlurVolume final : public RadialBlurVolume {};

}  // namespace game::ui
