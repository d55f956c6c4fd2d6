#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/math/Color.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/record/Fields.h"

namespace platform {

class SceneObject;

// Where a thing stands in its parent's space. What a file leaves out stays.
struct AtSection {
    std::optional<Vector3> position, rotation, scale;
    FIELDS(AtSection, position, rotation, scale)

    void Apply(SceneObject& object) const;
};

// The shape that a thing's part has in the scene.
struct ShapeSection {
    std::optional<std::string> kind;  // a plain shape, "Turned" or "Sawn"
    std::optional<Color> color;
    std::optional<float> variety;  // how far the tint of a copy may lie from the colour
    std::optional<float> glow;     // the share of light that comes from inside
    std::vector<Vector2> profile;  // of a turned shape: distance from the axis and height, from the top
    int sides = 12;                // of a turned shape
    std::vector<Vector2> outline;  // of a sawn shape
    FIELDS(ShapeSection, kind, color, variety, glow, profile, sides, outline)

    std::string Apply(SceneObject& object) const;  // gives the mistake, or nothing
};

}  // namespace platform
