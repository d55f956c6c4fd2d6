#include "platform/particle/ParticleSystem.h"

#include "platform/physics/Collider.h"
#include "platform/record/Records.h"
#include "platform/scene/Hook.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"

namespace platform {

RECORDS(ParticleBurst)

namespace {

const ComponentType<ParticleSystem> s_particleSystem;

constexpr float c_gravity = 9.81f;
constexpr float c_shortestRun = 0.01f;

std::vector<ParticleSystem*>& ActiveSystems() {
    static std::vector<ParticleSystem*> systems;
    return systems;
}

float AtAge(const Curve& curve, const Particle& particle) {
    if (curve.Keys().empty()) return 1;
    return curve.Evaluate(1 - particle.remainingLifetime / particle.startLifetime);
}

}  // namespace

const std::vector<ParticleSystem*>& ParticleSystem::All() { return ActiveSystems(); }

template <class F>
void ParticleSystem::EachBelow(F&& f) const {
    for (const auto& system : GetSceneObject()->GetComponentsInChildren<ParticleSystem>()) {
        if (system.Get() != this) f(*system);
    }
}

void ParticleSystem::Play(bool withChildren) {
    if (withChildren) EachBelow([](ParticleSystem& system) { system.Play(false); });
    if (!IsActiveAndEnabled()) return;
    if (_state == State::Paused) {
        _state = State::Playing;
    } else if (_state == State::PausedEnding) {
        _state = State::Ending;
    } else if (_state != State::Playing) {
        Start();
    }
}

void ParticleSystem::Start() {
    // Not from the global generator: what is seen must not change what is drawn by lot in the game.
    static uint32_t s_runs = 0;
    _random = Random::Generator(++s_runs);
    _state = State::Playing;
    _time = 0;
    _owed = 0;
    _delay = _startDelay;
}

void ParticleSystem::Pause(bool withChildren) {
    if (withChildren) EachBelow([](ParticleSystem& system) { system.Pause(false); });
    if (_state == State::Playing) _state = State::Paused;
    if (_state == State::Ending) _state = State::PausedEnding;
}

void ParticleSystem::Stop(bool withChildren, StopMode mode) {
    if (withChildren) EachBelow([mode](ParticleSystem& system) { system.Stop(false, mode); });
    if (mode == StopMode::Clear) _particles.clear();
    if (_state == State::Stopped) return;
    _state = State::Ending;
    if (_particles.empty()) End();
}

bool ParticleSystem::IsAlive(bool withChildren) const {
    bool alive = _state != State::Stopped;
    if (withChildren) EachBelow([&](const ParticleSystem& system) { alive |= system.IsAlive(false); });
    return alive;
}

void ParticleSystem::End() {
    _state = State::Stopped;
    Tell([](IParticleListener& listener) { listener.OnParticleSystemStopped(); });
}

template <class Call>
void ParticleSystem::Tell(Call&& call) const {
    for (const auto& listener : GetSceneObject()->GetComponents<IParticleListener>()) {
        if (listener) RunHook([&] { call(*listener); });
    }
}

void ParticleSystem::OnEnabled() {
    ActiveSystems().push_back(this);
    if (_playOnStart) Play(false);
}

void ParticleSystem::OnDisabled() {
    std::erase(ActiveSystems(), this);
    _particles.clear();
    _state = State::Stopped;
}

void ParticleSystem::OnUpdate() {
    if (IsPlaying()) Advance(Time::Delta() * _simulationSpeed);
}

void ParticleSystem::Advance(float seconds) {
    const auto removeEnded = [this] {
        std::erase_if(_particles, [](const Particle& particle) { return particle.remainingLifetime <= 0; });
    };
    const Vector3 pull = Pull();
    for (auto& particle : _particles) Move(particle, seconds, pull);
    removeEnded();  // they make room for new ones

    const float waited = Maths::Min(_delay, seconds);
    _delay -= waited;
    float left = seconds - waited;
    const float duration = Maths::Max<float>(_duration, c_shortestRun);
    while (_state == State::Playing && left > 0) {
        const float part = Maths::Min(left, duration - _time);
        left -= part;
        Emit(_time, _time + part, left);
        _time += part;
        if (_time < duration) continue;
        if (_looping) {
            _time = 0;
        } else {
            _state = State::Ending;
        }
    }
    removeEnded();
    if (!_collided.empty()) TellCollisions();
    if (_state == State::Ending && _particles.empty()) End();
}

// The particles of a part of the run, which ended some time ago.
void ParticleSystem::Emit(float from, float to, float ago) {
    for (const auto& burst : _bursts.Get()) {
        if (burst.time < from || burst.time >= to) continue;
        for (int i = 0; i < burst.count; ++i) AddParticle(ago + to - burst.time);
    }
    _owed += (to - from) * Maths::Max<float>(_rate, 0);
    while (_owed >= 1) {
        _owed -= 1;
        AddParticle(ago + _owed / _rate);
    }
}

void ParticleSystem::AddParticle(float age) {
    if (static_cast<int>(_particles.size()) >= _maxParticles) return;
    const auto within = [this](const Vector2& range) { return _random.Range(range.x, range.y); };

    Particle particle;
    particle.randomSeed = _random.Next();
    particle.startLifetime = particle.remainingLifetime = within(_startLifetime);
    particle.startSize = Vector3::One * within(_startSize);
    particle.rotation.z = within(_startRotation);
    particle.spin.z = within(_spin);
    particle.startColor = _startColor;

    Vector3 direction = Vector3::Forward;
    const float radius = _shapeRadius;
    switch (_shape.Get()) {
        case ParticleShape::Point:
            direction = _random.OnUnitSphere();
            break;
        case ParticleShape::Sphere:
            particle.position = _random.InsideUnitSphere() * radius;
            direction = particle.position.Normalized();
            break;
        case ParticleShape::Circle:
            particle.position = Vector3::From(_random.InsideUnitCircle() * radius);
            direction = particle.position.Normalized();
            break;
        case ParticleShape::Cone: {
            const Vector2 place = _random.InsideUnitCircle();
            particle.position = Vector3::From(place * radius);
            const float angle = place.Magnitude() * _shapeAngle * Maths::Deg2Rad;
            direction = Vector3::From(place.Normalized() * std::sin(angle), std::cos(angle));
            break;
        }
        case ParticleShape::Box:
            for (int axis = 0; axis < 3; ++axis) particle.position[axis] = _random.Range(-0.5f, 0.5f);
            break;
    }
    particle.position = Vector3::Scale(particle.position, _shapeScale);
    particle.velocity = direction * within(_startSpeed);
    if (particle.startLifetime <= 0) return;
    _particles.push_back(particle);
    Move(_particles.back(), age, Pull());
}

Vector3 ParticleSystem::Pull() const {
    if (_gravity == 0) return {};
    return GetTransform()->InverseTransformDirection({0, -c_gravity * _gravity, 0});
}

void ParticleSystem::Move(Particle& particle, float seconds, const Vector3& pull) {
    const Vector3 from = particle.position;
    const float time = Maths::Min(seconds, particle.remainingLifetime);
    particle.position += particle.velocity * time + pull * (time * time / 2);
    particle.velocity += pull * time;
    particle.rotation += particle.spin * time;
    particle.remainingLifetime -= seconds;
    if (_collisionMask != 0) Collide(particle, from);
}

void ParticleSystem::Collide(Particle& particle, const Vector3& from) {
    const auto& place = *GetTransform();
    RaycastHit hit;
    if (!Physics::Linecast(place.TransformPoint(from), place.TransformPoint(particle.position), hit,
                           _collisionMask)) {
        return;
    }
    particle.position = place.InverseTransformPoint(hit.point);
    particle.remainingLifetime = 0;
    _collided.push_back(hit.GetSceneObject());
}

void ParticleSystem::TellCollisions() {
    const auto collided = std::exchange(_collided, {});
    for (const auto& other : collided) {
        Tell([&](IParticleListener& listener) { listener.OnParticleCollided(other); });
    }
}

int ParticleSystem::GetParticles(std::span<Particle> particles) const {
    const size_t count = std::min(particles.size(), _particles.size());
    std::copy_n(_particles.begin(), count, particles.begin());
    return static_cast<int>(count);
}

Vector3 ParticleSystem::CurrentSize(const Particle& particle) const {
    return particle.startSize * AtAge(_sizeOverLifetime, particle);
}

Color ParticleSystem::CurrentColor(const Particle& particle) const {
    return particle.startColor.WithAlpha(particle.startColor.a * AtAge(_alphaOverLifetime, particle));
}

}  // namespace platform
