#include "server/game/rewards/Roulettes.h"

#include <algorithm>
#include <random>

#include "data/rows/ProgressionRows.h"
#include "server/game/Belongings.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Presents.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr int c_ticketsADay = 3;
constexpr int c_daysOfAWheel = 7;
constexpr int c_spinsAtOnce = 10;

DateTime NextMonday(const Visit& visit) {
    const auto today = StartOfDay(visit);
    const int day = static_cast<int>((today - DateTime(2024, 1, 1)).TotalDays()) % c_daysOfAWheel;
    return today + TimeSpan::FromDays(c_daysOfAWheel - day);
}

// Whose window has stayed open when the week ended, names none.
Roulette WheelOf(const Visit& visit, const std::string& id) {
    const auto rows = visit.Table<Roulette>("roulettes");
    const auto row = std::ranges::find(rows, id, &Roulette::Id);
    if (row == rows.end()) Refuse<game::net::ChangeDateErrorException>();
    return *row;
}
UserRoulette& RecordOf(Visit& visit, const std::string& id) {
    auto& records = visit.player.Roulettes;
    const auto own = std::ranges::find(records, id, &UserRoulette::RoulettetId);
    if (own != records.end()) return *own;
    return records.emplace_back(UserRoulette{.Id = id,
                                             .UserId = visit.player.User.UserId,
                                             .RoulettetId = id,
                                             .RecurringEndDate = NextMonday(visit)});
}

template <class Row>
std::vector<Row> RewardsOf(const Visit& visit, const Roulette& wheel, const char* table) {
    std::vector<Row> rows = visit.Table<Row>(table);
    std::erase_if(rows, [&](const Row& row) { return row.EngagementGroupId != wheel.EngagementGroupId; });
    return rows;
}

// What the spins so far have brought and the player hasn't taken. It counts as taken from now on.
std::vector<RouletteCumulativeReward> TakeDue(const Visit& visit, const Roulette& wheel,
                                              UserRoulette& record) {
    auto& taken = record.ReceivedCumulativeRewardIds;
    auto due = RewardsOf<RouletteCumulativeReward>(visit, wheel, "roulette_cumulative_rewards");
    std::erase_if(due, [&](const auto& reward) {
        return reward.Count > record.DrawCount || std::ranges::find(taken, reward.Id) != taken.end();
    });
    for (const auto& reward : due) taken.push_back(reward.Id);
    return due;
}

template <class Reward>
std::vector<std::string> Send(Visit& visit, const std::vector<Reward>& rewards) {
    Gifts gifts{.Note = "present_for_wheel"};
    for (const auto& reward : rewards) {
        SendPresent(visit, gifts, reward.RewardItemType.value_or(EnumItemType::Coin), reward.RewardItemId,
                    reward.RewardItemNum, reward.VignetteDeliveryParameterId);
    }
    return gifts.PresentIds;
}

// The player has them at once. What finds no room waits in his present box, and is unread until he knows.
template <class Answer, class Reward>
void Hand(Visit& visit, const std::vector<Reward>& rewards, UserRoulette& record, Answer& answer) {
    const auto presentIds = Send(visit, rewards);
    PresentReceivePostDefaultResponse unpacked;
    try {
        unpacked = ReceivePresents(visit, {.Ids = presentIds});
    } catch (const RuleBroken&) {
    }
    answer.UserCharacters = std::move(unpacked.UserCharacters);
    answer.UserOrnaments = std::move(unpacked.UserOrnaments);
    answer.UserItems = std::move(unpacked.UserItems);
    answer.DisplayObtainInfos = std::move(unpacked.DisplayObtainInfos);
    for (const auto& present : visit.player.Presents) {
        const auto id = std::ranges::find(presentIds, present.Id);
        if (id == presentIds.end()) continue;
        record.UnreadRewards.push_back(rewards[id - presentIds.begin()].Id);
        answer.DisplayObtainInfos.push_back(
            {.ItemType = present.PresentType, .MasterId = present.PresentId, .ItemNum = present.PresentNum});
    }
    answer.UserParameter = visit.player.Wallet;
}

