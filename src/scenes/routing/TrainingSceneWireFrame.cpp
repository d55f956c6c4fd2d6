/*
 * Runs the navigation of training: a material page is pushed for level or rank, and the confirm
 * and direction windows then open over that page. One of the two pushes must therefore come first.
 */
#include "scenes/routing/TrainingSceneWireFrame.h"

#include "platform/container/Factory.h"
#include "scenes/tabs/Training.h"
#include "screens/training/TrainingDirectionViewController.h"
#include "screens/training/TrainingRankUpConfirm.h"
#include "screens/training/TrainingSelectMaterialViewController.h"
#include "ui/viewkit/PageNavigationController.h"

namespace game::scenes {

Task<> TrainingSceneWireFrame::Push(data::TrainingType type) {
    const auto page = _selectMaterialFactory->Create({type});
    // Remembered before the push starts, so the later windows have their parent.
    _page = page;
    return _training->PageNavigationController()->Push(page, true);
}
Task<> TrainingSceneWireFrame::ToLevelUp() { return Push(data::TrainingType::Level); }
Task<> TrainingSceneWireFrame::ToRankUp() { return Push(data::TrainingType::Rank); }

Task<bool> TrainingSceneWireFrame::ToRankUpConfirm(CancellationToken token) {
    const auto window = _rankUpConfirmFactory->Create();
    co_await _windows.ShowAndWait(_page, window);
    // The token does not reach the window. Cancellation is checked once the window has closed, and
    // the answer is then dropped by throwing.
    token.ThrowIfCancellationRequested();
    co_return window->IsConfirmed;
}

Task<> TrainingSceneWireFrame::ToDirection(usecases::TrainingDirectionParameter parameter,
                                           bool isBulkRankUp) {
    return _windows.Show(_page, _directionFactory->Create({std::move(parameter), isBulkRankUp}));
}

}  // namespace game::scenes
