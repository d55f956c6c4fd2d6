#include <benchmark/benchmark.h>

#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "battle/ai/TargetSearchServiceHelper.h"
#include "bench/Allocations.h"
#include "framework/core/TimeEx.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"
#include "tests/battle/ai/Unit.h"

// What the AI of units costs that chase each other and wait until they are in reach. A hundred must cost at
// most twelve times as much as ten, and no step may allocate.
namespace game::battle {
namespace {

class FighterAI final : public BaseAIController {
protected:
    std::string_view NextMoveStrategyName() const override {
        return IsValidCurrentTarget() ? MoveStrategyName::Chase : MoveStrategyName::ToHome;
    }
};

Ptr<Unit> AddFighter(int place) {
    const auto unit = Unit::Create<FighterAI>({static_cast<float>(place) * 3, 0, 0});
    const auto ownRange = [unit] { return world::RangeSphere(0.5f, unit->GetTransform()); };
    MoveStrategyParam_ChaseParty chase;
    chase.Getter_EndRange = ownRange;
    unit->ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ChaseToParty>(chase));
    MoveStrategyParam_ToHome home;
    home.Getter_EndRange = ownRange;
    unit->ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ToHome>(home));
    AttackStrategyParam_Normal attack;
    attack.Getter_AttackRange = ownRange;
    unit->ai->AddAttackStrategy(CreateStrategy<AttackStrategy_Normal>(attack));
    unit->ai->StateFlags = WithFlags(AIStateFlag::TargetSearchable, AIStateFlag::ForceSearchTarget);
    return unit;
}

void AIStep(benchmark::State& state) {
    TimeEx::SetGameTimeFunc([] { return false; });
    std::vector<Ptr<Unit>> units;
    for (int i = 0; i < state.range(0); ++i) units.push_back(AddFighter(i));
    for (size_t i = 0; i < units.size(); ++i) units[i]->found = units[i ^ 1];
    const auto step = [&] {
        for (const auto& unit : units) unit->Step();
    };
    FrameLoop::RunFrame(0.05f);
    step();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) step();
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    units.clear();
    EngineScene::EndAll();
    TimeEx::SetGameTimeFunc();
}
BENCHMARK(AIStep)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

// A frame in which a hundred units look for a target among ten that are near and move. A thousand more far
// away must cost at most twice as much again.
void TargetSearches(benchmark::State& state) {
    std::vector<Ptr<ITarget>> units;
    for (int i = 0; i < 10 + state.range(0); ++i)
        units.push_back(
            Unit::Create({static_cast<float>(i % 10), 0, i < 10 ? 5.0f : 200.0f + static_cast<float>(i)}));
    TargetSearchServiceHelper helper{
        [&](auto& list, auto) { list.insert(list.end(), units.begin(), units.end()); }};
    const TargetSearchParam param{.SearchDistance = 10};
    std::vector<TargetSearchResultInfo> found;
    int frame = 0;
    const auto search = [&] {
        const float step = ++frame % 2 ? 0.1f : 0;
        for (int i = 0; i < 10; ++i) Cast<Unit>(units[i])->Place({static_cast<float>(i), 0, 5 + step});
        helper.SetCacheValidity(true);
        for (int i = 0; i < 100; ++i) {
            found.clear();
            helper.Search(found, TargetSeachOwnInfo::FromPosition({static_cast<float>(i % 10), 0, 0}), param,
                          0);
        }
    };
    search(), search();
    const int64_t before = bench::s_allocations;
    for (auto _ : state) search();
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
    state.counters["found"] = static_cast<double>(found.size());
    found.clear(), units.clear();
    EngineScene::EndAll();
}
BENCHMARK(TargetSearches)->Arg(0)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::battle
