/*
 * Builds owned characters and ornaments, and answers questions about them by joining their few
 * stored fields with the master tables. A copy stores ids, rank and level; rarity, caps,
 * experience, dioramas and model names are looked up on each call. Characters and ornaments share
 * the helpers in the unnamed namespace, so a rule changed there changes for both. The Create
 * methods fill the ids and rank first, because later steps read master data through them.
 */
#include "data/records/UserCharacter.h"

#include <algorithm>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/GeneralRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/SkillRows.h"
#include "data/user/ReleasedContents.h"
#include "data/user/StatusCalculators.h"
#include "data/user/UserFormations.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/record/Records.h"
#include "platform/text/Guid.h"

namespace game::data {

RECORDS(Talent, UserCharacter, UserOrnament, UserFriendCharacter, UserFriendOrnament)

const UserCharacter UserCharacter::Empty;
const UserOrnament UserOrnament::Empty;

namespace {
// Serves both the training experience and the level cap tables. The types are compared as numbers,
// so the row's enum need not be that of the kind. A row without a type never matches.
template <class Row>
bool IsOfKind(const Row& row, auto kind, int rarity) {
    return row.Type && static_cast<int>(*row.Type) == static_cast<int>(kind) && row.Rarity == rarity;
}

// Looks in three places in turn: the master row itself, the training table, then the configured
// value for the rank.
template <class Master>
int64_t TrainingExpOf(const Master& master, EnumTrainingExpType kind, int rank) {
    // A LevelUp material uses its own amount even when that is 0. For the others an amount below 1
    // means that none is set, and the search goes on.
    if (master.TrainingType == EnumTrainingType::LevelUp || master.TrainingExpAmount >= 1) {
        return master.TrainingExpAmount;
    }
    // Kind, rarity and rank must all match; the first such row wins.
    const auto* row = data::Master<TrainingExpMasterData>().GetAll().First([&](const TrainingExp& candidate) {
        return IsOfKind(candidate, kind, master.Rarity) && candidate.Rank == rank;
    });
    return row ? row->TrainingExpAmount : GameConfigParam::Status_ExpRankBonus(rank);
}

// What is a material for something else, or dear to the player, is not spent.
template <class Copy>
bool CannotSpend(const Copy& copy) {
    // Any one reason is enough. The formations are asked last, so that lookup is skipped when a
    // flag or the master row has already decided.
    return copy.IsExpMaterial() || copy.IsRankUpMaterial() || copy.Favorite() || copy.ColorFlag ||
           UserFormations().IsExist(copy.Id);
}

// A given id is kept, so a copy that is already known elsewhere keeps its identity.
std::string UniqueIdOrNew(const std::string& uniqueId) {
    return uniqueId.empty() ? ToText(Guid::New(), "N") : uniqueId;
}

ExtractCharacterReleasedContents::Releases ReleasesOf(int rank) {
    return Master<CharacterRankContentReleaseMasterData>().GetReleasedContents(rank);
}
// The diorama depends on the rank through the released contents, and on the element through the
// element character. The DEFAULT_DIORAMA_ID constant must exist, as its row is read without a
// test.
const Diorama& DioramaOf(const std::string& characterId, EnumElementType element, int rank) {
    return *Master<DioramaMasterData>().Get(ExtractCharacterReleasedContents::GetReleasedDioramaId(
        ReleasesOf(rank), Master<ElementCharacterMasterData>().GetElement(characterId, element),
        Master<ConstMasterData>().Get("DEFAULT_DIORAMA_ID")->Value));
}
// The pointers lead to master rows and own nothing, so callers must neither delete them nor keep
// them longer than the table.
std::vector<const MaxLevel*> MaxLevelsOf(const Ornament& ornament) {
    return Master<MaxLevelMasterData>().GetAll().Where(
        [&](const MaxLevel& row) { return IsOfKind(row, EnumVignetteItemType::Ornament, ornament.Rarity); });
}
}  // namespace

UserCharacter UserCharacter::Create(const std::string& masterId, int rank, const std::string& uniqueId,
                                    int level, std::optional<EnumElementType> elementType, bool colorFlag) {
    UserCharacter character;
    character.Id = UniqueIdOrNew(uniqueId);
    // Has to come before the first MasterData call below, which looks up the row by this id.
    character.CharacterId = masterId;
    character.Rank = rank;
    character.Level = level;
    // Level and Exp come from the same table, so they agree. The level is taken as given, without
    // the cap that UserOrnament::Create applies.
    character.Exp = Master<LevelGroupMasterData>().GetNeedExp(DioramaPlacementType::Character, level);
    // Makes a talent with all values 0, so the new copy has one rather than none.
    character.Talent.emplace();
    // After this the element is set in any case. The master row is read even when an element is
    // given, since the argument of value_or is evaluated first.
    character.ElementType = elementType.value_or(character.MasterData().Element());
    character.ColorFlag = colorFlag;
    // The skill follows from rank and character and is then stored, so a later change of Rank
    // alone does not update it.
    character.SkillId = ExtractCharacterReleasedContents::GetReleasedSkillId(
        ReleasesOf(rank), character.MasterData().SubParam());
    return character;
}

int UserCharacter::GetRarity() const { return MasterData().Rarity; }
const Character& UserCharacter::MasterData() const { return *Master<CharacterMasterData>().Get(CharacterId); }
const Skill& UserCharacter::SkillMasterData() const { return *Master<data::SkillMasterData>().Get(SkillId); }
// Taken from the character's master row, not from the copy, so all copies of a character share it.
const Skill& UserCharacter::SpecialSkillMasterData() const {
    return *Master<data::SkillMasterData>().Get(MasterData().SpecialSkillId());
}
// An unset element goes in as Unknown here, while UserFriendCharacter hands on the unset value.
data::CharacterVariant UserCharacter::CharacterVariant() const {
    return {CharacterId, GetElementType(), ColorFlag};
}
const Diorama& UserCharacter::DioramaMasterData() const {
    return DioramaOf(CharacterId, GetElementType(), Rank);
}
float UserCharacter::CharacterRadius() const { return MasterData().CharacterRadius; }

// Lets callers see the status at another level without changing the copy. Rank, variant and talent
// stay those of the copy, and a missing talent counts as all zeros.
data::CharacterStatusCalculator UserCharacter::GetCalculatorForLevel(int level) const {
    return {Rank, level, CharacterVariant(), Talent.value_or(data::Talent())};
}
data::CharacterStatusCalculator UserCharacter::CharacterStatusCalculator() const {
    return GetCalculatorForLevel(Level);
}
// Each Calc method builds a new calculator. To read several values, take CharacterStatusCalculator
// once and ask that.
int64_t UserCharacter::CalcMaxHP() const { return CharacterStatusCalculator().CalcMaxHP(); }
int UserCharacter::CalcAttack() const { return CharacterStatusCalculator().CalcAttack(); }
int UserCharacter::CalcDefense() const { return CharacterStatusCalculator().CalcDefense(); }
int UserCharacter::CalcWisdom() const { return CharacterStatusCalculator().CalcWisdom(); }
int UserCharacter::CalcLuck() const { return CharacterStatusCalculator().CalcLuck(); }
int UserCharacter::CalcSpeed() const { return CharacterStatusCalculator().CalcSpeed(); }

int UserCharacter::MaxLevel() const {
    const auto rows = Master<MaxLevelMasterData>().GetAll();
    // The parameter type needs data:: because MaxLevel means this method here.
    const auto* row = rows.First([&](const data::MaxLevel& candidate) {
        return IsOfKind(candidate, EnumVignetteItemType::Character, GetRarity()) && candidate.Rank == Rank;
    });
    // Without a matching row the first row of the whole table is used, whatever its kind, and with
    // an empty table the cap is 1.
    return row ? row->Level : rows.empty() ? 1 : rows[0].Level;
}
// The next level is held at the cap. With a cap of 60, level 59 asks for the experience of 60, and
// level 60 asks for 60 again, never for 61.
int64_t UserCharacter::LevelUpExp() const {
    return Master<LevelGroupMasterData>().GetNeedExp(GetDioramaPlacementType(),
                                                     std::min(Level + 1, MaxLevel()));
}
int64_t UserCharacter::TrainingExp() const {
    return TrainingExpOf(MasterData(), EnumTrainingExpType::Character, Rank);
}
// Follows from TrainingExp, so the fallbacks there affect the price as well.
int UserCharacter::TrainingCoin() const { return GameConfigParam::Status_CalcTrainingCoin(TrainingExp()); }
bool UserCharacter::IsExpMaterial() const { return MasterData().IsExpCharacter(); }
bool UserCharacter::IsRankUpMaterial() const { return MasterData().TrainingType == EnumTrainingType::RankUp; }
bool UserCharacter::CannotUseMaterialForRankUp() const { return CannotSpend(*this); }
std::string UserCharacter::EffectCubeModelName() const { return EffectNames::GetEffectCube(Rank); }
std::string UserCharacter::DropEffectName() const { return EffectNames::GetDropEffect(Rank); }
std::string UserCharacter::BossDropEffectName() const { return EffectNames::GetBossDropEffect(Rank); }

UserOrnament UserOrnament::Create(const std::string& masterId, int rank, const std::string& uniqueId,
                                  int level) {
    UserOrnament ornament;
    ornament.Id = UniqueIdOrNew(uniqueId);
    ornament.OrnamentId = masterId;
    ornament.Rank = rank;
    // Id and rank must already be set, because MaxLevel finds the cap through them. With a cap of
    // 60, a requested 80 becomes 60, and Exp below is then taken for 60.
    ornament.Level = std::min(level, ornament.MaxLevel());
    ornament.Exp = Master<LevelGroupMasterData>().GetNeedExp(DioramaPlacementType::Ornament, ornament.Level);
    // The talent starts with zeros. ElementType stays unset, as GetElementType reads the master
    // row.
    ornament.Talent.emplace();
    return ornament;
}

EnumElementType UserOrnament::GetElementType() const { return MasterData().Element(); }
int UserOrnament::GetRarity() const { return MasterData().Rarity; }
const Ornament& UserOrnament::MasterData() const { return *Master<OrnamentMasterData>().Get(OrnamentId); }
// Passes on the stored element and not the one from GetElementType, so it is unset for ornaments
// made by Create.
data::OrnamentVariant UserOrnament::OrnamentVariant() const { return {ElementType, OrnamentId, ColorFlag}; }
const std::string& UserOrnament::ModelName() const {
    return ColorFlag ? MasterData().ColorModelName : MasterData().ModelName;
}

std::vector<const data::MaxLevel*> UserOrnament::MaxLevels() const { return MaxLevelsOf(MasterData()); }
int UserOrnament::MaxLevel() const {
    const auto rows = MaxLevels();
    // Compares the Rank of the row behind each pointer; the rows already have the right kind and
    // rarity.
    const auto found = std::ranges::find(rows, Rank, &data::MaxLevel::Rank);
    // Falls back to the first row of the same rarity, where a character takes the first of the
    // whole table. With no rows at all the cap is 1.
    return found != rows.end() ? (*found)->Level : rows.empty() ? 1 : rows.front()->Level;
}
int64_t UserOrnament::LevelUpExp() const {
    return Master<LevelGroupMasterData>().GetNeedExp(GetDioramaPlacementType(),
                                                     std::min(Level + 1, MaxLevel()));
}
int64_t UserOrnament::TrainingExp() const {
    return TrainingExpOf(MasterData(), EnumTrainingExpType::Ornament, Rank);
}
int UserOrnament::TrainingCoin() const { return GameConfigParam::Status_CalcTrainingCoin(TrainingExp()); }
bool UserOrnament::IsExpMaterial() const { return MasterData().IsExpOrnament(); }
bool UserOrnament::IsRankUpMaterial() const { return MasterData().TrainingType == EnumTrainingType::RankUp; }
bool UserOrnament::CannotUseMaterialForRankUp() const { return CannotSpend(*this); }
std::string UserOrnament::EffectCubeModelName() const { return EffectNames::GetEffectCube(Rank); }
std::string UserOrnament::DropEffectName() const { return EffectNames::GetDropEffect(Rank); }
std::string UserOrnament::BossDropEffectName() const { return EffectNames::GetBossDropEffect(Rank); }

const Character& UserFriendCharacter::MasterData() const {
    return *Master<CharacterMasterData>().Get(CharacterId);
}
data::CharacterVariant UserFriendCharacter::CharacterVariant() const {
    return {CharacterId, ElementType, ColorFlag};
}
// Uses the same inputs as an owned character, so equal rank, level, variant and talent give the
// calculator the same values.
data::CharacterStatusCalculator UserFriendCharacter::CharacterStatusCalculator() const {
    return {Rank, Level, CharacterVariant(), Talent.value_or(data::Talent())};
}
const Diorama& UserFriendCharacter::DioramaMasterData() const {
    // DioramaOf needs a definite element, so an unset one becomes Unknown, as it does for owned
    // characters.
    return DioramaOf(CharacterId, ElementType.value_or(EnumElementType::Unknown), Rank);
}

const Ornament& UserFriendOrnament::MasterData() const {
    return *Master<OrnamentMasterData>().Get(OrnamentId);
}
data::OrnamentVariant UserFriendOrnament::OrnamentVariant() const {
    return {ElementType, OrnamentId, ColorFlag};
}
std::vector<const data::MaxLevel*> UserFriendOrnament::MaxLevels() const { return MaxLevelsOf(MasterData()); }

}  // namespace game::data
