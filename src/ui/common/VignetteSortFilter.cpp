/*
 * Keeps one sort and filter setting per window in a single shared state, and applies the current
 * window's setting to lists of icons. The window type has to be set before sorting, filtering or
 * changing a filter, as these look up the setting through it. Sorting returns a new list, whereas
 * the filters change the one they are given.
 */
#include "ui/common/VignetteSortFilter.h"

#include <algorithm>
#include <array>
#include <unordered_set>

#include "platform/collection/Sort.h"
#include "platform/record/Records.h"

namespace game::ui {

RECORDS(VignetteSortFilterSetting, VignetteSortFilterSettingSaveLoad)

namespace {

using Icon = data::UIPlacementIconModel;

struct SortFilterState {
    SortFilterWindowType windowType = SortFilterWindowType::FormationCharacter;
    VignetteSortFilterSettingSaveLoad record;
};
SortFilterState& State() {
    static SortFilterState s_state;
    return s_state;
}

// Plain types use their own number and elements start at 100, so element 3 has key 103. A plain
// type needs element 0: ShortAttackRange with element 1 would give 1, the key of
// MiddleAttackRange.
int FilterKey(FilterType type, EnumElementType element) {
    return static_cast<int>(type) + static_cast<int>(element);
}

int64_t SortKey(const Icon& icon, SortType type) {
    switch (type) {
        case SortType::Rarity:
            return icon.Rarity;
        case SortType::Rank:
            return icon.Rank;
        case SortType::Level:
            return icon.Level;
        case SortType::Exp:
            return icon.Exp;
        case SortType::HP:
            return icon.HP();
        case SortType::Attack:
            return icon.Attack();
        case SortType::Defense:
            return icon.Defense();
        case SortType::Speed:
            return icon.Speed();
        case SortType::Wisdom:
            return icon.Wisdom();
        case SortType::Luck:
            return icon.Luck();
        case SortType::CreatedAt:
            return icon.CreatedAt.Clock().Ticks();
        case SortType::Bonus:
            // The fraction is cut after three decimals, so 0.125 becomes 125 and smaller
            // differences count as equal.
            return static_cast<int>(icon.EventBonusRate * 1000);
        default:
            // None gives all icons the same key, which leaves the order to the keys after it.
            return 0;
    }
}

bool IsMaterial(const Icon& icon) { return icon.MaterialType != data::EnumTrainingType::Normal; }

// Each icon once, at its first place.
PlacementIcons WithoutRepeats(const PlacementIcons& icons) {
    PlacementIcons once;
    std::unordered_set<std::string> seen;
    for (const auto& icon : icons) {
        if (seen.insert(icon->UniqueId).second) once.push_back(icon);
    }
    return once;
}

}  // namespace

// The keys are present from the start, so switching a filter on and off again leaves a map equal
// to the untouched one. Without them, the stored false would make the two differ.
std::map<int, bool> VignetteSortFilterSetting::AllOff() {
    std::map<int, bool> filters;
    for (int type = 0; type <= static_cast<int>(FilterType::TrainingOnly); ++type) filters[type] = false;
    for (int element = 0; element <= static_cast<int>(EnumElementType::Max); ++element)
        filters[FilterKey(FilterType::Element, static_cast<EnumElementType>(element))] = false;
    return filters;
}

SortFilterWindowType VignetteSortFilterSettingGlobal::WindowType() { return State().windowType; }
void VignetteSortFilterSettingGlobal::SetWindowType(SortFilterWindowType windowType) {
    State().windowType = windowType;
}
VignetteSortFilterSetting& VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting() {
    // A window without a setting gets the default one here, inside the record. The reference
    // points into that record, so it must not be kept across a Load, which replaces the contents.
    return State().record.CurrentVignetteSortFilterSettings[State().windowType];
}
void VignetteSortFilterSettingGlobal::Load(VignetteSortFilterSettingSaveLoad record) {
    State().record = std::move(record);
}
const VignetteSortFilterSettingSaveLoad& VignetteSortFilterSettingGlobal::Record() { return State().record; }

bool SortUtility::IsEnableSort() {
    const auto& setting = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    return IsSorting(setting.PrimarySortCondition, setting.SecondarySortCondition);
}

PlacementIcons SortUtility::PlacementIconSort(const PlacementIcons& icons,
                                              const IRankUpableChecker* rankUpableChecker) {
    if (!IsEnableSort()) return icons;
    const auto& setting = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    const auto [primary, secondary] = std::pair(setting.PrimarySortCondition, setting.SecondarySortCondition);
    // Descending order negates the keys, so one ascending comparison serves both ways: levels 10
    // and 30 become -10 and -30, and 30 comes first.
    const int way = setting.IsPrimarySortAscending ? 1 : -1;
    const int secondWay = setting.IsSecondarySortAscending ? 1 : -1;
    const int lastWay = secondary != SortType::None ? secondWay : way;

    struct Entry {
        std::array<int64_t, 4> keys;
        std::shared_ptr<Icon> icon;
    };
    std::vector<Entry> entries;
    for (const auto& icon : icons) {
        const bool isRankUpable = rankUpableChecker && rankUpableChecker->IsRankUpable(*icon);
        // Keys are compared from left to right. The rank key has no direction, so icons that can
        // rise lead their equals in either order. The library number follows the secondary
        // direction, or the primary one if there is no secondary.
        entries.push_back({{SortKey(*icon, primary) * way, SortKey(*icon, secondary) * secondWay,
                            isRankUpable ? 0 : 1, int64_t{icon->LibraryNo} * lastWay},
                           icon});
    }
    StableSort(entries, [](const Entry& a, const Entry& b) { return a.keys < b.keys; });
    PlacementIcons sorted;
    for (auto& entry : entries) sorted.push_back(std::move(entry.icon));
    return sorted;
}

bool FilterUtility::GetFilter(FilterType type, EnumElementType element) {
    const auto& filters = VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting().Filters;
    const auto found = filters.find(FilterKey(type, element));
    return found != filters.end() && found->second;
}
void FilterUtility::SetFilter(bool enable, FilterType type, EnumElementType element) {
    VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting().Filters[FilterKey(type, element)] =
        enable;
}
bool FilterUtility::IsFiltering(const std::map<int, bool>& filters) {
    return std::ranges::any_of(filters, [](const auto& filter) { return filter.second; });
}

void FilterUtility::PlacementIconCharacterFilter(PlacementIcons& icons) {
    PlacementIcons passed;
    bool isAnyOn = false;
    // Each filter that is on appends its own matches, so the result is grouped by filter. With
    // range 0 and element 2 on, A (range 1, element 2) and B (range 0, element 2) are collected as
    // B, A, B and end as B, A.
    const auto add = [&](bool isOn, auto&& passes) {
        isAnyOn |= isOn;
        if (isOn) std::ranges::copy_if(icons, std::back_inserter(passed), passes);
    };
    // The first three filter types double as attack distances, so their numbers have to stay equal
    // to what AttackDistanceType returns.
    for (int range = 0; range < 3; ++range) {
        add(GetFilter(static_cast<FilterType>(range)),
            [range](const auto& icon) { return icon->AttackDistanceType() == range; });
    }
    add(GetFilter(FilterType::TrainingOnly), [](const auto& icon) { return IsMaterial(*icon); });
    for (int number = 1; number < static_cast<int>(EnumElementType::Max); ++number) {
        const auto element = static_cast<EnumElementType>(number);
        add(GetFilter(FilterType::Element, element),
            [element](const auto& icon) { return icon->Element == element; });
    }
    // With no filter on, the list stays as it is. With one on that nothing passes, only the fixed
    // icons remain.
    if (!isAnyOn) return;
    std::ranges::copy_if(icons, std::back_inserter(passed), [](const auto& icon) { return icon->IsFix; });
    icons = WithoutRepeats(passed);
}

void FilterUtility::PlacementIconOrnamentFilter(PlacementIcons& icons) {
    if (!GetFilter(FilterType::TrainingOnly)) return;
    // The order is kept, and unlike in the character filter, a fixed icon that is no material goes
    // too.
    std::erase_if(icons, [](const auto& icon) { return !IsMaterial(*icon); });
    icons = WithoutRepeats(icons);
}

}  // namespace game::ui
