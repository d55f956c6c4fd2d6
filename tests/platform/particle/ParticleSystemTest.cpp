/*
 * Runs particle systems in frames of fixed length and checks how many particles live, how they
 * move and when the system reports its end. SetUp puts a system and a Listener on one object; a
 * test configures the system, calls Play and advances time through FrameLoop. Results are read
 * from the system or from what the Listener has noted. The scene and the frame loop are shared, so
 * TearDown ends both.
 */
#include "platform/particle/ParticleSystem.h"

#include <gtest/gtest.h>

#include <array>

#include "platform/object/Implements.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"

namespace platform {
namespace {

class Listener final : public Component, public Implements<IParticleListener> {
public:
    int stops = 0;
    std::string collisions;
    void OnParticleSystemStopped() override { ++stops; }
    void OnParticleCollided(const Ptr<SceneObject>& other) override { collisions += other->Name() + " "; }
};

class Particles : public testing::Test {
protected:
    void SetUp() override {
        _object = SceneObject::Create("effect");
        _system = _object->AddComponent<ParticleSystem>();
        _listener = _object->AddComponent<Listener>();
    }
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }
    // Fields that only templates set.
    template <class T>
    static void Set(ParticleSystem& system, std::string_view name, const T& value) {
        for (auto* member = system.FirstMember(); member; member = member->Next()) {
            auto* field = static_cast<SerializedField*>(member);
            // The value is written through a cast pointer, so T has to be exactly the field's
            // type, hence 0.0f for a rate. A name that isn't found changes nothing.
            if (field->Name() == name) *static_cast<T*>(field->Value()) = value;
        }
    }

