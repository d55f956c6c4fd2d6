#pragma once

#include "ui/viewkit/RZUICanvas.h"
#include "ui/viewkit/RZUIPresentationController.h"

namespace game::ui {

// Shows a controller within a window over the presented screen, without a blur and without animation.
class RZUIOverFullScreenPresentationController : public RZUIPresentationController {
public:
    using RZUIPresentationController::RZUIPresentationController;
    Task<> Present(bool animated) override;
};

class RZUIModalItemHostingController : public RZUICanvasController {
public:
    RZUIModalItemHostingController() { SetTemplateName("UIModalItemHostingWindow"); }

    Task<> SetViewController(Ref<RZUIViewController> contentsViewController, bool animated = true);
    // Lays its window over the origin's view.
    void AttachTo(RZUIViewController& origin);

    Ref<IRZUIModalPresentationTransitionDelegate> TransitionDelegate;

protected:
    Task<> DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                  CancellationToken cancellationToken) override;
};

// Shows a controller as a small window beside its PopoverInfomation's source: above it, or below when there
// is no room.
class RZUIPopOverPresentationController final : public RZUIPresentationController {
public:
    using RZUIPresentationController::RZUIPresentationController;
    Task<> Present(bool animated) override;
};

class RZUIPopoverItemHostingController final : public RZUIModalItemHostingController {
public:
    RZUIPopoverItemHostingController() { SetTemplateName("UIPopoverItemHostingWindow"); }

    RZUIPopoverInfomation PresentationPopoverInfomation;

protected:
    void PlaceHosted(RZUIView& view) override;
};

}  // namespace game::ui
