/*
 * Fetches event information, rankings and season rewards, and maps the answers with EventMapper.
 * The Fetch methods for rankings and harvest festivals exist in two forms: one returns a task, the
 * other a handler that is filled by a request started at once. Handlers come either from a Start
 * call that takes the task, or from a concrete class whose StartPost fills it. The handler
 * requests use IgnoreQueueing, while the task forms use default flags or those of the caller.
 */
#include "remote/social/EventRemoteLogic.h"

#include "remote/frame/Ask.h"

namespace game::remote {

std::vector<data::EventScore> RankingPostDefaultModel::Others() const {
    // Works on a copy, because the method is const and the full list is still needed.
    auto others = TopScores;
    // Drops the entries with the player's id and keeps the order of the rest: with top scores of
    // users a, b and c and a MyScore of b, the result is a and c. Scores are not compared, so
    // entries below the player stay too. Without MyScore nothing is removed.
    if (MyScore) std::erase_if(others, [this](const auto& score) { return score.UserId == MyScore->UserId; });
    return others;
}

namespace {

struct EventMapper {
    static RaidEventPostDefaultModel MapRaidEventPostDefaultModel(
        data::EventRaidInfoPostDefaultResponse from) {
        return {.Count = from.Count,
                .Progress = from.Progress,
                .Score = from.Score,
                .Ranking = from.Ranking,
                .LeagueId = std::move(from.LeagueId),
                .MissionBadge = from.MissionBadge,
                .NextGoalScore = from.NextGoalScore};
    }
    static DuelBattlePostDefaultModel MapDuelBattlePostDefaultModel(
        data::EventRotationPvpInfoPostDefaultResponse from) {
        // Ranking and ElementType are copied as optionals, so a caller can tell a missing value
        // from a real one.
        return {.Score = from.Score,
                .LeagueId = std::move(from.LeagueId),
                .Ranking = from.Ranking,
                .TicketRecoverCount = from.TicketRecoverCount,
                .MissionBadge = from.MissionBadge,
                .NextGoalScore = from.NextGoalScore,
                .AutoNumberingEventId = std::move(from.AutoNumberingEventId),
                .CheatBanStatus = from.CheatBanStatus,
                .BannerUrl = std::move(from.BannerUrl),
                .ElementType = from.ElementType,
                .BiomeName = std::move(from.BiomeName)};
    }
    static RankingPostDefaultModel MapRankingPostDefaultModel(
        data::EventRankingInfoPostDefaultResponse from) {
        // The player's own score may also be among the top scores. It is left there, and Others
        // filters it out when asked.
        return {.TopScores = std::move(from.TopScores), .MyScore = std::move(from.MyScore)};
    }
    static EventRewardDialogDefaultModel MapEventRewardDialogDefaultModel(
        data::EventReceiveSeasonRewardPostDefaultResponse from) {
        return {.ReceivedEventSeasonReward = std::move(from.ReceivedEventSeasonReward)};
    }
    static HarvestFestivalEventPostDefaultModel MapHarvestFestivalPostDefaultModel(
        data::EventHarvestFestivalInfoPostDefaultResponse from) {
        // Score and goal are optional in the answer but plain numbers in the model: no score and a
        // goal of 500 become 0 and 500. The ranking keeps its optional, so it alone still shows
        // that a value was missing.
        return {.Score = from.Score.value_or(0),
                .NextGoalScore = from.NextGoalScore.value_or(0),
                .Ranking = from.Ranking,
                .LeagueId = std::move(from.LeagueId),
                .EventUserItems = std::move(from.EventUserItems),
                .MissionBadge = from.MissionBadge};
    }
};

}  // namespace

Task<RankingPostDefaultModel> EventRemoteLogic::FetchRanking(std::string eventSummaryId,
                                                             net::APIRequestFlag flags,
                                                             CancellationToken token) {
    // The caller chooses the flags, which lets FetchRankingList reuse this request with
    // IgnoreQueueing.
    return Ask(
        net::EventApi().EventRankingInfoPost({.EventSummaryId = std::move(eventSummaryId)}, flags, token),
        EventMapper::MapRankingPostDefaultModel);
}
Task<RankingPostDefaultModel> EventRemoteLogic::FetchRotationDuelBattleRanking(
    std::string autoNumberingEventId, net::APIRequestFlag flags, CancellationToken token) {
    // The rotation's ranking is found by the numbered event id, not by an event summary id, but
    // its answer has the same type and so shares the mapper.
    return Ask(net::EventApi().EventRotationPvpRankingInfoPost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, flags, token),
               EventMapper::MapRankingPostDefaultModel);
}
Task<HarvestFestivalEventPostDefaultModel> EventRemoteLogic::FetchHarvestFestivalEvent(
    std::string eventSummaryId, CancellationToken token) {
    return Ask(net::EventApi().EventHarvestFestivalInfoPost({.EventSummaryId = std::move(eventSummaryId)}, {},
                                                            token),
               EventMapper::MapHarvestFestivalPostDefaultModel);
}
Task<EventRewardDialogDefaultModel> EventRemoteLogic::RotationDuelBattleReceiveSeasonRewardPost(
    std::string autoNumberingEventId, CancellationToken token) {
    // The reward in the model is optional, so callers must be ready for an answer without one.
    return Ask(net::EventApi().EventRotationPvpReceiveSeasonRewardPost(
                   {.AutoNumberingEventId = std::move(autoNumberingEventId)}, {}, token),
               EventMapper::MapEventRewardDialogDefaultModel);
}
Task<EventRewardDialogDefaultModel> EventRemoteLogic::EventReceiveSeasonRewardPost(CancellationToken token) {
    // Names no event in the request, whereas the method for rotation duels above does.
    return Ask(net::EventApi().EventReceiveSeasonRewardPost({}, {}, token),
               EventMapper::MapEventRewardDialogDefaultModel);
}

