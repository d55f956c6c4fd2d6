#include "world/manager/WorldMapManager.h"

#include "data/master/EnemyAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/user/UserHolders.h"
#include "framework/core/CodeBlockObserver.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "tests/world/manager/MapStage.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "world/manager/NewDifficultyCloudUpdateSequence.h"
#include "world/manager/WorldMapCurrentAreaGetter.h"
#include "world/manager/WorldMapDungeonPositionAdjuster.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/ShipController.h"
#include "world/map/UserShipPosition.h"

namespace game::world {
namespace {

using data::EnumDungeonStatus;
using data::EnumDungeonType;

// Keeps what it is told.
struct MapServer final : remote::SetDungeonInfoRemoteLogic {
    std::vector<std::string> told;
    std::vector<data::UserCloud> clouds;
    std::string silentAbout;
    bool isDown = false;

    remote::DungeonSetDungeonInfosPostDefaultModel Answer(std::vector<data::UserDungeon> dungeons,
                                                          std::vector<data::UserCloud> userClouds) {
        if (isDown) throw Exception("No connection.");
        clouds = std::move(userClouds);
        std::string ids;
        for (const auto& dungeon : dungeons) ids += dungeon.ID() + " ";
        told.push_back(ids);
        std::erase_if(dungeons, [&](const auto& dungeon) { return dungeon.ID() == silentAbout; });
        return {.UserDungeons = std::move(dungeons)};
    }
    Task<remote::DungeonSetDungeonInfoPostDefaultModel> AnswerOne(data::UserDungeon dungeon,
                                                                  std::vector<data::UserCloud> userClouds) {
        const auto all = Answer({std::move(dungeon)}, std::move(userClouds)).UserDungeons;
        co_return {.UserDungeon = all.empty() ? std::nullopt : std::optional(all[0])};
    }

    Task<remote::DungeonSetDungeonInfoPostDefaultModel> DungeonSetMainDungeonInfoPost(
        data::UserDungeon dungeon, std::vector<data::UserCloud> userClouds, CancellationToken) override {
        return AnswerOne(std::move(dungeon), std::move(userClouds));
    }
    Task<remote::DungeonSetDungeonInfoPostDefaultModel> DungeonSetQuestDungeonInfoPost(
        data::UserDungeon dungeon, std::vector<data::UserCloud> userClouds, CancellationToken) override {
        return AnswerOne(std::move(dungeon), std::move(userClouds));
    }
    Task<remote::DungeonSetDungeonInfosPostDefaultModel> DungeonSetQuestDungeonInfosPost(
        std::vector<data::UserDungeon> dungeons, std::vector<data::UserCloud> userClouds,
        CancellationToken) override {
        co_return Answer(std::move(dungeons), std::move(userClouds));
    }
    Task<remote::DungeonSetDungeonPositionPostDefaultModel> DungeonSetDungeonPositionPost(
        std::vector<data::DungeonPosition> positions, CancellationToken) override {
        for (const auto& position : positions) told.push_back("moved " + position.UserDungeonId);
        co_return {};
    }
};

// The screens over the map.
struct MapScreens final : Object,
                          Implements<ui::ITapGuard, IPopUpDungeonSearchGetter, IShareDungeonViewCreator,
                                     IWorldMapCaptureController, IInitializeWaiter, IDungeonInitializer> {
    int guards = 0, labels = 0;
    std::vector<std::string> pictures;
    std::function<void()> onPicture;

    AutoReleaseHandle PostCanvasTapGuard() override { return {}; }
    AutoReleaseHandle CanvasTapGuard() override {
        ++guards;
        return OnRelease([this] { --guards; });
    }
    Vector3 Center() const override { return {-30, 0, 0}; }
    float Radius() const override { return 20; }
    Task<Ptr<IWorldMapDungeonUIPresenter>> Create(bool, Ptr<DungeonController>,
                                                  Ptr<ui::IGlobalResourceSource>,
                                                  Ptr<IWorldMapDungeonPresenter>,
                                                  Ptr<IWorldMapCameraMediator>, Ptr<SceneObject>,
                                                  CancellationToken) override {
        ++labels;
        co_return nullptr;
    }
    Ref<Texture> GetCaptureTexture2D(const Vector3&, CaptureType type) override {
        pictures.push_back(type == CaptureType::Share  ? "share"
                           : type == CaptureType::Raid ? "raid"
                                                       : "plain");
        if (onPicture) onPicture();
        return New<Texture>(Bitmap());
    }
    void AddWorldMapCaptureTexture(Ref<Texture>) override {}
    bool IsFinishWorldMap() const override { return true; }
    void SetFinishWorldMap(bool) override {}
    bool IsWaitPostDungeonInfos() const override { return false; }
    void SetWaitPostDungeonInfos(bool) override {}
    void DungeonInitialize(const DungeonInitializerNotificationParam& param) override {
        param.Controller->SetupVisual(param.InitializeParam.UserDungeon, {}, false, nullptr);
        param.Controller->SetInitialized(true);
    }
};

class TestMapManager final : public WorldMapManager {
public:
    Ptr<IDungeonInitializer> QueryDungeonInitializer() override { return screens; }
    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return port->camera; }

