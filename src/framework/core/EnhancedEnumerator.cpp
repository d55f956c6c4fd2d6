#include "framework/core/EnhancedEnumerator.h"

#include <thread>

#include "framework/core/DebugLog.h"
#include "framework/core/RoutineManager.h"
#include "platform/log/Log.h"
#include "platform/task/FramePool.h"

namespace game {

namespace {

const std::any s_nothing;

EnumeratorType TypeOfYield(const std::any& value) {
    const auto& type = value.type();
    if (type == typeid(void)) return EnumeratorType::None;
    if (type == typeid(BusyCriticalEnumerator)) return EnumeratorType::BusyCritical;
    if (type == typeid(AutoRoutineEnumerator)) return EnumeratorType::AutoRoutine;
    if (type == typeid(EndEnumerator)) return EnumeratorType::End;
    if (type == typeid(AddEndActionEnumerator)) return EnumeratorType::AddEndAction;
    if (type == typeid(WaitCriticalEnumerator)) return EnumeratorType::WaitCritical;
    return EnumeratorType::None;
}

}  // namespace

bool GetBreak(const std::any& value, std::any& result) {
    const auto* stop = std::any_cast<Break>(&value);
    if (!stop) return false;
    result = std::any(stop->Result);  // the value may lie in the result
    return true;
}

EnhancedEnumerator::EnhancedEnumerator(promise_type& state)
    : _state(&state, [](promise_type* ended) {
          try {
              ended->End();
          } catch (...) {
              Log::Exception(std::current_exception());
          }
          std::coroutine_handle<promise_type>::from_promise(*ended).destroy();
      }) {}

const std::any& EnhancedEnumerator::Current() const {
    if (!_state) return s_nothing;
    if (_state->hasResult) return _state->result;
    return _state->autoRoutine ? _state->autoRoutine.Current() : _state->current;
}
bool EnhancedEnumerator::IsCompleted() const { return !_state || _state->isCompleted; }
bool EnhancedEnumerator::IsActive() const { return _state && _state->isActive; }
void EnhancedEnumerator::SetActive(bool active) {
    if (_state) _state->isActive = active;
}
void EnhancedEnumerator::AddEndAction(std::function<void()> action) {
    if (_state && action) _state->endActions.push_back(std::move(action));
}

bool EnhancedEnumerator::Advance() {
    const auto running = _state;  // its own step may let go of it
    return running && running->Advance();
}
void EnhancedEnumerator::End() {
    if (const auto ending = _state) ending->End();
}
void EnhancedEnumerator::End(std::any endCurrent) {
    if (!_state) return;
    End();
    _state->result = std::move(endCurrent);
    _state->hasResult = true;
}

const std::any& EnhancedEnumerator::BusyLoop() {
    const double start = Time::SinceStart();
    while (Advance()) {
        if (Debug::isDebugBuild && Time::SinceStart() - start > DEBUG_BUSY_LOOP_TIMEOUT) {
            throw InvalidOperationException("Busy loop to hang detected.");
        }
    }
    return Current();
}

EnhancedEnumerator::promise_type::~promise_type() = default;
void* EnhancedEnumerator::promise_type::operator new(size_t size) { return FramePool::Allocate(size); }
void EnhancedEnumerator::promise_type::operator delete(void* memory, size_t size) {
    FramePool::Free(memory, size);
}

bool EnhancedEnumerator::promise_type::Advance() {
    if (autoRoutine) {
        if (autoRoutine.Advance()) return true;
        autoRoutine = nullptr;
    }
    while (AdvanceToYield()) {
        if (type != EnumeratorType::BusyCritical && type != EnumeratorType::WaitCritical) return true;
        const auto manager = RoutineManager::GetInstance();
        if (!manager || manager->CheckCriticalLimit()) return true;
        if (type == EnumeratorType::BusyCritical) continue;
        if (const auto waited = std::exchange(task, nullptr)) {
            waited->WaitForCompletion(TASK_WAIT_TIMEOUT);
        } else {
            std::this_thread::yield();
        }
    }
    return false;
}

bool EnhancedEnumerator::promise_type::AdvanceToYield() {
    do {
        type = EnumeratorType::None;
        if (isCompleted) return false;
        if (!isActive) return true;
        if (!Resume()) break;
        if (!Consume(current)) return true;
    } while (isActive);
    End();
    return false;
}

bool EnhancedEnumerator::promise_type::Resume() {
    if (isInStep) throw InvalidOperationException("A routine can't advance itself");
    const auto routine = std::coroutine_handle<promise_type>::from_promise(*this);
    if (routine.done()) return false;
    isInStep = true;
    routine.resume();
    isInStep = false;
    if (error) std::rethrow_exception(std::exchange(error, nullptr));
    return !routine.done();
}

bool EnhancedEnumerator::promise_type::Consume(const std::any& value) {
    type = TypeOfYield(value);
    switch (type) {
        case EnumeratorType::End: {
            const auto& end = std::any_cast<const EndEnumerator&>(value).Current;
            if (TypeOfYield(end) != EnumeratorType::None) return Consume(end);
            result = end;
            hasResult = true;
            return end.type() != typeid(Break);  // is shown once, to whom it may concern
        }
        case EnumeratorType::AddEndAction: {
            const auto& action = std::any_cast<const AddEndActionEnumerator&>(value).Action;
            if (action) endActions.push_back(action);
            return true;
        }
        case EnumeratorType::AutoRoutine:
            autoRoutine = std::any_cast<const AutoRoutineEnumerator&>(value).Routine;
            if (autoRoutine.Advance()) return false;
            autoRoutine = nullptr;
            return true;
        case EnumeratorType::WaitCritical:
            task = std::any_cast<const WaitCriticalEnumerator&>(value).Task;
            return false;
        default:
            return false;
    }
}

void EnhancedEnumerator::promise_type::End() {
    if (auto inner = std::exchange(autoRoutine, nullptr)) inner.End();
    isActive = false;
    isCompleted = true;
    while (!endActions.empty()) {  // after a failure the next call runs the rest
        const auto action = std::move(endActions.front());
        endActions.erase(endActions.begin());
        action();
    }
}

EnhancedEnumerator Wait(std::function<bool()> func, std::any result) {
    while (func && !func()) co_yield {};
    co_yield EndEnumerator{result};
}

EnhancedEnumerator AsEnhanced(TaskManager::Job job) {
    if (!job) return nullptr;
    return Wait([job] { return job->IsCompleted(); }, job);
}

}  // namespace game
