/*
 * Edits the diorama of a gacha with at most one placement in hand, _pickup. He is newly created
 * from the list or lifted from his hole, and then he is set down, returned or removed; each of
 * these ends in ClearPickup, which resets the others and the anchors. PlacementList finds models
 * by unique id and the formation finds ids by hole, and the two have to be changed together.
 * SetupFormation comes first, as it prepares the markers and the places that drags aim at.
 */
#include "screens/gacha/GachaSelectPickupDioramaModule.h"

#include <algorithm>

#include "data/view/UIPlacementIconModel.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ScopeEnd.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/animation/Animator.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/DioramaMarkerController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/gacha/DioramaFormationModule.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

static constexpr float c_putWaitTime = 0.5f;  // seconds

void GachaSelectPickupDioramaModule::Dispose() {
    // The screen calls this when it unloads and the destructor calls it again; the second call
    // does nothing.
    if (std::exchange(_isDisposed, true)) return;
    _life.Cancel();
    // Comes before the own objects are destroyed: the held model hangs under the pickup root,
    // which is one of them, and would go with it while its entry stayed in PlacementList.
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
    // Without a board nothing is set up and _markerController stays null, which is why Dispose
    // tests it.
    if (!board) co_return;
    const auto baseBoards = co_await controller->CreateBaseBoards(true);
    controller->SetupTeamEdit(baseBoards);
    _ownObjects = {baseBoards->GetSceneObject(), controller->PickupRoot()};
    _markerController = controller->GetSceneObject()->GetOrAddComponent<DioramaMarkerController>();
    co_await _markerController->Setup(Vector3::Zero);
    HandleTouches(board);
    std::vector<world::IDioramaMarkerPresenter::Model> places;
    for (const auto& anchor : board->AnchorParams()) {
        // Just as many anchors are used as the formation has holes. With three holes, orders 0, 1
        // and 2 get a drag anchor and a marker, and order 3 is passed over.
        if (anchor->Order() >= static_cast<int>(_formation->GetAll().size())) continue;
        _ownObjects.push_back(SetupDragAnchor(anchor));
        places.push_back({anchor->Order(), anchor->GetTransform()});
    }
    // Applied after the loop, when all drag anchors exist.
    ApplyAnchorCollision(_isEnableAnchorCollision);
    _markerController->ShowChangeMarkers(places, false);
}

bool GachaSelectPickupDioramaModule::IsFree(int order) const { return !_formation->IsExist(order); }

// Whoever is held

GachaSelectPickupDioramaModule::Placement GachaSelectPickupDioramaModule::GetPlacement(
    const std::string& uniqueId) const {
    // Somebody new in the hand isn't found here, since StandOn enters him when he is put down.
    // Somebody lifted from his hole stays listed.
    const auto found = _diorama->PlacementList.find(uniqueId);
    return found == _diorama->PlacementList.end() ? nullptr : found->second;
}

Task<> GachaSelectPickupDioramaModule::PickupInventory(data::UIPlacementIconModel icon, std::string modelName,
                                                       CancellationToken token) {
    if (IsBusy()) co_return;
    PickupCancel();
    const auto controller = _diorama->DioramaController();
    const auto type = icon.DioramaPlacementType();
    const auto placement =
        co_await controller->CreatePlacement(std::move(modelName), icon.Element, type, _dioramaResourceSource,
                                             controller->PickupRoot(), true, token);
    if (!placement) co_return;
    // The cancel may have come while the model was being made. Nobody else knows of it yet, so it
    // has to be destroyed here.
    if (token.IsCancellationRequested()) co_return placement->Destroy();
    placement->Setup({type, icon.UniqueId}, icon.Element, {}, true);
    placement->PlacementObject()->SetActive(true);
    Hold(placement);
}
// Moves just the model. His order, his entry in PlacementList and his hole in the formation stay,
// so CancelPickupPlacement can bring him back without restoring any data.
void GachaSelectPickupDioramaModule::PickupPlacement(const std::string& uniqueId) {
    const auto placement = GetPlacement(uniqueId);
    if (!placement) return;
    ui::PlaySystemSe("drag_chara");
    placement->SetParent(_diorama->DioramaController()->PickupRoot());
    Hold(placement);
}
void GachaSelectPickupDioramaModule::Hold(const Placement& placement) {
    _pickup = placement;
    // Puts him on the layer for models in front, so that he isn't covered by the diorama he is
    // carried over.
    SetLayerRecursively(placement->PlacementObject(), Layers::Front3D);
    placement->RestoreBoxMaterial();
    for (const auto& other : _diorama->GetPlacements()) {
        if (other != placement) other->Motion_Highlight();
    }
}

