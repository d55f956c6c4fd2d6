#pragma once

#include <deque>

#include "framework/core/Singleton.h"
#include "framework/scenes/EnterSection.h"
#include "net/api/ExternalHost.h"
#include "net/api/GameAPI.h"
#include "platform/container/Inject.h"
#include "platform/task/CompletionSource.h"

namespace game::net {

// Where features send their requests. Endpoints.h names the requests that the server knows.
struct IGameAPIService {
    virtual ~IGameAPIService() = default;

    // A record as it is: in the body of a POST, nowhere in a GET.
    template <class Response, class Request>
    Task<APIResult<Response>> RequestFromAutoGenerate(APIRequestType type, std::string path,
                                                      const Request& requestParam, APIRequestFlag flags = {},
                                                      CancellationToken token = {}) {
        auto storage = New<APIResultStorage<Response>>();
        auto task = RequestRecord(type, std::move(path), ValueTypeOf<Request>(), &requestParam, flags,
                                  storage, std::move(token));
        return ResultOf<Response>(std::move(task), std::move(storage));
    }
    template <class Response>
    Task<APIResult<Response>> Request(APIRequestType type, std::string path, APIPayload payload,
                                      APIRequestFlag flags = {}, CancellationToken token = {}) {
        auto storage = New<APIResultStorage<Response>>();
        auto task = RequestInternal(type, std::move(path), std::move(payload), std::nullopt, flags, storage,
                                    std::move(token));
        return ResultOf<Response>(std::move(task), std::move(storage));
    }
    template <class Response>
    Task<APIResult<Response>> Request(APIRequestType type, std::string path, std::optional<WebForm> param,
                                      APIRequestFlag flags = {}, CancellationToken token = {}) {
        auto storage = New<APIResultStorage<Response>>();
        auto task = RequestInternal(type, std::move(path), std::nullopt, std::move(param), flags, storage,
                                    std::move(token));
        return ResultOf<Response>(std::move(task), std::move(storage));
    }

