/*
 * Checks the navigation components on scene objects: which colliders and renderers become sources
 * for a mesh, how obstacles cut holes, and how agents and links go along with their objects. Make
 * places an object and adds the component; the next step of the fixture usually lets navigation
 * notice a change. A long random run at the end mixes agents, obstacles and a link to see that
 * agents stay on the mesh.
 */
#include "platform/navigation/NavMeshAgent.h"

#include <random>

#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshCollector.h"
#include "platform/navigation/NavMeshLink.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/navigation/NavMeshSurface.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/scene/Transform.h"
#include "platform/template/Template.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace platform::test {
namespace {

using NavMeshScene = NavMeshFixture;

// The position is set before the component is added, so the component finds its object in place
// from the start.
template <class T>
Ptr<T> Make(const char* name, const Vector3& position, Ptr<SceneObject> parent = nullptr) {
    const auto object = SceneObject::Create(name, parent);
    object->GetTransform()->SetPosition(position);
    return object->AddComponent<T>();
}

// Ground, pillar, ball and slab are the four that count. The pillar is a child of the ground and
// therefore comes right after it, ahead of the ball.
TEST_F(NavMeshScene, CollectsSolidCollidersOfTheLayersInTheOrderOfTheTree) {
    const auto root = SceneObject::Create("root");
    root->GetTransform()->SetLocalScale({2, 1, 1});
    const auto ground = Make<BoxCollider>("ground", {0, -0.5f, 0}, root);
    ground->SetSize({10, 1, 20});
    const auto pillar = Make<CapsuleCollider>("pillar", {0, 1, 0}, ground->GetSceneObject());
    pillar->SetHeight(4);
    const auto ball = Make<SphereCollider>("ball", {5, 0, 5}, root);
    const auto slab = Make<MeshCollider>("slab", {-6, 0.2f, -6}, root);
    slab->SetMesh(New<Mesh>("slab", std::vector<Vector3>{{-1, 0, -2}, {-1, 0, 2}, {1, 0, 2}, {1, 0, -2}},
                            std::vector<int32_t>{0, 1, 2, 0, 2, 3}));
    // From here on, five colliders that must be left out: a trigger, a disabled one, one on an
    // inactive object, one on another layer and one that is ignored by request.
    Make<BoxCollider>("trigger", {}, root)->SetTrigger(true);
    Make<BoxCollider>("off", {}, root)->SetEnabled(false);
    Make<BoxCollider>("inactive", {}, root)->GetSceneObject()->SetActive(false);
    Make<BoxCollider>("elsewhere", {}, root)->GetSceneObject()->SetLayer(Layers::Ground);
    Make<BoxCollider>("ignored", {}, root);

    // The 3 is the area of whatever has no entry in the list. The ground's entry sets area 0, and
    // this also holds for the pillar below it in the tree, while the ball gets 3.
    const auto sources =
        CollectNavMeshSources(*root, Layers::MaskOf(Layers::Default), 3,
                              {{ground->GetSceneObject(), false, 0}, {root->Find("ignored"), true, {}}});
    ASSERT_EQ(sources.size(), 4u);
    const Ptr<Component> expected[] = {ground, pillar, ball, slab};
    for (size_t i = 0; i < 4; ++i) EXPECT_EQ(sources[i].component, expected[i]);
    EXPECT_EQ(sources[1].area, 0);
    EXPECT_EQ(sources[2].area, 3);

    Build(sources);
    // The result is a mask, not an area number: area 0 gives 1, area 3 gives 1 << 3 = 8, and 0
    // means that there is no mesh within 0.4.
    const auto areaAt = [](const Vector3& point) {
        const auto hit = NavMesh::SamplePosition(point, 0.4f, {});
        return hit ? hit->areaMask : 0;
    };
    EXPECT_EQ(areaAt({8, 0, 0}), 1);     // the scaled ground
    EXPECT_EQ(areaAt({0.9f, 0, 0}), 0);  // the pillar
    EXPECT_EQ(areaAt({5, 0, 5}), 0);
    EXPECT_EQ(areaAt({-6, 0.2f, -6}), 8);
}

TEST_F(NavMeshScene, CollectsWhatIsDrawnWhenAskedTo) {
    const auto root = SceneObject::Create("root");
    const auto drawn = Make<Renderer>("drawn", {0, 0, 0}, root);
    const auto mesh = New<Mesh>("slab", std::vector<Vector3>{{-5, 0, -5}, {-5, 0, 5}, {5, 0, 5}, {5, 0, -5}},
                                std::vector<int32_t>{0, 1, 2, 0, 2, 3});
    drawn->GetSceneObject()->AddComponent<MeshHolder>()->SetMesh(mesh);
    Make<BoxCollider>("collider", {20, 0, 0}, root)->SetSize({10, 1, 10});
    // Has nothing to draw and must not become a source.
    Make<Renderer>("without mesh", {40, 0, 0}, root);
    const auto sources = CollectNavMeshSources(*root, Layers::All, 4, {}, NavMeshGeometry::RenderMeshes);
    ASSERT_EQ(sources.size(), 1u);
    EXPECT_EQ(sources[0].component, drawn);
    Build(sources);
    // Area 4 as a mask: 1 << 4.
    EXPECT_EQ(NavMesh::SamplePosition({0, 0, 0}, 1, {})->areaMask, 16);
    drawn->SetEnabled(false);
    EXPECT_TRUE(CollectNavMeshSources(*root, Layers::All, 4, {}, NavMeshGeometry::RenderMeshes).empty());
}

TEST_F(NavMeshScene, ObstaclesCutTheirPlaceOutOfTheMeshWhileTheyCarve) {
    // The ground is 4 long and the obstacle 6, so its hole cuts the ground in two from edge to
    // edge.
    Build({Floor(20, 4)});
    const auto isOpen = [&] { return PathTo({-8, 0, 0}, {8, 0, 0}).status == NavMeshPathStatus::Complete; };
    const auto obstacle = Make<NavMeshObstacle>("obstacle", {0, 1, 0});
    obstacle->SetShape(NavMeshObstacleShape::Box);
    obstacle->SetSize({1, 2, 6});
    Step(1);
    // Without carving an obstacle leaves the mesh and its paths alone.
    EXPECT_TRUE(isOpen());
    obstacle->SetCarving(true);
    Step(1);
    EXPECT_FALSE(isOpen());
    EXPECT_FALSE(NavMesh::SamplePosition({0, 0, 0}, 0.4f, {}));
    // The box reaches to x = -0.5. The hole is larger than that, because the mesh keeps room for
    // the walker's body.
    EXPECT_NEAR(NavMesh::FindClosestEdge({-2, 0, 0}, {})->position.x, -0.9f, 0.2f);

    // A rebuilt mesh has the hole as well, and a moved obstacle takes it along once it rests.
    NavMeshBuilder::Update(*data, settings, {Floor(22, 4)}, c_everywhere);
    // Asked without a step in between: the update itself has to cut the hole again.
    EXPECT_FALSE(isOpen());
    // The box now covers z = 1 to 7, so the ground stays passable below z = 1. Right after the
    // move the old hole is closed; the new one follows during the second of rest.
    obstacle->GetTransform()->SetPosition({0, 1, 4});
    Step(1);
    EXPECT_TRUE(isOpen());
    Step(60);
    EXPECT_FALSE(NavMesh::SamplePosition({0, 0, 1.3f}, 0.3f, {}));
    obstacle->SetCarvingWhileMoving(true);
    obstacle->GetTransform()->SetPosition({4, 1, 0});
    Step(1);
    // With carving while moving, a single step is enough to cut the new hole and close the old
    // one.
    EXPECT_FALSE(NavMesh::SamplePosition({4, 0, 0}, 0.4f, {}));
    EXPECT_TRUE(NavMesh::SamplePosition({0, 0, 1.2f}, 0.3f, {}));

    // While nothing moves, the mesh must not be changed again in every step.
    const auto version = data->Version();
    Step(5);
    EXPECT_EQ(data->Version(), version);
    DestroyNow(obstacle);
    Step(1);
    EXPECT_TRUE(isOpen());
}

TEST_F(NavMeshScene, AgentsStepAsideForObstaclesThatDoNotCarve) {
    Build({Floor(20, 20)});
    // A little off the agent's line, so that one side is the shorter way round.
    const auto obstacle = Make<NavMeshObstacle>("obstacle", {0, 1, 0.1f});
    const auto agent = Make<NavMeshAgent>("agent", {-6, 0, 0});
    ASSERT_TRUE(agent->SetDestination({6, 0, 0}));
    float nearest = 100;
    for (int i = 0; i < 400; ++i) {
        Step(1);
        // Measured in the plane, as the center of the obstacle lies higher than the agent.
        nearest = std::min(nearest,
                           (agent->NextPosition() - obstacle->GetTransform()->Position()).XZ().Magnitude());
    }
    EXPECT_GT(nearest, 0.8f);
    EXPECT_NEAR(agent->NextPosition().x, 6, 0.1f);
}

TEST_F(NavMeshScene, AgentsPassBelowAndAboveObstacles) {
    Build({Floor(20, 20)});
    // Far enough below or above that the agent must not leave its line at all.
    for (const float height : {-4.0f, 4.0f}) {
        Make<NavMeshObstacle>("obstacle", {0, height, 0.1f});
        const auto agent = Make<NavMeshAgent>("agent", {-6, 0, 0});
        ASSERT_TRUE(agent->SetDestination({6, 0, 0}));
        for (int i = 0; i < 200; ++i) {
            Step(1);
            EXPECT_NEAR(agent->NextPosition().z, 0, 0.01f);
        }
        // Removes this obstacle and agent, so that the second height is tested on its own.
        EngineScene::EndAll();
    }
}

TEST_F(NavMeshScene, CopiesWalkCarveAndConnectAsTheirOriginalsDo) {
    // The components get values that the copy is then asked for, so a setting that cloning leaves
    // out shows up.
    const auto original = SceneObject::Create("original");
    original->AddComponent<NavMeshAgent>()->SetSpeed(11);
    original->AddComponent<NavMeshObstacle>()->SetCarving(true);
    original->AddComponent<NavMeshLink>()->SetArea(4);
    original->AddComponent<NavMeshSurface>()->SetData(New<NavMeshData>(2));
    const auto copy = Clone(*original);
    EXPECT_EQ(copy->GetComponent<NavMeshAgent>()->Speed(), 11);
    EXPECT_TRUE(copy->GetComponent<NavMeshObstacle>()->IsCarving());
    EXPECT_EQ(copy->GetComponent<NavMeshLink>()->Area(), 4);
    EXPECT_EQ(copy->GetComponent<NavMeshSurface>()->Data()->AgentTypeId(), 2);
}

TEST_F(NavMeshScene, AgentsTakeTheirObjectAlongUnlessTheirOwnerDoes) {
    Build({Floor(20, 20)});
    const auto agent = Make<NavMeshAgent>("agent", {-6, 0, 0});
    const auto transform = agent->GetTransform();
    agent->SetDestination({6, 0, 0});
    Step(60);
    EXPECT_EQ(transform->Position(), agent->NextPosition());
    EXPECT_GT(transform->Position().x, -4.5f);
    // Forward is z, so walking along x means a quarter turn.
    EXPECT_NEAR(transform->EulerAngles().y, 90, 1);
    transform->SetPosition({0, 0, 3});  // somebody else moved it
    Step(1);
    // The agent takes over the new place and keeps its path instead of pulling the object back.
    EXPECT_NEAR(agent->NextPosition().z, 3, 0.1f);
    EXPECT_TRUE(agent->HasPath());

    agent->SetUpdatingPosition(false);
    agent->SetUpdatingRotation(false);
    const auto kept = transform->Position();
    Step(30);
    // The object stays while the agent itself walks on; from here its owner has to move it.
    EXPECT_EQ(transform->Position(), kept);
    EXPECT_GT(agent->NextPosition().x, 1);
    EXPECT_TRUE(agent->Warp({5, 0.5f, 5}));
    // A warp moves the object even though updating its position is switched off.
    EXPECT_EQ(transform->Position(), agent->NextPosition());
    // There is no mesh at that place. The warp reports this, but the object is put there all the
    // same and the agent is off the mesh.
    EXPECT_FALSE(agent->Warp({50, 0, 50}));
    EXPECT_EQ(transform->Position(), (Vector3{50, 0, 50}));

    // Off the mesh it waits for its object to come back.
    EXPECT_FALSE(agent->IsOnMesh());
    transform->SetPosition({9, 0, 9});
    Step(1);
    EXPECT_TRUE(agent->IsOnMesh());
    agent->SetDestination({0, 0, 0});
    // Switching off drops the path and refuses new ones. Switching on joins the mesh again where
    // the object stands.
    agent->SetEnabled(false);
    EXPECT_FALSE(agent->HasPath());
    EXPECT_FALSE(agent->SetDestination({0, 0, 0}));
    agent->SetEnabled(true);
    EXPECT_TRUE(agent->IsOnMesh());
}

TEST_F(NavMeshScene, AgentsStayOnTheMeshInARestlessWorld) {
    settings.tileSize = 64;
    Build({Floor(40, 40), Floor(10, 10, {0, 0, 28})});
    // Bridges the gap between the grounds, which runs from z = 20 to z = 23.
    Make<NavMeshLink>("link", {0, 0, 21.5f})->SetWidth(3);
    // A fixed seed, so that a failure can be repeated.
    std::mt19937 random(5);
    std::uniform_real_distribution<float> place(-19, 19);
    std::vector<Ptr<NavMeshAgent>> agents;
    for (int i = 0; i < 30; ++i)
        agents.push_back(Make<NavMeshAgent>("agent", {place(random), 0, place(random)}));
    std::vector<Ptr<NavMeshObstacle>> obstacles;
    for (int i = 0; i < 8; ++i) {
        const auto obstacle =
            obstacles.emplace_back(Make<NavMeshObstacle>("obstacle", {place(random), 1, place(random)}));
        obstacle->SetShape(i % 2 ? NavMeshObstacleShape::Box : NavMeshObstacleShape::Capsule);
        obstacle->SetSize({3, 2, 3});
        // The first obstacle does not carve, so agents also have to step around one. The others
        // cut holes, and every third is set to do so even while moving.
        obstacle->SetCarving(i != 0);
        obstacle->SetCarvingWhileMoving(i % 3 == 0);
    }
    int offMesh = 0;
    for (int step = 0; step < 1200; ++step) {
        // One agent after another gets a new goal. In every fourth step it lies 20 farther along
        // z, which can be on the second ground or off the mesh.
        agents[static_cast<size_t>(step % 30)]->SetDestination(
            {place(random), 0, place(random) + (step % 4 ? 0.0f : 20.0f)});
        if (step % 10 == 0) {
            const auto transform = obstacles[static_cast<size_t>(step / 10 % 8)]->GetTransform();
            // Every ten steps one obstacle jumps, and it may land right on an agent, whose ground
            // is then cut away.
            transform->SetPosition({place(random), 1, place(random)});
        }
        Step(1);
        for (const auto& agent : agents) offMesh += !agent->IsOnMesh();
    }
    // Counted over agents and steps: fewer than 360 of 36000. A few are allowed, since a hole can
    // open below an agent.
    EXPECT_LT(offMesh, 1200 * 30 / 100);
    // A coordinate that is infinite or no number would spread into the sum of squares.
    for (const auto& agent : agents) EXPECT_TRUE(std::isfinite(agent->NextPosition().SqrMagnitude()));
}

TEST_F(NavMeshScene, LinksFollowTheirObjectWhenTold) {
    Build({Floor(10, 10), Floor(10, 10, {0, 0, 14})});
    const auto isLinked = [&] { return PathTo({0, 0, 0}, {0, 0, 14}).status == NavMeshPathStatus::Complete; };
    const auto link = Make<NavMeshLink>("link", {0, 0, 30});
    Step(1);
    EXPECT_FALSE(isLinked());
    // Halfway between the grounds, where the link would connect them, but it stays where it was
    // until it is told to follow.
    link->GetTransform()->SetPosition({0, 0, 7});
    Step(1);
    EXPECT_FALSE(isLinked());
    link->SetAutoUpdating(true);
    Step(1);
    EXPECT_TRUE(isLinked());
    EXPECT_EQ(PathTo({0, 0, 14}, {0, 0, 0}).status, NavMeshPathStatus::Complete);
    // A rebuilt mesh, and one that is added anew, has it at once.
    NavMeshBuilder::Update(*data, settings, {Floor(11, 10), Floor(11, 10, {0, 0, 14})}, c_everywhere);
    // No step since the update, so the link must already be part of the rebuilt mesh.
    EXPECT_TRUE(isLinked());
    instance = NavMesh::Add(data);
    EXPECT_TRUE(isLinked());
    link->SetBidirectional(false);
    Step(1);
    // One way now: the way back ends at the edge.
    EXPECT_EQ(PathTo({0, 0, 14}, {0, 0, 0}).status, NavMeshPathStatus::Partial);
    // A link serves one type of agent. With another type the paths asked for here no longer find
    // it.
    link->SetAgentTypeId(5);
    Step(1);
    EXPECT_FALSE(isLinked());
}

}  // namespace
}  // namespace platform::test
