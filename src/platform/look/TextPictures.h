#pragma once

#include <string_view>

#include "platform/object/Object.h"

namespace platform {

class Sprite;

// The picture that stands in texts for <sprite name=NAME>: "TextIcon/NAME" of what is built into the program,
// since texts are shown before any download, or else a badge with the name's letters.
Ref<Sprite> TextPicture(std::string_view name);

}  // namespace platform
