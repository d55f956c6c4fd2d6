/*
 * Keeps the number of used units in a block that copies of a semaphore and their automatic entries
 * share, so such an entry can give back after the semaphore is gone. Taking, in whatever form,
 * goes through GetSemaphore, which raises the number atomically; giving back goes through
 * Units::Release. The listener hears of both after the number has changed.
 */
#include "framework/async/Semaphore.h"

#include "platform/scene/Hook.h"
#include "platform/task/Waits.h"

namespace game {

struct Semaphore::Units {
    std::atomic<int> max;
    std::atomic<int> used{0};
    Ptr<ISemaphoreEvent> event;

    void Release(int count) {
        int now = used.fetch_sub(count) - count;
        // An entry held across ResetSemaphore still gives back: 0 used less 2 makes -2, which
        // returns to 0 unless another thread changed it meanwhile.
        if (now < 0) used.compare_exchange_strong(now, 0);
        if (event) RunHook([&] { event->OnRelease(count); });  // entries end in destructors
    }
};

Semaphore::Semaphore(int max, Ptr<ISemaphoreEvent> e) : _units(std::make_shared<Units>()) {
    _units->max = max;
    _units->event = std::move(e);
}

int Semaphore::MaxSemaphore() const { return _units->max; }
int Semaphore::SemaphoreUsage() const { return _units->used; }
void Semaphore::ResetSemaphore() { _units->used = 0; }

void Semaphore::SetMaxSemaphore(int max) {
    if (_units->used == 0 || max >= _units->max) _units->max = max;
}

std::optional<Semaphore::Entry> Semaphore::GetSemaphore(int size) const {
    if (size <= 0) return std::nullopt;
    int used = _units->used;
    // A failed exchange loads the current number into used, so each round tests afresh. With 2 of
    // 3 used, a request for 2 gets none.
    do {
        const int max = _units->max;
        if (max < size || max - used < size) return std::nullopt;
    } while (!_units->used.compare_exchange_weak(used, used + size));
    if (_units->event) _units->event->OnEntry(size);
    return Entry{size};
}

bool Semaphore::ReleaseSemaphore(std::optional<Entry>& entry) const {
    if (!entry) return false;
    _units->Release(std::exchange(entry, std::nullopt)->Count);
    return true;
}

bool Semaphore::GetSemaphoreAutoEntry(AutoEntry& autoEntry, int size) const {
    // Asks before autoEntry lets go of what it held: if that was the last unit, the request fails
    // and autoEntry ends up empty.
    auto entry = GetSemaphore(size);
    autoEntry = entry ? AutoEntry(*this, entry) : AutoEntry();
    return autoEntry.IsEntry();
}

Task<std::shared_ptr<Semaphore::AutoEntry>> Semaphore::GetWaitSemaphoreAutoEntry(
    int size, LoopTiming timing, CancellationToken cancellationToken) const {
    // Captures nothing: a coroutine keeps its parameters but not a lambda's captures, so the wait
    // owns its copy of the semaphore.
    static auto run = [](Semaphore semaphore, int size, LoopTiming timing,
                         CancellationToken token) -> Task<std::shared_ptr<AutoEntry>> {
        const auto entry = std::make_shared<AutoEntry>();
        while (!semaphore.GetSemaphoreAutoEntry(*entry, size)) co_await wait::Yield(timing, token);
        co_return entry;
    };
    return run(*this, size, timing, std::move(cancellationToken));
}

Semaphore::AutoEntry::AutoEntry(const Semaphore& semaphore, std::optional<Entry>& refEntry)
    : _units(semaphore._units), _entry(std::exchange(refEntry, std::nullopt)) {}
// A moved-from optional still has a value; without the exchange both entries would release.
Semaphore::AutoEntry::AutoEntry(AutoEntry&& other) noexcept
    : _units(std::move(other._units)), _entry(std::exchange(other._entry, std::nullopt)) {}
Semaphore::AutoEntry& Semaphore::AutoEntry::operator=(AutoEntry&& other) noexcept {
    if (this == &other) return *this;
    Dispose();
    _units = std::move(other._units);
    _entry = std::exchange(other._entry, std::nullopt);
    return *this;
}
void Semaphore::AutoEntry::Dispose() {
    const auto units = std::exchange(_units, nullptr);  // who is told of the release may end this entry
    if (const auto entry = std::exchange(_entry, std::nullopt)) units->Release(entry->Count);
}

}  // namespace game
