/*
 * Defines the data of the mission calls: reading a landmark, listing missions, receiving rewards,
 * the seven-day missions and the SNS call. The requests are either empty or carry only ids, while
 * the replies carry mission records and, for the two receive calls, the user records that go with
 * the rewards. Each member is declared once and named again in FIELDS in the same order, and the
 * two have to be kept in step.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/DungeonPlay.h"
#include "data/records/PictureBook.h"
#include "data/records/Social.h"
#include "data/records/User.h"
#include "data/records/UserCharacter.h"

// Missions.
namespace game::data {

struct MissionLandmarkReadPostRequest {
    std::string LandmarkId;
    FIELDS(MissionLandmarkReadPostRequest, LandmarkId)
};

struct MissionListGetRequest {
    FIELDS(MissionListGetRequest)
};

struct MissionReceivePostRequest {
    // Several missions can be received in one call, and the reply sorts ids into received and not
    // received.
    std::vector<std::string> MissionIds;
    FIELDS(MissionReceivePostRequest, MissionIds)
};

struct MissionSevenDaysMissionListGetRequest {
    FIELDS(MissionSevenDaysMissionListGetRequest)
};

struct MissionSevenDaysMissionReceivePostRequest {
    std::vector<std::string> SevenDaysMissionIds;
    FIELDS(MissionSevenDaysMissionReceivePostRequest, SevenDaysMissionIds)
};

struct MissionSnsPostRequest {
    std::string ClientPathId;
    FIELDS(MissionSnsPostRequest, ClientPathId)
};

struct MissionLandmarkReadPostDefaultResponse {
    // False until set, so a fresh reply does not count as a landmark that was read.
    bool IsRead = false;
    FIELDS(MissionLandmarkReadPostDefaultResponse, IsRead)
};

struct MissionListGetDefaultResponse {
    std::vector<UserMissionGroup> MissionGroupList;
    FIELDS(MissionListGetDefaultResponse, MissionGroupList)
};

struct MissionReceivePostDefaultResponse {
    std::vector<std::string> ReceivedMissionIds;
    // A call can succeed for some missions and not for others. For example, three requested ids
    // may come back as two in ReceivedMissionIds and one here, so read both lists before marking
    // missions as done.
    std::vector<std::string> NotReceivedMissionIds;
    // Qualified with data:: because member and type share a name, which C++ rejects when the type
    // is written unqualified.
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    int AddPresentNum = 0;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    // The member's name differs from its type UserFundPass, so no data:: prefix is needed.
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(MissionReceivePostDefaultResponse, ReceivedMissionIds, NotReceivedMissionIds, UserParameter,
           UserCharacters, UserOrnaments, UserItems, DisplayObtainInfos, AddPresentNum, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct MissionSevenDaysMissionListGetDefaultResponse {
    std::vector<UserSevenDaysMission> UserSevenDaysMissions;
    FIELDS(MissionSevenDaysMissionListGetDefaultResponse, UserSevenDaysMissions)
};

struct MissionSevenDaysMissionReceivePostDefaultResponse {
    // Brings back mission records in place of the two id lists of
    // MissionReceivePostDefaultResponse, so the outcome has to be read from these records.
    std::vector<UserSevenDaysMission> UserSevenDaysMissions;
    std::optional<data::UserParameter> UserParameter;
    std::vector<UserCharacter> UserCharacters;
    std::vector<UserOrnament> UserOrnaments;
    std::vector<UserItem> UserItems;
    std::vector<DisplayObtainInfo> DisplayObtainInfos;
    // Starts at zero and is not optional, so no presents and no count given look the same.
    int AddPresentNum = 0;
    std::vector<UserPictureBook> UserPictureBooks;
    std::vector<UserPictureBookCharacter> UserPictureBookCharacters;
    std::vector<UserPictureBookOrnament> UserPictureBookOrnaments;
    std::optional<UserFundPass> ExplorerPowerFundPass;
    FIELDS(MissionSevenDaysMissionReceivePostDefaultResponse, UserSevenDaysMissions, UserParameter,
           UserCharacters, UserOrnaments, UserItems, DisplayObtainInfos, AddPresentNum, UserPictureBooks,
           UserPictureBookCharacters, UserPictureBookOrnaments, ExplorerPowerFundPass)
};

struct MissionSnsPostDefaultResponse {
    std::vector<UserMission> UserMissionList;
    FIELDS(MissionSnsPostDefaultResponse, UserMissionList)
};

}  // namespace game::data
