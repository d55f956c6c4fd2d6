/*
 * Checks what the world map learns from the clock and the server: duel seasons, marks, quest
 * notices, ended quests and pictures of dungeons. The fixture binds what the tests share, and each
 * test binds the class it examines before resolving it. Time moves only when a test sets the
 * clock, and a path listed in the server's failures makes requests to it fail.
 */
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Container.h"
#include "platform/draw/Texture.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "server/host/HttpHost.h"
#include "tests/support/Frames.h"
#include "tests/support/PreparedServer.h"
#include "tests/support/StandingClock.h"
#include "tests/support/TemporaryFolder.h"
#include "world/map/DungeonImageUploader.h"
#include "world/map/QuestUpdates.h"
#include "world/map/RotationDuelBattleHeldInfo.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapBadgeRequesters.h"
#include "world/map/WorldMapNotices.h"

namespace game::world {
namespace {

class MapNewsTest : public testing::Test {
protected:
    MapNewsTest() {
        // Cached matters here: a test must get the same clock as the classes it examines, or
        // moving now would not reach them.
        _container->BindWithInterfaces<test::StandingClock>().Cached();
        _container->Bind<remote::WorldMapRemoteLogic>().Cached();
        _container->Bind<remote::WorldMapUpdateQuestInfoRemoteLogic>().Cached();
        _container->Bind<NotifyWorldMapInfo>().Cached();
        _container->Bind<WorldMapBadgeCollection>().Cached();
        _container->Bind<data::MstFixedLocationQuests>().Cached();
    }
    // Declared before the container, so it is built first and still exists while the container is
    // destroyed.
    const Ref<test::PreparedServer> _server = New<test::PreparedServer>();
    const Ref<Container> _container = New<Container>("News");
};

TEST_F(MapNewsTest, ADuelsSeasonFollowsTheNext) {
    _container->Bind<RotationDuelBattleHeldInfo>().Cached();
    const auto clock = _container->Resolve<test::StandingClock>();
    const auto duel = _container->Resolve<RotationDuelBattleHeldInfo>();
    // Without a schedule none of the four states may hold.
    duel->Setup(std::nullopt);
    EXPECT_FALSE(duel->IsOpen() || duel->IsAggregate() || duel->IsLastDay() || duel->IsNextOpen());

    const DateTime start = clock->now;
    // Day 0 to 3 is the season, 3 to 4 the counting, 5 to 8 the next season.
    duel->Setup(data::RotationPvpScheduleParameter{.AutoNumberingEventId = "1",
                                                   .StartAt = start,
                                                   .EndAt = start.AddDays(3),
                                                   .AggregateStartAt = start.AddDays(3),
                                                   .AggregateEndAt = start.AddDays(4),
                                                   .NextStartAt = start.AddDays(5),
                                                   .NextEndAt = start.AddDays(8)});
    // Both ends of a season belong to it. At day 3 it is still open, in its last day and already
    // counting; day 4.5 lies in the gap before the next season; day 8 is the very end of that one.
    const struct {
        double day;
        const char* state;
    } cases[] = {{-0.1, ""}, {0, "open "}, {2, "open last "}, {3, "open last counting "},
                 {4.5, ""},  {8, "next "}};
    for (const auto& [day, state] : cases) {
        clock->now = start.AddDays(day);
        std::string is = duel->IsOpen() ? "open " : "";
        if (duel->IsLastDay()) is += "last ";
        if (duel->IsAggregate()) is += "counting ";
        if (duel->IsNextOpen()) is += "next ";
        EXPECT_EQ(is, state) << day;
    }
    // The clock still stands at day 8 from the last case. "1" is the season already held, so
    // nothing switches.
    duel->SwitchNextSchedule("1");
    EXPECT_TRUE(duel->IsNextOpen());
    EXPECT_EQ(duel->RunningEndAt().UtcDateTime(), start.AddDays(8)) << "shown before anybody has switched";
    // "2" follows the held "1", so the next season's dates become the current ones and it no
    // longer counts as next.
    duel->SwitchNextSchedule("2");
    EXPECT_TRUE(duel->IsOpen() && !duel->IsNextOpen());
    duel->SwitchNextSchedule("3");
    EXPECT_FALSE(duel->IsOpen() || duel->IsLastDay()) << "nobody knows of a third season yet";
}

TEST_F(MapNewsTest, MarksAreAskedForOneTimeInFive) {
    _container->Bind<WorldMapCheckBadgeRequester>().Cached();
    const auto requester = _container->Resolve<WorldMapCheckBadgeRequester>();
    // Writes one sign for each call: x when the server was asked and answered, a dash when the
    // call was skipped or failed.
    const auto ask = [&](int times) {
        std::string answered;
        for (int i = 0; i < times; ++i)
            answered += test::Await(requester->RequestCheckBadgeWithSkipControl({})) ? "x" : "-";
        return answered;
    };
    // The first call goes out, four are skipped, and the sixth goes out again.
    EXPECT_EQ(ask(7), "x----x-");
    // After seven calls three more would be skipped; the reset lets the next one through at once.
    requester->ResetSkipCounter();
    _container->Resolve<WorldMapBadgeCollection>()->MissionBadge = true;
    // Empties the record of earlier requests, so the text examined below belongs to the next one
    // alone.
    _server->TakeRequests();
    EXPECT_EQ(ask(1), "x");
    const auto sent = _server->TakeRequests();
    // The mission mark is already known to be on, so the server isn't asked for it again.
    EXPECT_NE(sent.find("\"checkMissionBadge\":false"), sent.npos) << sent;
    requester->ResetSkipCounter();
    _server->failures["/api/world/check-badge"] = std::make_exception_ptr(InvalidOperationException("no"));
    EXPECT_EQ(ask(1), "-") << "no failure for the home screen";
}

TEST_F(MapNewsTest, GoodNewsTakesBackANoticeOnlyByForce) {
    _container->Bind<WorldMapQuestFlagsUpdater>().Cached();
    const auto updater = _container->Resolve<WorldMapQuestFlagsUpdater>();
    const auto flags = _container->Resolve<NotifyWorldMapInfo>();
    // Both notices start as set, while the prepared server has nothing to report that would set
    // them.
    flags->NeedQuestUpdateConfirm = flags->IsEndRaidQuest = true;
    // Without force an answer may not clear a notice that the player hasn't dealt with yet.
    test::Await(updater->RequestUpdateQuestFlags(false, {}));
    EXPECT_TRUE(flags->NeedQuestUpdateConfirm && flags->IsEndRaidQuest);
    // A failed request is no good news: even with force both notices must stay.
    _server->failures["/api/world/update-quest-info"] =
        std::make_exception_ptr(InvalidOperationException("no"));
    test::Await(updater->RequestUpdateQuestFlags(true, {}));
    EXPECT_TRUE(flags->NeedQuestUpdateConfirm && flags->IsEndRaidQuest);
    _server->failures.clear();
    test::Await(updater->RequestUpdateQuestFlags(true, {}));
    EXPECT_FALSE(flags->NeedQuestUpdateConfirm || flags->IsEndRaidQuest);
}

TEST_F(MapNewsTest, AQuestThatEndsIsNoticedAtTheNextLook) {
    _container->Bind<FixedPositionQuestUpdateChecker>().Cached();
    const auto clock = _container->Resolve<test::StandingClock>();
    data::Master<data::FixedLocationQuestMasterData>().SetAll(
        {{.Id = "always"},
         {.Id = "until", .RemoveAt = clock->now.AddDays(1), .StartAt = clock->now.AddDays(-1)}});
    const auto checker = _container->Resolve<FixedPositionQuestUpdateChecker>();
    // No hash has been stored yet, so the first look counts as a change.
    EXPECT_TRUE(checker->IsChangedListHash());
    checker->UpdateListHash();
    EXPECT_FALSE(checker->IsChangedListHash());
    // This is a day past the removal of "until". The rows are the same, so the hash must depend on
    // which quests are running now.
    clock->now = clock->now.AddDays(2);
    EXPECT_TRUE(checker->IsChangedListHash());
    // The rows are kept outside the container and would otherwise stay for later tests.
    data::Master<data::FixedLocationQuestMasterData>().SetAll({});
}

TEST_F(MapNewsTest, TheServerGetsTheLatestPictureOfADungeon) {
    // The pictures cached by the uploader go to a folder of this test's own. It is declared before
    // the variable that points to it, and so is removed after that.
    test::TemporaryFolder folder;
    test::Environment data("GAME_DATA_FOLDER", folder.Path());
    // The handler runs on a thread of the server. It writes picture first and then counts, so a
    // test that sees the count of 1 can read the whole picture. Both are declared before host,
    // which refers to them until it is destroyed.
    std::atomic<size_t> uploads = 0;
    std::string picture;
    server::HttpHost host([&](httplib::Server& server) {
        server.Put("/signed", [&](const httplib::Request& request, httplib::Response&) {
            picture = request.body;
            ++uploads;
        });
    });
    const auto files = New<net::LocalFileManager>();
    files->SetEnv("test");
    _container->Bind<net::LocalFileManager>().Instance(Ptr<net::LocalFileManager>(files));
    _container->Bind<DungeonImageUploader>().Cached();
    const auto uploader = _container->Resolve<DungeonImageUploader>();
    // With no picture cached the caller gets a failure, unlike the refused upload at the end,
    // which is only logged.
    EXPECT_TRUE(test::FailureOf(uploader->UploadCachedImage(host.Url("/signed"), {})));

    const auto latest = New<Texture>(Bitmap(8, 4));
    // The two sizes tell the pictures apart: a width of 8 at the server means that the later one
    // replaced this one.
    uploader->CacheDungeonImage(*New<Texture>(Bitmap(2, 2)));
    uploader->CacheDungeonImage(*latest);
    test::Await(uploader->UploadCachedImage(host.Url("/signed"), {}));
    // Stops here if nothing arrived, because an empty body can't be read as a picture.
    ASSERT_EQ(uploads, 1u);
    EXPECT_EQ(Texture::FromBytes(BytesOf(picture), "sent")->Width(), 8);
    // The host has no handler for this path and answers with an error, but the wait must still end
    // normally.
    test::Await(uploader->UploadCachedImage(host.Url("/elsewhere"), {}));  // only logged
}

}  // namespace
}  // namespace game::world
