/*
 * Checks many remote logics at the border to the server: which request a call sends, and which
 * model comes of an answer. The longest test compares whole requests as text, path, number and
 * JSON body, to catch values that landed under the wrong key. The other tests store an answer or a
 * failure under a path first, await the call and look at the mapped result, above all where parts
 * of the answer are absent. Each test has a prepared server of its own, so answers and recorded
 * requests do not carry over.
 */
#include <gtest/gtest.h>

#include "net/api/Endpoints.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/GameRemoteLogic.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "remote/economy/FormationRemoteLogic.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "remote/economy/TrainingRemoteLogic.h"
#include "remote/home/MissionRemoteLogic.h"
#include "remote/home/PresentRemoteLogic.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/social/FriendRemoteLogic.h"
#include "remote/social/InviteRemoteLogic.h"
#include "remote/worldmap/ActionLogRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "remote/worldmap/QuickDigRemoteLogic.h"
#include "remote/worldmap/WorldMapRemoteLogic.h"
#include "tests/support/Frames.h"
#include "tests/support/PreparedServer.h"

namespace game::remote {
namespace {

using test::Await;

class RemoteLogic : public testing::Test {
protected:
    // The task is not awaited and only lets the compiler find T; the request has been recorded by
    // the time the call returns it. Taking the requests empties the record, so each expectation
    // sees just its own call.
    template <class T>
    void ExpectRequest(const Task<T>&, const char* request) {
        EXPECT_EQ(_server->TakeRequests(), request);
    }

