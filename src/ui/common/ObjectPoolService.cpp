/*
 * Lends out copies of a source object and takes them back for the next caller. Spawn and Release
 * find the pool by the source, so a copy has to come back with the one it was taken with. Idle
 * copies form a stack; those that are out are not recorded. A copy is put below the pool's parent
 * before its own Spawn or Release runs.
 */
#include "ui/common/ObjectPoolService.h"

#include <algorithm>

#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<ObjectPoolService> s_objectPoolService;

ObjectPoolService::Pool& ObjectPoolService::PoolOf(const Ptr<IPoolItem>& source) {
    auto& pool = _pools[source.GetLife()];
    pool.source = source;  // nothing else takes its place in memory
    return pool;
}

Ptr<IPoolItem> ObjectPoolService::Spawn(const Ptr<IPoolItem>& source, const Ptr<SceneObject>& parent) {
    if (parent) SetSpawnAndReleaseParent(parent, source);
    auto& idle = PoolOf(source).idle;
    std::erase(idle, nullptr);  // their scene may have ended
    const auto spawnParent = GetSpawnParent(source);
    Ptr<IPoolItem> instance;
    if (idle.empty()) {
        instance = source->Create(spawnParent);
    } else {
        instance = idle.back();
        idle.pop_back();
    }
    MoveToParent(*instance, spawnParent);
    instance->Spawn();
    return instance;
}

void ObjectPoolService::Release(const Ptr<IPoolItem>& instance, const Ptr<IPoolItem>& source) {
    if (!instance) return;
    if (!source) return instance->Destroy();  // nobody can ask for it again
    auto& idle = PoolOf(source).idle;
    // Checked before anything changes: a copy that is in the list twice would be handed to two
    // callers.
    if (std::ranges::find(idle, instance) != idle.end())
        throw InvalidOperationException("The object is in its pool already");
    MoveToParent(*instance, GetSpawnParent(source));
    instance->Release();
    if (idle.size() < c_mostIdle) {
        idle.push_back(instance);
    } else {
        // With 100 idle already the copy is destroyed, after its own Release has run.
        instance->Destroy();
    }
}

void ObjectPoolService::Preload(const Ptr<IPoolItem>& source, int count, const Ptr<SceneObject>& parent) {
    if (parent) SetSpawnAndReleaseParent(parent, source);
    std::vector<Ptr<IPoolItem>> instances;
    // All are out before the first goes back; otherwise each Spawn would take the same copy again.
    // A count of 3 with one idle makes two new ones.
    for (int i = 0; i < count; ++i) instances.push_back(Spawn(source));
    for (const auto& instance : instances) Release(instance, source);
}

void ObjectPoolService::SetSpawnAndReleaseParent(const Ptr<SceneObject>& parent,
                                                 const Ptr<IPoolItem>& source) {
    auto& pool = PoolOf(source);
    if (!pool.parent) pool.parent = parent;
}
Ptr<SceneObject> ObjectPoolService::GetSpawnParent(const Ptr<IPoolItem>& source) const {
    const auto pool = _pools.find(source.GetLife());
    return pool != _pools.end() && pool->second.parent ? pool->second.parent : GetSceneObject();
}
void ObjectPoolService::MoveToParent(IPoolItem& instance, const Ptr<SceneObject>& parent) const {
    const auto object = instance.PooledObject();
    if (object->Parent() != parent) object->SetParent(parent, false);
}

void ObjectPoolService::DisposePool(const Ptr<IPoolItem>& source) {
    // Out of the map before the first Destroy, so a call made from there doesn't find the old
    // pool. The named parent goes too, and the next Spawn may name another.
    const auto pool = _pools.extract(source.GetLife());
    if (pool.empty()) return;
    for (const auto& instance : pool.mapped().idle) {
        if (instance) instance->Destroy();
    }
}
void ObjectPoolService::Dispose() {
    // The loop owns the old map, so it stays intact even if a Destroy leads to a new pool.
    for (const auto& [source, pool] : std::exchange(_pools, {})) {
        for (const auto& instance : pool.idle) {
            if (instance) instance->Destroy();
        }
    }
}
void ObjectPoolService::OnDestroyed() {
    SingletonGO::OnDestroyed();
    Dispose();
}

}  // namespace game::ui
