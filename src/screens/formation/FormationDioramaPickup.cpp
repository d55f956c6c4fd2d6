#include "data/user/OwnedCopies.h"
#include "framework/core/ScopeEnd.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/scene/Layers.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "screens/diorama/DioramaController.h"
#include "screens/diorama/DioramaMarkerController.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/FormationDioramaModule.h"
#include "ui/audio/SystemSePlayer.h"
#include "world/models/DioramaSet.h"

// Who is held over the diorama, and what becomes of him.
namespace game::screens {

using Markers = std::vector<world::IDioramaMarkerPresenter::Model>;

// New ones

Task<FormationDioramaModule::Placement> FormationDioramaModule::PickupChara(data::UserCharacter character,
                                                                            CancellationToken token) {
    return PickupNew({DioramaPlacementType::Character, character.Id}, std::move(token));
}
Task<FormationDioramaModule::Placement> FormationDioramaModule::PickupOrnament(data::UserOrnament ornament,
                                                                               CancellationToken token) {
    return PickupNew({DioramaPlacementType::Ornament, ornament.Id}, std::move(token));
}

Task<FormationDioramaModule::Placement> FormationDioramaModule::PickupNew(data::UserFormation::Placement info,
                                                                          CancellationToken token) {
    if (IsBusy() || Formation()->Contains(info.TargetUniqueId)) co_return _pickup;
    PickupCancel();
    const auto hand = _dioramaController->PickupRoot();
    hand->GetTransform()->SetPosition(Vector3::Zero);
    const auto placement = co_await CreateModel(info, hand, token);
    if (!placement) co_return nullptr;
    _pickup = placement;
    SetLayerRecursively(placement->PlacementObject(), Layers::Front3D);
    placement->PlacementObject()->SetActive(true);
    placement->RestoreBoxMaterial();
    MotionHighlight(info.Type);
    ShowMarkers(info.Type);
    co_return placement;
}

// Those from the diorama

FormationDioramaModule::Placement FormationDioramaModule::PickupPlacement(const std::string& uniqueId) {
    const auto placement = GetPlacement(uniqueId);
    if (!placement) return nullptr;
    ui::PlaySystemSe("drag_chara");
    const auto hand = _dioramaController->PickupRoot();
    hand->GetTransform()->SetPosition(Vector3::Zero);
    _pickup = placement;
    placement->SetParent(hand);
    SetLayerRecursively(placement->PlacementObject(), Layers::Front3D);
    placement->RestoreBoxMaterial();
    MotionHighlight(placement->Info().Type);

    const auto source = _dioramaSet->GetAnchor(placement->DioramaOrder());
    if (!source) return placement;
    _markerController->ShowSelectMarker(source->Order(), source->GetTransform(), source->IsCenter());
    Markers targets;
    for (const auto& anchor : _dioramaSet->AnchorParams()) {
        if (anchor == source || anchor->Type() != source->Type()) continue;
        // A leader has to leave his place to somebody.
        if (source->IsCenter() && Formation()->Get(anchor->Order()).IsEmpty()) continue;
        targets.push_back({anchor->Order(), anchor->GetTransform()});
    }
    const bool canBecomeLeader = source->Type() == DioramaPlacementType::Character && !source->IsCenter();
    _markerController->ShowChangeMarkers(targets, canBecomeLeader);
    return placement;
}

void FormationDioramaModule::PickupCancel() {
    if (const auto held = std::exchange(_pickup, nullptr)) held->Destroy();
    ClearPickup();
}

void FormationDioramaModule::ClearPickup() {
    if (const auto held = std::exchange(_pickup, nullptr)) held->Motion_Idle();
    _placementPickup = nullptr;
    DeleteAllMarkers();
    ApplyAnchorCollision(_isEnableAnchorCollision);
    MotionIdle();
}

void FormationDioramaModule::CancelPickupPlacement() {
    if (!_pickup) return;
    SetLayerRecursively(_pickup->PlacementObject(), Layers::Default);
    if (const auto anchor = _dioramaSet->GetAnchor(_pickup->DioramaOrder()))
        _pickup->SetParent(anchor->GetSceneObject());
    _pickup->PlacementObject()->SetActive(true);
    if (!_pickup->IsLeader()) ChangeBaseMaterial(_pickup);
    _pickup = nullptr;
    ClearPickup();
}

void FormationDioramaModule::DisposePickupPlacement() {
    if (!_pickup) return;
    if (!_pickup->IsLeader()) return AsyncFlow::Run(LeaveTeam());
    SetBusy(true);
    Tell([](Listener& listener) { listener.OnNotifyNoChangeDioramaForLeader(); });
}
Task<> FormationDioramaModule::LeaveTeam() {
    Formation()->Clear(_pickup->DioramaOrder());
    Unlist(_pickup);
    PickupCancel();
    UpdateBuffEffects();
    ui::PlaySystemSe("remove_chara");
    co_await TellTeamPower(true);
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
}

// Letting go

bool FormationDioramaModule::SetPickup(int order, bool replacement) {
    const auto anchor = _dioramaSet ? _dioramaSet->GetAnchor(order) : nullptr;
    if (!_pickup || !anchor) return false;
    if (replacement) {
        if (order == _pickup->DioramaOrder()) return false;
        _placementPickup = GetPlacement(Formation()->Get(order).TargetUniqueId);
        if (_pickup->IsLeader() && !_placementPickup) return false;
    }
    PutInPlacement(anchor);
    return true;
}

void FormationDioramaModule::PutInPlacement(const Anchor& anchor) {
    if (IsBusy()) return;
    SetBusy(true);
    MotionIdle();
    // The player has to agree first; until he answers, nothing else can be changed.
    if (anchor->IsCenter() || (_placementPickup && _pickup->IsLeader()))
        return Tell([](Listener& listener) { listener.OnNotifyNoChangeDioramaForLeader(); });
    if (_placementPickup) DeleteAllMarkers();
    AsyncFlow::Run(ChangeDioramaPlacement(anchor));
}

Task<> FormationDioramaModule::ChangeDioramaPlacement(Anchor anchor) {
    constexpr float c_dioramaPutWaitTime = 0.5f;
    const ScopeEnd free([this] { SetBusy(false); });
    const auto formation = Formation();
    const auto pickup = _pickup;
    const auto info = pickup->Info();
    const auto standing = formation->Get(anchor->Order());
    if (!standing.IsEmpty() && standing != info) {
        if (const auto displaced = GetPlacement(standing.TargetUniqueId)) {
            if (_placementPickup) _placementPickup = displaced->Copy();
            PutAway(displaced);
            Unlist(displaced);
        }
        formation->Clear(anchor->Order());
    }
    const auto source = _dioramaSet->GetAnchor(pickup->DioramaOrder());
    const auto partner = source ? _placementPickup : nullptr;
    if (partner) {
        StandOn(partner, source);
        List(partner);
        formation->Set(source->Order(), partner->Info().Type, partner->Info().TargetUniqueId);
    } else {
        formation->Clear(pickup->DioramaOrder());
    }
    StandOn(pickup, anchor);
    List(pickup);
    formation->Set(anchor->Order(), info.Type, info.TargetUniqueId);
    ui::PlaySystemSe(info.Type == DioramaPlacementType::Character ? "put_chara" : "put_vignette");

    const CompletionSource<> isShown;
    AsyncFlow::Run(Arrive(pickup, anchor, isShown));
    if (partner) AsyncFlow::Run(MoveInPlacement(partner, source, true));
    co_await wait::All(wait::Seconds(c_dioramaPutWaitTime, false, LoopTiming::Update, _life.Token()),
                       wait::WithToken(isShown.Task(), _life.Token()));

    if (pickup) pickup->Motion_Idle();
    if (partner) partner->Motion_Idle();
    Tell([](Listener& listener) { listener.OnChangedFormation(); });
    ClearPickup();
}

// Tells when the team's new status is seen, also when he doesn't arrive.
Task<> FormationDioramaModule::Arrive(Placement placement, Anchor anchor, CompletionSource<> isShown) {
    const ScopeEnd end([isShown] { isShown.TrySetResult(); });
    const auto arrived = [this] {
        if (Formation()->IsFull()) PlayFullSlotEffect();
    };
    co_await MoveInPlacement(placement, anchor, true, arrived,
                             [this, isShown] { return ShowStatus(isShown); });
}
Task<> FormationDioramaModule::ShowStatus(CompletionSource<> isShown) {
    co_await UpdateFormationStatus();
    isShown.TrySetResult();
}

Task<> FormationDioramaModule::MoveInPlacement(Placement placement, Anchor anchor, bool isShort,
                                               Action endFrameIn, std::function<Task<>()> endPutEffect) {
    if (!placement || !anchor) co_return;
    const auto arrived = [this, placement, endFrameIn = std::move(endFrameIn)] {
        if (placement) ChangeBaseMaterial(placement);
        if (endFrameIn) endFrameIn();
    };
    co_await placement->MoveIn(anchor->GetSceneObject(), anchor->Element(), isShort, arrived,
                               std::move(endPutEffect), _life.Token());
}

// The places

void FormationDioramaModule::SetPlacementType(DioramaPlacementType type) {
    _placementType = type;
    ApplyAnchorCollision(true);
}

// A box that has the element of the board looks like the board.
void FormationDioramaModule::ChangeBaseMaterial(const Placement& placement) const {
    const auto center = GetDioramaCenterAnchor();
    if (center && center->Element() == placement->Element())
        placement->SetBoxMaterial(_dioramaController->BoxMaterial());
}

void FormationDioramaModule::ShowMarkers(DioramaPlacementType type) {
    if (!_dioramaSet || !_markerController) return;
    Markers targets;
    for (const auto& anchor : _dioramaSet->AnchorParams()) {
        if (anchor->Type() == type) targets.push_back({anchor->Order(), anchor->GetTransform()});
    }
    _markerController->ShowChangeMarkers(targets, type == DioramaPlacementType::Character);
}
void FormationDioramaModule::DeleteAllMarkers() {
    if (_markerController) _markerController->DeleteAllMarker();
}

void FormationDioramaModule::MotionIdle() const {
    for (const auto& placement : GetPlacements()) placement->Motion_Idle();
}
void FormationDioramaModule::MotionHighlight(DioramaPlacementType type) const {
    for (const auto& placement : GetPlacements()) {
        if (placement->Info().Type == type && placement != _pickup) placement->Motion_Highlight();
    }
}

}  // namespace game::screens
