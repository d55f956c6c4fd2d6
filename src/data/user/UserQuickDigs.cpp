#include "data/user/UserQuickDigs.h"

#include "data/master/ConstAccessors.h"
#include "framework/localization/TimeUtility.h"

namespace game::data {

void UserQuickDigs::Update(std::optional<UserQuickDig> quickDig) {
    if (!quickDig) return;
    _userQuickDig = std::move(*quickDig);
    const bool isLogin = !_timeProvider->IsValid();  // which brings the server's time as well
    _toldAt = isLogin ? DateTimeOffset::UtcNow() : _timeProvider->TimeOffset();
    _onDataChanged.Raise();
}

bool UserQuickDigs::IsOfToday() const {
    const auto dayStart = MstConst().GetValueString("BORDER_TIME_DAY_START", "04:00:00");
    return _timeProvider->TimeOffset() < TimeUtility::NextDayStartUniqueDateUtcTime(dayStart, _toldAt);
}

DateTimeOffset UserQuickDigs::GetUnlimitedQuickDigEndAt() const {
    return Utc(_userQuickDig.UnlimitedQuickDigEndAt).value_or(DateTimeOffset::MinValue);
}

}  // namespace game::data
