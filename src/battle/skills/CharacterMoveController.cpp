/*
 * Runs one character move from start to end: it gathers the movers, takes executors for them,
 * prepares, applies buffs, then starts moves and visuals together. The owner's move sets the
 * length of the run; the others are cancelled once it and the waits after it are over. The work is
 * ended by _cancellation, which Dispose, a hit or the end of Execute fires, or by a timeout token
 * linked below it. Executors, locks and buffs hang on handles that live as long as Execute.
 */
#include "battle/skills/CharacterMove.h"
#include "battle/skills/OwnerMediators.h"
#include "framework/async/AsyncFlow.h"

namespace game::battle {

namespace {

SkillCharacterMoveData ResolveCharacterMoveData(const ISkillContext& skillContext,
                                                const data::SkillCharacterMoveDefinition& move,
                                                const std::string& checkTriggerId,
                                                const std::string& endCheckTriggerId) {
    const auto& range = skillContext.SkillRangeResult();
    auto way = range.TouchPosition - range.BasePosition;
    way.y = 0;
    Ptr<SkillOwnerPositionMediator> mediator;
    if (move.MoveType == data::SkillCharacterMoveType::EndPointWarp) {
        mediator = skillContext.GetVariable<SkillOwnerPositionMediator>(
            SkillCharacterMoveUtility::GetEndPointWarpTriggerKey(checkTriggerId, endCheckTriggerId,
                                                                 move.GoalType));
    }
    return {
        skillContext.SkillOwner(), move,    range.BasePosition, range.TouchPosition, range.RangeEndPosition,
        way.Normalized(),          mediator};
}

}  // namespace

// The positions for the move are copied here, once per run. _moveData and _moveVisualizerData read
// the member _skillContext, as the parameter is already moved from, so that member has to stay
// declared before them.
SkillCharacterMoveController::SkillCharacterMoveController(
    Ptr<ISkillContext> skillContext, SkillBehaviorPlayerInstanceId instanceId,
    const data::SkillCharacterMoveBehavior& behavior, const data::SkillBehaviorVisualDefinition& visual,
    Ptr<ISkillBehaviorExternalDependencyResolver> dependencyResolver, const std::string& checkTriggerId,
    std::string endCheckTriggerId)
    : _skillContext(std::move(skillContext)),
      _instanceId(std::move(instanceId)),
      _groupDefinition(behavior.Group),
      _effectDefinition(behavior.Effect),
      _moveData(ResolveCharacterMoveData(*_skillContext, behavior.Move, checkTriggerId, endCheckTriggerId)),
      _moveVisualizerData(
          std::make_shared<const SkillBehaviorVisualizerData>(visual, _skillContext->SkillRangeResult())),
      _dependencyResolver(std::move(dependencyResolver)),
      _endCheckTriggerId(std::move(endCheckTriggerId)) {}

bool SkillCharacterMoveController::IsGroupMove() const {
    return _groupDefinition.TargetType == data::SkillCharacterMoveBehaviorTargetType::OwnerGroup &&
           _moveData.Owner->GetGroup();
}

std::vector<Ptr<ISkillOwner>> SkillCharacterMoveController::CollectMembers() const {
    const auto& owner = _moveData.Owner;
    // The owner comes first, which TakeExecutors and Execute rely on, and he joins without the
    // readiness checks that the others must pass.
    std::vector<Ptr<ISkillOwner>> members{owner};
    if (!IsGroupMove()) return members;
    for (const auto& member : owner->GetGroup()->Members()) {
        if (member && member != owner && member->IsSkillMoveReady() && !member->IsInSkillExecuting())
            members.push_back(member);
    }
    return members;
}

// A party moves as one, the members of another group each for himself. None when the owner can't be moved.
SkillCharacterMoveController::Executors SkillCharacterMoveController::TakeExecutors(
    const std::vector<Ptr<ISkillOwner>>& members, SkillDisposableCollection& handles) {
    Executors executors;
    const auto take = [&](AutoReleaseHandle handle, const Ptr<ISkillCharacterMoveExecutor>& executor) {
        // The handle is kept before the executor is checked, so it is released with the rest also
        // when there was none to take.
        handles.Add(std::move(handle));
        if (!executor) return false;
        handles.Add(SkillBehaviorUtility::PassOnPreCancel(*_skillContext, executor));
        executors.push_back(executor);
        return true;
    };
    Ptr<ISkillCharacterMoveExecutor> executor;
    if (IsGroupMove() && _moveData.Owner->GetGroup()->IsGroupMovable()) {
        auto handle = _dependencyResolver->GetSkillCharacterMoveExecutor(_moveData.Owner->GetGroup(), members,
                                                                         executor);
        if (!take(std::move(handle), executor)) return {};
        for (const auto& member : members) handles.Add(_skillContext->LockOwner(member));
        return executors;
    }
    for (const auto& member : members) {
        // Cleared so that the last member's executor can't pass for this one's when the resolver
        // sets none.
        executor = nullptr;
        auto handle = _dependencyResolver->GetSkillCharacterMoveExecutor(member, executor);
        if (take(std::move(handle), executor)) {
            handles.Add(_skillContext->LockOwner(member));
        } else if (member == _moveData.Owner) {
            // Execute takes the front executor for the owner's, so without his the others don't
            // start either. Another member without one is just left out and not locked.
            return {};
        }
    }
    return executors;
}

Task<> SkillCharacterMoveController::Execute(SkillBehaviorPlayerResult triggerResult, CancellationToken token,
                                             std::shared_ptr<SkillOwnerLocker> ownerLock) {
    // Declared before the scope checker and so destroyed after it: the moves are told to stop
    // before their executors and locks are let go.
    SkillDisposableCollection handles;
    const SkillBehaviorExecutorUtility::ScopeChecker end([this] { _cancellation.Cancel(); });
    auto runToken = CancellationTokenSource::Linked(_cancellation.Token(), token).Token();
    const auto members = CollectMembers();
    const auto executors = TakeExecutors(members, handles);
    if (executors.empty()) {
        _skillContext->SystemError(_instanceId.ToString() +
                                   " : Failed in an attempt to get move executor from owner character.");
        co_return;
    }

    std::vector<Task<>> preparations, visuals, moves;
    for (const auto& executor : executors)
        preparations.push_back(executor->Prepare(_moveData, _moveVisualizerData, runToken));
    // Waits out the preparations even after a cancellation, and throws only then, so that none is
    // still under way when the handles go.
    for (const auto& preparation : preparations) co_await wait::IgnoringCancellation(preparation);
    runToken.ThrowIfCancellationRequested();

    if (!_effectDefinition.BuffIds.empty()) {
        for (const auto& member : members) {
            if (member) handles.Add(member->ApplyBuffEffect(_effectDefinition.BuffIds));
        }
    }
    // The stop duration starts to count here, after the preparations, and covers the visuals as
    // well as the moves.
    runToken = ConvertToTimeoutToken(runToken);
    for (const auto& executor : executors) visuals.push_back(executor->PlayVisualizerAsync(runToken));
    for (const auto& executor : executors)
        moves.push_back(MoveAsync(executor, executor == executors.front(), runToken));

    co_await wait::IgnoringCancellation(moves.front());
    // Lets the warp's effect play out; otherwise the cancel below could cut it off.
    if (_moveData.Definition.MoveType == data::SkillCharacterMoveType::Warp &&
        _moveVisualizerData->Visual.Effect.WaitForPlayCompletion) {
        for (const auto& visual : visuals) co_await wait::IgnoringCancellation(visual);
    }
    if (!_endCheckTriggerId.empty()) {
        co_await _skillContext->WaitForPlayerState(_endCheckTriggerId,
                                                   SkillBehaviorPlayerStateType::Completed, runToken);
    }
    // Stops those who are still moving when the owner is done. They are awaited before the handles
    // are released, so that no executor is let go in mid-move.
    _cancellation.Cancel();
    for (const auto& move : moves) co_await wait::IgnoringCancellation(move);
    for (const auto& visual : visuals) co_await wait::IgnoringCancellation(visual);

    // The turn is an executor of its own on the context, not among the moves; without one the loop
    // is skipped.
    const auto turn = _skillContext->GetVariable<SkillOwnerRotationMediator>(SkillOwnerRotationMediator::Key);
    while (turn && turn->IsRunning()) co_await wait::Yield();
}

Task<> SkillCharacterMoveController::MoveAsync(Ptr<ISkillCharacterMoveExecutor> executor, bool isOwner,
                                               CancellationToken token) {
    const auto reports = executor->GrabMovePositionAsync(_moveData, isOwner, std::move(token));
    while (const auto report = co_await reports.Next()) {
        // The others' reports are still drawn, as that is what carries their moves on from frame
        // to frame.
        if (!isOwner) continue;
        _position = report->Position;
        // Ends the whole run, not just this move. The loop goes on until the executor notices the
        // cancelled token and closes the sequence.
        if (report->HitObjectFlag) _cancellation.Cancel();
    }
}

CancellationToken SkillCharacterMoveController::ConvertToTimeoutToken(const CancellationToken& token) const {
    const auto& move = _moveData.Definition;
    if (move.StopConditionType != data::SkillCharacterMoveStopConditionType::Duration ||
        move.StopDuration() <= 0) {
        return token;
    }
    // A source of its own, so that running out of time leaves _cancellation untouched. A duration
    // of 0 or less has already returned the token as it came, without a limit.
    const auto timeout = CancellationTokenSource::Linked(token, {});
    AsyncFlow::Run(CancelWhen(_skillContext->DelaySecond(move.StopDuration(), token), timeout));
    return timeout.Token();
}

// Runs on after ConvertToTimeoutToken has returned, so both are taken by value; references would
// dangle.
Task<> SkillCharacterMoveController::CancelWhen(Task<> delay, CancellationTokenSource source) {
    co_await std::move(delay);
    source.Cancel();
}

}  // namespace game::battle
