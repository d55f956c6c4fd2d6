/*
 * Builds a vignette's diorama, a board with models at the holes whose anchors it finds, and tears
 * it down again. Setup makes the controller that all building goes through, so it comes first. A
 * build loads the board, hides the diorama, fills the holes side by side and shows it at the end.
 * Models, shadows and popups are kept in maps under the same number, the place parsed from the
 * hole's name, and this is how later calls find them. DeleteDiorama cancels a running build
 * through the shared token source and empties these maps.
 */
#include "screens/book/PictureBookDioramaModule.h"

#include <charconv>

#include "data/master/CharacterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "framework/core/ScopeEnd.h"
#include "framework/settings/EffectNames.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/widgets/PictureBookPopupController.h"
#include "ui/widgets/TimelineHelper.h"
#include "usecases/book/PictureBookVignettes.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

using usecases::PictureBookVignetteHole;

// A hole's name is the number of its place; others have none.
static std::optional<int> IndexOf(const std::string& dioramaHoleId) {
    // The parse must use up the whole name: "12" gives 12, while "12a", an empty name or a number
    // too big for an int gives none.
    int index = 0;
    const auto* end = dioramaHoleId.data() + dioramaHoleId.size();
    const auto [stopped, error] = std::from_chars(dioramaHoleId.data(), end, index);
    return error == std::errc() && stopped == end ? std::optional(index) : std::nullopt;
}

void PictureBookDioramaModule::Setup() {
    if (_dioramaController) return;
    const auto place = SceneObject::Create("PictureBookDiorama");
    _dioramaController = DioramaController::Create(place->GetTransform());
}
void PictureBookDioramaModule::Dispose() {
    // Cleared before the teardown, so that a selection during it no longer reaches the owner.
    OnSelectedDioramaAnchor = nullptr;
    DeleteDiorama();
}

void PictureBookDioramaModule::DeleteDiorama() {
    // Cancelled before the maps are emptied: a build that is still waiting then finds its token
    // cancelled and adds nothing more to them.
    _building.Cancel();
    if (const auto board = std::exchange(_dioramaSet, nullptr)) Destroy(board->GetSceneObject());
    for (auto* models : {&_placementList, &_shadowModelList}) {
        for (const auto& [index, model] : std::exchange(*models, {})) {
            if (model) model->Destroy();
        }
    }
    for (const auto& [index, popup] : std::exchange(_popupController, {})) {
        if (popup) popup->Destroy();
    }
}

// ---- building

Task<Ptr<SceneObject>> PictureBookDioramaModule::CreatePictureBookDiorama(Vignette vignette) {
    if (!vignette || !vignette->DioramaMasterData) co_return nullptr;
    _isBusy = true;
    // The new token source belongs to this build alone. An earlier board is not removed here,
    // since assigning _dioramaSet merely replaces it, so DeleteDiorama has to come before the next
    // build.
    _building = CancellationTokenSource();
    const auto token = _building.Token();
    const auto diorama = _dioramaController->GetSceneObject();
    // Runs on each way out, exceptions and cancellation included, so the busy mark goes and the
    // diorama is visible again.
    const ScopeEnd free([this, diorama] {
        _isBusy = false;
        if (diorama) diorama->SetActive(true);
    });
    const auto board = co_await _dioramaController->CreateDiorama(vignette->DioramaMasterData, token);
    // DeleteDiorama cannot reach this board, which is not yet in _dioramaSet, so a build cancelled
    // during the load destroys it itself.
    if (token.IsCancellationRequested()) {
        Destroy(board->GetSceneObject());
        token.ThrowIfCancellationRequested();
    }
    _dioramaSet = board;
    _dioramaSet->OnSelected = [this](const world::DioramaSet::Anchor& anchor) {
        if (OnSelectedDioramaAnchor) OnSelectedDioramaAnchor(anchor->Order());
    };
    _dioramaController->LinkChildren(board);
    diorama->SetActive(false);
    std::vector<Task<>> placements;
    for (const auto& hole : vignette->DioramaHoles)
        placements.push_back(CreatePictureBookPlacement(hole, token));
    co_await wait::All(std::move(placements));
    co_return diorama;
}

