#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/object/Object.h"
#include "platform/scene/Component.h"

namespace platform {

class EngineScene;

// A thing in a scene: a name, a place in the tree, and components. It is owned by its parent or its scene;
// everybody else holds a Ptr.
class SceneObject final : public Object {
public:
    // Below the parent, or as a root of the active scene.
    static Ptr<SceneObject> Create(std::string name, Ptr<SceneObject> parent = nullptr);
    // Not active until SetActive(true), so that it can be filled before any hook runs.
    static Ptr<SceneObject> CreateInactive(std::string name, Ptr<SceneObject> parent = nullptr);
    ~SceneObject() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }

    bool IsActiveSelf() const { return _activeSelf; }
    bool IsActiveInHierarchy() const { return _active; }
    void SetActive(bool active);

    // The tree. Siblings keep their order: the first is drawn behind, the last on top.
    Ptr<SceneObject> Parent() const { return _parent; }
    Ptr<EngineScene> Scene() const;
    const std::vector<Ref<SceneObject>>& Children() const { return _children; }
    size_t ChildCount() const { return _children.size(); }
    Ptr<SceneObject> Child(size_t index) const {
        return index < _children.size() ? Ptr<SceneObject>(_children[index]) : nullptr;
    }
    // None moves it to the roots of its scene.
    void SetParent(Ptr<SceneObject> parent, bool keepWorldPlacement = true);
    // Out of its scene and into the hands of the caller, as an original for copies: an inactive object that
    // never runs.
    Ref<SceneObject> TakeOut();
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(-1); }
    bool IsChildOf(const SceneObject& ancestor) const;       // an object counts as its own child
    Ptr<SceneObject> Find(std::string_view path) const;      // "A/B": direct children by exact name
    Ptr<SceneObject> FindDeep(std::string_view name) const;  // depth first, self excluded

    Ptr<Transform> GetTransform() const { return _transform; }

    template <class T>
    Ptr<T> AddComponent() {
        static_assert(std::is_base_of_v<Component, T>);
        DescribedType<T>();  // copies of the object need it
        auto component = New<T>();
        Ptr<T> result = component;
        Attach(std::move(component));
        return result;
    }
    Ptr<Component> AddComponent(const Type& type);
    template <class T>
    Ptr<T> GetOrAddComponent() {
        auto found = GetComponent<T>();
        return found ? found : AddComponent<T>();
    }
    const std::vector<Ref<Component>>& Components() const { return _components; }

    // By type or interface; none when missing. Searches below go depth first and begin with the object
    // itself.
    template <class T>
    Ptr<T> GetComponent() const {
        for (const auto& component : _components) {
            if (auto* found = As<T>(component)) return found;
        }
        return nullptr;
    }
    template <class T>
    std::vector<Ptr<T>> GetComponents() const {
        std::vector<Ptr<T>> all;
        Collect(all);
        return all;
    }
    template <class T>
    Ptr<T> GetComponentInChildren(bool includeInactive = false) const {
        Ptr<T> found;
        if (_active || includeInactive) {
            Search(includeInactive, [&](const auto& object) {
                found = object.template GetComponent<T>();
                return bool(found);
            });
        }
        return found;
    }
    template <class T>
    std::vector<Ptr<T>> GetComponentsInChildren(bool includeInactive = false) const {
        std::vector<Ptr<T>> all;
        CollectInChildren(all, includeInactive);
        return all;
    }
    template <class T>
    Ptr<T> GetComponentInParent(bool includeInactive = false) const {
        for (const SceneObject* object = this; object; object = object->_parent.Get()) {
            if (!object->_active && !includeInactive) continue;
            if (auto found = object->GetComponent<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    void CollectInChildren(std::vector<Ptr<T>>& all, bool includeInactive) const {
        if (!_active && !includeInactive) return;
        Search(includeInactive, [&](const auto& object) {
            object.Collect(all);
            return false;
        });
    }

    // Calls f for this object and everything below it, parents first.
    void Each(const std::function<void(SceneObject&)>& f);

private:
    friend class Component;
    friend class EngineScene;
    friend class SceneLoop;
    friend class Transform;
    friend void DestroyNow(const Ptr<Object>& object);
    template <class T, class... Args>
    friend T* Construct(Args&&...);

    explicit SceneObject(std::string name) : _name(std::move(name)) {}

    template <class T>
    static T* As(const Ref<Component>& component) {
        if (!component) return nullptr;
        return dynamic_cast<T*>(component.Get());
    }
    template <class T>
    void Collect(std::vector<Ptr<T>>& all) const {
        for (const auto& component : _components) {
            if (auto* found = As<T>(component)) all.emplace_back(found);
        }
    }

    // Looks at this object and those below it until one is what the search wants. Only the objects' own
    // switches count: while a tree wakes up, the hooks of the upper ones run before the lower ones are
    // active.
    template <class F>
    bool Search(bool includeInactive, const F& isWanted) const {
        if (isWanted(*this)) return true;
        for (const auto& child : _children) {
            if ((child->_activeSelf || includeInactive) && child->Search(includeInactive, isWanted))
                return true;
        }
        return false;
    }

    void Attach(Ref<Component> component);
    void Refresh();
    void TellResized();
    void End();
    bool IsInScene() const { return IsAlive() && (_parent || _scene); }  // neither destroyed nor an original
    Ref<SceneObject> Detach();
    std::vector<Ref<SceneObject>>& Siblings() const;

    std::string _name;
    std::string _tag;
    Ptr<SceneObject> _parent;
    Ptr<EngineScene> _scene;  // of a root object; others have their root's
    Ptr<Transform> _transform;
    std::vector<Ref<SceneObject>> _children;
    std::vector<Ref<Component>> _components;
    int _layer = 0;
    bool _activeSelf = true;
    bool _active = false;
};

// Ends a scene object with all below it, or a component. Until the end of the frame it counts as alive.
void Destroy(const Ptr<Object>& object);
void Destroy(const Ptr<Object>& object, float seconds);
void DestroyNow(const Ptr<Object>& object);

template <class T>
Ptr<T> Component::GetComponent() const {
    return _sceneObject ? _sceneObject->GetComponent<T>() : nullptr;
}

}  // namespace platform
