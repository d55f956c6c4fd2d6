/*
 * Keeps spare scene objects in one list per name and, beside the lists, a set of what is filed,
 * which answers the duplicate check and the count. Filing and taking must change both together, or
 * the limit and the refusal of duplicates go wrong. The component cache below works alone: it maps
 * an object to the component arrays already looked up for it. Both forget destroyed objects in
 * their update, which makes room again.
 */
#include "framework/core/ObjectCacheManager.h"

#include "platform/text/Text.h"

namespace game {

void ObjectCacheManager::AddIgnoreCacheName(std::string_view name) {
    _ignoreCacheNameHash.insert(ToLower(name));
}
void ObjectCacheManager::RemoveIgnoreCacheName(std::string_view name) {
    _ignoreCacheNameHash.erase(ToLower(name));
}
bool ObjectCacheManager::IsIgnored(std::string_view name) const {
    return !_ignoreCacheNameHash.empty() && _ignoreCacheNameHash.contains(ToLower(name));
}

bool ObjectCacheManager::AddCache(const std::string& name, const Ptr<SceneObject>& obj,
                                  bool destroyIfcantBeAdded) {
    // These refusals come before the check for room, so an object that is already filed is not
    // destroyed by filing it twice.
    if (!obj || IsIgnored(name) || _cacheObjects.contains(obj)) return false;
    // With a limit of 2 and two objects filed, 2 >= 2 refuses the third; a limit of 0 refuses
    // every object.
    if (_cacheMaxSize >= 0 && GetCacheCount() >= _cacheMaxSize) {
        if (destroyIfcantBeAdded) platform::Destroy(obj);
        return false;
    }
    _caches[name].push_back(obj);
    _cacheObjects.insert(obj);
    return true;
}

bool ObjectCacheManager::AddCache_SceneObject(const std::string& name, const Ptr<SceneObject>& obj,
                                              std::optional<bool> setInactive, bool destroyIfcantBeAdded) {
    if (!obj) return false;
    if (setInactive) obj->SetActive(!*setInactive);
    if (!AddCache(name, obj, destroyIfcantBeAdded)) return false;
    // Moved only once it is filed, so a refused object keeps its parent.
    obj->SetParent(GetSceneObject());
    return true;
}

// Keys keep their case, so "Orb" and "orb" are separate lists, although ignoring either spelling
// blocks both. Objects filed before their name was ignored stay in the list and can be taken again
// after RemoveIgnoreCacheName.
Ptr<SceneObject> ObjectCacheManager::GetCache(const std::string& name) {
    const auto found = _caches.find(name);
    if (found == _caches.end() || IsIgnored(name)) return nullptr;
    auto& objects = found->second;
    while (!objects.empty()) {
        const auto object = std::move(objects.back());
        objects.pop_back();
        _cacheObjects.erase(object);
        // An object destroyed while it was filed tests false here; the loop drops it and tries the
        // next older one.
        if (object) return object;
    }
    return nullptr;
}

Ptr<SceneObject> ObjectCacheManager::GetCache_SceneObject(const std::string& name,
                                                          const Ptr<SceneObject>& parent,
                                                          std::optional<bool> setActive) {
    const auto object = GetCache(name);
    if (!object) return nullptr;
    if (setActive) object->SetActive(*setActive);
    object->SetParent(parent);
    return object;
}

bool ObjectCacheManager::RemoveCache(const std::string& name, bool destroy) {
    const auto found = _caches.find(name);
    if (found == _caches.end()) return false;
    for (const auto& object : found->second) {
        _cacheObjects.erase(object);
        if (destroy) platform::Destroy(object);
    }
    _caches.erase(found);
    return true;
}

// Copies the first key for each round, because RemoveCache erases the entry that owns it.
void ObjectCacheManager::ClearCache(bool destroy) {
    while (!_caches.empty()) RemoveCache(std::string(_caches.begin()->first), destroy);
}

void ObjectCacheManager::OnUpdate() {
    const auto isGone = [](const auto& object) { return !object; };
    // The set holds whatever the lists hold, so the lists need a walk only when the set has lost
    // something.
    if (std::erase_if(_cacheObjects, isGone) > 0) {
        for (auto& [name, objects] : _caches) std::erase_if(objects, isGone);
    }
    std::erase_if(_caches, [](const auto& entry) { return entry.second.empty(); });
}

// A known object is found even when the cache is full. For a new one without room, GetComponents
// searches the object and returns the outcome without remembering it.
ComponentCacheManager::ByType* ComponentCacheManager::Entry(const Ptr<SceneObject>& object) {
    const auto found = _caches.find(object);
    if (found != _caches.end()) return &found->second;
    if (_cacheMaxSize >= 0 && CacheCount() >= _cacheMaxSize) return nullptr;
    return &_caches[object];
}

void ComponentCacheManager::OnUpdate() {
    std::erase_if(_caches, [](const auto& entry) { return !entry.first; });
}

void ComponentCacheManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    ClearCache();
}

}  // namespace game
