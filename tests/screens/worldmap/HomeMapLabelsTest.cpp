/*
 * Checks what HomeMapLabels lays over the world map: names of dungeons, signs of events, and the
 * rank icon for another player's ship. Sea stands for the map and hands out the view models, the
 * lock and the clouds. A test changes Sea or an object in the scene, asks for the places where
 * needed, lets time pass and looks for the text on screen. The prefab of a label is loaded before
 * the labels are resolved. The rank test reads only the league table and shows nothing.
 */
#include "data/master/ConstAccessors.h"
#include "data/master/EventAccessors.h"
#include "data/master/MasterTables.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/OtherShip.h"
#include "data/rows/EventRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/physics/Collider.h"
#include "screens/worldmap/HomeMapLabels.h"
#include "screens/worldmap/WorldMapSceneLabels.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/layouts/RankGauge.h"
#include "ui/resources/LocalResourceSource.h"
#include "ui/tutorial/TutorialProgress.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/EventSymbolController.h"
#include "world/map/IWorldMapCloudMediator.h"
#include "world/map/IWorldMapLandmarkPresenter.h"
#include "world/map/WorldMapCameraController.h"
#include "world/map/WorldMapSelectDispatcher.h"
#include "world/models/ModelObjectComponent.h"

namespace game::screens {
namespace {

// What lies on the map, and how far the player has come.
struct Sea final
    : Object,
      Implements<IUILayoutDungeonViewModelSource, ui::IUILockRegister, world::ICloudValidator,
                 world::IWorldMapCameraMediator, world::ILandmarkUIViewRegister, world::IEventSymbolSource> {
    const Dungeons& GetDungeonViewModels() const override { return dungeons; }
    // Search and share quests both give the same empty list, so the labels seen here come from
    // ordinary dungeons and events.
    const Dungeons& GetSearchQuestViewModels() const override { return none; }
    const Dungeons& GetShareQuestViewModels() const override { return none; }
    const std::vector<UILayoutLandmarkViewModel>& GetLandmarkViewModels() const override { return landmarks; }

    void RegisterGlobalUI(Items<ui::IGlobalMenuItemLockable>) override {}
    void RegisterHeader(Ptr<ui::ILockable>, Ptr<ui::ILockable>) override {}
    void RegisterContents(Items<ui::IHomeContentsLockable>) override {}
    void RegisterBattle(Ptr<ui::ILockable>, Ptr<ui::ILockable>, Ptr<ui::ILockable>) override {}
    void RegisterWorldMap(Ptr<ui::ILockable>) override {}
    // The lock is applied at the moment of registering. A later change of isLocked does not reach
    // a label that is already registered.
    void RegisterDungeonLabel(Ptr<ui::ILockable> dungeonLabel) override { dungeonLabel->SetIsLock(isLocked); }

    // One answer for the whole map, whatever position is asked about.
    bool IsValidCloudView(const Vector3&) const override { return isCloudy; }
    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return camera; }
    world::FrustumCullingInfo GetFrustumCullingInfo(bool) override { return {}; }
    const std::vector<world::UILayoutEventSymbolViewModel>& GetEventSymbolViewModels() const override {
        return symbols;
    }
    void ClearAllLandmarkUIView() override {}
    void RegisterLandmarkUIView(const Ptr<world::LandmarkController>&,
                                const Ptr<world::IWorldMapLandmarkPresenter>&) override {}
    // Registering a landmark view does nothing, and this accordingly says that there is none.
    bool ContainsLandmarkUIView(const Ptr<world::LandmarkController>&) const override { return false; }

    Dungeons dungeons, none;
    std::vector<UILayoutLandmarkViewModel> landmarks;
    std::vector<world::UILayoutEventSymbolViewModel> symbols;
    // Empty until the fixture has made the camera, which happens before any labels are resolved.
    Ptr<world::WorldMapCameraController> camera;
    bool isLocked = false, isCloudy = false;
};

class HomeLabels : public ui::IconStage {
protected:
    HomeLabels() {
        test::Await(Localization::InitializeLocalization({}));
        const auto eye = SceneObject::Create("Camera");
        // From 100 up and 100 back, a pitch of 45 degrees looks straight at the origin. Objects
        // created without a position therefore lie in the middle of the view.
        eye->GetTransform()->SetPosition({0, 100, -100});
        eye->GetTransform()->SetEulerAngles({45, 0, 0});
        eye->AddComponent<Camera>();
        sea->camera = eye->AddComponent<world::WorldMapCameraController>();

        container->Bind<SceneObject>().Instance(Ptr<SceneObject>(canvas)).WithId("WorldCanvasContentRoot");
        // Binds all interfaces of Sea to one object, so a flag changed by a test is seen through
        // whichever interface the labels use.
        container->BindInterfaces<Sea>().Instance(Ptr<Sea>(sea));
        container->BindInterfaces<ui::LocalResourceSource>().Instance(Ptr<ui::LocalResourceSource>(assets));
        // Bound to null so that the labels can be built. The tests here do not reach what these
        // would do.
        BindNone<IUILayoutArkInformationCreationSource, WorldMapSceneViewController,
                 world::IShareDungeonViewCreator, world::IWorldMapSelectObjectDelegate, net::ITimeProvider>();
        container
            ->BindWithInterfaces<data::MstConst, data::MstEventLeague, data::MstMainDungeons,
                                 data::MstWorldMapAreas>()
            .Single();
        container->Bind<HomeMapLabels>().Cached();
    }
    // Binds a null instance for each type in the list.
    template <class... T>
    void BindNone() {
        (container->Bind<T>().Instance(Ptr<T>()), ...);
    }

