/*
 * Runs the login in a fixed order: sign-in, login, then a look at the stored version notice. Both
 * requests go through the AccountManager singleton, and an exception in either ends the sequence
 * before the later steps.
 */
#include "usecases/login/LoginSequencer.h"

#include "framework/core/CodeBlockObserver.h"
#include "remote/account/AccountManager.h"
#include "remote/account/VersionNoticeData.h"

namespace game::usecases {

Task<> LoginSequencer::DoSignin(CancellationToken token) {
    co_await remote::AccountManager::GetInstance()->SigninAccount(std::move(token));
}

Task<remote::UserLoginPostDefaultModel> LoginSequencer::DoLogin(CodeBlockObserver& codeBlockObserver) {
    auto model = co_await remote::AccountManager::GetInstance()->LoginAccount(&codeBlockObserver);
    // Called before the model is returned, so code that runs after DoLogin can count on the
    // delegate having the server's time.
    _loginCompleteDelegate->OnLoginComplete(model.ServerTime);
    co_return model;
}

Task<LoginResult> LoginSequencer::DoLoginSequence(CodeBlockObserver& codeBlockObserver,
                                                  CancellationToken token) {
    co_await DoSignin(std::move(token));
    codeBlockObserver.AddMarker("0-2-2(1) SigninAccount");
    co_await DoLogin(codeBlockObserver);
    codeBlockObserver.AddMarker("0-2-2(2) DoLogin");
    // The fields not named here keep the defaults of LoginResult.
    co_return LoginResult{.IsNoticeVersionUp = _versionNoticeDataLocal->Load().IsNotice()};
}

const data::UserAccount& AccountGetter::GetUserAccount() const {
    return remote::AccountManager::GetInstance()->UserAccount();
}

}  // namespace game::usecases
