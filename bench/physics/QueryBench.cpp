#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>
#include <benchmark/benchmark.h>

#include <array>

#include "platform/math/Random.h"
#include "platform/physics/BulletMath.h"
#include "platform/physics/ColliderWorld.h"
#include "platform/scene/EngineScene.h"

namespace platform {
namespace {

constexpr int c_boxes = 2000;

std::vector<Vector3> Places() {
    Random::Seed(1);
    std::vector<Vector3> places;
    for (int i = 0; i < c_boxes; ++i)
        places.push_back({Random::Range(-50.0f, 50.0f), 0, Random::Range(-50.0f, 50.0f)});
    return places;
}

std::vector<Ptr<BoxCollider>> PlaceBoxes() {
    std::vector<Ptr<BoxCollider>> boxes;
    for (const auto& place : Places()) {
        const auto object = SceneObject::Create("box");
        object->GetTransform()->SetPosition(place);
        boxes.push_back(object->AddComponent<BoxCollider>());
    }
    return boxes;
}

Ray NextRay() {
    return {{Random::Range(-50.0f, 50.0f), 5, -50},
            Vector3{Random::Range(-0.5f, 0.5f), -0.1f, 1}.Normalized()};
}

void CastRays(benchmark::State& state) {
    PlaceBoxes();
    RaycastHit hit;
    for (auto _ : state) benchmark::DoNotOptimize(Physics::RaycastNearest(NextRay(), 100, hit));
    EngineScene::EndAll();
}
BENCHMARK(CastRays);

void CastRaysOnTheLibrary(benchmark::State& state) {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher(&configuration);
    btDbvtBroadphase tree;
    btCollisionWorld world(&dispatcher, &tree, &configuration);
    btBoxShape shape({0.5f, 0.5f, 0.5f});
    std::vector<std::unique_ptr<btCollisionObject>> objects;
    for (const auto& place : Places()) {
        objects.push_back(std::make_unique<btCollisionObject>());
        objects.back()->setCollisionShape(&shape);
        objects.back()->setWorldTransform(ToBullet(place, Quaternion::Identity));
        world.addCollisionObject(objects.back().get());
    }
    for (auto _ : state) {
        const Ray ray = NextRay();
        const btVector3 from = ToBullet(ray.origin), to = ToBullet(ray.GetPoint(100));
        btCollisionWorld::ClosestRayResultCallback nearest(from, to);
        world.rayTest(from, to, nearest);
        benchmark::DoNotOptimize(nearest.m_collisionObject);
    }
    for (const auto& object : objects) world.removeCollisionObject(object.get());
}
BENCHMARK(CastRaysOnTheLibrary);

void MoveOneAndOverlap(benchmark::State& state) {
    const auto boxes = PlaceBoxes();
    std::array<Ptr<Collider>, 256> found;
    size_t next = 0;
    for (auto _ : state) {
        const auto& box = boxes[next++ % boxes.size()];
        box->GetTransform()->SetPosition({Random::Range(-50.0f, 50.0f), 0, Random::Range(-50.0f, 50.0f)});
        benchmark::DoNotOptimize(Physics::OverlapSphere({0, 0, 0}, 3, found));
    }
    EngineScene::EndAll();
}
BENCHMARK(MoveOneAndOverlap);

void SwitchAllOffAndOn(benchmark::State& state) {
    const auto boxes = PlaceBoxes();
    RaycastHit hit;
    for (auto _ : state) {
        for (const auto& box : boxes) box->SetEnabled(false);
        for (const auto& box : boxes) box->SetEnabled(true);
        benchmark::DoNotOptimize(Physics::RaycastNearest(NextRay(), 100, hit));
    }
    EngineScene::EndAll();
}
BENCHMARK(SwitchAllOffAndOn);

}  // namespace
}  // namespace platform
