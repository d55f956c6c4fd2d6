/*
 * Takes a feature's request from the call to its stored answer. RequestRecord and RequestInternal
 * wrap the call in an APIRequest and pass it to Run, which counts it and lets EntryRequest start
 * it, directly or through the queue that UpdateRequest empties one at a time. Send then waits in a
 * second queue, _requestApiQueue, until UpdateFrameCounter lets it go on to _gameAPI. Initialize
 * has to come first: without _gameAPI requests throw and additional headers are dropped. Counters
 * and queues are plain variables without locks, so all of this has to run on one thread.
 */
#include "net/api/NetworkManager.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ScopeEnd.h"
#include "framework/core/ServiceLocator.h"
#include "net/api/NeededRequests.h"
#include "net/api/ResponseReaders.h"
#include "net/http/HttpErrors.h"
#include "platform/device/Application.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/settings/Settings.h"

namespace game::net {
namespace {

constexpr int c_stepsBetweenRequests = 10;
constexpr int c_requestTimeout = 90;  // seconds
// The game goes on without their answers, though they queue.
// Others that do without are sent beside the queue.
constexpr std::string_view c_besides[] = {"/api/picture-book/read-contents"};

// Changed only by Run, which takes away what it added; kept outside the class so that
// NeededRequests can answer without a manager.
int s_neededRequests = 0;

// The path is compared whole, so a listed one has to be written exactly as callers pass it, with
// its leading slash.
bool IsBesides(const APIRequest& request) {
    return request.IsIgnoreError() || request.IsIgnoreQueueing() ||
           std::ranges::find(c_besides, request.Path) != std::end(c_besides);
}

struct Request_Test {
    int Mode = 0;
    int Param = 0;
    FIELDS(Request_Test, Mode, Param)
};
struct Response_Test {
    int Result = 0;
    FIELDS(Response_Test, Result)
};
RECORDS(Request_Test, Response_Test)

}  // namespace

int NeededRequests() { return s_neededRequests; }

// HostResolver is usable before Initialize, and keeps the production hosts when ExternalHostInfo
// gives nothing.
NetworkManager::NetworkManager() : HostResolver(New<ProductionHostResolver>()) {}
NetworkManager::~NetworkManager() = default;

void NetworkManager::Initialize(Ref<IHTTPRequestFactory> httpRequestFactory,
                                Ptr<IRequestTaskEventDelegate> requestTaskEventDelegate) {
    if (_gameAPI || !ExternalHostHolder::Initialized) return;
    if (const auto info = ExternalHostHolder::ExternalHostInfo()) {
        HostResolver = info->Host;
        ConnectEnv = info->Env;
    }
    // The host must be settled by now, since MainNetworkManager's QueryAPIInitializeParam reads
    // HostResolver. The base CreateGameAPI returns null, hence the check.
    _gameAPI = CreateGameAPI();
    if (_gameAPI) _gameAPI->Initialize(QueryAPIInitializeParam(httpRequestFactory, requestTaskEventDelegate));
    ServiceLocator<IGameAPIService>::Bind(this);
}

void NetworkManager::SetErrorDelegate(Ptr<IServerErrorDelegate> serverErrorDelegate,
                                      Ptr<ITimeOutDelegate> timeOutDelegate,
                                      Ptr<IAPIErrorEvent> apiErrorEvent,
                                      Ptr<IMasterDataErrorEvent> masterDataErrorEvent) {
    // These two delegates reach only an existing _gameAPI, so Initialize has to come before; the
    // two events are kept here in any case.
    if (_gameAPI) _gameAPI->SetErrorDelegate(std::move(serverErrorDelegate), std::move(timeOutDelegate));
    APIErrorEvent = std::move(apiErrorEvent);
    MasterDataErrorEvent = std::move(masterDataErrorEvent);
}

// An ended request stays current until UpdateRequest's next pass, so this can be true for a moment
// after the answer. The API is asked too because requests that ignore queueing appear in neither
// of the first two.
bool NetworkManager::IsRequesting() const {
    return _currentRequest || !_requestQueue.empty() || (_gameAPI && _gameAPI->RequestingCount() > 0);
}

void NetworkManager::SetAdditionalRequestHeader(const std::string& key, const std::string& value) {
    if (_gameAPI) _gameAPI->SetAdditionalRequestHeader(key, value);
}

void NetworkManager::SetAdditionalRequestHeaders(const platform::Headers& headers) {
    if (_gameAPI) _gameAPI->SetAdditionalRequestHeaders(headers);
}

// Goes straight to the game API, past Run, the queue and the spacing, so it moves no counter. It
// has no result storage and must not be sent through Send, which completes one.
Task<bool> NetworkManager::SigninPost(CancellationToken token) {
    const auto request =
        New<APIRequest>(GenerateRequestId(), APIRequestType::Post, "auth/sign_up or auth/sign_in",
                        std::nullopt, std::nullopt, APIRequestFlag::None, nullptr, token);
    co_return co_await RequireGameAPI().SigninPost(request, token);
}

IGameAPI& NetworkManager::RequireGameAPI() const {
    if (!_gameAPI) throw InvalidOperationException("GameAPI Not Initialized");
    return *_gameAPI;
}

// Not a coroutine: the record is written to JSON before this returns, so the caller's object need
// not outlive the call.
Task<> NetworkManager::RequestRecord(APIRequestType type, std::string path, const ValueType& recordType,
                                     const void* record, APIRequestFlag flags, Ref<IAPIResultStorage> storage,
                                     CancellationToken token) {
    RequireGameAPI();
    std::optional<APIPayload> payload;
    if (type != APIRequestType::Get) {
        const auto json = WriteRequestJson(recordType, record);
        payload = APIPayload{ContentType::Json, Bytes(json.begin(), json.end())};
    }
    return RequestInternal(type, std::move(path), std::move(payload), std::nullopt, flags, std::move(storage),
                           std::move(token));
}

Task<> NetworkManager::RequestInternal(APIRequestType type, std::string path,
                                       std::optional<APIPayload> payload, std::optional<WebForm> param,
                                       APIRequestFlag flags, Ref<IAPIResultStorage> storage,
                                       CancellationToken token) {
    RequireGameAPI();
    const auto request = New<APIRequest>(GenerateRequestId(), type, std::move(path), std::move(payload),
                                         std::move(param), flags, std::move(storage), std::move(token));
    // Only stored here; EntryRequest or UpdateRequest starts it through CallRequest. Send takes
    // the request by value, so its coroutine keeps its own copy.
    request->SetRequestAction([this, request = Ptr<APIRequest>(request)] { return Send(request); });
    return Run(request);
}

// A co_await isn't allowed in a catch block, so a failure is kept until OnAPIEnd has run and is
// then rethrown. OnAPIEnd thus follows success, failure and cancellation alike; if it throws
// itself, its exception takes the place of the kept one.
Task<> NetworkManager::Run(Ref<APIRequest> request) {
    std::exception_ptr error;
    {
        const CodeBlockObserver observer("API Request : " + request->Path);
        // Fixed once, so that the scope end subtracts exactly what was added. A request to the
        // path in c_besides that ignores neither errors nor queueing gives awaited 1 and needed 0;
        // one that ignores errors gives 0 and 0.
        const int awaited = request->IsIgnoreError() ? 0 : 1, needed = IsBesides(*request) ? 0 : 1;
        _awaitedCount += awaited;
        s_neededRequests += needed;
        // Runs at the end of the inner block, so the counts are already down when OnAPIEnd is
        // awaited.
        const ScopeEnd answered([&] {
            _awaitedCount -= awaited;
            s_neededRequests -= needed;
        });
        try {
            co_await OnAPIStart(request);
            co_await EntryRequest(request);
        } catch (...) {
            error = std::current_exception();
        }
    }
    co_await OnAPIEnd(request);
    if (error) std::rethrow_exception(error);
}

Task<> NetworkManager::Send(Ptr<APIRequest> request) {
    if (_apiHeaderGetter) SetAdditionalRequestHeaders(_apiHeaderGetter->GetAdditionalRequestHeaders());
    const CompletionSource<> turn;
    // Must precede the next call, which can release this very turn at once when the counter is at
    // 0 and nobody is ahead.
    _requestApiQueue.push_back(turn);
    UpdateFrameCounter();
    co_await turn.Task();
    co_await OnAPIRequest(request);
    co_await RequireGameAPI().Request(request);
    // Reached only when nothing above threw; ResultOf takes the result afterwards.
    request->ResultStorage->Complete();
}

Task<> NetworkManager::EntryRequest(Ref<APIRequest> apiRequest) {
    if (apiRequest->IsIgnoreQueueing()) {
        co_await apiRequest->CallRequest();
    } else if (_currentRequest) {
        // UpdateRequest will start it; this coroutine only goes on to the wait for HasEnded below.
        _requestQueue.push_back(apiRequest);
        BootUpdate();
    } else {
        // Set before the call, so that requests arriving meanwhile queue behind it. BootUpdate
        // afterwards lets the loop clear it or bring up the next.
        _currentRequest = apiRequest;
        co_await apiRequest->CallRequest();
        BootUpdate();
    }
    // An answer or a failure that nobody waits for any more, also after a restart, comes as a cancellation.
    ThrowIfCancellationRequested(apiRequest->CancellationToken);
    if (!apiRequest->HasEnded()) {
        co_await GetAppTask().WaitUntil([apiRequest] { return apiRequest->HasEnded(); },
                                        apiRequest->CancellationToken);
    }
    // An abort with a recorded exception fails with that one; an abort without any counts as a
    // cancellation.
    if (apiRequest->IsAborted()) {
        if (apiRequest->Exception()) std::rethrow_exception(apiRequest->Exception());
        throw OperationCanceledException("The request was aborted.");
    }
    apiRequest->CancellationToken.ThrowIfCancellationRequested();
}

void NetworkManager::BootUpdate() {
    if (!_isUpdating) AsyncFlow::Run(UpdateRequest());
}

// Runs while there is a current request: lets the next one follow when it has ended.
Task<> NetworkManager::UpdateRequest() {
    // Clears the flag however the loop is left, also by an exception. A flag left true would keep
    // BootUpdate from starting the loop again.
    struct Updating {
        bool& flag;
        ~Updating() { flag = false; }
    };
    _isUpdating = true;
    const Updating updating{_isUpdating};
    const auto token = GetCancellationToken();
    while (_currentRequest && !token.IsCancellationRequested()) {
        // Cancelled requests leave the queue unsent. With A current and B and C waiting,
        // cancelling B makes C follow A.
        std::erase_if(_requestQueue, [](const auto& request) {
            return request->CancellationToken.IsCancellationRequested();
        });
        if (!_currentRequest->HasEnded()) {
            co_await wait::Yield(LoopTiming::Update, token);
        } else if (_requestQueue.empty()) {
            // Ends the loop; the next request to enter finds no current one and starts directly.
            _currentRequest = nullptr;
        } else {
            _currentRequest = _requestQueue.front();
            _requestQueue.pop_front();
            co_await _currentRequest->CallRequest();
        }
    }
}

// Each call is one step, including the one from Send. At 0 a waiting turn goes at once and the
// counter is set to 10; the next nine calls bring it down to 1 and return, the tenth brings it to
// 0 and releases the next turn. With nobody waiting it stays at 0, so a later request goes without
// delay.
void NetworkManager::UpdateFrameCounter() {
    if (_requestFrameCounter > 0 && --_requestFrameCounter > 0) return;
    if (_requestApiQueue.empty()) return;
    _requestFrameCounter = c_stepsBetweenRequests;
    const auto turn = _requestApiQueue.front();
    _requestApiQueue.pop_front();
    turn.TrySetResult();
}

// Uses the same section as OnAPIException, so errors of both kinds share one answer. Without an
// APIErrorEvent that answer is Abort.
Task<APIErrorOperation> NetworkManager::OnAPIError(APIErrorResultType type, Ptr<APIRequest> request) {
    return _errorSection.Enter(
        [this, type, request] {
            return APIErrorEvent ? APIErrorEvent->OnEnterAPIError(type, request)
                                 : Task<APIErrorOperation>::FromResult(APIErrorOperation::Abort);
        },
        APIErrorOperation::Abort, GetCancellationToken());
}

Task<APIErrorOperation> NetworkManager::OnAPIException(std::exception_ptr exception) {
    return _errorSection.Enter(
        [this, exception] {
            return APIErrorEvent ? APIErrorEvent->OnEnterAPIException(exception)
                                 : Task<APIErrorOperation>::FromResult(APIErrorOperation::Abort);
        },
        APIErrorOperation::Abort, GetCancellationToken());
}

// Has a section of its own, so its answers don't mix with those to API errors.
Task<MasterDataErrorOperation> NetworkManager::OnMasterDataNetworkError(std::exception_ptr exception) {
    return _masterDataErrorSection.Enter(
        [this, exception] {
            return MasterDataErrorEvent
                       ? MasterDataErrorEvent->OnEnterMasterDataNetworkError(exception)
                       : Task<MasterDataErrorOperation>::FromResult(MasterDataErrorOperation::Abort);
        },
        MasterDataErrorOperation::Abort, GetCancellationToken());
}

void NetworkManager::OnDestroyed() {
    Singleton<NetworkManager>::OnDestroyed();
    // Without a current request UpdateRequest's loop ends at its next check.
    _currentRequest = nullptr;
    _requestQueue.clear();
    ServiceLocator<IGameAPIService>::Unbind(this);
    // The Sends behind these turns are suspended until a turn is completed; cancelling lets them
    // end without being sent.
    while (!_requestApiQueue.empty()) {
        const auto turn = _requestApiQueue.front();
        _requestApiQueue.pop_front();
        turn.TrySetCanceled();
    }
}

// Rethrows the exception only to learn its type. A ServerErrorException with status 502 answers
// Retry; one with 503 leaves the try block without a return and goes to the base like the rest, as
// does a null pointer.
Task<APIErrorOperation> MainNetworkManager::OnAPIException(std::exception_ptr exception) {
    try {
        if (exception) std::rethrow_exception(exception);
    } catch (const ServerErrorException& error) {
        if (error.StatusCode() == static_cast<int>(HTTPStatusCodes::BadGateway)) {
            return Task<APIErrorOperation>::FromResult(APIErrorOperation::Retry);
        }
    } catch (...) {
        // Others are for the player to decide.
    }
    return NetworkManager::OnAPIException(exception);
}

// Mode 2 goes first, then mode 1, both with Param 10. A failure leaves the loop as an exception,
// so the second is sent only after the first succeeded, and true is the only value returned.
Task<bool> MainNetworkManager::Test() {
    for (const int mode : {2, 1}) {
        const auto json = WriteJson(Request_Test{mode, 10});
        co_await Request<Response_Test>(APIRequestType::Post, "Test",
                                        APIPayload{ContentType::Json, {json.begin(), json.end()}});
    }
    co_return true;
}

APIInitializeParam MainNetworkManager::QueryAPIInitializeParam(
    Ref<IHTTPRequestFactory> httpRequestFactory, Ptr<IRequestTaskEventDelegate> requestTaskEventDelegate) {
    return {.URI = HostResolver->Host(),
            .AuthPath = "/authenticate",
            .SharedSecret = Settings::Get("credentials.Api_SharedSecret"),
            .RequestTimeout = c_requestTimeout,
            .RequestHeaders = {{"Client-Version", Application::Version()},
                               {"Accept", "application/octet-stream"}},
            .ResultEvent = this,
            .HttpRequestFactory = std::move(httpRequestFactory),
            .RequestTaskEventDelegate = std::move(requestTaskEventDelegate)};
}

}  // namespace game::net
