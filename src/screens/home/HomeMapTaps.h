/*
 * The taps on ships, dungeons, event portals and clouds that HomePresenter passes on are taken
 * here and turned into longer flows. Some entry points return nothing, so their caller can't wait
 * for the outcome, while others return a task that can be awaited. The collaborators are injected
 * and named by forward declarations, so users of this header don't pull in the map, cloud and
 * event headers.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/math/Vector3.h"
#include "screens/home/HomeContracts.h"
#include "usecases/home/HomeNotices.h"

namespace game::data {
class MstEventLandmarkSymbols;
class MstEventSummaries;
struct EventSummary;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IScreenInteractionControl;
struct ITutorialTrigger;
}  // namespace game::ui
namespace game::world {
class CloudCalculator;
class CloudChecker;
class CloudManager;
class WorldMapManager;
struct IWorldMapSelectObjectDelegate;
// Without a stated base a scoped enum rests on int, so this declaration is enough to pass it by
// value below; the definition has to keep int too.
enum class EnumOpenSpaceAroundCloud;
}  // namespace game::world

namespace game::screens {

class CommonMissionPresenter;
class FriendShipActions;
class HomeViewController;
struct IDungeonScenarioPlayer;
struct IGlobalMenuWireFrame;
struct IHomeViewWireFrame;
struct IHomeWireFrame;

// What a tap on the map leads to.
class HomeMapTaps final : public Object {
public:
    using Dungeon = IHomeViewDelegate::Dungeon;
    using Action = IHomeViewDelegate::Action;

    void OnSelectShip(Ptr<world::IShip> ship);
    void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart);
    // As a task, unlike OnSelectDungeon, it lets the caller wait for it to finish.
    Task<> OpenSurveyWindow(Dungeon dungeon, Action onBack, Action onBattleStart);
    Task<> OnSelectEventPortal(std::string id);
    void OnSelectCloud(const world::CloudTouchResult& cloud);

    void DoDigToSpaceAroundCloud(world::EnumOpenSpaceAroundCloud spaceAroundCloud, const Vector3& pos);
    // The nearest place that ships can reach; with "ignoreNavMesh" the place itself when there is none.
    void SelectFreeQuest(const Vector3& freeDungeonPos, bool ignoreNavMesh);

private:
    void Run(Task<> task);  // the screen takes no taps meanwhile
    Task<> EnterDungeon(Dungeon dungeon, Action onBack, Action onBattleStart);
    // The summary comes by reference: it has to stay alive until the task has finished.
    Task<> OpenPortal(const data::EventSummary& summary);
    // Takes the result by value, unlike OnSelectCloud, so that it doesn't hang on a reference that
    // may end once the tap handler returns.
    Task<> TouchCloud(world::CloudTouchResult cloud);
    void DigBeside(const world::CloudTouchResult& cloud);
    Task<> ExplainClosedSea();

    Inject<HomeViewController> _viewController;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<IHomeViewWireFrame> _homeViewWireFrame;
    Inject<IGlobalMenuWireFrame> _globalMenuWireFrame;
    Inject<FriendShipActions> _friendShipActions;
    Inject<IDungeonScenarioPlayer> _dungeonScenarioPlayer;
    Inject<CommonMissionPresenter> _missions;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<usecases::CloudGuideStorage> _cloudGuide;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IWorldMapSelectObjectDelegate> _selection;
    Inject<world::CloudManager> _cloudManager;
    Inject<world::CloudChecker> _cloudChecker;
    Inject<world::CloudCalculator> _cloudCalculator;
    Inject<data::MstEventLandmarkSymbols> _mstEventLandmarkSymbols;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