    Ref<Container> container = New<Container>("Test");
    Ref<Sea> sea = New<Sea>();
    Ref<ui::LocalResourceSource> assets = New<ui::LocalResourceSource>();
};

TEST_F(HomeLabels, DungeonsAreLabelledOnceTheTutorialLetsThem) {
    // The loading is awaited, so the prefab is there when the labels first ask for it.
    test::Await(assets->LoadResource(DescribedType<SceneObject>(),
                                     "Prefabs/UI/OutGame/WorldMap/UI_Layout_DungeonView", {}));
    const auto marker = SceneObject::Create("Marker")->AddComponent<world::DungeonController>();
    const auto dungeon = std::make_shared<data::UserDungeon>("A", "quest");
    dungeon->SetType(data::EnumDungeonType::Main);
    dungeon->SetStatus(data::EnumDungeonStatus::Playable);
    // The second half of the label "3-5". The first half is the number of the area that the
    // dungeon names.
    dungeon->MainDungeonNo = 5;
    dungeon->WorldMapAreaId = "sea";
    marker->SetUserDungeon(dungeon);
    sea->dungeons.push_back({marker, {marker, {dungeon, sea}}});
    // Gives the area "sea" the number 3, so dungeon 5 in it reads "3-5".
    data::Master<data::WorldMapAreaMasterData>().SetAll({{.WorldMapAreaId = "sea", .AreaNo = 3}});

    auto labels = container->Resolve<HomeMapLabels>();
    struct Case {
        bool isLocked, isCloudy, isSeen;
    };
    // A lock hides the label and so does a cloud, each without the other. The label has to return
    // after the cloud, so hiding must not be final.
    for (const auto& [isLocked, isCloudy, isSeen] :
         {Case{true, false, false}, {false, false, true}, {false, true, false}, {false, false, true}}) {
        sea->isLocked = isLocked;
        sea->isCloudy = isCloudy;
        // The same object is asked again in each turn, so a label shown in one turn has to go in
        // the next when it is no longer wanted.
        labels->ShowPlaces();
        // Gives the label time to appear or to go before the screen is read.
        player.Wait(0.6f);
        EXPECT_EQ(player.Sees("3-5"), isSeen);
    }
    // The container caches the labels, so letting go of this one alone could leave them alive.
    // Once both are gone, the text must leave the screen too.
    labels = nullptr;
    container = nullptr;
    player.Wait(0.1f);
    EXPECT_FALSE(player.Sees("3-5"));
}

TEST_F(HomeLabels, AnEventIsToldOfWhileItsSymbolIsSeen) {
    test::Await(assets->LoadResource(DescribedType<SceneObject>(),
                                     "Prefabs/UI/OutGame/WorldMap/UI_Layout_EventView", {}));
    const auto symbol = SceneObject::Create("Symbol")->AddComponent<world::EventSymbolController>();
    // The text comes ready-made with the view model, so the test looks for these very words.
    sea->symbols.push_back({symbol, "Two days left", sea});
    const auto labels = container->Resolve<HomeMapLabels>();
    labels->ShowPlaces();
    // Only the symbol is switched here. ShowPlaces is not called again, so the sign has to follow
    // its symbol by itself.
    for (const bool isActive : {true, false, true}) {
        symbol->GetSceneObject()->SetActive(isActive);
        player.Wait(0.6f);
        EXPECT_EQ(player.Sees("Two days left"), isActive);
    }
    const auto ship = SceneObject::Create("Ship");
    // The ship is no more than a collider of radius 3 on the ship layer, so that is all by which
    // the sign can notice it.
    ship->SetLayer(Layers::Ship);
    ship->AddComponent<SphereCollider>()->SetRadius(3);
    for (const bool isBelow : {true, false}) {
        // The symbol stands at the origin. At 0 the ship lies right there, and at 15 its edge is
        // still 12 away, so the sign may come back.
        ship->GetTransform()->SetPosition({0, 0, isBelow ? 0.0f : 15.0f});
        player.Wait(0.6f);
        EXPECT_EQ(player.Sees("Two days left"), !isBelow) << "the sign must not cover a ship";
    }
    // The symbol is still active and the ship is out of the way, so the cloud alone has to hide
    // the sign.
    sea->isCloudy = true;
    labels->ShowPlaces();
    player.Wait(0.6f);
    EXPECT_FALSE(player.Sees("Two days left"));
}

TEST_F(HomeLabels, OnlyTheBestCarryTheirRank) {
    using Rank = data::EnumEventLeagueRank;
    using Icon = ui::EnumRankIconType;
    // The rank alone is not enough: all three top leagues have the same rank, but only the sizes 1
    // and 10 have an icon. A league of 100 gets none, and neither does gold.
    data::Master<data::EventLeagueMasterData>().SetAll({{.Rank = Rank::Top, .Id = "first", .TopN = 1},
                                                        {.Rank = Rank::Top, .Id = "tenth", .TopN = 10},
                                                        {.Rank = Rank::Top, .Id = "many", .TopN = 100},
                                                        {.Rank = Rank::Gold, .Id = "gold"}});
    const auto labels = container->Resolve<HomeMapLabels>();
    struct Case {
        const char* league;
        Icon icon;
    };
    // The last row is a ship without a league. Its empty id matches no row and must give no icon
    // rather than an error.
    for (const auto& [league, icon] : {Case{"first", Icon::Top1},
                                       {"tenth", Icon::Top10},
                                       {"many", Icon::None},
                                       {"gold", Icon::None},
                                       {"", Icon::None}}) {
        data::OtherShip ship;
        ship.RotationPvpRankingIconLeagueId = league;
        EXPECT_EQ(labels->GetRankIconType(&ship), icon) << league;
    }
    // A missing ship is allowed and counts as one without a rank.
    EXPECT_EQ(labels->GetRankIconType(nullptr), Icon::None);
}

}  // namespace
}  // namespace game::screens