    Inject<MapScreens> screens;
    Inject<SeaPort> port;
};
const ComponentType<TestMapManager> s_testMapManager;

class MapQuestTest : public MapStage {
protected:
    MapQuestTest() {
        Bind<data::MstDifficultyLevels, data::UserFixedLocationQuestses, data::MstEventLandmarkSymbols,
             data::MstEventSummaries, data::MstLandmarks, data::MstLotWorldMapPositions,
             data::LotLandmarkInfo, NewDifficultyCloudUpdateSequence, WorldMapDungeonPositionAdjuster>();
        _container
            ->BindWithInterfaces<DungeonControllerCreator, QuestDiscovererControllerCreator,
                                 WorldMapCurrentAreaGetter, WorldMapCameraMoveRestriction, MapScreens,
                                 MapServer, remote::ShipDataRepository>()
            .Cached();
        _container->Bind<remote::SetDungeonInfoRemoteLogic>().From<MapServer>();
        _container->Bind<SceneObject>()
            .Instance(SceneObject::Create("Labels"))
            .WithId("WorldCanvasContentRoot");
        BindToNothing<ui::IGlobalResourceSource, ui::IDioramaResourceSource, ITapPinPlayer, IUserShipTracker,
                      IWorldMapObjectCollection>();
        _container->Bind<TestMapManager>().OnNewSceneObject().Single();
        _container->Bind<WorldMapManager>().From<TestMapManager>();
        server = Get<MapServer>();
        screens = Get<MapScreens>();
    }

    template <class... T>
    void BindToNothing() {
        (_container->Bind<T>().Instance(Ptr<T>()), ...);
    }

    // The sea is open but for its last rows.
    void Start() {
        for (int w = -5; w < 5; ++w) {
            for (int h = -5; h < 3; ++h) Open({{w, h}});
        }
        test::Await(Get<CloudManager>()->InitializeFromLoginData(false, false));
        manager = Get<TestMapManager>();
        manager->Initialize(nullptr);
        test::Await(manager->GenerateObject());
        BuildNavMesh();
    }
    UserDungeonRef AddDungeon(const std::string& id, std::optional<Vector3> place = {}) {
        data::UserDungeon dungeon("A", id);
        dungeon.SetType(EnumDungeonType::BossQuest);
        dungeon.SetStatus(EnumDungeonStatus::Playable);
        dungeon.PlayableAt = Get<SeaClock>()->now.AddHours(++_count);
        if (place) dungeon.SetVPosition(*place);
        Get<data::UserDungeons>()->Add(dungeon);
        return Get<data::UserDungeons>()->GetDungeonByUserDungeonId(id);
    }
    UserDungeonRef AddMainDungeon() {
        data::UserDungeon dungeon("A", "1");
        dungeon.MainDungeonId = "MD_1";
        dungeon.MainDungeonNo = 1;
        dungeon.SetStatus(EnumDungeonStatus::Playable);
        Get<data::UserDungeons>()->Add(dungeon);
        return Get<data::UserDungeons>()->GetUserMainDungeon("MD_1");
    }
    Task<> InitializeQuests() { return manager->InitializeQuestAll(_observer, {}); }
    Ptr<DungeonController> MarkerOf(const std::string& id) const { return area->GetDungeonController(id); }

