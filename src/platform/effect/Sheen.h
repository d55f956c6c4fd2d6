#pragma once

#include <functional>
#include <optional>

#include "platform/math/Rect.h"
#include "platform/object/Object.h"

namespace platform {

class Material;
class Painter;
class Texture;

// Light in the colours of a pearl that wanders over a picture, as over enamel: brighter and coloured where it
// lies, and dark lines stay dark.
struct Sheen {
    static std::optional<Sheen> Of(const Material& material);  // none while the light is elsewhere

    // After the picture itself, which is drawn again for it.
    void Draw(Painter& painter, const Rect& area, const std::function<void()>& drawPicture) const;

    float intensity = 0;  // "_MaskReflectionIntensity", 0 to 1
    Ptr<Texture> mask;    // "_MaskMap": where it is opaque; all of the picture without one
    float begin = 0;      // of what the picture shows of the light; "_SheenStart": when it came, in seconds
};

}  // namespace platform
