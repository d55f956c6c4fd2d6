/*
 * Defines the data for reading a story and for moving through the tutorial. Several tutorial
 * requests are empty and ask for a fixed step by their type alone, while others carry an id or a
 * progress text. The replies that add characters or ornaments also bring the picture book records
 * and a fund pass, so a caller can update these together. Not every request has a reply struct of
 * its own in this header. FIELDS names the members of each struct again, in declared order.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserDungeon.h"

// Stories and the tutorial.
namespace game::data {

struct ScenarioReadPostRequest {
    std::string RewardScenarioId;
    std::string DungeonId;
    // A plain int, while UserLoginPostDefaultResponse holds its dungeon type as EnumDungeonType.
    // The compiler therefore does not limit this to known values, and zero is what a fresh request
    // sends.
    int DungeonType = 0;
    FIELDS(ScenarioReadPostRequest, RewardScenarioId, DungeonId, DungeonType)
};

struct ScenarioReadPostDefaultResponse {
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    // Optional, so a story can be read without a dungeon record coming back.
    std::optional<data::UserDungeon> UserDungeon;
    FIELDS(ScenarioReadPostDefaultResponse, DisplayObtainInfos, UserDungeon)
};

struct TutorialAddFormationCharactersGetRequest {
    FIELDS(TutorialAddFormationCharactersGetRequest)
};

struct TutorialAddFormationOrnamentsGetRequest {
    FIELDS(TutorialAddFormationOrnamentsGetRequest)
};

struct TutorialAddLevelUpCharactersGetRequest {
    FIELDS(TutorialAddLevelUpCharactersGetRequest)
};

struct TutorialAddRankupCharactersGetRequest {
    FIELDS(TutorialAddRankupCharactersGetRequest)
};

struct TutorialEndInGameTutorialQuestPostRequest {
    std::string Id;
    FIELDS(TutorialEndInGameTutorialQuestPostRequest, Id)
};

struct TutorialGetProgressGetRequest {
    FIELDS(TutorialGetProgressGetRequest)
};

struct TutorialSetProgressFreePostRequest {
    // Free text to the compiler, so a misspelt step is not caught here.
    std::string Progress;
    FIELDS(TutorialSetProgressFreePostRequest, Progress)
};

// Matches TutorialSetProgressFreePostRequest member for member, yet the two are separate calls and
// cannot be swapped.
struct TutorialSetProgressPostRequest {
    std::string Progress;
    FIELDS(TutorialSetProgressPostRequest, Progress)
};

struct TutorialAddFormationOrnamentsGetDefaultResponse {
    // Ornaments only. The level-up reply below has the same shape but holds characters in this
    // place.
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(TutorialAddFormationOrnamentsGetDefaultResponse, UserOrnaments, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct TutorialAddLevelUpCharactersGetDefaultResponse {
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(TutorialAddLevelUpCharactersGetDefaultResponse, UserCharacters, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct TutorialEndInGameTutorialQuestPostDefaultResponse {
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> AddUserCharacters;
    // Member and type share the name TutorialStatus, hence the data:: prefix.
    std::optional<data::TutorialStatus> TutorialStatus;
    // Empty when no character is named. Nothing here guarantees that the id also occurs in
    // AddUserCharacters, so a lookup must allow for no match.
    std::string AddFormationUserCharacterId;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(TutorialEndInGameTutorialQuestPostDefaultResponse, UserParameter, AddUserCharacters,
           TutorialStatus, AddFormationUserCharacterId, UserPictureBooks, UserPictureBookCharacters,
           UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct TutorialGetProgressGetDefaultResponse {
    std::optional<data::TutorialStatus> TutorialStatus;
    FIELDS(TutorialGetProgressGetDefaultResponse, TutorialStatus)
};

struct TutorialSetProgressPostDefaultResponse {
    // The only content of this reply, and it may be absent, so an empty reply is a valid one.
    std::optional<data::InviteData> InviteData;
    FIELDS(TutorialSetProgressPostDefaultResponse, InviteData)
};

}  // namespace game::data
