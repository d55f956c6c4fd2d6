/*
 * Runs one effect from set-up to removal. Setup gathers the parts, deactivates the object and
 * starts a watch that destroys the effect once its alive test fails. Play, Stop, Pause and
 * SetSpeed involve the optional control module, which may delay a start or force an immediate
 * stop, and then reach the parts. The playing and alive tests judge by _playingType, _isStopped
 * and the particles. The sound component works apart from this: it keeps the handles of the sounds
 * it has begun and releases them on Stop or destruction.
 */
#include "ui/effects/EffectObject.h"

#include <algorithm>

#include "framework/objects/ObjectUtility.h"
#include "platform/animation/Animator.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<EffectController> s_effectController;
static const ComponentType<EffectSeController> s_effectSeController;

// ---- Set-up

bool EffectController::Setup(const std::string& uniqueId, bool multi,
                             std::function<void(const std::string&)> onStop,
                             std::function<bool()> isAliveFunc, Ptr<IEffectControlModule> module) {
    _uniqueId = uniqueId;
    _isMulti = multi;
    _onStop = std::move(onStop);
    _controlModule = Ref<IEffectControlModule>::Share(module);
    const bool hasParts = CollectParts();
    GetSceneObject()->SetActive(false);
    // Without parts no watch is started and the module gets no OnSetup, though the object has
    // already been deactivated.
    if (!hasParts) return false;

    if (!isAliveFunc) isAliveFunc = [this] { return IsAlive(); };
    AsyncFlow::CancellableTaskRun(
        _aliveWatch,
        [this, isAliveFunc](CancellationToken token) { return DestroyAfterLife(isAliveFunc, token); },
        GetCancellationToken());
    if (_controlModule) _controlModule->OnSetup();
    return true;
}

// A volume wins over everything else: when GetVolume gives one, the particles and the animator are
// not even looked for. False means that there is nothing to play.
bool EffectController::CollectParts() {
    _volume = GetVolume();
    if (_volume) return true;
    _particles = GetSceneObject()->GetComponentsInChildren<ParticleSystem>(true);
    _animator = GetSceneObject()->GetComponentInChildren<Animator>(true);
    if (_animator) _animator->SetWritesDefaultsOnDisable(false);
    return _animator || !_particles.empty();
}

Task<> EffectController::DestroyAfterLife(std::function<bool()> isAliveFunc, CancellationToken token) {
    co_await GetAppTask().FastWaitWhile(std::move(isAliveFunc), token);
    Destroy();
}

// ---- Playing

void EffectController::Play(bool playSe, CancellationToken cancellationToken) {
    // The module may keep this function and call it after a delay, so it holds a Ptr and checks
    // the effect again before touching the parts.
    const auto play = [self = Ptr<EffectController>(this)] {
        if (self && self->IsValidEffect()) self->PlayParts();
    };
    if (!_controlModule) return play();
    _controlModule->OnPlay(play, playSe, std::move(cancellationToken));
}

void EffectController::PlayParts() {
    GetSceneObject()->SetActive(true);
    _isStopped = false;
    // The object can still be inactive here when a parent is. InactivePlay then makes the first
    // OnUpdate start the particles again.
    _playingType = IsActiveAndEnabled() ? PlayingType::Play : PlayingType::InactivePlay;
    PlayParticles();
    if (!_volume) return;
    _volume->SetSpeed(_finalSpeed);
    // The new playback begins before the old one is disposed, so the volume is held without a gap
    // when the effect is played again.
    const auto before = std::exchange(_volumePlayback, _volume->Play(BaseVolume::DefaultChangeTime));
    if (before) before->Dispose();
}

void EffectController::PlayParticles() {
    for (const auto& particle : _particles) {
        if (particle) particle->Play();
        if (!_isMulti) return;  // the first one plays those below it
    }
}

