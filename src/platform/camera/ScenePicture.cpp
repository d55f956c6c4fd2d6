#include "platform/camera/ScenePicture.h"

#include <algorithm>
#include <vector>

#include "platform/camera/Camera.h"
#include "platform/camera/RenderFeature.h"
#include "platform/camera/Renderer.h"
#include "platform/collection/Sort.h"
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

// The camera's part of the picture, which counts from the top.
Rect AreaIn(const Bitmap& target, const Camera& camera) {
    const Rect area = camera.PixelArea();
    return {area.x, float(target.Height()) - area.y - area.height, area.width, area.height};
}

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
    for (const auto& feature : data->Features()) {
        if (feature->isOn && feature->moment == moment) feature->Draw(camera, target);
    }
}

void DrawShapes(const Camera& camera, Bitmap& target) {
    static SolidPainter painter;
    std::vector<const Renderer*> transparent;
    std::vector<const ParticleSystem*> particles;
    bool isBegun = false;
    const auto begin = [&] {
        if (!std::exchange(isBegun, true)) {
            painter.Begin(target, AreaIn(target, camera), camera.Projection() * camera.WorldToCamera(),
                          LightOfScene());
        }
    };
    for (const auto* renderer : Renderer::All()) {
        if (!Layers::Contains(camera.CullingMask(), renderer->GetSceneObject()->Layer())) continue;
        if (renderer->IsTransparent()) {
            transparent.push_back(renderer);
            continue;
        }
        begin();
        renderer->Draw(painter);
    }
    RunFeatures(camera, target, RenderMoment::AfterOpaques);
    for (const auto* system : ParticleSystem::All()) {
        if (IsSeen(*system, camera)) particles.push_back(system);
    }
    if (transparent.empty() && particles.empty()) return;
    const Matrix4x4 toCamera = camera.WorldToCamera();
    const auto distanceOf = [&](const Component* component) {
        return toCamera.MultiplyPoint3x4(component->GetTransform()->Position()).z;
    };
    const auto isBehind = [&](const auto* a, const auto* b) { return distanceOf(a) > distanceOf(b); };
    StableSort(transparent, isBehind);
    StableSort(particles, isBehind);
    begin();
    for (const auto* renderer : transparent) renderer->Draw(painter);
    for (const auto* system : particles) DrawParticles(*system, camera, painter);
}

void DrawCanvases(const Camera& camera, Bitmap& target, const std::vector<Canvas*>& canvases) {
    const Vector2 size{float(target.Width()), float(target.Height())};
    Painter painter(target);
    painter.PushClip(AreaIn(target, camera));
    for (auto* canvas : canvases) {
        const auto seen = canvas->GetCamera();
        const bool isOwn = seen && seen.Get() == &camera;
        const bool isInWorld = canvas->GetRectangle()->GetRootCanvas()->Kind() == CanvasKind::World;
        if (!seen || !(isOwn || isInWorld)) continue;
        if (!Layers::Contains(camera.CullingMask(), canvas->GetSceneObject()->Layer())) continue;
        canvas->Draw(painter, canvas->WorldToPixels(&camera, size));
    }
}

void DrawOne(const Camera& camera, Bitmap& target, const std::vector<Canvas*>& canvases) {
    DrawShapes(camera, target);
    DrawCanvases(camera, target, canvases);
    for (const auto moment : {RenderMoment::AfterTransparents, RenderMoment::BeforePostProcessing,
                              RenderMoment::AfterPostProcessing}) {
        RunFeatures(camera, target, moment);
    }
}

void DrawWithStack(Camera& camera, Bitmap& target, const std::vector<Canvas*>& canvases) {
    if (camera.Clear() == CameraClear::Color) {
        Painter painter(target);
        painter.PushClip(AreaIn(target, camera));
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
    DrawWithStack(camera, target, Canvas::InDrawingOrder());
}

void ScenePicture::DrawOpaqueShapes(const Camera& camera, Bitmap& target, int layers) {
    static SolidPainter painter;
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
    const auto canvases = Canvas::InDrawingOrder();
    const auto cameras = Camera::All();
    // Textures first: the screen may show them.
    for (const bool isForTexture : {true, false}) {
        for (auto* camera : cameras) {
            const auto texture = camera->TargetTexture();
            const bool hasTexture = texture && texture->IsCreated();
            if (hasTexture != isForTexture || IsOverlay(*camera)) continue;
            DrawWithStack(*camera, hasTexture ? texture->Canvas() : screen, canvases);
        }
    }
    Painter painter(screen);
    for (auto* canvas : canvases) {
        if (canvas->GetCamera()) continue;
        canvas->Draw(painter,
                     canvas->WorldToPixels(nullptr, {float(screen.Width()), float(screen.Height())}));
    }
}

}  // namespace platform
