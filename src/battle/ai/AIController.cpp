/*
 * Runs an AI frame by frame. UpdateAI first asks whether the AI may act, then settles the target,
 * the battle state, the moves, the attacks and the idle action; the state follows from the target,
 * and the idle action waits for the battle to end. Default strategies sit in holders that ask back
 * for the name of the next one, while priority strategies displace the default moves but run along
 * with the default attacks. State flags steer or skip the steps. An agent must be bound before
 * strategies can be added, since they are handed it along with the controller.
 */
#include "battle/ai/AIController.h"

#include "framework/core/TimeEx.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/math/Random.h"

namespace game::battle {

namespace {

template <class T>
Ptr<IMoveStrategy> CurrentMove(const PriorityStrategy<IMoveStrategy>& priority, const T& defaults) {
    // Null when no default strategy is current either. The queries then give no distance or time
    // and count the move as completed and ended.
    return priority.HasPriorityStrategy() ? priority.PeekPriorityStrategy()
                                          : Ptr<IMoveStrategy>(defaults.CurrentStrategy());
}

}  // namespace

// ---- Binding

void BaseAIController::BindAgent(Ptr<IAIAgent> agent) {
    // Binding the same agent again keeps the default strategies; another agent starts without
    // them.
    if (agent == Agent) return;
    UnbindAgent();
    Agent = std::move(agent);
    // The callbacks hold a bare this, which is fine as the holders are members and don't outlive
    // it. They call virtual methods, so a subclass can choose the next strategy.
    _moves.Setup(
        [this] { return NextMoveStrategyName(); },
        [this](const std::string& current, const std::string& next) { OnChangeMoveStrategy(current, next); });
    _attacks.Setup([this] { return NextAttackStrategyName(); },
                   [this](const std::string& current, const std::string& next) {
                       OnChangeAttackStrategy(current, next);
                   });
}

void BaseAIController::UnbindAgent() {
    // Cleared first, so that a change reported while the strategies go finds no agent and isn't
    // passed on.
    Agent = nullptr;
    _moves.ClearStrategy();
    _attacks.ClearStrategy();
}

void BaseAIController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    UnbindAgent();
}

// ---- Target

AITargetInfo BaseAIController::CurrentTarget() const {
    if (!IsValidCurrentTarget()) return {};
    return {_targetInfo.Target, _targetInfo.Handle.Index(), _targetInfo.Handle.Offset()};
}

bool BaseAIController::SetCurrentTarget(Ptr<ITarget> target, bool force) {
    if (IsStateFlag(AIStateFlag::FixedTarget) && !force) return false;
    // Taken before the update overwrites it. If the old target has become invalid meanwhile, the
    // event shows an empty one.
    const auto old = CurrentTarget();
    if (_targetInfo.UpdateTarget(std::move(target), this) == UpdateTargetResult::Change) {
        _onChangeTarget.Raise({old, CurrentTarget()});
    }
    // True means that the target was accepted, even if it is the one already held; the event tells
    // of real changes.
    return true;
}

BaseAIController::UpdateTargetResult BaseAIController::TargetInfo::UpdateTarget(
    Ptr<ITarget> target, const Ptr<ITargetHolder>& holder) {
    target = ValidTarget(target);
    // The same life means the same target: its handle is refreshed, and it sees no leaving and
    // entering.
    if (target.GetLife() == Target.GetLife()) {
        Handle.UpdateIndex();
        return UpdateTargetResult::Keep;
    }
    // The old target must be told before it is overwritten, and only while it is still valid. The
    // new handle comes from the new target, or is a blank one when there is none.
    if (const auto left = ValidTarget(Target)) left->OnLeaveTarget(holder);
    Target = std::move(target);
    Handle = Target ? Target->OnEnterTarget(holder) : TargetHolderHandle();
    return UpdateTargetResult::Change;
}

void BaseAIController::ResetTarget(bool resetKeepTarget) {
    _targetInfo = {};
    // Otherwise the kept target stays, and UpdateAIInternal_State can let the battle run on for a
    // while.
    if (!resetKeepTarget) return;
    _keepInBattleTarget = nullptr;
    _keepInBattleTimer = -1;
}

