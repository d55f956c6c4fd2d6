#include "screens/formation/FormationViewController.h"

#include <cmath>

#include "framework/async/AsyncFlow.h"
#include "framework/core/ServiceLocator.h"
#include "framework/core/TimeEx.h"
#include "framework/objects/ComponentExtension.h"
#include "framework/scenes/SceneTransition.h"
#include "platform/scene/Layers.h"
#include "platform/ui/Canvas.h"
#include "screens/diorama/DioramaCameraController.h"
#include "screens/formation/DiffStatus.h"
#include "screens/formation/FormationDioramaModule.h"
#include "screens/formation/FormationInventory.h"
#include "screens/routing/TabWireFrames.h"
#include "ui/effects/EffectManager.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "ui/widgets/UIGroupTab.h"
#include "ui/widgets/UIPlacementIconList.h"
#include "usecases/home/OutGameDragProcessor.h"
#include "world/models/DioramaSet.h"

namespace game::screens {

using Motion = DioramaCameraController::Motion;

static Ptr<ui::IGlobalMenuUIPresenter> GlobalMenu() {
    const auto ui = ui::GameUIManager::GetInstance(false);
    return ui ? ui->GlobalMenuUIPresenter : nullptr;
}

// The page counts as loaded as soon as its layout is there. Touches wait until the diorama stands.
Task<> FormationViewController::ViewDidLoad() {
    _layoutUI = co_await UILayoutFormation::Create(View()->GetSceneObject(), _uiLayerRoot, _tapGuard,
                                                   _userFormations);
    if (!_layoutUI) throw InvalidOperationException("The screen of teams has no layout");
    if (const auto cover = _formationWireFrame->AbandonCurrentTransition())
        AsyncFlow::Run(_formationWireFrame->EndCurrentTransition(cover));
    AsyncFlow::Run(Initialize(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

Task<> FormationViewController::Initialize() {
    ui::VignetteSortFilterSettingGlobal::SetWindowType(ui::SortFilterWindowType::FormationCharacter);
    SetUpCameras();
    _dioramaManager->SetPlacementType(DioramaPlacementType::Character);
    _dioramaManager->AddListener(Ptr<usecases::IFormationDioramaListener>(this));
    co_await _dioramaManager->SetupFormation(ViewToken());
    _cameraController->SetFocusPoint(_dioramaManager->GetCenterPoint());
    BindFooter();
    BindLayout();
    BindDrags();
    _layoutUI->InventoryTab()->Init(0);
    _delegate->OnInitialize();
    if (const auto footer = GlobalMenu()) footer->ToLastSibling();
    if (IsShowTeamUI)
        AsyncFlow::Run(ShowTeamUIWhenReady(), Ptr<IAsyncActivityControl>(_screenInteractionControl));
    AsyncFlow::Run(_formationIconPreloader->PreloadIcons(ViewToken()));
    _isInitialized = true;
}

void FormationViewController::SetUpCameras() {
    _cameraController = _mainCamera->GetSceneObject()->GetOrAddComponent<DioramaCameraController>();
    const auto front = FindSceneObject("FrontCamera");
    _frontCamera = front ? front->GetComponent<Camera>() : nullptr;
    auto* stack = CameraData::Of(_mainCamera)->Stack();
    if (!_frontCamera || !stack) return;
    CameraData::Of(_frontCamera)->SetKind(CameraKind::Overlay);
    stack->insert(stack->begin(), _frontCamera);  // under all that is flat
}

// A tap on another tab also saves the team.
void FormationViewController::BindFooter() {
    const auto footer = GlobalMenu();
    if (!footer) return;
    _footerEvent = footer->SelectedEvent();
    footer->SelectedEvent() = [self = Ptr<FormationViewController>(this), own = _footerEvent](int tab) {
        if (self) self->_delegate->OnSelectedGlobalMenu();
        if (own) own(tab);
    };
}

void FormationViewController::BindLayout() {
    auto& layout = *_layoutUI;
    const auto delegate = Ptr<IFormationViewDelegate>(_delegate);
    layout.OnItemSelected = [this](int index) {
        if (!IsDragging()) _delegate->OnItemTap(index);
    };
    layout.OnSortSelected = [delegate] { delegate->OnSortSelected(); };
    layout.OnSelectedListTab = [delegate](int tab) { delegate->OnSelectedPlacementTab(tab); };
    layout.OnChangeFormation = [delegate](int index) { delegate->OnChangeFormation(index, false, false); };
    layout.OnChangeFavorite = [delegate](int index) { delegate->OnChangeTeamFavorite(index); };
    layout.OnFormationEditEvent = [delegate](FormationEditEvent event) {
        delegate->OnFormationEditEvent(event);
    };
    layout.OnTeamEditMode = [this](bool on) {
        _delegate->OnTeamEditMode(on);
        OnTeamEditMode(on);
    };
    layout.OnTeamDetail = [this] { ShowTeamDetail(true); };
    layout.OnTeamDetailClose = [this] { ShowTeamDetail(false); };
    layout.OnDragItemEvent = [this](bool dragging, int index, Ptr<PointerEvent> event) {
        OnDragItemEvent(dragging, index, std::move(event));
    };
    layout.OnCharacterTap = [delegate](DioramaPlacementType type, const std::string& uniqueId) {
        delegate->OnCharacterTap(type, uniqueId);
    };
    layout.OnCharacterLongTap = [delegate](DioramaPlacementType type, const std::string& uniqueId) {
        delegate->OnCharacterLongTap(type, uniqueId);
    };
    layout.OnCloseTeamEdit = [delegate] { delegate->OnCloseTeamEdit(); };
    layout.OnBackKey = [delegate] { delegate->OnBackKey(); };
    layout.OnSelectedBackButton = [delegate] { delegate->OnCloseTeamChange(); };
    layout.OnShowTeamChangeBegan = [delegate] { return delegate->OnShowTeamChangeBegan(); };
}

Task<> FormationViewController::ShowTeamUIWhenReady() {
    const auto guard = _tapGuard->PostCanvasTapGuard();
    co_await wait::While([this] { return _layoutUI && _layoutUI->IsUISetting(); }, LoopTiming::Update,
                         ViewToken());
    _delegate->OnShowTeamUIAsFirst();
}

void FormationViewController::UpdateByFrame() {
    if (!_isInitialized) return;
    _delegate->OnUpdateByFrame();
    RZUIViewController::UpdateByFrame();
}

Task<> FormationViewController::ViewWillDisappear(bool animated) {
    if (_layoutUI) _layoutUI->OnDragItemEvent = nullptr;
    return RZUIViewController::ViewWillDisappear(animated);
}

void FormationViewController::ViewDidUnload() {
    _isInitialized = false;
    if (const auto effects = ui::EffectManager::Instance()) effects->Dispose();
    if (const auto layout = std::exchange(_layoutUI, nullptr)) layout->Dispose();
    if (const auto footer = GlobalMenu(); footer && _footerEvent) footer->SelectedEvent() = _footerEvent;
    _dragProcessor = nullptr;
    RZUIViewController::ViewDidUnload();
}

// Turning the diorama

void FormationViewController::InputProcess() {
    const auto input = ServiceLocator<ui::IGameInputService>::Instance();
    if (!input) return;
    input->UpdateInput();
    if (!_enableInput) return;
    if (input->IsTouchDown()) _isTouchDown = true;
    if (input->IsTouchUp() && std::exchange(_isTouchDown, false))
        _cameraController->RotateToDecelerate(RotationVelocity());
    if (input->IsTouch() && _isTouchDown)
        _cameraController->Rotate(RotationVelocity() * TimeEx::GameDeltaTime());
}

// A finger that circles the middle of the diorama turns it with itself.
float FormationViewController::RotationVelocity() const {
    const auto input = ServiceLocator<ui::IGameInputService>::Instance();
    const Vector3 center = _mainCamera->WorldToScreenPoint(_dioramaManager->GetCenterPoint());
    const Vector2 finger = input->CurrentTouchPos(), velocity = input->InputVelocity();
    return (center.y >= finger.y ? velocity.x : -velocity.x) +
           (center.x <= finger.x ? velocity.y : -velocity.y);
}

void FormationViewController::ResetCamera() {
    _cameraController->ResetRotate();
    _cameraController->ResetPosition();
}

// Drags

void FormationViewController::BindDrags() {
    _dragProcessor = New<usecases::OutGameDragProcessor>();
    auto& drags = *_dragProcessor;
    drags.SetDragItemValid([this](int index) { return _delegate->IsDragItemValid(index); });
    drags.SetDragModelValid([this](int order) { return _delegate->IsDragModelValid(order); });
    drags.OnDragItemStart = [this](int index) {
        BeginDrag();
        _delegate->OnDragItemStart(index);
    };
    drags.OnDragModelStart = [this](int order) {
        _delegate->OnDragModelStart(order);
        _layoutUI->SetButtonEnable(false);
        BeginDrag();
    };
    drags.OnDragItemEnd = [this](bool isCancel) {
        const auto layer = _dragProcessor->LayerUnderFinger();
        _delegate->OnDragItemEnd(isCancel && layer, layer);
    };
    drags.OnDragModelEnd = [this](bool isCancel) {
        _delegate->OnDragModelEnd(isCancel, _draggingLayer);  // the finger has gone already
    };
}

bool FormationViewController::IsDragging() const { return _dragProcessor && _dragProcessor->IsDragging(); }

void FormationViewController::BeginDrag() {
    _cameraController->PlayMotion(Motion::Editing);
    if (const auto footer = GlobalMenu()) AsyncFlow::Run(footer->Hide(false));
    _enableInput = _isTouchDown = false;
    _draggingLayer = Layers::Default;
    _placeUnderDragged = nullptr;
}
void FormationViewController::DragEnd() {
    _layoutUI->DragEnd();
    _layoutUI->SetButtonEnable(true);
    _cameraController->PlayMotion(Motion::Normal);
    if (const auto footer = GlobalMenu()) footer->Show(false);
    _isCreatedPickup = false;
    _enableInput = true;
}
void FormationViewController::DisposePlacement() {
    _dioramaManager->PickupCancel();
    DragEnd();
}

// A second finger ends a drag and keeps others from beginning, but the first one is still seen to let go.
bool FormationViewController::IgnoresDrag(bool isBeginning) {
    return _dioramaManager->IsBusy() || (_dragProcessor->CancelByMultiTap() && isBeginning);
}
void FormationViewController::OnDragItemEvent(bool dragging, int index, Ptr<PointerEvent> event) {
    if (IgnoresDrag(dragging)) return;
    _dragProcessor->SetDragItemEvent(dragging, index, std::move(event));
    _dioramaManager->EnableAnchorCollision(!dragging);
}
void FormationViewController::DragDioramaAnchor(const Anchor& anchor, bool on, Ptr<PointerEvent> event) {
    if (IgnoresDrag(on)) return;
    _delegate->OnSelectedPlacementTab(static_cast<int>(anchor->Type()));
    _dragProcessor->SetDragModelEvent(on, anchor->Order(), std::move(event));
    _dioramaManager->EnableAnchorCollision(!on);
}

void FormationViewController::ShowPickup() {
    _dioramaManager->SetPickupPosition({0, 0, 100000});  // out of sight until he follows the finger
    _isCreatedPickup = true;
}

void FormationViewController::DragItemProcess() {
    if (_dioramaManager->IsBusy() || !_dragProcessor->UpdateDragItem() || !_dragProcessor->IsDragItemMode())
        return;
    UpdateLeaderMarkUI();
    if (_isCreatedPickup) PickupProcess();
}
void FormationViewController::DragModelProcess() {
    if (!_dragProcessor->IsDragModelMode() || _dioramaManager->IsBusy()) return;
    UpdateLeaderMarkUI();
    PickupProcess();
}

void FormationViewController::PickupProcess() {
    constexpr float c_beforeTheCamera = 50;
    const auto& finger = _dragProcessor->DragData();
    if (!finger) return;
    const auto camera = _frontCamera ? _frontCamera : Ptr<Camera>(_mainCamera);
    const auto view = _mainCamera->GetTransform();
    camera->GetTransform()->SetPositionAndRotation(view->Position(), view->Rotation());
    _dioramaManager->SetPickupPosition(
        camera->ScreenToWorldPoint({finger->position.x, finger->position.y, c_beforeTheCamera}));
    _draggingLayer = _dragProcessor->LayerUnderFinger();
    _placeUnderDragged = _dioramaManager->GetAnchor(_mainCamera->ScreenPointToRay(finger->position));
    if (!_draggingLayer) _delegate->OnDisablePickup();
    _layoutUI->PlayPutAwayMotion(_draggingLayer == Layers::UI);
}

// Over the list a cube stands for him.
void FormationViewController::UpdateCube() {
    const auto& finger = _dragProcessor->DragData();
    if (_isCreatedPickup || _dragProcessor->IsDragModelMode()) {
        const bool isOverUI = _dragProcessor->LayerUnderFinger() == Layers::UI;
        _layoutUI->ShowCube(isOverUI);
        _dioramaManager->PickupSetActive(!isOverUI);
    }
    if (finger) _layoutUI->SetCubeScreenPosition(finger->position);
}

void FormationViewController::UpdateLeaderMarkUI() {
    const auto anchor = _dioramaManager->GetDioramaCenterAnchor();
    const auto canvas = RectangleOf(*View())->GetRootCanvas();
    if (!anchor || !canvas) return;
    const Vector3 above =
        _mainCamera->WorldToScreenPoint(anchor->GetTransform()->Position() + Vector3::Up * 5);
    if (const auto point = RectangleOf(*View())->ScreenToWorldPoint({above.x, above.y}, canvas->GetCamera()))
        _layoutUI->SetLeaderMarkPosition(*point);
}

// Details and the choice of the team

void FormationViewController::ShowTeamDetail(bool isShown) {
    if (_layoutUI->IsPlayingUILayoutInOutAnimation() || isShown == _isShowTeamDetail) return;
    _isShowTeamDetail = isShown;
    _cameraController->IsTurnable = !isShown || !_isEditMode;
    if (!_isEditMode) _dioramaManager->EnableAnchorCollision(!isShown);
    if (isShown) {
        _layoutUI->ShowTeamDetails();
    } else {
        _layoutUI->HideTeamDetails();
    }
}
void FormationViewController::OnTeamEditMode(bool on) {
    _cameraController->IsTurnable = true;
    _isEditMode = on;
    _dioramaManager->EnableAnchorCollision(!on);
}

// What happens on the diorama

bool FormationViewController::IgnoresAnchors() {
    return !_dragProcessor || _dioramaManager->IsBusy() || _dragProcessor->CancelByMultiTap() ||
           (!_isCreatedPickup && !_dragProcessor->IsDragModelMode());
}
void FormationViewController::OnDioramaEnterAnchor(Anchor anchor) {
    if (!IgnoresAnchors()) _delegate->OnDioramaEnterAnchor(std::move(anchor));
}
void FormationViewController::OnDioramaExitAnchor(Anchor anchor) {
    if (!IgnoresAnchors()) _delegate->OnDioramaExitAnchor(std::move(anchor));
}
void FormationViewController::OnSelectedDioramaAnchor(Anchor anchor) {
    if (_dragProcessor && !_dragProcessor->IsDragModelMode() && !_dragProcessor->IsDragItemMode())
        _delegate->OnSelectedDioramaAnchor(std::move(anchor));
}
void FormationViewController::OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) {
    if (_dragProcessor) _delegate->OnDragDioramaAnchor(std::move(anchor), on, std::move(event));
}
void FormationViewController::OnBusyChanged(bool isBusy) {
    if (_layoutUI) _layoutUI->SetButtonEnable(!isBusy);
}
Task<> FormationViewController::OnChangeTeamPower(bool isPlayPowerUp) {
    return _isInitialized ? _delegate->OnChangeTeamPower(isPlayPowerUp) : Task<>();
}
void FormationViewController::OnChangedFormation() {
    if (_isInitialized) _delegate->OnChangedFormation();
}
void FormationViewController::OnNotifyNoChangeDioramaForLeader() {
    _delegate->OnNotifyNoChangeDioramaForLeader();
}

Task<> FormationViewController::CreateTutorialDragGuide(ui::DragPoint start, ui::DragPoint end,
                                                        std::function<bool()> isDone) {
    const auto token = ViewToken();
    const auto guide =
        co_await _dragGuideController->Appear(std::move(start), std::move(end), nullptr, token);
    co_await wait::Until(std::move(isDone), LoopTiming::Update, token);
}

}  // namespace game::screens
