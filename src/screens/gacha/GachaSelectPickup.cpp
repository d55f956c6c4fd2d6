/*
 * Ties a list of characters to a diorama: the drag processor and the drag module turn touches into
 * events, and the handlers bound here pass them on to the diorama module, the layout, the camera
 * and the footer. The formation, which maps holes to unique ids, is the state they share: the
 * diorama module changes it, the list is rebuilt from it, and the ids to be saved are read from
 * it. Layout and diorama have to be ready before the handlers are bound, and unloading gives
 * footer and diorama back.
 */
#include "screens/gacha/GachaSelectPickup.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/rows/CharacterRows.h"
#include "framework/core/ScopeEnd.h"
#include "platform/animation/Animator.h"
#include "platform/scene/Layers.h"
#include "screens/diorama/DioramaCameraController.h"
#include "screens/diorama/DioramaTurner.h"
#include "screens/diorama/IDioramaPlacementPresenter.h"
#include "screens/formation/FormationInventory.h"
#include "screens/gacha/GachaSelectPickupDioramaModule.h"
#include "screens/gacha/GachaSelectPickupIcons.h"
#include "screens/gacha/UILayoutGachaSelectPickup.h"
#include "screens/routing/GachaWireFrames.h"
#include "screens/routing/Windows.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/VignetteSortFilterSettingDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/gacha/DioramaFormationModule.h"
#include "usecases/gacha/GachaUseCases.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

using CameraMotion = DioramaCameraController::Motion;

// The camera sees the diorama over the list.
static constexpr int32_t c_isSelectPickup = NameHash("IsSelectPickup");

// Looked up anew at each use and null while there is no UI manager, so whoever calls it tests the
// result.
static Ptr<ui::IGlobalMenuUIPresenter> Footer() {
    const auto ui = ui::GameUIManager::GetInstance(false);
    return ui ? ui->GlobalMenuUIPresenter : nullptr;
}

GachaSelectPickupViewController::GachaSelectPickupViewController() = default;
GachaSelectPickupViewController::~GachaSelectPickupViewController() = default;

