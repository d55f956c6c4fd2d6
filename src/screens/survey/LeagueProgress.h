#pragma once

#include <span>

#include "data/records/Events.h"
#include "data/rows/EventRows.h"
#include "ui/layouts/RankGauge.h"

namespace game::data {
class MstEventLeague;
}

// Leagues of events. Into most a player comes by points, into the highest by a place in the ranking.
namespace game::screens {

using ui::EnumRankIconType;

// A ranking has its best place first.
struct LeagueFinder {
    using Leagues = std::span<const data::EventLeague* const>;
    using Ranking = std::span<const data::EventScore>;

    // None where no league fits.
    static const data::EventLeague* FindCurrentLeague(Leagues leagues, int current);
    static const data::EventLeague* FindBeforeLeague(Leagues leagues, int point,
                                                     std::optional<int> topN = {});
    static const data::EventLeague* FindAfterLeague(Leagues leagues, int point, Ranking eventScore,
                                                    std::optional<int> topN = {});  // the next above
    // The points between which a league of the ranking lies; 0 for other leagues.
    static int FindRankerBeforeRequirePoint(const data::EventLeague* currentLeague, Ranking eventScore);
    static int FindRankerRequirePoint(const data::EventLeague* nextLeague, Ranking eventScore);
    static int FindRequirePoint(const data::EventLeague* league, Ranking eventScore);  // of any league
    static std::vector<const data::EventLeague*> Sort(std::vector<const data::EventLeague*> leagues);
};

// A part of the way that a gauge goes, within one league.
struct LeagueRankProgressViewModel {
    EnumRankIconType BeginRankIconType = EnumRankIconType::None;
    EnumRankIconType EndRankIconType = EnumRankIconType::None;
    std::string EndEventLeagueId;
    float TotalMaxPoint = 0, TotalMinPoint = 0;  // of the gauge
    float TotalBeginPoint = 0;
    float TotalReachedPoint = 0;
    bool IsRankChange = false;  // at its end
    std::string CurrentRankName;

    float TotalEndPoint() const { return std::min(TotalMaxPoint, TotalReachedPoint); }
    float MaxPoint() const { return TotalMaxPoint - TotalMinPoint; }
    float BeginPoint() const { return TotalBeginPoint - TotalMinPoint; }
    float EndPoint() const { return TotalEndPoint() - TotalMinPoint; }
    float NeedPoint() const { return TotalEndPoint() - TotalBeginPoint; }  // negative for a loss
    float BeforeNextPoint() const { return TotalMaxPoint - TotalBeginPoint; }
    bool operator==(const LeagueRankProgressViewModel&) const = default;
};

struct LeagueRankBeforeAfterViewModel {
    data::EnumEventSummaryType EventSummaryType{};
    std::string BeforeLeagueId, AfterLeagueId;
    EnumRankIconType AfterRankIconType = EnumRankIconType::None;
    int64_t AfterNextNeedPoint = 0;
    bool IsRankChange() const { return BeforeLeagueId != AfterLeagueId; }
};

struct RankProgressViewModelCreator {
    static EnumRankIconType ConvertRankIconType(const data::EventLeague* eventLeague);
    // The ways in the order in which they are played; none for equal points.
    static std::vector<LeagueRankProgressViewModel> CreateRankProgressViewModels(
        LeagueFinder::Leagues eventLeagues, int before, int after, LeagueFinder::Ranking eventScores,
        const std::string& beforeLeagueId, const std::string& afterLeagueId,
        const data::MstEventLeague& mstEventLeague);
};

}  // namespace game::screens
