#pragma once

#include "platform/camera/RenderFeature.h"

namespace platform {

// Draws over a camera's picture what the game goes by and the eye doesn't see: where agents can walk, with a
// colour for each area, and the shapes of the colliders, green for solid ones and yellow for triggers.
class WorldOverlay final : public RenderFeature {
public:
    WorldOverlay() : RenderFeature("WorldOverlay", RenderMoment::AfterTransparents) {}
    static Ptr<WorldOverlay> ShowOn(const Ptr<Camera>& camera);

    void Draw(const Camera& camera, RenderTarget& target) override;
};

}  // namespace platform
