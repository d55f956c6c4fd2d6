#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/mapgen/GeneralParam.h"
#include "data/mapgen/MapResource.h"
#include "data/rows/Gimmick.h"
#include "data/rows/MergeArray.h"
#include "platform/object/Exception.h"
#include "platform/record/Json.h"

namespace game::data {
namespace {

using mapgen::FieldObjectType;
using testing::ElementsAre;
using testing::HasSubstr;

MapResource MakeResource(const char* json) {
    auto resource = ReadJson<MapResource>(json);
    resource.Buildup();
    return resource;
}

std::vector<std::string> Ids(const std::vector<FieldObject>& rows) {
    std::vector<std::string> ids;
    for (const auto& row : rows) ids.push_back(row.Id);
    return ids;
}

const auto s_meadow = R"({"Id": "Meadow", "ModelName_Out": "out", "MapPath": "Map",
    "Walls": [{"Id": "rock", "Walls": ["1"], "ModelName": "rock"}, {"Id": "hedge", "Walls": ["11"], "ModelName": "hedge"}],
    "FieldObjects": [{"Id": "coin", "_Type": "Coin", "Path": "c"}, {"Id": "grass", "_Type": "Decoration"},
                     {"Id": "pile", "_Type": "Coin"}]})";

TEST(MergeArray, ReplacesByIdAndAppendsWhatHasNone) {
    using Row = std::pair<std::string, int>;
    const auto merge = [](const std::vector<Row>& base, const std::vector<Row>& overwrite) {
        return MergeArray(base, overwrite, [](const Row& row) -> const std::string& { return row.first; });
    };
    EXPECT_THAT(merge({{"a", 1}, {"b", 1}, {"", 1}}, {{"b", 2}, {"x", 2}, {"", 3}, {"b", 4}}),
                ElementsAre(Row("a", 1), Row("b", 4), Row("", 1), Row("", 3)));
    EXPECT_THAT(merge({{"a", 1}}, {}), ElementsAre(Row("a", 1)));
    EXPECT_THAT(merge({}, {{"x", 2}}), ElementsAre(Row("x", 2)));
}

TEST(MapResources, MergeTheirPiecesIntoTheFirst) {
    const auto meadow = MakeResource(s_meadow);
    const auto other = MakeResource(
        R"({"Id": "Cave", "ModelName_Out": "x", "Walls": [{"Id": "rock", "Walls": ["111"], "ModelName": "big"}]})");
    const auto merged = MapResource::Merge({&meadow, &other});
    EXPECT_EQ(merged->ModelName_Out, "out");
    EXPECT_THAT(merged->WallList().WallModelNames, ElementsAre("big", "hedge"));
    EXPECT_THAT(meadow.WallList().WallModelNames, ElementsAre("hedge", "rock"));
    EXPECT_FALSE(MapResource::Merge({}));
}

TEST(MapResources, TakeFromAnOverrideWhatItHas) {
    auto snow = ReadJson<OverrideMapResource>(
        R"({"Id": "Meadow", "SubBiomeName": "Winter", "BossMapWallName": "ice",
            "Walls": [{"Id": "drift", "Walls": ["1"], "ModelName": "drift"}]})");
    const auto meadow = MapResource::Override(MakeResource(s_meadow), &snow);
    EXPECT_EQ(meadow.ModelName_Out, "out");
    EXPECT_EQ(meadow.BossMapWallName, "ice");
    EXPECT_THAT(meadow.WallList().WallModelNames, ElementsAre("drift"));
    EXPECT_EQ(meadow.FieldObjects.size(), 3u);
    EXPECT_EQ(MapResource::Override(meadow, nullptr), meadow);
}

TEST(MapResources, HaveTheFloorsItemForCoins) {
    const auto changed =
        MapResource::OverrideCoin(MakeResource(s_meadow), {{"bag", "b", 5, false}, {"shell", "s", 1, true}});
    EXPECT_THAT(Ids(changed.FieldObjects), ElementsAre("grass", "shell", "shell"));
    const auto* coins = changed.GetFieldObjectList(FieldObjectType::Coin);
    ASSERT_TRUE(coins);
    EXPECT_EQ(coins->Unit_All.Objects[1]->Path, "s");
    EXPECT_FALSE(changed.GetFieldObjectList(FieldObjectType::LocatorDecoration));

    const auto kept = MapResource::OverrideCoin(MakeResource(s_meadow), {{"bag", "b", 5, false}});
    EXPECT_THAT(Ids(kept.FieldObjects), ElementsAre("coin", "grass", "pile"));
}

TEST(MapResources, NameThePieceThatCantBeBuilt) {
    try {
        MakeResource(R"({"Id": "x", "Grounds": [{"Id": "shrine", "Hits": []}]})");
        FAIL();
    } catch (const FormatException& error) {
        EXPECT_THAT(error.Message(), HasSubstr("Ground \"shrine\""));
    }
}

TEST(MapResources, FindModelsInTheirFolder) {
    EXPECT_EQ(MakeResource(s_meadow).GetMapPath("out"), "Map/out");
    EXPECT_EQ(MapResource().GetMapPath("out"), "out");
}

TEST(EnemySpawns, KeepEverythingInTheirStoredForm) {
    mapgen::MGEnemySpawnParam spawn{"uid",
                                    {"wolf", EnumElementType::Red, true},
                                    7,
                                    90,
                                    "label",
                                    0.5f,
                                    EnumDropItemType::Ornament,
                                    "drop",
                                    3,
                                    2,
                                    mapgen::MGEnemySpawnFlag::Escape,
                                    true,
                                    500,
                                    200};
    const auto stored = MGEnemySpawnParam::CreateFromCore(spawn);
    EXPECT_EQ(stored.CreateCore(), spawn);
    EXPECT_EQ(stored.OverrideHp, 200);
    EXPECT_EQ(ReadJson<MGEnemySpawnParam>(WriteJson(stored)), stored);
}

}  // namespace
}  // namespace game::data
