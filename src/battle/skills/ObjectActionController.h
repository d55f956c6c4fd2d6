#pragma once

#include "battle/skills/BehaviorController.h"
#include "battle/skills/ExecutorUtility.h"
#include "battle/skills/RootTracker.h"

namespace game::battle {

class SkillOwnerPositionMediator;

// One run of an object action: works out its shape and its way from the row and from how the skill was aimed,
// has an executor carry it through the field, and decides when it ends.
class SkillObjectActionController final : public Object, public Implements<ISkillBehaviorController> {
public:
    // The end that the run waits for may have no name. Throws for shapes that nobody can make.
    static Ref<SkillObjectActionController> Build(
        Ptr<ISkillContext> skillContext, SkillBehaviorPlayerInstanceId instanceId,
        Ref<ISkillBehaviorPositionRootTracker> rootTracker,
        std::vector<SkillObjectActionHitCheckParam> hitCheckParams,
        const data::SkillObjectActionBehavior& behavior, const data::SkillBehaviorVisualDefinition& visual,
        Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver, std::string endCheckTriggerId);

    static SkillObjectActionColliderData ResolveColliderData(
        const ISkillContext& skillContext, std::vector<SkillObjectActionHitCheckParam> hitCheckParams,
        const data::SkillObjectActionShapeDefinition& shape,
        const data::SkillObjectActionCollisionDefinition& collision,
        const ISkillBehaviorPositionRootTracker& rootTracker);
    static SkillObjectActionTractorData ResolveTractorData(
        const ISkillContext& skillContext, const data::SkillObjectActionMoveDefinition& move,
        const Ptr<ISkillBehaviorPositionRootTracker>& rootTracker,
        const SkillObjectActionColliderData& colliderData);

    // With the touches of each step.
    struct Collision {
        SkillObjectActionHitPositionList PositionList;
        std::shared_ptr<SkillObjectActionBuffScope> BuffScope;  // ends with the run
        world::Range SkillRange;                                // moves with the object; may be none
    };
    Event<const Collision&>& OnCollided() { return _onCollided; }
    const Vector3& Position() const { return _position; }  // the last one

    std::string Name() const override;
    Task<> Execute(SkillBehaviorPlayerResult triggerResult, CancellationToken token,
                   std::shared_ptr<SkillOwnerLocker> ownerLock) override;
    void Dispose() override { _cancellation.Cancel(); }

private:
    using Executor = Ptr<ISkillObjectActionExecutor>;

    Task<> MoveAsync(Executor executor, Ptr<SkillOwnerPositionMediator> mediator, CancellationToken token);
    Task<> CollideAsync(Executor executor, std::shared_ptr<SkillObjectActionBuffScope> buffScope,
                        world::Range range, CancellationToken token);
    Task<> WaitForEnd(SkillBehaviorPlayerInstanceId triggerId, Task<> visual, Task<> move,
                      CancellationToken token);
    Ptr<SkillOwnerPositionMediator> ConnectMediator() const;

    Ptr<ISkillContext> _skillContext;
    SkillBehaviorPlayerInstanceId _instanceId;
    Ref<ISkillBehaviorPositionRootTracker> _rootTracker;
    SkillObjectActionColliderData _colliderData;
    SkillObjectActionTractorData _tractorData;
    std::shared_ptr<const SkillBehaviorVisualizerData> _visualizerData;
    data::SkillBehaviorEndConditionDefinition _endCondition;
    bool _isCharacterLocked = false;
    Ptr<ISkillBehaviorExternalDependencyResolver> _dependencyResolver;
    std::string _endCheckTriggerId;

    const CancellationTokenSource _cancellation;  // ends the object
    Event<const Collision&> _onCollided;
    Vector3 _position;
};

}  // namespace game::battle
