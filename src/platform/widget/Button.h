#pragma once

#include <map>

#include "platform/widget/Selectable.h"

namespace platform {

// Calls its listeners when it is tapped.
class Button : public Selectable, public IPointerClickHandler {
public:
    // Listeners that code adds; clear it to remove them all.
    Event<>& Clicked() { return _clicked; }
    void Click();  // as a tap does

    void OnPointerClick(PointerEvent& event) override;

protected:
    bool GivesWay() const override { return true; }

private:
    Event<> _clicked;
};

enum class PointerEventKind { Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag };

// Gives code every pointer event of its object.
class EventTrigger final : public Component,
                           public IPointerDownHandler,
                           public IPointerUpHandler,
                           public IPointerClickHandler,
                           public IPointerEnterHandler,
                           public IPointerExitHandler,
                           public IBeginDragHandler,
                           public IDragHandler,
                           public IEndDragHandler {
public:
    Event<PointerEvent&>& On(PointerEventKind kind) { return _events[kind]; }
    void Clear() { _events.clear(); }

    void OnPointerDown(PointerEvent& event) override { Raise(PointerEventKind::Down, event); }
    void OnPointerUp(PointerEvent& event) override { Raise(PointerEventKind::Up, event); }
    void OnPointerClick(PointerEvent& event) override { Raise(PointerEventKind::Click, event); }
    void OnPointerEnter(PointerEvent& event) override { Raise(PointerEventKind::Enter, event); }
    void OnPointerExit(PointerEvent& event) override { Raise(PointerEventKind::Exit, event); }
    void OnBeginDrag(PointerEvent& event) override { Raise(PointerEventKind::BeginDrag, event); }
    void OnDrag(PointerEvent& event) override { Raise(PointerEventKind::Drag, event); }
    void OnEndDrag(PointerEvent& event) override { Raise(PointerEventKind::EndDrag, event); }

private:
    void Raise(PointerEventKind kind, PointerEvent& event);

    std::map<PointerEventKind, Event<PointerEvent&>> _events;
};

}  // namespace platform
