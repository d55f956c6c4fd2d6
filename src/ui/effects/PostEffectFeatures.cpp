/*
 * Paints full-screen effects over a camera's finished picture: blurs, a depth of field, a radial
 * blur and a tint. Draw decides whether an effect is due and then hands the target to the
 * subclass's DrawOver, which reads its numbers from the current volume of its type. DrawOver
 * relies on that check, as it uses the volume without a null test. The scene's and the canvases'
 * variants share their drawing and differ in the volume they read. The quality switches are shared
 * by the features of all cameras.
 */
#include "ui/effects/PostEffectFeatures.h"

#include <algorithm>
#include <cmath>

#include "platform/camera/Camera.h"
#include "platform/camera/RenderTarget.h"
#include "platform/draw/Texture.h"

namespace game::ui {

static Rect AllOf(const RenderTarget& target) {
    return {0, 0, float(target.Width()), float(target.Height())};
}

// The radius in pixels of a size that counts on the height of the screens' design.
static float BlurRadius(const RenderTarget& target, int size, float strength) {
    // Scaling by height keeps the look alike at every resolution: size 8 at strength 0.5 gives 32
    // pixels on a target 1920 high and 16 on one 960 high.
    constexpr float c_reach = 8, c_designHeight = 1920;
    return float(size) * strength * c_reach * float(target.Height()) / c_designHeight;
}

// Defined here because the header only forward-declares RenderTexture, which _copy refers to.
PostEffectFeature::~PostEffectFeature() = default;

// Read anew at each draw, so a change needs no visit to the features. The scene's plain blur and
// the tint have no switch.
static bool s_hasDepthOfField = true, s_hasUIBlur = true, s_hasRadialBlur = true;
void PostEffectFeature::SetQuality(bool hasDepthOfField, bool hasUIBlur, bool hasRadialBlur) {
    s_hasRadialBlur = hasRadialBlur;
    s_hasDepthOfField = hasDepthOfField;
    s_hasUIBlur = hasUIBlur;
}

// A missing or disabled camera, or one without CameraData, counts as doing none.
static bool DoesPostProcessing(const Ptr<Camera>& camera) {
    const auto data = camera && camera->IsActiveAndEnabled() ? camera->GetComponent<CameraData>() : nullptr;
    return data && data->RendersPostProcessing();
}

void PostEffectFeature::Draw(const Camera& camera, RenderTarget& target) {
    if (camera.CullingMask() == 0) return;  // others fill its picture, after this
    const auto data = camera.GetComponent<CameraData>();
    if (!data || !data->RendersPostProcessing() || !IsActive()) return;
    // An effect left to canvases is skipped here when a camera stacked on this one does
    // post-processing, since that one blurs the scene together with its own picture. For other
    // effects the stack stays null and they are drawn right away.
    const auto* stack = IsLeftToCanvases() ? data->Stack() : nullptr;
    if (!stack || std::ranges::none_of(*stack, DoesPostProcessing)) {
        DrawOver(target);
        target.BeginAbove();
    }
}

// Each feature keeps one texture and reuses it, so a second call overwrites what the first
// returned. The lower bound of 1 matters for tiny targets: a height of 1 halved would be 0.
RenderTexture& PostEffectFeature::CopyOf(const RenderTarget& target, int part) {
    if (!_copy) _copy = New<RenderTexture>(0, 0, name);
    _copy->Resize(std::max(target.Width() / part, 1), std::max(target.Height() / part, 1));
    target.CopyTo(*_copy);
    return *_copy;
}

template <class... Features>
static void AddFeatures(const Ptr<Camera>& camera) {
    auto& features = CameraData::Of(camera)->Features();
    const auto isThere = [](const Ref<RenderFeature>& each) {
        return Cast<PostEffectFeature>(each) != nullptr;
    };
    // One post effect of any kind is enough to add nothing, so the first call settles a camera's
    // set: after AddToCanvas, AddToScene has no effect on the same camera.
    if (std::ranges::none_of(features, isThere)) (features.push_back(New<Features>()), ...);
}
void PostEffectFeature::AddToScene(const Ptr<Camera>& camera) {
    AddFeatures<BlurRenderFeature, RadialBlurRenderFeature, UIBlurRenderFeature, UIRadialBlurRenderFeature,
                DoFRenderFeature, SimplePostEffectsRenderFeature>(camera);
}
void PostEffectFeature::AddToSceneOverlay(const Ptr<Camera>& camera) {
    AddFeatures<BlurRenderFeature, RadialBlurRenderFeature, DoFRenderFeature, SimplePostEffectsRenderFeature>(
        camera);
}
void PostEffectFeature::AddToCanvas(const Ptr<Camera>& camera) {
    AddFeatures<UIRadialBlurRenderFeature, UIBlurRenderFeature>(camera);
}

Ptr<BlurVolume> BlurRenderFeature::Volume() const { return VolumeSettings::Current<BlurVolume>(); }
// The base check calls the virtual Volume(), so it looks at the UIBlurVolume here.
bool UIBlurRenderFeature::IsActive() const { return s_hasUIBlur && BlurRenderFeature::IsActive(); }
Ptr<BlurVolume> UIBlurRenderFeature::Volume() const { return VolumeSettings::Current<UIBlurVolume>(); }

void BlurRenderFeature::DrawOver(RenderTarget& target) {
    const auto volume = Volume();
    const float radius = BlurRadius(target, volume->blurSize, volume->GetStrength());
    if (volume->clearRadius <= 0) return target.Blur(radius);

    // The copy has to be taken before the blur, or there would be nothing sharp left to put back
    // inside the circle.
    Texture& sharp = CopyOf(target);
    target.Blur(radius);
    const Rect all = AllOf(target);
    const Vector2 centre = volume->clearCentre;
    // Measured in heights for both axes, which keeps the area round: 0.25 on a 1080 by 1920 target
    // is 480 pixels.
    const float clear = volume->clearRadius * all.height;
    Painter painter = target.Paint();
    painter.BeginLayer(all);
    painter.DrawTexture(sharp, all);
    painter.BeginMask();
    // A square whose corner radius is half its side is a circle. The centre's y runs opposite to
    // the painter's, hence 1 - y: 0.75 lands at 480 of 1920.
    painter.FillRounded(
        {centre.x * all.width - clear, (1 - centre.y) * all.height - clear, 2 * clear, 2 * clear}, clear,
        Color::White);
    painter.EndLayer();
}

bool DoFRenderFeature::IsActive() const {
    const auto volume = VolumeSettings::Current<DoFVolume>();
    return s_hasDepthOfField && volume && volume->IsActive();
}
void DoFRenderFeature::DrawOver(RenderTarget& target) {
    const auto volume = VolumeSettings::Current<DoFVolume>();
    const int part = volume->downSampling ? 2 : 1;
    RenderTexture& soft = CopyOf(target, part);
    // A half-size copy is stretched to twice its size when drawn, so it needs half the radius for
    // the same softness.
    RenderTarget(soft).Blur(BlurRadius(target, volume->blurSize, volume->GetStrength()) / float(part));
    constexpr int c_strips = 48;
    Painter painter = target.Paint();
    for (int i = 0; i < c_strips; ++i) {
        // Goes from nearly 0 in the middle strips to nearly 1 at the edges. With a fadeBorder of
        // 0.5 the outermost strip gets a softness of about 0.96, strip 11 about 0.04, and strips
        // 12 to 35 are skipped and stay sharp.
        const float fromMiddle = std::abs((float(i) + 0.5f) / c_strips - 0.5f) * 2;
        const float softness = 1 - (1 - fromMiddle) / std::max<float>(volume->fadeBorder, 0.01f);
        if (softness <= 0) continue;
        // Both edges are rounded down the same way, so neighbours meet exactly. A gap would show
        // as a sharp line and an overlap would be blended twice.
        const float height = float(target.Height()), y = std::floor(float(i) / c_strips * height);
        const Rect strip{0, y, float(target.Width()), std::floor(float(i + 1) / c_strips * height) - y};
        painter.DrawTexture(soft, strip, {0, y / height, 1, strip.height / height}, {1, 1, 1, softness});
    }
}

bool RadialBlurRenderFeature::IsActive() const {
    const auto volume = Volume();
    return s_hasRadialBlur && volume && volume->IsActive();
}
Ptr<RadialBlurVolume> RadialBlurRenderFeature::Volume() const {
    return VolumeSettings::Current<RadialBlurVolume>();
}
Ptr<RadialBlurVolume> UIRadialBlurRenderFeature::Volume() const {
    return VolumeSettings::Current<UIRadialBlurVolume>();
}

// Larger and larger copies, of which each counts as much as the picture itself.
void RadialBlurRenderFeature::DrawOver(RenderTarget& target) {
    constexpr float c_reach = 0.2f;
    const auto volume = Volume();
    Texture& sharp = CopyOf(target);
    const Rect all = AllOf(target);
    // In pixels; a positive offsetY moves the point towards smaller y.
    const Vector2 centre{(0.5f + volume->offsetX) * all.width, (0.5f - volume->offsetY) * all.height};
    // At least 2, because the scale below divides by count - 1.
    const int count = std::clamp<int>(volume->sampleCount, 2, 16);
    Painter painter = target.Paint();
    for (int i = 1; i < count; ++i) {
        const float scale = 1 + c_reach * volume->GetStrength() * float(i) / float(count - 1);
        // Moving the corner by centre * (1 - scale) keeps the centre in place. With four samples
        // the opacities are 1/2, 1/3 and 1/4, which leaves the picture and each of the three
        // copies with a quarter.
        painter.DrawTexture(
            sharp, {centre.x * (1 - scale), centre.y * (1 - scale), all.width * scale, all.height * scale},
            {1, 1, 1, 1.0f / float(i + 1)});
    }
}

bool SimplePostEffectsRenderFeature::IsActive() const {
    const auto volume = VolumeSettings::Current<SimplePostEffectsVolume>();
    // The volume's own IsActive only asks for a non-empty list, and the chosen entry may still be
    // null, so the material is checked here for DrawOver's sake.
    return volume && volume->IsActive() && volume->GetStrength() > 0 && volume->GetMaterial();
}
void SimplePostEffectsRenderFeature::DrawOver(RenderTarget& target) {
    const auto volume = VolumeSettings::Current<SimplePostEffectsVolume>();
    const auto material = volume->GetMaterial();
    Painter painter = target.Paint();
    // Multiplying by white changes nothing, so blending from white fades the tint in: pure red at
    // strength 0.5 halves green and blue.
    painter.SetBlend(BlendMode::Multiply);
    painter.FillRect(AllOf(target),
                     Color::Lerp(Color::White, material->GetColor("_BaseColor"), volume->GetStrength()));
}

}  // namespace game::ui
