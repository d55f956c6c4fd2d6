#include <algorithm>

#include "platform/animation/Animator.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Renderer.h"
#include "platform/look/LayoutReader.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"

namespace platform {

struct ShapeSection {
    std::string kind = "Capsule";
    Color color = Color::White;
    FIELDS(ShapeSection, kind, color)
};

RECORDS(ShapeSection)

void LayoutReader::SetShape(SceneObject& object, const Value& value, const std::string& at) {
    const auto shape = Read<ShapeSection>(value, at);
    const auto renderer = object.GetOrAddComponent<Renderer>();
    const auto kind = TryParseEnum<PlainShape>(shape.kind);
    kind ? renderer->SetShape(*kind) : Warn(Below(at, "kind"), "no shape is called \"" + shape.kind + "\"");
    renderer->SetColor(shape.color);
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
