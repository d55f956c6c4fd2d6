/*
 * Carries a cancellation from a source to its tokens and their callbacks. Source and tokens share
 * one CancellationState, and a registration refers to it weakly, by the callback's id. A linked
 * source registers a callback with each parent token, which cancels its own state in turn.
 * Callbacks run outside the lock, so they may register, dispose or cancel themselves.
 */
#include "platform/task/Cancellation.h"

#include <atomic>
#include <map>
#include <mutex>

#include "platform/object/AllSteps.h"

namespace platform {

struct CancellationState {
    std::atomic<bool> canceled{false};
    std::mutex lock;
    // Ids rise from 1, so the map's order is the order of registration.
    uint64_t lastId = 0;
    std::map<uint64_t, std::function<void()>> callbacks;
    std::vector<std::shared_ptr<CancellationState>> parents;  // keeps the answer of linked tokens reachable
    std::vector<CancellationRegistration> links;

    // Takes the callbacks back from parents that outlive this state.
    ~CancellationState() { Unlink(); }

    void Unlink() {
        for (auto& link : links) link.Dispose();
        links.clear();
        parents.clear();
    }

    void Cancel() {
        // Only the first call runs the callbacks. A second one returns at once, even while the
        // first is still at work.
        if (canceled.exchange(true)) return;
        AllSteps steps;
        while (true) {
            std::function<void()> callback;
            {
                std::lock_guard guard(lock);
                if (callbacks.empty()) break;
                // Newest first, and looked up anew in each round: of 1, 2 and 3, the third runs
                // first, and if it disposes 1, only 2 follows.
                const auto newest = std::prev(callbacks.end());
                callback = std::move(newest->second);
                callbacks.erase(newest);
            }
            steps.Run(callback);
        }
        steps.PassOnFailure();
    }
};

const CancellationToken CancellationToken::None;

// Doesn't wait: a callback that Cancel has already taken out of the map still runs or goes on
// running. A second call does nothing.
void CancellationRegistration::Dispose() {
    if (const auto state = _state.lock()) {
        std::function<void()> callback;  // ends outside the lock: it may hold the last owner of something
        std::lock_guard guard(state->lock);
        const auto found = state->callbacks.find(_id);
        if (found != state->callbacks.end()) {
            callback = std::move(found->second);
            state->callbacks.erase(found);
        }
    }
    _state.reset();
}

CancellationToken::CancellationToken(std::shared_ptr<CancellationState> state)
    : _state(std::move(state)), _canceled(_state ? &_state->canceled : &s_never) {}

void CancellationToken::Throw() { throw OperationCanceledException("The operation was canceled."); }

CancellationRegistration CancellationToken::Register(std::function<void()> callback) const {
    CancellationRegistration registration;
    if (!_state) return registration;
    {
        std::lock_guard guard(_state->lock);
        // Cancel sets the flag before it takes the lock. So either the callback is in the map in
        // time for its loop, or the flag is seen here; none is lost in between.
        if (!_state->canceled) {
            registration._state = _state;
            registration._id = ++_state->lastId;
            _state->callbacks.emplace(registration._id, std::move(callback));
            return registration;
        }
    }
    // Already canceled: the callback runs right here on the caller's thread, outside the lock, and
    // the registration returned is empty.
    callback();
    return registration;
}

CancellationTokenSource::CancellationTokenSource() : _state(std::make_shared<CancellationState>()) {}

CancellationTokenSource CancellationTokenSource::Linked(const CancellationToken& a,
                                                        const CancellationToken& b) {
    return Linked(std::vector<CancellationToken>{a, b});
}

CancellationTokenSource CancellationTokenSource::Linked(const std::vector<CancellationToken>& tokens) {
    CancellationTokenSource source;
    for (const auto& token : tokens) {
        if (!token.CanBeCanceled()) continue;
        source._state->parents.push_back(token._state);
        // The pointer is weak because the state holds its parents, and a parent holds this
        // callback; a strong one would close a circle that keeps both alive. For a token that is
        // already canceled, this cancels the new source at once.
        source._state->links.push_back(
            token.Register([weak = std::weak_ptr<CancellationState>(source._state)] {
                if (const auto state = weak.lock()) state->Cancel();
            }));
    }
    return source;
}

void CancellationTokenSource::Cancel() const {
    // The local owner keeps the state alive if a callback destroys this source.
    if (const auto state = _state) state->Cancel();
}

void CancellationTokenSource::Dispose() {
    if (!_state) return;
    _state->Unlink();
    // Declared before the guard, so the callbacks are destroyed after the lock is released. The
    // canceled flag stays as it is: a later Cancel still sets it, but runs none of the callbacks
    // dropped here.
    std::map<uint64_t, std::function<void()>> callbacks;
    std::lock_guard guard(_state->lock);
    callbacks.swap(_state->callbacks);
}

}  // namespace platform
