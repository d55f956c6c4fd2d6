#include "net/http/HttpErrors.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using data::EnumDeviceLinkAuthType;

class Answers : public PlayerServerTest {
protected:
    // The game's code for it; 0 when the server has answered.
    int RefusalOf(const char* path, const std::string& json, const Ref<ServerApi>& api) {
        try {
            Post(api, path, json);
            return 0;
        } catch (const ServerErrorException& error) {
            return error.ServerErrorCode() == -1 ? error.StatusCode() : error.ServerErrorCode();
        }
    }
    int RefusalOf(const char* path, const std::string& json) { return RefusalOf(path, json, _api); }
    static std::string Text(const Value& value, const char* key) { return value[key].ToText(); }
};

TEST_F(Answers, RefuseWhatTheGameDoesNotAllowAndChangeNothing) {
    Change([](Player& player) {
        player.Wallet.FreeDiamond = player.Wallet.PaidDiamond = player.Wallet.Money = 0;
        player.Wallet.Stamina = 3;
        player.Wallet.StaminaUpdatedAt = DateTime::UtcNow();
        player.Wallet.FreeStaminaRecoverable = false;
        player.Allowances = {"shop_chest"};
    });
    const struct {
        const char *path, *json;
        int code;
    } cases[] = {
        {"/api/dungeon/free-start", R"({"AreaId": "Area_000_001", "Position": [1, 0, 1]})", 3300},
        {"/api/dungeon/start", R"({"Id": "MD_001_005", "UserFormationId": "1"})", 4000},
        {"/api/dungeon/start", R"({"Id": "FQ_ClayNurse", "UserFormationId": "1"})", 4000},
        {"/api/dungeon/free-start", R"({"AreaId": "nowhere", "Position": [1, 0, 1]})", 4000},
        {"/api/dungeon/main-end", R"({"PlayToken": "another", "Coin": 1000000})", 4011},
        {"/api/dungeon/select-clue", R"({"UserClueId": "another"})", 4010},
        {"/api/dungeon/remove", R"({"Id": "another"})", 4007},
        {"/api/dungeon/manual-share", R"({"FriendUserId": "captain2", "ShareableId": "shared2"})", 3101},
        {"/api/dungeon/manual-share", R"({"FriendUserId": "captain1", "ShareableId": "MD_001_001"})", 3105},
        {"/api/action-log/remember-my-quest", R"({"ActionLogId": "another"})", 3105},
        {"/api/action-log/remember-share-quest", R"({"ActionLogId": "shared1"})", 3105},
        {"/api/user/recovery-stamina", R"({"RecoveryType": 0})", 3301},
        {"/api/user/recovery-stamina", R"({"RecoveryType": 1})", 20005},
        {"/api/user/set-name", R"({"Name": "  "})", 99011},
        {"/api/user/set-name", R"({"Name": "Elisabeth II"})", 99010},
        {"/api/user/set-name", R"({"Name": "Ann\u0007"})", 99012},
        {"/api/user/set-name", R"({"Name": "<size=99>"})", 99012},
        {"/api/user/set-name", "{\"Name\": \"\u3164\u200B\"}", 99012},
        {"/api/user/set-name", R"({"Name": "Scurvy Ann"})", 99013},
        {"/api/user/set-name", R"({"Name": "Admin"})", 99014},
        {"/api/shop/purchase-with-resource", R"({"OprProductId": "shop_coins"})", 20005},
        {"/api/shop/purchase-with-resource", R"({"OprProductId": "another"})", 21000},
        {"/api/shop/purchase", R"({"Receipt": "mine", "ProductId": "com.pellmoor.captainschest"})", 10},
        {"/api/trade/purchase", R"({"OprTradeProductId": "trade_medal"})", 20005},
        {"/api/roulette/draw", R"({"RouletteId": "wheel_compass", "TicketCount": -3})", 20003},
        {"/api/roulette/draw", R"({"RouletteId": "", "TicketCount": 1})", 1000},  // its week has ended
        {"/api/gacha/draw", R"({"GachaId": "Kite", "GachaButtonId": "Kite_Right"})", 20005},
        {"/api/event/rotation-pvp-end", R"({"OpponentUserId": "captain1", "ResultType": 1})", 31000},
        {"/api/event/rotation-pvp-start", R"({"AutoNumberingEventId": "season1"})", 31002},
        {"/api/friend-battle/end", R"({"FriendUserId": "captain1", "ResultType": 1})", 31006},
        {"/api/shop/fund-rank-up-pass-receive", R"({"FundPassId": "pass_miles"})", 23000},
        {"/api/invite/accept", R"({"InviteCode": "nobody"})", 3015},
        {"/api/device-link/password-link", R"({"Id": "1", "Password": "guess"})", 5},
        {"/api/device-link/social-link", R"({"AuthType": 3, "AuthToken": ""})", 5},
        {"/api/present/receive", R"({"Ids": ["another"]})", 3500},
        {"/api/present/receive", R"({"Ids": )", 400},
        {"/api/present/receive", R"(["Ids"])", 400},
        {"/api/present/receive", R"({"Ids": {"a": 1}})", 400},
        {"/api/present/steal", "{}", 404},
    };
    const auto before = _server.Memory(_id);
    for (const auto& c : cases) {
        EXPECT_EQ(RefusalOf(c.path, c.json), c.code) << c.path << " " << c.json;
        EXPECT_TRUE(_server.Memory(_id) == before) << c.path << " " << c.json;
    }
}

