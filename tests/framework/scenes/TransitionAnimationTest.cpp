/*
 * Plays a screen-covering transition on a small animator controller and steps virtual time frame
 * by frame to see when the transition's task ends. Mask pairs the name of an animator parameter
 * with the tag of the state to wait for, and the fixture puts it beside an animator on one object.
 * Virtual time has to be on before the first frame of a test, and waits are ended before it goes
 * off again. The last test leaves the mask aside and checks a frame rate meter.
 */
#include <gtest/gtest.h>

#include "framework/scenes/BaseSceneTransition_Animation.h"
#include "framework/scenes/FPSMeasure.h"
#include "framework/scenes/SceneBase.h"
#include "platform/animation/Animator.h"
#include "platform/record/Json.h"
#include "platform/scene/EngineScene.h"

namespace game {
namespace {

class Mask final : public BaseSceneTransition_Animation {
public:
    Ptr<Animator> QueryTransitionAnimator() override { return GetComponent<Animator>(); }
    PlayInfo QueryPlayInfo_Begin(const Ptr<SceneBase>&) override { return {"In", "InEnd"}; }
    PlayInfo QueryPlayInfo_End(const Ptr<SceneBase>&) override { return {"Out", "OutEnd"}; }
};

class TransitionAnimation : public testing::Test {
protected:
    void SetUp() override {
        Time::UseVirtualTime(true);
        mask->OnTransition_Create(*scene);
    }
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Time::UseVirtualTime(false);
    }
    // Whoever is covered stays so until told otherwise; covering takes a second.
    void GiveController() {
        // The parameter In leads from Idle to Covering, whose one-second clip has to finish before
        // Covered with the tag InEnd is reached. Out is declared but starts no transition, so no
        // state with OutEnd is ever reached.
        constexpr auto c_controller = R"({"parameters": [{"name": "In"}, {"name": "Out"}],
            "layers": [{"states": [{"name": "Idle"}, {"name": "Covering", "clip": {"length": 1}},
                                   {"name": "Covered", "tag": "InEnd"}],
                        "transitions": [{"from": "Idle", "to": "Covering", "when": ["In"]},
                                        {"from": "Covering", "to": "Covered", "exitTime": 1}]}]})";
        animator->SetController(New<AnimatorController>(ReadJson<AnimatorControllerData>(c_controller)));
    }
    static int FramesUntil(const Task<>& task) {
        int frames = 0;
        for (; !task.IsCompleted() && frames < 100; ++frames) FrameLoop::RunFrame(0.25f);
        return frames;
    }

    Ptr<SceneObject> object = SceneObject::Create("Mask");
    Ptr<Animator> animator = object->AddComponent<Animator>();
    Ptr<Mask> mask = object->AddComponent<Mask>();
    Ref<SceneBase> scene = New<SceneBase>();
};

TEST_F(TransitionAnimation, EndsInTheStateWithTheEndTag) {
    GiveController();
    const auto begin = mask->OnTransition_Begin(scene);
    FrameLoop::RunFrames(3, 0.25f);
    EXPECT_FALSE(begin.IsCompleted());
    FramesUntil(begin);
    EXPECT_TRUE(animator->CurrentState().IsName("Covered"));
    EXPECT_TRUE(begin.IsSucceeded());
}

TEST_F(TransitionAnimation, NeverKeepsTheScreenWaiting) {
    EXPECT_LT(FramesUntil(mask->OnTransition_Begin(scene)), 20) << "without a controller";
    mask->SetPlayFlag(Mask::PlayFlag::IgnorePlayBegin, true);
    EXPECT_TRUE(mask->OnTransition_Begin(scene).IsCompleted());
    GiveController();
    const auto lost = mask->OnTransition_End(scene);
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(lost.IsCompleted());
    // Losing the animator in the middle of the wait has to count as success, not as a failure or
    // an endless wait.
    DestroyNow(animator);
    FramesUntil(lost);
    EXPECT_TRUE(lost.IsSucceeded());
    EXPECT_TRUE(mask->OnTransition_Begin(scene).IsCompleted());
}

TEST_F(TransitionAnimation, OneThatNoSceneMadeRemovesItself) {
    const auto stray = SceneObject::Create("stray");
    // OnTransition_Create was not called for this mask, unlike the fixture's, so it takes its
    // object away in the next frame.
    stray->AddComponent<Mask>();
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(stray);
    EXPECT_TRUE(object);
    mask->OnTransition_Destroy(*scene);
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(object);
}

TEST_F(TransitionAnimation, TheFrameRateIsThatOfTheLastHalfSecond) {
    const auto measure = SceneObject::Create("measure")->AddComponent<FPSMeasure>();
    FrameLoop::RunFrame(0.125f);  // the measure begins
    FrameLoop::RunFrames(3, 0.125f);
    EXPECT_EQ(measure->FPS(), 0);
    // The first frame counts as an update but adds no time: 1 + 3 + 1 = 5 updates over 4 * 0.125 =
    // 0.5 s, so 5 / 0.5 = 10.
    FrameLoop::RunFrame(0.125f);
    EXPECT_NEAR(measure->FPS(), 10, 0.01) << "5 updates in 0.5 s";
    EXPECT_EQ(measure->GetReport().find("CPU: "), 0u);
}

}  // namespace
}  // namespace game
