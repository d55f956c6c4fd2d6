/*
 * Turns league data into texts, icons and gauge models for screens. The static methods format
 * single values; the others look up an event or a league group in the master tables and leave most
 * of the arithmetic to LeagueFinder and RankProgressViewModelCreator. The paired entry points, by
 * event summary id and by league group id, differ in their lookup and then meet in the same code.
 * An unknown event summary leads to an empty result rather than an error.
 */
#include "screens/survey/LeagueRankTranslator.h"

#include "data/master/EventAccessors.h"
#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"

namespace game::screens {

using data::EventLeague;

// Whole points, since millions of them would else be written as a power of ten.
std::string LeagueRankTranslator::GetNextPointTxt(double point) {
    return Localization::Get("ranking_next_point", data::UIUtility::NumToString(static_cast<int64_t>(point)));
}
std::string LeagueRankTranslator::GetTotalPointTxt(double point) {
    return Localization::Get("ranking_point", data::UIUtility::NumToString(static_cast<int64_t>(point)));
}

float LeagueRankTranslator::SafeCalcGaugeRate(float current, float max) {
    // A max of 0 must not be divided by. Other results are not clamped: 50 of 200 gives 0.25, but
    // 250 of 200 gives 1.25, so current has to lie within the part.
    return max <= 0 ? 1 : current / max;
}

// Place and class share one int, so 3 can mean the top 3, class 3 or the default. A class counts
// only where a rank is set as well.
int LeagueRankTranslator::ConvertRank(const EventLeague& eventLeague) {
    if (eventLeague.IsRanker()) return *eventLeague.TopN;
    return eventLeague.Rank && eventLeague.Class ? *eventLeague.Class : DefaultRank;
}

std::string LeagueRankTranslator::GetGroupRankingText(int ranking) {
    if (ranking == 0) return Localization::Get("duel_no_ranking");
    return Localization::Get("event_reward_rank", data::UIUtility::NumToString(ranking));
}
// The direction comes from isUp, as diff has no sign. The widening to int64_t holds any uint32_t
// value, so a large diff does not turn negative.
std::string LeagueRankTranslator::GetGroupRankingUpDownText(uint32_t diff, bool isUp) {
    if (diff == 0) return {};
    return Localization::Get(isUp ? "duel_ranking_up" : "duel_ranking_down",
                             data::UIUtility::NumToString(int64_t{diff}));
}

std::vector<const EventLeague*> LeagueRankTranslator::FindLeaguesByEventSummaryId(
    const std::string& eventSummaryId) const {
    const auto* event = _mstEventSummaries->Get(eventSummaryId);
    // With an empty list the finders give null, and their thresholds become 0.
    if (!event || event->IsEmpty()) return {};
    return _mstEventLeagues->GetLeaguesByGroupId(event->LeagueGroupId);
}

// With leagues at 100 and 300, 150 points give a part from 100 to 300 that stands at 50 of 200. In
// the top 10 below a top 5 league both ends come from a long enough ranking: the eleventh's score,
// and the fifth's plus one.
LeagueRankProgressViewModel LeagueRankTranslator::CreateBeforeRankProgressViewModel(
    const std::string& eventSummaryId, int score, const Scores& eventScore, std::optional<int> topN) const {
    const auto leagues = FindLeaguesByEventSummaryId(eventSummaryId);
    const auto* current = LeagueFinder::FindBeforeLeague(leagues, score, topN);
    const auto* next = LeagueFinder::FindAfterLeague(leagues, score, eventScore, topN);
    const auto min = current && current->RequirePoint != 0
                         ? static_cast<int>(current->RequirePoint)
                         : LeagueFinder::FindRankerBeforeRequirePoint(current, eventScore);
    // Without a next league this is 0. MaxPoint is then not positive as long as min is not
    // negative, and SafeCalcGaugeRate shows a full gauge.
    const auto max = LeagueFinder::FindRequirePoint(next, eventScore);
    return {.BeginRankIconType = ConvertRankIconType(current),
            .EndRankIconType = ConvertRankIconType(next),
            .EndEventLeagueId = next ? next->Id : "",
            .TotalMaxPoint = static_cast<float>(max),
            .TotalMinPoint = static_cast<float>(min),
            .TotalBeginPoint = static_cast<float>(score),
            .TotalReachedPoint = static_cast<float>(std::min(max, score)),
            .IsRankChange = max <= score,
            .CurrentRankName = current ? current->FindLocalizeName() : ""};
}

LeagueRankTranslator::Progress LeagueRankTranslator::CreateRankProgressViewModels(
    const std::string& eventSummaryId, int before, int after, const Scores& eventScores,
    const std::string& beforeLeagueId, const std::string& afterLeagueId) const {
    // The list is a temporary that the callee borrows as a span. It lasts until the call is over,
    // and the models hold their ids and names as strings of their own, so they do not depend on
    // it.
    return RankProgressViewModelCreator::CreateRankProgressViewModels(
        FindLeaguesByEventSummaryId(eventSummaryId), before, after, eventScores, beforeLeagueId,
        afterLeagueId, *_mstEventLeagues);
}
LeagueRankTranslator::Progress LeagueRankTranslator::CreateRankProgressViewModelsByGroupId(
    const std::string& leagueGroupId, int before, int after, const Scores& eventScores,
    const std::string& beforeLeagueId, const std::string& afterLeagueId) const {
    return RankProgressViewModelCreator::CreateRankProgressViewModels(
        _mstEventLeagues->GetLeaguesByGroupId(leagueGroupId), before, after, eventScores, beforeLeagueId,
        afterLeagueId, *_mstEventLeagues);
}

std::optional<LeagueRankBeforeAfterViewModel> LeagueRankTranslator::CreateRankAnimViewModel(
    const std::string& eventSummaryId, const std::string& beforeLeagueId, const std::string& afterLeagueId,
    int afterPoint, int nextGoalScore) const {
    return CreateRankAnim(_mstEventSummaries->Get(eventSummaryId), beforeLeagueId, afterLeagueId, afterPoint,
                          nextGoalScore);
}
std::optional<LeagueRankBeforeAfterViewModel> LeagueRankTranslator::CreateRankAnimViewModelByGroupId(
    const std::string& leagueGroupId, const std::string& beforeLeagueId, const std::string& afterLeagueId,
    int afterPoint, int nextGoalScore) const {
    return CreateRankAnim(_mstEventSummaries->GetLeaguesByEventLeagueGroupId(leagueGroupId), beforeLeagueId,
                          afterLeagueId, afterPoint, nextGoalScore);
}

// An event without a name text gives an empty string too, which lets LeagueGauge leave out its
// separator.
std::string LeagueRankTranslator::GetEventName(const std::string& leagueGroupId) const {
    const auto* event = _mstEventSummaries->GetLeaguesByEventLeagueGroupId(leagueGroupId);
    return event && !event->NameTextId.empty() ? Localization::Get(event->NameTextId) : std::string();
}

// Equal league ids still give a model, and its IsRankChange tells the cases apart.
std::optional<LeagueRankBeforeAfterViewModel> LeagueRankTranslator::CreateRankAnim(
    const data::EventSummary* event, const std::string& beforeLeagueId, const std::string& afterLeagueId,
    int afterPoint, int nextGoalScore) const {
    if (!event || event->IsEmpty()) return std::nullopt;
    // The distance is reckoned in 64 bits and held at 0 or above: goal 500 with 320 points leaves
    // 180, and a goal of 0 leaves 0 instead of -320.
    return LeagueRankBeforeAfterViewModel{
        .EventSummaryType = event->EventSummaryType(),
        .BeforeLeagueId = beforeLeagueId,
        .AfterLeagueId = afterLeagueId,
        .AfterRankIconType = ConvertRankIconType(_mstEventLeagues->Get(afterLeagueId)),
        .AfterNextNeedPoint = std::max(int64_t{nextGoalScore} - afterPoint, int64_t{0})};
}

}  // namespace game::screens
