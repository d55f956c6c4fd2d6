#include "battle/buffs/BattleBuffs.h"

#include <cmath>

#include "battle/units/Character.h"
#include "data/rows/BuffRows.h"
#include "framework/core/TimeEx.h"
#include "framework/math/EnumFlag.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Animator.h"
#include "platform/collection/ScratchList.h"
#include "platform/math/Random.h"
#include "platform/math/Rounding.h"
#include "ui/effects/EffectInfo.h"
#include "world/models/IMotionPresenter.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

using ExParamKey = data::BuffConstants::BuffExParamKey;

BuffContainer_BaseCharacter::BuffContainer_BaseCharacter(
    const world::BuffContainerCreateBasicParam& basicParam, Ptr<ITarget> owner,
    world::BuffEffectType effectType)
    : BuffContainer_Base(basicParam,
                         world::BuffEffectData(effectType, world::EffectReflectType::AddMultiply,
                                               world::BuffConstants::EffectTime_Instant),
                         world::RawBuffValue::Zero),
      _owner(std::move(owner)),
      _characterController(GetCharacterController(_owner)) {}

// ---- What stops actions

Ptr<world::IMotionPresenter> BuffContainer_ActionInhibitionBase::Motion() const {
    const auto& character = CharacterController();
    return character && _stunMotionHash != 0 ? character->MotionPresenter() : nullptr;
}

void BuffContainer_ActionInhibitionBase::OnRegister() {
    BuffContainer_BaseCharacter::OnRegister();
    if (IsEnded()) return;
    const auto& param = BuffInfo().ExParam();
    const auto motionName = param.GetParam_String(ExParamKey::ActionInhibitio_Motion);
    _stunMotionHash = motionName ? platform::NameHash(*motionName) : DefaultMotionHash();
    _stunMotionPriority = param.GetParam_Int(ExParamKey::ActionInhibition_MotionPriority, 5);

    Handles handles;
    if (const auto motion = Motion()) handles.push_back(motion->AutoReleaseLock(_stunMotionPriority));
    const auto& character = CharacterController();
    if (character) SetupStopStateAutoReleaseObjects(*character, handles);
    SetDispose(_autoRelease, std::make_shared<AutoReleaseObjectBinder>(std::move(handles)));
    if (character) StopSkill(*character);
}

void BuffContainer_ActionInhibitionBase::Update() {
    BuffContainer_BaseCharacter::Update();
    if (IsEnded()) return;
    if (const auto motion = Motion()) motion->PlayMotion(_stunMotionHash, 0, _stunMotionPriority);
}

void BuffContainer_ActionInhibitionBase::OnUnregister() {
    BuffContainer_BaseCharacter::OnUnregister();
    DisposeAndNull(_autoRelease);
    if (const auto motion = Motion()) motion->PlayMotion(AnimationParam::AnimatorHash_Idle);
}

void BuffContainer_ActionInhibitionBase::StopSkill(BaseCharacterController& character) {
    character.CancelSkill(true);
}

void BuffContainer_Stun::SetupStopStateAutoReleaseObjects(BaseCharacterController& character,
                                                          Handles& handles) {
    handles.push_back(character.AutoReleaseStopAllAction());
}

BuffContainer_Sleep::BuffContainer_Sleep(const world::BuffContainerCreateBasicParam& basicParam,
                                         Ptr<ITarget> owner)
    : Implements(basicParam, std::move(owner), world::BuffConstants::BuffEffectType::Condition_Sleep),
      _damagedRemoveRate(BuffInfo().ExParam().GetParam_Float(
          ExParamKey::SleepRemoveDamageRate, GameConfigParam::SleepDefaultDamageRemoveRate)) {}

void BuffContainer_Sleep::OnDamageReceive(const AttackAction& attackAction, const DamageParam& damageParam) {
    if (attackAction.SkillParam.SkillSequenceType == SkillSequenceType::NormalAttack) return;
    if (damageParam.IsPureDamage() && damageParam.Value.DoubleValue < 1) return;
    if (!damageParam.IsDamage() || _damagedRemoveRate < 0) return;
    const bool wakes = _damagedRemoveRate >= 1 || Random::Value() < _damagedRemoveRate;
    if (wakes && Module()) Module()->UnregisterBuff(UniqueId());
}

void BuffContainer_SkillSealed::SetupStopStateAutoReleaseObjects(BaseCharacterController& character,
                                                                 Handles& handles) {
    handles.push_back(character.AutoReleaseCharacterStateFlag(CharacterStateFlag::IgnoreUseSkill));
}

void BuffContainer_Assemble::SetupAssemble(int64_t groupId, const Vector3& position, float effectTime) {
    _groupId = groupId;
    _targetPos = position;
    world::BuffSetupParam param;
    param.EffectTime = effectTime;
    Setup(param);
}

void BuffContainer_Assemble::SetupStopStateAutoReleaseObjects(BaseCharacterController& character,
                                                              Handles& handles) {
    handles.push_back(character.AutoReleaseStopCharacterMove());
    handles.push_back(character.AutoReleaseStopCharacterAttack());
}

