#pragma once

#include "framework/memory/MemoryUtility.h"
#include "platform/object/Implements.h"

namespace game {

struct IMemoryCleaner {
    virtual ~IMemoryCleaner() = default;
    virtual Task<> ClearAsync(bool isLargeHeapMode, CancellationToken cancellationToken) = 0;
};

// Frees the assets that nobody needs, then gives the free memory back to the system. Once begun, it runs to
// its end.
class MemoryCleaner final : public Object, public Implements<IMemoryCleaner> {
public:
    Task<> ClearAsync(bool isLargeHeapMode, CancellationToken cancellationToken) override {
        co_await ClearUnusedAssets();
        GarbageCollection(isLargeHeapMode);
    }

private:
    static Task<> ClearUnusedAssets() { return UnloadUnusedAssets(); }
    static void GarbageCollection(bool isLargeHeapMode) {
        MemoryCompaction_GC(isLargeHeapMode ? MemoryCompactionFlag::FullGC_LOH
                                            : MemoryCompactionFlag::FullGC);
    }
};

}  // namespace game
