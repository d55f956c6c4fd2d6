#pragma once

#include <array>
#include <vector>

#include "platform/math/Color.h"
#include "platform/math/Matrix4x4.h"
#include "platform/math/Plane.h"
#include "platform/math/Ray.h"
#include "platform/math/Rect.h"
#include "platform/record/Enum.h"
#include "platform/scene/Component.h"
#include "platform/scene/Layers.h"
#include "platform/template/Serialized.h"

namespace platform {

class RenderFeature;
class RenderTexture;

ENUM(CameraClear, Color, Depth, Nothing);

// Looks along its object's z axis. Screen points count in pixels from the bottom left, viewport points from 0
// to 1; the z of both is the distance from the camera.
class Camera final : public Component {
public:
    static Ptr<Camera> Main();                 // the first one that is on and has the tag "MainCamera"
    static const std::vector<Camera*>& All();  // those that are on, in the order in which they are drawn

    float Depth() const { return _depth; }  // lower ones are drawn first
    void SetDepth(float depth);
    CameraClear Clear() const { return _clear; }
    void SetClear(CameraClear clear) { _clear = clear; }
    const Color& BackgroundColor() const { return _backgroundColor; }
    void SetBackgroundColor(const Color& color) { _backgroundColor = color; }
    int CullingMask() const { return _cullingMask; }
    void SetCullingMask(int mask) { _cullingMask = mask; }

    float FieldOfView() const { return _fieldOfView; }  // vertical, in degrees
    void SetFieldOfView(float degrees);
    bool IsOrthographic() const { return _isOrthographic; }
    void SetOrthographic(bool orthographic);
    float OrthographicSize() const { return _orthographicSize; }  // half of the height, in units
    void SetOrthographicSize(float size);
    float NearPlane() const { return _near; }
    float FarPlane() const { return _far; }
    void SetPlanes(float near, float far);
    const Rect& Viewport() const { return _viewport; }  // shares of the target, from the bottom left
    void SetViewport(const Rect& viewport);

    Ptr<RenderTexture> TargetTexture() const { return _target; }
    void SetTargetTexture(Ptr<RenderTexture> target);  // none is the screen

    Vector2 TargetSize() const;
    Rect PixelArea() const;                  // of the viewport, on the target
    Rect AreaIn(Vector2 pictureSize) const;  // the same from the picture's top
    float Aspect() const;
    Matrix4x4 WorldToCamera() const;
    Matrix4x4 Projection() const;  // see SolidPainter.h

    // Points behind the camera come out mirrored, with a negative z.
    Vector3 WorldToViewportPoint(const Vector3& world) const;
    Vector3 WorldToScreenPoint(const Vector3& world) const;
    Vector3 ViewportToWorldPoint(const Vector3& viewport) const;
    Vector3 ScreenToWorldPoint(const Vector3& screen) const;
    Vector3 ScreenToViewportPoint(const Vector3& screen) const;
    Vector3 ViewportToScreenPoint(const Vector3& viewport) const;
    Ray ViewportPointToRay(Vector2 viewport) const;  // from the near plane
    Ray ScreenPointToRay(Vector2 screen) const;

    // Left, right, bottom, top, near, far; their normals point inwards. Computed once a frame.
    const std::array<Plane, 6>& FrustumPlanes() const;

    // Draws now into the target texture, also while the camera is off. Nothing happens without one.
    void Render();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float HalfHeight() const;  // of the view at a distance of one unit, or at any for an orthographic camera

    Serialized<float> _depth{"depth"};
    Serialized<CameraClear> _clear{"clear"};
    Serialized<Color> _backgroundColor{"backgroundColor", Color::Black};
    Serialized<int> _cullingMask{"cullingMask", Layers::All};
    Serialized<float> _fieldOfView{"fieldOfView", 60.0f};
    Serialized<bool> _isOrthographic{"isOrthographic"};
    Serialized<float> _orthographicSize{"orthographicSize", 5.0f};
    Serialized<float> _near{"nearPlane", 0.3f};
    Serialized<float> _far{"farPlane", 1000.0f};
    Serialized<Rect> _viewport{"viewport", Rect{0, 0, 1, 1}};
    Ptr<RenderTexture> _target;

    mutable std::array<Plane, 6> _planes;
    mutable int64_t _planesFrame = -1;
    mutable uint32_t _planesVersion = 0;
};

ENUM(CameraKind, Base, Overlay);

// How a camera takes part in the picture. An overlay camera is only drawn on the base cameras that have it in
// their stack.
class CameraData final : public Component {
public:
    CameraData();
    ~CameraData() override;

    static Ptr<CameraData> Of(const Ptr<Camera>& camera);  // added when the camera has none

    CameraKind Kind() const { return _kind; }
    void SetKind(CameraKind kind) { _kind = kind; }
    // None for an overlay camera. Destroyed cameras leave it by themselves.
    std::vector<Ptr<Camera>>* Stack();
    std::vector<Ref<RenderFeature>>& Features() { return _features; }  // those of one moment in this order

    bool RendersPostProcessing() const { return _rendersPostProcessing; }
    void SetRendersPostProcessing(bool renders) { _rendersPostProcessing = renders; }

private:
    Serialized<CameraKind> _kind{"kind"};
    Serialized<bool> _rendersPostProcessing{"rendersPostProcessing"};
    std::vector<Ptr<Camera>> _stack;
    std::vector<Ref<RenderFeature>> _features;
};

}  // namespace platform
