#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "tests/battle/enemies/EnemyStage.h"
#include "tests/battle/units/AttackStage.h"

namespace game::battle {
namespace {

// A frame of a fight in which all enemies stand around the player. A hundred must cost at most twelve times
// as much as ten, and a fight that goes on as it is allocates nothing.
class Fight final : public EnemyStage {
public:
    explicit Fight(int64_t enemies) {
        recorder->told.reserve(1 << 24);
        data::LoadWorldRows<data::CharacterParameterMasterData>("character_parameters",
                                                                [](auto& row) { row.AttackDistance = 15; });
        for (int64_t i = 0; i < enemies; ++i) {
            const float turn = static_cast<float>(i) * 2.4f, way = std::sqrt(static_cast<float>(i + 2));
            Create("EN_MossHare", {way * std::cos(turn), 0, way * std::sin(turn)});
        }
        Pass(20);
    }
    void Step() { Pass(0.05f); }
    size_t Attacks() const { return recorder->told.size(); }

private:
    void TestBody() override {}
};

void BattleFrame(benchmark::State& state) {
    Fight fight(state.range(0));
    const int64_t before = bench::s_allocations;
    const size_t attacks = fight.Attacks();
    for (auto _ : state) fight.Step();
    const auto frames = static_cast<double>(state.iterations());
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before) / frames;
    state.counters["attacks"] = static_cast<double>(fight.Attacks() - attacks) / frames;
}
BENCHMARK(BattleFrame)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

// A frame that resolves all attacks that wait.
// A thousand must cost at most eleven times as much as a hundred.
class Attacks final : public AttackStage {
public:
    Attacks() { notes->damages.reserve(1 << 24), notes->told.reserve(1 << 24); }
    void Resolve(int64_t count) {
        for (int64_t i = 0; i < count; ++i)
            manager->Attack(player->QueryAttacker(), Action(AttackActionType::Heal, enemy, 1));
        manager->UpdateScene();
        notes->damages.clear(), notes->told.clear();
    }

private:
    void TestBody() override {}
};

void QueuedAttacks(benchmark::State& state) {
    Attacks attacks;
    for (auto _ : state) attacks.Resolve(state.range(0));
}
BENCHMARK(QueuedAttacks)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::battle
