#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "framework/scenes/SceneBase.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"

// A frame of the scene tree: no allocations, and a time for each scene that doesn't grow with their number.
namespace game {
namespace {

class Branch final : public SceneBase {
protected:
    bool IsAllowEntrySameSubScene() const override { return true; }
};
const SceneType<Branch> s_branch;

// Each scene with up to three below it.
Ptr<SceneBase> Grow(int count) {
    const auto root = SceneObject::Create("Root")->AddComponent<Branch>();
    root->ExecuteStartScene(EntrySceneFlag::_Default, nullptr).Forget();
    std::vector<Ptr<SceneBase>> scenes{root};
    while (static_cast<int>(scenes.size()) < count) {
        const auto parent = scenes[(scenes.size() - 1) / 3];
        auto entry = parent->EntrySubScene<Branch>();
        while (!entry.IsCompleted()) FrameLoop::RunFrame(0.01f);
        scenes.emplace_back(entry.GetResult());
    }
    return root;
}

void UpdateSceneTree(benchmark::State& state) {
    const auto root = Grow(static_cast<int>(state.range(0)));
    root->ExecuteUpdateScene();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) {
        root->ExecuteUpdateScene();
        root->ExecuteLateUpdateScene();
    }
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    state.SetItemsProcessed(state.iterations() * state.range(0));
    EngineScene::EndAll();
    FrameLoop::EndAllWaits();
}
BENCHMARK(UpdateSceneTree)->Arg(10)->Arg(100)->Arg(1000);

// A root moves, and everything below it is asked where it is now.
void MoveTree(benchmark::State& state) {
    const auto root = SceneObject::Create("Root");
    std::vector<Ptr<Transform>> transforms{root->GetTransform()};
    while (static_cast<int>(transforms.size()) < state.range(0)) {
        const auto parent = transforms[(transforms.size() - 1) / 4]->GetSceneObject();
        transforms.push_back(SceneObject::Create("Child", parent)->GetTransform());
        transforms.back()->SetLocalPosition({1, 0, 0});
    }
    float x = 0;
    for (auto _ : state) {
        transforms.front()->SetPosition({x += 0.01f, 0, 0});
        for (const auto& transform : transforms) benchmark::DoNotOptimize(transform->Position());
    }
    state.SetItemsProcessed(state.iterations() * state.range(0));
    EngineScene::EndAll();
}
BENCHMARK(MoveTree)->Arg(10)->Arg(100)->Arg(1000);

// The token behind it is linked once.
void AskForAppTask(benchmark::State& state) {
    const auto owner = New<CancellationObject>();
    const auto first = owner->GetAppTask();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) benchmark::DoNotOptimize(owner->GetAppTask());
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    if (!(owner->GetAppTask().Token() == first.Token())) state.SkipWithError("another source was linked");
}
BENCHMARK(AskForAppTask)->Iterations(1'000'000);

}  // namespace
}  // namespace game
