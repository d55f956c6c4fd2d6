#include "platform/camera/Camera.h"

#include <algorithm>
#include <cmath>

#include "platform/camera/RenderFeature.h"
#include "platform/camera/ScenePicture.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/Texture.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/window/Screen.h"

namespace platform {

static const ComponentType<Camera> s_cameraType;
static const ComponentType<CameraData> s_cameraDataType;

namespace {

std::vector<Camera*>& ActiveCameras() {
    static std::vector<Camera*> cameras;
    return cameras;
}

}  // namespace

Ptr<Camera> Camera::Main() {
    for (auto* camera : ActiveCameras()) {
        if (camera->GetSceneObject()->Tag() == "MainCamera") return camera;
    }
    return nullptr;
}

const std::vector<Camera*>& Camera::All() { return ActiveCameras(); }

void Camera::OnEnabled() {
    auto& all = ActiveCameras();
    const auto isBefore = [](float depth, const Camera* other) { return depth < other->Depth(); };
    all.insert(std::upper_bound(all.begin(), all.end(), Depth(), isBefore), this);
}

void Camera::OnDisabled() { std::erase(ActiveCameras(), this); }

void Camera::SetDepth(float depth) {
    _depth = depth;
    if (!IsActiveAndEnabled()) return;
    OnDisabled();
    OnEnabled();
}

void Camera::SetFieldOfView(float degrees) {
    _fieldOfView = std::clamp(degrees, 1e-3f, 179.0f);
    _planesFrame = -1;
}
void Camera::SetOrthographic(bool orthographic) {
    _isOrthographic = orthographic;
    _planesFrame = -1;
}
void Camera::SetOrthographicSize(float size) {
    _orthographicSize = size;
    _planesFrame = -1;
}
void Camera::SetPlanes(float near, float far) {
    _near = near;
    _far = far;
    _planesFrame = -1;
}
void Camera::SetViewport(const Rect& viewport) {
    _viewport = viewport;
    _planesFrame = -1;
}
void Camera::SetTargetTexture(Ptr<RenderTexture> target) {
    _target = std::move(target);
    _planesFrame = -1;
}

Vector2 Camera::TargetSize() const {
    if (_target && _target->IsCreated()) return {float(_target->Width()), float(_target->Height())};
    return Screen::Size();
}

Rect Camera::PixelArea() const {
    const Vector2 size = TargetSize();
    const Rect& v = _viewport;
    return {v.x * size.x, v.y * size.y, v.width * size.x, v.height * size.y};
}

Rect Camera::AreaIn(Vector2 pictureSize) const {
    const Rect area = PixelArea();
    return {area.x, pictureSize.y - area.y - area.height, area.width, area.height};
}

float Camera::Aspect() const {
    const Rect area = PixelArea();
    return area.height > 0 ? area.width / area.height : 1;
}

float Camera::HalfHeight() const {
    return _isOrthographic ? _orthographicSize : std::tan(_fieldOfView * Maths::Deg2Rad / 2);
}

Matrix4x4 Camera::WorldToCamera() const {
    const auto transform = GetTransform();
    return Matrix4x4::TRS(transform->Position(), transform->Rotation(), Vector3::One).Inverse();
}

Matrix4x4 Camera::Projection() const {
    return _isOrthographic ? OrthographicProjection(_orthographicSize, Aspect(), _near, _far)
                           : PerspectiveProjection(_fieldOfView, Aspect(), _near, _far);
}

Vector3 Camera::WorldToViewportPoint(const Vector3& world) const {
    const auto transform = GetTransform();
    const Vector3 p = transform->Rotation().Inverse() * (world - transform->Position());
    const float up = HalfHeight() * (_isOrthographic || p.z == 0 ? 1 : p.z);
    return {0.5f + 0.5f * p.x / (up * Aspect()), 0.5f + 0.5f * p.y / up, p.z};
}

Vector3 Camera::ViewportToWorldPoint(const Vector3& viewport) const {
    const float up = HalfHeight() * (_isOrthographic ? 1 : viewport.z);
    const Vector3 p{(viewport.x * 2 - 1) * up * Aspect(), (viewport.y * 2 - 1) * up, viewport.z};
    const auto transform = GetTransform();
    return transform->Position() + transform->Rotation() * p;
}

Vector3 Camera::ViewportToScreenPoint(const Vector3& viewport) const {
    const Rect area = PixelArea();
    return {area.x + viewport.x * area.width, area.y + viewport.y * area.height, viewport.z};
}

Vector3 Camera::ScreenToViewportPoint(const Vector3& screen) const {
    const Rect area = PixelArea();
    return {(screen.x - area.x) / std::max(area.width, 1e-6f),
            (screen.y - area.y) / std::max(area.height, 1e-6f), screen.z};
}

Vector3 Camera::WorldToScreenPoint(const Vector3& world) const {
    return ViewportToScreenPoint(WorldToViewportPoint(world));
}
Vector3 Camera::ScreenToWorldPoint(const Vector3& screen) const {
    return ViewportToWorldPoint(ScreenToViewportPoint(screen));
}

Ray Camera::ViewportPointToRay(Vector2 viewport) const {
    const Vector3 origin = ViewportToWorldPoint({viewport.x, viewport.y, _near});
    const Vector3 farther = ViewportToWorldPoint({viewport.x, viewport.y, _near + 1});
    return {origin, (farther - origin).Normalized()};
}

Ray Camera::ScreenPointToRay(Vector2 screen) const {
    return ViewportPointToRay(ScreenToViewportPoint({screen.x, screen.y, 0}).XY());
}

const std::array<Plane, 6>& Camera::FrustumPlanes() const {
    const auto transform = GetTransform();
    if (_planesFrame == Time::FrameCount() && _planesVersion == transform->Version()) return _planes;
    _planesFrame = Time::FrameCount();
    _planesVersion = transform->Version();

    const Vector3 eye = transform->Position(), forward = transform->Forward();
    const Vector3 right = transform->Rotation() * Vector3::Right, up = transform->Rotation() * Vector3::Up;
    const float height = HalfHeight(), width = height * Aspect();
    const auto side = [&](const Vector3& outwards, float reach) {
        if (_isOrthographic) return Plane::Through(eye + outwards * reach, -outwards);
        return Plane::Through(eye, (forward * reach - outwards).Normalized());
    };
    _planes = {side(-right, width),
               side(right, width),
               side(-up, height),
               side(up, height),
               Plane::Through(eye + forward * _near, forward),
               Plane::Through(eye + forward * _far, -forward)};
    return _planes;
}

void Camera::Render() {
    if (_target && _target->IsCreated()) ScenePicture::DrawCamera(*this, *_target);
}

CameraData::CameraData() = default;
CameraData::~CameraData() = default;

Ptr<CameraData> CameraData::Of(const Ptr<Camera>& camera) {
    return camera ? camera->GetSceneObject()->GetOrAddComponent<CameraData>() : nullptr;
}

std::vector<Ptr<Camera>>* CameraData::Stack() {
    if (_kind == CameraKind::Overlay) return nullptr;
    std::erase_if(_stack, [](const Ptr<Camera>& camera) { return !camera; });
    return &_stack;
}

}  // namespace platform
