/*
 * Tests the network manager in two ways: with a fake API that holds requests until the test
 * answers them, and against a game server run by the test. A call goes through the service locator
 * to the manager, passes the queue and the frame meter, and only then reaches the API; a flag lets
 * it skip the queue. Frames are run by hand, which is what moves queued and metered requests on.
 * The fixtures set up the hosts before they initialize the manager, and destroy the manager at the
 * end so that it leaves the locator.
 */
#include "net/api/NetworkManager.h"

#include <gtest/gtest.h>

#include "framework/core/ServiceLocator.h"
#include "net/api/Endpoints.h"
#include "net/api/ResponseReaders.h"
#include "net/api/ServerErrors.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/HttpErrors.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "server/game/GameServer.h"
#include "tests/support/Frames.h"
#include "tests/support/TemporaryFolder.h"

namespace game::net {
namespace {

using server::ApiAnswer;

struct Question {
    std::string UserId;
    std::string FriendId;
    std::optional<int> Limit;
    std::vector<float> Weights;
    FIELDS(Question, UserId, FriendId, Limit, Weights)
};
struct Answer {
    int Points = 0;
    FIELDS(Answer, Points)
};
RECORDS(Question, Answer)

// Keeps the requests until the test answers them.
class FakeGameAPI final : public Object, public Implements<IGameAPI> {
public:
    int RequestingCount() const override { return 0; }
    void Initialize(APIInitializeParam) override {}
    Task<> Request(Ptr<APIRequest> request) override {
        sent += request->Path;
        answers.emplace_back();
        return answers.back().Task();
    }
    void SetErrorDelegate(Ptr<IServerErrorDelegate>, Ptr<ITimeOutDelegate>) override {}
    Task<bool> SigninPost(Ptr<APIRequest>, CancellationToken) override { co_return true; }
    Task<> UpdateIdToken(std::string, CancellationToken) override { return {}; }
    Task<> DeleteAuthenticationData() override { return {}; }
    void SetAdditionalRequestHeader(const std::string&, const std::string&) override {}
    void SetAdditionalRequestHeaders(const platform::Headers&) override {}

    std::string sent;  // the paths
    // Follows the order of sending, not of calling: with a outstanding and x skipping the queue,
    // answers[1] belongs to x and answers[2] to b.
    std::vector<CompletionSource<>> answers;
};

class QueueManager final : public NetworkManager {
public:
    Ref<FakeGameAPI> api = New<FakeGameAPI>();
    std::string steps;

protected:
    Ref<IGameAPI> CreateGameAPI() override { return api; }
    Task<> OnAPIStart(Ptr<APIRequest>) override { return steps += 's', Task<>(); }
    Task<> OnAPIEnd(Ptr<APIRequest>) override { return steps += 'e', Task<>(); }
};

class NetworkManagerTest : public testing::Test {
protected:
    NetworkManagerTest() {
        ExternalHostHolder::Initialized = true;
        _manager->Initialize(nullptr, nullptr);
    }
    // The manager goes first; dropping the answers then releases coroutines that still wait, and
    // two frames let them run to their end while the fixture is alive. One test has already called
    // OnDestroyed by then, so it has to bear a second call.
    ~NetworkManagerTest() override {
        _manager->OnDestroyed();
        _manager->api->answers.clear();  // ends what still waits for one
        FrameLoop::RunFrames(2);
    }

    // Reaches the manager through the locator, not directly, so it works only while the manager is
    // registered there, which ends with OnDestroyed.
    Task<APIResult<Answer>> Call(std::string path, APIRequestFlag flags = {}, CancellationToken token = {}) {
        return ServiceLocator<IGameAPIService>::Instance()->RequestFromAutoGenerate<Answer>(
            APIRequestType::Post, std::move(path), Question(), flags, std::move(token));
    }
    // A frame of the game, with the meter's step.
    void RunFrames(int count) {
        for (int i = 0; i < count; ++i) {
            _manager->UpdateFrameCounter();
            FrameLoop::RunFrame(0.01f);
        }
    }
    const std::string& Sent() const { return _manager->api->sent; }

