#pragma once

#include "platform/task/Task.h"

namespace platform {

namespace detail {

// Lists all sources, so that whoever still waits for one at the end of the program is not left in memory.
class SourceLink {
public:
    static bool CancelAwaited();  // false when nobody waited

protected:
    explicit SourceLink(TaskCore& core);
    ~SourceLink();

private:
    static SourceLink* s_first;

    TaskCore& _core;
    SourceLink* _previous = nullptr;
    SourceLink* _next;
};

}  // namespace detail

// A task that somebody ends by hand. The first outcome wins; those who wait run inside the call that sets it.
// Copies share the task. When the last copy goes without an outcome, the task counts as cancelled, and those
// who wait hear of it with the next frame. Main thread only.
template <class T = void>
class CompletionSource {
    class Core final : public detail::TaskResult<T>, detail::SourceLink {
    public:
        Core() : detail::TaskResult<T>(&Destroy), detail::SourceLink(static_cast<detail::TaskCore&>(*this)) {}

    private:
        static void Destroy(detail::TaskCore* core) { delete static_cast<Core*>(core); }
    };

    // Counts the copies of the source, apart from the handles of the task.
    struct Owner {
        Core* core = new Core;
        ~Owner() { core->Abandon(); }
    };

public:
    CompletionSource() : _owner(std::make_shared<Owner>()) {}
    CompletionSource(std::nullptr_t) {}

    platform::Task<T> Task() const { return platform::Task<T>(_owner->core); }
    bool IsCompleted() const { return _owner->core->Status() != TaskStatus::Pending; }

    template <class... U>
    bool TrySetResult(U&&... value) const {
        if (IsCompleted()) return false;
        const auto owner = _owner;
        if constexpr (!std::is_void_v<T>) owner->core->SetValue(T(std::forward<U>(value)...));
        owner->core->Finish(TaskStatus::Succeeded).resume();
        return true;
    }
    bool TrySetException(std::exception_ptr error) const {
        if (IsCompleted()) return false;
        const auto owner = _owner;
        owner->core->SetError(std::move(error));
        owner->core->Finish(TaskStatus::Faulted).resume();
        return true;
    }
    bool TrySetCanceled() const {
        const auto owner = _owner;
        return owner->core->TryCancel();
    }

    explicit operator bool() const { return _owner != nullptr; }
    bool operator==(const CompletionSource&) const = default;

private:
    std::shared_ptr<Owner> _owner;
};

}  // namespace platform
