#pragma once

#include "platform/camera/Camera.h"
#include "platform/object/Implements.h"
#include "screens/formation/IFormationViewDelegate.h"
#include "ui/tutorial/DragGuideController.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/home/DioramaFormation.h"

namespace game::ui {
struct IScreenInteractionControl;
}
namespace game::usecases {
class OutGameDragProcessor;
}

namespace game::screens {

class DioramaCameraController;
class FormationDioramaModule;
class FormationIconPreloader;
struct IFormationWireFrame;

// The screen where the player puts his teams together. It turns what fingers do into drags, taps and turns of
// the diorama; what they mean is the delegate's business.
class FormationViewController final : public ui::RZUIViewControllerOf<ui::RZUIView>,
                                      public Implements<usecases::IFormationDioramaListener> {
public:
    using Anchor = IFormationViewDelegate::Anchor;

    bool IsShowTeamUI = false;  // opens on the choice of the team; set before the view is loaded

    Ptr<UILayoutFormation> Layout() const { return _layoutUI; }
    bool IsDragging() const;
    void ResetCamera();

    // What a delegate does in each frame, as far as it allows it
    void DragItemProcess();
    void DragModelProcess();
    void UpdateCube();
    void InputProcess();

    void DragDioramaAnchor(const Anchor& anchor, bool on, Ptr<PointerEvent> event);
    Anchor PlaceUnderDragged() const { return _placeUnderDragged; }  // also one that isn't for him
    void ShowPickup();  // the one who was taken from the list has his model now
    void DragEnd();
    void DisposePlacement();
    void OnTeamEditMode(bool on);

    // Shows how to drag somebody, until the condition holds.
    Task<> CreateTutorialDragGuide(ui::DragPoint start, ui::DragPoint end, std::function<bool()> isDone);

    void OnDioramaEnterAnchor(Anchor anchor) override;
    void OnDioramaExitAnchor(Anchor anchor) override;
    void OnBusyChanged(bool isBusy) override;
    Task<> OnChangeTeamPower(bool isPlayPowerUp) override;
    void OnChangedFormation() override;
    void OnSelectedDioramaAnchor(Anchor anchor) override;
    void OnDragDioramaAnchor(Anchor anchor, bool on, Ptr<PointerEvent> event) override;
    void OnNotifyNoChangeDioramaForLeader() override;

    void UpdateByFrame() override;
    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillDisappear(bool animated) override;

private:
    Task<> Initialize();
    void BindLayout();
    void BindFooter();
    void BindDrags();
    void SetUpCameras();
    Task<> ShowTeamUIWhenReady();
    void ShowTeamDetail(bool isShown);
    bool IgnoresDrag(bool isBeginning);
    void OnDragItemEvent(bool dragging, int index, Ptr<PointerEvent> event);
    void BeginDrag();
    void PickupProcess();
    void UpdateLeaderMarkUI();
    float RotationVelocity() const;
    bool IgnoresAnchors();

    Inject<Camera> _mainCamera{"FormationBaseCamera"};
    Inject<FormationDioramaModule> _dioramaManager;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::ITapGuard> _tapGuard;
    Inject<FormationIconPreloader> _formationIconPreloader;
    Inject<IFormationViewDelegate> _delegate;
    Inject<ui::IDragGuideController> _dragGuideController;
    Inject<IFormationWireFrame> _formationWireFrame;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<data::UserFormations> _userFormations;

    Ref<usecases::OutGameDragProcessor> _dragProcessor;
    Ptr<UILayoutFormation> _layoutUI;
    Ptr<DioramaCameraController> _cameraController;
    Ptr<Camera> _frontCamera;                      // shows who is held, over the diorama
    std::function<void(int tab)> _footerEvent;     // the footer's own, without this screen
    IFormationViewDelegate::Layer _draggingLayer;  // of what was last under him
    Anchor _placeUnderDragged;
    bool _isInitialized = false;
    bool _isTouchDown = false;
    bool _enableInput = true;  // fingers turn the diorama
    bool _isEditMode = false;  // all teams are shown
    bool _isCreatedPickup = false;
    bool _isShowTeamDetail = false;
};

}  // namespace game::screens
