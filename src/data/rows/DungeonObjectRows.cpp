/*
 * Turns the plain texts of breakable objects and stage drops into typed values and answers where
 * an object may appear. Buildup has to run once the fields are filled, because the flags, biome
 * rates and drop kind keep their defaults until then. The appearance checks read those results,
 * while names are looked up on each call through the drop row and the localization texts.
 */
#include "data/rows/DungeonObjectRows.h"

#include <algorithm>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "framework/localization/Localization.h"
#include "platform/object/Exception.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(FieldBreakable, StageDrop, Clue, ClueCategory, ClueEffect, ClueLottery, SurveyPointGrade, MapGimmick)

const FieldBreakable FieldBreakable::Empty;
// An Empty row keeps the member defaults, so its id is empty and IsEmpty is true.
const StageDrop StageDrop::Empty;
const Clue Clue::Empty;
const ClueCategory ClueCategory::Empty;
const SurveyPointGrade SurveyPointGrade::Empty;

// Replaces the whole of BI, so a second run parses both texts afresh.
void FieldBreakable::Buildup() {
    BI = {ParseFlags<mapgen::FieldObjectFlag>(Flags), ParseBiomeRates(PopBiomeRate)};
}
// The return type is found at namespace scope; inside the class the name StageDrop means this
// method.
const StageDrop& FieldBreakable::StageDrop() const {
    return *Master<StageDropMasterData>().Get(StageDropGroupId);
}
std::string FieldBreakable::LocalizeName() const {
    // A DropItemId of "herb" asks for the text "name_herb".
    return Localization::Get("name_" + StageDrop().DropItemId);
}
float FieldBreakable::GetBiomeRate(std::string_view biomeName) const {
    const auto rate = BI.PopBiomeRateMap.find(biomeName);
    return rate == BI.PopBiomeRateMap.end() ? 0 : static_cast<float>(rate->second);
}
bool FieldBreakable::IsPopFromArea(const std::string& worldMapAreaId) const {
    // An empty PopArea matches nothing, and "all" has no special meaning here as it has for Enemy.
    return !worldMapAreaId.empty() && std::ranges::find(PopArea, worldMapAreaId) != PopArea.end();
}
bool FieldBreakable::IsPopFromSection(const std::string& worldMapSectionId) const {
    // Works the other way round from the areas: an empty list leaves every named section open.
    return !worldMapSectionId.empty() &&
           std::ranges::find(PopExcludeSection, worldMapSectionId) == PopExcludeSection.end();
}
bool FieldBreakable::IsPopFromDungeon(const std::string& worldMapSectionId, const std::string& worldMapAreaId,
                                      std::string_view biomeName, const DateTimeOffset& now) const {
    return IsPopFromSection(worldMapSectionId) && IsPopFromArea(worldMapAreaId) &&
           IsPopFromBiome(biomeName) && IsInPopupPeriod(now);
}

void StageDrop::Buildup() {
    // A missing ItemType is treated as Unknown and so ends in the throw below.
    switch (ItemType.value_or(EnumDropItemType::Unknown)) {
        case EnumDropItemType::Character:
            DropItemType = data::DropItemType::Character;
            return;
        case EnumDropItemType::Ornament:
            DropItemType = data::DropItemType::Ornament;
            return;
        case EnumDropItemType::Item:
            DropItemType = data::DropItemType::Item;
            return;
        case EnumDropItemType::Coin:
            DropItemType = data::DropItemType::Coin;
            return;
        case EnumDropItemType::Unknown:
            break;
    }
    throw ArgumentOutOfRangeException("ItemType");
}

std::string Clue::Name() const { return Localization::Get(NameTextId); }
std::string Clue::EffectText() const { return Localization::Get(DetailTextId); }

}  // namespace game::data
