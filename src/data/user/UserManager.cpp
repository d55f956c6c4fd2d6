#include "data/user/UserManager.h"

namespace game::data {

Task<> UserManager::GetInfo() {
    if (!_request) throw InvalidOperationException("Nobody has told how the player's data is requested");
    SetInfo(co_await _request());
}

int64_t UserPossessMoneyGetter::GetUserPossessMoney() {
    const auto& parameter = UserManager::GetInstance()->Parameter;
    return parameter ? parameter->Money : 0;
}

}  // namespace game::data
