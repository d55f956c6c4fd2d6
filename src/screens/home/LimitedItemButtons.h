#pragma once

#include <functional>
#include <optional>

#include "data/records/Enumerations.h"
#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}
namespace game::ui {
class ExButton;
class UIPartsIcon;
}  // namespace game::ui

// What the shop sells for a short time, on the home screen.
namespace game::screens {

struct LimitedItemButtonViewModel {
    std::optional<data::EnumItemType> FeatureItemType;
    std::string IconName;
    int Rarity = -1;  // of a character or an ornament, as the rank
    int Rank = -1;
    std::string RemainingTime;
    std::string ProductId;
};

class UIPartsLimitedItemButton final : public CancellationComponent {
public:
    using Tap = std::function<void(const std::string& productId)>;

    void Setup(Tap onTapEvent);
    void SetViewModel(std::optional<LimitedItemButtonViewModel> viewModel);  // none: it isn't seen
    void SetEnable(bool isEnabled);

private:
    Serialized<ui::UIPartsIcon> _icon{"icon"};
    Serialized<Label> _rarity{"rarity"}, _remainingTime{"remainingTime"};
    Serialized<std::vector<SceneObject>> _rankObjects{"rankObjects"};  // from rank 1
    Serialized<ui::ExButton> _button{"button"};
    std::string _productId;
};

class UIPartsLimitedItemButtonList final : public CancellationComponent {
public:
    using ViewModels = std::vector<std::optional<LimitedItemButtonViewModel>>;

    void Setup(const UIPartsLimitedItemButton::Tap& onTapEvent);
    void SetViewModel(const ViewModels& viewModels);
    void SetButtonEnableAll(bool isEnabled);

private:
    Serialized<std::vector<UIPartsLimitedItemButton>> _list{"list"};
};

}  // namespace game::screens
