#include "server/game/rewards/Missions.h"

#include <algorithm>
#include <map>

#include "data/rows/GeneralRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/WorldMapRows.h"
#include "server/game/Belongings.h"
#include "server/game/rewards/Presents.h"
#include "server/game/rewards/SevenDays.h"

namespace server {

using namespace game::data;
using platform::DateTime;
using platform::TimeSpan;

namespace {

// What the sample world's missions count.
enum EverydayTrigger {
    ClearMainDungeon = 1,
    ClearAnything = 2,
    OpenShells = 30,
    OpenLink = 39,
    TrainingCount = 53,
    ReadLandmark = 74,
    LoginCount = 76
};

constexpr std::pair<std::string_view, EverydayTrigger> c_deeds[] = {
    {"DungeonMainEndPost", ClearAnything},
    {"DungeonQuestEndPost", ClearAnything},
    {"TutorialEndInGameTutorialQuestPost", ClearAnything},
    {"TrainingLevelUpPost", TrainingCount},
    {"TrainingRankUpPost", TrainingCount},
    {"TrainingBulkRankUpPost", TrainingCount},
    {"UserLoginPost", LoginCount}};

// What the missions of a group count, and when they come again.
struct Period {
    DateTime Start, End;
    bool IsEndless = false;
};
Period PeriodOf(const MissionGroup& group, const DateTime& today) {
    switch (group.ResetType.value_or(EnumMissionResetType::None)) {
        case EnumMissionResetType::Daily:
            return {today, today + TimeSpan::FromDays(1)};
        case EnumMissionResetType::Weekly: {
            const auto monday = today - TimeSpan::FromDays((static_cast<int>(today.DayOfWeek()) + 6) % 7);
            return {monday, monday + TimeSpan::FromDays(7)};
        }
        case EnumMissionResetType::Monthly: {
            const auto first = today - TimeSpan::FromDays(today.Day() - 1);
            return {first, first.AddMonths(1)};
        }
        default:  // those of an event count while it is held
            if (!group.EventSummaryId.empty()) return {group.StartAt, group.EndAt};
            return {DateTime::MinValue, group.EndAt, true};
    }
}

// Under which a mission is remembered when its reward was taken.
std::string KeyOf(const Mission& mission, const Period& period) {
    return period.IsEndless ? mission.Id : mission.Id + "@" + ToText(period.Start, "yyyy-MM-dd");
}

UserMission StateOf(const Player& player, const Mission& mission, const Period& period) {
    const auto& received = player.ReceivedMissions;
    const auto& what = mission.TriggerType == OpenLink ? mission.ClientPathId : mission.TriggerCondition1;
    return {
        .MissionId = mission.Id,
        .IsReceived = std::ranges::find(received, KeyOf(mission, period)) != received.end(),
        .ProgressValue = CountDeeds(player, mission.TriggerType, what, period.Start, mission.TriggerProgress),
        .TargetValue = mission.TriggerProgress};
}

bool IsOfLaterRound(const Visit& visit, const Mission& mission) {
    if (mission.TriggerType != ClearMainDungeon) return false;
    const auto islands = visit.Table<MainDungeon>("main_dungeons");
    const auto island = std::ranges::find(islands, mission.TriggerCondition1, &MainDungeon::Id);
    return island != islands.end() && island->DifficultyLevel > visit.player.Wallet.DifficultyLevel;
}

// Whoever has missed too many days isn't asked for them, and a round's missions come with it.
bool IsWithinReach(const Visit& visit, const Mission& mission, const UserMission& state,
                   const Period& period) {
    if (IsOfLaterRound(visit, mission)) return false;
    if (mission.TriggerType != LoginCount || state.IsReceived) return true;
    const auto daysLeft = (period.End - StartOfDay(visit)).TotalDays();
    return state.ProgressValue + daysLeft >= state.TargetValue;
}

}  // namespace

DateTime StartOfDay(const Visit& visit) { return StartOfDay(visit, DateTime::UtcNow()); }
DateTime StartOfDay(const Visit& visit, const DateTime& time) {
    TimeSpan start;
    for (const auto& row : visit.Table<Const>("consts")) {
        if (row.Key == "BORDER_TIME_DAY_START") start = platform::Parse<TimeSpan>(row.Value);
    }
    return (std::max(time, DateTime::MinValue + start) - start).Date() + start;
}
DateTime StartOfNextMonth(const Visit& visit) {
    const auto today = StartOfDay(visit);
    return today.AddDays(1 - today.Day()).AddMonths(1);
}

int CountDeeds(const Player& player, int trigger, const std::string& condition, const DateTime& since,
               int enough) {
    int count = 0;
    if (trigger == ClearMainDungeon) {
        const auto cleared = std::ranges::find(player.ClearedDungeons, condition, &Cleared::DungeonId);
        if (cleared != player.ClearedDungeons.end()) count = cleared->Count;
    }
    for (const auto& deeds : player.Deeds) {
        const bool isWanted = deeds.What.empty() || condition.empty() || deeds.What == condition;
        if (deeds.Trigger == trigger && isWanted && deeds.Day >= since) count += deeds.Count;
    }
    return std::min(count, enough);
}

EarnedReward RewardOf(std::string mission, const DateTime& until, const std::optional<VignetteVariant>& what,
                      int count) {
    const auto reward = what.value_or(VignetteVariant());
    return {.Mission = std::move(mission),
            .Until = until,
            .Type = reward.GetItemTypeOrDefault(),
            .Id = reward.ItemId,
            .Count = count,
            .State = reward.VignetteDeliveryParameterId};
}

// The tables may have forgotten the mission when it's over.
static void NoteEarnedRewards(Visit& visit) {
    auto earned = RewardsOfFirstWeek(visit);
    const auto groups = visit.Table<MissionGroup>("mission_groups");
    for (const auto& mission : visit.Table<Mission>("missions")) {
        const auto group = std::ranges::find(groups, mission.MissionGroupId, &MissionGroup::Id);
        if (group == groups.end() || !IsInPeriod(Utc(DateTime::UtcNow()), group->StartAt, group->EndAt))
            continue;
        const auto period = PeriodOf(*group, StartOfDay(visit));
        if (period.IsEndless || !StateOf(visit.player, mission, period).IsReceivable()) continue;
        earned.push_back(
            RewardOf(KeyOf(mission, period), period.End, mission.VignetteVariant, mission.RewardItemNum));
    }
    auto& known = visit.player.EarnedRewards;
    for (auto& reward : earned) {
        if (std::ranges::find(known, reward.Mission, &EarnedReward::Mission) == known.end())
            known.push_back(std::move(reward));
    }
}

void SendLeftRewards(Visit& visit) {
    auto& player = visit.player;
    Gifts gifts{.Note = "present_for_mission"};
    std::erase_if(player.EarnedRewards, [&](const EarnedReward& reward) {
        if (reward.Until > DateTime::UtcNow()) return false;
        auto& received = player.ReceivedMissions;
        if (std::ranges::find(received, reward.Mission) != received.end()) return true;
        SendPresent(visit, gifts, reward.Type, reward.Id, reward.Count, reward.State);
        received.push_back(reward.Mission);
        return true;
    });
}

// Logins, landmarks and links count by days.
static void CountDeed(Visit& visit, int trigger, int count, const std::string& what = {}) {
    const auto today = StartOfDay(visit);
    auto& all = visit.player.Deeds;
    const auto known = std::ranges::find_if(all, [&](const Deeds& deeds) {
        return deeds.Trigger == trigger && deeds.Day == today && deeds.What == what;
    });
    auto& deeds = known != all.end() ? *known : all.emplace_back(trigger, today, 0, what);
    deeds.Count = trigger == LoginCount || !what.empty() ? 1 : deeds.Count + count;
    NoteEarnedRewards(visit);
}

// Deeds of long ago only count for what has no end, so each kind becomes one.
void ForgetDays(Visit& visit) {
    constexpr int c_daysKept = 100;
    const auto limit = StartOfDay(visit) - TimeSpan::FromDays(c_daysKept);
    auto& player = visit.player;
    std::map<std::pair<int, std::string>, int> old;
    std::erase_if(player.Deeds, [&](const Deeds& deeds) {
        if (deeds.Day >= limit) return false;
        old[{deeds.Trigger, deeds.What}] += deeds.Count;
        return true;
    });
    for (const auto& [deed, count] : old)
        player.Deeds.insert(player.Deeds.begin(), {deed.first, DateTime::MinValue, count, deed.second});
    const auto oldest = "@" + ToText(limit, "yyyy-MM-dd");
    std::erase_if(player.ReceivedMissions, [&](const std::string& key) {
        const size_t mark = key.rfind('@');
        return mark != key.npos && key.substr(mark) < oldest;
    });
}

void CountForMissions(Visit& visit, std::string_view operation) {
    const auto deed =
        std::ranges::find(c_deeds, operation, &std::pair<std::string_view, EverydayTrigger>::first);
    if (deed != std::end(c_deeds)) CountDeed(visit, deed->second, 1);
}
void CountShellsForMissions(Visit& visit, int count) { CountDeed(visit, OpenShells, count); }
void CountForMissions(Visit& visit, Trigger deed, int count) {
    CountDeed(visit, static_cast<int>(deed), count);
}

MissionListGetDefaultResponse GetMissions(Visit& visit, const MissionListGetRequest&) {
    MissionListGetDefaultResponse answer;
    const auto missions = visit.Table<Mission>("missions");
    for (const auto& group : visit.Table<MissionGroup>("mission_groups")) {
        const auto period = PeriodOf(group, StartOfDay(visit));
        if (!IsInPeriod(Utc(DateTime::UtcNow()), group.StartAt, group.EndAt)) continue;
        auto& own = answer.MissionGroupList.emplace_back();
        own.Id = group.Id;
        own.MissionListType = group.MissionListType;
        own.ResetAt = period.End;
        for (const auto& mission : missions) {
            if (mission.MissionGroupId != group.Id) continue;
            auto state = StateOf(visit.player, mission, period);
            if (IsWithinReach(visit, mission, state, period)) own.MissionList.push_back(std::move(state));
        }
    }
    return answer;
}

bool CanReceiveLimitedMission(Visit& visit) {
    constexpr int c_limited = 1;
    return std::ranges::any_of(GetMissions(visit, {}).MissionGroupList, [](const auto& group) {
        return group.MissionListType == c_limited &&
               std::ranges::any_of(group.MissionList, &UserMission::IsReceivable);
    });
}

MissionSnsPostDefaultResponse OpenMissionLink(Visit& visit, const MissionSnsPostRequest& request) {
    MissionSnsPostDefaultResponse answer;
    const auto groups = visit.Table<MissionGroup>("mission_groups");
    for (const auto& mission : visit.Table<Mission>("missions")) {
        if (mission.TriggerType != OpenLink || mission.ClientPathId != request.ClientPathId) continue;
        CountDeed(visit, OpenLink, 1, request.ClientPathId);
        const auto group = std::ranges::find(groups, mission.MissionGroupId, &MissionGroup::Id);
        if (group != groups.end())
            answer.UserMissionList.push_back(
                StateOf(visit.player, mission, PeriodOf(*group, StartOfDay(visit))));
    }
    return answer;
}

MissionLandmarkReadPostDefaultResponse ReadLandmark(Visit& visit,
                                                    const MissionLandmarkReadPostRequest& request) {
    const auto landmarks = visit.Table<Landmark>("landmarks");
    if (std::ranges::find(landmarks, request.LandmarkId, &Landmark::Id) == landmarks.end()) return {};
    CountDeed(visit, EverydayTrigger::ReadLandmark, 1, request.LandmarkId);
    return {.IsRead = true};
}

MissionReceivePostDefaultResponse ReceiveMissions(Visit& visit, const MissionReceivePostRequest& request) {
    MissionReceivePostDefaultResponse answer;
    Gifts gifts{.Note = "present_for_mission"};
    const auto groups = visit.Table<MissionGroup>("mission_groups");
    const auto signedIn = visit.player.User.LoginAt.value_or(DateTime::UtcNow());
    for (const auto& mission : visit.Table<Mission>("missions")) {
        if (std::ranges::find(request.MissionIds, mission.Id) == request.MissionIds.end()) continue;
        const auto group = std::ranges::find(groups, mission.MissionGroupId, &MissionGroup::Id);
        const auto periodOn = [&](const DateTime& day) {
            return group != groups.end() ? PeriodOf(*group, day) : Period{.IsEndless = true};
        };
        const auto isDue = [&](const Period& period) {
            return StateOf(visit.player, mission, period).IsReceivable();
        };
        auto period = periodOn(StartOfDay(visit));
        // The list may still be that of the day on which the game has begun.
        if (!isDue(period)) period = periodOn(StartOfDay(visit, signedIn));
        if (!isDue(period)) {
            answer.NotReceivedMissionIds.push_back(mission.Id);
            continue;
        }
        const auto reward = mission.VignetteVariant.value_or(VignetteVariant());
        Give(visit, gifts, reward.GetItemTypeOrDefault(), reward.ItemId, mission.RewardItemNum,
             reward.VignetteDeliveryParameterId);
        visit.player.ReceivedMissions.push_back(KeyOf(mission, period));
        answer.ReceivedMissionIds.push_back(mission.Id);
    }
    HandOver(visit, std::move(gifts), answer);
    return answer;
}

}  // namespace server
