/*
 * Builds the board of a gacha's diorama and puts a model on each place that has somebody to show.
 * Setup has to come first, because CreateDiorama works through the controller made there. The
 * board is made and wired for taps, then the models are created side by side while the whole is
 * hidden, and each enters PlacementList when it is ready. DeleteDiorama takes away the board and
 * the list but keeps the controller for the next diorama, while Dispose gives up both.
 */
#include "screens/gacha/GachaDioramaModule.h"

#include "framework/core/ScopeEnd.h"
#include "platform/collection/Sort.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

// The destructor calls this too, so it has to bear a second call: both pointers are emptied as
// they are used.
void GachaDioramaModule::Dispose() {
    DeleteDiorama();
    if (const auto diorama = std::exchange(_dioramaController, nullptr)) diorama->Destroy();
}

void GachaDioramaModule::Setup(const Ptr<SceneObject>& root) {
    if (!_dioramaController) _dioramaController = DioramaController::Create(root->GetTransform());
}

void GachaDioramaModule::DeleteDiorama() {
    if (const auto board = std::exchange(_dioramaSet, nullptr)) Destroy(board->GetSceneObject());
    PlacementList.clear();
}

Task<> GachaDioramaModule::CreateDiorama(const data::Diorama* masterData, std::vector<Hole> holes,
                                         CancellationToken token) {
    if (!masterData) co_return;
    _isBusy = true;
    const auto diorama = _dioramaController->GetSceneObject();
    // Runs however the coroutine ends, also by an exception or a cancellation, so the module can't
    // stay busy or the diorama hidden. The object is tested because it may be gone by then.
    const ScopeEnd free([this, diorama] {
        _isBusy = false;
        if (diorama) diorama->SetActive(true);
    });
    const auto board = co_await _dioramaController->CreateDiorama(masterData, token);
    if (token.IsCancellationRequested()) {
        // No member holds this board yet, so DeleteDiorama couldn't find it and it has to be
        // destroyed here.
        Destroy(board->GetSceneObject());
        token.ThrowIfCancellationRequested();
    }
    _dioramaSet = board;
    _dioramaController->LinkChildren(board);
    SetUpCallbacks();
    // An empty place leaves the taps to whoever stands behind it.
    for (int place = 0; const auto anchor = _dioramaSet->GetAnchor(place); ++place) {
        // Places count up from 0 until there is no anchor. With three anchors and holes for 0 and
        // 2, of which 2 has an empty id, only anchor 0 takes taps.
        const auto isTaken = [&](const Hole& hole) {
            return hole.DioramaHoleId == place && !hole.DioramaPickupUniqueId.empty();
        };
        anchor->EnableCollision(std::ranges::any_of(holes, isTaken));
    }
    diorama->SetActive(false);
    std::vector<Task<>> placements;
    for (const auto& hole : holes) {
        if (!hole.DioramaPickupUniqueId.empty()) placements.push_back(CreatePlacement(hole, token));
    }
    co_await wait::All(std::move(placements));
}

Task<> GachaDioramaModule::CreatePlacement(Hole hole, CancellationToken token) {
    const auto anchor = _dioramaSet->GetAnchor(hole.DioramaHoleId);
    if (!anchor) co_return;
    const auto placement = co_await _dioramaController->CreatePlacement(
        hole.ModelName, hole.EnumElementType, hole.PlacementType, _dioramaResourceSource,
        anchor->GetSceneObject(), true, token);
    // Nobody enters the list after a cancellation, or without a model.
    if (!placement || token.IsCancellationRequested()) co_return;
    placement->Setup({hole.PlacementType, hole.DioramaPickupUniqueId}, hole.EnumElementType, {}, true);
    placement->SetupAnimation(hole.PlacementType);
    placement->SetDioramaElement(anchor->Element());
    placement->SetDioramaOrder(anchor->Order());
    ChangeBaseMaterial(placement);
    PlacementList[hole.DioramaPickupUniqueId] = placement;
}

// A box that has the element of the board looks like the board.
void GachaDioramaModule::ChangeBaseMaterial(const Placement& placement) const {
    const auto center = _dioramaSet ? _dioramaSet->CenterAnchor() : nullptr;
    if (center && center->Element() == placement->Element())
        placement->SetBoxMaterial(_dioramaController->BoxMaterial());
}

void GachaDioramaModule::SetUpCallbacks() {
    if (!_dioramaSet) return;
    _dioramaSet->OnEnter = nullptr;
    _dioramaSet->OnDrag = nullptr;
    _dioramaSet->OnSelected = [this](const world::DioramaSet::Anchor& anchor) {
        // Passes the order of the anchor, not its index. The callback is looked up at each tap, so
        // it may be set or changed after the board was built.
        if (OnSelected) OnSelected(anchor->Order());
    };
}

std::vector<GachaDioramaModule::Placement> GachaDioramaModule::GetPlacements() const {
    std::vector<Placement> placements;
    for (const auto& [id, placement] : PlacementList) {
        if (placement) placements.push_back(placement);
    }
    // The map runs by id, so the places have to be sorted: "a" with order 2 and "b" with order 0
    // come out as b, a. Equal orders stay sorted by id.
    StableSort(placements,
               [](const auto& a, const auto& b) { return a->DioramaOrder() < b->DioramaOrder(); });
    return placements;
}

}  // namespace game::screens
