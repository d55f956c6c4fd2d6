/*
 * Works out where a character move leads, and runs it as a node of a sequence. Prepare comes first
 * and puts the mediators for turns and end-point warps on the skill's context; Execute then builds
 * a controller, which finds them there by the same keys, and waits for it to end. The player keeps
 * just its row, visual and resolver, so runs share no state of their own through it.
 */
#include "battle/skills/CharacterMove.h"

#include "battle/skills/OwnerMediators.h"

namespace game::battle {

using data::SkillCharacterMoveGoalType;
using data::SkillCharacterMoveType;

Vector3 SkillCharacterMoveData::GetGoalPosition(const Vector3& position, const Vector3& forward) const {
    switch (Definition.GoalType) {
        case SkillCharacterMoveGoalType::Touch:
            return TouchPosition;
        case SkillCharacterMoveGoalType::RangeEnd:
            return RangeEndPosition;
        case SkillCharacterMoveGoalType::StartPosition:
            return BasePosition;
        // The offset turns with the mover. Someone facing 90 degrees with a relative angle of 90
        // and a length of 5 gets 180 degrees, which turns (0, 0, 5) into (0, 0, -5) from where he
        // stands.
        case SkillCharacterMoveGoalType::Relative: {
            const float angle =
                Vector3::SignedAngle(Vector3::Forward, forward, Vector3::Up) + Definition.GoalRelativeAngle();
            return position + Quaternion::Euler(0, angle, 0) * Vector3(0, 0, Definition.GoalRelativeLength());
        }
        // The two trigger goals name a node, not a point, and would end up here; an end-point warp
        // takes its place from the mediator instead.
        default:
            throw ArgumentOutOfRangeException("GoalType");
    }
}

Vector3 SkillCharacterMoveData::CalculateStepVelocity(const Vector3& position, const Vector3& forward) const {
    auto way = GetGoalPosition(position, forward) - position;
    // Keeps the step level. The speed grows with the distance: a way of (3, 1, 4) becomes (3, 0,
    // 4), and a power of 2 makes that (6, 0, 8), a speed of 10.
    way.y = 0;
    return way * Definition.StepPower();
}

std::string SkillCharacterMoveUtility::GetEndPointWarpTriggerKey(const std::string& checkTriggerId,
                                                                 const std::string& endCheckTriggerId,
                                                                 SkillCharacterMoveGoalType goalType) {
    if (goalType == SkillCharacterMoveGoalType::CheckTriggerId) return checkTriggerId;
    if (goalType == SkillCharacterMoveGoalType::EndCheckTriggerId) return endCheckTriggerId;
    return {};
}

// ---- The behaviour's player

SkillCharacterMoveBehaviorPlayer::SkillCharacterMoveBehaviorPlayer(
    const std::string& behaviorId, const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager,
    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver)
    : _skillCharacterMoveBehavior(
          Require(skillBehaviorMasterManager->GetCharacterMoveBehavior(behaviorId), behaviorId)),
      _visual(FindVisual(*skillBehaviorMasterManager, _skillCharacterMoveBehavior.VisualId)),
      _dependencyResolver(std::move(dependencyResolver)) {}

bool SkillCharacterMoveBehaviorPlayer::Prepare(
    const Ptr<ISkillContext>& skillContext,
    const data::SkillSequenceStartConditionDefinition& startConditionDefinition,
    const data::SkillSequenceEndConditionDefinition& endConditionDefinition) {
    const auto& move = _skillCharacterMoveBehavior.Move;
    // The turn runs beside the move under one fixed key, where the controller looks for it and
    // waits until it is over.
    if (move.RotateType != data::SkillCharacterRotateType::None) {
        skillContext->AddAutoExecutor(
            SkillOwnerRotationMediator::Key,
            New<SkillOwnerRotationMediator>(move.StartAngle, move.RotateTime, move.TargetAngle,
                                            startConditionDefinition));
    }
    if (move.MoveType != SkillCharacterMoveType::EndPointWarp) return true;
    const auto key = SkillCharacterMoveUtility::GetEndPointWarpTriggerKey(
        startConditionDefinition.CheckTriggerId, endConditionDefinition.EndCheckTriggerId, move.GoalType);
    // Nodes that follow the same trigger share one mediator, so one already there is kept. An
    // empty key means that the goal names no trigger.
    if (!key.empty() && !skillContext->GetVariable<SkillOwnerPositionMediator>(key))
        skillContext->AddAutoExecutor(key, New<SkillOwnerPositionMediator>(startConditionDefinition));
    return true;
}

Task<SkillBehaviorPlayerResult> SkillCharacterMoveBehaviorPlayer::Execute(
    Ptr<ISkillContext> skillContext, SkillBehaviorPlayerResult triggerResult,
    SkillBehaviorPlayerInstanceId instanceId, std::shared_ptr<SkillOwnerLocker> ownerLock,
    std::string checkTriggerId, std::string endCheckTriggerId) {
    using State = SkillBehaviorPlayerStateType;
    CancellationToken token;
    // Without a token there is nothing to run under, so no controller is made.
    if (!skillContext->TryGetCancellationToken(token))
        co_return SkillBehaviorPlayerResult(instanceId, State::Canceled);

    const auto controller =
        New<SkillCharacterMoveController>(skillContext, instanceId, _skillCharacterMoveBehavior, _visual,
                                          _dependencyResolver, checkTriggerId, std::move(endCheckTriggerId));
    co_await SkillBehaviorUtility::ExecuteControllerAsync(skillContext, controller, std::move(triggerResult),
                                                          std::move(ownerLock), token);
    co_return SkillBehaviorPlayerResult(instanceId, State::Completed, controller->Position());
}

bool SkillCharacterMoveBehaviorPlayer::TryToGetRegisteredData(RegisteredSkillSequenceData& skillSequenceData,
                                                              int preloadCount) {
    const auto moveType = _skillCharacterMoveBehavior.Move.MoveType;
    if (!_skillCharacterMoveBehavior.VisualId.empty())
        RegisterVisual(_visual, skillSequenceData, preloadCount);
    // Joined with |= because the data is shared by the sequence: a behaviour may set a flag but
    // not clear one that another has set. A group that merely turns, with move type None, is no
    // party move.
    skillSequenceData.IsIncludeWarp |= moveType == SkillCharacterMoveType::Warp;
    skillSequenceData.IsIncludePartyMove |= moveType != SkillCharacterMoveType::None &&
                                            _skillCharacterMoveBehavior.Group.TargetType ==
                                                data::SkillCharacterMoveBehaviorTargetType::OwnerGroup;
    return true;
}

}  // namespace game::battle
