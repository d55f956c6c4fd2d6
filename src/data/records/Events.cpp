#include "data/records/Events.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(EventRanking, EventScore, EventSeasonReward, RotationPvpScheduleParameter, DuelBattleOpponentDetail,
        FriendBattleReward, FriendBattleChallengerReward, UnfinishedPlayDuelBattle, UnfinishedPlayRotationPvp)

}  // namespace game::data
