#pragma once

#include "data/records/User.h"
#include "remote/economy/ShopModels.h"
#include "screens/engagement/DailyRewardViewModels.h"
#include "screens/missions/RewardWindows.h"
#include "screens/windows/CommonWindow.h"
#include "screens/worldmap/InventoryRoom.h"
#include "services/analyzers/PurchaseAnalyzers.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class MstConst;
class UserFundPasses;
}  // namespace game::data
namespace game::ui {
struct IPaymentDisableDialogPlayer;
struct ISystemSePlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class PaymentDisableChecker;
}

namespace game::screens {

class FundOpener;
class PurchaseDialogs;
class UILayoutEngagementDailyReward;
struct IAgeSettingViewOpener;
struct ICommonWireFrame;

// The pass of daily rewards: everybody gets some on each day, and more of them who pays.
class EngagementDailyRewardViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    using Reward = UIDigMileageRewardViewModel;

    void ShowRecord();
    void UpdateViewModel(data::UserFundPass userFundPass);
    int CalculateFocusRowIndex() const;
    DateTimeOffset EndAt() const;

    Task<> ReceiveAll();
    Task<> Collect(std::vector<std::string> rewardIds);
    std::vector<services::RewardInfo> GetRewardInfos(const std::vector<std::string>& rewardIds) const;
    Task<> ShowReceiveFailure(std::exception_ptr failure);

    Task<> OnRewardSelected(Reward reward);
    Task<> OnPurchase();
    Task<> ToPurchase();
    Task<bool> CheckAgeSetting();
    Task<bool> ShowExpiredIfNecessary();
    Task<> Obtain();
    Task<> ShowInfo();
    Task<> Leave();

    data::FundPass _fundPass;
    data::UserFundPass _userFundPass;  // an empty one before the player's first day
    UIDailyRewardViewModel _viewModel;
    InventoryRoom _inventoryRoom;
    RewardWindows _rewardWindows;
    Ptr<UILayoutEngagementDailyReward> _ui;

    Inject<EngagementDailyRewardViewModelCreator> _viewModelCreator;
    Inject<usecases::EngagementDailyRewardUseCase> _useCase;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<FundOpener> _fundOpener;
    Inject<PurchaseDialogs> _purchaseDialogs;
    Inject<IAgeSettingViewOpener> _ageSettingViewOpener;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ui::IPaymentDisableDialogPlayer> _paymentDisableDialogPlayer;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::MstConst> _mstConst;
};

// Shows it over another screen, as long as the pass runs.
class EngagementDailyRewardViewOpener final : public Object {
public:
    Task<> Open(Ptr<ui::RZUIViewController> parent);  // until it has gone

private:
    Inject<IFactory<EngagementDailyRewardViewController>> _factory;
    Inject<usecases::EngagementDailyRewardUseCase> _useCase;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
