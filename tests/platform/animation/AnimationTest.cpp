/*
 * Checks animators that move between states, clips played by themselves, and timelines made of
 * several tracks, all described in JSON. A test puts the component on the fixture's object and
 * lets time pass by running frames; curves then write properties of that object or of others named
 * by a target, and signals call methods by name. The Receiver notes the signals it hears and can
 * act in the middle of one, which is how the tests stop or destroy an animation from within.
 * Objects live in a scene that outlasts a test, so the fixture ends it each time.
 */
#include <gtest/gtest.h>

#include "platform/animation/Animator.h"
#include "platform/animation/Callable.h"
#include "platform/animation/Timeline.h"
#include "platform/record/Json.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Slider.h"

namespace platform {

namespace {

// Appends "o" for Open and the argument for Say, so heard shows which signals came, how often and
// in what order.
class Receiver final : public Component {
public:
    std::string heard;
    // Runs inside the call of the signal, while the animation is still busy with its frame.
    std::function<void()> answer;
    float Duration() const { return _duration; }

private:
    Callable _open{"Open", [this] { heard += "o"; }};
    Callable _say{"Say", [this](const std::string& text) {
                      heard += text;
                      if (answer) answer();
                  }};
    // A curve reaches this field by the name "duration".
    Serialized<float> _duration{"duration", 1.0f};
};
const ComponentType<Receiver> s_receiverType;

class AnimationTest : public testing::Test {
protected:
    AnimationTest() : object(SceneObject::Create("Door")) {}
    ~AnimationTest() override { EngineScene::EndAll(); }

    Ptr<Animator> AddAnimator(std::string_view json) {
        const auto animator = object->AddComponent<Animator>();
        animator->SetController(New<AnimatorController>(ReadJson<AnimatorControllerData>(json), "Door"));
        return animator;
    }
    // Runs whole frames of 0.05 s, so 0.25 s are 5 frames. Adding 0.5 rounds to the nearest count,
    // where a bare cast could lose a frame to a product just below it.
    static void Run(float seconds) { FrameLoop::RunFrames(int(seconds * 20 + 0.5f), 0.05f); }

    Ptr<SceneObject> object;
};

// Open gives no length and lasts until its last key, 1 s. Its exitTime counts in lengths, so it
// goes back to Closed after 2 s, and that transition has no seconds and blends over no time. Red
// exists just in the second layer.
constexpr std::string_view c_door = R"({
    "parameters": [{"name": "open"}, {"name": "isStuck", "kind": "Bool"}],
    "layers": [
        {"name": "Base Layer",
         "states": [
            {"name": "Closed", "clip": {"length": 1, "loops": true}},
            {"name": "Open", "tag": "Wide", "clip": {
                "curves": [{"property": "position.x", "keys": [[0, 0], [0.5, 2], [1, 2]]}],
                "signals": [{"time": 0.5, "method": "Say", "argument": "half"}]}}],
         "transitions": [
            {"from": "Closed", "to": "Open", "when": ["open", "!isStuck"], "seconds": 0.2},
            {"from": "Open", "to": "Closed", "exitTime": 2}]},
        {"name": "Color Layer", "states": [{"name": "Plain"}, {"name": "Red", "clip": {"length": 2}}]}]})";

}  // namespace

TEST_F(AnimationTest, ATriggerWaitsUntilATransitionTakesIt) {
    const auto animator = AddAnimator(c_door);
    animator->SetBool("isStuck", true);
    animator->SetTrigger("open");
    // The trigger is set but isStuck holds the transition back; it must outlast these ten frames.
    Run(0.5f);
    EXPECT_TRUE(animator->CurrentState().IsName("Closed"));
    EXPECT_TRUE(animator->GetBool("open"));
    animator->SetBool("isStuck", false);
    Run(0.05f);
    // Starting the transition uses the trigger up, though the blend of 0.2 s is still going on.
    EXPECT_FALSE(animator->GetBool("open"));
    EXPECT_TRUE(animator->IsInTransition());
    EXPECT_TRUE(animator->NextState().IsTag("Wide"));
    Run(0.25f);
    EXPECT_FALSE(animator->IsInTransition());
    EXPECT_TRUE(animator->CurrentState().IsName("Open"));
    EXPECT_TRUE(animator->HasParameter("open"));
    EXPECT_FALSE(animator->HasParameter("close"));
}

