#include "screens/survey/SurveyResultTutorials.h"

#include "platform/task/Waits.h"
#include "platform/ui/Rectangle.h"
#include "screens/survey/UILayoutSurveyResult.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "ui/tutorial/TutorialButtonController.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static constexpr size_t c_tutorialClue = 1;

void FreeClueResultTutorial::OnInitialize(std::shared_ptr<const data::UserDungeon>) {
    if (!_isClueSelected) _presenter->OnInitialize(nullptr);
}

void FreeClueResultTutorial::OnShowClue(bool) {
    AsyncFlow::Run(GuideToClue(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
void FreeClueResultTutorial::OnClickClue(int index) {
    if (_choosesFreely) _presenter->OnClickClue(index);
}

// However far the player has come. The screen goes before the server has answered.
void FreeClueResultTutorial::OnDisappear() {
    _presenter->OnDisappear();
    AsyncFlow::Run(
        _tutorialFreeSetter->CompleteFreeTutorial(_tutorial, true, GlobalTask::GetCancellationToken()));
}

Task<> FreeClueResultTutorial::GuideToClue() {
    co_await _worldStoryPlayer->PlayAsync(_story, {}, nullptr, true, Token());
    const auto& cards = _viewController->Layout()->ClueList();
    const size_t count = _args->Param->ConfirmedDungeonClueResult()->DungeonClueResultInfos().size();
    _choosesFreely = std::min(count, cards.size()) <= c_tutorialClue;
    if (_choosesFreely) co_return;

    const CompletionSource<> tapped;
    auto guide = co_await PointAt(RectangleOf(*cards[c_tutorialClue]), [tapped] { tapped.TrySetResult(); });
    co_await wait::WithToken(tapped.Task(), Token());
    _presenter->OnClickClue(c_tutorialClue);
    guide = nullptr;
    co_await wait::WithToken(_finished.Task(), Token());
    _isClueSelected = true;
    co_await GuideToNext();
}

// A copy takes the tap, since the screen itself takes none.
Task<> FreeClueResultTutorial::GuideToNext() {
    const auto next = _viewController->Layout()->NextButton();
    co_await wait::Until([next] { return next->GetSceneObject()->IsActiveInHierarchy(); }, LoopTiming::Update,
                         Token());
    const CompletionSource<> tapped;
    const auto copy =
        _tutorialButtonController->CloneButton(next->Button(), [tapped] { tapped.TrySetResult(); });
    const auto removeCopy = OnRelease([copy] { copy->Dispose(); });
    next->GetSceneObject()->SetActive(false);
    const auto guide = co_await PointAt(RectangleOf(*next), nullptr);
    co_await wait::WithToken(tapped.Task(), Token());
    _presenter->OnNext();
}

Task<AutoReleaseHandle> FreeClueResultTutorial::PointAt(Ptr<Rectangle> target,
                                                        std::function<void()> onClick) {
    const auto guide = co_await _guideIconProvider->Appear(
        "Prefabs/UI/Common/UI_Parts_TapSet_Tutorial",
        {.UIParts = std::move(target), .OnClick = std::move(onClick)}, Token());
    co_return OnRelease([guide] {
        if (guide) guide->Dispose();
    });
}

}  // namespace game::screens
