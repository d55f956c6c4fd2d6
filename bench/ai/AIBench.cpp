#include <benchmark/benchmark.h>

#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/PointStrategies.h"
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

}  // namespace
}  // namespace game::battle