TEST_F(AnimationTest, PlayCountsAtOnceAndTimeRunsPastTheEnd) {
    const auto animator = AddAnimator(c_door);
    const auto receiver = object->AddComponent<Receiver>();
    ASSERT_TRUE(animator->Play("Open"));
    EXPECT_TRUE(animator->CurrentState().IsName("Open"));
    Run(0.25f);
    // Halfway to the key at 0.5 s, so x is half of 2.
    EXPECT_NEAR(object->GetTransform()->LocalPosition().x, 1, 0.01f);
    Run(1);
    // 1.25 s have passed at a length of 1 s. The state does not loop, yet its time runs on, while
    // the signal at 0.5 s came once.
    EXPECT_NEAR(animator->CurrentState().normalizedTime, 1.25f, 0.01f);
    EXPECT_EQ(receiver->heard, "half");
    // Brings the total to 2.05 s, just past the exitTime.
    Run(0.8f);
    EXPECT_TRUE(animator->CurrentState().IsName("Closed"));

    // The third argument is the normalised time, so 1 starts at the end.
    animator->Play("Open", 0, 1);
    EXPECT_EQ(object->GetTransform()->LocalPosition().x, 2) << "the end pose is there without a frame";
    EXPECT_FALSE(animator->Play("Ajar"));
    EXPECT_EQ(animator->LayerIndex("Color Layer"), 1);
    EXPECT_EQ(animator->LayerIndex("Other"), -1);
    // Called without a layer, Play also finds a state of the second layer.
    EXPECT_TRUE(animator->Play("Red"));
    EXPECT_EQ(animator->CurrentState(1).length, 2);
    EXPECT_FALSE(animator->HasState(0, NameHash("Red")));
    animator->SetSpeed(0);
    const auto before = animator->CurrentState(1);
    Run(0.3f);
    EXPECT_EQ(animator->CurrentState(1), before);
}

TEST_F(AnimationTest, WhoHearsASignalMayEndTheAnimation) {
    // The signals stand in reverse order, and "b" follows "a" by 0.02 s, less than a frame, so
    // what answers "a" has to keep "b" from being sent.
    constexpr std::string_view show = R"({"layers": [{"states": [{"name": "Rest"}, {"name": "Show", "clip": {
        "length": 1, "signals": [{"time": 0.12, "method": "Say", "argument": "b"}, {"time": 0.1, "method": "Say", "argument": "a"}]}}]}]})";
    const auto animator = AddAnimator(show);
    const auto receiver = object->AddComponent<Receiver>();
    // The one that destroys the object comes last, because the others still need it.
    const std::function<void()> answers[] = {
        [&] { animator->Play("Rest"); },
        [&] { object->SetActive(false); },
        [&] { animator->SetController(New<AnimatorController>(ReadJson<AnimatorControllerData>(show))); },
        [&] { DestroyNow(object); },
    };
    for (const auto& answer : answers) {
        // The second answer switched the object off, and nothing would run without this.
        object->SetActive(true);
        receiver->heard.clear();
        receiver->answer = answer;
        animator->Play("Show");
        Run(0.1f);
        // Keeps the Receiver alive past the last answer, so that heard can still be read.
        const auto kept = Ref<Receiver>::Share(receiver);
        Run(0.3f);
        EXPECT_EQ(kept->heard, "a") << "the rest of the state is void";
    }
}

