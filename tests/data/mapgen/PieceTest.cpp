#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/mapgen/FieldObject.h"
#include "data/mapgen/FloorPiece.h"
#include "data/mapgen/GeneralParam.h"
#include "data/mapgen/Ground.h"
#include "platform/object/Exception.h"

namespace game::data::mapgen {
namespace {

using testing::ElementsAre;

std::string Drawing(const FloorPiece& piece) {
    std::string text;
    for (int y = 0; y < piece.Size.y; ++y) {
        if (y > 0) text += "/";
        for (int x = 0; x < piece.Size.x; ++x) text += piece.GetFlags(x, y) == PieceFlag::Hit ? '#' : '.';
    }
    return text;
}

TEST(FloorPieces, TurnWithTheirCellsAndModels) {
    const struct {
        WallRotateType type;
        const char* drawing;
        float rotate;
        Vector3 offset;
    } cases[] = {
        {WallRotateType::R_180, "#../###", 0, {0, 0, 0}},
        {WallRotateType::R_0, "###/..#", 180, {3, 0, -2}},
        {WallRotateType::R_90, ".#/.#/##", 270, {0, 0, -3}},
        {WallRotateType::R_270, "##/#./#.", 90, {2, 0, 0}},
    };
    for (const auto& each : cases) {
        const auto walls = Wall::Create({"10", "111"}, each.type, "wall", 0, 2);
        ASSERT_EQ(walls.size(), 1u);
        EXPECT_EQ(Drawing(*walls[0]), each.drawing);
        EXPECT_EQ(walls[0]->Rotate, each.rotate);
        EXPECT_EQ(walls[0]->OffsetPosition, each.offset) << each.drawing;
        EXPECT_EQ(walls[0]->DeviationCost, 1);
    }
}

TEST(FloorPieces, ComeInEveryRotationThatTheirTypeAllows) {
    const auto angles = [](const auto& pieces) {
        std::vector<float> all;
        for (const auto& piece : pieces) all.push_back(piece->Rotate);
        return all;
    };
    const auto walls = Wall::Create({"11"}, WallRotateType::Auto4, "", 0, 0);
    EXPECT_THAT(angles(walls), ElementsAre(180, 270, 0, 90));
    EXPECT_EQ(walls[3]->DeviationCost, 4);
    EXPECT_EQ(Wall::Create({"1"}, WallRotateType::Auto4, "", 3, 0)[0]->DeviationCost, 3);
    EXPECT_THAT(angles(Road::Create({"1"}, RoadRotateType::Auto180_2, "")), ElementsAre(180, 0));
    EXPECT_THAT(angles(Road::Create({"1"}, RoadRotateType::Auto90_2, "")), ElementsAre(180, 270));

    EXPECT_TRUE(Wall::Create({}, WallRotateType::Auto4, "", 0, 0).empty());
    EXPECT_TRUE(Wall::Create({"", ""}, WallRotateType::Auto4, "", 0, 0).empty());
    EXPECT_THROW(Wall::Create({"1"}, static_cast<WallRotateType>(9), "", 0, 0), ArgumentOutOfRangeException);
}

TEST(FloorPieces, AreListedFromTheLargest) {
    std::vector<std::shared_ptr<const Wall>> walls;
    for (const char* row : {"1", "111", "11"}) {
        for (const auto& wall : Wall::Create({row}, WallRotateType::Auto2, row, 0, 0)) walls.push_back(wall);
    }
    EXPECT_THAT(WallList(walls).WallModelNames, ElementsAre("111", "11", "1"));
}

Ground MakeGround(GroundRotateType type, const std::vector<std::string>& assigns = {}) {
    return Ground("ground", 0, 0, {"1241", "0300"}, 2, type, assigns);
}

TEST(Grounds, TurnTheirCellsAndExchangeTheirEnds) {
    const auto ground = MakeGround(GroundRotateType::R_180);
    EXPECT_EQ(ground.Size, Vector2Int(4, 2));
    EXPECT_THAT(ground.GetIndexList(GroundFlag::Hit), ElementsAre(Vector2Int{0, 0}, Vector2Int{3, 0}));
    Vector2Int cell;
    EXPECT_TRUE(ground.TryGetIndex(GroundFlag::Start, cell));
    EXPECT_EQ(cell, Vector2Int(1, 0));

    const auto turned = MakeGround(GroundRotateType::R_0);
    EXPECT_EQ(turned.Rotation, Vector3(0, 180, 0));
    EXPECT_THAT(turned.GetIndexList(GroundFlag::Hit), ElementsAre(Vector2Int{0, 1}, Vector2Int{3, 1}));
    EXPECT_EQ(turned.GetFlags(2, 1), GroundFlag::End);
    EXPECT_EQ(turned.GetFlags(2, 0), GroundFlag::Start);
    EXPECT_EQ(turned.GetFlags(1, 1), GroundFlag::Route);
    EXPECT_EQ(turned.GetFlags(4, 0), std::nullopt);
}

TEST(Grounds, PreferTheirRouteForSpecialEnemiesUnlessTheySayOtherwise) {
    using Assign = GroundPreferentiallyAssignFlag;
    const auto count = [](const Ground& ground, Assign flag) { return ground.GetIndexList(flag).size(); };
    const auto told = MakeGround(GroundRotateType::R_180, {"x000", "0153"});
    EXPECT_EQ(count(told, Assign::StrongEnemy), 3u);
    EXPECT_EQ(count(told, Assign::EncloseEnemy), 1u);
    EXPECT_EQ(count(told, Assign::None), 8u);
    const auto untold = MakeGround(GroundRotateType::R_180, {"1111"});  // not as many rows as the ground
    EXPECT_THAT(untold.GetIndexList(Assign::_ALL),
                ElementsAre(Vector2Int{1, 0}, Vector2Int{1, 1}, Vector2Int{2, 0}));
}

TEST(Grounds, RefuseWhatIsNoGround) {
    EXPECT_THROW(Ground("", 0, 0, {}, 0, GroundRotateType::R_0, {}), FormatException);
    EXPECT_THROW(Ground("", 0, 0, {"000", "00"}, 0, GroundRotateType::R_0, {}), FormatException);
    EXPECT_THROW(Ground("", 0, 0, {"0"}, 0, static_cast<GroundRotateType>(2), {}),
                 ArgumentOutOfRangeException);
}

TEST(FieldObjects, ThatStandAloneAreNoneOfAClusters) {
    const auto make = [](float weight, FieldObjectFlag flags) {
        FieldObject object;
        object.OccurrenceWeight = weight;
        object.Flags = flags;
        return std::make_shared<const FieldObject>(object);
    };
    const FieldObjectList list(FieldObjectType::Coin,
                               {make(0.1f, FieldObjectFlag::AloneOnly), make(0.2f, {})});
    EXPECT_EQ(list.Unit_All.Objects.size(), 2u);
    EXPECT_THAT(list.Unit_Cluster.OccurrenceWeights, ElementsAre(0.2f));
    EXPECT_TRUE(
        FieldObjectList(FieldObjectType::Coin, {make(1, FieldObjectFlag::AloneOnly)}).Unit_Cluster.IsEmpty());
}

TEST(MGGeneralParam, HoldsWholeGroundsAndBothAreas) {
    const struct {
        int length, startRows, endRows, normalized;
    } cases[] = {{56, 5, 5, 56}, {50, 5, 5, 56}, {10, 8, 9, 21}, {0, 0, 0, 0}};
    for (const auto& each : cases) {
        TerrainParam terrain;
        terrain.StartAreaSize.y = each.startRows;
        terrain.EndAreaSize.y = each.endRows;
        MGGeneralParam param;
        param.MapLength = each.length;
        param.Normalize(terrain);
        EXPECT_EQ(param.MapLength, each.normalized) << each.length;
    }
}

}  // namespace
}  // namespace game::data::mapgen
