/*
 * Plain data for starting, resuming, continuing, ending and retiring from dungeon plays, for
 * sharing dungeons, choosing clues and setting dungeons on the world map. A play is tied together
 * by its PlayToken: the start and resume answers hold one, and the resume, continue, end and
 * retire requests take one. Ends report what was gained, and their answers bring the player's
 * changed records. An optional can be told apart from a zero or false value, while a plain string
 * or vector that was left out just looks empty. Nothing is checked here, so the caller has to fill
 * in a request completely.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/BattleLog.h"
#include "data/records/DungeonPlay.h"
#include "data/records/Enumerations.h"
#include "data/records/Events.h"
#include "data/records/Notices.h"
#include "data/records/PictureBook.h"
#include "data/records/Positions.h"
#include "data/records/Social.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"
#include "data/records/UserDungeon.h"

// Playing dungeons and quests, and placing them on the world map.
namespace game::data {

struct DungeonAutoSharePostRequest {
    std::string FriendId;
    std::string FriendUserId;
    std::string ShareableId;
    // Unset is a third state beside true and false; test that it has a value before reading it.
    std::optional<bool> ByNonPlayableUser;
    FIELDS(DungeonAutoSharePostRequest, FriendId, FriendUserId, ShareableId, ByNonPlayableUser)
};

struct DungeonClueReDrawAdPostRequest {
    std::string VerificationId;
    std::string VerificationDigest;
    std::optional<bool> AdSkipped;
    FIELDS(DungeonClueReDrawAdPostRequest, VerificationId, VerificationDigest, AdSkipped)
};

// One Id goes together with a list of quest dungeon ids, which may be empty.
struct DungeonDisapperEndPostRequest {
    std::string Id;
    std::vector<std::string> UserQuestDungeonIds;
    FIELDS(DungeonDisapperEndPostRequest, Id, UserQuestDungeonIds)
};

// Starts without the id of a dungeon. The place is described instead, by area, section, biome and
// position, together with a difficulty; the answer's StartDungeon then tells which dungeon is
// played.
struct DungeonFreeStartPostRequest {
    std::string AreaId;
    // The type doesn't fix the number of coordinates, and the default is an empty list rather than
    // the origin. Check the size before indexing.
    std::vector<float> Position;
    std::string BiomeName;
    std::string UserFormationId;
    bool ExistsCloud = false;
    int UseStamina = 0;
    std::string SectionId;
    std::vector<PositionSamplingResult> PositionSamplingResults;
    std::string SurveyLog;
    int DifficultyLevel = 0;
    FIELDS(DungeonFreeStartPostRequest, AreaId, Position, BiomeName, UserFormationId, ExistsCloud, UseStamina,
           SectionId, PositionSamplingResults, SurveyLog, DifficultyLevel)
};

struct DungeonMainContinuePostRequest {
    std::string PlayToken;
    FIELDS(DungeonMainContinuePostRequest, PlayToken)
};

// Closes a main dungeon play. Unlike the quest and raid ends it also carries UserClouds, so the
// three requests can't be filled by one shared routine without regard to their differences.
struct DungeonMainEndPostRequest {
    std::string PlayToken;
    int Coin = 0;
    // The type is written with data:: because the member has the same name; without it the name
    // would mean two things within the struct, which C++ doesn't allow. The same holds for the
    // other members named like their type.
    std::optional<data::SurveyPoint> SurveyPoint;
    // Ids alone: what the drops contain isn't sent along.
    std::vector<std::string> DropIds;
    std::optional<data::InGameLog> InGameLog;
    std::string SurveyLog;
    std::vector<UserCloud> UserClouds;
    std::optional<data::BattleLog> BattleLog;
    std::vector<std::string> DiscoverySkillIds;
    FIELDS(DungeonMainEndPostRequest, PlayToken, Coin, SurveyPoint, DropIds, InGameLog, SurveyLog, UserClouds,
           BattleLog, DiscoverySkillIds)
};

struct DungeonMainRetirePostRequest {
    std::string PlayToken;
    FIELDS(DungeonMainRetirePostRequest, PlayToken)
};

struct DungeonManualSharePostRequest {
    std::string UserId;
    std::string FriendUserId;
    std::string ShareableFriendId;
    std::string ShareableId;
    FIELDS(DungeonManualSharePostRequest, UserId, FriendUserId, ShareableFriendId, ShareableId)
};

struct DungeonOpenPopupQuestPostRequest {
    std::string Id;
    std::vector<float> Position;
    FIELDS(DungeonOpenPopupQuestPostRequest, Id, Position)
};

struct DungeonQuestContinuePostRequest {
    std::string PlayToken;
    FIELDS(DungeonQuestContinuePostRequest, PlayToken)
};

// The same report as for a main dungeon, less the UserClouds.
struct DungeonQuestEndPostRequest {
    std::string PlayToken;
    int Coin = 0;
    std::optional<data::SurveyPoint> SurveyPoint;
    std::vector<std::string> DropIds;
    std::optional<data::InGameLog> InGameLog;
    std::string SurveyLog;
    std::optional<data::BattleLog> BattleLog;
    std::vector<std::string> DiscoverySkillIds;
    FIELDS(DungeonQuestEndPostRequest, PlayToken, Coin, SurveyPoint, DropIds, InGameLog, SurveyLog, BattleLog,
           DiscoverySkillIds)
};

struct DungeonQuestRetirePostRequest {
    std::string PlayToken;
    FIELDS(DungeonQuestRetirePostRequest, PlayToken)
};

// A raid also reports the Damage done, but has neither UserClouds nor DiscoverySkillIds.
struct DungeonRaidEndPostRequest {
    std::string PlayToken;
    int Coin = 0;
    // An int, so a total kept in a wider type has to fit its range before it is stored here.
    int Damage = 0;
    std::optional<data::BattleLog> BattleLog;
    std::optional<data::SurveyPoint> SurveyPoint;
    std::vector<std::string> DropIds;
    std::optional<data::InGameLog> InGameLog;
    std::string SurveyLog;
    FIELDS(DungeonRaidEndPostRequest, PlayToken, Coin, Damage, BattleLog, SurveyPoint, DropIds, InGameLog,
           SurveyLog)
};

struct DungeonRaidInfoPostRequest {
    std::string Id;
    FIELDS(DungeonRaidInfoPostRequest, Id)
};

// Has no members, so FIELDS gets the struct's name alone and the macro has to accept an empty
// list. The struct is still needed, as RECORDS names it like the others.
struct DungeonRaidResultsPostRequest {
    FIELDS(DungeonRaidResultsPostRequest)
};

struct DungeonRemovePostRequest {
    std::string Id;
    FIELDS(DungeonRemovePostRequest, Id)
};

struct DungeonResumePostRequest {
    std::string PlayToken;
    FIELDS(DungeonResumePostRequest, PlayToken)
};

// Picks a single clue, though its answer can bring several dungeons and fixed location quests.
struct DungeonSelectCluePostRequest {
    std::string UserClueId;
    std::vector<UserCloud> UserClouds;
    FIELDS(DungeonSelectCluePostRequest, UserClueId, UserClouds)
};

// Moves any number of dungeons at once; each element of the list describes one of them.
struct DungeonSetDungeonPositionPostRequest {
    std::vector<DungeonPosition> DungeonPositions;
    FIELDS(DungeonSetDungeonPositionPostRequest, DungeonPositions)
};

// Sends no position, area or biome for the dungeon, just its Id and the clouds, whereas the quest
// request further down describes the whole place.
struct DungeonSetMainDungeonInfoPostRequest {
    std::string Id;
    std::vector<UserCloud> UserClouds;
    FIELDS(DungeonSetMainDungeonInfoPostRequest, Id, UserClouds)
};

struct DungeonSetMainDungeonInfosPostRequest {
    // The elements are SetMainDungeonInfo here but SetDungeonInfo in the quest request, although
    // both members are called SetDungeonInfos. The lists can't be exchanged.
    std::vector<SetMainDungeonInfo> SetDungeonInfos;
    // One list for the whole request, not one for each dungeon.
    std::vector<UserCloud> UserClouds;
    FIELDS(DungeonSetMainDungeonInfosPostRequest, SetDungeonInfos, UserClouds)
};

// Describes the place as the quest request below does, but without UserClouds. The strings stand
// in another order here, so fill them by name: a positional initializer copied from one struct to
// the other would compile and swap the values.
struct DungeonSetPopQuestInfoPostRequest {
    std::string Id;
    std::vector<float> Position;
    std::string SectionId;
    std::string WorldMapTagName;
    std::string AreaId;
    std::string BiomeName;
    FIELDS(DungeonSetPopQuestInfoPostRequest, Id, Position, SectionId, WorldMapTagName, AreaId, BiomeName)
};

struct DungeonSetQuestDungeonInfoPostRequest {
    std::string Id;
    std::vector<float> Position;
    std::string BiomeName;
    std::string SectionId;
    std::string AreaId;
    std::string WorldMapTagName;
    std::vector<UserCloud> UserClouds;
    FIELDS(DungeonSetQuestDungeonInfoPostRequest, Id, Position, BiomeName, SectionId, AreaId, WorldMapTagName,
           UserClouds)
};

// The batch form of the request above: the places move into the elements, and the clouds are sent
// once for all.
struct DungeonSetQuestDungeonInfosPostRequest {
    std::vector<SetDungeonInfo> SetDungeonInfos;
    std::vector<UserCloud> UserClouds;
    FIELDS(DungeonSetQuestDungeonInfosPostRequest, SetDungeonInfos, UserClouds)
};

// Starts a dungeon that already has an Id, so area, section, biome and difficulty aren't sent as
// they are for a free start.
struct DungeonStartPostRequest {
    std::string Id;
    // Zero until it is set, which need not be a type that can be started, so set it along with the
    // Id.
    EnumDungeonType DungeonType{};
    std::string UserFormationId;
    std::vector<float> Position;
    bool ExistsCloud = false;
    int UseStamina = 0;
    std::vector<PositionSamplingResult> PositionSamplingResults;
    std::string SurveyLog;
    FIELDS(DungeonStartPostRequest, Id, DungeonType, UserFormationId, Position, ExistsCloud, UseStamina,
           PositionSamplingResults, SurveyLog)
};

// A share can add one dungeon and take others away, so a caller that keeps a list of dungeons has
// to apply both members.
struct DungeonAutoSharePostDefaultResponse {
    std::optional<data::UserDungeon> UserDungeon;
    // Here data:: is needed even though the member's name differs: UserDungeon already names the
    // member above, not the type.
    std::vector<data::UserDungeon> RemoveUserDungeons;
    std::optional<data::AutoShareableDungeon> AutoShareableDungeon;
    // A bare number here, but an EnumQuestShareResultStatus in the manual share's answer.
    // Comparing the two takes a cast.
    std::optional<int> QuestShareResultStatus;
    std::optional<data::ShareableDungeonInfo> ShareableDungeonInfo;
    FIELDS(DungeonAutoSharePostDefaultResponse, UserDungeon, RemoveUserDungeons, AutoShareableDungeon,
           QuestShareResultStatus, ShareableDungeonInfo)
};

struct DungeonClueReDrawAdPostDefaultResponse {
    std::vector<UserClue> AvailableClues;
    FIELDS(DungeonClueReDrawAdPostDefaultResponse, AvailableClues)
};

// Fits both continue requests, which differ in nothing but their names. It repeats no PlayToken,
// so the caller has to hold on to the one it sent.
struct DungeonContinuePostDefaultResponse {
    std::optional<DungeonPlayStatus> PlayStatus;
    std::optional<data::UserParameter> UserParameter;
    FIELDS(DungeonContinuePostDefaultResponse, PlayStatus, UserParameter)
};

struct DungeonFreeStartPostDefaultResponse {
    std::string PlayToken;
    std::optional<UserDungeon> StartDungeon;
    std::optional<DungeonPlayStatus> PlayStatus;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserFundPass> UserFundPasses;
    std::string LastPlayAreaId;
    FIELDS(DungeonFreeStartPostDefaultResponse, PlayToken, StartDungeon, PlayStatus, UserParameter,
           UserFundPasses, LastPlayAreaId)
};

// What a finished main dungeon changes: dungeons found and removed, new characters and ornaments,
// items, clues, and the state of events, missions and the picture book. The parts are independent;
// an empty list or unset optional says nothing about the others, so test each one by itself.
struct DungeonMainEndPostDefaultResponse {
    std::optional<UserDungeon> EndDungeon;
    std::vector<UserDungeon> DiscoveryDungeons;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> AddUserCharacters;
    std::vector<UserOrnament> AddUserOrnaments;
    // Empty unless it is given, so check that before uploading.
    std::string ScreenshotUploadUrl;
    bool ExistsNext = false;
    std::vector<UserDungeon> RemoveUserDungeons;
    std::vector<UserItem> UserItems;
    std::vector<UserClue> AvailableClues;
    std::vector<UserClue> ClueHistories;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::vector<FixedInGameNotice> FixedInGameNotices;
    // Kept apart from AddUserCharacters: code that reads just that list misses these.
    std::vector<UserCharacter> HiddenAddUserCharacters;
    std::optional<data::TutorialStatus> TutorialStatus;
    std::vector<UserFixedLocationQuest> UserFixedLocationQuests;
    bool IsAddShop = false;
    // Unset differs from a count of 0. With value_or(0) that difference is lost.
    std::optional<int> EventItemBaseCount;
    std::optional<int> EventItemObtainCount;
    std::optional<data::EventRanking> EventRanking;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::string AddFormationUserCharacterId;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    std::optional<data::SevenDaysMissionParameter> SevenDaysMissionParameter;
    FIELDS(DungeonMainEndPostDefaultResponse, EndDungeon, DiscoveryDungeons, UserParameter, AddUserCharacters,
           AddUserOrnaments, ScreenshotUploadUrl, ExistsNext, RemoveUserDungeons, UserItems, AvailableClues,
           ClueHistories, DisplayObtainInfos, FixedInGameNotices, HiddenAddUserCharacters, TutorialStatus,
           UserFixedLocationQuests, IsAddShop, EventItemBaseCount, EventItemObtainCount, EventRanking,
           UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments, AddFormationUserCharacterId,
           ExplorerPowerFundPass, SevenDaysMissionParameter)
};

struct DungeonManualSharePostDefaultResponse {
    std::optional<EnumQuestShareResultStatus> QuestShareResultStatus;
    std::optional<data::UserDungeon> UserDungeon;
    std::string ShareableId;
    std::vector<data::UserDungeon> RemoveUserDungeons;
    FIELDS(DungeonManualSharePostDefaultResponse, QuestShareResultStatus, UserDungeon, ShareableId,
           RemoveUserDungeons)
};

// Brings the raid's result along with the player's new records. Scores and leagues come as a
// before and an after value, so a change can be shown without keeping the old state: a score of
// 1200 before and 1500 after is a gain of 300.
struct DungeonRaidEndPostDefaultResponse {
    std::optional<data::UserDungeon> UserDungeon;
    std::optional<data::UserRaidDungeon> UserRaidDungeon;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    // Each score is optional by itself, so a difference needs both to be set.
    std::optional<int> BeforeEventRaidScore;
    std::optional<int> AfterEventRaidScore;
    std::optional<int> NextGoalScore;
    // The league ids are plain strings; two empty ones compare as equal, which is not the same as
    // staying in a league.
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::optional<int> EventItemBaseCount;
    std::optional<int> EventItemObtainCount;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(DungeonRaidEndPostDefaultResponse, UserDungeon, UserRaidDungeon, UserParameter, UserCharacters,
           UserOrnaments, UserItems, DisplayObtainInfos, BeforeEventRaidScore, AfterEventRaidScore,
           NextGoalScore, BeforeLeagueId, AfterLeagueId, EventItemBaseCount, EventItemObtainCount,
           UserPictureBooks, UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct DungeonRaidInfoPostDefaultResponse {
    std::optional<data::UserRaidDungeon> UserRaidDungeon;
    FIELDS(DungeonRaidInfoPostDefaultResponse, UserRaidDungeon)
};

// Like the raid end's answer, but for several raids at once: the dungeon and the raid dungeon
// become lists, while scores and leagues stay single values for the whole answer. It has no event
// item counts.
struct DungeonRaidResultsPostDefaultResponse {
    std::vector<UserDungeon> UserDungeons;
    // Nothing here ties this list to UserDungeons by index, so don't pair the two by position.
    std::vector<UserRaidDungeon> UserRaidDungeons;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    std::optional<int> BeforeEventRaidScore;
    std::optional<int> AfterEventRaidScore;
    std::optional<int> NextGoalScore;
    std::string BeforeLeagueId;
    std::string AfterLeagueId;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(DungeonRaidResultsPostDefaultResponse, UserDungeons, UserRaidDungeons, UserParameter,
           UserCharacters, UserOrnaments, UserItems, DisplayObtainInfos, BeforeEventRaidScore,
           AfterEventRaidScore, NextGoalScore, BeforeLeagueId, AfterLeagueId, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

// Removing a dungeon can change items too, so both members have to be applied.
struct DungeonRemovePostDefaultResponse {
    std::vector<UserItem> UserItems;
    std::optional<UserDungeon> RemoveUserDungeon;
    FIELDS(DungeonRemovePostDefaultResponse, UserItems, RemoveUserDungeon)
};

// The resume request sends nothing but a PlayToken, so this answer brings back what the start
// requests had sent: the survey log and the formation. It lacks the fund passes, tutorial status
// and last area of the start's answer.
struct DungeonResumePostDefaultResponse {
    std::string PlayToken;
    std::optional<UserDungeon> StartDungeon;
    std::optional<DungeonPlayStatus> PlayStatus;
    std::optional<UserItem> ShareTicket;
    std::optional<data::PositionLotteryParameter> PositionLotteryParameter;
    std::optional<data::UserParameter> UserParameter;
    std::string SurveyLog;
    std::string FormationId;
    std::string MasterFixedLocationQuestId;
    FIELDS(DungeonResumePostDefaultResponse, PlayToken, StartDungeon, PlayStatus, ShareTicket,
           PositionLotteryParameter, UserParameter, SurveyLog, FormationId, MasterFixedLocationQuestId)
};

struct DungeonSelectCluePostDefaultResponse {
    std::vector<UserDungeon> UserDungeons;
    std::vector<UserFixedLocationQuest> UserFixedLocationQuests;
    std::vector<UserItem> UserItems;
    FIELDS(DungeonSelectCluePostDefaultResponse, UserDungeons, UserFixedLocationQuests, UserItems)
};

// Holds one dungeon, or none when it is unset; the next struct is its counterpart for batches.
struct DungeonSetDungeonInfoPostDefaultResponse {
    std::optional<data::UserDungeon> UserDungeon;
    FIELDS(DungeonSetDungeonInfoPostDefaultResponse, UserDungeon)
};

struct DungeonSetDungeonInfosPostDefaultResponse {
    std::vector<UserDungeon> UserDungeons;
    FIELDS(DungeonSetDungeonInfosPostDefaultResponse, UserDungeons)
};

// Has the same member as the struct above but is a type of its own, so one can't be passed for the
// other.
struct DungeonSetDungeonPositionPostDefaultResponse {
    std::vector<UserDungeon> UserDungeons;
    FIELDS(DungeonSetDungeonPositionPostDefaultResponse, UserDungeons)
};

// Differs from the free start's answer by the share ticket, lottery parameter, fixed location
// quest and tutorial status. PlayToken is empty by default, and the later requests of the play
// need it, so keep it as soon as the answer arrives.
struct DungeonStartPostDefaultResponse {
    std::string PlayToken;
    std::optional<UserDungeon> StartDungeon;
    std::optional<DungeonPlayStatus> PlayStatus;
    std::optional<UserItem> ShareTicket;
    std::optional<data::PositionLotteryParameter> PositionLotteryParameter;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserFundPass> UserFundPasses;
    std::string MasterFixedLocationQuestId;
    std::optional<data::TutorialStatus> TutorialStatus;
    std::string LastPlayAreaId;
    FIELDS(DungeonStartPostDefaultResponse, PlayToken, StartDungeon, PlayStatus, ShareTicket,
           PositionLotteryParameter, UserParameter, UserFundPasses, MasterFixedLocationQuestId,
           TutorialStatus, LastPlayAreaId)
};

}  // namespace game::data
