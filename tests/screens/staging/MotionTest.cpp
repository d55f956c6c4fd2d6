/*
 * Checks how a CharacterMotionPresenter on one object drives the Animator on the object below it:
 * which requests it refuses, what result it reports, and when the waits for a motion end. A
 * request can fail at a lock, a condition or a layer; a wait follows its state through the frames
 * that Pass runs. The lengths in the controller, 1 second for Wave and 0.5 for Bow on the first
 * layer, decide the times in the tests.
 */
#include "platform/record/Json.h"
#include "screens/staging/ObjectMotionPresenter.h"
#include "tests/screens/staging/StagedEffects.h"

namespace game::screens {
namespace {

using world::PlayMotionInfo;
using world::PlayMotionResult;
constexpr int c_idle = NameHash("Idle"), c_wave = NameHash("Wave"), c_bow = NameHash("Bow");

// Stands, waves for a second and bows for half of one.
class MotionTest : public StagingTest {
protected:
    MotionTest() {
        // The presenter is a member and so was added before this body runs; it has to find the
        // animator later than its own creation.
        model->AddComponent<Animator>()->SetController(
            New<AnimatorController>(ReadJson<AnimatorControllerData>(R"({
            "parameters": [{"name": "isWave"}],
            "layers": [{"states": [{"name": "Idle", "clip": {"length": 1, "loops": true}},
                                   {"name": "Wave", "clip": {"length": 1}},
                                   {"name": "Bow", "clip": {"length": 0.5}}]},
                       {"name": "Key Layer", "states": [{"name": "Idle"}, {"name": "Wave", "clip": {"length": 2}}]}]})")));
    }
    static world::PlayMotionInfos All(std::vector<PlayMotionInfo> infos) {
        return PluralizationStructS<PlayMotionInfo>::Create(
            std::make_shared<const std::vector<PlayMotionInfo>>(std::move(infos)));
    }
    PlayMotionResult Play(std::vector<PlayMotionInfo> infos) {
        return presenter->PlayMotion(All(std::move(infos)));
    }

    // The order counts: model is created under character and so needs it first.
    Ptr<SceneObject> character = SceneObject::Create("Character");
    Ptr<SceneObject> model = SceneObject::Create("model", character);
    Ptr<world::IMotionPresenter> presenter = character->AddComponent<CharacterMotionPresenter>();
};

}  // namespace

TEST_F(MotionTest, TheHighestLockRefusesWhoeverIsBelowIt) {
    const auto isRefused = [&](std::optional<int> priority) {
        return presenter->PlayMotion(c_wave, 0, priority) == PlayMotionResult::Unexecuted;
    };
    // Even with no lock held a priority of -1 is too low, while a request without a priority
    // passes.
    EXPECT_TRUE(isRefused(-1));
    EXPECT_FALSE(isRefused({}));
    auto low = presenter->AutoReleaseLock(5), high = presenter->AutoReleaseLock(10);
    EXPECT_TRUE(isRefused(7));
    // A priority equal to the highest lock is enough; 7 fell short of 10.
    EXPECT_FALSE(isRefused(10));
    // A refused request gives a wait that is over at once, so the caller doesn't hang on a motion
    // that didn't start.
    EXPECT_TRUE(presenter->WaitPlayMotion(c_bow).IsCompleted());
    // The lock of 5 still counts when the higher one is gone: 7 gets past it, a request without a
    // priority doesn't.
    high->Dispose();
    EXPECT_FALSE(isRefused(7));
    EXPECT_TRUE(isRefused({}));
    low->Dispose();
    EXPECT_FALSE(isRefused({}));
}

TEST_F(MotionTest, SaysWhatCameOfARequest) {
    const MotionConditionParam unlessWaving{MotionConditionType::Deny, {c_wave}, {}};
    EXPECT_EQ(Play({}), PlayMotionResult::Unexecuted_Multi);
    // A list of one reports the plain result of its entry, while of the two entries below one
    // success is enough for Executed_Multi.
    EXPECT_EQ(Play({{c_wave, "No such layer"}}), PlayMotionResult::Failed_InvalidLayer);
    EXPECT_EQ(Play({{c_wave, 0.25f}, {c_wave, "No such layer"}}), PlayMotionResult::Executed_Multi);
    // It counts from the request on, though the old motion still shows.
    EXPECT_EQ(presenter->PlayMotion(c_bow, unlessWaving, 0, {}), PlayMotionResult::BadCondition);
    // The same condition passes on layer 1, as the wave was requested on the first layer.
    EXPECT_EQ(presenter->PlayMotion(c_bow, unlessWaving, 1, {}), PlayMotionResult::Executed);
    EXPECT_EQ(presenter->PlayMotion(0), PlayMotionResult::Unexecuted);

    const MotionConditionParam unlessTriggered{MotionConditionType::Deny, {}, {NameHash("isWave")}};
    EXPECT_EQ(presenter->SetMotionTrigger(NameHash("isWave"), unlessTriggered, {}),
              PlayMotionResult::Executed);
    // No frame has run since the first call, so the trigger is still set and the condition denies
    // it.
    EXPECT_EQ(presenter->SetMotionTrigger(NameHash("isWave"), unlessTriggered, {}),
              PlayMotionResult::BadCondition);

    const auto lock = presenter->AutoReleaseLock(1);
    DestroyNow(model);
    // Without an animator a plain request reports the missing controller even while a lock of 1 is
    // held, whereas the same wave sent as a list of one comes back as Unexecuted.
    EXPECT_EQ(presenter->PlayMotion(c_wave), PlayMotionResult::Failed_InvalidMotionController);
    EXPECT_EQ(Play({{c_wave}}), PlayMotionResult::Unexecuted);
    EXPECT_TRUE(presenter->WaitMotion(c_wave, 0, 1, {}, 1).IsCompleted());
}

TEST_F(MotionTest, AWaitEndsWithItsMotionAndNotWithTheOneBefore) {
    Pass(1.5f);  // the first pass of "Idle" is over
    presenter->PlayMotion(PlayMotionInfo(c_wave, 0.25f));
    // Idle has already run for 1.5 times its length, so a wait that measured the state still
    // showing would end at once.
    const auto wave = presenter->WaitMotion(c_wave);
    Pass(0.9f);
    EXPECT_FALSE(wave.IsCompleted());
    Pass(0.3f);
    EXPECT_TRUE(wave.IsCompleted());

    const auto both = presenter->WaitPlayMotion(All({{c_wave, 0}, {c_wave, "Key Layer"}}), 1);
    Pass(1.5f);
    // The wave takes 1 second on the first layer and 2 on "Key Layer", and the wait lasts until
    // the longer one ends, between 1.5 and 2.1 seconds.
    EXPECT_FALSE(both.IsCompleted());
    Pass(0.6f);
    EXPECT_TRUE(both.IsCompleted());

    const auto replaced = presenter->WaitPlayMotion(c_wave);
    Pass(0.2f);
    presenter->PlayMotion(c_idle);
    Pass(0.15f);
    // Idle took the place of the wave after 0.2 seconds, so the wait is over by 0.35 and not at
    // the full second.
    EXPECT_TRUE(replaced.IsCompleted());
    // A state that the animator doesn't have keeps nobody waiting.
    const auto unknown = presenter->WaitPlayMotion(NameHash("Fly"));
    Pass(0.2f);
    EXPECT_TRUE(unknown.IsCompleted());
}

TEST_F(MotionTest, AWaitCanEndBeforeItsMotion) {
    // The wait ends 0.4 seconds before the wave does, at 1 - 0.4 = 0.6: it is open after 0.5
    // seconds and done after 0.7, the pause not counted. The time before the wave is requested
    // doesn't count either.
    const auto wait = presenter->WaitMotionCompletionWithTimeout(c_wave, 0.4f);
    Pass(0.5f);
    presenter->PlayMotion(c_wave);
    Pass(0.5f);
    EXPECT_FALSE(wait.IsCompleted());
    isPaused = true;
    // Frames go on for a second here, but the paused game keeps the wait open.
    Pass(1);
    EXPECT_FALSE(wait.IsCompleted());
    isPaused = false;
    Pass(0.2f);
    EXPECT_TRUE(wait.IsCompleted());
}

TEST_F(MotionTest, OfTheWaitsWithOneIdTheLatestGoesOn) {
    const auto first = presenter->WaitPlayMotion(c_wave, 0, 1, "id", 3);
    // The second wait takes over the id and cancels the first.
    const auto second = presenter->WaitPlayMotion(c_bow, 0, 1, "id", 4);
    Pass(0.1f);
    EXPECT_TRUE(first.IsCanceled());
    // The running wait also locks at its own priority of 4, which refuses 3. That lock is gone
    // once the bow has ended after 0.5 seconds.
    EXPECT_EQ(presenter->PlayMotion(c_wave, 0, 3), PlayMotionResult::Unexecuted);
    Pass(0.6f);
    EXPECT_TRUE(second.IsCompleted());
    EXPECT_EQ(presenter->PlayMotion(c_wave), PlayMotionResult::Executed);

    const auto last = presenter->WaitMotion(c_wave);
    // Losing the character cancels a wait instead of completing it, so the caller can tell the two
    // apart.
    DestroyNow(character);
    Pass(0.1f);
    EXPECT_TRUE(last.IsCanceled());
}

TEST_F(MotionTest, AnimatesOutOfSightAsLongAsSomebodyWantsIt) {
    const auto animator = model->GetComponent<Animator>();
    animator->SetCulling(AnimatorCulling::CullCompletely);
    // The first release changes nothing while the other handle is held; the last one brings back
    // the mode that was set before.
    auto one = presenter->AutoReleaseAlwaysAnimate(), two = presenter->AutoReleaseAlwaysAnimate();
    one->Dispose();
    EXPECT_EQ(animator->Culling(), AnimatorCulling::AlwaysAnimate);
    two->Dispose();
    EXPECT_EQ(animator->Culling(), AnimatorCulling::CullCompletely);
}

}  // namespace game::screens
