#include "battle/units/BattleUtility.h"

#include "battle/control/SkillSettingAgent.h"
#include "battle/field/FieldObject.h"
#include "data/rows/SkillRows.h"
#include "framework/core/ComponentCache.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/GameConstants.h"
#include "platform/camera/Renderer.h"
#include "platform/physics/Physics.h"
#include "world/common/GameUtility.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

EnumElementType BattleObjectUtility::GetGroundElement(const Vector3& position,
                                                      std::optional<Vector3> direction,
                                                      std::optional<Vector3> offset,
                                                      std::optional<float> maxDistance) {
    constexpr int groundLayerMask = 1 << 7;
    const Ray ray{position + offset.value_or(Vector3{0, 5, 0}), direction.value_or(Vector3{0, -1, 0})};
    RaycastHit hit;
    if (!Physics::RaycastNearest(ray, maxDistance.value_or(10), hit, groundLayerMask,
                                 QueryTriggerInteraction::Collide)) {
        return EnumElementType::Unknown;
    }
    const auto& tag = hit.GetSceneObject()->Tag();
    return TagName::HasName(tag) ? ParseEnum(tag, EnumElementType::Unknown) : EnumElementType::Unknown;
}

CameraShakeParam BattleUtility::GetCameraShakeParam(CameraShakeCreateType type,
                                                    const AttackAction& attackAction) {
    const bool shakes = type == CameraShakeCreateType::Explosion ||
                        (type == CameraShakeCreateType::ContinuationExplosion &&
                         !attackAction.IsFlag(AttackActionFlag::ContinuationAttack));
    return shakes ? GameConfigParam::CameraShake_Battle_ExplosionAttack : CameraShakeParam::Empty;
}

Ptr<Transform> BattleUtility::GetSkillRoot() {
    const auto root = FindSceneObject("SkillRoot");
    return (root ? root : SceneObject::Create("SkillRoot"))->GetTransform();
}

void BattleUtility::PaintStand(const SceneObject& model, const Color& color) {
    for (const auto& renderer : model.GetComponentsInChildren<Renderer>(true)) {
        if (renderer->GetSceneObject()->Name() == "Stand") renderer->SetColor(color);
    }
}

Task<ui::EffectInfoRef> BattleUtility::PlaySkillReadyEffect(Ptr<BaseBattleObjectController> controller,
                                                            ui::EffectType effectType,
                                                            CancellationToken token) {
    if (const auto motion = controller->MotionPresenter())
        co_await motion->WaitPlayMotion(AnimationParam::AnimatorHash_Idle);
    token.ThrowIfCancellationRequested();
    co_return co_await controller->PlayEffect("Skill_Ready", effectType);
}

world::Range BattleUtility::CreateSkillRange(const data::Skill& skill, const Vector3& targetPosition,
                                             const ISkillSettingAgent& agent, const Ptr<Transform>& transform,
                                             float timingRate) {
    return CreateSkillRange(skill.SkillVariableRange, targetPosition, agent, transform,
                            skill.GetTimingLength(timingRate));
}

world::Range BattleUtility::CreateSkillRange(const data::SkillVariableRangeDefinition& skillVariableRange,
                                             const Vector3& targetPosition, const ISkillSettingAgent& agent,
                                             const Ptr<Transform>& transform, float timingLength) {
    using Type = data::SkillVariableRangeType;
    const auto executor = agent.ExecutorPosition();
    switch (skillVariableRange.RangeType) {
        case Type::Rectangle: {
            const float radius = agent.ExecutorRange().GetSafeRadius();
            const auto way = targetPosition - executor;
            transform->SetPosition(executor);
            transform->SetRotation(Quaternion::LookRotation(Vector3{way.x, 0, way.z}.Normalized()));
            return world::RangeRectangle({skillVariableRange.Width(), 1, timingLength - radius},
                                         {0, 0, timingLength * 0.5f + radius}, transform);
        }
        case Type::Circle:
            transform->SetPosition(skillVariableRange.IsFixedCenter() ? executor : targetPosition);
            return world::RangeSphere(timingLength, transform);
        case Type::FanRadius:
            transform->SetPosition(skillVariableRange.IsFixedCenter() ? executor : targetPosition);
            return world::RangeFan(timingLength, skillVariableRange.FanAngle(), transform);
        case Type::FanAngle:
            return {};
    }
    throw ArgumentOutOfRangeException("RangeType");
}

