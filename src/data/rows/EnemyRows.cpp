/*
 * Works out the typed values of an enemy row and answers where it may appear and what it is
 * called. Enemy::Buildup has to come first, because the biome checks read the map that it fills.
 * Names and icons come from the character row, or from the ornament row when the character row is
 * empty.
 */
#include "data/rows/EnemyRows.h"

#include <algorithm>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/OrnamentRows.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(Enemy, EnemyGroup, EnemyMultiplierTarget, DifficultyLevel)

const Enemy Enemy::Empty;
const EnemyGroup EnemyGroup::Empty;
const EnemyMultiplierTarget EnemyMultiplierTarget::Empty;
const DifficultyLevel DifficultyLevel::Empty;

BiomeRates ParseBiomeRates(const std::string& json) {
    // An empty text is not valid JSON, so it becomes an empty map before the reader sees it.
    return json.empty() ? BiomeRates() : ReadJson<BiomeRates>(json);
}

void Enemy::Buildup() {
    BI.EnemySearchTargetType = ParseEnum<data::EnemySearchTargetType>(_EnemySearchTargetType);
    BI.Flags = ParseFlags<EnemyMasterFlag>(_Flags);
    // Cleared first so that an enemy without AiName has no event, even on a second run.
    BI.EventParam = {};
    // An AiName of "Wolf" gives the event name "AI/Wolf".
    if (!AiName.empty())
        BI.EventParam = {.EventName = EnemyBuildupInfo::ConvertEventName(AiName),
                         .ScriptSourceFlags = "AddEventHandler"};
    // Keeps a map that is already filled, so running Buildup again does not take up a changed
    // PopBiomeRate.
    if (BI.PopBiomeRateMap.empty()) BI.PopBiomeRateMap = ParseBiomeRates(PopBiomeRate);
}

const Character& Enemy::CharacterMaster() const { return *Master<CharacterMasterData>().Get(CharacterId); }
const Ornament& Enemy::OrnamentMaster() const { return *Master<OrnamentMasterData>().Get(OrnamentId); }
const std::string& Enemy::IconName() const {
    const auto& character = CharacterMaster();
    return character.IsEmpty() ? OrnamentMaster().ModelName : character.ModelName;
}
std::string Enemy::LocalizeName() const {
    const auto& character = CharacterMaster();
    return character.IsEmpty() ? OrnamentMaster().LocalizeName() : character.LocalizeName();
}
EnumElementType Enemy::ElementType() const {
    // Tests the id and skips the lookup, unlike the name methods, which test the row.
    return CharacterId.empty() ? EnumElementType::Unknown : CharacterMaster().Element();
}

float Enemy::GetBiomeRate(std::string_view biomeName) const {
    const auto rate = BI.PopBiomeRateMap.find(biomeName);
    return rate == BI.PopBiomeRateMap.end() ? 0 : static_cast<float>(rate->second);
}
bool Enemy::IsPopFromArea(const std::string& worldMapAreaId) const {
    return !worldMapAreaId.empty() && std::ranges::any_of(PopArea, [&](const auto& area) {
        // The word "all" matches any area, but an empty area id has already failed.
        return area == worldMapAreaId || area == "all";
    });
}
bool Enemy::IsPopFromSection(const std::string& worldMapSectionId) const {
    return !worldMapSectionId.empty() &&
           std::ranges::find(PopExcludeSection, worldMapSectionId) == PopExcludeSection.end();
}
bool Enemy::IsPopFromDungeon(const std::string& worldMapSectionId, const std::string& worldMapAreaId,
                             std::string_view biomeName) const {
    return IsPopFromSection(worldMapSectionId) && IsPopFromArea(worldMapAreaId) && IsPopFromBiome(biomeName);
}

}  // namespace game::data
