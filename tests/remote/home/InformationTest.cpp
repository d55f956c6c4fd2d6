/*
 * Sends information requests over HTTP to a game server that the test itself runs, and checks
 * language, times and error flags. The fixture points every host at that server and binds the web
 * request factory, the requester and the logic in a container. A test registers a handler or a
 * failure, awaits a call on the logic, then reads the model and the request that the server
 * recorded. Failures also pass through a delegate that notes whether the request asked to ignore
 * errors.
 */
#include <gtest/gtest.h>

#include "net/api/ExternalHost.h"
#include "net/http/EngineWebRequest.h"
#include "net/http/HttpErrors.h"
#include "platform/container/Container.h"
#include "remote/home/InformationRemoteLogic.h"
#include "remote/home/InformationRequester.h"
#include "server/game/GameServer.h"
#include "tests/support/Frames.h"

namespace game::remote {
namespace {

using server::ApiAnswer;

// Notes the flags of what fails, and leaves the failure to the caller.
class Errors final : public Object, public Implements<net::IServerErrorDelegate, net::ITimeOutDelegate> {
public:
    bool OnServerError(std::exception_ptr, Ptr<Object> request) override {
        isIgnored = Cast<net::APIRequest>(request)->IsIgnoreError();
        return false;
    }
    bool OnNetworkUnreachable(const Uri&, Ptr<net::IRetryEventHandler>, Ptr<Object>) override {
        return false;
    }
    bool OnTimeOut(const Uri&, Ptr<net::IRetryEventHandler>, Ptr<Object>) override { return false; }

    bool isIgnored = false;
};

class InformationTest : public testing::Test {
protected:
    InformationTest() {
        const auto host = New<net::HostResolver>(Uri(_server.Url()));
        // The host info is held statically, so each fixture sets it again for its own server,
        // before the logic is resolved.
        net::ExternalHostHolder::SetExternalHostInfo(
            std::make_shared<net::ExternalHostInfo>("test", host, host, host, host, host, host, host, false));
        // Bound with its interfaces, Errors is found as a delegate too; cached, it is the same
        // object that a test resolves later to read the flag.
        _container->BindWithInterfaces<net::EngineWebRequestFactory, Errors>().Cached();
        _container->Bind<InformationRequester>().Cached();
        _container->Bind<InformationRemoteLogic>().Cached();
        _news = _container->Resolve<InformationRemoteLogic>();
    }
    // The body of a destructor runs before the members go, so the waits end while server and
    // container still exist.
    ~InformationTest() override { FrameLoop::EndAllWaits(); }

    // Declared first, so that it exists when the constructor body reads its Url, and is destroyed
    // last.
    server::GameServer _server;
    Ref<Container> _container = New<Container>("Test");
    Ref<InformationRemoteLogic> _news;
};

TEST_F(InformationTest, ComesInThePlayersLanguage) {
    _server.Handle("GET", "/information/index", [](const auto&) {
        return ApiAnswer::Plain(
            R"({"informations": [{"title": "Hi", "contentsUrl": "news/1.html", "priority": 3}, {}]})",
            "application/json");
    });
    const auto time = DateTimeOffset(2024, 1, 2, 3, 4, 5, TimeSpan::FromHours(9));
    const auto list = test::Await(_news->InformationListGet({}, time)).Informations;
    ASSERT_EQ(list.size(), 2u);
    // The language goes in front of the extension, news/1.html becoming news/1_en.html; an entry
    // without a URL stays empty and gets no suffix.
    EXPECT_EQ(list[0].ContentsUrl, "news/1_en.html");
    EXPECT_EQ(list[1].ContentsUrl, "");
    EXPECT_EQ(list[0].Priority, 3);
    const auto request = _server.Requests().back();
    // The plus of the offset has to be sent as %2B, because a bare plus in a query is commonly
    // read as a space.
    EXPECT_EQ(request.query, "now=2024-01-02T03:04:05%2B09:00");
    EXPECT_EQ(request.Header("X-Language"), "en");
    EXPECT_EQ(request.Header("Access-Token"), "");
}

TEST_F(InformationTest, TimesThatCannotBeReadAreMissing) {
    _server.Handle("GET", "/information/last-updated", [](const auto&) {
        return ApiAnswer::Plain(R"({"containts": "2024-01-02T03:04:05+09:00", "operation": "soon"})",
                                "application/json");
    });
    const auto times = test::Await(_news->InformationLastUpdateGet({}, {}, true));
    // 03:04:05 at nine hours ahead is 18:04:05 UTC on the day before. This time comes from the key
    // "containts".
    EXPECT_EQ(times.LastUpdateEvent, DateTimeOffset(2024, 1, 1, 18, 4, 5, {}));
    // One key is absent and the other holds "soon"; both end as no value, and the call still
    // succeeds.
    EXPECT_FALSE(times.LastUpdateTopics || times.LastUpdateOperation);
    EXPECT_EQ(_server.Requests().back().query, "");
}

TEST_F(InformationTest, OnlyTheTitleAsksWithoutDialogs) {
    const auto errors = _container->Resolve<Errors>();
    // True goes first because the flag starts as false: the first pass can only succeed if the
    // delegate was really called.
    for (const bool fromTitle : {true, false}) {
        _server.Fail({.answer = ApiAnswer::Plain("", "text/plain", 503)});
        test::FailureOf(_news->InformationLastUpdateGet({}, {}, fromTitle));
        EXPECT_EQ(errors->isIgnored, fromTitle);
    }
}

}  // namespace
}  // namespace game::remote
