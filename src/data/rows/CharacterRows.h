/*
 * Rows of the master tables about characters, their boards and their growth, with typed views on
 * top of the raw columns. A Character holds identity and looks, and leads through ParameterId to a
 * CharacterParameter with its battle values; its accessors fetch that row anew at each call.
 * CharacterVariant stores only an id, an element and a colour flag, and asks the Character for the
 * rest. CharacterParameter and Diorama have a Buildup that must run before their typed values are
 * read. Lookups that fail give Empty rows, so test IsEmpty() where a missing row matters.
 */
#pragma once

#include "data/records/Enumerations.h"

// Characters and how they grow.
namespace game::data {

ENUM(CharacterSize, S, M, L);
// Base is -1 so that Small is 0 and Big is 1. It marks a size that has not been parsed yet.
ENUM(DioramaSize, Base = -1, Small, Big);
// Rows store this as a number, counted from 0, so 1 means Medium. Adding a value anywhere but at
// the end would change the meaning of existing rows.
ENUM(EnumAttackDistanceType, Short, Medium, Long);
// Stored as a number in CharacterRankContentRelease::Content: 0 is ReleaseSkill and 5 is
// EnhanceLeaderSkill. New values belong at the end.
ENUM(EnumCharacterRankContent, ReleaseSkill, ReleaseLeaderSkill, ReleaseVignette, UnlockPopDungeon,
     EnhanceSkill, EnhanceLeaderSkill);
// Common is 0 and SuperRare is 3, the number that Character::IsSr compares with.
ENUM(EnumRarity, Common, UnCommon, Rare, SuperRare);
ENUM(EnumTrainingExpType, Character, Ornament);
// Character::WorldEncounter holds these as 0 to 3, so a row that leaves the column at its default
// is Unknown.
ENUM(EnumWorldEncounter, Unknown, Land, Sea, Amphibious);
// Rows refer to these by name and not by number, so the order is free but a renamed value no
// longer matches the data.
ENUM(StatusCurveType, Normal, Slow, Early);

// The order of the members matters, because CharacterParameter::Buildup fills them by position.
struct CharacterParameterBuildupInfo {
    StatusCurveType GrowTypeHP = StatusCurveType::Normal;
    StatusCurveType GrowTypeAttack = StatusCurveType::Normal;
    StatusCurveType GrowTypeDefense = StatusCurveType::Normal;
    StatusCurveType GrowTypeWisdom = StatusCurveType::Normal;
    StatusCurveType GrowTypeLuck = StatusCurveType::Normal;
    StatusCurveType GrowTypeSpeed = StatusCurveType::Normal;
};

// The battle values of a character: the bounds of each status and the name of the curve between them.
struct CharacterParameter {
    // The key that Character::ParameterId refers to.
    std::string ParameterId;
    std::string GachaSkillGroupId;
    std::string QuestSkillGroupId;
    std::string OtherSkillGroupId;
    std::string InheritableSkillGroupId;
    // HP is 64 bits wide, unlike the other statuses, so keep it in an int64_t when passing it on.
    int64_t MinHP = 0;
    // A number and not a name, unlike the curves; Character::AttackDistanceType() casts it to the
    // enum.
    int AttackDistanceType = 0;
    int64_t MaxHP = 0;
    std::string GrowTypeHP;
    int MinAttack = 0;
    int MaxAttack = 0;
    std::string GrowTypeAttack;
    int MinDefense = 0;
    int MaxDefense = 0;
    std::string GrowTypeDefense;
    int MinWisdom = 0;
    int MaxWisdom = 0;
    std::string GrowTypeWisdom;
    int MinSpeed = 0;
    int MaxSpeed = 0;
    std::string GrowTypeSpeed;
    int MinLuck = 0;
    int MaxLuck = 0;
    std::string GrowTypeLuck;
    float SearchDistance = 0;
    float AttackDistance = 0;
    std::string NormalAttackId;
    std::string PlayerAi;
    int TargetType = 0;
    std::string DefaultSkillId;
    std::string SkillId;
    std::string EnhancedSkillId;
    std::string SpecialSkillId;
    int64_t ReleaseKey = 0;

