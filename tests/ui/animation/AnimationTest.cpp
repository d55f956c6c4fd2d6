#include <gtest/gtest.h>

#include "platform/record/Json.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/animation/GeneralAnimation.h"

namespace game::ui {
namespace {

constexpr int32_t c_in = NameHash("In"), c_out = NameHash("Out");

class AnimationTest : public testing::Test {
protected:
    ~AnimationTest() override { EngineScene::EndAll(); }

    // Two seconds of "In", then "Out", which lasts one.
    Ptr<Animator> MakeAnimator() {
        const auto animator = SceneObject::Create("Panel")->AddComponent<Animator>();
        animator->SetController(
            New<AnimatorController>(ReadJson<AnimatorControllerData>(R"({"layers": [{"states": [
            {"name": "In", "clip": {"length": 2}}, {"name": "Out", "clip": {"length": 1, "loops": true}}]}]})")));
        return animator;
    }
};

}  // namespace

TEST_F(AnimationTest, AStateEndsAtItsTimeOrWhenAnotherPlays) {
    const auto animator = MakeAnimator();
    animator->Play(c_in, 0, 0);
    using Utility = AnimationUtility;
    EXPECT_TRUE(Utility::CheckAnimatorPlay(animator, c_in));
    EXPECT_FALSE(Utility::CheckAnimatorPlayEnd(animator, c_in));
    EXPECT_TRUE(Utility::CheckAnimatorPlayEnd(animator, c_out));
    EXPECT_FALSE(Utility::CheckAnimatorPlayEndMultiFrame(animator, c_out))
        << "it may begin in the next frame";

    animator->Play(c_in, 0, 0.74f);
    EXPECT_FALSE(Utility::CheckAnimatorPlayEndWithMatchingName(animator, c_in, 0, 0.5f));
    animator->Play(c_in, 0, 0.75f);
    EXPECT_TRUE(Utility::CheckAnimatorPlayEndWithMatchingName(animator, c_in, 0, 0.5f));
    EXPECT_FALSE(Utility::CheckAnimatorPlayEnd(animator, c_in));
    animator->Play(c_in, 0, 1);
    EXPECT_TRUE(Utility::CheckAnimatorPlayEnd(animator, c_in));

    EXPECT_FALSE(Utility::CheckLoopCurrentAnimator(animator, 0));
    animator->CrossFade(c_out, 0.5f, 0);
    animator->Advance(0.1f);
    EXPECT_TRUE(Utility::CheckAnimatorPlay(animator, c_out)) << "the state that is being entered";
    EXPECT_TRUE(Utility::CheckAnimatorCurrentState(animator, "Out"));
    animator->Advance(1);
    EXPECT_TRUE(Utility::CheckLoopCurrentAnimator(animator, 0));
}

TEST_F(AnimationTest, NobodyWaitsForAMissingAnimator) {
    EXPECT_FALSE(AnimationUtility::CheckAnimatorPlay(nullptr, c_in));
    EXPECT_TRUE(AnimationUtility::CheckAnimatorPlayEnd(nullptr, c_in));
    EXPECT_TRUE(AnimationUtility::CheckAnimatorPlayEndMultiFrame(nullptr, c_in));
    EXPECT_TRUE(AnimationUtility::CheckAnimatorPlayEndWithMatchingName(nullptr, c_in));
    EXPECT_TRUE(AnimationUtility::CheckAnimatorCurrentState(nullptr, "In"));
}

TEST_F(AnimationTest, ATransformFollowsWhatTheClipMoves) {
    const auto animation = SceneObject::Create("Camera")->AddComponent<GeneralAnimation>();
    const auto follower = SceneObject::Create("Follower")->GetTransform();
    animation->SetupUpdateTranform("Way");
    ASSERT_TRUE(animation->SetupAnimation(
        New<AnimationClip>(ReadJson<AnimationData>(R"({"curves": [{"target": "Way", "property": "position.x",
                                                "keys": [[0, 0], [2, 20]]}]})"))));
    EXPECT_FALSE(animation->IsPlayingAnimation());
    EXPECT_TRUE(animation->PlayAnimation(1.0));
    animation->RunUpdateTranform(follower);
    FrameLoop::RunFrame(0.1f);
    EXPECT_NEAR(follower->Position().x, 11, 0.01f);
    FrameLoop::RunFrames(10, 0.2f);
    EXPECT_GT(animation->NormalizedPlayTime(), 1);
    EXPECT_FALSE(animation->IsUnfinishedPlayingAnimation());

    EXPECT_FALSE(animation->SetupAnimation(nullptr));
    EXPECT_FALSE(animation->PlayAnimation());
    Destroy(follower->GetSceneObject());
    FrameLoop::RunFrames(2);
}

}  // namespace game::ui
