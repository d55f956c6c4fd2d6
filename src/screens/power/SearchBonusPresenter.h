/*
 * Declares the presenter that stands between the page of the explorer's power and the game's data,
 * server calls and other windows. The view reports its events through the delegate methods, which
 * mostly start a task and return at once. The view model and the pass id are the shared state:
 * UpdateRewardList replaces them, and collecting, the badges and CanReceive read them.
 */
#pragma once

#include "screens/engagement/PassConfirmDialog.h"
#include "screens/missions/RewardWindows.h"
#include "screens/power/SearchBonusViewController.h"
#include "screens/worldmap/InventoryRoom.h"
#include "services/analyzers/PurchaseAnalyzers.h"

namespace game::data {
class UserFundPasses;
class UserPictureBooks;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct IScreenInteractionControl;
struct ISystemSePlayer;
struct ITapGuard;
struct ITutorialFreeTrigger;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class DetailEntryModelCreator;
class SearchBonusUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
}

namespace game::screens {

class ExplorerTutorialPlayer;
class FormationTeamPowerCalculator;
class FundOpener;
class PresentDrawWarningDialogPlayer;
class PurchaseDialogs;
class SearchBonusPresenter_TutorialFree;
struct IAgeSettingViewOpener;
struct IGlobalMenuWireFrame;

// Hands out what the explorer's power brings, and sells the pass that brings more.
class SearchBonusPresenter final : public Object, public Implements<ISearchBonusViewDelegate> {
public:
    void OnInitialize() override;
    void OnCellIconClick(data::EnumItemType itemType, std::string itemId,
                         std::string vignetteParameterId) override;
    void OnCollectAll() override;
    void OnPurchase() override;
    void OnInfo() override;
    void OnPictureBook() override;
    void OnDetail() override;
    void OnAppear() override;
    void OnUnload() override;

    // Answers from the view model of the last update and doesn't ask the server.
    bool CanReceive() const { return _viewModel.CanReceive(); }
    // Ends after the effects and windows, so a caller can wait for the whole course. It does
    // nothing if no reward can be taken.
    Task<> CollectAll();  // everything that waits

private:
    // Everything that is to be taken, in the order in which it lies there.
    struct Rewards {
        // Sent with the request first and then used for the list's effect, so they mustn't be
        // moved away before that.
        std::vector<std::string> Ids;
        // Can be shorter than Ids, so the two can't be paired by index.
        std::vector<services::RewardInfo> Infos;  // of those that aren't buffs
        // One buff among the rewards is enough to open the window with the gain after collecting.
        bool HasBuff = false;
    };

    void Run(Task<> task);  // the screen takes no touches meanwhile
    // Ignores a null pass and one with an empty id. The flag is true for the first fill, which
    // scrolls to the focus row, and false for a refresh in place.
    void UpdateRewardList(std::shared_ptr<const data::UserFundPass> userFundPass, bool isNeedUpdateScroll);
    // Belongs to the view, so work that must outlast the page, such as the collect request, needs
    // another token.
    CancellationToken ViewToken() const;
    Task<> Welcome();

    Rewards FindRewards() const;
    // Takes the rewards by value because it moves their parts out on the way. Failures leave it as
    // exceptions, which CollectAll catches.
    Task<> Collect(Rewards rewards, CancellationToken skipToken);
    // Needs an exception that isn't null, as it is rethrown to find its type.
    Task<> ShowReceiveFailure(std::exception_ptr failure);

    PassConfirmDialogViewController::Args DescribeOffer(const data::FundPass& pass,
                                                        const data::UserFundPass& own,
                                                        const data::MarketplaceItemModel& item) const;
    Task<> ToPurchase(data::FundPass pass, PassConfirmDialogViewController::Args offer);
    Task<bool> CheckAgeSetting();
    Task<> Obtain(std::string fundPassId, std::string productId);
    Task<> ShowPurchaseFailure(std::exception_ptr failure);

    UISearchBonusViewModel _viewModel;  // empty without a pass
    // Empty until a pass has been found. It names the pass in the collect request and is used to
    // look the pass up again afterwards.
    std::string _fundPassId;
    // Comes into play when collecting fails because the player can hold no more items.
    InventoryRoom _inventoryRoom;
    RewardWindows _rewardWindows;

    Inject<SearchBonusViewController> _viewController;
    // Null unless one is registered, so test it before use.
    Inject<SearchBonusPresenter_TutorialFree> _tutorial{Optional};
    Inject<SearchBonusViewModelCreator> _viewModelCreator;
    Inject<ExplorerTutorialPlayer> _explorerTutorialPlayer;
    Inject<usecases::SearchBonusUseCase> _useCase;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    // Asked before and after collecting; the power-up effect plays only if the second number is
    // higher.
    Inject<FormationTeamPowerCalculator> _formationTeamPowerCalculator;
    Inject<PresentDrawWarningDialogPlayer> _presentDrawWarningDialogPlayer;
    Inject<FundOpener> _fundOpener;
    Inject<PurchaseDialogs> _purchaseDialogs;
    Inject<IAgeSettingViewOpener> _ageSettingViewOpener;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<IExplorerTrainingWireFrame> _explorerTrainingWireFrame;
    Inject<ui::IPaymentDisableDialogPlayer> _paymentDisableDialogPlayer;
    // Blocks touches during the tasks started through Run. Collecting goes without it and locks
    // the footer instead.
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    // Held during the collect request only, not during the effects that follow.
    Inject<ui::IUILoading> _uiLoading;
    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::UserPictureBooks> _userPictureBooks;
    // Gets its explorer badge set on unload, so it reflects the state at the time the page was
    // left.
    Inject<world::WorldMapBadgeCollection> _worldMapBadges;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
