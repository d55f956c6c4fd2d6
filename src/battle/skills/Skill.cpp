/*
 * Works out where a skill's range points, how large it is and where it ends, from a base point, a
 * touched point and a timing.
 */
#include "battle/skills/Skill.h"

#include "battle/skills/ObjectAction.h"
#include "data/rows/SkillRows.h"
#include "platform/math/Quaternion.h"

namespace game::battle {

using data::SkillVariableRangeType;

RegisteredSkillSequenceData::RegisteredSkillSequenceData() = default;
RegisteredSkillSequenceData::~RegisteredSkillSequenceData() = default;

SkillRangeResult::SkillRangeResult(const Vector3& basePosition, const Vector3& touchPosition)
    : TouchPosition(touchPosition), BasePosition(basePosition), RangeEndPosition(touchPosition) {
    auto way = touchPosition - basePosition;
    // Height is dropped, so that a touch above or below the base does not change the angle.
    way.y = 0;
    Direction = Vector3::SignedAngle(Vector3::Forward, way, Vector3::Up);
}

SkillRangeResult::SkillRangeResult(const data::Skill& skill, const Vector3& basePosition,
                                   const Vector3& touchPosition, float timing)
    : SkillRangeResult(basePosition, touchPosition) {
    SkillVariableRange = skill.SkillVariableRange;
    Timing = timing;
    IsJustTiming = !skill.JustTimingSkillSequenceId.empty() && skill.JustTimingThreshold < timing;
    const auto& range = SkillVariableRange;
    // A timing of 0 gives Min and 1 gives Max; 0.25 between 2 and 6 gives 3. Nothing is clamped
    // here.
    TimingValue = timing * (range.VariableMinMax.Max - range.VariableMinMax.Min) + range.VariableMinMax.Min;
    const float fixed = data::ValueAt(range.FixedValues, 0);
    RectangleSize = {fixed, TimingValue};

    const auto origin = range.SelectableLength > 1 ? TouchPosition : BasePosition;
    const auto forward = Quaternion::Euler(0, Direction, 0) * Vector3::Forward;
    switch (range.RangeType) {
        case SkillVariableRangeType::Rectangle:
            RangeEndPosition = origin + forward * TimingValue;
            return;
        // In both fan cases x is the radius, which sets the end below; the timing drives the angle
        // here and the radius in the next case.
        case SkillVariableRangeType::FanAngle:
            FanSize = {fixed, TimingValue};
            break;
        case SkillVariableRangeType::FanRadius:
            FanSize = {TimingValue, fixed};
            break;
        default:
            // Other types keep the touched point as their end, as the first constructor set it.
            return;
    }
    RangeEndPosition = origin + forward * FanSize.x;
}

}  // namespace game::battle
