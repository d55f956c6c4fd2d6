#include "platform/particle/ParticleGraphic.h"

#include "platform/draw/Painter.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"

namespace platform {

namespace {

const ComponentType<ParticleGraphic> s_particleGraphic;

}  // namespace

std::vector<Ptr<ParticleSystem>> ParticleGraphic::ParticleSystems() const {
    return GetSceneObject()->GetComponentsInChildren<ParticleSystem>();
}

void ParticleGraphic::Play() {
    for (const auto& system : ParticleSystems()) system->Play(false);
}
void ParticleGraphic::Stop() {
    for (const auto& system : ParticleSystems()) system->Stop(false);
}

void ParticleGraphic::Draw(Painter& painter, Vector2 size) {
    const auto rectangle = GetRectangle();
    const auto sprite = _picture ? _picture->GetSprite() : nullptr;
    const Vector2 topLeft{rectangle->Area().x, rectangle->Area().y + rectangle->Area().height};
    for (const auto& system : ParticleSystems()) {
        const auto place = system->GetTransform();
        const float scale = place->LossyScale().x / rectangle->LossyScale().x;
        for (const auto& particle : system->Particles()) {
            const Vector2 at =
                rectangle->InverseTransformPoint(place->TransformPoint(particle.position)).XY();
            const Vector2 extent = system->CurrentSize(particle).XY() * scale;
            const Vector2 corner{at.x - topLeft.x - extent.x / 2, topLeft.y - at.y - extent.y / 2};
            const Rect area = Rect::From(corner, extent);
            const Color color = system->CurrentColor(particle) * DrawnColor();
            if (sprite)
                painter.DrawSprite(*sprite, area, color);
            else
                painter.FillRounded(area, extent.x / 2, color);
        }
    }
}

}  // namespace platform
