#include "app/startup/GameProgram.h"
#include "assets/loader/ResourceLoader.h"
#include "data/requests/UserRequests.h"
#include "data/user/UserDataManager.h"
#include "data/user/UserManager.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/GameSceneManager.h"
#include "net/api/Endpoints.h"
#include "net/api/ExternalHost.h"
#include "net/api/NetworkManager.h"
#include "net/storage/UserDataRepository.h"
#include "platform/camera/Camera.h"
#include "platform/container/Container.h"
#include "platform/navigation/NavMeshSurface.h"
#include "platform/window/Screen.h"
#include "remote/account/AccountManager.h"
#include "remote/account/GameRemoteLogic.h"
#include "scenes/worldmap/WorldMap.h"
#include "screens/title/Downloaders.h"
#include "tests/play/GameMachine.h"
#include "tests/support/Frames.h"
#include "tests/support/Player.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/EntrySceneController.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/NavMeshSurfaces.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::play {
namespace {

using test::Await;
using namespace screens;

constexpr float c_longWait = 600;

// A player who has come past the title.
class WorldMapVisit : public GameMachine {
protected:
    WorldMapVisit()
        : GameMachine({"strings", "builtin", "master", "Prefabs", "SceneTransition", "Scenes", "Parts", "Art",
                       "Audio", "Font", "Data", "Things", "Image"}) {
        platform::Screen::SetSize(1080, 1920);
    }
    ~WorldMapVisit() override {
        platform::Screen::SetSize(1280, 720);
        net::ExternalHostHolder::Initialized = false;
    }

    template <class T>
    static Ref<T> Resolve() {
        return GameSceneManager::GetInstance()->RootScene()->GetContainer()->Resolve<T>();
    }

    void LogIn() {
        const auto token = GlobalTask::GetCancellationToken();
        player.WaitToSee("Tap to set sail", c_longWait);
        Await(net::NetworkManager::GetInstance()->SigninPost(token));
        const auto tables = Resolve<IMasterDataDownloader>();
        const auto release = Await(Resolve<remote::ResourceRemoteLogic>()->ResourceMasterGet(token));
        CodeBlockObserver observer("Test");
        Await(tables->PreLoadMasterData(observer, token, release,
                                        Await(tables->DownloadManifest(token, release))));
        Await(tables->DownloadAndLoad([](int, int) {}, token));
        Await(remote::AccountManager::GetInstance()->LoginAccount());
        LoadPlayer();
        Await(Resolve<ui::IWorldMapResourceSource>()->Load(token));
        Await(Resolve<world::WorldMapInfoRequester>()->Cache(true, token));
        world::INavMeshSurfaces::List surfaces;
        for (const char* name : {"Ship", "Sea Ship", "Quest", "Lans Ship", "Free Ship", "Free Quest"}) {
            surfaces.push_back(Await(assets::ResourceLoader::GetAsset<SceneObject>(
                                         "Scenes/OutGame/NavMesh/NavMesh Surface " + std::string(name)))
                                   ->GetOriginal(assets::HolderCollectionType::GlobalCollection)
                                   ->GetComponent<NavMeshSurface>());
        }
        Resolve<world::INavMeshSurfaces>()->Set(surfaces);
    }

    void LoadPlayer() {
        using namespace data;
        const auto all = Await(net::UserApi().UserDataAllGet({})).Take();
        const auto player = UserDataManager::GetInstance();
        player->SetInterface({New<net::UserDataRepository<UserCharacterData, UserCharacter>>(),
                              New<net::UserFormationRepository<UserFormationData, UserFormation>>(),
                              New<net::UserDataRepository<UserOrnamentData, UserOrnament>>()});
        UserCharacters().InitializeData(all.UserCharacters, all.AcquiredCharacterIds);
        UserOrnaments().InitializeData(all.UserOrnaments, all.AcquiredOrnamentIds);
        UserFormations().InitializeData(all.UserFormations);
        UserManager::GetInstance()->SetInfo({all.UserParameter, all.UserPictureBookProgress});
        player->Load();
    }

    test::Player player;
    std::optional<app::GameProgram> program{std::in_place};
};

TEST_F(WorldMapVisit, AfterABattleTheMapShowsWhereThePlayerIs) {
    LogIn();
    const auto root = GameSceneManager::GetInstance()->RootScene();
    root->GetSubScene<scenes::WorldMap>()->ExitForget(
        world::MakeEntrySceneController<scenes::WorldMap>());  // as a battle does
    ASSERT_TRUE(player.WaitToSee("Shells", c_longWait));
    player.Wait(3);

    const auto container = root->GetSubScene<scenes::WorldMap>()->GetContainer();
    const auto map = container->Resolve<world::WorldMapManager>();
    const auto clouds = container->Resolve<world::CloudManager>();
    const auto camera = map->WorldMapCameraController()->WorldCamera();
    const auto isSeen = [&](const Vector3& place) {
        const auto point = camera->WorldToViewportPoint(place);
        return std::min(point.x, point.y) > 0 && std::max(point.x, point.y) < 1 &&
               !clouds->IsValidCloudView(place);
    };
    const auto placeOf = [&](const char* dungeon) {
        return container->Resolve<world::WorldMapAreaList>()
            ->GetDungeon(world::WorldMapManager::FirstWorldMapAreaId, dungeon)
            ->GetTransform()
            ->Position();
    };
    EXPECT_TRUE(isSeen(container->Resolve<world::IUserShipPositionGetter>()->Position()));
    EXPECT_TRUE(isSeen(placeOf("MD_001_001")));
    EXPECT_TRUE(clouds->IsValidCloudView(placeOf("MD_001_002")));
}

}  // namespace
}  // namespace game::play
