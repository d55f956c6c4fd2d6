#include <benchmark/benchmark.h>

#include "battle/skills/SkillManager.h"
#include "bench/Allocations.h"
#include "data/rows/SkillBehaviorRows.h"
#include "data/rows/SkillRows.h"
#include "framework/core/TimeEx.h"
#include "platform/task/FrameLoop.h"

// A thousand skills of one node at once, and a thousand tasks that only wait as long; the ratio counts.
namespace game::battle {
namespace {

constexpr int c_runs = 1000;
constexpr float c_seconds = 1;  // as long as an attack
constexpr int c_frames = 63;    // and what it takes to end

class Waiter final : public AbstractSkillBehaviorPlayer {
public:
    bool IsNeedOwnerLock() const override { return false; }
    bool Prepare(const Ptr<ISkillContext>&, const data::SkillSequenceStartConditionDefinition&,
                 const data::SkillSequenceEndConditionDefinition&) override {
        return true;
    }
    Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext> context, SkillBehaviorPlayerResult,
                                            SkillBehaviorPlayerInstanceId instanceId,
                                            std::shared_ptr<SkillOwnerLocker>, std::string,
                                            std::string) override {
        CancellationToken token;
        context->TryGetCancellationToken(token);
        co_await context->DelaySecond(c_seconds, token);
        co_return SkillBehaviorPlayerResult(std::move(instanceId), SkillBehaviorPlayerStateType::Completed);
    }
    bool TryToGetRegisteredData(RegisteredSkillSequenceData&, int) override { return true; }
};

class Stage final : public Object,
                    public Implements<ISkillSequenceMasterManager, ISkillBehaviorPlayerFactory, ISkillOwner> {
public:
    Stage() { _group.StartCondition.TriggerId = "a"; }

    const data::SkillSequence* GetSkillSequence(const std::string&) override { return &_sequence; }
    std::vector<const data::SkillSequenceGroup*> GetSkillSequenceGroups(const std::string&) override {
        return {&_group};
    }
    Ref<ISkillBehaviorPlayer> Create(data::SkillBehaviorType, const std::string&,
                                     const Ptr<ISkillBehaviorMasterManager>&) override {
        return New<Waiter>();
    }

    Ptr<ISkillOwnerGroup> GetGroup() const override { return nullptr; }
    Vector3 GetPosition() const override { return {}; }
    float GetDirection() const override { return 0; }
    Vector3 GetSize() const override { return {}; }
    const data::IBaseObjectStatus& Status() const override { throw NotSupportedException("no status"); }
    bool IsInSkillExecuting() const override { return false; }
    bool IsInSkillFollowing() const override { return false; }
    bool IsSkillMoveReady() const override { return true; }
    bool IsDead() const override { return false; }
    std::string DebugName() const override { return "Hero"; }
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override { return nullptr; }
    AutoReleaseHandle LockOnExecuting(const SkillOwnerLockParam&) override { return nullptr; }
    AutoReleaseHandle ApplyBuffEffect(const std::vector<std::string>&) override { return nullptr; }
    AutoReleaseHandle OnHitAction(const SkillObjectActionHitResult&) override { return nullptr; }

private:
    data::SkillSequence _sequence{"S", 0, 0};
    data::SkillSequenceGroup _group;
};

void RunAll() { FrameLoop::RunFrames(c_frames, 1.0f / 60); }

void SkillsOfOneNode(benchmark::State& state) {
    TimeEx::SetGameTimeFunc([] { return false; });
    const auto stage = New<Stage>();
    const auto manager = New<SkillManager>(AppTask(), stage, nullptr, stage, nullptr);
    data::NormalAttackSkill attack;
    attack.NormalAttackSkillId = attack.SkillSequenceId = "S";
    manager->Register(stage, attack);
    int completed = 0;
    const auto run = [&] {
        for (int i = 0; i < c_runs; ++i) {
            manager->Execute(
                stage, SkillSequenceType::NormalAttack, {}, {}, [&](const auto&) { ++completed; }, 0);
        }
        RunAll();
    };
    run();
    if (completed != c_runs) state.SkipWithError("not all have ended");
    for (auto _ : state) run();
    const auto before = bench::s_allocations.load();
    run();
    state.counters["allocations_per_run"] = static_cast<double>(bench::s_allocations - before) / c_runs;
    TimeEx::SetGameTimeFunc();
}
BENCHMARK(SkillsOfOneNode)->Unit(benchmark::kMicrosecond);

void BareTasks(benchmark::State& state) {
    TimeEx::SetGameTimeFunc([] { return false; });
    for (auto _ : state) {
        for (int i = 0; i < c_runs; ++i) AppTask().DelaySecond(c_seconds, TimeMode::GameTime).Forget();
        RunAll();
    }
    TimeEx::SetGameTimeFunc();
}
BENCHMARK(BareTasks)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::battle
