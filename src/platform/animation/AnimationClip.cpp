#include "platform/animation/AnimationClip.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/animation/Callable.h"
#include "platform/collection/Sort.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/scene/Hook.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"

namespace platform {

RECORDS(AnimatedCurve, AnimationSignal, AnimationData)

namespace {

// A number that can be read and written while its owner lives.
struct NumberProperty {
    std::function<float()> get;
    std::function<void(float)> set;
    Ptr<Object> owner;
};

template <class Vector>
NumberProperty PartOf(const auto& get, const auto& set, float Vector::*part) {
    return {[=] { return get().*part; },
            [=](float value) {
                Vector changed = get();
                if (changed.*part == value) return;
                changed.*part = value;
                set(changed);
            }};
}

std::optional<NumberProperty> PlaceProperty(const Ptr<SceneObject>& object, std::string_view name) {
    const auto transform = object->GetTransform();
    const auto rectangle = Cast<Rectangle>(transform);
    const auto position = [=] {
        return rectangle ? Vector3::From(rectangle->AnchoredPosition(), rectangle->LocalPosition().z)
                         : transform->LocalPosition();
    };
    const auto setPosition = [=](Vector3 p) {
        if (!rectangle) return transform->SetLocalPosition(p);
        rectangle->SetLocalPosition({rectangle->LocalPosition().x, rectangle->LocalPosition().y, p.z});
        rectangle->SetAnchoredPosition(p.XY());
    };
    const auto angles = [=] { return transform->LocalEulerAngles(); };
    const auto setAngles = [=](Vector3 v) { transform->SetLocalEulerAngles(v); };
    const auto scale = [=] { return transform->LocalScale(); };
    const auto setScale = [=](Vector3 v) { transform->SetLocalScale(v); };
    if (name == "position.x") return PartOf(position, setPosition, &Vector3::x);
    if (name == "position.y") return PartOf(position, setPosition, &Vector3::y);
    if (name == "position.z") return PartOf(position, setPosition, &Vector3::z);
    if (name == "rotation.x") return PartOf(angles, setAngles, &Vector3::x);
    if (name == "rotation.y") return PartOf(angles, setAngles, &Vector3::y);
    if (name == "rotation.z" || name == "rotation") return PartOf(angles, setAngles, &Vector3::z);
    if (name == "scale.x") return PartOf(scale, setScale, &Vector3::x);
    if (name == "scale.y") return PartOf(scale, setScale, &Vector3::y);
    if (name == "scale.z") return PartOf(scale, setScale, &Vector3::z);
    if (name == "scale") {
        return NumberProperty{[=] { return transform->LocalScale().x; },
                              [=](float value) { transform->SetLocalScale(Vector3::One * value); }};
    }
    if (!rectangle) return {};
    if (name == "width")
        return NumberProperty{[=] { return rectangle->Width(); }, [=](float v) { rectangle->SetWidth(v); }};
    if (name == "height")
        return NumberProperty{[=] { return rectangle->Height(); }, [=](float v) { rectangle->SetHeight(v); }};
    return {};
}

NumberProperty SwitchProperty(const Ptr<SceneObject>& object) {
    return {[=] { return object->IsActiveSelf() ? 1.0f : 0.0f; },
            [=](float value) {
                if (object->IsActiveSelf() != (value > 0.5f)) object->SetActive(value > 0.5f);
            }};
}

std::optional<NumberProperty> LookProperty(const Ptr<Graphic>& graphic, std::string_view name) {
    if (name == "alpha")
        return NumberProperty{[=] { return graphic->Alpha(); },
                              [=](float value) { graphic->SetAlpha(value); }};
    const auto color = [=] { return graphic->GetColor(); };
    const auto setColor = [=](Color c) { graphic->SetColor(c); };
    if (name == "color.r") return PartOf(color, setColor, &Color::r);
    if (name == "color.g") return PartOf(color, setColor, &Color::g);
    if (name == "color.b") return PartOf(color, setColor, &Color::b);
    const auto image = Cast<Image>(graphic);
    if (name != "fill" || !image) return {};
    return NumberProperty{[=] { return image->FillAmount(); },
                          [=](float value) { image->SetFillAmount(value); }};
}

// Which float of the field the name means: "power" a number itself, "tint.g" the second one of a colour.
std::optional<size_t> FloatNamed(std::string_view name, const SerializedField& field) {
    const Type& type = field.ValueType();
    if (name == field.Name()) return &type == &TypeOf<float>() ? std::optional<size_t>(0) : std::nullopt;
    if (name.size() != field.Name().size() + 2 || !name.starts_with(field.Name())) return {};
    const bool isColor = &type == &TypeOf<Color>();
    const size_t count = isColor || &type == &TypeOf<Vector4>() ? 4
                         : &type == &TypeOf<Vector3>()          ? 3
                         : &type == &TypeOf<Vector2>()          ? 2
                                                                : 0;
    const size_t part =
        std::string_view(isColor ? ".r.g.b.a" : ".x.y.z.w").find(name.substr(name.size() - 2));
    return part / 2 < count ? std::optional<size_t>(part / 2) : std::nullopt;
}

// A number in a field of a component.
std::optional<NumberProperty> FieldProperty(const Ptr<SceneObject>& object, std::string_view name) {
    for (const auto& component : object->Components()) {
        for (auto* member = component->FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Serialized) continue;
            auto* field = static_cast<SerializedField*>(member);
            const auto part = FloatNamed(name, *field);
            if (!part) continue;
            return NumberProperty{[=] { return static_cast<float*>(field->Value())[*part]; },
                                  [=](float value) { static_cast<float*>(field->Value())[*part] = value; },
                                  component};
        }
    }
    return {};
}

std::optional<NumberProperty> FindProperty(const Ptr<SceneObject>& object, std::string_view name) {
    const auto owned = [](std::optional<NumberProperty> property, const Ptr<Object>& owner) {
        if (property) property->owner = owner;
        return property;
    };
    if (name == "active") return owned(SwitchProperty(object), object);
    if (const auto group = object->GetComponent<CanvasGroup>(); group && name == "alpha") {
        return NumberProperty{[=] { return group->Alpha(); }, [=](float value) { group->SetAlpha(value); },
                              group};
    }
    const auto graphic = object->GetComponent<Graphic>();
    auto found = owned(PlaceProperty(object, name), object->GetTransform());
    if (!found && graphic) found = owned(LookProperty(graphic, name), graphic);
    return found ? found : FieldProperty(object, name);
}

bool CallOn(SceneObject& object, std::string_view method, const std::string& argument) {
    bool isFound = false;
    const auto components = object.Components();
    for (const auto& component : components) {
        for (auto* member = component->FirstMember(); member; member = member->Next()) {
            if (member->Kind() != MemberKind::Callable) continue;
            const auto& callable = static_cast<const Callable&>(*member);
            if (callable.Name() != method) continue;
            isFound = true;
            RunHook([&] { callable.Call(argument); });
        }
    }
    return isFound;
}

bool CallBelow(SceneObject& object, std::string_view method, const std::string& argument) {
    for (size_t i = 0; i < object.ChildCount(); ++i) {
        const auto child = object.Child(i);
        if (CallOn(*child, method, argument) || CallBelow(*child, method, argument)) return true;
    }
    return false;
}

}  // namespace

