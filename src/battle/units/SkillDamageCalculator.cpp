/*
 * Works out the rate a skill action strikes with from its base power and the situation at the
 * moment of the call. Calculate picks one measure by type, and the helpers above it turn HP,
 * living party members, buff counts or status differences into a share from 0 to 1. That share
 * then blends between the first value and the full base power. Default and MaxHpRate bypass the
 * blend. Nothing is stored between calls, so the result follows the statuses as they stand.
 */
#include "battle/units/SkillDamageCalculator.h"

#include <algorithm>
#include <cmath>

#include "platform/math/Maths.h"
#include "platform/object/Exception.h"

namespace game::battle {

namespace {

using data::SkillObjectActionEffectDamageCalculateType;
using data::ValueAt;

float HpRate(const data::IBaseObjectStatus& status) {
    // Both sides become float before the division, so whole-number HP keeps its fraction: 300 of
    // 1200 gives 0.25, not 0.
    return static_cast<float>(status.HP()) / static_cast<float>(status.MaxHP());
}

// How far HP has fallen towards the threshold.
float HpLess(const data::IBaseObjectStatus* status, float threshold) {
    if (!status) return 0;
    const float lost = 1 - HpRate(*status);
    // A threshold of 1 would divide by zero, so it gives the full share at any HP. Otherwise, with
    // a threshold of 0.2 and HP at 60%, 0.4 / 0.8 gives 0.5, and the share is full from 20% down.
    return threshold == 1 ? 1 : Maths::Clamp01(lost / (1 - threshold));
}

float HpMore(const data::IBaseObjectStatus* status, float threshold) {
    if (!status) return 0;
    // Reaches 1 at the threshold and stays there: HP at 25% with a threshold of 0.5 gives 0.5. A
    // threshold of 0 is replaced by 1, which avoids the division by zero and makes the share the
    // plain HP rate.
    return Maths::Clamp01(HpRate(*status) / (threshold == 0 ? 1 : threshold));
}

float MemberLess(const Ptr<ISkillOwnerGroup>& group, float threshold) {
    const auto members = group->Members();
    const auto alive =
        std::ranges::count_if(members, [](const auto& member) { return member && !member->IsDead(); });
    // One member is taken off both counts, so the share measures the others. With nobody alive the
    // count is held at 0, and a group for one has no others, so left is 0.
    const int others = group->MaxMemberCount() - 1;
    const float left =
        others < 1 ? 0 : static_cast<float>(std::max<int64_t>(alive - 1, 0)) / static_cast<float>(others);
    const float gone = threshold == 1 ? 1 : Maths::Clamp01((1 - left) / (1 - threshold));
    // The cube keeps the gain small until most are gone. With 3 of 5 alive and a threshold of 0,
    // left is 2/4, gone is 0.5 and the share is 0.125.
    return gone * gone * gone;
}

float BuffCount(const Ptr<ISkillOwnerBuff>& buff, const Ptr<ISkillBehaviorMasterManager>& masters,
                const std::string& filterId, float cap) {
    // A cap of 0 leaves here, before it could become a divisor.
    if (!buff || cap == 0) return 0;
    const auto filters = masters->GetSkillObjectObjectActionEffectFilters(filterId);
    return Maths::Clamp01(static_cast<float>(buff->CalculateBuffCount(filters)) / cap);
}

float HigherStatus(const data::IBaseObjectStatus* higher, const data::IBaseObjectStatus* lower,
                   data::SkillObjectActionEffectStatusType status, const data::SkillValues& values) {
    // The two enums are matched by number, so their values must stay aligned. The range check
    // stops a number outside MaxHP to Speed before it reaches GetStatus.
    const auto type = static_cast<data::StatusType>(status);
    if (type < data::StatusType::MaxHP || type > data::StatusType::Speed)
        throw ArgumentOutOfRangeException("statusType: " + std::to_string(static_cast<int>(status)));
    const auto difference = static_cast<float>(GetStatus(higher, type) - GetStatus(lower, type));
    const float upperBound = ValueAt(values, 1);
    const float lowerBound = ValueAt(values, 2);
    // Equal bounds leave no slope to divide by, so the share becomes a step that is full just
    // above the bound. With an upper bound of 100, a lower bound of 0 and a difference of 25, the
    // line below gives 0.25.
    if (upperBound == lowerBound) return difference > lowerBound ? 1 : 0;
    return Maths::Clamp01((difference - lowerBound) / (upperBound - lowerBound));
}

}  // namespace

float SkillDamageCalculator::Calculate(SkillObjectActionEffectDamageCalculateType calculateType,
                                       const data::SkillValues& values, float basePower,
                                       const Ptr<IReadOnlySkillOwner>& skillOwner,
                                       const Ptr<IAttackReceiver>& receiver,
                                       const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager,
                                       const std::string& damageCalcTarget,
                                       data::SkillObjectActionEffectStatusType status) {
    const auto from = [&](float share) {
        // basePower is handed over as the fallback for the first value. With a first value of 40,
        // a base power of 100 and a share of 0.25, the result is 55.
        const float least = ValueAt(values, 0, basePower);
        return least + (basePower - least) * share;
    };
    // Stays null without a receiver. The HP helpers then give a share of 0, and MaxHpRate
    // multiplies by 1.
    const auto* target = receiver ? receiver->QueryObjectStatus() : nullptr;
    using enum SkillObjectActionEffectDamageCalculateType;
    switch (calculateType) {
        case Default:
            return basePower;
        case MaxHpRate:
            return basePower * (target ? static_cast<float>(target->MaxHP()) : 1);
        case SelfHpRateLessEnhance:
            return from(HpLess(&skillOwner->Status(), ValueAt(values, 1, 0)));
        case SelfHpRateMoreEnhance:
            return from(HpMore(&skillOwner->Status(), ValueAt(values, 1, 1)));
        case TargetHpRateLessEnhance:
            return from(HpLess(target, ValueAt(values, 1, 0)));
        case TargetHpRateMoreEnhance:
            return from(HpMore(target, ValueAt(values, 1, 1)));
        case MemberLessEnhance:
            return from(MemberLess(skillOwner->GetGroup(), ValueAt(values, 1, 0)));
        case SelfStatusCountEnhance:
            return from(BuffCount(skillOwner->SkillOwnerBuff(), skillBehaviorMasterManager, damageCalcTarget,
                                  ValueAt(values, 1)));
        case TargetStatusCountEnhance:
            return from(BuffCount(receiver->SkillOwnerBuff(), skillBehaviorMasterManager, damageCalcTarget,
                                  ValueAt(values, 1)));
        case SelfHigherStatusEnhance:
            // The order of the two statuses sets the sign of the difference, and the target's case
            // below swaps them.
            return from(HigherStatus(&skillOwner->Status(), target, status, values));
        case TargetHigherStatusEnhance:
            return from(HigherStatus(target, &skillOwner->Status(), status, values));
    }
    throw ArgumentOutOfRangeException("calculateType: " + std::to_string(static_cast<int>(calculateType)));
}

}  // namespace game::battle
