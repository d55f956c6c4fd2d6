#include "platform/container/Container.h"
#include "platform/window/Input.h"
#include "tests/play/WorldMapVisit.h"

namespace game::play {
namespace {

// From the first start to the second island, by touches alone.
class LongRoad : public WorldMapVisit {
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

    void Push(Vector2 way, float seconds) {
        const Vector2 start{540, 500};
        Input::TouchDown(0, start);
        player.Wait(0.1f);
        Input::TouchMove(0, start + way);
        player.Wait(seconds);
        Input::TouchUp(0, start + way);
        player.Wait(0.6f);
    }
    // As a child would: onwards, around what stands in the way, with every card that shines, and once more
    // after a defeat.
    void FightToTheEnd() {
        constexpr Vector2 c_ways[]{{0, 180}, {60, 180}, {0, 180}, {-60, 180}, {180, 0},
                                   {0, 180}, {60, 180}, {0, 180}, {-60, 180}, {-180, 0}};
        for (int i = 0; i < 300 && !player.Sees("Survey done!"); ++i) {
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
            Push(c_ways[i % std::size(c_ways)], 0.8f);
        }
        ASSERT_TRUE(player.WaitToSee("Survey done!"));
    }
};

TEST_F(LongRoad, LeadsANewPlayerToTheSecondIslandAndGoesOnThereNextTime) {
    BeginAsANewPlayer();
    player.TakePicture("build/pictures/road_welcome.png");
    ListenToTheCaptain();
    player.Wait(1);
    player.TakePicture("build/pictures/road_three.png");
    RunAfter("CH_CinderFox");
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Haunt of the Cinder Fox", 30));
    ListenToTheCaptain();
    player.Wait(1);
    player.Tap("Set out");
    ASSERT_TRUE(player.WaitToSee("Drag anywhere to walk", c_patience));
    FightToTheEnd();
    ASSERT_TRUE(player.WaitToSee("Sleeps on warm rock"));  // who is new shows himself
    player.Wait(1);
    player.TakePicture("build/pictures/road_first_friend.png");
    SeeWhoIsNew("Next");
    Read("What you found", "Next");
    Read("Nobody got away!", "Next");

    ListenToTheCaptain();
    ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial(Clone)"));
    player.Wait(0.5f);
    player.TakePicture("build/pictures/road_first_island.png");
    player.Tap("Tap");
    ASSERT_TRUE(player.WaitToSee("Lighthouse Meadow", 30));
    player.Wait(1);
    player.Tap("Set out");
    ASSERT_TRUE(player.WaitToSee("AUTO", c_patience));
    FightToTheEnd();
    SeeWhoIsNew("Next");
    Read("What you found", "Next");
    Read("The chart has grown!", "Next");
    SeeDiscovery();

    // She speaks twice, without a break when there are no news.
    ASSERT_TRUE(player.WaitToSee("Bell Captain", c_patience));
    for (int i = 0; i < 40 && !player.CanTap("Shop"); ++i) {
        player.TapAt({540, 400});
        player.Wait(1);
    }
    player.TakePicture("build/pictures/road_open.png");
    EXPECT_TRUE(player.CanTap("Shop"));
    EXPECT_TRUE(player.CanTap("Training"));

    TapDungeon("MD_001_002");
    Read("Some of what waits there", "Set out");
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
