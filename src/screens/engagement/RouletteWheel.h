#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/engagement/RouletteViewModels.h"

namespace platform {
class Image;
class Label;
class ParticleGraphic;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPartsIcon;
struct IPlaybackSeHandler;
}  // namespace game::ui

namespace game::screens {

// A reward on the wheel.
class UIPartsRouletteItem final : public CancellationComponent {
public:
    void Setup(const RouletteItemViewModel& viewModel);
    void SetHighlight(bool isOn);
    Task<> PlaySelectedAnimation();  // in front of the others; ends at once when it is asked for again
    void PlayUnSelectAnimation();

    std::function<void()> OnRewardIconSelect;

protected:
    void OnDestroyed() override;

private:
    Serialized<ui::UIPartsIcon> _icon{"icon"};
    Serialized<Label> _amountText{"amountText", Optional};
    Serialized<ui::UIButton> _iconButton{"iconButton"};
    Serialized<Image> _background{"background", Optional};
    Serialized<Timeline> _selectItem{"selectItem"};
    Serialized<SceneObject> _highlightObject{"highlightObject", Optional};
    Serialized<ParticleGraphic> _particle{"particle", Optional};
    CancellationTokenSource _animation{nullptr};
};

// A light runs around the rewards and stops at the one that the server has drawn.
class UIPartsRouletteWheel final : public CancellationComponent {
public:
    void Initialize(const std::vector<RouletteItemViewModel>& rewards);  // the light stays where it was
    // Gives the reward at which the light has stopped. The first spin of several takes longer.
    Task<int> Spin(int resultIndex, bool skipAnimation, bool isFirstSpin);
    void StopRouletteEffect();

    std::function<void(int index)> OnRouletteItemTapped;

protected:
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    Task<> FixedStepHighlightAnimation(int resultIndex, bool isFirstSpin);
    void ClearHighlights();
    void StopSpinningSe();

    Serialized<std::vector<UIPartsRouletteItem>> _rouletteItems{"rouletteItems"};     // around the wheel
    Serialized<float> _selectedAnimationDuration{"selectedAnimationDuration", 0.1f};  // of a skipped spin
    Serialized<float> _rotationCount{"rotationCount", 1.0f};
    Serialized<float> _firstSpinRotationCount{"firstSpinRotationCount", 2.0f};
    Serialized<float> _stepDuration{"stepDuration", 0.05f};
    Serialized<SceneObject> _needle{"needle", Optional};
    int _count = 0;  // places with a reward
    int _lastHighlightIndex = 0;
    int _placesPassed = 0;                    // by the light, since the wheel is there
    float _needleTurn = 0, _needleSpeed = 0;  // in places
    std::shared_ptr<ui::IPlaybackSeHandler> _spinningSeHandler;
};

}  // namespace game::screens
