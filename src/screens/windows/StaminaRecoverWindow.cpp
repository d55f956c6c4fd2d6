/*
 * Offers a free or a paid stamina recovery and carries it out. CreateViewModel gathers the
 * player's state and the price into _viewModel, the layout displays it, and OnTapRecover chooses
 * from the same model between recovering, refusing and sending the player to the shop. After a
 * visit to the shop the model and the texts are made anew. Recover closes the window whatever the
 * result, and closing by hand may first lead to the friend invitation.
 */
#include "screens/windows/StaminaRecoverWindow.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserManager.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/windows/LegalNotice.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/home/Stamina.h"

namespace game::screens {

using data::EnumRecoveryType;

// The layout

class UILayoutStaminaRecover final : public CancellationComponent {
public:
    void Setup(const StaminaRecoverViewModel& model);

    Serialized<ui::UIButton> StaminaRecoverButton{"staminaRecoverButton"}, CloseButton{"closeButton"};
    Serialized<ui::UIButton> RowButton{"rowButton"};  // the legal notice

private:
    void SetupPaid(const StaminaRecoverViewModel& model);
    static std::string PaidCaution(const StaminaRecoverViewModel& model);

    Serialized<Label> _titleText{"titleText"}, _recoveryText{"recoveryText"}, _cautionText{"cautionText"};
    Serialized<Label> _staminaBeforeText{"staminaBeforeText"}, _staminaAfterText{"staminaAfterText"};
    Serialized<Label> _diamondBeforeText{"diamondBeforeText"}, _diamondAfterText{"diamondAfterText"};
    Serialized<Label> _paidRecoveryRestCountText{"paidRecoveryRestCountText"};
    Serialized<std::vector<SceneObject>> _diamondUseObjects{"diamondUseObjects"};
};
static const Template<UILayoutStaminaRecover> s_staminaRecover{
    "Prefabs/UI/Common/UI_Layout_StaminaRecoveryWindow"};

void UILayoutStaminaRecover::Setup(const StaminaRecoverViewModel& model) {
    for (const Ptr<SceneObject>& object : _diamondUseObjects) object->SetActive(!model.IsFree);
    _staminaBeforeText->SetText(ToText(model.CurrentStamina));
    // The sum isn't capped: 90 plus 60 is shown as 150 even with a maximum of 100.
    _staminaAfterText->SetText(ToText(model.CurrentStamina + model.RecoveryStaminaCount));
    RowButton->GetSceneObject()->SetActive(LegalNotice::IsNeeded());
    // Fewer than one includes negative counts. OnTapRecover tests the same condition itself and
    // doesn't rely on the button's look.
    StaminaRecoverButton->SetGrayOut(!model.IsFree && model.PaidRecoveryTodayRemainingCount < 1);
    if (!model.IsFree) return SetupPaid(model);
    _titleText->SetText(Localization::Get("stamina_recover_free_title"));
    _recoveryText->SetText(Localization::Get("stamina_recover_free_caution", model.RecoveryStaminaCount));
    _cautionText->SetText(Localization::Get("stamina_recover_caution_overflow", model.MaxStamina));
}

void UILayoutStaminaRecover::SetupPaid(const StaminaRecoverViewModel& model) {
    const int64_t cost = model.PaidRecoveryUseDiamond;
    _titleText->SetText(Localization::Get("stamina_recover_paid_title"));
    _recoveryText->SetText(
        Localization::Get("stamina_recover_paid_caution", model.RecoveryStaminaCount, cost));
    _diamondBeforeText->SetText(data::UIUtility::NumToString(model.AllDiamond()));
    // May be negative when diamonds are lacking: 30 owned at a cost of 50 shows -20, in red.
    _diamondAfterText->SetText(data::UIUtility::NumToString(model.AllDiamond() - cost));
    _diamondAfterText->SetColor(model.IsLackOfDiamond() ? Color::Red : Color::White);
    _cautionText->SetText(PaidCaution(model));
    _paidRecoveryRestCountText->SetText(
        Localization::Get("stamina_recover_paid_remaining_count", model.PaidRecoveryTodayRemainingCount));
}

std::string UILayoutStaminaRecover::PaidCaution(const StaminaRecoverViewModel& model) {
    if (model.IsLackOfDiamond()) return Localization::Get("stamina_recover_caution_lack");
    const auto overflow = Localization::Get("stamina_recover_caution_overflow", model.MaxStamina);
    // Free diamonds are counted first. A cost of 100 with 70 free ones names 30 paid; with 100 or
    // more free ones the result is zero or less and that line is left out.
    const int64_t paid = model.PaidRecoveryUseDiamond - model.FreeDiamond;
    return paid > 0 ? Localization::Get("stamina_recover_caution_use_paid", paid) + "\n" + overflow
                    : overflow;
}

// The window

Task<> StaminaRecoverViewController::ViewDidLoad() {
    // Made before the layout, which receives it on creation.
    _viewModel = CreateViewModel();
    _layout = co_await ui::CreateWidget<UILayoutStaminaRecover>(s_staminaRecover.Address(),
                                                                View()->GetSceneObject(), {}, _viewModel);
    if (!_layout) co_return;
    _layout->StaminaRecoverButton->SetButtonEvent({this, Tapped([this] { return OnTapRecover(); })});
    _layout->RowButton->SetButtonEvent(
        {this, Tapped([this] { return LegalNotice::Show(_commonWireFrame, this); })});
    _layout->CloseButton->SetButtonEventWithCancel({this, Tapped([this] { return OnTapClose(); })},
                                                   "onStaminaRecoverClose");
}

// A recovery costs what the next row asks; beyond the last row the price stays.
StaminaRecoverViewModel StaminaRecoverViewController::CreateViewModel() const {
    const int today = _useCase->GetPaidStaminaRecoveryCountToday();
    std::vector<data::PaidRecoveryStamina> prices;
    for (const auto& row : _mstPaidRecoveryStamina->GetAll()) prices.push_back(row);
    // upper_bound below needs ascending counts, and so does back(), which has to be the day's last
    // recovery.
    std::ranges::sort(prices, {}, &data::PaidRecoveryStamina::Count);
    // Finds the first row whose Count is above today's. With rows 1, 2, 3 and one recovery made,
    // that is row 2; after three there is none, and the step back gives row 3.
    auto price = std::ranges::upper_bound(prices, today, {}, &data::PaidRecoveryStamina::Count);
    if (price == prices.end() && !prices.empty()) --price;

    const auto diamonds = _useCase->GetCurrentDiamond();
    // An empty price table gives a cost of 0 and no recoveries left, so paying is refused and
    // price isn't read. Otherwise the rest is the last Count minus today's: 3 - 1 leaves 2.
    return {.IsFree = _useCase->GetFreeStaminaRecoveryFlag(),
            .RecoveryStaminaCount = _useCase->GetStaminaRecover(),
            .PaidRecoveryUseDiamond = prices.empty() ? 0 : price->DiamondNum,
            .CurrentStamina = _useCase->GetCurrentStamina(),
            .MaxStamina = _useCase->GetStaminaMaxValue(),
            .FreeDiamond = diamonds.Free,
            .PaidDiamond = diamonds.Paid,
            .PaidRecoveryTodayRemainingCount = prices.empty() ? 0 : prices.back().Count - today};
}

Task<> StaminaRecoverViewController::OnTapRecover() {
    // The order matters: a free recovery skips the other checks, and the daily count comes before
    // the diamonds, so nobody is sent to the shop for a recovery he can't make today.
    if (_viewModel.IsFree) {
        co_await Recover(EnumRecoveryType::Free);
    } else if (_viewModel.PaidRecoveryTodayRemainingCount < 1) {
        co_await _dialogs->PlayConfirmDialogAsync(this,
                                                  Localization::Get("dlg_stamina_recover_count_over_msg"));
        co_await Dismiss();
    } else if (_viewModel.IsLackOfDiamond()) {
        // The amount missing, such as 20 for a price of 50 with 30 owned.
        co_await AskForShop(_viewModel.PaidRecoveryUseDiamond - _viewModel.AllDiamond());
    } else {
        co_await Recover(EnumRecoveryType::Paid);
    }
}

// The window goes however that ends.
Task<> StaminaRecoverViewController::Recover(EnumRecoveryType recoveryType) {
    // co_await isn't allowed inside a catch handler, so the handlers just note what happened and
    // the dialogs follow after them.
    std::string refusal;
    std::exception_ptr failure;
    try {
        // The answer replaces the user's parameters, and that happens just when the request
        // succeeds.
        _userManager->Parameter = co_await _useCase->StaminaRecovery(recoveryType, ViewToken());
    } catch (const net::StaminaFreeRecoveryDateOverdueException&) {
        refusal = "dlg_stamina_recover_free_date_over_msg";
    } catch (const net::StaminaMaxRecoverCountException&) {
        refusal = "dlg_stamina_recover_count_over_msg";
    } catch (const net::StaminaNotRecoveryByStaminaMaxException&) {
        refusal = "dlg_stamina_recover_overflow_msg";
    } catch (...) {
        failure = std::current_exception();
    }
    // A known refusal gets its own message and no failure means success. Another failure shows no
    // dialog here.
    if (!refusal.empty()) {
        co_await _dialogs->PlayConfirmDialogAsync(this, Localization::Get(refusal));
    } else if (!failure) {
        co_await _dialogs->PlayConfirmDialogAsync(
            this, Localization::Get("dlg_stamina_recover_success_title"),
            Localization::Get("dlg_stamina_recover_success_msg", _viewModel.RecoveryStaminaCount));
    }
    co_await Dismiss();
    // Thrown on after the window has closed, so the caller still learns of it.
    if (failure) std::rethrow_exception(failure);
}

Task<> StaminaRecoverViewController::AskForShop(int64_t lackDiamond) {
    const bool isToShop = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        this, Localization::Get("cmn_diamond_shortage_title"),
        Localization::Get("cmn_diamond_shortage_msg", lackDiamond),
        Localization::Get("cmn_diamond_shortage_shop_btn"));
    // Declining leaves the window open as it was.
    if (!isToShop) co_return;
    co_await _commonWireFrame->ToShop(this);
    // Diamonds may have been bought in the meantime, so the old model could still report a lack.
    _viewModel = CreateViewModel();
    _layout->Setup(_viewModel);
}

// Whoever lacks stamina may have friends who would give him some: he hears of it some times a day.
Task<> StaminaRecoverViewController::OnTapClose() {
    const int most = _mstConst->GetValue("SHOW_INVITE_ON_LACK_STAMINA_MAX_COUNT");
    // The invitation needs all three: the window was opened for lack of stamina, friends are
    // unlocked, and the count is below the limit. With a limit of 3, the fourth time goes straight
    // to Dismiss.
    if (_args.IsLackOfStamina && !IsFriendLocked() && _useCase->GetInviteShowTimes() < most) {
        // Counted before the invitation opens, so it counts however that screen ends.
        _useCase->SaveAndCountUpInviteShowTimes();
        co_await _homeWireFrame->ToInviteFriend(this);
    }
    co_await Dismiss();
}

bool StaminaRecoverViewController::IsFriendLocked() const {
    const auto menu = _gameUIManager->BtnMenuUIPresenter;
    // Without a menu, or without a Friend entry in its list, friends count as unlocked.
    if (!menu) return false;
    return std::ranges::any_of(menu->HomeContentsLockableList(), [](const auto& contents) {
        return contents->Category() == ui::HomeContentsCategory::Friend && contents->IsLock();
    });
}

}  // namespace game::screens
