#include "data/mapgen/MapGenerateParam.h"

#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/OrnamentRows.h"
#include "platform/record/Json.h"

namespace game::data {
namespace {

class FloorSetup : public testing::Test {
protected:
    FloorSetup() {
        Master<FieldBreakableMasterData>().SetAll({{.FieldBreakableId = "pot",
                                                    .ModelName = "Pot",
                                                    .OffsetPosition = {0, 1, 0},
                                                    .RandomRotationMax = 90,
                                                    .BI = {mapgen::FieldObjectFlag::AloneOnly, {}}}});
        Master<ItemMasterData>().SetAll(
            {{.Id = "Item_02_coin", .ModelName = "Coin"}, {.Id = "bag", .ModelName = "Bag"}, {.Id = "idea"}});
        Master<AmountConvertItemMasterData>().SetAll(
            {{.Id = "1", .ItemId = "bag", .BaseItemId = "Item_02_coin", .Amount = 10}});
    }
    ~FloorSetup() override { MasterDataManager::Destroy(); }

    static MapGenerateParam Make(const char* json) {
        auto param = ReadJson<MapGenerateParam>(json);
        param.Setup(20, std::vector<std::string>{"MeadowWinter", ""});
        return param;
    }
};

TEST_F(FloorSetup, TurnsTheServersListsIntoTheGeneratorsInput) {
    const auto param = Make(R"({"seed": "01234567-89ab-cdef-0123-456789abcdef", "enemyGroupCount": 3,
        "mapGenerateFieldBreakables": [
            {"id": "b1", "fieldBreakableId": "pot"},
            {"id": "b2", "fieldBreakableId": "pot", "dropItemType": 2, "dropItemId": "lamp", "dropItemRank": 3}],
        "mapGenerateEnemyGroups": [{"flags": "Boss,Strong", "enemyDistance": 2, "gimmickEntries": null,
            "spawns": [{"id": "e1", "enemyId": "wolf", "elementType": 4},
                       {"id": "e2", "level": 5, "dropItemId": "lamp", "amount": 2}]}]})");
    EXPECT_EQ(param.SeedParam.Guid, "0123456789abcdef0123456789abcdef");
    EXPECT_EQ(param.EnemyGroupCountMinMax, (mapgen::MinMaxInt{3, 3}));
    EXPECT_EQ(param.OverrideMapResourceUniqueIds.size(), 2u);

    ASSERT_EQ(param.FieldObjects.size(), 2u);
    const auto &plain = *param.FieldObjects[0], &full = *param.FieldObjects[1];
    EXPECT_EQ(plain.Path, "Prefabs/Objects/Pot");
    EXPECT_EQ(plain.Flags, mapgen::FieldObjectFlag::AloneOnly);
    EXPECT_TRUE(full.IsFlag(mapgen::FieldObjectFlag::AloneOnly) &&
                full.IsFlag(mapgen::FieldObjectFlag::ItemDrop));
    EXPECT_EQ(full.DropItemRank, 3);

    const auto& group = *param.EnemyGroups.at(0);
    EXPECT_TRUE(group.IsFlag(mapgen::MGEnemyGroupFlag::Boss) &&
                group.IsFlag(mapgen::MGEnemyGroupFlag::Strong));
    ASSERT_EQ(group.EnemyCount, 2);
    EXPECT_EQ(group.Spawns[0].Level, 20);
    EXPECT_EQ(group.Spawns[0].EnemyVariant.ElementType, EnumElementType::Red);
    EXPECT_EQ(group.Spawns[1].Level, 5);
    EXPECT_EQ(group.Spawns[1].Flags, mapgen::MGEnemySpawnFlag::ItemDrop);
}

TEST_F(FloorSetup, CoinsAreTheItemThatTheServerNames) {
    const struct {
        const char* json;
        int coins;
        std::vector<mapgen::MGItemParam> items;
    } cases[] = {
        {R"({"coinCount": 0})", 0, {}},
        {R"({"coinCount": 12})",
         12,
         {{"Item_02_coin", "Prefabs/Items/Coin", 1, true}, {"bag", "Prefabs/Items/Bag", 10, false}}},
        {R"({"coinCount": 12, "inGameItem": {"itemId": "bag", "amount": 30}})",
         30,
         {{"bag", "Prefabs/Items/Bag", 1, true}}},
        {R"({"coinCount": 12, "inGameItem": {"itemId": "idea", "amount": 1}})", 1, {}},
    };
    for (const auto& [json, coins, items] : cases) {
        const auto param = Make(json);
        EXPECT_EQ(param.CoinCount, coins) << json;
        EXPECT_EQ(param.ItemParams, items) << json;
    }
}

}  // namespace
}  // namespace game::data
