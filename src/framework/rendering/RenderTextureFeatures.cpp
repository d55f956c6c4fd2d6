/*
 * Passes pictures from one camera to another through textures kept by name. CopyToRTFeature stores
 * its target under a name, and CopyFromRTFeature puts the texture of that name in place of its own
 * target; both can tint the result. The two meet only through the static map, so their names must
 * be equal. The third feature stands apart and draws chosen layers into a texture it was given.
 */
#include "framework/rendering/RenderTextureFeatures.h"

#include <map>

#include "platform/camera/Material.h"
#include "platform/camera/RenderTarget.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/Texture.h"

namespace game {

namespace {

using TexturesByName = std::map<std::string, Ref<RenderTexture>, std::less<>>;
TexturesByName& KeptTextures() {
    // The transparent comparison of the map lets a string_view be looked up without building a
    // string.
    static TexturesByName s_rtHandles;
    return s_rtHandles;
}

void Tint(Painter painter, const Ref<Material>& blitMaterial) {
    if (!blitMaterial || !blitMaterial->Has("_BaseColor")) return;
    // Multiplying scales what is already painted: a red of 0.8 under a tint of 0.5 becomes 0.4,
    // and white changes nothing.
    painter.SetBlend(BlendMode::Multiply);
    painter.FillRect({0, 0, float(painter.Width()), float(painter.Height())},
                     blitMaterial->GetColor("_BaseColor"));
}

}  // namespace

Ptr<RenderTexture> RTHandleCache::GetExistingRTHandle(std::string_view textureName) {
    const auto found = KeptTextures().find(textureName);
    return found == KeptTextures().end() ? nullptr : found->second;
}

Ptr<RenderTexture> RTHandleCache::InitNewRTHandle(std::string_view textureName, int width, int height) {
    auto texture = GetExistingRTHandle(textureName);
    if (!texture) {
        auto made = New<RenderTexture>(width, height, std::string(textureName));
        // Must come before made is moved into the map.
        texture = made;
        KeptTextures().emplace(textureName, std::move(made));
    }
    // A kept texture follows the size asked for: when the target grows from 1280x720 to 1920x1080,
    // the same object is resized and no second one is made.
    texture->Resize(width, height);
    return texture;
}

CopyToRTFeature::CopyToRTFeature(std::string renderTextureName, Ref<Material> blitMaterial)
    : RenderFeature("CopyToRTFeature", RenderMoment::AfterPostProcessing),
      _renderTextureName(std::move(renderTextureName)),
      _blitMaterial(std::move(blitMaterial)) {}

void CopyToRTFeature::Draw(const Camera&, RenderTarget& target) {
    const auto texture = RTHandleCache::InitNewRTHandle(_renderTextureName, target.Width(), target.Height());
    target.CopyTo(*texture);
    Tint(Painter(*texture), _blitMaterial);
}

CopyFromRTFeature::CopyFromRTFeature(std::string renderTextureName, Ref<Material> blitMaterial)
    : RenderFeature("CopyFromRTFeature", RenderMoment::AfterOpaques),
      _renderTextureName(std::move(renderTextureName)),
      _blitMaterial(std::move(blitMaterial)) {}

void CopyFromRTFeature::Draw(const Camera&, RenderTarget& target) {
    const auto texture = RTHandleCache::GetExistingRTHandle(_renderTextureName);
    // Until something was kept under the name, the camera's picture stays as it is.
    if (!texture) return;
    target.Replace(*texture);
    Tint(target.Paint(), _blitMaterial);
}

CustomRenderObjectsToRenderTextureFeature::CustomRenderObjectsToRenderTextureFeature(
    Ptr<RenderTexture> renderTexture, int layers)
    : RenderFeature("CustomRenderObjectsToRenderTextureFeature", RenderMoment::AfterTransparents),
      _renderTexture(std::move(renderTexture)),
      _layers(layers) {}

// The camera's own target is left alone; without a texture nothing is drawn.
void CustomRenderObjectsToRenderTextureFeature::Draw(const Camera& camera, RenderTarget&) {
    if (_renderTexture) ScenePicture::DrawOpaqueShapes(camera, *_renderTexture, _layers);
}

}  // namespace game
