#pragma once

#include <variant>

namespace game::data {
struct SessionResult;
}

namespace game::usecases {

struct InGameDuelBattleResultInfo;
struct InGameFriendBattleResultInfo;
struct InGameRaidResultInfo;
struct InGameResultInfo;

// How a battle ended, of whatever kind: from its result screens to the map, which shows it. Who reads one
// includes InGameResultInfos.h.
using BattleResult = std::variant<InGameResultInfo, InGameRaidResultInfo, InGameFriendBattleResultInfo,
                                  InGameDuelBattleResultInfo>;

// What there is to show of a survey: nothing, its result, or what the server has kept of an interrupted one.
using SurveyResult = std::variant<std::monostate, InGameResultInfo, data::SessionResult>;

}  // namespace game::usecases