    static const CharacterParameter Empty;
    bool IsEmpty() const { return ParameterId.empty(); }
    // Every curve is Normal until Buildup has run, and stays so in Empty.
    CharacterParameterBuildupInfo BI;
    void Buildup();
    StatusCurveType EnumGrowTypeHP() const { return BI.GrowTypeHP; }
    StatusCurveType EnumGrowTypeAttack() const { return BI.GrowTypeAttack; }
    StatusCurveType EnumGrowTypeDefense() const { return BI.GrowTypeDefense; }
    StatusCurveType EnumGrowTypeWisdom() const { return BI.GrowTypeWisdom; }
    StatusCurveType EnumGrowTypeLuck() const { return BI.GrowTypeLuck; }
    StatusCurveType EnumGrowTypeSpeed() const { return BI.GrowTypeSpeed; }
    FIELDS(CharacterParameter, ParameterId, GachaSkillGroupId, QuestSkillGroupId, OtherSkillGroupId,
           InheritableSkillGroupId, MinHP, AttackDistanceType, MaxHP, GrowTypeHP, MinAttack, MaxAttack,
           GrowTypeAttack, MinDefense, MaxDefense, GrowTypeDefense, MinWisdom, MaxWisdom, GrowTypeWisdom,
           MinSpeed, MaxSpeed, GrowTypeSpeed, MinLuck, MaxLuck, GrowTypeLuck, SearchDistance, AttackDistance,
           NormalAttackId, PlayerAi, TargetType, DefaultSkillId, SkillId, EnhancedSkillId, SpecialSkillId,
           ReleaseKey)
};

// The board that characters and ornaments stand on.
struct Diorama {
    std::string DioramaId;
    int OrnamentAnchorCount = 0;
    std::string PrefabName;
    int CharacterAnchorCount = 0;
    // Text from the table, as are Elements and Types. The parsed forms have the same names inside
    // BI and are reached through the accessors that start with E.
    std::string DioramaSize;
    std::vector<std::string> Elements;
    std::vector<std::string> Types;
    int64_t ReleaseKey = 0;

    // Has a prefab and one character anchor although it counts as empty, so don't take a usable
    // board as proof that the row exists.
    static const Diorama Empty;
    bool IsEmpty() const { return DioramaId.empty(); }
    struct {
        // The data:: prefix is needed because the member has the name of its type.
        data::DioramaSize DioramaSize = data::DioramaSize::Base;
        std::vector<EnumElementType> Elements;
        std::vector<DioramaPlacementType> Types;
    } BI;
    void Buildup();
    data::DioramaSize EDioramaSize() const { return BI.DioramaSize; }
    const std::vector<EnumElementType>& EElements() const { return BI.Elements; }
    const std::vector<DioramaPlacementType>& ETypes() const { return BI.Types; }
    // Both kinds together: 2 for characters and 3 for ornaments make 5. For Empty it is 1.
    int AnchorCount() const { return CharacterAnchorCount + OrnamentAnchorCount; }
    FIELDS(Diorama, DioramaId, OrnamentAnchorCount, PrefabName, CharacterAnchorCount, DioramaSize, Elements,
           Types, ReleaseKey)
};

struct Character {
    std::optional<EnumTrainingType> TrainingType;
    std::optional<CharacterSize> IngameModelScaleType;
    std::string CharacterId;
    std::string ParameterId;
    int ElementType = 0;  // an EnumElementType, as the next ones
    int Rarity = 0;
    std::string TribeId;
    std::string StyleId;
    bool ColorFlag = false;
    std::string StageDropId;
    int StageDropWeight = 0;
    std::string LeaderSkillId;
    // CharacterVariant::DioramaId fills the placeholder in; read directly, the column may not be
    // the id of an existing board.
    std::string DioramaId;  // may hold "%s" for an element
    int64_t SalesAmount = 0;
    std::string ModelName;
    std::string ColorModelName;
    float CharacterRadius = 0;
    int WorldEncounter = 0;
    std::string CvTextId;
    int64_t ReleaseKey = 0;
    int64_t TrainingExpAmount = 0;
    std::string NameTextId;
    std::string DescriptionTextId;
    int LibraryNo = 0;
    std::string CapturedAreaTextId;
    std::string CapturedAreaIconId;
    bool SecretFlag = false;
    bool GachaLimitedFlag = false;
    std::string DiscoverySkillGroupId;
    bool UsePictureBookDescription = false;
    std::string _Element;

    static const Character Empty;
    bool IsEmpty() const { return CharacterId.empty(); }
    std::string LocalizeName() const;
    std::string LocalizeDesc() const;
    const std::string& IconName() const { return ModelName; }
    // A plain cast without a range check, so the column must hold a number that the enum knows.
    // The encounter type below works the same way.
    EnumElementType Element() const { return static_cast<EnumElementType>(ElementType); }
    EnumWorldEncounter WorldEncounterType() const { return static_cast<EnumWorldEncounter>(WorldEncounter); }
    bool IsSr() const { return Rarity == static_cast<int>(EnumRarity::SuperRare); }
    // An unset TrainingType compares unequal to any value, so ordinary characters need no separate
    // test here or in the next method.
    bool IsExpCharacter() const { return TrainingType == EnumTrainingType::LevelUp; }
    bool IsReinforceCharacter() const { return IsExpCharacter() || TrainingType == EnumTrainingType::RankUp; }

