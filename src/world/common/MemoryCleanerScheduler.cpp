#include "world/common/MemoryCleanerScheduler.h"

#include <algorithm>

#include "platform/log/Log.h"

namespace game::world {

MemoryCleanerScheduler::Entry* MemoryCleanerScheduler::Find(const Ptr<IMemoryCleaner>& cleaner) {
    const auto entry = std::ranges::find(_cleaners, cleaner, &Entry::cleaner);
    return entry == _cleaners.end() ? nullptr : &*entry;
}

void MemoryCleanerScheduler::Register(Ptr<IMemoryCleaner> cleaner, int intervalSeconds) {
    const Entry entry{cleaner, intervalSeconds, _timeProvider->TimeOffset()};
    if (auto* known = Find(cleaner)) {
        *known = entry;
    } else {
        _cleaners.push_back(entry);
    }
}
void MemoryCleanerScheduler::Unregister(const Ptr<IMemoryCleaner>& cleaner) {
    std::erase_if(_cleaners, [&](const Entry& entry) { return entry.cleaner == cleaner; });
}

Task<> MemoryCleanerScheduler::Execute() {
    const auto now = _timeProvider->TimeOffset();
    for (const auto& entry : std::vector(_cleaners)) {
        if ((now - entry.lastExecution).TotalSeconds() >= entry.interval) co_await Run(entry.cleaner);
    }
}

Task<> MemoryCleanerScheduler::Run(Ptr<IMemoryCleaner> cleaner) {
    if (!cleaner || !Find(cleaner)) co_return;
    try {
        co_await cleaner->ClearAsync(false, _cts.Token());
        if (auto* entry = Find(cleaner)) entry->lastExecution = _timeProvider->TimeOffset();
    } catch (const OperationCanceledException&) {
    } catch (...) {
        Log::Warning("Memory was not cleaned: " + MessageOf(std::current_exception()));
    }
}

}  // namespace game::world
