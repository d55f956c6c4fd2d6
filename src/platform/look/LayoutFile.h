#pragma once

#include <string>
#include <string_view>

namespace platform {

class SceneObject;

// Builds what a layout describes below the object and fills the fields of its components; false when the text
// is no JSON. A mistake gives a warning with file, line and key, and the rest still counts.
//
//   {"layout": {"kind": "Vertical", "spacing": 12}, "children": [
//       {"field": "tapButton", "like": "Parts/button_main", "text": "Tap to start",
//        "place": {"anchor": "bottom", "size": [300, 60], "position": [0, 80]}}]}
//
// A child with a field becomes what the field asks for; others name their "widget" (Label, Image, Button,
// ...). Every component's values can be set under "values" by their names. docs/looks.md has all of it.
bool ApplyLayout(std::string_view text, const std::string& file, SceneObject& root);

// The same with the content's file at an address; also false when there is none.
bool ApplyLayoutAt(const std::string& address, SceneObject& root);
bool IsLayout(const std::string& address);  // whether the file there describes a look, and no other data

}  // namespace platform
