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

using WorldSecretAreaInfoPostDefaultModel = data::WorldSecretAreaInfoPostDefaultResponse;
using IWorldSecretAreaInfoPostDefaultModel = WorldSecretAreaInfoPostDefaultModel;

using WorldGetShipsGetDefaultModel = data::WorldGetShipsGetDefaultResponse;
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

using WorldSetBadgePostDefaultModel = data::WorldSetBadgePostDefaultResponse;
using IWorldSetBadgePostDefaultModel = WorldSetBadgePostDefaultModel;

using WorldUpdateQuestInfoGetDefaultModel = data::WorldUpdateQuestInfoGetDefaultResponse;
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
