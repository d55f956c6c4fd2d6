#include "platform/camera/Camera.h"
#include "platform/window/Input.h"
#include "scenes/worldmap/WorldMap.h"
#include "tests/play/Program.h"
#include "world/common/EntrySceneController.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/DungeonController.h"
#include "world/map/QuestDiscovererController.h"

namespace game::play {
namespace {

// From the first start to the second island, by touches alone.
class LongRoad : public Program {
protected:
    void Read(const char* text, const char* button) {
        ASSERT_TRUE(player.WaitToSee(text, c_patience));
        player.Wait(1);
        player.Tap(button);
    }
    void BeginAsANewPlayer() {
        Read(c_invitation, "Tap");
        Read("While you begin", "OK");
        Read("Nobody finished the chart", "Next");
        Read("Beyond the clouds", "Go aboard");
        ASSERT_TRUE(player.WaitToSee("And what shall the sea call you?", c_patience));
        player.Wait(1);
        player.Type("Name", "Tomas");
        player.Tap("That's me!");
        ASSERT_TRUE(player.WaitToSee("Shells", c_patience));
        player.Wait(3);
    }

    void TapAt(Vector2 point) {
        Input::TouchDown(0, point);
        player.Wait(0.1f);
        Input::TouchUp(0, point);
        player.Wait(0.1f);
    }
    // Until she has said all.
    void ListenToTheCaptain() {
        ASSERT_TRUE(player.WaitToSee("Bell Captain", c_patience));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            TapAt({540, 400});
            player.Wait(1);
        }
    }
    template <class T>
    static Ref<T> OnMap() {
        const auto map = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
        return map->GetContainer()->Resolve<T>();
    }
    void TapPlace(const Vector3& place) {
        const auto camera = OnMap<world::WorldMapManager>()->WorldMapCameraController()->WorldCamera();
        const auto point = camera->WorldToScreenPoint(place);
        TapAt({point.x, point.y});
    }
    void TapIsland(const char* dungeon) {
        const auto island = OnMap<world::WorldMapAreaList>()->GetDungeon(
            world::WorldMapManager::FirstWorldMapAreaId, dungeon);
        TapPlace(island->GetTransform()->Position());
    }
    void TapWanderer(const std::string& characterId) {
        for (const auto& wanderer : FindAll<world::QuestDiscovererController>()) {
            if (wanderer->UserDungeon()->WanderingObjectId == characterId)
                return TapPlace(wanderer->GetTransform()->Position() + Vector3::Up);
        }
        FAIL() << "Nobody sees " << characterId;
    }

    void Push(Vector2 way, float seconds) {
        const Vector2 start{540, 500};
        Input::TouchDown(0, start);
        player.Wait(0.1f);
        Input::TouchMove(0, start + way);
        player.Wait(seconds);
        Input::TouchUp(0, start + way);
        player.Wait(0.6f);
    }
    // As a child would: onwards, with every card that shines, and once more after a defeat.
    void FightToTheEnd() {
        for (int i = 0; i < 300 && !player.Sees("Survey done!"); ++i) {
            if (i % 8 == 0) player.TakePicture("build/pictures/fight_" + std::to_string(100 + i) + ".png");
            const std::string card = "Card0" + std::to_string(i % 3 + 1);
            if (player.Sees("Defeated!")) {
                player.Wait(1);
                player.Tap("Go on");
            } else if (player.Sees("UI_Layout_IngameTutorial_TapsetSpecialSkill")) {
                player.Tap("Button(Clone)");
            } else if (player.Sees("UI_Layout_IngameTutorial_TapsetSkill")) {
                player.Tap("Tap");
            } else if (player.CanTap(card)) {
                player.Tap(card);
            }
            player.Wait(0.4f);
            Push({i % 4 == 1 ? 60.0f : i % 4 == 3 ? -60.0f : 0, 180}, 0.8f);
        }
        ASSERT_TRUE(player.WaitToSee("Survey done!"));
    }
};

TEST_F(LongRoad, AFriendIsCaughtFirst) {
    auto picture = [this, i = 0](const char* name) mutable {
        player.TakePicture("build/pictures/first_" + std::to_string(10 + i++) + "_" + name + ".png");
    };
    BeginAsANewPlayer();
    picture("hello");
    for (int i = 0; i < 12 && player.Sees("Bell Captain"); ++i) {
        TapAt({540, 400});
        player.Wait(1);
        picture("talk");
    }
    player.Wait(2);
    picture("map");
    TapIsland("MD_001_001");
    player.Wait(2);
    picture("warned");
    ListenToTheCaptain();
    player.Wait(1);
    TapWanderer("CH_CinderFox");
    for (int i = 0; i < 20 && !player.Sees("Run after"); ++i) {
        player.Wait(1);
        picture("fox");
        TapAt({540, 400});
    }
    picture("question");
    player.Tap("OK");
    for (int i = 0; i < 20 && !player.Sees("Who waits there"); ++i) {
        player.Wait(1);
        picture("run");
    }
    ListenToTheCaptain();
    player.Wait(1);
    picture("plan");
    player.Tap("Set out");
    ASSERT_TRUE(player.WaitToSee("Drag anywhere to walk", c_patience));
    picture("battle");
    FightToTheEnd();
    player.Wait(1);
    picture("done");
    for (int i = 0; i < 30 && !player.Sees("Bell Captain"); ++i) {
        player.Wait(1);
        picture("result");
        if (player.CanTap("Next")) player.Tap("Next");
    }
    for (int i = 0; i < 12 && player.Sees("Bell Captain"); ++i) {
        TapAt({540, 400});
        player.Wait(1);
        picture("island");
    }
    player.Wait(2);
    picture("island_hand");
}

TEST_F(LongRoad, LeadsANewPlayerToTheSecondIslandAndGoesOnThereNextTime) {
    BeginAsANewPlayer();
    player.TakePicture("build/pictures/road_welcome.png");
    ListenToTheCaptain();
    ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial(Clone)"));
    player.Wait(0.5f);
    player.TakePicture("build/pictures/road_first_island.png");
    player.Tap("Tap");
    ListenToTheCaptain();
    player.Tap("Set out");
    ASSERT_TRUE(player.WaitToSee("Drag anywhere to walk", c_patience));
    FightToTheEnd();
    Read("What you found", "Next");
    Read("The chart has grown!", "Next");
    ASSERT_TRUE(player.WaitToSee("Discovered!", c_patience));
    player.Wait(3);
    TapAt({540, 960});
    player.WaitFor("the end of the discovery", [this] { return !player.Sees("Discovered!"); });

    ListenToTheCaptain();  // twice, without a break when there are no news
    for (int i = 0; i < 20 && !player.CanTap("Shop"); ++i) {
        TapAt({540, 400});
        player.Wait(1);
    }
    player.TakePicture("build/pictures/road_open.png");
    EXPECT_TRUE(player.CanTap("Shop"));
    EXPECT_TRUE(player.CanTap("Training"));

    TapIsland("MD_001_002");
    Read("Who waits there", "Set out");
    ASSERT_TRUE(player.WaitToSee("AUTO", c_patience));
    player.Wait(4);
    EXPECT_FALSE(player.Sees("Drag anywhere to walk"));

    program.reset();
    program.emplace();
    Read(c_invitation, "Tap");
    Read("was interrupted", "Go on");
    EXPECT_TRUE(player.WaitToSee("AUTO", c_patience));
}

}  // namespace
}  // namespace game::play
