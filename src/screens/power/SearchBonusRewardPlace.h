#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Event.h"
#include "platform/template/Serialized.h"
#include "screens/power/SearchBonusViewModels.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Button;
class Image;
class Label;
class Timeline;
}  // namespace platform
namespace game::ui {
class UIPlacementIcon;
}

namespace game::screens {

struct SearchBonusCellEvents {
    std::function<void(data::EnumItemType itemType, const std::string& itemId,
                       const std::string& vignetteParameterId)>
        OnRewardIconSelect;
    std::function<void()> OnPurchase;
};

// A value of the characters, and by how much it grows.
class SearchBonusBuffIcon final : public CancellationComponent {
public:
    void Setup(const UISearchBonusBuffIconViewModel& viewModel);

private:
    Serialized<Image> _icon{"icon"};
    Serialized<Label> _typeName{"typeName"}, _value{"value"};
    ui::PictureSlot _picture;
};

// One of the places of a level, with what the player gets there: an item, a buff or nothing.
class UISearchBonusRewardPlace final : public CancellationComponent {
public:
    void SetData(const UISearchBonusCompositeRewardIconViewModel& slot,
                 const UISearchBonusGroupViewModel& row, SearchBonusCellEvents events);
    Ptr<Timeline> GetEffect() const { return _getEffect; }  // of the moment when he takes it

private:
    void ShowReward(const UISearchBonusRewardIconViewModel& reward, bool isForSale,
                    SearchBonusCellEvents events);

    Serialized<ui::UIPlacementIcon> _rewardIcon{"rewardIcon"};
    Serialized<Button> _rewardIconButton{"rewardIconButton"};
    Serialized<Label> _rewardItemNum{"rewardItemNum"};
    Serialized<SearchBonusBuffIcon> _buffIcon{"buffIcon"};
    Serialized<SceneObject> _rewardLockedMask{"rewardLockedMask"}, _receivedIcon{"receivedIcon"};
    Serialized<Timeline> _getEffect{"getEffect"};
    Subscription _selected;
};

}  // namespace game::screens
