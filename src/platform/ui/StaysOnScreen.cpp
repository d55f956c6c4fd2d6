#include "platform/ui/StaysOnScreen.h"

#include <algorithm>

#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"

namespace platform {

static const ComponentType<StaysOnScreen> s_staysOnScreen;

// In the space of the rectangle around it.
float StaysOnScreen::NeededShift(float shift) const {
    const auto own = RectangleOf(*this), outer = own->ParentRectangle();
    const auto canvas = own->GetRootCanvas();
    if (!outer || !canvas) return 0;
    const auto screen = canvas->GetRectangle()->WorldCorners(), corners = own->WorldCorners();
    const auto at = [&](const Vector3& world) { return outer->InverseTransformPoint(world).x; };
    const float left = at(corners[0]) - shift - at(screen[0]) - _margin,
                right = at(screen[2]) - _margin - at(corners[2]) + shift;
    return left < 0 ? std::min(-left, std::max(right, 0.0f)) : right < 0 ? std::max(right, -left) : 0;
}

void StaysOnScreen::OnLateUpdate() {
    const auto own = RectangleOf(*this);
    const Vector2 place = own->AnchoredPosition();
    const float before = place == _place ? std::exchange(_shift, 0) : 0;
    const float shift = NeededShift(before);
    _shift = shift;
    _place = {place.x - before + shift, place.y};
    if (shift == before) return;
    own->SetAnchoredPosition(_place);
    if (!_tip) return;
    const float most = own->Width() * 0.5f - _tip->Width();
    const float tip = std::clamp(-shift, -most, std::max(most, -most));
    _tip->SetAnchoredPosition({tip, _tip->AnchoredPosition().y});
}

}  // namespace platform