// Unless it is immediate, a stop only tells the parts to end. Under the default alive test,
// particles keep the object until none of them is playing, while an animator or a volume alone no
// longer does.
void EffectController::Stop(bool immediate) {
    // The module is asked first, even for an immediate stop. Its OnStop may call Play, so the
    // state below has to be set afterwards.
    const auto wished = _controlModule ? _controlModule->OnStop() : StopResultType::Default;
    if (immediate || wished == StopResultType::ForceImmediate) return Destroy();
    _playingType = PlayingType::None;
    _isStopped = true;
    for (const auto& particle : _particles) {
        if (particle) particle->Stop();
    }
    EndVolume();
}

void EffectController::Pause() {
    if (_controlModule) _controlModule->OnPause();
    for (const auto& particle : _particles) {
        if (particle) particle->Pause();
        if (!_isMulti) return;
    }
}

void EffectController::EndVolume() {
    const auto playback = std::exchange(_volumePlayback, nullptr);
    if (!playback) return;
    if (_volume) _volume->SetSpeed(1);  // it stays for others, and fades although this one was paused
    playback->Dispose();
}

void EffectController::OnUpdate() {
    if (_controlModule) _controlModule->OnFrame();
    if (_playingType != PlayingType::InactivePlay) return;
    _playingType = PlayingType::Play;
    PlayParticles();
}
void EffectController::OnLateUpdate() {
    if (_controlModule) _controlModule->OnLateFrame();
}

void EffectController::Destroy() {
    // The flag is set before anyone is told, because a listener or _onStop may ask for an
    // immediate stop and so come back here.
    if (std::exchange(_isDestroyed, true)) return;
    _onDestroyEvent.Raise();
    _onDestroyEvent.Clear();
    if (_controlModule) _controlModule->OnDiscard();
    EndVolume();
    if (_onStop) _onStop(_uniqueId);
    SafeDestroySceneObject(this);
}

// An object can also go without passing through Destroy. The volume and the module are then still
// released, but _onDestroyEvent and _onStop are not called from here.
void EffectController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    EndVolume();
    if (const auto module = std::exchange(_controlModule, nullptr)) module->OnDiscard();
}

// ---- State

Ptr<ParticleSystem> EffectController::MainParticle() const {
    return _particles.empty() ? nullptr : _particles.front();
}
bool EffectController::IsLedByParticles() const {
    return MainParticle() && !(_isDecreaseParticlePriority && _animator);
}

float EffectController::ElapsedTime() const {
    if (IsLedByParticles()) return MainParticle()->GetTime();
    const auto state = _animator ? _animator->CurrentState(_animationLayer) : AnimatorStateInfo();
    return state.length * state.normalizedTime;
}
float EffectController::ElapsedTimeRate() const {
    if (!IsLedByParticles()) return _animator ? _animator->CurrentState(_animationLayer).normalizedTime : 0;
    const float duration = MainParticle()->Duration();
    // A duration of zero counts as fully elapsed, which also avoids the division; otherwise 1
    // second of 4 gives 0.25.
    return duration > 0 ? MainParticle()->GetTime() / duration : 1;
}

bool EffectController::IsPlaying() const {
    return _controlModule ? _controlModule->IsPlaying(ArePartsPlaying()) : ArePartsPlaying();
}
bool EffectController::IsAlive() const {
    return _controlModule ? _controlModule->IsAlive(ArePartsAlive()) : ArePartsAlive();
}

static bool IsAnyPlaying(const std::vector<Ptr<ParticleSystem>>& particles) {
    return std::ranges::any_of(particles, [](const auto& each) { return each && each->IsPlaying(); });
}
bool EffectController::ArePartsPlaying() const {
    if (MainParticle() && !(_isDecreaseParticlePriority && (_animator || _volume)))
        return IsAnyPlaying(_particles);
    // An animator or a volume is not asked whether it has finished: it counts as playing from
    // PlayParts until Stop.
    return (_animator || _volume) && _playingType != PlayingType::None;
}
bool EffectController::ArePartsAlive() const {
    // Before the first Play nothing runs yet, so having parts is enough to be alive; otherwise the
    // watch begun in Setup would destroy the effect before it was ever played.
    if (_playingType == PlayingType::None && !_isStopped) return !_particles.empty() || _animator || _volume;
    if (MainParticle() && !(_isDecreaseParticlePriority && (_animator || _volume))) {
        // A start that waits for an active object and a paused main particle system both count as
        // life, although nothing is playing.
        return _playingType == PlayingType::InactivePlay || IsAnyPlaying(_particles) ||
               MainParticle()->IsPaused();
    }
    return (_animator || _volume) && !_isStopped;
}

