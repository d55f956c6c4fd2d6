/*
 * Explains the skill gauge during a battle, in a window that is seen only while a timed skill is
 * being selected. Events of the player manager drive it: the first timed skill creates the window,
 * and later events show or hide that same one. The battle's result cancels the token they share,
 * removes the window and, after a win, moves the tutorial on.
 */
#include "screens/lessons/SecondQuestLessons.h"

#include "battle/flow/BattleResults.h"
#include "framework/async/AsyncFlow.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/tutorial/UIPartsSkillGuides.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::screens {

void InGamePresenter_TutorialMain02_01::OnInjected() {
    _playerManager->PlayerEvent().Subscribe(this, [this](const std::any& event) {
        const auto* start = std::any_cast<battle::PlayerManagerStartSkillSelectingEvent>(&event);
        // A start without timing and an end both pass false below, so either hides the window.
        // Other events are ignored.
        if (!start && !std::any_cast<battle::PlayerManagerEndSkillSelectingEvent>(&event)) return;
        AsyncFlow::Run(ShowTutorialSkillGaugeWindow(start && start->StartSkill.IsSkillTiming(),
                                                    _cancellationTokenSource.Token()));
    });
}

Task<> InGamePresenter_TutorialMain02_01::ShowTutorialSkillGaugeWindow(bool isTimedSkill,
                                                                       CancellationToken token) {
    if (isTimedSkill && !_skillWindow) {
        _skillWindow = co_await ui::UIPartsSkillWindow::Create(_systemCanvas->GetSceneObject(), token);
    }
    // Before the first timed skill there is no window, so there is nothing to hide.
    if (!_skillWindow) co_return;
    co_await (isTimedSkill ? _skillWindow->Appear(token) : _skillWindow->Disappear(token));
}

void InGamePresenter_TutorialMain02_01::OnNotification(SceneNotificationType notificationType,
                                                       const SceneArguments& params) {
    const auto* result = notificationType == SceneNotificationType::Custom && !params.empty()
                             ? std::any_cast<battle::SceneCustom_InGameResultParam>(&params[0])
                             : nullptr;
    if (result) {
        // Cancelled before the window is destroyed, so that whatever still animates it is told to
        // stop first.
        _cancellationTokenSource.Cancel();
        if (_skillWindow) Destroy(_skillWindow->GetSceneObject());
        if (result->Type == GameOverType::Win) {
            AsyncFlow::Run(_tutorialSetter->SetCurrentTutorialId(
                ui::TutorialEvent::MAIN03_END_TUTORIAL_STORY_VERSION_2));
        }
    }
    InvincibleInGamePresenter::OnNotification(notificationType, params);
}

}  // namespace game::screens
