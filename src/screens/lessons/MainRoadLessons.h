#pragma once

#include "screens/lessons/HomeLesson.h"

namespace game::data {
class MstConst;
class UserCharacters;
class UserDungeons;
struct UserDungeon;
}  // namespace game::data
namespace game::ui {
struct ITutorialSetter;
}
namespace game::usecases {
class WorldMapUseCase;
}
namespace game::world {
struct IWorldActorPresenter;
}

// The first hour: three visits of the home screen that lead a new player from island to island.
namespace game::screens {

class CommonMissionPresenter;
class HomeGuides;
struct ITutorialDungeonCreator;

// A lesson that leads to the first island.
class FirstIslandLesson : public HomeLesson {
protected:
    using HomeLesson::HomeLesson;

    Ptr<world::IWorldMapDungeonPresenter> FirstIsland() const;
    // The camera shows it, a hand waits there, and the tap opens it.
    Task<> LeadToFirstIsland(Action onBattleStart, CancellationToken token);

    Inject<HomeGuides> _guides;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IWorldActorPresenter> _worldActors;
    Inject<data::UserDungeons> _userDungeons;
    Inject<data::MstConst> _mstConst;
};

// The very first visit. Somebody waits beside the first island and tells what this is about. The first quests
// come from the tables; where there are none, the island itself is the first quest.
class HomePresenter_TutorialMain01_01_01 final : public FirstIslandLesson {
public:
    static const Vector3 NAVI_POSITION_OFFSET;  // from the first island

    HomePresenter_TutorialMain01_01_01() : FirstIslandLesson({.awaitsResult = false}) {}

    Task<> OnStart() override;
    void OnSelectShip(Ptr<world::IShip>) override {}
    void OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) override;
    Task<> OnSelectEventPortal(std::string) override { return {}; }

protected:
    Task<> Teach(CancellationToken token) override;

private:
    Task<> PutQuests(CancellationToken token);
    Task<> PutNavi(CancellationToken token);
    Task<> Warn(const char* story, Action onBack);

    Inject<ITutorialDungeonCreator> _tutorialDungeonCreator;
    bool _hasQuests = false;
};

// After the first quests: to the first island.
class HomePresenter_TutorialMain02_01 final : public FirstIslandLesson {
public:
    HomePresenter_TutorialMain02_01() : FirstIslandLesson(Manner{}) {}

    Task<> OnStart() override;
    Task<> OnSelectEventPortal(std::string) override { return {}; }

protected:
    Task<> Teach(CancellationToken token) override;

private:
    std::string NewestCharacter() const;

    Inject<data::UserCharacters> _userCharacters;
};

// The first island is done: from now on the player finds his way, and the game opens.
class HomePresenter_TutorialMain02_03 final : public HomeLesson {
public:
    HomePresenter_TutorialMain02_03() : HomeLesson(Manner{}) {}

    Task<> OnStart() override;

protected:
    Task<> Prepare(CancellationToken token) override;
    Task<> Teach(CancellationToken token) override;

private:
    Inject<CommonMissionPresenter> _missions;
    Inject<usecases::WorldMapUseCase> _worldMapUseCase;
    Inject<ui::ITutorialSetter> _tutorialSetter;
};

}  // namespace game::screens
