#pragma once

#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/camera/RenderFeature.h"
#include "platform/scene/Layers.h"

namespace platform {
class Material;
class RenderTexture;
}  // namespace platform

namespace game {

// Pictures that cameras hand to each other by name. They stay for the rest of the run.
struct RTHandleCache {
    static Ptr<RenderTexture> GetExistingRTHandle(std::string_view textureName);  // none before it was made
    static Ptr<RenderTexture> InitNewRTHandle(std::string_view textureName, int width, int height);
};

// Keeps the camera's picture under a name, where a CopyFromRTFeature of another camera finds it.
class CopyToRTFeature final : public RenderFeature {
public:
    explicit CopyToRTFeature(std::string renderTextureName = "CopyRT", Ref<Material> blitMaterial = nullptr);
    void Draw(const Camera& camera, RenderTarget& target) override;

private:
    std::string _renderTextureName;
    Ref<Material> _blitMaterial;  // its "_BaseColor" tints the copy
};

// Replaces the camera's picture by the one that was kept.
class CopyFromRTFeature final : public RenderFeature {
public:
    explicit CopyFromRTFeature(std::string renderTextureName = "CopyRT",
                               Ref<Material> blitMaterial = nullptr);
    void Draw(const Camera& camera, RenderTarget& target) override;

private:
    std::string _renderTextureName;
    Ref<Material> _blitMaterial;
};

// Draws the solid objects of some layers into a texture of their own, as the camera sees them.
class CustomRenderObjectsToRenderTextureFeature final : public RenderFeature {
public:
    explicit CustomRenderObjectsToRenderTextureFeature(Ptr<RenderTexture> renderTexture = nullptr,
                                                       int layers = Layers::All);
    void Draw(const Camera& camera, RenderTarget& target) override;

private:
    Ptr<RenderTexture> _renderTexture;
    int _layers;
};

}  // namespace game
