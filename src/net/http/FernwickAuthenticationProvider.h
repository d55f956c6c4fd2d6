#pragma once

#include "net/http/Authenticator.h"
#include "net/http/IDTokenStorage.h"

namespace game::net {

class ServerApi;

struct IFernwickAuthenticationEndPointPath {
    virtual ~IFernwickAuthenticationEndPointPath() = default;
    virtual std::string SignUpPath() const = 0;
    virtual std::string SignInPath() const = 0;
};

// The server issues an identity at the first start, which is kept in a file; each start exchanges it for an
// access token. Only one operation of any provider runs at a time: two sign-ups would lose an account.
class FernwickAuthenticationProvider final : public Object, public Implements<IAuthenticationProvider> {
public:
    static constexpr const char* Identifier = "FernwickAuthenticationProvider";

    FernwickAuthenticationProvider(Ptr<ServerApi> apiContext, std::string storagePassword,
                                   std::string environmentIdentifier,
                                   Ref<IFernwickAuthenticationEndPointPath> authenticationEndPointPath);

    Task<ApiSession> Authenticate(CancellationToken cancellationToken, Ptr<Object> optionalData) override;
    Task<> DeleteAuthenticationData() override;
    Task<> UpdateIDToken(std::string idToken, CancellationToken cancellationToken) override;

private:
    Task<std::string> SignupOrLoadIDToken(CancellationToken cancellationToken, Ptr<Object> optionalData);
    Task<std::string> SignupRequest(CancellationToken cancellationToken, Ptr<Object> optionalData);
    Task<std::string> Signin(CancellationToken cancellationToken, std::string idToken,
                             Ptr<Object> optionalData);

    Ptr<ServerApi> _apiContext;
    IDTokenStorage _idTokenStorage;
    std::string _storagePassword;
    Ref<IFernwickAuthenticationEndPointPath> _authenticationEndPointPath;
};

}  // namespace game::net