    Ref<QueueManager> _manager = New<QueueManager>();
};

TEST_F(NetworkManagerTest, OneRequestFollowsTheOther) {
    const auto a = Call("a"), b = Call("b"), c = Call("c");
    const auto free = Call("x", APIRequestFlag::IgnoreQueueing);
    RunFrames(40);
    EXPECT_EQ(Sent(), "ax");
    EXPECT_TRUE(_manager->IsRequesting());

    // A failure has to free the queue just as a success does, or b and c would wait for good.
    _manager->api->answers[0].TrySetException(std::make_exception_ptr(NetworkTimeoutException("late")));
    RunFrames(20);
    EXPECT_EQ(Sent(), "axb");
    EXPECT_EQ(MessageOf(test::FailureOf(a)), "late");
    _manager->api->answers[2].TrySetResult();
    RunFrames(20);
    EXPECT_EQ(Sent(), "axbc");
    EXPECT_TRUE(b.GetResult().IsSucceeded());
    _manager->api->answers[3].TrySetResult();
    _manager->api->answers[1].TrySetResult();
    RunFrames(3);
    EXPECT_TRUE(c.IsSucceeded() && free.IsSucceeded());
    EXPECT_FALSE(_manager->IsRequesting());
    // Four starts stand before the first end, though c was sent only after a and b were done: the
    // start hook does not wait for the sending. The failed a has its end as well.
    EXPECT_EQ(_manager->steps,
              "ssss"
              "eeee");
}

TEST_F(NetworkManagerTest, NobodySignsInBeforeTheHostsAreKnown) {
    // Initialize was not called on this one, so it has no API to sign in with; the failure comes
    // in the task, not as a throw.
    const auto early = New<QueueManager>();
    EXPECT_EQ(MessageOf(test::FailureOf(early->SigninPost({}))), "GameAPI Not Initialized");
}

TEST_F(NetworkManagerTest, ARequestCancelledInTheQueueIsNeverSent) {
    CancellationTokenSource source;
    const auto a = Call("a"), b = Call("b", {}, source.Token()), c = Call("c");
    // b ends within two frames although a still blocks the queue, and the queue later passes over
    // it to c.
    source.Cancel();
    RunFrames(2);
    EXPECT_TRUE(b.IsCanceled());
    _manager->api->answers[0].TrySetResult();
    RunFrames(20);
    EXPECT_EQ(Sent(), "ac");
}

TEST_F(NetworkManagerTest, AFailureThatNobodyWaitsForIsACancellation) {
    CancellationTokenSource screen;
    const auto task = Call("a", {}, screen.Token());
    // The request is already out, so its failure still comes; since the caller gave up first, it
    // sees a cancellation and no timeout.
    screen.Cancel();
    _manager->api->answers[0].TrySetException(std::make_exception_ptr(NetworkTimeoutException("late")));
    EXPECT_TRUE(IsCancellation(test::FailureOf(task)));
}

TEST_F(NetworkManagerTest, SendsAreSpreadOverFrames) {
    const auto flag = APIRequestFlag::IgnoreQueueing;
    const Task<APIResult<Answer>> tasks[] = {Call("a", flag), Call("b", flag), Call("c", flag)};
    EXPECT_EQ(Sent(), "a");  // the counter stands at 8
    // b leaves in the 8th frame and c ten frames after it; the runs of 7 and 9 show that neither
    // goes one frame earlier.
    RunFrames(7);
    EXPECT_EQ(Sent(), "a");
    RunFrames(1);
    EXPECT_EQ(Sent(), "ab");
    RunFrames(9);
    EXPECT_EQ(Sent(), "ab");
    RunFrames(1);
    EXPECT_EQ(Sent(), "abc");
}

TEST_F(NetworkManagerTest, TheEndOfTheManagerEndsWhatWaits) {
    const auto flag = APIRequestFlag::IgnoreQueueing;
    // One call in each place where it can wait: at the API, in the queue behind a, and at the
    // meter. Destroying the manager has to cancel all three.
    const auto sent = Call("a"), queued = Call("b"), metered = Call("c", flag);
    _manager->OnDestroyed();
    _manager->api->answers[0].TrySetResult();  // an answer that comes too late
    FrameLoop::RunFrames(3);
    EXPECT_TRUE(sent.IsCanceled() && queued.IsCanceled() && metered.IsCanceled());
    EXPECT_FALSE(ServiceLocator<IGameAPIService>::Instance());
}

TEST_F(NetworkManagerTest, OneAnswerServesAllErrorsThatComeMeanwhile) {
    class Dialog final : public Object, public Implements<IAPIErrorEvent> {
    public:
        Task<APIErrorOperation> OnEnterAPIError(APIErrorResultType, Ptr<APIRequest>) override {
            return Open();
        }
        Task<APIErrorOperation> OnEnterAPIException(std::exception_ptr) override { return Open(); }
        // Each opening counts, but all share one answer, which stays open until the test sets it.
        Task<APIErrorOperation> Open() { return ++count, answer.Task(); }
        int count = 0;
        CompletionSource<APIErrorOperation> answer;
    };
    EXPECT_EQ(_manager->OnAPIException(nullptr).GetResult(), APIErrorOperation::Abort);
    const auto dialog = New<Dialog>();
    _manager->SetErrorDelegate(nullptr, nullptr, dialog, nullptr);
    const auto first = _manager->OnAPIError(APIErrorResultType::Timeout, nullptr);
    // The dialog is still open, so this exception must not open a second one; it waits with the
    // first error and takes over the same Retry.
    const auto second = _manager->OnAPIException(nullptr);
    dialog->answer.TrySetResult(APIErrorOperation::Retry);
    RunFrames(2);
    EXPECT_EQ(first.GetResult(), APIErrorOperation::Retry);
    EXPECT_EQ(second.GetResult(), APIErrorOperation::Retry);
    EXPECT_EQ(dialog->count, 1);
}

// The game's manager against the game's server.
class MainNetworkManagerTest : public testing::Test {
protected:
    MainNetworkManagerTest() {
        const auto host = New<HostResolver>(Uri(_server.Url()));
        ExternalHostHolder::SetExternalHostInfo(
            std::make_shared<ExternalHostInfo>("test", host, host, host, host, host, host, host, false));
        ExternalHostHolder::Initialized = true;
        _manager->Initialize(New<EngineWebRequestFactory>(), nullptr);
        // Moves the frame counter that metered requests depend on. The step captures this, so the
        // destructor removes it before the manager goes.
        _meter = FrameLoop::AddStep(LoopTiming::Update, 0, [this] { _manager->UpdateFrameCounter(); });
    }
    ~MainNetworkManagerTest() override {
        FrameLoop::RemoveStep(_meter);
        _manager->OnDestroyed();
    }

