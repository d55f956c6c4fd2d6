/*
 * Follows single effect controllers from setup through play and stop to their end, frame by frame.
 * The fixture builds a controller on a scene object and lets its destroy and stop notices write
 * into one string, so that a comparison proves their order and that each came once. Time is moved
 * on with explicit frame steps, which the tests choose around the one-second particle durations.
 * The last test does the same for looping and cancelled sounds.
 */
#include "ui/effects/EffectObject.h"

#include <gtest/gtest.h>

#include "platform/animation/Animator.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/EngineScene.h"
#include "tests/support/ErrorWatch.h"
#include "tests/support/Frames.h"

namespace game::ui {
namespace {

class EffectStage : public testing::Test {
protected:
    // Ends the scene while the members still exist. The callbacks made in Make hold this fixture
    // and append to told, so objects that go away here can still report.
    ~EffectStage() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    // Subscribes before Setup so that no destroy notice is missed. The result of Setup is kept in
    // isSetUp, because the controller is returned even when there was nothing to play.
    Ptr<EffectController> Make(const Ptr<SceneObject>& object) {
        const auto effect = object->AddComponent<EffectController>();
        effect->OnDestroyEvent().Subscribe([this] { told += "gone "; });
        isSetUp = effect->Setup(
            "1", false, [this](const std::string& id) { told += "stopped " + id; }, nullptr, nullptr);
        return effect;
    }
    Ptr<EffectController> MakeParticles() {
        const auto object = SceneObject::Create("Sparks");
        object->AddComponent<ParticleSystem>();  // a second of particles that live a second
        return Make(object);
    }

    ::test::ErrorWatch errors;
    bool isSetUp = false;
    std::string told;
};

TEST_F(EffectStage, AnEffectLivesUntilItsLastParticle) {
    const auto effect = MakeParticles();
    EXPECT_TRUE(isSetUp);
    EXPECT_FALSE(effect->Node()->IsActiveSelf());
    // Five seconds go by without a play; the effect must not count this time or remove itself.
    FrameLoop::RunFrames(100, 0.05f);
    ASSERT_TRUE(effect) << "it waits for its play";
    effect->Play();
    // Ten frames of 0.05 are half a second of the one-second emission, hence a rate of 0.5, with
    // about one frame of tolerance. Forty more make 2.5 seconds in total, past the 2 seconds at
    // which the last particle can die.
    FrameLoop::RunFrames(10, 0.05f);
    EXPECT_TRUE(effect->IsPlaying());
    EXPECT_NEAR(effect->ElapsedTimeRate(), 0.5f, 0.06f);
    FrameLoop::RunFrames(40, 0.05f);
    EXPECT_FALSE(effect);
    EXPECT_EQ(told, "gone stopped 1");
}

TEST_F(EffectStage, StoppedParticlesFadeOut) {
    const auto effect = MakeParticles();
    effect->Play();
    FrameLoop::RunFrames(10, 0.05f);
    // A gentle stop ends emission, but living particles finish. After 0.2 seconds some remain;
    // after 1.2 seconds none can, since each lives one second.
    effect->Stop();
    FrameLoop::RunFrames(4, 0.05f);
    ASSERT_TRUE(effect);
    FrameLoop::RunFrames(20, 0.05f);
    EXPECT_FALSE(effect);

    const auto another = MakeParticles();
    another->Play();
    another->Stop(true);
    // The second stop comes before the next frame and must not repeat the notices.
    another->Stop(true);
    FrameLoop::RunFrames(1);
    EXPECT_FALSE(another);
    EXPECT_EQ(told, "gone stopped 1gone stopped 1");
}

TEST_F(EffectStage, OneBelowAHiddenObjectBeginsWhenItIsShown) {
    const auto parent = SceneObject::Create("Parent");
    const auto effect = MakeParticles();
    effect->SetParent(parent);
    parent->SetActive(false);
    // The play is remembered while the parent is hidden. The five seconds that follow do not use
    // it up, and it starts once the parent is shown.
    effect->Play();
    FrameLoop::RunFrames(100, 0.05f);
    ASSERT_TRUE(effect);
    EXPECT_FALSE(effect->IsPlaying());
    parent->SetActive(true);
    FrameLoop::RunFrames(2, 0.05f);
    EXPECT_TRUE(effect->IsPlaying());
}

TEST_F(EffectStage, SpeedsMultiply) {
    const auto effect = MakeParticles();
    const auto speed = [&] { return effect->MainParticle()->SimulationSpeed(); };
    effect->SetSpeed(EffectSpeedType::Layer, 0.5f);
    EXPECT_EQ(speed(), 0.5f);
    effect->SetSpeed(EffectSpeedType::Master, 3);
    effect->SetSpeed(2);
    // The factors combine as 0.5 * 3 * 2 = 3. A speed type outside the known ones changes nothing.
    EXPECT_EQ(speed(), 3);
    effect->SetSpeed(static_cast<EffectSpeedType>(7), 9);
    EXPECT_EQ(speed(), 3);
}

TEST_F(EffectStage, AnAnimationLastsUntilItIsStopped) {
    const auto object = SceneObject::Create("Frame");
    object->AddComponent<Animator>();
    const auto effect = Make(object);
    effect->Play();
    // An animation has no end of its own here, so five seconds do not finish it. A gentle stop is
    // enough, as there are no particles to wait for.
    FrameLoop::RunFrames(100, 0.05f);
    ASSERT_TRUE(effect);
    EXPECT_TRUE(effect->IsPlaying());
    effect->Stop();
    FrameLoop::RunFrames(2, 0.05f);
    EXPECT_FALSE(effect);

    // An object with neither particles nor animator gives the controller nothing to play, and
    // Setup says so.
    Make(SceneObject::Create("Empty"));
    EXPECT_FALSE(isSetUp);
}

// Sounds whose end is written down.
class WrittenSounds final : public Object, public Implements<ISystemSePlayer> {
public:
    // Holds a reference to the log, so the string must outlive the sounds.
    class Sound final : public IPlaybackSeHandler {
    public:
        Sound(std::string& told, std::string name) : _told(told), _name(std::move(name)) {}
        void LoopReplay() override {}
        void EndLoop() override { _told += _name + " ends "; }
        void Dispose() override { _told += _name + " cut "; }