TEST_F(AnimationTest, AClipMaySwitchItsOwnObjectOff) {
    const auto animator = AddAnimator(
        R"({"layers": [{"states": [{"name": "appeared"}, {"name": "disappeared", "clip": {"curves": [
        {"property": "active", "keys": [[0, 1], [0.2, 0]]}, {"property": "scale", "keys": [[0, 1], [0.2, 0]]}]}}]}]})");
    for (const bool writesDefaults : {false, true}) {
        animator->SetWritesDefaultsOnDisable(writesDefaults);
        // Sets the scale back to 1 before the clip shrinks it, so 1 is the value to be restored.
        object->GetTransform()->SetLocalScale(Vector3::One);
        animator->Play("disappeared");
        Run(0.3f);
        EXPECT_FALSE(object->IsActiveSelf());
        // The clip leaves the scale below 1, and it returns to 1 just when defaults are written on
        // disabling.
        EXPECT_EQ(object->GetTransform()->LocalScale().x == 1, writesDefaults);
        object->SetActive(true);
        // Coming back, the animator begins with its first state, not with the one that switched it
        // off; otherwise the object would vanish again.
        EXPECT_TRUE(animator->CurrentState().IsName("appeared"));
    }
}

TEST_F(AnimationTest, WhatAClipEndsWithIsSetHoweverLongAFrameTakes) {
    const auto animator = AddAnimator(R"({"layers": [{"states": [{"name": "Rest"}, {"name": "Hit", "clip": {
        "curves": [{"property": "scale", "keys": [[0, 2], [0.1, 1]]}]}}],
        "transitions": [{"from": "Hit", "to": "Rest", "exitTime": 1}]}]})");
    animator->Play("Hit");
    EXPECT_EQ(object->GetTransform()->LocalScale().x, 2);
    // This single frame is three times as long as the clip and also takes the transition. Rest has
    // no curve, so the last key of Hit must be applied on the way or the scale would stay at 2.
    FrameLoop::RunFrame(0.3f);
    EXPECT_TRUE(animator->CurrentState().IsName("Rest"));
    EXPECT_EQ(object->GetTransform()->LocalScale().x, 1);
}

TEST_F(AnimationTest, WhatWasDestroyedStopsNoAnimation) {
    const auto lamp = SceneObject::Create("Lamp", object);
    const auto animator = AddAnimator(R"({"layers": [{"states": [{"name": "Swing", "clip": {"curves": [
        {"target": "Lamp", "property": "scale", "keys": [[0, 1], [1, 2]]}, {"property": "scale", "keys": [[0, 1], [1, 2]]}]}}]}]})");
    Run(0.1f);
    // The lamp goes while the playing state still has a curve for it; the curve of the object
    // itself must carry on to its end.
    DestroyNow(lamp);
    Run(1);
    EXPECT_EQ(object->GetTransform()->LocalScale().x, 2);
    EXPECT_NO_THROW(animator->Advance(1));
}

TEST_F(AnimationTest, AStateWithoutLengthIsWhereItWasToldToBe) {
    const auto animator = AddAnimator(R"({"layers": [{"states": [{"name": "appeared"}]}]})");
    // There is no clip and so no length to measure time against; the normalised time stays as
    // given.
    animator->Play("appeared", 0, 1);
    EXPECT_EQ(animator->CurrentState().normalizedTime, 1) << "else a wait that sets it each frame never ends";
}

