/*
 * Shows which characters bring a bonus in an event, with the rate of each and the icon of the item
 * it raises. Everything happens while the view loads: the close button is bound, the event's item
 * is found for the text and the icons, and the list is filled from the bonus rows valid at the
 * current time. The window only informs, so its icons cannot be tapped.
 */
#include "screens/events/HarvestFestivalBonusCharaWindow.h"

#include "data/master/EventAccessors.h"
#include "data/master/MasterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "ui/widgets/Widget.h"
#include "world/common/CharacterUtility.h"

namespace game::screens {

class UILayoutHarvestFestivalBonusCharaWindow final : public CancellationComponent {
public:
    void Setup() { inventoryList->Setup(true); }

    Serialized<ui::UIPlacementIconList> inventoryList{"inventoryList"};
    Serialized<ui::UIButton> closeButton{"closeButton"};
    Serialized<Label> explanatoryText{"explanatoryText"};
};
static const Template<UILayoutHarvestFestivalBonusCharaWindow> s_bonusCharaWindow{
    "Prefabs/UI/Common/UI_Layout_HarvestFestivalBonusCharaWindow"};

Task<> HarvestFestivalBonusCharaWindowViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutHarvestFestivalBonusCharaWindow>(
        s_bonusCharaWindow.Address(), View()->GetSceneObject());
    if (!layout) throw InvalidOperationException("The window of bonus characters has no layout");
    layout->closeButton->SetButtonEventWithCancel({this,
                                                   [this] {
                                                       // The sound is played here by hand, before the
                                                       // window starts to close.
                                                       ui::PlaySystemSe("sys_pop_close");
                                                       Close();
                                                   }},
                                                  "HarvestFestivalBonusCharaWindowClose");
    // Stays empty if the event has no item drop; the icons are then made without an item, and the
    // explanatory text is left as the layout has it.
    std::string eventItemIconName;
    if (const auto* drop = _itemDrops->GetByEventId(_args.EventSummaryId)) {
        // The item named by a drop must exist in the master data, as the result is used unchecked.
        const auto& item = *_mstItems->Get(drop->EventItemId);
        eventItemIconName = item.IconId;
        data::UIUtility::SetText(
            layout->explanatoryText,
            Localization::Get("harvest_festival_bonus_character_window_text", item.LocalizeName()));
    }
    layout->inventoryList->SetUIPlacementIconViewModel({.IsCheckedFade = false});
    layout->inventoryList->SetData(CreateIcons(eventItemIconName));
}

ui::PlacementIcons HarvestFestivalBonusCharaWindowViewController::CreateIcons(
    const std::string& eventItemIconName) const {
    ui::PlacementIcons icons;
    // The icons keep the order in which the accessor gives the rows. The current time is passed
    // along with the event, so the choice of rows is made there and not in this loop.
    for (const auto* row : _specialCharacters->GetAllOderByDescendingBonusRate(_timeProvider->TimeOffset(),
                                                                               _args.EventSummaryId)) {
        const auto& character = *_mstCharacters->Get(row->CharacterId);
        // A bonus row whose character is empty gets no icon, so there can be fewer icons than
        // rows.
        if (character.IsEmpty()) continue;
        auto icon = std::make_shared<data::UIPlacementIconModel>(character.CharacterId, UIIconType::Character,
                                                                 character.ModelName, 0);
        // The rank comes from the bonus row, not from the player's own characters: one character
        // may appear once for each row it has.
        icon->Rank = row->Rank;
        icon->EnableTap = icon->IsShowInfo = false;
        icon->IsEventBonus = true;
        icon->EventBonusRateString =
            world::CharacterUtility::ConvertBonusRateToString(row->ItemCountBonusRate);
        // The same item icon for all characters, since it belongs to the event.
        icon->EventBonusIconName = eventItemIconName;
        icons.push_back(std::move(icon));
    }
    return icons;
}

}  // namespace game::screens
