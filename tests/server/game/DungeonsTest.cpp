#include "data/requests/ScenarioRequests.h"
#include "data/requests/WorldRequests.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class DungeonsTest : public PlayerServerTest {
protected:
    void Open(int column, int row) {
        Post(_api, "/api/dungeon/set-main-dungeon-infos",
             data::DungeonSetMainDungeonInfosPostRequest{.UserClouds = {{column, row}}});
    }
    Value OnMap(const std::string& id) {  // nothing when it isn't there
        const auto world = Post(_api, "/api/world/info", data::WorldInfoPostRequest{.IsGetQuestInfo = true});
        for (const auto& dungeon : *world["userDungeons"].As<Value::List>()) {
            if (dungeon["userDungeonId"].ToText() == id) return dungeon;
        }
        return {};
    }
    // The first islands of all, and there is bread for the next.
    static void Clear(Player& player, size_t count) {
        for (const char* round : {"0", "1", "2", "3"}) {
            for (const auto& [water, islands] : {std::pair(1, 5), {2, 4}, {3, 3}}) {
                for (int i = 1; i <= islands && player.ClearedDungeons.size() < count; ++i) {
                    player.ClearedDungeons.push_back(
                        {std::string("MD_") + round + "0" + std::to_string(water) + "_00" + std::to_string(i),
                         1});
                }
            }
        }
        player.Wallet.Stamina = 200;
    }
    bool IsOnMap(const std::string& id) { return OnMap(id)["userDungeonId"].ToText() == id; }
};

TEST_F(DungeonsTest, ATowerIsClearedFloorByFloor) {
    EXPECT_ANY_THROW(Survey(_api, "MD_002_004")) << "nobody has come that far";
    Change([](Player& player) {
        const auto clear = [&](const std::string& island) { player.ClearedDungeons.push_back({island, 1}); };
        for (const char* number : {"1", "2", "3", "4", "5"}) clear(std::string("MD_001_00") + number);
        for (const char* number : {"1", "2", "3"}) clear(std::string("MD_002_00") + number);
    });
    const auto first = Survey(_api, "MD_002_004")["endDungeon"];
    EXPECT_EQ(first["clearCount"].ToText(), "0");
    EXPECT_EQ(first["mainFloorNo"].ToText(), "2");
    EXPECT_EQ(Survey(_api, "MD_002_004")["endDungeon"]["clearCount"].ToText(), "1");
}

TEST_F(DungeonsTest, WhoeverWasBeatenFindsAnotherFloor) {
    const auto begin = [this] {
        return Post(_api, "/api/dungeon/start",
                    data::DungeonStartPostRequest{.Id = "MD_001_001", .UserFormationId = "1"});
    };
    const auto seedOf = [](const Value& start) {
        return start["startDungeon"]["mapGenerateParam"]["seed"].ToText();
    };
    const auto first = begin();
    Post(_api, "/api/dungeon/main-retire", data::DungeonMainRetirePostRequest{first["playToken"].ToText()});
    const auto second = begin();
    EXPECT_NE(seedOf(first), seedOf(second));
    EXPECT_EQ(seedOf(second).size(), 36u);
}

// Whoever was cut off after he had paid to go on has to begin again.
TEST_F(DungeonsTest, AResumedSurveyGivesBackWhatItsContinuesCost) {
    Change([](Player& player) { player.Wallet.FreeDiamond = 100; });
    const auto ask = [this](const char* what, const Value& play) {
        return Post(_api, what, data::DungeonResumePostRequest{play["playToken"].ToText()});
    };
    const auto start = Post(_api, "/api/dungeon/start",
                            data::DungeonStartPostRequest{.Id = "MD_001_001", .UserFormationId = "1"});
    ask("/api/dungeon/main-continue", start);
    EXPECT_EQ(ask("/api/dungeon/main-continue", start)["userParameter"]["freeDiamond"].ToText(), "70");
    const auto resumed = ask("/api/dungeon/resume", start);
    EXPECT_EQ(resumed["userParameter"]["freeDiamond"].ToText(), "100");
    EXPECT_EQ(resumed["playStatus"]["nextContinueCost"].ToText(), "10");
    const auto again = ask("/api/dungeon/resume", resumed);
    EXPECT_EQ(again["userParameter"]["freeDiamond"].ToText(), "100");

    Change([](Player& player) { player.Wallet.FreeDiamond = 4, player.Wallet.PaidDiamond = 50; });
    ask("/api/dungeon/main-continue", again);
    EXPECT_EQ(Remembered().Wallet.PaidDiamond, 44);
    ask("/api/dungeon/resume", again);
    EXPECT_EQ(Remembered().Wallet.PaidDiamond, 50) << "those that were bought can buy more";
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 4);
}

