/*
 * Keeps the books of one playing sequence from SetUp through Start to a single tear-down. A
 * published result first ends the start lock, is then recorded, and goes to the auto executors
 * before the subscribers and waiters. Locks are counted by owner, and those released before Start
 * are held back until then. Callbacks may end the run, so the code checks again after calling out
 * whether it is over. The tear-down gives back what the run owns and readies the context for the
 * next SetUp.
 */
#include "battle/skills/SkillContext.h"

#include <algorithm>

#include "battle/skills/HitTraceFactory.h"
#include "platform/object/AllSteps.h"

namespace game::battle {

using State = SkillBehaviorPlayerStateType;
using Result = SkillBehaviorPlayerResult;

SkillOwnerLocker::SkillOwnerLocker(Ptr<SkillContext> context, Ptr<ISkillOwner> owner, bool pendingDispose)
    : _context(std::move(context)), _owner(std::move(owner)), _allowDispose(!pendingDispose) {}
SkillOwnerLocker::~SkillOwnerLocker() = default;

const std::shared_ptr<SkillOwnerLocker>& SkillOwnerLocker::Invalid() {
    static const auto invalid = std::make_shared<SkillOwnerLocker>();
    return invalid;
}

void SkillOwnerLocker::Dispose() {
    _disposed = true;
    if (!_allowDispose) return;
    // Taking the context out first makes the release happen once: the holder and the tear-down may
    // both dispose the same locker, but the count drops by one only.
    if (const auto context = std::exchange(_context, nullptr)) context->ReleaseLock(_owner);
}

void SkillOwnerLocker::AllowDispose() {
    _allowDispose = true;
    if (_disposed) Dispose();
}

// What the behaviours of a run publish. Everybody hears one result before anybody hears the next, also of
// those that are published meanwhile; until the connection they are kept.
class SkillContext::Results {
public:
    void Publish(const Result& result) {
        _waiting.push_back(result);
        if (_isConnected) Pass();
    }
    void Connect() {
        _isConnected = true;
        Pass();
    }
    void Reset() {
        _waiting.clear();
        _isConnected = false;
    }
    AsyncSequence<Result> Read(CancellationToken token) { return _channel.Read(std::move(token)); }

private:
    void Pass() {
        // A subscriber may publish while it is being told. That inner call leaves its result in
        // the queue and returns here; the loop below reads the size anew each time and so reaches
        // it.
        if (std::exchange(_isPassing, true)) return;
        for (size_t next = 0; next < _waiting.size(); ++next) {
            const auto result = std::move(_waiting[next]);
            _channel.Write(result);
        }
        _waiting.clear();
        _isPassing = false;
    }

