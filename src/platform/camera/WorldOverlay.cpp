#include "platform/camera/WorldOverlay.h"

#include "platform/camera/Camera.h"
#include "platform/camera/RenderTarget.h"
#include "platform/navigation/NavMesh.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Transform.h"

namespace platform {

namespace {

constexpr Color c_solid{0.2f, 1, 0.3f}, c_trigger{1, 0.85f, 0.1f};
constexpr float c_groundOpacity = 0.35f;
constexpr float c_lineWidth = 1.4f;  // pixels

// Neighbouring numbers get colours far apart.
Color ColorOf(int area) {
    const float turn = 3.6f + static_cast<float>(area) * 2.4f;
    return {0.5f + 0.5f * std::cos(turn), 0.5f + 0.5f * std::cos(turn - 2.1f),
            0.5f + 0.5f * std::cos(turn + 2.1f)};
}

// Draws things of the world where the camera sees them.
class WorldPainter {
public:
    WorldPainter(const Camera& camera, RenderTarget& target)
        : _painter(target.Paint()),
          _toCamera(camera.WorldToCamera()),
          _projection(camera.Projection()),
          _near(camera.NearPlane()),
          _area(camera.AreaIn(target.Size())) {}

    void Fill(const Vector3& a, const Vector3& b, const Vector3& c, const Color& color) {
        const Vector3 corners[] = {ToCamera(a), ToCamera(b), ToCamera(c)};
        DrawVertex seen[4];
        int count = 0;
        for (int i = 0; i < 3; ++i) {
            const Vector3 &from = corners[i], &to = corners[(i + 1) % 3];
            if (from.z >= _near) seen[count++] = {ToPicture(from), {}, color};
            if ((from.z >= _near) != (to.z >= _near))
                seen[count++] = {ToPicture(AtNearPlane(from, to)), {}, color};
        }
        if (count > 0) DrawFan({seen, static_cast<size_t>(count)});
    }

    void Line(const Vector3& a, const Vector3& b, const Color& color) {
        Vector3 from = ToCamera(a), to = ToCamera(b);
        if (from.z < _near && to.z < _near) return;
        if (from.z < _near) from = AtNearPlane(from, to);
        if (to.z < _near) to = AtNearPlane(from, to);
        const Vector2 start = ToPicture(from), end = ToPicture(to), way = (end - start).Normalized();
        const Vector2 side = Vector2{-way.y, way.x} * (c_lineWidth / 2);
        const DrawVertex corners[] = {{start + side, {}, color},
                                      {end + side, {}, color},
                                      {end - side, {}, color},
                                      {start - side, {}, color}};
        DrawFan(corners);
    }

private:
    Vector3 ToCamera(const Vector3& world) const { return _toCamera.MultiplyPoint3x4(world); }
    Vector3 AtNearPlane(const Vector3& from, const Vector3& to) const {
        return Vector3::LerpUnclamped(from, to, (_near - from.z) / (to.z - from.z));
    }
    Vector2 ToPicture(const Vector3& seen) const {
        const Vector3 place = _projection.MultiplyPoint(seen);
        return _area.Position() + _area.Size() * Vector2{0.5f + place.x / 2, 0.5f - place.y / 2};
    }
    void DrawFan(std::span<const DrawVertex> corners) {
        constexpr uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
        _painter.DrawMesh(corners, {triangles, corners.size() == 4 ? 6u : 3u}, nullptr);
    }

    Painter _painter;
    Matrix4x4 _toCamera, _projection;
    float _near;
    Rect _area;
    Painter::Clip _clip{_painter, _area};
};

void DrawGround(WorldPainter& painter) {
    const auto ground = NavMesh::Triangulate();
    const auto corner = [&](size_t index) -> const Vector3& {
        return ground.vertices[static_cast<size_t>(ground.indices[index])];
    };
    for (size_t i = 0; i < ground.areas.size(); ++i) {
        const Vector3 &a = corner(i * 3), &b = corner(i * 3 + 1), &c = corner(i * 3 + 2);
        const Color color = ColorOf(ground.areas[i]);
        painter.Fill(a, b, c, color.WithAlpha(c_groundOpacity));
        painter.Line(a, b, color);
        painter.Line(b, c, color);
        painter.Line(c, a, color);
    }
}

}  // namespace

Ptr<WorldOverlay> WorldOverlay::ShowOn(const Ptr<Camera>& camera) {
    const auto overlay = New<WorldOverlay>();
    CameraData::Of(camera)->Features().push_back(overlay);
    return overlay;
}

void WorldOverlay::Draw(const Camera& camera, RenderTarget& target) {
    WorldPainter painter(camera, target);
    DrawGround(painter);
    const Bounds inSight{camera.GetTransform()->Position(), Vector3::One * camera.FarPlane()};
    for (const auto& edge : Physics::Outlines(inSight))
        painter.Line(edge.from, edge.to, edge.isTrigger ? c_trigger : c_solid);
}

}  // namespace platform
