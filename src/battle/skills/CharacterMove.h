#pragma once

#include "battle/skills/BehaviorController.h"
#include "battle/skills/ExecutorUtility.h"
#include "data/rows/SkillBehaviorRows.h"

// A character move takes a skill's owner, or his whole group, somewhere while the skill runs, or turns him.
namespace game::battle {

struct ISkillOwnerPositionMediator;

struct SkillCharacterMoveData {
    Ptr<ISkillOwner> Owner;
    data::SkillCharacterMoveDefinition Definition;
    Vector3 BasePosition;  // where the skill was aimed from
    Vector3 TouchPosition;
    Vector3 RangeEndPosition;
    Vector3 SkillForward;                                         // level; none without a way
    Ptr<ISkillOwnerPositionMediator> SkillOwnerPositionMediator;  // where an end-point warp leads

    // For a mover who is there and looks that way now.
    Vector3 GetGoalPosition(const Vector3& position, const Vector3& forward) const;
    Vector3 CalculateStepVelocity(const Vector3& position, const Vector3& forward) const;
    bool HasCollisionCheck() const {
        return Definition.CancelConditionType != data::SkillCharacterMoveCancelConditionType::None;
    }
};

struct SkillCharacterMoveUpdateResult {
    Vector3 Position;
    float LengthToFront = -1;                             // to the nearest one in the way, if any
    std::optional<SkillRaycastTargetFlag> HitObjectFlag;  // that one is within reach
};

struct SkillCharacterMoveUtility {
    // The node whose object an end-point warp follows; empty without one.
    static std::string GetEndPointWarpTriggerKey(const std::string& checkTriggerId,
                                                 const std::string& endCheckTriggerId,
                                                 data::SkillCharacterMoveGoalType goalType);
};

// Moves one character, or a party as one.
struct ISkillCharacterMoveExecutor : Implements<ISkillBehaviorExecutor, IDisposable> {
    virtual Task<> Prepare(SkillCharacterMoveData moveData,
                           std::shared_ptr<const SkillBehaviorVisualizerData> moveVisualizerData,
                           CancellationToken token) = 0;
    // The move itself: a report a frame, until it is over or the token cancelled. The owner also looks ahead.
    virtual AsyncSequence<SkillCharacterMoveUpdateResult> GrabMovePositionAsync(
        SkillCharacterMoveData moveData, bool isOwner, CancellationToken token) = 0;
    virtual Task<> PlayVisualizerAsync(CancellationToken token) = 0;
};

class SkillCharacterMoveBehaviorPlayer final : public AbstractSkillBehaviorPlayer {
public:
    SkillCharacterMoveBehaviorPlayer(const std::string& behaviorId,
                                     const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager,
                                     Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver);

    bool IsNeedOwnerLock() const override { return true; }
    bool Prepare(const Ptr<ISkillContext>& skillContext,
                 const data::SkillSequenceStartConditionDefinition& startConditionDefinition,
                 const data::SkillSequenceEndConditionDefinition& endConditionDefinition) override;
    Task<SkillBehaviorPlayerResult> Execute(Ptr<ISkillContext> skillContext,
                                            SkillBehaviorPlayerResult triggerResult,
                                            SkillBehaviorPlayerInstanceId instanceId,
                                            std::shared_ptr<SkillOwnerLocker> ownerLock,
                                            std::string checkTriggerId,
                                            std::string endCheckTriggerId) override;
    bool TryToGetRegisteredData(RegisteredSkillSequenceData& skillSequenceData, int preloadCount) override;

private:
    const data::SkillCharacterMoveBehavior _skillCharacterMoveBehavior;
    const data::SkillBehaviorVisualDefinition _visual;
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
};

// One run of a character move: who moves, how long, and what each of them needs meanwhile.
class SkillCharacterMoveController final : public Object, public Implements<ISkillBehaviorController> {
public:
    SkillCharacterMoveController(Ptr<ISkillContext> skillContext, SkillBehaviorPlayerInstanceId instanceId,
                                 const data::SkillCharacterMoveBehavior& behavior,
                                 const data::SkillBehaviorVisualDefinition& visual,
                                 Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver,
                                 const std::string& checkTriggerId, std::string endCheckTriggerId);

    const Vector3& Position() const { return _position; }  // the owner's last one

    std::string Name() const override { return "SkillCharacterMoveController_" + _instanceId.ToString(); }
    Task<> Execute(SkillBehaviorPlayerResult triggerResult, CancellationToken token,
                   std::shared_ptr<SkillOwnerLocker> ownerLock) override;
    void Dispose() override { _cancellation.Cancel(); }

private:
    using Executors = std::vector<Ptr<ISkillCharacterMoveExecutor>>;  // the owner's first

    bool IsGroupMove() const;
    std::vector<Ptr<ISkillOwner>> CollectMembers() const;
    Executors TakeExecutors(const std::vector<Ptr<ISkillOwner>>& members, SkillDisposableCollection& handles);
    Task<> MoveAsync(Ptr<ISkillCharacterMoveExecutor> executor, bool isOwner, CancellationToken token);
    CancellationToken ConvertToTimeoutToken(const CancellationToken& token) const;
    static Task<> CancelWhen(Task<> delay, CancellationTokenSource source);

    Ptr<ISkillContext> _skillContext;
    SkillBehaviorPlayerInstanceId _instanceId;
    data::SkillCharacterMoveGroupDefinition _groupDefinition;
    data::SkillCharacterMoveEffectDefinition _effectDefinition;
    SkillCharacterMoveData _moveData;
    std::shared_ptr<const SkillBehaviorVisualizerData> _moveVisualizerData;
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
    std::string _endCheckTriggerId;

    const CancellationTokenSource _cancellation;  // ends all moves and visuals
    Vector3 _position;
};

}  // namespace game::battle
