#pragma once

#include <chrono>
#include <deque>
#include <string>

#include "framework/async/ExceptionHelper.h"
#include "framework/async/Semaphore.h"
#include "framework/core/EnhancedEnumerator.h"
#include "framework/core/Singleton.h"

namespace game {

// How a routine bears the loss of its host. KeepOnSceneLoad spares it the end of the scene; the others let
// the routine, its completion or its exception callback go on after NotifyDestroy.
enum class RoutineFlag {
    None = 0,
    KeepOnSceneLoad = 1,
    DestructionRoutine = 2,
    DestructionCompleteCallback = 4,
    DestructionExceptionCallback = 8,
    DestructionMask = 14,
};
constexpr RoutineFlag operator|(RoutineFlag a, RoutineFlag b) {
    return static_cast<RoutineFlag>(static_cast<int>(a) | static_cast<int>(b));
}

// An answer that comes later. Copies are the same answer.
class DelayResult {
public:
    DelayResult() : _state(std::make_shared<State>()) {}

    bool Complete() const { return _state->isComplete ? _state->isComplete() : _state->complete; }
    std::any Result() const { return _state->getResult ? _state->getResult() : _state->result; }
    void SetComplete(std::any result = {}) const {
        _state->result = std::move(result);
        _state->complete = true;
    }

private:
    friend DelayResult DelayCBResult(std::function<std::any()> completeCB);
    friend DelayResult DelayCBResultBool(std::function<bool()> completeCB);
    struct State {
        bool complete = false;
        std::any result;
        std::function<bool()> isComplete;
        std::function<std::any()> getResult;
    };
    std::shared_ptr<State> _state;
};
// What the function gives, once it gives something.
DelayResult DelayCBResult(std::function<std::any()> completeCB);
DelayResult DelayCBResultBool(std::function<bool()> completeCB);

// Called with the outcome of a routine; gives the outcome in its place, at once or as a DelayResult.
using CompleteCallback = std::function<std::any(const std::any&)>;
using RoutineFunction = std::function<std::any()>;

// Makes a callback of an action that gives nothing.
template <class F>
auto Null(F action) {
    return [action = std::move(action)](auto&&... args) -> std::any {
        action(std::forward<decltype(args)>(args)...);
        return {};
    };
}

// How a routine is started. A failure goes to the exception callback, or else to
// RoutineManager::ExceptionDelegate; the completion callback comes in both cases, but not after a
// cancellation.
struct RoutineParam {
    std::string Name;
    EnhancedEnumerator Routine;
    game::CompleteCallback CompleteCallback;
    std::function<void(const std::exception_ptr&)> ExceptionCallback;
    game::RoutineFlag RoutineFlag = game::RoutineFlag::None;
    game::CancellationToken CancellationToken;
};

class RoutineManager;

// A routine that was started, as its starter sees it.
class ExecuteRoutine {
public:
    bool IsCompleted() const { return _enumerator.IsCompleted(); }  // the callback may still run
    std::string Name() const;                                       // of the host; empty when that is gone
    bool IsValid() const { return static_cast<bool>(_host); }
    bool IsDestroy() const { return _isDestroy; }
    void NotifyDestroy();  // ends the routine as if its host were gone
    void DestroyObject();

private:
    friend class RoutineManager;
    friend class ExecuteBehaviour;
    Ptr<Component> _host;
    EnhancedEnumerator _enumerator;
    bool _isDestroy = false;
};

// Runs routines, one step a frame after the components' updates, and gives those that do critical work a
// share of the frame's time. Its static functions make routines out of others.
class RoutineManager final : public SingletonGO<RoutineManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot"); }

    // On a scene object of its own, which ends with the scene unless a flag says otherwise.
    std::shared_ptr<ExecuteRoutine> StartCO(RoutineParam param);
    void StartBG(RoutineParam param);  // on the manager, from its next update on

    bool Active() const { return _active; }
    void SetActive(bool active) { _active = active; }  // an inactive one starts nothing in the background
    int ExecuteRoutineCacheSize() const { return _executeRoutineCacheSize; }
    void SetExecuteRoutineCacheSize(int size) { _executeRoutineCacheSize = size; }  // idle hosts; below 0 all
    float CriticalRate() const { return _criticalRate; }
    void SetCriticalRate(float rate) { _criticalRate = rate; }  // of a frame's time
    bool CheckCriticalLimit();                                  // true when this frame's share is spent
    bool DestroyRoot();                                         // ends all that ends with the scene

    // Told the failures that no callback takes. From the beginning one handler is there, which reports them.
    static ExceptionDelegateType& ExceptionDelegate();

