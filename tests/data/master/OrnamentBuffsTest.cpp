/*
 * Checks how an ornament copy's rank and talent change the values of its buffs. The constructor
 * sets up the base rows; GetOrCreateBuffWithTalent adds the changed rows to the buff table and
 * finds them again later, while GetBuffWithTalent computes the same values without touching the
 * table.
 */
#include "data/master/OrnamentBuffs.h"

#include <gtest/gtest.h>

#include "data/master/MasterDataManager.h"
#include "data/records/UserCharacter.h"
#include "data/rows/OrnamentRows.h"

namespace game::data {
namespace {

class OrnamentBuffsTest : public testing::Test {
protected:
    OrnamentBuffsTest() {
        Master<TalentRankBonusMasterData>().SetAll(
            {{.Id = "1", .Rank = 1, .Rate = 0.35f}, {.Id = "2", .Rank = 2, .Rate = 1}});
        // Three levels give each list below three values, spread evenly from minimum to maximum:
        // 10, 15, 20.
        Master<MaxLevelMasterData>().SetAll(
            {{.Type = EnumVignetteItemType::Ornament, .Id = "1", .Rank = 1, .Level = 3}});
        Master<BuffMasterData>().SetAll({{.BuffId = "hp",
                                          .EffectType = "Status_MaxHP",
                                          .MinOrnamentEffectValue = 10,
                                          .MaxOrnamentEffectValue = 20},
                                         {.BuffId = "regeneration", .EffectType = "Regeneration"}});
        Master<OrnamentMasterData>().SetAll(
            {{.OrnamentId = "lamp", .BuffIds = {"hp", "regeneration"}, .EnhancedBuffIdsRank2 = {"hp"}}});
    }
    ~OrnamentBuffsTest() override { MasterDataManager::Destroy(); }

    static IUserRawOrnamentBuff Copy(int rank, int talent) {
        return IUserRawOrnamentBuff(
            UserFriendOrnament{.OrnamentId = "lamp", .Rank = rank, .Talent = Talent{.Hp = talent}});
    }
};

TEST_F(OrnamentBuffsTest, CopiesOfOtherRankOrTalentHaveRowsOfTheirOwn) {
    auto& table = Master<BuffMasterData>();
    // Copies only the list; its elements still point at rows in the table.
    const auto first = *OrnamentBuffsExtension::GetOrCreateBuffWithTalent(Copy(1, 10));
    ASSERT_EQ(first.size(), 2u);
    // Talent 10 at rate 0.35 is 3.5, of which 3 counts, added to each of 10, 15 and 20.
    EXPECT_EQ(first[0]->EffectValues, (std::vector<double>{13, 18, 23}));
    EXPECT_EQ(first[0]->OriginalBuffId(), "hp");
    // Talent doesn't touch this effect, so the base row itself is used, not a copy.
    EXPECT_EQ(first[1], table.Get("regeneration"));
    EXPECT_EQ(table.Get(first[0]->BuffId), first[0]);

    // The same rank and talent give the same row pointers, not new rows.
    EXPECT_EQ(OrnamentBuffsExtension::GetOrCreateBuffWithTalent(Copy(1, 10)), first);
    EXPECT_EQ(OrnamentBuffsExtension::GetOrCreateBuffWithTalent(Copy(1, 0))->front()->EffectValues,
              (std::vector<double>{10, 15, 20}));
    // Rank 2 has rate 1, so the whole 10 is added.
    EXPECT_EQ(OrnamentBuffsExtension::GetOrCreateBuffWithTalent(Copy(2, 10))->front()->EffectValues,
              (std::vector<double>{20, 25, 30}));
    // Rows made since then have neither moved nor changed the first one.
    EXPECT_EQ(first[0]->EffectValues[0], 13);
    // Two base rows plus three made from "hp": rank 1 with talent 10 and 0, and rank 2 with talent
    // 10.
    EXPECT_EQ(table.GetAll().size(), 5u);
    // No bonus row exists for rank 3, and the result is empty.
    EXPECT_FALSE(OrnamentBuffsExtension::GetBuffIdsWithTalent(Copy(3, 10)));
}

TEST_F(OrnamentBuffsTest, ALookLeavesTheTableAlone) {
    const auto buffs = OrnamentBuffsExtension::GetBuffWithTalent(Copy(1, 10));
    EXPECT_EQ(buffs.size(), 2u);
    // The top value is 20 + 3, as in the created row.
    EXPECT_EQ(buffs[0].EffectValues.back(), 23);
    EXPECT_EQ(Master<BuffMasterData>().GetAll().size(), 2u);
}

}  // namespace
}  // namespace game::data
