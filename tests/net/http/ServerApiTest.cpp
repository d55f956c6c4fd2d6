/*
 * Drives ServerApi against a local game server and checks what is sent, how answers are read and
 * how each kind of trouble ends. Get and the scripted answers of _server.Fail set up a case, and
 * test::Await or test::FailureOf then run the task to its result or its exception. Hooks stands in
 * for the game's dialogs: it keeps the handler of the last question, through which a test releases
 * the waiting requests. Time and network reachability are switched for the whole process, so
 * whoever changes them has to put them back.
 */
#include "net/api/ResponseReaders.h"
#include "net/http/ServerApi.h"

#include <gtest/gtest.h>

#include "net/http/HttpErrors.h"
#include "platform/log/Log.h"
#include "platform/record/MsgPack.h"
#include "platform/record/Records.h"
#include "platform/web/Reachability.h"
#include "server/game/GameServer.h"
#include "tests/net/http/Encryption.h"
#include "tests/support/Frames.h"

namespace game::net {
namespace {

using namespace std::chrono_literals;
using server::ApiAnswer;

struct Score {
    std::string Name;
    int Points = 0;
    FIELDS(Score, Name, Points)
};
RECORDS(Score)

class MsgPackReader final : public Object, public Implements<ISerializer> {
public:
    void Deserialize(ByteView data, const ResponseTarget& target) override {
        // The target carries both the type and the place to fill, so one reader serves every
        // record type.
        ReadMsgPack(target.Type(), target.Value(), data, {});
    }
};

// Answers the library's questions as it is told to, and counts them.
class Hooks final : public Object, public Implements<ITimeOutDelegate, IServerErrorDelegate> {
public:
    // Returning true means that the requests wait until somebody uses the handler. With false they
    // end at once.
    bool OnTimeOut(const Uri&, Ptr<IRetryEventHandler> eventHandler, Ptr<Object>) override {
        return Remember(eventHandler);
    }
    bool OnNetworkUnreachable(const Uri&, Ptr<IRetryEventHandler> eventHandler, Ptr<Object>) override {
        return Remember(eventHandler);
    }
    // Notes the error in either case. If it returns true the error counts as dealt with, and the
    // caller sees a cancellation instead.
    bool OnServerError(std::exception_ptr exception, Ptr<Object>) override {
        errors.push_back(TypeNameOf(exception));
        return claimsErrors;
    }

    bool takesBatches = true;
    bool claimsErrors = false;
    int questions = 0;
    // The handler of the latest question. An earlier one is replaced, so a test has to use it
    // before it provokes another question.
    Ptr<IRetryEventHandler> asker;
    std::vector<std::string> errors;

private:
    bool Remember(Ptr<IRetryEventHandler> eventHandler) {
        ++questions;
        asker = eventHandler;
        return takesBatches;
    }
};

class ServerApiTest : public testing::Test {
protected:
    ServerApiTest() {
        // This switch is static and outlives the fixture, so the destructor turns it off again for
        // the tests that follow.
        Time::UseVirtualTime(true);
        _api->HostUri = Uri(_server.Url());
        _api->EncryptionSettings = New<test::Encryption>();
        // A content type without a reader fails with "Deserializer Not Found", as the cases for
        // text and HTML below show.
        _api->DeserializerRegistry->Set(MimeTypes::MsgPack, New<MsgPackReader>());
        _server.Handle("GET", "/score", [](const auto&) { return ScoreAnswer(); });
        // Sends the request's own JSON back, so a test sees its record make the whole round trip.
        _server.Handle("POST", "/score", [](const auto& request) { return ApiAnswer::Json(request.Json()); });
    }
    ~ServerApiTest() override { Time::UseVirtualTime(false); }

    static ApiAnswer ScoreAnswer() { return ApiAnswer::Json(PropertyMap{{"name", "Ann"}, {"points", 7}}); }

    template <class T = Score>
    Task<T> Get(const std::string& path = "/score", CancellationToken token = {}) {
        return _api->Request<T>(token, path, HTTPMethods::Get);
    }

