/*
 * Places enemies and gimmicks on small floors and checks where they end up. Each test sets up a
 * SmallFloor, usually with a straight route, changes its parameters or blocks cells, and calls one
 * generator with the floor's context. The generators write their results to the installations, the
 * terrain flags and the environment of that floor, and the tests read them there. Randomly varying
 * places are checked by a range or a pattern, fixed ones exactly.
 */
#include "battle/mapgen/EnemyGenerator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/mapgen/GimmickAppearPositionSearcher.h"
#include "battle/mapgen/GimmickGenerator.h"
#include "tests/battle/mapgen/SmallFloor.h"

namespace game::battle {
namespace {

using Flag = TerrainGridFlag;
using test::SmallFloor;
using testing::ElementsAre;

// Makes as many empty spawns as the group has enemies. Tests that need the two numbers to differ
// change the spawns afterwards.
std::shared_ptr<MGEnemyGroupParam> MakeGroup(const char* id, int count, MGEnemyGroupFlag flags = {}) {
    auto group = std::make_shared<MGEnemyGroupParam>();
    group->GroupId = id;
    group->Distance = 0.5f;
    group->EnemyCount = count;
    group->Flags = flags;
    group->Spawns.resize(count);
    return group;
}

TEST(EnemyGroups, StandOnRingsWhereThereIsRoom) {
    SmallFloor floor;
    floor.AddStraightRoute();
    auto group = MakeGroup("mob", 4);
    const auto spawns = EnemyGenerator::CreateSpawnList(floor.context, Vector2(3, 15), group, false);
    ASSERT_EQ(spawns.size(), 4u);
    for (const auto& [spawn, cell] : spawns)
        EXPECT_NEAR(Vector2::Distance(spawn.Position, {3, 15}), 1, 0.001f);

    // Blocks columns 1 to 5 and rows 13 to 17, which is two cells in every direction around (3,
    // 15). Rings up to level 2 stay inside and find no room; level 3 gets past the block.
    floor.Mark(Flag::Hit, {1, 13, 5, 5});
    floor.parameters.Config.Enemy.RadiusLevelMax = 2;
    EXPECT_TRUE(EnemyGenerator::CreateSpawnList(floor.context, Vector2(3, 15), group, false).empty());
    floor.parameters.Config.Enemy.RadiusLevelMax = 3;
    EXPECT_FALSE(EnemyGenerator::CreateSpawnList(floor.context, Vector2(3, 15), group, false).empty());
    // With this wide spacing and no given centre there is no place for the group, and the result
    // is an empty list, not part of a group.
    group->Distance = 3.5f;
    EXPECT_TRUE(EnemyGenerator::CreateSpawnList(floor.context, std::nullopt, group, false).empty());
}

// The group claims five enemies but has only two spawns. The list ends with the spawns, and a
// group without any gives an empty list.
TEST(EnemyGroups, EndWithTheirLastSpawn) {
    SmallFloor floor;
    auto group = MakeGroup("mob", 5);
    group->Spawns.resize(2);
    EXPECT_EQ(EnemyGenerator::CreateSpawnList(floor.context, std::nullopt, group, false).size(), 2u);
    group->Spawns.clear();
    EXPECT_TRUE(EnemyGenerator::CreateSpawnList(floor.context, std::nullopt, group, true).empty());
}

TEST(EnemyGroups, GoToTheFirstGeneratorThatPlacesThem) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    auto mobOnRoute = MakeGroup("route", 1);
    mobOnRoute->FixedPositionRate = 0.5f;
    auto ambush = MakeGroup("ambush", 2);
    // Of these two entries only the first becomes a gimmick. The group then belongs to it and is
    // not among the enemies placed directly.
    ambush->GimmickEntries = {{"trap", {1, 2, 3}}, {"unused", {}}};
    floor.parameters.General.EnemyGroups = {MakeGroup("mob", 3), mobOnRoute, ambush,
                                            MakeGroup("boss", 1, MGEnemyGroupFlag::Boss),
                                            MakeGroup("second boss", 1, MGEnemyGroupFlag::Boss)};
    EnemyGenerator::GenerateEnemy(floor.context);

