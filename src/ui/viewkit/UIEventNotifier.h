/*
 * Lets one component listen to the input events of another object. The observer implements those
 * of the small interfaces that it needs, and a notifier on the sending object turns event
 * callbacks into calls on them. The three derived notifiers cover click, press and selection. They
 * do not raise the enter, exit and drag events, for which the base offers public methods to call.
 */
#pragma once

#include "platform/event/PointerEvent.h"
#include "ui/viewkit/UIComponentBase.h"

namespace game::ui {

// What an observer hears of another object's events; the sender is that object.
struct IEventPointerClick {
    virtual ~IEventPointerClick() = default;
    virtual void OnPointerClickHandler(const Ptr<SceneObject>& sender) = 0;
};
struct IEventPointerPress {
    virtual ~IEventPointerPress() = default;
    virtual void OnPointerDownHandler(const Ptr<SceneObject>& sender) = 0;
    virtual void OnPointerUpHandler(const Ptr<SceneObject>& sender) = 0;
};
struct IEventPointerCursor {
    virtual ~IEventPointerCursor() = default;
    virtual void OnPointerEnterHandler(const Ptr<SceneObject>& sender) = 0;
    virtual void OnPointerExitHandler(const Ptr<SceneObject>& sender) = 0;
};
struct IEventDrag {
    virtual ~IEventDrag() = default;
    virtual void OnDragStartHandler(const Ptr<SceneObject>& sender) = 0;
    virtual void OnDragHandler(const Ptr<SceneObject>& sender, Vector2 delta) = 0;
    virtual void OnDragEndHandler(const Ptr<SceneObject>& sender) = 0;
};
struct IEventSelect {
    virtual ~IEventSelect() = default;
    virtual void OnSelectHandler(const Ptr<SceneObject>& sender, bool selected) = 0;
};

// Passes its object's events to the observer, as far as that one has an interface for them.
class UIEventNotifier : public UIComponentBase {
public:
    using UIComponentBase::CallInitialize;
    // Runs the base's initialization first and then stores the observer. The using line above
    // keeps the version without parameters visible, which this overload would otherwise hide.
    void CallInitialize(Ptr<Component> target);

    void NotifyOnPointerClick();
    void NotifyOnPointerEnter();
    void NotifyOnPointerExit();
    void NotifyOnPointerDown();
    void NotifyOnPointerUp();
    void NotifyOnDragStart();
    void NotifyOnDrag(Vector2 delta);
    void NotifyOnDragEnd();
    void NotifyOnSelect(bool selected);

private:
    template <class Interface, class... Parameters, class... Args>
    void Notify(void (Interface::*event)(const Ptr<SceneObject>&, Parameters...), Args... args);

    // Held as a plain Component so that any kind can observe; which events reach it is found out
    // by a cast at each call.
    Ptr<Component> _notifyTarget;
};

class UIClickEventNotifier : public UIEventNotifier, public IPointerClickHandler {
public:
    void OnPointerClick(PointerEvent&) override { NotifyOnPointerClick(); }
    virtual void OnClick() { NotifyOnPointerClick(); }  // for a button's listener
};

class UIPressEventNotifier : public UIEventNotifier, public IPointerDownHandler, public IPointerUpHandler {
public:
    void OnPointerDown(PointerEvent& event) override;  // also selects its object
    void OnPointerUp(PointerEvent&) override { NotifyOnPointerUp(); }
    // True reports a press and false a release. Unlike OnPointerDown, this does not select the
    // object.
    virtual void OnPress(bool ispress) { ispress ? NotifyOnPointerDown() : NotifyOnPointerUp(); }
};

class UISelectEventNotifier : public UIEventNotifier, public ISelectHandler, public IDeselectHandler {
public:
    void OnSelect() override { NotifyOnSelect(true); }
    void OnDeselect() override { NotifyOnSelect(false); }
    // For callers that have the state as a value. It only reports; the selection itself is not
    // changed here.
    virtual void OnSelect(bool selected) { NotifyOnSelect(selected); }
};

}  // namespace game::ui
