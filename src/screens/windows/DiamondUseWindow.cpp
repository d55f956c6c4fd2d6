/*
 * Asks the player whether to spend a given number of diamonds and records the answer; it takes no
 * diamonds itself. ViewDidLoad builds the layout and wires the buttons, then Refresh fills the
 * texts and the before/after counts. Yes either closes the window with IsUseDiamond set or, if the
 * balance is too low, offers the way to the shop. After the shop the window is still open, with
 * fresh numbers.
 */
#include "screens/windows/DiamondUseWindow.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/windows/GachaConfirmDiamondDiff.h"
#include "screens/windows/LegalNotice.h"
#include "ui/common/ElementColors.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

class UILayoutDiamondUseWindow final : public CancellationComponent {
public:
    Serialized<ui::UIButton> noButton{"noButton"}, yesButton{"yesButton"};
    Serialized<ui::UIButton> scommercialTransactionButton{"scommercialTransactionButton"};
    Serialized<Label> warningMessage{"warningMessage"}, questionText{"questionText"};
    Serialized<GachaConfirmDiamondDiff> diamondDiff{"diamondDiff"};
};
static const Template<UILayoutDiamondUseWindow> s_diamondUseWindow{
    "Prefabs/UI/Common/UI_Layout_DiamondUseWindow"};

Task<> DiamondUseWindowViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutDiamondUseWindow>(s_diamondUseWindow.Address(),
                                                                  View()->GetSceneObject());
    if (!_layout) co_return;
    _layout->noButton->SetButtonEvent({this, Tapped([this] { return OnNo(); })});
    _layout->yesButton->SetButtonEvent({this, Tapped([this] { return OnYes(); })});
    _layout->scommercialTransactionButton->SetButtonEvent(
        {this, Tapped([this] { return LegalNotice::Show(_commonWireFrame, this); })});
    _layout->scommercialTransactionButton->GetSceneObject()->SetActive(LegalNotice::IsNeeded());
    Refresh();
}

void DiamondUseWindowViewController::Refresh() {
    // Reads the balance anew on each call, which is why OnYes can call this again after the shop.
    // It needs _layout, so it may run only once ViewDidLoad has created it.
    const auto diamonds = _userManager->Parameter.value().CalcRemainFreeDiamond(_args.Cost);
    std::string warning;
    if (diamonds.IsOverConst(_args.Cost)) {
        warning = Localization::Get("duel_battle_warning_diamond_shortage") + "\n";
    }
    _layout->questionText->SetText(_args.Text);
    _layout->warningMessage->SetText(warning + Localization::Get("duel_battle_warning_diamond_label") + "\n");
    _layout->diamondDiff->SetAllValue(diamonds, _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"));
}

Task<> DiamondUseWindowViewController::OnYes() {
    // A copy, so the check and the missing amount below come from the same balance even if the
    // player's data changes meanwhile.
    const auto owned = _userManager->Parameter.value();
    if (owned.CanConsumeDiamond(_args.Cost)) {
        // Set before Dismiss, so that whoever waits for the window to close finds the final
        // answer.
        IsUseDiamond = true;
        co_await Dismiss();
        co_return;
    }
    const auto missing = ui::UIColorExtension::ToColorText(owned.CalcRemainAllDiamond(_args.Cost));
    const bool isToShop = co_await _diamondDialog->ShowNotEnoughDiamondDialog(
        this, Localization::Get("dlg_duel_battle_plan_diamond_shortage", missing));
    // Declining the shop leaves the window open, and the player can still answer no.
    if (!isToShop) co_return;
    co_await _commonWireFrame->ToShop(this);
    Refresh();
}

Task<> DiamondUseWindowViewController::OnNo() {
    IsUseDiamond = false;
    co_await Dismiss();
}

}  // namespace game::screens
