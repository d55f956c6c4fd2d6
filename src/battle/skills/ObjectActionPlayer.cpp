/*
 * Plays a skill's object action from its master rows. The constructor reads the behaviour, its
 * visual and its effects once. Each Execute then finds a root in the field, gives it with those
 * rows to a new controller and waits for the controller and the hit traces to end. Meanwhile the
 * collisions come back through OnCollided, which brings them to the skill's owner and publishes
 * them on the context. TryToGetRegisteredData reports on the same effects without running
 * anything.
 */
#include "battle/skills/ObjectActionPlayer.h"

#include "framework/math/Flags.h"
#include "world/common/GameUtility.h"

namespace game::battle {

SkillObjectActionBehaviorPlayer::SkillObjectActionBehaviorPlayer(
    const std::string& behaviorId, Ptr<ISkillBehaviorMasterManager> skillBehaviorMasterManager,
    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver)
    : _skillObjectActionBehavior(
          Require(skillBehaviorMasterManager->GetSkillObjectActionBehavior(behaviorId), behaviorId)),
      _visual(FindVisual(*skillBehaviorMasterManager, _skillObjectActionBehavior.VisualId)),
      _dependencyResolver(std::move(dependencyResolver)),
      _skillBehaviorMasterManager(std::move(skillBehaviorMasterManager)) {
    // The constructor's argument was moved into this field above, so the body must not use the
    // argument any more.
    auto& masters = *_skillBehaviorMasterManager;
    for (const auto& id : _skillObjectActionBehavior.ActionEffectIds) {
        const auto& effect = Require(masters.GetSkillObjectActionEffect(id), id);
        _hitCheckParams.emplace_back(effect,
                                     masters.GetSkillObjectObjectActionEffectFilters(effect.FilterId));
    }
}

bool SkillObjectActionBehaviorPlayer::Prepare(const Ptr<ISkillContext>&,
                                              const data::SkillSequenceStartConditionDefinition&,
                                              const data::SkillSequenceEndConditionDefinition&) {
    // ResolveSpawnRoot reads only the plain Direction.Value. A row with an override is refused
    // here, or it would be played in that direction without notice.
    if (_skillObjectActionBehavior.SpawnPoint.Direction.OverrideType !=
        data::SkillObjectActionDirectionOverrideType::None) {
        throw NotSupportedException("Spread directions are currently not supported.");
    }
    return true;
}

Ref<ISkillBehaviorPositionRootTracker> SkillObjectActionBehaviorPlayer::ResolveSpawnRoot(
    const Ptr<ISkillContext>& skillContext, SkillBehaviorPlayerResult triggerResult) const {
    const auto& spawnPoint = _skillObjectActionBehavior.SpawnPoint;
    auto position = spawnPoint.Position.Value;
    // The draw is made once per run, so the offset stays the same until the object ends. It is
    // still an offset: the tracker turns it with the root before adding it to the root's point.
    if (spawnPoint.Position.OverrideType == data::SkillObjectActionPositionOverrideType::UseRandom) {
        position =
            world::GameUtility::RandomInsideCircleXZ(position, skillContext->SkillRangeResult().TimingValue);
    }
    return SkillBehaviorPositionRootTrackerBuilder(spawnPoint.RootType)
        .SetPositionOffset(position)
        .SetDirectionOffset(spawnPoint.Direction.Value)
        .SetTriggerBehaviorPlayerResult(std::move(triggerResult))
        .Build(skillContext);
}

Task<SkillBehaviorPlayerResult> SkillObjectActionBehaviorPlayer::Execute(
    Ptr<ISkillContext> skillContext, SkillBehaviorPlayerResult triggerResult,
    SkillBehaviorPlayerInstanceId instanceId, std::shared_ptr<SkillOwnerLocker> ownerLock,
    std::string checkTriggerId, std::string endCheckTriggerId) {
    using State = SkillBehaviorPlayerStateType;
    CancellationToken token;
    // Without a token the run could not be canceled, so it ends before a controller is built.
    if (!skillContext->TryGetCancellationToken(token))
        co_return SkillBehaviorPlayerResult(instanceId, State::Canceled);

    const auto hitTraces = skillContext->GetHitTraceObjectFactory(instanceId);
    // ResolveSpawnRoot gets a copy of triggerResult, because the original is moved into
    // ExecuteControllerAsync below.
    const auto controller = SkillObjectActionController::Build(
        skillContext, instanceId, ResolveSpawnRoot(skillContext, triggerResult), _hitCheckParams,
        _skillObjectActionBehavior, _visual, _dependencyResolver, std::move(endCheckTriggerId));
    // Subscribed before the controller is executed, so that a touch in its first step is not
    // missed. The lambda copies the context and the id but holds the player by a bare this, so the
    // player has to outlive the collisions.
    controller->OnCollided().Subscribe(
        [=, this](const auto& collision) { OnCollided(skillContext, instanceId, collision); });
    co_await SkillBehaviorUtility::ExecuteControllerAsync(skillContext, controller, std::move(triggerResult),
                                                          std::move(ownerLock), token);
    // There may be no factory. Where there is one, the node completes only after its traces, even
    // if the object itself has ended earlier.
    if (hitTraces) co_await hitTraces->WaitForCompletion(token);
    co_return SkillBehaviorPlayerResult(instanceId, State::Completed, controller->Position());
}

void SkillObjectActionBehaviorPlayer::OnCollided(
    const Ptr<ISkillContext>& skillContext, const SkillBehaviorPlayerInstanceId& instanceId,
    const SkillObjectActionController::Collision& collision) const {
    // The positions and the targets are filled together, so equal indexes belong to the same
    // touch. Of three touches with one that has no target, the owner gets two, while Hit is
    // published three times below.
    SkillObjectActionHitPositionList hits{{}, collision.PositionList.RootPosition};
    std::vector<Ptr<ISkillHitTarget>> targets;
    for (const auto& touch : collision.PositionList.HitPositions) {
        if (!touch.HasTarget()) continue;
        hits.HitPositions.push_back(touch);
        targets.push_back(touch.Target);
    }
    if (!targets.empty()) {
        skillContext->AddDisposable(skillContext->SkillOwner()->OnHitAction(
            {.UUID = skillContext->UUID(),
             .SkillOwner = skillContext->SkillOwner(),
             .SkillSequenceType = skillContext->SkillSequenceType(),
             .SkillSequenceId = skillContext->SkillSequenceId(),
             .PositionList = std::move(hits),
             .IsHitEffectToCharacter = _visual.IsHitEffectToCharacter,
             .HitEffectSmallPath = _visual.HitEffectSmallName,
             .HitEffectBigPath = _visual.HitEffectBigName,
             .CriticalEffectSmallPath = _visual.CriticalEffectSmallName,
             .CriticalEffectBigPath = _visual.CriticalEffectBigName,
             .CameraShakeCreateType = _visual.CameraShakeCreateType,
             .SkillRangeResult = skillContext->SkillRangeResult(),
             .BuffScope = collision.BuffScope,
             .SkillRange = collision.SkillRange,
             .SkillHitTraceObjectFactory = skillContext->GetHitTraceObjectFactory(instanceId),
             .SkillBehaviorMasterManager = _skillBehaviorMasterManager}));
        skillContext->AddHitTargets(targets);
    }
    // Comes after AddHitTargets, so that whoever reacts to the hit finds the targets already in
    // the context.
    for (const auto& touch : collision.PositionList.HitPositions)
        skillContext->Publish({instanceId, SkillBehaviorPlayerStateType::Hit, touch.Position});
}

bool SkillObjectActionBehaviorPlayer::TryToGetRegisteredData(RegisteredSkillSequenceData& skillSequenceData,
                                                             int preloadCount) {
    using Flag = data::SkillObjectActionEffectTargetFlag;
    auto& data = skillSequenceData;
    // Adds to what the caller's data already holds and resets nothing, so several behaviours can
    // be summed in one record.
    for (const auto& param : _hitCheckParams) {
        data.IsTargetMyTeam |=
            HasAny(param.TargetFlag(), Flag::Party) || HasAny(param.TargetFlag(), Flag::Self);
        data.IsTargetEnemies |=
            HasAny(param.TargetFlag(), Flag::Enemy) || HasAny(param.TargetFlag(), Flag::LeaderEnemy);
        data.BuffIds.insert(data.BuffIds.end(), param.BuffIds().begin(), param.BuffIds().end());
        // Self damage adds up over the effects: Powers of 0.1 and 0.2 raise the estimate by 0.3.
        if (param.IsSelfDamage()) data.EstimateSelfDamageHpRate += param.Damage().Power;
        data.HitCheckParams.push_back(param);
    }
    if (!_skillObjectActionBehavior.VisualId.empty()) RegisterVisual(_visual, data, preloadCount);
    return true;
}

}  // namespace game::battle
