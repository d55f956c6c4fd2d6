/*
 * Carries a drag from the first touch to the drop, where order 0 is the base and higher orders are
 * materials. Taking up locks the list and the buttons; the drop then asks whether the icon may
 * stand there, which can open dialogs, and changes the selection only after a yes. The model
 * passes from the pickup to the selection, which moves it in. A drop ends through DropCarried,
 * PutCarriedBack, PlaceCarried or TakeOut, and each of them calls EndDrag to unlock the screen.
 */
#include "framework/localization/Localization.h"
#include "platform/scene/SceneObject.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/training/TrainingDialogs.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingGround.h"
#include "screens/training/TrainingMaterialList.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingPreview.h"
#include "screens/training/TrainingSelectMaterialPresenter.h"
#include "screens/training/TrainingSelection.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "world/common/IDioramaMarkerPresenter.h"

// What the finger carries to the training ground, and away from it.
namespace game::screens {

// Taking up

void TrainingSelectMaterialPresenter::BeginDrag(int rank) {
    // EndDrag gives back the scrolling, the buttons and the guides. The cube is hidden separately,
    // at the start of the drop, so that it's gone before a dialog opens.
    Layout()->List()->SetScrollEnable(false);
    Layout()->SetButtonEnable(false);
    Layout()->SetCube(rank);
    Layout()->ShowCube(true);
    HideGuides();
}

void TrainingSelectMaterialPresenter::OnDragItemStart(int index) {
    const auto icon = _list->IconOf(_list->UniqueIdAt(index));
    // Leaving before BeginDrag matters: nothing has been locked yet.
    if (!icon) return;
    BeginDrag(icon->Rank);
    _pickup->SetPickUpFromIconList(icon->UniqueId);
    ShowSelectMarker();
}

void TrainingSelectMaterialPresenter::OnDragModelStart(int order) {
    const auto placement = _selection->PlacementAt(order);
    // An empty place can't be lifted, and a second model can't be taken while one is in the hand.
    if (!placement || _pickup->PickupPlacement()) return;
    const auto icon = _list->IconOf(placement->Info().TargetUniqueId);
    BeginDrag(icon ? icon->Rank : 0);
    // Must come before the markers, which count the place just left as free.
    _pickup->SetPickupFromGroundAnchor(order, placement, _viewController->GetPickupPosition());
    ShowSelectMarker();
}

void TrainingSelectMaterialPresenter::ShowSelectMarker() {
    constexpr Vector3 c_scale{1.15f, 1.15f, 1.15f};  // the rings of neighbours don't touch
    std::vector<world::IDioramaMarkerPresenter::Model> free;
    for (const auto& anchor : _viewController->Ground()->GetAll()) {
        const int order = anchor->Order();
        // With a base at 0 and materials at 1 and 2, lifting 1 marks 0, 1 and the empty places,
        // but not 2. Order 0 is marked even when taken, since a new base replaces the old one.
        const bool isFree =
            !_selection->PlacementAt(order) || order == _pickup->PickupAnchorOrderFromGroundAnchor();
        if (order == 0 || isFree) free.push_back({order, anchor->GetTransform()});
    }
    _markers->ShowChangeMarkers(free, true, c_scale);
}

// Letting go

void TrainingSelectMaterialPresenter::EndDrag() {
    _markers->DeleteAllMarker();
    Layout()->List()->SetScrollEnable(true);
    Layout()->SetButtonEnable(true);
    // By now the model must have left the hand or be back in its place, because this forgets where
    // it came from.
    _pickup->EndDrag();
    ShowGuides();
}
void TrainingSelectMaterialPresenter::DropCarried() {
    _pickup->DisposePickupPlacement();
    EndDrag();
}
void TrainingSelectMaterialPresenter::PutCarriedBack() {
    _pickup->BackPickup();
    EndDrag();
}

Task<> TrainingSelectMaterialPresenter::OnDragItemEnd(bool isCancel, CancellationToken token) {
    Layout()->ShowCube(false);
    // Kept in a local, so the place stays the same while the dialogs below are open.
    const auto to = isCancel ? nullptr : _pickup->EnterGroundAnchorWhilePickup;
    // A finger quicker than the creation drops nothing. The flag also guards the next lookup, as
    // the hand holds no model before it is set.
    const bool isReady = _pickup->IsPickupFromIconList();
    // The base place takes a drop even when the materials are full; the other places need room.
    const bool hasPlace = to && (to->Order() == 0 || !_selection->IsMaxMaterial());
    const auto icon = isReady ? _list->IconOf(_pickup->PickupPlacement()->Info().TargetUniqueId) : nullptr;
    if (!hasPlace || !icon) {
        DropCarried();
        // The notice is for a full ground alone, not for a cancelled drag or a drop beside the
        // places.
        if (to && !hasPlace) co_await SayNoPlaceIsLeft();
        co_return;
    }
    const bool isBase = to->Order() == 0;
    if (!co_await (isBase ? MayBeBase(icon) : MayBeMaterial(icon))) {
        DropCarried();
        co_return;
    }
    if (isBase) {
        // The old base goes first, so that clearing doesn't hit the new one.
        ClearBase();
        SetBase(icon);
        co_await PlaceCarried(0, token);
    } else {
        AddMaterialId(icon->UniqueId);
        // The material goes to the index that the selection names, not to the place it was dropped
        // on.
        co_await PlaceCarried(_selection->NextSetMaterialGroundAnchorIndex(), token);
    }
}

Task<> TrainingSelectMaterialPresenter::OnDragModelEnd(bool isCancel, CancellationToken token) {
    Layout()->ShowCube(false);
    // Taking the order also resets it to -1, so an end without a lifted model, or a second end,
    // stops at the next line.
    const int from = _pickup->TakeAnchorOrder();
    if (from < 0) return {};
    const auto to = isCancel ? nullptr : _pickup->EnterGroundAnchorWhilePickup;
    // Let go away from the places, or cancelled, a model leaves the ground.
    return to ? DropModel(from, to, token) : TakeOut();
}

// A material may become the base and the other way round; materials don't change their places.
Task<> TrainingSelectMaterialPresenter::DropModel(int from, Anchor to, CancellationToken token) {
    const auto icon = _list->IconOf(_pickup->PickupPlacement()->Info().TargetUniqueId);
    // From 2 to 0 makes a base, and from 0 to 3 a material if there is room. From 1 to 3, or from
    // 0 to 0, is neither: the model goes back without a question.
    const bool toBase = from > 0 && to->Order() == 0;
    const bool toMaterial = from == 0 && to->Order() > 0 && !_selection->IsMaxMaterial();
    if ((!toBase && !toMaterial) || !co_await (toBase ? MayBeBase(icon) : MayBeMaterial(icon))) {
        PutCarriedBack();
        if (from == 0 && to->Order() > 0 && !toMaterial) co_await SayNoPlaceIsLeft();
        co_return;
    }
    if (toBase) {
        // The model must not be destroyed, since it is still in the hand and is about to become
        // the base. The removal isn't waited for, so the others can close up while the new base
        // moves in.
        AsyncFlow::Run(RemoveMaterial(icon->UniqueId, false, token));
        ClearBase();
        SetBase(icon);
        co_await PlaceCarried(0, token);
    } else {
        // The base is cleared before its id joins the materials, so that one icon doesn't hold
        // both roles.
        ClearBase(false);
        AddMaterialId(icon->UniqueId);
        co_await PlaceCarried(_selection->NextSetMaterialGroundAnchorIndex(), token);
    }
}

Task<> TrainingSelectMaterialPresenter::TakeOut() {
    // The id is read while the hand still holds the model. After that the hand just lets go, and
    // TakeBack does the removing through the selection.
    const auto uniqueId = _pickup->PickupPlacement()->Info().TargetUniqueId;
    _pickup->TakePlacement();
    TakeBack(uniqueId);
    EndDrag();
    return {};
}

void TrainingSelectMaterialPresenter::TakeBack(const std::string& uniqueId) {
    if (uniqueId == _selection->CurrentSetBaseUniqueId()) {
        ClearBase();
        // Asked for after ClearBase, because the latest request wins; the list then opens where
        // the former base is.
        _list->RequestChangeListUI(uniqueId);
    } else if (IsHighRankUp() && uniqueId == _selection->CurrentSetMaterialIdList.front()) {
        RemoveAllMaterials();  // what the others may be depends on the first one
    } else {
        // Not waited for: guides and buttons are brought up to date while the rest closes up.
        AsyncFlow::Run(RemoveMaterial(uniqueId, true, Token()));
    }
    ShowGuides();
    UpdateExecuteEnable();
}

// Whether it may stand there. The player hears why not.

Task<> TrainingSelectMaterialPresenter::SayNoPlaceIsLeft() {
    return _dialogs->PlayNotice(_viewController, Localization::Get("training_places_taken"));
}

Task<bool> TrainingSelectMaterialPresenter::MayStandThere(Icon icon) {
    // This type is that of the ground, or of the carried model when the ground is empty. An
    // ornament brought to standing characters while the ornament tab is open passes, since the tab
    // alone is enough; with the character tab open it leads to the question.
    const auto placed = _placementTypeGetter->GetCurrentDioramaPlacementType();
    const bool isAlike = placed == _list->SelectTabType() || (icon && icon->DioramaPlacementType() == placed);
    if (isAlike) co_return true;
    if (!co_await _dialogs->PlayDifferentTypeWarningDialogAsync(_viewController)) co_return false;
    // A yes costs the player the whole present choice, so callers must read the selection after
    // this, not before.
    ClearSelect();
    co_return true;
}

Task<bool> TrainingSelectMaterialPresenter::MayBeBase(Icon icon) {
    // True from the dialog means stop, so the answer is turned round here and in MayBeMaterial.
    if (co_await _dialogs->PlaySetBaseWarningDialogNecessaryAsync(_viewController, *icon)) co_return false;
    co_return co_await MayStandThere(icon);
}

Task<bool> TrainingSelectMaterialPresenter::MayBeMaterial(Icon icon) {
    // The types are settled first because that may clear the selection, and the warning below is
    // given the number of materials that are left.
    if (!co_await MayStandThere(icon)) co_return false;
    co_return !co_await _dialogs->PlaySetMaterialWarningDialogIfNecessaryAsync(
        _viewController, _preview->IsReachMaxLevel(), *icon,
        static_cast<int>(_selection->CurrentSetMaterialIdList.size()));
}

// Standing there

static void PlayPutSound(const data::UIPlacementIconModel& icon) {
    ui::PlaySystemSe(icon.DioramaPlacementType() == DioramaPlacementType::Character ? "put_chara"
                                                                                    : "put_vignette");
}

void TrainingSelectMaterialPresenter::SetBase(const Icon& icon) {
    PlayPutSound(*icon);
    // Set before the balloon and ShowBase, so that they work with the new base.
    _selection->CurrentSetBase = icon;
    SetGuideBalloonMessage();
    ShowBase();
    _list->RequestResetListUI();
}

void TrainingSelectMaterialPresenter::AddMaterialId(const std::string& materialId) {
    if (const auto icon = _list->IconOf(materialId)) PlayPutSound(*icon);
    // An unknown id is added too, just without a sound. It has to be in the list before
    // ShowMaterialChange, which goes by the new count.
    _selection->CurrentSetMaterialIdList.push_back(materialId);
    ShowMaterialChange(materialId, true);
}

void TrainingSelectMaterialPresenter::ShowMaterialChange(const std::string& materialId, bool isSet) {
    ShowConsumables();
    _list->SetCheck(materialId, isSet);
    ShowStatusAfter();
    // In a high rank-up the first material decides what the others may be. Going from 0 to 1, 2 to
    // 1 or 1 to 0 refills the list; going from 1 to 2 doesn't.
    if (IsHighRankUp() && _selection->CurrentSetMaterialIdList.size() <= 1) _list->RequestChangeListUI();
}

Task<> TrainingSelectMaterialPresenter::PlaceCarried(int order, CancellationToken token) {
    // The model leaves the hand before EndDrag, and the screen is unlocked without waiting for the
    // move.
    const auto model = _pickup->TakePlacement();
    EndDrag();
    return Place(model, order, token);
}
Task<> TrainingSelectMaterialPresenter::Place(Placement model, int order, CancellationToken token) {
    // The move is started first and awaited last, so the execute button follows the new choice at
    // once instead of after the animation.
    const auto moving = _selection->UpdateMaterialAndAnimateMoveIn(model, order, token);
    UpdateExecuteEnable();
    co_await std::move(moving);
}

Task<> TrainingSelectMaterialPresenter::RemoveMaterial(std::string materialId, bool needDestroy,
                                                       CancellationToken token) {
    // An id that isn't among the materials makes no sound and no change to the page, but its
    // placement is still looked for below.
    if (std::erase(_selection->CurrentSetMaterialIdList, materialId)) {
        ui::PlaySystemSe("remove_chara");
        ShowMaterialChange(materialId, false);
    }
    // Only orders above 0 are removed here; the base at 0 is left to ClearBase.
    const int order = _selection->OrderOf(materialId);
    auto closingUp = order > 0 ? _selection->RemoveMaterialPlacement(order, needDestroy, token) : Task<>();
    UpdateExecuteEnable();
    co_await std::move(closingUp);
}

void TrainingSelectMaterialPresenter::RemoveAllMaterials() {
    // Clearing all at once gives one sound and one request, where RemoveMaterial would give a
    // sound for each.
    ResetPlacements(true);
    _list->RequestChangeListUI();
    ui::PlaySystemSe("remove_chara");
}

}  // namespace game::screens
