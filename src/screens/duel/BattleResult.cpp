/*
 * Plays the result of a battle step by step, then lets the player look at his rewards and leave.
 * ViewDidAppear starts Play, which waits a moment, runs the derived screen's PlayResult and binds
 * the back button and rewards only after that. A tap on the screen button cancels _skip, which
 * PlayStep and PlayLeague share; it isn't renewed here, so one tap counts for all later steps.
 * SetUpLayout must have stored the layout before the view appears.
 */
#include "screens/duel/BattleResult.h"

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/InGameWireFrames.h"
#include "screens/survey/LeagueGauge.h"
#include "screens/survey/Shown.h"
#include "screens/survey/UIDropRewardList.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/UIPartsScreenButton.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/TimelineHelper.h"
#include "ui/widgets/UIButton.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::screens {

static constexpr float c_scrollSeconds = 0.1f;

// ---- The layout

void UILayoutBattleRewards::SetupRewards(const std::string& backButtonCancelId) {
    // The back key asks for itself whether the screen is busy.
    const auto leave = [this] {
        // OnBack is empty until Play has finished, so an early tap or back key does nothing.
        if (OnBack && _backButton->Button()->IsInteractable()) OnBack();
    };
    const auto back = ui::GameUIManager::GetInstance()->SetButtonEvent(_backButton->Button(), {this, leave});
    const auto keys = ui::GameUIManager::Base();
    keys->RegisterCancel(back, backButtonCancelId, 0, true);
    // Takes the cancel key back when the handle is released. It holds copies of the id and the
    // event, so it needs nothing from the layout, and the base may already be gone by then.
    _backKey = OnRelease([keys, backButtonCancelId, back] {
        if (keys) keys->UnregisterTopPriorityManualCancel(backButtonCancelId, back);
    });
    SetShown(_backButton, false);
    SetShown(_screenButton, false);
    _rewardList->Setup();
    _rewardList->OnSelected = [this](int index) {
        // Reads the list at the time of the tap, so it finds the data that SetUpReward set last.
        if (OnRewardSelected) OnRewardSelected(_rewardList->ListData().at(static_cast<size_t>(index)));
    };
}

Task<> UILayoutBattleRewards::WaitInAnimInterval() {
    return wait::Seconds(_waitInAnimInterval, false, LoopTiming::Update, GetCancellationToken());
}
AutoReleaseHandle UILayoutBattleRewards::SkipTouchScreen() {
    return _screenButton->AutoReleaseShow([this] {
        if (OnClickScreen) OnClickScreen();
    });
}
void UILayoutBattleRewards::SetActiveScreenButton(bool enable) { SetShown(_screenButton, enable); }

Task<> UILayoutBattleRewards::PlayInAnimBackButton(Ptr<Timeline> timeline) {
    SetShown(_backButton, true);
    return ui::TimelineHelper::PlayTimeline(timeline ? timeline : Ptr<Timeline>(_buttonInTimeline),
                                            GetCancellationToken());
}

void UILayoutBattleRewards::SetUpReward(const std::vector<Model>& iconModels) {
    // An empty list leaves the reward list as it is.
    if (!iconModels.empty()) _rewardList->SetData(iconModels);
}
Vector3 UILayoutBattleRewards::GetIconTransform(const Model& model) const {
    return _rewardList->GetPosition(model);
}

Task<> UILayoutBattleRewards::OpenReward(int index) {
    _rewardList->Open(index);
    // Only the first reward of a row scrolls: with 5 columns these are 0, 5 and 10, while 1 to 4
    // return at once because their row is already in view. The max keeps a column count of 0 from
    // dividing by zero; each index then counts as a row.
    if (index % std::max(_rewardList->Column(), 1) != 0) co_return;
    _rewardList->ScrollTo(index, c_scrollSeconds);
    // Waits as long as the scrolling takes, so that the effect afterwards reads the reward's final
    // position.
    co_await wait::Seconds(c_scrollSeconds, false, LoopTiming::Update, GetCancellationToken());
}

