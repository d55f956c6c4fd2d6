#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "framework/core/TimeEx.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/navigation/NavMeshBuilder.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// What a frame of a hundred movers costs beside the step of their agents, which both have.
namespace game::world {
namespace {

constexpr int c_movers = 100;
constexpr float c_delta = 1.0f / 60;

struct Walk {
    Ref<NavMeshData> data;
    NavMeshInstance instance;
    std::vector<Ptr<NavMeshController>> controllers;
    std::vector<Ref<MoveNavMeshCharacterModule>> modules;
    bool isLeaving = false;

    Walk() {
        TimeEx::SetGameTimeFunc([] { return false; });
        NavMeshSource floor;
        floor.transform = Matrix4x4::TRS({0, -0.5f, 0}, Quaternion::Identity, Vector3::One);
        floor.size = {200, 1, 200};
        data = NavMeshBuilder::Build(NavMesh::SettingsByIndex(0), {floor}, {{}, {200, 10, 200}});
        instance = NavMesh::Add(data);
        for (int i = 0; i < c_movers; ++i) {
            const auto object = SceneObject::Create("Mover");
            object->GetTransform()->SetPosition(StartOf(i));
            controllers.push_back(object->AddComponent<NavMeshController>());
            controllers.back()->Initialize(NavMeshAgentInfo::Create_Index(0, 5, 0.5f));
            modules.push_back(New<MoveNavMeshCharacterModule>(
                object->GetTransform(), [controller = controllers.back()] { return controller; }));
            controllers.back()->SetInterface(modules.back());
        }
    }
    ~Walk() {
        EngineScene::EndAll();
        TimeEx::SetGameTimeFunc();
    }

    static Vector3 StartOf(int i) {
        return {static_cast<float>(i / 10) * 8 - 40, 0, static_cast<float>(i % 10) * 8 - 40};
    }
    void Send() {
        isLeaving = !isLeaving;
        for (int i = 0; i < c_movers; ++i)
            controllers[static_cast<size_t>(i)]->SetTargetPositionAndStart(
                StartOf(i) + (isLeaving ? Vector3{30, 0, 0} : Vector3{}), NavMeshMoveType::Normal);
    }
    void Update() {
        for (size_t i = 0; i < controllers.size(); ++i) {
            controllers[i]->UpdateScene();
            modules[i]->UpdateMove();
        }
    }
};

template <class Measured>
void Frames(benchmark::State& state, bool isUpdated, const Measured& measured) {
    Walk walk;
    int frame = 0;
    int64_t allocations = 0;
    for (auto _ : state) {
        if (frame++ % 300 == 0) {
            walk.Send();
            for (int i = 0; i < 30; ++i) FrameLoop::RunFrame(c_delta), walk.Update();
        }
        FrameLoop::RunFrame(c_delta);
        if (!isUpdated) walk.Update();
        const int64_t before = bench::s_allocations;
        const auto start = std::chrono::steady_clock::now();
        measured(walk);
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        allocations += bench::s_allocations - before;
        state.SetIterationTime(time.count());
    }
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations), benchmark::Counter::kAvgIterations);
}

void Movers(benchmark::State& state) {
    Frames(state, true, [](Walk& walk) { walk.Update(); });
}
void AgentsAlone(benchmark::State& state) {
    Frames(state, false, [](Walk&) { NavMesh::Update(c_delta); });
}
BENCHMARK(Movers)->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK(AgentsAlone)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::world