Vector3 BaseAIController::HolderPosition() const { return GetTransform()->Position(); }

// ---- State

bool BaseAIController::IsStateFlag_TargetSearchable() const {
    // The ban wins, so searching can be forbidden for a time without touching the flag that allows
    // it.
    return IsStateFlag(AIStateFlag::TargetSearchable) && !IsStateFlag(AIStateFlag::TargetUnsearchable);
}

AutoReleaseHandle BaseAIController::AutoReleaseSetAIStateFlag(AIStateFlag flags) {
    // Made at the first call and then kept, so all handles come from one provider. It switches the
    // same bits as SetStateFlag, so a direct call can undo what a handle has set.
    if (!_stateFlagProvider) {
        _stateFlagProvider = std::make_shared<AutoReleaseFlagProvider<AIStateFlag>>(
            AutoValidationAdapter(this), [this](AIStateFlag flag) { SetStateFlag(flag, true); },
            [this](AIStateFlag flag) { SetStateFlag(flag, false); });
    }
    return _stateFlagProvider->CreateAutoRelease(flags);
}

AutoReleaseHandle BaseAIController::AutoReleaseStopDefaultMoveStrategy() {
    return TakeHandle(_stopDefaultMove, this);
}
AutoReleaseHandle BaseAIController::AutoReleaseStopDefaultAttackStrategy() {
    return TakeHandle(_stopDefaultAttack, this);
}

void BaseAIController::SetInBattle(bool isInBattle) {
    // The agent hears of changes only, though UpdateAIInternal_State calls this in nearly every
    // frame.
    if (isInBattle == IsStateFlag(AIStateFlag::InBattle)) return;
    SetStateFlag(AIStateFlag::InBattle, isInBattle);
    if (!IsNullOrInvalidAgent(Agent)) Agent->OnChangeInBattle(isInBattle);
}

void BaseAIController::SetHomePositionCurrentPosition() { _homePosition = GetTransform()->Position(); }

bool BaseAIController::IsOwnerDead() const {
    // Needs a bound agent, so callers check that first. An agent without an owner counts as
    // living.
    const auto owner = Agent->AIOwner();
    return owner && owner->TargetState().IsDead;
}

void BaseAIController::OnDeadStart() {
    CancelPriorityAttackStrategy();
    if (!IsStateFlag(AIStateFlag::MovableDead)) {
        CancelPriorityMoveStrategy();
        return;
    }
    // The filter picks what is cancelled: moves that aren't meant for the dead go, the others run
    // on.
    CancelPriorityMoveStrategy([](const IMoveStrategy& strategy) {
        return !strategy.IsStateFlag(MoveStrategyStateFlag::EnabledMovableDead);
    });
}

// ---- Strategies

bool BaseAIController::HasPriorityMoveStrategyByName(std::string_view name) const {
    return bool(FindPriorityMoveStrategyByName(name));
}
bool BaseAIController::HasPriorityAttackStrategyByName(std::string_view name) const {
    return bool(FindPriorityAttackStrategyByName(name));
}
Ptr<IMoveStrategy> BaseAIController::FindPriorityMoveStrategyByName(std::string_view name) const {
    return _priorityMoves.FindPriorityStrategyFirst(name);
}
Ptr<IAttackStrategy> BaseAIController::FindPriorityAttackStrategyByName(std::string_view name) const {
    return _priorityAttacks.FindPriorityStrategyFirst(name);
}
Ptr<IMoveStrategy> BaseAIController::PeekPriorityMoveStrategy() const {
    return _priorityMoves.PeekPriorityStrategy();
}
Ptr<IAttackStrategy> BaseAIController::PeekPriorityAttackStrategy() const {
    return _priorityAttacks.PeekPriorityStrategy();
}

bool BaseAIController::AddMoveStrategy(Ref<BaseMoveStrategy> strategy) {
    // Unlike the priority methods, this doesn't ask whether the owner is dead.
    if (!strategy || IsNullOrInvalidAgent(Agent)) return false;
    _moves.AddStrategy(strategy);
    strategy->SetInterface(Agent, this);
    return true;
}

