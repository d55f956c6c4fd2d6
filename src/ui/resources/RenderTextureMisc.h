#pragma once

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace platform {
class RenderTexture;
}

namespace game::ui {

struct RenderTextureMisc {
    // The one texture into which screens draw their models; made at its first use.
    static Ptr<RenderTexture> UIRT();
};

}  // namespace game::ui
