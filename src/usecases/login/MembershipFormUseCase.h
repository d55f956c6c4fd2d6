#pragma once

#include "platform/container/Inject.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {
class UserRemoteLogic;
}
namespace game::services {
struct ICommonUserPropertiesSetter;
}

namespace game::usecases {

// A new player chooses his name. The one that counts is the server's.
class MembershipFormUseCase final : public Object {
public:
    Task<> ChangeUserName(std::string newName, CancellationToken token);

private:
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

}  // namespace game::usecases