TEST_F(AnimationTest, AnAnimatorWithoutAControllerKnowsEveryState) {
    const auto animator = object->AddComponent<Animator>();
    // Without a controller any name but the empty one is accepted as a state, and such a state
    // comes to an end after a short while.
    EXPECT_TRUE(animator->Play("appeared"));
    Run(0.35f);
    EXPECT_GE(animator->CurrentState().normalizedTime, 1);
    // Here a trigger leads to the state that bears its own name, and is used up by that.
    animator->SetTrigger("close");
    Run(0.05f);
    EXPECT_TRUE(animator->CurrentState().IsName("close"));
    EXPECT_FALSE(animator->GetBool("close"));
    // The state was given no tag, so the answer depends on whether it has ended: false now, true
    // after 0.3 s more.
    EXPECT_FALSE(animator->CurrentState().IsTag("closed"));
    // A bool is stored, but unlike a trigger it starts no state.
    animator->SetBool("isBusy", true);
    Run(0.3f);
    EXPECT_TRUE(animator->CurrentState().IsName("close"));
    EXPECT_TRUE(animator->GetBool("isBusy"));
    EXPECT_TRUE(animator->CurrentState().IsTag("closed")) << "who waits for a tag waits for the end";
    EXPECT_EQ(NameHash(""), 0);
    EXPECT_FALSE(animator->Play(0));
}

TEST_F(AnimationTest, ADisabledAnimatorForgetsItsStateUnlessToldOtherwise) {
    const auto animator = AddAnimator(c_door);
    for (const bool keeps : {false, true}) {
        animator->SetKeepsStateOnDisable(keeps);
        animator->Play("Open");
        object->SetActive(false);
        object->SetActive(true);
        // Without keeping, the animator is back in Closed, its first state.
        EXPECT_EQ(animator->CurrentState().IsName("Open"), keeps);
    }
    animator->SetWritesDefaultsOnDisable(true);
    // Closed has no curves, so 7 stands until Open moves x to 2. Disabling must restore the 7
    // found before and not a 0.
    object->GetTransform()->SetLocalPosition({7, 0, 0});
    animator->Play("Closed");
    animator->Play("Open", 0, 1);
    object->SetActive(false);
    EXPECT_EQ(object->GetTransform()->LocalPosition().x, 7);
}

TEST_F(AnimationTest, CurvesReachLooksAndFields) {
    const auto canvas = Canvas::Create("Canvas");
    const auto image = SceneObject::Create("Image", canvas->GetSceneObject())->AddComponent<Image>();
    const auto receiver = image->GetSceneObject()->AddComponent<Receiver>();
    // Targets are looked up from the object handed to the player. The curves touch a picture's
    // alpha, its place in the canvas, a field of the Receiver and the active switch; the one for
    // "Nobody" finds no target and must not keep the others from working.
    const auto clip = New<AnimationClip>(ReadJson<AnimationData>(R"({"curves": [
        {"target": "Image", "property": "alpha", "keys": [[0, 1], [1, 0]]},
        {"target": "Image", "property": "position.y", "keys": [[0, 0], [1, 40]]},
        {"target": "Image", "property": "duration", "keys": [[0, 1], [1, 3]]},
        {"target": "Image", "property": "active", "keys": [[0, 1]]},
        {"target": "Nobody", "property": "alpha", "keys": [[0, 1]]}]})"));
    ClipPlayer player(clip, canvas->GetSceneObject());
    player.Play();
    Run(0.5f);
    EXPECT_NEAR(player.Time(), 0.5f, 1e-5f);
    EXPECT_NEAR(image->Alpha(), 0.5f, 0.01f);
    EXPECT_NEAR(image->GetRectangle()->AnchoredPosition().y, 20, 0.1f);
    EXPECT_NEAR(receiver->Duration(), 2, 0.01f);
    // Nothing may be written after this, so alpha stays at one half although frames go on.
    player.Destroy();
    Run(0.5f);
    EXPECT_NEAR(image->Alpha(), 0.5f, 0.01f);
}

