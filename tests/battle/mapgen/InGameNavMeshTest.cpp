/*
 * Measures paths along a floor that a breakable strip cuts in two, for the player, who has to stop
 * at the strip, and for the player's skill, which passes it.
 */
#include "battle/mapgen/InGameNavMesh.h"

#include "tests/platform/navigation/NavMeshFixture.h"

namespace game::battle {
namespace {

using platform::test::Box;
using platform::test::Floor;

class InGameNavMeshTest : public platform::test::NavMeshFixture {};

TEST_F(InGameNavMeshTest, APathIsMeasuredOverWhatItsOwnerMayCross) {
    using platform::test::Modifier;
    Build({Floor(40, 10), Modifier({0, 0, 0}, {4, 2, 12}, NavMeshAreaName::BREAKABLE)});
    const auto& player = InGameNavMeshHelper::Player();
    const Vector3 from{-15, 0, 0}, to{15, 0, 0};
    EXPECT_EQ(player.RootScan(from, to, false), std::nullopt);
    // The strip is 4 wide around x 0, so the partial way ends at -2 and is 13 long from -15. The
    // skill gets the whole 30.
    EXPECT_NEAR(player.RootScan(from, to, true).value_or(0), 13, 1);
    EXPECT_NEAR(InGameNavMeshHelper::PlayerSkill().RootScan(from, to, false).value_or(0), 30, 0.1f);
    EXPECT_NEAR(player.CalcPathPartialPosition(from, to).value_or(to).x, -2, 0.6f);
    EXPECT_NEAR(player.CalcPathPartialPositionStrictly(from, to, NavMeshAreaMaskName::BREAKABLE)->x, -2,
                0.6f);
    EXPECT_EQ(player.CalcArrivalSamplePosition({0, 0, 11}), std::nullopt) << "6 away";
}

}  // namespace
}  // namespace game::battle
