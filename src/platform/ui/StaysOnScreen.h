#pragma once

#include "platform/math/Vector2.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace platform {

// Moves its rectangle sideways as far as the screen's edges ask, such as a balloon over somebody who stands
// there. Its tip stays where it points.
class StaysOnScreen final : public Component {
protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnLateUpdate() override;

private:
    float NeededShift(float shift) const;

    Serialized<Rectangle> _tip{"tip", Optional};
    Serialized<float> _margin{"margin", 16.0f};
    Vector2 _place;    // where it was put, as far as this component knows
    float _shift = 0;  // of that
};

}  // namespace platform
