#include "platform/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "platform/log/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/task/FrameLoop.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Animator> s_animatorType;

namespace {

constexpr float c_plainLength = 0.3f;  // of a state without a controller
constexpr int c_mostTransitions = 8;   // in one frame, should they lead in a circle

std::vector<Animator*>& ActiveAnimators() {
    static std::vector<Animator*> animators;
    return animators;
}

void AdvanceAnimators() {
    const std::vector<Animator*>& all = ActiveAnimators();
    for (size_t i = 0; i < all.size(); ++i) all[i]->Advance(Time::Delta());
}

// Nobody looks whether a state plays, and then a figure stands where it should fall.
bool WarnOfMissing(const Animator& animator, int32_t state) {
    if (state == 0) return false;
    std::string name = std::to_string(state);
    for (const auto* other : ActiveAnimators()) {  // one of them may know its name
        if (!other->Controller()) continue;
        for (const auto& layer : other->Controller()->Layers()) {
            if (const auto* known = layer.Find(state)) name = known->name;
        }
    }
    const auto parent = animator.GetSceneObject()->Parent();
    Log::Warning("The animator of '" + (parent ? parent->Name() + "/" : "") + animator.Name() +
                 "' finds no state '" + name + "'");
    return false;
}

}  // namespace

float Animator::Playing::Length() const { return state ? state->clip->Length() : c_plainLength; }

AnimatorStateInfo Animator::Playing::Info() const {
    const float length = Length();
    const float normalizedTime = length > 0 ? time / length : time > 0 ? 1.0f : 0.0f;
    return {hash,
            state ? state->tag : 0,
            length,
            normalizedTime,
            state && state->clip->IsLooping(),
            !state && normalizedTime >= 1};
}

void Animator::OnEnabled() {
    static const int step = FrameLoop::AddStep(LoopTiming::PreLateUpdate, 0, AdvanceAnimators);
    (void)step;
    ActiveAnimators().push_back(this);
    if (_layers.front().current.hash == 0) Rebind();
}

void Animator::OnDisabled() {
    std::erase(ActiveAnimators(), this);
    if (_writesDefaults) {
        for (size_t i = 0; i < _layers.size(); ++i) _layers[i].current.binding.Restore();
    }
    if (!_keepsState) Rebind();
}

void Animator::SetController(Ref<AnimatorController> controller) {
    if (controller == _controller) return;
    _bindings.clear();
    _controller = std::move(controller);
    _parameters.clear();
    _triggers.clear();
    Rebind();
}

void Animator::Rebind() {
    _layers =
        std::vector<Layer>(_controller ? std::max<size_t>(_controller->Layers().size(), 1) : _layers.size());
    if (!_controller) return;
    for (const auto& parameter : _controller->Parameters())
        _parameters.emplace(parameter.hash, parameter.value);
    for (size_t i = 0; i < _controller->Layers().size(); ++i) {
        const auto& states = _controller->Layers()[i].states;
        if (!states.empty()) _layers[i].current = Begin(int(i), states.front().hash, 0);
    }
}

Animator::Playing Animator::Begin(int layer, int32_t state, float time) {
    Playing playing;
    playing.hash = state;
    playing.time = time;
    if (!_controller) return playing;
    playing.state = _controller->Layers()[size_t(layer)].Find(state);
    ClipBinding& binding = _bindings[playing.state];
    if (!binding.Renew()) binding = ClipBinding(*playing.state->clip, *GetSceneObject());
    playing.binding = binding;
    return playing;
}

bool Animator::HasState(int layer, int32_t state) const {
    if (state == 0 || layer < 0) return false;
    if (!_controller) return true;
    return size_t(layer) < _controller->Layers().size() && _controller->Layers()[size_t(layer)].Find(state);
}

int Animator::LayerOf(int32_t state, int layer) const {
    if (layer >= 0) return HasState(layer, state) ? layer : -1;
    for (int i = 0; i < LayerCount(); ++i) {
        if (HasState(i, state)) return i;
    }
    return -1;
}

bool Animator::Play(int32_t state, int layer, float normalizedTime) {
    layer = LayerOf(state, layer);
    if (layer < 0) return WarnOfMissing(*this, state);
    if (size_t(layer) >= _layers.size()) _layers.resize(size_t(layer) + 1);
    Layer& played = _layers[size_t(layer)];
    played.isInTransition = false;
    if (played.current.hash != state) played.current = Begin(layer, state, 0);
    const float length = played.current.Length();
    played.current.time = normalizedTime * (length > 0 ? length : 1);
    played.current.isPlayed = true;
    Apply();
    return true;
}

