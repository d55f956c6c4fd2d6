/*
 * Measures awaiting a ready task, resuming ten thousand waiting coroutines, updating ten thousand
 * components and calling through a Ptr, each beside a plain counterpart. Bare and Point do the
 * least that the language asks of a coroutine and of something to await. Both sides of a pair do
 * the same number of steps per iteration, so their times can be divided directly. Benchmarks that
 * leave tasks or objects waiting end them before they return.
 */
#include <benchmark/benchmark.h>

#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"

// Pairs of the same work with the platform's means and by hand; the ratio of the two is what counts.
namespace platform {
namespace {

Task<int> Ready() { co_return 1; }

// The body runs at once when called, so the value is there as soon as the call returns. It stays
// suspended at its end, which keeps the promise readable, and whoever holds the handle has to
// destroy it exactly once, as Bare has no destructor that does.
struct Bare {
    struct promise_type {
        Bare get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_value(int v) { value = v; }
        void unhandled_exception() {}
        int value = 0;
    };
    std::coroutine_handle<promise_type> handle;
};
// Not inlined, so that the call and its coroutine frame can't be folded into the loop.
[[gnu::noinline]] Bare ReadyByHand() { co_return 1; }

void AwaitReadyTask(benchmark::State& state) {
    // The loop sits in a coroutine because it needs co_await. It takes state by reference, so it
    // has to finish before the benchmark returns, which it does as Ready has nothing to wait for.
    static auto run = [](benchmark::State& state) -> Task<> {
        int sum = 0;
        for (auto _ : state) sum += co_await Ready();
        benchmark::DoNotOptimize(sum);
    };
    run(state).Forget();
}
BENCHMARK(AwaitReadyTask);

void AwaitReadyByHand(benchmark::State& state) {
    int sum = 0;
    for (auto _ : state) {
        auto bare = ReadyByHand();
        sum += bare.handle.promise().value;
        bare.handle.destroy();
    }
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(AwaitReadyByHand);

constexpr int c_waiting = 10'000;

void ResumeWaitingTasks(benchmark::State& state) {
    static auto wait = [](CancellationToken token) -> Task<> {
        while (true) co_await wait::Yield(LoopTiming::Update, token);
    };
    CancellationTokenSource source;
    for (int i = 0; i < c_waiting; ++i) wait(source.Token()).Forget();
    for (auto _ : state) FrameLoop::RunFrame(0.01f);
    // The waits learn of the cancelling in the frame that follows, so that the tasks end here and
    // don't slow down later benchmarks.
    source.Cancel();
    FrameLoop::RunFrame(0.01f);
}
BENCHMARK(ResumeWaitingTasks)->Unit(benchmark::kMicrosecond);

// What any frame point has to do: remember the handle, resume it.
struct Point {
    std::vector<std::coroutine_handle<>> waiting, running;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> handle) { waiting.push_back(handle); }
    void await_resume() const {}
};

void ResumeHandles(benchmark::State& state) {
    static Point point;
    // The point is static so that the lambda reaches it without a capture. It is emptied because
    // an earlier run leaves handles in it whose coroutines are destroyed.
    point = {};
    static auto wait = []() -> Bare {
        while (true) co_await point;
        // Never reached, since the loop above has no end.
        co_return 0;
    };
    std::vector<Bare> all;
    for (int i = 0; i < c_waiting; ++i) all.push_back(wait());
    for (auto _ : state) {
        // A resumed coroutine puts itself into waiting again, so the loop must walk another vector
        // than the one that grows. Clearing keeps the memory, and after two rounds both vectors
        // have room for all handles.
        point.running.swap(point.waiting);
        for (const auto handle : point.running) handle.resume();
        point.running.clear();
    }
    // Each coroutine is suspended at its co_await here, which is what destroy requires.
    for (auto& bare : all) bare.handle.destroy();
}
BENCHMARK(ResumeHandles)->Unit(benchmark::kMicrosecond);

class Idle : public Component {
public:
    int frames = 0;

protected:
    void OnUpdate() override { ++frames; }
};

void UpdateComponents(benchmark::State& state) {
    for (int i = 0; i < 10'000; ++i) SceneObject::Create("idle")->AddComponent<Idle>();
    // The first frame of new components isn't timed.
    FrameLoop::RunFrame(0.01f);
    for (auto _ : state) FrameLoop::RunFrame(0.01f);
    EngineScene::EndAll();
}
BENCHMARK(UpdateComponents)->Unit(benchmark::kMicrosecond);

struct Virtual {
    virtual ~Virtual() = default;
    virtual void Update() { ++frames; }
    int frames = 0;
    char rest[200];  // as large as a component, so that memory counts alike
};

void CallVirtuals(benchmark::State& state) {
    std::vector<std::unique_ptr<Virtual>> all;
    for (int i = 0; i < 10'000; ++i) all.push_back(std::make_unique<Virtual>());
    for (auto _ : state) {
        for (auto& one : all) one->Update();
    }
}
BENCHMARK(CallVirtuals)->Unit(benchmark::kMicrosecond);

struct Counter : Object {
    int value = 0;
    // Not inlined, so that a real call through the pointer remains to be timed.
    [[gnu::noinline]] void Add() { ++value; }
};

void CallThroughPtr(benchmark::State& state) {
    auto counter = New<Counter>();
    Ptr<Counter> ptr = counter;
    for (auto _ : state) {
        // Makes the compiler take the pointer as used in each iteration, so that it can't do the
        // work of reaching the object once before the loop.
        benchmark::DoNotOptimize(ptr);
        ptr->Add();
    }
}
BENCHMARK(CallThroughPtr);

void CallThroughRawPointer(benchmark::State& state) {
    auto counter = New<Counter>();
    auto* raw = counter.Get();
    for (auto _ : state) {
        benchmark::DoNotOptimize(raw);
        raw->Add();
    }
}
BENCHMARK(CallThroughRawPointer);

}  // namespace
}  // namespace platform
