#pragma once

#include "battle/ai/Target.h"
#include "battle/units/BuffHooks.h"
#include "framework/collections/LazyGetter.h"
#include "framework/settings/AnimationParam.h"
#include "world/buffs/BuffContainerKinds.h"

// Buffs that act on a character of the battle, where most only change a number.
namespace game::world {
class IMotionPresenter;
}

namespace game::battle {

using AttackMediatorGetterType = std::optional<LazyGetter<Ptr<IAttackMediator>>>;

// Both may be none: the owner goes, or is no character.
class BuffContainer_BaseCharacter : public world::BuffContainer_Base {
public:
    BuffContainer_BaseCharacter(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner,
                                world::BuffEffectType effectType);
    Ptr<ITarget> Owner() const { return ValidTarget(_owner); }
    const Ptr<BaseCharacterController>& CharacterController() const { return _characterController; }

private:
    Ptr<ITarget> _owner;
    Ptr<BaseCharacterController> _characterController;
};

// Keeps its owner from acting, and in a motion meanwhile.
class BuffContainer_ActionInhibitionBase : public BuffContainer_BaseCharacter {
public:
    using BuffContainer_BaseCharacter::BuffContainer_BaseCharacter;

    void Update() override;
    void OnRegister() override;
    void OnUnregister() override;

protected:
    using Handles = std::vector<AutoReleaseHandle>;
    virtual int DefaultMotionHash() const { return 0; }  // 0: none
    virtual void SetupStopStateAutoReleaseObjects(BaseCharacterController& character, Handles& handles) = 0;
    virtual void StopSkill(BaseCharacterController& character);  // that runs

private:
    Ptr<world::IMotionPresenter> Motion() const;  // none when it holds no motion

    int _stunMotionHash = 0;
    int _stunMotionPriority = 5;
    AutoReleaseHandle _autoRelease;
};

class BuffContainer_Stun : public BuffContainer_ActionInhibitionBase {
public:
    BuffContainer_Stun(
        const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner,
        world::BuffEffectType effectType = world::BuffConstants::BuffEffectType::Condition_Stun)
        : BuffContainer_ActionInhibitionBase(basicParam, std::move(owner), effectType) {}

protected:
    int DefaultMotionHash() const override { return AnimationParam::AnimatorHash_Stun; }
    void SetupStopStateAutoReleaseObjects(BaseCharacterController& character, Handles& handles) override;
};
class BuffContainer_Paralysis final : public BuffContainer_Stun {
public:
    BuffContainer_Paralysis(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner)
        : BuffContainer_Stun(basicParam, std::move(owner),
                             world::BuffConstants::BuffEffectType::Condition_Paralysis) {}
};

// A hit may wake its owner; normal attacks never do.
class BuffContainer_Sleep final : public Implements<BuffContainer_Stun, IBuffOwnerDamageReceiveDelegate> {
public:
    BuffContainer_Sleep(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner);
    void OnDamageReceive(const AttackAction& attackAction, const DamageParam& damageParam) override;

private:
    const float _damagedRemoveRate;
};

class BuffContainer_SkillSealed final : public BuffContainer_ActionInhibitionBase {
public:
    BuffContainer_SkillSealed(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner)
        : BuffContainer_ActionInhibitionBase(basicParam, std::move(owner),
                                             world::BuffConstants::BuffEffectType::Condition_SkillSealed) {}

protected:
    void SetupStopStateAutoReleaseObjects(BaseCharacterController& character, Handles& handles) override;
};

// Pulls its owner to a point, at its value in units a second.
class BuffContainer_Assemble final : public Implements<BuffContainer_ActionInhibitionBase, IAssembleBuff> {
public:
    BuffContainer_Assemble(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner)
        : Implements(basicParam, std::move(owner), world::BuffConstants::BuffEffectType::Condition_Assemble) {
    }