// The client sends a request again, with its old number, until it has the answer.
TEST_F(Answers, ARequestThatComesAgainIsBookedOnceAlsoByTheNextServer) {
    const std::string number = "0123456789abcdef0123456789abcdef";
    const GameServer::Setup setup{.stateFolder = _folder / "state"};
    Value account;
    for (int start = 0; start < 2; ++start) {
        GameServer server(setup);
        ServePlayerData(server, "content");
        const auto api = MakeApi(server, number);
        if (account.IsNull()) account = Post(api, "/auth/sign_up", "");
        const auto token = Post(api, "/auth/sign_in", WriteJson(account))["access_token"];
        api->SessionStore = New<AuthenticateSessionStore>(ApiSession{token.ToText()});
        server.Fail({.path = "/api/shop", .isCutShort = true});
        const auto buy = [&] {
            return Post(api, "/api/shop/purchase-with-resource", R"({"OprProductId": "shop_bread"})");
        };
        EXPECT_ANY_THROW(buy()) << "nothing arrived";
        const auto answer = buy();
        EXPECT_EQ(Text(answer["userParameter"], "money"), "700");
        const auto id = ToHex(Sha256(BytesOf(Text(account, "id_token")))).substr(0, 12);
        EXPECT_EQ(ReadJson<Player>(server.Memory(id)).Wallet.Money, 700);
    }
}

TEST_F(Answers, KeepWhatThePlayerHasChosen) {
    Change([](Player& player) { player.Terms = 0; });
    EXPECT_EQ(Text(Login(), "isUpdatableTermsVersion"), "True");
    Post(_api, "/api/user/confirm-terms", "{}");
    EXPECT_EQ(Text(Login(), "isUpdatableTermsVersion"), "False");

    const auto first = Remembered().Characters[0].Id, second = Remembered().Characters[1].Id;
    const auto favour = [&](const std::string& set, const std::string& reset) {
        Post(_api, "/api/user/favorite-vignette-items",
             R"({"Type": 0, "SetUserItemIds": [")" + set + R"("], "ResetUserItemIds": [")" + reset + "\"]}");
    };
    favour(first, "");
    favour(second, first);
    EXPECT_FALSE(Remembered().Characters[0].Favorite());
    EXPECT_TRUE(Remembered().Characters[1].Favorite());

    const auto hasNewTrades = [this] {
        const auto badges = Post(_api, "/api/world/check-badge", "{}")["userBadges"];
        for (const auto& badge : *badges.As<Value::List>()) {
            if (Text(badge, "badgeType") == "0") return Text(badge, "isShow") == "True";
        }
        return false;
    };
    EXPECT_TRUE(hasNewTrades());
    Post(_api, "/api/world/set-badge", R"({"BadgeType": 0})");
    EXPECT_FALSE(hasNewTrades());
}

