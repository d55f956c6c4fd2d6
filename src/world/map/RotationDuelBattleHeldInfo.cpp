#include "world/map/RotationDuelBattleHeldInfo.h"

#include "net/serialize/TimeProvider.h"

namespace game::world {

void RotationDuelBattleHeldInfo::Setup(const std::optional<data::RotationPvpScheduleParameter>& parameter) {
    if (!parameter) return;
    _autoNumberingEventId = parameter->AutoNumberingEventId;
    _current = {{parameter->StartAtOffset(), parameter->EndAtOffset()},
                {parameter->AggregateStartAtOffset(), parameter->AggregateEndAtOffset()}};
    _next = Season{{parameter->NextStartAtOffset(), parameter->NextEndAtOffset()},
                   {parameter->NextAggregateStartAtOffset(), parameter->NextAggregateEndAtOffset()}};
    _isSetupped = true;
}

bool RotationDuelBattleHeldInfo::IsNow(const Period& period) const {
    const auto now = _timeProvider->TimeOffset();
    return _isSetupped && period.StartAt <= now && now <= period.EndAt;
}

bool RotationDuelBattleHeldInfo::IsOpen() const { return IsNow(_current.Duel); }
bool RotationDuelBattleHeldInfo::IsAggregate() const { return IsNow(_current.Aggregation); }
bool RotationDuelBattleHeldInfo::IsLastDay() const {
    const auto left = EndAt() - _timeProvider->TimeOffset();
    return _isSetupped && TimeSpan() <= left && left <= TimeSpan::FromDays(1);
}
bool RotationDuelBattleHeldInfo::IsNextOpen() const { return _next && IsNow(_next->Duel); }

void RotationDuelBattleHeldInfo::SwitchNextSchedule(const std::string& autoNumberingEventId) {
    if (autoNumberingEventId == _autoNumberingEventId) return;
    _autoNumberingEventId = autoNumberingEventId;
    _current = std::exchange(_next, std::nullopt).value_or(Season());
}

}  // namespace game::world
