/*
 * Presents the outcome of a duel in two stages. ViewDidLoad builds the layout, hands battle and
 * rewards to the base class and fills in the rankings as they should look before anything moves.
 * PlayResult then animates the parties, the league, the rewards and the buttons in that order. The
 * two stages are linked by _leagueGauge: it is created only when the duel counts for the league,
 * and without it the league step is skipped.
 */
#include "screens/duel/DuelBattleResult.h"

#include "data/master/EventAccessors.h"
#include "data/user/OwnedCopies.h"
#include "platform/animation/Timeline.h"
#include "platform/template/Template.h"
#include "screens/survey/Shown.h"
#include "ui/layouts/StatusParts.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/RotationDuelBattleHeldInfo.h"

namespace game::screens {

class UILayoutDuelBattleResult final : public UILayoutPvPResult {
public:
    static Task<Ptr<UILayoutDuelBattleResult>> Create(Ptr<SceneObject> parent);

    // Exactly one of the two views is visible after each call.
    void ShowRanking(bool isValid) {
        SetShown(_rankingView, isValid);
        SetShown(_invalidRankingView, !isValid);
    }
    void SetGroupRankingText(const std::string& ranking, const std::string& upDown) {
        _groupRanking->SetRankingText(ranking, upDown);
    }
    Ptr<ui::UIPartsRankGauge> RankGauge() const { return _rankGauge; }
    Task<> ShowButtons(bool hasDamageReport) {
        if (hasDamageReport) ShowDamageReportButton();
        // A damage report brings its own button, so no timeline is passed; otherwise the one for
        // the close button alone is. The cast gives both arms of the conditional a common type.
        return PlayInAnimBackButton(hasDamageReport ? nullptr : Ptr<Timeline>(_buttonCloseOnlyInTimeline));
    }

private:
    Serialized<SceneObject> _rankingView{"rankingView"}, _invalidRankingView{"invalidRankingView"};
    Serialized<ui::UIPartsRankGauge> _rankGauge{"rankGauge"};
    Serialized<ui::UIPatsGroupRanking> _groupRanking{"groupRanking"};
    Serialized<Timeline> _buttonCloseOnlyInTimeline{"buttonCloseOnlyInTimeline"};
};
static const Template<UILayoutDuelBattleResult> s_duelBattleResult{
    "Prefabs/UI/OutGame/Result/UI_Layout_DuelBattleResult"};

Task<Ptr<UILayoutDuelBattleResult>> UILayoutDuelBattleResult::Create(Ptr<SceneObject> parent) {
    const auto layout =
        co_await ui::CreateWidget<UILayoutDuelBattleResult>(s_duelBattleResult.Address(), std::move(parent));
    if (!layout) throw InvalidOperationException("The result of a duel has no layout");
    layout->SetupPvP("OnBackDuelBattleResult");
    co_return layout;
}

auto DuelBattleResultViewController::GetBattle() const -> Battle {
    const auto& param = *_args.Param;
    return {param.GameOverType, param.FriendName, param.PlayerCharacters, param.FriendCharacters};
}

// An invalid ranking date is enough by itself. A closed event is not: the progress must also be
// none, so a duel that still has progress keeps its ranking view after the event has closed.
bool DuelBattleResultViewController::IsClosing() const {
    const auto& param = *_args.Param;
    return param.IsInvalidDateRanking() ||
           (!_rotationDuelBattleHeldStatus->IsOpen() && param.IsProgressNone());
}

Task<> DuelBattleResultViewController::ViewDidLoad() {
    _layout = co_await UILayoutDuelBattleResult::Create(View()->GetSceneObject());
    SetUpBattle(_layout);
    ReceiveRewards(*_args.Param, _args.Param->ChallengerReward);
    // Not awaited, so the screen does not wait for it. It takes the global token and not the
    // view's, so leaving the screen does not cancel it.
    _duelBattleHandlerSetupper->SetupHandler(GlobalTask::GetCancellationToken()).Forget();
    ShowGroupRanking();
    _layout->ShowRanking(!IsClosing());
    if (!IsClosing()) ShowLeague();
}

// A missing rank counts as 0, and movement is shown only between two real, different ranks. Going
// from 12 to 9 gives a difference of 3 marked as upward, since a smaller number is the better
// rank. Going from no rank to 9 shows the 9 without any movement.
void DuelBattleResultViewController::ShowGroupRanking() {
    const int before = _args.Param->BeforeRanking.value_or(0), after = _args.Param->AfterRanking.value_or(0);
    const bool hasMoved = before > 0 && after > 0 && before != after;
    _layout->SetGroupRankingText(LeagueRankTranslator::GetGroupRankingText(after),
                                 hasMoved
                                     ? LeagueRankTranslator::GetGroupRankingUpDownText(
                                           static_cast<uint32_t>(std::abs(after - before)), after < before)
                                     : "");
}

void DuelBattleResultViewController::ShowLeague() {
    const auto& param = *_args.Param;
    const data::EventRanking ranking{param.BeforeScore, param.AfterScore, param.NextGoalScore,
                                     param.BeforeLeagueId, param.AfterLeagueId};
    const auto gauge = _layout->RankGauge();
    _leagueGauge.emplace(gauge, *_leagueRankTranslator, *_mstEventLeagues, ranking, param.EventScores);
    // The gauge starts from the state before the duel, with the gained and lost points hidden, so
    // that PlayResult has a change to animate.
    _leagueGauge->ShowBefore();
    gauge->SetActiveCurrentRank(true);
    gauge->SetActiveAddPoint(false);
    gauge->SetActiveSubPoint(false);
    // The next goal appears at once only if the duel left the player in the same league.
    if (param.BeforeLeagueId == param.AfterLeagueId) _leagueGauge->ShowNextGoal();
}

Task<> DuelBattleResultViewController::PlayResult() {
    co_await PlayParties();
    if (_leagueGauge) co_await PlayLeague(*_leagueGauge);
    // This step also runs without rewards and is told so by the flag; the loop after it then has
    // nothing to play.
    co_await PlayStep([this] { return _layout->PlayFadeInReward(!IconModels().empty()); });
    for (int i = 0; i < static_cast<int>(IconModels().size()); ++i)
        co_await PlayStep([this, i] { return _layout->ShowReward(i); });
    co_await _layout->ShowButtons(_args.Param->ShowDamageReport);
}

}  // namespace game::screens
