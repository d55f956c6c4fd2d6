/*
 * Drives the home screen from start to unload and receives the map's taps, which it hands to
 * HomeMapTaps. OnStart awaits DoStartSequence, then lets PlayStartSequence run on alone; that one
 * goes through PlayStartNotification, which ends by launching PlayAsyncStartNotification.
 * IHomeWaiter carries the flags for a prepared map and a completed start, and NotifyWorldMapInfo
 * carries news from the map update to the dialogs.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "screens/home/HomeViewController.h"

namespace game {
struct ISceneTransition;
}
namespace game::data {
class InGameNoticeDataCache;
class UserDungeons;
struct IGameSessionStore;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
}  // namespace game::ui
namespace game::usecases {
class InformationReadDateTimeStorage;
class SevenDayMissionUseCase;
}  // namespace game::usecases
namespace game::world {
class EngagementUseCase;
class NotifyWorldMapInfo;
struct IUserShipPositionGetter;
}  // namespace game::world

namespace game::screens {

class CommonMissionPresenter;
class EventScenarioPlayer;
class HomeLimitedShopItemPresenter;
class HomeMapTaps;
class HomeMapUpdates;
class InvitationBonusOpener;
class MissionTapShower;
struct IDungeonScenarioPlayer;
struct IHomeViewWireFrame;
struct IHomeWaiter;
struct IHomeWireFrame;
struct ILoginBonusOpener;
struct IUserRouletteUnreadRewardNotifier;
struct IWorldMapResultAndDiscoveryController;

// A visit of the home screen: the map is brought up to date, then the player is told what has happened since.
// Lessons run the steps in an order of their own.
class HomePresenter final : public Object, public Implements<IHomeViewDelegate> {
public:
    Task<> OnStart() override;
    // Refreshes stamina, money and badges on display from the current data, so a change in them
    // needs no event to show up.
    void OnUpdate() override;
    void OnUnLoad() override;
    void OnSelectShip(Ptr<world::IShip> ship) override;
    void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) override;
    Task<> OnSelectEventPortal(std::string id) override;
    void OnSelectCloud(const world::CloudTouchResult& cloud) override;

    // The steps. The map has to be ready before the rest.
    Task<> OnStartCoreWithoutScreenControl();  // as OnStart, for whoever blocks the screen himself
    // Clears the completed flag and sets the prepared one, so it has to come before the steps that
    // rely on them.
    Task<> DoStartSequence();
    // Takes over the transition and ends it once the battle result is done; until then it waits.
    Task<> PlayStartSequence(Ptr<ISceneTransition> transition, CancellationToken token);
    // Without the information the buttons stay off, too.
    Task<> PlayStartNotification(CancellationToken token, bool isSkipInformation);
    // Returns at once; completion shows only in the waiter's IsOnStartCompleted flag.
    void PlayAsyncStartNotification(CancellationToken token, bool isSkipInformation);
    // A failed server request is logged and not passed on, so this can be started without anyone
    // waiting for it.
    Task<> UpdateHomeContentsBadge();

private:
    // With a null control the start sequence runs on without holding the screen through one.
    Task<> Start(Ptr<IAsyncActivityControl> control);
    void ShowOffers();
    void ListenToOwnTab();

    Task<> TellOfRoulette();
    Task<> TellOfChangedQuests();
    Task<> PlayRewardStory(CancellationToken token);
    Task<> ShowInformation(bool isSkipInformation);
    // Needs both a start from the title and the end of the game day in which the window was last
    // opened.
    bool IsInformationDue() const;
    Task<> ShowRest(CancellationToken token, bool isSkipInformation);
    CancellationToken ViewToken() const;

    Inject<HomeViewController::Args> _args;
    Inject<HomeViewController> _viewController;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IHomeViewWireFrame> _homeViewWireFrame;
    Inject<HomeMapUpdates> _mapUpdates;
    Inject<HomeMapTaps> _mapTaps;
    Inject<CommonMissionPresenter> _missions;
    Inject<MissionTapShower> _missionTapShower;
    Inject<HomeLimitedShopItemPresenter> _limitedItems;
    Inject<IHomeWaiter> _homeWaiter;
    Inject<IWorldMapResultAndDiscoveryController> _resultAndDiscovery;
    Inject<IDungeonScenarioPlayer> _dungeonScenarioPlayer;
    Inject<EventScenarioPlayer> _eventScenarioPlayer;
    Inject<InvitationBonusOpener> _invitationBonusOpener;
    // Optional: code that uses it has to test for null first, and a missing opener just skips the
    // login bonus.
    Inject<ILoginBonusOpener> _loginBonusOpener{Optional};
    Inject<IUserRouletteUnreadRewardNotifier> _rouletteNotifier{Optional};
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<usecases::HomeUseCase> _homeUseCase;
    Inject<usecases::SevenDayMissionUseCase> _sevenDayMissionUseCase;
    Inject<usecases::InformationReadDateTimeStorage> _informationReadDateTimeStorage;
    Inject<world::EngagementUseCase> _engagementUseCase;
    Inject<world::WorldMapInputController> _inputController;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IUserShipPositionGetter> _shipPosition;
    Inject<world::NotifyWorldMapInfo> _notices;
    Inject<data::InGameNoticeDataCache> _inGameNotices;
    Inject<data::IGameSessionStore> _gameSessionStore;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
