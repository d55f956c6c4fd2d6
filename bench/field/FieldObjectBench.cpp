#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "tests/battle/field/FieldObjectStage.h"

// Coins and breakable things that lie around. Their time grows with their number, and nothing is allocated.
namespace game::battle {
namespace {

class Ground final : public FieldObjects {
public:
    explicit Ground(int side) {
        installations->AddFieldObject(Placement(mapgen::FieldObjectType::Coin, {side, side / 2}));
        installations->AddFieldObject(Placement(mapgen::FieldObjectType::Breakable, {side, side / 2}));
        Build();
        Frames(20);
    }
    void Step() { Frames(1); }

private:
    void TestBody() override {}
};

void LyingObjects(benchmark::State& state) {
    Ground ground(static_cast<int>(state.range(0)));
    const int64_t before = bench::s_allocations;
    for (auto _ : state) ground.Step();
    state.counters["allocations"] =
        benchmark::Counter(double(bench::s_allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(LyingObjects)->Arg(10)->Arg(32)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::battle
