#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "platform/draw/Bitmap.h"

namespace platform {

// The picture in the blocks of an ASTC image, whose first row is the bottom one. Further, smaller pictures
// may follow. None when blocks are missing or the sizes are not possible.
std::optional<Bitmap> DecodeAstc(std::span<const uint8_t> blocks, int width, int height, int blockWidth,
                                 int blockHeight);

}  // namespace platform
