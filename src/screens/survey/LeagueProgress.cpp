/*
 * Cuts a change of points into the parts that a gauge plays one after another, split at the
 * leagues on the way. LeagueFinder answers which league fits a number of points or a place, and at
 * how many points a league begins; for ranker leagues that threshold moves with the scores.
 * CreateRankProgressViewModels packs its input into a Change and hands it to Rise or Fall. Both
 * collect leagues through Between and pass the end of each part on as the start of the next.
 */
#include "screens/survey/LeagueProgress.h"

#include <algorithm>
#include <map>

#include "data/master/EventAccessors.h"
#include "platform/collection/Sort.h"

namespace game::screens {

using data::EventLeague;
using data::EventScore;
using League = const EventLeague*;
using LeagueList = std::vector<League>;

static constexpr int c_best = 1;  // "top 1"

// Drops the fraction, so that one point more lands above the score: 5000.9 gives 5000, and 5001
// beats it.
static int Whole(double score) { return static_cast<int>(score); }

// Lowest league first: Rank ascending, then Class descending, so class 3 precedes class 1 within a
// rank. Leagues equal in both keep their given order.
LeagueList LeagueFinder::Sort(LeagueList leagues) {
    StableSort(leagues, [](League a, League b) {
        return a->Rank != b->Rank ? a->Rank < b->Rank : b->Class < a->Class;
    });
    return leagues;
}

static LeagueList PointLeagues(LeagueFinder::Leagues leagues) {
    LeagueList found;
    std::ranges::copy_if(leagues, std::back_inserter(found),
                         [](League league) { return !league->IsRanker(); });
    return LeagueFinder::Sort(std::move(found));
}

// The ranker league that the test admits and whose place is the best or the worst among those.
template <class Test, class Order>
static League PickRanker(LeagueFinder::Leagues leagues, Test isAdmitted, Order isBetter) {
    League picked = nullptr;
    for (const League league : leagues) {
        if (!league->IsRanker() || !isAdmitted(*league->TopN)) continue;
        // The strict comparison keeps the first of equal places; where nothing is admitted the
        // result stays null.
        if (!picked || isBetter(*league->TopN, *picked->TopN)) picked = league;
    }
    return picked;
}

// The last league in sorted order whose threshold the points reach wins. With thresholds 0, 100
// and 200, 150 points give the one at 100.
League LeagueFinder::FindCurrentLeague(LeagueFinder::Leagues leagues, int current) {
    League found = nullptr;
    for (const League league : PointLeagues(leagues)) {
        if (league->RequirePoint <= current) found = league;
    }
    return found;
}

// A given place outweighs the points. It must match exactly, so the order handed to PickRanker
// decides nothing here.
League LeagueFinder::FindBeforeLeague(LeagueFinder::Leagues leagues, int point, std::optional<int> topN) {
    if (!topN) return FindCurrentLeague(leagues, point);
    return PickRanker(
        leagues, [&](int n) { return n == *topN; }, std::less());
}

// From place 10 among leagues for 1, 5, 10 and 20 the next is 5, and from 1 there is none. By
// points it is the first league whose threshold lies above them, unless that threshold exceeds the
// lowest score of the ranking. Then the largest place that the ranking can fill is taken: with 50
// entries and leagues for 10, 20 and 100, the 20.
League LeagueFinder::FindAfterLeague(LeagueFinder::Leagues leagues, int point, Ranking eventScore,
                                     std::optional<int> topN) {
    if (topN)
        return PickRanker(
            leagues, [&](int n) { return n < *topN; }, std::greater());
    League next = nullptr;
    for (const League league : PointLeagues(leagues)) {
        if (league->RequirePoint <= point) continue;
        next = league;
        break;
    }
    // Where the ranking begins lower than the next league, its places come first.
    if (eventScore.empty() || (next && static_cast<double>(next->RequirePoint) <= eventScore.back().Score))
        return next;
    return PickRanker(
        leagues, [&](int n) { return n <= static_cast<int>(eventScore.size()); }, std::greater());
}

// The lower end is the score of the best player just outside: for a top 10 league, index 10 is the
// eleventh entry. A ranking without such an entry gives one point less than its last score.
int LeagueFinder::FindRankerBeforeRequirePoint(League currentLeague, Ranking eventScore) {
    if (!currentLeague || !currentLeague->IsRanker() || eventScore.empty()) return 0;
    const auto place = static_cast<size_t>(*currentLeague->TopN);
    return place < eventScore.size() ? Whole(eventScore[place].Score) : Whole(eventScore.back().Score) - 1;
}

// Entering means beating the holder of the last place by a point: with 5000 at place 10, the top
// 10 needs 5001. In a ranking too short for that place it is one point above the lowest score that
// carries a Ranking, or 0 when none does.
int LeagueFinder::FindRankerRequirePoint(League nextLeague, Ranking eventScore) {
    if (!nextLeague || !nextLeague->IsRanker()) return 0;
    const int place = *nextLeague->TopN;
    if (place >= 1 && place <= static_cast<int>(eventScore.size()))
        return Whole(eventScore[static_cast<size_t>(place - 1)].Score) + 1;
    std::optional<double> lowest;
    for (const auto& score : eventScore) {
        if (score.Ranking) lowest = std::min(lowest.value_or(score.Score), score.Score);
    }
    return lowest ? Whole(*lowest) + 1 : 0;
}

// A fixed threshold goes before the ranking. Null and a point league that starts at 0 both give 0,
// so a caller cannot tell them apart.
int LeagueFinder::FindRequirePoint(League league, Ranking eventScore) {
    if (league && league->RequirePoint != 0) return static_cast<int>(league->RequirePoint);
    return FindRankerRequirePoint(league, eventScore);
}

// Ordinary ranks are shifted by one into the icon enum, so both enums must keep the same order.
// Top leagues are looked up by place; a place not listed, such as 50, or no TopN at all gives
// None.
EnumRankIconType RankProgressViewModelCreator::ConvertRankIconType(League eventLeague) {
    using enum EnumRankIconType;
    if (!eventLeague || !eventLeague->Rank) return None;
    if (*eventLeague->Rank != data::EnumEventLeagueRank::Top)
        return static_cast<EnumRankIconType>(static_cast<int>(*eventLeague->Rank) + 1);
    static const std::map<int, EnumRankIconType> s_places{{1, Top1},   {2, Top2},   {3, Top3},    {4, Top4},
                                                          {5, Top5},   {10, Top10}, {20, Top20},  {40, Top40},
                                                          {60, Top60}, {80, Top80}, {100, Top100}};
    const auto found = s_places.find(eventLeague->TopN.value_or(0));
    return found == s_places.end() ? None : found->second;
}

namespace {

// The change of a player's points, and the leagues that matter for it.
struct Change {
    // The spans and references borrow the caller's data, so a Change must not outlive the call
    // that made it.
    LeagueFinder::Leagues leagues;
    LeagueFinder::Ranking scores;
    const data::MstEventLeague& table;
    int before, after;
    const std::string &beforeId, &afterId;
    // These lookups use table and the ids, which must therefore be declared above them. Rise and
    // Fall unpack the members by position, so a new or moved member has to be followed there.
    League beforeLeague = table.Get(beforeId);
    League afterLeague = table.Get(afterId);

