/*
 * Runs the dig mileage window: its opening sequence, the purchase of a paid track and the
 * collecting of rewards. The view controller only creates the layout and forwards input; the
 * presenter holds the pass, the user's record and the view model made from them. OnInitialize must
 * come first, since an empty pass keeps OnAppeared from starting anything. SetUp rebuilds the view
 * model and shows it, and UpdateBadge reads that result, so it follows SetUp. Dialogs open only
 * after the loading guard is released, and the view's token ends work that outlives the window.
 */
#include "screens/engagement/DigMileage.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/user/UserFundPasses.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "screens/engagement/FundOpener.h"
#include "screens/windows/NewGetDiscoveryPlayer.h"
#include "screens/windows/PurchaseDialogs.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "usecases/engagement/DigMileageUseCase.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::screens {

using data::EnumFundPassRewardType;
using MilesPresenter = DigMileagePresenter;

static ui::ConfirmDialogOptions Plain() { return {.isMessageCenter = true, .withoutBlurAndBg = true}; }

// ---- the window

Task<> DigMileageViewController::ViewDidLoad() {
    _ui = co_await UILayoutDigMileage::Create(View()->GetSceneObject());
    if (!_ui) throw InvalidOperationException("The dig mileage has no layout");
    // The callbacks hold this pointer themselves, so they don't have to reach the presenter
    // through the controller's member.
    const Ptr<DigMileagePresenter> presenter = _presenter;
    _ui->OnInfo = Tapped([presenter] { return presenter->OnInfo(); });
    _ui->OnCollectAll = Tapped([presenter] { return presenter->OnCollectAll(); });
    _ui->OnClose = Tapped([presenter] { return presenter->OnClose(); });
    _ui->OnPurchase = [this, presenter](EnumFundPassRewardType rewardType) {
        RunBlocking(presenter->OnPurchase(rewardType));
    };
    _ui->OnCellIconClick = [this, presenter](const UIDigMileageRewardViewModel& reward) {
        RunBlocking(presenter->OnCellIconClick(reward));
    };
    // Comes after the layout and its callbacks, because it shows its data through the controller's
    // layout.
    presenter->OnInitialize();
}
Task<> DigMileageViewController::ViewDidAppear() {
    _presenter->OnAppeared();
    return {};
}

// ---- what it shows

void MilesPresenter::OnInitialize() {
    const auto* pass = _useCase->GetCurrentDigMileagePass();
    if (!pass) return;  // the month has ended on the way here
    _fundPass = *pass;
    const auto record = _useCase->GetCurrentUserDigMileagePass();
    // A user without a record gets a fresh one that carries only the pass ID, so the rest of the
    // presenter needn't treat that case separately.
    _userFundPass = record ? *record : data::UserFundPass{.FundPassId = pass->Id};
    SetUp(true);
}
void MilesPresenter::OnAppeared() {
    // The pass is empty if OnInitialize found none, and then neither the age question nor the
    // announcement appears.
    if (!_fundPass.IsEmpty()) _viewController->Run(StartSequence());
}

void MilesPresenter::SetUp(bool isSetScrollPosition) {
    _viewModel = _viewModelCreator->Create(_fundPass);
    const auto& layout = _viewController->Layout();
    layout->SetViewModel(_viewModel);
    // Only the first display scrolls to the focused row. Refreshes after a purchase or a
    // collection pass false and leave the player's position in the list alone.
    if (isSetScrollPosition) layout->SetCollectionViewScroll(_viewModel.FocusRowIndex);
}
void MilesPresenter::UpdateBadge() { _badges->DigMileageBadge = _viewModel.IsAnyReceivable(); }

DateTimeOffset MilesPresenter::EndAt() const {
    return _userFundPass.GetEffectiveEndAtOffset(_fundPass.EndAtOffset());
}
CancellationToken MilesPresenter::ViewToken() const { return _viewController->ViewToken(); }

