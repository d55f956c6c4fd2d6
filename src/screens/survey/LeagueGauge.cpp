/*
 * Drives a rank gauge through a player's gain or loss of league points. The constructor works out
 * the parts of the way beforehand, together with a resting state and the change of league; the
 * show methods and Play then push these values into the gauge. ShowBefore sets the starting
 * picture, and Play runs part by part and closes with ShowAfter. A default-constructed object has
 * been given no gauge, so it must be replaced before anything is shown.
 */
#include "screens/survey/LeagueGauge.h"

#include <algorithm>
#include <cmath>

#include "data/master/EventAccessors.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "platform/task/Waits.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::screens {

using Translator = LeagueRankTranslator;

LeagueGauge::LeagueGauge(Ptr<ui::UIPartsRankGauge> gauge, const Translator& translator,
                         const data::MstEventLeague& leagues, const data::EventRanking& ranking,
                         const Translator::Scores& scores)
    : _gauge(std::move(gauge)), _ranking(ranking) {
    const auto* league = leagues.Get(ranking.BeforeLeagueId);
    // A player's first points lead out of no league.
    const auto& group = league->IsEmpty() ? leagues.Get(ranking.AfterLeagueId)->GroupId : league->GroupId;
    _beforeIcon = Translator::ConvertRankIconType(league);
    _ways = translator.CreateRankProgressViewModelsByGroupId(group, ranking.BeforeScore, ranking.AfterScore,
                                                             scores, ranking.BeforeLeagueId,
                                                             ranking.AfterLeagueId);
    const auto score = static_cast<float>(ranking.BeforeScore);
    const auto goal = static_cast<float>(ranking.NextGoalScore);
    // With score 300 and goal 500 the gauge runs from 0 to 500 and stands at 0.6. With goal 0, or
    // one already reached, both ends equal the score: the length is 0, which counts as full, and 0
    // points are missing.
    _rest = {.TotalMaxPoint = std::max(score, goal),
             .TotalMinPoint = goal > score ? 0 : score,
             .CurrentRankName = league->IsEmpty() ? "" : league->FindLocalizeName()};
    // Losses are played from the top down, since ShowBefore reads the first part and ShowAfter the
    // last.
    if (ranking.IsProgressDown())
        std::ranges::sort(_ways, std::greater(), &LeagueRankProgressViewModel::TotalMaxPoint);
    _change = translator.CreateRankAnimViewModelByGroupId(
        group, ranking.BeforeLeagueId, ranking.AfterLeagueId, ranking.AfterScore, ranking.NextGoalScore);
    _eventName = translator.GetEventName(group);
}

// The pointer leads into this object and must not outlive it.
const LeagueRankBeforeAfterViewModel* LeagueGauge::RankChange() const {
    return _change && _change->IsRankChange() ? &*_change : nullptr;
}

void LeagueGauge::ShowBefore() const {
    _gauge->SetRankIcon(_beforeIcon);
    _gauge->SetActiveAddPoint(_ranking.IsProgressUp());
    _gauge->SetActiveSubPoint(_ranking.IsProgressDown());
    const auto received = Translator::GetReceivePointTxt(static_cast<float>(_ranking.ReceiveScore()));
    if (_ranking.IsProgressUp()) _gauge->SetAddPoint(received);
    if (_ranking.IsProgressDown()) _gauge->SetSubPoint(received);
    Show(static_cast<float>(_ranking.BeforeScore), _ways.empty() ? _rest : _ways.front());
}

void LeagueGauge::ShowNextGoal() const { _gauge->SetActiveNextPoint(_ranking.NextGoalScore != 0); }

// Points are totals, while the gauge counts from the lower end of the part: 250 in a part from 200
// to 400 gives 50 / 200 = 0.25, with 150 missing.
void LeagueGauge::Show(float points, const LeagueRankProgressViewModel& way) const {
    _gauge->SetGaugeRate(Translator::SafeCalcGaugeRate(points - way.TotalMinPoint, way.MaxPoint()));
    _gauge->SetNextPoint(Translator::GetNextPointTxt(way.TotalMaxPoint - points));
    _gauge->SetTotalPoint(Translator::GetTotalPointTxt(points));
    const bool hasBoth = !way.CurrentRankName.empty() && !_eventName.empty();
    _gauge->SetCurrentRankName(way.CurrentRankName + (hasBoth ? " · " : "") + _eventName);
}

// Each part takes the full gauge duration. A skip ends the running loop and keeps the later ones
// from starting, so the remaining parts pass without a wait and ShowAfter sets the final values.
// That last step also makes up for a final frame whose share stays below 1.
Task<> LeagueGauge::Play(CancellationToken token, CancellationToken skipToken) const {
    const auto self = *this;  // whoever began it may go
    const float duration = self._gauge->GaugeDuration();
    constexpr float c_tick = 0.08f;  // in every frame it would hum
    for (const auto& way : self._ways) {
        // Falling parts carry the icon of the league they lie in, so it is set at their start.
        // Rising parts carry that of the league at their upper end, so it waits until the end is
        // reached.
        if (self._ranking.IsProgressDown()) self._gauge->SetRankIcon(way.EndRankIconType);
        self.Show(way.TotalBeginPoint, way);
        float nextTick = 0;
        for (float time = 0; time < duration && !skipToken.IsCancellationRequested();
             time += TimeEx::GameDeltaTime()) {
            const float share = MathUtility::Easing(time, duration, self._gauge->GaugeEasingType());
            self.Show(way.TotalBeginPoint + std::trunc(share * way.NeedPoint()), way);
            // With frames of 0.05 the sound comes at 0, 0.10 and 0.20, as nextTick moves on to
            // 0.08, 0.16 and 0.24.
            if (time >= nextTick) {
                ui::PlaySystemSe("event_rankgauge");
                nextTick += c_tick;
            }
            co_await wait::Yield(LoopTiming::Update, token);
        }
        if (self._ranking.IsProgressUp() && way.IsRankChange) self._gauge->SetRankIcon(way.EndRankIconType);
    }
    self.ShowAfter();
}

// The order matters: Show writes the next-point text from the last part, and the change then
// replaces it by the distance to NextGoalScore.
void LeagueGauge::ShowAfter() const {
    if (_ways.empty()) return;
    Show(static_cast<float>(_ranking.AfterScore), _ways.back());
    if (!_change) return;
    _gauge->SetRankIcon(_change->AfterRankIconType);
    _gauge->SetNextPoint(Translator::GetNextPointTxt(static_cast<float>(_change->AfterNextNeedPoint)));
}

}  // namespace game::screens
