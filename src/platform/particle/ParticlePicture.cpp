#include "platform/particle/ParticlePicture.h"

#include <algorithm>
#include <cmath>

#include "platform/camera/Camera.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/ui/Rectangle.h"

namespace platform {

bool IsSeen(const ParticleSystem& system, const Camera& camera) {
    return !system.Particles().empty() &&
           Layers::Contains(camera.CullingMask(), system.GetSceneObject()->Layer()) &&
           !dynamic_cast<const Rectangle*>(system.GetTransform().Get());
}

void DrawParticles(const ParticleSystem& system, const Camera& camera, SolidPainter& painter) {
    const auto place = system.GetTransform();
    const Quaternion towardsCamera = camera.GetTransform()->Rotation();
    const Vector3 scale = place->LossyScale();
    const float size =  // they stay round
        system.KeepsSize() ? 1 : std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    for (const auto& particle : system.Particles()) {
        painter.Draw(SolidShape::Sphere(),
                     Matrix4x4::TRS(place->TransformPoint(particle.position),
                                    towardsCamera * Quaternion::Euler(0, 0, particle.rotation.z),
                                    system.CurrentSize(particle) * size),
                     system.CurrentColor(particle), 1);
    }
}

}  // namespace platform
