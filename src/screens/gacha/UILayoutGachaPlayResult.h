#pragma once

#include <map>

#include "data/view/UIPlacementIconModel.h"
#include "framework/async/Cancellation.h"
#include "platform/math/Vector3.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPartsScreenButton;
class UIPlacementIcon;
}  // namespace game::ui

namespace game::screens {

class UIPartsGachaMileage;

// The icon of one result.
class UIPartsGachaPlacementIcon final : public CancellationComponent {
public:
    using Icon = data::UIPlacementIconModel;

    static Task<Ptr<UIPartsGachaPlacementIcon>> Create(Ptr<SceneObject> parent, CancellationToken token);

    void SetIcon(const Icon& model);  // it keeps its place, but can't be seen
    void Appear();
    void ShowIconEffect(std::function<void()> onTap);  // and its rarity; from now on it can be touched

private:
    Serialized<ui::UIPlacementIcon> _placementIcon{"placementIcon"};
    Serialized<Timeline> _appearTimeline{"appearTimeline"};
    Serialized<SceneObject> _superRareEffect{"superRareEffect"};
    int _rarity = 0;
};

// The icons of all results, then the buttons.
class UILayoutGachaPlayResult final : public CancellationComponent {
public:
    using Icon = data::UIPlacementIconModel;

    static Task<Ptr<UILayoutGachaPlayResult>> Create(Ptr<SceneObject> parent);
    void Setup();

    // Hidden, until they are played one after the other.
    Task<> SetUpDrawResultIcons(std::vector<Icon> results, std::map<int, Icon> bonuses,
                                CancellationToken token);
    size_t Count() const { return _drawIcons.size(); }
    void ShowIcons(size_t index);                 // the one at that place, with what came along
    Vector3 GetIconPosition(size_t index) const;  // zero without one
    Task<> WaitResultIconPlayTime(CancellationToken token);
    Task<> WaitShowButtonDelayTime(CancellationToken token);
    void SkipResultIcons();  // the rest appears without pauses
    void PlayIconEffects(std::function<void(DioramaPlacementType type, std::string uniqueId)> onTap);
    void PlayShowButton();

    void SetRemaining(const std::string& text, bool isGrayOut);  // hidden when empty
    void SetEnableDrawButton(bool enable);
    void SetGachaMileage(bool enable, int value, int maxValue, const std::string& text);

    Serialized<ui::UIButton> drawButton{"drawButton"}, backButton{"backButton"};
    Serialized<UIPartsGachaMileage> gachaMileage{"gachaMileage"};
    Serialized<ui::UIPartsScreenButton> screenButton{"screenButton"};

private:
    struct Place {
        Icon Result, Bonus;
        Ptr<UIPartsGachaPlacementIcon> ResultIcon, BonusIcon;  // either may be missing
    };

    Serialized<SceneObject> _drawResultIconRoot{"drawResultIconRoot"};
    Serialized<SceneObject> _drawBonusIconRoot{"drawBonusIconRoot"};
    Serialized<Timeline> _buttonAppearTimeline{"buttonAppearTimeline"};
    Serialized<SceneObject> _buttonGroup{"buttonGroup"};
    Serialized<SceneObject> _remainingBalloon{"remainingBalloon"};
    Serialized<SceneObject> _remainingFadeBalloon{"remainingFadeBalloon"};
    Serialized<Label> _remainingTxt{"remainingTxt"};
    Serialized<float> _resultIconWaitPlayTime{"resultIconWaitPlayTime", 0.25f};  // seconds
    Serialized<float> _waitShowButtonDelayTime{"waitShowButtonDelayTime", 0.3f};
    Serialized<std::vector<SceneObject>> _buttonMileageMaxEffects{"buttonMileageMaxEffects"};
    std::vector<Place> _drawIcons;
};

}  // namespace game::screens
