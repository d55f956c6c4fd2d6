/*
 * Names the event requests and answers to RECORDS: duel battles, rotation PvP, raids, rankings,
 * the harvest festival, season rewards and ticket recovery. It holds no logic of its own; a type
 * has to be declared in the header before it is listed.
 */
#include "data/requests/EventRequests.h"

#include "platform/record/Records.h"

namespace game::data {

// Lists 22 requests, then 17 answers. Five rotation PvP requests have no answer of the same name
// in the list: opponents, ranking info, season reward, ticket recovery and updating opponents.
// Don't derive an answer's type from the request's name.
RECORDS(EventDuelBattleEndPostRequest, EventDuelBattleInfoPostRequest, EventDuelBattleOpponentsPostRequest,
        EventDuelBattleResumePostRequest, EventDuelBattleRetirePostRequest, EventDuelBattleStartPostRequest,
        EventDuelBattleUpdateOpponentsPostRequest, EventHarvestFestivalInfoPostRequest,
        EventRaidInfoPostRequest, EventRankingInfoPostRequest, EventReceiveSeasonRewardPostRequest,
        EventRotationPvpEndPostRequest, EventRotationPvpInfoPostRequest, EventRotationPvpOpponentsPostRequest,
        EventRotationPvpRankingInfoPostRequest, EventRotationPvpReceiveSeasonRewardPostRequest,
        EventRotationPvpResumePostRequest, EventRotationPvpRetirePostRequest,
        EventRotationPvpStartPostRequest, EventRotationPvpTicketRecoverPostRequest,
        EventRotationPvpUpdateOpponentsPostRequest, EventTicketRecoverPostRequest,
        EventDuelBattleEndPostDefaultResponse, EventDuelBattleInfoPostDefaultResponse,
        EventDuelBattleOpponentsPostDefaultResponse, EventDuelBattleResumePostDefaultResponse,
        EventDuelBattleRetirePostDefaultResponse, EventDuelBattleStartPostDefaultResponse,
        EventDuelBattleUpdateOpponentsPostDefaultResponse, EventHarvestFestivalInfoPostDefaultResponse,
        EventRaidInfoPostDefaultResponse, EventRankingInfoPostDefaultResponse,
        EventReceiveSeasonRewardPostDefaultResponse, EventRotationPvpEndPostDefaultResponse,
        EventRotationPvpInfoPostDefaultResponse, EventRotationPvpResumePostDefaultResponse,
        EventRotationPvpRetirePostDefaultResponse, EventRotationPvpStartPostDefaultResponse,
        EventTicketRecoverPostDefaultResponse)

}  // namespace game::data
