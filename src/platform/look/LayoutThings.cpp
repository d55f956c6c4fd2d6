#include <algorithm>
#include <map>

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/look/LayoutReader.h"
#include "platform/look/ShapeSection.h"
#include "platform/math/Stored.h"
#include "platform/scene/SceneObject.h"

namespace platform {

// A component is added once, however many parts ask for it; twice when one list names it twice.
void LayoutReader::SetComponents(SceneObject& object, const Value& value, const std::string& at) {
    std::map<const Type*, ptrdiff_t> wanted;
    for (const auto& name : Read<std::vector<std::string>>(value, at)) {
        const Type* type = FindType("platform::" + name);
        if (!type) type = FindType(name);
        if (!type) {
            Warn(at, "no component is called \"" + name + "\"");
            continue;
        }
        const auto isSame = [type](const auto& component) { return &component->GetType() == type; };
        if (++wanted[type] <= std::ranges::count_if(object.Components(), isSame)) continue;
        try {
            object.AddComponent(*type);
        } catch (const Exception& error) {  // it is something else
            Warn(at, error.Message());
        }
    }
}

void LayoutReader::SetAt(SceneObject& object, const Value& value, const std::string& at) {
    Read<AtSection>(value, at).Apply(object);
}

void LayoutReader::SetShape(SceneObject& object, const Value& value, const std::string& at) {
    const auto mistake = Read<ShapeSection>(value, at).Apply(object);
    if (!mistake.empty()) Warn(Below(at, "kind"), mistake);
}

void LayoutReader::SetAnimator(SceneObject& object, const Value& value, const std::string& at) {
    const auto data = Read<AnimatorControllerData>(value, at);
    CheckAnimator(data, at);
    object.GetOrAddComponent<Animator>()->SetController(New<AnimatorController>(data, object.Name()));
}

void LayoutReader::SetTimeline(SceneObject& object, const Value& value, const std::string& at) {
    object.GetOrAddComponent<Timeline>()->SetAsset(
        New<TimelineAsset>(Read<TimelineData>(value, at), object.Name()));
}

void LayoutReader::CheckAnimator(const AnimatorControllerData& data, const std::string& at) const {
    for (size_t i = 0; i < data.layers.size(); ++i) {
        const auto& [name, states, transitions] = data.layers[i];
        const auto check = [&](const auto& all, std::string_view wanted, const char* kind,
                               size_t transition) {
            if (std::ranges::find(all, wanted, [](const auto& each) { return each.name; }) != all.end())
                return;
            Warn(at + "/layers/" + std::to_string(i) + "/transitions/" + std::to_string(transition),
                 std::string("no ") + kind + " is called \"" + std::string(wanted) + "\"");
        };
        for (size_t t = 0; t < transitions.size(); ++t) {
            if (!transitions[t].from.empty()) check(states, transitions[t].from, "state", t);
            check(states, transitions[t].to, "state", t);
            for (const std::string_view condition : transitions[t].when)
                check(data.parameters, condition.substr(condition.starts_with('!')), "parameter", t);
        }
    }
}

}  // namespace platform