    Ptr<SceneObject> _object;
    Ptr<ParticleSystem> _system;
    Ptr<Listener> _listener;
};

TEST_F(Particles, LiveTheirTimeAndThenTheSystemStops) {
    EXPECT_FALSE(_system->IsAlive());
    // Three are born at 0 and two at 0.5, each living for 1. At 0.6 all five exist, at 1.2 the
    // last two, and at 1.7 none, by when the stop has been told.
    _system->SetBursts({{0, 3}, {0.5f, 2}});
    Set(*_system, "rate", 0.0f);
    Set(*_system, "startSpeed", Vector2{2, 2});
    _system->Play();
    FrameLoop::RunFrame(0.1f);
    ASSERT_EQ(_system->Particles().size(), 3u);
    const auto first = _system->Particles()[0];
    EXPECT_NEAR(first.remainingLifetime, 0.9f, 1e-5f);
    EXPECT_NEAR(first.velocity.Magnitude(), 2, 1e-4f);
    EXPECT_NE(first.randomSeed, _system->Particles()[1].randomSeed);
    FrameLoop::RunFrames(5, 0.1f);
    EXPECT_EQ(_system->Particles().size(), 5u);
    EXPECT_EQ(_system->Particles()[0].randomSeed, first.randomSeed);
    // Five frames of 0.1 at speed 2 make a distance of 1.
    EXPECT_NEAR(Vector3::Distance(_system->Particles()[0].position, first.position), 1, 1e-3f);
    EXPECT_NEAR(_system->GetTime(), 0.6f, 1e-5f);

    std::array<Particle, 4> some;
    EXPECT_EQ(_system->GetParticles(some), 4);
    FrameLoop::RunFrames(6, 0.1f);
    EXPECT_EQ(_system->Particles().size(), 2u);
    EXPECT_TRUE(_system->IsPlaying()) << "until the last one is gone";
    EXPECT_EQ(_listener->stops, 0);
    FrameLoop::RunFrames(5, 0.1f);
    EXPECT_FALSE(_system->IsPlaying());
    EXPECT_EQ(_listener->stops, 1);
}

TEST_F(Particles, TheRateDoesNotDependOnTheFrames) {
    Set(*_system, "looping", true);
    Set(*_system, "duration", 0.3f);
    Set(*_system, "startLifetime", Vector2{10, 10});
    // Both runs last 2 seconds and give about 20 particles. Frames of 0.25 don't fit into the
    // cycle of 0.3, so cycles end in the middle of frames.
    for (const auto& [frames, delta] : {std::pair(40, 0.05f), std::pair(8, 0.25f)}) {
        _system->Stop(true, ParticleSystem::StopMode::Clear);
        _system->Play();
        FrameLoop::RunFrames(frames, delta);
        EXPECT_NEAR(static_cast<double>(_system->Particles().size()), 20, 1);
    }
    _system->SetMaxParticles(25);
    // Three more seconds at the same rate would add 30; the limit holds them at 25.
    FrameLoop::RunFrames(10, 0.3f);
    EXPECT_EQ(_system->Particles().size(), 25u);
}

TEST_F(Particles, ThoseThatEndMakeRoomForTheNextBurst) {
    Set(*_system, "looping", true);
    Set(*_system, "rate", 0.0f);
    _system->SetBursts({{0, 5}});
    _system->SetMaxParticles(5);
    _system->Play();
    for (int frame = 0; frame < 30; ++frame) {
        // When a cycle starts anew, the old five have to go before the burst looks for free
        // places, or the number would drop.
        FrameLoop::RunFrame(0.15f);
        EXPECT_EQ(_system->Particles().size(), 5u) << frame;
    }
}

TEST_F(Particles, AStopLetsThemLiveUnlessTheyAreCleared) {
    Set(*_system, "looping", true);
    const auto child = SceneObject::Create("child", _object)->AddComponent<ParticleSystem>();
    Set(*child, "looping", true);
    _system->Play();
    FrameLoop::RunFrames(5, 0.1f);
    EXPECT_TRUE(child->IsPlaying());
    const auto count = _system->Particles().size();
    _system->Stop();
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(_system->Particles().size(), count);
    EXPECT_TRUE(_system->IsPlaying());
    _system->Pause();
    // Three seconds would outlast the particles, so an unchanged count shows that a pause also
    // halts their ageing.
    FrameLoop::RunFrames(30, 0.1f);
    EXPECT_TRUE(_system->IsPaused());
    EXPECT_EQ(_system->Particles().size(), count);
    // After a pause, Play goes on with the stop that was under way: nothing new is emitted and the
    // rest die out.
    _system->Play();
    FrameLoop::RunFrames(15, 0.1f);
    EXPECT_FALSE(_system->IsAlive());

    _system->Play();
    FrameLoop::RunFrames(5, 0.1f);
    _system->Stop(false, ParticleSystem::StopMode::Clear);
    EXPECT_FALSE(_system->IsPlaying());
    EXPECT_TRUE(_system->IsAlive()) << "the child still plays";
    // One stop was told when the particles had died out, the other on Clear, although the child
    // still plays.
    EXPECT_EQ(_listener->stops, 2);
}

TEST_F(Particles, AnInactiveSystemDoesNotPlay) {
    _object->SetActive(false);
    _system->Play();
    EXPECT_FALSE(_system->IsAlive());
    Set(*_system, "playOnStart", true);
    _object->SetActive(true);
    EXPECT_TRUE(_system->IsPlaying());
}

TEST_F(Particles, TellWhatTheyHit) {
    const auto wall = SceneObject::Create("wall");
    wall->GetTransform()->SetPosition({0, 0, 5});
    const auto box = wall->AddComponent<BoxCollider>();
    box->SetSize({20, 20, 1});
    wall->SetLayer(7);
    _system->SetBursts({{0, 2}});
    Set(*_system, "rate", 0.0f);
    Set(*_system, "startSpeed", Vector2{10, 10});
    Set(*_system, "shapeAngle", 0.0f);
    Set(*_system, "collisionMask", 128);
    _system->Play();
    // At speed 10 they are at 3 after 0.3 seconds and meet the wall's face, 5 - 0.5 = 4.5, within
    // the next three frames. Mask 128 is the bit of layer 7.
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_EQ(_listener->collisions, "");
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_EQ(_listener->collisions, "wall wall ");
    // At 0.6 seconds their lifetime of 1 isn't over, so it is the hit that ended them.
    EXPECT_TRUE(_system->Particles().empty());
}

}  // namespace
}  // namespace platform