    // The accessors below all go through this lookup, one for each call, so code that reads many
    // values can take the reference once. Without a row they return zeros, empty ids and Normal
    // curves.
    const CharacterParameter& SubParam() const;  // the empty row when there is none
    std::string OriginalDioramaId() const;       // of the character in its own element
    // Looks up twice, first the board id for the character's element and then the board.
    const Diorama& OriginalDioramaMasterData() const;
    const std::string& SkillGroupGacha() const { return SubParam().GachaSkillGroupId; }
    const std::string& SkillGroupQuest() const { return SubParam().QuestSkillGroupId; }
    const std::string& SkillGroupOther() const { return SubParam().OtherSkillGroupId; }
    const std::string& SkillGroupInheritable() const { return SubParam().InheritableSkillGroupId; }
    float SearchDistance() const { return SubParam().SearchDistance; }
    EnumAttackDistanceType AttackDistanceType() const {
        return static_cast<EnumAttackDistanceType>(SubParam().AttackDistanceType);
    }
    float AttackDistance() const { return SubParam().AttackDistance; }
    const std::string& NormalAttackId() const { return SubParam().NormalAttackId; }
    const std::string& SkillId() const { return SubParam().SkillId; }
    const std::string& SpecialSkillId() const { return SubParam().SpecialSkillId; }
    int64_t MinHP() const { return SubParam().MinHP; }
    int64_t MaxHP() const { return SubParam().MaxHP; }
    int MinAttack() const { return SubParam().MinAttack; }
    int MaxAttack() const { return SubParam().MaxAttack; }
    int MinDefense() const { return SubParam().MinDefense; }
    int MaxDefense() const { return SubParam().MaxDefense; }
    int MinWisdom() const { return SubParam().MinWisdom; }
    int MaxWisdom() const { return SubParam().MaxWisdom; }
    int MinSpeed() const { return SubParam().MinSpeed; }
    int MaxSpeed() const { return SubParam().MaxSpeed; }
    int MinLuck() const { return SubParam().MinLuck; }
    int MaxLuck() const { return SubParam().MaxLuck; }
    // Reads what CharacterParameter::Buildup parsed, as the other curves do; the raw names stay in
    // the parameter row.
    StatusCurveType GrowTypeHP() const { return SubParam().BI.GrowTypeHP; }
    StatusCurveType GrowTypeAttack() const { return SubParam().BI.GrowTypeAttack; }
    StatusCurveType GrowTypeDefense() const { return SubParam().BI.GrowTypeDefense; }
    StatusCurveType GrowTypeWisdom() const { return SubParam().BI.GrowTypeWisdom; }
    StatusCurveType GrowTypeLuck() const { return SubParam().BI.GrowTypeLuck; }
    StatusCurveType GrowTypeSpeed() const { return SubParam().BI.GrowTypeSpeed; }
    FIELDS(Character, TrainingType, IngameModelScaleType, CharacterId, ParameterId, ElementType, Rarity,
           TribeId, StyleId, ColorFlag, StageDropId, StageDropWeight, LeaderSkillId, DioramaId, SalesAmount,
           ModelName, ColorModelName, CharacterRadius, WorldEncounter, CvTextId, ReleaseKey,
           TrainingExpAmount, NameTextId, DescriptionTextId, LibraryNo, CapturedAreaTextId,
           CapturedAreaIconId, SecretFlag, GachaLimitedFlag, DiscoverySkillGroupId, UsePictureBookDescription,
           _Element)
};

// A character in one of its elements.
struct ElementCharacter {
    // Optional, so a row without an element can be told from one with the first element of the
    // enum.
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string CharacterId;
    // The board for this pair of character and element, which Character::OriginalDioramaId looks
    // for.
    std::string DioramaId;
    int64_t ReleaseKey = 0;

    static const ElementCharacter Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(ElementCharacter, ElementType, Id, CharacterId, DioramaId, ReleaseKey)
};

// A character in an element and a colour.
struct CharacterVariant {
    // May be unset, as in a default-constructed variant. Test it before calling anything that
    // needs Element().
    std::optional<EnumElementType> ElementType;
    std::string MasterId;
    bool ColorFlag = false;

