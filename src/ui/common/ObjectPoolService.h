#pragma once

#include <map>
#include <vector>

#include "framework/core/Singleton.h"
#include "ui/common/PoolItem.h"

namespace game::ui {

// Keeps the copies of scene objects that are shown often, so that they are not made anew each time: one pool
// for each source.
class ObjectPoolService final : public SingletonGO<ObjectPoolService> {
public:
    static constexpr size_t c_mostIdle = 100;  // of one source; any number may be out
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // The one that came back last, or a new one. The first parent that is ever named for a source is that of
    // all its copies; without one they lie below the service.
    Ptr<IPoolItem> Spawn(const Ptr<IPoolItem>& source, const Ptr<SceneObject>& parent = nullptr);
    // Throws when it is back already.
    void Release(const Ptr<IPoolItem>& instance, const Ptr<IPoolItem>& source);
    void Preload(const Ptr<IPoolItem>& source, int count, const Ptr<SceneObject>& parent = nullptr);

    void SetSpawnAndReleaseParent(const Ptr<SceneObject>& parent, const Ptr<IPoolItem>& source);
    Ptr<SceneObject> GetSpawnParent(const Ptr<IPoolItem>& source) const;

    // Destroys what is idle; what is out begins a new pool when it comes back.
    void DisposePool(const Ptr<IPoolItem>& source);
    void Dispose();

protected:
    void OnDestroyed() override;

private:
    struct Pool {
        Ptr<IPoolItem> source;
        std::vector<Ptr<IPoolItem>> idle;
        Ptr<SceneObject> parent;
    };
    Pool& PoolOf(const Ptr<IPoolItem>& source);
    void MoveToParent(IPoolItem& instance, const Ptr<SceneObject>& parent) const;

    std::map<Life*, Pool> _pools;  // by source
};

// The object as the source of a pool.
template <class T>
Ptr<T> GetOrAddPoolItem(const Ptr<SceneObject>& object) {
    return object ? object->GetOrAddComponent<T>() : nullptr;
}

}  // namespace game::ui
