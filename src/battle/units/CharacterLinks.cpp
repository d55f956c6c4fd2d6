#include <algorithm>
#include <cmath>

#include "battle/ai/AIController.h"
#include "battle/ai/SkillBridge.h"
#include "battle/flow/BattleMediators.h"
#include "battle/skills/SkillExecutorController.h"
#include "battle/units/AttackDamageEvent.h"
#include "battle/units/BuffHooks.h"
#include "battle/units/Character.h"
#include "data/rows/SkillRows.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/collection/ScratchList.h"
#include "platform/math/Random.h"
#include "ui/effects/EffectManager.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/BuffUtility.h"
#include "world/movement/NavMeshController.h"

// What ties a battle character to skills, buffs and its AI.
namespace game::battle {

using data::BuffConstants;
using EffectType = BuffConstants::BuffEffectType;

// ---- Skills

const data::Skill& BaseCharacterController::Skill() const { return data::Skill::Empty; }
const data::Skill& BaseCharacterController::SpecialSkill() const { return data::Skill::Empty; }

bool BaseCharacterController::IsSkillAvailable() const {
    return !IsInSkill() && !IsCharacterStateFlag(CharacterStateFlag::IgnoreUseSkill) && !IsDead() &&
           !Skill().IsEmpty();
}

void BaseCharacterController::CancelSkill(bool lockContextOnly) {
    const auto mediator = SkillMediatorGetter ? SkillMediatorGetter->SafeGet() : nullptr;
    if (mediator) mediator->CancelSkill(this, SkillSequenceType::Skill, lockContextOnly);
}

Task<> BaseCharacterController::CacheSkillEffect(
    std::shared_ptr<const RegisteredSkillSequenceData> skillSequenceData) {
    const auto effects = ui::EffectManager::GetInstance();
    if (!skillSequenceData || !effects) co_return;
    for (const auto& name : skillSequenceData->EffectNames) {
        const auto count = skillSequenceData->PreloadCountDic.find(name);
        co_await effects->PreloadEffect(
            name, {}, {}, GetCancellationToken(),
            count == skillSequenceData->PreloadCountDic.end() ? 0 : count->second);
    }
}

Vector3 BaseCharacterController::GetSkillOwnerPosition() const { return GetTransform()->Position(); }

float BaseCharacterController::GetDirection() const {
    const auto forward = GetTransform()->Forward();
    return std::atan2(forward.x, forward.z) * 57.29578f;
}

Vector3 BaseCharacterController::GetSize() const {
    switch (OwnRange.RangeType()) {
        case world::RangeType::Rectangle:
            return OwnRange.Bounds().extents * 2;
        case world::RangeType::Sphere:
            return Vector3::One * (OwnRange.Radius() * 2);
        default:
            throw ArgumentOutOfRangeException("RangeType");
    }
}

bool BaseCharacterController::IsInSkillExecuting() const {
    return _skillExecutorController && _skillExecutorController->IsInControlAsOwner() && IsInSkill();
}
bool BaseCharacterController::IsInSkillFollowing() const {
    return _skillExecutorController && _skillExecutorController->IsInControlAsFollower() && IsInSkill();
}
bool BaseCharacterController::IsSkillMoveReady() const {
    const auto state = GetMovableState();
    return state == MovableStateType::Available || state == MovableStateType::PriorityMoveOnly;
}
std::string BaseCharacterController::DebugName() const { return GetSceneObject()->Name(); }
Ptr<ISkillOwnerBuff> BaseCharacterController::SkillOwnerBuff() const {
    return const_cast<BaseCharacterController*>(this);
}

AutoReleaseHandle BaseCharacterController::LockOnExecuting(const SkillOwnerLockParam& param) {
    return _skillExecutorController->TryToControl(param);
}

// These outlive the owner's death.
AutoReleaseHandle BaseCharacterController::ApplyBuffEffect(const std::vector<std::string>& buffIds) {
    const auto keepDead = [](world::BuffContainer_Base& container) {
        container.SetFlags(world::BuffFlag::KeepDead, true);
    };
    auto holder = std::make_shared<world::BuffHolder>(BuffModule());
    for (const auto& id : buffIds) {
        world::BuffCreateParam param;
        param.SetupAction = param.SubSetupAction = keepDead;
        holder->Add(BuffModule()->RegisterCreateBuff(world::BuffId(id), param));
    }
    return OnRelease([holder] { holder->Dispose(); });
}

AutoReleaseHandle BaseCharacterController::OnHitAction(const SkillObjectActionHitResult& hitResult) {
    const auto ai = BaseAIController();
    return ai ? AttackStrategy_SkillBridge::AddTo(*ai, hitResult) : nullptr;
}

// ---- Buffs of each frame

Ptr<world::IBuffModule> BaseCharacterController::BuffModule() {
    if (!_buffModule) _buffModule = CreateBuffModule();
    return _buffModule;
}

bool BaseCharacterController::IsValidBuffTarget(world::BuffTarget target) const {
    switch (target) {
        case world::BuffTarget::All:
            return true;
        case world::BuffTarget::Player:
            return TargetOwnerInfo().IsPlayer();
        case world::BuffTarget::Enemy:
            return TargetOwnerInfo().IsEnemy();
        default:
            return false;
    }
}

namespace {

float BuffedRate(const world::IBuffModule& module, world::BuffEffectType effectType) {
    return module.CalculateBuffValue(effectType, world::MultiValue(1)).Cast_D2F();
}

}  // namespace

void BaseCharacterController::UpdateBuff() {
    const auto module = BuffModule();
    if (!module || !module->IsBuffCollectionCreated()) return;
    _buffModule->Update();
    UpdateBuffActionSpeed(*module);
    auto& speeds = SpeedLayer();
    speeds.SetSpeed(SpeedLayerType::BuffMove,
                    SpeedLayerParam::Create_Move(BuffedRate(*module, EffectType::Param_MoveSpeed)));
    speeds.SetSpeed(SpeedLayerType::BuffMotion,
                    SpeedLayerParam::Create_Motion(BuffedRate(*module, EffectType::Param_MotionSpeed)));
}

void BaseCharacterController::UpdateBuffActionSpeed(world::IBuffModule& updatedBuffModule) {
    SetBuffActionSpeed(updatedBuffModule.FindBuffExists_EffectType(EffectType::Invalid_ActionSpeed)
                           ? 0
                           : BuffedRate(updatedBuffModule, EffectType::Param_ActionSpeed));
}

void BaseCharacterController::SetBuffActionSpeed(float speed) {
    SpeedLayer().SetSpeed(SpeedLayerType::BuffAction, SpeedLayerParam::Create(speed));
}

// ---- Buffs that attacks bring and take

void BaseCharacterController::RegisterBuff(const AttackerInfo& attacker, int64_t value,
                                           const DamageParam& param, const AttackAction& attackAction,
                                           const Ptr<IDamageUIPresenter>& damageUIPresenter) {
    const IAttackDamageEvent::Hit hit{attacker, param, attackAction, damageUIPresenter};
    const auto damageEvent = attackAction.EventParam.AttackDamageEvent;
    if (damageEvent && !damageEvent->OnPreRegisterCreateBuff(*this, value, hit)) {
        damageEvent->OnPostRegisterCreateBuff(*this, value, hit, nullptr);
        return;
    }

    const auto module = BuffModule();
    const auto& skill = attackAction.SkillParam;
    const bool isRangeBuff = skill.BuffScopeType == data::SkillObjectActionEffectBuffScopeType::Range;
    const auto comesFromRange = [&](const Ptr<world::BuffContainer_Base>& container) {
        return container->SkillRange().IsValidRange() &&
               container->SkillRange().Anchor() == skill.Range.Anchor();
    };
    world::BuffHolder holder(module);
    for (const auto& id : skill.BuffIds) {
        const world::BuffId buffId(id);
        const auto present = module->CachedEnumerateBuffContainer(buffId);
        if (isRangeBuff && std::ranges::any_of(present, comesFromRange)) continue;
        world::BuffCreateParam create;
        if (damageEvent) {
            create.SetupAction = create.SubSetupAction = [&](world::BuffContainer_Base& container) {
                damageEvent->OnRegisterCreateBuff(container, value, hit);
            };
        }
        if (isRangeBuff) create.SkillRange = skill.Range;
        create.AgentRange = TargetRange();
        holder.Add(module->RegisterCreateBuff(buffId, create));
    }
    if (damageEvent) damageEvent->OnPostRegisterCreateBuff(*this, value, hit, &holder);
}

void BaseCharacterController::UnRegisterBuff(const AttackAction& attackAction) {
    ScratchList<Ptr<world::BuffContainer_Base>> removed;
    GetFilteredRemoveBuff(removed, attackAction.SkillParam.RemoveBuff);
    for (const auto& container : removed) BuffModule()->UnregisterBuff(container->UniqueId());
}

void BaseCharacterController::GetFilteredRemoveBuff(
    world::BuffContainerList& buffList,
    const data::SkillObjectActionEffectRemoveBuffDefinition& definition) const {
    buffList.clear();
    const auto collection = _buffModule ? _buffModule->BuffCollectionIfCreated() : nullptr;
    if (definition.IsEmpty() || !collection) return;

    collection->GetAllContainerList(buffList);
    std::ranges::reverse(buffList);
    const auto category = definition.BuffEffectCategory.value_or(data::EnumBuffEffectCategory::None);
    const world::BuffEffectType effectType(definition.RemoveEffectType);
    std::erase_if(buffList, [&](const Ptr<world::BuffContainer_Base>& container) {
        if (category != data::EnumBuffEffectCategory::None && container->GetBuffEffectCategory() != category)
            return true;
        if (!definition.RemoveEffectType.empty() &&
            (!container->Effect() || container->Effect()->EffectType() != effectType)) {
            return true;
        }
        return container->IsFlag(world::BuffFlag::KeepDead) || container->SkillRange().IsValidRange();
    });
    if (definition.RemoveCount && static_cast<int>(buffList.size()) > *definition.RemoveCount)
        buffList.resize(std::max(*definition.RemoveCount, 0));
}

// ---- Resistance to bad conditions

// Each attempt that is resisted makes the next one likelier, each that takes hold makes it harder.
bool BaseCharacterController::ResistBuff(world::BuffEffectType effectType, float effectValue) {
    const std::string key(effectType.Raw());
    const auto tolerance = _buffToleranceValue.find(key);
    const auto stock = _buffStockValue.find(key);
    const float probability =
        ((stock == _buffStockValue.end() ? 0 : stock->second) + effectValue) /
        (tolerance == _buffToleranceValue.end() ? GameConfigParam::InitialTolerance : tolerance->second);
    return GetConditionResistValue(effectType, probability) < Random::Value();
}

float BaseCharacterController::GetConditionResistValue(world::BuffEffectType effectType,
                                                       float probability) const {
    const auto resistType = BuffConstants::ConvertBadStatusResistType(effectType);
    if (!resistType || !_buffModule) return probability;
    return _buffModule->CalculateBuffValue(*resistType, world::MultiValue(probability)).Cast_D2F();
}

void BaseCharacterController::OnPostResistBuff(world::BuffEffectType effectType, float stackValue,
                                               float resistValue, bool resisted) {
    const std::string key(effectType.Raw());
    if (resisted) {
        _buffStockValue[key] += stackValue;
        return;
    }
    if (const auto stock = _buffStockValue.find(key); stock != _buffStockValue.end()) stock->second = 0;
    auto& tolerance = _buffToleranceValue.try_emplace(key, GameConfigParam::InitialTolerance).first->second;
    tolerance = std::min(tolerance + resistValue, GameConfigParam::ToleranceLimit);
}

void BaseCharacterController::OnRemoveBuff(world::BuffEffectType effectType) {
    _buffStockValue.erase(std::string(effectType.Raw()));
}
void BaseCharacterController::ResetBuffResistant() {
    _buffStockValue.clear();
    _buffToleranceValue.clear();
}

// ---- Covering others

namespace {

Ptr<ICoveringBuff> FirstCovering(const Ptr<world::IBuffModule>& module) {
    if (!module) return nullptr;
    ScratchList<Ptr<ICoveringBuff>> containers;
    module->GetContainerFromEffectTypeList<ICoveringBuff>(containers, EffectType::Condition_Covering);
    return containers.empty() ? nullptr : containers.front();
}

}  // namespace

CoveringEffectTypeFlag BaseCharacterController::EffectTypeFlag() const {
    const auto covering = FirstCovering(_buffModule);
    return covering ? covering->GetCoveringEffectTypeFlag() : CoveringEffectTypeFlag::None;
}
CoveringStatusTargetType BaseCharacterController::StatusTargetType() const {
    const auto covering = FirstCovering(_buffModule);
    return covering ? covering->GetCoveringStatusTargetType() : CoveringStatusTargetType::None;
}
Ptr<ITarget> BaseCharacterController::CoveringOwner() const {
    return const_cast<BaseCharacterController*>(this);
}

// ---- The AI

void BaseCharacterController::SetBaseAIController(Ptr<battle::BaseAIController> controller) {
    _baseAIController = std::move(controller);
}
Ptr<ITarget> BaseCharacterController::AIOwner() const { return const_cast<BaseCharacterController*>(this); }
Ptr<IAIQueryState> BaseCharacterController::QueryAIQueryState() const {
    return const_cast<BaseCharacterController*>(this);
}

Ptr<ITarget> BaseCharacterController::CurrentTarget() const {
    const auto ai = BaseAIController();
    return ai ? ai->CurrentTarget().Target() : nullptr;
}
void BaseCharacterController::ResetTarget(bool resetKeepTarget) {
    BaseAIController()->ResetTarget(resetKeepTarget);
}

bool BaseCharacterController::SetTargetAndInBattle(const Ptr<ITarget>& target) {
    const auto ai = BaseAIController();
    if (IsCharacterStateFlag(CharacterStateFlag::IgnoreSetInBattleTarget) || !ai->SetCurrentTarget(target))
        return false;
    ai->SetInBattle(true);
    return true;
}

void BaseCharacterController::ChangeInBattleFromInBattleCharacter(
    const Ptr<BaseCharacterController>& inBattleCharacter) {
    const auto ai = BaseAIController();
    if (!inBattleCharacter || inBattleCharacter.Get() == this ||
        IsCharacterStateFlag(CharacterStateFlag::IgnoreChangeInBattleTarget) ||
        !ai->IsStateFlag_TargetSearchable() || ai->IsStateFlag(AIStateFlag::FixedTarget)) {
        return;
    }
    ai->SetCurrentTarget(SearchTarget());
}

void BaseCharacterController::OnChangeTarget(const AIChangeTargetInfo& changeTargetInfo) {
    CallEventListener({world::EventSubscribeType::Character_ChangeTarget, {}}, changeTargetInfo);
}

void BaseCharacterController::OnAttackAction(const AttackAction& action) {
    CallEventListener({world::EventSubscribeType::Character_AttackAction, {}}, action);
    const auto mediator = AttackMediatorGetter ? AttackMediatorGetter->SafeGet() : nullptr;
    if (mediator) mediator->Attack(QueryAttacker(), action);
}

void BaseCharacterController::OnAIAction(AIActionType action) {
    const auto motion = MotionPresenter();
    if (action == AIActionType::IdleAction && motion)
        motion->SetMotionTrigger(AnimationParam::TriggerHash_Kyorokyoro);
}

}  // namespace game::battle