TEST_F(Answers, StaminaIsFreeOnceADayAndThenCostsMoreEachTime) {
    Change([](Player& player) { player.Wallet.FreeDiamond = 60; });
    const auto rest = [this](const char* type) {
        return RefusalOf("/api/user/recovery-stamina", std::string(R"({"RecoveryType": )") + type + "}");
    };
    EXPECT_EQ(rest("0"), 0);
    EXPECT_EQ(rest("0"), 3301);
    EXPECT_EQ(rest("1"), 0);
    EXPECT_EQ(rest("1"), 0);
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 60 - 20 - 30);
    EXPECT_EQ(rest("1"), 20005);
    EXPECT_EQ(Remembered().Wallet.Stamina, 50 + 3 * 50);
    Change([](Player& player) { player.LastRestDay = DateTime::MinValue; });
    EXPECT_EQ(Text(Login()["userParameter"], "freeStaminaRecoverable"), "True");
    EXPECT_EQ(rest("0"), 0);
}

TEST_F(Answers, WhoIsInvitedCountsOnceForHisInviter) {
    const auto guest = SignIn(_server);
    Post(guest, "/api/user/login", "{}");
    const auto code = Text(Post(_api, "/api/invite/create-invite-url", "{}"), "inviteUrl");
    const auto invitation = R"({"InviteCode": ")" + code + "\"}";
    Change([](Player& player) { player.User.Name = "Ann"; });
    EXPECT_EQ(Text(Post(guest, "/api/invite/inviter-info", invitation), "inviterUserName"), "Ann");
    EXPECT_EQ(RefusalOf("/api/invite/accept", invitation), 3016);
    EXPECT_EQ(RefusalOf("/api/invite/accept", invitation, guest), 0);
    EXPECT_EQ(RefusalOf("/api/invite/accept", invitation, guest), 3017);
    EXPECT_EQ(Text(Post(guest, "/api/invite/inviter-info", invitation), "isLimit"), "True")
        << "his game has the same link at its next start, and would ask again";

    EXPECT_EQ(Text(Get<Value>(_api, "/api/friend/list"), "progress"), "1");
    EXPECT_EQ(Remembered().Presents.size(), 1u);
    EXPECT_EQ(Login()["inviteeUserNames"].As<Value::List>()->size(), 1u);
    EXPECT_EQ(Login()["inviteeUserNames"].As<Value::List>()->size(), 0u);
    Change([](Player& player) { player.InvitedPlayers.resize(5); });
    EXPECT_EQ(Text(Post(guest, "/api/invite/inviter-info", invitation), "isLimit"), "True");
}

TEST_F(Answers, AnAccountElsewhereOpensTheGameOnAnotherDevice) {
    const auto other = SignIn(_server);
    const std::string account = R"({"AuthType": 4, "AuthToken": "secret"})";
    const auto statusFor = [&](const Ref<ServerApi>& api) {
        return Text(Post(api, "/api/device-link/social-link-confirm", account), "registerStatus");
    };
    EXPECT_EQ(statusFor(other), "0");
    Post(_api, "/api/device-link/social-register", account);
    EXPECT_EQ(_server.Memory(_id).find("secret"), std::string::npos);
    EXPECT_EQ(statusFor(other), "1");
    EXPECT_EQ(RefusalOf("/api/device-link/social-register", account, other), 5) << "it is taken";
    EXPECT_EQ(RefusalOf("/api/device-link/social-link", account), 7);

    const auto idToken = Text(Post(other, "/api/device-link/social-link", account), "idToken");
    EXPECT_ANY_THROW(Login()) << "the old device is out";
    const auto token =
        Post(MakeApi(_server), "/auth/sign_in", R"({"id_token": ")" + idToken + "\"}")["access_token"];
    _api->SessionStore = New<AuthenticateSessionStore>(ApiSession{token.ToText()});
    EXPECT_EQ(Text(Login()["user"], "userId"), _id);

    Post(other, "/api/device-link/social-revoke-other", account);
    EXPECT_EQ(statusFor(_api), "0");
}