void BuffContainer_Assemble::Update() {
    if (const auto& character = CharacterController()) {
        const auto direction = (_targetPos - character->GetTransform()->Position()).Normalized();
        const float step = static_cast<float>(Value().Value_Double0) * TimeEx::GameDeltaTime();
        character->NavMeshController()->SetMomentaryMove(world::MoveVelocityType::WithLink, direction * step);
    }
    BuffContainer_ActionInhibitionBase::Update();
}

// ---- What protects

void BuffContainer_Invincible::OnRegister() {
    BuffContainer_BaseCharacter::OnRegister();
    if (const auto& character = CharacterController(); character && !IsEnded())
        SetDispose(_autoRelease_Invincible, character->AutoReleaseInvincible());
}
void BuffContainer_Invincible::OnUnregister() {
    BuffContainer_BaseCharacter::OnUnregister();
    DisposeAndNull(_autoRelease_Invincible);
}

void BuffContainer_SuperArmor::OnRegister() {
    BuffContainer_BaseCharacter::OnRegister();
    if (const auto& character = CharacterController(); character && !IsEnded())
        SetDispose(_autoRelease_SuperArmor, character->AutoReleaseSuperArmor());
}
void BuffContainer_SuperArmor::OnUnregister() {
    BuffContainer_BaseCharacter::OnUnregister();
    DisposeAndNull(_autoRelease_SuperArmor);
}

CoveringEffectTypeFlag BuffContainer_Covering::GetCoveringEffectTypeFlag() const {
    const auto flags = BuffInfo().ExParam().GetParam_String(ExParamKey::Covering_EffectTypeFlags);
    if (!flags) return CoveringEffectTypeFlag::Damage;
    return WithFlags(ParseStringToEnumFlag<CoveringEffectTypeFlag>(*flags), CoveringEffectTypeFlag::None);
}
CoveringStatusTargetType BuffContainer_Covering::GetCoveringStatusTargetType() const {
    const auto name = BuffInfo().ExParam().GetParam_String(ExParamKey::Covering_StatusTarget);
    return TryParseEnum<CoveringStatusTargetType>(name.value_or(std::string()))
        .value_or(CoveringStatusTargetType::Receiver);
}

// Its effect shows that the owner took a hit for somebody.
void BuffContainer_Covering::OnDamageReceive(const AttackAction&, const DamageParam& damageParam) {
    if (damageParam.ExParam.CoveringRole != CoveringRole::Owner || !BuffVFXMediator()) return;
    const auto effect = BuffVFXMediator()->TryGetEffectInfo(UniqueId());
    if (!effect) return;
    effect->ControllerAction([](ui::IEffectController& controller) {
        const auto animator = controller.AnimationDriver();
        for (int layer = 0; animator && layer < animator->LayerCount(); ++layer) {
            if (!animator->HasState(layer, AnimationParam::AnimatorHash_CoveringOwner)) continue;
            animator->Play(AnimationParam::AnimatorHash_CoveringOwner, layer, 0);
            break;
        }
    });
}

// ---- Damage to those around

void BuffContainer_SpreadDamage::SetupSpreadDamage(const AttackerInfo& attacker,
                                                   const DamageParam& damageParam,
                                                   const AttackSkillParam& skillParam) {
    const double share = BuffInfo().GetEffectValue(1);
    _damageParam = damageParam;
    _damageParam.Value = damageParam.Value.DoubleValue * share;
    _skillParam = skillParam;
    _skillParam.KnockBackParam.Power *= static_cast<float>(share);
    _attackerCache = attacker ? attacker->ToCachedInfo() : nullptr;
}

void BuffContainer_SpreadDamage::Update() {
    const auto mediator = _attackMediatorGetter ? _attackMediatorGetter->SafeGet() : nullptr;
    if (!mediator || !Owner()) return;
    if (const auto& character = CharacterController()) Spread(*character, *mediator);
    BuffContainer_BaseCharacter::Update();
}

void BuffContainer_SpreadDamage::Spread(BaseCharacterController& character, IAttackMediator& mediator) {
    ScratchList<Ptr<ITarget>> near;
    character.CheckTargetIsInRange(
        WithFlags(RelativeTargetFlags::MySideCharacter, RelativeTargetFlags::FieldObject),
        character.TargetRange().GetSafeRadius() + ADD_RANGE, near);
    for (const auto& target : near) {
        if (std::ranges::find(_hitList, target) != _hitList.end()) continue;
        _hitList.push_back(target);
        const auto other = GetCharacterController(target);
        const auto buffs = other ? other->BuffModuleIfCreated() : nullptr;
        if (buffs && buffs->IsBuffExists(Id())) continue;
        auto& knockBack = _skillParam.KnockBackParam;
        knockBack.DirectionType = AttackKnockBackDirectionType::Direction;
        knockBack.HitPosition = target->TargetPosition();
        knockBack.RootPosition = character.GetTransform()->Position();
        mediator.Attack(_attackerCache,
                        AttackAction::Create_Attack(
                            AttackActionType::Attack, target->QueryAttackReceiver(), {}, _skillParam, {}, {},
                            WithFlags(AttackActionFlag::IgnoreSetTarget, AttackActionFlag::IgnoreMotion)),
                        _damageParam);
    }
}

