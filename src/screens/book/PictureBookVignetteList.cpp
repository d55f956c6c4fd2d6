/*
 * Runs the vignette page: it loads the vignettes of one area, shows one as a diorama and lets new
 * finds come into the book in a fixed order. The presenter takes the decisions; the page connects
 * it to the layout and the diorama and gives it the animations. Start, the chain of registrations
 * and bonuses, runs in the background after loading and can be cancelled between its steps. The
 * layout and the diorama go when the page unloads, so code that has waited looks again before it
 * uses them.
 */
#include "screens/book/PictureBookVignetteList.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "platform/task/Waits.h"
#include "screens/book/PictureBookVignetteListPresenter.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/book/PictureBookUseCases.h"

namespace game::screens {

using data::EnumPictureBookVignetteCategory;

// ---- the page

Task<> PictureBookVignetteListViewController::ViewDidLoad() {
    _vignettes = _vignetteListUseCase->GetPictureBookVignettes(_args->PictureBookId);
    _uiVignetteList = co_await UILayoutPictureBookVignetteList::Create(View()->GetSceneObject());
    // The diorama controller chooses its first vignette from this list and can't be made from an
    // empty one.
    if (!_uiVignetteList || _vignettes.empty())
        throw InvalidOperationException("There are no vignettes of " + _args->PictureBookId);
    _vignetteController =
        New<PictureBookVignetteController>(_vignettes, _uiVignetteList->DioramaRenderTexture(),
                                           _uiVignetteList->DioramaRectTransform(), _dioramaManager);
    // The callbacks have to be in place before OnStart gets the diorama, or a change made there
    // would go unheard.
    Bind();
    co_await _presenter->OnStart(_vignettes, _vignetteController);
    // Preloading isn't waited for, so the registrations may begin while pictures are still on
    // their way.
    AsyncFlow::Run(PreLoad(ViewToken()));
    AsyncFlow::CancellableTaskRun(
        _cancellation, [this](CancellationToken token) { return Start(std::move(token)); },
        Ptr<IAsyncActivityControl>(this), ViewToken());
}

void PictureBookVignetteListViewController::Bind() {
    const auto presenter = Ptr<PictureBookVignetteListPresenter>(_presenter);
    auto& layout = *_uiVignetteList;
    layout.OnBack = [presenter] { presenter->OnBack(); };
    layout.OnSurveyRateSelected = [presenter] { presenter->OnSurveyRateSelected(); };
    layout.OnRewardIconSelected = [presenter] { presenter->OnSelectedRewardIcon(); };
    // Reads the diorama from the page at the time of the tap, since the member is emptied when the
    // diorama is given up.
    layout.OnVignetteSelected = [this](const std::string& id) {
        _presenter->OnSelectedVignetteIcon(id, _vignetteController);
    };
    _vignetteController->OnChangeDiorama = [presenter](const std::string& id) {
        presenter->OnChangeDiorama(id);
    };
    _vignetteController->OnSelectedAnchor = [presenter](const usecases::PictureBookVignetteHole& hole) {
        presenter->OnSelectedDioramaAnchor(hole);
    };
}

Task<> PictureBookVignetteListViewController::ViewWillAppear(bool animated) {
    if (_uiVignetteList) _uiVignetteList->GetSceneObject()->SetActive(true);
    _presenter->OnAppear();
    return {};
}
void PictureBookVignetteListViewController::UpdateByFrame() {
    RZUIViewController::UpdateByFrame();
    if (_vignetteController) _vignetteController->UpdateByFrame();
}
void PictureBookVignetteListViewController::ViewDidUnload() {
    // Cancelled first, so that the running chain is told to stop before the diorama and the layout
    // it works on are gone.
    _cancellation.Cancel();
    ForgetDiorama();
    if (const auto layout = std::exchange(_uiVignetteList, nullptr)) Destroy(layout->GetSceneObject());
    RZUIViewController::ViewDidUnload();
}
void PictureBookVignetteListViewController::ForgetDiorama() {
    if (const auto diorama = std::exchange(_vignetteController, nullptr)) diorama->Dispose();
}

auto PictureBookVignetteListViewController::VignettesOf(EnumPictureBookVignetteCategory difficulty) const
    -> Vignettes {
    // Only the list is copied; its vignettes are the same objects, so a registration made through
    // the copy shows in _vignettes too.
    auto vignettes = _vignettes;
    std::erase_if(vignettes,
                  [difficulty](const auto& vignette) { return vignette->Difficulty != difficulty; });
    return vignettes;
}

// What is new comes into the book, step by step.
Task<> PictureBookVignetteListViewController::Start(CancellationToken token) {
    const Ptr<PictureBookVignetteController> diorama = _vignetteController;
    const auto settings = _uiVignetteList->RegistrationSettings();
    // The order matters to the player: the normal vignettes are filled and their survey bonus
    // given before the difficult ones are announced and filled. The check after each step keeps a
    // chain cancelled during a wait from going on to the next.
    co_await _presenter->OnNoticeRegistrationStart(_vignettes);
    token.ThrowIfCancellationRequested();
    co_await _presenter->OnRegistration(VignettesOf(EnumPictureBookVignetteCategory::Normal), diorama,
                                        settings);
    token.ThrowIfCancellationRequested();
    co_await _presenter->OnComplete();
    token.ThrowIfCancellationRequested();
    co_await _presenter->OnAcquireSurveyRateBonus();
    token.ThrowIfCancellationRequested();
    co_await _presenter->OnNoticeDifficultVignetteOpen(_vignettes);
    token.ThrowIfCancellationRequested();
    co_await _presenter->OnRegistration(VignettesOf(EnumPictureBookVignetteCategory::Difficult), diorama,
                                        settings);
    token.ThrowIfCancellationRequested();
    co_await _presenter->OnChangeLastVisibleVignette(_vignettes, diorama);
}

Task<> PictureBookVignetteListViewController::PreLoad(CancellationToken token) {
    std::vector<Task<>> loads;
    for (const auto& vignette : _vignettes) {
        std::vector<const data::Character*> characters;
        std::vector<const data::Ornament*> ornaments;
        for (const auto& hole : vignette->DioramaHoles) {
            // Everything that isn't a character is looked up as an ornament, so a further
            // placement type would need its own branch here.
            if (hole.PlacementType == DioramaPlacementType::Character) {
                characters.push_back(_mstCharacters->Get(hole.TargetId));
            } else {
                ornaments.push_back(_mstOrnaments->Get(hole.TargetId));
            }
        }
        loads.push_back(_pictureBookResourceSource->LoadVignette(
            vignette->DioramaMasterData, std::move(characters), std::move(ornaments), token));
    }
    return wait::All(std::move(loads));
}

void PictureBookVignetteListViewController::SetButtonEnable(bool enabled) {
    // Repeated calls with the same value stop here. A change reaches the view, the touches on the
    // diorama and the global menu together, so that none of them stays open while the others are
    // locked.
    if (_buttonEnabled == enabled) return;
    _buttonEnabled = enabled;
    if (IsViewLoaded()) View()->SetInteractable(enabled);
    if (_vignetteController) _vignetteController->EnableInputEvent(enabled);
    const auto ui = ui::GameUIManager::GetInstance(false);
    if (ui && ui->GlobalMenuUIPresenter) ui->GlobalMenuUIPresenter->SetButtonEnableAll(enabled);
}

void PictureBookVignetteListViewController::UpdateVignetteModels() {
    _presenter->OnUpdateVignetteModels(_vignettes);
}

// ---- while the book fills

Task<> PictureBookVignetteListViewController::PlayRateSliderUp(std::string vignetteId,
                                                               CancellationToken token) {
    const auto normal = VignettesOf(EnumPictureBookVignetteCategory::Normal);
    const auto idOf = [](const auto& vignette) { return vignette->VignetteId; };
    const auto vignette = std::ranges::find(normal, vignetteId, idOf);
    // Difficult vignettes aren't in this list, so they leave the survey rate as it is.
    if (vignette == normal.end()) co_return;
    const int coming = (*vignette)->RegistrationRequiredCount();
    // Counts those now coming in this vignette on top of all that are registered, but not those
    // still waiting in others. With two normal vignettes of 4 holes each, RegisteredCount 1 and 3,
    // and 2 coming in the first, this makes 2 + 1 + 3 = 6 of 8, so the slider rises to 0.75.
    int registered = coming;
    size_t all = 0;
    bool isLast = true;
    for (auto each = normal.begin(); each != normal.end(); ++each) {
        registered += (*each)->RegisteredCount();
        all += (*each)->DioramaHoles.size();
        // Only vignettes further down the list count, as the registrations are expected to go from
        // front to back. The slider is given its closing state after the last of them.
        if (each > vignette && (*each)->IsRegistrationRequired()) isLast = false;
    }
    const auto slider = _uiVignetteList->SurveyRateSlider();
    co_await slider->PlayRateSliderUp(static_cast<float>(registered) / static_cast<float>(all),
                                      static_cast<float>(coming), std::move(token));
    if (isLast && slider) slider->SetAfterSurveyRate();
}

Task<> PictureBookVignetteListViewController::PlayVignetteFullSlot(float vignetteFullSlotDelay) {
    if (!_vignetteController || !_vignetteController->Vignette()->IsCompleted()) co_return;
    const auto layout = _uiVignetteList;
    // The wait hangs on the layout's own token, so it is cancelled along with the layout whose
    // light would come next.
    co_await wait::Seconds(vignetteFullSlotDelay, false, LoopTiming::Update, layout->GetCancellationToken());
    co_await layout->PlayVignetteBackLight();
}

Task<> PictureBookVignetteListViewController::PlayVignetteCompleteEffect() {
    if (!_vignetteController || !_vignetteController->Vignette()->IsCompleted()) co_return;
    // A copy of the id, because the diorama may be given up while the presenter shows the
    // completion.
    const auto id = _vignetteController->VignetteId();
    co_await _presenter->OnVignetteComplete(id);
    if (!_uiVignetteList) co_return;  // the list was left as well
    co_await _presenter->OnAcquireVignetteCompleteBonus(id);
}

}  // namespace game::screens