TEST_F(Answers, ADuelThatWasInterruptedGoesOnOrIsLost) {
    const auto season = Text(Login()["rotationPvpScheduleParameter"], "autoNumberingEventId");
    const auto ask = [&](const char* what) {
        return Post(_api, (std::string("/api/event/rotation-pvp-") + what).c_str(),
                    R"({"AutoNumberingEventId": ")" + season +
                        R"(", "OpponentUserId": "captain2", "UserFormationId": "3", "ResultType": 1})");
    };
    Change([](Player& player) { player.Duels.Score = 120; });
    ask("start");
    EXPECT_EQ(Text(Login()["unfinishedPlayRotationPvp"], "name"), "Old Bertram");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Text(ask("resume"), "formationId"), "3");
    EXPECT_ANY_THROW(ask("resume"));
    EXPECT_EQ(Text(ask("retire"), "afterScore"), "115");
    EXPECT_ANY_THROW(ask("end")) << "it is over";
    EXPECT_EQ(Text(Login(), "unfinishedPlayRotationPvp"), "");
    EXPECT_EQ(Remembered().Duels.Tickets, 4);
}

TEST_F(Answers, AQuestIsFoundAgainInTheLogOnce) {
    Change([](Player& player) {
        auto& quest = player.Quests.emplace_back();
        quest.UserDungeonId = "wolf";
        quest.SetType(data::EnumDungeonType::LotEnemyQuest);
        quest.SetStatus(data::EnumDungeonStatus::Playable);
        quest.Position = {60, 0, 20};
        quest.MapGenerateParam.emplace();
    });
    Survey(_api, "wolf");
    EXPECT_TRUE(Remembered().Quests.empty());
    const auto logs = Post(_api, "/api/action-log/get-action-log", "{}")["userActionLogs"];
    const auto id = Text(logs.As<Value::List>()->front(), "actionId");
    const auto remember = [&] {
        return RefusalOf("/api/action-log/remember-my-quest", R"({"ActionLogId": ")" + id + "\"}");
    };
    EXPECT_EQ(remember(), 0);
    EXPECT_EQ(Remembered().Quests.size(), 1u);
    EXPECT_EQ(remember(), 3104);

    const auto friendsLogs =
        Post(_api, "/api/action-log/get-action-log", R"({"FriendId": "captain0"})")["userActionLogs"];
    std::string place;  // that he can show
    for (const auto& log : *friendsLogs.As<Value::List>()) {
        if (Text(log, "actionId").starts_with("shared")) place = Text(log, "actionId");
    }
    const auto shared = R"({"FriendUserId": "captain0", "ShareableId": ")" + place + "\"}";
    EXPECT_EQ(RefusalOf("/api/dungeon/manual-share", shared), 0);
    EXPECT_EQ(RefusalOf("/api/dungeon/manual-share", shared), 3104);
    const auto setTickets = [this](int count) {
        Change([count](Player& player) {
            std::ranges::find(player.Items, "Item_04_share_ticket", &data::UserItem::ItemId)->ItemNum = count;
        });
    };
    setTickets(0);
    EXPECT_ANY_THROW(Survey(_api, place)) << "without a ticket";
    setTickets(1);
    Survey(_api, place);
    EXPECT_EQ(RefusalOf("/api/action-log/remember-share-quest", R"({"ActionLogId": ")" + place + "\"}"),
              3104);
}

TEST_F(Answers, CluesWaitForWhoWasInterrupted) {
    const auto clues = SurveyAtSea(_api)["availableClues"];
    const auto waiting = Login()["unfinishedSelectClue"]["availableClues"];
    EXPECT_EQ(WriteJson(waiting), WriteJson(clues));
    const auto id = Text(clues.As<Value::List>()->front(), "id");
    Post(_api, "/api/dungeon/select-clue", R"({"UserClueId": ")" + id + "\"}");
    EXPECT_EQ(Text(Login(), "unfinishedSelectClue"), "");
}

}  // namespace
}  // namespace server
