#pragma once

#include "screens/routing/Windows.h"
#include "screens/windows/AdSkipGuide.h"
#include "screens/windows/CommonWindow.h"
#include "usecases/home/QuickDigUseCases.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class LastChallengedAreaHolder;
class MstWorldMapAreas;
class UserManager;
struct IAccountGetter;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IIAAAnalyzer;
}
namespace game::ui {
struct IIAAPlayFailedDialogPlayer;
}
namespace game::usecases {
class AdvertisingCore;
class HomeUseCase;
class StaminaUpdateNotifier;
}  // namespace game::usecases

namespace game::screens {

class AllRankUpProgressViewOpener;
class QuickDigResultViewController;
class QuickDigViewController;
struct IHomeWireFrame;

// Lets the player dig as often as he can pay for it:
// the plan, the work and the finds, until he closes a plan.
class QuickDigRootViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    using ExecuteType = usecases::QuickDigExecuteType;
    struct Payment {
        ExecuteType Type{};
        std::string VerificationId, VerificationDigest;  // of the ad that was watched
        std::optional<bool> IsAdSkipped;                 // none when it is paid with stamina
    };
    Task<> DigOverAndOver();
    Task<std::optional<ExecuteType>> ToQuickDig();       // none when he wants no more
    Task<std::optional<Payment>> Pay(ExecuteType type);  // none when the ad brought nothing
    Task<std::optional<Payment>> WatchAd();
    Task<usecases::QuickDigResult> Dig(Payment payment);
    Task<> ShowFinds(usecases::QuickDigResult finds);
    std::string LoadingText() const;  // names the sea where the player was last
    Task<> RecoverStamina();
    bool IsAdSkipped() const;

    Windows _windows;
    AdSkipGuide _adSkipGuide;
    Inject<IFactory<QuickDigViewController>> _planFactory;
    Inject<IFactory<QuickDigResultViewController>> _resultFactory;
    Inject<AllRankUpProgressViewOpener> _progressOpener;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<usecases::QuickDigRootUseCase> _useCase;
    Inject<usecases::HomeUseCase> _homeUseCase;
    Inject<usecases::StaminaUpdateNotifier> _staminaUpdateNotifier;
    Inject<usecases::AdvertisingCore> _advertisingCore;
    Inject<data::IAccountGetter> _accountGetter;
    Inject<services::IIAAAnalyzer> _iaaAnalyzer;
    Inject<ui::IIAAPlayFailedDialogPlayer> _adFailureDialogs;
    Inject<data::LastChallengedAreaHolder> _lastChallengedArea;
    Inject<data::MstWorldMapAreas> _mstWorldMapAreas;
    Inject<data::UserManager> _userManager;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
