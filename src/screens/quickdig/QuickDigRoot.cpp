/*
 * Runs quick digs in a loop: the player picks how to pay, pays, waits for the dig, sees the finds
 * and is asked again. ViewDidLoad puts up the stamina header and starts DigOverAndOver. There the
 * type from ToQuickDig becomes a Payment in Pay, Dig spends it and ShowFinds presents the result.
 * A plan closed without a choice ends the loop and dismisses the window. The header refreshes
 * itself on every update, apart from the loop.
 */
#include "screens/quickdig/QuickDigRoot.h"

#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/PlayerGetters.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/BackButton.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "screens/quickdig/QuickDig.h"
#include "screens/quickdig/QuickDigResult.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/training/AllRankUpProgress.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "ui/dialogs/NoticeDialogPlayers.h"
#include "ui/layouts/UIStamina.h"
#include "ui/widgets/Widget.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/home/HomeUseCase.h"

namespace game::screens {

static constexpr const char* c_quickDigSituation = "quick_dig";

// The stamina lies over all that the digging opens.
struct UILayoutQuickDigRootHeader final : CancellationComponent {
    Serialized<ui::UIStamina> stamina{"stamina"};
    Ptr<usecases::HomeUseCase> home;

    void OnUpdate() override {
        // Updates may come before ViewDidLoad has handed over the use case, so they do nothing
        // until then.
        if (!home) return;
        const auto now = home->GetStaminaInfo();
        stamina->SetGauge(now.Normalize);
        stamina->SetTimerTxt(
            Localization::Get("cmn_header_stamina_timer", ToText(now.NextRecoverySpan, "hh\\:mm\\:ss")));
        stamina->SetCapacityTxt(Localization::Get("cmn_header_stamina_capacity", now.Current, now.Max));
    }
};
static const Template<UILayoutQuickDigRootHeader> s_quickDigRootHeader{
    "Prefabs/UI/OutGame/QuickDig/UI_Layout_QuickDigRootHeader"};

Task<> QuickDigRootViewController::ViewDidLoad() {
    const auto header = co_await ui::CreateWidget<UILayoutQuickDigRootHeader>(s_quickDigRootHeader.Address(),
                                                                              View()->GetSceneObject());
    // Without a header the digging still works; only the stamina display and its way to recovery
    // are missing.
    if (header) {
        header->home = _homeUseCase;
        header->stamina->Init();
        header->stamina->OnClick = [this] { AsyncFlow::Run(RecoverStamina()); };
    }
    AsyncFlow::Run(DigOverAndOver());
}

Task<> QuickDigRootViewController::RecoverStamina() {
    co_await _homeWireFrame->ToStaminaRecover(this, ViewToken(), false);
    // Sent once the recovery screen returns, without asking whether anything was recovered there.
    _staminaUpdateNotifier->NotifyStaminaUpdated();
}

Task<> QuickDigRootViewController::DigOverAndOver() {
    // Lets ViewDidLoad return before the first plan opens over this window.
    co_await wait::Yield();
    // Tests whether there is a type, not its value, so an enumerator equal to zero doesn't end the
    // loop.
    while (const auto type = co_await ToQuickDig()) {
        auto payment = co_await Pay(*type);
        // A failed ad costs nothing and leads back to a new plan, not out of the window.
        if (!payment) continue;
        co_await ShowFinds(co_await Dig(std::move(*payment)));
        // The guide comes only after a dig paid with an ad that was really watched, and only when
        // the finds have been closed.
        if (type == ExecuteType::Ad && !IsAdSkipped()) co_await _adSkipGuide.ShowIfNecessary(this);
    }
    co_await Dismiss();
}

// Each round gets a new plan from the factory, so an earlier choice can't carry over. The choice
// is read after the window has closed.
Task<std::optional<usecases::QuickDigExecuteType>> QuickDigRootViewController::ToQuickDig() {
    const auto plan = _planFactory->Create();
    co_await _windows.ShowAndWait(this, plan, WindowPlace::PostBare);
    co_return plan->ExecuteType;
}

// Advertisements

bool QuickDigRootViewController::IsAdSkipped() const {
    return _userManager->Parameter->IsEnableAdSkip(_timeProvider->TimeOffset());
}

// IsAdSkipped in the payment tells three cases apart: none for stamina, false for a watched ad,
// true for a skipped one. Only the watched ad carries verification strings.
Task<std::optional<QuickDigRootViewController::Payment>> QuickDigRootViewController::Pay(ExecuteType type) {
    if (type == ExecuteType::Stamina) co_return Payment{type};
    // Taken before the wait below, so a skip that starts or runs out meanwhile doesn't change the
    // way chosen for this dig.
    const bool isSkipped = IsAdSkipped();
    co_await _advertisingCore->ReadStart(ViewToken());
    if (!isSkipped) co_return co_await WatchAd();
    _iaaAnalyzer->SendAdFullScreenContentOpened(_advertisingCore->GetAdUnit(), c_quickDigSituation, "Reward",
                                                std::nullopt, "ad_skip");
    co_return Payment{.Type = type, .IsAdSkipped = true};
}

Task<std::optional<QuickDigRootViewController::Payment>> QuickDigRootViewController::WatchAd() {
    constexpr auto reward = usecases::EnumAdRewardType::QuickDig;
    const auto token = ViewToken();
    // A handler can't contain co_await, so the failure is kept here and its dialog is played after
    // the catch block.
    std::exception_ptr failure;
    try {
        auto proof = co_await _advertisingCore->ShowRewardAd(
            {.RewardType = std::string(EnumText(reward)), .RewardId = c_quickDigSituation},
            _accountGetter->GetUserAccount().UserId, c_quickDigSituation, reward, {}, token);
        co_return Payment{ExecuteType::Ad, std::move(proof.VerificationId),
                          std::move(proof.VerificationDigest), false};
    } catch (...) {
        failure = std::current_exception();
    }
    // When the window itself was cancelled, no failure dialog appears.
    token.ThrowIfCancellationRequested();
    co_await _adFailureDialogs->PlayDialogAsync(this, failure);
    co_return std::nullopt;
}

// The work

Task<usecases::QuickDigResult> QuickDigRootViewController::Dig(Payment payment) {
    const BackButtonHold hold;  // nobody comes back from there
    // Shared by the subscription, which writes it, and the progress window, which gets the same
    // pointer.
    const auto progress = std::make_shared<std::atomic<float>>(0.0f);
    auto request = _useCase->ExecuteQuickDigAsync(
        payment.Type, payment.VerificationId, payment.VerificationDigest, payment.IsAdSkipped, ViewToken());
    auto follow =
        _useCase->CreateProgressReactiveProperty().Subscribe([progress](float done) { *progress = done; });
    // Ends the subscription however the method is left, also by an exception. It is declared after
    // follow, so it runs while follow still exists.
    const ScopeEnd stop([&follow] { follow.Dispose(); });
    auto window = _progressOpener->Open(this, progress, Localization::Get("txt_quick_dig"), LoadingText(),
                                        CompletionBehavior::AutoCloseAfterAnimation);
    auto finds = co_await std::move(request);
    // Waits for the progress window to finish as well, so the finds don't open on top of it.
    co_await std::move(window);
    co_return finds;
}

std::string QuickDigRootViewController::LoadingText() const {
    const auto& lastAreaId = _lastChallengedArea->LastAreaId();
    // A player with no last area gets the name of Area_000_001. If the master data doesn't know
    // the area, the text is fetched without a name.
    const auto* area = _mstWorldMapAreas->GetByAreaId(lastAreaId.empty() ? "Area_000_001" : lastAreaId);
    constexpr const char* c_text = "txt_quick_dig_loading";
    return area ? Localization::Get(c_text, area->LocalizeName()) : Localization::Get(c_text);
}

// Puts the effect model into a new shared object for each dig, so marks made in one result window
// don't reach the next.
Task<> QuickDigRootViewController::ShowFinds(usecases::QuickDigResult finds) {
    return _windows.ShowAndWait(this,
                                _resultFactory->Create({finds.CoinAmount, std::move(finds.DisplayObtainInfos),
                                                        std::make_shared<data::ExplorerGetEffectModel>(
                                                            std::move(finds.EffectModel))}),
                                WindowPlace::PostBare);
}

}  // namespace game::screens