bool BaseAIController::AddAttackStrategy(Ref<BaseAttackStrategy> strategy) {
    if (!strategy || IsNullOrInvalidAgent(Agent)) return false;
    _attacks.AddStrategy(strategy);
    strategy->SetInterface(Agent, this);
    return true;
}

bool BaseAIController::AddPriorityMoveStrategy(Ref<IMoveStrategy> strategy) {
    if (!strategy || IsNullOrInvalidAgent(Agent)) return false;
    // Either flag gets the strategy accepted. To run it for a dead owner, though, UpdateAI wants
    // MovableDead or IgnoreDead on the AI itself.
    const bool isMovableDead = IsStateFlag(AIStateFlag::MovableDead) ||
                               strategy->IsStateFlag(MoveStrategyStateFlag::EnabledMovableDead);
    if (IsOwnerDead() && !isMovableDead) return false;
    _priorityMoves.AddPriorityStrategy(strategy);
    strategy->SetInterface(Agent, this);
    return true;
}

bool BaseAIController::AddPriorityAttackStrategy(Ref<IAttackStrategy> strategy) {
    // The agent check must come before IsOwnerDead, which uses the agent.
    if (!strategy || IsNullOrInvalidAgent(Agent) || IsOwnerDead()) return false;
    _priorityAttacks.AddPriorityStrategy(strategy);
    strategy->SetInterface(Agent, this);
    return true;
}

bool BaseAIController::CancelPriorityMoveStrategy(const MoveFilter& filter) {
    return _priorityMoves.CancelPriorityStrategy(filter);
}
bool BaseAIController::CancelPriorityAttackStrategy(const AttackFilter& filter) {
    return _priorityAttacks.CancelPriorityStrategy(filter);
}

std::string_view BaseAIController::NextMoveStrategyName() const {
    // Having a home is enough: the name stays ToHome after the arrival too, until the position is
    // taken away.
    return _homePosition ? MoveStrategyName::ToHome : MoveStrategyName::Stop;
}

std::string_view BaseAIController::NextAttackStrategyName() const {
    // The first strategy in the holder's order that isn't waiting wins; when all wait, there is no
    // attack.
    for (const auto& [name, strategy] : _attacks.EnumerateStrategy()) {
        if (!strategy->IsInDelayTime()) return strategy->StrategyName();
    }
    return AttackStrategyName::None;
}

void BaseAIController::OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) {
    if (!IsNullOrInvalidAgent(Agent)) Agent->OnChangeMoveStrategy(currentName, newName);
}
void BaseAIController::OnChangeAttackStrategy(const std::string& currentName, const std::string& newName) {
    if (!IsNullOrInvalidAgent(Agent)) Agent->OnChangeAttackStrategy(currentName, newName);
}

// ---- Moves

std::optional<float> BaseAIController::MoveRemainingDistance() const {
    const auto move = CurrentMove(_priorityMoves, _moves);
    return move ? move->MoveRemainingDistance() : std::nullopt;
}
std::optional<float> BaseAIController::MoveRemainingTime() const {
    const auto move = CurrentMove(_priorityMoves, _moves);
    return move ? move->MoveRemainingTime() : std::nullopt;
}
bool BaseAIController::IsMoveCompleted() const {
    const auto move = CurrentMove(_priorityMoves, _moves);
    return !move || move->IsCompleted();
}
bool BaseAIController::IsMoveEnd() const {
    const auto move = CurrentMove(_priorityMoves, _moves);
    return !move || move->IsEnd();
}

std::optional<float> BaseAIController::TryCalcMoveBrakingSpeedRate(const MoveBrakingParam& param,
                                                                   float radius) const {
    const auto distance = MoveRemainingDistance();
    return distance ? std::optional(param.CalcSpeedRate(*distance, radius)) : std::nullopt;
}

void BaseAIController::ClearMoveStuck() {
    if (_moveStuckChecker) _moveStuckChecker->ClearStuck();
}

std::unique_ptr<world::MoveStuckChecker> BaseAIController::CreateMoveStuckChecker() const {
    return std::make_unique<world::MoveStuckChecker>(GameConfigParam::MoveStuckCheckerParam_Default);
}

