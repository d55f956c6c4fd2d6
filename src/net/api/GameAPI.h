/*
 * Declares the interface through which the request manager reaches the server, its implementation
 * over ServerApi, and the small helpers that implementation is set up with. Initialize comes
 * first: it creates the ServerApi and takes over the result event. Requests, sign-in and error
 * delegates depend on it, and Dispose ends the object's work by cancelling and then clearing the
 * delegates.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "net/api/NetworkEvents.h"
#include "net/api/NotInitializedException.h"
#include "net/http/FernwickAuthenticationProvider.h"

namespace game::net {

// A forward declaration is enough for the members below, as long as the destructor of GameAPI
// stays in the source file.
class ServerApi;

// The way to the game's server, as the request manager uses it.
struct IGameAPI {
    virtual ~IGameAPI() = default;
    virtual int RequestingCount() const = 0;
    virtual void Initialize(APIInitializeParam param) = 0;
    virtual Task<> Request(Ptr<APIRequest> request) = 0;  // the answer goes into the request's storage
    // Each call replaces both delegates, and null clears one.
    virtual void SetErrorDelegate(Ptr<IServerErrorDelegate> serverErrorDelegate,
                                  Ptr<ITimeOutDelegate> timeOutDelegate) = 0;
    virtual Task<bool> SigninPost(Ptr<APIRequest> request, CancellationToken cancellationToken) = 0;
    virtual Task<> UpdateIdToken(std::string idToken, CancellationToken cancellationToken) = 0;
    virtual Task<> DeleteAuthenticationData() = 0;
    virtual void SetAdditionalRequestHeader(const std::string& key, const std::string& value) = 0;
    virtual void SetAdditionalRequestHeaders(const platform::Headers& headers) = 0;
};

// Cancellation comes from the CancellationObject base: its token is joined to that of each
// request, which is how Dispose reaches the running ones.
class GameAPI final : public Implements<CancellationObject, IGameAPI, IDisposable> {
public:
    ~GameAPI() override;

    // Stays true after Dispose, since _api is never reset.
    bool IsInitialized() const { return static_cast<bool>(_api); }
    int RequestingCount() const override;
    void Initialize(APIInitializeParam param) override;  // only the first one counts
    Task<> Request(Ptr<APIRequest> request) override;
    void SetErrorDelegate(Ptr<IServerErrorDelegate> serverErrorDelegate,
                          Ptr<ITimeOutDelegate> timeOutDelegate) override;
    Task<bool> SigninPost(Ptr<APIRequest> request, CancellationToken cancellationToken) override;
    Task<> UpdateIdToken(std::string idToken, CancellationToken cancellationToken) override;
    Task<> DeleteAuthenticationData() override;
    void SetAdditionalRequestHeader(const std::string& key, const std::string& value) override;
    void SetAdditionalRequestHeaders(const platform::Headers& headers) override;
    void Dispose() override;  // ends all requests

private:
    ServerApi& Api() const;  // throws before Initialize
    // The caller has to dispose the result; the methods here wrap it in a guard that does so.
    Ref<Authenticator> CreateAuthenticator() const;

    // Null until Initialize, which sets it once.
    Ref<ServerApi> _api;
    // May be null, in which case successes are not reported.
    Ptr<IAPIResultEvent> _resultEvent;
};

class RzAuthenticationEndPointPath final : public Object,
                                           public Implements<IFernwickAuthenticationEndPointPath> {
public:
    std::string SignUpPath() const override { return "/auth/sign_up"; }
    std::string SignInPath() const override { return "/auth/sign_in"; }
};

// Leaves the first two lines of each entry as a breadcrumb for crash reports.
class RZAPILogger final : public Object, public Implements<ILogger> {
public:
    void Put(const std::string& log) override;
};

struct DefaultHTTPRequestFactoryCreator {
    static Ref<IHTTPRequestFactory> CreateDefaultHTTPRequestFactory();
};

// Passes each CreateRequest to the factory held at that moment. Replacing Current therefore
// affects the requests created afterwards, not those already handed out.
class SwitchWebRequestFactory final : public Object, public Implements<IHTTPRequestFactory> {
public:
    // Set from the start, so the object works without further setup. It must not be set to null,
    // because CreateRequest uses it unchecked.
    Ref<IHTTPRequestFactory> Current = DefaultHTTPRequestFactoryCreator::CreateDefaultHTTPRequestFactory();
    Ref<IHTTPRequest> CreateRequest(const Uri& uri) override { return Current->CreateRequest(uri); }
};

}  // namespace game::net
