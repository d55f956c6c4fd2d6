#pragma once

#include "platform/camera/RenderFeature.h"
#include "ui/effects/Volumes.h"

namespace platform {
class RenderTexture;
}

namespace game::ui {

// An effect over a camera's whole picture. It is drawn when the camera does post-processing and the effect's
// current settings are active.
class PostEffectFeature : public RenderFeature {
public:
    void Draw(const Camera& camera, RenderTarget& target) final;

    // Gives a camera that draws a scene, one that draws it into another's picture, or one that draws screens
    // over it, all features of its kind, once.
    static void AddToScene(const Ptr<Camera>& camera);
    static void AddToSceneOverlay(const Ptr<Camera>& camera);
    static void AddToCanvas(const Ptr<Camera>& camera);
    // What the chosen quality allows, on every camera that is there or comes later.
    static void SetQuality(bool hasDepthOfField, bool hasUIBlur, bool hasRadialBlur = true);

protected:
    using RenderFeature::RenderFeature;
    ~PostEffectFeature() override;

    virtual bool IsActive() const = 0;
    // Whether a canvas over the scene that is drawn with it has it done to both.
    virtual bool IsLeftToCanvases() const { return false; }
    virtual void DrawOver(RenderTarget& target) = 0;
    RenderTexture& CopyOf(const RenderTarget& target, int part = 1);  // its size through that; until the next

private:
    Ref<RenderTexture> _copy;
};

// Soft everywhere but in a round area.
class BlurRenderFeature : public PostEffectFeature {
public:
    BlurRenderFeature() : BlurRenderFeature("BlurRenderPass", RenderMoment::AfterTransparents) {}

protected:
    using PostEffectFeature::PostEffectFeature;
    virtual Ptr<BlurVolume> Volume() const;
    bool IsActive() const override { return Volume() && Volume()->IsActive(); }
    void DrawOver(RenderTarget& target) override;
};
class UIBlurRenderFeature final : public BlurRenderFeature {
public:
    UIBlurRenderFeature() : BlurRenderFeature("UIBlurRenderPass", RenderMoment::BeforePostProcessing) {}

protected:
    Ptr<BlurVolume> Volume() const override;
    bool IsActive() const override;
    bool IsLeftToCanvases() const override { return true; }
};

// Sharp in the middle, softer towards the top and the bottom.
class DoFRenderFeature final : public PostEffectFeature {
public:
    DoFRenderFeature() : PostEffectFeature("DoFRenderPass", RenderMoment::AfterPostProcessing) {}

protected:
    bool IsActive() const override;
    void DrawOver(RenderTarget& target) override;
};

// Drawn out away from a point.
class RadialBlurRenderFeature : public PostEffectFeature {
public:
    RadialBlurRenderFeature() : RadialBlurRenderFeature("RadialBlurRenderPass") {}

protected:
    explicit RadialBlurRenderFeature(std::string name)
        : PostEffectFeature(std::move(name), RenderMoment::AfterTransparents) {}
    virtual Ptr<RadialBlurVolume> Volume() const;
    bool IsActive() const override;
    void DrawOver(RenderTarget& target) override;
};
class UIRadialBlurRenderFeature final : public RadialBlurRenderFeature {
public:
    UIRadialBlurRenderFeature() : RadialBlurRenderFeature("UIRadialBlurRenderPass") {}

protected:
    Ptr<RadialBlurVolume> Volume() const override;
    bool IsLeftToCanvases() const override { return true; }
};

// Tinted in the colour of the chosen material.
class SimplePostEffectsRenderFeature final : public PostEffectFeature {
public:
    SimplePostEffectsRenderFeature()
        : PostEffectFeature("SimplePostEffectsRenderPass", RenderMoment::AfterPostProcessing) {}

protected:
    bool IsActive() const override;
    void DrawOver(RenderTarget& target) override;
};

}  // namespace game::ui
