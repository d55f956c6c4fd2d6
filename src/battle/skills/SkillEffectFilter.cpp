/*
 * Tests the target of a skill effect against the filters set for that effect. Filtering answers
 * yes or no by checking tribe, escape or buffs, and FilteringCount turns matching buffs into a
 * number. Both use CategoryOf to tell whether a filter is about buffs and FilteringBuff to count
 * them. Nothing is kept between calls.
 */
#include "battle/skills/SkillEffectFilter.h"

#include <algorithm>

#include "data/rows/SkillBehaviorRows.h"
#include "framework/collections/WorkList.h"
#include "world/buffs/BuffContainer.h"
#include "world/buffs/IBuffModule.h"

namespace game::battle {

namespace {

using data::SkillEffectFilterType;
using Filter = data::SkillObjectActionEffectFilter;
using Category = world::EnumBuffEffectCategory;

// An empty result means that the filter isn't about buffs, which the callers treat as no match.
std::optional<Category> CategoryOf(SkillEffectFilterType type) {
    switch (type) {
        case SkillEffectFilterType::Buff:
            return Category::Buff;
        case SkillEffectFilterType::Debuff:
            return Category::Debuff;
        case SkillEffectFilterType::BadStatus:
            return Category::BadStatus;
        case SkillEffectFilterType::GoodStatus:
            return Category::GoodStatus;
        default:
            return std::nullopt;
    }
}

// A target without a buff module counts as having no buffs.
int FilteringBuff(const Filter& filter, const Ptr<world::IBuffModule>& module, Category category) {
    if (!module) return 0;
    const WorkList<Ptr<world::BuffContainer_Base>> buffs;
    module->GetContainersFromBuffEffectCategory(*buffs, category);
    const auto& types = filter.BuffEffectTypes;
    return static_cast<int>(std::ranges::count_if(buffs, [&](const auto& buff) {
        // Containers flagged KeepDead are still in the list but must not count.
        if (buff->IsFlag(world::BuffFlag::KeepDead)) return false;
        // Without listed types the category alone decides, so even a buff without an effect
        // counts. With types, such a buff can't match.
        return types.empty() || std::ranges::any_of(types, [&](const auto& type) {
                   return buff->Effect() && buff->Effect()->EffectType() == world::BuffEffectType(type);
               });
    }));
}

bool FilteringInternal(const Filter& filter, const ISkillFilteringTarget& target) {
    switch (filter.Type) {
        case SkillEffectFilterType::None:
            return true;
        case SkillEffectFilterType::Tribe:
            return filter.TribeId == target.TribeId();
        case SkillEffectFilterType::Escape:
            return target.IsEscape();
        default:
            const auto category = CategoryOf(filter.Type);
            return category && FilteringBuff(filter, target.BuffModule(), *category) > 0;
    }
}

}  // namespace

bool SkillEffectFilter::Filtering(Filters filters, const ISkillFilteringTarget& target) {
    // IsNot turns a result round: no matching debuff gives false, which passes if IsNot is set. An
    // empty list lets every target pass.
    return std::ranges::all_of(
        filters, [&](const auto& filter) { return FilteringInternal(filter, target) != filter.IsNot; });
}

int SkillEffectFilter::FilteringCount(Filters filters, const ISkillFilteringTarget& target) {
    int most = 0;
    for (const auto& filter : filters) {
        const auto category = CategoryOf(filter.Type);
        const int count = category ? FilteringBuff(filter, target.BuffModule(), *category) : 0;
        // Counts of 2, 5 and 3 give 5, while 2, 0 and 5 give 0 without looking at the third
        // filter.
        if (count < 1) return 0;
        most = std::max(most, count);
    }
    return most;
}

}  // namespace game::battle
