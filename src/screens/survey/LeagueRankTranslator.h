/*
 * Offers screens one object to ask about leagues: formatting helpers that need no instance, and
 * const queries that read two injected tables. A caller gets gauge parts or a before-and-after
 * model from the queries and passes their numbers to the static helpers for texts and fill. No
 * query stores its result, so points, scores and league ids are handed in anew each time.
 */
#pragma once

#include "platform/container/Inject.h"
#include "screens/survey/LeagueProgress.h"

namespace game::data {
// MstEventLeague is already declared through LeagueProgress.h.
class MstEventSummaries;
}

namespace game::screens {

// What screens show of the leagues of an event and of a player's way through them.
class LeagueRankTranslator final : public Object {
public:
    static constexpr int DefaultRank = 3;  // of a league without a class
    using Scores = std::vector<data::EventScore>;
    using Progress = std::vector<LeagueRankProgressViewModel>;

    // Takes the points still missing, not the goal; a fraction is cut off.
    static std::string GetNextPointTxt(double point);
    static std::string GetTotalPointTxt(double point);
    // Shares the text of the total, so a change to that wording changes this one too.
    static std::string GetReceivePointTxt(double point) { return GetTotalPointTxt(point); }
    // Both values count from the lower end of a part, not from 0 points.
    static float SafeCalcGaugeRate(float current, float max);  // a gauge without length is full
    static EnumRankIconType ConvertRankIconType(const data::EventLeague* eventLeague) {
        return RankProgressViewModelCreator::ConvertRankIconType(eventLeague);
    }
    static int ConvertRank(const data::EventLeague& eventLeague);
    static std::string GetGroupRankingText(int ranking);  // 0: none
    static std::string GetGroupRankingUpDownText(uint32_t diff, bool isUp);

    // Where a player stands.
    LeagueRankProgressViewModel CreateBeforeRankProgressViewModel(const std::string& eventSummaryId,
                                                                  int score, const Scores& eventScore,
                                                                  std::optional<int> topN = {}) const;
    // How a battle has changed it. None without such an event.
    Progress CreateRankProgressViewModels(const std::string& eventSummaryId, int before, int after,
                                          const Scores& eventScores, const std::string& beforeLeagueId,
                                          const std::string& afterLeagueId) const;
    // For callers that know the group but not the event. The scores must have the best first,
    // since LeagueFinder takes places from their positions.
    Progress CreateRankProgressViewModelsByGroupId(const std::string& leagueGroupId, int before, int after,
                                                   const Scores& eventScores,
                                                   const std::string& beforeLeagueId,
                                                   const std::string& afterLeagueId) const;
    // Both afterPoint and nextGoalScore are totals; the distance between them is worked out
    // inside.
    std::optional<LeagueRankBeforeAfterViewModel> CreateRankAnimViewModel(const std::string& eventSummaryId,
                                                                          const std::string& beforeLeagueId,
                                                                          const std::string& afterLeagueId,
                                                                          int afterPoint,
                                                                          int nextGoalScore) const;
    // LeagueGauge comes this way, with the group taken from the player's league.
    std::optional<LeagueRankBeforeAfterViewModel> CreateRankAnimViewModelByGroupId(
        const std::string& leagueGroupId, const std::string& beforeLeagueId, const std::string& afterLeagueId,
        int afterPoint, int nextGoalScore) const;
    std::string GetEventName(const std::string& leagueGroupId) const;  // empty without such an event

private:
    // The vector belongs to the caller, but the leagues it points to do not.
    std::vector<const data::EventLeague*> FindLeaguesByEventSummaryId(
        const std::string& eventSummaryId) const;
    // Accepts a null event, so both public methods can pass on their lookup unchecked.
    std::optional<LeagueRankBeforeAfterViewModel> CreateRankAnim(const data::EventSummary* event,
                                                                 const std::string& beforeLeagueId,
                                                                 const std::string& afterLeagueId,
                                                                 int afterPoint, int nextGoalScore) const;

    Inject<data::MstEventSummaries> _mstEventSummaries;
    // Serves for the leagues of a group and for single ones by id.
    Inject<data::MstEventLeague> _mstEventLeagues;
};

}  // namespace game::screens
