#include "data/rows/AllRows.h"
#include "tests/play/GameStart.h"

#include <random>

#include "assets/loader/ResourceLoader.h"
#include "data/master/Mst.h"
#include "data/requests/UserRequests.h"
#include "data/user/UserDataManager.h"
#include "net/api/Endpoints.h"
#include "net/api/NetworkManager.h"
#include "platform/event/EventSystem.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/navigation/NavMeshCollector.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/widget/Button.h"
#include "tests/play/GameMachine.h"
#include "tests/support/Frames.h"
#include "tests/support/Player.h"

namespace game::play {
namespace {

using test::Await;

class Signpost final : public Component {
public:
    Serialized<Button> GoOnButton{"goOnButton"};
};
const Template<Signpost> s_signpost{"Test/UI_Layout_Signpost"};

class GameStart : public GameMachine {
protected:
    GameStart() {
        std::filesystem::create_directory(_content / "Test");
        Write(_content / "Test/UI_Layout_Signpost.json",
              R"({"children": [{"field": "goOnButton", "text": "To the end"}]})");
    }
    ~GameStart() override { Reboot(); }

    // Of the floor that was entered last, as long as the result lives.
    static NavMeshInstance AddNavMesh() {
        const auto manager = battle::MapGeneratorManager::GetInstance();
        const auto& terrain = *manager->Floor().Terrain();
        const auto size = terrain.MapOffsetToWorld({float(terrain.Size().x), float(terrain.Size().y)});
        const auto sources = CollectNavMeshSources(*manager->MapObject(), Layers::All);
        return NavMesh::Add(NavMeshBuilder::Build({}, sources, {{}, {size.x, 4, -size.z}}));
    }
    static Vector3 StartOf(const battle::GeneratedDesignInfo& floor) {
        const auto cell = floor.Terrain->FixedRoutes().front();
        return floor.Terrain->MapPositionToWorld({cell.x + 0.5f, cell.y + 0.5f});
    }
};

TEST_F(GameStart, LeadsToTheEndOfAFloor) {
    Await(Start());
    const auto floor = Await(EnterDungeon("MD_001_001")).DesignInfo;
    const auto mesh = AddNavMesh();
    const auto walker = SceneObject::Create("Walker")->AddComponent<NavMeshAgent>();
    ASSERT_TRUE(walker->Warp(StartOf(floor)));
    ASSERT_TRUE(walker->SetDestination(floor.EndPosition));

    test::Player player;
    const float length = walker->RemainingDistance();
    player.WaitFor(
        "half of the way", [&] { return walker->RemainingDistance() < length / 2; }, 60);
    walker->SetStopped(true);
    const auto canvas = Canvas::Create("Screen")->GetSceneObject();
    canvas->AddComponent<EventSystem>();
    canvas->AddComponent<PointerInput>();
    const auto screen = Await(assets::ResourceLoader::InstantiateAsset("Test/UI_Layout_Signpost", canvas));
    const auto signpost = screen->GetComponent<Signpost>();
    signpost->GoOnButton->Clicked().Subscribe(walker, [&] { walker->SetStopped(false); });
    player.Tap("To the end");
    player.WaitFor(
        "end of the way", [&] { return walker->RemainingDistance() < 0.1f; }, 60);
    EXPECT_LT(Vector3::Distance(walker->GetTransform()->Position(), floor.EndPosition), 1);
}

TEST_F(GameStart, EveryDungeonCanBeCrossed) {
    _server.OpenTheWorld();
    Await(Start());
    for (const auto& dungeon : data::Master<data::MainDungeonMasterData>().GetAll()) {
        const auto floor = Await(EnterDungeon(dungeon.Id)).DesignInfo;
        const auto mesh = AddNavMesh();
        const auto path = NavMesh::CalculatePath(StartOf(floor), floor.EndPosition, {});
        EXPECT_EQ(path.status, NavMeshPathStatus::Complete) << dungeon.Id << "\n" << floor.Terrain->ToText();
        EXPECT_GT(floor.Installations->GetFieldBreakableCount(), 0) << dungeon.Id;
    }
}

TEST_F(GameStart, DownloadsOnlyWhatIsNew) {
    const auto first = Await(Start());
    EXPECT_GT(first.ContentBytes, 0);
    EXPECT_GT(first.MasterFiles, 0);
    Reboot();
    EXPECT_FALSE(net::NetworkManager::IsInstance() || data::MasterDataManager::IsInstance() ||
                 battle::MapGeneratorManager::IsInstance());
    EXPECT_EQ(Await(Start()), (Downloads{0, 0}));
    Reboot();

    const auto items = _content / "master/master_items.json";
    Write(items, Replace(File::ReadAllText(items), "item_star_shard", "item_new_shard"));
    EXPECT_EQ(Await(Start()), (Downloads{0, first.MasterFiles}));
    EXPECT_EQ(data::Master<data::ItemMasterData>().Get("Item_00_free_dia")->IconId, "item_new_shard");
    EXPECT_EQ(data::UserCharacters().GetAll().size(), 2u);
    Reboot();

    File::Delete(items);
    Await(Start());
    EXPECT_TRUE(data::Master<data::ItemMasterData>().GetAll().empty());
}

// Whatever happens to a start, the next one is as good as the first.
TEST_F(GameStart, RecoversFromAnyMishap) {
    const auto seed = std::random_device()();
    std::printf("The seed is %u\n", seed);
    std::mt19937 random(seed);
    const std::string paths[] = {"/v", "/auth", "/api/resource", "/assets", "/master", "/1/", "/api/user"};
    for (int i = 0; i < 3; ++i) {
        _server.Fail({.path = paths[random() % std::size(paths)],
                      .delay = std::chrono::milliseconds(random() % 100),
                      .isCutShort = random() % 2 == 0});
        const auto start = Start();
        const auto hasEnded = [&] { return start.IsCompleted(); };
        test::RunFramesUntil(hasEnded, std::chrono::milliseconds(random() % 500));
        Reboot();
        EXPECT_TRUE(test::RunFramesUntil(hasEnded, std::chrono::seconds(5)));  // a file may still be read

        _server.ForgetFaults();
        Await(Start());
        EXPECT_EQ(data::UserCharacters().GetAll().size(), 2u);
        Reboot();
    }
}

}  // namespace
}  // namespace game::play
