#include <map>
#include <set>

#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/text/ShiftedClock.h"
#include "server/game/Visit.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using platform::TimeSpan;

class DaysOfAPlayer : public PlayerServerTest {
protected:
    ~DaysOfAPlayer() override { platform::ShiftClock({}); }
};

TEST_F(DaysOfAPlayer, AllThatASurveyBringsIsKeptOrWaitsAmongThePresents) {
    const auto own = [this](size_t count) {
        Change([count](Player& player) {
            auto copy = player.Ornaments.front();
            while (player.Ornaments.size() < count) {
                copy.Id = "copy" + std::to_string(player.Ornaments.size());
                player.Ornaments.push_back(copy);
            }
        });
    };
    const auto find = [this] {
        const auto start =
            Post(_api, "/api/dungeon/start", R"({"Id":"MD_001_001","DungeonType":0,"UserFormationId":"1"})");
        Change([](Player& player) {
            auto& things = player.Play->Dungeon.MapGenerateParam->MapGenerateFieldBreakables;
            for (size_t i = 0; i < 3; ++i) {
                things.at(i).DropItemType = data::EnumDropItemType::Ornament;
                things[i].DropItemId = "OR_GlassFloat";
                things[i].DropItemRank = 3;
                things[i].Amount = 1;
            }
        });
        Post(_api, "/api/dungeon/main-end",
             R"({"DropIds":["Breakable1","Breakable2","Breakable3"],"PlayToken":")" +
                 start["playToken"].ToText() + R"("})");
    };
    own(199);  // there is room for one
    find();
    EXPECT_EQ(Remembered().Ornaments.size(), 202u);
    const auto presents = Remembered().Presents.size();
    find();
    EXPECT_EQ(Remembered().Ornaments.size(), 202u);
    ASSERT_EQ(Remembered().Presents.size(), presents + 3);
    EXPECT_EQ(Remembered().Presents.back().PresentId, "OR_GlassFloat");
    EXPECT_EQ(Remembered().Presents.back().VignetteDeliveryParameterId, "VDP_Third_Rank");
}

// A full sea has no room for what is new.
TEST_F(DaysOfAPlayer, WhoTakesEachPlaceThatFriendsShowHasNoMoreThanTheSeaHolds) {
    Change([](Player& player) {
        for (int island = 1; island <= 5; ++island)
            player.ClearedDungeons.push_back({"MD_001_00" + std::to_string(island), 1});
        player.Friends = {"captain0", "captain1", "captain2", "captain3", "captain4"};
    });
    std::set<std::string> sea;
    for (int day = 0; day < 21; day += 3) {
        platform::ShiftClock(TimeSpan::FromDays(day));
        Login();
        for (int captain = 0; captain < 5; ++captain) {
            const auto userId = "captain" + std::to_string(captain);
            const auto logs = Post(_api, "/api/action-log/get-action-log",
                                   R"({"FriendId": ")" + userId + "\"}")["userActionLogs"];
            for (const auto& log : *logs.As<Value::List>()) {
                if (!log["actionId"].ToText().starts_with("shared")) continue;
                const auto shown = Post(_api, "/api/dungeon/manual-share",
                                        data::DungeonManualSharePostRequest{
                                            .FriendUserId = userId, .ShareableId = log["actionId"].ToText()});
                sea.insert(shown["userDungeon"]["userDungeonId"].ToText());
                const auto gone = shown["removeUserDungeons"];
                for (const auto& place : *gone.As<Value::List>()) sea.erase(place["userDungeonId"].ToText());
            }
        }
    }
    EXPECT_LE(sea.size(), 30u);
    const auto quests = Remembered().Quests;
    EXPECT_EQ(std::ranges::count(quests, true, &data::UserDungeon::IsShareQuest), std::ssize(sea))
        << "the map has heard what has gone";
}

// Its plan names them.
TEST_F(DaysOfAPlayer, AFreeSurveyOfTheSecondRoundMeetsFriendsOfThatRound) {
    Change([](Player& player) { player.Wallet.DifficultyLevel = 2; });
    Player nobody;
    const std::string folder = "content";
    const Visit visit{nobody, folder};
    std::set<std::string> ofRound;
    for (const auto& enemy : visit.Table<data::Enemy>("enemies")) {
        if (enemy.DifficultyLevel == 2) ofRound.insert(enemy.EnemyId);
    }
    for (const auto& [area, section, biome] : {std::tuple("Area_000_001", "Section_001", "Meadow"),
                                               {"Area_000_001", "Section_001", "Cave"},
                                               {"Area_000_001", "Section_001_cliffs", "Cave"},
                                               {"Area_000_002", "Section_002", "Strand"},
                                               {"Area_000_002", "Section_002", "Cave"},
                                               {"Area_000_002", "Section_002_gorge", "Cave"},
                                               {"Area_000_003", "Section_003", "Snow"}}) {
        int met = 0;
        for (int i = 0; i < 10; ++i) {
            Change([](Player& player) { player.Wallet.Stamina = 100; });
            Post(_api, "/api/dungeon/free-start",
                 std::string(R"({"AreaId": ")") + area + R"(", "SectionId": ")" + section +
                     R"(", "BiomeName": ")" + biome +
                     R"(", "UserFormationId": "1", "DifficultyLevel": 2, "Position": [60, 0, 20]})");
            const auto player = Remembered();
            for (const auto& group : player.Play->Dungeon.MapGenerateParam->MapGenerateEnemyGroups) {
                for (const auto& spawn : group.Spawns) met += ofRound.contains(spawn.EnemyId);
            }
        }
        EXPECT_GT(met, 0) << section << ", " << biome;
    }
}

TEST_F(DaysOfAPlayer, TheAnswerKnowsTheExplorersPowerAfterASurvey) {
    const auto end = Survey(_api, "MD_001_001");
    EXPECT_EQ(end["userParameter"]["explorerPower"].ToText(), end["explorerPowerFundPass"]["point"].ToText());
}

}  // namespace
}  // namespace server
