#pragma once

#include <string>

#include "platform/draw/Sprite.h"

namespace platform {

// The sprite of an address on its picture. What lies beside the picture says which edges keep their size when
// it is stretched, and where the single pictures of a sheet are:
//
//   Art/frame.sprites.json  {"border": [24, 24, 20, 30]}                          left, right, top, bottom
//   Art/coins.sprites.json  {"sprites": {"Gold": {"part": [0, 0, 64, 64]}, ...}}  seen as "Art/coins[Gold]"
Ref<Sprite> MakeSprite(Ref<Texture> picture, const std::string& address);

}  // namespace platform
