#pragma once

#include <map>

#include "framework/async/Cancellation.h"
#include "framework/objects/ComponentExtension.h"

namespace game::ui {

// Sets itself up once: when it is created, or as soon as somebody asks.
class InitializedObjectBase : public CancellationComponent {
public:
    bool IsInitialized() const { return _isInitialized; }
    void CallInitialize();

protected:
    virtual void InitializeObject() {}
    void OnCreated() final { CallInitialize(); }

private:
    bool _isInitialized = false;
};

class UIEventNotifier;

// A part of the screen whose owner drives its updates.
class UIComponentBase : public InitializedObjectBase {
public:
    void CallUpdate(float deltaTime) { UpdateComponent(deltaTime); }
    void SetParent(const SceneTarget& parent) { game::SetParent(this, parent); }
    static void SetParent(const SceneTarget& target, const SceneTarget& parent) {
        game::SetParent(target, parent);
    }

    // Has the target's events told to the observer, or to this component.
    template <class T>
    void AddEventNotifier(const SceneTarget& target, Ptr<Component> observer = nullptr) {
        if (target) Observe(*target->template GetOrAddComponent<T>(), std::move(observer));
    }
    template <class T>
    void AddEventNotifier(std::string_view targetPath, Ptr<Component> observer = nullptr) {
        AddEventNotifier<T>(FindBelow(targetPath), std::move(observer));
    }

    template <class T>
    Ptr<T> CheckComponent(bool isAdd, const SceneTarget& findRoot = nullptr) {
        const auto object = findRoot ? findRoot.Get() : GetSceneObject();
        return isAdd ? object->template GetOrAddComponent<T>() : object->template GetComponent<T>();
    }
    // Without a path, on its own object.
    template <class T>
    Ptr<T> FindComponent(std::string_view path = {}) const {
        const auto object = path.empty() ? GetSceneObject() : GetSceneObject()->Find(path);
        return object ? object->template GetComponent<T>() : nullptr;
    }

protected:
    virtual void UpdateComponent(float deltaTime) {}
    Ptr<SceneObject> FindBelow(std::string_view path) const;  // none for an empty path

private:
    void Observe(UIEventNotifier& notifier, Ptr<Component> observer);
};

// The top of a part of the screen: finds what lies below it, and remembers components by their type.
class UIPartsRoot : public UIComponentBase {
public:
    Ptr<Transform> FindChild(std::string_view path) const;
    Ptr<SceneObject> FindChildObject(std::string_view path) const { return FindBelow(path); }

    template <class T>
    std::vector<Ptr<T>> CollectChildComponent(bool includeInactive = true) {
        return As<T>(_componentInfo[&TypeOf<T>()] = Search<T>(includeInactive));
    }
    // What was collected last; nothing before that.
    template <class T>
    std::vector<Ptr<T>> GetComponentList() const {
        const auto cached = _componentInfo.find(&TypeOf<T>());
        return cached == _componentInfo.end() ? std::vector<Ptr<T>>() : As<T>(cached->second);
    }
    // For all that were collected, or else for all that are there now.
    template <class T, class Action>
    void ApplyComponentAction(Action action, bool withCache, bool includeInactive = true) {
        const auto cached = _componentInfo.find(&TypeOf<T>());
        const auto components = cached != _componentInfo.end() ? cached->second : Search<T>(includeInactive);
        if (withCache) _componentInfo[&TypeOf<T>()] = components;
        for (const auto& component : As<T>(components)) {
            if (component) action(*component);
        }
    }
    template <class T>
    Ptr<T> GetChildComponent(std::string_view objName, bool includeInactive = true) const {
        for (const auto& component : GetComponentList<T>()) {
            if (component && component->Name() == objName) return component;
        }
        for (const auto& component : As<T>(Search<T>(includeInactive))) {
            if (component->Name() == objName) return component;
        }
        return nullptr;
    }

protected:
    void OnDestroyed() override;

private:
    using Components = std::vector<Ptr<Component>>;
    template <class T>
    Components Search(bool includeInactive) const {
        const auto found = GetSceneObject()->template GetComponentsInChildren<T>(includeInactive);
        return Components(found.begin(), found.end());
    }
    template <class T>
    static std::vector<Ptr<T>> As(const Components& components) {
        std::vector<Ptr<T>> typed;
        for (const auto& component : components) typed.push_back(Cast<T>(component));
        return typed;
    }

    std::map<const Type*, Components> _componentInfo;
};

}  // namespace game::ui