    Ptr<TestMapManager> manager;
    Ref<MapServer> server;
    Ref<MapScreens> screens;

private:
    CodeBlockObserver _observer{"Test"};
    int _count = 0;
};

TEST_F(MapQuestTest, AtTheStartEachQuestGetsAPlaceOfItsOwn) {
    AddMainDungeon();
    AddDungeon("known", Vector3{10, 0, 10});
    for (int i = 0; i < 7; ++i) AddDungeon("Q" + std::to_string(i));
    Start();
    test::Await(InitializeQuests());
    server->told.resize(3);  // some may have moved apart
    EXPECT_EQ(server->told, (std::vector<std::string>{"Q0 Q1 Q2 ", "Q3 Q4 Q5 ", "Q6 "}));
    EXPECT_EQ(server->clouds.size(), 80u);
    EXPECT_TRUE(first->IsInitialized() && MarkerOf("known") && manager->FreeQuestPresenter());
    for (int i = 0; i < 7; ++i) {
        const auto marker = MarkerOf("Q" + std::to_string(i));
        ASSERT_TRUE(marker) << i;
        EXPECT_EQ(marker->UserDungeon()->WorldMapTagName, "Sea");
        EXPECT_TRUE(Get<WorldMapQuestGridModule>()->CanSet(*marker)) << i;
    }
}

TEST_F(MapQuestTest, AStartWithoutItsServerEndsAtOnce) {
    AddDungeon("Q1");
    AddDungeon("Q2");
    Start();
    server->isDown = true;
    EXPECT_TRUE(test::FailureOf(InitializeQuests()));
}

TEST_F(MapQuestTest, AQuestThatTheServerLacksStaysAway) {
    AddDungeon("Q1");
    AddDungeon("Q2");
    Start();
    server->silentAbout = "Q1";
    test::Await(InitializeQuests());
    EXPECT_FALSE(MarkerOf("Q1"));
    EXPECT_TRUE(MarkerOf("Q2"));
}

TEST_F(MapQuestTest, AnOlderQuestMakesRoomForANewOne) {
    const auto older = AddDungeon("older", Vector3{10, 0, 10});
    Start();
    test::Await(InitializeQuests());
    const auto newer = AddDungeon("newer", Vector3{11, 0, 10});
    newer->IsShareQuest = true;
    const auto result = test::Await(manager->SetupQuestForDiscovery(newer, {}));
    EXPECT_TRUE(result.IsSuccess);
    EXPECT_EQ(screens->labels, 1);
    EXPECT_EQ(server->told, (std::vector<std::string>{"newer ", "moved older"}));
    EXPECT_EQ(result.CreatedDungeonController->GetTransform()->Position().x, 11);
    EXPECT_TRUE(Get<WorldMapQuestGridModule>()->CanSet(*MarkerOf("older")));
}

TEST_F(MapQuestTest, QuestsComeAndGoWithThePlayersRecords) {
    AddDungeon("old", Vector3{10, 0, 10});
    Start();
    test::Await(InitializeQuests());
    Get<data::UserDungeons>()->Remove("old");
    AddDungeon("new", Vector3{30, 0, 10});
    AddDungeon("hidden", Vector3{30, 0, 90});
    test::Await(manager->UpdateUserDungeonsView());
    EXPECT_FALSE(MarkerOf("old")->IsActive());
    EXPECT_TRUE(MarkerOf("new")->IsActive());
    EXPECT_FALSE(MarkerOf("hidden")->IsActive());
    manager->DestroyDungeonPresenter(MarkerOf("new"));
    EXPECT_FALSE(MarkerOf("new"));
}

TEST_F(MapQuestTest, PillarsOfLightStandOverHiddenQuests) {
    data::Master<data::FixedLocationQuestMasterData>().SetAll(
        {{.Id = "hidden", .Position = {30, 0, 70}, .CreateDifficultyLevel = 1},
         {.Id = "open", .Position = {30, 0, 10}, .CreateDifficultyLevel = 1},
         {.Id = "later", .Position = {50, 0, 70}, .CreateDifficultyLevel = 2}});
    Start();
    manager->CreateLightpillar();
    EXPECT_TRUE(manager->IsLightpillarCloud(1, 3));
    EXPECT_FALSE(manager->IsLightpillarCloud(1, 0) || manager->IsLightpillarCloud(2, 3));
    Open({{1, 3}});
    manager->StopNoUnderCloudLightpillar();
    EXPECT_FALSE(manager->IsLightpillarCloud(1, 3));
}

TEST_F(MapQuestTest, ASelectionEndsThoughTheCameraIsCalledAway) {
    AddMainDungeon();
    Start();
    test::Await(InitializeQuests());
    Ptr<IWorldMapDungeonPresenter> selected;
    manager->SetDungeonSelected([&](const auto& marker, const auto&) { selected = marker; });
    manager->SelectedDungeon(first, 0, nullptr);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(screens->guards, 1);
    manager->MoveCameraToPosition({});
    EXPECT_TRUE(test::RunFramesUntil([&] { return selected == first; }));
    EXPECT_EQ(screens->guards, 0);
}

TEST_F(MapQuestTest, APictureShowsItsQuestAlone) {
    AddMainDungeon();
    const auto one = AddDungeon("one", Vector3{10, 0, 10});
    AddDungeon("other", Vector3{30, 0, 10});
    Start();
    test::Await(InitializeQuests());
    std::string seen;
    screens->onPicture = [&] {
        for (const auto& marker : {first, MarkerOf("one"), MarkerOf("other")}) {
            if (marker->GetSceneObject()->Layer() != Layers::ExcludeRenderTextureTarget)
                seen += marker->Name() + " ";
        }
    };
    manager->UpdateDungeonScreenshot(MarkerOf("one"));
    EXPECT_EQ(seen, "MD_1 one ");
    EXPECT_NE(MarkerOf("other")->GetSceneObject()->Layer(), Layers::ExcludeRenderTextureTarget);
    manager->MoveDungeonCaptureToBattle();
    EXPECT_TRUE(manager->SelectedDungeonCaptureForBattle() && !manager->SelectedDungeonCapture());
    manager->DisposeCapture(manager->SelectedDungeonCaptureForBattle());
    EXPECT_FALSE(manager->SelectedDungeonCaptureForBattle());

    one->SetStatus(EnumDungeonStatus::Disappear);
    EXPECT_TRUE(manager->SetResult(*one).second);
    EXPECT_FALSE(MarkerOf("one")->IsActive()) << "it was there for its picture";
    EXPECT_EQ(screens->pictures, (std::vector<std::string>{"plain", "plain", "share"}));
}

TEST_F(MapQuestTest, ACloudHidesPartsOfItsArea) {
    const auto biome = SceneObject::Create("Biome", area->GetSceneObject());
    biome->AddComponent<BoxCollider>();
    biome->AddComponent<BiomeController>();
    Start();
    const auto under = [&](const Vector3& place) {
        return manager->FindUnderCloudObjects(Get<CloudCalculator>()->CalcCloudGrid(place))
            .GetOr(area)
            .BiomeControllers.size();
    };
    EXPECT_EQ(under({5, 0, 5}), 1u);
    EXPECT_EQ(under({45, 0, 5}), 0u);
}

}  // namespace
}  // namespace game::world
