/*
 * Checks which targets a list of skill filters lets through and how many buffs it counts on them.
 * A test sets up the fake target, builds filters with Of, and asks Passes for the verdict of one
 * filter or Count for the number a list gives. Buffs come from the module of BuffFixture, which
 * the target hands out only after a test has put it there.
 */
#include "battle/skills/SkillEffectFilter.h"
#include "data/rows/SkillBehaviorRows.h"
#include "tests/world/buffs/BuffFixture.h"

namespace game::battle {

using FilterType = data::SkillEffectFilterType;
using EffectFilter = data::SkillObjectActionEffectFilter;

class SkillEffectFilterTest : public world::BuffFixture {
protected:
    struct Target final : ISkillFilteringTarget {
        Ptr<world::IBuffModule> buffs;
        bool isEscape = false;
        Ptr<world::IBuffModule> BuffModule() const override { return buffs; }
        int TribeId() const override { return 7; }
        bool IsEscape() const override { return isEscape; }
    };
    // Effect names narrow a buff filter to buffs with one of them; with none given the whole
    // category counts.
    static EffectFilter Of(FilterType type, bool isNot = false, std::vector<std::string> effects = {}) {
        EffectFilter filter;
        filter.Type = type;
        filter.IsNot = isNot;
        filter.BuffEffectTypes = std::move(effects);
        return filter;
    }
    bool Passes(const EffectFilter& filter) const {
        return SkillEffectFilter::Filtering({&filter, 1}, target);
    }
    int Count(const std::vector<EffectFilter>& filters) const {
        return SkillEffectFilter::FilteringCount(filters, target);
    }

    Target target;
};

TEST_F(SkillEffectFilterTest, AnEffectReachesThoseWhoPassAllFilters) {
    auto tribe = Of(FilterType::Tribe);
    EXPECT_FALSE(Passes(tribe)) << "no tribe matches none";
    tribe.TribeId = 7;
    EXPECT_TRUE(Passes(tribe));
    EXPECT_FALSE(Passes(Of(FilterType::Escape)));
    EXPECT_TRUE(Passes(Of(FilterType::Escape, true)));
    target.isEscape = true;
    EXPECT_TRUE(Passes(Of(FilterType::Escape)));
    EXPECT_FALSE(Passes(Of(FilterType::Buff))) << "no buffs at all";
    EXPECT_TRUE(SkillEffectFilter::Filtering({}, target));
    // The tribe filter passes here, so it is the negated None that turns the list down: one
    // failure is enough.
    const EffectFilter both[]{tribe, Of(FilterType::None, true)};
    EXPECT_FALSE(SkillEffectFilter::Filtering(both, target));
}

TEST_F(SkillEffectFilterTest, BuffsCountByCategoryAndEffect) {
    target.buffs = module;
    SetRows(
        {{.BuffId = "poison", .EffectType = "Condition_Poison", .EffectValues = {1}, .EffectTimes = {9}},
         {.BuffId = "burn",
          .EffectType = "Condition_Burn",
          .EffectValues = {1},
          .EffectTimes = {9},
          .OverwriteGroup = "own"},
         {.BuffId = "armor", .EffectType = "Condition_Invincible", .EffectValues = {1}, .EffectTimes = {9}}});
    for (const auto* id : {"poison", "burn", "armor"}) ASSERT_TRUE(Add(id)) << id;
    EXPECT_EQ(Count({Of(FilterType::BadStatus)}), 2);
    EXPECT_EQ(Count({Of(FilterType::BadStatus, false, {"Condition_Burn", "Condition_Sleep"})}), 1);
    // Added up, armor, poison and burn would give 3, so the counts of the two filters are not
    // summed.
    EXPECT_EQ(Count({Of(FilterType::GoodStatus), Of(FilterType::BadStatus)}), 2);
    EXPECT_EQ(Count({Of(FilterType::BadStatus), Of(FilterType::None)}), 0);
    // Debuff is not another name for BadStatus: the same poison and burn give 0.
    EXPECT_EQ(Count({Of(FilterType::BadStatus), Of(FilterType::Debuff)}), 0);
    EXPECT_TRUE(Passes(Of(FilterType::BadStatus)));

    // A buff with KeepDead is left out of BadStatus, so one of the two remains.
    module->GetBuffContainerFirst(world::BuffId("burn"))->SetFlags(world::BuffFlag::KeepDead, true);
    EXPECT_EQ(Count({Of(FilterType::BadStatus)}), 1);
}

}  // namespace game::battle
