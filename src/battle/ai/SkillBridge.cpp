/*
 * Carries one skill hit through an AI's priority attacks and then tends the buffs that the hit
 * creates. AddTo queues the bridge and returns a handle whose release cancels it; Execute gives
 * the prepared attacks away once. The buff callbacks share _uuid: the first removes buffs of that
 * group from the receiver, the second marks a new assemble buff with it, and the last ties a buff
 * to the skill's scope.
 */
#include "battle/ai/SkillBridge.h"

#include "battle/skills/HitResultConverter.h"
#include "battle/units/BuffHooks.h"
#include "battle/units/Character.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/BuffUtility.h"

namespace game::battle {

// Convert runs before _uuid and _buffScope are set, since _executeAttack is declared first, so it
// must not read them through the pointer it gets.
AttackStrategy_SkillBridge::AttackStrategy_SkillBridge(const SkillObjectActionHitResult& hitResult)
    : _executeAttack(SkillObjectActionHitResultConverter::Convert(hitResult, this)),
      _uuid(hitResult.UUID),
      _assemblePosition(hitResult.PositionList.RootPosition),
      _buffScope(hitResult.BuffScope) {}

AutoReleaseHandle AttackStrategy_SkillBridge::AddTo(BaseAIController& ai,
                                                    const SkillObjectActionHitResult& hitResult) {
    auto bridge = New<AttackStrategy_SkillBridge>(hitResult);
    if (!ai.AddPriorityAttackStrategy(bridge)) return nullptr;
    // The lambda holds the bridge, so a release after delivery still finds it; the attacks are
    // gone by then.
    return OnRelease([bridge] { bridge->Cancel(); });
}

const std::string& AttackStrategy_SkillBridge::StrategyName() const {
    static const std::string s_name = "AttackStrategy_SkillBridge";
    return s_name;
}

// The attacks leave with their delivery or its cancellation: the skill may wait for the end of them all.
AIStrategyExecute_Attack AttackStrategy_SkillBridge::Execute() {
    _isCompleted = true;
    return std::exchange(_executeAttack, {});
}

bool AttackStrategy_SkillBridge::Cancel() {
    _isCanceled = true;
    // Held until the return, so that the attacks are destroyed when the member is already empty.
    const auto dropped = std::exchange(_executeAttack, {});
    return true;
}

bool AttackStrategy_SkillBridge::OnPreRegisterCreateBuff(BaseCharacterController& receiver, int64_t value,
                                                         const Hit& hit) {
    const auto module = receiver.QueryBuffModule();
    if (!module) return false;
    module->UnregisterBuffMatch([this](const world::BuffContainer_Base& container) {
        const auto* assemble = dynamic_cast<const IAssembleBuff*>(&container);
        return assemble && assemble->GroupId() == _uuid;
    });
    return true;
}

void AttackStrategy_SkillBridge::OnRegisterCreateBuff(world::BuffContainer_Base& container, int64_t value,
                                                      const Hit& hit) {
    // The first interface that fits wins: a container that is both an assemble and a spread buff
    // gets only the assemble setup.
    if (auto* assemble = dynamic_cast<IAssembleBuff*>(&container)) {
        assemble->SetupAssemble(_uuid, _assemblePosition, world::BuffConstants::EffectTime_Passive);
    } else if (auto* spread = dynamic_cast<ISpreadDamageBuff*>(&container)) {
        spread->SetupSpreadDamage(hit.Attacker, hit.Param, hit.Action.SkillParam);
    } else if (auto* overTime = dynamic_cast<IDamageOverTimeBuff*>(&container)) {
        overTime->SetupFromSkill(hit.Attacker);
    }
}

void AttackStrategy_SkillBridge::OnPostRegisterCreateBuff(BaseCharacterController& receiver, int64_t value,
                                                          const Hit& hit,
                                                          const world::BuffHolder* buffHolder) {
    using Scope = data::SkillObjectActionEffectBuffScopeType;
    const auto scope = hit.Action.SkillParam.BuffScopeType;
    if (!buffHolder || !_buffScope || (scope != Scope::Skill && scope != Scope::Range)) return;
    // The callback runs after this call has returned, so it keeps its own copy of the holder.
    _buffScope->Add(OnRelease([holder = *buffHolder]() mutable { holder.Dispose(); }));
}

}  // namespace game::battle