Curve AnimatedCurve::ToCurve() const {
    std::vector<CurveKey> curveKeys;
    const auto slope = [](const std::vector<float>& a, const std::vector<float>& b) {
        return b[0] > a[0] ? (b[1] - a[1]) / (b[0] - a[0]) : 0.0f;
    };
    std::vector<std::vector<float>> valid;
    std::ranges::copy_if(keys, std::back_inserter(valid), [](const auto& key) { return key.size() >= 2; });
    for (size_t i = 0; i < valid.size(); ++i) {
        const auto& key = valid[i];
        // Without slopes the value goes straight from key to key.
        const float in = key.size() > 2 ? key[2] : i > 0 ? slope(valid[i - 1], key) : 0;
        const float out = key.size() > 3         ? key[3]
                          : key.size() > 2       ? key[2]
                          : i + 1 < valid.size() ? slope(key, valid[i + 1])
                                                 : 0;
        curveKeys.push_back({key[0], key[1], in, out});
    }
    return curveKeys;
}

AnimationClip::AnimationClip(AnimationData data, std::string name)
    : name(std::move(name)), _data(std::move(data)) {
    StableSort(_data.signals, By(&AnimationSignal::time));
    if (_data.length > 0) return;
    _data.length = 0;
    for (const auto& curve : _data.curves) _data.length = std::max(_data.length, curve.ToCurve().Duration());
    for (const auto& signal : _data.signals) _data.length = std::max(_data.length, signal.time);
}

