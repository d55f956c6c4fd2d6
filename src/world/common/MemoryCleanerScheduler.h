#pragma once

#include <vector>

#include "framework/memory/MemoryCleaner.h"
#include "net/serialize/TimeProvider.h"

namespace game::world {

struct IMemoryCleanerScheduler {
    virtual ~IMemoryCleanerScheduler() = default;
    virtual void Register(Ptr<IMemoryCleaner> cleaner, int intervalSeconds) = 0;
    virtual void Unregister(const Ptr<IMemoryCleaner>& cleaner) = 0;
    virtual Task<> Execute() = 0;
};

// Lets cleaners work when their time has come and somebody calls Execute. One that fails is due again at the
// next call.
class MemoryCleanerScheduler final : public Object, public Implements<IMemoryCleanerScheduler, IDisposable> {
public:
    explicit MemoryCleanerScheduler(Ptr<net::ITimeProvider> timeProvider)
        : _timeProvider(std::move(timeProvider)) {}

    void Register(Ptr<IMemoryCleaner> cleaner, int intervalSeconds) override;  // due one interval from now
    void Unregister(const Ptr<IMemoryCleaner>& cleaner) override;
    Task<> Execute() override;
    void Dispose() override { _cts.Cancel(); }

private:
    struct Entry {
        Ptr<IMemoryCleaner> cleaner;
        int interval;  // seconds
        DateTimeOffset lastExecution;
    };
    Entry* Find(const Ptr<IMemoryCleaner>& cleaner);
    Task<> Run(Ptr<IMemoryCleaner> cleaner);

    Ptr<net::ITimeProvider> _timeProvider;
    std::vector<Entry> _cleaners;
    CancellationTokenSource _cts;
};

}  // namespace game::world
