/*
 * Describes characters and ornaments as copies: each owned one has its own id and points to its
 * kind by a master id. Stored fields hold what differs between copies, while the methods fetch the
 * rest from the master tables or calculate it. The friend versions carry only what is needed to
 * show another player's copy, without an id, flags or training methods. The owned types keep
 * matching member names, because shared templates in the source file work on both.
 */
#pragma once

#include "data/records/Enumerations.h"
#include "data/records/Talent.h"
#include "data/records/Times.h"

// The characters and ornaments that the player owns, and those that other players show.
namespace game::data {

// Declared only, though it is returned by value below. Code that calls those methods must include
// its full definition.
class CharacterStatusCalculator;
struct Character;
struct CharacterVariant;
struct Diorama;
struct MaxLevel;
struct Ornament;
struct OrnamentVariant;
struct Skill;

struct UserCharacter {
    // GetElementType reads an unset value as Unknown.
    std::optional<EnumElementType> ElementType;
    std::string Id;  // of this copy
    std::string CharacterId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    // Stored with the copy, whereas the special skill comes from the master row.
    std::string SkillId;
    // Holds the favourite mark under number 1. Change it through SetFavorite, so that the other
    // flags are kept.
    int Flags = 0;
    int SaleAmount = 0;
    // When unset, the calculators use a talent of zeros. The data:: prefix is needed because the
    // member hides the type's name.
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;
    DateTime CreatedAt;

    static const UserCharacter Empty;
    // One that the client makes. Without an id it gets a new one, without an element the character's own.
    static UserCharacter Create(const std::string& masterId, int rank, const std::string& uniqueId, int level,
                                std::optional<EnumElementType> elementType = std::nullopt,
                                bool colorFlag = false);

    // One missing id is enough. A copy with a valid CharacterId but no Id of its own is empty too.
    bool IsEmpty() const { return Id.empty() || CharacterId.empty(); }
    EnumElementType GetElementType() const { return ElementType.value_or(EnumElementType::Unknown); }
    const std::string& GetMasterId() const { return CharacterId; }
    int GetRank() const { return Rank; }
    int GetRarity() const;
    DioramaPlacementType GetDioramaPlacementType() const { return DioramaPlacementType::Character; }

    const Character& MasterData() const;  // the empty row when there is none, as the others
    const Skill& SkillMasterData() const;
    const Skill& SpecialSkillMasterData() const;
    data::CharacterVariant CharacterVariant() const;
    const Diorama& DioramaMasterData() const;
    float CharacterRadius() const;

    data::CharacterStatusCalculator CharacterStatusCalculator() const;
    data::CharacterStatusCalculator GetCalculatorForLevel(int level) const;
    int64_t CalcMaxHP() const;
    int CalcAttack() const;
    int CalcDefense() const;
    int CalcWisdom() const;
    int CalcLuck() const;
    int CalcSpeed() const;

    // Depends on rank and rarity, so it can change when the rank does.
    int MaxLevel() const;
    // An exact comparison, which searches the level table on each call. A copy at its cap may stop
    // being so once its rank goes up.
    bool IsMaxLevel() const { return Level == MaxLevel(); }
    // A fixed limit that needs no table: rank 6 is not yet the highest, 7 is.
    bool IsMaxRank() const { return Rank > 6; }
    int64_t LevelUpExp() const;   // for the next level
    int64_t TrainingExp() const;  // that it gives as a material
    int TrainingCoin() const;
    bool IsExpMaterial() const;
    bool IsRankUpMaterial() const;
    // Covers both kinds of material, those for experience and those for rank.
    bool IsReinforceCharacter() const { return IsExpMaterial() || IsRankUpMaterial(); }
    // True also for golden, favourite and placed copies, not only for materials, so a false answer
    // means that none of these reasons applies.
    bool CannotUseMaterialForRankUp() const;

    std::string EffectCubeModelName() const;
    std::string DropEffectName() const;
    std::string BossDropEffectName() const;
    bool Favorite() const { return NetUtil::GetFlag(Flags, 1); }
    void SetFavorite(bool value) { NetUtil::SetFlag(Flags, 1, value); }
    DateTimeOffset CreatedAtOffset() const { return Utc(CreatedAt); }

