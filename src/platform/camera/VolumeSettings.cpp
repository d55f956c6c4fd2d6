#include "platform/camera/VolumeSettings.h"

#include <algorithm>
#include <map>
#include <vector>

#include "platform/collection/Sort.h"
#include "platform/math/Color.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/FrameLoop.h"

namespace platform {

namespace {

std::vector<VolumeSettings*>& Wishes() {
    static std::vector<VolumeSettings*> wishes;
    return wishes;
}

struct CurrentSettings {
    Ptr<VolumeSettings> blended;
    Ref<VolumeSettings> plain;  // with the type's own values
};
std::map<const Type*, CurrentSettings>& AllCurrent() {
    static auto& current = *new std::map<const Type*, CurrentSettings>;  // some outlive static objects
    return current;
}

template <class F>
void EachValue(const Component& component, F&& f) {
    size_t index = 0;
    for (auto* member = component.FirstMember(); member; member = member->Next()) {
        if (member->Kind() != MemberKind::Serialized) continue;
        auto& field = static_cast<SerializedField&>(*member);
        if (field.Shape() == FieldShape::Value) f(field, index++);
    }
}
std::vector<SerializedField*> ValuesOf(const Component& component) {
    std::vector<SerializedField*> values;
    EachValue(component, [&](SerializedField& field, size_t) { values.push_back(&field); });
    return values;
}

// Moves a value towards the wish; false when it is of a type that only changes as a whole.
template <class T>
bool Blend(SerializedField& value, SerializedField& wish, SerializedField& plain, float weight) {
    if (&value.ValueType() != &TypeOf<T>()) return false;
    T& blended = *static_cast<T*>(value.Value());
    const T& wished = *static_cast<const T*>(wish.Value());
    if (wished == *static_cast<const T*>(plain.Value())) return true;
    if constexpr (std::is_same_v<T, Color>) {
        blended = Color::Lerp(blended, wished, weight);
    } else if constexpr (std::is_same_v<T, bool>) {
        if (weight > 0) blended = wished;
    } else {
        blended = static_cast<T>(blended + (wished - blended) * weight);
    }
    return true;
}

void BlendInto(CurrentSettings& current, const std::vector<VolumeSettings*>& wishes) {
    const auto values = ValuesOf(*current.blended), plain = ValuesOf(*current.plain);
    for (size_t i = 0; i < values.size(); ++i) values[i]->CopyValue(*plain[i]);
    for (const auto* settings : wishes) {
        if (&settings->GetType() != &current.blended->GetType()) continue;
        const float weight = std::clamp(settings->Weight(), 0.0f, 1.0f);
        EachValue(*settings, [&](SerializedField& wish, size_t i) {
            const auto blend = [&]<class T>(const T*) {
                return Blend<T>(*values[i], wish, *plain[i], weight);
            };
            const bool isBlended =
                blend(static_cast<float*>(nullptr)) || blend(static_cast<int*>(nullptr)) ||
                blend(static_cast<bool*>(nullptr)) || blend(static_cast<Vector2*>(nullptr)) ||
                blend(static_cast<Vector3*>(nullptr)) || blend(static_cast<Color*>(nullptr));
            if (!isBlended && weight > 0) values[i]->CopyValue(wish);
        });
    }
}

}  // namespace

void VolumeSettings::OnEnabled() { Wishes().push_back(this); }
void VolumeSettings::OnDisabled() { std::erase(Wishes(), this); }

void VolumeSettings::BlendAll() {
    auto wishes = Wishes();
    StableSort(wishes, By(&VolumeSettings::Priority));
    for (auto& [type, current] : AllCurrent()) {
        if (current.blended) BlendInto(current, wishes);
    }
}

Ptr<VolumeSettings> VolumeSettings::Current(const Type& type) {
    static const int step = FrameLoop::AddStep(LoopTiming::PostLateUpdate, 0, &VolumeSettings::BlendAll);
    (void)step;
    if (!type.IsCreatable()) return nullptr;
    auto& current = AllCurrent()[&type];
    if (current.blended) return current.blended;
    if (!current.plain) {
        const auto made = type.Create();
        current.plain = Ref<VolumeSettings>::Share(Cast<VolumeSettings>(made));
        if (!current.plain) return nullptr;
    }
    // An inactive object, so that the instance is no wish itself.
    const auto place = SceneObject::CreateInactive(std::string(type.Name()));
    EngineScene::KeepAcrossLoads(*place);
    current.blended = Cast<VolumeSettings>(place->AddComponent(type));
    current.blended->EnsureCreated();
    BlendInto(current, Wishes());
    return current.blended;
}

}  // namespace platform
