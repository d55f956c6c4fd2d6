#include "data/master/ProgressionAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserFundPasses.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "screens/engagement/FundOpener.h"
#include "screens/power/SearchBonusPresenter.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "screens/windows/PurchaseDialogs.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/engagement/SearchBonusUseCase.h"
#include "usecases/settings/AgeUseCases.h"

// How the presenter sells the gold pass.
namespace game::screens {

using Presenter = SearchBonusPresenter;

void Presenter::OnPurchase() {
    const auto* pass = _mstFundPasses->Find(data::EnumFundPassType::RankUp, _timeProvider->TimeOffset());
    const auto own = pass ? _userFundPasses->GetCurrentFundPass(pass->Id) : nullptr;
    const auto product = pass ? _marketplaceGetter->Get(pass->NormalPriceShopProductId) : std::nullopt;
    if (own && product) Run(ToPurchase(*pass, DescribeOffer(*pass, *own, product->MarketplaceItem)));
}

Task<> Presenter::ToPurchase(data::FundPass pass, PassConfirmDialogViewController::Args offer) {
    if (_paymentDisableChecker->IsPaymentDisabled())
        co_return co_await _paymentDisableDialogPlayer->PlayPaymentDisableDialogAsync(_viewController);
    if (!co_await CheckAgeSetting()) co_return;
    if (!co_await _fundOpener->ToPassConfirm(_viewController, std::move(offer))) co_return;
    const auto failure = co_await wait::Outcome(Obtain(pass.Id, pass.NormalPriceShopProductId));
    if (failure) co_await ShowPurchaseFailure(failure);
}

Task<bool> Presenter::CheckAgeSetting() {
    if (!_purchaseDialogs->IsAgeAskedFor()) co_return true;
    co_await _ageSettingViewOpener->OpenOnSystemCanvas(_viewController, nullptr, false);
    co_return !_purchaseDialogs->IsAgeAskedFor();
}

// With what it brings at once: its rewards of the levels that the player has reached.
PassConfirmDialogViewController::Args Presenter::DescribeOffer(const data::FundPass& pass,
                                                               const data::UserFundPass& own,
                                                               const data::MarketplaceItemModel& item) const {
    PassConfirmDialogViewController::Args offer{
        .ItemName = item.Title,
        .EndDate = TimeUtility::TranslateEndDateString(_timeProvider->TimeOffset(),
                                                       own.GetEffectiveEndAtOffset(pass.EndAtOffset())),
        .Price = item.PriceValue.PriceForStore,
        .DetailInfoURL = item.DetailUrl,
        .IsPaymentWarningEnable = true,
        .Type = PassConfirmDialogViewController::DialogType::SearchRankBonus};
    for (const auto& row : _viewModel.GroupViewModel) {
        for (const auto& slot : row.CompositeRewardIconViewModels) {
            if (!row.IsReached || !slot.IsGoldPassReward || !slot.IsRewardItem()) continue;
            const auto& reward = *slot.RewardIconViewModel;
            offer.ItemList.push_back(reward.Icon());
            offer.ItemDetailList.push_back(_detailEntryModelCreator->CreateDetailEntryModel(
                reward.RewardItemType, reward.RewardItemId, reward.VignetteDeliveryParameterId));
        }
    }
    return offer;
}

Task<> Presenter::Obtain(std::string fundPassId, std::string productId) {
    const auto token = ViewToken();
    std::optional<data::UserFundPass> bought;
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        bought = co_await _useCase->Obtain(std::move(fundPassId), std::move(productId), token);
    }
    if (!bought) co_return;  // it isn't on sale any more
    _userFundPasses->Update(*bought);
    const auto layout = _viewController->Layout();
    layout->SetPurchaseButtonActive(false, Localization::Get("dlg_dig_mileage_btn_purchased"));
    co_await _purchaseDialogs->Show(_viewController,
                                    Localization::Get("dlg_common_item_obtain_title_purchase"),
                                    Localization::Get("dlg_description_dig_fund_pass_purchase_done"));
    token.ThrowIfCancellationRequested();
    const auto guard = _tapGuard->CanvasTapGuard();
    co_await layout->Track()->PlayUnlockEffect();
    UpdateRewardList(std::make_shared<const data::UserFundPass>(*bought), false);
}

Task<> Presenter::ShowPurchaseFailure(std::exception_ptr failure) {
    try {
        std::rethrow_exception(failure);
    } catch (const net::FundPassRewardOutOfTermException& error) {
        return _fundOpener->ToTitleForDownload(_viewController, error.ErrorCode());
    } catch (const net::FundPassRewardAlreadyReceivedException& error) {
        return _purchaseDialogs->ToTitle(_viewController, error.ErrorCode());
    } catch (...) {
        return _fundOpener->ShowPurchaseFailure(_viewController, failure);
    }
}

}  // namespace game::screens
