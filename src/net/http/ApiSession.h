/*
 * Keeps the session of a signed-in player and puts its access token on requests. A store holds one
 * session or none, replaced as a whole, and the assignor reads it afresh for each request it is
 * given, so a new sign-in takes effect with the next one.
 */
#pragma once

#include "net/http/HttpInterfaces.h"

namespace game::net {

// What a sign-in gives; every request carries the token from then on.
struct ApiSession {
    std::string AccessToken;
};

struct ISessionStore {
    virtual ~ISessionStore() = default;
    virtual void SetApiSession(std::optional<ApiSession> session) = 0;
    virtual const std::optional<ApiSession>& GetApiSession() const = 0;
};

class AuthenticateSessionStore final : public Object, public Implements<ISessionStore> {
public:
    explicit AuthenticateSessionStore(std::optional<ApiSession> session = {})
        : _apiSession(std::move(session)) {}

    void SetApiSession(std::optional<ApiSession> session) override { _apiSession = std::move(session); }
    // Returns a reference to the stored value, so a later SetApiSession changes what the caller
    // sees.
    const std::optional<ApiSession>& GetApiSession() const override { return _apiSession; }

private:
    std::optional<ApiSession> _apiSession;
};

struct IAccessTokenAssignor {
    virtual ~IAccessTokenAssignor() = default;
    virtual void SetAccessToken(Ptr<ISessionStore> sessionStore, Ptr<IHTTPRequest> request) = 0;
};

class FernwickAccessTokenAssignor final : public Object, public Implements<IAccessTokenAssignor> {
public:
    void SetAccessToken(Ptr<ISessionStore> sessionStore, Ptr<IHTTPRequest> request) override {
        // Without a session the header is left as it was, not set to an empty token.
        if (!sessionStore || !request || !sessionStore->GetApiSession()) return;
        request->SetHeader(Header::AccessToken, sessionStore->GetApiSession()->AccessToken);
    }
};

}  // namespace game::net
