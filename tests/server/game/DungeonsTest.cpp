#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class DungeonsTest : public GameServerTest {
protected:
    DungeonsTest() {
        ServePlayerData(_server, "content");
        _api = SignIn(_server);
    }
    void Open(int column, int row) {
        Post(_api, "/api/dungeon/set-main-dungeon-infos",
             "{\"UserClouds\": [{\"GridX\": " + std::to_string(column) +
                 ", \"GridY\": " + std::to_string(row) + "}]}");
    }
    bool IsOnMap(const std::string& id) {
        const auto world = Post(_api, "/api/world/info", "{}");
        return std::ranges::any_of(*world["userDungeons"].As<Value::List>(), [&](const Value& dungeon) {
            return dungeon["userDungeonId"].ToText() == id;
        });
    }

    GameServer _server;
    Ref<ServerApi> _api;
};

TEST_F(DungeonsTest, ATowerIsClearedFloorByFloor) {
    const auto first = Survey(_api, "MD_002_004")["endDungeon"];
    EXPECT_EQ(first["clearCount"].ToText(), "0");
    EXPECT_EQ(first["mainFloorNo"].ToText(), "2");
    EXPECT_EQ(Survey(_api, "MD_002_004")["endDungeon"]["clearCount"].ToText(), "1");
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

TEST_F(DungeonsTest, AQuestThatNobodyWantsLeavesAMedal) {
    const auto clue = Survey(_api, "MD_001_001")["availableClues"].As<Value::List>()->front();
    Post(_api, "/api/dungeon/select-clue", R"({"UserClueId": ")" + clue["id"].ToText() + "\"}");
    const auto id = clue["userDungeon"]["userDungeonId"].ToText();
    EXPECT_TRUE(IsOnMap(id));
    const auto removal = Post(_api, "/api/dungeon/remove", R"({"Id": ")" + id + "\"}");
    EXPECT_EQ(removal["userItems"].As<Value::List>()->front()["itemId"].ToText(), "Item_06_medal");
    EXPECT_FALSE(IsOnMap(id));
}

}  // namespace
}  // namespace server
