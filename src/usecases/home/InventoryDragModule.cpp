/*
 * Joins the drag processor, which knows what the finger does, with the diorama, which holds the
 * models, and reports to the screen through optional events. A drag begins in a processor callback
 * that switches ordinary touches off; Update then moves the pickup each frame, while the diorama's
 * enter and exit calls keep track of the anchor under the finger. When the processor reports the
 * end, that anchor and the layer last seen decide whether the model is placed, put back or
 * disposed of. Dispose must run before the object goes, because both partners hold its address.
 */
#include "usecases/home/InventoryDragModule.h"

#include "framework/core/ServiceLocator.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"

namespace game::usecases {
namespace {

template <class Action, class... Args>
void TellScreen(const Action& action, Args&&... args) {
    // Lets every event be left unset.
    if (action) action(std::forward<Args>(args)...);
}

}  // namespace

InventoryDragModule::InventoryDragModule(Ptr<IDioramaFormationController> dioramaFormationController,
                                         Ptr<OutGameDragProcessor> dragProcessor, Ptr<Camera> baseCamera,
                                         Ptr<Camera> frontCamera)
    : _diorama(std::move(dioramaFormationController)),
      _dragProcessor(std::move(dragProcessor)),
      _baseCamera(std::move(baseCamera)),
      _frontCamera(std::move(frontCamera)) {
    // These callbacks capture the bare this pointer, and Dispose takes them out again.
    _dragProcessor->OnDragModelEnd = [this](bool isCancel) { EndModelDrag(isCancel); };
    _dragProcessor->OnDragItemEnd = [this](bool isCancel) { EndItemDrag(isCancel); };
    _dragProcessor->OnDragModelStart = [this](int index) {
        TellScreen(_events.OnDragModelStart, index);
        BeginDrag();
    };
    _dragProcessor->OnDragItemStart = [this](int index) {
        TellScreen(_events.OnDragItemStart, index);
        BeginDrag();
        _diorama->SetPickupPosition({0, 0, 100000});  // out of sight until it follows the finger
        _isCreatedPickup = true;
    };
    _diorama->AddListener(this);
}

void InventoryDragModule::Dispose() {
    if (_diorama) _diorama->RemoveListener(this);
    if (!_dragProcessor) return;
    _dragProcessor->OnDragModelEnd = _dragProcessor->OnDragItemEnd = nullptr;
    _dragProcessor->OnDragModelStart = _dragProcessor->OnDragItemStart = nullptr;
}

void InventoryDragModule::BeginDrag() {
    // Input stays off until a model drag ends or the formation has changed.
    _enableInput = _isTouchDown = false;  // this finger turns nothing, not even when it lets go
    _anchorOrder = _draggingLayer = c_none;
}

void InventoryDragModule::Update() {
    if (!_diorama->IsBusy()) {
        // This call can itself start the item drag and so set the pickup flag, which is why the
        // mode is asked only afterwards and the pickup moves in the same frame.
        const bool isItemHeld = _dragProcessor->UpdateDragItem();
        if (isItemHeld && _dragProcessor->IsDragItemMode() && _isCreatedPickup) MovePickup();
        if (_dragProcessor->IsDragModelMode()) MovePickup();
    }
    if (_isCreatedPickup || _dragProcessor->IsDragModelMode()) {
        // Over nothing the layer is empty, which compares unequal to UI, so the screen is told
        // false.
        TellScreen(_events.OnShowCube, _dragProcessor->LayerUnderFinger() == Layers::UI);
    }
    if (const auto& finger = _dragProcessor->DragData())
        TellScreen(_events.OnUpdateCubeScreenPosition, Vector3{finger->position.x, finger->position.y, 0});
    UpdateInput();
}

void InventoryDragModule::UpdateInput() {
    const auto input = ServiceLocator<IGameInputService>::Instance();
    if (!input) return;
    input->UpdateInput();
    if (!_enableInput) return;
    if (input->IsTouchDown()) _isTouchDown = true;
    // A release counts only after a press that was seen while input was on. A finger that was
    // already down when input came back therefore does nothing until it goes down anew. Clearing
    // the flag here also keeps the press below from being told in the same frame.
    if (input->IsTouchUp() && std::exchange(_isTouchDown, false)) TellScreen(_events.OnRelease, *input);
    if (input->IsTouch() && _isTouchDown) TellScreen(_events.OnPress, *input);
}

void InventoryDragModule::MovePickup() {
    const auto& finger = _dragProcessor->DragData();
    if (!finger) return;
    const auto view = _baseCamera->GetTransform();
    // The front camera takes the pose of the base camera first, so that the screen point is
    // converted from the current view.
    _frontCamera->GetTransform()->SetPositionAndRotation(view->Position(), view->Rotation());
    _diorama->SetPickupPosition(
        _frontCamera->ScreenToWorldPoint({finger->position.x, finger->position.y, 50}));

    if (const auto layer = _dragProcessor->LayerUnderFinger()) {
        _draggingLayer = *layer;
        TellScreen(_events.OnEnablePickup, _draggingLayer == Layers::UI);
        return;
    }
    // Over nothing the marked anchor is given up, so letting go here doesn't place anything on it.
    if (_anchorOrder >= 0) _diorama->ChangeMarkerColor(_anchorOrder, false);
    _anchorOrder = _draggingLayer = c_none;
    TellScreen(_events.OnDisablePickup);
}

// Not a mere query: with two fingers down, CancelByMultiTap ends the running drag and calls back
// into EndModelDrag or EndItemDrag before this returns true.
bool InventoryDragModule::IgnoresAnchors() {
    return _diorama->IsBusy() || _dragProcessor->CancelByMultiTap() ||
           (!_isCreatedPickup && !_dragProcessor->IsDragModelMode());
}

void InventoryDragModule::OnDioramaEnterAnchor(Ptr<IDioramaAnchorPresenter> anchor) {
    if (IgnoresAnchors() || anchor->Order() == _anchorOrder) return;
    // Only one marker is lit. Going from anchor 2 to anchor 3 turns 2 off before 3 is lit, even if
    // the exit from 2 has not been reported.
    if (_anchorOrder >= 0) _diorama->ChangeMarkerColor(_anchorOrder, false);
    _anchorOrder = anchor->Order();
    _diorama->ChangeMarkerColor(_anchorOrder, true);
    anchor->ExpandDragCollision(true);
}

void InventoryDragModule::OnDioramaExitAnchor(Ptr<IDioramaAnchorPresenter> anchor) {
    // An exit from an anchor that is no longer the current one must not clear the newer one.
    if (IgnoresAnchors() || anchor->Order() != _anchorOrder) return;
    _diorama->ChangeMarkerColor(_anchorOrder, false);
    _anchorOrder = c_none;
    anchor->ExpandDragCollision(false);
}

void InventoryDragModule::EndModelDrag(bool isCancel) {
    TellScreen(_events.OnPreDragModelEnd);
    if (isCancel || _draggingLayer == Layers::UI) _anchorOrder = c_none;
    // When the diorama accepts the model, the drag ends here with both flags below untouched;
    // OnChangedFormation sets them as well.
    if (_anchorOrder >= 0 && _diorama->SetPickup(_anchorOrder, true)) return;

    // The finger has gone already; what it was over last counts.
    const int layer = _draggingLayer == c_none ? Layers::Default : _draggingLayer;
    // Dropped on its own place, or over the default layer or nothing, the model only ends its
    // drag. Dropped over another layer such as UI, its placement is disposed of.
    if (_anchorOrder == _diorama->GetPickupDioramaOrder() || layer == Layers::Default) {
        TellScreen(_events.OnDragEnd);
    } else {
        _diorama->DisposePickupPlacement();
    }
    _isCreatedPickup = false;
    _enableInput = true;
}

// Taps count again when a team has changed or a model was dragged.
void InventoryDragModule::EndItemDrag(bool isCancel) {
    TellScreen(_events.OnPreDragItemEnd);
    // Can still be asked here, because the processor reports the end of an item drag before it
    // lets go of the finger's data.
    const auto layer = _dragProcessor->LayerUnderFinger();
    if (isCancel || !layer || layer == Layers::UI) _anchorOrder = c_none;
    if (_anchorOrder >= 0) {
        _diorama->SetPickup(_anchorOrder, false);
    } else {
        TellScreen(_events.OnDisposePlacement);
    }
    _isCreatedPickup = false;
}

void InventoryDragModule::OnBusyChanged(bool isBusy) { TellScreen(_events.OnBusyChanged, isBusy); }
Task<> InventoryDragModule::OnChangeTeamPower(bool isPlayPowerUp) {
    // Unlike the other events this one returns a task, so a missing handler is answered with a
    // default one.
    return _events.OnChangeTeamPower ? _events.OnChangeTeamPower(isPlayPowerUp) : Task<>();
}
void InventoryDragModule::OnChangedFormation() {
    TellScreen(_events.OnChangedFormation);
    _isCreatedPickup = false;
    _enableInput = true;
}
void InventoryDragModule::OnSelectedDioramaAnchor(Ptr<IDioramaAnchorPresenter> anchor) {
    TellScreen(_events.OnSelectedDioramaAnchor, std::move(anchor));
}
void InventoryDragModule::OnDragDioramaAnchor(Ptr<IDioramaAnchorPresenter> anchor, bool on,
                                              Ptr<PointerEvent> event) {
    TellScreen(_events.OnDragDioramaAnchor, std::move(anchor), on, std::move(event));
}
void InventoryDragModule::OnNotifyNoChangeDioramaForLeader() {
    TellScreen(_events.OnNotifyNoChangeDioramaForLeader);
}

}  // namespace game::usecases
