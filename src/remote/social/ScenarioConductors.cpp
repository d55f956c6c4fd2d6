#include "remote/social/ScenarioConductors.h"

#include "data/master/MasterDataManager.h"
#include "data/master/ProgressionAccessors.h"
#include "platform/math/Random.h"

namespace game::remote {

std::string FriendScenarioConductor::GetFriendScenarioId(const data::UserActionLog& userActionLog,
                                                         const std::string& playerId) const {
    if (!userActionLog.LogType) return {};
    const auto rows = _mstActionLogs->Gets(*userActionLog.LogType);
    if (userActionLog.IsPlayerToFriendSharedQuestLog(playerId)) {
        for (const auto* row : rows) {
            if (row->Option == PlayerToFriendSharedQuestClearOptionValue) return row->ScenarioId;
        }
    }
    for (const auto* row : rows) {
        if (row->Option.empty()) return row->ScenarioId;
    }
    return {};
}

std::vector<std::string> FriendScenarioConductor::GetFriendScenarioIds(
    std::optional<data::EnumActionLogType> enumActionLogType) const {
    std::vector<std::string> ids;
    if (!enumActionLogType) return ids;
    for (const auto* row : _mstActionLogs->Gets(*enumActionLogType)) ids.push_back(row->ScenarioId);
    return ids;
}

std::string ReactionScenarioLotteryConductor::LotteryReactionScenarioId(
    data::EnumReactionType reactionType, std::optional<data::EnumDungeonType> dungeonType,
    const std::string& modelName) const {
    const auto rows = data::Master<data::ReactionMasterData>().GetAll();
    const auto find = [&](std::optional<data::EnumDungeonType> ofDungeon, const std::string& ofModel) {
        std::vector<std::string> ids;
        for (const auto& row : rows) {
            if (row.ReactionType == reactionType && row.DungeonType == ofDungeon &&
                row.TargetModelName == ofModel)
                ids.push_back(row.ScenarioId);
        }
        return ids;
    };
    // What fits the dungeon and the model, else the dungeon alone, else any.
    std::vector<std::string> ids;
    if (dungeonType && !modelName.empty()) ids = find(dungeonType, modelName);
    if (dungeonType && ids.empty()) ids = find(dungeonType, {});
    if (ids.empty()) ids = find(std::nullopt, {});
    if (!ids.empty()) return ids[Random::Range(0, static_cast<int>(ids.size()))];
    return rows.size() > 0 ? rows.begin()->ScenarioId : std::string();
}

}  // namespace game::remote