Task<> MilesPresenter::OnInfo() {
    return _dialogs->PlayConfirmDialogAsync(
        _viewController, Localization::Get("dlg_title_dig_mileage_detail"),
        Localization::Get("dlg_description_dig_mileage_detail"), Localization::Get("cmn_mes_close"), Plain());
}
Task<> MilesPresenter::OnCellIconClick(Reward reward) {
    // A reward on a track that hasn't been bought leads to the offer for that track instead of to
    // its details.
    if (reward.IsNotPurchased) return ToPurchase(reward.RewardType);
    return _rewardWindows.ShowDetail(_viewController, reward.RewardItemType, reward.RewardItemId,
                                     reward.VignetteDeliveryParameterId);
}
Task<> MilesPresenter::OnClose() {
    _viewController->Layout()->Dispose();
    return _viewController->Dismiss();
}

// ---- when it opens

Task<> MilesPresenter::StartSequence() {
    // The announcement waits for the age setting and is dropped if the player leaves from there.
    if (co_await ShowAgeSetting()) co_await DigMileageBeginningSequence();
}

Task<bool> MilesPresenter::ShowAgeSetting() {
    if (!_purchaseDialogs->IsAgeAskedFor()) co_return true;
    // Shared with the callback, so the flag stays valid however long the callback is kept. The
    // result is true when the sequence may go on.
    const auto hasLeft = std::make_shared<bool>(false);
    co_await _fundOpener->ToAgeSetting(_viewController, [hasLeft] { *hasLeft = true; });
    co_return !*hasLeft;
}

bool MilesPresenter::IsOverTargetBeginningOfTheMonth(DateTimeOffset endAt,
                                                     const usecases::DigMileageBeginningDate& announced) {
    // Pairs compare the year first and the month only within the same year, so January 2025 counts
    // as later than December 2024.
    return std::pair(endAt.Year(), endAt.Month()) >= std::pair(announced.Year, announced.Month);
}

// A pass ends with its month, so the day after belongs to the next one: that is remembered.
Task<> MilesPresenter::DigMileageBeginningSequence() {
    const auto end = EndAt();
    // With a pass that ends on 31 January, the first visit stores February. On the next visit
    // January is before February, so nothing is shown. The February pass then reaches the stored
    // month and is announced.
    if (_beginningDate->IsExist() && !IsOverTargetBeginningOfTheMonth(end, _beginningDate->Load())) co_return;
    const auto next = end.AddDays(1);
    // Stored before the window opens, so the announcement doesn't come back if the player leaves
    // in the middle of it.
    _beginningDate->Save({next.Year(), next.Month()});
    constexpr int december = 12;
    // Steps back from the following month to the pass's own. If the day after the end falls in
    // January, the month is 12 rather than 0.
    const int month = next.Month() == 1 ? december : next.Month() - 1;
    co_await _fundOpener->ShowDigMileageBeginning(_viewController, month, GetRecommendRewardList());
}

std::vector<MilesPresenter::Reward> MilesPresenter::GetRecommendRewardList() const {
    std::vector<Reward> recommended;
    for (const auto& level : _viewModel.Rewards)
        std::ranges::copy_if(level.Rewards, std::back_inserter(recommended), &Reward::IsRecommendReward);
    return recommended;
}

// ---- a purchase

Task<> MilesPresenter::OnPurchase(RewardType rewardType) {
    // Both branches return a task that the caller awaits; while payment is disabled, only the
    // notice is shown.
    return _paymentDisableChecker->IsPaymentDisabled()
               ? _paymentDisableDialogPlayer->PlayPaymentDisableDialogAsync(_viewController)
               : ToPurchase(rewardType);
}

