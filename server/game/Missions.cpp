#include "server/game/Missions.h"

#include <algorithm>

#include "data/rows/ProgressionRows.h"
#include "server/game/Belongings.h"

namespace server {

using namespace game::data;

namespace {

// What the sample world's missions count.
enum Trigger { ClearMainDungeon = 1, LoginCount = 76 };

int ProgressOf(const Player& player, const Mission& mission) {
    if (mission.TriggerType == LoginCount) return player.HasLoggedIn ? 1 : 0;
    const auto cleared =
        std::ranges::find(player.ClearedDungeons, mission.TriggerCondition1, &Cleared::DungeonId);
    return cleared == player.ClearedDungeons.end() ? 0 : std::min(cleared->Count, mission.TriggerProgress);
}

UserMission StateOf(const Player& player, const Mission& mission) {
    return {
        .MissionId = mission.Id,
        .IsReceived = std::ranges::find(player.ReceivedMissions, mission.Id) != player.ReceivedMissions.end(),
        .ProgressValue = ProgressOf(player, mission),
        .TargetValue = mission.TriggerProgress};
}

}  // namespace

MissionListGetDefaultResponse GetMissions(Visit& visit, const MissionListGetRequest&) {
    MissionListGetDefaultResponse answer;
    const auto missions = visit.Table<Mission>("missions");
    for (const auto& group : visit.Table<MissionGroup>("mission_groups")) {
        auto& own = answer.MissionGroupList.emplace_back();
        own.Id = group.Id;
        own.MissionListType = group.MissionListType;
        own.ResetAt = group.EndAt;
        for (const auto& mission : missions) {
            if (mission.MissionGroupId == group.Id) own.MissionList.push_back(StateOf(visit.player, mission));
        }
    }
    return answer;
}

MissionReceivePostDefaultResponse ReceiveMissions(Visit& visit, const MissionReceivePostRequest& request) {
    MissionReceivePostDefaultResponse answer;
    Gifts gifts;
    for (const auto& mission : visit.Table<Mission>("missions")) {
        if (std::ranges::find(request.MissionIds, mission.Id) == request.MissionIds.end()) continue;
        if (!StateOf(visit.player, mission).IsReceivable()) {
            answer.NotReceivedMissionIds.push_back(mission.Id);
            continue;
        }
        const auto reward = mission.VignetteVariant.value_or(VignetteVariant());
        Give(visit, gifts, reward.GetItemTypeOrDefault(), reward.ItemId, mission.RewardItemNum);
        visit.player.ReceivedMissions.push_back(mission.Id);
        answer.ReceivedMissionIds.push_back(mission.Id);
    }
    answer.UserParameter = visit.player.Wallet;
    answer.DisplayObtainInfos = std::move(gifts.Shown);
    answer.AddPresentNum = gifts.Presents;
    return answer;
}

}  // namespace server