namespace {

// Gives no duration of its own, and the tracks make it last 1 s. Light keeps Lamp on from 0.5 s to
// 1 s and off before.
constexpr std::string_view c_show = R"({"tracks": [
    {"name": "Light", "kind": "Activation", "target": "Lamp", "start": 0.5, "end": 1},
    {"name": "Ships", "kind": "Group", "tracks": [
        {"name": "Small", "clip": {"curves": [{"property": "position.x", "keys": [[0, 0], [1, 10]]}]}},
        {"name": "Large", "clip": {"curves": [{"property": "position.y", "keys": [[0, 0], [1, 10]]}]}}]},
    {"name": "Signals", "kind": "Signal", "clip": {"signals": [{"time": 0, "method": "Say", "argument": "a"}, {"time": 0.9, "method": "Open"}]}}]})";

}  // namespace

TEST(AnimationClip, OfNegativeLengthLastsAsLongAsItsKeys) {
    // A negative length asks for the moment of the last key. Without keys that is 0, and TimeOf
    // has to cope with a clip of no length.
    const auto empty = New<AnimationClip>(AnimationData{.length = -1});
    EXPECT_EQ(empty->Length(), 0);
    EXPECT_EQ(empty->TimeOf(2), 0);
}

TEST_F(AnimationTest, ATimelinePlaysItsTracksAndStops) {
    const auto receiver = object->AddComponent<Receiver>();
    const auto lamp = SceneObject::Create("Lamp", object), ship = SceneObject::Create("Ship");
    const auto timeline = object->AddComponent<Timeline>();
    auto asset = New<TimelineAsset>(ReadJson<TimelineData>(c_show), "Show");
    int stopped = 0;
    timeline->Stopped().Subscribe([&](Timeline&) { ++stopped; });
    timeline->SetAsset(asset);
    // Small moves the ship instead of the object that carries the timeline.
    timeline->Bind("Small", ship);
    ASSERT_EQ(asset->RootTracks().size(), 3u);
    // The group counts among the three roots but puts out nothing itself; its two children count
    // instead, which makes four.
    EXPECT_EQ(asset->OutputTracks().size(), 4u);
    // Mutes Large, whose curve would otherwise raise y.
    asset->RootTracks()[1]->Children()[1]->SetMuted(true);

    timeline->Play();
    // Already off without a frame, since Play applies time 0 and Light starts at 0.5 s.
    EXPECT_FALSE(lamp->IsActiveSelf());
    Run(0.6f);
    EXPECT_EQ(receiver->heard, "a");
    EXPECT_TRUE(lamp->IsActiveSelf());
    EXPECT_NEAR(ship->GetTransform()->LocalPosition().x, 6, 0.01f);
    EXPECT_EQ(object->GetTransform()->LocalPosition().y, 0);
    EXPECT_EQ(timeline->State(), PlayState::Playing);
    Run(0.5f);
    // At the end the timeline pauses by itself, keeps its time at 1 and raises Stopped once.
    EXPECT_EQ(timeline->State(), PlayState::Paused);
    EXPECT_EQ(timeline->Time(), 1);
    EXPECT_EQ(receiver->heard, "ao");
    EXPECT_EQ(stopped, 1);
}

TEST_F(AnimationTest, ATimelineMayStandBesideWhatItMoves) {
    // The timeline sits on a child, and the lamp will be its sibling, so the target is found
    // outside the timeline's own branch.
    const auto timeline = SceneObject::Create("Opening", object)->AddComponent<Timeline>();
    timeline->SetAsset(New<TimelineAsset>(ReadJson<TimelineData>(
        R"({"tracks": [{"target": "Lamp", "clip": {"curves": [{"property": "scale", "keys": [[0, 3], [1, 3]]}]}}]})")));
    for (const char* time : {"first", "second"}) {
        // A new object under the old name in each round; Play has to look it up again, since the
        // lamp of the first round is destroyed.
        const auto lamp = SceneObject::Create("Lamp", object);
        timeline->Play();
        EXPECT_EQ(lamp->GetTransform()->LocalScale().x, 3) << "the " << time << " lamp";
        timeline->Stop();
        DestroyNow(lamp);
    }
}

