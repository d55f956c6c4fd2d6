#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Animator;
class Image;
class Label;
class Rectangle;
}  // namespace platform

// Small parts that the layouts of several screens carry.
namespace game::ui {

class UIButton;

// A background in the colour of a rank.
class UIPartsRarityColorBG final : public CancellationComponent {
public:
    Task<> SetRankBG(int rank, bool hideWithLoadingTime = true);

private:
    Serialized<Image> _icon{"icon"};
    PictureSlot _picture;
};

// A button whose label tells, in the player's language, what it would show next. Its owner changes the state.
class UIPartsChangeSwitch final : public CancellationComponent {
public:
    enum class ChangeSwitchState { Begin = 0, Second = 1 };

    void Setup();
    void SwitchLabel(ChangeSwitchState state);
    void SetAllLabelsActive(bool active);

    std::function<void()> OnSwitch;

private:
    Serialized<UIButton> _button{"button"};
    Serialized<SceneObject> _beginVisibleLabelFrench{"beginVisibleLabelFrench", Optional};
    Serialized<SceneObject> _beginVisibleLabelThai{"beginVisibleLabelThai", Optional};
    Serialized<SceneObject> _beginVisibleLabelDefault{"beginVisibleLabelDefault", Optional};
    Serialized<SceneObject> _secondVisibleLabelFrench{"secondVisibleLabelFrench", Optional};
    Serialized<SceneObject> _secondVisibleLabelThai{"secondVisibleLabelThai", Optional};
    Serialized<SceneObject> _secondVisibleLabelDefault{"secondVisibleLabelDefault", Optional};
};

// Marks who can rise a level. All of them move in step, by the game's clock.
class UIPartsCmnLevelUpIcon final : public CancellationComponent {
protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    Serialized<Animator> _animator{"animator", Optional};
    float _animationLength = 0;
};

// An item of the harvest festival, and how many there are.
class UIPartsHarvestFestivalEventItem final : public CancellationComponent {
public:
    void SetIcon(const std::string& iconName);
    void SetAmount(std::string_view amount);

private:
    Serialized<Image> _icon{"icon"};
    Serialized<Label> _amount{"amount"};
    PictureSlot _picture;
};

// The place of a group, and whether it has risen or fallen.
class UIPatsGroupRanking final : public Component {
public:
    void SetRankingText(std::string_view rankingText, std::string_view upDownText = {});

private:
    Serialized<Rectangle> _rankingRoot{"rankingRoot"};
    Serialized<Label> _rankingText{"rankingText"}, _upDownText{"upDownText"};
};

}  // namespace game::ui