// Used for saving and leaving. ShowFilter is started without it, as it takes its own lock.
void GachaSelectPickupViewController::Run(Task<> task) const {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// The screen

Task<> GachaSelectPickupViewController::ViewDidLoad() {
    _layout = co_await UILayoutGachaSelectPickup::Create(View()->GetSceneObject(), _uiLayerRoot);
    if (!_layout) throw InvalidOperationException("The choice of companions has no layout");
    // This setting is global, so the window type has to be set before the list and its button are
    // first brought up to date.
    ui::VignetteSortFilterSettingGlobal::SetWindowType(ui::SortFilterWindowType::GachaSelectPickup);
    co_await _diorama->SetupFormation();
    _simpleDetailViewer = std::make_unique<SimpleDetailViewer>(Ptr<ISimpleUIPresenter>(_layout));
    _turner = std::make_unique<DioramaTurner>(_camera, _diorama->GetCenterPoint());
    SetUpFrontCamera();
    // The layout's handlers use _dragProcessor, which is made two steps later in BindDrags.
    // Nothing is awaited in between, so no frame passes with half of the handlers ready.
    BindLayout();
    BindFooter();
    BindDrags();
    UpdateList();
    UpdateSortedOrFilteredButton();
}

// The front camera copies the field of view so that a held model keeps the size and perspective of
// those on the diorama. As an overlay at the start of the main camera's stack it draws over the
// diorama, and the search keeps it from being put in twice.
void GachaSelectPickupViewController::SetUpFrontCamera() {
    _frontCamera->SetFieldOfView(_camera->FieldOfView());
    CameraData::Of(_frontCamera)->SetKind(CameraKind::Overlay);
    auto* stack = CameraData::Of(_camera)->Stack();
    if (stack && std::ranges::find(*stack, _frontCamera) == stack->end())
        stack->insert(stack->begin(), _frontCamera);  // under all that is flat
}

Task<> GachaSelectPickupViewController::ViewWillAppear(bool) {
    if (const auto animator = _camera->GetComponent<Animator>()) animator->SetBool(c_isSelectPickup, true);
    return {};
}
// Who has gone to another tab has left the camera behind.
Task<> GachaSelectPickupViewController::ViewWillDisappear(bool) {
    // The camera can already be gone when the screen disappears, which ViewWillAppear doesn't have
    // to expect.
    const auto animator = _camera ? _camera->GetComponent<Animator>() : nullptr;
    if (animator) animator->SetBool(c_isSelectPickup, false);
    return {};
}

// Frames also pass before ViewDidLoad has made _drags and after ViewDidUnload has dropped it.
void GachaSelectPickupViewController::UpdateByFrame() {
    if (_drags) _drags->Update();
    RZUIViewController::UpdateByFrame();
}

// The cancelling comes first, so that a model still being loaded isn't taken in hand once the
// diorama is given up. Drags and layout are set to null before they are disposed of, so a task
// that resumes later, such as ShowFilter, can tell that the screen is gone.
void GachaSelectPickupViewController::ViewDidUnload() {
    _pickupCancellation.Cancel();
    _simpleDetailViewer = nullptr;
    if (const auto drags = std::exchange(_drags, nullptr)) drags->Dispose();
    if (const auto layout = std::exchange(_layout, nullptr)) layout->Dispose();
    if (const auto footer = Footer(); footer && _footerEvent) footer->SelectedEvent() = _footerEvent;
    _diorama->Dispose();
    RZUIViewController::ViewDidUnload();
}

void GachaSelectPickupViewController::BindLayout() {
    _layout->OnItemSelected = [this](int index) { OnItemTap(index); };
    _layout->OnSortSelected = [this] { AsyncFlow::Run(ShowFilter()); };
    _layout->OnItemDragEvent = [this](bool dragging, int index, Ptr<PointerEvent> event) {
        // Left before anything is changed, so that the processor's state and the anchors'
        // collision stay in step: collision is off while an item is dragged and on again when it
        // is let go.
        if (IgnoresDrag(dragging)) return;
        _dragProcessor->SetDragItemEvent(dragging, index, std::move(event));
        _diorama->EnableAnchorCollision(!dragging);
    };
    _layout->OnBackKey = [this] { Run(Leave()); };
}

// Who goes to another tab keeps his choice, too.
void GachaSelectPickupViewController::BindFooter() {
    const auto footer = Footer();
    if (!footer) return;
    // Kept twice: in the wrapper, which calls it, and in the member, from which ViewDidUnload puts
    // it back.
    _footerEvent = footer->SelectedEvent();
    footer->SelectedEvent() = [self = Ptr<GachaSelectPickupViewController>(this),
                               own = _footerEvent](int tab) {
        // The ids are read and the saving is started before the footer's own handler changes the
        // tab. When the screen is gone, the tab still changes, but nothing is saved.
        if (self) self->Run(self->SaveSelection(self->SelectedCharacterIds()));
        if (own) own(tab);
    };
}

// The list

GachaSelectPickupViewController::Icon GachaSelectPickupViewController::IconAt(int index) const {
    // Null for an index outside the list. That lets IconAt(IndexOf(id)) be written without a test
    // in between: -1 for somebody who isn't listed simply becomes no icon.
    return index >= 0 && index < std::ssize(_icons) ? _icons[static_cast<size_t>(index)] : nullptr;
}
int GachaSelectPickupViewController::IndexOf(const std::string& uniqueId) const {
    const auto found = std::ranges::find(_icons, uniqueId, [](const Icon& icon) { return icon->UniqueId; });
    return found == _icons.end() ? -1 : static_cast<int>(found - _icons.begin());
}

// Makes new icons each time, because IsUsed and Order are worked out from the formation when an
// icon is created. Indices from before are no longer valid afterwards; whoever has to find an icon
// again keeps its unique id.
void GachaSelectPickupViewController::UpdateList() {
    _icons = _sort->SortDefault(_iconModelCreator->Create(_args->VignetteItems));
    _layout->UpdateList(_icons);
    _simpleDetailViewer->Hide();
}
void GachaSelectPickupViewController::UpdateSortedOrFilteredButton() {
    const auto& setting = ui::VignetteSortFilterSettingGlobal::GetVignetteSortFilterSetting();
    _layout->UpdateSortedOrFilteredButton(ui::FilterUtility::IsFiltering(setting.Filters) ||
                                          ui::SortUtility::IsEnableSort());
}

Task<> GachaSelectPickupViewController::ShowFilter() {
    const auto lock = _screenInteractionControl->Lock();
    ui::PlaySystemSe("sys_pop_open");
    _diorama->EnableAnchorCollision(false);
    // Runs on each way out, also when the dialog is cancelled or throws. Being declared after the
    // lock, it is undone before it: the anchors can be hit again first, then touches are let
    // through.
    const ScopeEnd closed([this] {
        if (_diorama) _diorama->EnableAnchorCollision(true);
    });
    // The list stays as it is when the dialog reports no change. The layout is tested because the
    // screen may have been unloaded while the dialog was open.
    if (!co_await _filterDialogPlayer->PlayAsync(this) || !_layout) co_return;
    UpdateList();
    UpdateSortedOrFilteredButton();
}

// Taps

void GachaSelectPickupViewController::OnItemTap(int index) {
    const auto icon = IconAt(index);
    if (icon && !_dragProcessor->IsDragging()) ShowSimpleDetail(icon);
}
void GachaSelectPickupViewController::OnSelectedDioramaAnchor(const Anchor& anchor) {
    if (!anchor || _dragProcessor->IsDragModelMode() || _dragProcessor->IsDragItemMode() ||
        _diorama->IsBusy())
        return;
    // The way goes from the hole's order to the unique id in the formation and from there to the
    // icon in the list. Somebody whom the list doesn't show at the moment opens no panel.
    const auto icon = IconAt(IndexOf(_formation->GetUniqueId(anchor->Order())));
    if (!icon) return;
    ui::PlaySystemSe("select_chara");
    ShowSimpleDetail(icon);
}

// While the panel is open, his model and his icon stand out.
void GachaSelectPickupViewController::ShowSimpleDetail(const Icon& icon) {
    const auto status = _iconModelCreator->CreateMaxStatus(*icon);
    if (!status) return;
    // What is put into marks is undone by its release. The unique id is captured and not the
    // index, since UpdateList may have moved or removed the icon by then. Somebody who isn't on
    // the diorama has no placement, and just his icon is marked.
    const auto mark = [this, id = icon->UniqueId](SimpleDetailViewer::Disposables& marks) {
        if (const auto placement = _diorama->GetPlacement(id))
            marks.push_back(placement->SetModelLayer(Layers::Selection));
        _layout->SetListViewDetail(IndexOf(id), true);
        marks.push_back(OnRelease([this, layout = _layout, id] {
            if (layout) layout->SetListViewDetail(IndexOf(id), false);
        }));
    };
    _simpleDetailViewer->Show(
        *status, [this, icon] { return ShowStatusDetail(icon); }, mark);
}
// Takes the level and rank of the icon itself, whereas the panel before it shows the highest ones
// from CreateMaxStatus. The icon is shared, so it outlives a rebuilt list.
Task<> GachaSelectPickupViewController::ShowStatusDetail(Icon icon) {
    return _gachaWireFrame->ToStatusDetail(icon->DioramaPlacementType(), icon->MasterId, icon->Level,
                                           icon->Rank, icon->Element);
}

// Drags

void GachaSelectPickupViewController::BindDrags() {
    _dragProcessor = New<usecases::OutGameDragProcessor>();
    // Somebody who already stands in a hole can't be dragged out of the list again, which keeps
    // him from standing in two holes.
    _dragProcessor->SetDragItemValid([this](int index) {
        const auto icon = IconAt(index);
        return icon && !icon->IsUsed;
    });
    _dragProcessor->SetDragModelValid([this](int order) { return _formation->IsExist(order); });
    _drags = New<usecases::InventoryDragModule>(Ptr<usecases::IDioramaFormationController>(_diorama),
                                                _dragProcessor, _camera, _frontCamera);
    usecases::InventoryDragModule::Events events;
    events.OnPress = [this](ui::IGameInputService& input) { _turner->Press(input); };
    events.OnRelease = [this](ui::IGameInputService& input) { _turner->Release(input); };
    events.OnBusyChanged = [this](bool isBusy) { _layout->SetInteractable(!isBusy); };
    // The formation is already changed when this comes, so the list is rebuilt with the new IsUsed
    // flags before it is shown and unlocked again.
    events.OnChangedFormation = [this] {
        UpdateList();
        DragEnd();
    };
    events.OnSelectedDioramaAnchor = [this](const Anchor& anchor) { OnSelectedDioramaAnchor(anchor); };
    events.OnDragDioramaAnchor = [this](const Anchor& anchor, bool on, Ptr<PointerEvent> event) {
        if (IgnoresDrag(on)) return;
        _dragProcessor->SetDragModelEvent(on, anchor->Order(), std::move(event));
        _diorama->EnableAnchorCollision(!on);
    };
    // Has to add its handlers before SetEvents, which takes the whole set away by move.
    BindPickup(events);
    _drags->SetEvents(std::move(events));
}

// Who is held: out of the list or off the diorama, until he is put down.
void GachaSelectPickupViewController::BindPickup(usecases::InventoryDragModule::Events& events) {
    events.OnDragItemStart = [this](int index) {
        // Loading the model takes time, so it runs as a task that _pickupCancellation can stop.
        // The icon is looked up now, while the index is still valid, and passed by value into the
        // coroutine, which therefore doesn't depend on the captures of this lambda.
        AsyncFlow::CancellableTaskRun(
            _pickupCancellation,
            [this, icon = IconAt(index)](CancellationToken token) {
                return TakeOutOfList(icon, std::move(token));
            },
            ViewToken());
    };
    // His model is already there, so nothing has to be loaded. Rank 0 stands in when the list
    // doesn't show him.
    events.OnDragModelStart = [this](int order) {
        const auto id = _formation->GetUniqueId(order);
        const auto icon = IconAt(IndexOf(id));
        _diorama->PickupPlacement(id);
        DragStart(icon ? icon->Rank : 0);
    };
    events.OnEnablePickup = [this](bool isOverUI) { _layout->PlayPutAwayMotion(isOverUI); };
    events.OnDisablePickup = [this] { _layout->PlayPutAwayMotion(false); };
    // Either the cube or the model is seen: over the list the cube stands for him, elsewhere the
    // model itself.
    events.OnShowCube = [this](bool isOverUI) {
        _layout->ShowCube(isOverUI);
        _diorama->PickupSetActive(!isOverUI);
    };
    events.OnUpdateCubeScreenPosition = [this](Vector3 point) {
        _layout->SetCubeScreenPosition({point.x, point.y});
    };
    events.OnPreDragItemEnd = events.OnPreDragModelEnd = [this] { _layout->ShowCube(false); };
    // Somebody from a hole goes back to it; without an anchor to return to, he is removed.
    events.OnDragEnd = [this] {
        _diorama->CancelPickupPlacement();
        DragEnd();
    };
    // Stops the loading before it clears the hand. The other way round, a model that arrives late
    // could be held although nobody drags it.
    events.OnDisposePlacement = [this] {
        _pickupCancellation.Cancel();
        _diorama->PickupCancel();
        DragEnd();
    };
}

// A second finger keeps drags from beginning, but the first one is still seen to let go.
bool GachaSelectPickupViewController::IgnoresDrag(bool isBeginning) const {
    // While the diorama is busy, the end of a drag is ignored as well as its beginning.
    return _diorama->IsBusy() || (_dragProcessor->CancelByMultiTap() && isBeginning);
}

// DragEnd takes all of this back. A drag that ended without it would leave the list locked and the
// footer hidden, so the handlers for a drop, a cancel and a changed formation all call it.
void GachaSelectPickupViewController::DragStart(int rank) {
    _turner->CameraController()->PlayMotion(CameraMotion::Editing);
    if (const auto footer = Footer()) AsyncFlow::Run(footer->Hide(false));
    _layout->DragStart(rank);
    _layout->SetInteractable(false);
}
void GachaSelectPickupViewController::DragEnd() {
    _layout->DragEnd();
    _layout->SetInteractable(true);
    _turner->CameraController()->PlayMotion(CameraMotion::Normal);
    if (const auto footer = Footer()) footer->Show(false);
}

Task<> GachaSelectPickupViewController::TakeOutOfList(Icon icon, CancellationToken token) {
    // List, camera and cube react at once, before the model is loaded, so the drag is answered
    // without delay.
    DragStart(icon->Rank);
    _layout->ShowCube(true);
    const auto* row = data::MstCharacters().Get(icon->MasterId);
    if (!row || row->IsEmpty()) co_return;
    co_await _diorama->PickupInventory(*icon, row->ModelName, token);
    // After a cancel, whoever cancelled does the tidying. While the drag still goes on, its own
    // end event will do it. What is left is a drag that ended during loading, when there was
    // nobody in hand to put away.
    if (token.IsCancellationRequested() || _dragProcessor->IsDragging()) co_return;
    _diorama->PickupCancel();  // the player has let go before he was there
    DragEnd();
}

// Leaving

std::vector<std::string> GachaSelectPickupViewController::SelectedCharacterIds() const {
    std::vector<std::string> characters;
    for (const auto& id : _formation->GetAll()) {
        const auto item =
            std::ranges::find(_args->VignetteItems, id, &data::GachaVignetteItem::DioramaPickupUniqueId);
        characters.push_back(item == _args->VignetteItems.end() ? std::string() : item->VignetteItemId);
    }
    return characters;
}

// Sends nothing when the formation hasn't changed. The list comes by value, so the gaps are
// removed from a copy: {"a", "", "c"} is sent as {"a", "c"}.
Task<> GachaSelectPickupViewController::SaveSelection(std::vector<std::string> characterIds) const {
    if (!_formation->IsDirty()) return {};
    std::erase(characterIds, std::string());
    return _useCase->RequestSaveSelection(_args->GachaId, std::move(characterIds));
}

Task<> GachaSelectPickupViewController::Leave() {
    // Keeps the screen alive past its own unloading, because _args, _formation and _useCase are
    // still used afterwards.
    const auto self = Ref<GachaSelectPickupViewController>::Share(this);
    const auto footer = Footer();
    // Held until the coroutine ends, so the footer's buttons stay locked while the choice is being
    // saved, too.
    const auto block = footer ? footer->ForceButtonInteractableAll(false) : nullptr;
    const auto characterIds = SelectedCharacterIds();
    co_await Dismiss();
    // By the time OnChanged is called, ViewDidUnload has given the diorama back, so the receiver
    // can work on it. It is told before the saving and doesn't wait for the request.
    co_await WaitForUnload(self);
    _args->OnChanged(characterIds);
    co_await SaveSelection(characterIds);
}

}  // namespace game::screens
