#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/math/Curve.h"
#include "platform/object/Object.h"
#include "platform/record/Fields.h"

namespace platform {

class Component;
class SceneObject;

// One value that changes over time: "alpha", "active", "position.x", "scale", "color.r", "fill", or a number
// in a field of a component ("Duration", "tint.g", "center.x"). The target is a path as FindAnimated takes
// it.
struct AnimatedCurve {
    std::string target;
    std::string property;
    std::vector<std::vector<float>> keys;  // time and value, or time, value and the slopes in and out
    FIELDS(AnimatedCurve, target, property, keys)

    Curve ToCurve() const;
};

// Calls a method by its name at a moment.
struct AnimationSignal {
    float time = 0;
    std::string method;
    std::string argument;
    FIELDS(AnimationSignal, time, method, argument)
};

struct AnimationData {
    float length = 0;  // the last key's time when 0
    bool loops = false;
    std::vector<AnimatedCurve> curves;
    std::vector<AnimationSignal> signals;
    FIELDS(AnimationData, length, loops, curves, signals)
};

class AnimationClip final : public Object {
public:
    explicit AnimationClip(AnimationData data, std::string name = {});

    float Length() const { return _data.length; }
    bool IsLooping() const { return _data.loops; }
    const AnimationData& Data() const { return _data; }
    // The moment of the clip that a running time shows.
    float TimeOf(float time) const;

    std::string name;

private:
    AnimationData _data;
};

// The clip's properties on one object, found once.
class ClipBinding {
public:
    ClipBinding() = default;
    ClipBinding(const AnimationClip& clip, SceneObject& root);

    void Apply(float time) const;
    void Restore() const;  // the values from before
    // For one more run: the values from before are those of now. False when it must be bound anew, since
    // something that the clip animates is gone or was never there.
    bool Renew();

private:
    struct Bound {
        Curve curve;
        Ptr<Object> owner;  // of the value; when it ends, the rest still plays
        std::function<float()> get;
        std::function<void(float)> set;
        float before;
        void Set(float value) const {
            if (owner) set(value);
        }
    };
    struct Parts {
        std::vector<Bound> values;
        // Of the animated object and those above it: last, and never restored.
        std::vector<Bound> ownSwitches;
        std::vector<Ptr<Component>> components;  // to be told
        bool isWhole = false;
    };
    Ptr<SceneObject> _root;
    std::shared_ptr<Parts> _parts;  // a value that it sets may end the binding
};

// The object at a path below the animated one, or else below the nearest object around it, so that an
// animator or a timeline may stand beside what it moves. An empty path is the object itself.
Ptr<SceneObject> FindAnimated(SceneObject& object, std::string_view path);

// Calls the method on the components of the object, of those above it and of those below it, in this order;
// the first object that knows it counts. False when none does.
bool CallMethod(SceneObject& object, std::string_view method, const std::string& argument = {});

}  // namespace platform
