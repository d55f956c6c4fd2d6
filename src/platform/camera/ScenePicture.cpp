#include "platform/camera/ScenePicture.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <vector>

#include "platform/camera/Camera.h"
#include "platform/camera/FollowingView.h"
#include "platform/camera/RenderFeature.h"
#include "platform/camera/RenderTarget.h"
#include "platform/camera/Renderer.h"
#include "platform/collection/ScratchList.h"
#include "platform/draw/PaintQueue.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/Texture.h"
#include "platform/effect/Outline.h"
#include "platform/particle/ParticlePicture.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/window/Screen.h"
#include "platform/window/Window.h"

namespace platform {

namespace {

// As in a painting, the light comes over the viewer's left shoulder. It turns with the camera, so that
// nobody's face lies in the shadow because he looks at us, and the more level we look, the more it comes from
// the front. Where no sun shines, a lamp does from the same side.
SolidLight LightSeenBy(const Matrix4x4& toCamera) {
    const auto* sun = DirectionalLight::Current();
    const Vector3 shine =
        sun ? sun->GetTransform()->Forward() : Quaternion::Euler(49, 50, 0) * Vector3::Forward;
    const auto& m = toCamera.m;
    const float turn = std::atan2(-m[0][2], m[0][0]) * Maths::Rad2Deg;
    const Vector3 forward{m[2][0], m[2][1], m[2][2]}, level{forward.x, 0, forward.z};
    SolidLight light;
    light.ambient = DirectionalLight::Ambient();
    light.direction = Quaternion::Euler(0, turn, 0) * shine + level * (level.Magnitude() * 0.5f);
    light.color = sun ? (sun->GetColor() * sun->Intensity()).WithAlpha(1) : Color{1.05f, 1.01f, 0.92f, 1};
    return light;
}

bool HasFeatures(const Camera& camera, RenderMoment moment) {
    const auto data = camera.GetComponent<CameraData>();
    const auto isMeant = [&](const auto& feature) { return feature->isOn && feature->moment == moment; };
    return data && std::ranges::any_of(data->Features(), isMeant);
}

void RunFeatures(const Camera& camera, RenderTarget& target, RenderMoment moment) {
    const auto data = camera.GetComponent<CameraData>();
    if (!data) return;
    for (const auto& feature : data->Features()) {
        if (feature->isOn && feature->moment == moment) feature->Draw(camera, target);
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

// What there is to be drawn, collected once for all cameras.
struct Contents {
    struct Shape {
        const Renderer* renderer;
        int layer;
    };
    explicit Contents(bool isForWindow = false) : isForWindow(isForWindow) {
        Canvas::ForceUpdateAll();
        Canvas::CollectInDrawingOrder(canvases);
        for (const auto* renderer : Renderer::All()) {
            if (renderer->HasShape()) shapes.push_back({renderer, renderer->GetSceneObject()->Layer()});
        }
    }
    ScratchList<Canvas*> canvases;
    ScratchList<Shape> shapes;
    bool isForWindow;  // where the next picture follows at once
};

void DrawShapes(const Camera& camera, RenderTarget& target, const Contents& contents,
                const FollowingView* view) {
    static SolidPainter painter;
    ScratchList<Seen<Renderer>> soft, transparent;
    ScratchList<const Renderer*> grounds;
    ScratchList<Seen<ParticleSystem>> particles;
    const Matrix4x4 toCamera = view ? view->WorldToCamera() : camera.WorldToCamera();
    bool isBegun = false;
    // A feature in between works on the picture itself, and what is drawn later needs the depths.
    if (HasFeatures(camera, RenderMoment::AfterOpaques)) target.InMemory();
    const auto begin = [&] {
        if (!std::exchange(isBegun, true)) {
            target.Begin(painter, camera.AreaIn(target.Size()), camera.Projection() * toCamera,
                         LightSeenBy(toCamera));
            if (view && view->IsGliding()) painter.Halve(camera.BackgroundColor());
        }
    };
    for (const auto& [renderer, layer] : contents.shapes) {
        if (!Layers::Contains(camera.CullingMask(), layer)) continue;
        if (renderer->IsSoft()) {
            Add(soft, *renderer, -renderer->GetTransform()->Position().y);
            continue;
        }
        const Color color = renderer->ColorToDraw();
        if (color.a < 1) {
            AddByDistance(transparent, *renderer, toCamera);
            continue;
        }
        begin();
        renderer->IsGround() ? grounds.push_back(renderer) : renderer->Draw(painter, color);
    }
    for (const auto* ground : grounds) ground->Draw(painter);  // late, since much of it is hidden
    for (const auto& seen : soft) seen.component->Draw(painter);
    if (isBegun) painter.DrawEdges(bool(camera.TargetTexture()));
    RunFeatures(camera, target, RenderMoment::AfterOpaques);
    for (const auto* system : ParticleSystem::All()) {
        if (IsSeen(*system, camera)) AddByDistance(particles, *system, toCamera);
    }
    if (!transparent.empty() || !particles.empty()) begin();
    for (const auto& seen : transparent) seen.component->Draw(painter);
    for (const auto& seen : particles) DrawParticles(*seen.component, camera, painter);
    if (isBegun) painter.End();
}

// The part of a picture in which a camera sees some boxes, in whole pixels and with room for lines around.
Rect PartAround(const ScratchList<const Renderer*>& renderers, const Camera& camera, const Rect& area) {
    constexpr float c_room = 4;
    Vector2 min = area.Max(), max = area.Position();
    for (const auto* renderer : renderers) {
        const Bounds box = renderer->WorldBounds();
        const Vector3 low = box.Min(), high = box.Max();
        for (int i = 0; i < 8; ++i) {
            const Vector3 seen = camera.WorldToViewportPoint(
                {i & 1 ? low.x : high.x, i & 2 ? low.y : high.y, i & 4 ? low.z : high.z});
            if (seen.z < camera.NearPlane()) return area;
            const Vector2 at{area.x + seen.x * area.width, area.y + (1 - seen.y) * area.height};
            min = Vector2::Min(min, at);
            max = Vector2::Max(max, at);
        }
    }
    min = Vector2::Max(min - Vector2::One * c_room, area.Position());
    max = Vector2::Min(max + Vector2::One * c_room, area.Max());
    return Rect::FromMinMax({std::floor(min.x), std::floor(min.y)}, {std::ceil(max.x), std::ceil(max.y)});
}

// What is on the outlines' layer can be tapped or hit.
void DrawOutlines(const Camera& camera, RenderTarget& target, const Contents& contents) {
    if (!Layers::Contains(camera.CullingMask(), Layers::Outline)) return;
    ScratchList<const Renderer*> outlined;
    for (const auto& [renderer, layer] : contents.shapes) {
        if (layer == Layers::Outline && !renderer->IsTransparent()) outlined.push_back(renderer);
    }
    if (outlined.empty()) return;
    const Rect area = camera.AreaIn(target.Size());
    const Rect part = target.OnCard() ? Rect::From({}, target.Size()) : PartAround(outlined, camera, area);
    if (part.width <= 0 || part.height <= 0) return;
    static SolidPainter painter;
    static const auto covered = New<RenderTexture>();
    covered->Resize(int(part.width), int(part.height));
    RenderTarget picture(*covered);
    picture.Paint().Clear(Color::Clear);
    picture.Begin(painter, Rect::From(area.Position() - part.Position(), area.Size()),
                  camera.Projection() * camera.WorldToCamera(), {});
    for (const auto* renderer : outlined) renderer->Draw(painter);
    DrawOutline(*covered, target, part);
}

void DrawCanvases(const Camera& camera, RenderTarget& target, const std::vector<Canvas*>& canvases) {
    const Vector2 size = target.Size();
    Painter painter = target.Paint();
    const Painter::Clip clip(painter, camera.AreaIn(target.Size()));
    for (auto* canvas : canvases) {
        if (canvas->IsSeenBy(&camera)) canvas->Draw(painter, canvas->WorldToPixels(&camera, size));
    }
}

void DrawOne(const Camera& camera, RenderTarget& target, const Contents& contents,
             const FollowingView* view = nullptr) {
    DrawShapes(camera, target, contents, view);
    DrawOutlines(camera, target, contents);
    DrawCanvases(camera, target, contents.canvases);
    for (const auto moment : {RenderMoment::AfterTransparents, RenderMoment::BeforePostProcessing,
                              RenderMoment::AfterPostProcessing}) {
        RunFeatures(camera, target, moment);
    }
}

void DrawWithStack(Camera& camera, RenderTarget& target, const Contents& contents) {
    if (camera.Clear() == CameraClear::Color) {
        Painter painter = target.Paint();
        const Painter::Clip clip(painter, camera.AreaIn(target.Size()));
        painter.Clear(camera.BackgroundColor());
    }
    static FollowingView view;
    const bool isFollowing = contents.isForWindow && !camera.TargetTexture() && !camera.IsOrthographic() &&
                             camera.Clear() == CameraClear::Color;
    if (isFollowing) view.Follow(camera, target.Size().y);
    DrawOne(camera, target, contents, isFollowing ? &view : nullptr);
    const auto data = camera.GetComponent<CameraData>();
    const auto* stack = data ? data->Stack() : nullptr;
    if (!stack) return;
    for (const auto& overlay : *stack) {
        if (overlay->IsActiveAndEnabled()) DrawOne(*overlay, target, contents);
    }
}

bool IsOverlay(const Camera& camera) {
    const auto data = camera.GetComponent<CameraData>();
    return data && data->Kind() == CameraKind::Overlay;
}

void DrawAlone(Camera& camera, RenderTarget target) { DrawWithStack(camera, target, Contents()); }

void DrawAll(RenderTarget screen, bool isForWindow = false) {
    const Contents contents(isForWindow);
    // Textures first: the screen may show them.
    for (const bool isForTexture : {true, false}) {
        for (auto* camera : Camera::All()) {
            const auto texture = camera->TargetTexture();
            const bool hasTexture = texture && texture->IsCreated();
            if (hasTexture != isForTexture || IsOverlay(*camera)) continue;
            RenderTarget target = hasTexture ? RenderTarget(*texture) : screen;
            DrawWithStack(*camera, target, contents);
        }
    }
    Painter painter = screen.Paint();
    for (auto* canvas : contents.canvases) {
        if (canvas->IsSeenBy(nullptr)) canvas->Draw(painter, canvas->WorldToPixels(nullptr, screen.Size()));
    }
}

// Between two scenes there may be a moment without any camera, or with one that only clears the screen, and
// with canvases on which nothing lies.
bool IsAnythingSeen() {
    const auto showsOnScreen = [](const Camera* camera) {
        const auto texture = camera->TargetTexture();
        const bool onlyClears = camera->CullingMask() == 0 && camera->Depth() < 0;  // behind all others
        return !(texture && texture->IsCreated()) && !IsOverlay(*camera) && !onlyClears;
    };
    if (std::ranges::any_of(Camera::All(), showsOnScreen)) return true;
    ScratchList<Canvas*> canvases;
    Canvas::CollectInDrawingOrder(canvases);
    return std::ranges::any_of(canvases, [](const Canvas* canvas) {
        return canvas->IsSeenBy(nullptr) && canvas->GetSceneObject()->GetComponentInChildren<Graphic>();
    });
}

}  // namespace

void ScenePicture::Draw(Bitmap& screen) {
    const PaintQueue queue(screen);
    DrawAll(RenderTarget(screen));
}
void ScenePicture::Draw(RenderTexture& screen) {
    screen.CanvasOnCard() ? DrawAll(RenderTarget(screen)) : Draw(screen.Canvas());
}
void ScenePicture::ShowInWindow() {
    static const auto screen = New<RenderTexture>();
    static PaintedPicture painted;
    screen->Resize(Screen::Width(), Screen::Height());
    const bool isNew = IsAnythingSeen();  // the last picture stays, where black would flash
    if (screen->CanvasOnCard()) {
        painted = {};
        if (isNew) {
            Painter(*screen).Clear(Color::Clear);
            Draw(*screen);
        }
        return Window::Present(*screen);
    }
    Bitmap& picture = screen->Canvas();
    if (isNew) {
        const PaintQueue queue(picture, &painted);
        Painter(picture).Clear(Color::Clear);
        DrawAll(RenderTarget(picture), true);
    }
    Window::Present(picture, painted.changed);
}
void ScenePicture::DrawCamera(Camera& camera, Bitmap& target) { DrawAlone(camera, RenderTarget(target)); }
void ScenePicture::DrawCamera(Camera& camera, RenderTexture& target) {
    DrawAlone(camera, RenderTarget(target));
}

void ScenePicture::DrawOpaqueShapes(const Camera& camera, RenderTexture& texture, int layers) {
    static SolidPainter painter;
    if (!texture.IsCreated()) return;
    RenderTarget target(texture);
    target.Paint().Clear(Color::Clear);
    const Rect area = Rect::From({}, target.Size());
    const Matrix4x4 projection = PerspectiveProjection(camera.FieldOfView(), area.width / area.height,
                                                       camera.NearPlane(), camera.FarPlane());
    const Matrix4x4 toCamera = camera.WorldToCamera();
    target.Begin(painter, area, projection * toCamera, LightSeenBy(toCamera));
    for (const auto* renderer : Renderer::All()) {
        if (Layers::Contains(layers, renderer->GetSceneObject()->Layer()) && !renderer->IsTransparent())
            renderer->Draw(painter);
    }
}

}  // namespace platform
