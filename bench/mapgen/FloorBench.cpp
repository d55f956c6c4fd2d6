#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "platform/object/Implements.h"
#include "tests/battle/mapgen/SampleFloors.cpp"

// How many floors a second, how the time grows with a floor's length, and what the draws cost.

namespace game::battle {
namespace {

using test::SampleDungeon;

// A floor tells of every stretch that it could not fill.
class SilentLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry) override {}
};

FloorGenerator& Generator() {
    static FloorGenerator floor([] {
        Log::SetHandler(New<SilentLog>());
        return std::make_shared<test::SampleMaster>();
    }());
    return floor;
}

void Floors(benchmark::State& state, const SampleDungeon& dungeon) {
    auto& floor = Generator();
    uint32_t seed = 0;
    for (auto _ : state) {
        floor.SetupParam(dungeon.Request(test::SeedText(seed++)));
        floor.Generate();
    }
    state.SetItemsProcessed(state.iterations());
}

// Everything on the floor grows with its length.
void LongFloors(benchmark::State& state) {
    auto dungeon = SampleDungeon::Read()[1];
    const int times = static_cast<int>(state.range(0));
    auto& general = dungeon.General;
    const auto groups = general.EnemyGroups;
    for (int i = 1; i < times; ++i)
        general.EnemyGroups.insert(general.EnemyGroups.end(), groups.begin(), groups.end());
    general.MapLength *= times;
    general.CoinCount *= times;
    general.BreakableCount *= times;
    Floors(state, dungeon);
    state.SetComplexityN(times);
}
BENCHMARK(LongFloors)->RangeMultiplier(2)->Range(1, 128)->Complexity(benchmark::oNLogN);

void Draws(benchmark::State& state) {
    Environment environment;
    environment.SetupRandomSeeds({test::SeedText(1), "key"});
    const auto stream = environment.AutoReleaseRandomType(RandomType::Enemy);
    const int64_t before = bench::s_allocations;
    for (auto _ : state) {
        benchmark::DoNotOptimize(environment.GetRandomFloat1());
        benchmark::DoNotOptimize(environment.GetRandomMinMaxInt({1, 6}));
    }
    if (bench::s_allocations - before > 10) state.SkipWithError("draws allocate memory");
}
BENCHMARK(Draws);

// The same floors as in the tests, which run with other options of the compiler.
void KeptFloors(benchmark::State& state) {
    Generator();
    for (auto _ : state) {
        for (const auto& floor : test::KeptFloors()) {
            if (floor.Generate() != File::ReadAllText(floor.Path()))
                state.SkipWithError((floor.Path() + " differs in this build").c_str());
        }
    }
}
BENCHMARK(KeptFloors)->Iterations(1);

const bool s_dungeons = [] {
    for (const auto& dungeon : SampleDungeon::Read()) {
        benchmark::RegisterBenchmark(("Floors/" + dungeon.Name).c_str(),
                                     [dungeon](benchmark::State& state) { Floors(state, dungeon); });
    }
    return true;
}();

}  // namespace
}  // namespace game::battle
