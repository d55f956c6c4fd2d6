#include "ui/resources/RenderTextureMisc.h"

#include "platform/draw/Texture.h"

namespace game::ui {

Ptr<RenderTexture> RenderTextureMisc::UIRT() {
    static constexpr int c_size = 640;
    static auto* texture = new Ref<RenderTexture>;  // for the whole run
    if (!*texture) {
        *texture = New<RenderTexture>(c_size, c_size);
        (*texture)->name = "_UIRT";
    }
    return *texture;
}

}  // namespace game::ui
