#pragma once

#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "platform/event/PointerEvent.h"
#include "ui/tutorial/DragGuideController.h"
#include "ui/viewkit/RZUIViewController.h"
#include "usecases/home/OutGameDragProcessor.h"

namespace game::data {
class MstConst;
}
namespace game::ui {
struct IGlobalResourceSource;
struct IGuideIconProvider;
struct IScreenInteractionControl;
struct IUILayerRoot;
}  // namespace game::ui
namespace game::world {
struct IDioramaMarkerPresenter;
}

namespace game::screens {

class TrainingDragLayout;
class TrainingGround;
class TrainingGroundAnchorParam;
class TrainingGroundParent;
class TrainingMaterialList;
class TrainingPickup;
class TrainingSelection;

// Answers the page. During lessons somebody stands before the usual presenter.
struct ITrainingSelectMaterialViewDelegate {
    using Anchor = Ptr<TrainingGroundAnchorParam>;

    virtual ~ITrainingSelectMaterialViewDelegate() = default;
    virtual void OnInitialize() = 0;
    virtual void OnAppear() = 0;
    virtual void OnSelectedGroundAnchor(Anchor anchor) = 0;
    virtual void OnItemSelected(int index) = 0;
    virtual void OnSortSelected() = 0;
    virtual void OnSelectedPlacementTab(int index) = 0;
    virtual void OnBatchSelection() = 0;
    virtual void OnExecuteButtonClicked() = 0;
    virtual void OnBulkRankUpButtonClicked() = 0;
    virtual void OnDragItemStart(int index) = 0;
    virtual Task<> OnDragItemEnd(bool isCancel, CancellationToken token) = 0;
    virtual void OnDragModelStart(int order) = 0;
    virtual Task<> OnDragModelEnd(bool isCancel, CancellationToken token) = 0;
    virtual void OnBack() = 0;
    virtual void OnUpdate() = 0;  // each frame
};

// Whom to train, and with what: the player drags his characters or ornaments out of a list onto the training
// ground.
class TrainingSelectMaterialViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    struct Args {
        data::TrainingType TrainingType = data::TrainingType::Level;
    };
    const Args& Arguments() const { return *_arguments; }

    Ptr<TrainingDragLayout> Layout() const { return _layout; }
    Ptr<TrainingGround> Ground() const { return _ground; }

    void UpdateSelectDioramaMarker(Ptr<TrainingGroundAnchorParam> anchor);  // lights where a drop would go
    std::optional<Vector3> GetPickupPosition() const;  // before the finger; none without one
    void SetUpGuidBalloon();
    void PlayActiveBaseSlotGuideBalloon(bool active);
    void PlayActiveMaterialSlotGuideBalloon(bool active);

    // For lessons: they stay until the condition holds.
    Task<> CreateTutorialDragGuide(ui::DragPoint start, ui::DragPoint end, std::function<bool()> isDone,
                                   CancellationToken token);
    Task<> CreateTutorialTapGuide(Ptr<Rectangle> part, std::function<bool()> isDone);

    void UpdateByFrame() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewWillDisappear(bool animated) override;
    void ViewDidUnload() override;

private:
    using Anchor = Ptr<TrainingGroundAnchorParam>;

    void BindLayout();
    void BindDrag();
    void BindGround();
    void SetUpCameras();
    void UpdateDragging();
    void UpdateBulkRankUpButton();
    void MoveCarriedModel();
    int MarkerOf(const Anchor& anchor) const;

    Inject<Args> _arguments;
    Inject<ITrainingSelectMaterialViewDelegate> _viewDelegate;
    Inject<TrainingGroundParent> _trainingGroundParent;
    Inject<TrainingSelection> _selection;
    Inject<TrainingPickup> _pickup;
    Inject<TrainingMaterialList> _list;
    Inject<usecases::OutGameDragProcessor> _drag;
    Inject<world::IDioramaMarkerPresenter> _markers;
    Inject<data::MstConst> _mstConst;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<ui::IDragGuideController> _dragGuideController;
    Inject<ui::IGuideIconProvider> _guideIconProvider;
    Inject<Camera> _trainingCamera{"TrainingCamera"};

    Ptr<TrainingDragLayout> _layout;
    Ptr<TrainingGround> _ground;
    Ptr<Camera> _frontCamera;  // sees what the finger carries
    AsyncFlow::CancellableTaskTokenSource _baseSlotGuide, _materialSlotGuide;
    std::optional<bool> _isBulkRankUpForBase;  // as the button has it
};

}  // namespace game::screens