// Plays on a clone, so several effects can run at once and the template stays untouched. The
// release handle destroys the clone however the coroutine ends, also when the token cancels a
// wait.
Task<> UILayoutBattleRewards::PlayRewardOpenEffect(int index) {
    const auto token = GetCancellationToken();
    const auto effect = Clone(*_rewardEffectTemplate->GetSceneObject(), GetSceneObject());
    const auto remove = OnRelease([effect] {
        if (effect) Destroy(effect);
    });
    effect->GetTransform()->SetPosition(_rewardList->GetPosition(index));
    effect->SetActive(true);
    const auto animator = effect->GetComponent<Animator>();
    // Each state is started from its beginning and waited for by its hash before the next one
    // starts.
    for (const std::string_view state : {"In", "Out"}) {
        animator->Play(state, 0, 0);
        co_await ui::InOutAnimation::WaitForEnd(animator, NameHash(state), token);
    }
}

Task<> UILayoutBattleRewards::ShowReward(int index) {
    ui::PlaySystemSe("result_get");
    co_await OpenReward(index);
    co_await PlayRewardOpenEffect(index);
}

// ---- The controller

void BattleResultViewController::SetUpLayout(Ptr<UILayoutBattleRewards> layout) {
    _rewardLayout = layout;
    layout->OnClickScreen = [this] { _skip.Cancel(); };
}

Task<> BattleResultViewController::ViewDidAppear() {
    AsyncFlow::Run(Play());
    return {};
}

Task<> BattleResultViewController::Play() {
    co_await _rewardLayout->WaitInAnimInterval();
    co_await PlayResult();
    // From here on a tap belongs to the rewards and the back button, which get their handlers in
    // the next lines.
    _rewardLayout->SetActiveScreenButton(false);
    _rewardLayout->OnBack = Tapped([this] { return Leave(); });
    _rewardLayout->OnRewardSelected = [this](const Model& model) { RunBlocking(ShowDetail(model)); };
    OnResultPlayed();
}

// The animation is started even after a skip, so that whatever it shows still appears; the skip
// just decides whether the next step waits for it. It is checked once, after the start: a tap
// during the second of three steps still waits for that one here, while the third runs without
// waiting. The screen button is held until this returns.
Task<> BattleResultViewController::PlayStep(std::function<Task<>()> play) {
    const auto touches = _rewardLayout->SkipTouchScreen();
    const auto animation = play();
    if (IsSkipped()) {
        AsyncFlow::Run(animation);
    } else {
        co_await animation;
    }
}

Task<> BattleResultViewController::PlayLeague(const LeagueGauge& gauge) {
    const auto* change = gauge.RankChange();
    // A copy, taken before the gauge plays and shows its next goal, so that the rank-up below
    // doesn't depend on what the gauge holds by then.
    const auto after = change ? std::optional(*change) : std::nullopt;
    {
        const auto touches = _rewardLayout->SkipTouchScreen();
        // The first token ends with the view, the second with a tap that skips.
        co_await gauge.Play(ViewToken(), SkipToken());
        gauge.ShowNextGoal();
    }
    // The scope above has released the screen button, so taps during the rank-up no longer count
    // as a skip.
    if (!after) co_return;
    co_await _commonWireFrame->ShowLeagueRankUp(this, _uiLayerRoot, after->EventSummaryType,
                                                after->BeforeLeagueId, after->AfterLeagueId);
}

// Items open their own detail. Other rewards open the status detail by their unique id, and do
// nothing where no such player is bound.
Task<> BattleResultViewController::ShowDetail(Model model) {
    if (model.UIIconType == UIIconType::Item) {
        co_await _commonWireFrame->ToItemDetail(
            this, _detailEntryModelCreator->CreateForItemFromItemId(model.MasterId), false);
    } else if (_statusDetailPlayer) {
        co_await _statusDetailPlayer->PlayFromUserData(this, model.DioramaPlacementType(), model.UniqueId,
                                                       false, false);
    }
}

// The home screen below may still be on its way.
Task<> BattleResultViewController::Leave() {
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        // Ends with the view too, so a closed screen doesn't wait for the home screen forever.
        co_await wait::Until([this] { return _homeWaiter->IsPrepareHome; }, LoopTiming::Update, ViewToken());
    }
    // Runs before the screen is dismissed and may be empty. The loading display has been released
    // by then.
    if (const auto& finish = FinishSequenceAction()) finish();
    co_await Dismiss();
}

}  // namespace game::screens
