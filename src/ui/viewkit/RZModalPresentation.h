#pragma once

#include "ui/viewkit/RZUICanvas.h"
#include "ui/viewkit/RZUIPresentationController.h"

namespace game::ui {

// Lies over a screen and stands for the modal that is shown there: it goes with that screen, and takes the
// modal along.
class RZUIModalItemHostingWindow : public RZUICanvas {};

// How nearly all modals are shown: over the presented screen, but on a canvas of its delegate's choice, with
// a blur and a background behind it.
class RZModalPresentationController final : public RZUIPresentationController {
public:
    RZModalPresentationController(Ptr<RZUIViewController> presented, Ref<RZUIViewController> presenting,
                                  Ref<IModalBlur> modalBlur, Ref<IModalRoot> modalRoot, bool isSwitchWindow,
                                  std::function<void()> onPresentationTransitionWillBegin = nullptr);

    Task<> Present(bool animated) override;
    void PresentationTransitionWillBegin() override;

private:
    Ref<IModalBlur> _modalBlur;
    Ref<IModalRoot> _modalRoot;
    bool _isSwitchWindow;  // the screen below goes away meanwhile
    std::function<void()> _onPresentationTransitionWillBegin;
};

// The controller of one such window, and parent of the modal in it.
class RZModalItemHostingController final : public RZUIViewControllerOf<RZUIModalItemHostingWindow> {
public:
    RZModalItemHostingController(Ptr<SceneObject> root, Ref<IModalBlur> modalBlur, bool isSwitchWindow);

    Task<> SetViewController(Ptr<RZUIViewController> presentedViewController,
                             Ref<RZUIViewController> itemViewController, bool animated = true);
    void ViewDidUnload() override;

    Ref<IRZUIModalPresentationTransitionDelegate> TransitionDelegate;

protected:
    Task<> DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                  CancellationToken cancellationToken) override;

private:
    Task<> Appear(Ref<RZUIViewController> controller, bool animated);
    void TakeAway(Ref<RZUIViewController> controller);
    Task<> Disappear(Ref<RZUIViewController> controller, bool animated);
    Task<> DisappearAnimated(Ptr<RZUIView> view);
    Task<> LeaveWindow(bool animated);
    void DisposeBlur();
    static Task<> PlayAppearanceSchemas(Ptr<RZUIView> controllerView, bool isAppearing);

    Ptr<SceneObject> _root;
    Ref<IModalBlur> _modalBlur;
    Ptr<RZUIViewController> _presentedViewController;
    Ptr<RZUIView> _wrapContainer;
    AutoReleaseHandle _blur;
    bool _isSwitchWindow;
    bool _isDismissing = false;
    bool _calledDismissalTransitionWillBegin = false;
    bool _calledDismissalTransitionDidEnd = false;
};

}  // namespace game::ui
