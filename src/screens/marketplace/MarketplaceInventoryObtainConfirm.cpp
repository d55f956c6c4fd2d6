#include "screens/marketplace/MarketplaceInventoryObtainConfirm.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "platform/math/Color.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/shop/MarketplaceListUseCase.h"

namespace game::screens {

struct UILayoutMarketplaceInventoryObtainConfirm final : CancellationComponent {
    Serialized<ui::UIButton> purchaseButton{"purchaseButton"}, closeButton{"closeButton"};
    Serialized<ui::UIButton> lawButton{"lawButton"};
    Serialized<Label> titleText{"titleText"}, recoveryText{"recoveryText"}, cautionText{"cautionText"};
    Serialized<Label> inventoryBeforeText{"inventoryBeforeText"}, inventoryAfterText{"inventoryAfterText"};
    Serialized<Label> diamondBeforeText{"diamondBeforeText"}, diamondAfterText{"diamondAfterText"};
};
static const Template<UILayoutMarketplaceInventoryObtainConfirm> s_inventoryConfirm{
    "Prefabs/UI/Common/UI_Layout_InventoryFlameWindow"};

Task<> MarketplaceInventoryObtainConfirmViewController::ViewDidLoad() {
    constexpr int more = usecases::MarketplaceInventoryObtainConfirmUseCase::ExtensionCount;
    const auto layout = co_await ui::CreateWidget<UILayoutMarketplaceInventoryObtainConfirm>(
        s_inventoryConfirm.Address(), View()->GetSceneObject());
    layout->purchaseButton->SetButtonEvent({this, Tapped([this] { return OnTapPurchase(); })});
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                  "onInventoryObtainConfirmClose");
    layout->lawButton->SetButtonEvent({this, Tapped([this] { return ShowLaw(); })});
    layout->lawButton->GetSceneObject()->SetActive(Localization::GetCurrentLocaleCode() == "ja");

    const auto type = _args.PurchaseInventoryType;
    const auto cost = _args.MarketplaceItemModel.MarketplaceItem.PriceValue.CostValue;
    const auto what = Localization::Get(
        type == data::EnumPurchaseInventoryType::Character ? "cmn_mes_character" : "cmn_mes_item");
    layout->titleText->SetText(Localization::Get("dlg_title_inventory_extension", what));
    layout->recoveryText->SetText(Localization::Get("dlg_description_inventory_extension", cost, what, more));

    const int room = _useCase->GetCurrentInventoryCount(type);
    layout->inventoryBeforeText->SetText(std::to_string(room));
    layout->inventoryAfterText->SetText(std::to_string(room + more));

    const auto owned = _useCase->GetCurrentDiamond();
    const auto all = owned.Free + owned.Paid;
    layout->diamondBeforeText->SetText(data::UIUtility::NumToString(all));
    data::UIUtility::SetText(layout->diamondAfterText, data::UIUtility::NumToString(all - cost),
                             all < cost ? Color32(255, 0, 0) : Color32(255, 255, 255));
    layout->purchaseButton->SetInteractable(all >= cost);

    auto caution = Localization::Get("dlg_caution_inventory_extension", _useCase->GetMaxInventoryCount(type));
    if (owned.Free < cost)
        caution += "\n" + Localization::Get("stamina_recover_caution_use_paid", cost - owned.Free);
    layout->cautionText->SetText(caution);
}

Task<> MarketplaceInventoryObtainConfirmViewController::OnTapPurchase() {
    IsOk = true;
    return Dismiss();
}

Task<> MarketplaceInventoryObtainConfirmViewController::ShowLaw() {
    return _commonWireFrame->ToCommonWebViewWindow(
        this, Localization::Get("gacha_web_title_specific_trade"),
        net::WebPageAddress(Localization::Get("transaction_web_url")), {.isSwitchWindow = true});
}

}  // namespace game::screens