    std::vector<std::string> labels;
    for (const auto& enemy : floor.installations.EnumerateEnemy()) labels.push_back(enemy.ObjectGroupLabel);
    EXPECT_THAT(labels, testing::UnorderedElementsAre("boss@1", "route@2", testing::StartsWith("mob@")));
    ASSERT_EQ(floor.installations.EnumerateGimmick().size(), 1u);
    EXPECT_EQ(floor.installations.EnumerateGimmick()[0].GimmickId, "trap");
    // The mob's 3, the one on the route, the ambush's 2 and the boss make 7. The second boss adds
    // nothing: a floor takes only one.
    EXPECT_EQ(floor.installations.GetEnemyCount(), 7);
    EXPECT_EQ(floor.terrain.EndPosition(), Vector2(3.5f, 3.5f));
    EXPECT_TRUE(floor.environment.IsFlag(EnvironmentFlag::ValidBoss));
}

// Whoever must be found first could never make his entrance, and the fight would wait for it.
TEST(EnemyGroups, NeverHideTheirBoss) {
    SmallFloor floor;
    floor.AddStraightRoute();
    // Both calls ask for a hidden enemy and differ only in the flags of the group, so the boss
    // flag alone must account for the difference.
    const auto spawnOf = [&](MGEnemyGroupFlag flags) {
        auto group = MakeGroup("rare", 1, flags);
        group->Spawns[0].EnemyVariant.EnemyId = "golem";
        group->Spawns[0].IsHide = true;
        return EnemyGenerator::CreateSpawnList(floor.context, Vector2(3, 15), group, false).at(0).spawn;
    };
    EXPECT_TRUE(spawnOf({}).Hide.IsHideTarget);
    EXPECT_FALSE(spawnOf(MGEnemyGroupFlag::Boss).Hide.IsHideTarget);
}

TEST(LaneEnemies, NeedAPlaceToStand) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    // Blocks columns 0 to 6 in rows 7 to 51. The generator then returns false and leaves the list
    // of used groups empty, so the group is not lost to a later one.
    floor.Mark(Flag::Hit, {0, 7, 7, 45});
    EnemyGroups used;
    EXPECT_FALSE(LaneMobEnemyGenerator().Generate(floor.context, {MakeGroup("mob", 3)}, used));
    EXPECT_TRUE(used.empty());
}

TEST(LaneEnemies, SpreadOverTheFloorBeforeTheyShareAPlace) {
    SmallFloor floor(21);  // a slice of 7 rows, and one of 3 with a single line
    floor.AddStraightRoute();
    EnemyGroups groups, used;
    for (int i = 0; i < 12; ++i) groups.push_back(MakeGroup("mob", 1));
    EXPECT_TRUE(LaneMobEnemyGenerator().Generate(floor.context, groups, used));
    EXPECT_EQ(used.size(), 12u);
    // Groups that shared a place would mark fewer than 12.
    EXPECT_EQ(floor.Count(Flag::EnemyGroup), 12) << "one on each block";
}

TEST(LaneEnemies, LiveWithWideSlices) {
    SmallFloor floor(56);
    floor.parameters.Config.Terrain.MapWidth = 30;
    // The floor was created with its usual width, so the terrain has to be made anew after the
    // change, and the route is added only then.
    floor.terrain.Create(floor.parameters.Config.Terrain, 56);
    floor.AddStraightRoute();
    // Forty times the same group, since the vector copies the pointer. All 40 must be listed as
    // used, so repeats are not merged.
    EnemyGroups groups(40, MakeGroup("mob", 1)), used;
    EXPECT_TRUE(LaneMobEnemyGenerator().Generate(floor.context, groups, used));
    EXPECT_EQ(used.size(), 40u);
}

std::shared_ptr<MGGimmickParam> MakeGimmick(data::EnumMapGimmickType type,
                                            data::EnumMapGimmickLayoutType layout) {
    auto gimmick = std::make_shared<MGGimmickParam>();
    gimmick->GimmickID = "gimmick";
    gimmick->Type = type;
    gimmick->LayoutType = layout;
    return gimmick;
}

using GimmickType = data::EnumMapGimmickType;
using Layout = data::EnumMapGimmickLayoutType;

TEST(Gimmicks, AppearBetweenTheForbiddenEnds) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    // Keeps both ends of the route free. The row falls from 45 at the start of the range to 11 at
    // its end, so the route leads towards smaller y.
    const auto range = GimmickAppearPositionSearcher::GetStartAndEndRouteIndex(floor.context, 10, 10);
    EXPECT_EQ(floor.terrain.FixedRoutes()[range.start].y, 45);
    EXPECT_EQ(floor.terrain.FixedRoutes()[range.end].y, 11);

    const auto find = [&](Layout layout, RouteRange among) {
        return GimmickAppearPositionSearcher::GetGimmickAppearPoints(
            *MakeGimmick(GimmickType::Normal, layout), floor.context, among);
    };
    // Repeated, so that a choice that varies from call to call has the chance to go wrong.
    for (int i = 0; i < 20; ++i) {
        const auto onRoute = find(Layout::OnTheRoute, range);
        ASSERT_EQ(onRoute.size(), 1u);
        EXPECT_EQ(onRoute[0].Position, floor.terrain.FixedRoutes()[onRoute[0].RouteIndex]);
        const auto beside = find(Layout::OutOfRoute, range);
        ASSERT_EQ(beside.size(), 1u);
        // The straight route runs in column 3, so any other column lies beside it. Such a point
        // has no place on the route and carries index 0.
        EXPECT_NE(beside[0].Position.x, 3);
        EXPECT_EQ(beside[0].RouteIndex, 0);
    }
    // A range that ends before it starts yields no points and is not an error, while an unknown
    // layout is one.
    EXPECT_TRUE(find(Layout::OnTheRoute, {5, 4}).empty());
    EXPECT_THROW(find(Layout::None, range), ArgumentOutOfRangeException);
}