    // The leagues that one enters on the way up from the lower points to the higher ones.
    LeagueList Between(int low, League lowLeague, int high, League highLeague) const {
        LeagueList passed;
        // The lower bound is excluded and the upper one included: from 100 to 300, leagues at 200
        // and 300 are passed, one at 100 is not. Who starts in a ranker league is past the point
        // leagues, so they are skipped.
        if (!lowLeague->TopN) {
            for (const League league : leagues) {
                if (league->RequirePoint > low && league->RequirePoint <= high) passed.push_back(league);
            }
            passed = LeagueFinder::Sort(std::move(passed));
            if (!highLeague->TopN) return passed;
        }
        LeagueList places;  // of the ranking
        for (const League league : leagues) {
            const int points = LeagueFinder::FindRankerRequirePoint(league, scores);
            // The low league is left out by its id, since its threshold can lie above the points
            // of its own member: the tenth with 5000 is in the top 10, whose threshold is 5001.
            if (league->IsRanker() && league->Id != lowLeague->Id && points > low && points <= high)
                places.push_back(league);
        }
        // Larger places are entered first, so 100 comes before 20 and 10.
        StableSort(places, ByDescending(&EventLeague::TopN));
        passed.insert(passed.end(), places.begin(), places.end());
        return passed;
    }
};

// With thresholds 0, 100, 200 and 400, a rise from 50 to 250 gives the path 100, 200, 400. The
// parts are 0 to 100, begun at 50, then 100 to 200, then 200 to 400, which stops at 250 and
// changes no rank.
std::vector<LeagueRankProgressViewModel> Rise(const Change& change) {
    const auto& [leagues, scores, table, before, after, beforeId, afterId, beforeLeague, afterLeague] =
        change;
    auto path = change.Between(before, beforeLeague, after, afterLeague);
    const bool isBest = afterLeague->TopN == c_best;
    // The league still ahead closes the path, so the last part shows the goal not yet reached.
    // Above the best place there is none, and a player new to it gets that league itself as the
    // end, unless the path already ends there.
    if (const League next = LeagueFinder::FindAfterLeague(leagues, after, scores, afterLeague->TopN)) {
        path.push_back(next);
    } else if (isBest && beforeLeague->TopN != c_best && (path.empty() || path.back()->Id != afterId)) {
        path.push_back(afterLeague);
    }
    const League base = LeagueFinder::FindBeforeLeague(leagues, before, beforeLeague->TopN);
    int min = base && base->RequirePoint != 0 ? static_cast<int>(base->RequirePoint)
                                              : LeagueFinder::FindRankerBeforeRequirePoint(base, scores);
    int begin = before;
    League previous = beforeLeague;
    std::vector<LeagueRankProgressViewModel> ways;
    for (const League league : path) {
        const bool isLast = isBest && league->Id == afterId;
        // With no goal above the best place, its part ends at the player's own points and the
        // gauge runs full.
        const int max = isLast ? after : LeagueFinder::FindRequirePoint(league, scores);
        ways.push_back({.EndRankIconType = RankProgressViewModelCreator::ConvertRankIconType(league),
                        .EndEventLeagueId = league->Id,
                        .TotalMaxPoint = static_cast<float>(max),
                        .TotalMinPoint = static_cast<float>(min),
                        .TotalBeginPoint = static_cast<float>(begin),
                        .TotalReachedPoint = static_cast<float>(std::min(after, max)),
                        .IsRankChange = max <= after && previous->Id != league->Id,
                        .CurrentRankName = previous->IsEmpty() ? "" : previous->FindLocalizeName()});
        previous = league;
        min = begin = max;
    }
    return ways;
}

// With thresholds 100, 200 and 400, a fall from 250 to 150 gives two parts: one between 200 and
// 400 that runs from 250 to 200, and one between 100 and 200 that runs from 200 to 150.
std::vector<LeagueRankProgressViewModel> Fall(const Change& change) {
    const auto& [leagues, scores, table, before, after, beforeId, afterId, beforeLeague, afterLeague] =
        change;
    auto path = change.Between(after, afterLeague, before, beforeLeague);
    if (!std::ranges::count(path, afterId, &EventLeague::Id)) {
        // Between goes upwards and has left out the league at the low end, so the path is turned
        // round and that league put last.
        std::ranges::reverse(path);
        path.push_back(afterLeague);
    }
    int max = LeagueFinder::FindRequirePoint(
        LeagueFinder::FindAfterLeague(leagues, before, scores, beforeLeague->TopN), scores);
    int begin = before;
    std::vector<LeagueRankProgressViewModel> ways;
    for (const League league : path) {
        const int low = LeagueFinder::FindRequirePoint(league, scores);
        // Above the best place no league follows, so max is 0 for a player who began there.
        // Skipping that league's part keeps the 0 off the gauge, while its threshold is still
        // handed on as the start of the next part.
        if (league->TopN != c_best) {
            ways.push_back({.EndRankIconType = RankProgressViewModelCreator::ConvertRankIconType(league),
                            .EndEventLeagueId = league->Id,
                            .TotalMaxPoint = static_cast<float>(max),
                            .TotalMinPoint = static_cast<float>(low),
                            .TotalBeginPoint = static_cast<float>(begin),
                            .TotalReachedPoint = static_cast<float>(std::max(after, low)),
                            .IsRankChange = max >= after,
                            .CurrentRankName = league->IsEmpty() ? "" : league->FindLocalizeName()});
        }
        max = begin = low;
    }
    return ways;
}

}  // namespace

std::vector<LeagueRankProgressViewModel> RankProgressViewModelCreator::CreateRankProgressViewModels(
    LeagueFinder::Leagues eventLeagues, int before, int after, LeagueFinder::Ranking eventScores,
    const std::string& beforeLeagueId, const std::string& afterLeagueId,
    const data::MstEventLeague& mstEventLeague) {
    // Equal points return before a league is looked up, even where the two ids differ.
    if (before == after) return {};
    const Change change{eventLeagues, eventScores,    mstEventLeague, before,
                        after,        beforeLeagueId, afterLeagueId};
    return before < after ? Rise(change) : Fall(change);
}

}  // namespace game::screens
