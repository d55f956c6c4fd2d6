#pragma once

#include "battle/ai/AIController.h"
#include "battle/skills/ObjectAction.h"
#include "battle/units/AttackDamageEvent.h"

namespace game::battle {

// One hit of a skill, delivered by its owner's AI: it attacks once and ends. Buffs that it brings may end
// with the skill.
class AttackStrategy_SkillBridge final : public Object,
                                         public Implements<IAttackStrategy, IAttackDamageEvent> {
public:
    explicit AttackStrategy_SkillBridge(const SkillObjectActionHitResult& hitResult);

    // Queues it. A hit whose handle ends before the AI comes to it is dropped.
    static AutoReleaseHandle AddTo(BaseAIController& ai, const SkillObjectActionHitResult& hitResult);

    const std::string& StrategyName() const override;
    void SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller) override {}
    void OnEnterStrategy() override {}
    void OnExitStrategy() override {}
    AIStrategyExecute_Attack Execute() override;
    bool Cancel() override;
    bool IsCompleted() const override { return _isCompleted; }
    bool IsCanceled() const { return _isCanceled; }
    bool IsEnd() const override { return _isCanceled || _isCompleted; }
    bool IsInDelayTime() const override { return false; }
    bool IsPriorityDenyParallel() const override { return false; }

    bool OnPreRegisterCreateBuff(BaseCharacterController& receiver, int64_t value, const Hit& hit) override;
    void OnRegisterCreateBuff(world::BuffContainer_Base& container, int64_t value, const Hit& hit) override;
    void OnPostRegisterCreateBuff(BaseCharacterController& receiver, int64_t value, const Hit& hit,
                                  const world::BuffHolder* buffHolder) override;

private:
    AIStrategyExecute_Attack _executeAttack;
    int64_t _uuid;  // of the skill's run: it gathers nobody twice
    Vector3 _assemblePosition;
    std::shared_ptr<SkillObjectActionBuffScope> _buffScope;
    bool _isCompleted = false;
    bool _isCanceled = false;
};

}  // namespace game::battle
