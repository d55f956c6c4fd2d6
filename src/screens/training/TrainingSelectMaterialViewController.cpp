#include "screens/training/TrainingSelectMaterialViewController.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "platform/camera/Camera.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "screens/training/TrainingDragLayout.h"
#include "screens/training/TrainingGround.h"
#include "screens/training/TrainingMaterialList.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingSelection.h"
#include "screens/training/UIPartsGuideBalloon.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "world/common/GameUtility.h"
#include "world/common/IDioramaMarkerPresenter.h"

namespace game::screens {

constexpr int c_mostMaterials = 8;
constexpr float c_carriedDistance = 50;  // from the front camera

Task<> TrainingSelectMaterialViewController::ViewDidLoad() {
    const auto token = ViewToken();
    _layout = co_await TrainingDragLayout::Create(_arguments->TrainingType, View()->GetSceneObject(),
                                                  _globalResourceSource, _uiLayerRoot);
    if (!_layout) throw InvalidOperationException("The training has no layout");
    token.ThrowIfCancellationRequested();
    _list->SelectTab(DioramaPlacementType::Character);
    BindLayout();
    BindDrag();
    _layout->SetCoin(data::UserPossessMoneyGetter::GetUserPossessMoney(),
                     _mstConst->GetValueLong("DISPLAY_LIMIT_COIN"));
    SetUpCameras();
    if (const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter) footer->ToLastSibling();
    co_await _markers->Setup({});
    _viewDelegate->OnInitialize();
}

// What the finger carries is seen before the screen from where the ground is seen.
void TrainingSelectMaterialViewController::SetUpCameras() {
    _frontCamera = world::GameUtility::GetFrontCamera();
    if (!_frontCamera || !_trainingCamera) return;
    const auto place = _trainingCamera->GetTransform();
    _frontCamera->GetTransform()->SetPosition(place->Position());
    _frontCamera->GetTransform()->SetRotation(place->Rotation());
    _frontCamera->SetFieldOfView(_trainingCamera->FieldOfView());
}

void TrainingSelectMaterialViewController::BindLayout() {
    _layout->OnBack = [this] { _viewDelegate->OnBack(); };
    _layout->OnItemSelected = [this](int index) {
        if (!_drag->IsDragging()) _viewDelegate->OnItemSelected(index);
    };
    _layout->OnSortSelected = [this] { _viewDelegate->OnSortSelected(); };
    _layout->OnListTabSelected = [this](int index) { _viewDelegate->OnSelectedPlacementTab(index); };
    _layout->OnExecute = [this] { _viewDelegate->OnExecuteButtonClicked(); };
    _layout->OnBatchSelection = [this] { _viewDelegate->OnBatchSelection(); };
    _layout->OnBulkRankUp = [this] { _viewDelegate->OnBulkRankUpButtonClicked(); };
    _layout->OnDragItemEvent = [this](bool isDragged, int index, Ptr<PointerEvent> event) {
        _drag->SetDragItemEvent(isDragged, index, event);
    };
}

void TrainingSelectMaterialViewController::BindDrag() {
    _drag->SetDragItemValid([this](int index) {
        const auto icon = _list->IconOf(_list->UniqueIdAt(index));
        return icon && !icon->IsUsed && !icon->IsChecked && !icon->IsGrayOut;
    });
    _drag->SetDragModelValid([this](int order) { return _selection->PlacementAt(order) != nullptr; });
    _drag->OnDragItemStart = [this](int index) { _viewDelegate->OnDragItemStart(index); };
    _drag->OnDragModelStart = [this](int order) { _viewDelegate->OnDragModelStart(order); };
    _drag->OnDragItemEnd = [this](bool isCancel) {
        AsyncFlow::Run(_viewDelegate->OnDragItemEnd(isCancel, ViewToken()));
    };
    _drag->OnDragModelEnd = [this](bool isCancel) {
        AsyncFlow::Run(_viewDelegate->OnDragModelEnd(isCancel, ViewToken()),
                       Ptr<IAsyncActivityControl>(_screenInteractionControl));
    };
}

// Coming and going

Task<> TrainingSelectMaterialViewController::ViewWillAppear(bool) {
    const auto type = _arguments->TrainingType;
    _trainingGroundParent->Show(type);
    _ground = _trainingGroundParent->Select(type);
    BindGround();
    _ground->SetMaterialAnchorNum(type == data::TrainingType::Level ? c_mostMaterials : 0);
    _viewDelegate->OnAppear();
    return {};
}
Task<> TrainingSelectMaterialViewController::ViewWillDisappear(bool) {
    if (const Ptr<TrainingGroundParent> grounds = _trainingGroundParent)
        grounds->Hide(_arguments->TrainingType);
    if (_layout) _layout->Hide();
    return {};
}
void TrainingSelectMaterialViewController::ViewDidUnload() {
    _baseSlotGuide.Cancel();
    _materialSlotGuide.Cancel();
    if (_layout) _layout->Dispose();
    RZUIViewController::ViewDidUnload();
}

void TrainingSelectMaterialViewController::BindGround() {
    const auto isDragging = [this] { return _drag->IsDragItemMode() || _drag->IsDragModelMode(); };
    _ground->OnSelected = [this, isDragging](Anchor anchor) {
        if (!isDragging()) _viewDelegate->OnSelectedGroundAnchor(anchor);
    };
    _ground->OnEnter = [this, isDragging](Anchor anchor) {
        if (!_drag->CancelByMultiTap() && isDragging()) UpdateSelectDioramaMarker(anchor);
    };
    _ground->OnDrag = [this](Anchor anchor, bool isDragged, PointerEvent& event) {
        if (!_drag->CancelByMultiTap())
            _drag->SetDragModelEvent(isDragged, anchor->Order(), Ptr<PointerEvent>(&event));
    };
}

// Each frame

void TrainingSelectMaterialViewController::UpdateByFrame() {
    if (!_layout || !_ground) return;
    // Who stands somewhere is touched as a whole, unless somebody is carried:
    // he would hide places behind him.
    const bool isCarrying = _drag->IsDragItemMode() || _drag->IsDragModelMode();
    for (const auto& anchor : _ground->GetAll())
        anchor->SetTouchable(!isCarrying && _selection->PlacementAt(anchor->Order()));
    UpdateDragging();
    UpdateBulkRankUpButton();
    _viewDelegate->OnUpdate();
}

// Over the layout what is carried is a cube, and over the ground the model itself.
void TrainingSelectMaterialViewController::UpdateDragging() {
    const auto finger = _drag->DragData();
    if (!_drag->IsDragModelMode()) _drag->UpdateDragItem();
    if (!finger) return;
    _layout->SetCubeScreenPosition(finger->position);
    if (!_pickup->IsPickupFromIconList() && !_drag->IsDragModelMode()) return;
    const bool isOverLayout = _drag->LayerUnderFinger() == Layers::UI;
    _layout->ShowCube(isOverLayout);
    _pickup->SetPickupPlacementActive(!isOverLayout);
    if (isOverLayout) UpdateSelectDioramaMarker(nullptr);
    MoveCarriedModel();
}

void TrainingSelectMaterialViewController::MoveCarriedModel() {
    const auto position = GetPickupPosition();
    if (!position) return;
    _pickup->SetPosition(*position);
    if (!_drag->DragData()->hit.object) UpdateSelectDioramaMarker(nullptr);
}

std::optional<Vector3> TrainingSelectMaterialViewController::GetPickupPosition() const {
    const auto finger = _drag->DragData();
    if (!finger || !_frontCamera) return std::nullopt;
    return _frontCamera->ScreenToWorldPoint({finger->position.x, finger->position.y, c_carriedDistance});
}

void TrainingSelectMaterialViewController::UpdateBulkRankUpButton() {
    const bool hasBase = !_selection->CurrentSetBaseUniqueId().empty();
    if (_isBulkRankUpForBase == hasBase) return;
    _isBulkRankUpForBase = hasBase;
    _layout->ShowBulkRankUpButton(hasBase);
}

// Markers

// A material always goes to the next free place, or back to its own.
int TrainingSelectMaterialViewController::MarkerOf(const Anchor& anchor) const {
    if (!anchor) return TrainingPickup::c_noOrder;
    if (anchor->Order() == 0) return 0;
    const int from = _pickup->PickupAnchorOrderFromGroundAnchor();
    return from >= 1 ? from : static_cast<int>(_selection->CurrentSetMaterialIdList.size()) + 1;
}

void TrainingSelectMaterialViewController::UpdateSelectDioramaMarker(Anchor anchor) {
    const int before = MarkerOf(_pickup->EnterGroundAnchorWhilePickup), now = MarkerOf(anchor);
    _pickup->EnterGroundAnchorWhilePickup = anchor;
    if (before == now) return;
    _markers->ChangeColor(before, false);
    _markers->ChangeColor(now, true);
}

// Balloons

void TrainingSelectMaterialViewController::SetUpGuidBalloon() {
    const auto anchors = _ground->GetAll();
    const auto place = [&](size_t i) { return anchors[i]->GetTransform()->Position(); };
    _layout->BaseSlotGuideBalloon()->ToScreenPoint(_trainingCamera, place(0));
    if (anchors.size() < 2) return;
    const auto first = place(1), last = place(anchors.size() - 1);
    _layout->MaterialSlotGuideBalloon()->ToScreenPoint(
        _trainingCamera, {(first.x + last.x) / 2, (first.y + last.y) / 2, std::min(first.z, last.z)});
}

static void Play(const AsyncFlow::CancellableTaskTokenSource& slot, Ptr<UIPartsGuideBalloon> balloon,
                 bool active) {
    AsyncFlow::CancellableTaskRun(slot, [balloon, active](CancellationToken token) {
        return active ? balloon->PlayShow(token) : balloon->PlayHide(token);
    });
}
void TrainingSelectMaterialViewController::PlayActiveBaseSlotGuideBalloon(bool active) {
    Play(_baseSlotGuide, _layout->BaseSlotGuideBalloon(), active);
}
void TrainingSelectMaterialViewController::PlayActiveMaterialSlotGuideBalloon(bool active) {
    Play(_materialSlotGuide, _layout->MaterialSlotGuideBalloon(), active);
}

// Lessons

Task<> TrainingSelectMaterialViewController::CreateTutorialDragGuide(ui::DragPoint start, ui::DragPoint end,
                                                                     std::function<bool()> isDone,
                                                                     CancellationToken token) {
    const auto guide = co_await _dragGuideController->Appear(start, end, nullptr, token);
    const ScopeEnd leave([&] { guide->Dispose(); });
    co_await wait::Until(isDone, LoopTiming::Update, token);
}

Task<> TrainingSelectMaterialViewController::CreateTutorialTapGuide(Ptr<Rectangle> part,
                                                                    std::function<bool()> isDone) {
    const auto guide =
        co_await _guideIconProvider->Appear("Prefabs/UI/Common/UI_Parts_TapSet_Tutorial", {.UIParts = part});
    const ScopeEnd leave([&] {
        if (guide) guide->Dispose();
    });
    co_await wait::Until([&] {  // the part may still be on its way to its place
        if (guide) guide->UpdateOffset({});
        return isDone();
    });
}

}  // namespace game::screens