// ---- Damage and healing in intervals

BuffContainer_DoT::BuffContainer_DoT(const world::BuffContainerCreateBasicParam& basicParam,
                                     Ptr<ITarget> owner, AttackMediatorGetterType attackMediatorGetter)
    : Implements(basicParam, world::BuffEffectData(), world::RawBuffValue::Zero),
      _owner(std::move(owner)),
      _attackMediatorGetter(std::move(attackMediatorGetter)) {
    const auto& param = BuffInfo().ExParam();
    DoTFlags = ParseStringToEnumFlag<DoTBuffFlag>(param.GetParam_String(ExParamKey::DoT_Flags, {}));
    if (const auto type = param.GetParam_String(ExParamKey::DoT_EffectType, {}); !type.empty())
        DoTEffectTypeFlags = ParseStringToEnumFlag<battle::DoTEffectTypeFlag>(type);
    if (const auto type = param.GetParam_String(ExParamKey::DoT_CalcType, {}); !type.empty())
        DoTEffectCalcType = ParseEnum<battle::DoTEffectCalcType>(type);
}

void BuffContainer_DoT::SetupFromSkill(const AttackerInfo& attacker) {
    _attackerCache = attacker ? attacker->ToCachedInfo() : nullptr;
}

void BuffContainer_DoT::OnEffect(bool) {
    const double value = QueryCurrentValue().Value_Double0;
    switch (GetEffectType()) {
        case DoTEffectTypeFlag::HP_Heal:
            return OnEffect_HP(value, DamageType::Heal, GetAttackActionFlag());
        case DoTEffectTypeFlag::HP_Damage:
            return OnEffect_HP(value, DamageType::HP, GetAttackActionFlag());
        default:
            return;
    }
}

// Without any flag, those that suit most.
AttackActionFlag BuffContainer_DoT::GetAttackActionFlag() const {
    using Flag = AttackActionFlag;
    static constexpr std::pair<DoTBuffFlag, Flag> c_flags[] = {
        {DoTBuffFlag::IgnoreNotification, Flag::IgnoreNotification},
        {DoTBuffFlag::IgnoreComboCount, Flag::IgnoreComboCount},
        {DoTBuffFlag::IgnoreMotion, Flag::IgnoreMotion},
        {DoTBuffFlag::ForceDamageText, Flag::ForceDamageText},
        {DoTBuffFlag::IgnoreDamageText, Flag::IgnoreDamageText},
        {DoTBuffFlag::SkipZeroDamage, Flag::SkipZeroDamage},
    };
    const auto own = DoTFlags != DoTBuffFlag::None
                         ? DoTFlags
                         : WithFlags(WithFlags(DoTBuffFlag::IgnoreComboCount, DoTBuffFlag::ForceDamageText),
                                     DoTBuffFlag::SkipZeroDamage);
    auto flags = Flag::IgnoreSetTarget;
    for (const auto& [flag, actionFlag] : c_flags) {
        if (HasAny(own, flag)) flags = WithFlags(flags, actionFlag);
    }
    return flags;
}

DoTEffectTypeFlag BuffContainer_DoT::GetEffectType() const {
    const auto set = SplitEnumFlag(DoTEffectTypeFlags);
    return set.empty() ? DoTEffectTypeFlag::HP_Damage : set.front();
}

void BuffContainer_DoT::OnEffect_HP(double value, DamageType damageType, AttackActionFlag flags) {
    const auto owner = ValidTarget(_owner);
    const auto mediator = _attackMediatorGetter ? _attackMediatorGetter->SafeGet() : nullptr;
    if (!owner || !mediator) return;
    if (value < 0) {
        const bool isReversed = HasAny(DoTFlags, DoTBuffFlag::AllowMinusDamage);
        value = isReversed ? -value : 0;
        if (isReversed) damageType = damageType == DamageType::HP ? DamageType::Heal : DamageType::HP;
    }
    mediator->Attack(_attackerCache,
                     AttackAction::Create_Attack(AttackActionType::Dot, owner->QueryAttackReceiver(), {}, {},
                                                 {}, {}, flags),
                     DamageParam{damageType, CalcFixDamage(DoTEffectCalcType, value)});
}

int BuffContainer_DoT::CalcFixDamage(battle::DoTEffectCalcType calcType, double value) const {
    switch (calcType) {
        case DoTEffectCalcType::Real:
            return ToInt(value);
        case DoTEffectCalcType::Rate: {
            const auto character = GetCharacterController(_owner);
            const double maxHP = character ? static_cast<double>(character->BaseStatus().MaxHP()) : 0;
            return ToInt(RoundHalfToEven(static_cast<float>(maxHP * value)));
        }
        default:
            throw ArgumentOutOfRangeException("DoTEffectCalcType");
    }
}

}  // namespace game::battle
