#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>

#include "framework/core/Singleton.h"
#include "framework/objects/SceneTarget.h"

namespace game {

// Spare scene objects by name: whoever no longer needs one leaves it here, and the next one takes it instead
// of making a new one. What was filed last is handed out first.
class ObjectCacheManager : public SingletonGO<ObjectCacheManager> {
public:
    int CacheMaxSize() const { return _cacheMaxSize; }
    // Of all names together; below 0 there is no limit.
    void SetCacheMaxSize(int size) { _cacheMaxSize = size; }

    // Names that are neither filed nor handed out, in any spelling of upper and lower case.
    void AddIgnoreCacheName(std::string_view name);
    void RemoveIgnoreCacheName(std::string_view name);

    // False when it was refused: an ignored name, an object that is filed already, or no room. Only in the
    // last case it may be destroyed.
    bool AddCache(const std::string& name, const Ptr<SceneObject>& obj, bool destroyIfcantBeAdded = false);
    // Also parks it below this manager, where it survives scene loads.
    bool AddCache_SceneObject(const std::string& name, const Ptr<SceneObject>& obj,
                              std::optional<bool> setInactive = std::nullopt,
                              bool destroyIfcantBeAdded = false);
    Ptr<SceneObject> GetCache(const std::string& name);  // none when there is none
    Ptr<SceneObject> GetCache_SceneObject(const std::string& name, const Ptr<SceneObject>& parent,
                                          std::optional<bool> setActive = std::nullopt);

    int GetCacheCount() const { return static_cast<int>(_cacheObjects.size()); }
    bool RemoveCache(const std::string& name, bool destroy);
    void ClearCache(bool destroy = true);

protected:
    void OnUpdate() override;  // forgets what was destroyed

private:
    using ObjectData = std::vector<Ptr<SceneObject>>;

    bool IsIgnored(std::string_view name) const;

    std::unordered_map<std::string, ObjectData> _caches;
    std::unordered_set<Ptr<SceneObject>> _cacheObjects;
    std::unordered_set<std::string> _ignoreCacheNameHash;  // lower case
    int _cacheMaxSize = -1;
};

// Remembers which components an object has, so that the same question costs no search. Components that come
// or go later are not noticed before ClearCache.
class ComponentCacheManager : public SingletonGO<ComponentCacheManager> {
public:
    template <class T>
    using Components = std::shared_ptr<const std::vector<Ptr<T>>>;

    // Everybody who asks gets the same array; an empty one for a missing object.
    template <class T>
    Components<T> GetComponents(const SceneTarget& target) {
        if (!target) return std::make_shared<std::vector<Ptr<T>>>();
        auto* known = Entry(target.Get());
        if (known) {
            const auto found = known->find(&TypeOf<T>());
            if (found != known->end())
                return std::static_pointer_cast<const std::vector<Ptr<T>>>(found->second);
        }
        const auto components =
            std::make_shared<const std::vector<Ptr<T>>>(target->template GetComponents<T>());
        if (known) known->emplace(&TypeOf<T>(), components);
        return components;
    }
    template <class T>
    Ptr<T> GetComponent(const SceneTarget& target) {
        const auto components = GetComponents<T>(target);
        return components->empty() ? nullptr : components->front();
    }

    int CacheCount() const { return static_cast<int>(_caches.size()); }
    int CacheMaxSize() const { return _cacheMaxSize; }
    void ClearCache() { _caches.clear(); }

protected:
    void SetCacheMaxSize(int size) { _cacheMaxSize = size; }  // objects; below 0 there is no limit
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    using ByType = std::unordered_map<const Type*, std::shared_ptr<const void>>;

    ByType* Entry(const Ptr<SceneObject>& object);  // none when there is no room for another object

    std::unordered_map<Ptr<SceneObject>, ByType> _caches;
    int _cacheMaxSize = -1;
};

}  // namespace game
