#pragma once

#include "platform/task/Task.h"

namespace platform {

// Values that a coroutine makes one after another, each only when it is awaited:
//
//   AsyncSequence<Vector3> Shot::Positions(CancellationToken token) {
//       for (; _isMoving; co_await wait::Yield(LoopTiming::Update, token)) co_yield _position;
//   }
//
//   auto positions = shot->Positions(token);
//   while (const auto position = co_await positions.Next()) ...
//
// There is one reader, who keeps the sequence while he waits. When he lets it go, the coroutine ends at the
// value that it made last. Main thread only.
template <class T>
class [[nodiscard]] AsyncSequence {
public:
    class promise_type;

    AsyncSequence(AsyncSequence&& other) noexcept : _maker(std::exchange(other._maker, nullptr)) {}
    AsyncSequence& operator=(AsyncSequence&& other) noexcept {
        std::swap(_maker, other._maker);
        return *this;
    }
    ~AsyncSequence() {
        if (_maker) _maker.destroy();
    }

    // Awaited: the next value, or none at the end; throws what the coroutine failed with.
    auto Next() const { return Reading{_maker}; }

private:
    using Maker = std::coroutine_handle<promise_type>;

    struct Reading {
        Maker maker;
        bool await_ready() const { return maker.done(); }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<> reader) const {
            maker.promise()._reader = reader;
            return maker;
        }
        std::optional<T> await_resume() const { return maker.promise().Take(); }
    };

    explicit AsyncSequence(Maker maker) : _maker(maker) {}

    Maker _maker;
};

template <class T>
class AsyncSequence<T>::promise_type {
    struct Handover {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Maker maker) const noexcept { return maker.promise()._reader; }
        void await_resume() const noexcept {}
    };

public:
    promise_type() = default;
    template <class Self, class... Args>
    explicit promise_type(Self& self, Args&...) : _hold(detail::HoldOf(self)) {}

    static void* operator new(size_t size) { return FramePool::Allocate(size); }
    static void operator delete(void* memory, size_t size) { FramePool::Free(memory, size); }

    AsyncSequence get_return_object() { return AsyncSequence(Maker::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Handover yield_value(T value) {
        _value.emplace(std::move(value));
        return {};
    }
    void return_void() const noexcept {}
    void unhandled_exception() { _error = std::current_exception(); }
    Handover final_suspend() const noexcept { return {}; }

private:
    friend Reading;

    std::optional<T> Take() {
        if (_error) std::rethrow_exception(std::exchange(_error, nullptr));
        return std::exchange(_value, std::nullopt);
    }

    detail::TaskHold _hold;
    std::coroutine_handle<> _reader;
    std::optional<T> _value;
    std::exception_ptr _error;
};

}  // namespace platform