float AnimationClip::TimeOf(float time) const {
    if (!_data.loops || _data.length <= 0) return std::clamp(time, 0.0f, _data.length);
    return Maths::Repeat(time, _data.length);
}

ClipBinding::ClipBinding(const AnimationClip& clip, SceneObject& root) : _root(&root) {
    const auto parts = std::make_shared<Parts>();
    _parts = parts;
    for (const auto& curve : clip.Data().curves) {
        const Ptr<SceneObject> target = FindAnimated(root, curve.target);
        const auto property = target ? FindProperty(target, curve.property) : std::nullopt;
        if (!property) {
            Log::Warning("The animation " + clip.name + " finds no '" + curve.property + "' on '" +
                         root.Name() + (curve.target.empty() ? "'" : "/" + curve.target + "'"));
            continue;
        }
        const bool isOwnSwitch = curve.property == "active" && root.IsChildOf(*target);
        (isOwnSwitch ? parts->ownSwitches : parts->values)
            .push_back({curve.ToCurve(), property->owner, property->get, property->set, property->get()});
        const auto component = Cast<Component>(property->owner);
        if (component && std::ranges::find(parts->components, component) == parts->components.end())
            parts->components.push_back(component);
    }
    parts->isWhole = parts->values.size() + parts->ownSwitches.size() == clip.Data().curves.size();
}

bool ClipBinding::Renew() {
    if (!_root || !_parts || !_parts->isWhole) return false;
    for (auto* all : {&_parts->values, &_parts->ownSwitches}) {
        for (Bound& bound : *all) {
            if (!bound.owner) return false;
            bound.before = bound.get();
        }
    }
    return true;
}

void ClipBinding::Apply(float time) const {
    const auto parts = _parts;
    if (!_root || !parts) return;
    for (const Bound& bound : parts->values) bound.Set(bound.curve.Evaluate(time));
    for (const auto& component : parts->components) {
        if (component) component->TellAnimated();
    }
    for (const Bound& bound : parts->ownSwitches) bound.Set(bound.curve.Evaluate(time));
}

void ClipBinding::Restore() const {
    const auto parts = _parts;
    if (!_root || !parts) return;
    for (const Bound& bound : parts->values) bound.Set(bound.before);
}

Ptr<SceneObject> FindAnimated(SceneObject& object, std::string_view path) {
    if (path.empty()) return &object;
    for (SceneObject* around = &object; around; around = around->Parent().Get()) {
        if (auto found = around->Find(path)) return found;
    }
    return nullptr;
}

bool CallMethod(SceneObject& object, std::string_view method, const std::string& argument) {
    if (CallOn(object, method, argument)) return true;
    for (auto parent = object.Parent(); parent; parent = parent->Parent()) {
        if (CallOn(*parent, method, argument)) return true;
    }
    if (CallBelow(object, method, argument)) return true;
    Log::Warning("Nobody around '" + object.Name() + "' has the method '" + std::string(method) + "'");
    return false;
}

}  // namespace platform