TEST_F(AnimationTest, ASkippedTimelineStillSendsItsSignalsAndEnds) {
    const auto receiver = object->AddComponent<Receiver>();
    const auto timeline = object->AddComponent<Timeline>();
    timeline->SetAsset(New<TimelineAsset>(ReadJson<TimelineData>(c_show)));
    int stopped = 0;
    timeline->Stopped().Subscribe([&](Timeline&) { ++stopped; });
    timeline->Play();
    // The jump sends the signals it passes at once, but the end is noticed in the next frame.
    timeline->SetTime(timeline->Duration());
    EXPECT_EQ(receiver->heard, "ao");
    EXPECT_EQ(stopped, 0);
    Run(0.05f);
    EXPECT_EQ(stopped, 1);

    timeline->SetWrap(TimelineWrap::Loop);
    timeline->Play();
    Run(2.5f);
    // The "ao" from before, then 2.5 rounds: two full ones give "aoao", and the half one gives
    // "a", as Open comes at 0.9 s.
    EXPECT_EQ(receiver->heard, "aoaoaoa");
    EXPECT_NEAR(timeline->Time(), 0.5f, 0.06f);
    // Hold stays Playing at the end, so Stopped is not raised there.
    timeline->SetWrap(TimelineWrap::Hold);
    Run(2);
    EXPECT_EQ(timeline->State(), PlayState::Playing);
    DestroyNow(object);
    // Looping and holding added nothing to the count of 1; destroying the timeline while it plays
    // raises Stopped.
    EXPECT_EQ(stopped, 2) << "whoever waits for it goes on";
}

TEST_F(AnimationTest, SignalsOfATimelineComeInTheOrderOfTheirMoments) {
    const auto receiver = object->AddComponent<Receiver>();
    const auto timeline = object->AddComponent<Timeline>();
    // In the first track the later signal is listed first, and the second track starts at 0.1 s,
    // so its signal at 0.4 s comes at 0.5 s. The order over both tracks is therefore a, b, d.
    timeline->SetAsset(New<TimelineAsset>(ReadJson<TimelineData>(R"({"duration": 1, "tracks": [
        {"kind": "Signal", "clip": {"signals": [{"time": 1, "method": "Say", "argument": "d"}, {"time": 0.2, "method": "Say", "argument": "a"}]}},
        {"kind": "Signal", "start": 0.1, "clip": {"signals": [{"time": 0.4, "method": "Say", "argument": "b"}]}}]})")));
    int stopped = 0;
    timeline->Stopped().Subscribe([&](Timeline&) { ++stopped; });
    timeline->Play();
    timeline->SetTime(1);
    EXPECT_EQ(receiver->heard, "abd");

    // Whoever hears one may stop it, or begin anew at the very end.
    for (const auto wrap : {TimelineWrap::None, TimelineWrap::Loop}) {
        timeline->Stop();
        timeline->SetWrap(wrap);
        stopped = 0;
        receiver->answer = [&] { timeline->Stop(); };
        timeline->Play();
        timeline->SetTime(0.1f);
        // One frame passes all the signals and the end, and with Loop it would start over. The
        // first signal stops the timeline, so the rest of the frame must neither raise Stopped
        // again nor move the time from 0.
        FrameLoop::RunFrame(2);
        EXPECT_EQ(stopped, 1);
        EXPECT_EQ(timeline->Time(), 0);
    }
    timeline->SetWrap(TimelineWrap::None);
    receiver->heard.clear();
    receiver->answer = [&] {
        // Acts on "d" alone, which lies exactly at the end. The frame that got there must not end
        // the run that was just begun.
        if (receiver->heard != "abd") return;
        timeline->Stop();
        timeline->Play();
    };
    timeline->Play();
    Run(1);
    EXPECT_EQ(timeline->State(), PlayState::Playing);
    // Destroying a playing timeline raises Stopped, and the fixture ends the scene after this
    // function has returned, when stopped no longer exists.
    timeline->Stop();
}

