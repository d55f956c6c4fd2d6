#pragma once

#include "platform/ui/Canvas.h"
#include "ui/viewkit/ViewTransition.h"

// The older kit of views. Its names differ from those of the newer one only by the prefix.
namespace game::ui::legacy {

using UIComponent = RZUIComponent;
using IViewLifecycleDelegate = IRZViewLifecycleDelegate;

// A view whose switches aren't counted, and that animates itself when its object has an animator.
class UIView : public RZUIView {
public:
    void SetInteractable(bool interactable) { ViewGroup()->SetInteractable(interactable); }
    void SetBlockRaycast(bool block) { ViewGroup()->SetBlocksTouches(block); }

    // Calls back when the animation is complete; at once when there is none.
    virtual void Animate(std::string_view name, std::function<void()> completion = nullptr);
    bool IsAnimateAvailable() const override;  // only while it is waited for

protected:
    void ExecuteInitialize() override;

private:
    Ptr<RZUIAnimatorObserver> _animatorObserver;
};

class UIWindow : public UIView {};

// Of all buttons that are bound here, only one acts in a frame.
class ButtonClickEventExtension {
public:
    static Subscription AddListenerAsExclusive(Event<>& clicked, Ptr<Object> owner,
                                               std::function<void()> action);
};

}  // namespace game::ui::legacy
