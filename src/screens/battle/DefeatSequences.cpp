/*
 * Decides where the player is sent after a defeat, in three variants behind one interface. The
 * standard one looks at the leader and asks one of two questions. The tutorial one plays a story,
 * borrows the standard training question and guides the tap onto its button. The introduction
 * gives no advice. An empty category means that no destination was chosen.
 */
#include "screens/battle/DefeatSequences.h"

#include "battle/flow/BattleMediators.h"
#include "battle/parties/Party.h"
#include "framework/async/AsyncFlow.h"
#include "framework/localization/Localization.h"
#include "platform/container/Factory.h"
#include "platform/scene/EngineScene.h"
#include "platform/ui/Image.h"
#include "screens/battle/DefeatAttributeTipsViewController.h"
#include "screens/hud/IBattleStoryPlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "ui/widgets/TopBackground.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

using Category = IInGameResultMainDungeonDefeatSequence::Category;

// The usual advice

Task<Category> InGameResultMainDungeonDefeatSequence::DoSequence(Parent parent, CancellationToken) {
    const auto party = _inGameMediator->GetPlayerParty();
    const auto leader = party ? party->GetLeader() : nullptr;
    // Without a party or a leader the formation is suggested, just as for a leader whose element
    // doesn't match.
    return leader && leader->IsDioramaElementsMatch() ? PlayTrainingYesNoConfirmDialog(std::move(parent))
                                                      : PlayFormationYesNoConfirmDialog(std::move(parent));
}

Task<Category> InGameResultMainDungeonDefeatSequence::PlayTrainingYesNoConfirmDialog(Parent parent) {
    const bool isAgreed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        parent, Localization::Get("dlg_battle_defeat_title"), Localization::Get("dlg_battle_defeat_message"),
        Localization::Get("cmn_training"));
    co_return isAgreed ? Category(ui::GlobalUICategory::Training) : std::nullopt;
}

Task<Category> InGameResultMainDungeonDefeatSequence::PlayFormationYesNoConfirmDialog(Parent parent) {
    const auto tips = _defeatAttributeTips->Create();
    // The tips have to be presented before the wait, which ends when they unload again.
    co_await parent->PresentModally(tips);
    const bool isTransition = co_await tips->WaitSelectAndUnLoad();
    co_return isTransition ? Category(ui::GlobalUICategory::Formation) : std::nullopt;
}

// Of the tutorial

// As soon as it stands still; none when it was answered before that.
static Task<Ptr<ui::UILayoutCmnDialog>> FindDialog(Task<Category> question, CancellationToken token) {
    // Looks once per Update. A dialog that exists but isn't in the Display state yet is passed
    // over, so the guide is placed on a button that no longer moves; a completed question ends the
    // loop, which could otherwise wait for a dialog that never comes.
    while (!question.IsCompleted()) {
        const auto dialog = FindFirst<ui::UILayoutCmnDialog>();
        if (dialog && dialog->NowStatus() == ui::DialogBase::Status::Display) co_return dialog;
        co_await wait::Yield(LoopTiming::Update, token);
    }
    co_return nullptr;
}

Task<Category> InGameResultMainDungeonDefeatSequence_FreeTutorial::DoSequence(
    Parent parent, CancellationToken cancellationToken) {
    co_await _battleStoryPlayer->PlayAsync("StoryTellerScenario/Tutorial/main_dungeon_defeat.story", {},
                                           nullptr, true, cancellationToken);
    const auto question = _standardSequence->PlayTrainingYesNoConfirmDialog(parent);  // would cover the story
    // Started without waiting for it: the question completes only with an answer, and the guide
    // has to appear while it is still open. The task is kept so that FindDialog can see whether it
    // has completed.
    AsyncFlow::Run(question);
    if (const auto dialog = co_await FindDialog(question, cancellationToken))
        co_await CreateTapGuideOnConfirmDialog(dialog, cancellationToken);
    // The answer to the question isn't read: the tutorial goes to the training in any case.
    co_return ui::GlobalUICategory::Training;
}

// A copy of the dialog's button takes the tap, so the dialog stays as it is.
Task<> InGameResultMainDungeonDefeatSequence_FreeTutorial::CreateTapGuideOnConfirmDialog(
    Ptr<ui::UILayoutCmnDialog> dialog, CancellationToken token) {
    const Ptr<ui::UIButton> button =
        dialog->PositiveButtons().empty() ? nullptr : dialog->PositiveButtons().front();
    // A dialog without a positive button gets no guide.
    if (!button) co_return;

    CompletionSource<> tapped;
    const auto background = _topBGPresenter->ShowTopMostBackground();
    // The callback holds a copy of the source, which shares its result with the one awaited below.
    // TrySetResult lets a second tap pass without effect.
    const auto clone =
        _tutorialButtonController->CloneButton(button->Button(), [tapped] { tapped.TrySetResult(); });
    // The releases run in reverse order when the coroutine ends, also by cancellation: first the
    // guide goes, then the tap guard, then the copy.
    const auto endClone = OnRelease([clone] { clone->Dispose(); });
    const auto guard = _tapGuard->PostCanvasTapGuard();
    // The copy takes over the size of the original button, so that it covers the same area.
    RectangleOf(*clone->Component()->GetSceneObject())
        ->SetSize(RectangleOf(*button->Button()->GetSceneObject())->Size());
    // Hides the original's pictures, or they would show along with the copy.
    for (const auto& image : button->GetSceneObject()->GetComponentsInChildren<Image>())
        image->SetEnabled(false);

    const auto guide =
        co_await _guideIconProvider->Appear("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial",
                                            {.UIParts = RectangleOf(*button->GetSceneObject())}, token);
    // Appear may give nothing, hence the check.
    const auto endGuide = OnRelease([guide] {
        if (guide) guide->Dispose();
    });
    co_await wait::WithToken(tapped.Task(), token);
}

Task<Category> InGameResultIntroductionDefeatSequence::DoSequence(Parent, CancellationToken) {
    co_return std::nullopt;
}

}  // namespace game::screens
