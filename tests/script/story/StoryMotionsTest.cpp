/*
 * Checks that motions and animators keep to the clock of a story. Move starts a tween from 0 that
 * notes its values, Pass lets frames go by, and the resulting task tells whether the motion
 * reached its end or was cut off.
 */
#include <gmock/gmock.h>

#include "platform/animation/Animator.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "script/story/StoryMotions.h"
#include "script/story/StoryTime.h"
#include "tests/support/Frames.h"

namespace game::script {
namespace {

void Pass(int frames) {
    for (int i = 0; i < frames; ++i) FrameLoop::RunFrame(.1f);
}

struct StoryMotions : testing::Test {
    ~StoryMotions() override { DestroyNow(object); }
    Task<bool> Move(const char* id, float to, float duration) {
        return tweener->Tween(id, 0.f, to, duration, [this](float value) { values.push_back(value); });
    }

    const Ref<StoryTime> time = New<StoryTime>();
    const Ptr<SceneObject> object = SceneObject::Create("Actor");
    const Ptr<Tweener> tweener = object->AddComponent<Tweener>();
    std::vector<float> values;
};

TEST_F(StoryMotions, FollowTheStorysClock) {
    tweener->SetContextTime(time);
    // Twice the speed: 4 frames of 0.1 make 0.8 of the duration 1, and 6 frames are enough.
    time->SetTime(2);
    const auto motion = Move("x", 1, 1);
    Pass(4);
    EXPECT_FALSE(motion.IsCompleted());
    EXPECT_EQ(values.front(), 0);
    Pass(2);
    EXPECT_TRUE(motion.GetResult());
    EXPECT_EQ(values.back(), 1);
}

TEST_F(StoryMotions, TheLaterOneOfANameCounts) {
    const auto first = Move("x", 1, 1), other = Move("y", 5, .2f);
    Pass(2);
    // Starting x again ends the first x with false. The motion y has another name and is not
    // disturbed.
    const auto second = Move("x", 9, .1f);
    Pass(5);
    EXPECT_FALSE(first.GetResult());
    EXPECT_TRUE(other.GetResult());
    EXPECT_TRUE(second.GetResult());
    const auto lost = Move("x", 1, 1);
    // Deactivating cuts off a running motion, while one started afterwards jumps straight to its
    // end value.
    object->SetActive(false);
    Pass(2);
    EXPECT_FALSE(lost.GetResult());
    EXPECT_TRUE(tweener->Change("x", 0.f, 3.f, 1, [this](float value) { values = {value}; }).GetResult());
    EXPECT_THAT(values, testing::ElementsAre(3));  // nobody would see it move
}

TEST_F(StoryMotions, AnimatorsAreAsFastAsTheStory) {
    const auto animator = object->AddComponent<Animator>();
    time->SetTime(0);
    BindTo(animator, time);
    // The speed is kept between 0.01 and 1000, so neither 0 nor 5000 is passed on. Without a clock
    // it returns to 1 and ignores later changes.
    EXPECT_FLOAT_EQ(animator->Speed(), .01f);
    time->SetTime(5000);
    EXPECT_FLOAT_EQ(animator->Speed(), 1000);
    BindTo(animator, nullptr);
    time->SetTime(3);
    EXPECT_FLOAT_EQ(animator->Speed(), 1);
    object->SetActive(false);
    EXPECT_TRUE(PlayToTag(animator, "wave", "default").IsCompleted());
}

}  // namespace
}  // namespace game::script