Task<> PictureBookDioramaModule::CreatePictureBookPlacement(PictureBookVignetteHole hole,
                                                            CancellationToken token) {
    const auto index = IndexOf(hole.DioramaHoleId);
    // A hole whose name is no number, or whose anchor is missing, stays empty and does not stop
    // the others.
    const auto anchor = index ? _dioramaSet->GetAnchor(*index) : nullptr;
    if (!anchor) co_return;
    std::string modelName;
    auto element = EnumElementType::Unknown;
    if (hole.PlacementType == DioramaPlacementType::Character) {
        const auto& character = *_mstCharacters->Get(hole.TargetId);
        modelName = hole.ColorFlag ? character.ColorModelName : character.ModelName;
        element = character.Element();
    } else {
        const auto& ornament = *_mstOrnaments->Get(hole.TargetId);
        modelName = hole.ColorFlag ? ornament.ColorModelName : ornament.ModelName;
    }
    const auto place = anchor->GetTransform();
    // Turns the anchor about the vertical axis alone: a Direction of 90 sets y to 90 and leaves x
    // and z as they were.
    Vector3 angles = place->Rotation().EulerAngles();
    angles.y = static_cast<float>(hole.Direction);
    place->SetRotation(Quaternion::Euler(angles));

    const auto member = co_await CreatePlacement(hole.PlacementType, modelName, element, *index, token);
    if (!member) co_return;
    _placementList[*index] = member;
    // Those who still have to be entered get a second model of the same name as the shadow, and a
    // popup that binds the two.
    if (!hole.IsRegistrationRequired()) co_return;
    const auto shadow = co_await CreatePlacement(hole.PlacementType, modelName, element, *index, token);
    if (!shadow) co_return;
    _shadowModelList[*index] = shadow;
    const auto popup = co_await ui::PictureBookPopupController::Create(anchor->GetSceneObject(), token);
    if (!popup || token.IsCancellationRequested()) co_return;
    popup->Bind(member->PlacementObject(), shadow->PlacementObject());
    _popupController[*index] = popup;
}

Task<PictureBookDioramaModule::Placement> PictureBookDioramaModule::CreatePlacement(DioramaPlacementType type,
                                                                                    std::string modelName,
                                                                                    EnumElementType element,
                                                                                    int index,
                                                                                    CancellationToken token) {
    const auto anchor = _dioramaSet->GetAnchor(index);
    const auto placement = co_await _dioramaController->CreatePlacement(
        std::move(modelName), element, type, _dioramaResourceSource, anchor->GetSceneObject(), false, token);
    // Null covers both a failed load and a cancellation, so callers need one test before they
    // store the result.
    if (!placement || token.IsCancellationRequested()) co_return nullptr;
    placement->Setup(type, element);
    placement->SetupAnimation(type);
    const auto center = _dioramaSet->CenterAnchor();
    if (center && center->Element() == element) placement->SetBoxMaterial(_dioramaController->BoxMaterial());
    placement->SetDioramaElement(anchor->Element());
    placement->SetDioramaOrder(anchor->Order());
    co_return placement;
}

// ---- what is there

std::vector<PictureBookDioramaModule::Placement> PictureBookDioramaModule::GetPlacements() const {
    std::vector<Placement> placements;
    for (const auto& [index, placement] : _placementList) {
        if (placement) placements.push_back(placement);
    }
    return placements;
}
PictureBookDioramaModule::Placement PictureBookDioramaModule::GetPlacement(
    const std::string& dioramaHoleId) const {
    const auto index = IndexOf(dioramaHoleId);
    const auto found = index ? _placementList.find(*index) : _placementList.end();
    return found == _placementList.end() ? nullptr : found->second;
}

void PictureBookDioramaModule::SetShadowModel() {
    for (const auto& [index, shadow] : _shadowModelList) {
        if (shadow) shadow->ChangeUndiscoveredColor();
    }
}

Task<> PictureBookDioramaModule::PlayPopup(int index, std::function<void()> onFrameIn,
                                           CancellationToken token) {
    const auto found = _popupController.find(index);
    const auto popup = found == _popupController.end() ? nullptr : found->second;
    if (!popup) co_return;
    // Set before the timeline starts, so that it is in place when the popup calls it, and dropped
    // afterwards with all it captured.
    popup->OnFrameInAction = std::move(onFrameIn);
    popup->Setup();
    co_await ui::TimelineHelper::PlayTimeline(popup->TimeLine(), token);
    // The popup may have been destroyed by DeleteDiorama during the timeline, so it is tested
    // again.
    if (!popup) co_return;
    popup->OnFrameInAction = nullptr;
    popup->OnFinished();
}

Task<> PictureBookDioramaModule::PlayColorEffect(Vignette vignette) {
    const auto effects = ui::EffectManager::Instance();
    if (!vignette || !effects) co_return;
    for (const auto& hole : vignette->CharacterHoles()) {
        const auto index = hole.ColorFlag ? IndexOf(hole.DioramaHoleId) : std::nullopt;
        // Looked up anew for each hole, because the diorama can be deleted while an earlier effect
        // plays. The effects run one after another, each awaited before the next hole.
        const auto anchor = index && _dioramaSet ? _dioramaSet->GetAnchor(*index) : nullptr;
        if (anchor)
            co_await effects->PlayTarget(EffectNames::DailyQuestShiny,
                                         ui::EffectTarget(anchor->GetSceneObject()));
    }
}

}  // namespace game::screens
