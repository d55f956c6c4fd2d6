#pragma once

#include "platform/object/Object.h"

namespace platform {

class SceneObject;
class Transform;

// A part of a scene object. Derived classes override the hooks that they need; a hook that nobody overrides
// costs nothing in a steady frame.
class Component : public Object {
public:
    Ptr<SceneObject> GetSceneObject() const { return _sceneObject; }
    Ptr<Transform> GetTransform() const;
    const std::string& Name() const;  // the scene object's

    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const { return _running; }

    // Runs the creation hook now, also on an inactive object; it never runs again.
    void EnsureCreated();
    // The per-frame update alone, apart from being enabled.
    void SetUpdating(bool updating);
    void TellAnimated();

    template <class T>
    Ptr<T> GetComponent() const;

    // Takes over what a copy needs beside the serialised fields.
    virtual void CopyState(const Component& original) {}

protected:
    // In the order of a component's life. The creation hook runs once, as soon as the object is active.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}  // once, before the first update
    virtual void OnUpdate();
    virtual void OnLateUpdate();
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}  // once, and only if the creation hook ran

    virtual void OnAnimated() {}  // an animation has set fields of this component
    virtual void OnResized() {}   // the rectangle of this object changed
    virtual void OnParentChanged() {}
    virtual void OnApplicationPaused(bool paused) {}
    virtual void OnApplicationFocused(bool focused) {}
    virtual void OnApplicationQuit() {}

private:
    friend class SceneObject;
    friend class SceneLoop;
    friend class Routine;
    friend void DestroyNow(const Ptr<Object>& object);

    void Refresh();  // enables or disables it after a change of the switches above
    void End();

    Ptr<SceneObject> _sceneObject;
    int _updateSlot = -1;
    int _lateUpdateSlot = -1;
    bool _enabled = true;
    bool _created = false;
    bool _started = false;
    bool _running = false;
    bool _hasRoutines = false;
    bool _updating = true;
    bool _ending = false;
};

}  // namespace platform

#include "platform/scene/SceneObject.h"
