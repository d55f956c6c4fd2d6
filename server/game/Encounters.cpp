#include "server/game/Encounters.h"

#include <algorithm>

#include "data/rows/PictureBookRows.h"
#include "server/game/Belongings.h"
#include "server/game/Captains.h"
#include "server/game/Surveys.h"

namespace server {

using namespace game::data;

namespace {

constexpr const char* c_gift = "gift";
constexpr const char* c_place = "place";
constexpr const char* c_story = "story";

}  // namespace

bool HasMet(const Player& player, const std::string& encounter) {
    return std::ranges::find(player.Encounters, encounter) != player.Encounters.end();
}

// The first friend has a gift, the second one a place. All have been somewhere.
void AddEncounters(const Visit& visit, OtherShip& ship) {
    const auto& friends = visit.player.Friends;
    const auto found = std::ranges::find(friends, ship.UserId);
    if (found == friends.end()) return;
    const auto now = platform::DateTime::UtcNow();
    if (!HasMet(visit.player, c_story + ship.UserId)) {
        auto& log = ship.UserActionLogs.emplace_back();
        log.ActionId = c_story + ship.UserId;
        log.LogType = EnumActionLogType::ClearDungeon;
        log.DungeonId = "MD_001_003";
        log.CreateAt = now - platform::TimeSpan::FromHours(2);
        log.Position = ship.Position;
    }
    if (found == friends.begin() && !HasMet(visit.player, c_gift)) {
        ship.UserRewardReactions.push_back({.Id = c_gift,
                                            .RewardReactionId = "RR_Gift",
                                            .ReceivedLimitAt = now + platform::TimeSpan::FromDays(1)});
    } else if (found == friends.begin() + 1 && !HasMet(visit.player, c_place)) {
        ship.AutoShareableDungeon = AutoShareableDungeon{
            .AutoShareType = EnumAutoShareType::Quest, .ShareableId = c_place, .Position = ship.Position};
    }
}

ActionLogSetSharedPostDefaultResponse HearStory(Visit& visit, const ActionLogSetSharedPostRequest& request) {
    auto& player = visit.player;
    const bool isStory = std::ranges::any_of(
        player.Friends, [&](const auto& userId) { return c_story + userId == request.ActionLogId; });
    if (isStory && !HasMet(player, request.ActionLogId)) player.Encounters.push_back(request.ActionLogId);
    return {.Id = request.ActionLogId};
}

FriendRankupBonusReceivePostDefaultResponse TakeGift(Visit& visit,
                                                     const ActionLogGetRewardPostRequest& request) {
    if (request.UserRewardReactionId != c_gift || HasMet(visit.player, c_gift)) return {};
    visit.player.Encounters.push_back(c_gift);
    Gifts gifts;
    for (const auto& gift : visit.Table<RewardReaction>("reward_reactions"))
        Give(visit, gifts, gift.ItemType.value_or(EnumItemType::Coin), gift.ItemId, gift.ItemNum);
    return {.AddPresentNum = gifts.Presents};
}

DungeonAutoSharePostDefaultResponse SeePlace(Visit& visit, const DungeonAutoSharePostRequest& request) {
    if (request.ShareableId != c_place || HasMet(visit.player, c_place))
        Refuse<game::net::QuestShareAlreadyDidException>();
    visit.player.Encounters.push_back(c_place);
    auto place = NewPlaceNear(visit, AllDungeons(visit).front());
    place.IsShareQuest = place.IsShareFriend = true;
    if (const auto& friends = visit.player.Friends; friends.size() > 1)
        place.DiscoveryUserName = CaptainName(CaptainWith(friends[1]));
    place.ForceShowDiscoveryFlag = true;
    visit.player.Quests.push_back(place);
    DungeonAutoSharePostDefaultResponse answer;
    answer.ShareableDungeonInfo = ShareableDungeonInfo{.AreaId = place.WorldMapAreaId};
    answer.UserDungeon = std::move(place);
    return answer;
}

}  // namespace server