    // Conditions, loops and callbacks answer at once or with a DelayResult. An outcome that is a Break ends
    // the loop around it.
    static EnhancedEnumerator Function(RoutineFunction function);
    static EnhancedEnumerator Routine(RoutineFunction routineFunction,
                                      CompleteCallback completeCallback = nullptr);
    static EnhancedEnumerator If(RoutineFunction condition, EnhancedEnumerator thenRoutine,
                                 EnhancedEnumerator elseRoutine = nullptr,
                                 std::function<std::any(bool, const std::any&)> completeCallback = nullptr);
    // Runs what the condition gives until it gives none. A critical loop takes no frame for a turn that
    // yields nothing.
    static EnhancedEnumerator While(RoutineFunction condition, CompleteCallback completeCallback = nullptr,
                                    bool critical = false);
    // Runs each of the items, or gives it to the callback.
    static EnhancedEnumerator Enumerator(std::vector<std::any> items,
                                         CompleteCallback continueCallback = nullptr,
                                         CompleteCallback completeCallback = nullptr);
    // From start to end, both included. The function may change the counter.
    static EnhancedEnumerator For(int start, int end, int step, std::function<std::any(int&)> routineFunction,
                                  CompleteCallback completeCallback = nullptr);
    static EnhancedEnumerator For(int end, std::function<std::any(int&)> routineFunction,
                                  CompleteCallback completeCallback = nullptr) {
        return For(1, end, 1, std::move(routineFunction), std::move(completeCallback));
    }
    static EnhancedEnumerator Catch(
        EnhancedEnumerator routine,
        std::function<std::any(const std::exception_ptr&, const std::any&)> catchCallback = nullptr,
        CompleteCallback completeCallback = nullptr);
    // Ends with a std::shared_ptr<Semaphore::AutoEntry>, which gives the units back.
    static EnhancedEnumerator Semaphore(std::optional<game::Semaphore> semaphore,
                                        CompleteCallback completeCallback = nullptr, int size = 1);

    // The step function gets the progress from 0 to 1 and stops the wait with false.
    using StepFunction = std::function<std::optional<bool>(float progress)>;
    static EnhancedEnumerator WaitForSeconds(float seconds, StepFunction func = nullptr);
    static EnhancedEnumerator ScaledWaitForSeconds(float seconds, StepFunction func = nullptr);
    static EnhancedEnumerator WaitForFrames(int frame, StepFunction func = nullptr);
    static EnhancedEnumerator WaitCriticalTask(TaskManager::Job job);
    static EnhancedEnumerator NOP() { co_return; }
    static EnhancedEnumerator Return(std::any obj = {}) { co_yield EndEnumerator{obj}; }

protected:
    void OnUpdate() override;

private:
    static Task<> Execute(Ptr<Component> host, RoutineParam param, std::shared_ptr<ExecuteRoutine> handle);
    Ptr<Component> GetHost(const RoutineParam& param);
    static void ReturnHost(ExecuteRoutine& handle);

    std::deque<RoutineParam> _routineParams;
    Ptr<SceneObject> _routinesRoot;
    std::vector<Ptr<Component>> _hostCache;
    int _executeRoutineCacheSize = 100;
    bool _active = true;
    float _criticalRate = 0.3f;
    std::chrono::milliseconds _criticalLimit{0};  // none left at 0
    std::optional<std::chrono::steady_clock::time_point> _criticalStartTime;
};

std::shared_ptr<ExecuteRoutine> AsStart(RoutineParam param);
void AsStartBG(RoutineParam param);

// Steps that run one after the other; each one's callback gets the outcome of the step, or the last one.
class Serializer {
public:
    Serializer() : _state(std::make_shared<State>()) {}
    Serializer& Add(EnhancedEnumerator routine, CompleteCallback completeCallback = nullptr);
    Serializer& Add(RoutineFunction function);
    int RoutineCount() const { return static_cast<int>(_state->queue.size()); }
    const std::any& LastResult() const { return _state->lastResult; }
    EnhancedEnumerator GetEnumerator() const { return Run(_state); }  // for one run

private:
    struct Step {
        EnhancedEnumerator routine;
        CompleteCallback completeCallback;
    };
    struct State {
        std::deque<Step> queue;
        std::any lastResult;
    };
    static EnhancedEnumerator Run(std::shared_ptr<State> state);
    std::shared_ptr<State> _state;
};

// Steps that run side by side; each one's callback gets its outcome. In fast mode all of them take a step in
// each frame, otherwise one yield is one frame.
class Parallelizer {
public:
    explicit Parallelizer(RoutineFunction completeCallback = nullptr, bool fastMode = true,
                          bool critical = false);
    Parallelizer& Add(EnhancedEnumerator routine, CompleteCallback completeCallback = nullptr);
    Parallelizer& Add(RoutineFunction function);
    int RoutineCount() const { return static_cast<int>(_state->steps.size()); }
    EnhancedEnumerator GetEnumerator() const { return Run(_state); }

private:
    struct Step {
        EnhancedEnumerator routine;
        CompleteCallback completeCallback;
    };
    struct State {
        std::deque<Step> steps;
        RoutineFunction completeCallback;
        bool isFast;
        bool isCritical;
    };
    static EnhancedEnumerator Run(std::shared_ptr<State> state);
    std::shared_ptr<State> _state;
};

}  // namespace game
