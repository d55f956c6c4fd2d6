/*
 * Counts stamina as points on the season pass, turns the pass over when its month ends, and
 * gathers the badges of the home screen. BeginMonth moves rewards that were reached but not taken
 * into RewardsOfLastMonth, and ReceiveLastMonth empties that list into presents. OpenRewards
 * decides what is left to take, both for that move and for the badge of the pass. SeeBadge stores
 * the trades that CheckBadges later compares with the current ones.
 */
#include "server/game/rewards/DigMileage.h"

#include <algorithm>

#include "server/game/Belongings.h"
#include "server/game/crew/Gachas.h"
#include "server/game/rewards/FundPasses.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Presents.h"
#include "server/game/rewards/SevenDays.h"
#include "server/game/rewards/Shops.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

// Each kind of reward has its own list of taken ids, and the two paid kinds also need their
// purchase. A reward without a kind counts as free.
bool IsOpen(const UserFundPass& record, const FundPassLevelReward& reward) {
    const auto isIn = [&](const std::vector<std::string>& taken) {
        return std::ranges::find(taken, reward.Id) != taken.end();
    };
    switch (reward.RewardType.value_or(EnumFundPassRewardType::Free)) {
        case EnumFundPassRewardType::NormalPrice:
            return record.IsNormalPricePurchased && !isIn(record.NormalPriceReceiveRewardIds);
        case EnumFundPassRewardType::ExtraPrice:
            return record.IsExtraPricePurchased && !isIn(record.ExtraPriceReceiveRewardIds);
        default:
            return !isIn(record.FreeReceiveRewardIds);
    }
}

// The first season pass in the table, or nothing; callers have to check before they use it.
std::optional<FundPass> SeasonPass(const Visit& visit) {
    for (const auto& pass : visit.Table<FundPass>("fund_passes")) {
        if (pass.PassType == EnumFundPassType::Season) return pass;
    }
    return std::nullopt;
}

}  // namespace

std::vector<std::string> OpenRewards(const Visit& visit, const UserFundPass& record, const FundPass& pass) {
    const auto levels = visit.Table<FundPassLevel>("fund_pass_levels");
    std::vector<std::string> open;
    for (const auto& reward : visit.Table<FundPassLevelReward>("fund_pass_level_rewards")) {
        // With 120 points, levels at 50 and 120 are reached and one at 200 isn't. A reward whose
        // level is unknown or belongs to another pass's group is left out.
        const auto level = std::ranges::find(levels, reward.FundPassLevelId, &FundPassLevel::Id);
        if (level != levels.end() && level->GroupId == pass.FundPassLevelGroupId &&
            level->Point <= record.Point && IsOpen(record, reward))
            open.push_back(reward.Id);
    }
    return open;
}

// The game tells the month by this day, so it can't be the next one's first.
static DateTime EndOfMonth() {
    const auto today = DateTime::UtcNow().Date();
    // On the 17th, AddDays(-16) gives the 1st, AddMonths the next 1st, and a second less is the
    // last second of this month. Going back to the 1st before adding the month avoids a day, such
    // as the 31st, that the next month may lack.
    return today.AddDays(1 - today.Day()).AddMonths(1) - TimeSpan::FromSeconds(1);
}

void BeginMonth(Visit& visit, UserFundPass& record, const FundPass& pass) {
    if (record.PassEndAt && *record.PassEndAt > DateTime::UtcNow()) {
        record.PassEndAt = std::min(*record.PassEndAt, EndOfMonth());  // the clock may have been ahead
        return;
    }
    auto& waiting = visit.player.RewardsOfLastMonth;  // perhaps some of the month before, too
    // This has to come before the record is replaced, as OpenRewards needs its points, purchases
    // and taken ids. A record without an end has never begun, so it leaves nothing behind.
    if (record.PassEndAt) std::ranges::move(OpenRewards(visit, record, pass), std::back_inserter(waiting));
    // Whatever isn't named here falls back to its default, so points, purchases and taken rewards
    // don't carry over into the new month.
    record = {.UserId = visit.player.User.UserId, .FundPassId = pass.Id, .PassEndAt = EndOfMonth()};
}

void EarnMiles(Visit& visit, int stamina) {
    const auto pass = SeasonPass(visit);
    // The list that it gives isn't used; the call stands here for its effect on the player's
    // records, which has to come before the points are added.
    FundPassesFor(visit);
    for (auto& record : visit.player.FundPasses) {
        if (pass && record.FundPassId == pass->Id) record.Point += stamina;
    }
}