RouletteReward Draw(const std::vector<RouletteReward>& rewards, bool isGuaranteed) {
    static std::mt19937 s_chance{std::random_device{}()};
    std::vector<double> weights;
    for (const auto& reward : rewards)
        weights.push_back(isGuaranteed && !reward.IsFixedReward ? 0.0 : static_cast<double>(reward.Weight));
    return rewards[std::discrete_distribution<size_t>(weights.begin(), weights.end())(s_chance)];
}

}  // namespace

int BeginRouletteDay(Visit& visit) {
    const auto today = StartOfDay(visit);
    const bool isNewDay = visit.player.LastWheelDay < today;
    visit.player.LastWheelDay = today;
    int left = 0;
    for (const auto& wheel : visit.Table<Roulette>("roulettes")) {
        auto& record = RecordOf(visit, wheel.Id);
        if (isNewDay && !wheel.TicketId.empty()) ItemOf(visit, wheel.TicketId).ItemNum += c_ticketsADay;
        // The clock was ahead.
        if (record.RecurringEndDate > NextMonday(visit)) record.RecurringEndDate = NextMonday(visit);
        if (record.RecurringEndDate > DateTime::UtcNow()) continue;
        left += static_cast<int>(Send(visit, TakeDue(visit, wheel, record)).size());
        record.DrawCount = 0;
        record.ReceivedCumulativeRewardIds.clear();
        record.RecurringEndDate = NextMonday(visit);
    }
    return left;
}

RouletteDrawPostDefaultResponse TurnWheel(Visit& visit, const RouletteDrawPostRequest& request) {
    const auto wheel = WheelOf(visit, request.RouletteId);
    const auto rewards = RewardsOf<RouletteReward>(visit, wheel, "roulette_rewards");
    if (rewards.empty() || request.TicketCount < 1 || request.TicketCount > c_spinsAtOnce)
        Refuse<game::net::GachaNotOpenException>();
    if (ItemOf(visit, wheel.TicketId).ItemNum < request.TicketCount)
        Refuse<game::net::GachaNotEnoughCostException>();
    ItemOf(visit, wheel.TicketId).ItemNum -= request.TicketCount;

    auto& record = RecordOf(visit, wheel.Id);
    std::vector<RouletteReward> won;
    for (int spin = 0; spin < request.TicketCount; ++spin) {
        ++record.DrawCount;
        won.push_back(
            Draw(rewards, wheel.MinGuaranteedCount > 0 && record.DrawCount % wheel.MinGuaranteedCount == 0));
    }
    RouletteDrawPostDefaultResponse answer;
    Hand(visit, won, record, answer);
    for (const auto& reward : won) answer.ReceivedRouletteRewardIds.push_back(reward.Id);
    const auto tickets = ItemOf(visit, wheel.TicketId);
    std::erase_if(answer.UserItems, [&](const auto& item) { return item.ItemId == tickets.ItemId; });
    answer.UserItems.push_back(tickets);
    answer.UserRoulette = record;
    return answer;
}

RouletteReadRewardPostDefaultResponse SeeWheelRewards(Visit& visit,
                                                      const RouletteReadRewardPostRequest& request) {
    auto& record = RecordOf(visit, WheelOf(visit, request.RouletteId).Id);
    record.UnreadRewards.clear();
    return {record};
}

RouletteReceivedCumulativeRewardPostDefaultResponse TakeWheelRewards(
    Visit& visit, const RouletteReceivedCumulativeRewardPostRequest& request) {
    const auto wheel = WheelOf(visit, request.RouletteId);
    auto& record = RecordOf(visit, wheel.Id);
    RouletteReceivedCumulativeRewardPostDefaultResponse answer;
    Hand(visit, TakeDue(visit, wheel, record), record, answer);
    answer.UserRoulette = record;
    return answer;
}

}  // namespace server
