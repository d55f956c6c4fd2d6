#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Container.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "screens/home/EventStories.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/common/UILayers.h"
#include "world/map/UserShipPosition.h"
#include "world/story/StoryScene.h"

namespace game::screens {
namespace {

// The map as far as stories need it. It notes what played, and where the ship went meanwhile.
struct MapOfStories final : Object,
                            Implements<IWorldStoryPlayer, world::IWorldActorPresenter,
                                       world::IUserShipPositionSetter, ui::ITapGuard, net::ITimeProvider> {
    Task<> PlayAsync(std::string scenarioId, StoryVariables, StoryInterruption interruptFunc, bool,
                     CancellationToken) override {
        if (isBroken) throw InvalidOperationException("broken");
        played += scenarioId.substr(scenarioId.rfind('/') + 1) + " ";
        EXPECT_TRUE(actor && isGuarded);
        if (interruptFunc) co_await interruptFunc();
    }
    Ptr<world::IWorldActor> Get(const std::string&) override { return actor; }
    void CreateNPC(const std::string&, const std::string&, const Vector3&,
                   std::function<void(Ptr<world::IWorldActor>)>) override {}
    void Delete(const std::string&) override { actor = nullptr; }
    void Add(Ptr<world::IWorldActor> worldActor) override {
        actor = Ref<world::IWorldActor>::Share(worldActor);
    }
    bool SetPosition(const Vector2& position) override {
        played += "at " + std::to_string(static_cast<int>(position.x)) + " ";
        return true;
    }
    AutoReleaseHandle PostCanvasTapGuard() override { return nullptr; }
    AutoReleaseHandle CanvasTapGuard() override {
        isGuarded = true;
        return OnRelease([this] { isGuarded = false; });
    }
    bool IsValid() const override { return true; }
    DateTime Time() const override { return now; }
    DateTimeOffset TimeOffset() const override { return DateTimeOffset(now); }

    std::string Played() { return std::exchange(played, {}); }

    std::string played;
    Ref<world::IWorldActor> actor;
    bool isGuarded = false, isBroken = false;
    DateTime now{2025, 6, 15, 12, 0, 0, DateKind::Utc};
};

class EventStories : public ui::IconStage {
protected:
    EventStories() {
        using namespace data;
        Master<ConstMasterData>().SetAll(
            {{.Key = "BORDER_TIME_DAY_START", .Value = "04:00:00"},
             {.Key = "EVENT_SCENARIO_FORCED_PLAYBACK_MAINDUNGEON_ID", .Value = "first"}});
        Master<MainDungeonMasterData>().SetAll({{.Id = "first", .DifficultyLevel = 1}});
        Master<ClientPathMasterData>().SetAll(
            {{"port", "WorldMap", "30,40"}, {"shop", "Shop", ""}, {"odd", "Nowhere", ""}});
        const DateTime start(2025, 6, 1, 0, 0, 0, DateKind::Utc), end(2025, 7, 1, 0, 0, 0, DateKind::Utc);
        Master<EventScenarioMasterData>().SetAll(
            {{.Id = "1", .StartAt = start, .EndAt = end, .ScenarioId = "feast", .ClientPathId = "port"},
             {.Id = "2", .StartAt = start.AddYears(1), .EndAt = end.AddYears(1), .ScenarioId = "later"}});
        Master<FixedScheduleMasterData>().SetAll({{.Id = "tide", .ScenarioId = "tide"}});
        UserManager::GetInstance()->Parameter = UserParameter{.DifficultyLevel = 2};
        const auto events = folder / "stories/StoryTellerScenario/Event";
        Directory::Create(events);
        for (const char* story : {"/feast.story", "/tide.story"})
            File::WriteAllBytes(events + story, BytesOf("-"));
        Catalogs::Add(stories);
        ComeToTheMap();
    }
    ~EventStories() override { Catalogs::Remove(*stories); }

    void ComeToTheMap() {
        using namespace data;
        container = New<Container>("Test");
        container->Bind<net::LocalFileManager>().Single();
        const auto records = container->Resolve<net::LocalFileManager>();
        records->SetEnv("dev");
        records->Register<EventScenarioData>("password");
        container->BindInterfaces<MapOfStories>().Instance(Ptr<MapOfStories>(map));
        container->Bind<EventScenarioStorage>().Single();
        container->Bind<LimitedEventScenarioSearcher>().Single();
        container->Bind<FixedScheduleScenarioSearcher>().Single();
        container->Bind<ScheduleScenarioKeyGenerator>().Cached();
        container->Bind<EventScenarioPlayer>().Single();
        container->Bind<MstEventScenario>().Single();
        container->Bind<MstClientPaths>().Single();
        container->Bind<MstFixedSchedule>().Single();
        container->Bind<MstConst>().Single();
        container->Bind<UserDungeons>().Single();
        container->Bind<UserFixedScheduleContents>().Cached();
        container->Resolve<UserFixedScheduleContents>()->Load({{.FixedScheduleId = "tide"}});
    }
    std::string Play() {
        test::Await(container->Resolve<EventScenarioPlayer>()->Play({}));
        EXPECT_FALSE(map->actor || map->isGuarded);
        return map->Played();
    }

    const ::test::TemporaryFolder folder;
    const ::test::Environment dataFolder{"GAME_DATA_FOLDER", folder.Path()};
    const Ref<FolderLocator> stories = New<FolderLocator>(folder / "stories", "Stories");
    Ref<Container> container;
    Ref<MapOfStories> map = New<MapOfStories>();
};

TEST_F(EventStories, AnEventTellsItsStoryOnceAndAScheduleOnceADay) {
    map->isBroken = true;
    EXPECT_THROW(Play(), InvalidOperationException);
    map->isBroken = false;
    EXPECT_TRUE(Play().starts_with("feast at ")) << "it hasn't been seen yet";
    EXPECT_TRUE(Play().starts_with("tide "));
    EXPECT_EQ(Play(), "");
    map->now = map->now.AddDays(1);
    EXPECT_EQ(Play(), "") << "the day is that of the map's first story";
    ComeToTheMap();
    EXPECT_TRUE(Play().starts_with("tide "));
}

TEST_F(EventStories, WaitForTheFirstVoyages) {
    data::UserManager::GetInstance()->Parameter->DifficultyLevel = 1;
    EXPECT_EQ(Play(), "");
}

TEST_F(EventStories, APlaceThatIsNotOnTheMapIsNone) {
    const auto events = container->Resolve<LimitedEventScenarioSearcher>();
    EXPECT_NE(events->GetScenarioPosition("port"), Vector3());
    for (const char* path : {"shop", "odd", "unknown"})
        EXPECT_EQ(events->GetScenarioPosition(path), Vector3()) << path;
}

}  // namespace
}  // namespace game::screens
