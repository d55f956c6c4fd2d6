/*
 * Checks the map master against the real master tables instead of the sample one. The fixture
 * fills the global tables and empties them again afterwards. One test follows rarities from row to
 * row and generates a floor from these tables, the other adds the dynamic rows of a floor and
 * takes them away.
 */
#include "battle/mapgen/MapMaster.h"

#include <gtest/gtest.h>

#include "battle/mapgen/FloorGenerator.h"
#include "data/master/Mst.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/Gimmick.h"
#include "data/rows/OrnamentRows.h"
#include "tests/battle/mapgen/SampleFloors.h"

namespace game::battle {
namespace {

using data::Master;

class MapMasters : public testing::Test {
protected:
    MapMasters() {
        const auto rows = test::SampleRows::Read();
        Master<data::MapGenerateConfigMasterData>().SetAll(rows.Configs);
        Master<data::MapResourceMasterData>().SetAll(rows.MapResources);
        // Rarity is found over two tables: wild_hare leads to the character hare with 2, and jar
        // leads to the ornament vase with 3. The crate names no ornament and so has none.
        data::Character hare{.CharacterId = "hare", .Rarity = 2};
        Master<data::CharacterMasterData>().SetAll({hare});
        data::Enemy enemy;
        enemy.EnemyId = "wild_hare";
        enemy.CharacterId = "hare";
        Master<data::EnemyMasterData>().SetAll({enemy});
        data::Ornament vase;
        vase.OrnamentId = "vase";
        vase.Rarity = 3;
        Master<data::OrnamentMasterData>().SetAll({vase});
        data::FieldBreakable jar, crate;
        jar.FieldBreakableId = "jar";
        jar.OrnamentId = "vase";
        crate.FieldBreakableId = "crate";
        Master<data::FieldBreakableMasterData>().SetAll({jar, crate});
    }
    // The tables are global and would otherwise leak into the next test.
    ~MapMasters() override { data::MasterDataManager::Destroy(); }

    std::shared_ptr<MapMaster> master = std::make_shared<MapMaster>();
};

TEST_F(MapMasters, GiveTheGeneratorItsRows) {
    EXPECT_EQ(master->EnemyRarity("wild_hare"), 2);
    EXPECT_EQ(master->EnemyRarity("nobody"), std::nullopt);
    EXPECT_EQ(master->BreakableRarity("jar"), 3);
    EXPECT_EQ(master->BreakableRarity("crate"), std::nullopt);
    EXPECT_EQ(master->BreakableRarity("nothing"), std::nullopt);

    FloorGenerator floor(master);
    for (const auto& dungeon : test::SampleDungeon::Read()) {
        if (dungeon.Name != "first") continue;
        auto request = dungeon.Request(test::SeedText(1));
        // The enemy table holds only wild_hare, so the sample's groups are left out.
        request.GeneralParam.EnemyGroups.clear();
        ASSERT_TRUE(floor.SetupParam(request));
        floor.Generate();
        request.ConfigId = "Unknown";
        // An unknown config is refused without an exception, and the floor generated before keeps
        // its route, as the check after the loop shows.
        EXPECT_FALSE(floor.SetupParam(request));
    }
    EXPECT_FALSE(floor.Terrain()->FixedRoutes().empty());
}

TEST_F(MapMasters, TakeTheRowsOfAFloorUntilTheNextOne) {
    data::Gimmick gimmick;
    gimmick.GimmickId = "ambush@7";
    master->AddDynamic(gimmick);
    data::KVExParam exParam;
    exParam.SetParam_Int("count", 3);
    master->AddDynamicExParam("Generate", exParam);
    EXPECT_FALSE(master->FindGimmick("ambush@7")->IsEmpty());
    EXPECT_EQ(Master<data::EventExParamMasterData>().Get("Generate")->ExParam.GetParam_Int("count"), 3);

    master->RemoveDynamicAll();
    // The row can still be found after the removal but is empty, so readers have to ask IsEmpty
    // and not only whether it exists.
    EXPECT_TRUE(Master<data::EventExParamMasterData>().Get("Generate")->IsEmpty());
    const auto* row = master->FindGimmick("ambush@7");
    // For a gimmick either answer will do: no row at all or an empty one.
    EXPECT_TRUE(!row || row->IsEmpty());
}

}  // namespace
}  // namespace game::battle
