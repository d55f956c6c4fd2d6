/*
 * Holds what the mission requests give the game: lists of missions with their progress, and the
 * results of receiving rewards. The two reward models extend the shared picture book part, which
 * WithPictureBook fills after the other fields are set.
 */
#pragma once

#include "data/requests/MissionRequests.h"
#include "remote/frame/PictureBookResponse.h"

// Missions and what they bring.
namespace game::remote {

struct MissionListGetDefaultModel {
    std::vector<data::UserMissionGroup> UserMissionGroups;
};

// The mapper sets these fields with designated initializers, which must follow the order of
// declaration. Whoever moves a field here must move it there too.
struct MissionReceivePostDefaultModel : IPictureBookResponseModel {
    std::vector<std::string> ReceivedMissionIds;
    std::vector<std::string> NotReceivedMissionIds;
    // Without a value when the answer brings none, so check it before use.
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    int AddPresentNum = 0;
};

struct MissionSnsPostDefaultModel {
    std::vector<data::UserMission> UserMissions;
};

struct SevenDayMissionListGetDefaultModel {
    std::vector<data::UserSevenDaysMission> UserSevenDaysMissions;
};

struct SevenDaysMissionReceivePostDefaultModel : IPictureBookResponseModel {
    std::vector<data::UserSevenDaysMission> UserSevenDaysMissions;
    std::optional<data::UserParameter> UserParameter;
    std::vector<data::UserCharacter> UserCharacters;
    std::vector<data::UserOrnament> UserOrnaments;
    std::vector<data::UserItem> UserItems;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    int AddPresentNum = 0;
};

}  // namespace game::remote
