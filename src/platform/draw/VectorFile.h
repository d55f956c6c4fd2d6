#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/draw/Bitmap.h"

namespace platform {

// SVG files, for pictures of the project's own: shapes, lines, gradients and groups of them.
bool IsVectorFile(std::span<const uint8_t> file);
PictureSize SizeOfVectorFile(std::span<const uint8_t> file);  // as it says itself; 0 without a fair one

// Drawn to fill a size; without one at the file's own. None when it is broken or larger than any picture.
std::optional<Bitmap> DrawVectorFile(std::span<const uint8_t> file, int width = 0, int height = 0);

// What would be missing in the picture or differ from run to run; empty when nothing would.
std::string MistakeInVectorFile(std::string_view file);

}  // namespace platform
