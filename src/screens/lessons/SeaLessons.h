#pragma once

#include "framework/async/Cancellation.h"
#include "screens/lessons/HomeLesson.h"

namespace game::data {
class MstConst;
class UserDungeons;
struct UserDungeon;
}  // namespace game::data
namespace game::ui {
struct IGuideIconProvider;
struct ITapGuard;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
}  // namespace game::ui
namespace game::world {
class CloudCalculator;
class CloudChecker;
struct IUserShipPositionGetter;
struct IWorldActorPresenter;
struct IWorldMapSelectObjectDelegate;
}  // namespace game::world

// Lessons about what can be found on the sea.
namespace game::screens {

class DungeonUIPositionGetter;
class HomeGuides;
class MissionTapShower;
class WorldMapSceneViewController;

// A clue has become a place: the newest one is shown and opened.
class HomePresenter_FreeClue_02 final : public HomeLesson {
public:
    HomePresenter_FreeClue_02() : HomeLesson({.isMapOpen = false}) {}

protected:
    Task<> Teach(CancellationToken token) override;

private:
    std::shared_ptr<data::UserDungeon> NewestPlace() const;  // none without one

    Inject<HomeGuides> _guides;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<WorldMapSceneViewController> _worldMap;
    Inject<data::UserDungeons> _userDungeons;
};

// Landmarks tell where to search. The nearest one is visited.
class HomePresenter_TutorialFreeClueLandmark final : public HomeLesson {
public:
    HomePresenter_TutorialFreeClueLandmark() : HomeLesson(Manner{}) {}

protected:
    Task<> Teach(CancellationToken token) override;

private:
    Inject<HomeGuides> _guides;
    Inject<WorldMapSceneViewController> _worldMap;
    Inject<world::IUserShipPositionGetter> _shipPosition;
    Inject<world::IWorldActorPresenter> _worldActors;
    Inject<world::IWorldMapSelectObjectDelegate> _selection;
};

// Clouds can be opened by a survey below them. It begins when the player taps the island behind the cloud,
// and ends on the visit after he has opened it. Apart from that his visits are like any others.
class HomePresenter_TutorialFreeOpenCloud final : public HomeLesson {
public:
    static constexpr const char* TriggerDungeonID = "MD_001_005";

    HomePresenter_TutorialFreeOpenCloud() : HomeLesson(Manner{}) {}

    Task<> OnStart() override;
    void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) override;
    Task<> OnSelectEventPortal(std::string id) override;

protected:
    Task<> Teach(CancellationToken token) override;

private:
    std::optional<Vector3> CloudPlace() const;  // none in tables without one
    bool IsThere(const Vector3& cloud) const;

    Task<> StartAndTeach(CancellationToken token);
    Task<> Begin(Dungeon dungeon, Vector3 cloud, Action onBack, CancellationToken token);
    Task<> LeadToCloud(Vector3 cloud, CancellationToken token);
    Task<> End(Vector3 cloud, CancellationToken token);
    Task<> CompleteSilently(CancellationToken token);
    [[nodiscard]] AutoReleaseHandle PutActors(const Vector3& cloud, Dungeon dungeon);  // for the stories

    Inject<HomeGuides> _guides;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<DungeonUIPositionGetter> _uiPositions;
    Inject<MissionTapShower> _missionTapShower;
    Inject<world::CloudChecker> _cloudChecker;
    Inject<world::CloudCalculator> _cloudCalculator;
    Inject<world::IWorldActorPresenter> _worldActors;
    Inject<data::MstConst> _mstConst;
    CancellationTokenSource _guide;  // a battle ends it
};

}  // namespace game::screens
