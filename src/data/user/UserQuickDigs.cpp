#include "data/user/UserQuickDigs.h"

#include "data/master/GameDay.h"

namespace game::data {

void UserQuickDigs::Update(std::optional<UserQuickDig> quickDig) {
    if (!quickDig) return;
    _userQuickDig = std::move(*quickDig);
    _toldAt = _timeProvider->IsValid() ? std::optional(_timeProvider->TimeOffset()) : std::nullopt;
    _onDataChanged.Raise();
}

// The login tells of the digs before it tells the time, and the device's own may be of another day.
bool UserQuickDigs::IsOfToday() const {
    if (!_timeProvider->IsValid()) return true;
    const auto now = _timeProvider->TimeOffset();
    if (!_toldAt) _toldAt = now;
    return now < EndOfDay(*_toldAt);
}

DateTimeOffset UserQuickDigs::GetUnlimitedQuickDigEndAt() const {
    return Utc(_userQuickDig.UnlimitedQuickDigEndAt).value_or(DateTimeOffset::MinValue);
}

}  // namespace game::data
