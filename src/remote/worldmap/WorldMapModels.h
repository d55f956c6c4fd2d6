/*
 * Plain results of the world map calls, plus WorldMapBadge, which merges the badge answer into one
 * set of flags. The mappers of WorldMapRemoteLogic fill the results.
 */
#pragma once

#include "data/requests/WorldRequests.h"

// What stands on the world map, and its badges.
namespace game::remote {

struct WorldInfoPostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
    // Filled from the response field AutoPopupParameter.
    std::optional<data::PositionLotteryParameter> PositionLotteryParameter;
    bool ExistsLoginBonus = false;
    std::vector<data::UserCloud> UserClouds;
};

struct WorldSecretAreaInfoPostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
    bool IsRemoveQuest = false;
    std::vector<std::string> RemoveUserQuestDungeonIds;
    std::vector<data::UserPictureBook> UpdateUserPictureBooks;
};

struct WorldGetShipsGetDefaultModel {
    std::vector<data::OtherShip> OtherShips;
};

struct WorldCheckBadgePostDefaultModel {
    bool MissionBadge = false;
    bool FriendBadge = false;
    bool PresentBadge = false;
    bool GachaBadge = false;
    // The server calls this one FundPassBadge.
    bool DigMileageBadge = false;
    std::vector<data::UserBadge> UserBadges;
};

struct WorldSetBadgePostDefaultModel {
    std::optional<data::UserBadge> UserBadge;
};

struct WorldUpdateQuestInfoGetDefaultModel {
    bool IsRemoveQuest = false;
    bool IsEndRaidQuest = false;
};

struct WorldMapAreaListGetDefaultModel {
    std::vector<data::UserArea> UserAreas;
};

// The marks on the home screen's menus.
struct WorldMapBadge {
    // The parameters run mission, friend, present, but the fields are declared present, mission,
    // friend. All six are bool, so a swapped argument compiles without complaint.
    WorldMapBadge(bool informationBadge, bool missionBadge, bool friendBadge, bool presentBadge,
                  bool gachaBadge, bool digMileageBadge, const std::vector<data::UserBadge>& userBadges);

    // Supplied by the caller, as WorldCheckBadgePostDefaultModel has no such flag.
    bool InformationBadge;
    bool PresentBadge;
    bool MissionBadge;
    bool FriendBadge;
    bool GachaBadge;
    bool DigMileageBadge;
    // This flag and the two after it come from userBadges and stay false when no entry matches.
    bool TradeBadge = false;
    bool SevenDayMissionBadge = false;
    bool TermEventMissionBadge = false;
};

}  // namespace game::remote
