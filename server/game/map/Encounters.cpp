#include "server/game/map/Encounters.h"

#include <algorithm>

#include "data/rows/PictureBookRows.h"
#include "server/game/Belongings.h"
#include "server/game/friends/Captains.h"
#include "server/game/rewards/Missions.h"
#include "server/game/survey/Surveys.h"

namespace server {

using namespace game::data;

namespace {

constexpr const char* c_gift = "gift";
constexpr const char* c_place = "place";
constexpr const char* c_story = "story";

std::string StoryIdOf(const Visit& visit, const std::string& userId) {
    return c_story + userId + ToText(StartOfDay(visit), "@yyyyMMdd");
}

// What a friend tells of: each day something else, and never the same as the next one.
UserActionLog NewStory(const Visit& visit, const OtherShip& ship) {
    using enum EnumActionLogType;
    constexpr EnumActionLogType c_deeds[] = {
        ClearDungeon, AddPictureBookCharacter, DuelBattlePlayed, MaxOrnamentRank,
        DiscoverArea, ClearRaidQuest,          MaxCharacterRank, ClearBossQuest};
    const auto today = StartOfDay(visit);
    const auto day = static_cast<size_t>((today - platform::DateTime(2024, 1, 1)).Days());
    UserActionLog log;
    log.ActionId = StoryIdOf(visit, ship.UserId);
    log.LogType = c_deeds[(day + static_cast<size_t>(CaptainWith(ship.UserId))) % std::size(c_deeds)];
    log.CreateAt = platform::DateTime::UtcNow() - platform::TimeSpan::FromHours(2);
    log.Position = ship.Position;
    log.DungeonId = "MD_001_003";
    log.WorldMapAreaId = "Area_000_002";
    if (log.LogType == AddPictureBookCharacter || log.LogType == MaxCharacterRank)
        log.CharacterData = R"({"character_id": "CH_VeilCat", "element_type": 6, "rank": 7})";
    if (log.LogType == MaxOrnamentRank)
        log.OrnamentData = R"({"ornament_id": "OR_GlassFloat", "element_type": 2, "rank": 7})";
    const bool isGiant = log.LogType == ClearRaidQuest;
    if (isGiant || log.LogType == ClearBossQuest)
        log.QuestData = {.TargetType = isGiant ? EnumDungeonType::RaidQuest : EnumDungeonType::BossQuest,
                         .ElementType = EnumElementType::Blue,
                         .Rank = 1,
                         .TargetId = isGiant ? "CH_LampWhale" : "CH_TideCub",
                         .WorldMapAreaId = "Area_000_001",
                         .ShareUserId = isGiant ? std::string() : visit.player.User.UserId,
                         .DifficultyLevel = 1};
    return log;
}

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
    if (!HasMet(visit.player, StoryIdOf(visit, ship.UserId)))
        ship.UserActionLogs.push_back(NewStory(visit, ship));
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
        player.Friends, [&](const auto& userId) { return StoryIdOf(visit, userId) == request.ActionLogId; });
    if (isStory && !HasMet(player, request.ActionLogId)) {
        const auto teller = request.ActionLogId.substr(0, request.ActionLogId.find('@'));
        std::erase_if(player.Encounters, [&](const auto& met) {  // those of other days are forgotten
            return met == teller || met.starts_with(teller + "@");
        });
        player.Encounters.push_back(request.ActionLogId);
    }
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
    const int round = std::max(visit.player.Wallet.DifficultyLevel, 1);
    const auto islands = AllDungeons(
        visit, [round](const MainDungeon& island, int) { return island.DifficultyLevel == round; });
    auto place = NewPlaceNear(visit, islands.front());
    place.IsShareQuest = place.IsShareFriend = true;
    if (const auto& friends = visit.player.Friends; friends.size() > 1)
        place.DiscoveryUserName = CaptainName(CaptainWith(friends[1]));
    visit.player.Quests.push_back(place);
    DungeonAutoSharePostDefaultResponse answer;
    answer.ShareableDungeonInfo = ShareableDungeonInfo{.AreaId = place.WorldMapAreaId};
    answer.UserDungeon = std::move(place);
    return answer;
}

}  // namespace server
