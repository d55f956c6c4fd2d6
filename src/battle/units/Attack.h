/*
 * Defines what passes between the one who attacks and the one who is hit, as value records and
 * small interfaces. An AttackAction says what is done and to whom; IAttackMediator takes it
 * together with an IAttacker and, where the amount is already settled, a DamageParam. A receiver
 * gets all three through OnDamage and reports in a DamageResult what came of it. Copying a record
 * copies its numbers and texts, while receivers, events and trace objects are held by pointer and
 * stay shared between the copies.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/skills/ObjectAction.h"
#include "data/definition/MultiValue.h"
#include "data/definition/ObjectStatus.h"
#include "framework/math/Flags.h"

namespace game::world {
class IBuffModule;
}

// Every hit travels as a few records: an action with its attacker goes into the battle's queue, becomes a
// damage for each receiver, and each receiver answers with a result.
namespace game::battle {

class BaseBattleObjectController;
class BaseCharacterController;
struct IComboProcessor;
class SkillHitTraceObject;
struct IAttackDamageLogger;
struct IDamageUIPresenter;
struct ITarget;
struct ITensionGaugeReceiver;
struct IAttackReceiver;

ENUM(DamageType, HP, Heal, Buff, RemoveBuff, CoveringReceive);  // the last: another took the hit
ENUM(DamageResultType, Undefined, Hit, Invalid);
ENUM(DamageInvalidReasonType, Undefined, Invincible, Dead, Ineffective, IgnoreDamage);
ENUM(AttackActionType, None, Attack, Dot, Heal, Buff, RemoveBuff);
// Each value is a bit of its own, so flags can be combined: 24 carries both IgnoreComboCount (8)
// and IgnoreMotion (16). A new flag needs a power of two that is not taken yet.
ENUM(AttackActionFlag, IgnoreNotification = 2, IgnoreSetTarget = 4, IgnoreComboCount = 8, IgnoreMotion = 16,
     ForceDamageText = 32, IgnoreDamageText = 64, SkipZeroDamage = 128, ContinuationAttack = 256,
     FirstAttack = 512, DenyParallel = 1024, NotificationOnly = 2048);
ENUM(AttackKnockBackDirectionType, Normal, Forward, Direction);
ENUM(CoveringRole, None, Owner, Receiver);
ENUM(ShowDamageType, Right, Left);
// None is a bit of its own here and not zero, so comparing with zero does not find it. All is
// Damage and Buff together (2 + 4) and leaves the bit of None out.
ENUM(CoveringEffectTypeFlag, None = 1, Damage = 2, Buff = 4, All = 6);
ENUM(CoveringStatusTargetType, None, Owner, Receiver);

struct AttackRateParam {
    float Power = 1;  // times the attacker's attack, or what a heal gives
    float Rate() const { return Power; }
};

// Holds the points from which the push is worked out; the direction itself follows once the
// position of a target is known. Left at its defaults it means no push.
struct AttackKnockBackParam {
    AttackKnockBackDirectionType DirectionType = AttackKnockBackDirectionType::Normal;
    float Power = 0;
    float StopInterval = 0;
    Vector3 HitPosition;
    Vector3 RootPosition;  // where the skill began

    // A negative power also counts as valid; only exactly 0 switches the knock-back off.
    bool IsValid() const { return Power != 0; }
    // On the ground; zero when everything stands on one vertical line.
    Vector3 CalcDirectionFromHitPosition(const Vector3& targetPosition) const;
};

struct AttackSkillParam {
    std::string SillSequenceId;
    // The type is written with its namespace because the member bears the same name. Without it
    // the name would mean two things within this struct, which the language does not allow. The
    // same goes for the other members named after their type.
    battle::SkillSequenceType SkillSequenceType = battle::SkillSequenceType::Skill;
    // 25 stands for one hit in four.
    float Critical = 0;  // a chance in percent
    bool IsHitEffectToCharacter = false;
    std::string HitEffectSmallPath;
    std::string HitEffectBigPath;
    std::string CriticalEffectSmallPath;
    std::string CriticalEffectBigPath;
    AttackKnockBackParam KnockBackParam;
    float DelayTime = 0;
    float DelayTimeFluctuationRatio = 0;
    std::string DelayTimeBuffEffectType;
    int AddSurveyPoint = 0;
    game::CameraShakeCreateType CameraShakeCreateType = game::CameraShakeCreateType::None;
    // Becomes the flag IgnoreMotion in the Create_Attack that takes a list of receivers. The one
    // for a single receiver leaves the flags as the caller gave them.
    bool IsSkipDamageMotion = false;
    std::vector<std::string> BuffIds;
    data::SkillObjectActionEffectRemoveBuffDefinition RemoveBuff;
    data::SkillObjectActionEffectBuffScopeType BuffScopeType =
        data::SkillObjectActionEffectBuffScopeType::Default;
    world::Range Range;
    // Shared, so every copy of the action refers to the same trace object.
    std::shared_ptr<battle::SkillHitTraceObject> SkillHitTraceObject;
};

struct AttackConditionParam {
    int AttackTimesWaitNum = 0;
    world::Range AttackRange;
};

// Declared and not included: the header that defines IAttackDamageEvent includes this one, and
// including it here would close a circle.
struct IAttackStrategyEvent;
struct IAttackDamageEvent;
struct AttackEventParam {
    Ptr<IAttackStrategyEvent> AttackStrategyEvent;
    Ptr<IAttackDamageEvent> AttackDamageEvent;
};
struct AttackStatusParam {
    // Shared and read-only, so it lives as long as some copy of the action holds it. Null by
    // default, which leaves the attacker's own status in use.
    std::shared_ptr<const data::IBaseObjectStatus> Status;  // in place of the attacker's current one
};

// Create_Attack and WithoutReceivers fill this struct by position. A member that is added or moved
// has to be followed up in both, or values land in the wrong place.
struct AttackAction {
    AttackActionType ActionType = AttackActionType::None;
    AttackActionFlag Flags{};
    AttackRateParam RateParam;
    AttackSkillParam SkillParam;
    AttackEventParam EventParam;
    AttackStatusParam StatusParam;
    std::vector<Ptr<IAttackReceiver>> Receivers;

    // The list gets exactly one entry, even for a null receiver, so IsEmptyReceiver is false
    // afterwards. Whoever walks the receivers has to reckon with a null entry.
    static AttackAction Create_Attack(AttackActionType actionType, Ptr<IAttackReceiver> receiver,
                                      AttackRateParam rateParam = {}, AttackSkillParam skillParam = {},
                                      AttackEventParam eventParam = {}, AttackStatusParam statusParam = {},
                                      AttackActionFlag flags = {});
    // Here a skill that skips the damage motion sets IgnoreMotion.
    static AttackAction Create_Attack(AttackActionType actionType,
                                      std::vector<Ptr<IAttackReceiver>> receivers,
                                      AttackRateParam rateParam = {}, AttackSkillParam skillParam = {},
                                      AttackEventParam eventParam = {}, AttackStatusParam statusParam = {},
                                      AttackActionFlag flags = {});
    // Leaves this action as it is and copies the rest of it, which allows the same attack to be
    // aimed at other receivers.
    AttackAction WithoutReceivers() const {
        return {ActionType, Flags, RateParam, SkillParam, EventParam, StatusParam, {}};
    }
    // Looks at the type alone: an action with a type but no receivers is not empty in this sense.
    // A default-constructed one is.
    bool IsEmpty() const { return ActionType == AttackActionType::None; }
    // One common bit is enough. Asked for IgnoreMotion and IgnoreComboCount together, an action
    // with just one of them answers true, so ask twice where both are required.
    bool IsFlag(AttackActionFlag flags) const { return HasAny(Flags, flags); }
    void SetFlag(AttackActionFlag flags, bool val);
    bool IsEmptyReceiver() const { return Receivers.empty(); }
};

struct ExDamageParam {
    battle::CoveringRole CoveringRole = battle::CoveringRole::None;
};

// The sign of Value matters together with Type. A Heal of -50 is damage to oneself and a Heal of 0
// is still a heal, while HP of 0 is still damage. Buff, RemoveBuff and CoveringReceive are neither
// damage nor heal, whatever their value.
struct DamageParam {
    DamageType Type = DamageType::HP;
    data::MultiValue Value;  // a heal below zero is damage to oneself
    bool Critical = false;
    bool IsHeavily = false;
    ExDamageParam ExParam;

    bool IsPureDamage() const { return Type == DamageType::HP && Value.DoubleValue >= 0; }
    bool IsSelfDamage() const { return Type == DamageType::Heal && Value.DoubleValue < 0; }
    // The test to use when the origin does not matter; IsPureDamage alone would miss the loss from
    // a negative heal.
    bool IsDamage() const { return IsPureDamage() || IsSelfDamage(); }
    bool IsHeal() const { return Type == DamageType::Heal && Value.DoubleValue >= 0; }
};

// Starts out as neither hit nor invalid, so a receiver has to set ResultType, or IsHit stays
// false. InvalidReasonType has a meaning only next to Invalid.
struct DamageResult {
    DamageResultType ResultType = DamageResultType::Undefined;
    battle::DamageType DamageType = battle::DamageType::HP;
    data::MultiValue Value;
    bool IsDead = false;
    DamageInvalidReasonType InvalidReasonType = DamageInvalidReasonType::Undefined;
    bool IsHit() const { return ResultType == DamageResultType::Hit; }
};

// The push as worked out for one target: a direction takes the place of the two positions in
// AttackKnockBackParam.
struct KnockBackParam {
    float Power = 0;
    float StopInterval = 0;
    Vector3 Direction;
    // The limit itself counts as strong: 20 does, 19.9 does not.
    bool IsStrongEffect() const { return Power >= 20; }
};

// Who attacks. A cached description goes on when the attacker is gone: a hit can still be attributed to him.
struct IAttacker {
    virtual ~IAttacker() = default;
    virtual bool IsValidInfo() const = 0;
    virtual Ptr<IComboProcessor> ComboProcessor() const = 0;
    virtual Ptr<ITensionGaugeReceiver> TensionGaugeReceiver() const = 0;
    virtual Ptr<IAttackDamageLogger> AttackDamageLogger() const = 0;
    virtual bool IsPlayer() const = 0;
    virtual bool IsUserCharacter() const = 0;
    // The names come back as references, so keep the description alive for as long as they are in
    // use.
    virtual const std::string& UniqueCharacterId() const = 0;
    virtual const std::string& CharacterId() const = 0;
    virtual const std::string& SkillName() const = 0;
    virtual bool IsSameTeam(const Ptr<BaseCharacterController>& characterController) const = 0;
    virtual bool IsSameTeam(const Ptr<ITarget>& target) const = 0;
    virtual bool IsSameCharacter(const Ptr<BaseCharacterController>& characterController) const = 0;
    // Ask for this while the attacker is still there. Once he is gone there is no status left to
    // capture, and the result is itself invalid.
    virtual std::shared_ptr<const IAttacker> ToCachedInfo() const = 0;
    virtual bool IsCachedInfo() const = 0;

    // Absent once the attacker is gone, unless the description is a cached one.
    virtual const data::IBaseObjectStatus* Status() const = 0;
    // Position and forward may be missing, so test them before use. A cached description gives the
    // values from the moment it was made, not where the attacker would be now.
    virtual std::optional<Vector3> AttackerPosition() const = 0;
    virtual std::optional<Vector3> AttackerForward() const = 0;
    virtual Ptr<BaseCharacterController> GetCharacterController() const = 0;  // none for a cached one
};
using AttackerInfo = std::shared_ptr<const IAttacker>;
// The null test comes first, which makes this fit for an AttackerInfo that was never set.
inline bool IsNullOrInvalidAttacker(const AttackerInfo& attacker) {
    return !attacker || !attacker->IsValidInfo();
}

// One queued attack. A damage that is given is not computed.
struct AttackEntry {
    AttackerInfo Attacker;
    AttackAction Action;
    std::optional<DamageParam> Damage;
};

// Kept apart so that the attacking and the receiving side answer the same question in the same
// way. The pointer may be null, and the code that computes damage or writes logs tests for that.
struct IAttackObjectStatus {
    virtual ~IAttackObjectStatus() = default;
    virtual const data::IBaseObjectStatus* QueryObjectStatus() const = 0;
};
struct IAttackObjectBuff {
    virtual ~IAttackObjectBuff() = default;
    virtual Ptr<world::IBuffModule> QueryBuffModule() const = 0;
};
// The living thing behind an attacker description. IsValidAttacker is asked again on each access,
// so a change in its answer shows at once in descriptions already handed out.
struct IAttackerOwner : Implements<IAttackObjectStatus> {
    virtual bool IsValidAttacker() const = 0;
    virtual Ptr<BaseCharacterController> GetCharacterController() const = 0;
};
// The arguments come by value, so a caller that no longer needs its action can move it in. Leaving
// out the damage means it is still to be computed.
struct IAttackMediator {
    virtual ~IAttackMediator() = default;
    virtual void Attack(AttackerInfo attacker, AttackAction action,
                        std::optional<DamageParam> damage = {}) = 0;
};

// Somebody who takes the hits of others.
struct ICoveringOwner {
    virtual ~ICoveringOwner() = default;
    virtual CoveringEffectTypeFlag EffectTypeFlag() const = 0;
    virtual CoveringStatusTargetType StatusTargetType() const = 0;
    virtual Ptr<ITarget> CoveringOwner() const = 0;
};
struct ICoveringReceiver {
    virtual ~ICoveringReceiver() = default;
    virtual Ptr<ICoveringOwner> TryGetCoveringOwner() const = 0;
};
struct ICoveringOwnerGroup {
    virtual ~ICoveringOwnerGroup() = default;
    virtual Ptr<ICoveringOwner> TryGetCoveringOwner() const = 0;
};

struct IAttackReceiver
    : Implements<IAttackObjectStatus, IAttackObjectBuff, ISkillObjectActionHitReceiver, ICoveringReceiver> {
    virtual bool IsValidReceiver() const = 0;
    // The arguments are references for the length of the call. A receiver that needs the attacker
    // or the action later has to keep its own copy.
    virtual DamageResult OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                                  const AttackAction& attackAction,
                                  const Ptr<IDamageUIPresenter>& damageUIPresenter) = 0;
};

}  // namespace game::battle