    private:
        std::string& _told;
        std::string _name;
    };
    explicit WrittenSounds(std::string& told) : _told(told) { ServiceLocator<ISystemSePlayer>::Bind(this); }
    ~WrittenSounds() override { ServiceLocator<ISystemSePlayer>::Unbind(this); }
    // The request is logged before the wait and the handle arrives two frames later, which leaves
    // room to cancel in between.
    Task<PlaybackSeHandlerRef> PlaySe(std::string cueName, SystemSePlayOption option) override {
        _told += cueName + (option.OverrideLoop ? " loops " : " plays ");
        co_await wait::Frames(2);
        co_return std::make_shared<Sound>(_told, cueName);
    }
    void SetSeVolume(float) override {}
    void StopSe() override {}

private:
    std::string& _told;
};

TEST_F(EffectStage, SoundsEndWithTheirEffect) {
    const auto player = New<WrittenSounds>(told);
    const auto sounds = SceneObject::Create("Fire")->AddComponent<EffectSeController>();
    CancellationTokenSource late;
    sounds->PlaySe({"burn", true});
    sounds->PlaySe({"crack"}, late.Token());
    // The token is cancelled while the handle is still under way. The sound therefore starts, and
    // is cut as soon as its handle arrives.
    late.Cancel();
    FrameLoop::RunFrames(3);
    EXPECT_EQ(std::exchange(told, {}), "burn loops crack plays crack cut ");
    // Destroying the object ends the loop first and then disposes of the sound. The exchange above
    // emptied the log, so only these two entries are in it.
    DestroyNow(sounds->GetSceneObject());
    EXPECT_EQ(told, "burn ends burn cut ");
}

}  // namespace
}  // namespace game::ui
