/*
 * Forwards the pointer, drag and selection events of one scene object to a single observer
 * component. Each NotifyOn method names one handler of an observer interface, and Notify calls it
 * if the observer implements that interface. CallInitialize has to set the observer first; until
 * then events are dropped.
 */
#include "ui/viewkit/UIEventNotifier.h"

#include "platform/event/EventSystem.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<UIClickEventNotifier> s_click;
static const ComponentType<UIPressEventNotifier> s_press;
static const ComponentType<UISelectEventNotifier> s_select;

void UIEventNotifier::CallInitialize(Ptr<Component> target) {
    CallInitialize();
    _notifyTarget = std::move(target);
}

template <class Interface, class... Parameters, class... Args>
void UIEventNotifier::Notify(void (Interface::*event)(const Ptr<SceneObject>&, Parameters...), Args... args) {
    if (!_notifyTarget) return;
    // The cast decides at run time: an observer with only IEventDrag gets the drag calls, while a
    // click ends here without an error. The sender passed on is this notifier's object, not the
    // observer's.
    if (auto* observer = dynamic_cast<Interface*>(_notifyTarget.Get()))
        (observer->*event)(GetSceneObject(), args...);
}

void UIEventNotifier::NotifyOnPointerClick() { Notify(&IEventPointerClick::OnPointerClickHandler); }
void UIEventNotifier::NotifyOnPointerEnter() { Notify(&IEventPointerCursor::OnPointerEnterHandler); }
void UIEventNotifier::NotifyOnPointerExit() { Notify(&IEventPointerCursor::OnPointerExitHandler); }
void UIEventNotifier::NotifyOnPointerDown() { Notify(&IEventPointerPress::OnPointerDownHandler); }
void UIEventNotifier::NotifyOnPointerUp() { Notify(&IEventPointerPress::OnPointerUpHandler); }
void UIEventNotifier::NotifyOnDragStart() { Notify(&IEventDrag::OnDragStartHandler); }
void UIEventNotifier::NotifyOnDrag(Vector2 delta) { Notify(&IEventDrag::OnDragHandler, delta); }
void UIEventNotifier::NotifyOnDragEnd() { Notify(&IEventDrag::OnDragEndHandler); }
void UIEventNotifier::NotifyOnSelect(bool selected) { Notify(&IEventSelect::OnSelectHandler, selected); }

void UIPressEventNotifier::OnPointerDown(PointerEvent&) {
    // The selection is made before the observer hears of the press; without a current EventSystem
    // only the notification is sent.
    if (const auto events = EventSystem::Current()) events->SetSelected(GetSceneObject());
    NotifyOnPointerDown();
}

}  // namespace game::ui
