#pragma once

#include "battle/control/VirtualPad.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/task/Task.h"
#include "platform/widget/VirtualStick.h"

namespace game::screens {

// For touches on the pad that begin over a button. The layout draws its buttons over the pad, so that the pad
// never has to ask.
struct IVirtualPadThroughButtonInputter {
    virtual ~IVirtualPadThroughButtonInputter() = default;
    virtual bool OnThroughTapBegin(PointerEvent& eventData) = 0;  // true: there is a button
    virtual void OnThroughTapCancel(PointerEvent& eventData) = 0;
    virtual void OnThroughTapUp(PointerEvent& eventData) = 0;
};

struct IVirtualPadSetter {
    virtual ~IVirtualPadSetter() = default;
    virtual void Setup(Ptr<VirtualStick> virtualPad,
                       Ptr<IVirtualPadThroughButtonInputter> throughButtonInputter) = 0;
};

// Tells what the finger on the stick does; while it holds the stick, once in every frame.
class VirtualPad final : public Object, public Implements<battle::IVirtualPad, IVirtualPadSetter> {
public:
    static constexpr float GreyOutAlpha = 0.4f, EnableAlpha = 1;

    void Setup(Ptr<VirtualStick> virtualPad,
               Ptr<IVirtualPadThroughButtonInputter> throughButtonInputter) override;

    Event<const battle::VirtualPadEventData&>& EventAction() override { return _eventAction; }
    Vector2 DraggedVec() const override { return _draggedVec; }
    Vector2 TouchedPos() const override { return _touchedPos; }
    bool IsDragged() const override { return _isDragged; }
    bool TappedPad() const override { return _tappedPad; }
    void SetActive(bool active) override;
    void SetGreyOut(bool greyOut) override;
    AutoReleaseHandle AutoReleaseDisable() override;
    void Reset() override { AutoReleaseDisable()->Dispose(); }

private:
    void OnPressed(const PointerEvent& event);
    void OnDragged(const PointerEvent& event, Vector2 direction);
    void OnReleased(const PointerEvent& event, bool isCanceled);
    Task<> RepeatDrag();

    Ptr<VirtualStick> _virtualPad;
    Event<const battle::VirtualPadEventData&> _eventAction;
    std::shared_ptr<AutoReleaseProvider<>> _disabling;
    battle::VirtualPadEventData _drag;  // the latest
    int64_t _dragFrame = 0;             // in which it came
    bool _isRepeating = false;
    Vector2 _draggedVec, _touchedPos;
    bool _isDragged = false;
    bool _tappedPad = false;
};

// Where the player doesn't steer.
class DummyVirtualPad final : public Object, public Implements<battle::IVirtualPad, IVirtualPadSetter> {
public:
    void Setup(Ptr<VirtualStick>, Ptr<IVirtualPadThroughButtonInputter>) override {}
    Event<const battle::VirtualPadEventData&>& EventAction() override { return _eventAction; }
    Vector2 DraggedVec() const override { return {}; }
    Vector2 TouchedPos() const override { return {}; }
    bool IsDragged() const override { return false; }
    bool TappedPad() const override { return false; }
    void SetActive(bool) override {}
    void SetGreyOut(bool) override {}
    AutoReleaseHandle AutoReleaseDisable() override { return nullptr; }
    void Reset() override {}

private:
    Event<const battle::VirtualPadEventData&> _eventAction;
};

}  // namespace game::screens