void BaseAIController::WatchProgress(bool isMoving) {
    // Whoever stands still on purpose isn't stuck, so each stop wipes what the checker has
    // gathered.
    if (!isMoving) return ClearMoveStuck();
    // Made at the first move. A constructor couldn't do it, as the virtual call wouldn't reach a
    // subclass there.
    if (!_moveStuckChecker) _moveStuckChecker = CreateMoveStuckChecker();
    _moveStuckChecker->CheckUpdateStuck(GetTransform()->Position());
}

// ---- The frame

UpdateAIResultFlag BaseAIController::UpdateAI() {
    if (IsNullOrInvalidAgent(Agent)) {
        UpdateAIInternal_Invalid();
        return UpdateAIResultFlag::IgnoreMove;
    }
    const auto refusal = UpdateAIInternal_Preprocess();
    if (HasAny(refusal, UpdateAIResultFlag::Invalid)) {
        // The state is still updated, so that a battle can run out while the AI is refused.
        // Target, attack and idle steps are left out.
        UpdateAIInternal_State();
        UpdateAIInternal_Invalid();
        return refusal;
    }
    // The target goes first because the state depends on it in the same frame.
    UpdateAIInternal_Target();
    UpdateAIInternal_State();
    const auto result = UpdateAIInternal_Move();
    UpdateAIInternal_Attack();
    UpdateAIInternal_Idle();
    return result;
}

UpdateAIResultFlag BaseAIController::UpdateAIInternal_Preprocess() {
    constexpr auto standsStill = WithFlags(UpdateAIResultFlag::Invalid, UpdateAIResultFlag::IgnoreMove);
    if (IsStateFlag(AIStateFlag::Invalid)) return standsStill;
    // A living owner, or a dead one with IgnoreDead, gets the normal frame.
    if (!IsOwnerDead() || IsStateFlag(AIStateFlag::IgnoreDead)) return {};
    if (!IsStateFlag(AIStateFlag::MovableDead)) return standsStill;
    // The dead owner's moves run right here. Invalid is added to their result so that UpdateAI
    // stops afterwards and doesn't move a second time.
    return WithFlags(UpdateAIInternal_DeadMove(), UpdateAIResultFlag::Invalid);
}

void BaseAIController::UpdateAIInternal_Target() {
    if (!IsStateFlag_TargetSearchable()) return;
    // A fixed target isn't searched for; only its index is refreshed.
    if (IsStateFlag(AIStateFlag::FixedTarget)) return UpdateCurrentTarget();

    // IsStateFlag is true for any of the flags given, so one of the two is enough.
    const bool isSearchForced =
        IsStateFlag(WithFlags(AIStateFlag::ForceSearchTarget, AIStateFlag::OnceSearchTarget));
    const bool isTargetAlive = IsValidCurrentTarget() && !_targetInfo.Target->TargetState().IsDead;
    // In battle a living target is kept. Out of battle, or once it is dead, a search runs in each
    // frame.
    if (IsStateFlag(AIStateFlag::InBattle) && !isSearchForced && isTargetAlive) return UpdateCurrentTarget();

    SetCurrentTarget(Agent->SearchTarget());
    // Used up by one search, whatever it found. ForceSearchTarget stays and searches again in the
    // next frame.
    SetStateFlag(AIStateFlag::OnceSearchTarget, false);
}

void BaseAIController::UpdateAIInternal_State() {
    if (IsValidCurrentTarget()) {
        // A negative timer means that it isn't running.
        _keepInBattleTimer = -1;
        _keepInBattleTarget = _targetInfo.Target;
        return SetInBattle(true);
    }
    // Lets the battle outlast its target. With 3 seconds and a target lost at 10, the first frame
    // without it notes 10, later ones return, and from 13 on the battle ends. If the kept target
    // has become invalid itself, the battle ends at once.
    if (!IsNullOrInvalidTarget(_keepInBattleTarget)) {
        if (_keepInBattleTimer < 0) {
            _keepInBattleTimer = TimeEx::GameTime();
            return;
        }
        if (TimeEx::GameTime() - _keepInBattleTimer < KeepInBattleTime) return;
        _keepInBattleTarget = nullptr;
    }
    _keepInBattleTimer = -1;
    SetInBattle(false);
}

