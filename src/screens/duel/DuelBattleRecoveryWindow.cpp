/*
 * Shows what a purchase of duel tickets would do to the ticket and diamond balances, and carries
 * it out on a yes. OnYes checks the diamonds first: enough leads to Buy, which posts the request,
 * reports the outcome and closes the window. Too few leads to OnMissingDiamonds, which can visit
 * the shop and then fills the window again. SetUp writes into the layout, so it may run only after
 * ViewDidLoad has created it.
 */
#include "screens/duel/DuelBattleRecoveryWindow.h"

#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "data/user/UserItems.h"
#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/windows/LegalNotice.h"
#include "services/IAppService.h"
#include "ui/common/ElementColors.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/DuelBattlePlanUseCase.h"

namespace game::screens {

using data::UIUtility;

class UILayoutDuelBattleRecoveryWindow final : public CancellationComponent {
public:
    Serialized<ui::UIButton> noButton{"noButton"}, yesButton{"yesButton"};
    Serialized<ui::UIButton> scommercialTransactionButton{"scommercialTransactionButton"};
    Serialized<Label> questionText{"questionText"}, ticketRecoveryCount{"ticketRecoveryCount"};
    Serialized<Label> paidPriceBefore{"paidPriceBefore"}, paidPriceAfter{"paidPriceAfter"};
    Serialized<Label> freePriceBefore{"freePriceBefore"}, freePriceAfter{"freePriceAfter"};
    Serialized<Label> ticketBeforeText{"ticketBeforeText"}, ticketAfterText{"ticketAfterText"};
};
static const Template<UILayoutDuelBattleRecoveryWindow> s_recoveryWindow{
    "Prefabs/UI/Common/UI_Layout_DuelBattleRecoveryWindow"};

Task<> DuelBattleRecoveryWindowViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutDuelBattleRecoveryWindow>(s_recoveryWindow.Address(),
                                                                          View()->GetSceneObject());
    // Every line below dereferences the layout, so a missing one has to end the loading here.
    if (!_layout) throw InvalidOperationException("The window for tickets has no layout");
    _layout->noButton->SetButtonEventWithCancel({this, Tapped([this] { return Dismiss(); })},
                                                "onNoDuelBattleRecoveryWindow");
    _layout->yesButton->SetButtonEvent({this, Tapped([this] { return OnYes(); })});
    _layout->scommercialTransactionButton->SetButtonEvent(
        {this, Tapped([this] { return LegalNotice::Show(_commonWireFrame, this); })});
    _layout->scommercialTransactionButton->GetSceneObject()->SetActive(LegalNotice::IsNeeded());
    SetUp();
}

// Writes every label from current data, so it can be repeated whenever the balances may have
// changed. The ticket sum is plain addition: with 2 tickets and an AddTicket of 3 the labels read
// 2 and 5.
void DuelBattleRecoveryWindowViewController::SetUp() {
    const auto* event = _mstEventSummaries->Get(_args.EventSummaryId);
    const int64_t tickets = _userItems->GetByItemId(event->CostSymbolItemId)->ItemNum;
    _layout->questionText->SetText(_args.Text);
    _layout->ticketRecoveryCount->SetText(_args.TicketRecoverText);
    _layout->ticketBeforeText->SetText(std::to_string(tickets));
    _layout->ticketAfterText->SetText(std::to_string(tickets + _args.AddTicket));

    // A forecast for the labels only; the purchase itself is requested in Buy.
    const auto diamonds = _userManager->Parameter.value().CalcRemainFreeDiamond(_args.Cost);
    const int64_t limit = _mstConst->GetValueLong("DISPLAY_LIMIT_COIN");
    // Both numbers are formatted with the same display limit, but only the second one is coloured.
    // A remainder of -20 turns red, while exactly 0 stays white because the test is strict.
    const auto show = [limit](const Ptr<Label>& before, int64_t had, const Ptr<Label>& after, int64_t left) {
        before->SetText(UIUtility::NumToString(had, limit));
        UIUtility::SetText(after, UIUtility::NumToString(left, limit),
                           left < 0 ? Color32{255, 0, 0} : Color32{255, 255, 255});
    };
    show(_layout->paidPriceBefore, diamonds.BeforePaid, _layout->paidPriceAfter, diamonds.AfterPaid);
    show(_layout->freePriceBefore, diamonds.BeforeFree, _layout->freePriceAfter, diamonds.AfterFree);
}

// The balance is read at the tap and not kept from SetUp, so diamonds gained in the shop count at
// the next yes.
Task<> DuelBattleRecoveryWindowViewController::OnYes() {
    if (!_userManager->Parameter.value().CanConsumeDiamond(_args.Cost)) return OnMissingDiamonds();
    return Buy();
}

Task<> DuelBattleRecoveryWindowViewController::OnMissingDiamonds() {
    const auto missing =
        ui::UIColorExtension::ToColorText(_userManager->Parameter.value().CalcRemainAllDiamond(_args.Cost));
    const bool isToShop = co_await _diamondDialog->ShowNotEnoughDiamondDialog(
        this, Localization::Get("dlg_duel_battle_plan_diamond_shortage", missing));
    // Declining the shop leaves the window open and unchanged.
    if (!isToShop) co_return;
    co_await _commonWireFrame->ToShop(this);
    // The shop may have changed the balances, so the labels are written afresh. Nothing is bought
    // here; the player has to press yes again.
    SetUp();
}

// The window goes whatever the server says.
Task<> DuelBattleRecoveryWindowViewController::Buy() {
    const auto tell = [this](const char* textId) {
        return _commonConfirmDialogPlayer->PlayConfirmDialogAsync(this, Localization::Get(textId));
    };
    // Outcome hands a failure back as a value, null on success, so the code below can sort it
    // before anything is shown.
    const auto failure = co_await wait::Outcome(
        wait::WithoutResult(_useCase->EventTicketRecoverPost(_args.AutoNumberingEventId, ViewToken())));
    std::exception_ptr unknown;
    const char* refusal = nullptr;
    bool isOver = false;
    // C++ forbids co_await inside a catch handler, so the handlers only record what happened and
    // the dialogs are awaited afterwards. No failure leaves both refusal and unknown null, which
    // is what selects the success message.
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const net::TicketNotReceivedByOverLimitException&) {
        refusal = "dlg_duel_ticket_recover_overflow_msg";
    } catch (const net::EventTicketReloadLimitException&) {
        refusal = "dlg_duel_ticket_overflow_msg";
    } catch (const net::EventNotOpenException&) {
        refusal = "dlg_duel_mes_error_event_not_found";
        isOver = true;
    } catch (...) {
        unknown = std::current_exception();
    }
    if (refusal) {
        co_await tell(refusal);
    } else if (!unknown) {
        co_await _commonConfirmDialogPlayer->PlayConfirmDialogAsync(
            this, Localization::Get("dlg_duel_battle_ticket_recover_success_title"),
            Localization::Get("dlg_duel_battle_ticket_recover_success_msg",
                              _mstConst->GetValue("DUEL_BATTLE_TICKET_RECOVERY_NUM")));
    }
    // Comes after the dialog has been awaited, so the player is told that the event is over before
    // the app reboots.
    if (isOver) _appService->Reboot();
    co_await Dismiss();
    // An unexpected error gets no dialog here. It is rethrown last, because throwing earlier would
    // skip Dismiss and leave the window open.
    if (unknown) std::rethrow_exception(unknown);
}

}  // namespace game::screens
