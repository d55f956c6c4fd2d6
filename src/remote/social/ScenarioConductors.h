#pragma once

#include "data/records/ActionLog.h"
#include "data/rows/PictureBookRows.h"
#include "platform/container/Inject.h"

namespace game::data {
class MstActionLogs;
}

// Which short scene is played when players meet. No scene is an empty id.
namespace game::remote {

// For a line of a friend's adventure log.
class FriendScenarioConductor final : public Object {
public:
    static constexpr const char* PlayerToFriendSharedQuestClearOptionValue = "PlayerToFriendSharedQuestClear";

    std::string GetFriendScenarioId(const data::UserActionLog& userActionLog,
                                    const std::string& playerId) const;
    std::vector<std::string> GetFriendScenarioIds(
        std::optional<data::EnumActionLogType> enumActionLogType) const;

private:
    Inject<data::MstActionLogs> _mstActionLogs;
};

// For a reaction: one of those that fit best, by lot.
class ReactionScenarioLotteryConductor final : public Object {
public:
    std::string LotteryReactionScenarioId(data::EnumReactionType reactionType,
                                          std::optional<data::EnumDungeonType> dungeonType,
                                          const std::string& modelName) const;
};

}  // namespace game::remote
