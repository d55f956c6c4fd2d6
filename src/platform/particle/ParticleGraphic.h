#pragma once

#include "platform/template/Serialized.h"
#include "platform/ui/Graphic.h"

namespace platform {

class Image;
class ParticleSystem;

// Draws the particle systems of its object and below it in their canvas, where a unit is one of the canvas.
class ParticleGraphic final : public Graphic {
public:
    ParticleGraphic() { SetTouchable(false); }

    std::vector<Ptr<ParticleSystem>> ParticleSystems() const;
    void Play();
    void Stop();

    void Draw(Painter& painter, Vector2 size) override;

private:
    Serialized<Image> _picture{"picture", Optional};  // lends the particles its sprite; else they are dots
};

}  // namespace platform
