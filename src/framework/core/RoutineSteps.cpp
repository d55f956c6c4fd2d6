/*
 * Builds waits, branches, loops, error handling and grouped steps as coroutines that are driven
 * one Advance at a time. A routine either yields another one in an AutoRoutineEnumerator and reads
 * its Current() once resumed, or steps it through AdvancePart and passes its yields on. Results
 * leave through a final EndEnumerator. Completion callbacks go through RoutineManager::Function,
 * which also waits for a DelayResult. Serializer and Parallelizer collect steps in a shared state
 * that their Run works off.
 */
#include "framework/core/RoutineManager.h"
#include "framework/core/TimeEx.h"

namespace game {

namespace {

enum class PartProgress { Yielded, Ended, Broken };

// A step of a part of a sequence. At its end, and at a Break, the result is the part's.
PartProgress AdvancePart(EnhancedEnumerator& part, std::any& result) {
    const bool isRunning = part.Advance();
    // Break is tested first, because a routine that yields one may still have code left and would
    // otherwise count as merely waiting.
    if (GetBreak(part.Current(), result)) return PartProgress::Broken;
    if (isRunning) return PartProgress::Yielded;
    result = part.Current();
    return PartProgress::Ended;
}

// What a function gave: a routine in whatever form, a value, or nothing.
std::any Unwrapped(const std::any& answer) {
    EnhancedEnumerator routine;
    if (const auto* plain = std::any_cast<EnhancedEnumerator>(&answer)) {
        routine = *plain;
    } else if (const auto* nested = std::any_cast<AutoRoutineEnumerator>(&answer)) {
        routine = nested->Routine;
    } else if (const auto* sequence = std::any_cast<Serializer>(&answer)) {
        routine = *sequence;
    } else if (const auto* group = std::any_cast<Parallelizer>(&answer)) {
        routine = *group;
    } else {
        return answer;
    }
    return routine ? std::any(routine) : std::any();
}

EnhancedEnumerator Completed(EnhancedEnumerator routine, CompleteCallback callback) {
    co_yield AutoRoutineEnumerator{routine};
    // By now the driver has run the routine to its end, so Current() is its result. The lambda's
    // references stay valid because the parameters live in this coroutine's frame.
    const auto outcome = RoutineManager::Function([&] { return callback(routine.Current()); });
    co_yield AutoRoutineEnumerator{outcome};
    co_yield EndEnumerator{outcome.Current()};
}
EnhancedEnumerator WithCallback(EnhancedEnumerator routine, CompleteCallback callback) {
    return callback ? Completed(std::move(routine), std::move(callback)) : routine;
}

EnhancedEnumerator RunAnswer(RoutineFunction function) {
    const auto answer = RoutineManager::Function([&] { return Unwrapped(function()); });
    co_yield AutoRoutineEnumerator{answer};
    // Unwrapped is needed a second time: a DelayResult passes the first call unchanged, and only
    // its finished result may turn out to be a routine.
    const auto result = Unwrapped(answer.Current());
    const auto* routine = std::any_cast<EnhancedEnumerator>(&result);
    if (routine) co_yield AutoRoutineEnumerator{*routine};
    co_yield EndEnumerator{routine ? routine->Current() : result};
}

EnhancedEnumerator RunIf(RoutineFunction condition, EnhancedEnumerator thenRoutine,
                         EnhancedEnumerator elseRoutine,
                         std::function<std::any(bool, const std::any&)> callback) {
    const auto test = RoutineManager::Function(std::move(condition));
    co_yield AutoRoutineEnumerator{test};
    // The pointer reaches into the value held by test, which isn't advanced again before the
    // callback has read it. The type must be exactly bool: an int of 1 gives null here and throws.
    const auto* isTrue = std::any_cast<bool>(&test.Current());
    if (!isTrue) throw InvalidCastException("The condition of a routine gave no truth value");
    const auto chosen = *isTrue ? thenRoutine : elseRoutine;
    co_yield AutoRoutineEnumerator{chosen};
    const auto outcome = RoutineManager::Function([&] { return callback(*isTrue, chosen.Current()); });
    co_yield AutoRoutineEnumerator{outcome};
    co_yield EndEnumerator{outcome.Current()};
}

// The condition also supplies the body: it is asked anew each round, and a routine it gives is run
// before the next. Only an answer without a value, or a Break, ends the loop, so a plain false
// goes on just as true does. The result is that of the last body, or the Break's.
EnhancedEnumerator RunWhile(RoutineFunction condition, bool critical) {
    std::any result;
    while (true) {
        bool hasYielded = false;
        std::any next;
        PartProgress progress;
        auto part = RoutineManager::Function([&] { return Unwrapped(condition()); });
        while ((progress = AdvancePart(part, next)) == PartProgress::Yielded) {
            hasYielded = true;
            co_yield part.Current();
        }
        if (progress == PartProgress::Broken) result = next;
        next = Unwrapped(next);
        if (progress == PartProgress::Broken || !next.has_value()) break;

        if (const auto* routine = std::any_cast<EnhancedEnumerator>(&next)) {
            part = *routine;
            while ((progress = AdvancePart(part, result)) == PartProgress::Yielded) {
                hasYielded = true;
                co_yield part.Current();
            }
            if (progress == PartProgress::Broken) break;
        }
        // A round without a yield would repeat at once, endlessly if the condition keeps giving
        // values, so one yield is added. A critical loop goes without it and has to end by itself.
        if (!hasYielded && !critical) co_yield {};
    }
    co_yield EndEnumerator{result};
}

EnhancedEnumerator RunCatch(
    EnhancedEnumerator routine,
    std::function<std::any(const std::exception_ptr&, const std::any&)> catchCallback) {
    std::exception_ptr error;
    while (true) {
        // The error is only stored here, because C++ allows no co_yield inside a handler; the
        // callback's answer is awaited further down.
        try {
            if (!routine.Advance()) break;
        } catch (...) {
            error = std::current_exception();
        }
        if (error) break;
        co_yield routine.Current();
    }
    routine.End();
    const auto outcome = RoutineManager::Function(
        [&] { return error ? catchCallback(error, routine.Current()) : routine.Current(); });
    co_yield AutoRoutineEnumerator{outcome};
    co_yield EndEnumerator{outcome.Current()};
}

EnhancedEnumerator RunSemaphore(std::optional<Semaphore> semaphore, int size) {
    // A shared pointer can be copied into the std::any result, and the entry lives as long as
    // someone holds it. Without a semaphore it is handed out at once, as constructed.
    const auto entry = std::make_shared<Semaphore::AutoEntry>();
    while (semaphore && !semaphore->GetSemaphoreAutoEntry(*entry, size)) co_yield {};
    co_yield EndEnumerator{entry};
}

// Without a function the time is looked at before it goes on, so the wait is a frame longer.
EnhancedEnumerator RunSeconds(float seconds, RoutineManager::StepFunction func, float (*delta)()) {
    if (func && func(0) == false) co_return;
    co_yield {};
    // With a step function the loop ends only from inside. For 1 second in frames of 0.5, func
    // gets 0, 0.5 and 1 over two yields; without it there are three yields. An answer of false
    // ends the wait without the call of func(1).
    for (float passed = 0; func || passed < seconds;) {
        passed += delta();
        if (func && passed >= seconds) {
            func(1);
            co_return;
        }
        if (func && func(passed / seconds) == false) co_return;
        co_yield {};
    }
}

}  // namespace

EnhancedEnumerator RoutineManager::Function(RoutineFunction function) {
    auto answer = function();
    if (const auto* later = std::any_cast<DelayResult>(&answer)) {
        while (!later->Complete()) co_yield {};
        co_yield EndEnumerator{later->Result()};
    } else {
        co_yield EndEnumerator{answer};
    }
}

EnhancedEnumerator RoutineManager::Routine(RoutineFunction routineFunction,
                                           CompleteCallback completeCallback) {
    return WithCallback(routineFunction ? RunAnswer(std::move(routineFunction)) : Return(),
                        std::move(completeCallback));
}

EnhancedEnumerator RoutineManager::If(RoutineFunction condition, EnhancedEnumerator thenRoutine,
                                      EnhancedEnumerator elseRoutine,
                                      std::function<std::any(bool, const std::any&)> completeCallback) {
    if (!completeCallback) completeCallback = [](bool, const std::any& result) { return result; };
    return RunIf(std::move(condition), std::move(thenRoutine), std::move(elseRoutine),
                 std::move(completeCallback));
}

EnhancedEnumerator RoutineManager::While(RoutineFunction condition, CompleteCallback completeCallback,
                                         bool critical) {
    return WithCallback(RunWhile(std::move(condition), critical), std::move(completeCallback));
}

EnhancedEnumerator RoutineManager::Enumerator(std::vector<std::any> items, CompleteCallback continueCallback,
                                              CompleteCallback completeCallback) {
    return While(
        [items = std::move(items), continueCallback, next = size_t{0}]() mutable -> std::any {
            // An empty answer ends While. Each item is wrapped in a Routine, so an item without a
            // value doesn't cut the list short, and continueCallback gets the result of an item
            // that is itself a routine.
            if (next == items.size()) return {};
            return Routine([item = items[next++]] { return item; }, continueCallback);
        },
        std::move(completeCallback), true);
}

EnhancedEnumerator RoutineManager::For(int start, int end, int step,
                                       std::function<std::any(int&)> routineFunction,
                                       CompleteCallback completeCallback) {
    return While(
        [=, counter = start, isFirst = true]() mutable -> std::any {
            // Later rounds add step to whatever the body left in counter, which it gets by
            // reference.
            if (!std::exchange(isFirst, false)) counter += step;
            // The end is included: 0 to 10 by 4 gives 0, 4 and 8, and 3 to 0 by -1 gives 3, 2, 1
            // and 0. A step of 0 is tested like a descending one.
            if (step < 1 ? counter < end : counter > end) return {};
            auto routine = Unwrapped(routineFunction(counter));
            // NOP() stands in for an empty answer, which would end While.
            return routine.has_value() ? routine : NOP();
        },
        std::move(completeCallback), true);
}

EnhancedEnumerator RoutineManager::Catch(
    EnhancedEnumerator routine,
    std::function<std::any(const std::exception_ptr&, const std::any&)> catchCallback,
    CompleteCallback completeCallback) {
    if (!catchCallback) catchCallback = [](const auto&, const std::any& result) { return result; };
    return WithCallback(RunCatch(std::move(routine), std::move(catchCallback)), std::move(completeCallback));
}

EnhancedEnumerator RoutineManager::Semaphore(std::optional<game::Semaphore> semaphore,
                                             CompleteCallback completeCallback, int size) {
    return WithCallback(RunSemaphore(std::move(semaphore), size), std::move(completeCallback));
}

EnhancedEnumerator RoutineManager::WaitForSeconds(float seconds, StepFunction func) {
    return RunSeconds(seconds, std::move(func), &TimeEx::ClampUnscaledDeltaTime);
}
EnhancedEnumerator RoutineManager::ScaledWaitForSeconds(float seconds, StepFunction func) {
    return RunSeconds(seconds, std::move(func), &Time::Delta);
}

// For 4 frames func gets 0, 0.25, 0.5 and 0.75, each before its yield, and 1 after the last. A
// count of 0 goes straight to func(1), without a yield or a division.
EnhancedEnumerator RoutineManager::WaitForFrames(int frame, StepFunction func) {
    for (int i = 0; i < frame; ++i) {
        if (func && func(static_cast<float>(i) / static_cast<float>(frame)) == false) co_return;
        co_yield {};
    }
    if (func) func(1);
}

EnhancedEnumerator RoutineManager::WaitCriticalTask(TaskManager::Job job) {
    while (job && !job->IsCompleted()) co_yield WaitCriticalEnumerator{job};
}

Serializer& Serializer::Add(EnhancedEnumerator routine, CompleteCallback completeCallback) {
    _state->queue.push_back({std::move(routine), std::move(completeCallback)});
    return *this;
}
Serializer& Serializer::Add(RoutineFunction function) {
    return Add(nullptr, [function = std::move(function)](const std::any&) { return function(); });
}

// The state is held by value, so the queue outlives the Serializer. Each step leaves the queue
// before it runs, and steps added meanwhile run too. A Break skips the step's callback and leaves
// the remaining steps in the queue.
EnhancedEnumerator Serializer::Run(std::shared_ptr<State> state) {
    auto& result = state->lastResult;
    auto progress = PartProgress::Ended;
    result.reset();
    while (progress != PartProgress::Broken && !state->queue.empty()) {
        const auto step = std::move(state->queue.front());
        state->queue.pop_front();
        // Without a routine the callback gets the last outcome.
        auto part = step.routine ? step.routine : RoutineManager::Return(result);
        while ((progress = AdvancePart(part, result)) == PartProgress::Yielded) co_yield part.Current();
        if (progress == PartProgress::Broken || !step.completeCallback) continue;
        // The callback gets a copy, because result is overwritten while its answer is awaited.
        part = RoutineManager::Function([&, outcome = result] { return step.completeCallback(outcome); });
        while ((progress = AdvancePart(part, result)) == PartProgress::Yielded)
            co_yield result = part.Current();
    }
    co_yield EndEnumerator{result};
}

Parallelizer::Parallelizer(RoutineFunction completeCallback, bool fastMode, bool critical)
    : _state(std::make_shared<State>(State{{}, std::move(completeCallback), fastMode, critical})) {}

Parallelizer& Parallelizer::Add(EnhancedEnumerator routine, CompleteCallback completeCallback) {
    _state->steps.push_back({std::move(routine), std::move(completeCallback)});
    return *this;
}
Parallelizer& Parallelizer::Add(RoutineFunction function) {
    return Add(nullptr, [function = std::move(function)](const std::any&) { return function(); });
}

// Each round advances every routine once, then asks the callbacks of those that have ended. The
// answers of these callbacks are dropped; a result of the group comes from completeCallback alone.
EnhancedEnumerator Parallelizer::Run(std::shared_ptr<State> state) {
    auto& steps = state->steps;
    std::deque<Step> ended;
    while (!steps.empty() || !ended.empty()) {
        bool hasYielded = false;
        for (size_t i = 0; i < steps.size();) {
            // The handle is copied and steps are reached by index, since Add may grow the
            // container while this coroutine is suspended.
            auto routine = steps[i].routine;
            if (!routine.Advance()) {
                ended.push_back(std::move(steps[i]));
                // The next step moves to index i, so i isn't raised: when B of A, B, C ends at 1,
                // C is looked at next, also at 1.
                steps.erase(steps.begin() + static_cast<std::ptrdiff_t>(i));
                continue;
            }
            ++i;
            const auto& type = routine.Current().type();
            // In fast mode ordinary yields are held back, so three waiting routines share the one
            // yield at the end of the round instead of taking three.
            if (state->isFast && type != typeid(Break) && type != typeid(Task<>)) continue;
            hasYielded = true;
            co_yield routine.Current();
        }
        // The callbacks follow when every routine has had its turn.
        // One whose answer isn't there yet is asked anew.
        for (size_t i = 0; i < ended.size();) {
            const auto step = ended[i];
            auto answer =
                RoutineManager::Function([&] { return step.completeCallback(step.routine.Current()); });
            if (!step.completeCallback || !answer.Advance()) {
                ended.erase(ended.begin() + static_cast<std::ptrdiff_t>(i));
                continue;
            }
            ++i;
            if (state->isFast && answer.Current().type() != typeid(Break)) continue;
            hasYielded = true;
            co_yield answer.Current();
        }
        // A round that passed nothing on must still give up control, or the unfinished steps would
        // be advanced again at once.
        if (hasYielded || (steps.empty() && ended.empty())) continue;
        if (state->isCritical) {
            co_yield BusyCriticalEnumerator();
        } else {
            co_yield {};
        }
    }
    if (!state->completeCallback) co_return;
    const auto outcome = RoutineManager::Function(state->completeCallback);
    co_yield AutoRoutineEnumerator{outcome};
    co_yield EndEnumerator{outcome.Current()};
}

}  // namespace game
