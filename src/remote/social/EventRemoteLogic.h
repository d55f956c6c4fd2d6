#pragma once

#include "net/api/APIRequest.h"
#include "remote/frame/PrefetchHandler.h"
#include "remote/social/EventModels.h"

namespace game::remote {

using IRaidPortalHandler = PrefetchHandler<RaidEventPostDefaultModel>;
using IRankingListHandler = PrefetchHandler<RankingPostDefaultModel>;
using IDuelBattlePortalHandler = PrefetchHandler<DuelBattlePostDefaultModel>;
using IHarvestFestivalPortalHandler = PrefetchHandler<HarvestFestivalEventPostDefaultModel>;

// Running events. Seasons of duels go by the numbered event id that their portal's model holds, all others by
// their row in the master data.
class EventRemoteLogic : public Object {
public:
    virtual Ref<IRaidPortalHandler> FetchRaidEvent(std::string eventSummaryId, CancellationToken token = {});
    virtual Ref<IRankingListHandler> FetchRankingList(std::string eventSummaryId,
                                                      CancellationToken token = {});
    virtual Ref<IRankingListHandler> FetchRotationDuelBattleRankingList(std::string autoNumberingEventId,
                                                                        CancellationToken token = {});
    virtual Ref<IDuelBattlePortalHandler> FetchDuelBattle(CancellationToken token = {});
    virtual Ref<IHarvestFestivalPortalHandler> FetchHarvestFestival(std::string eventSummaryId,
                                                                    CancellationToken token = {});

    virtual Task<RankingPostDefaultModel> FetchRanking(std::string eventSummaryId, net::APIRequestFlag flags,
                                                       CancellationToken token = {});
    Task<RankingPostDefaultModel> FetchRanking(std::string eventSummaryId, CancellationToken token = {}) {
        return FetchRanking(std::move(eventSummaryId), {}, std::move(token));
    }
    virtual Task<RankingPostDefaultModel> FetchRotationDuelBattleRanking(std::string autoNumberingEventId,
                                                                         net::APIRequestFlag flags,
                                                                         CancellationToken token = {});
    virtual Task<HarvestFestivalEventPostDefaultModel> FetchHarvestFestivalEvent(
        std::string eventSummaryId, CancellationToken token = {});
    virtual Task<EventRewardDialogDefaultModel> RotationDuelBattleReceiveSeasonRewardPost(
        std::string autoNumberingEventId, CancellationToken token = {});
    virtual Task<EventRewardDialogDefaultModel> EventReceiveSeasonRewardPost(CancellationToken token = {});
};

// For those who know only later whether there is a season to ask for.
class DuelBattlePortalHandler final : public IDuelBattlePortalHandler {
public:
    static Ref<DuelBattlePortalHandler> Create() { return New<DuelBattlePortalHandler>(); }
    Task<> StartPost(CancellationToken token);
};
class RotationDuelBattleListHandler final : public IRankingListHandler {
public:
    static Ref<RotationDuelBattleListHandler> Create() { return New<RotationDuelBattleListHandler>(); }
    Task<> StartPost(std::string autoNumberingEventId, CancellationToken token);
};

}  // namespace game::remote
