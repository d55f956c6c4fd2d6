#include "platform/particle/ParticlePicture.h"

#include "platform/camera/Camera.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/ui/Rectangle.h"

namespace platform {

namespace {

const SolidShape& Dot() {
    static const SolidShape dot = [] {
        constexpr int c_sides = 10;
        const auto corner = [](int side) {
            const float angle = 2 * Maths::PI * static_cast<float>(side) / c_sides;
            return Vector3{std::sin(angle), std::cos(angle), 0} * 0.5f;
        };
        std::vector<Vector3> points;
        for (int side = 0; side < c_sides; ++side) {
            for (const Vector3& point : {Vector3::Zero, corner(side), corner(side + 1)})
                points.push_back(point);
        }
        SolidShape shape = SolidShape::FromTriangles(points);
        shape.isShining = true;
        return shape;
    }();
    return dot;
}

}  // namespace

bool IsSeen(const ParticleSystem& system, const Camera& camera) {
    return !system.Particles().empty() &&
           Layers::Contains(camera.CullingMask(), system.GetSceneObject()->Layer()) &&
           !dynamic_cast<const Rectangle*>(system.GetTransform().Get());
}

void DrawParticles(const ParticleSystem& system, const Camera& camera, SolidPainter& painter) {
    const auto place = system.GetTransform();
    const Quaternion towardsCamera = camera.GetTransform()->Rotation();
    const Vector3 scale = place->LossyScale();
    for (const auto& particle : system.Particles()) {
        painter.Draw(Dot(),
                     Matrix4x4::TRS(place->TransformPoint(particle.position),
                                    towardsCamera * Quaternion::Euler(0, 0, particle.rotation.z),
                                    Vector3::Scale(system.CurrentSize(particle), scale)),
                     system.CurrentColor(particle));
    }
}

}  // namespace platform