    Ref<test::PreparedServer> _server = New<test::PreparedServer>();
};

// Values of one type that could change places, optional values that always go along, and flags.
TEST_F(RemoteLogic, EachValueGoesWhereItBelongs) {
    // Every field gets a different text, so two that changed places, such as area and section,
    // would show in the body.
    data::UserDungeon quest;
    quest.UserDungeonId = "quest";
    quest.WorldMapAreaId = "area";
    quest.WorldMapSectionId = "section";
    quest.WorldMapTagName = "tag";
    quest.BiomeName = "biome";
    _server->answers["/api/friend-battle/start"] = R"({"userParameter": {}})";
    // 21:00 at nine hours ahead is 12:00 in UTC, which is how startLogAt is written below.
    const auto time = DateTimeOffset(2024, 5, 1, 21, 0, 0, TimeSpan::FromHours(9));
    ExpectRequest(
        New<DungeonRemoteLogic>()->DungeonSetPopQuestInfoPost(quest),
        R"(/api/dungeon/set-pop-quest-info 0 {"id":"quest","position":[],"sectionId":"section","worldMapTagName":"tag","areaId":"area","biomeName":"biome"})");
    // The same quest with its keys in another order and the clouds added. As plain text is
    // compared, the order of the keys counts.
    ExpectRequest(
        New<SetDungeonInfoRemoteLogic>()->DungeonSetQuestDungeonInfoPost(quest, {{1, 2}}),
        R"(/api/dungeon/set-quest-dungeon-info 0 {"id":"quest","position":[],"biomeName":"biome","sectionId":"section","areaId":"area","worldMapTagName":"tag","userClouds":[{"gridX":1,"gridY":2}]})");
    // The id is not given, yet its key goes along as null.
    ExpectRequest(New<DungeonRemoteLogic>()->DungeonDisappearEndPost({"a", "b"}),
                  R"(/api/dungeon/disapper-end 0 {"id":null,"userQuestDungeonIds":["a","b"]})");
    ExpectRequest(
        New<DungeonRemoteLogic>()->DungeonClueReDrawAdPost("id", "digest", false),
        R"(/api/dungeon/clue-re-draw-ad 0 {"verificationId":"id","verificationDigest":"digest","adSkipped":false})");
    ExpectRequest(New<DungeonRemoteLogic>()->DungeonOpenPopupQuestPost("a", {1, 2, 3}),
                  R"(/api/dungeon/open-popup-quest 1 {"id":"a","position":[1.0,2.0,3.0]})");
    // The text given last belongs in surveyLog, not in inGameLog or battleLog, which stay null. An
    // empty list of drops is sent as [], not as null.
    ExpectRequest(
        New<DungeonRemoteLogic>()->DungeonRaidEndPost("t", 1, 2, {}, {}, {}, {}, "log"),
        R"(/api/dungeon/raid-end 4 {"playToken":"t","coin":1,"damage":2,"battleLog":null,"surveyPoint":null,"dropIds":[],"inGameLog":null,"surveyLog":"log"})");
    ExpectRequest(New<WorldInfoGetRemoteLogic>()->WorldInfoPost(false),
                  R"(/api/world/info 2 {"isGetQuestInfo":false})");
    ExpectRequest(New<WorldMapRemoteLogic>()->WorldGetShipsGet(), "/api/world/get-ships 3");
    // The arguments and the keys are in different orders: "last" is sent as id, while "friend" is
    // sent as friendId.
    ExpectRequest(
        New<ActionLogRemoteLogic>()->ActionLogGetFriend("me", "friend", "last", time),
        R"(/api/action-log/get-action-log 0 {"userId":"me","id":"last","friendId":"friend","startLogAt":"2024-05-01T12:00:00.0000000+00:00"})");
    // Shares its path with the call for a friend; here friendId is null and startLogAt an empty
    // text, and neither key is left out.
    ExpectRequest(
        New<ActionLogRemoteLogic>()->ActionLogGetPlayer("me"),
        R"(/api/action-log/get-action-log 0 {"userId":"me","id":"","friendId":null,"startLogAt":""})");
    ExpectRequest(
        New<FriendBattleRemoteLogic>()->FriendBattleStartPost("friend", {1.5f, 0, -3}, "a", "b", "s"),
        R"(/api/friend-battle/start 0 {"areaId":"a","position":[1.5,0.0,-3.0],"biomeName":"b","friendUserId":"friend","sectionId":"s"})");
    // An absent adSkipped is sent as null and so stays distinct from the false of the clue call
    // above.
    ExpectRequest(
        New<QuickDigRemoteLogic>()->QuickDigExecutePost(true, "id", "digest", std::nullopt),
        R"(/api/quick-dig/execute 0 {"isAdExecute":true,"verificationId":"id","verificationDigest":"digest","adSkipped":null})");
    // Enums travel as numbers: User is 1 and DefenderWin is 2.
    ExpectRequest(
        New<DuelBattleRemoteLogic>()->DuelBattleEndPost("event", "opponent",
                                                        data::EnumFriendBattleResultType::DefenderWin,
                                                        data::EnumDuelBattleOpponentType::User, {}),
        R"(/api/event/rotation-pvp-end 4 {"autoNumberingEventId":"event","opponentType":1,"opponentUserId":"opponent","resultType":2,"battleLog":null})");
    ExpectRequest(New<FriendRemoteLogic>()->FriendInfoPost("friendship", "user"),
                  R"(/api/friend/info 0 {"friendId":"friendship","targetUserId":"user"})");
    ExpectRequest(New<InviteEntryRemoteLogic>()->InviteAccept("code", "device"),
                  R"(/api/invite/accept 0 {"inviteCode":"code","inviteeUserDeviceId":"device"})");
    // The verification values and isAdSkip are not passed here, so the body shows their defaults.
    ExpectRequest(
        New<GachaRemoteLogic>()->GachaDraw("gacha", "button", true),
        R"(/api/gacha/draw 0 {"gachaId":"gacha","gachaButtonId":"button","useGeneralTicket":true,"verificationId":"","verificationDigest":"","isAdSkip":false})");
    ExpectRequest(
        New<ShopRemoteLogic>()->ShopPurchasePost("receipt", "product", "JPY", "120", "¥120"),
        R"(/api/shop/purchase 0 {"receipt":"receipt","productId":"product","price":"120","rawPriceString":"\u00A5120","currencyCode":"JPY"})");
    // An empty character id turns into null but keeps its place in the list, so the position of
    // the others does not shift.
    ExpectRequest(
        New<FormationRemoteLogic>()->FormationSetPost(2, "team", {"a", ""}, {}, 0),
        R"(/api/formation/set 0 {"formationNo":2,"id":"team","userCharacterIds":["a",null],"userOrnamentIds":[],"favoriteFormationNo":0})");
    // 5000000000 is beyond the 2147483647 of a signed 32-bit integer, so the money has to stay 64
    // bits wide down to the JSON.
    ExpectRequest(
        New<TrainingRemoteLogic>()->TrainingLevelUpPost(data::EnumVignetteItemType::Ornament, "base", {"m"},
                                                        5000000000, 7, false),
        R"(/api/training/level-up 0 {"type":1,"baseId":"base","materialIds":["m"],"currentMoney":5000000000,"useMoney":7,"isTutorial":false})");
    New<PresentRemoteLogic>()->RequestPresentList("");
    EXPECT_EQ(_server->TakeRequests(), R"(/api/present/list 0 {"id":""})");
    // The flag does not appear in the body; it changes the number after the path, 3 with true and
    // 1 with false.
    ExpectRequest(New<TutorialRemoteLogic>()->TutorialSetProgressFreePost("Raid", true),
                  R"(/api/tutorial/set-progress-free 3 {"progress":"Raid"})");
    ExpectRequest(New<TutorialRemoteLogic>()->TutorialSetProgressFreePost("Raid", false),
                  R"(/api/tutorial/set-progress-free 1 {"progress":"Raid"})");
    ExpectRequest(New<ScenarioRemoteLogic>()->ScenarioReadPost("s", "d", data::EnumDungeonType::RaidQuest),
                  R"(/api/scenario/read 0 {"rewardScenarioId":"s","dungeonId":"d","dungeonType":9})");
    ExpectRequest(New<DeviceLinkRemoteLogic>()->DeviceLinkLineTokenCheckPost("key"),
                  R"(/api/device-link/line-token-check 0 {"authToken":"key"})");
}

// The friend list hands over the very exception that was set, compared by identity and not by
// message.
TEST_F(RemoteLogic, AFailureReachesTheCallerAsItIs) {
    const auto refusal = std::make_exception_ptr(InvalidOperationException("no"));
    _server->failures["/api/friend/list"] = refusal;
    EXPECT_EQ(test::FailureOf(New<FriendRemoteLogic>()->FriendListGet()), refusal);

    _server->failures["/api/game/heartbeat"] = refusal;
    Await(New<GameRemoteLogic>()->GameHeartbeatGet());  // the one that nobody has to care for
}

// A mission answer without a pass still gives one element, an empty one, so the length of the list
// does not tell whether there was a pass; IsEmpty does.
TEST_F(RemoteLogic, ASingleFundPassIsAListOfOne) {
    _server->answers["/api/mission/receive"] = R"({"userPictureBooks": [{}, {}]})";
    const auto without = Await(New<MissionRemoteLogic>()->MissionReceivePost({"1"}));
    ASSERT_EQ(without.UserFundPasses.size(), 1u);
    EXPECT_TRUE(without.UserFundPasses[0].IsEmpty());
    EXPECT_EQ(without.UserPictureBooks.size(), 2u);

    _server->answers["/api/quick-dig/execute"] =
        R"({"explorerPowerFundPass": {"fundPassId": "power"}, "seasonFundPasses": [{"fundPassId": "season"}]})";
    const auto dig = Await(New<QuickDigRemoteLogic>()->QuickDigExecutePost(false, {}, {}, {}));
    // The single power pass comes first and the list of season passes follows it.
    ASSERT_EQ(dig.UserFundPasses.size(), 2u);
    EXPECT_EQ(dig.UserFundPasses[0].FundPassId, "power");
    _server->answers.clear();
    // Unlike missions, a dig without passes gives an empty list and no empty element.
    EXPECT_TRUE(
        Await(New<QuickDigRemoteLogic>()->QuickDigExecutePost(false, {}, {}, {})).UserFundPasses.empty());
}

TEST_F(RemoteLogic, ACompletedTutorialNeedsNoServer) {
    EXPECT_FALSE(Await(New<TutorialRemoteLogic>()->TutorialCompletedTutorialPost()));
    EXPECT_EQ(_server->TakeRequests(), "");
}

// Calls the API class and the mapper by hand, one after the other, instead of going through a
// remote logic.
TEST_F(RemoteLogic, TheLineInfoNamesItsBanner) {
    _server->answers["/api/invite/line-info"] = R"({"bannerUrl": "invite.png"})";
    const auto info = Await(net::InviteApi().InviteLineInfoGet({}, {}, {})).Take();
    EXPECT_EQ(InviteMapper::MapInviteLineInfoGetDefaultModel(info).BannerUrl, "invite.png");
}

// No answer is set for either path, and the texts come out empty instead of the calls failing.
TEST_F(RemoteLogic, MissingPartsOfAnAnswerAreEmpty) {
    const auto tutorial = New<TutorialRemoteLogic>();
    EXPECT_EQ(Await(tutorial->TutorialSetProgressPost("End")).InviteCode, "");
    EXPECT_EQ(Await(tutorial->TutorialGetProgressGet()).TutorialProgress, "");
}

TEST_F(RemoteLogic, ARaidsScoresCountOnlyWhenBothAreKnown) {
    const auto logic = New<WorldMapRaidResultRemoteLogic>();
    // Replaces the answer under the same path and asks again, so the one logic is used for all
    // three cases.
    const auto result = [&](const char* json) {
        _server->answers["/api/dungeon/raid-results"] = json;
        return Await(logic->ResultListGet());
    };
    const auto none = result("{}");
    EXPECT_TRUE(!none.HasRanking && none.IsProgressNone() && none.ReceiveScore() == 0);
    // The score received is the difference, 150 - 120 = 30.
    const auto both = result(R"({"beforeEventRaidScore": 120, "afterEventRaidScore": 150})");
    EXPECT_TRUE(both.HasRanking && both.IsProgressUp() && both.ReceiveScore() == 30);
    // Without a score from before, the whole 200 counts as received and as progress, but there is
    // no ranking.
    const auto after = result(R"({"afterEventRaidScore": 200})");
    EXPECT_TRUE(!after.HasRanking && after.IsProgressUp() && after.ReceiveScore() == 200);
}

// Ornaments are gathered from all results first and bonuses after them, hence "132" and not "123".
// The character with an empty id is left out.
TEST_F(RemoteLogic, ADrawListsOrnamentsBeforeTheirBonus) {
    _server->answers["/api/gacha/draw"] = R"({"drawResults": [
        {"userOrnament": {"id": "1", "ornamentId": "o"}, "bonusUserOrnament": {"id": "2", "ornamentId": "o"}},
        {"userCharacter": {"id": "", "characterId": "c"}, "userOrnament": {"id": "3", "ornamentId": "o"}}],
        "userTicketItem": {}})";
    const auto draw = Await(New<GachaRemoteLogic>()->GachaDraw("g", "b", false));
    std::string ids;
    for (const auto& ornament : draw.UserOrnaments) ids += ornament.Id;
    EXPECT_EQ(ids, "132");
    EXPECT_TRUE(draw.UserCharacters.empty());
    EXPECT_EQ(draw.UserItems.size(), 1u);  // the ticket, whatever is left of it
    // Gathering the ornaments into one list must not take them out of the single results.
    EXPECT_TRUE(draw.DrawResults[0].UserOrnament.has_value());
}

}  // namespace
}  // namespace game::remote
