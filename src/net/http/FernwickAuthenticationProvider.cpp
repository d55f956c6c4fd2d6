/*
 * Gets the player a session in two steps: an ID token, read from storage or issued by a sign-up,
 * is exchanged for an access token by a sign-in. Authenticate runs both, and the requests go
 * through ServerApi. Authenticate, DeleteAuthenticationData and UpdateIDToken share the stored
 * token and take turns through one semaphore. The private steps take no turn themselves, because
 * Authenticate already holds it; waiting for another one there would never end.
 */
#include "net/http/FernwickAuthenticationProvider.h"

#include "framework/async/Semaphore.h"
#include "net/http/ServerApi.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::net {
namespace {

// What the server is told, and tells, about the two tokens.
struct IdTokenBody {
    // The member's name is also the name in the JSON, so renaming it changes what is sent and
    // read. The record serves both as the sign-up's answer and as the sign-in's body.
    std::string id_token;
    FIELDS(IdTokenBody, id_token)
};
struct AccessTokenBody {
    std::string access_token;
    FIELDS(AccessTokenBody, access_token)
};
RECORDS(IdTokenBody, AccessTokenBody)

Semaphore& OneAtATime() {
    // There is one for the whole process, so providers for different environments wait for each
    // other too.
    static Semaphore s_semaphore(1);
    return s_semaphore;
}

Payload JsonPayload(const std::string& json) { return {MimeTypes::Json, Bytes(json.begin(), json.end())}; }

}  // namespace

FernwickAuthenticationProvider::FernwickAuthenticationProvider(
    Ptr<ServerApi> apiContext, std::string storagePassword, std::string environmentIdentifier,
    Ref<IFernwickAuthenticationEndPointPath> authenticationEndPointPath)
    : _apiContext(std::move(apiContext)),
      _idTokenStorage(environmentIdentifier),
      _storagePassword(std::move(storagePassword)),
      _authenticationEndPointPath(std::move(authenticationEndPointPath)) {}

Task<ApiSession> FernwickAuthenticationProvider::Authenticate(CancellationToken cancellationToken,
                                                              Ptr<Object> optionalData) {
    // Held until the coroutine ends, across the storage check and both requests. If it were let go
    // sooner, a second caller could find no token yet and sign up as well.
    const auto turn =
        co_await OneAtATime().GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, cancellationToken);
    auto idToken = co_await SignupOrLoadIDToken(cancellationToken, optionalData);
    co_return ApiSession{co_await Signin(cancellationToken, std::move(idToken), optionalData)};
}

Task<std::string> FernwickAuthenticationProvider::SignupOrLoadIDToken(CancellationToken cancellationToken,
                                                                      Ptr<Object> optionalData) {
    if (_idTokenStorage.Exists()) {
        AuthenticationLogger::Log("Signup情報を読み込みます");
        co_return _idTokenStorage.Read(_storagePassword).id_token;
    }
    AuthenticationLogger::Log("Signupを行います");
    auto idToken = co_await SignupRequest(cancellationToken, optionalData);
    // Written before the sign-in starts, so if that fails, the next Authenticate loads this token
    // rather than signing up again.
    _idTokenStorage.Write(idToken, Identifier, _storagePassword);
    co_return idToken;
}

Task<std::string> FernwickAuthenticationProvider::SignupRequest(CancellationToken cancellationToken,
                                                                Ptr<Object> optionalData) {
    auto answer = co_await _apiContext->Request<IdTokenBody>(
        cancellationToken, _authenticationEndPointPath->SignUpPath(), HTTPMethods::Post, JsonPayload({}), {},
        optionalData);
    // Throws before the caller can store the token; an empty one in storage would be loaded later
    // in place of a new sign-up.
    if (answer.id_token.empty())
        throw NetworkException("The server answered the sign-up without an ID token.");
    co_return std::move(answer.id_token);
}

Task<std::string> FernwickAuthenticationProvider::Signin(CancellationToken cancellationToken,
                                                         std::string idToken, Ptr<Object> optionalData) {
    auto answer = co_await _apiContext->Request<AccessTokenBody>(
        cancellationToken, _authenticationEndPointPath->SignInPath(), HTTPMethods::Post,
        JsonPayload(WriteJson(IdTokenBody{std::move(idToken)})), {}, optionalData);
    if (answer.access_token.empty()) {
        throw NetworkException("The server answered the sign-in without an access token.");
    }
    co_return std::move(answer.access_token);
}

Task<> FernwickAuthenticationProvider::DeleteAuthenticationData() {
    const auto turn = co_await OneAtATime().GetWaitSemaphoreAutoEntry();
    // With the token gone, the next Authenticate signs up for a new identity.
    _idTokenStorage.Delete();
}

// The server has given the player this identity already, so nothing cancels it.
Task<> FernwickAuthenticationProvider::UpdateIDToken(std::string idToken, CancellationToken) {
    const auto turn = co_await OneAtATime().GetWaitSemaphoreAutoEntry();
    _idTokenStorage.Write(idToken, Identifier, _storagePassword);
}

}  // namespace game::net
