#include "platform/widget/Button.h"

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Button> s_buttonType;
static const ComponentType<EventTrigger> s_eventTriggerType;

void Button::Click() {
    if (IsActiveAndEnabled() && IsInteractable()) _clicked.Raise();
}

void Button::OnPointerClick(PointerEvent&) { Click(); }

void EventTrigger::Raise(PointerEventKind kind, PointerEvent& event) {
    if (const auto found = _events.find(kind); found != _events.end()) found->second.Raise(event);
}

}  // namespace platform
