#pragma once

#include <atomic>
#include <memory>
#include <optional>

#include "framework/Platform.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Task.h"

namespace game {

struct ISemaphoreEvent {
    virtual ~ISemaphoreEvent() = default;
    virtual void OnEntry(int size) = 0;
    virtual void OnRelease(int size) = 0;
};

// Counts units that awaiting work holds for a while; nobody ever blocks a thread. There is no queue: a waiter
// tries once a frame, so one for many units can be overtaken. Copies share the units.
class Semaphore {
    struct Units;

public:
    struct Entry {
        int Count;
    };

    // Gives its units back when it ends.
    class AutoEntry {
    public:
        AutoEntry() = default;
        AutoEntry(const Semaphore& semaphore, std::optional<Entry>& refEntry);
        AutoEntry(AutoEntry&& other) noexcept;
        AutoEntry& operator=(AutoEntry&& other) noexcept;
        ~AutoEntry() { Dispose(); }

        bool IsEntry() const { return _entry.has_value(); }
        void Dispose();

    private:
        std::shared_ptr<Units> _units;
        std::optional<Entry> _entry;
    };

    explicit Semaphore(int max, Ptr<ISemaphoreEvent> e = nullptr);

    int MaxSemaphore() const;
    void SetMaxSemaphore(int max);  // ignored when it would lower the capacity while units are in use
    int SemaphoreUsage() const;
    bool IsUsableSemaphore() const { return SemaphoreUsage() < MaxSemaphore(); }
    void ResetSemaphore();  // nothing is in use any more, whatever entries are still held

    std::optional<Entry> GetSemaphore(int size = 1) const;  // none when there are not enough units
    bool ReleaseSemaphore(std::optional<Entry>& entry) const;
    bool GetSemaphoreAutoEntry(AutoEntry& autoEntry, int size = 1) const;
    Task<std::shared_ptr<AutoEntry>> GetWaitSemaphoreAutoEntry(
        int size = 1, LoopTiming timing = LoopTiming::Update, CancellationToken cancellationToken = {}) const;

private:
    std::shared_ptr<Units> _units;
};

}  // namespace game
