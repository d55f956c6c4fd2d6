/*
 * Puts a map manager into a test container with a remote side that records what it is told and
 * screens that count what is asked of them. The constructor makes the bindings and fetches those
 * two recorders; Start then opens the clouds, creates the manager, generates the map and builds
 * the navigation mesh. Quests are added as user records, and InitializeQuests has the manager
 * process them. Tests then compare the records, the markers on the area and what the recorders
 * hold. Since the manager pointer is set in Start, InitializeQuests can't run before it.
 */
#pragma once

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
using data::EnumDungeonStatus;
using data::EnumDungeonType;

// Keeps what it is told.
struct MapServer final : remote::SetDungeonInfoRemoteLogic {
    std::vector<std::string> told;
    std::vector<data::UserCloud> clouds;
    // Id of a dungeon to be left out of the answer, though it is still listed in told.
    std::string silentAbout;
    bool isDown = false;

    // Answers with the same dungeons it was given. The connection check comes first, so a failed
    // call leaves told and clouds as they were. A successful one replaces clouds but appends to
    // told. With dungeons a and b and silentAbout set to b, told gets "a b " and the answer holds
    // just a.
    remote::DungeonSetDungeonInfosPostDefaultModel Answer(std::vector<data::UserDungeon> dungeons,
                                                          std::vector<data::UserCloud> userClouds) {
        if (isDown) throw Exception("No connection.");
        clouds = std::move(userClouds);
        std::string ids;
        // A space follows each id, the last one too, so an expected entry for q1 and q2 has to be
        // written "q1 q2 ". An empty list still adds an entry, an empty one.
        for (const auto& dungeon : dungeons) ids += dungeon.ID() + " ";
        told.push_back(ids);
        std::erase_if(dungeons, [&](const auto& dungeon) { return dungeon.ID() == silentAbout; });
        return {.UserDungeons = std::move(dungeons)};
    }
    Task<remote::DungeonSetDungeonInfoPostDefaultModel> AnswerOne(data::UserDungeon dungeon,
                                                                  std::vector<data::UserCloud> userClouds) {
        const auto all = Answer({std::move(dungeon)}, std::move(userClouds)).UserDungeons;
        // The list is empty when silentAbout names the one dungeon sent, and the caller then gets
        // an answer without a dungeon rather than an exception.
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
        // Moves go into the same list as the posted ids, so a test can see in which order the two
        // kinds of call came. isDown isn't looked at here: positions are accepted even while
        // Answer throws.
        for (const auto& position : positions) told.push_back("moved " + position.UserDungeonId);
        co_return {};
    }
};

// The screens over the map.
struct MapScreens final
    : Object,
      Implements<ui::ITapGuard, IPopUpDungeonSearchGetter, IShareDungeonViewCreator,
                 IWorldMapCaptureController, IInitializeWaiter, IDungeonInitializer, ITapPinPlayer> {
    // guards and hiddenPins count the handles held at the moment and fall again on release, so
    // zero at the end of a test means that each was let go. labels just grows, by one for each
    // Create.
    int guards = 0, labels = 0, hiddenPins = 0;
    std::vector<std::string> pictures;
    // Runs in the middle of a capture, after the picture's kind is noted and before the texture is
    // returned, so a test can look at guards and pins at that moment.
    std::function<void()> onPicture;

    AutoReleaseHandle PostCanvasTapGuard() override { return {}; }
    AutoReleaseHandle CanvasTapGuard() override {
        ++guards;
        // The handle's callback points to this object, so a handle must be released before the
        // screens are destroyed.
        return OnRelease([this] { --guards; });
    }
    AutoReleaseHandle ShowTapPin(const Vector3&, EnumElementType) override { return {}; }
    AutoReleaseHandle HideTapPin() override {
        ++hiddenPins;
        return OnRelease([this] { --hiddenPins; });
    }
    // With the radius of 20 this makes a circle from -50 to -10 along x and from -20 to 20 along
    // z.
    Vector3 Center() const override { return {-30, 0, 0}; }
    float Radius() const override { return 20; }
    Task<Ptr<IWorldMapDungeonUIPresenter>> Create(bool, Ptr<DungeonController>,
                                                  Ptr<ui::IGlobalResourceSource>,
                                                  Ptr<IWorldMapDungeonPresenter>,
                                                  Ptr<IWorldMapCameraMediator>, Ptr<SceneObject>,
                                                  CancellationToken) override {
        // The request is counted, but the presenter given back is null, so no label exists for a
        // test to inspect.
        ++labels;
        co_return nullptr;
    }
    Ref<Texture> GetCaptureTexture2D(const Vector3&, CaptureType type) override {
        // Any type other than Share and Raid is noted as "plain".
        pictures.push_back(type == CaptureType::Share  ? "share"
                           : type == CaptureType::Raid ? "raid"
                                                       : "plain");
        if (onPicture) onPicture();
        return New<Texture>(Bitmap());
    }
    void AddWorldMapCaptureTexture(Ref<Texture>) override {}
    bool FromTitle() const override { return false; }
    void DungeonInitialize(const DungeonInitializerNotificationParam& param) override {
        // Visual setup and the initialized flag are done within the call, in this order, so a
        // marker is ready as soon as the notification returns and no test has to wait for it.
        param.Controller->SetupVisual(param.InitializeParam.UserDungeon, {}, false, nullptr);
        param.Controller->SetInitialized(true);
    }
};