    test::TemporaryFolder _folder;
    // Declared between the folder, whose path it takes, and the server, which is built with the
    // variable already set.
    test::Environment _data{"GAME_DATA_FOLDER", _folder.Path()};
    server::GameServer _server;
    Ref<MainNetworkManager> _manager = New<MainNetworkManager>();
    int _meter;
};

TEST_F(MainNetworkManagerTest, SignsInAndCallsByTheTableOfEndpoints) {
    _server.Handle("POST", "/api/friend/info", [](const auto&) {
        return ApiAnswer::MsgPack(PropertyMap{{"points", 3}});
    });
    EXPECT_TRUE(test::Await(_manager->SigninPost({})));
    _manager->SetAdditionalRequestHeader("X-Language", "en");
    const auto result =
        test::Await(FriendApi().FriendInfoPost<Question, Answer>({.UserId = "あ~", .Weights = {2}}));
    EXPECT_EQ(result.ResultData.Points, 3);
    const auto request = _server.Requests().back();
    // Names begin in lower case, the empty FriendId and the unset Limit are both written as null,
    // a letter outside ASCII is escaped while ~ is not, and the whole number 2 becomes 2.0.
    EXPECT_EQ(request.body, R"({"userId":"\u3042~","friendId":null,"limit":null,"weights":[2.0]})");
    EXPECT_EQ(request.Header("Accept"), "application/octet-stream");
    EXPECT_EQ(request.Header("X-Language"), "en");
    EXPECT_FALSE(request.Header("Client-Version").empty());

    test::Await(UserApi().UserInfoGet<Question, data::EmptyResponse>({"ignored"}));
    EXPECT_EQ(_server.Requests().back().method, "GET");
    EXPECT_TRUE(_server.Requests().back().body.empty());

    _server.ForgetPlayers();  // the sign-in's own error comes out, not the authenticator's
    EXPECT_EQ(TypeNameOf(test::FailureOf(_manager->SigninPost({}))), "ServerErrorException");
}

TEST_F(MainNetworkManagerTest, TestsTheServer) {
    _server.Handle("POST", "/Test", [](const auto&) { return ApiAnswer::Json(PropertyMap{{"result", 1}}); });
    EXPECT_TRUE(test::Await(_manager->Test()));
    const auto requests = _server.Requests();
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_EQ(requests[0].body + requests[1].body, R"({"Mode":2,"Param":10}{"Mode":1,"Param":10})");
}

// As the game's error handler does it.
class Translator final : public Object, public Implements<IServerErrorDelegate> {
public:
    // Rethrowing is the way to learn the type. The inner exception's message holds the server's
    // answer as JSON, and Translate gets its code; a type picked there can only leave here as an
    // exception. Errors that are no ServerErrorException pass through uncaught.
    bool OnServerError(std::exception_ptr exception, Ptr<Object>) override {
        try {
            std::rethrow_exception(exception);
        } catch (const ServerErrorException& error) {
            EXPECT_EQ(TypeNameOf(error.Inner()), "JsonParseException");
            const auto content = ReadJson<ServerErrorContent>(MessageOf(error.Inner()));
            ApplicationErrorReader::Translate(content.errorCode, content.message, content.startAt,
                                              content.endAt);
        }
        return false;
    }
    bool OnNetworkUnreachable(const Uri&, Ptr<IRetryEventHandler>, Ptr<Object>) override { return false; }
};

TEST_F(MainNetworkManagerTest, EachRefusalHasItsType) {
    const auto translator = New<Translator>();
    _manager->SetErrorDelegate(translator, nullptr, nullptr, nullptr);
    const std::pair<int, std::string> others[] = {
        {2004, "MaintenancePartErrorException"},   {99001, "ResourceReDownloadException"},
        {99017, "RequestDuplicateErrorException"}, {99004, "MasterNotFoundException"},
        {8, "DefaultApplicationErrorException"},   {-5, "DefaultApplicationErrorException"}};
    std::vector<std::pair<int, std::string>> cases(std::begin(others), std::end(others));
// The lists call CASE with a name and a code for each entry, and #name turns the name into the
// expected type name. So a new entry in a list is tested at once, but the total of 99 has to be
// raised with it.
#define CASE(name, code) cases.emplace_back(code, #name);
    APPLICATION_ERRORS(CASE)
    STANDALONE_SERVER_ERRORS(CASE)
#undef CASE
    EXPECT_EQ(cases.size(), 97u + 2);
    for (const auto& [code, type] : cases) {
        _server.Fail({.answer = ApiAnswer::Error(code, "why", "from", "to")});
        const auto error = test::FailureOf(GameApi().GameServerTimeGet<Question, Answer>({}));
        EXPECT_EQ(TypeNameOf(error), type) << code;
        // Catch clauses are tried in order, and two kinds carry data that is checked here; the
        // last clause swallows the rest, whose type names were compared above.
        try {
            std::rethrow_exception(error);
        } catch (const MaintenancePartErrorException& maintenance) {
            EXPECT_EQ(maintenance.StartAt() + maintenance.EndAt(), "fromto");
        } catch (const DefaultApplicationErrorException& refusal) {
            EXPECT_EQ(refusal.ErrorCode(), code);
        } catch (const Exception&) {
        }
    }
    _server.Fail({.answer = ApiAnswer::Error(3000)});  // also where nobody reads the answer
    EXPECT_EQ(TypeNameOf(test::FailureOf(GameApi().GameHeartbeatGet<Question, data::EmptyResponse>({}))),
              "FriendSelfCountLimitedException");
}

TEST(MainNetworkManager, TriesAGatewayThatIsDownAgain) {
    const auto manager = New<MainNetworkManager>();
    const auto decide = [&](int status) {
        const auto error = std::make_exception_ptr(ServerErrorException(ServerErrorContent(), status));
        return manager->OnAPIException(error).GetResult();
    };
    EXPECT_EQ(decide(502), APIErrorOperation::Retry);
    EXPECT_EQ(decide(503), APIErrorOperation::Abort);
}

TEST(Endpoints, AreOnlyCalledWithAService) {
    EXPECT_EQ(AllEndpoints().size(), 240u);
    // The exception leaves the call itself and not a task, so a missing service shows at once. No
    // manager may be registered while this runs.
    EXPECT_THROW((void)(GameApi().GameHeartbeatGet<Question, Answer>({})), NullReferenceException);
}

TEST(ExternalHost, LeavesThisMachineOnlyEncrypted) {
    EXPECT_EQ(CheckedHost("http://127.0.0.1:8732").Text(), "http://127.0.0.1:8732/");
    EXPECT_EQ(CheckedHost("https://api.example.com").Text(), "https://api.example.com/");
    // Plain http is for this machine alone, another scheme is refused even here, and so is an
    // address without a scheme.
    for (const char* address : {"http://api.example.com", "ftp://127.0.0.1", "api.example.com"}) {
        EXPECT_THROW(CheckedHost(address), Exception) << address;
    }
    EXPECT_TRUE(ProductionHostResolver().Host().IsHttp());
    EXPECT_THROW(
        ExternalHostInfo("../x", nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, false),
        ArgumentException);
}

}  // namespace
}  // namespace game::net
