#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <vector>

#include "platform/object/Exception.h"

namespace platform {

class CancellationTokenSource;
struct CancellationState;

// A callback on a token. Letting the handle go keeps the callback; Dispose takes it off.
class CancellationRegistration {
public:
    void Dispose();

private:
    friend class CancellationToken;
    std::weak_ptr<CancellationState> _state;
    uint64_t _id = 0;
};

// Tells work that nobody wants its result any more. Tokens of one source are equal; the empty one is never
// cancelled.
class CancellationToken {
public:
    CancellationToken() = default;
    static const CancellationToken None;

    bool CanBeCanceled() const { return _state != nullptr; }
    bool IsCancellationRequested() const { return _canceled->load(std::memory_order_acquire); }
    void ThrowIfCancellationRequested() const {
        if (IsCancellationRequested()) [[unlikely]]
            Throw();
    }

    // Runs the callback once, on the thread that cancels; at once when that has happened already.
    CancellationRegistration Register(std::function<void()> callback) const;

    bool operator==(const CancellationToken&) const = default;

private:
    friend class CancellationTokenSource;
    friend class YieldAwaiter;
    explicit CancellationToken(std::shared_ptr<CancellationState> state);
    [[noreturn]] static void Throw();

    static constexpr std::atomic<bool> s_never{false};

    std::shared_ptr<CancellationState> _state;
    const std::atomic<bool>* _canceled = &s_never;  // the state's
};

// A handle to one source: copies cancel the same tokens. A new one is live; CancellationTokenSource(nullptr)
// is none.
class CancellationTokenSource {
public:
    CancellationTokenSource();
    CancellationTokenSource(std::nullptr_t) {}
    // Cancelled as soon as one of the tokens is. Costs nothing to forget.
    static CancellationTokenSource Linked(const CancellationToken& a, const CancellationToken& b);
    static CancellationTokenSource Linked(const std::vector<CancellationToken>& tokens);

    CancellationToken Token() const { return CancellationToken(_state); }
    bool IsCancellationRequested() const { return Token().IsCancellationRequested(); }
    void Cancel() const;
    void CancelAfter(double seconds) const;  // of real time, counted by the frame loop
    // Takes the callbacks off and unties it from linked tokens; its own tokens keep their answer.
    void Dispose();

    explicit operator bool() const { return _state != nullptr; }
    bool operator==(const CancellationTokenSource&) const = default;

private:
    std::shared_ptr<CancellationState> _state;
};

}  // namespace platform
