#pragma once

#include <span>
#include <vector>

#include "platform/math/Color.h"
#include "platform/math/Curve.h"
#include "platform/math/Random.h"
#include "platform/record/Enum.h"
#include "platform/scene/Layers.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace platform {

// A living particle. Place and speed count in the frame of its system.
struct Particle {
    Vector3 position;
    Vector3 velocity;
    Vector3 startSize = Vector3::One;
    Vector3 rotation;  // in degrees about each axis
    Vector3 spin;      // degrees a second
    Color startColor = Color::White;
    float startLifetime = 0;
    float remainingLifetime = 0;
    uint32_t randomSeed = 0;  // tells it from the others
};

// So many particles at one moment of each run.
struct ParticleBurst {
    float time = 0;
    int count = 0;
    FIELDS(ParticleBurst, time, count)
};

ENUM(ParticleShape, Point, Sphere, Circle, Cone, Box);

// Throws particles and moves them. Whoever draws them, or lets things follow them, reads them after the
// updates. "With children" means all systems below its object that are active.
class ParticleSystem final : public Component {
public:
    static const std::vector<ParticleSystem*>& All();  // those that are on

    enum class StopMode { LetLive, Clear };

    // Goes on after a pause, and starts anew after a stop; nothing while it is inactive or plays already.
    void Play(bool withChildren = true);
    void Pause(bool withChildren = true);
    void Stop(bool withChildren = true, StopMode mode = StopMode::LetLive);

    bool IsPlaying() const {
        return _state == State::Playing || _state == State::Ending;
    }  // until the last one is gone
    bool IsPaused() const { return _state == State::Paused || _state == State::PausedEnding; }
    bool IsAlive(bool withChildren = true) const;  // plays or is paused
    float GetTime() const { return _time; }        // within the run; begins anew with each loop
    float Duration() const { return _duration; }

    const Color& StartColor() const { return _startColor; }
    void SetStartColor(const Color& color) { _startColor = color; }
    float SimulationSpeed() const { return _simulationSpeed; }
    void SetSimulationSpeed(float speed) { _simulationSpeed = speed; }
    void SetMaxParticles(int count) { _maxParticles = count; }
    const Vector3& ShapeScale() const { return _shapeScale; }
    void SetShapeScale(const Vector3& scale) { _shapeScale = scale; }
    const std::vector<ParticleBurst>& Bursts() const { return _bursts; }
    void SetBursts(std::vector<ParticleBurst> bursts) { _bursts = std::move(bursts); }

    // The living ones, oldest first.
    const std::vector<Particle>& Particles() const { return _particles; }
    int GetParticles(std::span<Particle> particles) const;  // as many as there is room for
    Vector3 CurrentSize(const Particle& particle) const;
    bool KeepsSize() const { return _keepsSize; }  // however far the effect is spread
    Color CurrentColor(const Particle& particle) const;

private:
    enum class State { Stopped, Playing, Ending, Paused, PausedEnding };

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

    void Start();
    void Advance(float seconds);
    void Emit(float from, float to, float ago);
    void AddParticle(float age);
    Vector3 Pull() const;  // of the gravity, in the system's own space
    void Move(Particle& particle, float seconds, const Vector3& pull);
    void Collide(Particle& particle, const Vector3& from);
    void End();
    void TellCollisions();
    template <class Call>
    void Tell(Call&& call) const;
    template <class F>
    void EachBelow(F&& f) const;

    Serialized<float> _duration{"duration", 1.0f};
    Serialized<bool> _looping{"looping"};
    Serialized<bool> _playOnStart{"playOnStart"};
    Serialized<float> _startDelay{"startDelay"};
    Serialized<Vector2> _startLifetime{"startLifetime", Vector2::One};  // ranges: from, to
    Serialized<Vector2> _startSpeed{"startSpeed", Vector2::One};
    Serialized<Vector2> _startSize{"startSize", Vector2::One};
    Serialized<bool> _keepsSize{"keepsSize"};
    Serialized<Vector2> _startRotation{"startRotation"};
    Serialized<Vector2> _spin{"spin"};
    Serialized<Color> _startColor{"startColor", Color::White};
    Serialized<float> _gravity{"gravity"};  // as a share of the world's
    Serialized<float> _simulationSpeed{"simulationSpeed", 1.0f};
    Serialized<int> _maxParticles{"maxParticles", 1000};
    Serialized<float> _rate{"rate", 10.0f};  // particles a second
    Serialized<std::vector<ParticleBurst>> _bursts{"bursts"};
    Serialized<ParticleShape> _shape{"shape", ParticleShape::Cone};
    Serialized<float> _shapeRadius{"shapeRadius", 1.0f};
    Serialized<float> _shapeAngle{"shapeAngle", 25.0f};  // of a cone, to each side
    Serialized<Vector3> _shapeScale{"shapeScale", Vector3::One};
    Serialized<Curve> _sizeOverLifetime{"sizeOverLifetime"};  // factors over 0 to 1; without keys always 1
    Serialized<Curve> _alphaOverLifetime{"alphaOverLifetime"};
    Serialized<int> _collisionMask{"collisionMask"};  // layers whose colliders end a particle

    State _state = State::Stopped;
    float _time = 0;
    float _delay = 0;
    float _owed = 0;  // the part of a particle that the rate has come to so far
    Random::Generator _random{0};
    std::vector<Particle> _particles;
    std::vector<Ptr<SceneObject>> _collided;  // what the particles of this update have hit
};

// For components beside a particle system.
struct IParticleListener {
    virtual ~IParticleListener() = default;
    virtual void OnParticleSystemStopped() {}  // the last particle is gone, and no more will come
    virtual void OnParticleCollided(const Ptr<SceneObject>& other) {}
};

}  // namespace platform
