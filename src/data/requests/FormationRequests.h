/*
 * Declares the message bodies for saving formations and for training characters and ornaments. A
 * training request names one base by id and the materials to spend on it, except the super bulk
 * form, which sends a list of items. The training answers return the updated records, the money
 * used and the ids of removed materials, so that a caller can bring its own copy into line. As
 * FIELDS repeats the members by name, a change to a struct has to be made in both places.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Enumerations.h"
#include "data/records/PictureBook.h"
#include "data/records/Social.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserFormation.h"

// Formations and training.
namespace game::data {

struct FormationGetAllGetRequest {
    FIELDS(FormationGetAllGetRequest)
};

// Describes one formation, while the response returns a list of them, so the caller should be
// ready to update more than the formation it sent.
struct FormationSetPostRequest {
    int FormationNo = 0;
    std::string Id;
    std::vector<std::string> UserCharacterIds;
    std::vector<std::string> UserOrnamentIds;
    // Unset leaves the favourite unmentioned. A plain int could not do that, because its default 0
    // would read as a formation number.
    std::optional<int> FavoriteFormationNo;
    FIELDS(FormationSetPostRequest, FormationNo, Id, UserCharacterIds, UserOrnamentIds, FavoriteFormationNo)
};

struct FormationFavoritePostDefaultResponse {
    std::vector<UserFormation> UserFormations;
    FIELDS(FormationFavoritePostDefaultResponse, UserFormations)
};

struct FormationSetPostDefaultResponse {
    std::vector<UserFormation> UserFormations;
    FIELDS(FormationSetPostDefaultResponse, UserFormations)
};

struct TrainingBulkRankUpPostRequest {
    EnumVignetteItemType Type{};
    std::string BaseId;
    std::vector<std::string> MaterialIds;
    // Is separate from MaterialIds, and the type ties neither length to the other, so do not index
    // one by the other's size.
    std::vector<int> CountByRank;
    FIELDS(TrainingBulkRankUpPostRequest, Type, BaseId, MaterialIds, CountByRank)
};

struct TrainingLevelUpPostRequest {
    EnumVignetteItemType Type{};
    std::string BaseId;
    std::vector<std::string> MaterialIds;
    // Is 64 bits wide while UseMoney is an int: a balance of 3000000000 fits here but not in a
    // 32-bit int. Compare the two in 64 bits, without narrowing the balance.
    int64_t CurrentMoney = 0;
    int UseMoney = 0;
    // Has three states: unset, false and true. Testing the optional itself asks whether a value is
    // present, so an optional holding false still counts as true in an if.
    std::optional<bool> IsTutorial;
    FIELDS(TrainingLevelUpPostRequest, Type, BaseId, MaterialIds, CurrentMoney, UseMoney, IsTutorial)
};

// Sends no money figures, unlike the level-up request; the amount used is found in the response.
// IsTutorial is a plain bool here, so it has no unset state.
struct TrainingRankUpPostRequest {
    EnumVignetteItemType Type{};
    std::string BaseId;
    std::vector<std::string> MaterialIds;
    bool IsTutorial = false;
    FIELDS(TrainingRankUpPostRequest, Type, BaseId, MaterialIds, IsTutorial)
};

// Has no Type or BaseId of its own, since the work is described by the entries of RankUpItems.
struct TrainingSuperBulkRankUpPostRequest {
    bool IsCalculateExplorerPower = false;
    std::vector<BulkRankUpItem> RankUpItems;
    FIELDS(TrainingSuperBulkRankUpPostRequest, IsCalculateExplorerPower, RankUpItems)
};

struct TrainingUpdateSkillPostRequest {
    std::string BaseId;
    std::vector<std::string> MaterialIds;
    int64_t CurrentMoney = 0;
    int UseMoney = 0;
    FIELDS(TrainingUpdateSkillPostRequest, BaseId, MaterialIds, CurrentMoney, UseMoney)
};

struct TrainingLevelUpPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    // Character and ornament are independent optionals, and the type allows both, one or neither
    // to be set. Check each before use.
    std::optional<data::UserCharacter> UserCharacter;
    std::optional<data::UserOrnament> UserOrnament;
    int AddLevel = 0;
    int AddExp = 0;
    int AddBaseExp = 0;
    int UseMoney = 0;
    int BonusType = 0;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<UserFormation> UserFormations;
    FIELDS(TrainingLevelUpPostDefaultResponse, UserParameter, UserCharacter, UserOrnament, AddLevel, AddExp,
           AddBaseExp, UseMoney, BonusType, RemoveMaterialIds, UserFormations)
};

// Goes beyond the level-up response with picture book lists, a fund pass and a flag for a newly
// opened area, so a rank-up touches more of the caller's state.
struct TrainingRankUpPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserCharacter> UserCharacter;
    std::optional<data::UserOrnament> UserOrnament;
    int AddRank = 0;
    int UseMoney = 0;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<UserFormation> UserFormations;
    bool IsOpenedPopArea = false;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<data::UserFundPass> UserFundPass;
    FIELDS(TrainingRankUpPostDefaultResponse, UserParameter, UserCharacter, UserOrnament, AddRank, UseMoney,
           RemoveMaterialIds, UserFormations, IsOpenedPopArea, UserPictureBooks, UserPictureBookCharacters,
           UserPictureBookOrnaments, UserFundPass)
};

// Returns lists where the single rank-up has one character and one ornament. AddRank and UseMoney
// remain single numbers for the whole answer, so they cannot be split per entry.
struct TrainingSuperBulkRankUpPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    int AddRank = 0;
    int UseMoney = 0;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<UserFormation> UserFormations;
    bool IsOpenedPopArea = false;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<data::UserFundPass> UserFundPass;
    FIELDS(TrainingSuperBulkRankUpPostDefaultResponse, UserParameter, UserCharacters, UserOrnaments, AddRank,
           UseMoney, RemoveMaterialIds, UserFormations, IsOpenedPopArea, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments, UserFundPass)
};

// Has no ornament member, and its request has no Type, so skill training deals with characters
// alone.
struct TrainingUpdateSkillPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::optional<data::UserCharacter> UserCharacter;
    bool Inherited = false;
    std::string BaseSkillId;
    int UseMoney = 0;
    std::vector<std::string> RemoveMaterialIds;
    std::vector<UserFormation> UserFormations;
    FIELDS(TrainingUpdateSkillPostDefaultResponse, UserParameter, UserCharacter, Inherited, BaseSkillId,
           UseMoney, RemoveMaterialIds, UserFormations)
};

}  // namespace game::data
