/*
 * Builds the habitat shown for a character or an ornament from three parts: the area's name, its
 * icon and a text on how to find it there. Items of one particular picture book get a fixed name
 * and icon before any area is looked up; for the rest HomeOf picks the area. HabitOf joins the
 * parts and replaces an empty name or icon with the usual one its caller passes.
 */
#include "usecases/common/VignetteHabitGetter.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/localization/Localization.h"
#include "usecases/common/VignetteItemDiscoveredAreaGetter.h"

namespace game::usecases {
namespace {

// A text id that still has to be localized, while the icon below is used as it is. Both also serve
// as the usual values for characters.
constexpr const char* c_nowhereText = "name_Habitat_0000";
constexpr const char* c_nowhereIcon = "UI_AreaIconS_00_00";

}  // namespace

// Being listed in this one picture book decides; the item's areas play no part.
bool VignetteHabitGetter::IsFromNowhere(const std::string& itemId) const {
    return std::ranges::any_of(_mstPictureBookContents->GetFilteredByPictureBookIds({"PB_000_000_01"}),
                               [&](const auto* content) { return content->VignetteItemId == itemId; });
}

const data::AreaList* VignetteHabitGetter::HomeOf(const std::string& itemId,
                                                  const std::string& areaId) const {
    // Without a given area the item's youngest one counts, otherwise its entry for that area.
    const auto* place = areaId.empty()
                            ? _mstVignetteItemDiscoveryDataList->GetYoungestAreaData(itemId)
                            : _mstVignetteItemDiscoveryDataList->GetFilteredByAreaId(itemId, areaId);
    if (place) return _mstAreaList->GetByAreaId(place->AreaId);
    // A given area holds even when the item has no entry there, so the override table is asked
    // only when no area was given.
    if (!areaId.empty()) return _mstAreaList->GetByAreaId(areaId);
    const auto* fixed = _mstOverrideVignetteItemDiscoveryData->GetYoungestAreaData(itemId);
    return fixed ? _mstAreaList->GetByAreaId(fixed->AreaId) : nullptr;
}

std::string VignetteHabitGetter::GetHabitText(const std::string& itemId, const std::string& areaId) const {
    // Comes before HomeOf, so a given area changes nothing for these items. GetHabitIcon asks in
    // the same order, which keeps name and icon a pair.
    if (IsFromNowhere(itemId)) return Localization::Get(c_nowhereText);
    const auto* home = HomeOf(itemId, areaId);
    return home ? Localization::Get(home->AreaNameTextId) : std::string();
}

std::string VignetteHabitGetter::GetHabitIcon(const std::string& itemId, const std::string& areaId) const {
    if (IsFromNowhere(itemId)) return c_nowhereIcon;
    const auto* home = HomeOf(itemId, areaId);
    return home ? home->IconId : std::string();
}

// Needs no item and no injected table, so it can be static.
data::HabitResult VignetteHabitGetter::UnknownHabit() {
    return {.HabitText = Localization::Get("picturebook_character_unlock_area"),
            .HabitIconId = "UI_AreaIconS_00_00"};
}

data::HabitResult VignetteHabitGetter::HabitOf(data::EnumVignetteItemType itemType, const std::string& itemId,
                                               const std::string& areaId, const std::string& usualTextId,
                                               const std::string& usualIcon) const {
    // The braces fill the fields by position, so name, icon and the way to find it must keep this
    // order.
    data::HabitResult habit{GetHabitText(itemId, areaId), GetHabitIcon(itemId, areaId),
                            _discoveredAreaGetter->GetVignetteDiscoveryDataString(itemType, itemId)};
    // Name and icon are filled in separately, since one may be empty while the other is known.
    if (habit.HabitText.empty()) habit.HabitText = Localization::Get(usualTextId);
    if (habit.HabitIconId.empty()) habit.HabitIconId = usualIcon;
    return habit;
}

data::HabitResult CharacterHabitGetter::GetHabit(const std::string& characterId, const std::string& areaId) {
    return HabitOf(data::EnumVignetteItemType::Character, characterId, areaId, c_nowhereText, c_nowhereIcon);
}

data::HabitResult OrnamentHabitGetter::GetHabit(const std::string& ornamentId, const std::string& areaId) {
    const auto* ornament = _mstOrnaments->Get(ornamentId);
    // An ornament without a row takes its usual values from Empty, so row can be read either way.
    const auto& row = ornament ? *ornament : data::Ornament::Empty;
    return HabitOf(data::EnumVignetteItemType::Ornament, ornamentId, areaId, row.CapturedAreaTextId,
                   row.CapturedAreaIconId);
}

}  // namespace game::usecases
