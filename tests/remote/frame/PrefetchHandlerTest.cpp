/*
 * Exercises handlers that send their request on creation and keep the outcome for whoever calls
 * Get later. Each test first sets an answer or a failure for a path on the prepared server, then
 * creates the handler and looks at both the models and the recorded requests. Covered are one
 * answer shared by several callers, the two ways a failure can end, and a repeated request that
 * replaces the former result.
 */
#include "remote/frame/PrefetchHandler.h"

#include <gtest/gtest.h>

#include "remote/home/MissionRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "tests/support/Frames.h"
#include "tests/support/PreparedServer.h"

namespace game::remote {
namespace {

class PrefetchHandlerTest : public testing::Test {
protected:
    PrefetchHandlerTest() {
        _listener = Log::AddListener([](const auto&) { return true; });
    }
    // A new fixture is built for each test, so without this the listeners would pile up in the
    // log.
    ~PrefetchHandlerTest() override { Log::RemoveListener(_listener); }

    Ref<test::PreparedServer> _server = New<test::PreparedServer>();
    // Kept as one pointer because exception pointers are equal only when they refer to the same
    // exception object, whatever the message says.
    std::exception_ptr _refusal = std::make_exception_ptr(InvalidOperationException("no"));
    int _listener;
};

TEST_F(PrefetchHandlerTest, AsksBeforeAnybodyWantsTheModelAndGivesItToAll) {
    _server->answers["/api/mission/list"] = R"({"missionGroupList": [{"id": "daily"}]})";
    const auto handler = New<MissionRemoteLogic>()->RequestMissionListGet();
    // The request is out before any Get. Taking it also empties the record, so the last check
    // proves that two Gets sent nothing more.
    EXPECT_EQ(_server->TakeRequests(), "/api/mission/list 1");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(test::Await(handler->Get({})).UserMissionGroups.at(0).Id, "daily");
    }
    EXPECT_EQ(_server->TakeRequests(), "");
}

TEST_F(PrefetchHandlerTest, AFailureIsReportedOrGiven) {
    _server->failures["/api/mission/list"] = _refusal;
    const auto reported = MissionListHandler::CreateAndStartGet({});
    CancellationTokenSource screen;
    // This handler does not pass the failure on: Get stays open until the caller's own token ends
    // it.
    const auto get = reported->Get(screen.Token());
    FrameLoop::RunFrames(3);
    EXPECT_FALSE(get.IsCompleted());
    screen.Cancel();
    FrameLoop::RunFrames(1);
    EXPECT_TRUE(get.IsCanceled());

    _server->failures["/api/mission/seven-days-mission-list"] = _refusal;
    const auto given = SevenDayMissionListHandler::CreateAndStartGet({});
    // Wait ends normally even though the request failed; the failure is kept, and Get gives it
    // each time.
    test::Await(given->Wait({}));
    EXPECT_EQ(test::FailureOf(given->Get({})), _refusal);
    EXPECT_EQ(test::FailureOf(given->Get({})), _refusal);
}

TEST_F(PrefetchHandlerTest, OpponentsThatAreAskedForAgainReplaceTheOldOnes) {
    const std::string path = "/api/event/rotation-pvp-opponents";
    _server->answers[path] = R"({"score": 1})";
    const auto handler = DuelBattlePvPOponentsHandler::CreateAndStartPost("season", {});
    EXPECT_EQ(test::Await(handler->Get({})).Score, 1);
    _server->failures[path] = _refusal;
    handler->RePost({});
    // Begun after the failed repeat, this Get gives neither the old score 1 nor the failure, but
    // waits for the next repeat and gets 2.
    const auto get = handler->Get({});
    FrameLoop::RunFrames(2);
    EXPECT_FALSE(get.IsCompleted());
    _server->failures.clear();
    _server->answers[path] = R"({"score": 2})";
    handler->RePost({});
    EXPECT_EQ(test::Await(get).Score, 2);
    // RePost is given no season, so the handler must have kept the one from its creation.
    EXPECT_EQ(_server->requests.back(), path + R"( 1 {"autoNumberingEventId":"season"})");
}

}  // namespace
}  // namespace game::remote
