/*
 * Fills the window that appears when an inventory has no room. ViewDidLoad compares what the
 * player owns with the current limits, writes both counts and a matching message, and picks one of
 * two button rows depending on whether buying more space can help. The buttons pass the caller's
 * callbacks to Answer, so the window itself opens neither the training nor the shop.
 */
#include "screens/worldmap/InventoryLimitDialog.h"

#include "data/user/OwnedCopies.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

// Holds two button rows, of which one is active at a time. The row of two has its own cancel and
// training buttons and no shop.
struct UILayoutInventoryLimitDialog final : CancellationComponent {
    Serialized<Label> message{"message"}, characterCount{"characterCount"}, ornamentCount{"ornamentCount"};
    Serialized<SceneObject> threeButtons{"laout3button"}, twoButtons{"laout2button"};
    Serialized<ui::UIButton> cancelButton{"cancelButton"}, trainingButton{"trainingButton"},
        shopButton{"shopButton"};
    Serialized<ui::UIButton> cancelButton2{"cancelButton2"}, trainingButton2{"trainingButton2"};
};
static const Template<UILayoutInventoryLimitDialog> s_inventoryLimitDialog{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_InventoryUpperLimitDialog"};

Task<> InventoryLimitDialogViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutInventoryLimitDialog>(
        s_inventoryLimitDialog.Address(), View()->GetSceneObject(), ViewToken());
    if (!layout) co_return;
    const auto characters =
        Count(data::EnumPurchaseInventoryType::Character, _userCharacters->GetAll().size());
    const auto ornaments = Count(data::EnumPurchaseInventoryType::Ornament, _userOrnaments->GetAll().size());
    layout->message->SetText(Message(characters.IsFull(), ornaments.IsFull()));
    layout->characterCount->SetText(characters.Text());
    layout->ornamentCount->SetText(ornaments.Text());

    // The shop is offered only if a full inventory can still grow. With characters at 100/100 and
    // fully extended and ornaments at 50/80, the answer is no, even if ornaments could be
    // extended. When neither is full, the row with the shop is used regardless.
    const bool canExtend = (characters.IsFull() && characters.isExtendable) ||
                           (ornaments.IsFull() && ornaments.isExtendable) ||
                           (!characters.IsFull() && !ornaments.IsFull());
    layout->threeButtons->SetActive(canExtend);
    layout->twoButtons->SetActive(!canExtend);
    (canExtend ? layout->cancelButton : layout->cancelButton2)
        ->SetButtonEventWithCancel(Answer(), "CmnBtnBack_InventoryLimitDialog ");
    (canExtend ? layout->trainingButton : layout->trainingButton2)
        ->SetButtonEvent(Answer(_args.TrainingCallback));
    if (canExtend) layout->shopButton->SetButtonEvent(Answer(_args.ShopCallback));
}

auto InventoryLimitDialogViewController::Count(data::EnumPurchaseInventoryType type, size_t count) const
    -> Inventory {
    const int limit = _inventoryLimit.Of(type);
    // Extendable means that the current limit is below the one with all extensions: 200 of a
    // possible 500 is, 500 of 500 isn't.
    return {static_cast<int>(count), limit, limit < _inventoryLimit.WithAllExtensions(type)};
}

std::string InventoryLimitDialogViewController::Inventory::Text() const {
    return Format("{0:N0}/{1:N0}", count, limit);
}

std::string InventoryLimitDialogViewController::Message(bool areCharactersFull, bool areOrnamentsFull) const {
    // A refusal that the numbers of this device don't explain.
    if (!areCharactersFull && !areOrnamentsFull)
        return Localization::Get("dlg_mes_present_receive_items_overflow");
    // At least one inventory is full here, so if ornaments aren't, it must be characters. Full
    // characters and a survey plan give "inventory_limit_over_chara_surveyplan".
    const char* what = !areOrnamentsFull ? "chara" : !areCharactersFull ? "ornament" : "chara_ornament";
    return Localization::Get(
        Format("inventory_limit_over_{0}_{1}", what, _args.IsSurveyPlan ? "surveyplan" : "present"));
}

}  // namespace game::screens
