#pragma once

#include "screens/survey/LeagueRankTranslator.h"

namespace game::screens {

// The gauge of a league on the results of battles: it runs from the points before a battle to those after it.
class LeagueGauge {
public:
    LeagueGauge() = default;
    LeagueGauge(Ptr<ui::UIPartsRankGauge> gauge, const LeagueRankTranslator& translator,
                const data::MstEventLeague& leagues, const data::EventRanking& ranking,
                const LeagueRankTranslator::Scores& scores);

    void ShowBefore() const;
    void ShowNextGoal() const;  // only while there is one
    // Whoever skips it sees the same end.
    Task<> Play(CancellationToken token, CancellationToken skipToken) const;
    // Into which league the battle has led; none without a change.
    const LeagueRankBeforeAfterViewModel* RankChange() const;

private:
    void Show(float points, const LeagueRankProgressViewModel& way) const;
    void ShowAfter() const;

    Ptr<ui::UIPartsRankGauge> _gauge;
    data::EventRanking _ranking;
    EnumRankIconType _beforeIcon = EnumRankIconType::None;
    std::vector<LeagueRankProgressViewModel> _ways;
    LeagueRankProgressViewModel _rest;  // where the points stay as they were
    std::optional<LeagueRankBeforeAfterViewModel> _change;
    std::string _eventName;  // several events have leagues of the same names
};

}  // namespace game::screens