data::MultiValue BattleUtility::CountTotalDamage(const data::MultiValue& total,
                                                 const DamageParam& damageParam,
                                                 std::optional<int64_t> maxDamage) {
    if (damageParam.Type != DamageType::HP) return total;
    return CountTotalDamage(total, world::GameUtility::GetDamageFromMultiValue(damageParam.Value), maxDamage);
}
data::MultiValue BattleUtility::CountTotalDamage(const data::MultiValue& total, int64_t damage,
                                                 std::optional<int64_t> maxDamage) {
    if (damage < 0) return total;
    const auto sum = total + data::MultiValue(damage);
    return maxDamage ? sum.Max(*maxDamage) : sum;
}

float BuffSkillCoolTimeCalculator::CalcBuffSkillCoolTimeValue(BaseCharacterController& controller,
                                                              float coolTime) {
    const auto module = controller.BuffModuleIfCreated();
    if (!module) return coolTime;
    const auto effect = data::BuffConstants::BuffEffectType::Param_SkillCoolTimeDownRate;
    return std::max(0.0f, static_cast<float>(module->CalculateBuffValue(effect, coolTime).DoubleValue));
}

void BattleUtility::ApplyKnockBack(const Ptr<world::NavMeshController>& navMeshController,
                                   const Ptr<world::IMotionPresenter>& motionPresenter,
                                   const KnockBackParam& knockBackParam, OnKnockBackStop onStop) {
    PlayKnockBackMotion(motionPresenter, knockBackParam);
    navMeshController->GetContinuationMove().Set(
        knockBackParam.Direction * (knockBackParam.Power * 0.8f), 0.1f, 0.1f,
        [onStop = std::move(onStop),
         interval = knockBackParam.StopInterval](world::ContinuationMoveStopType type) {
            if (onStop) onStop(interval, type);
        },
        world::ContinuationMoveFlag::CallStopEvenDisable);
}

void BattleUtility::PlayKnockBackMotion(const Ptr<world::IMotionPresenter>& motionPresenter,
                                        const KnockBackParam& knockBackParam) {
    if (!motionPresenter) return;
    motionPresenter->PlayMotion(knockBackParam.IsStrongEffect() ? AnimationParam::AnimatorHash_DamageL
                                                                : AnimationParam::AnimatorHash_DamageS);
}

Ptr<ITarget> BattleUtility::SearchNearestTarget(const Ptr<world::NavMeshController>& navMeshController,
                                                const std::vector<Ptr<ITarget>>& targets) {
    Ptr<ITarget> nearest;
    std::optional<float> shortest;
    for (const auto& target : targets) {
        const auto way = navMeshController->RootScan(target->QueryEventOwner()->EventOwnerPosition());
        if (!way || (shortest && *way >= *shortest)) continue;
        shortest = way;
        nearest = target;
    }
    return nearest;
}

namespace {

bool IsLiving(const Ptr<ITarget>& target) {
    return !IsNullOrInvalidTarget(target) && !target->TargetState().IsDead;
}
bool IsWhole(const Ptr<FieldObjectController>& fieldObject) {
    return !fieldObject->IsBreaked && !fieldObject->IsDeleting();
}

}  // namespace

bool BattleUtility::IsValidFieldObject(const Ptr<ITarget>& target) {
    const auto fieldObject = IsLiving(target) ? GetFieldObjectController(target) : nullptr;
    return fieldObject &&
           (fieldObject->Type() == FieldObjectType::Coin ||
            fieldObject->Type() == FieldObjectType::Breakable) &&
           IsWhole(fieldObject);
}
bool BattleUtility::IsValidCharacter(const Ptr<ITarget>& target) {
    const auto character = IsLiving(target) ? GetCharacterController(target) : nullptr;
    return character && !character->IsDead();
}
bool BattleUtility::IsValidDestroyableTarget(const Ptr<ITarget>& target) {
    if (IsValidCharacter(target)) return true;
    const auto fieldObject = IsLiving(target) ? GetFieldObjectController(target) : nullptr;
    return fieldObject && fieldObject->Type() == FieldObjectType::Breakable && IsWhole(fieldObject);
}

std::pair<Vector3, Vector3> BattleUtility::GetBrowAwayParameters(const Ptr<Transform>& transform,
                                                                 const DyingInfo& dyingInfo) {
    const auto start = transform->Position();
    const auto& action = dyingInfo.AttackAction;
    if (action.ActionType == AttackActionType::Attack &&
        action.SkillParam.SkillSequenceType != SkillSequenceType::NormalAttack) {
        const auto direction = action.SkillParam.KnockBackParam.CalcDirectionFromHitPosition(start);
        return {start, direction * 80 + Vector3{0, 80, 0}};
    }
    const auto way = start - dyingInfo.AttackerPosition;
    return {start, Vector3{way.x, 0, way.z}.Normalized() * 60 + Vector3{0, 40, 0}};
}

}  // namespace game::battle
