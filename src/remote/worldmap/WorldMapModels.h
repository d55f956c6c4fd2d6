#pragma once

#include "data/requests/WorldRequests.h"

// What stands on the world map, and its badges.
namespace game::remote {

struct WorldInfoPostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
    std::optional<data::PositionLotteryParameter> PositionLotteryParameter;
    bool ExistsLoginBonus = false;
    std::vector<data::UserCloud> UserClouds;
};
using IWorldInfoPostDefaultModel = WorldInfoPostDefaultModel;

struct WorldSecretAreaInfoPostDefaultModel {
    std::vector<data::UserDungeon> UserDungeons;
    bool IsRemoveQuest = false;
    std::vector<std::string> RemoveUserQuestDungeonIds;
    std::vector<data::UserPictureBook> UpdateUserPictureBooks;
};
using IWorldSecretAreaInfoPostDefaultModel = WorldSecretAreaInfoPostDefaultModel;

struct WorldGetShipsGetDefaultModel {
    std::vector<data::OtherShip> OtherShips;
};
using IWorldGetShipsGetDefaultModel = WorldGetShipsGetDefaultModel;

struct WorldCheckBadgePostDefaultModel {
    bool MissionBadge = false;
    bool FriendBadge = false;
    bool PresentBadge = false;
    bool GachaBadge = false;
    bool DigMileageBadge = false;
    std::vector<data::UserBadge> UserBadges;
};
using IWorldCheckBadgePostDefaultModel = WorldCheckBadgePostDefaultModel;

struct WorldSetBadgePostDefaultModel {
    std::optional<data::UserBadge> UserBadge;
};
using IWorldSetBadgePostDefaultModel = WorldSetBadgePostDefaultModel;

struct WorldUpdateQuestInfoGetDefaultModel {
    bool IsRemoveQuest = false;
    bool IsEndRaidQuest = false;
};
using IWorldUpdateQuestInfoGetDefaultModel = WorldUpdateQuestInfoGetDefaultModel;

struct WorldMapAreaListGetDefaultModel {
    std::vector<data::UserArea> UserAreas;
};
using IWorldMapAreaListGetDefaultModel = WorldMapAreaListGetDefaultModel;

// The marks on the home screen's menus.
struct WorldMapBadge {
    WorldMapBadge(bool informationBadge, bool missionBadge, bool friendBadge, bool presentBadge,
                  bool gachaBadge, bool digMileageBadge, const std::vector<data::UserBadge>& userBadges);

    bool InformationBadge;
    bool PresentBadge;
    bool MissionBadge;
    bool FriendBadge;
    bool GachaBadge;
    bool DigMileageBadge;
    bool TradeBadge = false;
    bool SevenDayMissionBadge = false;
    bool TermEventMissionBadge = false;
};

}  // namespace game::remote
