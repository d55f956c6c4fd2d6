#include <benchmark/benchmark.h>

#include "battle/skills/ObjectActionExecutor.h"
#include "battle/skills/RootTracker.h"
#include "framework/core/TimeEx.h"
#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"

// A physics step of a hundred hit shapes that fly through a crowd, and the bare questions that it asks; the
// ratio counts.
namespace game::battle {
namespace {

constexpr int c_shapes = 100;
constexpr int c_crowd = 60;
constexpr float c_radius = 1.5f;

class Bystander final : public Component, public Implements<ISkillObjectActionHitReceiver> {
public:
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
    SkillObjectActionCollisionTargetType SkillCollisionTargetType() const override { return {}; }
    bool IsApplicable(const Ptr<IReadOnlySkillOwner>&, const SkillObjectActionHitCheckParam&) const override {
        return true;
    }
};

struct Root final : Object, ISkillBehaviorPositionRootTracker {
    Vector3 position;
    float Direction() const override { return 0; }
    const Vector3& PositionOffset() const override { return Vector3::Zero; }
    void UpdateTransform(Transform& transform) override { transform.SetPosition(position); }
};

Vector3 PlaceOf(int index) { return {index % 10 * 2.0f, 0, index / 10 * 2.0f}; }

struct Field {
    Field() {
        TimeEx::SetGameTimeFunc([] { return false; });
        for (int i = 0; i < c_crowd; ++i) {
            const auto object = SceneObject::Create("Bystander");
            object->SetLayer(Layers::Character);
            object->GetTransform()->SetPosition(PlaceOf(i));
            object->AddComponent<SphereCollider>();
            object->AddComponent<Bystander>();
        }
    }
    ~Field() {
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        TimeEx::SetGameTimeFunc();
    }
};

void FlyingShapes(benchmark::State& state) {
    using Collision = SkillObjectActionCollisionType;
    const Field field;
    std::vector<Ref<Root>> roots;
    SkillObjectActionColliderData data;
    data.Shape = {SkillObjectActionShapeType::Circle, {}, {c_radius, c_radius}};
    data.HitCheckParams.emplace_back(data::SkillObjectActionEffect(),
                                     std::vector<data::SkillObjectActionEffectFilter>());
    data.CollisionTypes = {Collision::Penetration, Collision::Penetration, Collision::None};
    for (int i = 0; i < c_shapes; ++i) {
        roots.push_back(New<Root>());
        roots.back()->position = PlaceOf(i);
        SkillObjectActionTractorData way;
        way.MoveType = SkillObjectActionMoveType::Straight;
        way.RootTracker = roots.back();
        way.MoveVelocity = 0.01f;
        way.MaxLength = -1;
        const auto executor = SceneObject::Create("Shape")->AddComponent<SkillObjectActionExecutor>();
        executor->Prepare(data, way, std::make_shared<SkillBehaviorVisualizerData>(), {}).Forget();
    }
    for (auto _ : state) FrameLoop::RunFrame(Time::FixedDelta());
}
BENCHMARK(FlyingShapes)->Unit(benchmark::kMicrosecond);

void BareQueries(benchmark::State& state) {
    const Field field;
    std::array<Ptr<Collider>, 256> found;
    for (auto _ : state) {
        FrameLoop::RunFrame(Time::FixedDelta());
        for (int i = 0; i < c_shapes; ++i) {
            benchmark::DoNotOptimize(Physics::OverlapSphere(PlaceOf(i), c_radius, found,
                                                            Layers::MaskOf(Layers::Character),
                                                            QueryTriggerInteraction::Ignore));
        }
    }
}
BENCHMARK(BareQueries)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::battle
