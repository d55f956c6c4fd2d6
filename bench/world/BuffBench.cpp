#include <benchmark/benchmark.h>

#include <deque>

#include "bench/Allocations.h"
#include "data/rows/BuffRows.h"
#include "framework/core/TimeEx.h"
#include "world/buffs/BuffAgentForPlacement.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/BuffModule.h"

// What buffs cost in each frame. A value is computed by ten of them and by hand; the ratio of the two counts.
namespace game::world {
namespace {

struct Change {
    EffectReflectType type;
    double value;
};
constexpr Change c_changes[] = {
    {EffectReflectType::PreAdd, 20},         {EffectReflectType::AddMultiply, 1.5},
    {EffectReflectType::StackMultiply, 1.1}, {EffectReflectType::PostAdd, 5},
    {EffectReflectType::AddMultiply, 0.9},   {EffectReflectType::AddMultiply_StepBuff, 3},
    {EffectReflectType::PreAdd, -3},         {EffectReflectType::StackMultiply, 0.8},
    {EffectReflectType::PostAdd, -1},        {EffectReflectType::AddMultiply_StepBuff, -1}};

// An owner with as many buffs, which outlast the program.
class Owner {
public:
    explicit Owner(int count) {
        TimeEx::SetGameTimeFunc([] { return false; }, [] { return false; }, [] { return 1.0f; });
        for (int i = 0; i < count; ++i) {
            const auto& change = c_changes[i % std::size(c_changes)];
            auto& row = _rows.emplace_back();
            row.BuffId = "B" + std::to_string(i);
            row.EffectType = "Status_Attack";
            row.EffectValues = {change.value};
            row.EffectTimes = {i % 2 ? -1.0f : 1e9f};
            row._EffectReflectType = EnumText(change.type);
            row.Buildup();
        }
        for (const auto& row : _rows)
            module->RegisterCreateBuff(BuffId(row.BuffId), {.PriorityBuffInfo = &row});
        if (module->BuffCollection()->ContainerCount() != count) std::abort();
    }
    ~Owner() {
        module->OnDiscard();
        TimeEx::SetGameTimeFunc();
    }

private:
    std::deque<data::Buff> _rows;
    Ref<BuffAgentForPlacement> _agent = New<BuffAgentForPlacement>();

public:
    Ref<BuffModule_Character> module = New<BuffModule_Character>(_agent);
};

template <class F>
void Measure(benchmark::State& state, F&& step) {
    step();  // what is kept for reuse exists afterwards
    const int64_t before = bench::s_allocations;
    for (auto _ : state) step();
    state.counters["allocations"] = static_cast<double>(bench::s_allocations - before);
}

void FoldTenBuffs(benchmark::State& state) {
    const Owner owner(std::size(c_changes));
    const auto collection = owner.module->BuffCollection();
    const auto effectType = BuffConstants::BuffEffectType::Status_Attack;
    Measure(state, [&] { benchmark::DoNotOptimize(collection->CalculateValue(effectType, {100})); });
}
BENCHMARK(FoldTenBuffs);

double FoldByHand(double value, std::span<const Change> changes) {
    double rate = 1, factor = 1, added = 0;
    int steps = 0;
    for (const auto& [type, x] : changes) {
        if (type == EffectReflectType::PreAdd) value += x;
        if (type == EffectReflectType::AddMultiply) rate += x - 1;
        if (type == EffectReflectType::AddMultiply_StepBuff) steps += static_cast<int>(x);
        if (type == EffectReflectType::StackMultiply) factor *= x;
        if (type == EffectReflectType::PostAdd) added += x;
    }
    rate += BuffConstants::StepBuffEffect(steps) - 1;
    return value * std::max(rate, 0.0) * factor + added;
}

void FoldTenBuffsByHand(benchmark::State& state) {
    std::vector<Change> changes(std::begin(c_changes), std::end(c_changes));
    Measure(state, [&] {
        benchmark::DoNotOptimize(changes.data());
        benchmark::ClobberMemory();
        benchmark::DoNotOptimize(FoldByHand(100, changes));
    });
}
BENCHMARK(FoldTenBuffsByHand);

void Tick(benchmark::State& state) {
    const Owner owner(static_cast<int>(state.range(0)));
    Measure(state, [&] { owner.module->Update(); });
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(Tick)->Arg(100)->Arg(1000);

}  // namespace
}  // namespace game::world
