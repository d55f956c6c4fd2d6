#include "data/user/OwnedCopies.h"
#include "framework/localization/Localization.h"
#include "platform/scene/Layers.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/DiffStatus.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/FormationInventory.h"
#include "screens/formation/FormationPresenter.h"
#include "screens/formation/FormationViewController.h"
#include "screens/formation/OrnamentGain.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/models/DioramaSet.h"

// Those whom the player touches and drags.
namespace game::screens {

static constexpr const char* c_oneOfAKind = "formation_one_of_a_kind";

// Taps

void FormationPresenter::OnItemTap(int index) {
    const auto icon = IconAt(index);
    if (!icon || icon->DioramaPlacementType() != _selectTabType || _viewController->IsDragging()) return;
    ShowSimpleDetail(UIDiffStatusModelCreator::ConvertStatusModel(*icon), icon->DioramaPlacementType(),
                     icon->UniqueId);
}
void FormationPresenter::OnCharacterTap(DioramaPlacementType, const std::string& uniqueId) {
    OnItemTap(IndexOf(uniqueId));
}
void FormationPresenter::OnSelectedDioramaAnchor(Anchor anchor) {
    if (!anchor) return;
    OnSelectedPlacementTab(static_cast<int>(anchor->Type()));
    const auto info = _formationGetter->GetFormationPlacement(anchor->Order());
    const auto placement = _dioramaManager->GetPlacement(info.TargetUniqueId);
    if (_dioramaManager->IsBusy() || info.IsEmpty() || !placement) return;
    ui::PlaySystemSe("select_chara");
    ShowSimpleDetail(UIDiffStatusModelCreator::ConvertStatusModel(placement), info.Type, info.TargetUniqueId);
}

// While the panel is open, his model and his icon stand out.
void FormationPresenter::ShowSimpleDetail(data::UIDiffStatusModel status, DioramaPlacementType type,
                                          const std::string& uniqueId) {
    if (!_simpleDetailViewer) return;
    const auto mark = [this, uniqueId](SimpleDetailViewer::Disposables& marks) {
        if (const auto placement = _dioramaManager->GetPlacement(uniqueId))
            marks.push_back(placement->SetModelLayer(Layers::Selection));
        const auto list = Layout().InventoryList();
        if (IndexOf(uniqueId) < 0) return;
        list->SetViewDetail(IndexOf(uniqueId), true);
        marks.push_back(OnRelease([this, list, uniqueId] {
            if (list) list->SetViewDetail(IndexOf(uniqueId), false);
        }));
    };
    _simpleDetailViewer->Show(
        std::move(status), [this, type, uniqueId] { return ShowStatusDetail(type, uniqueId); }, mark);
}

void FormationPresenter::OnCharacterLongTap(DioramaPlacementType type, const std::string& uniqueId) {
    AsyncFlow::Run(ShowStatusDetail(type, uniqueId));
}
Task<> FormationPresenter::ShowStatusDetail(DioramaPlacementType type, std::string uniqueId) {
    const auto lock = _screenInteractionControl->Lock();
    const auto result =
        co_await _statusDetailPlayer->PlayFromUserData(_viewController, type, uniqueId, false, false);
    const int index = IndexOf(uniqueId);
    if (!result || index < 0) co_return;
    IconAt(index)->Favorite = result->IsFavorite;
    Layout().InventoryList()->SetFavorite(index, result->IsFavorite);
}

// Out of the list

bool FormationPresenter::IsDragItemValid(int index) {
    const auto icon = IconAt(index);
    return icon && !icon->IsUsed;
}

void FormationPresenter::OnDragItemStart(int index) {
    const auto icon = IconAt(index);
    if (!icon) return;
    AsyncFlow::CancellableTaskRun(_pickupCancellation, [this, icon](CancellationToken token) {
        return TakeOutOfList(icon, std::move(token));
    });
}
Task<> FormationPresenter::TakeOutOfList(Icon icon, CancellationToken token) {
    const bool isCharacter = icon->DioramaPlacementType() == DioramaPlacementType::Character;
    Layout().DragStart(isCharacter && _formationGetter->IsExistLeader());
    Layout().SetButtonEnable(false);
    Layout().SetCube(icon->Rank);
    Layout().ShowCube(true);
    _anchorOrder.reset();
    _pickupOrder.reset();
    Ptr<IDioramaPlacementPresenter> placement;
    if (const auto character = isCharacter ? _userCharacters->Get(icon->UniqueId) : nullptr) {
        placement = co_await _dioramaManager->PickupChara(*character, token);
    } else if (const auto ornament = isCharacter ? nullptr : _userOrnaments->Get(icon->UniqueId)) {
        placement = co_await _dioramaManager->PickupOrnament(*ornament, token);
    }
    if (!placement || token.IsCancellationRequested()) co_return;
    _baseDiffStatusModel = UIDiffStatusModelCreator::ConvertStatusModel(placement);
    ShowDragged();
    _viewController->ShowPickup();
}

void FormationPresenter::OnDragItemEnd(bool isCancel, Layer releaseLayer) {
    Layout().ShowCube(false);
    if (isCancel || releaseLayer == Layers::UI) _anchorOrder.reset();
    const bool isAnyGain =
        !_anchorOrder ||
        OrnamentGain(_baseDiffStatusModel.IconModel.UniqueId, TeamAfterDropAt(*_anchorOrder)).IsAny;
    if (_anchorOrder && _dioramaManager->SetPickup(*_anchorOrder)) {
        if (!isAnyGain) Layout().PlayEditNotice(Localization::Get(c_oneOfAKind));
        return;
    }
    if (!isCancel && releaseLayer != Layers::UI) SayWhyNotThere();
    _anchorOrder.reset();  // nobody stands there now: the model may not even have come yet
    _pickupCancellation.Cancel();
    _viewController->DisposePlacement();
}

// From place to place

bool FormationPresenter::IsDragModelValid(int anchorOrder) {
    return !_formationGetter->GetFormationPlacement(anchorOrder).IsEmpty();
}

void FormationPresenter::OnDragModelStart(int anchorOrder) {
    const auto info = _formationGetter->GetFormationPlacement(anchorOrder);
    if (const auto character = info.IsCharacter() ? _userCharacters->Get(info.TargetUniqueId) : nullptr)
        Layout().SetCube(character->Rank);
    if (const auto ornament = info.IsOrnament() ? _userOrnaments->Get(info.TargetUniqueId) : nullptr)
        Layout().SetCube(ornament->Rank);
    _baseDiffStatusModel =
        UIDiffStatusModelCreator::ConvertStatusModel(_dioramaManager->PickupPlacement(info.TargetUniqueId));
    ShowDragged();
    Layout().DragStart(_formationGetter->IsLeaderChara(info.TargetUniqueId));
    _anchorOrder.reset();
    _pickupOrder = anchorOrder;
}

void FormationPresenter::OnDragModelEnd(bool isCancel, Layer releaseLayer) {
    Layout().ShowCube(false);
    if (isCancel || releaseLayer == Layers::UI) _anchorOrder.reset();
    if (_anchorOrder && _dioramaManager->SetPickup(*_anchorOrder, true)) return;
    if (!isCancel && releaseLayer != Layers::UI) SayWhyNotThere();
    const bool isAtHome = _anchorOrder == _dioramaManager->GetPickupDioramaOrder();
    if (!isCancel && !isAtHome && releaseLayer != Layers::Default)
        return _dioramaManager->DisposePickupPlacement();
    _dioramaManager->CancelPickupPlacement();
    _viewController->DragEnd();
}

// Over the places

void FormationPresenter::SayWhyNotThere() const {
    const auto place = _viewController->PlaceUnderDragged();
    if (!place) return;
    const bool isForOrnaments = place->Type() == DioramaPlacementType::Ornament;
    if (place->Type() != _selectTabType) {
        Layout().PlayEditNotice(Localization::Get(isForOrnaments ? "formation_place_of_ornaments"
                                                                 : "formation_place_of_characters"));
    } else if (_dioramaManager->GetPickupDioramaOrder() == 0 && place->Order() != 0) {
        Layout().PlayEditNotice(Localization::Get("formation_leader_stays"));
    }
}

// From another place he changes with whoever stands there.
data::UserFormation FormationPresenter::TeamAfterDropAt(int order) const {
    auto team = *_formationGetter->GetCurrentFormation();
    const auto& icon = _baseDiffStatusModel.IconModel;
    const auto there = team.Get(order);
    team.Set(team.GetIndex(icon.UniqueId), there.Type, there.TargetUniqueId);
    team.Set(order, icon.DioramaPlacementType(), icon.UniqueId);
    return team;
}
static data::UIDiffStatusModel WithWords(data::UIDiffStatusModel status, const OrnamentGain& gain) {
    if (!gain.IsAny) status.Buffs = {{.BuffDescriptionTextId = c_oneOfAKind}};
    return status;
}

void FormationPresenter::ShowDragged() { Layout().DiffStatus()->SetData(-1, {}, _baseDiffStatusModel); }

void FormationPresenter::LeaveAnchor() {
    if (!_anchorOrder) return;
    _dioramaManager->ChangeMarkerColor(*_anchorOrder, false);
    _anchorOrder.reset();
    ShowDragged();
}
void FormationPresenter::OnDisablePickup() { LeaveAnchor(); }

void FormationPresenter::OnDioramaEnterAnchor(Anchor anchor) {
    if (anchor->Type() != _selectTabType || anchor->Order() == _anchorOrder) return;
    LeaveAnchor();
    _anchorOrder = anchor->Order();
    _dioramaManager->ChangeMarkerColor(anchor->Order(), true);
    const auto standing = UIDiffStatusModelCreator::ConvertStatusModel(_dioramaManager->GetPlacement(
        _formationGetter->GetFormationPlacement(anchor->Order()).TargetUniqueId));
    const auto& dragged = _baseDiffStatusModel;
    const OrnamentGain loss(standing.IconModel.UniqueId, *_formationGetter->GetCurrentFormation());
    const OrnamentGain gain(dragged.IconModel.UniqueId, TeamAfterDropAt(anchor->Order()));
    Layout().DiffStatus()->SetData(anchor->Order(), WithWords(standing, loss), WithWords(dragged, gain),
                                   loss.Real, gain.Real);
    anchor->ExpandDragCollision(true);
}
void FormationPresenter::OnDioramaExitAnchor(Anchor anchor) {
    if (anchor->Type() != _selectTabType || anchor->Order() != _anchorOrder) return;
    LeaveAnchor();
    anchor->ExpandDragCollision(false);
}
void FormationPresenter::OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) {
    _viewController->DragDioramaAnchor(anchor, on, std::move(event));
}

