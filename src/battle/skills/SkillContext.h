#pragma once

#include <optional>

#include "battle/skills/ISkillContext.h"
#include "battle/skills/SkillLog.h"
#include "framework/async/AppTask.h"
#include "platform/collection/HashMap.h"
#include "platform/scene/Hook.h"
#include "platform/task/Channel.h"

namespace game::battle {

class SkillHitTraceObjectFactory;
class SkillContextUse;

ENUM(SkillContextStateType, Created, Execution, Completed, Canceled);

// The state of one playing sequence: who plays it and how it is aimed, how far its behaviours are, whom it
// locks, what it hit. It is set up anew for each run and holds nothing of the one before.
class SkillContext final : public Object, public Implements<ISkillContext> {
public:
    SkillContext(Ptr<ISkillRandomizer> randomizer, AppTask appTask);
    ~SkillContext() override;

    // Each is called once a run at most. Completed means that the owner is free again, which may come before
    // the end of the run and also through a cancellation; a normal attack locks nobody and reports only
    // Canceled.
    std::function<void(const SkillExecutionResult&)> OnCompleted;
    std::function<void(const SkillHitResult&)> OnHitCompleted;  // with all that was hit

    std::function<void()> OnDisposed;  // after each run, when nobody works on it any more

    // Locks the owner until the first behaviour starts.
    void SetUp(std::string skillSequenceId, int64_t uuid, Ptr<ISkillOwner> owner,
               const battle::SkillRangeResult& skillRangeResult, battle::SkillSequenceType skillSequenceType,
               SkillFlag skillFlags, SkillSystemLogger logger);
    // What was published until now reaches the subscribers, and locks may end.
    void Start();
    // Both end the run and everything that it owns; a finished one stays as it is.
    bool Cancel(bool immediately) { return TearDown(false, immediately); }
    bool Complete() { return TearDown(true, false); }
    [[nodiscard]] SkillContextUse GetUseScope();

    void EnableSkillHitTrace() { _useHitTrace = true; }
    bool IsOwnerLocked() const;
    SkillSystemLogger Logger() const;
    float GetRandom() const { return _randomizer ? _randomizer->GetRandom() : 0; }
    void ThrowIfCancellationRequested() const;

    // Begins an execution of the node: play(instanceId, token) gives its task.
    template <class Play>
    Task<> PlayBehaviorPlayer(const std::string& triggerId, Play&& play) {
        CancellationToken token;
        if (!TryGetCancellationToken(token)) return {};
        return play(SkillBehaviorPlayerInstanceId{triggerId, ++_uniqueId}, std::move(token));
    }
    // The node's results from the first Next on, in the order of publishing.
    AsyncSequence<SkillBehaviorPlayerResult> AsyncSubscribe(std::string triggerId);

    int64_t UUID() const override { return _uuid; }
    bool IsCanceledOrCompleted() const override {
        return _state == SkillContextStateType::Completed || _state == SkillContextStateType::Canceled;
    }
    Ptr<ISkillOwner> SkillOwner() const override { return _owner; }
    const battle::SkillRangeResult& SkillRangeResult() const override { return _skillRangeResult; }
    battle::SkillSequenceType SkillSequenceType() const override { return _skillSequenceType; }
    const std::string& SkillSequenceId() const override { return _skillSequenceId; }
    bool TryGetCancellationToken(CancellationToken& token) const override;
    void AddVariable(const std::string& key, Ref<ISkillContextVariable> variable) override;
    void AddAutoExecutor(const std::string& key, Ref<ISkillContextAutoExecutor> variable) override;
    void AddDisposable(AutoReleaseHandle disposable) override;
    void AddHitTargets(const std::vector<Ptr<ISkillHitTarget>>& hitTargets) override;
    Task<> WaitForPlayerState(SkillBehaviorPlayerInstanceId instanceId, SkillBehaviorPlayerStateType state,
                              CancellationToken token) override;
    Task<> WaitForPlayerState(std::string triggerId, SkillBehaviorPlayerStateType state,
                              CancellationToken token) override;
    void Publish(const SkillBehaviorPlayerResult& result) override;
    std::shared_ptr<SkillOwnerLocker> LockOwner(const Ptr<ISkillOwner>& owner) override;
    Task<> DelaySecond(float delayTime, CancellationToken token) override;
    Task<> WithTimeout(std::function<Task<>(CancellationToken)> work, float delayTime,
                       CancellationToken token) override;
    void SystemError(const std::string& log) const override { Logger().SystemError(log); }
    void MasterDataWarn(const std::string& log) const override { Logger().MasterDataWarn(log); }
    void ContextError(const std::string& log) const override { Logger().ContextError(log); }
    Event<bool>& OnPreCancel() override { return _onPreCancel; }
    Ptr<ISkillHitTraceObjectFactory> GetHitTraceObjectFactory(
        const SkillBehaviorPlayerInstanceId& instanceId) override;

private:
    friend SkillContextUse;
    friend SkillOwnerLocker;
    struct LockedOwner {
        Ptr<ISkillOwner> owner;
        int locks = 0;
        std::optional<AutoReleaseHandle> control;  // what the owner gave for being locked
    };
    class Results;

