/*
 * Carries requests from the request manager to one ServerApi, which Initialize creates and
 * configures. Request translates an APIRequest into a ServerApi call, raises the failure recorded
 * in it, and only then reports success. The sign-in calls work through an Authenticator that lives
 * for one operation, and the session it yields goes into the store that the ServerApi was given.
 * Work that needs the ServerApi goes through Api(), which throws before Initialize.
 */
#include "net/api/GameAPI.h"

#include "framework/async/ExceptionHelper.h"
#include "framework/settings/Credentials.h"
#include "net/api/ExternalHost.h"
#include "net/api/ResponseReaders.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/ServerApi.h"
#include "platform/text/Format.h"

namespace game::net {
namespace {

HTTPMethods MethodOf(const APIRequest& request) {
    switch (request.Type) {
        case APIRequestType::Get:
            return HTTPMethods::Get;
        case APIRequestType::Post:
            return HTTPMethods::Post;
    }
    // Reached only by a value that no case above handles.
    throw InvalidOperationException(
        Format("Invalid Http Request Method {0} : {1}", request.Type, request.Path));
}

// A payload wins over a parameter object when both are set; with neither, the content is empty.
RequestContent ContentOf(const APIRequest& request) {
    if (request.Payload)
        return Payload{GameAPIHelper::ToMimeType(request.Payload->ContentType), request.Payload->Data};
    if (request.Param) return *request.Param;
    return {};
}

// An authenticator for one operation.
class Disposing {
public:
    // Holding it as a coroutine local makes Dispose run when the operation returns and also when
    // an awaited step throws. The reference must not be null.
    explicit Disposing(Ref<Authenticator> authenticator) : _authenticator(std::move(authenticator)) {}
    // A copy would dispose the same authenticator twice.
    Disposing(const Disposing&) = delete;
    ~Disposing() { _authenticator->Dispose(); }
    Authenticator* operator->() const { return _authenticator.Get(); }

private:
    Ref<Authenticator> _authenticator;
};

}  // namespace

// Defined here because the header only forward-declares ServerApi, while this file includes its
// definition.
GameAPI::~GameAPI() = default;

ServerApi& GameAPI::Api() const {
    if (!_api) throw NotInitializedException("Game API not Initialized");
    return *_api;
}

// Answers 0 before Initialize instead of throwing, so it can be polled at any time.
int GameAPI::RequestingCount() const { return _api ? _api->RequestTaskCount() : 0; }

void GameAPI::Initialize(APIInitializeParam param) {
    // A repeated call ignores its whole parameter, including the headers and the result event.
    if (_api) return;
    // This switch is static, so it is not limited to the instance created below.
    ServerApiSharedConfig::LogEnable = false;
    _api = New<ServerApi>();
    _api->HostUri = param.URI;
    for (const auto& [key, value] : param.RequestHeaders) _api->AdditionalRequestHeaders.Set(key, value);
    _api->RequestTimeout = param.RequestTimeout;
    // SigninPost later puts the session into this store.
    _api->SessionStore = New<AuthenticateSessionStore>();
    _api->EncryptionSettings = RZEncryptionSettingsCreator::Create();
    _api->HTTPRequestFactory = param.HttpRequestFactory;
    _api->Logger = New<RZAPILogger>();
    _api->RequestAutoRetryProtocolFactory = New<RZRequestAutoRetryProtocolFactory>();
    _api->RequestTaskEventDelegate = param.RequestTaskEventDelegate;
    _api->DeserializerRegistry->Set(MimeTypes::Json, New<RZJsonSerializer>());
    // Octet answers are read as JSON too, but by the plain JsonSerializer.
    _api->DeserializerRegistry->Register(MimeTypes::Octet, New<JsonSerializer>());
    _api->DeserializerRegistry->Register(MimeTypes::MsgPack, New<MsgPackSerializer>());
    _resultEvent = param.ResultEvent;
}

Task<> GameAPI::Request(Ptr<APIRequest> request) {
    auto& api = Api();
    // Either side can cancel: this object when it is disposed, or the caller through the request's
    // own token.
    const auto token = GetAppTask() + request->CancellationToken;
    co_await api.Request(request->ResultStorage->Target(), token, request->Path, MethodOf(*request),
                         ContentOf(*request), {}, request);
    // A failure can be stored in the request without being thrown by the await. Without this check
    // it would be reported as a success below.
    if (request->Exception()) std::rethrow_exception(request->Exception());
    // The handler is awaited, so the caller resumes only after it is done and also receives what
    // it throws.
    if (_resultEvent) co_await _resultEvent->OnAPISucceeded(request);
}

void GameAPI::SetErrorDelegate(Ptr<IServerErrorDelegate> serverErrorDelegate,
                               Ptr<ITimeOutDelegate> timeOutDelegate) {
    Api().ServerErrorDelegate = std::move(serverErrorDelegate);
    Api().TimeOutDelegate = std::move(timeOutDelegate);
}

// Takes the environment name at the moment of creation, so an authenticator made after a change of
// deployment works with the new name.
Ref<Authenticator> GameAPI::CreateAuthenticator() const {
    return New<Authenticator>(New<FernwickAuthenticationProvider>(&Api(), Credentials::Storage_Password(),
                                                                  ExternalHostHolder::ExternalHostInfo()->Env,
                                                                  New<RzAuthenticationEndPointPath>()));
}

// Ends with true or an exception, never with false.
Task<bool> GameAPI::SigninPost(Ptr<APIRequest> request, CancellationToken cancellationToken) {
    const Disposing authenticator(CreateAuthenticator());
    try {
        const auto session = co_await authenticator->Authenticate(cancellationToken, request);
        Api().SessionStore->SetApiSession(session);
        co_return true;
    } catch (const AuthenticatorException& error) {
        // Callers get the underlying error where there is one, so they can handle it by its own
        // type instead of as an AuthenticatorException.
        if (error.Inner()) std::rethrow_exception(error.Inner());
        throw;
    }
}

Task<> GameAPI::UpdateIdToken(std::string idToken, CancellationToken cancellationToken) {
    const Disposing authenticator(CreateAuthenticator());
    co_await authenticator->UpdateIDToken(std::move(idToken), cancellationToken);
}

Task<> GameAPI::DeleteAuthenticationData() {
    const Disposing authenticator(CreateAuthenticator());
    co_await authenticator->DeleteAuthenticationData();
}

void GameAPI::SetAdditionalRequestHeader(const std::string& key, const std::string& value) {
    Api().AdditionalRequestHeaders.Set(key, value);
}

// Goes key by key and removes nothing, so headers under other keys stay.
void GameAPI::SetAdditionalRequestHeaders(const platform::Headers& headers) {
    for (const auto& [key, value] : headers) SetAdditionalRequestHeader(key, value);
}

void GameAPI::Dispose() {
    OnDestroyed();
    // Without an _api, SetErrorDelegate would throw. The _api itself is kept, so a later
    // Initialize does nothing.
    if (_api) SetErrorDelegate(nullptr, nullptr);
}

void RZAPILogger::Put(const std::string& log) {
    // For "ab\ncd\nef" the line ends are at 2 and 5, and "ab\ncd" is logged. With fewer than two
    // line ends secondEnd is npos and the whole entry is kept.
    const size_t firstEnd = log.find('\n');
    const size_t secondEnd = firstEnd == log.npos ? log.npos : log.find('\n', firstEnd + 1);
    CrashReporter::Log(log.substr(0, secondEnd));
}

Ref<IHTTPRequestFactory> DefaultHTTPRequestFactoryCreator::CreateDefaultHTTPRequestFactory() {
    return New<EngineWebRequestFactory>();
}

}  // namespace game::net
