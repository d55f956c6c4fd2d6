/*
 * Sends the new name to the server and, once the reply is in, writes the reply's name to the
 * account manager, the user data and the common user properties, so that the three agree.
 */
#include "usecases/login/MembershipFormUseCase.h"

#include "data/user/UserDataManager.h"
#include "remote/account/AccountManager.h"
#include "remote/account/UserRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "usecases/common/Grants.h"

namespace game::usecases {

Task<> MembershipFormUseCase::ChangeUserName(std::string newName, CancellationToken token) {
    const auto response = co_await _userRemoteLogic->UserChangeNamePost(std::move(newName), std::move(token));
    // The name is taken from the reply because newName has been moved from by now.
    const auto& name = Needed(response.User).Name;
    remote::AccountManager::GetInstance()->SetUserName(name);
    data::UserDataManager::GetInstance()->UserStatus.Name = name;
    _commonUserPropertiesSetter->SetUserName(name);
}

}  // namespace game::usecases
