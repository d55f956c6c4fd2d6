#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/draw/Texture.h"
#include "platform/template/Serialized.h"
#include "screens/training/TrainingExecutor.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectInfo.h"

namespace platform {
class Animator;
class Camera;
}  // namespace platform

namespace game::screens {

// The small stage on which somebody takes up his materials. Its camera draws it into a texture.
class DirectionStage final : public CancellationComponent {
public:
    using Models = std::vector<Ptr<SceneObject>>;

    static Task<Ptr<DirectionStage>> Create(Ptr<SceneObject> parent);

    int MaterialShowLimit() const { return static_cast<int>(_sub.size()); }
    std::function<void()> OnDirectionEnd;  // not after Skip
    // The models belong to the stage from then on. A character may stand on a box.
    void Show(Ptr<SceneObject> main, Models subs, Ptr<SceneObject> box, const TrainingInfo& info);
    void Skip();
    void Hide();
    Ptr<RenderTexture> Picture() const { return _picture; }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Put(const Ptr<SceneObject>& model, const Ptr<Transform>& place);
    Task<> PlayEffect(ui::EffectInfoRef DirectionStage::*effect, std::string name, Ptr<Transform> locator,
                      std::vector<std::string> pathFormatParams = {});
    Task<> PlaySound();
    Task<> Watch(Ptr<Transform> effectPoint, int32_t state, CancellationToken token);
    void StopEffects();

    Serialized<Transform> _main{"main"}, _box{"box"}, _fullTime{"fullTime"};
    Serialized<std::vector<Transform>> _sub{"sub"};
    Serialized<Animator> _animator{"animator"};
    Serialized<Camera> _camera{"camera"};
    Serialized<Transform> _charaEffectLocator{"charaEffectLocator"},
        _successEffectLocator{"successEffectLocator"}, _repelEffectLocator{"repelEffectLocator"},
        _absorptionEffectLocator{"absorptionEffectLocator"}, _effectLandingLocator{"effectLandingLocator"};

    Models _shown;
    ui::EffectInfoRef _landingEffect, _successEffect, _absorptionEffect;
    ui::PlaybackSeHandlerRef _sound;  // follows the motion to its end
    Ref<RenderTexture> _picture;
    AsyncFlow::CancellableTaskTokenSource _cancellation;
};

}  // namespace game::screens
