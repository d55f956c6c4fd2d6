#pragma once

#include <optional>

#include "data/rows/ProgressionRows.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Event.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/UICmnItemIconList.h"

namespace platform {
class Button;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIPlacementIcon;
}

namespace game::screens {

// An item that a pass gives.
struct PassRewardItem {
    std::string Id;  // of the table's row
    std::string RewardItemId;
    std::string VignetteDeliveryParameterId;
    data::EnumItemType RewardItemType{};
    int RewardItemNum = 0;
    std::string IconName;
    std::optional<int> RewardItemRarity;  // of characters and ornaments
    int RewardItemRank = 1;
    int RewardItemLevel = 1;
    EnumElementType RewardElementType = EnumElementType::Unknown;
    bool IsColorDiff = false;

    ui::CmnItemIconListViewModel Icon() const;
};

// What a pass gives on one of its levels, in one of its tracks. An empty place has no item.
struct UIDigMileageRewardViewModel : PassRewardItem {
    data::EnumFundPassRewardType RewardType{};
    bool IsNotEnoughPoint = false;
    bool IsNotPurchased = false;
    bool IsGet = false;
    int Level = 0;
    bool IsRecommendLevel = false;
    bool IsRecommendReward = false;

    bool IsEmpty() const { return RewardItemId.empty(); }
    bool IsReceivable() const { return !IsEmpty() && !IsNotEnoughPoint && !IsNotPurchased && !IsGet; }
    void ShowOn(ui::UIPlacementIcon& icon, bool enableButton) const;
};

// Shows it: dark and with a mark where there is nothing to take.
class UIPartsDigMileageCellPanel final : public CancellationComponent {
public:
    void SetViewModel(const UIDigMileageRewardViewModel& viewModel);
    void PlayUnlock(data::EnumFundPassRewardType rewardType, CancellationToken token);

    std::function<void(const UIDigMileageRewardViewModel& reward)> OnRewardIconSelect;

private:
    Serialized<std::vector<SceneObject>> _bgList{"bgList"};  // by track
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<Button> _iconBtn{"iconBtn"};
    Serialized<SceneObject> _bgBlackImage{"bgBlackImage"}, _lock{"lock"}, _getMark{"getMark"};
    Serialized<std::vector<SceneObject>> _effectRecommend{"effectRecommend"};
    Serialized<SceneObject> _unlockEffectRoot{"unlockEffectRoot"};
    Serialized<Timeline> _unlockTimeLineReceivable{"unlockTimeLineReceivable"};
    Serialized<Timeline> _unlockTimeLineUnreceivable{"unlockTimeLineUnreceivable"};
    UIDigMileageRewardViewModel _data;
    Subscription _selected;
};

}  // namespace game::screens
