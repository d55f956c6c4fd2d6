/*
 * Builds the drops found in a stage and answers what they look like. Create turns loose drop
 * values into a typed record and hands it to the matching Create_ function, which stores the
 * record beside the drop's ids and type. The effect and model names share one helper that picks
 * the held record and asks it, with coins answered from CoinRank instead. An empty drop or an
 * unknown record yields an empty name or rank 0, so callers can ask without checking first.
 */
#include "data/records/UserStageDrop.h"

#include "data/mapgen/EnemyGroupParam.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/OrnamentRows.h"
#include "framework/settings/EffectNames.h"
#include "platform/text/Guid.h"

namespace game::data {

const UserStageDrop UserStageDrop::Empty;

// A given id is kept, so a drop that is already known elsewhere stays the same one; only an empty
// id gets a fresh GUID.
std::string UserStageDrop::GetUniqueId(const std::string& uniqueId) {
    return uniqueId.empty() ? ToText(Guid::New(), "N") : uniqueId;
}

UserStageDrop UserStageDrop::Create_Character(data::UserCharacter userCharacter, std::string dropItemId,
                                              const std::string& uniqueId) {
    return {GetUniqueId(uniqueId), std::move(dropItemId), DropItemType::Character, std::move(userCharacter)};
}
UserStageDrop UserStageDrop::Create_Ornament(data::UserOrnament userOrnament, std::string dropItemId,
                                             const std::string& uniqueId) {
    return {GetUniqueId(uniqueId), std::move(dropItemId), DropItemType::Ornament, std::move(userOrnament)};
}
UserStageDrop UserStageDrop::Create_Item(data::UserItem userItem, std::string dropItemId,
                                         const std::string& uniqueId) {
    return {GetUniqueId(uniqueId), std::move(dropItemId), DropItemType::Item, std::move(userItem)};
}
UserStageDrop UserStageDrop::Create_Coin(std::string dropItemId, const std::string& uniqueId) {
    // A coin carries no record, so its payload is left at the default.
    return {GetUniqueId(uniqueId), std::move(dropItemId), DropItemType::Coin, {}};
}
UserStageDrop UserStageDrop::Create_SurveyPoint(UserStageDropParam_SurveyPoint param) {
    return {{}, {}, DropItemType::SurveyPoint, std::move(param)};
}

std::optional<UserStageDrop> UserStageDrop::Create(const std::string& uniqueId,
                                                   std::optional<EnumDropItemType> dropItemType,
                                                   const std::string& dropItemId, int dropItemRank,
                                                   int dropItemCount,
                                                   const mapgen::EnemyVariant* enemyVariant) {
    // Unlike the Create_ functions, this one refuses an empty unique id instead of making a new
    // one.
    if (uniqueId.empty() || dropItemId.empty() || !dropItemType) return std::nullopt;
    switch (*dropItemType) {
        case EnumDropItemType::Character: {
            // A character drop is named by an enemy: the variant's EnemyId when one is given,
            // otherwise dropItemId is read as an enemy id. The character's own id then comes from
            // that row.
            const Enemy& enemy =
                *Master<EnemyMasterData>().Get(enemyVariant ? enemyVariant->EnemyId : dropItemId);
            // Element and colour come from the variant that was met, or from the enemy's original
            // one when none is given.
            const mapgen::EnemyVariant variant = enemyVariant ? *enemyVariant : enemy.OriginalVariant();
            data::UserCharacter character;
            character.CharacterId = enemy.CharacterId;
            character.Rank = dropItemRank;
            character.Level = 1;
            character.ElementType = variant.ElementType;
            character.ColorFlag = variant.ColorFlag;
            return Create_Character(std::move(character), dropItemId, uniqueId);
        }
        case EnumDropItemType::Ornament: {
            data::UserOrnament ornament;
            ornament.OrnamentId = dropItemId;
            ornament.Rank = dropItemRank;
            ornament.Level = 1;
            return Create_Ornament(std::move(ornament), dropItemId, uniqueId);
        }
        case EnumDropItemType::Item:
            return Create_Item(data::UserItem(dropItemId, "", dropItemCount), dropItemId, uniqueId);
        case EnumDropItemType::Coin:
            return Create_Coin(dropItemId, uniqueId);
        default:
            // Types without a case make no drop, so a new type needs its own case here.
            return std::nullopt;
    }
}

bool UserStageDrop::IsEmpty() const {
    // A drop needs both an id and a known type to count as filled.
    return DropItemId.empty() || !(IsCharacter() || IsOrnament() || IsItem() || IsSurveyPoint() || IsCoin());
}

const StageDrop* UserStageDrop::MasterData() const {
    // Null for an empty drop, so check it before use.
    return IsEmpty() ? nullptr : Master<StageDropMasterData>().Get(DropItemId);
}

// What the record in a drop tells of itself. A record of something unknown tells nothing.
template <class Record>
static bool IsKnownRecord(const Record* record) {
    // The id is tested before the row, so a record without an id is never looked up.
    return record && !record->GetMasterId().empty() && !record->MasterData().IsEmpty();
}
// The ask argument is called with a character, an ornament or an item, so each of the three record
// types must offer the method it uses.
template <class Ask>
static std::string NameOfDrop(const UserStageDrop& drop, Ask ask, const char* coinName) {
    if (drop.IsEmpty()) return {};
    if (drop.IsCharacter() && IsKnownRecord(drop.UserCharacter())) return ask(*drop.UserCharacter());
    if (drop.IsOrnament() && IsKnownRecord(drop.UserOrnament())) return ask(*drop.UserOrnament());
    if (drop.IsItem() && !drop.UserItem()->MasterData().IsEmpty()) return ask(*drop.UserItem());
    // Characters, ornaments and items whose row is unknown also end up here and get an empty name.
    // coinName is worked out by the caller for every kind of drop but used only for coins.
    return drop.IsCoin() ? coinName : std::string();
}

std::string UserStageDrop::EffectCubeModelName() const {
    return NameOfDrop(
        *this, [](const auto& record) { return record.EffectCubeModelName(); },
        EffectNames::GetEffectCube(CoinRank));
}
std::string UserStageDrop::DropEffectName() const {
    return NameOfDrop(
        *this, [](const auto& record) { return record.DropEffectName(); },
        EffectNames::GetDropEffect(CoinRank));
}
std::string UserStageDrop::BossDropEffectName() const {
    return NameOfDrop(
        *this, [](const auto& record) { return record.BossDropEffectName(); },
        EffectNames::GetBossDropEffect(CoinRank));
}

// Only characters and ornaments have a rank here; for coins the result is 0, whatever CoinRank
// holds.
int UserStageDrop::GetRank() const {
    if (IsEmpty()) return 0;
    if (IsCharacter() && IsKnownRecord(UserCharacter())) return UserCharacter()->Rank;
    if (IsOrnament() && IsKnownRecord(UserOrnament())) return UserOrnament()->Rank;
    return 0;
}

}  // namespace game::data
