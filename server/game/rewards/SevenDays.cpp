#include "server/game/rewards/SevenDays.h"

#include <algorithm>

#include "data/rows/ProgressionRows.h"
#include "server/game/Belongings.h"
#include "server/game/rewards/Missions.h"
#include "server/game/rewards/Presents.h"

namespace server {

using namespace game::data;
using platform::DateTime, platform::TimeSpan;

namespace {

constexpr int c_week = 7;

UserSevenDaysMission StateOf(const Visit& visit, const SevenDaysMission& mission, const DateTime& start) {
    const auto& player = visit.player;
    const int count =
        CountDeeds(player, mission.TriggerType, mission.TriggerCondition1, start, mission.TriggerProgress);
    const auto& received = player.ReceivedMissions;
    return {.Id = mission.Id,
            .UserId = player.User.UserId,
            .MissionId = mission.Id,
            .ProgressValue = count,
            .TargetValue = mission.TriggerProgress,
            .IsReceived = std::ranges::find(received, mission.Id) != received.end()};
}

// Those of the days that have come.
std::vector<SevenDaysMission> OpenMissions(const Visit& visit, const SevenDaysMissionParameter& campaign) {
    const int day = (StartOfDay(visit) - campaign.StartAt).Days() + 1;
    std::vector<SevenDaysMission> missions = visit.Table<SevenDaysMission>("seven_days_missions");
    std::erase_if(missions, [&](const SevenDaysMission& mission) {
        return mission.Day > day || mission.SevenDaysMissionGroupId != campaign.SevenDaysMissionGroupId;
    });
    return missions;
}

}  // namespace

std::optional<SevenDaysMissionParameter> SevenDaysFor(Visit& visit) {
    const auto groups = visit.Table<SevenDaysMissionGroup>("seven_days_mission_groups");
    auto& start = visit.player.SevenDaysStart;
    if (!start) start = StartOfDay(visit);
    const auto end = *start + TimeSpan::FromDays(c_week);
    if (groups.empty() || end <= DateTime::UtcNow()) return std::nullopt;
    return SevenDaysMissionParameter{
        .SevenDaysMissionGroupId = groups.front().Id, .StartAt = *start, .EndAt = end};
}

MissionSevenDaysMissionListGetDefaultResponse GetSevenDaysMissions(
    Visit& visit, const MissionSevenDaysMissionListGetRequest&) {
    const auto campaign = SevenDaysFor(visit);
    if (!campaign) Refuse<game::net::ChangeDateErrorException>();
    MissionSevenDaysMissionListGetDefaultResponse answer;
    for (const auto& mission : OpenMissions(visit, *campaign))
        answer.UserSevenDaysMissions.push_back(StateOf(visit, mission, campaign->StartAt));
    return answer;
}

MissionSevenDaysMissionReceivePostDefaultResponse ReceiveSevenDaysMissions(
    Visit& visit, const MissionSevenDaysMissionReceivePostRequest& request) {
    const auto campaign = SevenDaysFor(visit);
    if (!campaign) Refuse<game::net::ChangeDateErrorException>();
    MissionSevenDaysMissionReceivePostDefaultResponse answer;
    Gifts gifts{.Note = "present_for_mission"};
    for (const auto& mission : OpenMissions(visit, *campaign)) {
        const auto& wanted = request.SevenDaysMissionIds;
        if (std::ranges::find(wanted, mission.Id) == wanted.end()) continue;
        if (!StateOf(visit, mission, campaign->StartAt).IsReceivable()) continue;
        const auto reward = mission.VignetteVariant.value_or(VignetteVariant());
        Give(visit, gifts, reward.GetItemTypeOrDefault(), reward.ItemId, mission.RewardItemNum,
             reward.VignetteDeliveryParameterId);
        visit.player.ReceivedMissions.push_back(mission.Id);
    }
    answer.UserSevenDaysMissions = GetSevenDaysMissions(visit, {}).UserSevenDaysMissions;
    HandOver(visit, std::move(gifts), answer);
    return answer;
}

std::vector<EarnedReward> RewardsOfFirstWeek(Visit& visit) {
    std::vector<EarnedReward> rewards;
    const auto campaign = SevenDaysFor(visit);
    if (!campaign) return rewards;
    for (const auto& mission : OpenMissions(visit, *campaign)) {
        if (!StateOf(visit, mission, campaign->StartAt).IsReceivable()) continue;
        rewards.push_back(
            RewardOf(mission.Id, campaign->EndAt, mission.VignetteVariant, mission.RewardItemNum));
    }
    return rewards;
}

}  // namespace server
