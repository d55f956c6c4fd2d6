#pragma once

#include "platform/template/Serialized.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

class RZUIWindow : public RZUIView {};

// A view that hosts other controllers' views, as a canvas does and every window over a screen.
class RZUICanvas : public RZUIWindow {
public:
    static const std::vector<Ptr<RZUICanvas>>& Canvases();  // in the order of their creation
    static Ptr<RZUICanvas> Main();                          // the first one; none without any

    Ptr<Canvas> GetCanvas() const;  // on its own object

    Ptr<RZUIViewController> RootViewController();                    // made at the first read
    void SetRootViewController(Ref<RZUIViewController> controller);  // unloads the one before

    // A new place for the view of a hosted controller.
    Ptr<RZUIView> CreateWrapContainer();

protected:
    virtual Ref<RZUIViewController> CreateDefualtRootViewController();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    Serialized<SceneObject> _wrapContainerTemplate{"wrapContainerTemplate", Optional};
    Ptr<RZUIViewController> _rootViewController;  // owned as every view owns its controller
};

// Shows one controller at a time in a canvas. Animated, it dissolves into what lies behind.
class RZUICanvasController : public RZUIViewControllerOf<RZUICanvas> {
protected:
    Task<> PresentChildController(Ref<RZUIViewController> controller, bool animated) override;
    Task<> DismissChildController(Ref<RZUIViewController> controller, bool animated,
                                  CancellationToken cancellationToken) override;
    virtual void PlaceHosted(RZUIView& view) {}  // where it lies in the canvas

private:
    Ptr<RZUIView> _wrapContainer;
};

}  // namespace game::ui
