#pragma once

#include "platform/scene/SceneObject.h"
#include "ui/common/UILayers.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {

// Hears of the steps in which a modal appears and goes.
struct IRZUIModalPresentationTransitionDelegate {
    virtual ~IRZUIModalPresentationTransitionDelegate() = default;
    virtual void PresentationTransitionWillBegin() = 0;
    virtual void PresentationTransitionDidEnd(bool completed) = 0;
    virtual void DismissalTransitionWillBegin() = 0;
    virtual void DismissalTransitionDidEnd(bool completed) = 0;
};

// Shows one controller over another in a certain style. The one on the screen is "presented", the one that
// comes is "presenting".
class RZUIPresentationController : public Object, public IRZUIModalPresentationTransitionDelegate {
public:
    RZUIPresentationController(Ptr<RZUIViewController> presented, Ref<RZUIViewController> presenting)
        : presentedViewController(std::move(presented)), presentingViewController(std::move(presenting)) {}

    virtual Task<> Present(bool animated) = 0;
    void PresentationTransitionWillBegin() override {}
    void PresentationTransitionDidEnd(bool completed) override {}
    void DismissalTransitionWillBegin() override {}
    void DismissalTransitionDidEnd(bool completed) override {}

protected:
    Ptr<RZUIViewController> presentedViewController;
    Ref<RZUIViewController> presentingViewController;  // until it has a parent
};

// Chosen by the screen that shows a modal: on which canvas it lies and what is seen behind it.
struct IRZUIModalPresentationDelegate {
    virtual ~IRZUIModalPresentationDelegate() = default;
    virtual Ref<RZUIPresentationController> GetModalPresentationController(
        Ptr<RZUIViewController> presented, Ref<RZUIViewController> presenting) = 0;
};

// What plays behind a modal while the handle is held.
struct IModalBlur {
    virtual ~IModalBlur() = default;
    [[nodiscard]] virtual AutoReleaseHandle PlayBgEffectFor(Ptr<SceneObject> front) = 0;
};
// Where a modal's view lies.
struct IModalRoot {
    virtual ~IModalRoot() = default;
    [[nodiscard]] virtual UIRootHolderRef RootHolder() = 0;
};

// As the presenting controller's style asks.
Ref<RZUIPresentationController> MakePresentationController(Ptr<RZUIViewController> presented,
                                                           Ref<RZUIViewController> presenting);

}  // namespace game::ui