// The reward is taken by value, so the caller's row stays as it was. Without a matching overwrite
// it comes back unchanged; if several match, the last one wins.
FundPassLevelReward RewardNow(const Visit& visit, const FundPass& pass, FundPassLevelReward reward) {
    for (const auto& other : visit.Table<FundPassLevelRewardOverwrite>("fund_pass_level_reward_overwrites")) {
        if (other.Group_id != pass.FundPassLevelRewardOverwriteGroupId) continue;
        if (other.FundPassLevelRewardId != reward.Id) continue;
        reward.RewardItemType = other.RewardItemType;
        reward.RewardItemId = other.RewardItemId;
        reward.RewardItemNum = other.RewardItemNum;
        reward.RewardVignetteDeliveryParameterId = other.RewardVignetteDeliveryParameterId;
    }
    return reward;
}

ShopFundPassReceiveRewardPostDefaultResponse ReceiveLastMonth(Visit& visit,
                                                              const ShopFundPassReceiveRewardPostRequest&) {
    // The list is emptied as it is read, so a second request finds nothing to send again.
    const auto waiting = std::exchange(visit.player.RewardsOfLastMonth, {});
    Gifts gifts{.Note = "present_for_miles"};
    if (const auto pass = SeasonPass(visit)) {
        const auto rows = visit.Table<FundPassLevelReward>("fund_pass_level_rewards");
        for (const auto& id : waiting) {
            const auto row = std::ranges::find(rows, id, &FundPassLevelReward::Id);
            if (row == rows.end()) continue;
            const auto reward = RewardNow(visit, *pass, *row);
            SendPresent(visit, gifts, *reward.RewardItemType, reward.RewardItemId, reward.RewardItemNum,
                        reward.RewardVignetteDeliveryParameterId);
        }
    }
    return {.AddPresentNum = gifts.Presents, .UserFundPasses = FundPassesFor(visit)};
}

// The offers that there are.
static std::vector<std::string> TradeIds(const Visit& visit) {
    std::vector<std::string> ids;
    for (const auto& trade : TradesFor(visit)) {
        for (const auto& offer : trade.TradeProducts) ids.push_back(offer.TradeId);
    }
    return ids;
}

static UserBadge Badge(EnumBadgeType type, bool isShown) {
    UserBadge badge;
    badge.SetType(type);
    badge.IsShow = isShown;
    return badge;
}

WorldSetBadgePostDefaultResponse SeeBadge(Visit& visit, const WorldSetBadgePostRequest& request) {
    const auto type = static_cast<EnumBadgeType>(request.BadgeType);
    // The list is replaced, not added to. If A and B were seen and B and C are on offer now, C is
    // new; after this call B and C are stored, and A would count as new if it came back.
    if (type == EnumBadgeType::Trade) visit.player.SeenTrades = TradeIds(visit);
    return {Badge(type, false)};
}

WorldCheckBadgePostDefaultResponse CheckBadges(Visit& visit, const WorldCheckBadgePostRequest&) {
    // This goes before HasPresents, so that presents it sends already show in this answer.
    SendPassGifts(visit);
    WorldCheckBadgePostDefaultResponse badges;
    badges.PresentBadge = HasPresents(visit.player);
    badges.FriendBadge = !visit.player.AskingFriends.empty();
    badges.GachaBadge = HasFreeShell(visit);
    // One mission to collect in any group is enough, and a later group without one doesn't clear
    // the badge.
    for (const auto& group : GetMissions(visit, {}).MissionGroupList)
        badges.MissionBadge |= std::ranges::any_of(group.MissionList, &UserMission::IsReceivable);
    // Outside the seven days the badge is left out of the list altogether, not sent as hidden.
    if (SevenDaysFor(visit)) {
        const auto missions = GetSevenDaysMissions(visit, {}).UserSevenDaysMissions;
        badges.UserBadges.push_back(
            Badge(EnumBadgeType::SevenDaysMission,
                  std::ranges::any_of(missions, &UserSevenDaysMission::IsReceivable)));
    }
    const auto& seen = visit.player.SeenTrades;
    const auto isNew = [&](const auto& id) { return std::ranges::find(seen, id) == seen.end(); };
    badges.UserBadges.push_back(Badge(EnumBadgeType::Trade, std::ranges::any_of(TradeIds(visit), isNew)));
    badges.UserBadges.push_back(Badge(EnumBadgeType::TermEventMission, CanReceiveLimitedMission(visit)));
    const auto pass = SeasonPass(visit);
    for (const auto& record : FundPassesFor(visit)) {
        // Other passes are skipped, so they can't overwrite the result of the season pass.
        if (pass && record.FundPassId == pass->Id)
            badges.FundPassBadge = !OpenRewards(visit, record, *pass).empty();
    }
    return badges;
}

}  // namespace server