TEST(Gimmicks, CrossTheFloorInABand) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    // Blocks column 0, which leaves columns 1 to 6. A band of height 2 therefore has 6 * 2 = 12
    // points, listed column by column.
    floor.Mark(Flag::Hit, {0, 0, 1, 56});
    auto spikes = MakeGimmick(GimmickType::Normal, Layout::CrossingTheRoute);
    spikes->GimmickLayoutTypeParams.emplace().GimmickLayoutTypeCrossing.Height = 2;
    const auto find = [&](RouteRange range) {
        return GimmickAppearPositionSearcher::GetGimmickAppearPoints(*spikes, floor.context, range);
    };
    const auto points = find({10, 11});
    ASSERT_EQ(points.size(), 12u);
    EXPECT_EQ(points[0].Position, Vector2Int(1, 10));
    EXPECT_EQ(points[1].Position, Vector2Int(1, 11));
    EXPECT_TRUE(find({10, 10}).empty()) << "the band is higher than the range";
}

TEST(Gimmicks, LetAnEnemyFleeAlongTheRoute) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    auto flight = MakeGimmick(GimmickType::EscapeEnemy, Layout::None);
    auto thief = MakeGroup("thief", 1);
    thief->Spawns[0].ObjectLabel = "runner";
    // The order has a meaning: the first entry is used where the enemy appears, the second where
    // it escapes.
    thief->GimmickEntries = {{"appear", {}}, {"escaped", {}}};
    flight->EnemyGroup = thief;
    flight->Common.emplace().FixedPositionRate = 0.5f;
    flight->Extension.emplace().Area = {{7, 7}};
    floor.parameters.General.GimmickParams = {flight};
    GimmickGenerator::GenerateGimmickNormal(floor.context);

    const auto& gimmicks = floor.installations.EnumerateGimmick();
    ASSERT_EQ(gimmicks.size(), 2u);
    // The fixed rate of 0.5 puts the start halfway along the route, at index 22. The flight then
    // leads 7 rows towards smaller y, as the area says.
    const int startRow = floor.terrain.FixedRoutes()[22].y;
    EXPECT_EQ(gimmicks[0].Position, Vector2(3.5f, static_cast<float>(startRow)));
    EXPECT_EQ(gimmicks[1].Position, Vector2(3.5f, static_cast<float>(startRow - 7)));
    // The shared id ties the two gimmicks together as one flight.
    EXPECT_EQ(gimmicks[0].DynamicId, gimmicks[1].DynamicId);
    EXPECT_EQ(gimmicks[1].PositionEvent->ObjectLabel, "runner");
    // The runner is sent one row past the escape gimmick, so it passes through it and does not
    // stop in front.
    EXPECT_EQ(gimmicks[1].PositionEvent->Position, Vector2(3, static_cast<float>(startRow - 8)));
    // Both ends count: from the start row to 7 rows further on makes 8 cells.
    EXPECT_EQ(floor.Count(Flag::EnemyRoute), 8);
}

TEST(Gimmicks, BeyondTheRouteLieOnItsLastCell) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    auto ring = MakeGimmick(GimmickType::EncloseEnemy, Layout::None);
    auto group = MakeGroup("ring", 3);
    group->GimmickEntries = {{"appear", {}}};
    ring->EnemyGroup = group;
    // A rate above 1 points past the end of the route and is held at the last cell, here row 7.
    ring->Common.emplace().FixedPositionRate = 2;
    floor.parameters.General.GimmickParams = {ring};
    GimmickGenerator::GenerateGimmickNormal(floor.context);
    ASSERT_EQ(floor.installations.EnumerateGimmick().size(), 1u);
    EXPECT_EQ(floor.installations.EnumerateGimmick()[0].Position, Vector2(3.5f, 7));
}

TEST(Gimmicks, ClearAFloorOnceAndOnlyWithoutABoss) {
    auto goal = MakeGimmick(GimmickType::GameClearItem, Layout::None);
    goal->Extension.emplace().FieldObject.emplace().Path = "treasure";
    // The goal is listed twice. Without a boss a single treasure is placed and the end of the
    // floor is set; with a boss neither happens and the end keeps its default value.
    for (const bool hasBoss : {false, true}) {
        SmallFloor floor(56);
        floor.environment.SetFlag(EnvironmentFlag::ValidBoss, hasBoss);
        floor.parameters.General.GimmickParams = {goal, goal};
        GimmickGenerator::GenerateGimmickSpecial(floor.context);
        EXPECT_EQ(floor.installations.EnumerateFieldObject().size(), hasBoss ? 0u : 1u);
        EXPECT_EQ(floor.terrain.EndPosition(), hasBoss ? Vector2() : Vector2(3.5f, 3.5f));
    }
}

}  // namespace
}  // namespace game::battle
