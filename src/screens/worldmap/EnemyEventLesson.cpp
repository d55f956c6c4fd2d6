/*
 * Plays the lesson in which a tapped character's quest is on the map already. OnInitialize starts
 * Play, which runs the steps in order and then ends the scene: the camera goes to the character, a
 * story is told, and a yes/no question decides between running to the quest and letting him wander
 * on. The view controller supplies the character and carries out the camera work and movements,
 * while the presenter keeps their order.
 */
#include "screens/worldmap/EnemyEventLesson.h"

#include "data/master/SkillAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/SkillRows.h"
#include "data/rows/WorldMapRows.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "framework/settings/ElementResources.h"
#include "framework/text/StringExtension.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"
#include "platform/ui/Label.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIPlacementIcon.h"
#include "ui/widgets/Widget.h"
#include "usecases/battles/InGameResultUseCase.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/QuestDiscovererController.h"

namespace game::screens {

// Who it is and what he can do, in the question whether to run after him.
class UIPartsWantedFriend final : public CancellationComponent {
public:
    void Show(const data::Character& friendRow, const data::Skill& skill) {
        _icon->Setup(false, false);
        _icon->SetIconByMaster(DioramaPlacementType::Character, friendRow.CharacterId);
        _icon->SetElementColor(friendRow.Element(), true);
        _name->SetText(friendRow.LocalizeName());
        _element->SetText(Localization::Get(ElementResources::GetElementLocalizeKey(friendRow.Element())));
        _skill->SetText(FormatLeniently(skill.LocalizeDesc(), skill.LocalizeName()));
    }

private:
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<Label> _name{"name"};
    Serialized<Label> _element{"element"};
    Serialized<Label> _skill{"skill"};
};
static const Template<UIPartsWantedFriend> s_wantedFriend{
    "Prefabs/UI/OutGame/WorldMap/UI_Parts_WantedFriend"};

// Play runs unawaited, so the hold on the back button is a member: it has to outlive this call and
// lasts until Play resets it.
void WorldMapEnemyEventPresenter_TutorialMain01_01::OnInitialize() {
    _backButton.emplace();
    AsyncFlow::Run(Play());
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::Play() {
    const auto token = _viewController->ViewToken();
    const auto quest = _viewController->CurrentQuestDiscoverer()->UserDungeon();
    std::exception_ptr failure;
    // A failure is kept rather than thrown, so that the scene is ended and the back button
    // released first; it is rethrown at the end. A missing or empty quest skips the steps and goes
    // straight to the end of the scene.
    if (quest && !quest->IsEmpty()) failure = co_await wait::Outcome(DoPopupSequence());
    // The token belongs to the view; once it is cancelled, the view is no longer asked to end the
    // scene.
    if (!token.IsCancellationRequested()) _viewController->EndScene();
    _backButton.reset();
    if (failure) std::rethrow_exception(failure);
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::DoPopupSequence() {
    // The zoom isn't awaited and runs alongside the flight to the character; the story waits for
    // the flight only.
    AsyncFlow::Run(_viewController->PlayZoomCamera());
    co_await _viewController->PlayFlowCamera();
    _viewController->StopRandomMove();
    co_await TellStory();
    if (co_await AskWhetherToFollow()) {
        co_await SelectYesSequence();
    } else {
        SelectCancelSequence();
    }
}

Task<bool> WorldMapEnemyEventPresenter_TutorialMain01_01::AskWhetherToFollow() {
    const auto parts = co_await ui::CreateWidget<UIPartsWantedFriend>(s_wantedFriend.Address(), nullptr);
    ui::ConfirmDialogOptions options;
    // If the widget can't be made, the question is still asked, only without the details of the
    // character.
    if (parts) {
        const auto& wanted =
            _viewController->CurrentQuestDiscoverer()->UserDungeon()->WanderingCharacterMaster();
        parts->Show(wanted, *_mstSkills->Get(wanted.SkillId()));
        options.attachParts = parts->GetTransform();
    }
    co_return co_await _dialogs->PlayConfirmYesNoDialogAsync(
        _viewController, Localization::Get("tutorial_ask_survey_pop_enemy"), "", std::move(options));
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::TellStory() {
    // Held until this coroutine ends, so the lock covers the whole story and is gone before the
    // question is asked.
    const auto hands = _screenInteractionControl->Lock();
    const auto& quest = *_viewController->CurrentQuestDiscoverer()->UserDungeon();
    const auto* row = _questGetter->FindInGameTutorialQuest(quest);
    co_await _storyPlayer->PlayAsync(
        Format("StoryTellerScenario/Tutorial/{0}.story", row ? row->BeforeScenarioId : std::string()),
        {{TutorialStoryKeyword::EnemyName, quest.WanderingCharacterMaster().LocalizeName()}},
        _viewController->ViewToken());
}

Task<> WorldMapEnemyEventPresenter_TutorialMain01_01::SelectYesSequence() {
    co_await _viewController->PlayJump();
    co_await _viewController->PlayRunToDungeon();
    co_await _viewController->PlayPreChangeDungeon();
    co_await _viewController->PlayDiscovery();
    // The camera is let go only when the discovery has played, and the quest is selected after
    // that.
    _viewController->DisposeCamera();
    _worldMapManager->SelectedDungeon(_viewController->CurrentQuestDiscoverer()->DungeonPresenter(), 0,
                                      nullptr);
}
// Takes back what DoPopupSequence did: the camera is released, and the random move that was
// stopped before the story starts again.
void WorldMapEnemyEventPresenter_TutorialMain01_01::SelectCancelSequence() {
    _viewController->DisposeCamera();
    _viewController->PlayRandomMove();
}

}  // namespace game::screens