    Channel<Result> _channel;
    std::vector<Result> _waiting;
    bool _isConnected = false;
    bool _isPassing = false;
};

SkillContext::SkillContext(Ptr<ISkillRandomizer> randomizer, AppTask appTask)
    : _randomizer(std::move(randomizer)), _appTask(std::move(appTask)) {}
SkillContext::~SkillContext() = default;

void SkillContext::SetUp(std::string skillSequenceId, int64_t uuid, Ptr<ISkillOwner> owner,
                         const battle::SkillRangeResult& skillRangeResult,
                         battle::SkillSequenceType skillSequenceType, SkillFlag skillFlags,
                         SkillSystemLogger logger) {
    _uuid = uuid;
    _owner = std::move(owner);
    _skillSequenceId = std::move(skillSequenceId);
    _skillRangeResult = skillRangeResult;
    _skillSequenceType = skillSequenceType;
    _skillFlag = skillFlags;
    _logger = std::move(logger);
    _cancellation = CancellationTokenSource();
    _token = _appTask.LinkedToken(_cancellation);
    // Start and Publish hold a copy while they pass results on. A count of one therefore means
    // that no loop is running over the queue and it can be cleared.
    if (_results && _results.use_count() == 1) {
        _results->Reset();
    } else {
        _results = std::make_shared<Results>();  // the last run's still passes something on
    }
    _state = SkillContextStateType::Created;
    _isClosed = false;
    // Must come last: LockOwner refuses while the run counts as over, and the state Created is
    // what makes this lock pending until Start.
    _startLock = LockOwner(_owner);
}

void SkillContext::Start() {
    if (IsOver()) return;
    const auto results = _results;
    results->Connect();
    // A subscriber may have ended the run on hearing the kept results; the state must not go back
    // to Execution then.
    if (IsOver()) return;
    _state = SkillContextStateType::Execution;
    // Whoever is told that the owner is free may end the run, and with it the list.
    for (size_t i = 0; i < _pendingLockers.size(); ++i) {
        const auto locker = _pendingLockers[i];
        locker->AllowDispose();
    }
    _pendingLockers.clear();
}

SkillSystemLogger SkillContext::Logger() const {
    return _logger.GetSubScope((_owner ? _owner->DebugName() : "") + "/SkillContext(" +
                               EnumText(_skillSequenceType) + ":" + std::to_string(_uuid) + ")");
}

bool SkillContext::TryGetCancellationToken(CancellationToken& token) const {
    if (IsOver()) return false;
    token = _token;
    return true;
}

void SkillContext::ThrowIfCancellationRequested() const {
    if (!IsOver()) _token.ThrowIfCancellationRequested();
}

// ---- Locks of owners

std::shared_ptr<SkillOwnerLocker> SkillContext::LockOwner(const Ptr<ISkillOwner>& owner) {
    if (IsOver() || !owner) return SkillOwnerLocker::Invalid();
    const bool isPending = _state == SkillContextStateType::Created;
    auto locker = std::make_shared<SkillOwnerLocker>(this, owner, isPending);
    if (isPending) _pendingLockers.push_back(locker);
    _disposables.push_back(locker);
    // Two lockers of one owner make a count of 2 but only one LockOnExecuting. The count goes up
    // before that call, so a nested lock does not ask again. Normal attacks are counted but take
    // no control.
    if (FindLocked(owner).locks++ == 0 && _skillSequenceType != battle::SkillSequenceType::NormalAttack) {
        auto control = owner->LockOnExecuting({owner == _owner, _skillFlag, _skillSequenceType});
        // Looked up again, since the owner's answer may lock others and the growing list would
        // leave an earlier reference dangling.
        FindLocked(owner).control = std::move(control);
    }
    return locker;
}

SkillContext::LockedOwner& SkillContext::FindLocked(const Ptr<ISkillOwner>& owner) {
    const auto found = std::ranges::find(_lockedOwners, owner, &LockedOwner::owner);
    // An unknown owner gets an entry with a count of 0. The reference holds only until the list
    // grows or is cleared.
    return found == _lockedOwners.end() ? _lockedOwners.emplace_back(owner) : *found;
}

void SkillContext::ReleaseLock(const Ptr<ISkillOwner>& owner) {
    auto& locked = FindLocked(owner);
    // From 2 to 1 the owner stays locked. Without control, as in a normal attack, there is nothing
    // to give back and no Completed is fired.
    if (--locked.locks > 0 || !locked.control) return;
    // Emptied before Dispose, so IsOwnerLocked no longer counts this owner while it is told. A
    // null handle in the optional still counts as locked.
    const auto control = *std::exchange(locked.control, std::nullopt);
    if (control) control->Dispose();
    if (owner == _owner) FireEvent(SkillExecutionResultType::Completed);
}

bool SkillContext::IsOwnerLocked() const {
    return std::ranges::any_of(_lockedOwners, [](const auto& locked) { return locked.control.has_value(); });
}

// ---- What behaviours tell each other

void SkillContext::Publish(const Result& result) {
    if (IsOver()) return;
    if (result.PlayerState > State::Created) {
        // Before Start this lock is pending, so Dispose is only noted and Start lets it go.
        if (const auto startLock = std::exchange(_startLock, nullptr)) startLock->Dispose();
    }
    if (IsOver()) return;  // who heard that the owner is free may have ended the run
    const auto execution = static_cast<size_t>(result.PlayerInstanceId.ExecutionId);
    // Execution ids start at 1 and serve as the index: id 3 on an empty list makes it 4 long, with
    // default results in the slots that have not reported.
    if (_playerStates.size() <= execution) _playerStates.resize(execution + 1);
    _playerStates[execution] = result;
    if (result.PlayerState == State::Terminated)
        _terminatedNodes.push_back(result.PlayerInstanceId.TriggerId);

    for (size_t i = 0; i < _autoExecutors.size(); ++i) {
        const auto executor = _autoExecutors[i];
        if (executor) executor->OnChangeState(result, _token);
    }
    if (IsOver()) return;
    const auto results = _results;
    results->Publish(result);
}

AsyncSequence<Result> SkillContext::AsyncSubscribe(std::string triggerId) {
    if (IsOver()) co_return;
    const auto results = _results->Read(_token);
    while (auto result = co_await results.Next()) {
        if (result->PlayerInstanceId.TriggerId == triggerId) co_yield std::move(*result);
    }
}

Task<> SkillContext::WaitForPlayerState(SkillBehaviorPlayerInstanceId instanceId, State state,
                                        CancellationToken token) {
    const auto execution = static_cast<size_t>(instanceId.ExecutionId);
    const auto isKnown =
        execution < _playerStates.size() && _playerStates[execution].PlayerInstanceId.IsValid();
    if (isKnown && _playerStates[execution].PlayerState >= state) return {};
    return WaitForResult(
        [instanceId = std::move(instanceId), state](const auto& result) {
            return result.PlayerInstanceId == instanceId && result.PlayerState >= state;
        },
        std::move(token));
}

Task<> SkillContext::WaitForPlayerState(std::string triggerId, State state, CancellationToken token) {
    // A node that has terminated once satisfies a wait at once, whichever state is asked for and
    // whichever execution it was.
    if (std::ranges::find(_terminatedNodes, triggerId) != _terminatedNodes.end()) return {};
    auto isMet = [triggerId = std::move(triggerId), state](const auto& result) {
        return result.PlayerInstanceId.TriggerId == triggerId && result.PlayerState >= state;
    };
    if (std::ranges::any_of(_playerStates, isMet)) return {};
    return WaitForResult(std::move(isMet), std::move(token));
}

Task<> SkillContext::WaitForResult(std::function<bool(const Result&)> isMet, CancellationToken token) {
    // An ended run or a cancelled token returns without an exception, so a return does not prove
    // that the state was reached.
    if (IsOver() || token.IsCancellationRequested()) co_return;
    const auto results = _results->Read(CreateOptimizedLinkedToken(_token, token));
    while (const auto result = co_await results.Next()) {
        if (isMet(*result)) co_return;
    }
}

Ptr<ISkillHitTraceObjectFactory> SkillContext::GetHitTraceObjectFactory(
    const SkillBehaviorPlayerInstanceId& instanceId) {
    if (!_useHitTrace || IsOver()) return nullptr;
    if (const auto* known = _hitTraceObjectFactories.Find(instanceId.ExecutionId)) return *known;

    Ref<SkillHitTraceObjectFactory> factory;
    if (_hitTraceObjectFactoryCaches.empty()) {
        factory = New<SkillHitTraceObjectFactory>(this);
    } else {
        // Reuses a factory that the tear-down of an earlier run put aside; SetUp below ties it to
        // this run and execution.
        factory = std::move(_hitTraceObjectFactoryCaches.back());
        _hitTraceObjectFactoryCaches.pop_back();
    }
    factory->SetUp(_uuid, instanceId);
    AddDisposable(OnRelease([factory = Ptr<SkillHitTraceObjectFactory>(factory)] { factory->Dispose(); }));
    return _hitTraceObjectFactories.Add(instanceId.ExecutionId, factory);
}

// ---- Waits

Task<> SkillContext::DelaySecond(float delayTime, CancellationToken token) {
    if (IsOver()) return {};
    // Only the caller's token is passed on. A delay that should end with the run needs a token
    // that covers the run.
    return _appTask.DelaySecond(delayTime, TimeMode::GameTime, std::move(token));
}

Task<> SkillContext::WithTimeout(std::function<Task<>(CancellationToken)> work, float delayTime,
                                 CancellationToken token) {
    const CancellationTokenSource timeout;
    // Runs on each way out: it stops the delay when the work wins and, through the linked token,
    // the work when the time is up.
    const auto end = OnRelease([timeout] { timeout.Cancel(); });
    const auto delay = wait::IgnoringCancellation(DelaySecond(delayTime, timeout.Token()));
    const auto linked = CancellationTokenSource::Linked({_token, timeout.Token(), token});
    const auto working = wait::IgnoringCancellation(work(linked.Token()));

    const auto first = co_await wait::Any({wait::WithoutResult(working), wait::WithoutResult(delay)});
    // Running out of time is a normal return: with a delay of 2, work that needs 5 is cancelled at
    // 2 and the caller goes on. Only work cancelled before that throws.
    if (first == 0 && working.GetResult()) throw OperationCanceledException("The work was canceled.");
}

// ---- What the run owns

void SkillContext::AddDisposable(AutoReleaseHandle disposable) {
    if (!disposable) return;
    // Too late to be kept, so it ends at once. The tear-down's loop over the list relies on
    // nothing being added meanwhile.
    if (IsOver()) return disposable->Dispose();
    _disposables.push_back(std::move(disposable));
}

void SkillContext::AddHitTargets(const std::vector<Ptr<ISkillHitTarget>>& hitTargets) {
    if (IsOver()) return;
    for (const auto& target : hitTargets) {
        if (std::ranges::find(_hitTargets, target) == _hitTargets.end()) _hitTargets.push_back(target);
    }
}

void SkillContext::AddVariable(const std::string& key, Ref<ISkillContextVariable> variable) {
    if (IsOver()) return;
    if (_variables.Contains(key)) ContextError(key + " has already been registered.");
    _variables.Add(key, std::move(variable));
}

void SkillContext::AddAutoExecutor(const std::string& key, Ref<ISkillContextAutoExecutor> variable) {
    if (IsOver()) return;
    AddVariable(key, variable);
    _autoExecutors.push_back(variable);
}

Ptr<ISkillContextVariable> SkillContext::FindVariable(const std::string& key) const {
    const auto* variable = IsOver() ? nullptr : _variables.Find(key);
    return variable ? Ptr<ISkillContextVariable>(*variable) : nullptr;
}

Ref<ISkillContextVariable> SkillContext::TakeVariable(const std::string& key) {
    if (IsOver()) return nullptr;
    auto variable = _variables.Take(key);
    if (!variable) {
        ContextError(key + " has already been removed.");
        return nullptr;
    }
    // A taken executor must hear no more results. The run no longer disposes the variable either;
    // that is now up to the caller.
    std::erase(_autoExecutors, Cast<ISkillContextAutoExecutor>(*variable));
    return std::move(*variable);
}

// ---- The end

void SkillContext::FireEvent(SkillExecutionResultType resultType) {
    // The first result wins: if the owner's release has already reported Completed, a later
    // Canceled finds no callback.
    if (const auto onCompleted = std::exchange(OnCompleted, nullptr)) {
        onCompleted({_owner, _skillSequenceType, resultType});
    }
}

// Whatever a step fails with, the others follow: an owner must never stay locked.
bool SkillContext::TearDown(bool isCompleted, bool immediately) {
    if (IsCanceledOrCompleted() || std::exchange(_isTearingDown, true)) return false;
    const auto kept = Ref<SkillContext>::Share(this);
    AllSteps steps;
    // Raised while the run is still open, so listeners can use the context. Once _isClosed is set,
    // it refuses new locks and variables.
    if (!isCompleted) steps.Run([&] { _onPreCancel.Raise(immediately); });
    _onPreCancel.Clear();
    _isClosed = true;
    steps.Run([&] { _cancellation.Cancel(); });

    _startLock = nullptr;
    // Pending locks must be allowed before the disposables end, or their Dispose would only be
    // noted and the owner would stay locked.
    for (const auto& locker : _pendingLockers) steps.Run([&] { locker->AllowDispose(); });
    _pendingLockers.clear();
    for (const auto& disposable : _disposables) steps.Run([&] { disposable->Dispose(); });
    for (const auto& variable : _variables.Values()) steps.Run([&] { variable->Dispose(); });
    _disposables.clear();
    _variables.Clear();
    _cancellation.Dispose();

    _state = isCompleted ? SkillContextStateType::Completed : SkillContextStateType::Canceled;
    // Reaches the listener only if no release above has reported Completed, as in a normal attack,
    // which has no control to release.
    if (!isCompleted) steps.Run([&] { FireEvent(SkillExecutionResultType::Canceled); });
    OnCompleted = nullptr;
    if (const auto onHitCompleted = std::exchange(OnHitCompleted, nullptr)) {
        steps.Run([&] { onHitCompleted({_hitTargets}); });
    }

    _lockedOwners.clear();
    _playerStates.clear();
    _terminatedNodes.clear();
    _hitTargets.clear();
    _autoExecutors.clear();
    for (auto& factory : _hitTraceObjectFactories.Values()) {
        _hitTraceObjectFactoryCaches.push_back(std::move(factory));
    }
    _hitTraceObjectFactories.Clear();
    _useHitTrace = false;
    _skillSequenceId.clear();
    _uniqueId = 0;
    _skillFlag = {};
    _isTearingDown = false;
    // The use ended during this tear-down and was put off. With _isTearingDown now false, EndUse
    // goes through.
    if (_isUseOver) steps.Run([&] { EndUse(); });
    steps.PassOnFailure();
    return true;
}

void SkillContext::EndUse() {
    AllSteps steps;
    steps.Run([&] { Complete(); });
    _isUseOver = _isTearingDown;  // then the tear-down goes on with this when it is through
    if (!_isUseOver) {
        // Dropped only now, so SkillOwner and the log's scope still name the owner between the end
        // of the run and the end of its use.
        _owner = nullptr;
        if (OnDisposed) steps.Run(OnDisposed);
    }
    steps.PassOnFailure();
}

// ---- Variables that begin with a behaviour

bool SkillContextAutoExecutor::IsStartedBy(const Result& result) const {
    using Trigger = data::SkillSequenceStartConditionTriggerType;
    const auto& condition = _startConditionDefinition;
    const auto is = [&](const std::string& triggerId, State state) {
        return result.PlayerInstanceId.TriggerId == triggerId && result.PlayerState == state;
    };
    // AllWays looks at the condition's own node, the other two at the checked one. States must
    // match exactly, so a later state of the same execution does not start it again.
    switch (condition.TriggerType) {
        case Trigger::AllWays:
            return is(condition.TriggerId, State::Start);
        case Trigger::WithId:
            return is(condition.CheckTriggerId, State::Start);
        case Trigger::AfterCompletion:
            return is(condition.CheckTriggerId, State::Completed);
        default:
            return false;
    }
}

void SkillContextAutoExecutor::OnChangeState(const Result& result, CancellationToken token) {
    if (!IsStartedBy(result)) return;
    // Set before OnStart, so that Dispose still calls OnStop if OnStart throws halfway.
    _isStarted = true;
    OnStart(std::move(token));
}

void SkillContextAutoExecutor::Dispose() {
    if (std::exchange(_isStarted, false)) OnStop();
}

}  // namespace game::battle
