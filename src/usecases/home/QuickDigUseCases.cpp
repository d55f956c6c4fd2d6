/*
 * Reports how many quick digs are left, carries one out through the server, and runs a progress
 * value beside the request. QuickDigRootUseCase wraps QuickDigUseCase: it starts the bar, awaits
 * the inner call and repacks its result for display. The inner call awaits the answer, hands out
 * the grants and then stores the new dig counts. Status and badge only read those stored counts,
 * so they change once an answer has been processed.
 */
#include "usecases/home/QuickDigUseCases.h"

#include "data/master/MasterAccessors.h"
#include "data/user/UserQuickDigs.h"
#include "platform/task/Waits.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "usecases/shop/Marketplace.h"

namespace game::usecases {

// With a limit of 5 and 3 digs done, 2 remain; with 6 done the difference is cut off at 0. An
// unlimited pass shows 999 instead and keeps stamina digs open past the limit.
// CanExecuteWithStamina follows from the count and the pass alone.
QuickDigStatusResult QuickDigUseCase::GetQuickDigStatus() const {
    const int limit = _mstConst->GetValue("QUICK_DIG_LIMIT_COUNT", 5);
    const int done = _userQuickDigs->GetStaminaQuickDigCount();
    const bool isUnlimited = _userQuickDigs->IsUnlimitedQuickDigActive();
    return {.CurrentStamina = _staminaGetter->CurrentStamina(),
            .StaminaCost = _mstConst->GetValue("QUICK_DIG_STAMINA_COST", 25),
            .RemainingFreeCount = isUnlimited ? 999 : std::max(0, limit - done),
            .RemainingAdCount =
                std::max(0, _userQuickDigs->GetAdQuickDigMaxCount() - _userQuickDigs->GetAdQuickDigCount()),
            .IsMonthlyPassActive = isUnlimited,
            .IsOldMonthlyPassActive = IsOldMonthlyPassActive(),
            .CanExecuteWithStamina = done < limit || isUnlimited,
            .CanExecuteWithAd = _userQuickDigs->CanExecuteAdQuickDig()};
}

bool QuickDigUseCase::IsOldMonthlyPassActive() const {
    const auto id = _mstConst->GetValueString("QUICK_DIG_MONTHLY_PASS_SHOP_PRODUCT_ID_OLD");
    // An empty id skips the shop lookup. The old pass counts as active when its product is found
    // and sold out.
    const auto product = id.empty() ? std::nullopt : _marketplaceGetter->GetShopItemToItem(id);
    return product && product->IsSoldOut();
}

Task<QuickDigExecuteResult> QuickDigUseCase::ExecuteQuickDigAsync(QuickDigExecuteType executeType,
                                                                  std::string verificationId,
                                                                  std::string verificationDigest,
                                                                  std::optional<bool> adSkipped,
                                                                  CancellationToken token) {
    const auto response = co_await _quickDigRemoteLogic->QuickDigExecutePost(
        executeType == QuickDigExecuteType::Ad, verificationId, verificationDigest, adSkipped, token);
    Needed(response.UserParameter);
    auto effects = _grantReceiver->Receive(GrantOf(response), services::EcosystemChangeReason::QuickDig);
    // Comes after the await, so a request that throws leaves the stored counts as they were.
    _userQuickDigs->Update(response.UserQuickDig);
    co_return QuickDigExecuteResult{response.DisplayObtainInfos, response.DisplayObtainCoin,
                                    std::move(effects)};
}

Task<QuickDigResult> QuickDigRootUseCase::ExecuteQuickDigAsync(QuickDigExecuteType executeType,
                                                               std::string verificationId,
                                                               std::string verificationDigest,
                                                               std::optional<bool> adSkipped,
                                                               CancellationToken token) {
    // The destructor also runs when the request throws, so the bar reaches 1 on failure too. It
    // cancels first, so that the loop does not put a value of 0.99 or less over the final 1.
    struct Progress {
        ObservableValue<float>& value;
        CancellationTokenSource source;
        ~Progress() {
            source.Cancel();
            value.Set(1);
        }
    } progress{_progressProperty, CancellationTokenSource::Linked(token, {})};
    _progressProperty.Set(0);
    // Runs beside the request and is not awaited. Its token is linked to the caller's, so
    // cancelling the dig stops the bar as well.
    AutoUpdateProgress(progress.source.Token()).Forget();
    auto result = co_await _quickDigUseCase->ExecuteQuickDigAsync(executeType, verificationId,
                                                                  verificationDigest, adSkipped, token);
    co_return QuickDigResult{result.DisplayObtainCoin, std::move(result.DisplayObtainInfos),
                             std::move(result.ExplorerGetEffectModel)};
}

// Nearly full after ten seconds, and no further.
Task<> QuickDigRootUseCase::AutoUpdateProgress(CancellationToken token) {
    for (int step = 1; step <= 100; ++step) {
        co_await wait::Seconds(0.1f, false, LoopTiming::Update, token);
        // Step 50 gives 0.5 after about five seconds; step 100 would give 1 but is held at 0.99,
        // as only the end of the request may set 1.
        _progressProperty.Set(std::min(step / 100.0f, 0.99f));
    }
}

bool QuickDigBadgeUseCase::ShouldShowQuickDigBadge() const { return _userQuickDigs->CanExecuteAdQuickDig(); }

}  // namespace game::usecases
