#include "data/user/UserManager.h"

namespace game::data {

Task<> UserManager::GetInfo() {
    const auto request = _request;  // another one may be set before this one has its answer
    if (!request) throw InvalidOperationException("Nobody has told how the player's data is requested");
    SetInfo(co_await request());
}

int64_t UserPossessMoneyGetter::GetUserPossessMoney() {
    const auto& parameter = UserManager::GetInstance()->Parameter;
    return parameter ? parameter->Money : 0;
}

}  // namespace game::data
