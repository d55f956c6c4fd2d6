#include "server/game/map/Encounters.h"

#include <algorithm>

#include "data/rows/PictureBookRows.h"
#include "server/game/Belongings.h"
#include "server/game/events/Events.h"
#include "server/game/friends/Captains.h"
#include "server/game/friends/Journals.h"
#include "server/game/map/Seas.h"
#include "server/game/rewards/Missions.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr int c_week = 7;
constexpr int c_daysBetweenGiants = 5;

int DayNumber(const Visit& visit) { return (StartOfDay(visit) - DateTime(2024, 1, 1)).Days(); }  // a Monday
DateTime StartOfWeek(const Visit& visit) { return StartOfDay(visit).AddDays(-(DayNumber(visit) % c_week)); }

bool HasMet(const Player& player, const std::string& encounter) {
    return std::ranges::find(player.Encounters, encounter) != player.Encounters.end();
}
// "giftcaptain0@20240101"; what was before it is forgotten.
void NoteEncounter(Player& player, const std::string& encounter) {
    const auto kind = encounter.substr(0, encounter.find('@') + 1);
    std::erase_if(player.Encounters, [&](const auto& met) { return met.starts_with(kind); });
    player.Encounters.push_back(encounter);
}

std::string GiftIdOf(const Visit& visit, const std::string& userId, int weeksAgo = 0) {
    return "gift" + userId + ToText(StartOfWeek(visit).AddDays(-c_week * weeksAgo), "@yyyyMMdd");
}
// Each week something else.
RewardReaction GiftOf(const Visit& visit, const std::string& userId, int weeksAgo = 0) {
    const auto gifts = visit.Table<RewardReaction>("reward_reactions");
    const int week = DayNumber(visit) / c_week - weeksAgo;
    return gifts.at(static_cast<size_t>(week + CaptainWith(userId)) % gifts.size());
}

void OfferPlace(const FriendsPlace& place, OtherShip& ship) {
    if (place.IsShown) return;
    ship.AutoShareableDungeon = AutoShareableDungeon{.AutoShareType = EnumAutoShareType::Quest,
                                                     .ShareableId = place.Quest.UserDungeonId,
                                                     .Position = ship.Position};
}

// Who isn't a friend shows his place on the day on which he was there. The game then proposes to ask him.
void MeetStranger(Visit& visit, OtherShip& ship) {
    const auto& asked = visit.player.AskedFriends;
    const auto& place = PlaceOf(visit, ship.UserId);
    const bool isAsked = std::ranges::find(asked, ship.UserId) != asked.end();
    if (!isAsked && place.ClearedAt == StartOfDay(visit)) OfferPlace(place, ship);
}

// One friend after the other has found a giant, with some days between them.
bool HasGiant(const Visit& visit, size_t friendNumber) {
    const int day = DayNumber(visit);
    const auto turn = static_cast<size_t>(day / c_daysBetweenGiants) % visit.player.Friends.size();
    return day % c_daysBetweenGiants == 0 && turn == friendNumber;
}

}  // namespace

// Every other friend brings a gift each week, the others show where they have been.
void AddEncounters(Visit& visit, OtherShip& ship) {
    const auto& player = visit.player;
    const auto found = std::ranges::find(player.Friends, ship.UserId);
    if (found == player.Friends.end()) return MeetStranger(visit, ship);
    const auto number = static_cast<size_t>(found - player.Friends.begin());
    const auto story = DeedOf(visit, ship.UserId, StartOfDay(visit));
    if (!HasMet(player, story.ActionId)) ship.UserActionLogs.push_back(story);
    if (!ship.UserActionLogs.empty()) ship.UserActionLogs.front().Position = ship.Position;

    const auto giantId = FriendsGiantId(visit);
    const bool isGiver = number % 2 == 0;
    if (HasGiant(visit, number) && !giantId.empty() && !HasMet(player, giantId)) {
        ship.AutoShareableDungeon = AutoShareableDungeon{
            .AutoShareType = EnumAutoShareType::RaidQuest, .ShareableId = giantId, .Position = ship.Position};
    } else if (isGiver && !HasMet(player, GiftIdOf(visit, ship.UserId))) {
        ship.UserRewardReactions.push_back({.Id = GiftIdOf(visit, ship.UserId),
                                            .RewardReactionId = GiftOf(visit, ship.UserId).Id,
                                            .ReceivedLimitAt = StartOfWeek(visit).AddDays(c_week)});
    } else if (!isGiver) {
        OfferPlace(PlaceOf(visit, ship.UserId), ship);
    }
}

ActionLogSetSharedPostDefaultResponse HearStory(Visit& visit, const ActionLogSetSharedPostRequest& request) {
    auto& player = visit.player;
    const bool isStory = std::ranges::any_of(player.Friends, [&](const auto& userId) {
        return DeedOf(visit, userId, StartOfDay(visit)).ActionId == request.ActionLogId;
    });
    if (isStory && !HasMet(player, request.ActionLogId)) NoteEncounter(player, request.ActionLogId);
    return {.Id = request.ActionLogId};
}

FriendRankupBonusReceivePostDefaultResponse TakeGift(Visit& visit,
                                                     const ActionLogGetRewardPostRequest& request) {
    const auto& id = request.UserRewardReactionId;
    Gifts gifts{.Note = "present_from_captain"};
    for (const auto& userId : visit.player.Friends) {
        for (const int weeksAgo : {0, 1}) {  // the map may have been open since then
            if (id != GiftIdOf(visit, userId, weeksAgo) || HasMet(visit.player, id) ||
                HasMet(visit.player, GiftIdOf(visit, userId)))
                continue;
            NoteEncounter(visit.player, id);
            const auto gift = GiftOf(visit, userId, weeksAgo);
            SendPresent(visit, gifts, gift.ItemType.value_or(EnumItemType::Coin), gift.ItemId, gift.ItemNum,
                        gift.VignetteDeliveryParameterId);
        }
    }
    return {.AddPresentNum = gifts.Presents};
}

DungeonAutoSharePostDefaultResponse SeePlace(Visit& visit, const DungeonAutoSharePostRequest& request) {
    DungeonAutoSharePostDefaultResponse answer;
    if (IsFriendsGiant(request.ShareableId)) {
        if (request.ShareableId != FriendsGiantId(visit)) Refuse<game::net::EventRaidQuestTimeOutException>();
        if (HasMet(visit.player, request.ShareableId)) Refuse<game::net::QuestShareAlreadyDidException>();
        NoteEncounter(visit.player, request.ShareableId);
        answer.UserDungeon = ShowFriendsGiant(visit, request.FriendUserId);
    } else {
        answer.UserDungeon = ShowPlace(visit, request.ShareableId);
        answer.RemoveUserDungeons = LeaveOldPlaces(visit.player);
    }
    answer.ShareableDungeonInfo = ShareableDungeonInfo{.AreaId = answer.UserDungeon->WorldMapAreaId};
    return answer;
}

}  // namespace server
