#pragma once

#include "data/model/Enumerations.h"
#include "data/model/Talent.h"
#include "data/model/Times.h"

// The characters and ornaments that the player owns, and those that other players show.
namespace game::data {

struct UserCharacter {
    std::optional<EnumElementType> ElementType;
    std::string Id;  // of this copy
    std::string CharacterId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    std::string SkillId;
    int Flags = 0;
    int SaleAmount = 0;
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;
    DateTime CreatedAt;

    static const UserCharacter Empty;
    bool IsEmpty() const { return Id.empty() || CharacterId.empty(); }
    EnumElementType GetElementType() const { return ElementType.value_or(EnumElementType::Unknown); }
    bool IsMaxRank() const { return Rank > 6; }
    const std::string& GetMasterId() const { return CharacterId; }
    int GetRank() const { return Rank; }
    bool Favorite() const { return NetUtil::GetFlag(Flags, 1); }
    void SetFavorite(bool value) { NetUtil::SetFlag(Flags, 1, value); }
    DateTimeOffset CreatedAtOffset() const { return Utc(CreatedAt); }

    FIELDS(UserCharacter, ElementType, Id, CharacterId, Rank, Level, Exp, SkillId, Flags, SaleAmount, Talent,
           ColorFlag, CreatedAt)
};

struct UserOrnament {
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

    static const UserOrnament Empty;
    bool IsEmpty() const { return Id.empty() || OrnamentId.empty(); }
    bool IsMaxRank() const { return Rank > 6; }
    const std::string& GetMasterId() const { return OrnamentId; }
    int GetRank() const { return Rank; }
    bool Favorite() const { return NetUtil::GetFlag(Flags, 1); }
    void SetFavorite(bool value) { NetUtil::SetFlag(Flags, 1, value); }
    DateTimeOffset CreatedAtOffset() const { return Utc(CreatedAt); }

    FIELDS(UserOrnament, ElementType, Id, OrnamentId, Rank, Level, Exp, Flags, SaleAmount, Talent, ColorFlag,
           CreatedAt)
};

struct UserFriendCharacter {
    std::optional<EnumElementType> ElementType;
    std::string CharacterId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    std::string SkillId;
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;
    FIELDS(UserFriendCharacter, ElementType, CharacterId, Rank, Level, Exp, SkillId, Talent, ColorFlag)
};

struct UserFriendOrnament {
    std::optional<EnumElementType> ElementType;
    std::string OrnamentId;
    int Rank = 0;
    int Level = 0;
    int64_t Exp = 0;
    std::optional<data::Talent> Talent;
    bool ColorFlag = false;
    FIELDS(UserFriendOrnament, ElementType, OrnamentId, Rank, Level, Exp, Talent, ColorFlag)
};

}  // namespace game::data