    CharacterVariant() = default;
    CharacterVariant(std::string characterId, std::optional<EnumElementType> elementType, bool colorFlag)
        : ElementType(elementType), MasterId(std::move(characterId)), ColorFlag(colorFlag) {}
    const data::Character& GetCharacter() const;  // the empty row when there is none
    // Throws std::bad_optional_access when no element is set, instead of quietly picking one.
    EnumElementType Element() const { return ElementType.value(); }
    // The reference points into the master row and not into the variant, so it may outlive the
    // variant but not the row.
    const std::string& ModelName() const {
        return ColorFlag ? GetCharacter().ColorModelName : GetCharacter().ModelName;
    }
    const std::string& BaseModelName() const { return GetCharacter().ModelName; }
    // Ignores ColorFlag: both colours share the icon of the base model.
    const std::string& IconName() const { return GetCharacter().ModelName; }
    EnumElementType OriginalElement() const { return GetCharacter().Element(); }
    // False when no element is set, since an empty optional differs from every value.
    bool IsOriginalElement() const { return ElementType == OriginalElement(); }
    // Returns a new string, since the placeholder is replaced with this variant's element.
    std::string DioramaId() const;
    float GetAbilityRate() const;  // below 1 in another element than the character's own
    FIELDS(CharacterVariant, ElementType, MasterId, ColorFlag)
};

// What a character gains with a rank.
struct CharacterRankContentRelease {
    std::string Id;
    int64_t ReleaseKey = 0;
    int Rank = 0;
    // Kept as a number, so cast it before comparing it with the enum.
    int Content = 0;  // an EnumCharacterRankContent
    std::string ContentNameTextId;

    static const CharacterRankContentRelease Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(CharacterRankContentRelease, Id, ReleaseKey, Rank, Content, ContentNameTextId)
};

// The rates of one curve at one level. There is no id of its own, so the curve name together with
// the level tells rows apart, and IsEmpty() tests the name.
struct GrowthGroup {
    std::string GrowthType;  // the name of a StatusCurveType
    int Level = 0;
    // Check the size before indexing, as the list is as long as the row makes it.
    std::vector<float> GrowthRates;  // by rarity
    int64_t ReleaseKey = 0;

    static const GrowthGroup Empty;
    bool IsEmpty() const { return GrowthType.empty(); }
    FIELDS(GrowthGroup, GrowthType, Level, GrowthRates, ReleaseKey)
};

// One step of a level table. Many rows share a GroupId, so it takes the level as well to find one.
struct LevelGroup {
    std::string GroupId;  // "character" or "ornament"
    int Level = 0;
    int Exp = 0;  // needed to reach the level
    int64_t ReleaseKey = 0;

    static const LevelGroup Empty;
    bool IsEmpty() const { return GroupId.empty(); }
    FIELDS(LevelGroup, GroupId, Level, Exp, ReleaseKey)
};

struct MaxLevel {
    // Tells which kind of item the limit is for, so Rarity and Rank alone are not enough to choose
    // a row.
    std::optional<EnumVignetteItemType> Type;
    std::string Id;
    int Rarity = 0;
    int Rank = 0;
    int Level = 0;

    static const MaxLevel Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(MaxLevel, Type, Id, Rarity, Rank, Level)
};

// What a material gives.
struct TrainingExp {
    // Separates the materials for characters from those for ornaments, which may have the same
    // rarity and rank.
    std::optional<EnumTrainingExpType> Type;
    std::string Id;
    int Rarity = 0;
    int Rank = 0;
    int64_t TrainingExpAmount = 0;

    static const TrainingExp Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(TrainingExp, Type, Id, Rarity, Rank, TrainingExpAmount)
};

struct TalentRankBonus {
    std::string Id;
    int64_t ReleaseKey = 0;
    int Rank = 0;
    // Is 0 in Empty, so a rank without a row brings no rate.
    float Rate = 0;

    static const TalentRankBonus Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(TalentRankBonus, Id, ReleaseKey, Rank, Rate)
};

struct VignetteCharacterMultiplier {
    std::string Id;
    int64_t ReleaseKey = 0;
    int Rank = 0;
    // The factors start at 0 and not at 1. A status of 200 times the factor in Empty would be 0,
    // while with Default it stays 200, so use Default where no multiplier applies.
    float HpMultiplier = 0;
    float AttackMultiplier = 0;
    float DefenseMultiplier = 0;
    float WisdomMultiplier = 0;
    float LuckMultiplier = 0;
    float SpeedMultiplier = 0;

    static const VignetteCharacterMultiplier Empty;
    bool IsEmpty() const { return Id.empty(); }
    static const VignetteCharacterMultiplier Default;  // changes nothing
    FIELDS(VignetteCharacterMultiplier, Id, ReleaseKey, Rank, HpMultiplier, AttackMultiplier,
           DefenseMultiplier, WisdomMultiplier, LuckMultiplier, SpeedMultiplier)
};

}  // namespace game::data
