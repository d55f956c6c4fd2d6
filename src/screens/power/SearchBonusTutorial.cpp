#include "screens/power/SearchBonusTutorial.h"

#include "framework/async/AsyncFlow.h"
#include "screens/power/ExplorerTutorialPlayer.h"
#include "screens/power/SearchBonusPresenter.h"
#include "screens/training/TrainingLessons.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

Task<> SearchBonusPresenter_TutorialFree::Play(Ptr<SearchBonusPresenter> presenter,
                                               Ptr<UILayoutSearchBonus> layout) const {
    const auto token = layout->GetCancellationToken();
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    const auto footerLock = footer ? footer->ForceButtonInteractableAll(false) : nullptr;
    if (presenter->CanReceive()) {
        co_await Tap(layout->CollectButton()->Button(), token);
        co_await presenter->CollectAll();
    }
    co_await _explorerTutorialPlayer->PlayExplorerTutorialAsync();
    co_await _guide->TapHome(token);
    // The screen is about to go, and the server shall hear of it all the same.
    AsyncFlow::Run(
        _tutorialFreeSetter->CompleteFreeTutorial(data::EnumTutorialFree::ExplorerPowerEnd, false));
}

}  // namespace game::screens