TEST_F(DungeonsTest, TheShipIsWhereItHasSailedWhenThePlayerComesBack) {
    const auto shipAtLogin = [this] {
        return WriteJson(Post(_api, "/api/user/login", "{}")["userShip"]["position"]);
    };
    const auto harbour = shipAtLogin();
    Survey(_api, "MD_001_001");
    EXPECT_NE(shipAtLogin(), harbour);
    EXPECT_EQ(shipAtLogin(), WriteJson(OnMap("MD_001_001")["position"]));
    Open(2, 1);
    EXPECT_EQ(shipAtLogin(), WriteJson(OnMap("MD_001_002")["position"]))
        << "the island that he has discovered";
    Survey(_api, "MD_001_001");
    EXPECT_EQ(shipAtLogin(), WriteJson(OnMap("MD_001_001")["position"]));
}

// Whoever has been everywhere begins anew, and chooses at sea how wild it shall be.
TEST_F(DungeonsTest, TheLastIslandLeadsIntoASecondRound) {
    Change([](Player& player) {
        for (const auto& [water, islands] : {std::pair(1, 5), {2, 4}, {3, 2}}) {
            for (int i = 1; i <= islands; ++i) {
                player.ClearedDungeons.push_back(
                    {"MD_00" + std::to_string(water) + "_00" + std::to_string(i), 1});
            }
        }
        player.ClearedFloors = {{"MD_003_003", 2}};
        player.Wallet.Stamina = 100;
    });
    EXPECT_EQ(Login()["userParameter"]["difficultyLevel"].ToText(), "1");
    EXPECT_FALSE(IsOnMap("MD_101_001"));

    const auto end = Survey(_api, "MD_003_003", {{2, 2}});  // the game tells all that lie open
    EXPECT_FALSE(IsOnMap("FQ_AnchorOtter")) << "who is new in this round has clouds around him again";
    EXPECT_EQ(end["userParameter"]["difficultyLevel"].ToText(), "2");
    EXPECT_EQ(end["discoveryDungeons"].As<Value::List>()->front()["userDungeonId"].ToText(), "MD_101_001");
    EXPECT_FALSE(IsOnMap("MD_001_001")) << "the same island, as it was";

    const auto levelOf = [this](int difficulty) {
        auto request = AtSea();
        request.SectionId = "Section_001_cliffs";
        request.DifficultyLevel = difficulty;
        return Post(_api, "/api/dungeon/free-start", request)["startDungeon"]["level"].ToText();
    };
    EXPECT_EQ(levelOf(1), "10");
    EXPECT_EQ(levelOf(2), "46");
    EXPECT_EQ(levelOf(9), "46") << "nobody has come farther";
}

// The map tells which clouds are open, also those of whom the new round hides.
TEST_F(DungeonsTest, ANewRoundBeginsInTheHarbourAndHidesWhoWaitsInIt) {
    Change([](Player& player) { Clear(player, 11); });
    const std::string otter = R"({"GridX": 1, "GridY": -1})";
    std::string token;
    for (int floor = 0; floor < 3; ++floor) {
        EXPECT_EQ(Remembered().Wallet.DifficultyLevel, 1);
        token = Post(_api, "/api/dungeon/start", R"({"Id":"MD_003_003","UserFormationId":"1"})")["playToken"]
                    .ToText();
        Post(_api, "/api/dungeon/main-end",
             R"({"PlayToken":")" + token + R"(","UserClouds":[)" + otter + "]}");
    }
    EXPECT_EQ(Remembered().Wallet.DifficultyLevel, 2);
    EXPECT_EQ(Remembered().Ship.Position, (std::vector<float>{-6, 0, 11}));
    EXPECT_FALSE(IsOnMap("FQ_AnchorOtter"));
    Open(1, -1);
    EXPECT_TRUE(IsOnMap("FQ_AnchorOtter"));
}

TEST_F(DungeonsTest, TheKnownSeaEndsBehindTheLastFloorOfAll) {
    Change([](Player& player) {
        Clear(player, 47);
        player.Wallet.DifficultyLevel = 4;
    });
    for (const char* isMoreToCome : {"True", "True", "False"})
        EXPECT_EQ(Survey(_api, "MD_303_003")["existsNext"].ToText(), isMoreToCome);
}

// Those who wait at a place of their own come one after the other, and join whoever finds them.
TEST_F(DungeonsTest, QuestsOnTheMapWaitUnderTheirClouds) {
    EXPECT_FALSE(IsOnMap("FQ_ClayNurse"));
    Open(8, -4);
    Open(11, -2);
    EXPECT_TRUE(IsOnMap("FQ_ClayNurse"));
    EXPECT_FALSE(IsOnMap("FQ_KiteDancer"));

    const auto end = Survey(_api, "FQ_ClayNurse");
    EXPECT_EQ(end["addUserCharacters"].As<Value::List>()->front()["characterId"].ToText(), "CH_ClayNurse");
    EXPECT_FALSE(IsOnMap("FQ_ClayNurse"));
    EXPECT_TRUE(IsOnMap("FQ_KiteDancer"));
}

