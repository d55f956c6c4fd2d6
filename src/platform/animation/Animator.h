#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animation/AnimatorController.h"
#include "platform/record/Enum.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

// A layer's state at one moment. All zero without one.
struct AnimatorStateInfo {
    int32_t shortNameHash = 0;
    int32_t tagHash = 0;
    float length = 0;          // seconds
    float normalizedTime = 0;  // in lengths since the state began; goes on past 1
    bool loops = false;
    bool hasEveryTag = false;  // it has ended, and no controller knows its tags

    bool IsName(std::string_view name) const { return shortNameHash == NameHash(name); }
    bool IsTag(int32_t tag) const { return tagHash == tag || hasEveryTag; }
    bool IsTag(std::string_view tag) const { return IsTag(NameHash(tag)); }
    bool operator==(const AnimatorStateInfo&) const = default;
};

struct AnimatorClipInfo {
    Ptr<AnimationClip> clip;
    float weight = 1;
};

ENUM(AnimatorCulling, AlwaysAnimate, CullTransforms, CullCompletely);

// Plays the states of a controller on its object and those below. Without a controller it knows every state
// and every trigger: a state lasts a moment, a trigger leads to the state of its name once a state that was
// played has ended, and whoever waits for a tag waits for its end.
class Animator final : public Component {
public:
    Ptr<AnimatorController> Controller() const { return _controller; }
    void SetController(Ref<AnimatorController> controller);  // begins anew; none detaches it

    // True at once; the state counts as current from this call on. -1 is the first layer that has the state.
    bool Play(int32_t state, int layer = -1, float normalizedTime = 0);
    bool Play(std::string_view state, int layer = -1, float normalizedTime = 0) {
        return Play(NameHash(state), layer, normalizedTime);
    }
    bool CrossFade(int32_t state, float seconds, int layer = -1, float offsetSeconds = 0);

    void SetTrigger(int32_t id);
    void SetTrigger(std::string_view name) { SetTrigger(NameHash(name)); }
    void ResetTrigger(int32_t id) { SetParameter(id, 0); }
    void ResetTrigger(std::string_view name) { ResetTrigger(NameHash(name)); }
    bool GetBool(int32_t id) const { return GetFloat(id) != 0; }  // of a trigger, whether it still waits
    bool GetBool(std::string_view name) const { return GetBool(NameHash(name)); }
    void SetBool(int32_t id, bool value) { SetParameter(id, value); }
    void SetBool(std::string_view name, bool value) { SetBool(NameHash(name), value); }
    float GetFloat(int32_t id) const;
    void SetFloat(int32_t id, float value) { SetParameter(id, value); }
    bool HasParameter(std::string_view name) const;

    AnimatorStateInfo CurrentState(int layer = 0) const;
    AnimatorStateInfo NextState(int layer = 0) const;  // during a transition
    bool IsInTransition(int layer = 0) const;
    std::vector<AnimatorClipInfo> CurrentClips(int layer = 0) const;

    int LayerCount() const { return int(_layers.size()); }
    int LayerIndex(std::string_view name) const;  // -1 when unknown
    bool HasState(int layer, int32_t state) const;

    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed; }
    AnimatorCulling Culling() const { return _culling; }
    void SetCulling(AnimatorCulling culling) { _culling = culling; }
    void SetKeepsStateOnDisable(bool keeps) { _keepsState = keeps; }
    void SetWritesDefaultsOnDisable(bool writes) { _writesDefaults = writes; }

    void Advance(float seconds);  // now, and shows the pose; 0 only shows it

    void CopyState(const Component& original) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Playing {
        int32_t hash = 0;
        const AnimatorController::State* state = nullptr;  // none without a controller
        float time = 0;                                    // seconds
        bool isPlayed = false;                             // by the game, not by a trigger or a transition
        ClipBinding binding;
        float Length() const;
        AnimatorStateInfo Info() const;
    };
    struct Layer {
        Playing current, next;
        bool isInTransition = false;
        float fadeTime = 0, fadeSeconds = 0;
    };

    void Rebind();
    void SetParameter(int32_t id, float value);
    int LayerOf(int32_t state, int layer) const;
    Playing Begin(int layer, int32_t state, float time);
    // False when a signal on the way has changed what plays: the rest of the old state is void.
    bool Move(size_t layer, Playing Layer::*which, float seconds);
    void FollowTriggers();
    void FollowTransitions(int layer);
    void Apply();

    Serialized<float> _speed{"speed", 1.0f};
    Serialized<AnimatorCulling> _culling{"culling"};
    Serialized<bool> _keepsState{"keepsStateOnDisable"}, _writesDefaults{"writesDefaultsOnDisable"};
    Ref<AnimatorController> _controller;
    std::vector<Layer> _layers{1};
    std::map<const AnimatorController::State*, ClipBinding> _bindings;  // of the states that have played
    mutable std::map<std::string, int, std::less<>> _madeLayers;        // by name, without a controller
    std::map<int32_t, float> _parameters;
    std::vector<int32_t> _triggers;  // that wait for a step, without a controller
};

// Plays one clip on an object, apart from any controller.
class ClipPlayer final {
public:
    ClipPlayer() = default;
    ClipPlayer(Ref<AnimationClip> clip, const Ptr<SceneObject>& root);
    ~ClipPlayer() { Destroy(); }
    ClipPlayer(const ClipPlayer&) = delete;
    ClipPlayer& operator=(ClipPlayer&& other) noexcept;

    bool IsValid() const { return _clip != nullptr; }
    bool IsPlaying() const { return _step != 0; }
    void Play();  // in game time
    void Stop();
    void Destroy();
    double Time() const { return _time; }  // goes on past the clip's length
    void SetTime(double seconds) { _time = seconds; }
    Ptr<AnimationClip> Clip() const { return _clip; }

private:
    void Advance();

    Ref<AnimationClip> _clip;
    ClipBinding _binding;
    double _time = 0;
    int _step = 0;
};

}  // namespace platform
