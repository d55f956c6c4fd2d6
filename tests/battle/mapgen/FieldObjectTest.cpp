/*
 * Checks the steps that put things on a floor, each on a small hand-made floor or on bare
 * functions: coins, clusters, breakables, locator decorations, quarter turns and the lottery that
 * hides objects. The generators read their counts and candidates from the floor's parameters
 * through its context and leave their results in its installations or grid flags, which the tests
 * then read. Cluster tests pass their own Add function instead, and so decide themselves which
 * sizes fit.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/mapgen/FieldObjectCluster.h"
#include "battle/mapgen/FieldObjectGenerator.h"
#include "tests/battle/mapgen/SmallFloor.h"

namespace game::battle {
namespace {

using Flag = TerrainGridFlag;
using test::SmallFloor;

// The list holds a single object, so a weighted draw from it has just one possible outcome.
FieldObjectList MakeList(mapgen::FieldObjectType type) {
    FieldObject object;
    object.Type = type;
    object.OccurrenceWeight = 1;
    return FieldObjectList(type, {std::make_shared<const FieldObject>(object)});
}

TEST(Coins, BecomeItemsWhereThereIsNoRoom) {
    SmallFloor floor(21);
    auto& general = floor.parameters.General;
    floor.Mark(Flag::Hit, {0, 0, 7, 21});
    // Opens the cells (0, 10) to (3, 10) again, which leaves four free cells in a blocked area of
    // 147.
    for (int x = 0; x < 4; ++x) floor.terrain.TryRemoveGridFlag(Flag::Hit, {x, 10}, {1, 1}, 0);
    // Free cells are rare here, so a small number of tries could miss them by chance.
    floor.parameters.Config.FieldObject.TryAddCount = 1000;
    general.CoinCount = 9;
    // Nine single coins would need nine cells, but three bags of 3 make the same sum on three of
    // the four free ones.
    general.ItemParams = {{"coin", "", 1, true}, {"bag", "bag", 3, false}};
    const auto coins = MakeList(mapgen::FieldObjectType::Coin);
    CoinGenerator::GenerateCoin(floor.context, &coins);
    EXPECT_EQ(floor.installations.GetCoinAcquisitionCount(), 9);
    EXPECT_EQ(floor.Count(Flag::Coin), 3) << "three bags; a coin would be one too many";
}

TEST(Coins, AreMadeUpForExactly) {
    // The numbers fit an item that takes the place of a coin and so adds its amount less one. With
    // an amount of 3 each swap adds 2: a lack of 4 takes two swaps and leaves nothing over, while
    // a lack of 5 takes three, which add 6, one too many. Nothing is swapped when nothing is
    // lacking.
    const struct {
        int lack, amount, multiple, fraction;
    } cases[] = {{5, 3, 3, 1}, {4, 3, 2, 0}, {0, 3, 0, 0}, {-1, 3, 0, 0}};
    for (const auto& each : cases) {
        const auto count = CoinGenerator::CalcItemMultipleCount(each.lack, each.amount);
        EXPECT_EQ(count.multiple, each.multiple) << each.lack;
        EXPECT_EQ(count.fraction, each.fraction) << each.lack;
    }
    // With an amount of 1 a swap adds 1 - 1 = 0, so dividing the lack by that gain has no result.
    // The answer must still be one item and no surplus.
    EXPECT_EQ(CoinGenerator::CalcItemMultipleCount(4, 1).multiple, 1);
    EXPECT_LE(CoinGenerator::CalcItemMultipleCount(4, 1).fraction, 0);
}

TEST(Clusters, AreNeverWiderThanTheFloor) {
    SmallFloor floor(56);
    // A run of 100 can't fit across the floor, so it has to be cut into pieces of at most 7 cells.
    // The 40 cells then need six pieces or more, and none may be lost in the cutting.
    FieldObjectCluster line{.AddCount = 40, .ConsecutiveCount = 100};
    std::vector<Vector2Int> sizes;
    line.Add = [&](Vector2Int, Vector2Int size) {
        sizes.push_back(size);
        return true;
    };
    line.Place(floor.context);
    int cells = 0;
    for (const auto size : sizes) {
        EXPECT_LE(size.x, 7);
        cells += size.x * size.y;
    }
    EXPECT_EQ(cells, 40);
}

TEST(Clusters, WithoutRoomShrinkOrCountAsPlaced) {
    for (const bool isResolving : {true, false}) {
        SmallFloor floor(56);
        int placed = 0;
        // The first number of MaxCluster limits y and the second limits x, so {3, 2} lets Add see
        // at most 2 cells across and 3 along.
        FieldObjectCluster cluster{.AddCount = 12, .ClusterMaxCount = 6, .MaxCluster = {3, 2}};
        cluster.ResolveCluster = isResolving;
        cluster.Add = [&](Vector2Int, Vector2Int size) {
            EXPECT_LE(size.x, 2);
            EXPECT_LE(size.y, 3);
            // Refuses clusters of three cells or more. When resolving, Place goes on with smaller
            // ones until all 12 cells are down; otherwise a refused cluster uses up its share of
            // the count and the sum falls short.
            if (size.x * size.y > 2) return false;
            placed += size.x * size.y;
            return true;
        };
        cluster.Place(floor.context);
        if (isResolving)
            EXPECT_EQ(placed, 12);
        else
            EXPECT_LT(placed, 12);
    }
}

TEST(Breakables, ArePlacedOnceEach) {
    SmallFloor floor(56);
    floor.AddStraightRoute();
    auto& general = floor.parameters.General;
    for (int i = 0; i < 6; ++i) {
        FieldObject object;
        object.Type = mapgen::FieldObjectType::Breakable;
        object.UID = std::to_string(i);
        general.FieldObjects.push_back(std::make_shared<const FieldObject>(object));
    }
    // Far more than the six objects on offer, so the generator has to stop when they run out
    // instead of using one twice.
    general.BreakableCount = 50;
    BreakableGenerator::GenerateBreakable(floor.context);
    std::set<std::string> ids;
    for (const auto& object : floor.installations.EnumerateFieldObject()) {
        EXPECT_TRUE(ids.insert(object.FieldObject->UID).second);
        // The index names one of the object's own cells, from 0 to CellCount() - 1.
        EXPECT_GE(object.DropItemIndex, 0);
        EXPECT_LT(object.DropItemIndex, object.CellCount());
    }
    EXPECT_EQ(ids.size(), 6u);
}

TEST(FieldObjects, TurnByQuarters) {
    // Angles are cut towards zero to a multiple of 90, not rounded: 269 becomes 180 and -100
    // becomes -90. Whole turns drop out, as in 540 = 360 + 180, and an angle that isn't finite
    // counts as no turn.
    const struct {
        float angle, yaw;
    } cases[] = {{180, 180}, {269, 180},  {540, 180},
                 {80, 0},    {-100, -90}, {std::numeric_limits<float>::infinity(), 0}};
    // A quaternion and its negative describe the same rotation, hence the absolute value of the
    // dot product, which is close to 1 for equal turns.
    for (const auto& each : cases)
        EXPECT_GT(std::abs(Quaternion::Dot(GetRotationLimit4(each.angle), Quaternion::Euler(0, each.yaw, 0))),
                  0.9999f)
            << each.angle;
}

TEST(LocatorDecorations, DressEveryLocatorOfTheCornersOnce) {
    SmallFloor floor(56);
    auto& parameters = floor.parameters;
    parameters.Config.Locator = {.OutCount = 0, .OutCornerCount_Start = 2, .OutCornerCount_End = 3};
    parameters.General.LocatorDecorationMapLengthRate = {1, 1};
    const auto lanterns = MakeList(mapgen::FieldObjectType::LocatorDecoration);
    LocalDecorationGenerator::GenerateLocatorDecoration(floor.context, &lanterns);
    std::vector<std::tuple<LocatorDecorationType, int, int>> dressed;
    for (const auto& each : floor.installations.EnumerateLocatorDecoration())
        dressed.emplace_back(each.Type, each.Id, each.LocatorIndex);
    using Type = LocatorDecorationType;
    // Two start corners and three end corners give five entries. The index begins at 0 again for
    // each type, while the id stays the same within a type.
    EXPECT_THAT(dressed, testing::ElementsAre(
                             std::tuple(Type::OutCorner_Start, 0, 0), std::tuple(Type::OutCorner_Start, 0, 1),
                             std::tuple(Type::OutCorner_End, 1, 0), std::tuple(Type::OutCorner_End, 1, 1),
                             std::tuple(Type::OutCorner_End, 1, 2)));
}

TEST(HideLottery, HidesWhatIsRareOrMustHide) {
    auto master = std::make_shared<test::SampleMaster>();
    const HideConditionFactory factory(master);
    const auto check = [](const HideCondition& condition, bool isCandidate, bool isForced) {
        EXPECT_EQ(condition.IsHideCandidate, isCandidate);
        EXPECT_EQ(condition.IsForceHideTarget, isForced);
    };
    // The first flag can force an enemy to hide. The second takes away its candidacy but leaves
    // the force in place, as the golem with both flags shows. An id that the master doesn't know
    // gives neither, even with the first flag set.
    check(factory.CreateEnemy("slime", false, false), false, false);
    check(factory.CreateEnemy("slime", true, false), true, true);
    check(factory.CreateEnemy("golem", false, false), true, false);
    check(factory.CreateEnemy("golem", true, true), false, true);
    check(factory.CreateEnemy("unknown", true, false), false, false);

    Environment environment;
    const auto stream = environment.AutoReleaseRandomType(RandomType::Enemy);
    const data::HideParameter none;
    const HideLotInfo lot(&none, 100, factory);
    // With default parameters it takes both flags to hide something: being a candidate isn't
    // enough, and neither is force without candidacy. The hide value is then the 100 given to the
    // lottery.
    EXPECT_FALSE(lot.LotHideValueObject({true, false}, environment).IsHideTarget);
    EXPECT_TRUE(lot.LotHideValueObject({true, true}, environment).IsHideTarget);
    EXPECT_EQ(lot.LotHideValueObject({true, true}, environment).HideValue, 100);
    EXPECT_FALSE(lot.LotHideValueObject({false, true}, environment).IsHideTarget);
}

}  // namespace
}  // namespace game::battle
