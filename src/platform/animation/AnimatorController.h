#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/animation/AnimationClip.h"
#include "platform/animation/NameHash.h"
#include "platform/record/Enum.h"

namespace platform {

ENUM(AnimatorParameterKind, Trigger, Bool, Int, Float);

struct AnimatorParameterData {
    std::string name;
    AnimatorParameterKind kind = AnimatorParameterKind::Trigger;
    float value = 0;
    FIELDS(AnimatorParameterData, name, kind, value)
};

struct AnimatorStateData {
    std::string name;
    std::string tag;
    float speed = 1;
    AnimationData clip;
    FIELDS(AnimatorStateData, name, tag, speed, clip)
};

struct AnimatorTransitionData {
    std::string from;  // empty is any state
    std::string to;
    std::vector<std::string> when;  // parameters that must be set, or not with a "!" in front
    float exitTime = -1;            // of the old state, in its lengths; below 0 it doesn't matter
    float seconds = 0;
    FIELDS(AnimatorTransitionData, from, to, when, exitTime, seconds)
};

struct AnimatorLayerData {
    std::string name = "Base Layer";
    std::vector<AnimatorStateData> states;  // it begins with the first
    std::vector<AnimatorTransitionData> transitions;
    FIELDS(AnimatorLayerData, name, states, transitions)
};

struct AnimatorControllerData {
    std::vector<AnimatorParameterData> parameters;
    std::vector<AnimatorLayerData> layers;
    FIELDS(AnimatorControllerData, parameters, layers)
};

// States with their clips, and when one goes over to another. Shared by all animators that use it.
class AnimatorController final : public Object {
public:
    struct State {
        std::string name;
        int32_t hash;
        int32_t tag;
        float speed;
        Ref<AnimationClip> clip;
    };
    struct Condition {
        int32_t parameter;
        bool wanted;
    };
    struct Transition {
        int32_t from, to;
        std::vector<Condition> when;
        float exitTime, seconds;
    };
    struct Layer {
        std::string name;
        std::vector<State> states;
        std::vector<Transition> transitions;
        const State* Find(int32_t hash) const;
    };
    struct Parameter {
        std::string name;
        int32_t hash;
        AnimatorParameterKind kind;
        float value;
    };

    explicit AnimatorController(const AnimatorControllerData& data, std::string name = {});

    const std::vector<Layer>& Layers() const { return _layers; }
    const std::vector<Parameter>& Parameters() const { return _parameters; }

    std::string name;

private:
    std::vector<Layer> _layers;
    std::vector<Parameter> _parameters;
};

}  // namespace platform
