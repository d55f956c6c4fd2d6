#include "screens/gacha/GachaSelectPickupDioramaModule.h"

#include <algorithm>

#include "data/view/UIPlacementIconModel.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "framework/objects/ComponentExtension.h"
#include "framework/settings/EffectNames.h"
#include "platform/animation/Animator.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/DioramaMarkerController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/viewkit/GameUIManager.h"
#include "usecases/gacha/DioramaFormationModule.h"
#include "world/models/DioramaAnchorDragController.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

static constexpr float c_putWaitTime = 0.5f;  // seconds

void GachaSelectPickupDioramaModule::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    _life.Cancel();
    PickupCancel();
    if (_markerController) _markerController->DeleteAllMarker();
    _diorama->SetUpCallbacks();
    for (const auto& object : _ownObjects) {
        if (object) Destroy(object);
    }
}

// The places

Task<> GachaSelectPickupDioramaModule::SetupFormation() {
    const auto controller = _diorama->DioramaController();
    const auto board = _diorama->DioramaSet();
    if (!board) co_return;
    const auto baseBoards = co_await controller->CreateBaseBoards(true);
    controller->SetupTeamEdit(baseBoards);
    _ownObjects = {baseBoards->GetSceneObject(), controller->PickupRoot()};
    _markerController = controller->GetSceneObject()->GetOrAddComponent<DioramaMarkerController>();
    co_await _markerController->Setup(Vector3::Zero);
    board->OnDrag = [this](const Anchor& anchor, bool begin, PointerEvent& event) {
        Tell([&](Listener& listener) { listener.OnDragDioramaAnchor(anchor, begin, &event); });
    };
    board->OnSelected = [this](const Anchor& anchor) {
        Tell([&](Listener& listener) { listener.OnSelectedDioramaAnchor(anchor); });
    };
    std::vector<world::IDioramaMarkerPresenter::Model> places;
    for (const auto& anchor : board->AnchorParams()) {
        if (anchor->Order() >= static_cast<int>(_formation->GetAll().size())) continue;
        SetupDragAnchor(anchor);
        places.push_back({anchor->Order(), anchor->GetTransform()});
    }
    ApplyAnchorCollision(_isEnableAnchorCollision);
    _markerController->ShowChangeMarkers(places, false);
}

void GachaSelectPickupDioramaModule::SetupDragAnchor(const Anchor& anchor) {
    const auto place = anchor->GetSceneObject();
    const auto object = SceneObject::Create(place->Name() + "_DragAnchor");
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
    _ownObjects.push_back(object);
}

void GachaSelectPickupDioramaModule::EnableAnchorCollision(bool enable) {
    _isEnableAnchorCollision = enable;
    ApplyAnchorCollision(enable);
}
void GachaSelectPickupDioramaModule::ApplyAnchorCollision(bool enable) const {
    const auto board = _diorama->DioramaSet();
    if (!board || _isDisposed) return;
    for (const auto& anchor : board->AnchorParams()) {
        anchor->EnableCollision(enable);
        anchor->EnableDragCollision(!enable);
        anchor->ExpandDragCollision(false);
        if (_formation->IsExist(anchor->Order())) {
            anchor->SetCollision();
        } else {
            anchor->SetCollisionToThin();
        }
    }
}

void GachaSelectPickupDioramaModule::ChangeMarkerColor(int order, bool highlight) {
    if (_markerController) _markerController->ChangeColor(order, highlight);
}
Vector3 GachaSelectPickupDioramaModule::GetCenterPoint() const {
    const auto controller = _diorama->DioramaController();
    return controller ? controller->GetTransform()->Position() : Vector3::Zero;
}

// Whoever listens

void GachaSelectPickupDioramaModule::AddListener(Ptr<Listener> listener) {
    if (std::ranges::find(_listeners, listener) == _listeners.end())
        _listeners.push_back(std::move(listener));
}
void GachaSelectPickupDioramaModule::RemoveListener(Ptr<Listener> listener) {
    std::erase(_listeners, listener);
}

