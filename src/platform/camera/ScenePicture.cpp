#include "platform/camera/ScenePicture.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "platform/camera/Camera.h"
#include "platform/camera/RenderFeature.h"
#include "platform/camera/RenderTarget.h"
#include "platform/camera/Renderer.h"
#include "platform/collection/ScratchList.h"
#include "platform/draw/Bitmap.h"
#include "platform/draw/Painter.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/Texture.h"
#include "platform/particle/ParticlePicture.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Canvas.h"

namespace platform {

namespace {

Vector2 SizeOf(const Bitmap& picture) { return {float(picture.Width()), float(picture.Height())}; }

SolidLight LightOfScene() {
    SolidLight light;
    light.ambient = DirectionalLight::Ambient();
    if (const auto* sun = DirectionalLight::Current()) {
        light.direction = sun->GetTransform()->Forward();
        light.color = (sun->GetColor() * sun->Intensity()).WithAlpha(1);
    }
    return light;
}

void RunFeatures(const Camera& camera, Bitmap& target, RenderMoment moment) {
    const auto data = camera.GetComponent<CameraData>();
    if (!data) return;
    RenderTarget picture(target);
    for (const auto& feature : data->Features()) {
        if (feature->isOn && feature->moment == moment) feature->Draw(camera, picture);
    }
}

// What lies over others is drawn from the farthest to the nearest.
template <class T>
struct Seen {
    float distance;
    const T* component;
};
template <class T>
void Add(std::vector<Seen<T>>& list, const T& component, float distance) {
    list.insert(std::ranges::upper_bound(list, distance, std::greater(), &Seen<T>::distance),
                {distance, &component});
}
template <class T>
void AddByDistance(std::vector<Seen<T>>& list, const T& component, const Matrix4x4& toCamera) {
    Add(list, component, toCamera.MultiplyPoint3x4(component.GetTransform()->Position()).z);
}

void DrawShapes(const Camera& camera, Bitmap& target) {
    static SolidPainter painter;
    ScratchList<Seen<Renderer>> soft, transparent;
    ScratchList<const Renderer*> grounds;
    ScratchList<Seen<ParticleSystem>> particles;
    const Matrix4x4 toCamera = camera.WorldToCamera();
    bool isBegun = false;
    const auto begin = [&] {
        if (!std::exchange(isBegun, true)) {
            painter.Begin(target, camera.AreaIn(SizeOf(target)), camera.Projection() * toCamera,
                          LightOfScene());
        }
    };
    for (const auto* renderer : Renderer::All()) {
        if (!Layers::Contains(camera.CullingMask(), renderer->GetSceneObject()->Layer())) continue;
        if (renderer->IsSoft()) {
            Add(soft, *renderer, -renderer->GetTransform()->Position().y);
            continue;
        }
        if (renderer->IsTransparent()) {
            AddByDistance(transparent, *renderer, toCamera);
            continue;
        }
        begin();
        renderer->IsGround() ? grounds.push_back(renderer) : renderer->Draw(painter);
    }
    for (const auto* ground : grounds) ground->Draw(painter);  // late, since much of it is hidden
    for (const auto& seen : soft) seen.component->Draw(painter);
    if (isBegun) painter.DrawEdges();
    RunFeatures(camera, target, RenderMoment::AfterOpaques);
    for (const auto* system : ParticleSystem::All()) {
        if (IsSeen(*system, camera)) AddByDistance(particles, *system, toCamera);
    }
    if (transparent.empty() && particles.empty()) return;
    begin();
    for (const auto& seen : transparent) seen.component->Draw(painter);
    for (const auto& seen : particles) DrawParticles(*seen.component, camera, painter);
}

// Colours what lies next to the pixels that are covered in the other picture, which has a margin.
void DrawAround(const Bitmap& covered, Bitmap& target, const Rect& area) {
    constexpr int width = 2;
    const Pixel color = ToPixel({1, 0.93f, 0.55f});
    const int left = std::max(int(area.x), 0) + width,
              right = std::min(int(area.Max().x), target.Width()) - width;
    const int top = std::max(int(area.y), 0) + width,
              bottom = std::min(int(area.Max().y), target.Height()) - width;
    for (int y = top; y < bottom; ++y) {
        const Pixel *row = covered.Row(y), *above = covered.Row(y - 1), *below = covered.Row(y + 1);
        for (int x = left; x < right; ++x) {
            if (row[x] == 0 || (row[x - 1] != 0 && row[x + 1] != 0 && above[x] != 0 && below[x] != 0))
                continue;
            for (int v = -width; v <= width; ++v) {
                for (int u = -width; u <= width; ++u) {
                    if (covered.Row(y + v)[x + u] == 0) target.Row(y + v)[x + u] = color;
                }
            }
        }
    }
}

// What is on the outlines' layer can be tapped or hit.
void DrawOutlines(const Camera& camera, Bitmap& target) {
    const auto isOutlined = [](const Renderer* renderer) {
        return renderer->GetSceneObject()->Layer() == Layers::Outline && !renderer->IsTransparent();
    };
    if (!Layers::Contains(camera.CullingMask(), Layers::Outline) ||
        std::ranges::none_of(Renderer::All(), isOutlined))
        return;
    static SolidPainter painter;
    static Bitmap covered;
    covered.Resize(target.Width(), target.Height());
    const Rect area = camera.AreaIn(SizeOf(target));
    painter.Begin(covered, area, camera.Projection() * camera.WorldToCamera(), {});
    for (const auto* renderer : Renderer::All()) {
        if (isOutlined(renderer)) renderer->Draw(painter);
    }
    DrawAround(covered, target, area);
}

void DrawCanvases(const Camera& camera, Bitmap& target, const std::vector<Canvas*>& canvases) {
    const Vector2 size = SizeOf(target);
    Painter painter(target);
    const Painter::Clip clip(painter, camera.AreaIn(SizeOf(target)));
    for (auto* canvas : canvases) {
        if (canvas->IsSeenBy(&camera)) canvas->Draw(painter, canvas->WorldToPixels(&camera, size));
    }
}

void DrawOne(const Camera& camera, Bitmap& target, const std::vector<Canvas*>& canvases) {
    DrawShapes(camera, target);
    DrawOutlines(camera, target);
    DrawCanvases(camera, target, canvases);
    for (const auto moment : {RenderMoment::AfterTransparents, RenderMoment::BeforePostProcessing,
                              RenderMoment::AfterPostProcessing}) {
        RunFeatures(camera, target, moment);
    }
}

void DrawWithStack(Camera& camera, Bitmap& target, const std::vector<Canvas*>& canvases) {
    if (camera.Clear() == CameraClear::Color) {
        Painter painter(target);
        const Painter::Clip clip(painter, camera.AreaIn(SizeOf(target)));
        painter.Clear(camera.BackgroundColor());
    }
    DrawOne(camera, target, canvases);
    const auto data = camera.GetComponent<CameraData>();
    const auto* stack = data ? data->Stack() : nullptr;
    if (!stack) return;
    for (const auto& overlay : *stack) {
        if (overlay->IsActiveAndEnabled()) DrawOne(*overlay, target, canvases);
    }
}

bool IsOverlay(const Camera& camera) {
    const auto data = camera.GetComponent<CameraData>();
    return data && data->Kind() == CameraKind::Overlay;
}

}  // namespace

void ScenePicture::DrawCamera(Camera& camera, Bitmap& target) {
    Canvas::ForceUpdateAll();
    ScratchList<Canvas*> canvases;
    Canvas::CollectInDrawingOrder(canvases);
    DrawWithStack(camera, target, canvases);
}

void ScenePicture::DrawOpaqueShapes(const Camera& camera, RenderTexture& texture, int layers) {
    static SolidPainter painter;
    Bitmap& target = texture.Canvas();
    if (target.IsEmpty()) return;
    target.Fill(Color::Clear);
    const Rect area{0, 0, float(target.Width()), float(target.Height())};
    const Matrix4x4 projection = PerspectiveProjection(camera.FieldOfView(), area.width / area.height,
                                                       camera.NearPlane(), camera.FarPlane());
    painter.Begin(target, area, projection * camera.WorldToCamera(), LightOfScene());
    for (const auto* renderer : Renderer::All()) {
        if (Layers::Contains(layers, renderer->GetSceneObject()->Layer()) && !renderer->IsTransparent())
            renderer->Draw(painter);
    }
}

void ScenePicture::Draw(Bitmap& screen) {
    Canvas::ForceUpdateAll();
    ScratchList<Canvas*> canvases;
    Canvas::CollectInDrawingOrder(canvases);
    // Textures first: the screen may show them.
    for (const bool isForTexture : {true, false}) {
        for (auto* camera : Camera::All()) {
            const auto texture = camera->TargetTexture();
            const bool hasTexture = texture && texture->IsCreated();
            if (hasTexture != isForTexture || IsOverlay(*camera)) continue;
            DrawWithStack(*camera, hasTexture ? texture->Canvas() : screen, canvases);
        }
    }
    Painter painter(screen);
    const Vector2 size = SizeOf(screen);
    for (auto* canvas : canvases) {
        if (canvas->IsSeenBy(nullptr)) canvas->Draw(painter, canvas->WorldToPixels(nullptr, size));
    }
}

}  // namespace platform