// Lets go of the pointer without destroying the model. It also works with nobody in hand, as
// PickupCancel calls it in either case.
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
        // The key is read from the placement, so this has to come before Destroy. For somebody new
        // there is no entry, and nothing is erased. The formation isn't touched, which is why
        // Leave frees the hole itself.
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
    // He may have been hidden while he was held over the list.
    _pickup->PlacementObject()->SetActive(true);
    _diorama->ChangeBaseMaterial(_pickup);
    ClearPickup();
}

void GachaSelectPickupDioramaModule::DisposePickupPlacement() {
    if (_pickup) AsyncFlow::Run(Leave(_pickup));
}
// Takes the placement by value, as PickupCancel clears _pickup. The hole is freed first, because
// the order can't be read once the model is destroyed, and listeners are told last, when the
// formation is up to date.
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
    // Refuses when nobody is held, when there is no such place, or when he would replace himself.
    // While another change is running, the answer is true, but no second one is started.
    if (!_pickup || !anchor || (replacement && order == _pickup->DioramaOrder())) return false;
    if (!IsBusy()) AsyncFlow::Run(ChangeDioramaPlacement(anchor));
    return true;
}

// Whoever stood there goes to the place that the other one has left, or away.
Task<> GachaSelectPickupDioramaModule::ChangeDioramaPlacement(Anchor target) {
    // With A lifted from hole 0 and put onto B in hole 2, a copy of B goes to hole 0 and A to hole
    // 2. If A is new from the list, there is no source: B is removed and A takes hole 2. The data
    // is complete before the first await; what follows is movement and messages.
    SetBusy(true);
    const ScopeEnd free([this] { SetBusy(false); });
    const auto pickup = _pickup;
    const auto source = _diorama->DioramaSet()->GetAnchor(pickup->DioramaOrder());
    const auto standing = GetPlacement(_formation->GetUniqueId(target->Order()));
    Placement partner;
    // Put down on his own hole, he finds himself standing there and mustn't be put away.
    if (standing && standing != pickup) {
        if (source) partner = standing->Copy(true);
        PutAway(standing);
        // Erased before the partner is entered, because the copy uses the same unique id and would
        // otherwise lose its new entry.
        _diorama->PlacementList.erase(standing->Info().TargetUniqueId);
    }
    // Has to come before both calls of StandOn: the first would have its hole emptied again, and
    // the second overwrites the order that is read here.
    _formation->Reset(pickup->DioramaOrder());
    if (partner) StandOn(partner, source);
    StandOn(pickup, target);
    ui::PlaySystemSe("put_chara");
    if (partner) AsyncFlow::Run(MoveIn(partner, source));
    // Takes at least half a second, even if the movement is over sooner. The partner's movement
    // isn't waited for. Dispose ends the wait through _life.
    co_await wait::All(wait::Seconds(c_putWaitTime, false, LoopTiming::Update, _life.Token()),
                       MoveIn(pickup, target), TellTeamPower(false));
    if (_formation->IsFull()) PlayFullSlotEffect();
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
    ClearPickup();
}

// The place where PlacementList, the formation and the placement's own order are set together, so
// that they agree.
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
        // The placement is tested because it may have been destroyed on the way.
        if (placement) _diorama->ChangeBaseMaterial(placement);
    };
    co_await placement->MoveIn(anchor->GetSceneObject(), anchor->Element(), true, arrived, nullptr,
                               _life.Token());
}

}  // namespace game::screens