void GachaSelectPickupDioramaModule::Tell(const std::function<void(Listener&)>& call) const {
    for (const auto& listener : std::vector(_listeners)) {
        if (listener) call(*listener);
    }
}
Task<> GachaSelectPickupDioramaModule::TellTeamPower(bool isPlayPowerUp) const {
    std::vector<Task<>> answers;
    Tell([&](Listener& listener) { answers.push_back(listener.OnChangeTeamPower(isPlayPowerUp)); });
    return wait::All(std::move(answers));
}
void GachaSelectPickupDioramaModule::SetBusy(bool isBusy) {
    _isBusy = isBusy;
    const auto ui = ui::GameUIManager::GetInstance(false);
    if (ui && ui->GlobalMenuUIPresenter) ui->GlobalMenuUIPresenter->SetButtonEnableAll(!isBusy);
    Tell([isBusy](Listener& listener) { listener.OnBusyChanged(isBusy); });
}

// Whoever is held

GachaSelectPickupDioramaModule::Placement GachaSelectPickupDioramaModule::GetPlacement(
    const std::string& uniqueId) const {
    const auto found = _diorama->PlacementList.find(uniqueId);
    return found == _diorama->PlacementList.end() ? nullptr : found->second;
}

Task<> GachaSelectPickupDioramaModule::PickupInventory(data::UIPlacementIconModel icon, std::string modelName,
                                                       CancellationToken token) {
    if (_isBusy) co_return;
    PickupCancel();
    const auto controller = _diorama->DioramaController();
    const auto type = icon.DioramaPlacementType();
    const auto placement =
        co_await controller->CreatePlacement(std::move(modelName), icon.Element, type, _dioramaResourceSource,
                                             controller->PickupRoot(), true, token);
    if (!placement) co_return;
    if (token.IsCancellationRequested()) co_return placement->Destroy();
    placement->Setup({type, icon.UniqueId}, icon.Element, {}, true);
    placement->PlacementObject()->SetActive(true);
    Hold(placement);
}
void GachaSelectPickupDioramaModule::PickupPlacement(const std::string& uniqueId) {
    const auto placement = GetPlacement(uniqueId);
    if (!placement) return;
    ui::PlaySystemSe("drag_chara");
    placement->SetParent(_diorama->DioramaController()->PickupRoot());
    Hold(placement);
}
void GachaSelectPickupDioramaModule::Hold(const Placement& placement) {
    _pickup = placement;
    SetLayerRecursively(placement->PlacementObject(), Layers::Front3D);
    placement->RestoreBoxMaterial();
    for (const auto& other : _diorama->GetPlacements()) {
        if (other != placement) other->Motion_Highlight();
    }
}

// Also before his model is there, so that it appears under the finger.
void GachaSelectPickupDioramaModule::SetPickupPosition(const Vector3& position) {
    if (const auto hand = _diorama->DioramaController()->PickupRoot())
        hand->GetTransform()->SetPosition(position);
}
void GachaSelectPickupDioramaModule::PickupSetActive(bool active) {
    if (_pickup && _pickup->PlacementObject()->IsActiveSelf() != active)
        _pickup->PlacementObject()->SetActive(active);
}
int GachaSelectPickupDioramaModule::GetPickupDioramaOrder() const {
    return _pickup ? _pickup->DioramaOrder() : -1;
}

void GachaSelectPickupDioramaModule::ClearPickup() {
    _pickup = nullptr;
    ApplyAnchorCollision(_isEnableAnchorCollision);
    for (const auto& placement : _diorama->GetPlacements()) {
        placement->Motion_Idle();
        ChangeMarkerColor(placement->DioramaOrder(), false);
    }
}
void GachaSelectPickupDioramaModule::PickupCancel() {
    if (const auto held = std::exchange(_pickup, nullptr)) {
        _diorama->PlacementList.erase(held->Info().TargetUniqueId);
        held->Destroy();
    }
    ClearPickup();
}
void GachaSelectPickupDioramaModule::CancelPickupPlacement() {
    if (!_pickup) return;
    const auto anchor = _diorama->DioramaSet()->GetAnchor(_pickup->DioramaOrder());
    if (!anchor) return PickupCancel();
    SetLayerRecursively(_pickup->PlacementObject(), Layers::Default);
    _pickup->SetParent(anchor->GetSceneObject());
    _pickup->PlacementObject()->SetActive(true);
    _diorama->ChangeBaseMaterial(_pickup);
    ClearPickup();
}

