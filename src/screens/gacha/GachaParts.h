/*
 * Declares two widgets whose parts come from their prefabs: a draw button that is filled from a
 * view model, and a gauge for mileage. Init sets what a tap does, while Show and Set can be called
 * again whenever the values change.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/math/Color.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/UIEvent.h"

namespace platform {
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
}

namespace game::screens {

struct GachaDrawButtonViewModel;

// Draws: so many, for so much. What only bought diamonds pay has a plate of its own.
class UIPartsGachaBtn final : public CancellationComponent {
public:
    void Init(ui::OwnedCallback<void()> onClick);
    void Show(const GachaDrawButtonViewModel& viewModel);
    void SetActive(bool isActive) { GetSceneObject()->SetActive(isActive); }
    // Touch and look change together, so a button that is grayed out takes no taps.
    void SetEnableButton(bool enable);
    Ptr<ui::UIButton> Button() const { return _button; }

private:
    Serialized<ui::UIButton> _button{"button"};
    Serialized<Label> _costIconTxt{"costIconTxt"}, _costCountTxt{"costCountTxt"}, _paidTypeTxt{"paidTypeTxt"};
    Serialized<Color> _normalColor{"normalColor", Color::White};
    // Colors the cost when the view model says that it is over what can be paid.
    Serialized<Color> _overCostColor{"overCostColor", Color{1, 0.6f, 0.54f}};
    Serialized<std::vector<SceneObject>> _mileageMaxEffects{"mileageMaxEffects"};
    // Show leaves exactly one of the two active.
    Serialized<SceneObject> _paidPlate{"paidPlate"}, _normalPlate{"normalPlate"};
    Serialized<Label> _paidDrawCountTxt{"paidDrawCountTxt"}, _normalDrawCountTxt{"normalDrawCountTxt"};
    Serialized<SceneObject> _balloon{"balloon"};
    Serialized<Label> _balloonTxt{"balloonTxt"};
    Serialized<SceneObject> _adObject{"adObject"};
};

// How many points the player has of those that a reward needs.
class UIPartsGachaMileage final : public CancellationComponent {
public:
    void Init(ui::OwnedCallback<void()> onClick);
    // A maxValue of 0 changes only the visibility and the text.
    void Set(bool enable, int value, int maxValue, const std::string& text);

private:
    Serialized<ui::UIButton> _button{"button"};
    Serialized<Image> _gachaMileageImage{"gachaMileageImage"};
    Serialized<Label> _gachaMileageText{"gachaMileageText"};
    // Lit from the maximum on, 120 of 120 as well as 150, but only while the gauge is enabled.
    Serialized<std::vector<SceneObject>> _mileageMaxEffects{"mileageMaxEffects"};
};

}  // namespace game::screens
