#include "framework/settings/MotionParams.h"

#include <algorithm>
#include <cmath>

#include "framework/settings/AnimationParam.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"

namespace game {

RECORDS(CameraParam)

MotionPriorityParam MotionPriorityParam::Of(std::string_view name, int priority) {
    return {platform::NameHash("is" + std::string(name)), platform::NameHash(name), priority};
}

const std::vector<MotionCondition>& MotionParamList::ConditionList() {
    static const std::vector<MotionCondition> s_list = {
        {MotionId::Create_Trigger(AnimationParam::TriggerHash_WalkEnd),
         {MotionConditionType::Allow, {AnimationParam::AnimatorHash_Walk}, {}}},
        {MotionId::Create_Trigger(AnimationParam::TriggerHash_Jump),
         {MotionConditionType::Deny, {AnimationParam::AnimatorHash_Jump}, {}}},
    };
    return s_list;
}

const std::vector<MotionPriorityParam>& MotionParamList::PriorityParamList() {
    static const std::vector<MotionPriorityParam> s_list = {
        MotionPriorityParam::Of("EnemyDead", 10), MotionPriorityParam::Of("SkillDead", 10),
        MotionPriorityParam::Of("DropDead", 10),  MotionPriorityParam::Of("Happy", 10),
        MotionPriorityParam::Of("Stun", 15),      MotionPriorityParam::Of("Skill", 20),
        MotionPriorityParam::Of("DamageL", 35),   MotionPriorityParam::Of("DamageS", 40),
        MotionPriorityParam::Of("Attack", 40),    MotionPriorityParam::Of("Jump", 50),
        MotionPriorityParam::Of("Walk", 50),      MotionPriorityParam::Of("Kyorokyoro", 100),
        MotionPriorityParam::Of("Idle", 1000),
    };
    return s_list;
}

float MoveBrakingParam::CalcSpeedRate(const WrappedFloat& currentDistance, float thresholdDistance,
                                      float valueWithoutDistance) const {
    if (!currentDistance.HasValue()) return valueWithoutDistance;
    if (currentDistance.IsInfinity()) return MaxSpeed;
    const float ratio = (*currentDistance.Value() - StopDistance) / (Distance + thresholdDistance);
    const float rate = Type == MoveBrakingType::Linear ? Power * ratio : std::pow(ratio, Power);
    return rate < MinSpeed ? MinSpeed : rate > MaxSpeed ? MaxSpeed : rate;
}

}  // namespace game
