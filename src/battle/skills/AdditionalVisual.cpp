/*
 * Plays an additional visual as one step of a skill. The player looks up its row and visual when
 * it is constructed, and for each run builds a position tracker and a controller, which
 * ExecuteControllerAsync carries through. The controller borrows an executor, prepares it, starts
 * the visual and waits until the end condition and an optional second trigger are met. It then
 * cancels the visual and waits for it to wind down, and the player reports the effect's position
 * with its result.
 */
#include "battle/skills/AdditionalVisual.h"

#include "platform/task/Waits.h"

namespace game::battle {

namespace {

// Without a visual a row is no less a row: its end may start other nodes.
const data::SkillAdditionalVisualBehavior& FindAdditionalVisual(ISkillBehaviorMasterManager& masters,
                                                                const std::string& id) {
    const auto* row = masters.GetSkillAdditionalVisualBehavior(id);
    // A missing row and a row without its own id are treated alike, so a bad reference fails at
    // construction and not in the middle of a skill. An empty VisualId is not an error here.
    if (!row || row->AdditionalVisualId.empty()) throw ArgumentException("There is no row " + id);
    return *row;
}

}  // namespace

// The visual is looked up with the VisualId of the row stored just before it. That works because
// the row is declared first in the class; swapping the two members would read an unset row.
SkillAdditionalVisualBehaviorPlayer::SkillAdditionalVisualBehaviorPlayer(
    const std::string& behaviorId, const Ptr<ISkillBehaviorMasterManager>& skillBehaviorMasterManager,
    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver)
    : _skillAdditionalVisualBehavior(FindAdditionalVisual(*skillBehaviorMasterManager, behaviorId)),
      _visual(FindVisual(*skillBehaviorMasterManager, _skillAdditionalVisualBehavior.VisualId)),
      _dependencyResolver(std::move(dependencyResolver)) {}

Task<SkillBehaviorPlayerResult> SkillAdditionalVisualBehaviorPlayer::Execute(
    Ptr<ISkillContext> skillContext, SkillBehaviorPlayerResult triggerResult,
    SkillBehaviorPlayerInstanceId instanceId, std::shared_ptr<SkillOwnerLocker> ownerLock,
    std::string checkTriggerId, std::string endCheckTriggerId) {
    using State = SkillBehaviorPlayerStateType;
    // This step does not need the skill's owner, so the lock is given up before any waiting
    // begins. The pointer must not be null.
    ownerLock->Dispose();
    CancellationToken token;
    // Without a token the run could not be stopped from outside, so it ends as canceled before
    // anything is created.
    if (!skillContext->TryGetCancellationToken(token))
        co_return SkillBehaviorPlayerResult(instanceId, State::Canceled);

    const auto& position = _skillAdditionalVisualBehavior.Position;
    // Built while triggerResult is still whole; it is moved away further down.
    auto rootTracker = SkillBehaviorPositionRootTrackerBuilder(position.RootType)
                           .SetPositionOffset(position.Offset)
                           .SetTriggerBehaviorPlayerResult(triggerResult)
                           .Build(skillContext);
    const auto controller = New<SkillAdditionalVisualController>(
        skillContext, instanceId, std::move(rootTracker), _skillAdditionalVisualBehavior.EndCondition,
        _visual, _dependencyResolver, std::move(endCheckTriggerId));
    co_await SkillBehaviorUtility::ExecuteControllerAsync(skillContext, controller, std::move(triggerResult),
                                                          std::move(ownerLock), token);
    // The controller is still held here, so its position can be read after the run. If no executor
    // was found, it is the value the controller started with.
    co_return SkillBehaviorPlayerResult(instanceId, State::Completed, controller->Position());
}

bool SkillAdditionalVisualBehaviorPlayer::TryToGetRegisteredData(
    RegisteredSkillSequenceData& skillSequenceData, int preloadCount) {
    // A row without a visual has nothing to preload, yet still counts as registered.
    if (!_skillAdditionalVisualBehavior.VisualId.empty())
        RegisterVisual(_visual, skillSequenceData, preloadCount);
    return true;
}

// ---- The run

SkillAdditionalVisualController::SkillAdditionalVisualController(
    Ptr<ISkillContext> skillContext, SkillBehaviorPlayerInstanceId instanceId,
    Ref<ISkillBehaviorPositionRootTracker> rootTracker,
    const data::SkillBehaviorEndConditionDefinition& endCondition,
    const data::SkillBehaviorVisualDefinition& visual,
    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver, std::string endCheckTriggerId)
    : _skillContext(std::move(skillContext)),
      _instanceId(std::move(instanceId)),
      _rootTracker(std::move(rootTracker)),
      _endCondition(endCondition),
      _visualizerData(
          std::make_shared<const SkillBehaviorVisualizerData>(visual, _skillContext->SkillRangeResult())),
      _dependencyResolver(std::move(dependencyResolver)),
      _endCheckTriggerId(std::move(endCheckTriggerId)) {}

Task<> SkillAdditionalVisualController::Execute(SkillBehaviorPlayerResult triggerResult,
                                                CancellationToken token,
                                                std::shared_ptr<SkillOwnerLocker> ownerLock) {
    Ptr<ISkillAdditionalVisualExecutor> executor;
    // The handle is kept for the whole run. As the first of the guards to be created it is the
    // last to be released, after the cancel and the end of the subscription.
    const auto executorHandle =
        _dependencyResolver->GetSkillAdditionalVisualExecutor(_skillContext->SkillOwner(), executor);
    // With no executor there is nothing to show, and the run ends at once without waiting for the
    // end condition.
    if (!executor) co_return;
    const auto preCancel = SkillBehaviorUtility::PassOnPreCancel(*_skillContext, executor);
    // Covers the ways out that skip the cancel at the bottom, such as an exception from Prepare or
    // from one of the waits.
    const SkillBehaviorExecutorUtility::ScopeChecker end([this] { _cancellation.Cancel(); });
    // Stops when either the controller is disposed or the skill's own token is canceled.
    const auto runToken = CancellationTokenSource::Linked(_cancellation.Token(), token).Token();

    co_await executor->Prepare({_rootTracker, _visualizerData}, runToken);
    // Catches a cancel that arrived during Prepare without making it throw, so that no visual is
    // started afterwards.
    runToken.ThrowIfCancellationRequested();
    // Started but not awaited: the visual plays while the end condition is being waited for.
    const auto visual = executor->PlayVisualizerAsync(runToken);
    _position = executor->EffectPosition();

    co_await SkillBehaviorUtility::WaitForEndCondition(_skillContext, _endCondition, visual,
                                                       triggerResult.PlayerInstanceId, runToken);
    // An extra wait on top of the end condition and its delay: the visual goes on until the named
    // trigger has completed.
    if (!_endCheckTriggerId.empty()) {
        co_await _skillContext->WaitForPlayerState(_endCheckTriggerId,
                                                   SkillBehaviorPlayerStateType::Completed, runToken);
    }
    // A visual that outlasts the end condition, a looping one for example, is stopped here. The
    // wait after it lets it finish its cleanup, and the cancellation just caused does not count as
    // a failure.
    _cancellation.Cancel();
    co_await wait::IgnoringCancellation(visual);
}

}  // namespace game::battle
