#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game {

enum class MemoryCompactionFlag {
    None = 0,
    UUA = 1,            // unload unused assets
    FullGC = 2,         // give free memory back to the system at once
    IncrementalGC = 4,  // leave that to the system
    FullGC_LOH = 8,     // as FullGC
    Loading = 16,       // a screen that loads hides a longer break
};
constexpr MemoryCompactionFlag operator|(MemoryCompactionFlag a, MemoryCompactionFlag b) {
    return static_cast<MemoryCompactionFlag>(static_cast<int>(a) | static_cast<int>(b));
}

// Frees what nobody needs. Without flags only every tenth call, by default, goes as far as the assets.
Task<> MemoryCompaction(MemoryCompactionFlag flags = MemoryCompactionFlag::None,
                        CancellationToken cancellationToken = {});
inline Task<> MemoryCompaction(CancellationToken cancellationToken) {
    return MemoryCompaction(MemoryCompactionFlag::None, std::move(cancellationToken));
}
inline Task<> MemoryCompaction_Loading(CancellationToken cancellationToken = {}) {
    return MemoryCompaction(MemoryCompactionFlag::Loading, std::move(cancellationToken));
}
inline Task<> MemoryCompaction_Full(CancellationToken cancellationToken = {}) {
    return MemoryCompaction(MemoryCompactionFlag::UUA | MemoryCompactionFlag::FullGC_LOH,
                            std::move(cancellationToken));
}
inline Task<> MemoryCompaction_LoadingFull(CancellationToken cancellationToken = {}) {
    return MemoryCompaction_Full(std::move(cancellationToken));
}
void MemoryCompaction_GC(MemoryCompactionFlag flags);

int MemoryCompactionExecutionCount();
void SetMemoryCompactionExecutionCount(int count);
bool IsUnloadUnusedAssetsProcessing();
void SetCustomUUA(std::function<void()> action);  // run before the assets are unloaded

// How unused assets are unloaded; whoever manages the assets says it.
void SetUnloadUnusedAssets(std::function<Task<>()> unload);
Task<> UnloadUnusedAssets();

// How much of a frame loading in the background may take: a small part below Normal, else what it needs.
enum class LoadPriority { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };
Task<> SetAssetLoadPriority(LoadPriority priority);

}  // namespace game
