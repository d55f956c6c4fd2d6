/*
 * Fills two windows: one with the player's diamond counts, the other with a line for each
 * purchase. The detail button of the first leads to the second through the wire frame, after a
 * check for paid diamonds and, if the histories aren't there yet, a request for them. The first
 * window keeps the histories for later taps and passes a copy on; the second only reads what it
 * was given.
 */
#include "screens/settings/Diamonds.h"

#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "remote/account/UserRemoteLogic.h"
#include "screens/settings/OtherTopMenuWireFrame.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::UIUtility;

struct UILayoutDiamondDialog final : CancellationComponent {
    Serialized<Label> total{"total"}, paid{"paid"}, free{"free"};
    Serialized<ui::UIButton> detailButton{"detailButton"}, closeButton{"closeButton"};
};
static const Template<UILayoutDiamondDialog> s_diamonds{"Prefabs/UI/OutGame/Menu/UI_Layout_DiamondDialog"};

Task<> PossessDiamondViewController::ViewDidLoad() {
    const auto layout =
        co_await ui::CreateWidget<UILayoutDiamondDialog>(s_diamonds.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    // Read after the wait, so the labels show the counts as they stand once the layout exists.
    // They are set once and don't follow later changes.
    const auto& owned = _userManager->Parameter.value();
    layout->total->SetText(UIUtility::NumToString(owned.AllDiamond()));
    layout->paid->SetText(UIUtility::NumToString(owned.PaidDiamond));
    layout->free->SetText(UIUtility::NumToString(owned.FreeDiamond));
    layout->detailButton->SetButtonEvent({this, Tapped([this] { return OnDetail(); })});
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseDiamondDialog");
}

Task<> PossessDiamondViewController::OnDetail() {
    // With 0 paid diamonds left the player gets a dialog and no request is sent, whatever was
    // bought before.
    if (_userManager->Parameter.value().PaidDiamond <= 0) {
        co_return co_await _dialogs->PlayConfirmDialogAsync(
            this, Localization::Get("dlg_no_possession_paid_diamond_title"),
            Localization::Get("dlg_no_possession_paid_diamond_message"), {.flag = {}});
    }
    // An empty list counts as an answer too, so later taps don't ask again. If the request throws,
    // the optional stays unset and the next tap asks once more.
    if (!_histories) {
        // Held to the end of this block, past the request, and let go before the next window
        // opens.
        const auto loading = co_await _uiLoading->PlayLoading();
        const auto answer = co_await _userRemoteLogic->UserStoreProductHistoriesGet(ViewToken());
        _histories = answer.ProductHistories;
    }
    co_await _wireFrame->ToPaidProductHistory(*_histories, this);
}

// What was bought

struct UIPartsPurchasedDiamondLine final : CancellationComponent {
    Serialized<Label> productName{"productName"}, price{"price"};
    Serialized<Label> purchasedValue{"purchasedValue"}, remainValue{"remainValue"};
};
static const ComponentType<UIPartsPurchasedDiamondLine> s_purchasedDiamondLine;

struct UILayoutPurchasedDiamondDialog final : CancellationComponent {
    Serialized<UIPartsPurchasedDiamondLine> line{"line"};  // the pattern of all
    Serialized<ui::UIButton> closeButton{"closeButton"};
};
static const Template<UILayoutPurchasedDiamondDialog> s_purchasedDiamonds{
    "Prefabs/UI/OutGame/Menu/UI_Layout_PurchasedDiamondDialog"};

Task<> PaidProductViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutPurchasedDiamondDialog>(
        s_purchasedDiamonds.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }},
                                                  "onClosePurchasedDiamondDialog");
    const auto pattern = layout->line->GetSceneObject();
    for (const auto& bought : _args.Histories) {
        // The copy goes under the pattern's own parent, so that it lands in the same list.
        const auto line = Clone(*pattern, pattern->Parent())->GetComponent<UIPartsPurchasedDiamondLine>();
        line->GetSceneObject()->SetActive(true);
        line->productName->SetText(Localization::Get(bought.TextId));
        line->price->SetText(bought.Price);
        line->purchasedValue->SetText(UIUtility::NumToString(bought.Amount));
        line->remainValue->SetText(UIUtility::NumToString(bought.Remain));
    }
    // Hidden last, as it holds no purchase itself. Three purchases leave three visible copies;
    // none leaves an empty list.
    pattern->SetActive(false);
}

}  // namespace game::screens
