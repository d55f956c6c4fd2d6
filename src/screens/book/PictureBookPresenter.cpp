/*
 * Runs the page that lists the areas of the picture book. OnInitialize locks the footer and guards
 * against taps, and OnDidAppear lifts both once the page stands. OnAppear builds the area models,
 * in which the tutorial and the survey rate look up their ids. A selected area leads on to its
 * characters, a selected survey rate to its vignettes.
 */
#include "screens/book/PictureBookPresenter.h"

#include <algorithm>

#include "framework/scenes/SceneTransition.h"
#include "screens/book/PictureBookTutorials.h"
#include "screens/routing/IGlobalMenuWireFrame.h"
#include "screens/routing/IPictureBookWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::screens {

void PictureBookPresenter::OnInitialize() {
    // Without a footer there is nothing to lock; the tap guard is put up regardless.
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter)
        _globalMenuDisposable = footer->ForceButtonInteractableAll(false);
    _tapGuardDisposable = _tapGuard->PostCanvasTapGuard();
}
Task<> PictureBookPresenter::OnDidAppear() {
    _globalMenuDisposable = nullptr;
    _tapGuardDisposable = nullptr;
    if (_tutorial) AsyncFlow::Run(PlayTutorial(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
    return {};
}
Task<> PictureBookPresenter::PlayTutorial() {
    // Needs the models from OnAppear to know the first area. When Play yields true, the page goes
    // on as though that area's survey rate had been tapped.
    const auto id = GetFirstAreaPictureBookId();
    if (co_await _tutorial->Play(_pictureBookViewController, id)) OnSurveyRateSelected(id);
}

void PictureBookPresenter::OnAppear() {
    _sePlayer->PlaySe(ui::SystemSeCue::collection_display).Forget();
    _uiPictureBookAreaModels = _areaViewModelCreator->CreatePictureBookAreaModels();
    _pictureBookViewController->UpdateAreaList(_uiPictureBookAreaModels);
}

void PictureBookPresenter::OnAreaSelected(std::string pictureBookId) {
    AsyncFlow::Run(_wireFrame->ToCharacterList(std::move(pictureBookId)),
                   Ptr<IAsyncActivityControl>(_screenInteractionControl));
}
void PictureBookPresenter::OnSurveyRateSelected(std::string pictureBookId) {
    // An id that is not among the models opens nothing.
    const bool isShown =
        std::ranges::find(_uiPictureBookAreaModels, pictureBookId,
                          &PictureBookAreaViewModel::PictureBookId) != _uiPictureBookAreaModels.end();
    if (isShown) AsyncFlow::Run(_wireFrame->ToPictureBookVignetteList(std::move(pictureBookId)));
}
void PictureBookPresenter::OnTabSelected(int tabIndex) { _pictureBookViewController->UpdateTab(tabIndex); }

void PictureBookPresenter::OnBackKey() {
    // A page that was not opened first is simply dismissed. As the first page it opens another one
    // instead, home or the training page, depending on BackHome.
    if (!_args->AsFirstPage) {
        AsyncFlow::Run(_pictureBookViewController->Dismiss());
        _pictureBookViewController->HideBack();
    } else if (_args->BackHome) {
        AsyncFlow::Run(_globalMenuWireFrame->ToHome());
    } else {
        AsyncFlow::Run(_globalMenuWireFrame->ToExplorerTraining());
    }
}

std::string PictureBookPresenter::GetFirstAreaPictureBookId() const {
    const auto first = std::ranges::find(_uiPictureBookAreaModels, data::EnumPictureBookCategory::Main,
                                         &PictureBookAreaViewModel::Category);
    return first == _uiPictureBookAreaModels.end() ? "" : first->PictureBookId;
}

}  // namespace game::screens
