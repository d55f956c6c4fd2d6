#include "screens/worldmap/EnemyEventLesson.h"

#include "data/records/UserDungeon.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "platform/text/Format.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/InGameResultUseCase.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/QuestDiscovererController.h"

namespace game::screens {

void WorldMapEnemyEventPresenter_TutorialMain01_01::OnInitialize() {
    _backButton.emplace();
    AsyncFlow::Run(Play());
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::Play() {
    const auto token = _viewController->View()->GetCancellationToken();
    const auto quest = _viewController->CurrentQuestDiscoverer()->UserDungeon();
    std::exception_ptr failure;
    if (quest && !quest->IsEmpty()) failure = co_await wait::Outcome(DoPopupSequence());
    if (!token.IsCancellationRequested()) _viewController->EndScene();
    _backButton.reset();
    if (failure) std::rethrow_exception(failure);
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::DoPopupSequence() {
    AsyncFlow::Run(_viewController->PlayZoomCamera());
    co_await _viewController->PlayFlowCamera();
    _viewController->StopRandomMove();
    co_await TellStory();
    _backButton.reset();
    const bool isYes = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        _viewController, Localization::Get("tutorial_ask_survey_pop_enemy"));
    _backButton.emplace();
    if (isYes) {
        co_await SelectYesSequence();
    } else {
        SelectCancelSequence();
    }
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::TellStory() {
    const auto hands = _screenInteractionControl->Lock();
    const auto& quest = *_viewController->CurrentQuestDiscoverer()->UserDungeon();
    const auto* row = _questGetter->FindInGameTutorialQuest(quest);
    co_await _storyPlayer->PlayAsync(
        Format("StoryTellerScenario/Tutorial/{0}.story", row ? row->BeforeScenarioId : std::string()),
        {{TutorialStoryKeyword::EnemyName, quest.WanderingCharacterMaster().LocalizeName()}},
        _viewController->View()->GetCancellationToken());
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::SelectYesSequence() {
    co_await _viewController->PlayJump();
    co_await _viewController->PlayRunToDungeon();
    co_await _viewController->PlayPreChangeDungeon();
    co_await _viewController->PlayDiscovery();
    _viewController->DisposeCamera();
    _worldMapManager->SelectedDungeon(_viewController->CurrentQuestDiscoverer()->DungeonPresenter(), 0,
                                      nullptr);
}
void WorldMapEnemyEventPresenter_TutorialMain01_01::SelectCancelSequence() {
    _viewController->DisposeCamera();
    _viewController->PlayRandomMove();
}

}  // namespace game::screens
