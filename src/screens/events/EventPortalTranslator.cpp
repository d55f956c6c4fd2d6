/*
 * Turns an event's master data and the player's score into text and flags ready for the portal.
 * CreateEventPortalViewModel needs only the event, an end date and the clock;
 * CreateLeaguePortalGaugeViewModel works from the score, the next goal and the top scores. Dates
 * are converted to local time before they are put into words.
 */
#include "screens/events/EventPortalTranslator.h"

#include "data/master/EventAccessors.h"
#include "data/rows/EventRows.h"
#include "framework/localization/Localization.h"
#include "net/serialize/TimeProvider.h"
#include "screens/survey/LeagueRankTranslator.h"

namespace game::screens {

std::string EventPortalTranslator::GetAggregateDates(DateTimeOffset aggregateEndAt) {
    return LocalizeUtility::FormatDateToStringWithPlaceholder(Localization::Get("dlg_event_aggregate_dates"),
                                                              aggregateEndAt.ToLocalTime());
}

EventPortalViewModel EventPortalTranslator::CreateEventPortalViewModel(const data::EventSummary& event,
                                                                       DateTimeOffset shownEnd) const {
    // One reading serves both flags below, so they are judged at the same moment.
    const auto now = _timeProvider->TimeOffset();
    return {.Title = Localization::Get(event.NameTextId),
            .BannerUrl = event.BannerUrl,
            .RuleUrl = event.RuleUrlWithSuffix(),
            .EventDates = LocalizeUtility::FormatDateToStringWithPlaceholder(
                Localization::Get("cmn_term_start_to_end"), event.StartAtOffset().ToLocalTime(),
                shownEnd.ToLocalTime()),
            .AggregateDates = GetAggregateDates(event.AggregateEndAtOffset()),
            .HasTrade = event.HasTrade(),
            .HasLeague = event.HasLeague(),
            .IsAggregateDate = event.IsAggregateDate(now),
            .IsTradeDate = event.IsTradeDate(now)};
}

// Who is at the top has no next goal.
EventPortalLeagueProgressViewModel EventPortalTranslator::CreateLeaguePortalGaugeViewModel(
    const std::string& eventSummaryId, const std::string& leagueId, int score, int nextGoalScore,
    const std::vector<data::EventScore>& topScores) const {
    // leagueId has to be in the league table, because the result is dereferenced at once.
    const auto& league = *_mstEventLeagues->Get(leagueId);
    const auto way = _leagueRankTranslator->CreateBeforeRankProgressViewModel(eventSummaryId, score,
                                                                              topScores, league.TopN);
    EventPortalLeagueProgressViewModel standing{
        .RankName = league.FindLocalizeName(),
        .Point = LeagueRankTranslator::GetTotalPointTxt(score),
        .RankIconType = LeagueRankTranslator::ConvertRankIconType(&league),
        .GaugeRate = LeagueRankTranslator::SafeCalcGaugeRate(way.BeginPoint(), way.MaxPoint())};
    // An empty league shows the "none" text whatever the goal. Otherwise a score of 1200 with a
    // goal of 1500 gives 300 points to go, and a score of 1500 gives 0; at 1600 the goal lies
    // behind, NextPoint stays unset and the gauge hides that line.
    if (league.IsEmpty()) {
        standing.NextPoint = Localization::Get("ranking_name_none");
    } else if (nextGoalScore >= score) {
        standing.NextPoint = LeagueRankTranslator::GetNextPointTxt(nextGoalScore - score);
    }
    return standing;
}

}  // namespace game::screens