    virtual Task<bool> SigninPost(CancellationToken token) = 0;
    virtual Task<> DeleteAuthenticationData() = 0;
    virtual Task<> UpdateIdToken(std::string idToken, CancellationToken cancellationToken) = 0;

protected:
    // These end when the storage holds the answer, and fail with whatever went wrong.
    virtual Task<> RequestRecord(APIRequestType type, std::string path, const ValueType& recordType,
                                 const void* record, APIRequestFlag flags, Ref<IAPIResultStorage> storage,
                                 CancellationToken token) = 0;
    virtual Task<> RequestInternal(APIRequestType type, std::string path, std::optional<APIPayload> payload,
                                   std::optional<WebForm> param, APIRequestFlag flags,
                                   Ref<IAPIResultStorage> storage, CancellationToken token) = 0;

private:
    template <class Response>
    static Task<APIResult<Response>> ResultOf(Task<> task, Ref<APIResultStorage<Response>> storage) {
        co_await std::move(task);
        co_return storage->TakeResult();
    }
};

// Sends the game's requests: one after the other in the order of the calls, apart from those that don't
// queue, and never many in one frame. Errors that come while a dialog is open share its answer.
class NetworkManager : public Implements<Singleton<NetworkManager>, IAPIResultEvent, IGameAPIService,
                                         IMasterDataResultEvent, IApiHeaderSetter> {
public:
    NetworkManager();
    ~NetworkManager() override;

    // Nothing happens before the environment's hosts are known, or a second time.
    virtual void Initialize(Ref<IHTTPRequestFactory> httpRequestFactory,
                            Ptr<IRequestTaskEventDelegate> requestTaskEventDelegate);
    void SetErrorDelegate(Ptr<IServerErrorDelegate> serverErrorDelegate,
                          Ptr<ITimeOutDelegate> timeOutDelegate, Ptr<IAPIErrorEvent> apiErrorEvent,
                          Ptr<IMasterDataErrorEvent> masterDataErrorEvent);

    Ptr<IGameAPI> GetGameAPI() const { return _gameAPI; }
    bool IsRequesting() const;
    // A request is on its way whose failure the player would be told, so he waits for it.
    bool IsAwaited() const { return _awaitedCount > 0; }
    int64_t GenerateRequestId() { return ++_requestIdCounter; }
    void UpdateFrameCounter();  // once a frame: lets the next request go when it is time

    Task<bool> SigninPost(CancellationToken token) override;
    Task<> DeleteAuthenticationData() override { return RequireGameAPI().DeleteAuthenticationData(); }
    Task<> UpdateIdToken(std::string idToken, CancellationToken cancellationToken) override {
        return RequireGameAPI().UpdateIdToken(std::move(idToken), std::move(cancellationToken));
    }
    void SetAdditionalRequestHeader(const std::string& key, const std::string& value) override;
    void SetAdditionalRequestHeaders(const platform::Headers& headers) override;

    Task<APIErrorOperation> OnAPIError(APIErrorResultType type, Ptr<APIRequest> request) override;
    Task<APIErrorOperation> OnAPIException(std::exception_ptr exception) override;
    Task<MasterDataErrorOperation> OnMasterDataNetworkError(std::exception_ptr exception) override;

    Ref<IHostResolver> HostResolver;
    std::string ConnectEnv = ExternalHostHolder::Production;
    Ptr<IAPIErrorEvent> APIErrorEvent;
    Ptr<IMasterDataErrorEvent> MasterDataErrorEvent;

    void OnDestroyed() override;

protected:
    virtual Ref<IGameAPI> CreateGameAPI() { return nullptr; }
    virtual APIInitializeParam QueryAPIInitializeParam(
        Ref<IHTTPRequestFactory> httpRequestFactory,
        Ptr<IRequestTaskEventDelegate> requestTaskEventDelegate) {
        return {};
    }

    // Steps of each request: before it queues, before it is sent, after a success, and after its end.
    virtual Task<> OnAPIStart(Ptr<APIRequest> request) { return {}; }
    virtual Task<> OnAPIRequest(Ptr<APIRequest> request) { return {}; }
    Task<> OnAPISucceeded(Ptr<APIRequest> request) override { return {}; }
    virtual Task<> OnAPIEnd(Ptr<APIRequest> request) { return {}; }

    Task<> RequestRecord(APIRequestType type, std::string path, const ValueType& recordType,
                         const void* record, APIRequestFlag flags, Ref<IAPIResultStorage> storage,
                         CancellationToken token) override;
    Task<> RequestInternal(APIRequestType type, std::string path, std::optional<APIPayload> payload,
                           std::optional<WebForm> param, APIRequestFlag flags, Ref<IAPIResultStorage> storage,
                           CancellationToken token) override;

private:
    IGameAPI& RequireGameAPI() const;
    Task<> Run(Ref<APIRequest> request);
    Task<> Send(Ptr<APIRequest> request);
    Task<> EntryRequest(Ref<APIRequest> apiRequest);
    void BootUpdate();
    Task<> UpdateRequest();

    Inject<IApiHeaderGetter> _apiHeaderGetter{Optional};
    Ref<IGameAPI> _gameAPI;
    std::deque<Ref<APIRequest>> _requestQueue;
    Ref<APIRequest> _currentRequest;
    int _awaitedCount = 0;
    bool _isUpdating = false;
    int64_t _requestIdCounter = 0;
    EnterSection<APIErrorOperation> _errorSection;
    EnterSection<MasterDataErrorOperation> _masterDataErrorSection;
    int _requestFrameCounter = 0;  // steps until the next request may go
    std::deque<CompletionSource<>> _requestApiQueue;
};

// The manager of this game, until the next reboot.
class MainNetworkManager final : public NetworkManager {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // A gateway that is down is tried again without asking anybody.
    Task<APIErrorOperation> OnAPIException(std::exception_ptr exception) override;
    // Sends the server's two test requests; fails with what went wrong.
    Task<bool> Test();

protected:
    Ref<IGameAPI> CreateGameAPI() override { return New<GameAPI>(); }
    APIInitializeParam QueryAPIInitializeParam(
        Ref<IHTTPRequestFactory> httpRequestFactory,
        Ptr<IRequestTaskEventDelegate> requestTaskEventDelegate) override;
};

}  // namespace game::net
