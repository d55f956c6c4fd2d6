/*
 * Holds the plain structs that carry the result of a dungeon call from the mapper to the caller.
 * They contain data only, and members without a value from the server stay an empty string, list
 * or optional, or false. The mapper fills them with designated initializers, so reordering members
 * means reordering the lists there as well, and giving a struct a constructor would stop those
 * lists from compiling. The two end models also inherit from IPictureBookResponseModel.
 */
#pragma once

#include "data/requests/DungeonRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Answers to what happens to dungeons: playing, clues, raids, sharing and placing.
namespace game::remote {

struct DungeonStartPostDefaultModel {
    std::string PlayToken;
    std::optional<data::UserDungeon> StartDungeon;
    std::optional<data::DungeonPlayStatus> PlayStatus;
    std::optional<data::UserItem> ShareTicket;
    // The data:: prefix is needed because the member has the same name as its type; it makes clear
    // that the type in the namespace is meant.
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserFundPass> UserFundPasses;
    std::string MasterFixedLocationQuestId;
    std::optional<data::TutorialStatus> TutorialStatus;
    std::string LastPlayAreaId;
};

// Differs from the ordinary start model by three members that are missing: ShareTicket,
// MasterFixedLocationQuestId and TutorialStatus.
struct DungeonFreeStartPostDefaultModel {
    std::string PlayToken;
    std::optional<data::UserDungeon> StartDungeon;
    std::optional<data::DungeonPlayStatus> PlayStatus;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserFundPass> UserFundPasses;
    std::string LastPlayAreaId;
};

struct DungeonResumePostDefaultModel {
    std::string PlayToken;
    std::optional<data::UserDungeon> StartDungeon;
    std::optional<data::DungeonPlayStatus> PlayStatus;
    std::optional<data::UserItem> ShareTicket;
    std::optional<data::PositionLotteryParameter> PositionLotteryParameter;
    std::optional<data::UserParameter> UserParameter;
    // Both start calls and the end calls send a string of this name; here it comes back to the
    // caller on resume.
    std::string SurveyLog;
    std::string FormationId;
    std::string MasterFixedLocationQuestId;
};

struct DungeonContinuePostDefaultModel {
    std::optional<data::DungeonPlayStatus> PlayStatus;
    std::optional<data::UserParameter> UserParameter;
};

// The base class is not part of the mapper's initializer list; the finished model goes through
// WithPictureBook before it is returned.
struct DungeonEndPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserDungeon> EndDungeon;
    std::vector<data::UserDungeon> DiscoveryDungeons;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> AddUserCharacters;
    std::vector<data::UserOrnament> AddUserOrnaments;
    std::string ScreenshotUploadUrl;
    bool ExistsNextMainDungeon = false;
    std::vector<data::UserItem> UserItems;
    // Filled from the response's RemoveUserDungeons, without the Response prefix.
    std::vector<data::UserDungeon> ResponseRemoveUserDungeons;
    std::vector<data::UserClue> AvailableClues;
    std::vector<data::UserClue> ClueHistories;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::vector<data::InGameNotice> InGameNotices;
    std::vector<data::UserCharacter> HiddenAddUserCharacters;
    std::optional<data::TutorialStatus> TutorialStatus;
    std::vector<data::UserFixedLocationQuest> UserFixedLocationQuests;
    bool IsAddShop = false;
    // Being optional, this can tell a missing count from a count of 0, so test it before reading
    // the number.
    std::optional<int> EventItemBaseCount;
    std::optional<int> EventItemObtainCount;
    std::optional<data::EventRanking> EventRanking;
    std::string AddFormationUserCharacterId;
    std::optional<data::SevenDaysMissionParameter> SevenDaysMissionParameter;
};

struct DungeonRaidEndPostDefaultModel : IPictureBookResponseModel {
    std::optional<data::UserDungeon> UserDungeon;
    std::optional<data::UserRaidDungeon> UserRaidDungeon;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    // The scores are optional as well: a raid score of 0 is a value, an empty one means there is
    // none. A difference between before and after needs both to be present.
    std::optional<int> BeforeEventRaidScore;
    std::optional<int> AfterEventRaidScore;
    std::optional<int> NextGoalScore;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::optional<int> EventItemBaseCount;
    std::optional<int> EventItemObtainCount;
};

struct DungeonSetDungeonInfoPostDefaultModel {
    std::optional<data::UserDungeon> UserDungeon;
};

// The list counterpart of the model above, which holds at most one dungeon.
struct DungeonSetDungeonInfosPostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
};

struct DungeonSetDungeonPositionPostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
};

struct DungeonSelectCluePostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
    std::vector<data::UserFixedLocationQuest> UserFixedLocationQuests;
    std::vector<data::UserItem> UserItems;
};

struct DungeonClueReDrawAdPostDefaultModel {
    std::vector<data::UserClue> AvailableClues;
};

struct DungeonRaidInfoPostDefaultModel {
    std::optional<data::UserRaidDungeon> UserRaidDungeon;
};

struct DungeonRemovePostDefaultModel {
    std::vector<data::UserItem> UserItems;
    // Optional, so a receiver has to check that there is a dungeon before using it.
    std::optional<data::UserDungeon> RemovedUserDungeon;
};

// Result of sharing automatically and also of opening a popup quest, so changes to it reach both
// callers.
struct DungeonAutoSharePostDefaultModel {
    std::optional<data::UserDungeon> UserDungeon;
    std::vector<data::UserDungeon> RemoveUserDungeons;
    std::optional<data::AutoShareableDungeon> AutoShareableDungeon;
    std::optional<data::ShareableDungeonInfo> ShareableDungeonInfo;
};

}  // namespace game::remote
