#pragma once

namespace platform {

class Camera;
class ParticleSystem;
class SolidPainter;

// How a camera draws particles: round, shining in their colour, and turned towards it. Those below a canvas
// are the canvas's to draw.
bool IsSeen(const ParticleSystem& system, const Camera& camera);
void DrawParticles(const ParticleSystem& system, const Camera& camera, SolidPainter& painter);

}  // namespace platform
