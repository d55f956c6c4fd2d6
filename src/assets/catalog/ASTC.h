#pragma once

#include "framework/Platform.h"
#include "platform/draw/Texture.h"
#include "platform/file/Bytes.h"

namespace game::assets {

// Pictures in ASTC files, the form that content hosts keep large images in.
class ASTC {
public:
    static Ref<Texture> MakeFromBytes(ByteView file);  // throws for anything else
};

}  // namespace game::assets
