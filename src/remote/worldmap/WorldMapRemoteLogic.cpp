/*
 * Sends the world map's requests and maps their answers: dungeons and clouds, secret areas, other
 * ships, badges, quest updates and the area list. Each method passes its call to Ask together with
 * a static mapping function. The calls differ mainly in their APIRequestFlag values, which are
 * chosen per request and should be kept when a call is changed. The constructor of WorldMapBadge
 * also lives here and folds the list of user badges into single flags.
 */
#include "remote/worldmap/WorldMapRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {
namespace {

struct WorldMapMapper {
    // Most fields keep their names on the way into the model, but AutoPopupParameter becomes
    // PositionLotteryParameter.
    static WorldInfoPostDefaultModel MapWorldInfoPostDefaultModel(data::WorldInfoPostDefaultResponse from) {
        return {.UserDungeons = std::move(from.UserDungeons),
                .PositionLotteryParameter = std::move(from.AutoPopupParameter),
                .ExistsLoginBonus = from.ExistsLoginBonus,
                .UserClouds = std::move(from.UserClouds)};
    }
    static WorldSecretAreaInfoPostDefaultModel MapWorldSecretAreaInfoPostDefaultModel(
        data::WorldSecretAreaInfoPostDefaultResponse from) {
        return {.UserDungeons = std::move(from.UserDungeons),
                .IsRemoveQuest = from.IsRemoveQuest,
                .RemoveUserQuestDungeonIds = std::move(from.RemoveUserQuestDungeonIds),
                .UpdateUserPictureBooks = std::move(from.UpdateUserPictureBooks)};
    }
    static WorldGetShipsGetDefaultModel MapWorldGetShipsGetDefaultModel(
        data::WorldGetShipsGetDefaultResponse from) {
        return {.OtherShips = std::move(from.OtherShips)};
    }
    // FundPassBadge becomes DigMileageBadge. The request side makes the matching change, sending
    // requestCheckDigMileage as CheckFundPassBadge, so the two must be kept in step.
    static WorldCheckBadgePostDefaultModel MapWorldCheckBadgePostDefaultModel(
        data::WorldCheckBadgePostDefaultResponse from) {
        return {.MissionBadge = from.MissionBadge,
                .FriendBadge = from.FriendBadge,
                .PresentBadge = from.PresentBadge,
                .GachaBadge = from.GachaBadge,
                .DigMileageBadge = from.FundPassBadge,
                .UserBadges = std::move(from.UserBadges)};
    }
    static WorldSetBadgePostDefaultModel MapWorldSetBadgePostDefaultModel(
        data::WorldSetBadgePostDefaultResponse from) {
        return {.UserBadge = std::move(from.UserBadge)};
    }
    // Both values are plain bools, so there is nothing to move.
    static WorldUpdateQuestInfoGetDefaultModel MapWorldUpdateQuestInfoGetDefaultModel(
        data::WorldUpdateQuestInfoGetDefaultResponse from) {
        return {.IsRemoveQuest = from.IsRemoveQuest, .IsEndRaidQuest = from.IsEndRaidQuest};
    }
};

struct WorldMapAreaMapper {
    static WorldMapAreaListGetDefaultModel MapWorldMapAreaListGetDefaultModel(
        data::WorldAreaListGetDefaultResponse from) {
        // The response names its list UserAreaList and the model names it UserAreas.
        return {.UserAreas = std::move(from.UserAreaList)};
    }
};

}  // namespace