bool Animator::CrossFade(int32_t state, float seconds, int layer, float offsetSeconds) {
    layer = LayerOf(state, layer);
    if (layer < 0) return WarnOfMissing(*this, state);
    if (seconds <= 0) {
        Play(state, layer, 0);
        _layers[size_t(layer)].current.time = offsetSeconds;
        Apply();
        return true;
    }
    if (size_t(layer) >= _layers.size()) _layers.resize(size_t(layer) + 1);
    Layer& faded = _layers[size_t(layer)];
    faded.next = Begin(layer, state, offsetSeconds);
    faded.next.isPlayed = true;
    faded.isInTransition = true;
    faded.fadeTime = 0;
    faded.fadeSeconds = seconds;
    return true;
}

void Animator::SetTrigger(int32_t id) {
    SetParameter(id, 1);
    if (!_controller && std::ranges::find(_triggers, id) == _triggers.end()) _triggers.push_back(id);
}

void Animator::SetParameter(int32_t id, float value) { _parameters[id] = value; }

float Animator::GetFloat(int32_t id) const {
    const auto found = _parameters.find(id);
    return found == _parameters.end() ? 0 : found->second;
}

bool Animator::HasParameter(std::string_view name) const {
    if (!_controller) return !name.empty();
    const auto& all = _controller->Parameters();
    return std::ranges::find(all, NameHash(name), &AnimatorController::Parameter::hash) != all.end();
}

AnimatorStateInfo Animator::CurrentState(int layer) const {
    return layer >= 0 && layer < LayerCount() ? _layers[size_t(layer)].current.Info() : AnimatorStateInfo{};
}
AnimatorStateInfo Animator::NextState(int layer) const {
    return IsInTransition(layer) ? _layers[size_t(layer)].next.Info() : AnimatorStateInfo{};
}
bool Animator::IsInTransition(int layer) const {
    return layer >= 0 && layer < LayerCount() && _layers[size_t(layer)].isInTransition;
}

std::vector<AnimatorClipInfo> Animator::CurrentClips(int layer) const {
    if (layer < 0 || layer >= LayerCount() || !_layers[size_t(layer)].current.state) return {};
    return {{_layers[size_t(layer)].current.state->clip, 1}};
}

int Animator::LayerIndex(std::string_view name) const {
    if (_controller) {
        const auto& all = _controller->Layers();
        const auto found = std::ranges::find(all, name, &AnimatorController::Layer::name);
        return found == all.end() ? -1 : int(found - all.begin());
    }
    if (name.empty()) return -1;
    if (name == "Base Layer") return 0;
    const auto [place, isNew] = _madeLayers.try_emplace(std::string(name), int(_madeLayers.size()) + 1);
    return place->second;
}

bool Animator::Move(size_t layer, Playing Layer::*which, float seconds) {
    Playing& playing = _layers[layer].*which;
    const float before = playing.time;
    const float now = playing.time += seconds * (playing.state ? playing.state->speed : 1);
    if (!playing.state || seconds <= 0) return true;
    const Ref<AnimationClip> clip = playing.state->clip;
    const int32_t hash = playing.hash;
    const bool isOn = IsActiveAndEnabled();
    // Whoever hears a signal may play something else, or end the animator.
    const auto goesOn = [&] {
        if (!IsAlive() || IsActiveAndEnabled() != isOn || layer >= _layers.size()) return false;
        const Playing& current = _layers[layer].*which;
        return current.hash == hash && current.time == now;
    };
    const float length = std::max(clip->Length(), 1e-4f);
    for (const auto& signal : clip->Data().signals) {
        // Each time that the clip passes the moment.
        float at = signal.time;
        if (clip->IsLooping()) at += std::max(std::ceil((before - signal.time) / length), 0.0f) * length;
        const bool isPassed = at >= before && at < now && (clip->IsLooping() || before <= length);
        if (!isPassed) continue;
        CallMethod(*GetSceneObject(), signal.method, signal.argument);
        if (!goesOn()) return false;
    }
    return true;
}

void Animator::FollowTriggers() {
    const Layer& layer = _layers.front();
    const Playing& playing = layer.isInTransition ? layer.next : layer.current;
    if (playing.isPlayed && playing.time < playing.Length()) return;
    for (const int32_t trigger : _triggers) {
        if (GetBool(trigger) && Play(trigger, 0)) _layers.front().current.isPlayed = false;
        ResetTrigger(trigger);
    }
    _triggers.clear();
}