Task<> MilesPresenter::ToPurchase(RewardType rewardType) {
    const bool isGold = rewardType == EnumFundPassRewardType::ExtraPrice;
    // Only the two paid tracks can be bought, so for another reward type this ends without a
    // dialog.
    if (!isGold && rewardType != EnumFundPassRewardType::NormalPrice) co_return;
    const auto rewardTypeText =
        Localization::Get(isGold ? "dig_mileage_member_gold" : "dig_mileage_member_silver");
    // Checked before the offer opens, and again in Obtain, because time goes on while the player
    // reads the confirmation.
    if (co_await ShowExpiredIfNecessary(rewardTypeText)) co_return;
    const auto productId = isGold ? _fundPass.ExtraPriceShopProductId : _fundPass.NormalPriceShopProductId;
    const auto product = _marketplaceGetter->Get(productId);
    if (!product) co_return;

    const auto& item = product->MarketplaceItem;
    const auto record = _userFundPasses->GetCurrentFundPass(_fundPass.Id);
    // The points are read from the stored passes at this moment, and without a record they are 0.
    // They limit the rewards that the dialog lists as part of the purchase.
    const int points = record ? record->Point : 0;
    const bool isConfirmed = co_await _fundOpener->ToPassConfirm(
        _viewController,
        {.ItemName = item.Title,
         .ItemList = _viewModelCreator->CreateCmnIconListViewModels(_viewModel, rewardType, points),
         .ItemDetailList = _viewModelCreator->CreateDetailEntryModels(_viewModel, rewardType, points),
         .EndDate = _fundOpener->GetEndAtText(EndAt()),
         .Price = item.PriceValue.PriceForStore,
         .Description = Localization::Get("dlg_description_dig_mileage_purchase", rewardTypeText),
         .DetailInfoURL = item.DetailUrl,
         .IsPaymentWarningEnable = true,
         .Type = PassConfirmDialogViewController::DialogType::DigMileage});
    if (isConfirmed) co_await Obtain(productId, rewardTypeText, rewardType);
}

Task<bool> MilesPresenter::ShowExpiredIfNecessary(std::string rewardTypeText) {
    // The same number serves the check and the text, so the message names the limit that was
    // applied. It falls back to 10 if the constant isn't defined.
    const int minutes = _mstConst->GetValue("DIG_MILEAGE_PURCHASABLE_MINUTES_AGO", 10);
    return _fundOpener->ShowExpiredIfNecessary(
        _viewController, EndAt(), minutes,
        Localization::Get("dlg_dig_mileage_purchase_expired_description", rewardTypeText, minutes));
}

Task<> MilesPresenter::Obtain(std::string productId, std::string rewardTypeText, RewardType rewardType) {
    if (co_await ShowExpiredIfNecessary(rewardTypeText)) co_return;
    const auto token = ViewToken();
    std::optional<data::UserFundPass> bought;
    // A catch block can't contain co_await, so the exception is kept here and explained after the
    // block. By then the loading guard has been released as well and doesn't lie over the dialog.
    std::exception_ptr failure;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        try {
            bought = co_await _useCase->Obtain(_fundPass.Id, std::move(productId), rewardType, token);
        } catch (...) {
            failure = std::current_exception();
        }
    }
    if (failure) co_return co_await _fundOpener->ShowPurchaseFailure(_viewController, failure);
    if (!bought) co_return;  // it isn't on sale any more
    // The stored pass is replaced before anything is shown, so later reads already find the
    // purchase.
    _userFundPasses->Update(*bought);
    // Switches the button off at once. The full refresh comes only in ShowUnlock, after the
    // confirmation has been closed.
    _viewController->Layout()->SetPurchaseButtonActive(rewardType, false,
                                                       Localization::Get("dlg_dig_mileage_btn_purchased"));
    co_await _dialogs->PlayConfirmDialogAsync(
        _viewController, Localization::Get("dlg_title_dig_mileage_purchase_done"),
        Localization::Get("dlg_description_dig_mileage_purchase_done", rewardTypeText),
        Localization::Get("cmn_mes_ok"), Plain());
    co_await ShowUnlock(rewardType);
}

