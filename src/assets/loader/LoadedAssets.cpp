/*
 * Loads a named asset once for all concurrent requests and keeps it until its count is back at
 * zero. Get answers from _entries, joins a running operation or starts Run, which stores the
 * finished reference and tells the listeners. A count that falls to zero only queues the
 * reference; ReleaseUnused later checks the queue and drops what is still unused.
 */
#include "assets/loader/LoadedAssets.h"

#include "platform/content/Catalogs.h"
#include "platform/log/Log.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"

namespace game::assets {

// One load and those who wait for it.
struct LoadedAssets::Operation {
    Task<AssetReferenceRef> task;
    std::vector<std::shared_ptr<LoadProgress>> reports;  // one for each of them

    void Report(float fraction) const {
        // Works on a copy of the list, because a listener may begin or end a request and so change
        // reports. One whose request has ended meanwhile is found empty and skipped.
        for (const auto& each : std::vector(reports)) {
            if (const auto report = *each) TellProgress(report, fraction);
        }
    }
};

// Nobody hears of a load's progress once his request has ended.
class LoadedAssets::Waiting {
public:
    Waiting(Operation& operation, LoadProgress progress)
        : _operation(operation), _report(std::make_shared<LoadProgress>(std::move(progress))) {
        _operation.reports.push_back(_report);
    }
    ~Waiting() {
        std::erase(_operation.reports, _report);
        *_report = nullptr;
    }

private:
    Operation& _operation;
    std::shared_ptr<LoadProgress> _report;
};

Task<AssetReferenceRef> LoadedAssets::Get(const Type& type, std::string name, Load load,
                                          LoadProgress progress, CancellationToken token) {
    if (const auto* entry = _entries.Find(name)) {
        const auto reference = entry->reference;
        const auto value = reference->GetValue();
        if (value && !type.IsInstance(*value)) throw InvalidOperationException(name + " type is differ.");
        if (progress) progress(1);
        co_return reference;
    }
    auto* running = _operations.Find(name);
    const auto operation = running ? *running : std::make_shared<Operation>();
    // Refers to the operation, which the local pointer above keeps alive even after Run has let go
    // of it.
    const Waiting waiting(*operation, std::move(progress));
    if (!running) {
        const CompletionSource<> begin;  // a listener may ask for the same asset, and then waits for the task
        // Run stops at begin until the operation is in the map. A load that finished at once could
        // otherwise remove the name before Set adds it, leaving a finished operation behind for
        // later requests.
        operation->task = Run(type, name, std::move(load), operation, begin.Task());
        _operations.Set(name, operation);
        begin.TrySetResult();
    }
    const auto reference = co_await wait::WithTokenResult(operation->task, std::move(token));
    if (!reference) co_return nullptr;
    // A request that joined a running load may want another type than the one the load was started
    // for.
    const auto value = reference->GetValue();
    if (value && !type.IsInstance(*value)) throw InvalidCastException(name + " is of another type");
    co_return reference;
}

Task<AssetReferenceRef> LoadedAssets::Run(const Type& type, std::string name, Load load,
                                          std::shared_ptr<Operation> operation, Task<> begin) {
    co_await std::move(begin);
    // Its destructor also runs when the load throws. The operation holds the task and the task's
    // frame holds the operation, so this cycle has to be broken here.
    struct End {
        LoadedAssets& assets;
        const std::string& name;
        std::shared_ptr<Operation>& operation;  // holds this task
        ~End() {
            assets._operations.Remove(name);
            operation = nullptr;
        }
    } end{*this, name, operation};
    operation->Report(0);
    auto asset = co_await load([operation](float fraction) { operation->Report(fraction); });
    // Dispose reports only the finished entries, so a load that outlasts it reports its own name.
    if (_isDisposed) {
        _onReleased(name);
        throw OperationCanceledException("The asset manager has ended.");
    }
    if (!asset) co_return nullptr;  // another type may find one
    const auto reference = std::make_shared<AssetReference>(name, std::move(asset), this);
    _entries.Set(name, {reference, &type, Task<AssetReferenceRef>::FromResult(reference)});
    operation->Report(1);
    // The count starts at zero without a change that would queue the reference, so it is queued by
    // hand.
    if (operation->reports.empty()) OnReferenceChange(reference);  // nobody wants it any more
    co_return reference;
}

void LoadedAssets::OnReferenceChange(const AssetReferenceRef& reference) {
    // A count going 1, 0, 1, 0 queues the reference twice; Release then skips the second one as
    // invalid.
    if (reference->ReferenceCount() >= 1) return;
    std::lock_guard guard(_unusedLock);
    if (!_isDisposed) _unused.push_back(reference);
}

void LoadedAssets::ReleaseUnused() {
    std::vector<AssetReferenceRef> unused;
    {
        std::lock_guard guard(_unusedLock);
        if (_unused.empty()) return;
        // Emptied under the lock but worked off outside it: dropping an asset may give back claims
        // on others, and OnReferenceChange then takes the same lock. Those wait for the next pass.
        unused.swap(_unused);
    }
    for (const auto& reference : unused) {
        try {
            Release(reference);
        } catch (...) {
            Log::Warning("Releasing " + reference->Location() +
                         " failed: " + MessageOf(std::current_exception()));
        }
    }
}

void LoadedAssets::Release(const AssetReferenceRef& reference) {
    if (reference->ReferenceCount() > 0 || !reference->IsValid()) return;  // taken again, or gone already
    const auto name = reference->Location();
    // Leaves the map before it is invalidated, so that Get can't find an entry whose reference is
    // invalid.
    _entries.Remove(name);
    _onReleased(name);
    reference->InValidate();
    Log::Info("\"" + name + "\"" + _releaseNote);
}

void LoadedAssets::Dispose() {
    std::vector<AssetReferenceRef> unused;  // ends outside the lock: an asset may give back claims on others
    {
        std::lock_guard guard(_unusedLock);
        _isDisposed = true;
        unused.swap(_unused);
    }
    const auto entries = std::exchange(_entries, {});
    for (const auto& name : entries.Keys()) _onReleased(name);
}

}  // namespace game::assets
