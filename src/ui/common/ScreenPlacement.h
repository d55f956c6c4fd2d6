#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

// Places parts of the screen over something that another canvas, or the world, shows.
struct ScreenPlacement {
    // Where the part's surroundings have a point of the world that the camera sees; without a camera, one of
    // an overlay canvas. None when there are no surroundings or they are seen from the side.
    static std::optional<Vector2> PointFor(const Rectangle& part, const Vector3& world,
                                           const Ptr<Camera>& camera);
    // One middle over the other, whichever cameras see the two. A target that has gone changes nothing.
    static void PlaceOver(Rectangle& part, const Ptr<Rectangle>& target, const Vector3& offset = {});
};

}  // namespace game::ui
