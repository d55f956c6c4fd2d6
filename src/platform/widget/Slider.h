#pragma once

#include "platform/record/Enum.h"
#include "platform/widget/Selectable.h"

namespace platform {

// Where the values grow to.
ENUM(BarDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom);

// Chooses a value along a line.
class Slider final : public Selectable, public IDragPrepareHandler, public IDragHandler {
public:
    float Value() const { return _value; }
    void SetValue(float value) { Change(value, true); }
    void SetValueSilently(float value) { Change(value, false); }
    void SetRange(float min, float max, bool isWhole = false);
    float Min() const { return _min; }
    float Max() const { return _max; }
    float Share() const;  // 0 to 1
    BarDirection Direction() const { return _direction; }
    void SetDirection(BarDirection direction);
    Event<float>& Changed() { return _changed; }

    // The parts that show the value; the handle moves inside the rectangle around it.
    void SetParts(Ptr<Rectangle> fill, Ptr<Rectangle> handle);
    Ptr<Rectangle> Fill() const { return _fill; }

    void OnPointerDown(PointerEvent& event) override;
    void OnDragPrepare(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnAnimated() override;

private:
    void Change(float value, bool isTold);
    void Follow(const PointerEvent& event);
    void Show();

    Serialized<float> _min{"min"}, _max{"max", 1.0f}, _value{"value"};
    Serialized<bool> _isWhole{"whole"};
    Serialized<BarDirection> _direction{"direction"};
    Serialized<Rectangle> _fill{"fill", Optional}, _handle{"handle", Optional};
    float _shown = 0;  // the value, before an animation changed it
    Event<float> _changed;
};

// Shows which part of something long is seen, and moves it.
class ScrollBar final : public Selectable, public IDragPrepareHandler, public IDragHandler {
public:
    float Value() const { return _value; }  // 0 to 1
    void SetValue(float value);
    void SetValueSilently(float value);
    float HandleSize() const { return _size; }  // the part that is seen, 0 to 1
    void SetHandleSize(float size);
    BarDirection Direction() const { return _direction; }
    void SetDirection(BarDirection direction);
    void SetHandle(Ptr<Rectangle> handle);
    Event<float>& Changed() { return _changed; }

    void OnPointerDown(PointerEvent& event) override;
    void OnDragPrepare(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnAnimated() override { SetValueSilently(_value); }

private:
    float PlaceOf(const PointerEvent& event) const;  // along the bar, 0 to 1
    void Show();

    Serialized<float> _value{"value"}, _size{"size", 0.2f};
    Serialized<BarDirection> _direction{"direction"};
    Serialized<Rectangle> _handle{"handle", Optional};
    float _grabbed = 0;  // from the handle's start
    Event<float> _changed;
};

}  // namespace platform
