/*
 * Checks the flag that marks a place in the battle, and the camera's ways from the game's content.
 * A flag needs Initialize, then a place from SetFlagInGame, then SetFlagBuildInGame before it
 * shows. StopFlagInGame lets it play its end, and HideFlag takes it away at once. The camera test
 * loads a list of clips and plays one of them on a rig.
 */
#include "screens/staging/CameraAnimationPresenter.h"
#include "screens/staging/TapFlag.h"
#include "tests/screens/hud/HudStage.h"

namespace game::screens {
namespace {

class TapFlagTest : public HudStage {
protected:
    static void Pass(float seconds) { FrameLoop::RunFrames(int(seconds * 20 + 0.5f), 0.05f); }
    // What the flag does: nothing can be seen of it, or the state that its animator plays.
    std::string Shown() const {
        if (!flag->IsActiveFlag()) return {};
        const auto animator = FindSceneObject("TapFlag")->GetComponentInChildren<Animator>();
        const auto state = animator->CurrentState();
        // A question mark means none of the three states, so an unexpected one makes a comparison
        // fail.
        return state.IsName("in") ? "in" : state.IsName("idle") ? "idle" : state.IsName("out") ? "out" : "?";
    }
    Ptr<TapFlag> flag = SceneObject::Create("Battle")->AddComponent<TapFlag>();
};

}  // namespace

TEST_F(TapFlagTest, IsPlantedStandsAndIsTakenAway) {
    flag->SetFlagInGame({1, 2, 3});
    flag->SetFlagBuildInGame();
    EXPECT_EQ(flag->IsActiveFlag(), false) << "there is none yet";
    flag->Initialize(resources);
    // The place given before Initialize wasn't kept, so there is nothing to build on.
    flag->SetFlagBuildInGame();
    EXPECT_EQ(Shown(), "") << "it has no place";
    flag->SetFlagInGame({1, 2, 3});
    EXPECT_EQ(Shown(), "");
    flag->SetFlagBuildInGame();
    EXPECT_EQ(Shown(), "in");
    // The height of 2 is dropped and the flag stands at 0.
    EXPECT_EQ(FindSceneObject("TapFlag")->GetTransform()->Position(), Vector3(1, 0, 3));
    // The stop comes while "in" is playing and waits for its end: still "in" after 0.2 seconds,
    // "out" after 0.4 and gone by 0.7.
    flag->StopFlagInGame();
    Pass(0.2f);
    EXPECT_EQ(Shown(), "in") << "it isn't torn out";
    Pass(0.2f);
    EXPECT_EQ(Shown(), "out");
    Pass(0.3f);
    EXPECT_EQ(Shown(), "");

    flag->SetFlagInGame({});
    flag->SetFlagBuildInGame();
    Pass(1);
    EXPECT_EQ(Shown(), "idle");
    flag->StopFlagInGame();
    // A new place takes the old flag away at once, even though its stop is still under way.
    flag->SetFlagInGame({4, 0, 4});
    EXPECT_EQ(Shown(), "");
    flag->SetFlagBuildInGame();
    Pass(2);
    EXPECT_EQ(Shown(), "idle") << "the old one was taken away, and not this one";
    flag->HideFlag();
    EXPECT_EQ(Shown(), "");
    // The flag has to go along with the component that made it and not stay behind in the scene.
    DestroyNow(flag->GetSceneObject());
    Pass(0.1f);
    EXPECT_FALSE(FindSceneObject("TapFlag"));
}

TEST_F(TapFlagTest, TheCameraPlaysTheWaysOfTheGamesContent) {
    const auto asset = LoadContent("Data/CameraAnimationList_InGame", TypeOf<ui::CameraAnimationInfoList>());
    const auto ways = Cast<ui::CameraAnimationInfoList>(asset);
    // Ends the test here if the content is missing or of another type, since ways is used further
    // down.
    ASSERT_TRUE(ways);
    const auto rig = SceneObject::Create("Anime");
    const auto clip = SceneObject::Create("Clip", rig);
    const auto camera = New<CameraAnimationPresenter>(rig->AddComponent<ui::GeneralAnimation>());
    EXPECT_FALSE(camera->IsPlayingAnimation());
    camera->PlayAnimation(ways->GetInfo("InGameStart")->Clip);
    Pass(0.5f);
    EXPECT_TRUE(camera->IsUnfinishedPlayingAnimation());
    // The clip moves the child, so the child's place is read and not the rig's. The way is still
    // going after 0.5 seconds, and after 2 it is over with the child back at zero.
    EXPECT_GT(clip->GetTransform()->LocalPosition().z, 40);
    Pass(1.5f);
    EXPECT_FALSE(camera->IsUnfinishedPlayingAnimation());
    EXPECT_EQ(clip->GetTransform()->LocalPosition(), Vector3());
    // A null clip is allowed and ends the playing.
    camera->PlayAnimation(nullptr);
    EXPECT_FALSE(camera->IsPlayingAnimation());
}

}  // namespace game::screens