Ref<IRaidPortalHandler> EventRemoteLogic::FetchRaidEvent(std::string eventSummaryId,
                                                         CancellationToken token) {
    // The token is copied into the request, and the handler takes over the task that Ask returns.
    return IRaidPortalHandler::Start(
        Ask(net::EventApi().EventRaidInfoPost({.EventSummaryId = std::move(eventSummaryId)},
                                              APIRequestFlag::IgnoreQueueing, token),
            EventMapper::MapRaidEventPostDefaultModel));
}
Ref<IRankingListHandler> EventRemoteLogic::FetchRankingList(std::string eventSummaryId,
                                                            CancellationToken token) {
    // No mapper is needed at this place, as FetchRanking already yields the model.
    return IRankingListHandler::Start(
        FetchRanking(std::move(eventSummaryId), APIRequestFlag::IgnoreQueueing, std::move(token)));
}
Ref<IRankingListHandler> EventRemoteLogic::FetchRotationDuelBattleRankingList(
    std::string autoNumberingEventId, CancellationToken token) {
    // The handler has to exist before the request, since StartPost is a member that fills it. The
    // task is not awaited here; whoever holds the handler gets the result from it.
    const auto handler = RotationDuelBattleListHandler::Create();
    AsyncFlow::Run(handler->StartPost(std::move(autoNumberingEventId), std::move(token)));
    return handler;
}
Ref<IDuelBattlePortalHandler> EventRemoteLogic::FetchDuelBattle(CancellationToken token) {
    // Works like the ranking list above, but needs no id: the answer itself tells the numbered
    // event id, which the other duel requests take.
    const auto handler = DuelBattlePortalHandler::Create();
    AsyncFlow::Run(handler->StartPost(std::move(token)));
    return handler;
}
Ref<IHarvestFestivalPortalHandler> EventRemoteLogic::FetchHarvestFestival(std::string eventSummaryId,
                                                                          CancellationToken token) {
    // The same request and mapper as in FetchHarvestFestivalEvent, apart from the flag. A change
    // to the request has to be made in both.
    return IHarvestFestivalPortalHandler::Start(
        Ask(net::EventApi().EventHarvestFestivalInfoPost({.EventSummaryId = std::move(eventSummaryId)},
                                                         APIRequestFlag::IgnoreQueueing, token),
            EventMapper::MapHarvestFestivalPostDefaultModel));
}

Task<> DuelBattlePortalHandler::StartPost(CancellationToken token) {
    // Returns the task of Fill without awaiting it, so the caller must run or await it, as
    // FetchDuelBattle does.
    return Fill(Ask(net::EventApi().EventRotationPvpInfoPost({}, APIRequestFlag::IgnoreQueueing, token),
                    EventMapper::MapDuelBattlePostDefaultModel));
}
Task<> RotationDuelBattleListHandler::StartPost(std::string autoNumberingEventId, CancellationToken token) {
    // Builds the request itself with a fixed flag instead of going through
    // FetchRotationDuelBattleRanking, so the two must be kept alike.
    return Fill(Ask(
        net::EventApi().EventRotationPvpRankingInfoPost(
            {.AutoNumberingEventId = std::move(autoNumberingEventId)}, APIRequestFlag::IgnoreQueueing, token),
        EventMapper::MapRankingPostDefaultModel));
}

}  // namespace game::remote
