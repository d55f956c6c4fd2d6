/*
 * Plain data carriers for the calls of the world map, in pairs: a request struct with what the
 * caller sends and a DefaultResponse struct, under the same name stem, with what comes back. None
 * has behaviour; each names its members in FIELDS, so a member added to a struct must be added to
 * that list as well. Optional members tell "not given" from a default value, while plain flags and
 * numbers start at false or 0.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/records/Notices.h"
#include "data/records/OtherShip.h"
#include "data/records/PictureBook.h"
#include "data/records/Positions.h"
#include "data/records/User.h"
#include "data/records/UserDungeon.h"

// The world map.
namespace game::data {

// Has no parameters, but still carries an empty FIELDS list so that it can be handled as a record
// like the others.
struct WorldAreaListGetRequest {
    FIELDS(WorldAreaListGetRequest)
};

// All checks start off, so a caller turns on just those it wants. Each flag has a partner without
// the "Check" in the response, as CheckGachaBadge and GachaBadge.
struct WorldCheckBadgePostRequest {
    bool CheckMissionBadge = false;
    bool CheckFriendBadge = false;
    bool CheckPresentBadge = false;
    bool CheckPictureBookBadge = false;
    bool CheckGachaBadge = false;
    bool CheckFundPassBadge = false;
    FIELDS(WorldCheckBadgePostRequest, CheckMissionBadge, CheckFriendBadge, CheckPresentBadge,
           CheckPictureBookBadge, CheckGachaBadge, CheckFundPassBadge)
};

struct WorldGetShipsGetRequest {
    FIELDS(WorldGetShipsGetRequest)
};

struct WorldInfoPostRequest {
    // Three states are possible: unset, false and true. Setting false is not the same as leaving
    // it out of the struct.
    std::optional<bool> IsGetQuestInfo;
    FIELDS(WorldInfoPostRequest, IsGetQuestInfo)
};

struct WorldSecretAreaInfoPostRequest {
    std::vector<UserCloud> UserClouds;
    std::vector<std::string> UserDungeonIds;
    std::vector<std::string> UserQuestDungeonIds;
    FIELDS(WorldSecretAreaInfoPostRequest, UserClouds, UserDungeonIds, UserQuestDungeonIds)
};

struct WorldSetBadgePostRequest {
    int BadgeType = 0;
    FIELDS(WorldSetBadgePostRequest, BadgeType)
};

struct WorldSetShipPostRequest {
    // The type does not fix the number of coordinates, so whoever fills or reads it must agree on
    // the length and check it before indexing.
    std::vector<float> Position;
    FIELDS(WorldSetShipPostRequest, Position)
};

struct WorldUpdateQuestInfoGetRequest {
    FIELDS(WorldUpdateQuestInfoGetRequest)
};

struct WorldAreaListGetDefaultResponse {
    std::vector<UserArea> UserAreaList;
    FIELDS(WorldAreaListGetDefaultResponse, UserAreaList)
};

struct WorldCheckBadgePostDefaultResponse {
    bool MissionBadge = false;
    bool FriendBadge = false;
    bool PresentBadge = false;
    bool PictureBookBadge = false;
    bool GachaBadge = false;
    bool FundPassBadge = false;
    // Comes beside the flags above and may be empty even when one of them is set, as nothing here
    // ties the two together.
    std::vector<UserBadge> UserBadges;
    FIELDS(WorldCheckBadgePostDefaultResponse, MissionBadge, FriendBadge, PresentBadge, PictureBookBadge,
           GachaBadge, FundPassBadge, UserBadges)
};

struct WorldGetShipsGetDefaultResponse {
    std::vector<OtherShip> OtherShips;
    FIELDS(WorldGetShipsGetDefaultResponse, OtherShips)
};

struct WorldInfoPostDefaultResponse {
    std::vector<UserDungeon> UserDungeons;
    // Unset when there is no parameter, so test it before reading.
    std::optional<PositionLotteryParameter> AutoPopupParameter;
    bool ExistsLoginBonus = false;
    std::vector<Banner> Banners;
    std::vector<std::string> MaintenanceAreaIds;
    std::vector<UserCloud> UserClouds;
    FIELDS(WorldInfoPostDefaultResponse, UserDungeons, AutoPopupParameter, ExistsLoginBonus, Banners,
           MaintenanceAreaIds, UserClouds)
};

struct WorldSecretAreaInfoPostDefaultResponse {
    std::vector<UserDungeon> UserDungeons;
    bool IsRemoveQuest = false;
    // Separate from IsRemoveQuest: the flag alone does not say which ids are meant, and the list
    // may be empty.
    std::vector<std::string> RemoveUserQuestDungeonIds;
    std::vector<UserPictureBook> UpdateUserPictureBooks;
    FIELDS(WorldSecretAreaInfoPostDefaultResponse, UserDungeons, IsRemoveQuest, RemoveUserQuestDungeonIds,
           UpdateUserPictureBooks)
};

struct WorldSetBadgePostDefaultResponse {
    // The type needs its data:: prefix because the member has the same name and hides it inside
    // the struct. UserShip below does the same.
    std::optional<data::UserBadge> UserBadge;
    FIELDS(WorldSetBadgePostDefaultResponse, UserBadge)
};

struct WorldSetShipPostDefaultResponse {
    std::optional<data::UserShip> UserShip;
    FIELDS(WorldSetShipPostDefaultResponse, UserShip)
};

struct WorldUpdateQuestInfoGetDefaultResponse {
    bool IsRemoveQuest = false;
    bool IsEndRaidQuest = false;
    FIELDS(WorldUpdateQuestInfoGetDefaultResponse, IsRemoveQuest, IsEndRaidQuest)
};

}  // namespace game::data
