#include "screens/engagement/EngagementDailyReward.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/user/UserFundPasses.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "screens/engagement/DailyRewardLayout.h"
#include "screens/engagement/FundOpener.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "screens/windows/PurchaseDialogs.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/engagement/EngagementDailyRewardUseCase.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

using data::EnumFundPassRewardType;
using DailyReward = EngagementDailyRewardViewController;

static int MinutesBeforeEnd(const data::MstConst& consts) {
    return consts.GetValue("DAILY_REWARD_PURCHASABLE_MINUTES_AGO", 10);
}

Task<> DailyReward::ViewDidLoad() {
    _ui = co_await UILayoutEngagementDailyReward::Create(View()->GetSceneObject(), _bannerSource);
    _ui->OnReceive = Tapped([this] { return ReceiveAll(); });
    _ui->OnPurchase = Tapped([this] { return OnPurchase(); });
    _ui->OnInfo = Tapped([this] { return ShowInfo(); });
    _ui->OnClose = Tapped([this] { return Leave(); });
    _ui->OnRewardIconSelect = [this](const Reward& reward) { RunBlocking(OnRewardSelected(reward)); };
    if (const auto* pass = _useCase->GetCurrentFundPass()) _fundPass = *pass;
    ShowRecord();
    _ui->SetCollectionViewScroll(CalculateFocusRowIndex());
}

void DailyReward::ShowRecord() {
    const auto record = _userFundPasses->GetCurrentFundPass(_fundPass.Id);
    UpdateViewModel(record ? *record : data::UserFundPass{.FundPassId = _fundPass.Id});
}
void DailyReward::UpdateViewModel(data::UserFundPass userFundPass) {
    _userFundPass = std::move(userFundPass);
    _viewModel = _viewModelCreator->CreateViewModel(_fundPass, _userFundPass);
    _ui->SetViewModel(_viewModel);
}

// The oldest day that has something to take, or else the next one, below two others.
int DailyReward::CalculateFocusRowIndex() const {
    constexpr int rowsAbove = 2;
    const auto waiting = _useCase->GetReceivableRewardIds();
    const auto isWaiting = [&](const Reward& reward) {
        return std::ranges::find(waiting, reward.Id) != waiting.end();
    };
    const auto& days = _viewModel.Rewards;
    int focus = 0;
    for (int i = 0; i < static_cast<int>(days.size()); ++i) {  // the last day comes first
        const bool isTarget = waiting.empty() ? days[i].Point > _userFundPass.Point
                                              : std::ranges::any_of(days[i].Rewards, isWaiting);
        if (isTarget) focus = i;
    }
    return std::max(0, focus - rowsAbove);
}

DateTimeOffset DailyReward::EndAt() const {
    return _userFundPass.GetEffectiveEndAtOffset(_fundPass.EndAtOffset());
}

// ---- rewards

Task<> DailyReward::ReceiveAll() {
    _ui->SetReceiveButtonActive(false);
    auto rewardIds = _useCase->GetReceivableRewardIds();
    if (rewardIds.empty()) co_return;
    std::exception_ptr failure;
    try {
        co_await Collect(std::move(rewardIds));
    } catch (...) {
        failure = std::current_exception();
    }
    if (!failure) co_return;
    const auto token = ViewToken();
    failure = co_await wait::Outcome(ShowReceiveFailure(failure));
    if (!token.IsCancellationRequested()) ShowRecord();  // they can be taken later
    if (failure) std::rethrow_exception(failure);
}

Task<> DailyReward::Collect(std::vector<std::string> rewardIds) {
    const auto token = ViewToken();
    usecases::FundPassRewards::Collected collected;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        auto infos = GetRewardInfos(rewardIds);
        collected =
            co_await _useCase->CollectAll(_fundPass.Id, std::move(rewardIds), std::move(infos), token);
    }
    co_await _rewardWindows.ShowObtained(this, collected.Response.DisplayObtainInfos, collected.EffectModel,
                                         collected.Response.AddPresentNum);
    token.ThrowIfCancellationRequested();  // the game may have ended over the window
    ShowRecord();
}

std::vector<services::RewardInfo> DailyReward::GetRewardInfos(
    const std::vector<std::string>& rewardIds) const {
    std::vector<Reward> rewards;
    for (const auto& day : _viewModel.Rewards) {
        std::ranges::copy_if(day.Rewards, std::back_inserter(rewards), [&](const Reward& reward) {
            return std::ranges::find(rewardIds, reward.Id) != rewardIds.end();
        });
    }
    return _viewModelCreator->Describer().InfosOf(rewards);
}

Task<> DailyReward::ShowReceiveFailure(std::exception_ptr failure) {
    const auto full = [this](const char* what) {
        return _purchaseDialogs->Show(this, Localization::Get(std::string("dlg_title_") + what),
                                      Localization::Get(std::string("dlg_mes_") + what));
    };
    try {
        std::rethrow_exception(failure);
    } catch (const net::ItemNotReceiveByOverLimitException&) {
        _sePlayer->PlaySe(ui::SystemSeCue::sys_pop_open).Forget();
        return wait::WithoutResult(_inventoryRoom.Offer(this, false));
    } catch (const net::StaminaNotRecoveryByStaminaMaxException&) {
        return full("stamina_max");
    } catch (const net::TicketNotReceivedByOverLimitException&) {
        return full("ticket_max");
    } catch (const net::ShareTicketNotReceivedByOverLimitException&) {
        return full("share_ticket_max");
    } catch (const net::FundPassRewardOutOfTermException& error) {
        return _fundOpener->ToTitleForDownload(this, error.ErrorCode());
    } catch (const net::FundPassRewardAlreadyReceivedException& error) {
        return _purchaseDialogs->ToTitle(this, error.ErrorCode());
    }
}

