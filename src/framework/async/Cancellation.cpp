/*
 * Keeps one global cancellation source and one for each owner, and links the two into the token
 * that an owner hands out. An owner's source, cache and context are made at first use. Both
 * sources can be replaced after a cancellation, so the cache compares them at each request and
 * links again when one has changed.
 */
#include "framework/async/Cancellation.h"

#include "platform/scene/Hook.h"

namespace game {

namespace {

std::mutex s_globalTaskLock;

// Call it with s_globalTaskLock held, since ResetTask assigns to this same object.
CancellationTokenSource& GlobalSource() {
    static CancellationTokenSource source;
    return source;
}

}  // namespace

CancellationTokenSource GlobalTask::GetCancellationTokenSource() {
    std::lock_guard guard(s_globalTaskLock);
    return GlobalSource();
}

CancellationToken GlobalTask::GetCancellationToken() { return GetCancellationTokenSource().Token(); }

const std::shared_ptr<AppTaskContext>& GlobalTask::GetAppTaskContext() {
    static const auto context = std::make_shared<AppTaskContext>();
    return context;
}

// The lock is already released when Cancel runs, because the getter returns a copy. A callback can
// therefore ask for the global token without blocking on the mutex.
void GlobalTask::CancelTask() { GetCancellationTokenSource().Cancel(); }

void GlobalTask::ResetTask() {
    std::lock_guard guard(s_globalTaskLock);
    // A source that is not cancelled stays, so tokens handed out from it keep their link to the
    // next CancelTask.
    if (GlobalSource().IsCancellationRequested()) GlobalSource() = CancellationTokenSource();
}

CancellationToken CancellationTokenCache::LinkedTokenWithCache(const CancellationTokenSource& source1,
                                                               const CancellationTokenSource& source2) {
    std::lock_guard guard(_lock);
    if (!_cancellationToken || !(source1 == _cancellationTokenSource1) ||
        !(source2 == _cancellationTokenSource2)) {
        _cancellationToken = CreateOptimizedLinkedToken(source1.Token(), source2.Token());
        _cancellationTokenSource1 = source1;
        _cancellationTokenSource2 = source2;
    }
    return *_cancellationToken;
}

CancellationOwner::~CancellationOwner() {
    if (_cancellationTokenSource) RunHook([this] { _cancellationTokenSource.Cancel(); });
}

const CancellationTokenSource& CancellationOwner::GetCancellationTokenSource() {
    if (!_cancellationTokenSource) _cancellationTokenSource = CancellationTokenSource();
    return _cancellationTokenSource;
}

CancellationToken CancellationOwner::GetCancellationToken() {
    if (!_cancellationTokenCache) _cancellationTokenCache = std::make_unique<CancellationTokenCache>();
    return _cancellationTokenCache->LinkedTokenWithCache(GlobalTask::GetCancellationTokenSource(),
                                                         GetCancellationTokenSource());
}

const std::shared_ptr<AppTaskContext>& CancellationOwner::GetAppTaskContext() {
    if (!_appTaskContext) _appTaskContext = std::make_shared<AppTaskContext>();
    return _appTaskContext;
}

void CancellationOwner::CancelAppTask() {
    if (!_isValidAppTask || !_cancellationTokenSource) return;
    // Leaves no source behind, so the next request makes a fresh one and the owner can start work
    // again.
    std::exchange(_cancellationTokenSource, nullptr).Cancel();
}

void CancellationOwner::EndAppTask() {
    // Only the first call passes. The cancelled source stays in place, and with the flag down
    // CancelAppTask can no longer take it out.
    if (!std::exchange(_isValidAppTask, false)) return;
    if (_cancellationTokenSource) _cancellationTokenSource.Cancel();
}

}  // namespace game
