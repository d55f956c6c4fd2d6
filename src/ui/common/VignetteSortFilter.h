#pragma once

#include <map>
#include <memory>

#include "data/view/UIPlacementIconModel.h"
#include "net/storage/LocalDataSaveAndLoader.h"

// How lists of characters and ornaments are sorted and filtered. Each window has a setting of its own, which
// all its lists share.
namespace game::ui {

using PlacementIcons = std::vector<std::shared_ptr<data::UIPlacementIconModel>>;

ENUM(SortType, None, Rarity, Rank, Level, Exp, HP, Attack, Defense, Speed, Wisdom, Luck, CreatedAt, Bonus,
     _Max);
ENUM(FilterType, ShortAttackRange, MiddleAttackRange, LongAttackRange, TrainingOnly, Element = 100);
ENUM(SortFilterWindowType, FormationCharacter, FormationVignette, TrainingCharacter, TrainingVignette,
     RankUpCharacter, RankUpVignette, SaleCharacter, SaleVignette, GachaSelectPickup);

struct VignetteSortFilterSetting {
    SortType PrimarySortCondition = SortType::None;
    SortType SecondarySortCondition = SortType::None;
    bool IsPrimarySortAscending = true;
    bool IsSecondarySortAscending = true;
    std::map<int, bool> Filters = AllOff();  // by the type, and an element's by Element + its number
    FIELDS(VignetteSortFilterSetting, PrimarySortCondition, SecondarySortCondition, IsPrimarySortAscending,
           IsSecondarySortAscending, Filters)

private:
    static std::map<int, bool> AllOff();
};

// The record on this device. A window that it lacks has the usual setting.
struct VignetteSortFilterSettingSaveLoad {
    std::map<SortFilterWindowType, VignetteSortFilterSetting> CurrentVignetteSortFilterSettings;
    FIELDS(VignetteSortFilterSettingSaveLoad, CurrentVignetteSortFilterSettings)
};
using VignetteSortFilterStorage = net::LocalDataSaveAndLoader<VignetteSortFilterSettingSaveLoad>;

// The settings in use. A dialog works on the current one, and compares it with a copy to see whether there is
// something to store.
class VignetteSortFilterSettingGlobal {
public:
    static SortFilterWindowType WindowType();  // whose lists are on the screen
    static void SetWindowType(SortFilterWindowType windowType);
    static VignetteSortFilterSetting& GetVignetteSortFilterSetting();  // of that window

    static void Load(VignetteSortFilterSettingSaveLoad record);
    static const VignetteSortFilterSettingSaveLoad& Record();  // to be stored
};

struct IRankUpableChecker {
    virtual ~IRankUpableChecker() = default;
    virtual bool IsRankUpable(const data::UIPlacementIconModel& icon) const = 0;
};

struct SortUtility {
    static bool IsEnableSort();
    static bool IsSorting(SortType primary, SortType secondary) {
        return primary != SortType::None || secondary != SortType::None;
    }
    // Those whose rank can rise come first among equals, then the order of the picture book counts.
    static PlacementIcons PlacementIconSort(const PlacementIcons& icons,
                                            const IRankUpableChecker* rankUpableChecker = nullptr);
};

struct FilterUtility {
    static bool GetFilter(FilterType type, EnumElementType element = {});
    static void SetFilter(bool enable, FilterType type, EnumElementType element = {});
    static bool IsFiltering(const std::map<int, bool>& filters);
    // What passes any of the filters, in their order; fixed icons always stay.
    static void PlacementIconCharacterFilter(PlacementIcons& icons);
    static void PlacementIconOrnamentFilter(PlacementIcons& icons);  // knows only TrainingOnly
};

}  // namespace game::ui
