#pragma once

#include <functional>

#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "screens/home/HomeContracts.h"

namespace game::data {
class SeasonFundPassManager;
class UserDungeons;
struct IGameDay;
}  // namespace game::data
namespace game::ui {
class CommonUIProvider;
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
}  // namespace game::ui
namespace game::usecases {
class DigMileageDisableChecker;
class DuelBattleHandlerCache;
class HomeUseCase;
struct IMarketplaceGetter;
}  // namespace game::usecases

namespace game::screens {

class CommonMissionPresenter;
class GuideMissionActions;
class HomeViewController;
struct IHomeViewWireFrame;
struct IHomeWireFrame;
struct IInputBlocker;

// Opens what the home screen's buttons stand for. While one thing opens or is open, no other does.
class HomeContentsPresenter final : public Object, public Implements<IHomeContentsDelegate> {
public:
    void OnInitialize() override;
    void OnOpenInformation() override;
    void OnOpenPresent() override;
    void OnOpenMission() override;
    void OnOpenFriend() override;
    void OnInviteFriend() override;
    void OnOpenTrade() override;
    void OnOpenSetting() override;
    void OnOpenStaminaRecover() override;
    void OnOpenWorldMapAreaList() override;
    void OnOpenShop() override;
    void OnBackKey() override;
    void OnOpenRaidDiscovery() override;
    void OnCollectMissionReward() override;
    void OnChallengeMission() override;
    void OnCellIconClick() override;
    void OnOpenDigMileage() override;
    void OnLimitedItem(const std::string& productId) override;
    void OnOpenPictureBookCharacterList() override;
    void OnOpenSevenDayMission() override;
    void OnOpenDuelBattle() override;
    void OnOpenEngagement() override;
    void OnOpenQuickDig() override;

private:
    void Run(Task<> task);
    void RunToday(std::function<Task<>()> open);
    Task<> TellOfNewDay();
    Task<> AndUpdateBadges(Task<> opened);
    Task<> ReadInformation();
    Task<> SeeMissions();
    Task<> OpenDigMileage();
    bool CanOpenDigMileage() const;
    Task<> SetupDuelBattleButton();
    Task<> SetupDigMileageVisibility();
    Task<> AskToLeave();
    CancellationToken ViewToken() const;

    Inject<HomeViewController> _viewController;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IHomeViewWireFrame> _homeViewWireFrame;
    Inject<CommonMissionPresenter> _missions;
    Inject<GuideMissionActions> _guideMission;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::CommonUIProvider> _canvases;
    Inject<IInputBlocker> _inputBlocker;
    Inject<usecases::HomeUseCase> _homeUseCase;
    Inject<usecases::DigMileageDisableChecker> _digMileageDisableChecker;
    Inject<usecases::DuelBattleHandlerCache> _duelBattleHandlers;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<data::SeasonFundPassManager> _seasonFundPass;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::IGameDay> _day;
};

}  // namespace game::screens