void BaseAIController::UpdateAIInternal_Idle() {
    constexpr auto isBusy = WithFlags(AIStateFlag::InBattle, AIStateFlag::IgnoreIdleAction);
    if (IsNullOrInvalidAgent(Agent) || IsStateFlag(isBusy) || Agent->IsMoving()) {
        // The start time stays, so after an interruption the wait is drawn from the full range and
        // not as a first one.
        _idleProcessInterval.reset();
        return;
    }
    // No start time means that nothing was drawn yet. With 3 to 7 seconds set, the first wait
    // starts from 0, and later ones last at least 3.
    if (!_idleProcessInterval || !_idleProcessStartTime) {
        // The first idle action comes early.
        _idleProcessInterval = _idleProcessStartTime
                                   ? Random::Range(IdleProcessInterval.Min, IdleProcessInterval.Max)
                                   : Random::Range(0.0f, IdleProcessInterval.Length());
        _idleProcessStartTime = TimeEx::GameTime();
    }
    if (TimeEx::GameTime() - *_idleProcessStartTime < *_idleProcessInterval) return;
    Agent->OnAIAction(AIActionType::IdleAction);
    // Makes the next idle frame draw a new wait, counted from then.
    _idleProcessInterval.reset();
}

UpdateAIResultFlag BaseAIController::UpdateAIInternal_MoveInternal(bool isDead) {
    // The strategies aren't run at all, and the stuck checker keeps what it has.
    if (IsStateFlag(AIStateFlag::IgnoreMove)) return UpdateAIResultFlag::IgnoreMove;
    WorkList<AIStrategyExecute_Move> moves;
    bool isMoving = CollectMoves(*moves);
    for (const auto& move : moves) {
        Agent->OnMoveAction(move);
        // A stop among the actions overrules a strategy that wants to go on, so standing still
        // isn't taken for being stuck.
        if (move.ActionType == AIMoveActionType::Stop) isMoving = false;
    }
    WatchProgress(isMoving);
    return {};
}

bool BaseAIController::CollectMoves(std::vector<AIStrategyExecute_Move>& moves) {
    const auto priority = _priorityMoves.ExecuteStrategy(moves);
    if (priority != PriorityStrategyExecuteResult::EmptyPriority) {
        // While priority strategies have the turn, no default one is current; the holder picks
        // again once they are gone.
        _moves.ChangeCurrentStrategy({});
        return priority == PriorityStrategyExecuteResult::ExecuteContinue;
    }
    if (IsStopDefaultMove()) {
        // The stop is sent as an action, since without one the agent wouldn't be told to end its
        // last move.
        moves.push_back(AIMoveAction::Create_Stop());
        return false;
    }
    moves.push_back(_moves.ExecuteStrategy());
    // Asked after the execution, which may have changed the current strategy.
    return _moves.CurrentStrategy() && !_moves.CurrentStrategy()->IsEnd();
}

void BaseAIController::UpdateAIInternal_Attack() {
    if (IsStateFlag(AIStateFlag::IgnoreAttack)) return;
    WorkList<AIStrategyExecute_Attack> attacks;
    _priorityAttacks.ExecuteStrategy(*attacks);
    // The default attack is added even when priority attacks ran, unlike with moves.
    if (!IsStopDefaultAttack()) attacks->push_back(_attacks.ExecuteStrategy());
    for (const auto& attack : attacks) {
        // A strategy may have nothing to do in this frame; then it doesn't ask for a new target
        // either.
        if (!attack.AttackActionMany) continue;
        for (const auto& action : *attack.AttackActionMany) Agent->OnAttackAction(action);
        // Has UpdateAIInternal_Target search once more in the next frame, even in battle with a
        // living target, so the AI may switch after an attack.
        SetStateFlag(AIStateFlag::OnceSearchTarget, true);
    }
}

}  // namespace game::battle
