#pragma once

#include "framework/Platform.h"
#include "platform/camera/Camera.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

struct WorldUIUtils {
    // Anchors a part of the screen where the camera sees a point of the world.
    static void AdjustRectTransformToAlignWorldPos(Rectangle& rectTransform, const Camera& camera,
                                                   const Vector3& worldPos) {
        const Vector3 point = camera.WorldToViewportPoint(worldPos);
        rectTransform.SetAnchors({point.x, point.y}, {point.x, point.y});
        rectTransform.SetAnchoredPosition({});
    }
};

}  // namespace game::ui
