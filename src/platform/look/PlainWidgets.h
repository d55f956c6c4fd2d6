#pragma once

#include <string>
#include <string_view>

#include "platform/math/Color.h"
#include "platform/math/Rect.h"
#include "platform/object/Object.h"

namespace platform {

class Label;
class SceneObject;
class Type;

// The colours and measures of everything that has no look of its own.
namespace PlainTheme {

inline constexpr Color c_text{0.16f, 0.19f, 0.27f}, c_softText{0.45f, 0.49f, 0.58f},
    c_lightText = Color::White;
inline constexpr Color c_panel{0.985f, 0.988f, 1}, c_field{0.925f, 0.937f, 0.965f},
    c_border{0.8f, 0.83f, 0.89f};
inline constexpr Color c_accent{0.2f, 0.44f, 0.86f}, c_picture{0.84f, 0.88f, 0.95f};
inline constexpr float c_textSize = 20, c_smallSize = 15, c_titleSize = 24;
inline constexpr float c_gap = 10, c_padding = 20, c_radius = 8, c_panelRadius = 14;

}  // namespace PlainTheme

// "tapButton" -> "Tap", "_titleText" -> "Title": what a person reads for a field's name.
std::string ReadableName(std::string_view fieldName);

// A component that is seen and touched through other widgets on its object: it adds them here.
struct IPlainWidget {
    virtual ~IPlainWidget() = default;
    virtual void AddPlainParts() = 0;
};

bool IsWidget(const Type& type);  // a player sees or touches it

// Gives an object the parts that its widget needs to be seen and used: a plate, a caption, a handle. The
// caption is the object's name.
void DressWidget(SceneObject& object);

// A text below the parent.
Ptr<Label> AddPlainLabel(SceneObject& parent, std::string name, std::string text, float size,
                         const Color& color);

}  // namespace platform