// Rewards that can be bought offer that first.
Task<> DailyReward::OnRewardSelected(Reward reward) {
    const bool isExtra = reward.RewardType == EnumFundPassRewardType::ExtraPrice;
    if (!isExtra && reward.RewardType != EnumFundPassRewardType::Free) co_return;
    if (isExtra && !_viewModel.IsExtraButtonDisabled) co_return co_await OnPurchase();
    const auto entry = _detailEntryModelCreator->CreateDetailEntryModel(
        reward.RewardItemType, reward.RewardItemId, reward.VignetteDeliveryParameterId);
    if (reward.Icon().UIIconType == UIIconType::Item) {
        co_await _commonWireFrame->ToItemDetail(this, entry, false);
    } else {
        co_await _commonWireFrame->ToStatusDetail(this, entry, false, true);
    }
}

// ---- a purchase

Task<> DailyReward::OnPurchase() {
    return _paymentDisableChecker->IsPaymentDisabled()
               ? _paymentDisableDialogPlayer->PlayPaymentDisableDialogAsync(this)
               : ToPurchase();
}

Task<> DailyReward::ToPurchase() {
    if (!co_await CheckAgeSetting() || co_await ShowExpiredIfNecessary()) co_return;
    const auto product = _marketplaceGetter->Get(_fundPass.ExtraPriceShopProductId);
    if (!product) co_return;
    const auto& item = product->MarketplaceItem;
    constexpr auto track = EnumFundPassRewardType::ExtraPrice;
    const bool isConfirmed = co_await _fundOpener->ToPassConfirm(
        this, {.ItemName = item.Title,
               .ItemList = _viewModelCreator->CreateCmnIconListViewModels(_viewModel, track),
               .ItemDetailList = _viewModelCreator->CreateDetailEntryModels(_viewModel, track),
               .EndDate = _fundOpener->GetEndAtText(EndAt()),
               .Price = item.PriceValue.PriceForStore,
               .Description = Localization::Get("dlg_description_daily_reward_purchase"),
               .DetailInfoURL = item.DetailUrl,
               .IsPaymentWarningEnable = true,
               .Type = PassConfirmDialogViewController::DialogType::DigMileage});
    if (isConfirmed) co_await Obtain();
}

Task<bool> DailyReward::CheckAgeSetting() {
    if (!_purchaseDialogs->IsAgeAskedFor()) co_return true;
    co_await _ageSettingViewOpener->OpenOnSystemCanvas(this, nullptr, false);
    co_return !_purchaseDialogs->IsAgeAskedFor();
}

Task<bool> DailyReward::ShowExpiredIfNecessary() {
    const int minutes = MinutesBeforeEnd(*_mstConst);
    return _fundOpener->ShowExpiredIfNecessary(
        this, EndAt(), minutes,
        Localization::Get("dlg_daily_reward_purchase_expired_description", _useCase->GetFundPassName(),
                          minutes));
}

Task<> DailyReward::Obtain() {
    if (co_await ShowExpiredIfNecessary()) co_return;
    constexpr auto track = EnumFundPassRewardType::ExtraPrice;
    const auto token = ViewToken();
    std::optional<data::UserFundPass> bought;
    std::exception_ptr failure;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        try {
            bought = co_await _useCase->Obtain(_fundPass.Id, _fundPass.ExtraPriceShopProductId, track, token);
        } catch (...) {
            failure = std::current_exception();
        }
    }
    if (failure) co_return co_await _fundOpener->ShowPurchaseFailure(this, failure);
    if (!bought) co_return;  // it isn't on sale any more
    _userFundPasses->Update(*bought);
    _ui->SetPurchaseButtonActive(false, Localization::Get("dlg_dig_mileage_btn_purchased"));
    co_await _purchaseDialogs->Show(
        this, Localization::Get("dlg_title_dig_mileage_purchase_done"),
        Localization::Get("dlg_description_daily_reward_purchase_done", _useCase->GetFundPassName()));
    token.ThrowIfCancellationRequested();

    constexpr float unlockSeconds = 1.5f;
    const auto guard = co_await _uiLoading->PlayLoadingAndTouchGuard();
    _ui->PlayUnlock(track, token);
    co_await wait::Seconds(unlockSeconds, false, LoopTiming::Update, token);
    UpdateViewModel(std::move(*bought));  // the player may have had none before
}

// ---- the rest

Task<> DailyReward::ShowInfo() {
    return _purchaseDialogs->Show(
        this, Localization::Get("dlg_title_engagement_daily_reward_detail"),
        Localization::Get("dlg_description_engagement_daily_reward_detail", MinutesBeforeEnd(*_mstConst)));
}
Task<> DailyReward::Leave() {
    _ui->Dispose();
    return Dismiss();
}

Task<> EngagementDailyRewardViewOpener::Open(Ptr<ui::RZUIViewController> parent) {
    const auto* pass = _useCase->GetCurrentFundPass();
    const auto record = _useCase->GetUserFundPass();
    const auto end = [&] {
        return record ? record->GetEffectiveEndAtOffset(pass->EndAtOffset()) : pass->EndAtOffset();
    };
    if (!pass || !TimeUtility::IsInPeriod(_timeProvider->TimeOffset(), pass->StartAtOffset(), end()))
        throw net::ChangeDateErrorException("Fund pass period has expired");
    co_await PresentAndWait(std::move(parent), _factory->Create());
}

}  // namespace game::screens