void Animator::FollowTransitions(int index) {
    for (int i = 0; i < c_mostTransitions; ++i) {
        const auto& layerInfo = _controller->Layers()[size_t(index)];
        const Layer& layer = _layers[size_t(index)];
        const Playing& from = layer.isInTransition ? layer.next : layer.current;
        const auto isOpen = [&](const AnimatorController::Transition& transition) {
            if (transition.from != 0 && transition.from != from.hash) return false;
            if (transition.from == 0 && transition.to == from.hash && transition.when.empty()) return false;
            if (transition.exitTime >= 0 && from.Info().normalizedTime < transition.exitTime) return false;
            return std::ranges::all_of(
                transition.when, [&](const auto& when) { return GetBool(when.parameter) == when.wanted; });
        };
        const auto open = std::ranges::find_if(layerInfo.transitions, isOpen);
        if (open == layerInfo.transitions.end()) return;
        for (const auto& when : open->when) {
            const auto& all = _controller->Parameters();
            const auto parameter =
                std::ranges::find(all, when.parameter, &AnimatorController::Parameter::hash);
            const bool isTrigger =
                parameter != all.end() && parameter->kind == AnimatorParameterKind::Trigger;
            if (isTrigger) ResetTrigger(when.parameter);
        }
        // A long frame may have passed the end, and what it sets there would never be set.
        const bool hasEnded = from.state && !from.state->clip->IsLooping() && from.time >= from.Length();
        if (hasEnded && open->seconds <= 0) {
            const bool isOn = IsActiveAndEnabled();
            from.binding.Apply(from.state->clip->TimeOf(from.time));
            if (IsActiveAndEnabled() != isOn) return;  // the end has switched it off
        }
        if (!CrossFade(open->to, open->seconds, index)) return;
    }
}

void Animator::Advance(float seconds) {
    seconds *= _speed;
    if (!_triggers.empty()) FollowTriggers();
    const bool isOn = IsActiveAndEnabled();
    const auto goesOn = [&] { return IsAlive() && IsActiveAndEnabled() == isOn; };
    for (size_t i = 0; i < _layers.size() && goesOn(); ++i) {
        if (!Move(i, &Layer::current, seconds)) continue;
        if (_layers[i].isInTransition) {
            if (!Move(i, &Layer::next, seconds)) continue;
            _layers[i].fadeTime += seconds;
            if (_layers[i].fadeTime >= _layers[i].fadeSeconds) {
                _layers[i].current = std::move(_layers[i].next);
                _layers[i].next = {};
                _layers[i].isInTransition = false;
            }
        }
        if (_controller && i < _controller->Layers().size()) FollowTransitions(int(i));
    }
    if (goesOn()) Apply();
}

void Animator::Apply() {
    const bool isOn = IsActiveAndEnabled();
    // A pose may switch the animator off.
    for (size_t i = 0; i < _layers.size() && IsActiveAndEnabled() == isOn; ++i) {
        const Layer& layer = _layers[i];
        const Playing& shown =
            layer.isInTransition && layer.fadeTime * 2 > layer.fadeSeconds ? layer.next : layer.current;
        if (shown.state) shown.binding.Apply(shown.state->clip->TimeOf(shown.time));
    }
}

void Animator::CopyState(const Component& original) {
    SetController(static_cast<const Animator&>(original)._controller);
}

ClipPlayer::ClipPlayer(Ref<AnimationClip> clip, const Ptr<SceneObject>& root) : _clip(std::move(clip)) {
    if (_clip && root) _binding = ClipBinding(*_clip, *root);
}

ClipPlayer& ClipPlayer::operator=(ClipPlayer&& other) noexcept {
    const bool isPlaying = other.IsPlaying();
    Destroy();
    other.Stop();
    _clip = std::move(other._clip);
    _binding = std::move(other._binding);
    _time = other._time;
    if (isPlaying) Play();
    return *this;
}

void ClipPlayer::Play() {
    if (_clip && _step == 0) _step = FrameLoop::AddStep(LoopTiming::PreLateUpdate, 0, [this] { Advance(); });
}

void ClipPlayer::Stop() {
    if (_step != 0) FrameLoop::RemoveStep(std::exchange(_step, 0));
}

void ClipPlayer::Destroy() {
    Stop();
    _clip = nullptr;
    _time = 0;
}

void ClipPlayer::Advance() {
    _time += platform::Time::Delta();
    _binding.Apply(_clip->TimeOf(float(_time)));
}

}  // namespace platform
