#include "platform/animation/AnimatorController.h"

#include <algorithm>

#include "platform/record/Records.h"

namespace platform {

RECORDS(AnimatorParameterData, AnimatorStateData, AnimatorTransitionData, AnimatorLayerData,
        AnimatorControllerData)

const AnimatorController::State* AnimatorController::Layer::Find(int32_t hash) const {
    const auto found = std::ranges::find(states, hash, &State::hash);
    return found == states.end() ? nullptr : &*found;
}

AnimatorController::AnimatorController(const AnimatorControllerData& data, std::string name)
    : name(std::move(name)) {
    for (const auto& parameter : data.parameters) {
        _parameters.push_back({parameter.name, NameHash(parameter.name), parameter.kind, parameter.value});
    }
    for (const auto& layerData : data.layers) {
        Layer& layer = _layers.emplace_back();
        layer.name = layerData.name;
        for (const auto& state : layerData.states) {
            layer.states.push_back({state.name, NameHash(state.name), NameHash(state.tag), state.speed,
                                    New<AnimationClip>(state.clip, state.name)});
        }
        for (const auto& transition : layerData.transitions) {
            std::vector<Condition> when;
            for (const std::string_view condition : transition.when) {
                const bool isWanted = !condition.starts_with('!');
                when.push_back({NameHash(condition.substr(isWanted ? 0 : 1)), isWanted});
            }
            layer.transitions.push_back({NameHash(transition.from), NameHash(transition.to), std::move(when),
                                         transition.exitTime, transition.seconds});
        }
    }
}

}  // namespace platform
