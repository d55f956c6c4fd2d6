/*
 * Builds the typed values of character rows and follows the ids between tables. Character finds
 * its battle values and its board by looking up other master tables at each call, and
 * CharacterVariant does the same from a character id plus an element and a colour. So these
 * lookups need the master data to be loaded, while the Buildup methods work on the row alone. A
 * level lookup for Talent is defined here as well, by the effect names that status buffs use.
 */
#include "data/rows/CharacterRows.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/Talent.h"
#include "data/rows/GeneralRows.h"
#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "platform/text/Number.h"

namespace game::data {

RECORDS(CharacterParameter, Diorama, Character, ElementCharacter, CharacterVariant,
        CharacterRankContentRelease, GrowthGroup, LevelGroup, MaxLevel, TrainingExp, TalentRankBonus,
        VignetteCharacterMultiplier)

const CharacterParameter CharacterParameter::Empty;
const Character Character::Empty;
const ElementCharacter ElementCharacter::Empty;
const CharacterRankContentRelease CharacterRankContentRelease::Empty;
const GrowthGroup GrowthGroup::Empty;
const LevelGroup LevelGroup::Empty;
const MaxLevel MaxLevel::Empty;
const TrainingExp TrainingExp::Empty;
const TalentRankBonus TalentRankBonus::Empty;
const VignetteCharacterMultiplier VignetteCharacterMultiplier::Empty;

// Not blank like the other empty rows: it has a prefab and one anchor, so a failed lookup still
// gives a board to stand on. IsEmpty() remains true because DioramaId is not set. The named
// initializers must follow the order of the members.
const Diorama Diorama::Empty{.PrefabName = "Drm_Board_010000", .CharacterAnchorCount = 1};
// The id is there so that IsEmpty() is false. Every factor is 1, where Empty has 0 in all of them.
const VignetteCharacterMultiplier VignetteCharacterMultiplier::Default{.Id = "Dummy",
                                                                       .HpMultiplier = 1,
                                                                       .AttackMultiplier = 1,
                                                                       .DefenseMultiplier = 1,
                                                                       .WisdomMultiplier = 1,
                                                                       .LuckMultiplier = 1,
                                                                       .SpeedMultiplier = 1};

void CharacterParameter::Buildup() {
    // Filled by position, so the order must be that of CharacterParameterBuildupInfo: luck before
    // speed, although the row itself lists speed first. All six have one type, and the compiler
    // would not notice a swap.
    BI = {ParseEnum<StatusCurveType>(GrowTypeHP),      ParseEnum<StatusCurveType>(GrowTypeAttack),
          ParseEnum<StatusCurveType>(GrowTypeDefense), ParseEnum<StatusCurveType>(GrowTypeWisdom),
          ParseEnum<StatusCurveType>(GrowTypeLuck),    ParseEnum<StatusCurveType>(GrowTypeSpeed)};
}

void Diorama::Buildup() {
    // Small is the default handed to the parser; Base is what a row holds before Buildup.
    BI.DioramaSize = ParseEnum(DioramaSize, data::DioramaSize::Small);
    // Cleared first, or a second Buildup would append the same elements again. The types below are
    // treated alike.
    BI.Elements.clear();
    for (const auto& element : Elements) BI.Elements.push_back(ParseEnum<EnumElementType>(element));
    BI.Types.clear();
    for (const auto& type : Types) BI.Types.push_back(ParseEnum<DioramaPlacementType>(type));
}

std::string Character::LocalizeName() const { return Localization::Get(NameTextId); }
std::string Character::LocalizeDesc() const { return Localization::Get(DescriptionTextId); }
const CharacterParameter& Character::SubParam() const {
    // Relies on Get to answer an unknown id with an empty row, as the result is dereferenced
    // directly.
    return *Master<CharacterParameterMasterData>().Get(ParameterId);
}
std::string Character::OriginalDioramaId() const {
    // Goes through the element table and not through the DioramaId column, which may still contain
    // a placeholder.
    return Master<ElementCharacterMasterData>().GetDioramaId(CharacterId, Element());
}
const Diorama& Character::OriginalDioramaMasterData() const {
    return *Master<DioramaMasterData>().Get(OriginalDioramaId());
}

const Character& CharacterVariant::GetCharacter() const {
    return *Master<CharacterMasterData>().Get(MasterId);
}

std::string CharacterVariant::DioramaId() const {
    // A copy, because the replacement below must not touch the master row.
    auto id = GetCharacter().DioramaId;
    // Replaces each "%s", so "A_%s_B" becomes "A_X_B" for an element whose text is X. Element() is
    // called only when there is a placeholder, so a variant without an element works as long as
    // the id has none.
    for (size_t at; (at = id.find("%s")) != std::string::npos;) id.replace(at, 2, EnumText(Element()));
    return id;
}

float CharacterVariant::GetAbilityRate() const {
    // An unset element is not equal to the original one, so such a variant gets the reduced rate
    // too.
    if (IsOriginalElement()) return 1;
    // A constant that isn't a number counts as 1, which leaves the abilities unchanged.
    return TryParse<float>(Master<ConstMasterData>().Get("ELEMENT_TYPE_DIFFERENCE_PARAMETER_RATE")->Value)
        .value_or(1);
}

// The names must match exactly, and any other effect gives 0, so callers can pass the type of a
// buff that is not about a status.
int Talent::GetTalentLv(std::string_view effectType) const {
    if (effectType == "Status_MaxHP") return Hp;
    if (effectType == "Status_Attack") return Attack;
    if (effectType == "Status_Defense") return Defense;
    if (effectType == "Status_Speed") return Speed;
    if (effectType == "Status_Wisdom") return Wisdom;
    if (effectType == "Status_Luck") return Luck;
    return 0;
}

}  // namespace game::data