    Ptr<ISkillContextVariable> FindVariable(const std::string& key) const override;
    Ref<ISkillContextVariable> TakeVariable(const std::string& key) override;

    bool IsOver() const { return _isClosed || IsCanceledOrCompleted(); }
    bool TearDown(bool isCompleted, bool immediately);
    void EndUse();
    LockedOwner& FindLocked(const Ptr<ISkillOwner>& owner);
    void ReleaseLock(const Ptr<ISkillOwner>& owner);
    Task<> WaitForResult(std::function<bool(const SkillBehaviorPlayerResult&)> isMet,
                         CancellationToken token);
    void FireEvent(SkillExecutionResultType resultType);

    Ptr<ISkillRandomizer> _randomizer;
    AppTask _appTask;

    int64_t _uuid = 0;
    Ptr<ISkillOwner> _owner;
    std::string _skillSequenceId;
    battle::SkillRangeResult _skillRangeResult;
    battle::SkillSequenceType _skillSequenceType = battle::SkillSequenceType::Skill;
    SkillFlag _skillFlag{};
    SkillSystemLogger _logger;  // the sequence's

    SkillContextStateType _state = SkillContextStateType::Completed;
    bool _isTearingDown = false;
    bool _isClosed = false;  // the tear-down has begun to take things back
    bool _isUseOver = false;
    bool _useHitTrace = false;
    int _uniqueId = 0;  // of the last execution
    CancellationTokenSource _cancellation{nullptr};
    CancellationToken _token;  // cancelled with the run or with the battle
    Event<bool> _onPreCancel;

    std::vector<AutoReleaseHandle> _disposables;  // in the order of their end
    HashMap<std::string, Ref<ISkillContextVariable>> _variables;
    std::vector<Ptr<ISkillContextAutoExecutor>> _autoExecutors;

    std::vector<LockedOwner> _lockedOwners;
    std::vector<std::shared_ptr<SkillOwnerLocker>> _pendingLockers;  // taken before the start
    std::shared_ptr<SkillOwnerLocker> _startLock;

    std::shared_ptr<Results> _results;
    std::vector<SkillBehaviorPlayerResult> _playerStates;  // the last one of each execution, by its number
    std::vector<std::string> _terminatedNodes;
    std::vector<Ptr<ISkillHitTarget>> _hitTargets;  // each once

    HashMap<int, Ref<SkillHitTraceObjectFactory>> _hitTraceObjectFactories;  // by execution
    std::vector<Ref<SkillHitTraceObjectFactory>> _hitTraceObjectFactoryCaches;
};

// Held by whoever plays a run. Its end completes the run if need be and lets the context go.
class SkillContextUse {
public:
    explicit SkillContextUse(Ref<SkillContext> context) : _context(std::move(context)) {}
    SkillContextUse(const SkillContextUse&) = delete;
    ~SkillContextUse() {
        RunHook([this] { _context->EndUse(); });
    }

private:
    Ref<SkillContext> _context;
};
inline SkillContextUse SkillContext::GetUseScope() { return SkillContextUse(Ref<SkillContext>::Share(this)); }

}  // namespace game::battle