void GachaSelectPickupDioramaModule::DisposePickupPlacement() {
    if (_pickup) AsyncFlow::Run(Leave(_pickup));
}
Task<> GachaSelectPickupDioramaModule::Leave(Placement placement) {
    _formation->Reset(placement->DioramaOrder());
    PickupCancel();
    ui::PlaySystemSe("remove_chara");
    co_await TellTeamPower(true);
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
}

// Letting go

bool GachaSelectPickupDioramaModule::SetPickup(int order, bool replacement) {
    const auto anchor = _diorama->DioramaSet()->GetAnchor(order);
    if (!_pickup || !anchor || (replacement && order == _pickup->DioramaOrder())) return false;
    if (!_isBusy) AsyncFlow::Run(ChangeDioramaPlacement(anchor));
    return true;
}

static Task<> PutAway(GachaSelectPickupDioramaModule::Placement placement, CancellationToken token) {
    const ScopeEnd gone([placement] {
        if (placement) placement->Destroy();
    });
    co_await placement->Motion_PutIn(std::move(token));
}

// Whoever stood there goes to the place that the other one has left, or away.
Task<> GachaSelectPickupDioramaModule::ChangeDioramaPlacement(Anchor target) {
    SetBusy(true);
    const ScopeEnd free([this] { SetBusy(false); });
    const auto pickup = _pickup;
    const auto source = _diorama->DioramaSet()->GetAnchor(pickup->DioramaOrder());
    const auto standing = GetPlacement(_formation->GetUniqueId(target->Order()));
    Placement partner;
    if (standing && standing != pickup) {
        if (source) partner = standing->Copy(true);
        standing->Motion_Idle();
        AsyncFlow::Run(PutAway(standing, _life.Token()));
        _diorama->PlacementList.erase(standing->Info().TargetUniqueId);
    }
    _formation->Reset(pickup->DioramaOrder());
    if (partner) StandOn(partner, source);
    StandOn(pickup, target);
    ui::PlaySystemSe("put_chara");
    if (partner) AsyncFlow::Run(MoveIn(partner, source));
    co_await wait::All(wait::Seconds(c_putWaitTime, false, LoopTiming::Update, _life.Token()),
                       MoveIn(pickup, target), TellTeamPower(false));
    if (_formation->IsFull()) {
        if (const auto effects = ui::EffectManager::Instance())
            effects->PlayTargetForget(EffectNames::Formation_FullSlot,
                                      ui::EffectTarget(_diorama->DioramaController()->GetSceneObject()));
    }
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
    ClearPickup();
}

void GachaSelectPickupDioramaModule::StandOn(const Placement& placement, const Anchor& anchor) {
    placement->SetDioramaElement(anchor->Element());
    placement->SetDioramaOrder(anchor->Order());
    const auto& id = placement->Info().TargetUniqueId;
    _diorama->PlacementList[id] = placement;
    _formation->Set(anchor->Order(), id);
}

Task<> GachaSelectPickupDioramaModule::MoveIn(Placement placement, Anchor anchor) {
    SetLayerRecursively(placement->PlacementObject(), Layers::Default);
    const auto arrived = [this, placement] {
        if (placement) _diorama->ChangeBaseMaterial(placement);
    };
    co_await placement->MoveIn(anchor->GetSceneObject(), anchor->Element(), true, arrived, nullptr,
                               _life.Token());
}

}  // namespace game::screens
