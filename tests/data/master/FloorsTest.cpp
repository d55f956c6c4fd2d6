/*
 * Checks how a floor record, once Setup is called, and the music lookup draw on the master tables,
 * and how dynamic sets turn into generator records. A test puts the rows it needs into the shared
 * tables with SetAll, builds the floor or dungeon by hand, then compares the derived fields. The
 * rows have to be in place before the call under test, because ids are looked up there. Ids
 * without a row are part of the cases, as are fields left unset.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/mapgen/MapGenerateDynamic.h"
#include "data/master/MapBgmPath.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/AllRows.h"

// What a floor is made of, from the server's lists and the rows that they name.
namespace game::data {
namespace {

using testing::ElementsAre;

class FloorsTest : public testing::Test {
protected:
    // The tables hang on one global manager, so rows set in one test would still be there in the
    // next without this.
    ~FloorsTest() override { MasterDataManager::Destroy(); }
};

TEST_F(FloorsTest, EnemiesTakeTheDungeonsLevelUnlessTheyHaveTheirOwn) {
    // Only the second spawn has a level and a drop; the group itself gives no enemy count.
    MapGenerateParam floor{
        .Seed = "01234567-89ab-cdef-0123-456789abcdef",
        .MapGenerateEnemyGroups = {{.GroupId = "pack",
                                    .Flags = "Strong",
                                    .Spawns = {{.EnemyId = "wolf"}, {.Level = 5, .DropItemId = "coin"}}}}};
    // 12 is the dungeon's level: it fills the first spawn's unset level, while the second keeps
    // its own 5.
    floor.Setup(12);
    // The seed loses its dashes on the way to the generator.
    EXPECT_EQ(floor.SeedParam.Guid, "0123456789abcdef0123456789abcdef");
    ASSERT_EQ(floor.EnemyGroups.size(), 1u);
    const auto& group = *floor.EnemyGroups[0];
    // Counted from the two spawns.
    EXPECT_EQ(group.EnemyCount, 2);
    EXPECT_EQ(group.Flags, mapgen::MGEnemyGroupFlag::Strong);
    EXPECT_EQ(group.Spawns[0].Level, 12);
    EXPECT_EQ(group.Spawns[0].Flags, mapgen::MGEnemySpawnFlag::None);
    EXPECT_EQ(group.Spawns[1].Level, 5);
    // This flag isn't in the data; it follows from the spawn having a DropItemId.
    EXPECT_EQ(group.Spawns[1].Flags, mapgen::MGEnemySpawnFlag::ItemDrop);
}

TEST_F(FloorsTest, BreakablesAndGimmicksLookAsTheirRowsSay) {
    FieldBreakable jar{.FieldBreakableId = "jar", .ModelName = "Jar", .Flags = "AloneOnly"};
    // Has to run before SetAll, since the braces there copy the row and a later Buildup would not
    // reach the table.
    jar.Buildup();
    Master<FieldBreakableMasterData>().SetAll({jar});
    Gimmick bridge{
        .GimmickId = "bridge", .LayoutTypeString = "CrossingTheRoute", ._LayoutParam = R"({"Height": 4})"};
    // Turns the layout name and the JSON text into typed fields; the Height of 4 checked below
    // comes from that text.
    bridge.Buildup();
    Master<GimmickMasterData>().SetAll({bridge});

    MapGenerateParam floor{
        .MapGenerateGimmicks = {{.GimmickId = "bridge",
                                 .Extension = MapGenerateGimmickExtension{.Area = {{.Length = {2, 6}}}}},
                                {.GimmickId = "lost"}},
        .MapGenerateFieldBreakables = {{.FieldBreakableId = "jar"},
                                       {.FieldBreakableId = "jar", .DropItemId = "gem"}}};
    floor.Setup(1);
    EXPECT_EQ(floor.FieldObjects[0]->Path, "Prefabs/Objects/Jar");
    EXPECT_EQ(static_cast<int>(floor.FieldObjects[0]->Flags), 1);
    // AloneOnly gives 1 and the gem adds 2, so the second jar has 1 | 2 = 3 while the first,
    // without a drop, stays at 1.
    EXPECT_EQ(static_cast<int>(floor.FieldObjects[1]->Flags), 3);
    const auto& crossing = *floor.GimmickParams[0];
    EXPECT_EQ(crossing.GimmickLayoutTypeParams->GimmickLayoutTypeCrossing.Height, 4);
    EXPECT_EQ(crossing.Extension->Area->Length.Max, 6);
    // The extension on the floor sets only Area, and the part that nobody gave stays empty instead
    // of being filled with defaults.
    EXPECT_FALSE(crossing.Common);
    // A gimmick without a row keeps its place in the list with an empty id, so the indexes still
    // match those of the floor's own list.
    EXPECT_EQ(floor.GimmickParams[1]->GimmickID, "");
}

TEST_F(FloorsTest, CoinsAreTheItemThatTheFloorHolds) {
    Master<ItemMasterData>().SetAll({{.Id = Item::MoneyCoinItemId, .ModelName = "Coin"},
                                     {.Id = "shell", .ModelName = "Shell"},
                                     {.Id = "bag", .ModelName = "Bag"}});
    // Names shell as the base of bag, which is why a floor that holds shells lists the bag's path
    // too.
    Master<AmountConvertItemMasterData>().SetAll(
        {{.Id = "1", .ItemId = "bag", .BaseItemId = "shell", .Amount = 5}});
    // An item on the floor takes the place of the coins: with 12 coins and 30 shells the count
    // becomes 30 and the coin's path is gone. An item without a row still sets the count, here 3,
    // but yields no paths.
    const struct {
        int coins;
        std::optional<ItemData> item;
        int count;
        std::vector<std::string> paths;
    } cases[] = {
        {0, std::nullopt, 0, {}},
        {12, std::nullopt, 12, {"Prefabs/Items/Coin"}},
        {12, ItemData{"shell", 30}, 30, {"Prefabs/Items/Shell", "Prefabs/Items/Bag"}},
        {12, ItemData{"lost", 3}, 3, {}},
    };
    for (const auto& each : cases) {
        // CoinCount is both input and result, as Setup overwrites it, so each case needs a fresh
        // floor.
        MapGenerateParam floor{.CoinCount = each.coins, .InGameItem = each.item};
        floor.Setup(1);
        std::vector<std::string> paths;
        for (const auto& item : floor.ItemParams) paths.push_back(item.Path);
        EXPECT_EQ(floor.CoinCount, each.count);
        EXPECT_EQ(paths, each.paths);
    }
}

TEST_F(FloorsTest, MusicFollowsTheKitThatTheBiomePutsInPlace) {
    // Each row names only one of the two tracks, so the other one has to come from the defaults.
    Master<MapBgmMasterData>().SetAll({{.Id = "1", .MapResourceId = "Meadow", .BgmName = "meadow"},
                                       {.Id = "2", .MapResourceId = "Snow", .BossBgmName = "ice"}});
    Master<BiomeOverrideMapResourceMasterData>().SetAll(
        {{.Id = "1", .AreaId = "north", .MainBiomeName = "Winter", .OverrideMapResourceId = "Snow"}});
    // Winter in the north leads to the Snow kit, but this row ties that kit to the sub-biome Wood
    // as well.
    Master<OverrideMapResourceMasterData>().SetAll({{.Id = "Snow", .SubBiomeName = "Wood"}});

    const auto defaults = MapBgmPath::Default();
    const MstMapBgms music;
    UserDungeon dungeon{};
    EXPECT_EQ(music.GetBgmPathByUserDungeon(nullptr), defaults);
    EXPECT_EQ(music.GetBgmPathByUserDungeon(&dungeon), defaults);
    // The parameters now exist but list no map resources, which still means the defaults.
    dungeon.MapGenerateParam.emplace();
    EXPECT_EQ(music.GetBgmPathByUserDungeon(&dungeon), defaults);
    dungeon.MapGenerateParam->MapResourceIds = {"Meadow", "Snow"};
    // The first resource decides alone: Snow's boss track isn't borrowed to fill the gap that
    // Meadow leaves.
    EXPECT_EQ(music.GetBgmPathByUserDungeon(&dungeon), (MapBgmPath{"Audio/BGM/meadow", defaults.BossBgm}));

    dungeon.WorldMapAreaId = "north";
    dungeon.MainBiomeName = "Winter";
    EXPECT_EQ(music.GetBgmPathByUserDungeon(&dungeon).Bgm, "Audio/BGM/meadow") << "no kit for the biome";
    // With area, main biome and sub-biome all matching, Snow replaces Meadow as a whole, so the
    // normal track falls back to the default.
    dungeon.BiomeName = "Wood";
    EXPECT_EQ(music.GetBgmPathByUserDungeon(&dungeon), (MapBgmPath{defaults.Bgm, "Audio/BGM/ice"}));
}

TEST_F(FloorsTest, DynamicSetsBecomeTheGeneratorsRecords) {
    // The trap below has no layout of its own; the generator record gets OnTheRoute from this row,
    // found by _GimmickId.
    Gimmick row{.GimmickId = "trap", .LayoutTypeString = "OnTheRoute"};
    row.Buildup();
    Master<GimmickMasterData>().SetAll({row});
    const MGEnemyGroupParam pack{.Id = "pack",
                                 .EnemyCount = 1,
                                 ._Flags = "Boss",
                                 .Spawns = {{.Level = 9, .ObjectLabel = "king", .DropItemId = "crown"}}};
    const MGGimmickParam trap{
        .Id = "trap", ._Type = "EncloseEnemy", ._GimmickId = "trap", .EnemyGroup = pack};
    const auto made = trap.CreateGeneratorObject();
    EXPECT_EQ(made.Type, EnumMapGimmickType::EncloseEnemy);
    EXPECT_EQ(made.LayoutType, EnumMapGimmickLayoutType::OnTheRoute);
    EXPECT_EQ(made.EnemyGroup->Flags, mapgen::MGEnemyGroupFlag::Boss);
    EXPECT_EQ(made.EnemyGroup->Spawns, (std::vector<mapgen::MGEnemySpawnParam>{{.ObjectLabel = "king"}}))
        << "level and drops are the dungeon's";

    const MapGenerateDynamic first{.Id = "a", .EnemyGroups = {pack}};
    const MapGenerateDynamic second{
        .Id = "b", .EnemyGroups = {{.Id = "pack", .EnemyCount = 3}}, .Gimmicks = {trap}};
    const auto merged = MapGenerateDynamic::Merge({&first, &second});
    EXPECT_EQ(merged->Id, "a");
    // Groups with the same id don't pile up: the later set's pack, with 3 enemies, replaces the
    // first one's, while the merged id stays that of the first set.
    EXPECT_EQ(merged->EnemyGroups[0].EnemyCount, 3);
    EXPECT_THAT(merged->Gimmicks, ElementsAre(trap));
    // Nothing to merge gives an empty result, so callers have to test it before use.
    EXPECT_FALSE(MapGenerateDynamic::Merge({}));
}

}  // namespace
}  // namespace game::data
