#pragma once

#include <functional>
#include <vector>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/settings/GameEnums.h"
#include "ui/widgets/ExButton.h"

namespace platform {
class Image;
class Label;
class Material;
}  // namespace platform

// The party's tension, from 0 to 10, and the special skill that it is good for.
namespace game::screens {

// A meter that its material fills; the material is this meter's own.
class GaugeMeter : public CancellationComponent {
public:
    static constexpr float GaugeVelocity = 5;  // a run takes a fifth of a second of game time

protected:
    void OnDestroyed() override;
    Ptr<Material> GaugeMeterMaterial();
    void Fill(float gaugeNum);

private:
    Serialized<Image> _gaugeMeter{"gaugeMeter"};
    Ref<Material> _gaugeMeterMaterial;
};

// Rises smoothly and falls at once.
class UIPartsFeverGauge final : public GaugeMeter {
public:
    using OnGaugeChanged = std::function<void(float before, float now)>;
    static constexpr float GaugeEpsilon = 0.001f;

    bool IsFull() const;
    void SetElementType(EnumElementType elementType);
    void SetFeverGaugeNum(float gaugeNum, OnGaugeChanged onGaugeChanged = nullptr);

private:
    Task<> Rise(float gaugeNum, OnGaugeChanged onGaugeChanged, CancellationToken token);
    void Apply(float gaugeNum, const OnGaugeChanged& onGaugeChanged);

    float _currentGaugeNum = -1;
    AsyncFlow::CancellableTaskTokenSource _tokenSource;
};

// In whole points: rises at once and falls smoothly. Hidden until somebody shows it.
class UIPartsTensionGauge final : public GaugeMeter {
public:
    void SetTensionGaugeNum(float gaugeNum, int gaugePoint);

protected:
    void OnCreated() override;

private:
    Task<> Fall(float from, float to, CancellationToken token);

    Serialized<std::vector<Animator>> _gaugeEffectAnims{"gaugeEffectAnims"};  // of each point
    Serialized<Animator> _posTextAnim{"posTextAnim"};
    Serialized<Label> _gaugeText{"gaugeText"};
    float _currentGaugeNum = -1;
    int _currentGaugePoint = 0;
    AsyncFlow::CancellableTaskTokenSource _tokenSource;
};

class UIPartsFeverButton final : public ui::ExButton {
public:
    void PressByAuto() { OnPressed(); }
    void TapFromVirtualPad(PointerEvent& data);

protected:
    void OnReleased() override;
    void ShowState(SelectionState state, bool isInstant) override;
};

// The button comes in when the gauge is full, and works once it has arrived. Locked, it waits.
class UIPartsFever final : public CancellationComponent {
public:
    Ptr<UIPartsFeverButton> FeverButton() const { return _feverButton; }
    void Setup(EnumElementType leaderElementType);
    void SetFeverButtonClickAction(std::function<void()> onClick);
    void SetLocked(bool isLocked);
    bool IsEndGaugeMaxAnimation() const;
    void SetTensionGaugeNum(float gaugeNum);

private:
    void OnFeverGaugeChanged(float before, float now);
    void SetUsable(bool isUsable);

    Serialized<UIPartsFeverGauge> _feverGauge{"feverGauge"};
    Serialized<UIPartsFeverButton> _feverButton{"feverButton"};
    Serialized<Animator> _gaugeMaxAnimator{"gaugeMaxAnimator"};
    Subscription _tap;
    bool _isUsable = false, _isLocked = false;
};

}  // namespace game::screens
