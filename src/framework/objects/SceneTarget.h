#pragma once

#include "framework/Platform.h"
#include "platform/scene/Transform.h"

namespace game {

// A scene object that is named by itself or by any of its components. It is absent once the object or that
// component is gone. For parameters only.
class SceneTarget {
public:
    SceneTarget(std::nullptr_t = nullptr) {}
    template <class T>
    SceneTarget(const platform::detail::Reference<T>& target) {
        if (target) _object = ObjectOf(target.Get());
    }
    template <class T>
    requires std::is_base_of_v<platform::Object, T> SceneTarget(T* target) : SceneTarget(Ptr<T>(target)) {}

    explicit operator bool() const { return static_cast<bool>(_object); }
    SceneObject* operator->() const { return _object.Get(); }
    const Ptr<SceneObject>& Get() const { return _object; }

private:
    static Ptr<SceneObject> ObjectOf(SceneObject* object) { return object; }
    static Ptr<SceneObject> ObjectOf(Component* component) { return component->GetSceneObject(); }

    Ptr<SceneObject> _object;
};

}  // namespace game