Task<WorldInfoPostDefaultModel> WorldInfoGetRemoteLogic::WorldInfoPost(bool isGetQuestInfo,
                                                                       CancellationToken token) {
    // Sets IgnoreError but not IgnoreQueueing, unlike the ship, badge check and quest update
    // calls, which set both.
    return Ask(
        net::WorldApi().WorldInfoPost({.IsGetQuestInfo = isGetQuestInfo}, APIRequestFlag::IgnoreError, token),
        WorldMapMapper::MapWorldInfoPostDefaultModel);
}
Task<WorldSecretAreaInfoPostDefaultModel> WorldMapRemoteLogic::WorldSecretAreaInfoPost(
    std::vector<data::UserCloud> userClouds, std::vector<std::string> mainDungeonIds,
    std::vector<std::string> questDungeonIds, CancellationToken token) {
    // Sets IgnoreQueueing alone, so errors are not covered by IgnoreError here. The main dungeon
    // ids are sent as UserDungeonIds and the quest ones as UserQuestDungeonIds; both are lists of
    // strings, so a mix-up would still compile.
    return Ask(net::WorldApi().WorldSecretAreaInfoPost({.UserClouds = std::move(userClouds),
                                                        .UserDungeonIds = std::move(mainDungeonIds),
                                                        .UserQuestDungeonIds = std::move(questDungeonIds)},
                                                       APIRequestFlag::IgnoreQueueing, token),
               WorldMapMapper::MapWorldSecretAreaInfoPostDefaultModel);
}
Task<WorldGetShipsGetDefaultModel> WorldMapRemoteLogic::WorldGetShipsGet(CancellationToken token) {
    // The two flags are bits joined with |, so both apply to this request.
    return Ask(net::WorldApi().WorldGetShipsGet(
                   {}, APIRequestFlag::IgnoreQueueing | APIRequestFlag::IgnoreError, token),
               WorldMapMapper::MapWorldGetShipsGetDefaultModel);
}
Task<WorldCheckBadgePostDefaultModel> WorldMapRemoteLogic::WorldCheckBadgePost(
    bool requestCheckMission, bool requestCheckFriend, bool requestCheckPresent, bool requestCheckPictureBook,
    bool requestCheckGacha, bool requestCheckDigMileage, CancellationToken token) {
    // Naming each field matters here, since six bools in a row are easy to confuse. Each one says
    // whether the server should check that kind of badge.
    return Ask(net::WorldApi().WorldCheckBadgePost(
                   {.CheckMissionBadge = requestCheckMission,
                    .CheckFriendBadge = requestCheckFriend,
                    .CheckPresentBadge = requestCheckPresent,
                    .CheckPictureBookBadge = requestCheckPictureBook,
                    .CheckGachaBadge = requestCheckGacha,
                    .CheckFundPassBadge = requestCheckDigMileage},
                   APIRequestFlag::IgnoreQueueing | APIRequestFlag::IgnoreError, token),
               WorldMapMapper::MapWorldCheckBadgePostDefaultModel);
}
Task<WorldSetBadgePostDefaultModel> WorldMapRemoteLogic::WorldSetBadgePost(int badgeType,
                                                                           CancellationToken token) {
    // badgeType is a plain int and is passed on without a range check. No flag is set, unlike in
    // WorldCheckBadgePost.
    return Ask(net::WorldApi().WorldSetBadgePost({.BadgeType = badgeType}, {}, token),
               WorldMapMapper::MapWorldSetBadgePostDefaultModel);
}
Task<WorldUpdateQuestInfoGetDefaultModel> WorldMapUpdateQuestInfoRemoteLogic::WorldUpdateQuestInfoGet(
    CancellationToken token) {
    // The request is empty; the answer is just the two flags about removed quests and ended raids.
    return Ask(net::WorldApi().WorldUpdateQuestInfoGet(
                   {}, APIRequestFlag::IgnoreQueueing | APIRequestFlag::IgnoreError, token),
               WorldMapMapper::MapWorldUpdateQuestInfoGetDefaultModel);
}
Task<WorldMapAreaListGetDefaultModel> WorldMapAreaRemoteLogic::GetWorldMapAreaListGet(
    CancellationToken token) {
    // An ordinary request with no fields and no flags.
    return Ask(net::WorldApi().WorldAreaListGet({}, {}, token),
               WorldMapAreaMapper::MapWorldMapAreaListGetDefaultModel);
}

// The initializers follow the order in which the members are declared, which is the order C++ runs
// them in whatever is written here. The three remaining badges start as false from their default
// values.
WorldMapBadge::WorldMapBadge(bool informationBadge, bool missionBadge, bool friendBadge, bool presentBadge,
                             bool gachaBadge, bool digMileageBadge,
                             const std::vector<data::UserBadge>& userBadges)
    : InformationBadge(informationBadge),
      PresentBadge(presentBadge),
      MissionBadge(missionBadge),
      FriendBadge(friendBadge),
      GachaBadge(gachaBadge),
      DigMileageBadge(digMileageBadge) {
    // Entries that match none of the three tests are skipped, and an empty list changes nothing.
    for (const auto& badge : userBadges) {
        // Assigns rather than combines, so the last matching entry wins: a trade badge with IsShow
        // true followed by one with false leaves TradeBadge false. The tests are independent ifs,
        // so each entry is tried against all three.
        if (badge.IsTradeBadge()) TradeBadge = badge.IsShow;
        if (badge.IsSevenDayMissionBadge()) SevenDayMissionBadge = badge.IsShow;
        if (badge.IsTermEventMissionBadge()) TermEventMissionBadge = badge.IsShow;
    }
}

}  // namespace game::remote
