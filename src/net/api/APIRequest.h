#pragma once

#include "net/api/APIResult.h"
#include "net/http/HttpInterfaces.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::net {

ENUM(APIRequestType, Get, Post);
ENUM(ContentType, Undefined, HTML, Json, MsgPack, Text, Octet);

// How the request manager treats a request; several may be set.
enum class APIRequestFlag {
    None = 0,
    IgnoreQueueing = 1,  // it doesn't wait for the one that is running
    IgnoreError = 2,     // no dialog tells of a time-out or a missing network
    MustArrive = 4,      // what the player has won: without a connection he is asked to try again
};
constexpr APIRequestFlag operator|(APIRequestFlag a, APIRequestFlag b) {
    return static_cast<APIRequestFlag>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool HasFlag(APIRequestFlag flags, APIRequestFlag flag) {
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

struct APIPayload {
    net::ContentType ContentType = net::ContentType::Undefined;
    Bytes Data;
};

// One call of the game's server on its way: what is sent, how, and what came of it.
class APIRequest final : public Object {
public:
    using Action = std::function<Task<>()>;

    APIRequest(int64_t id, APIRequestType type, std::string path, std::optional<APIPayload> payload,
               std::optional<WebForm> param, APIRequestFlag flags, Ref<IAPIResultStorage> resultStorage,
               CancellationToken cancellationToken);

    const int64_t Id;
    const APIRequestType Type;
    const std::string Path;
    const std::optional<APIPayload> Payload;
    const std::optional<WebForm> Param;
    const APIRequestFlag Flags;
    const Ref<IAPIResultStorage> ResultStorage;  // none for a sign-in
    const platform::CancellationToken CancellationToken;

    bool IsIgnoreQueueing() const { return HasFlag(Flags, APIRequestFlag::IgnoreQueueing); }
    bool IsIgnoreError() const { return HasFlag(Flags, APIRequestFlag::IgnoreError); }
    bool MustArrive() const { return HasFlag(Flags, APIRequestFlag::MustArrive); }

    bool IsCompleted() const { return ResultStorage && ResultStorage->IsCompleted(); }
    bool IsAborted() const { return _isAborted; }
    bool HasEnded() const { return !_isCalling && (IsCompleted() || _isAborted); }
    const std::exception_ptr& Exception() const { return _exception; }

    void SetRequestAction(Action action) { _requestAction = std::move(action); }
    // Runs the action, unless the request was aborted before. Never fails: the failure is kept here.
    Task<> CallRequest();
    void OnAbort() { _isAborted = true; }
    void SetException(std::exception_ptr exception) { _exception = std::move(exception); }

private:
    Action _requestAction;
    bool _isCalling = false;
    bool _isAborted = false;
    std::exception_ptr _exception;
};

struct APIHeaderParam {
    std::string Key;
    std::string Value;
};

struct IAPIResultEvent;

// How the way to the game's server is set up.
struct APIInitializeParam {
    Uri URI;
    std::string AuthPath;  // with the secret, for a game API that signs in by itself
    std::string SharedSecret;
    int RequestTimeout = 0;  // seconds
    std::vector<APIHeaderParam> RequestHeaders;
    Ptr<IAPIResultEvent> ResultEvent;
    Ref<IHTTPRequestFactory> HttpRequestFactory;
    Ptr<IRequestTaskEventDelegate> RequestTaskEventDelegate;

    bool IsEmpty() const { return !URI; }
};

struct MimeMediaTypeNames {
    static constexpr const char* Text = "text/plain";
    static constexpr const char* HTML = "text/html";
    static constexpr const char* Octet = "application/octet-stream";
    static constexpr const char* JSON = "application/json";
    static constexpr const char* MsgPack = "application/msgpack";
};

struct GameAPIHelper {
    static ContentType ContentType_StringToType(std::string_view contentType);
    static std::string ContentType_TypeToString(ContentType type);  // empty for an undefined one
    static MimeTypes ToMimeType(ContentType type);
};

}  // namespace game::net
