#pragma once

#include <any>
#include <coroutine>
#include <functional>
#include <memory>
#include <type_traits>

#include "framework/core/TaskManager.h"
#include "platform/task/Task.h"

namespace game {

enum class EnumeratorType { None, End, AddEndAction, BusyCritical, WaitCritical, AutoRoutine };

// A routine: it runs to its next co_yield with each step, usually once a frame, until it ends. It is for long
// work that is to be spread over frames. Copies are the same routine. What it yields tells how to go on:
//
//   EnhancedEnumerator Build(int count) {
//       for (int i = 0; i < count; ++i) {
//           MakeOne(i);
//           co_yield BusyCriticalEnumerator();   // go on at once while the frame has time for it
//       }
//       co_yield EndEnumerator{count};           // the result
//   }
class EnhancedEnumerator {
public:
    struct promise_type;
    static constexpr float DEBUG_BUSY_LOOP_TIMEOUT = 10;  // seconds
    static constexpr int TASK_WAIT_TIMEOUT = 10;          // milliseconds

    EnhancedEnumerator(std::nullptr_t = nullptr) {}
    // Whatever can be made into a routine is accepted as one.
    template <class T>
    requires requires(const T& source) { source.GetEnumerator(); }
    EnhancedEnumerator(const T& source) : EnhancedEnumerator(source.GetEnumerator()) {}

    explicit operator bool() const { return _state != nullptr; }
    bool operator==(const EnhancedEnumerator&) const = default;

    // The result once there is one, else what it yielded last, or what the routine inside it did.
    const std::any& Current() const;
    // The default value when it is of another type.
    template <class T>
    T Current() const {
        const auto* value = std::any_cast<T>(&Current());
        return value ? *value : T();
    }
    bool IsCompleted() const;  // also for none
    bool IsActive() const;
    void SetActive(bool active);  // an inactive one stands still

    // Runs after the end, however it comes: completed, stopped, failed or forgotten.
    void AddEndAction(std::function<void()> action);

    bool Advance();  // false when it has ended
    void End();
    void End(std::any endCurrent);

    // Runs it to its end at once. In development builds one that hangs throws after a while.
    const std::any& BusyLoop();
    template <class T>
    T BusyLoop() {
        BusyLoop();
        return Current<T>();
    }
    // Throws when the result is of another type.
    template <class T>
    T BusyLoopStruct() {
        const auto* value = std::any_cast<T>(&BusyLoop());
        if (!value) throw InvalidCastException("The routine ended with another type");
        return *value;
    }

private:
    explicit EnhancedEnumerator(promise_type& state);
    std::shared_ptr<promise_type> _state;
};

// What a routine can yield; anything else, and none, lets a frame pass. A Task<> is waited for.
struct EndEnumerator {
    std::any Current;
};
struct AddEndActionEnumerator {
    std::function<void()> Action;
};
struct BusyCriticalEnumerator {};
struct WaitCriticalEnumerator {  // as above, and gives the job a moment
    TaskManager::Job Task;
};
struct AutoRoutineEnumerator {  // runs another one to its end first; its result can be read from it
    EnhancedEnumerator Routine;
};
// Also as a result: stops the sequence or loop that the routine is a part of, with a result for it.
struct Break {
    std::any Result;
};
bool GetBreak(const std::any& value, std::any& result);  // leaves the result alone when it is none

// A routine's state lies in its frame.
struct EnhancedEnumerator::promise_type {
    ~promise_type();
    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

    EnhancedEnumerator get_return_object() { return EnhancedEnumerator(*this); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    std::suspend_always yield_value(std::any value) {
        current = std::move(value);
        return {};
    }
    void return_void() const {}
    void unhandled_exception() { error = std::current_exception(); }

    bool Advance();
    bool AdvanceToYield();
    bool Resume();
    bool Consume(const std::any& value);  // true when it was meant for this class alone
    void End();

    std::any current;
    std::any result;
    std::exception_ptr error;
    std::vector<std::function<void()>> endActions;
    EnhancedEnumerator autoRoutine;
    TaskManager::Job task;
    EnumeratorType type = EnumeratorType::None;
    bool hasResult = false;
    bool isActive = true;
    bool isCompleted = false;
    bool isInStep = false;
};

// Ends with the result as soon as the function is true; looks already in its first step.
EnhancedEnumerator Wait(std::function<bool()> func, std::any result = {});
EnhancedEnumerator AsEnhanced(TaskManager::Job job);  // ends with the job
// Ends with its value; a failure is the routine's.
template <class T>
EnhancedEnumerator AsEnhanced(Task<T> task) {
    while (!task.IsCompleted()) co_yield {};
    if constexpr (std::is_void_v<T>) {
        task.GetResult();
    } else {
        co_yield EndEnumerator{task.GetResult()};
    }
}

}  // namespace game
