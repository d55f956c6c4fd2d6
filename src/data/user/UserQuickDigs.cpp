#include "data/user/UserQuickDigs.h"

#include "data/master/GameDay.h"

namespace game::data {

void UserQuickDigs::Update(std::optional<UserQuickDig> quickDig) {
    if (!quickDig) return;
    _userQuickDig = std::move(*quickDig);
    const bool isLogin = !_timeProvider->IsValid();  // which brings the server's time as well
    _toldAt = isLogin ? DateTimeOffset::UtcNow() : _timeProvider->TimeOffset();
    _onDataChanged.Raise();
}

bool UserQuickDigs::IsOfToday() const { return _timeProvider->TimeOffset() < EndOfDay(_toldAt); }

DateTimeOffset UserQuickDigs::GetUnlimitedQuickDigEndAt() const {
    return Utc(_userQuickDig.UnlimitedQuickDigEndAt).value_or(DateTimeOffset::MinValue);
}

}  // namespace game::data
