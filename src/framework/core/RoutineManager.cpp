/*
 * Drives routines frame by frame. StartCO puts a routine on a host object, reused if possible, and
 * returns a handle; StartBG queues it for the manager's next update, without either. Both lead to
 * Execute, which alternates a guarded step with a wait for the next frame, then runs the
 * completion callback as a second routine in the same way and gives the host back. The update also
 * sets the time that critical work may use in the frame, which CheckCriticalLimit then measures.
 */
#include "framework/core/RoutineManager.h"

#include "framework/core/TimeEx.h"
#include "platform/task/Waits.h"

namespace game {

// The component that a routine runs on. It goes back to the manager when the routine has ended.
class ExecuteBehaviour final : public Component {
public:
    // Host and handle point at each other until ClearRoutine cuts both ways.
    std::shared_ptr<ExecuteRoutine> SetupRoutine() {
        _executeRoutine = std::make_shared<ExecuteRoutine>();
        _executeRoutine->_host = this;
        return _executeRoutine;
    }
    // The starter may keep its handle for long. Without the cut, that handle would still reach the
    // host after another routine has moved in, and DestroyObject would end the wrong one.
    void ClearRoutine() {
        if (const auto routine = std::exchange(_executeRoutine, nullptr)) routine->_host = nullptr;
    }

protected:
    void OnDestroyed() override {
        // Must come before ClearRoutine, which drops the host's reference to the handle.
        if (const auto routine = _executeRoutine) routine->NotifyDestroy();
        ClearRoutine();
    }

private:
    std::shared_ptr<ExecuteRoutine> _executeRoutine;
};

namespace {

// KeepOnSceneLoad with DestructionCompleteCallback is 1 | 4 = 5; 5 & 4 is set, 5 & 2 is 0.
bool HasRoutineFlag(const RoutineParam& param, RoutineFlag flag) {
    return (static_cast<int>(param.RoutineFlag) & static_cast<int>(flag)) != 0;
}

// One step of a routine, or of its completion, with all that can keep it from going on.
bool GuardedAdvance(EnhancedEnumerator& routine, const RoutineParam& param, const ExecuteRoutine* handle,
                    RoutineFlag unlessDestroyed) {
    // A background routine has no handle, so destruction doesn't hold it back; with a handle that
    // was notified, the matching flag decides.
    const auto isAllowed = [&](RoutineFlag flag) {
        return !handle || !handle->IsDestroy() || HasRoutineFlag(param, flag);
    };
    if (!isAllowed(unlessDestroyed)) return false;
    // Asked before each step, so a cancellation takes effect between steps and doesn't interrupt
    // one that is running.
    if (param.CancellationToken.IsCancellationRequested()) {
        routine.End();
        return false;
    }
    try {
        return routine.Advance();
    } catch (...) {
        const auto error = std::current_exception();
        routine.End();
        if (param.ExceptionCallback && isAllowed(RoutineFlag::DestructionExceptionCallback)) {
            param.ExceptionCallback(error);
        } else {
            RoutineManager::ExceptionDelegate().Raise(error);
        }
        // Looks like an ordinary end to Execute, which is why the completion callback still
        // follows a failure.
        return false;
    }
}

// Until the next frame, after the components' updates, and for as long as a yielded task takes. False when
// the host is gone by then.
Task<bool> NextStep(Ptr<Component> host, std::any yielded) {
    // Null when something other than a task was yielded; the wait is then for the frame alone.
    const auto* task = std::any_cast<Task<>>(&yielded);
    const auto frame = Time::FrameCount();
    // The frame number is compared because the first UpdateEnd may still belong to the frame of
    // the last step: after a step in frame 10, the next one comes in frame 11 at the earliest.
    do {
        co_await wait::Yield(LoopTiming::UpdateEnd);
    } while (host && (Time::FrameCount() == frame || (task && !task->IsCompleted())));
    co_return static_cast<bool>(host);
}

}  // namespace

DelayResult DelayCBResult(std::function<std::any()> completeCB) {
    DelayResult later;
    // The function is called for each question about completion and once more for the result, so
    // it must bear repeated calls and keep giving its value.
    later._state->isComplete = [completeCB] { return completeCB().has_value(); };
    later._state->getResult = completeCB;
    return later;
}
DelayResult DelayCBResultBool(std::function<bool()> completeCB) {
    DelayResult later;
    // Here the function alone decides completion; the result stays empty unless SetComplete stores
    // one.
    later._state->isComplete = std::move(completeCB);
    return later;
}

std::string ExecuteRoutine::Name() const { return _host ? _host->Name() : std::string(); }
void ExecuteRoutine::NotifyDestroy() {
    _isDestroy = true;
    _enumerator.End();
}
void ExecuteRoutine::DestroyObject() {
    if (_host) Destroy(_host->GetSceneObject());
}

ExceptionDelegateType& RoutineManager::ExceptionDelegate() {
    static ExceptionDelegateType delegate;
    // Subscribed once, on the first call of this function, so the handler is in place before
    // others can reach the delegate. It reports by leaving a failed task unawaited.
    [[maybe_unused]] static const auto reporting =
        delegate.Subscribe([](std::exception_ptr error) { Task<>::FromException(error).Forget(); });
    return delegate;
}

std::shared_ptr<ExecuteRoutine> RoutineManager::StartCO(RoutineParam param) {
    const auto host = Cast<ExecuteBehaviour>(GetHost(param));
    auto handle = host->SetupRoutine();
    Execute(host, std::move(param), handle).Forget();
    return handle;
}

void RoutineManager::StartBG(RoutineParam param) { _routineParams.push_back(std::move(param)); }

Task<> RoutineManager::Execute(Ptr<Component> host, RoutineParam param,
                               std::shared_ptr<ExecuteRoutine> handle) {
    auto routine = param.Routine;
    if (handle) handle->_enumerator = routine;
    while (routine && GuardedAdvance(routine, param, handle.get(), RoutineFlag::DestructionRoutine)) {
        // With the host gone there is nothing left to run on or to give back, so the completion is
        // skipped too.
        if (!co_await NextStep(host, routine.Current())) {
            routine.End();
            co_return;
        }
    }
    // The handle lets go of the routine here, while the local copy still provides the outcome for
    // the callback.
    if (handle) handle->_enumerator = nullptr;

    const bool isLost =
        handle && handle->IsDestroy() && !HasRoutineFlag(param, RoutineFlag::DestructionCompleteCallback);
    if (auto callback = std::exchange(param.CompleteCallback, nullptr);
        callback && !isLost && !param.CancellationToken.IsCancellationRequested()) {
        // Wrapped as a routine, so that a callback answering with a DelayResult can take several
        // frames, under the same guards for cancellation and failure.
        auto completion = Function(
            [callback = std::move(callback), result = routine.Current()] { return callback(result); });
        while (GuardedAdvance(completion, param, handle.get(), RoutineFlag::DestructionCompleteCallback)) {
            if (!co_await NextStep(host, completion.Current())) co_return;
        }
    }
    if (handle) ReturnHost(*handle);
}

// An idle host or a new one, below the manager or below an object that ends with the scene.
Ptr<Component> RoutineManager::GetHost(const RoutineParam& param) {
    const bool isKept = HasRoutineFlag(param, RoutineFlag::KeepOnSceneLoad);
    // The root is made again when the last one ended with its scene.
    if (!isKept && !_routinesRoot) _routinesRoot = SceneObject::Create("Routines");
    const auto parent = isKept ? GetSceneObject() : _routinesRoot;
    const std::string name = param.Name.empty() ? "Routine" : param.Name;
    while (!_hostCache.empty()) {
        const auto host = std::move(_hostCache.back());
        _hostCache.pop_back();
        // A host may have been destroyed while idle.
        if (!host) continue;
        const auto object = host->GetSceneObject();
        object->SetName(name);
        object->SetParent(parent);
        object->SetActive(true);
        return host;
    }
    return SceneObject::Create(name, parent)->AddComponent<ExecuteBehaviour>();
}

void RoutineManager::ReturnHost(ExecuteRoutine& handle) {
    const auto host = Cast<ExecuteBehaviour>(handle._host);
    if (!host) return;
    const auto object = host->GetSceneObject();
    const auto manager = GetInstance(false);
    // With the default size of 100, a host is kept while fewer than 100 are idle; a size of 0
    // keeps none.
    const bool hasRoom = manager && (manager->_executeRoutineCacheSize < 0 ||
                                     std::ssize(manager->_hostCache) < manager->_executeRoutineCacheSize);
    if (handle.IsDestroy() || !hasRoom) return platform::Destroy(object);
    host->ClearRoutine();
    object->SetName("[Empty]");
    object->SetActive(false);
    // Below the manager, an idle host outlives the scene root it may have come from.
    object->SetParent(manager->GetSceneObject());
    manager->_hostCache.push_back(host);
}

bool RoutineManager::DestroyRoot() {
    if (!_routinesRoot) return false;
    // The member is emptied first, so the next routine gets a new root and not the one being
    // destroyed.
    platform::Destroy(std::exchange(_routinesRoot, nullptr));
    return true;
}

void RoutineManager::OnUpdate() {
    // While inactive, queued routines stay in the queue and the critical limit isn't renewed.
    if (!_active) return;
    // A frame that came late leaves no time for more.
    const int rate = Time::TargetFrameRate() < 1 ? 60 : Time::TargetFrameRate();
    const float frameTime = 1.0f / static_cast<float>(rate);
    // Allows 1 ms of tolerance: at 60 frames a second a frame of 17 ms still counts as on time,
    // one of 20 ms doesn't.
    const bool hasTime = _criticalRate > 0 && frameTime - TimeEx::ClampUnscaledDeltaSystemTime() >= -0.001f;
    // At 60 frames a second and a rate of 0.5, 16.67 ms gives 8.33, cut to 8, plus 1 makes 9 ms.
    // The added 1 keeps a small share from becoming 0, which means none left.
    _criticalLimit =
        std::chrono::milliseconds(hasTime ? static_cast<int>(frameTime * 1000 * _criticalRate) + 1 : 0);
    // The clock starts with the first check in the frame, not with the frame itself.
    _criticalStartTime = std::nullopt;

    // What these start in turn begins in the next frame.
    for (auto& param : std::exchange(_routineParams, {})) Execute(this, std::move(param), nullptr).Forget();
}

bool RoutineManager::CheckCriticalLimit() {
    using Clock = std::chrono::steady_clock;
    if (_criticalLimit.count() < 1) return true;
    if (!_criticalStartTime) {
        _criticalStartTime = Clock::now();
        // The first check of a frame that has a share passes, so critical work gets at least one
        // turn.
        return false;
    }
    const auto passed =
        std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - *_criticalStartTime);
    if (passed <= _criticalLimit) return false;
    // Makes further checks in this frame answer true without reading the clock.
    _criticalLimit = {};
    return true;
}

std::shared_ptr<ExecuteRoutine> AsStart(RoutineParam param) {
    const auto manager = RoutineManager::GetInstance();
    // Without a manager the routine isn't started, but the caller still gets a handle it can ask;
    // its IsValid is false.
    return manager ? manager->StartCO(std::move(param)) : std::make_shared<ExecuteRoutine>();
}
void AsStartBG(RoutineParam param) {
    if (const auto manager = RoutineManager::GetInstance()) manager->StartBG(std::move(param));
}

}  // namespace game