    int64_t GroupId() const override { return _groupId; }
    void SetupAssemble(int64_t groupId, const Vector3& position, float effectTime) override;
    void Update() override;

protected:
    int DefaultMotionHash() const override { return AnimationParam::AnimatorHash_DamageL; }
    void SetupStopStateAutoReleaseObjects(BaseCharacterController& character, Handles& handles) override;
    void StopSkill(BaseCharacterController& character) override {}

private:
    int64_t _groupId = 0;
    Vector3 _targetPos;
};

class BuffContainer_Invincible final : public BuffContainer_BaseCharacter {
public:
    BuffContainer_Invincible(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner)
        : BuffContainer_BaseCharacter(basicParam, std::move(owner),
                                      world::BuffConstants::BuffEffectType::Condition_Invincible) {}
    void OnRegister() override;
    void OnUnregister() override;

private:
    AutoReleaseHandle _autoRelease_Invincible;
};
class BuffContainer_SuperArmor final : public BuffContainer_BaseCharacter {
public:
    BuffContainer_SuperArmor(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner)
        : BuffContainer_BaseCharacter(basicParam, std::move(owner),
                                      world::BuffConstants::BuffEffectType::Condition_SuperArmor) {}
    void OnRegister() override;
    void OnUnregister() override;

private:
    AutoReleaseHandle _autoRelease_SuperArmor;
};

class BuffContainer_Covering final
    : public Implements<BuffContainer_BaseCharacter, ICoveringBuff, IBuffOwnerDamageReceiveDelegate> {
public:
    BuffContainer_Covering(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner)
        : Implements(basicParam, std::move(owner), world::BuffConstants::BuffEffectType::Condition_Covering) {
    }

    CoveringEffectTypeFlag GetCoveringEffectTypeFlag() const override;
    CoveringStatusTargetType GetCoveringStatusTargetType() const override;
    void OnDamageReceive(const AttackAction& attackAction, const DamageParam& damageParam) override;
};

// Hits everybody once who comes near its owner, unless he spreads the same.
class BuffContainer_SpreadDamage final : public Implements<BuffContainer_BaseCharacter, ISpreadDamageBuff> {
public:
    static constexpr float ADD_RANGE = 1;

    BuffContainer_SpreadDamage(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner,
                               AttackMediatorGetterType attackMediatorGetter)
        : Implements(basicParam, std::move(owner),
                     world::BuffConstants::BuffEffectType::Condition_SpreadDamage),
          _attackMediatorGetter(std::move(attackMediatorGetter)) {}

    void SetupSpreadDamage(const AttackerInfo& attacker, const DamageParam& damageParam,
                           const AttackSkillParam& skillParam) override;
    void Update() override;

private:
    void Spread(BaseCharacterController& character, IAttackMediator& mediator);

    AttackMediatorGetterType _attackMediatorGetter;
    battle::DamageParam _damageParam;
    AttackSkillParam _skillParam;
    std::vector<Ptr<ITarget>> _hitList;
    AttackerInfo _attackerCache;
};

ENUM(DoTBuffFlag, None = 0, AllowMinusDamage = 1, IgnoreNotification = 2, IgnoreComboCount = 4,
     IgnoreMotion = 8, ForceDamageText = 16, IgnoreDamageText = 32, SkipZeroDamage = 64);
ENUM(DoTEffectTypeFlag, None = 0, HP_Damage = 1, HP_Heal = 2);
ENUM(DoTEffectCalcType, Real, Rate);  // Rate: of the owner's greatest HP

// Hurts or heals in intervals, in the name of whoever brought it.
class BuffContainer_DoT : public Implements<world::BuffContainer_OnTimeBase, IDamageOverTimeBuff> {
public:
    BuffContainer_DoT(const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner,
                      AttackMediatorGetterType attackMediatorGetter);

    DoTBuffFlag DoTFlags = DoTBuffFlag::None;
    battle::DoTEffectTypeFlag DoTEffectTypeFlags = DoTEffectTypeFlag::HP_Damage;
    battle::DoTEffectCalcType DoTEffectCalcType = battle::DoTEffectCalcType::Real;

    void SetupFromSkill(const AttackerInfo& attacker) override;
    int CalcFixDamage(battle::DoTEffectCalcType calcType, double value) const;

protected:
    void OnEffect(bool instant) override;
    virtual AttackActionFlag GetAttackActionFlag() const;
    virtual DoTEffectTypeFlag GetEffectType() const;
    virtual void OnEffect_HP(double value, DamageType damageType, AttackActionFlag flags);

private:
    Ptr<ITarget> _owner;
    AttackMediatorGetterType _attackMediatorGetter;
    AttackerInfo _attackerCache;
};
template <DoTEffectTypeFlag effectType>
class BuffContainer_DoTOfKind final : public BuffContainer_DoT {
public:
    using BuffContainer_DoT::BuffContainer_DoT;

protected:
    DoTEffectTypeFlag GetEffectType() const override { return effectType; }
};
using BuffContainer_Burn = BuffContainer_DoTOfKind<DoTEffectTypeFlag::HP_Damage>;
using BuffContainer_Poison = BuffContainer_Burn;
using BuffContainer_Regen = BuffContainer_DoTOfKind<DoTEffectTypeFlag::HP_Heal>;

}  // namespace game::battle
