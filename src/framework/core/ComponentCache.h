#pragma once

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "framework/objects/ComponentExtension.h"
#include "framework/pooling/CachedEnumerator.h"
#include "platform/scene/EngineScene.h"

namespace game {

// Where a named object is looked for, in this order; without any of them, among the direct children.
enum class ComponentCacheFlag { None = 0, FindDeepChild = 1, FindDeepParent = 2, FindSelf = 4 };
constexpr ComponentCacheFlag operator|(ComponentCacheFlag a, ComponentCacheFlag b) {
    return static_cast<ComponentCacheFlag>(static_cast<int>(a) | static_cast<int>(b));
}

namespace detail {

// The object itself for no name.
Ptr<SceneObject> FindCacheStart(const SceneTarget& from, std::string_view name, ComponentCacheFlag flags);

}  // namespace detail

// A component that is looked up once, also when there is none, until Clear. A member of whoever needs it;
// each get begins at the given object, or at one of that name near it, and does nothing while the object is
// missing. onGetComponent may put another component in the place of the found one.
template <class T>
class GetComponentCache {
public:
    using OnGet = std::function<Ptr<T>(const Ptr<T>&)>;
    using Flag = ComponentCacheFlag;

    Ptr<T> GetComponent(const SceneTarget& owner, std::string_view name = {},
                        const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags,
                   [](auto& from) { return from.template GetComponent<T>(); });
    }
    // Inactive objects count.
    Ptr<T> GetComponentInChildren(const SceneTarget& owner, std::string_view name = {},
                                  const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags,
                   [](auto& from) { return from.template GetComponentInChildren<T>(true); });
    }
    Ptr<T> GetComponentInParent(const SceneTarget& owner, std::string_view name = {},
                                const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags,
                   [](auto& from) { return from.template GetComponentInParent<T>(true); });
    }
    // Adds a missing one, between the two callbacks.
    Ptr<T> GetAddComponent(const SceneTarget& owner, std::string_view name = {},
                           const std::function<void(const Ptr<SceneObject>&)>& onPreAddComponent = nullptr,
                           const std::function<void(const Ptr<T>&)>& onPostAddComponent = nullptr,
                           const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags, [&](SceneObject& from) {
            return game::GetAddComponent<T>(&from, onPreAddComponent, onPostAddComponent);
        });
    }

    bool IsValidComponent() const { return _isValid; }  // the look-up was done
    Ptr<T> ComponentIfValid() const { return _component ? _component : nullptr; }
    void SetComponent(Ptr<T> component) {
        _component = std::move(component);
        _isValid = true;
    }
    void Clear() { *this = {}; }

private:
    template <class Find>
    Ptr<T> Get(const SceneTarget& owner, std::string_view name, const OnGet& onGetComponent, Flag flags,
               Find&& find) {
        if (_isValid || !owner) return ComponentIfValid();
        const auto from = detail::FindCacheStart(owner, name, flags);
        _isValid = true;
        _component = from ? find(*from) : nullptr;
        if (onGetComponent && _component) _component = onGetComponent(_component);
        return _component;
    }

    Ptr<T> _component;
    bool _isValid = false;
};

// The same for all components of a type. onGetComponent may replace components, or drop them with none.
template <class T>
class GetComponentsCache {
public:
    using OnGet = std::function<Ptr<T>(const Ptr<T>&)>;
    using Flag = ComponentCacheFlag;
    using Array = std::vector<Ptr<T>>;
    using Enumerable = CachedArrayEnumeratorGetter<Ptr<T>>;

    const Array& GetComponents(const SceneTarget& owner, std::string_view name = {},
                               const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags,
                   [](auto& from) { return from.template GetComponents<T>(); });
    }
    // Inactive objects count.
    const Array& GetComponentsInChildren(const SceneTarget& owner, std::string_view name = {},
                                         const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags,
                   [](auto& from) { return from.template GetComponentsInChildren<T>(true); });
    }
    const Array& GetComponentsInParent(const SceneTarget& owner, std::string_view name = {},
                                       const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Get(owner, name, onGetComponent, flags, [](SceneObject& from) {
            Array all;
            for (Ptr<SceneObject> object = &from; object; object = object->Parent()) {
                for (const auto& component : object->template GetComponents<T>()) all.push_back(component);
            }
            return all;
        });
    }

    // Walks over those that live, without an allocation.
    Enumerable CachedEnumerateComponents(const SceneTarget& owner, std::string_view name = {},
                                         const OnGet& onGetComponent = nullptr, Flag flags = Flag::None) {
        return Living(GetComponents(owner, name, onGetComponent, flags));
    }
    Enumerable CachedEnumerateComponentsInChildren(const SceneTarget& owner, std::string_view name = {},
                                                   const OnGet& onGetComponent = nullptr,
                                                   Flag flags = Flag::None) {
        return Living(GetComponentsInChildren(owner, name, onGetComponent, flags));
    }
    Enumerable CachedEnumerateComponentsInParent(const SceneTarget& owner, std::string_view name = {},
                                                 const OnGet& onGetComponent = nullptr,
                                                 Flag flags = Flag::None) {
        return Living(GetComponentsInParent(owner, name, onGetComponent, flags));
    }
    Enumerable CachedEnumerateValidComponents() const { return Living(_components); }  // looks nothing up

    bool IsValidComponents() const { return _isValid; }  // the look-up was done
    const Array* ComponentsIfValid() const { return _isValid ? &_components : nullptr; }
    void SetComponents(Array components) {
        _components = std::move(components);
        _isValid = true;
    }
    void Clear() { *this = {}; }

private:
    static Enumerable Living(const Array& components) {
        return Enumerable(&components, false, [](const Ptr<T>& component) { return bool(component); });
    }

    template <class Find>
    const Array& Get(const SceneTarget& owner, std::string_view name, const OnGet& onGetComponent, Flag flags,
                     Find&& find) {
        if (_isValid || !owner) return _components;
        const auto from = detail::FindCacheStart(owner, name, flags);
        _isValid = true;
        if (from) _components = find(*from);
        if (!onGetComponent) return _components;
        Array chosen;
        for (const auto& component : _components) {
            if (auto replaced = onGetComponent(component)) chosen.push_back(std::move(replaced));
        }
        return _components = std::move(chosen);
    }

    Array _components;
    bool _isValid = false;
};

// The one component of a type, or below the scene object of a name, anywhere in the loaded scenes. A search
// that found nothing is repeated only when forced; the class for each type says what "force" means when it
// isn't given.
template <class T, bool IsForce = false>
class FindObjectCache {
public:
    static Ptr<T> Get(std::string_view name = {}, std::optional<bool> force = std::nullopt) {
        if (s_cache) return s_cache;
        if (s_isValidCache && !s_isFound && !force.value_or(IsForce)) return nullptr;
        s_cache = Find(name);
        s_isValidCache = true;
        s_isFound = static_cast<bool>(s_cache);
        return s_cache;
    }
    static void Reset() {
        s_cache = nullptr;
        s_isValidCache = s_isFound = false;
    }

private:
    static Ptr<T> Find(std::string_view name) {
        if (name.empty()) return FindFirst<T>();
        const auto object = FindSceneObject(name);
        return object ? object->template GetComponentInChildren<T>(true) : nullptr;
    }

    static inline Ptr<T> s_cache;
    static inline bool s_isValidCache = false;
    static inline bool s_isFound = false;
};
template <class T>
using FindObjectCache_Force = FindObjectCache<T, true>;

}  // namespace game