Task<> MilesPresenter::ShowUnlock(RewardType rewardType) {
    constexpr float seconds = 1.5f;
    const auto token = ViewToken();
    token.ThrowIfCancellationRequested();  // the game may have ended over the dialog
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    _viewController->Layout()->PlayUnlock(rewardType, token);
    // Leaves the unlock effect 1.5 seconds before SetUp rebuilds the list beneath it. The guard
    // keeps touches away for that time.
    co_await wait::Seconds(seconds, false, LoopTiming::Update, token);
    SetUp(false);
    UpdateBadge();
}

// ---- rewards

// The lowest level comes last, and on each level the free reward.
std::vector<MilesPresenter::Reward> MilesPresenter::GetReceivableRewards() const {
    std::vector<Reward> receivable;
    for (const auto& level : _viewModel.Rewards) {
        // A level counts as soon as its points are reached: with 30 points, level 30 is in and
        // level 40 is out.
        if (level.Point > _userFundPass.Point) continue;
        for (auto reward = level.Rewards.rbegin(); reward != level.Rewards.rend(); ++reward) {
            if (reward->IsReceivable()) receivable.push_back(*reward);
        }
    }
    return receivable;
}

Task<> MilesPresenter::OnCollectAll() {
    auto rewards = GetReceivableRewards();
    if (rewards.empty()) co_return;
    ui::PlaySystemSe("sys_tap_01");
    // Keeps a second request from being started while this one is running.
    _viewController->Layout()->SetCollectBtnActive(false);
    const auto token = ViewToken();
    // Cleared for this run, because only MakeRoom sets it and a value from an earlier attempt
    // would suppress the refresh below.
    _isMoveTraining = false;
    // Outcome turns an exception into a value, null on success, so the steps below run in either
    // case.
    auto failure = co_await wait::Outcome(Collect(std::move(rewards)));
    const bool isUpToDate = !failure;
    // If the explanation succeeds, the failure counts as dealt with. If it fails in turn, its own
    // exception takes the place of the first and is thrown at the end.
    if (failure) failure = co_await wait::Outcome(Explain(failure));
    // There is nothing to refresh if the player is moving on to training or the window is ending.
    if (!_isMoveTraining && !token.IsCancellationRequested()) {
        // Collect has already run SetUp when it succeeds, so only a failure needs it here, which
        // also makes up for the button switched off above.
        if (!isUpToDate) SetUp(false);
        UpdateBadge();
    }
    if (failure) std::rethrow_exception(failure);
}

Task<> MilesPresenter::Collect(std::vector<Reward> rewards) {
    std::vector<std::string> rewardIds;
    for (const auto& reward : rewards) rewardIds.push_back(reward.Id);
    const auto token = ViewToken();
    auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    const auto collected = co_await _useCase->CollectAll(
        _fundPass.Id, std::move(rewardIds), _viewModelCreator->Describer().InfosOf(rewards), token);
    // Released by hand, because the coroutine goes on to the reward window, which has to receive
    // touches.
    loading.reset();

    co_await _rewardWindows.ShowObtained(_viewController, collected.Response.DisplayObtainInfos,
                                         collected.EffectModel, collected.Response.AddPresentNum);
    token.ThrowIfCancellationRequested();  // the game may have ended over the window
    SetUp(false);
}

// Picks the reaction by the type of the exception. This is a plain function that returns a task,
// so the handlers may start one, and the caller awaits it after they have ended.
Task<> MilesPresenter::Explain(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        return MakeRoom();
    } catch (const net::FundPassRewardOutOfTermException& error) {
        return _fundOpener->ToTitleForDownload(_viewController, error.ErrorCode());
    } catch (const net::FundPassRewardAlreadyReceivedException& error) {
        return _purchaseDialogs->ToTitle(_viewController, error.ErrorCode());
    } catch (...) {
        return _warnings->Explain(failure, _viewController);
    }
}
Task<> MilesPresenter::MakeRoom() {
    ui::PlaySystemSe("sys_pop_open");
    // Remembers whether the player chose to leave for training, which OnCollectAll checks before
    // it refreshes the window.
    _isMoveTraining = co_await _inventoryRoom.Offer(_viewController, false);
}

}  // namespace game::screens