TEST_F(DungeonsTest, SomeQuestsAdmitOnlyCertainCrews) {
    Open(8, -4);
    Open(9, 2);
    EXPECT_EQ(OnMap("FQ_ClayNurse")["questStartConstraintId"].ToText(), "");
    EXPECT_EQ(OnMap("FQ_InkScribe")["questStartConstraintId"].ToText(), "FQ_InkScribe");
}

TEST_F(DungeonsTest, MedalsComeByTheGradeThatTheGameStamps) {
    const auto medals = [this] {
        const auto items = Remembered().Items;
        const auto found = std::ranges::find(items, "Item_06_medal", &data::UserItem::ItemId);
        return found == items.end() ? 0 : found->ItemNum;
    };
    for (const auto& [points, reward] : {std::pair(39, 1), {40, 2}, {90, 2}, {91, 4}}) {
        const auto before = medals();
        Change([](Player& player) { player.Wallet.Stamina = 100; });
        const auto token =
            Post(_api, "/api/dungeon/start", R"({"Id":"MD_001_001","UserFormationId":"1"})")["playToken"];
        Post(_api, "/api/dungeon/main-end",
             data::DungeonMainEndPostRequest{.PlayToken = token.ToText(),
                                             .SurveyPoint = data::SurveyPoint{.ClawMark = points}});
        EXPECT_EQ(medals() - before, reward) << points;
    }
}

TEST_F(DungeonsTest, AQuestThatNobodyWantsLeavesAMedal) {
    const auto clue = SurveyAtSea(_api)["availableClues"].As<Value::List>()->front();
    Post(_api, "/api/dungeon/select-clue", data::DungeonSelectCluePostRequest{clue["id"].ToText()});
    const auto id = clue["userDungeon"]["userDungeonId"].ToText();
    EXPECT_TRUE(IsOnMap(id));
    EXPECT_FALSE(OnMap(id.c_str())["playableAt"].IsNull()) << "by it the game knows whether a feast was on";
    const auto removal = Post(_api, "/api/dungeon/remove", data::DungeonRemovePostRequest{id});
    EXPECT_EQ(removal["userItems"].As<Value::List>()->front()["itemId"].ToText(), "Item_06_medal");
    EXPECT_FALSE(IsOnMap(id));
}

TEST_F(DungeonsTest, CluesThatNobodyFollowsLeaveRoomForOthers) {
    std::string first;
    for (int i = 0;; ++i) {
        Change([](Player& player) { player.Wallet.Stamina = 100; });
        const auto clue = SurveyAtSea(_api)["availableClues"].As<Value::List>()->front();
        if (first.empty()) first = clue["userDungeon"]["userDungeonId"].ToText();
        const auto answer =
            Post(_api, "/api/dungeon/select-clue", data::DungeonSelectCluePostRequest{clue["id"].ToText()});
        if (IsOnMap(first)) {
            ASSERT_LT(i, 40);
            continue;
        }
        const auto gone =
            ReadJson<data::UserDungeon>(WriteJson(answer["userDungeons"].As<Value::List>()->front()));
        EXPECT_EQ(gone.UserDungeonId, first);
        EXPECT_TRUE(gone.IsDisappear()) << "or the map would go on showing it";
        return;
    }
}

// What comes after a quest stays due until the player has seen it, and is given once.
TEST_F(DungeonsTest, AQuestTellsItsStoriesOnce) {
    const auto quest = [this] { return OnMap("FQ_PebbleSmith"); };
    const auto read = [this](const std::string& story) {
        return Post(_api, "/api/scenario/read",
                    data::ScenarioReadPostRequest{.RewardScenarioId = story, .DungeonId = "FQ_PebbleSmith"});
    };
    const auto countOf = [](const Value& answer) {
        return answer["displayObtainInfos"].As<Value::List>()->size();
    };
    Open(4, 1);
    EXPECT_EQ(quest()["beforeRewardScenarioId"].ToText(), "RS_PebbleSmith");
    EXPECT_EQ(countOf(read("RS_PebbleSmith_Found")), 0) << "not yet";
    EXPECT_EQ(read("RS_PebbleSmith")["userDungeon"]["markAsReadBeforeScenario"].ToText(), "True");
    EXPECT_EQ(quest()["markAsReadBeforeScenario"].ToText(), "True");

    Survey(_api, "FQ_PebbleSmith");
    EXPECT_THROW(Survey(_api, "FQ_PebbleSmith"), Exception);
    EXPECT_EQ(Post(_api, "/api/user/login", "{}")["unreadRewardScenarioId"].ToText(), "RS_PebbleSmith_Found");
    EXPECT_EQ(countOf(read("RS_PebbleSmith_Found")), 1);
    EXPECT_EQ(countOf(read("RS_PebbleSmith_Found")), 0);
    EXPECT_EQ(Post(_api, "/api/user/login", "{}")["unreadRewardScenarioId"].ToText(), "");
    EXPECT_FALSE(IsOnMap("FQ_PebbleSmith"));
}

}  // namespace
}  // namespace server