TEST_F(AnimationTest, ATimelineWithoutAnAssetEndsAfterAMoment) {
    const auto timeline = object->AddComponent<Timeline>();
    timeline->Play();
    // Without an asset there is no duration, yet it does not end at once: it still plays after 0.1
    // s and is over by 0.4 s.
    Run(0.1f);
    EXPECT_EQ(timeline->State(), PlayState::Playing);
    Run(0.3f);
    EXPECT_EQ(timeline->State(), PlayState::Paused);
}

TEST_F(AnimationTest, ATriggerLetsAPlayedStateEndFirst) {
    const auto animator = object->AddComponent<Animator>();
    animator->Play("attack");
    for (int frame = 0; frame < 6; ++frame) {
        // Set anew in each frame, the trigger waits for the end of a state begun with Play and
        // does not cut it short.
        animator->SetTrigger("isWalkEnd");
        Run(0.05f);
        EXPECT_TRUE(animator->CurrentState().IsName("attack")) << frame;
    }
    EXPECT_GE(animator->CurrentState().normalizedTime, 1);
    Run(0.05f);
    EXPECT_TRUE(animator->CurrentState().IsName("isWalkEnd"));
    animator->SetTrigger("isWalk");
    Run(0.05f);
    // A state that was itself begun by a trigger gives way in the next frame.
    EXPECT_TRUE(animator->CurrentState().IsName("isWalk")) << "nothing waits for a state of another trigger";
}

TEST_F(AnimationTest, ALayoutFollowsItsAnimatedFields) {
    const auto canvas = Canvas::Create("Canvas");
    const auto panel = SceneObject::Create("Panel", canvas->GetSceneObject());
    const auto a = SceneObject::Create("A", panel), b = SceneObject::Create("B", panel);
    const auto layout = panel->AddComponent<HorizontalLayout>();
    // The layout places the children but leaves their sizes alone, so the distance between them
    // depends on the width of A and the spacing.
    layout->SetControl(false, false);
    const auto slider = a->AddComponent<Slider>();
    float told = 0;
    slider->Changed().Subscribe([&](float value) { told = value; });
    // Puts the animator's object beside Panel, so both targets are found next to it and not below
    // it.
    object->SetParent(canvas->GetSceneObject());
    AddAnimator(R"({"layers": [{"states": [{"name": "s", "clip": {"curves": [
        {"target": "Panel", "property": "spacing", "keys": [[0, 0], [1, 20]]},
        {"target": "Panel/A", "property": "value", "keys": [[0, 0], [0.5, 2]]}]}}]}]})");
    Run(1.1f);
    // 20 of the 120 are the animated spacing and the rest is the width of A. A layout that ran
    // just once at the start would have missed the change.
    EXPECT_EQ(b->GetTransform()->LocalPosition().x - a->GetTransform()->LocalPosition().x, 120);
    EXPECT_EQ(slider->Value(), 1) << "it stays within its range";
    // The last key asks for 2, but listeners hear the value after it was limited.
    EXPECT_EQ(told, 1);
}

TEST_F(AnimationTest, AStateThatPlaysAgainFindsWhatWasReplaced) {
    const auto animator = AddAnimator(R"({"layers": [{"states": [{"name": "rest"}, {"name": "move", "clip": {
        "curves": [{"target": "Part", "property": "position.x", "keys": [[0, 5], [1, 5]]}]}}]}]})");
    for (int i = 0; i < 3; ++i) {
        // A new object under the same name each round. The curve holds 5 throughout, so a state
        // that kept its old target would leave this one where it was.
        const auto part = SceneObject::Create("Part", object);
        animator->Play("move");
        EXPECT_EQ(part->GetTransform()->LocalPosition().x, 5);
        // Leaves the state before the part goes, so that the next round enters it again and looks
        // for its target.
        animator->Play("rest");
        DestroyNow(part);
    }
}

}  // namespace platform
