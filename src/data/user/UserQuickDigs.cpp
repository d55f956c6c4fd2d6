#include "data/user/UserQuickDigs.h"

namespace game::data {

void UserQuickDigs::Update(std::optional<UserQuickDig> quickDig) {
    if (!quickDig) return;
    _userQuickDig = std::move(*quickDig);
    _onDataChanged.Raise();
}

DateTimeOffset UserQuickDigs::GetUnlimitedQuickDigEndAt() const {
    return Utc(_userQuickDig.UnlimitedQuickDigEndAt).value_or(DateTimeOffset::MinValue);
}

}  // namespace game::data