void FormationPresenter::ChangeDioramaAnchorColor(DioramaPlacementType type, int anchorOrder) {
    _dioramaManager->ShowMarkers(type);
    _dioramaManager->ChangeMarkerColor(anchorOrder, true);
}
void FormationPresenter::DeleteAllMarkers() { _dioramaManager->DeleteAllMarkers(); }

// Another leader

void FormationPresenter::OnNotifyNoChangeDioramaForLeader() {
    AsyncFlow::Run(IfNecessaryShowAskChangeLeader());
}

Task<bool> FormationPresenter::IfNecessaryShowAskChangeLeader() {
    if (_dioramaManager->GetDioramaSize(data::DioramaSize::Base) != data::DioramaSize::Base) {
        const bool isAgreed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
            _viewController, Localization::Get("dlg_title_warn"),
            Localization::Get(_pickupOrder == 0 ? "dlg_mes_warn_change_leader_mem"
                                                : "dlg_mes_warn_change_leader"),
            Localization::Get("cmn_mes_yes"), Localization::Get("cmn_mes_no"),
            {.flag = ui::CreateDialogFlag::BackBlur});
        ui::PlaySystemSe(isAgreed ? "sys_pop_open" : "sys_pop_close");
        if (!isAgreed) {
            _dioramaManager->CancelChangeDiorama();
            _viewController->DragEnd();
            co_return false;
        }
        Layout().InventoryList()->SetButtonEnable(false);
    }
    _dioramaManager->ExecuteChangeDiorama();
    co_return true;
}

}  // namespace game::screens
