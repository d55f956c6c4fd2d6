/*
 * Plays the result of a survey in a layout and passes the player's input on to a delegate.
 * ViewDidLoad builds the layout, wires its callbacks and only then calls the delegate. Two tokens
 * steer the animations: the view's token ends them with the view, while the layout's skip token
 * lets a tap cut them short. BeginPage1 and DoPage2Sequence put up the skip tap area, and it is
 * taken away again before the player has to act.
 */
#include "screens/survey/WorldMapInGameResultViewController.h"

#include "framework/scenes/BackButton.h"
#include "platform/task/Waits.h"
#include "screens/survey/SurveyResultViewModel.h"
#include "screens/survey/UILayoutSurveyResult.h"
#include "screens/worldmap/SurveyServices.h"
#include "ui/audio/SystemSePlayer.h"

namespace game::screens {

using Page = UILayoutSurveyResult::Page;

Task<> WorldMapInGameResultViewController::ViewDidLoad() {
    _token = ViewToken();
    _resultUI = co_await UILayoutSurveyResult::Create(View()->GetSceneObject(), _globalBattleResourceSource);
    _resultUI->SetEnableNextButton(Page::Rewards, false);
    // The callbacks hold the delegate itself and not this, so they don't reach through the
    // controller.
    const Ptr<IWorldMapInGameResultViewDelegate> delegate = _viewDelegate;
    _resultUI->OnNext = [delegate] { delegate->OnNext(); };
    _resultUI->OnTapReload = [delegate] { delegate->OnTapReload(); };
    _resultUI->OnClickClue = [delegate](int index) { delegate->OnClickClue(index); };
    _resultUI->OnRewardSelected = [delegate](const auto& model) { delegate->OnRewardSelected(model); };
    _resultUI->OnRewardOpened = [delegate](auto model, auto token) {
        return delegate->OnRewardOpened(std::move(model), std::move(token));
    };
    _resultUI->OnRankUpRewardOpened = [delegate](auto model, auto token) {
        return delegate->OnRankUpRewardOpened(std::move(model), std::move(token));
    };
    // Last, because the delegate may use Layout() at once. Without an argument the dungeon is
    // null.
    delegate->OnInitialize();
}

void WorldMapInGameResultViewController::ViewDidUnload() {
    // The tap area goes first, so that no tap can reach a layout already disposed. The layout is
    // null if the view unloads before Create has finished.
    _copyableTapArea->DestroyTapArea();
    if (_resultUI) _resultUI->Dispose();
    RZUIViewController::ViewDidUnload();
}

void WorldMapInGameResultViewController::CreateSkipTapArea() {
    _copyableTapArea->CreateSkipTapArea([layout = _resultUI] {
        if (layout) layout->DoSkip();
    });
}

void WorldMapInGameResultViewController::BeginPage1() {
    CreateSkipTapArea();
    _resultUI->SetEnableNextButton(Page::Rewards, false);
}
void WorldMapInGameResultViewController::EndPage1() {
    _resultUI->SetEnableNextButton(Page::Rewards, true);
    _copyableTapArea->DestroyTapArea();
}

Task<> WorldMapInGameResultViewController::DoPage2Sequence(ViewModel viewModel, bool isPlayReload,
                                                           bool isShowReloadButton) {
    CreateSkipTapArea();
    if (isPlayReload) {
        // A skip during the first pass would otherwise carry over and cut the new clues short.
        _resultUI->ResetSkip();
        _resultUI->SettingClueList(*viewModel->ClueList);
    } else {
        co_await (viewModel->IsOnlyPage2 ? _resultUI->PlayPage2AppearAnimation(_token)
                                         : _resultUI->PlayChangePageAnimation(_token));
        co_await _resultUI->PlayStampAnimation(_resultUI->SkipToken());
    }
    if (viewModel->IsClueSelectQuest() || viewModel->IsOpenCloud()) {
        co_await _resultUI->PlayClueAppearAnimations(_resultUI->SkipToken());
        co_await DoSelectClueSequence(viewModel, isPlayReload, isShowReloadButton);
    } else if (viewModel->IsRewardQuest()) {
        co_await _resultUI->PlayPastClueListAnimation(viewModel->RewardQuestPastClueIconViewModels.size(),
                                                      _token);
    } else {
        ui::PlaySystemSe("result_detection");
        co_await _resultUI->PlayMainQuestAnimation(_token);
    }
    // When a redraw ends the first pass, isPlayReload is false and IsReDrawComplete true, so the
    // button stays as it is. The pass with the new clues, where isPlayReload is true, enables it.
    if (isPlayReload || !viewModel->IsReDrawComplete) {
        _resultUI->SetEnableNextButton(Page::Clues, true);
        _resultUI->GrayOutNextButton(false);
    }
    _viewDelegate->OnPage2SequenceEnd();
    _copyableTapArea->DestroyTapArea();
}

// Until one is chosen, or others take their place.
Task<> WorldMapInGameResultViewController::DoSelectClueSequence(ViewModel viewModel, bool isPlayReload,
                                                                bool isShowReloadButton) {
    // A skip can lead here while the stamp still plays; the clues wait for its end.
    if (_resultUI->SkipToken().IsCancellationRequested()) {
        co_await wait::Until([layout = _resultUI] { return !layout->IsStampPlaying(); }, LoopTiming::Update,
                             _token);
    }
    ui::PlaySystemSe("result_focus");
    const bool hasClue = !viewModel->ClueList->empty();
    const bool isReloadOffered = isShowReloadButton && hasClue && !isPlayReload;
    co_await wait::All(_resultUI->PlayClueListAnimation(_token),
                       isReloadOffered ? _resultUI->PlayReloadButton(true, _token) : Task<>());
    // Removed before the clues are announced, so that taps reach them instead of the skip area.
    _copyableTapArea->DestroyTapArea();
    _viewDelegate->OnShowClue(isPlayReload);
    if (!hasClue) co_return;
    const BackButtonHold hold;
    // Only the first pass also ends on a redraw. The flag may still be set during the second one
    // and would end its wait at once.
    co_await wait::Until(
        [viewModel, isPlayReload] {
            return viewModel->IsSelectClue() || (!isPlayReload && viewModel->IsReDrawComplete);
        },
        LoopTiming::Update, _token);
}

Task<> WorldMapInGameResultViewController::CompleteReload() {
    co_await wait::All(_resultUI->ReloadHideClueAndTextAnimation(_token),
                       _resultUI->PlayReloadButton(false, _token));
    co_await wait::Yield(LoopTiming::Update, _token);
    _resultUI->HideNextButton();
}

Task<> WorldMapInGameResultViewController::DoClueSelectAnimationSequence(ViewModel viewModel) {
    _resultUI->SetEnableNextButton(Page::Clues, false);
    if (viewModel->IsOpenCloud()) return _resultUI->PlayOpenCloudAnimation(_token);
    const auto& clues = *viewModel->ClueList;
    // One clue must have IsSelect set by now. Its position is the index: with the third of three
    // chosen, 2 is passed.
    const auto chosen = std::ranges::find(clues, true, &ClueIconViewModel::IsSelect);
    return _resultUI->PlaySelectAnimation(static_cast<size_t>(chosen - clues.begin()), _token);
}

Task<> WorldMapInGameResultViewController::Hide() {
    _resultUI->SetEnableNextButton(Page::Clues, false);
    _viewDelegate->OnDisappear();
    return _resultUI->Hide();
}

}  // namespace game::screens
