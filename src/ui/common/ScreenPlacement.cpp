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
    const auto point = PointFor(part, target->Position(), CameraOf(*target));
    if (point) part.SetLocalPosition({point->x + offset.x, point->y + offset.y, offset.z});
}

}  // namespace game::ui
