#pragma once

#include "data/user/PlayerGetters.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "remote/account/UserModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game {
class CodeBlockObserver;
}
namespace game::remote {
class VersionNoticeDataLocal;
}

namespace game::usecases {

// Who sets his clock by the server's at each login.
struct ILoginCompleteDelegate {
    virtual ~ILoginCompleteDelegate() = default;
    virtual void OnLoginComplete(const DateTimeOffset& serverTime) = 0;
};

struct LoginResult {
    bool IsInviteFriendClears = false;
    std::vector<std::string> InviteFriendClearNames;
    bool IsNoticeVersionUp = false;  // time to recommend a newer version
    bool IsRulesVersionUp = false;
};

// Signs the device in, then logs the player in.
class LoginSequencer final : public Object {
public:
    // The observer outlives the call.
    Task<LoginResult> DoLoginSequence(CodeBlockObserver& codeBlockObserver, CancellationToken token);
    Task<> DoSignin(CancellationToken token);
    Task<remote::UserLoginPostDefaultModel> DoLogin(CodeBlockObserver& codeBlockObserver);

private:
    Inject<ILoginCompleteDelegate> _loginCompleteDelegate;
    Inject<remote::VersionNoticeDataLocal> _versionNoticeDataLocal;
};

class AccountGetter final : public Object, public Implements<data::IAccountGetter> {
public:
    const data::UserAccount& GetUserAccount() const override;
};

}  // namespace game::usecases
