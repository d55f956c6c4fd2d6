#pragma once

#include <coroutine>
#include <functional>
#include <vector>

#include "platform/task/Cancellation.h"
#include "platform/task/Time.h"

namespace platform {

// The numbered points of one frame at which waiting work goes on. Components update after Update and before
// UpdateEnd; animators and late updates come between PreLateUpdate and PreLateUpdateEnd; the frame is drawn
// after PostLateUpdateEnd.
enum class LoopTiming {
    Initialization = 0,
    InitializationEnd,
    EarlyUpdate,
    EarlyUpdateEnd,
    FixedUpdate,  // these two come once for each fixed step: 0 to n times a frame
    FixedUpdateEnd,
    PreUpdate,
    PreUpdateEnd,
    Update = 8,
    UpdateEnd,
    PreLateUpdate,
    PreLateUpdateEnd,
    PostLateUpdate,
    PostLateUpdateEnd = 13,
    TimeUpdate,
    TimeUpdateEnd,
    EndOfFrame,  // after drawing
};

// Drives everything that happens once a frame.
class FrameLoop {
public:
    // A step runs each frame after the waits of its point, lower order first. Keep the id to take it off
    // again.
    using Step = std::function<void()>;
    static int AddStep(LoopTiming timing, int order, Step step);
    static void RemoveStep(int id);

    static void RunFrame(float realDelta);
    static void RunFrames(int count, float realDelta = 1.0f / 60);

    // Ends all waits, also those for somebody's answer, with a cancellation, so that nothing is left in
    // memory. Work that begins to wait again ends as well, and workers get a second to finish theirs.
    static void EndAllWaits();

private:
    friend class YieldAwaiter;
    static void RunPoint(LoopTiming timing);
    static std::vector<std::coroutine_handle<>> s_waiting[];  // by point
    static bool s_ending;
};

// Awaited: the next occurrence of a point, never the current one; raises the cancellation that happened until
// then.
class [[nodiscard]] YieldAwaiter {
public:
    YieldAwaiter(LoopTiming timing, const CancellationToken& token)
        : _timing(timing), _canceled(*token._canceled) {}
    YieldAwaiter(const YieldAwaiter&) = delete;
    bool await_ready() const { return _canceled.load(std::memory_order_acquire); }
    void await_suspend(std::coroutine_handle<> handle) const {
        FrameLoop::s_waiting[static_cast<int>(_timing)].push_back(handle);
    }
    void await_resume() const {
        if (_canceled.load(std::memory_order_acquire)) [[unlikely]]
            CancellationToken::Throw();
        if (FrameLoop::s_ending) [[unlikely]]
            ThrowEnded();
    }

private:
    [[noreturn]] static void ThrowEnded();

    LoopTiming _timing;
    const std::atomic<bool>& _canceled;  // the token's
};

}  // namespace platform