class TestMapManager final : public WorldMapManager {
public:
    // Dungeon notifications go to the shared MapScreens; the other initializer queries aren't
    // overridden here.
    Ptr<IDungeonInitializer> QueryDungeonInitializer() override { return screens; }
    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return port->camera; }

    Inject<MapScreens> screens;
    Inject<SeaPort> port;
};
// Being inline, it stays one object even when several sources include this header.
inline const ComponentType<TestMapManager> s_testMapManager;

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
        // The manager asks for the interface while tests read the server member, so both have to
        // lead to the same MapServer, or told would stay empty.
        _container->Bind<remote::SetDungeonInfoRemoteLogic>().From<MapServer>();
        _container->Bind<SceneObject>()
            .Instance(SceneObject::Create("Labels"))
            .WithId("WorldCanvasContentRoot");
        // These are bound to null pointers: the container can answer a request for them, but
        // nothing stands behind them.
        BindToNothing<ui::IGlobalResourceSource, ui::IDioramaResourceSource, IUserShipTracker,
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
        // Opens 10 columns by 8 rows, 80 cells; rows from h = 3 upwards aren't touched.
        for (int w = -5; w < 5; ++w) {
            for (int h = -5; h < 3; ++h) Open({{w, h}});
        }
        test::Await(Get<CloudManager>()->InitializeFromLoginData(false, false));
        manager = Get<TestMapManager>();
        manager->Initialize(nullptr);
        test::Await(manager->GenerateObject());
        BuildNavMesh();
    }
    // Adds a playable boss quest. Without a place no position is set, which leaves the placing to
    // the manager. The returned reference comes from the holder, not from the local record built
    // here.
    UserDungeonRef AddDungeon(const std::string& id, std::optional<Vector3> place = {}) {
        data::UserDungeon dungeon("A", id);
        dungeon.SetType(EnumDungeonType::BossQuest);
        dungeon.SetStatus(EnumDungeonStatus::Playable);
        // The first quest gets the clock's time plus one hour, the second plus two, so while the
        // clock stands no two have the same time and their order is that of adding.
        dungeon.PlayableAt = Get<test::StandingClock>()->now.AddHours(++_count);
        if (place) dungeon.SetVPosition(*place);
        Get<data::UserDungeons>()->Add(dungeon);
        return Get<data::UserDungeons>()->GetDungeonByUserDungeonId(id);
    }
    // The ids are fixed, so a test should call this once; a second call would add another record
    // under the same ids.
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
    // A member rather than a local of InitializeQuests, because that method returns its task
    // unfinished and the observer has to live until the task is awaited.
    CodeBlockObserver _observer{"Test"};
    int _count = 0;
};

}  // namespace game::world
