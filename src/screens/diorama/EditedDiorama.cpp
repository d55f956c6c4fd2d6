/*
 * Carries what happens on an editable diorama to its listeners and handles whoever is held over
 * it. Touches on the board and on the drag anchors arrive in callbacks, which pass them on through
 * Tell. Derived classes supply the diorama, the board and the rule for free places, and the
 * collision code asks them anew on each call. SetBusy publishes the busy state, but the functions
 * here do not check it, so callers must ask IsBusy themselves.
 */
#include "screens/diorama/EditedDiorama.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "framework/settings/EffectNames.h"
#include "platform/physics/Collider.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/DioramaMarkerController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "ui/effects/EffectManager.h"
#include "ui/viewkit/GameUIManager.h"
#include "world/models/DioramaAnchorDragController.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

// Whoever listens

void EditedDiorama::AddListener(Ptr<Listener> listener) {
    // Adding the same listener twice has no effect, so it is told once and a single RemoveListener
    // is enough.
    if (std::ranges::find(_listeners, listener) == _listeners.end())
        _listeners.push_back(std::move(listener));
}
void EditedDiorama::RemoveListener(Ptr<Listener> listener) { std::erase(_listeners, listener); }

void EditedDiorama::Tell(const std::function<void(Listener&)>& call) const {
    // Goes through a copy, so a listener may add or remove listeners while it is being told. One
    // removed during the round is still called in it; one added waits for the next.
    for (const auto& listener : std::vector(_listeners)) {
        if (listener) call(*listener);
    }
}
Task<> EditedDiorama::TellTeamPower(bool isPlayPowerUp) const {
    std::vector<Task<>> answers;
    // Capturing by reference is fine because Tell finishes before this function returns. The
    // answers are gathered first and then awaited together, not one after another.
    Tell([&](Listener& listener) { answers.push_back(listener.OnChangeTeamPower(isPlayPowerUp)); });
    return wait::All(std::move(answers));
}
void EditedDiorama::SetBusy(bool isBusy) {
    // Set before anybody is told, so a listener that asks IsBusy() from its callback already gets
    // the new value.
    _isBusy = isBusy;
    const auto ui = ui::GameUIManager::GetInstance(false);
    if (ui && ui->GlobalMenuUIPresenter) ui->GlobalMenuUIPresenter->SetButtonEnableAll(!isBusy);
    Tell([isBusy](Listener& listener) { listener.OnBusyChanged(isBusy); });
}

// The places

void EditedDiorama::HandleTouches(const Board& board) {
    board->OnSelected = [this](const Anchor& anchor) {
        Tell([&](Listener& listener) { listener.OnSelectedDioramaAnchor(anchor); });
    };
    board->OnDrag = [this](const Anchor& anchor, bool begin, PointerEvent& event) {
        // The event goes on as a pointer to the caller's object, so listeners must not keep it
        // beyond the call.
        Tell([&](Listener& listener) { listener.OnDragDioramaAnchor(anchor, begin, &event); });
    };
}

Ptr<SceneObject> EditedDiorama::SetupDragAnchor(const Anchor& anchor) {
    const auto place = anchor->GetSceneObject();
    const auto object = SceneObject::Create(place->Name() + "_DragAnchor");
    // A sibling of the place rather than its child, so hiding or moving the place afterwards does
    // not carry the drag anchor along. That is also why the position is copied over on the next
    // line.
    object->SetParent(place->Parent(), false);
    object->GetTransform()->SetPosition(place->GetTransform()->Position());
    const auto drag = object->AddComponent<world::DioramaAnchorDragController>();
    drag->Collider = object->AddComponent<BoxCollider>();
    drag->SetBounds(anchor->Type(), false);
    drag->OnEnter = [this, anchor] {
        Tell([&](Listener& listener) { listener.OnDioramaEnterAnchor(anchor); });
    };
    drag->OnExit = [this, anchor] {
        Tell([&](Listener& listener) { listener.OnDioramaExitAnchor(anchor); });
    };
    anchor->RegisterDragAnchor(drag);
    return object;
}

void EditedDiorama::EnableAnchorCollision(bool enable) {
    // Remembers the wish apart from applying it. ApplyAnchorCollision is const and leaves this
    // flag alone, so derived classes can apply another state for a while and return to this one.
    _isEnableAnchorCollision = enable;
    ApplyAnchorCollision(enable);
}
void EditedDiorama::ApplyAnchorCollision(bool enable) const {
    const auto board = _isDisposed ? nullptr : ShownBoard();
    if (!board) return;
    for (const auto& anchor : board->AnchorParams()) {
        // Taps and drags exclude each other: with enable true the drag collision is off, with
        // false the tap collision is. A free place takes taps only if _canTapFreePlaces holds too,
        // an occupied one whenever enable is true.
        anchor->EnableCollision(enable && (_canTapFreePlaces || !IsFree(anchor->Order())));
        anchor->EnableDragCollision(!enable && TakesDrags(anchor));
        anchor->ExpandDragCollision(false);
        if (IsFree(anchor->Order())) {
            anchor->SetCollisionToThin();
        } else {
            anchor->SetCollision();
        }
    }
}

void EditedDiorama::ChangeMarkerColor(int order, bool highlight) {
    if (_markerController) _markerController->ChangeColor(order, highlight);
}
Vector3 EditedDiorama::GetCenterPoint() const {
    const auto diorama = Diorama();
    return diorama ? diorama->GetTransform()->Position() : Vector3::Zero;
}

// Whoever is held

// Also before his model is there, so that it appears under the finger.
void EditedDiorama::SetPickupPosition(const Vector3& position) {
    // Needs a diorama that is already shown, since Diorama() is used here without a test.
    if (const auto hand = Diorama()->PickupRoot()) hand->GetTransform()->SetPosition(position);
}
void EditedDiorama::PickupSetActive(bool active) {
    if (_pickup && _pickup->PlacementObject()->IsActiveSelf() != active)
        _pickup->PlacementObject()->SetActive(active);
}
// -1 also when nobody is held, so this value alone does not tell an empty hand from a new model.
int EditedDiorama::GetPickupDioramaOrder() const { return _pickup ? _pickup->DioramaOrder() : -1; }

static Task<> LeaveBoard(EditedDiorama::Placement placement, CancellationToken token) {
    // Destroys the placement when the coroutine ends, also if the motion is left by an exception.
    // Both the coroutine and the guard hold their own copy, so the caller may clear _pickup
    // meanwhile.
    const ScopeEnd gone([placement] {
        if (placement) placement->Destroy();
    });
    co_await placement->Motion_PutIn(std::move(token));
}
void EditedDiorama::PutAway(const Placement& placement) const {
    // Idle comes first because selection colours end with it; otherwise he could leave the board
    // still tinted.
    placement->Motion_Idle();
    AsyncFlow::Run(LeaveBoard(placement, _life.Token()));
}

void EditedDiorama::PlayFullSlotEffect() const {
    if (const auto effects = ui::EffectManager::Instance())
        effects->PlayTargetForget(EffectNames::Formation_FullSlot,
                                  ui::EffectTarget(Diorama()->GetSceneObject()));
}

}  // namespace game::screens
