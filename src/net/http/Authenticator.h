#pragma once

#include "net/http/ApiSession.h"
#include "net/http/HttpErrors.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::net {

EXCEPTION(AuthenticatorException, NetworkException);  // its inner error is what went wrong

struct IAuthenticator {
    virtual ~IAuthenticator() = default;
    virtual Task<ApiSession> Authenticate(CancellationToken cancellationToken, Ptr<Object> optionalData) = 0;
    virtual Task<> UpdateIDToken(std::string idToken, CancellationToken cancellationToken) = 0;
    virtual Task<> DeleteAuthenticationData() = 0;
};

// How a server signs its players up and in.
struct IAuthenticationProvider {
    virtual ~IAuthenticationProvider() = default;
    virtual Task<ApiSession> Authenticate(CancellationToken cancellationToken, Ptr<Object> optionalData) = 0;
    virtual Task<> DeleteAuthenticationData() = 0;
    virtual Task<> UpdateIDToken(std::string idToken, CancellationToken cancellationToken) = 0;
};

// Signs the player in, and up on the first time, without asking for anything.
class Authenticator final : public Object, public Implements<IAuthenticator, IDisposable> {
public:
    // Without a store of the caller's, sessions go into one of its own.
    explicit Authenticator(Ref<IAuthenticationProvider> authenticationProvider,
                           Ref<ISessionStore> externalSessionStore = nullptr);

    Task<ApiSession> Authenticate(CancellationToken cancellationToken, Ptr<Object> optionalData) override;
    Task<> UpdateIDToken(std::string idToken, CancellationToken cancellationToken) override;
    Task<> DeleteAuthenticationData() override;
    void Dispose() override;  // also ends an authentication that is running

    const std::optional<ApiSession>& Session() const { return _session; }
    Ptr<ISessionStore> SessionStore() const { return _sessionStore; }

private:
    std::optional<ApiSession> _session;
    Ref<ISessionStore> _sessionStore;
    Ref<IAuthenticationProvider> _authenticationProvider;
    CancellationTokenSource _disposeCancellationTokenSource;
};

}  // namespace game::net
