/*
 * Frees memory in two ways: it trims the C heap, and it runs an asset unload that another part of
 * the program registers. Calls without explicit flags are counted and mostly end early; calls with
 * flags do what these say at once. The counter, its threshold and the callbacks are shared by all
 * callers.
 */
#include "framework/memory/MemoryUtility.h"

#include <malloc.h>

#include <limits>

#include "framework/async/Cancellation.h"
#include "platform/content/Catalogs.h"
#include "platform/task/Waits.h"

namespace game {

namespace {

int s_memoryCompactionCounter = 0;
int s_memoryCompactionExecutionCount = 10;
int s_unloadCount = 0;
std::function<void()> s_customUUA;
std::function<Task<>()> s_unloadUnusedAssets;

bool Has(MemoryCompactionFlag flags, MemoryCompactionFlag flag) {
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

}  // namespace

Task<> MemoryCompaction(MemoryCompactionFlag flags, CancellationToken cancellationToken) {
    const bool isLoading = Has(flags, MemoryCompactionFlag::Loading);
    const bool isAutomatic = flags == MemoryCompactionFlag::None || flags == MemoryCompactionFlag::Loading;
    if (isAutomatic) {
        // With the default of 10, calls 1 to 9 end here, and IncrementalGC makes
        // MemoryCompaction_GC do nothing; the 10th goes on.
        if (++s_memoryCompactionCounter < s_memoryCompactionExecutionCount) {
            MemoryCompaction_GC(MemoryCompactionFlag::IncrementalGC);
            co_return;
        }
        flags = MemoryCompactionFlag::UUA |
                (isLoading ? MemoryCompactionFlag::FullGC_LOH : MemoryCompactionFlag::IncrementalGC);
    }
    const bool unloadsAssets = Has(flags, MemoryCompactionFlag::UUA);
    if (unloadsAssets && s_customUUA) s_customUUA();
    MemoryCompaction_GC(flags);
    if (!unloadsAssets) co_return;
    // Explicit unloads restart the count too. It happens before the waits, so calls that arrive
    // meanwhile already count towards the next round.
    s_memoryCompactionCounter = 0;
    co_await GlobalTask::GetAppTask().Yield(cancellationToken);
    co_await UnloadUnusedAssets();
    // The unload takes no token, so a cancellation during it is reported only once it has
    // finished.
    GlobalTask::ThrowIfCancellationRequested(cancellationToken);
}

void MemoryCompaction_GC(MemoryCompactionFlag flags) {
    if (Has(flags, MemoryCompactionFlag::FullGC | MemoryCompactionFlag::FullGC_LOH)) malloc_trim(0);
}

int MemoryCompactionExecutionCount() { return s_memoryCompactionExecutionCount; }
void SetMemoryCompactionExecutionCount(int count) { s_memoryCompactionExecutionCount = count; }
bool IsUnloadUnusedAssetsProcessing() { return s_unloadCount > 0; }
void SetCustomUUA(std::function<void()> action) { s_customUUA = std::move(action); }
void SetUnloadUnusedAssets(std::function<Task<>()> unload) { s_unloadUnusedAssets = std::move(unload); }

Task<> UnloadUnusedAssets() {
    struct Count {
        Count() { ++s_unloadCount; }
        // Runs when the coroutine ends, also by an exception, so the processing state can't stick.
        ~Count() { --s_unloadCount; }
    } const count;
    // The copy keeps the function alive across the await, even if another one is registered
    // meanwhile.
    const auto unload = s_unloadUnusedAssets;
    if (unload) co_await unload();
}

Task<> SetAssetLoadPriority(LoadPriority priority) {
    co_await wait::MainThread();
    Catalogs::SetSecondsPerFrame(priority == LoadPriority::Low ? 0.002
                                 : priority == LoadPriority::BelowNormal
                                     ? 0.004
                                     : std::numeric_limits<double>::infinity());
}

}  // namespace game
