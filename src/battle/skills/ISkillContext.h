#pragma once

#include "battle/skills/BehaviorPlayer.h"
#include "platform/object/Event.h"

namespace game::battle {

// What a context keeps by name. It ends it with the run.
struct ISkillContextVariable : Implements<IDisposable> {
    void Dispose() override {}
};

// A variable that hears of every published result.
struct ISkillContextAutoExecutor : Implements<ISkillContextVariable> {
    virtual void OnChangeState(const SkillBehaviorPlayerResult& result, CancellationToken token) = 0;
};

// A variable through which behaviour players of one kind find each other.
template <class Player>
struct ISkillContextMediator : Implements<ISkillContextVariable> {
    virtual void Register(const Ptr<Player>& player) = 0;
};

class SkillContext;

// One hold on a skill's owner. Taken before the run has started, it is given back only then.
class SkillOwnerLocker final : public IAutoReleaseObject {
public:
    SkillOwnerLocker() = default;  // holds nobody
    SkillOwnerLocker(Ptr<SkillContext> context, Ptr<ISkillOwner> owner, bool pendingDispose);
    ~SkillOwnerLocker() override;
    // Holds nobody: for what needs no lock.
    static const std::shared_ptr<SkillOwnerLocker>& Invalid();

    void Dispose() override;
    void AllowDispose();

private:
    Ptr<SkillContext> _context;
    Ptr<ISkillOwner> _owner;
    bool _allowDispose = true;
    bool _disposed = false;
};

// One run of a skill, as its behaviours see it. A finished run takes nothing more and answers with none.
struct ISkillContext {
    virtual ~ISkillContext() = default;
    virtual int64_t UUID() const = 0;  // of the run
    virtual bool IsCanceledOrCompleted() const = 0;
    virtual Ptr<ISkillOwner> SkillOwner() const = 0;
    virtual const battle::SkillRangeResult& SkillRangeResult() const = 0;
    virtual battle::SkillSequenceType SkillSequenceType() const = 0;
    virtual const std::string& SkillSequenceId() const = 0;
    virtual bool TryGetCancellationToken(CancellationToken& token) const = 0;  // false once it is cancelled

    // A key that is taken is an error.
    virtual void AddVariable(const std::string& key, Ref<ISkillContextVariable> variable) = 0;
    virtual void AddAutoExecutor(const std::string& key, Ref<ISkillContextAutoExecutor> variable) = 0;
    // None when it is of another type.
    template <class T>
    Ptr<T> GetVariable(const std::string& key) const {
        return Cast<T>(FindVariable(key));
    }
    template <class T, class Make>
    Ptr<T> GetOrCreateVariable(const std::string& key, Make&& make) {
        if (IsCanceledOrCompleted()) return nullptr;
        if (auto existing = GetVariable<T>(key)) return existing;
        Ref<T> made = make();
        AddVariable(key, made);
        return made;
    }
    // One of another type is taken out as well, but not ended.
    template <class T>
    Ref<T> RemoveVariable(const std::string& key, bool autoDisable) {
        const auto variable = TakeVariable(key);
        const auto removed = Ref<T>::Share(Cast<T>(variable));
        if (!removed && variable) ContextError(key + " is not Type " + std::string(TypeOf<T>().Name()));
        if (removed && autoDisable) variable->Dispose();
        return removed;
    }

    // Released with the run; at once when that is over.
    virtual void AddDisposable(AutoReleaseHandle disposable) = 0;
    virtual void AddHitTargets(const std::vector<Ptr<ISkillHitTarget>>& hitTargets) = 0;

    // Until the execution, or one of the node's, has got at least that far, which it may have already. A node
    // that fires no more has reached every state. With a cancelled token they end at once.
    virtual Task<> WaitForPlayerState(SkillBehaviorPlayerInstanceId instanceId,
                                      SkillBehaviorPlayerStateType state, CancellationToken token) = 0;
    virtual Task<> WaitForPlayerState(std::string triggerId, SkillBehaviorPlayerStateType state,
                                      CancellationToken token) = 0;
    virtual void Publish(const SkillBehaviorPlayerResult& result) = 0;

    // Holds nobody when the run is over or the owner gone; never none.
    virtual std::shared_ptr<SkillOwnerLocker> LockOwner(const Ptr<ISkillOwner>& owner) = 0;

    virtual Task<> DelaySecond(float delayTime, CancellationToken token) = 0;  // of game time
    // Cancels the work when the time is over, which is no failure.
    virtual Task<> WithTimeout(std::function<Task<>(CancellationToken)> work, float delayTime,
                               CancellationToken token) = 0;

    virtual void SystemError(const std::string& log) const = 0;
    virtual void MasterDataWarn(const std::string& log) const = 0;
    virtual void ContextError(const std::string& log) const = 0;

    // Raised just before a cancellation tears the run down, with whether it must be over at once.
    virtual Event<bool>& OnPreCancel() = 0;
    // None unless a node of the sequence waits for what became of a hit.
    virtual Ptr<ISkillHitTraceObjectFactory> GetHitTraceObjectFactory(
        const SkillBehaviorPlayerInstanceId& instanceId) = 0;

protected:
    virtual Ptr<ISkillContextVariable> FindVariable(const std::string& key) const = 0;
    virtual Ref<ISkillContextVariable> TakeVariable(const std::string& key) = 0;
};

// A variable that begins when its behaviour does, by the behaviour's own start condition.
class SkillContextAutoExecutor : public Object, public Implements<ISkillContextAutoExecutor> {
public:
    explicit SkillContextAutoExecutor(data::SkillSequenceStartConditionDefinition startConditionDefinition)
        : _startConditionDefinition(std::move(startConditionDefinition)) {}

    void OnChangeState(const SkillBehaviorPlayerResult& result, CancellationToken token) override;
    void Dispose() override;

protected:
    virtual void OnStart(CancellationToken token) = 0;  // again with each matching result
    virtual void OnStop() = 0;

private:
    bool IsStartedBy(const SkillBehaviorPlayerResult& result) const;

    data::SkillSequenceStartConditionDefinition _startConditionDefinition;
    bool _isStarted = false;
};

}  // namespace game::battle
