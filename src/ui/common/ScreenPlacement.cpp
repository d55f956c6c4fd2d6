/*
 * Carries a position from one canvas to another by way of the screen: the target's camera projects
 * it, and the part's own camera turns it into a point of the part's parent.
 */
#include "ui/common/ScreenPlacement.h"

#include "platform/camera/Camera.h"
#include "platform/ui/Canvas.h"

namespace game::ui {

static Ptr<Camera> CameraOf(const Rectangle& part) {
    const auto canvas = part.GetCanvas();
    return canvas ? canvas->GetCamera() : nullptr;
}

std::optional<Vector2> ScreenPlacement::PointFor(const Rectangle& part, const Vector3& world,
                                                 const Ptr<Camera>& camera) {
    const auto surroundings = part.ParentRectangle();
    if (!surroundings) return {};
    const Vector3 screen = camera ? camera->WorldToScreenPoint(world) : world;
    return surroundings->ScreenToLocalPoint({screen.x, screen.y}, CameraOf(part));
}

void ScreenPlacement::PlaceOver(Rectangle& part, const Ptr<Rectangle>& target, const Vector3& offset) {
    if (!target) return;
    const Vector2 middle = target->Area().Center();
    const auto point = PointFor(part, target->TransformPoint({middle.x, middle.y, 0}), CameraOf(*target));
    if (!point) return;
    const Vector3 scale = part.LocalScale();
    const Vector2 ownMiddle = part.Area().Center();
    // The local position sets the pivot, so the part's scaled middle is taken off. With a middle
    // at x = 50 and a scale of 2, the part moves 100 further left.
    part.SetLocalPosition(
        {point->x + offset.x - ownMiddle.x * scale.x, point->y + offset.y - ownMiddle.y * scale.y, offset.z});
}

}  // namespace game::ui
