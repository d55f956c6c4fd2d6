#pragma once

#include "data/records/User.h"
#include "data/rows/ProgressionRows.h"
#include "screens/engagement/DigMileageLayout.h"
#include "screens/missions/RewardWindows.h"
#include "screens/windows/CommonWindow.h"
#include "screens/worldmap/InventoryRoom.h"

namespace game::net {
template <class T>
class LocalDataSaveAndLoader;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IPaymentDisableDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DigMileageUseCase;
class PaymentDisableChecker;
struct DigMileageBeginningDate;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

class DigMileagePresenter;
class FundOpener;
class PresentDrawWarningDialogPlayer;
class PurchaseDialogs;

// The pass of the month: surveys earn miles, and miles bring rewards,
// more of them on the tracks that were bought.
class DigMileageViewController final : public CommonWindow {
public:
    const Ptr<UILayoutDigMileage>& Layout() const { return _ui; }
    void Run(Task<> action) { RunBlocking(std::move(action)); }

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    Inject<DigMileagePresenter> _presenter;
    Ptr<UILayoutDigMileage> _ui;
};

// What it shows, and what its buttons do.
class DigMileagePresenter final : public Object {
public:
    using RewardType = data::EnumFundPassRewardType;
    using Reward = UIDigMileageRewardViewModel;

    void OnInitialize();
    void OnAppeared();  // asks for the player's age and announces the month
    Task<> OnInfo();
    Task<> OnCellIconClick(Reward reward);  // what has to be bought is offered
    Task<> OnPurchase(RewardType rewardType);
    Task<> OnCollectAll();
    Task<> OnClose();

    // Whether a pass with that end is newer than the month that was announced last.
    static bool IsOverTargetBeginningOfTheMonth(DateTimeOffset endAt,
                                                const usecases::DigMileageBeginningDate& announced);

private:
    void SetUp(bool isSetScrollPosition);
    void UpdateBadge();
    DateTimeOffset EndAt() const;
    CancellationToken ViewToken() const;

    Task<> StartSequence();
    Task<bool> ShowAgeSetting();  // false when the player went back, which closes this screen, too
    Task<> DigMileageBeginningSequence();
    std::vector<Reward> GetRecommendRewardList() const;

    Task<> ToPurchase(RewardType rewardType);
    Task<bool> ShowExpiredIfNecessary(std::string rewardTypeText);
    Task<> Obtain(std::string productId, std::string rewardTypeText, RewardType rewardType);
    Task<> ShowUnlock(RewardType rewardType);

    std::vector<Reward> GetReceivableRewards() const;
    Task<> Collect(std::vector<Reward> rewards);
    Task<> Explain(std::exception_ptr failure);  // why there was no reward; others are passed on
    Task<> MakeRoom();

    data::FundPass _fundPass;  // as they were when the screen opened
    data::UserFundPass _userFundPass;
    UIDigMileageViewModel _viewModel;
    bool _isMoveTraining = false;  // the player has left to make room for rewards

    Inject<DigMileageViewController> _viewController;
    Inject<DigMileageViewModelCreator> _viewModelCreator;
    Inject<usecases::DigMileageUseCase> _useCase;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<FundOpener> _fundOpener;
    Inject<PurchaseDialogs> _purchaseDialogs;
    Inject<PresentDrawWarningDialogPlayer> _warnings;
    RewardWindows _rewardWindows;
    InventoryRoom _inventoryRoom;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IPaymentDisableDialogPlayer> _paymentDisableDialogPlayer;
    Inject<ui::IUILoading> _uiLoading;
    Inject<world::WorldMapBadgeCollection> _badges;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::MstConst> _mstConst;
    Inject<net::LocalDataSaveAndLoader<usecases::DigMileageBeginningDate>> _beginningDate;
};

}  // namespace game::screens