    FIELDS(UserCharacter, ElementType, Id, CharacterId, Rank, Level, Exp, SkillId, Flags, SaleAmount, Talent,
           ColorFlag, CreatedAt)
};

// Mirrors UserCharacter but has no skills and no status calculator. Id, ColorFlag, Favorite and
// the material tests must keep their names, as the shared check for spending uses them on both
// types.
struct UserOrnament {
    // Used for OrnamentVariant only; GetElementType ignores it.
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string OrnamentId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    int Flags = 0;
    int SaleAmount = 0;
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;
    DateTime CreatedAt;

    // Both ids are empty, so IsEmpty is true for it.
    static const UserOrnament Empty;
    // Unlike for a character, the level is limited to the cap for the rank and rarity.
    static UserOrnament Create(const std::string& masterId, int rank, const std::string& uniqueId, int level);

    bool IsEmpty() const { return Id.empty() || OrnamentId.empty(); }
    EnumElementType GetElementType() const;  // the kind's, whatever the copy says
    const std::string& GetMasterId() const { return OrnamentId; }
    int GetRank() const { return Rank; }
    int GetRarity() const;
    DioramaPlacementType GetDioramaPlacementType() const { return DioramaPlacementType::Ornament; }

    const Ornament& MasterData() const;
    data::OrnamentVariant OrnamentVariant() const;
    // Refers to a string in the master row, so it stays valid only as long as that row.
    const std::string& ModelName() const;  // a golden one has its own

    int MaxLevel() const;
    // Several rows for one rarity, one of which MaxLevel picks by rank. The vector is new on each
    // call, but the rows behind it are shared.
    std::vector<const data::MaxLevel*> MaxLevels() const;  // by rank, of its rarity
    bool IsMaxLevel() const { return Level == MaxLevel(); }
    bool IsMaxRank() const { return Rank > 6; }
    // At the cap this gives the amount for the cap itself, as there is no further level to ask
    // for.
    int64_t LevelUpExp() const;
    int64_t TrainingExp() const;
    int TrainingCoin() const;
    bool IsExpMaterial() const;
    bool IsRankUpMaterial() const;
    bool CannotUseMaterialForRankUp() const;

    std::string EffectCubeModelName() const;
    std::string DropEffectName() const;
    std::string BossDropEffectName() const;
    bool Favorite() const { return NetUtil::GetFlag(Flags, 1); }
    void SetFavorite(bool value) { NetUtil::SetFlag(Flags, 1, value); }
    DateTimeOffset CreatedAtOffset() const { return Utc(CreatedAt); }

    FIELDS(UserOrnament, ElementType, Id, OrnamentId, Rank, Level, Exp, Flags, SaleAmount, Talent, ColorFlag,
           CreatedAt)
};

// Another player's character. Without an id it cannot be matched to one copy, only to a kind
// through CharacterId.
struct UserFriendCharacter {
    std::optional<EnumElementType> ElementType;
    std::string CharacterId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    std::string SkillId;
    // May be missing; the calculator then counts each talent as 0.
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;

    const Character& MasterData() const;
    data::CharacterVariant CharacterVariant() const;
    data::CharacterStatusCalculator CharacterStatusCalculator() const;
    const Diorama& DioramaMasterData() const;
    FIELDS(UserFriendCharacter, ElementType, CharacterId, Rank, Level, Exp, SkillId, Talent, ColorFlag)
};

// Another player's ornament. It offers the caps for its rarity as a list, and the caller has to
// pick the row for Rank.
struct UserFriendOrnament {
    std::optional<EnumElementType> ElementType;
    std::string OrnamentId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;

    const Ornament& MasterData() const;
    data::OrnamentVariant OrnamentVariant() const;
    std::vector<const data::MaxLevel*> MaxLevels() const;
    FIELDS(UserFriendOrnament, ElementType, OrnamentId, Rank, Level, Exp, Talent, ColorFlag)
};

}  // namespace game::data
