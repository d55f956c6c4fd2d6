/*
 * Steps the physics by hand and checks what bodies do: which contact messages reach listeners, how
 * boxes settle, whether fast bodies stop at a thin floor, and when frames move anything at all.
 * Listeners append their messages to one shared string, and the fixture's Step runs a single
 * simulation step, then returns that string and empties it. An expectation on Step therefore
 * covers what was told since the Step before. The fixture switches automatic simulation off before
 * each test and on again afterwards, so time passes only where a test asks for it.
 */
#include <gtest/gtest.h>

#include "platform/object/Implements.h"
#include "platform/physics/Passing.h"
#include "platform/physics/RigidBody.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"

namespace platform {
namespace {

// One string for all listeners, so its text also shows the order in which messages reached
// different objects.
std::string s_heard;

class Ear final : public Component, public Implements<IContactListener> {
public:
    void OnContactBegan(const Ptr<Collider>& other) override { Hear("hits", other); }
    void OnContactEnded(const Ptr<Collider>& other) override { Hear("leaves", other); }
    void OnTriggerEntered(const Ptr<Collider>& other) override { Hear("enters", other); }
    void OnTriggerLeft(const Ptr<Collider>& other) override { Hear("exits", other); }

private:
    // Gives listener, verb and partner, as in "ship hits rock; ". The separator is kept at the end
    // so that several messages join into one comparable text.
    void Hear(const std::string& what, const Ptr<Collider>& other) {
        s_heard += Name() + " " + what + " " + other->Name() + "; ";
    }
};

class Bodies : public testing::Test {
protected:
    void SetUp() override { Physics::SetAutoSimulating(false); }
    // The scene ends before automatic simulation returns, so no body of this test is left for
    // later frames to move.
    void TearDown() override {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        Physics::SetAutoSimulating(true);
    }
    static Ptr<SceneObject> Place(const std::string& name, const Vector3& position) {
        auto object = SceneObject::Create(name);
        object->GetTransform()->SetPosition(position);
        return object;
    }
    // std::exchange hands the text out and leaves an empty string behind; without that, a message
    // would show up again in the next expectation.
    static std::string Step() {
        Physics::Simulate(0.02f);
        return std::exchange(s_heard, {});
    }
};

TEST_F(Bodies, TellWhenContactsBeginAndEnd) {
    const auto ship = Place("ship", {0, 0, 0});
    ship->AddComponent<CapsuleCollider>();
    ship->AddComponent<RigidBody>()->SetKinematic(true);
    ship->AddComponent<Ear>();
    const auto rock = Place("rock", {5, 0, 0});
    rock->AddComponent<SphereCollider>();
    const auto area = Place("area", {10, 0, 0});
    area->AddComponent<BoxCollider>()->SetTrigger(true);
    area->AddComponent<Ear>();
    // Overlaps the rock, which reaches from 4.5 to 5.5 while this box begins at 5. Neither has a
    // body, so the pair must stay silent.
    const auto other = Place("other", {5.5f, 0, 0});
    other->AddComponent<BoxCollider>();

    EXPECT_EQ(Step(), "");
    // The capsule's radius of 0.5 brings it to 4.7: past the rock's near side at 4.5, short of the
    // other box at 5.
    ship->GetTransform()->SetPosition({4.2f, 0, 0});
    EXPECT_EQ(Step(), "ship hits rock; ") << "the two fixed ones never meet";
    EXPECT_EQ(Step(), "");
    ship->GetTransform()->SetPosition({9.8f, 0, 0});
    // Endings are told before beginnings within one step. The trigger pair is told twice because
    // both sides carry an Ear; the rock has none, so only the ship reports it.
    EXPECT_EQ(Step(), "ship leaves rock; ship enters area; area enters ship; ");
    ship->GetTransform()->SetPosition({0, 0, 0});
    EXPECT_EQ(Step(), "ship exits area; area exits ship; ");

    ship->GetTransform()->SetPosition({4.2f, 0, 0});
    // Makes contact with the rock again; the returned text is dropped so that the next Step shows
    // only what the destruction causes.
    Step();
    DestroyNow(rock);
    EXPECT_EQ(Step(), "") << "what is gone doesn't leave";
    // The collider stays. Moving it into the area then shows that it is the body that makes a pair
    // worth telling.
    DestroyNow(ship->GetComponent<RigidBody>());
    ship->GetTransform()->SetPosition({9.8f, 0, 0});
    EXPECT_EQ(Step(), "") << "nothing is told without a body";
}

TEST_F(Bodies, PassThroughLayersThatDontConcernThem) {
    // The mask names the layers that Character passes through, here Ground alone.
    Physics::SetPassing(Layers::Character, Layers::MaskOf(Layers::Ground));
    const auto walker = Place("walker", {0, 0, 0});
    walker->SetLayer(Layers::Character);
    walker->AddComponent<CapsuleCollider>();
    walker->AddComponent<RigidBody>()->SetKinematic(true);
    walker->AddComponent<Ear>();
    for (const int layer : {Layers::Ground, Layers::Placement}) {
        const auto thing = Place(std::string(Layers::NameOf(layer)), {0, 0, 0});
        thing->SetLayer(layer);
        thing->AddComponent<BoxCollider>();
    }
    EXPECT_EQ(Step(), "walker hits Placement; ");
    // The walker has overlapped the Ground box all along, so lifting the exception makes that
    // contact begin now. The one with Placement merely goes on and is not told again.
    Physics::SetPassing(Layers::Character, 0);
    EXPECT_EQ(Step(), "walker hits Ground; ");
}

TEST_F(Bodies, FallAndComeToRestTheSameWayEachTime) {
    // Builds, runs and ends a complete scene, so the second call starts from the same empty state
    // as the first and the results can be compared piece by piece.
    const auto fall = [] {
        const auto ground = SceneObject::Create("ground");
        const auto surface = ground->AddComponent<MeshCollider>();
        surface->SetMesh(New<Mesh>("ground",
                                   std::vector<Vector3>{{-9, 0, -9}, {-9, 0, 9}, {9, 0, -9}, {9, 0, 9}},
                                   std::vector<int32_t>{0, 1, 2, 2, 1, 3}));
        std::vector<Ptr<SceneObject>> pieces;
        for (int i = 0; i < 5; ++i) {
            // Pieces start 1.1 apart in height but are only 0.5 tall, so they begin clear of each
            // other. The sideways shift of 0.3 is less than their width, so they can land on one
            // another.
            const auto piece = Place("piece", {0.3f * i, 1 + 1.1f * i, 0});
            piece->GetTransform()->SetEulerAngles({10.0f * i, 0, 20});
            const auto box = piece->AddComponent<BoxCollider>();
            // Puts the box off the object's origin. The places gathered below use the same offset,
            // so they give the middle of the box and not the origin.
            box->SetCenter({0, 0.25f, 0});
            box->SetSize({0.5f, 0.5f, 0.5f});
            piece->AddComponent<RigidBody>()->AddImpulse({1, 2, 0});
            pieces.push_back(piece);
        }
        // 400 steps of 0.02 are 8 seconds, after which the pieces must be nearly still.
        for (int i = 0; i < 400; ++i) Physics::Simulate(0.02f);
        std::vector<Vector3> places;
        for (const auto& piece : pieces) {
            places.push_back(piece->GetTransform()->TransformPoint({0, 0.25f, 0}));
            EXPECT_LT(piece->GetComponent<RigidBody>()->Velocity().Magnitude(), 0.2f);
        }
        EngineScene::EndAll();
        return places;
    };
    const auto first = fall(), second = fall();
    for (size_t i = 0; i < first.size(); ++i) {
        EXPECT_TRUE(first[i].Equals(second[i])) << i;
        // A box lying flat has its middle at 0.25, so 0.2 allows a little sinking. The upper limit
        // of 3 shows that the last piece, placed at 5.4, has come down.
        EXPECT_GT(first[i].y, 0.2f) << i;
        EXPECT_LT(first[i].y, 3) << i;
        EXPECT_GT(first[i].x, 0.3f * i) << "the impulse moved it";
    }
}

TEST_F(Bodies, DoNotFallThroughAThinFloor) {
    const std::vector<Vector3> corners{{-9, 0, -9}, {-9, 0, 9}, {9, 0, -9}, {9, 0, 9}};
    SceneObject::Create("ground")->AddComponent<MeshCollider>()->SetMesh(
        New<Mesh>("ground", corners, std::vector<int32_t>{0, 1, 2, 2, 1, 3}));
    const auto box = Place("box", {-4, 5, 0}), ball = Place("ball", {0, 5, 0}),
               stone = Place("stone", {4, 5, 0});
    box->AddComponent<BoxCollider>();
    ball->AddComponent<SphereCollider>();
    const auto hull = stone->AddComponent<MeshCollider>();
    // The index list names one triangle only; as a convex shape the stone is the hull of its four
    // points.
    hull->SetConvex(true);
    hull->SetMesh(New<Mesh>("stone",
                            std::vector<Vector3>{{0, 0.4f, 0}, {0.3f, 0, 0.3f}, {-0.4f, 0, 0}, {0, 0, -0.4f}},
                            std::vector<int32_t>{0, 1, 2}));
    // With a mass of 1 this is 60 units a second, or 1.2 in a step of 0.02. That is more than any
    // of the three is tall, so checking only the end positions of a step could miss the floor.
    for (const auto& object : {box, ball, stone}) object->AddComponent<RigidBody>()->AddImpulse({1, -60, 0});
    for (int i = 0; i < 200; ++i) Physics::Simulate(0.02f);
    for (const auto& object : {box, ball, stone}) {
        // The stone's origin lies in its base, so it may rest near 0, while box and ball rest near
        // 0.5. The limits leave room for both.
        EXPECT_GT(object->GetTransform()->Position().y, -0.1f) << object->Name();
        EXPECT_LT(object->GetTransform()->Position().y, 1) << object->Name();
    }
}

TEST_F(Bodies, AKinematicOneStaysWhereItIsPut) {
    const auto piece = Place("piece", {0, 5, 0});
    piece->AddComponent<BoxCollider>();
    const auto body = piece->AddComponent<RigidBody>();
    Physics::Simulate(0.1f);
    const float height = piece->GetTransform()->Position().y;
    EXPECT_LT(height, 5);
    body->SetKinematic(true);
    // Neither this impulse nor the speed gained while falling may move the body now, hence the
    // exact comparison below.
    body->AddImpulse({0, 100, 0});
    Physics::Simulate(0.1f);
    EXPECT_EQ(piece->GetTransform()->Position().y, height);
}

TEST_F(Bodies, FollowTheFrameLoopOnlyWhenAutomatic) {
    const auto piece = Place("piece", {0, 5, 0});
    piece->AddComponent<BoxCollider>();
    piece->AddComponent<RigidBody>();
    FrameLoop::RunFrames(5);
    // Exactly 5, not nearly: frames alone must not simulate while the fixture has automatic
    // stepping switched off.
    EXPECT_EQ(piece->GetTransform()->Position().y, 5);
    Physics::SetAutoSimulating(true);
    FrameLoop::RunFrames(5);
    EXPECT_LT(piece->GetTransform()->Position().y, 5);
}

}  // namespace
}  // namespace platform