void EffectController::SetSpeed(EffectSpeedType type, float speed) {
    if (type < EffectSpeedType::Master || type >= EffectSpeedType::_Max) return;
    _speedLayer[size_t(type)] = speed;
    const float product = _speedLayer[0] * _speedLayer[1] * _speedLayer[2];
    // The layer is stored even when the product stays the same. With layers 0, 1 and 1, setting
    // the second to 2 sends nothing, but setting the first back to 1 then gives 2.
    if (std::exchange(_finalSpeed, product) == product) return;
    if (_controlModule) _controlModule->OnSetSpeed(product);
    for (const auto& particle : _particles) {
        if (particle) particle->SetSimulationSpeed(product);
    }
    if (_animator) _animator->SetSpeed(product);
    if (_volume) _volume->SetSpeed(product);
}

// ---- Its place

void EffectController::SetParent(const Ptr<SceneObject>& parent, bool worldPositionStays) {
    if (_controlModule) _controlModule->OnSetParent(parent, worldPositionStays);
    GetSceneObject()->SetParent(parent, worldPositionStays);
    if (worldPositionStays) return;
    GetTransform()->SetLocalPosition(Vector3::Zero);
    GetTransform()->SetLocalRotation(Quaternion::Identity);
}
void EffectController::DetachParent() {
    if (_controlModule) _controlModule->OnDetachParent();
    GetSceneObject()->SetParent(nullptr);
}
void EffectController::SetLayer(int layer) { Layers::SetTree(*GetSceneObject(), layer); }

static Task<> RunAfter(AppTask task, float seconds, TimeMode timeMode, std::function<void()> action,
                       CancellationToken token) {
    co_await task.DelaySecond(seconds, timeMode, LoopTiming::Update, token);
    action();
}
void EffectController::DelayAction(float seconds, TimeMode timeMode, std::function<void()> action,
                                   CancellationToken cancellationToken) {
    AsyncFlow::Run(
        RunAfter(GetAppTask(), seconds, timeMode, std::move(action), std::move(cancellationToken)));
}

// ---- Sounds

Ptr<IEffectSeController> EffectController::SeController() const {
    return GetSceneObject()->GetComponent<EffectSeController>();
}

void EffectSeController::PlaySe(const PlaySeInfo& info, CancellationToken cancellationToken) {
    AsyncFlow::Run(Request(this, info, std::move(cancellationToken)));
}

// One that comes too late is cut at once.
Task<> EffectSeController::Request(Ptr<EffectSeController> self, PlaySeInfo info, CancellationToken token) {
    const auto player = ServiceLocator<ISystemSePlayer>::Instance();
    if (!player) co_return;
    const auto handler = co_await player->PlaySe(info.CueName, {true, info.ForcedLoop});
    // The component may be gone by the time the player answers, hence the Ptr instead of this. The
    // token is looked at only here, after the sound was requested.
    if (self && !token.IsCancellationRequested()) {
        self->_playingInfos.push_back(handler);
    } else {
        handler->Dispose();
    }
}

void EffectSeController::Stop() {
    for (const auto& playing : std::exchange(_playingInfos, {})) playing->Dispose();
}
void EffectSeController::EndLoop() {
    for (const auto& playing : _playingInfos) playing->EndLoop();
}
void EffectSeController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // Loops are ended before Stop, because Stop empties the list that EndLoop goes through.
    EndLoop();
    Stop();
}

}  // namespace game::ui