    // Declared before _api, so the server is still there when the fixture lets go of the client.
    server::GameServer _server;
    Ref<ServerApi> _api = New<ServerApi>();
};

TEST_F(ServerApiTest, SendsEncryptedAndReadsByContentType) {
    _api->AdditionalRequestHeaders = {{"X-Language", "en"}, {"Accept", "application/octet-stream"}};
    const std::string json = R"({"name":"あ","points":3})";
    auto task = _api->Request<Score>({}, "/score", HTTPMethods::Post,
                                     Payload{MimeTypes::Json, {json.begin(), json.end()}});
    EXPECT_EQ(test::Await(task), (Score{"あ", 3}));

    const auto request = _server.Requests().at(0);
    EXPECT_EQ(request.body, json);
    EXPECT_EQ(request.Header("Content-Type"), "application/octet-stream");
    EXPECT_EQ(request.Header("X-Language"), "en");
    EXPECT_EQ(request.Header("Accept"), "application/octet-stream");
    EXPECT_EQ(request.Header("Connection"), "keep-alive");
    EXPECT_EQ(request.Header("Unique-Request-Identifier").size(), 32u);
    EXPECT_FALSE(request.Header("User-Agent").empty());
    // Without a session there is no Access-Token header at all, not an empty one.
    EXPECT_FALSE(request.headers.Contains("Access-Token"));

    const Score ann{"Ann", 7};
    EXPECT_EQ(test::Await(Get()), ann);
    // Fail only replaces the next answer, which need not be a failure. The content type of that
    // answer picks the reader, and a charset behind application/json does no harm.
    _server.Fail({.answer = ApiAnswer::MsgPack(PropertyMap{{"name", "Ann"}, {"points", 7}})});
    EXPECT_EQ(test::Await(Get()), ann);
    _server.Fail(
        {.answer = ApiAnswer::Plain(R"({"name":"Ann","points":7})", "application/json; charset=utf-8")});
    EXPECT_EQ(test::Await(Get()), ann);
    _server.Fail({.answer = ApiAnswer{.contentType = "image/png", .body = "picture"}});
    // Bytes and HeadOK need no reader: the first takes the body as it came, and the second ignores
    // it, even for HTML, which fails for a record.
    EXPECT_EQ(TextOf(test::Await(Get<Bytes>())), "picture");
    _server.Fail({.answer = ApiAnswer{.contentType = "text/html", .body = "whatever"}});
    EXPECT_EQ(test::Await(Get<HeadOK>()), HeadOK());
    EXPECT_EQ(_api->RequestTaskCount(), 0);
}

TEST_F(ServerApiTest, EveryKindOfFailureHasItsOwnError) {
    // The status and code are compared only for a ServerErrorException, so the zeros in the other
    // rows are never looked at. A null message is not compared either, as that text comes from the
    // parser. A code of -1 stands where the server gave none, as with an unreadable body or a
    // missing reader.
    struct {
        ApiAnswer answer;
        const char* type;
        int status;
        int code;
        const char* message;
    } const cases[] = {
        {ApiAnswer::Error(4000, "closed"), "ServerErrorException", 299, 4000, "closed"},
        {ApiAnswer::Plain("boom", "text/plain", 500), "InternalServerErrorException", 0, 0,
         "InternalServerError"},
        {ApiAnswer::Plain("", "text/plain", 502), "ServerErrorException", 502, -1,
         "Deserializer Not Found For Text"},
        {ApiAnswer::Plain("<p>", "text/html"), "ServerErrorException", 200, -1,
         "Deserializer Not Found For Html"},
        {ApiAnswer::Plain("{\"name\":", "application/json"), "ServerErrorException", 200, -1, nullptr},
        {ApiAnswer::Plain("\xC7\x01", "application/msgpack"), "ServerErrorException", 200, -1, nullptr},
        {ApiAnswer::Plain("", "text/plain", 599), "NotImplementedException", 0, 0,
         "responseStatusCode:599はHTTPStatusCodesには定義されていません"},
    };
    for (const auto& [answer, type, status, code, message] : cases) {
        _server.Fail({.answer = answer});
        const auto error = test::FailureOf(Get());
        EXPECT_EQ(TypeNameOf(error), type);
        if (message) EXPECT_EQ(MessageOf(error), message);
        // Rethrowing is the way to the fields of the exception behind the pointer. Other kinds are
        // swallowed here because their type and message have already been compared.
        try {
            std::rethrow_exception(error);
        } catch (const ServerErrorException& serverError) {
            EXPECT_EQ(serverError.StatusCode(), status);
            EXPECT_EQ(serverError.ServerErrorCode(), code);
        } catch (const Exception&) {
        }
    }
    // The connection ends before the whole body has come, which is a failure of its own and not a
    // parse error.
    _server.Fail({.isCutShort = true});
    EXPECT_EQ(MessageOf(test::FailureOf(Get())), "Failed to receive data");
}

TEST_F(ServerApiTest, WhatIsThePlayersGoesToNoOtherServer) {
    server::GameServer other;
    _api->SessionStore = New<AuthenticateSessionStore>(ApiSession{"token"});
    // The second address loses its first five characters, "http:", and begins with two slashes. It
    // looks like a path but still names another host, so both have to be refused.
    for (const auto& path : {other.Url("/score"), other.Url("/score").substr(5)}) {
        const auto task =
            _api->Request<Score>({}, path, HTTPMethods::Post, Payload{MimeTypes::Json, {'{', '}'}});
        EXPECT_EQ(TypeNameOf(test::FailureOf(task)), "ArgumentException") << path;
    }
    // The refusal comes before sending, so neither the session token nor the body reached the
    // other server.
    EXPECT_TRUE(other.Requests().empty());
}

TEST_F(ServerApiTest, ABodyThatCannotBeReadIsInNoMessage) {
    _api->DeserializerRegistry->Set(MimeTypes::Json, New<RZJsonSerializer>());
    // The first body breaks off and has text where a number belongs; the second is a complete
    // error answer. Both reach the reader, and what the player's record contains must not get into
    // the exception text.
    for (const char* body :
         {R"({"name":"S3CRET","points":"S3CRET")", R"({"errorCode":7,"message":"no","name":"S3CRET"})"}) {
        _server.Fail({.answer = ApiAnswer::Plain(body, "application/json")});
        // Walks from the outer error through its inner ones, as a log would print them all. The
        // loop ends when Inner gives null.
        for (auto error = test::FailureOf(Get()); error;) {
            EXPECT_EQ(MessageOf(error).find("S3CRET"), std::string::npos) << MessageOf(error);
            try {
                std::rethrow_exception(error);
            } catch (const Exception& known) {
                error = known.Inner();
            }
        }
    }
}

TEST_F(ServerApiTest, RetriesWhatTheServerAsksFor) {
    // Status 298 asks for another attempt. Three of them and the final success make four requests.
    _server.Fail({.times = 3, .answer = ApiAnswer{.status = 298, .body = "{}"}});
    const auto start = Time::SinceStart();
    EXPECT_EQ(test::Await(Get()).Points, 7);
    // The pause doubles after each attempt: 1, 2 and 4 seconds, more than 7 in all.
    EXPECT_GT(Time::SinceStart() - start, 1 + 2 + 4);

    const auto requests = _server.Requests();
    ASSERT_EQ(requests.size(), 4u);
    // All attempts carry the same request id, so the server can tell a repetition from a new
    // request.
    EXPECT_EQ(requests[0].Header("Unique-Request-Identifier"),
              requests[3].Header("Unique-Request-Identifier"));

    _server.ForgetRequests();
    // Six attempts are the limit. The last answer is read like a normal one although its status
    // still asks for a retry.
    _server.Fail({.times = 6, .answer = ApiAnswer{.status = 298, .body = R"({"name":"last"})"}});
    EXPECT_EQ(test::Await(Get()).Name, "last");  // the sixth answer counts as it is
    EXPECT_EQ(_server.Requests().size(), 6u);
}

TEST_F(ServerApiTest, TimedOutRequestsWaitTogetherForOneAnswer) {
    const auto hooks = New<Hooks>();
    _api->TimeOutDelegate = hooks;
    _api->ServerErrorDelegate = hooks;
    // The answers come after 3 seconds and the limit is 1, so all three requests time out.
    _api->RequestTimeout = 1;
    _server.Fail({.times = 3, .delay = 3s});
    const Task<Score> tasks[] = {Get(), Get(), Get()};
    // The tasks are expected to be still open after 1.5 seconds: they have timed out but wait for
    // the hook's decision. Three timeouts led to one question, and waiting requests still count as
    // running.
    ASSERT_FALSE(test::RunFramesUntil([&] { return tasks[0].IsCompleted(); }, 1500ms));
    EXPECT_EQ(hooks->questions, 1);
    EXPECT_EQ(_api->RequestTaskCount(), 3);

    _api->TimeOutDelegate = nullptr;  // nobody would answer for the next one
    _server.Fail({.delay = 3s});
    // With no delegate to ask, this request fails at once and doesn't join the three that wait.
    EXPECT_EQ(TypeNameOf(test::FailureOf(Get())), "NetworkTimeoutException");

    hooks->asker->AbortTimeoutRequests();
    for (const auto& task : tasks) EXPECT_EQ(TypeNameOf(test::FailureOf(task)), "NetworkTimeoutException");
    // Three errors from the released requests and one from the request that failed alone.
    EXPECT_EQ(hooks->errors.size(), 4u);
    EXPECT_EQ(_api->RequestTaskCount(), 0);
}

TEST_F(ServerApiTest, ATimeOutThatNobodyTakesEndsAtOnceAndTheNextOneAsksAgain) {
    const auto hooks = New<Hooks>();
    hooks->takesBatches = false;
    _api->TimeOutDelegate = hooks;
    _api->RequestTimeout = 1;
    for (int i = 1; i <= 2; ++i) {
        // A refused question must not be kept as pending. Otherwise the second request would wait
        // for an answer that nobody is going to give, and the count would stay at 1.
        _server.Fail({.delay = 2s});
        EXPECT_EQ(TypeNameOf(test::FailureOf(Get())), "NetworkTimeoutException");
        EXPECT_EQ(hooks->questions, i);
    }
}

TEST_F(ServerApiTest, AQuestionThatWentWithItsRequestIsAskedForTheNextOne) {
    const auto hooks = New<Hooks>();
    // The question about the missing network goes to the ServerErrorDelegate; no TimeOutDelegate
    // is set here.
    _api->ServerErrorDelegate = hooks;
    ForceNetworkReachability(NetworkReachability::NotReachable);
    const CancellationTokenSource screen;
    const auto left = Get<Score>("/score", screen.Token());
    // The only request behind the first question is gone. The next request must ask anew, or it
    // would hang on a question whose screen has closed.
    screen.Cancel();
    EXPECT_TRUE(IsCancellation(test::FailureOf(left)));
    const auto next = Get();
    // No frames run between Get and this line, so the question is asked within the call itself.
    EXPECT_EQ(hooks->questions, 2);
    hooks->asker->AbortNetworkUnreachableRequests();
    EXPECT_EQ(TypeNameOf(test::FailureOf(next)), "InternetNotReachableException");
    // The forced state holds for the whole process; nullopt takes it away, so that later tests see
    // the real network again.
    ForceNetworkReachability(std::nullopt);
}

TEST_F(ServerApiTest, WithoutNetworkNothingIsSent) {
    const auto hooks = New<Hooks>();
    _api->ServerErrorDelegate = hooks;
    ForceNetworkReachability(NetworkReachability::NotReachable);
    const auto task = Get();
    // The request neither fails nor finishes by itself while the question is open.
    EXPECT_FALSE(test::RunFramesUntil([&] { return task.IsCompleted(); }, 50ms));
    EXPECT_EQ(hooks->questions, 1);

    // Set before the abort, because the hook is asked about the error while the request ends. The
    // hook still sees the real error, but the caller gets a cancellation.
    hooks->claimsErrors = true;
    hooks->asker->AbortNetworkUnreachableRequests();
    EXPECT_TRUE(IsCancellation(test::FailureOf(task)));
    EXPECT_EQ(hooks->errors, std::vector<std::string>{"InternetNotReachableException"});
    ForceNetworkReachability(std::nullopt);
    EXPECT_TRUE(_server.Requests().empty());
}

TEST_F(ServerApiTest, TheNetworkMayGoBetweenTwoAttempts) {
    const auto hooks = New<Hooks>();
    _api->ServerErrorDelegate = hooks;
    _server.Fail({.answer = ApiAnswer{.status = 298}});
    const auto task = Get();
    // The network may go only after the first attempt has reached the server. Earlier, that
    // attempt itself would be held back and the retry never tested.
    ASSERT_TRUE(test::RunFramesUntil([&] { return !_server.Requests().empty(); }));
    ForceNetworkReachability(NetworkReachability::NotReachable);
    ASSERT_TRUE(test::RunFramesUntil([&] { return hooks->questions == 1; }));
    // The network is back, but the request that asked is still open and ends only through the
    // handler.
    ForceNetworkReachability(std::nullopt);
    EXPECT_FALSE(task.IsCompleted());
    hooks->asker->AbortNetworkUnreachableRequests();
    EXPECT_EQ(TypeNameOf(test::FailureOf(task)), "InternetNotReachableException");
}

TEST_F(ServerApiTest, ACancelledTokenEndsARequestInFlightAndOneThatNeverBegan) {
    CancellationTokenSource source;
    _server.Fail({.delay = 10s});
    const auto task = Get<Score>("/score", source.Token());
    // Makes sure that the first request is in flight when its token is cancelled.
    ASSERT_TRUE(test::RunFramesUntil([&] { return !_server.Requests().empty(); }));
    source.Cancel();
    EXPECT_TRUE(IsCancellation(test::FailureOf(task)));
    // This token is cancelled before the call, so the request never leaves and the server's count
    // stays at 1.
    EXPECT_TRUE(IsCancellation(test::FailureOf(Get<Score>("/score", source.Token()))));
    EXPECT_EQ(_server.Requests().size(), 1u);
    EXPECT_EQ(_api->RequestTaskCount(), 0);
}

// Ends a request from outside, as a watcher may.
class Aborter final : public Object, public Implements<IRequestTaskEventDelegate> {
public:
    void OnRequestTaskStart(Ptr<IRequestTaskHandler> handler) override {
        events += "start ";
        if (aborts) handler->Abort();
    }
    void OnRequestTaskEnd(Ptr<IRequestTaskHandler>) override {
        events += "end ";
        // What a watcher throws must not reach the caller. The answer still arrives, and the
        // complete event still follows.
        throw Exception("a watcher that fails");
    }
    void OnRequestTaskComplete(Ptr<IRequestTaskHandler>) override { events += "complete "; }
    bool aborts = false;
    std::string events;
};

TEST_F(ServerApiTest, WatchersSeeEachStepAndMayEndIt) {
    const auto watcher = New<Aborter>();
    _api->RequestTaskEventDelegate = watcher;
    EXPECT_EQ(test::Await(Get()).Points, 7);
    // Takes the events and clears them in one step, so the second half starts with an empty
    // record.
    EXPECT_EQ(std::exchange(watcher->events, ""), "start end complete ");
    watcher->aborts = true;
    // A request aborted by its watcher ends quietly with a default record instead of an exception,
    // and neither the end nor the complete event follows.
    EXPECT_EQ(test::Await(Get()), Score());
    EXPECT_EQ(watcher->events, "start ");
}

}  // namespace
}  // namespace game::net
