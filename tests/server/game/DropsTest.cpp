#include "data/records/UserDungeon.h"
#include "data/requests/WorldRequests.h"
#include "server/game/survey/Surveys.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

using data::EnumDropItemType;

class DropsTest : public PlayerServerTest {
protected:
    // Sets out for the open sea, with whatever the floor shall hold.
    std::string SetOut(const std::function<void(data::MapGenerateParam&)>& change) {
        const auto start = Post(_api, "/api/dungeon/free-start", AtSea());
        Change([&](Player& player) { change(*player.Play->Dungeon.MapGenerateParam); });
        return start["playToken"].ToText();
    }
    Value ComeBack(const std::string& token, const std::vector<std::string>& dropIds) {
        return Post(_api, "/api/dungeon/quest-end",
                    data::DungeonQuestEndPostRequest{.PlayToken = token, .DropIds = dropIds});
    }
    template <class Holder>
    static void Give(Holder& holder, EnumDropItemType type, const char* id, int rank, int amount) {
        holder.DropItemType = type;
        holder.DropItemId = id;
        holder.DropItemRank = rank;
        holder.Amount = amount;
    }
};

TEST_F(DropsTest, APlayerGetsWhatHeHasFoundAndNoMore) {
    const auto fill = [](data::MapGenerateParam& floor) {
        for (auto& thing : floor.MapGenerateFieldBreakables) thing.DropItemType.reset();
        Give(floor.MapGenerateFieldBreakables.at(0), EnumDropItemType::Ornament, "OR_WindVane", 2, 1);
        // A golden keeper would come along, too.
        floor.MapGenerateEnemyGroups.back().Spawns.front().DropItemType.reset();
        auto& spawn = floor.MapGenerateEnemyGroups.front().Spawns.front();
        spawn.EnemyId = "EN_MossHare";
        spawn.ColorFlag = true;
        Give(spawn, EnumDropItemType::Character, "CH_MossHare", 3, 1);
    };
    auto before = Remembered();
    ComeBack(SetOut(fill), {"Somewhere else"});
    auto after = Remembered();
    EXPECT_EQ(after.Ornaments.size(), before.Ornaments.size());
    EXPECT_EQ(after.Wallet.Money, before.Wallet.Money);
    EXPECT_NE(after.Characters.back().CharacterId, "CH_MossHare") << "somebody to train with";

    before = after;
    const auto token = SetOut(fill);
    const auto floor = *Remembered().Play->Dungeon.MapGenerateParam;
    ComeBack(token, {floor.MapGenerateFieldBreakables.at(0).Id,
                     floor.MapGenerateEnemyGroups.front().Spawns.front().Id});
    after = Remembered();
    EXPECT_EQ(after.Ornaments.back().Rank, 2);
    const auto& joined = after.Characters.back();
    EXPECT_EQ(joined.CharacterId, "CH_MossHare");
    EXPECT_EQ(joined.Rank, 3);
    EXPECT_TRUE(joined.ColorFlag) << "as golden as he was on the floor";
}

// Training chooses by itself among the first three ranks.
TEST(StrawKnights, TeachMoreFartherOutAndCanAllBeChosen) {
    for (const int rank : {1, 4, 5}) {
        Player player;
        const std::string folder = "content";
        Visit visit{player, folder};
        data::UserDungeon place;
        place.Level = 1;
        place.Rank = rank;
        place.MapGenerateParam = data::MapGenerateParam();
        int taught = 0;
        for (const auto& knight : FindByDigging(visit, place).Joined) {
            EXPECT_LE(knight.Rank, 3);
            taught += knight.Rank;
        }
        EXPECT_EQ(taught, rank);
    }
}

TEST_F(DropsTest, AFindWaitsInTheBoxAtTheEnd) {
    Change([](Player& player) {
        for (const char* id : {"MD_001_001", "MD_001_002", "MD_001_003"})
            player.ClearedDungeons.push_back({id, 1});
    });
    Post(_api, "/api/world/info", data::WorldInfoPostRequest{.IsGetQuestInfo = true});
    const auto quests = Remembered().Quests;
    const auto find =
        std::ranges::find(quests, data::EnumDungeonType::LotBreakableQuest, &data::UserDungeon::Type);
    ASSERT_NE(find, quests.end());
    const auto& box = find->MapGenerateParam->MapGenerateEnemyGroups.back().Spawns.front();
    EXPECT_EQ(box.EnemyId, "EB_CubeBox");
    EXPECT_EQ(box.DropItemType, EnumDropItemType::Ornament);
    EXPECT_EQ(box.DropItemId, find->ModelName);
}

}  // namespace
}  // namespace server
