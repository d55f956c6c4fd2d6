#include "battle/ai/PartyMoveState.h"

#include "battle/mapgen/InGameNavMesh.h"
#include "framework/core/TimeEx.h"

namespace game::battle {

void PartySubStateMoveStrategy::TouchTimingDisposable::SetEscapeModeDisposable(AutoReleaseHandle handle) {
    if (_escapeMode) _escapeMode->Dispose();
    _escapeMode = std::move(handle);
}

void PartySubStateMoveStrategy::TouchTimingDisposable::Dispose() {
    for (const auto& each : std::exchange(_handles, {})) each->Dispose();
    SetEscapeModeDisposable(nullptr);
}

void PartySubStateMoveStrategy::Initialize(PartyStateStrategy& stateStrategy,
                                           Ptr<IPartySubStateMoveStrategyAgent> agent,
                                           Ptr<IPartyAIStateRequestReceiver> requestReceiver,
                                           Ptr<ITapFlagEffect> tapFlagEffect,
                                           Ptr<IActionTargetListProcessor> actionTargetListProcessor,
                                           Ptr<IVirtualPadEventProvider> virtualPadEventProvider) {
    _agent = std::move(agent);
    _requestReceiver = std::move(requestReceiver);
    _tapFlagEffect = std::move(tapFlagEffect);
    _actionTargets = std::move(actionTargetListProcessor);
    virtualPadEventProvider->EventAction().Subscribe(
        this, [this](const VirtualPadPartyMoveEventData& data) { OnVirtualPad(data); });
    stateStrategy.AddSubStrategy(this);
}

// ---- The stay

void PartySubStateMoveStrategy::OnEnterSubState(const std::string&, const std::any&,
                                                Disposables& disposables) {
    disposables.push_back(_touchTiming);
    disposables.push_back(_agent->StartMoveMode());
    UpdateTargetPosition(_targetPosition, false);
}

PartyAIStrategyCommand PartySubStateMoveStrategy::OnUpdateSubState() {
    if (_tapFlagEffect->IsBuilt() && _agent->IsArriveAtFlagPoint(_tapFlagEffect->CurrentPosition())) {
        _tapFlagEffect->ClearFlag(false);
    }
    if (_agent->IsMoveCompleted() && _touchTiming->IsDisposed()) {
        _requestReceiver->Request(PartyAISearchStateType::Action);
    }
    return {};
}

void PartySubStateMoveStrategy::OnExitSubState(const std::string&) {
    if (_tapFlagEffect) _tapFlagEffect->ClearFlag(false);
}

// ---- Goals

void PartySubStateMoveStrategy::SetTargetPosition(const Vector3& position, bool showFlag) {
    if (!IsEnd() || !_agent->IsSearchable()) return;
    const auto touch = CalcAvailableTouchPosition(position, _agent->CurrentPosition());
    SearchTargets(touch);
    RequestMoveToTargetPosition(touch, [this] { _tapFlagEffect->ClearFlag(false); });
    if (showFlag && _agent->IsShowFlagVisual()) {
        _tapFlagEffect->ShowFlagBuildPoint(touch, _agent->SearchLength(), _currentTargets);
        _tapFlagEffect->ConfirmFlagBuildPoint(true);
    }
    UpdateActionTargetList();
}

Vector3 PartySubStateMoveStrategy::CalcAvailableTouchPosition(const Vector3& next,
                                                              const Vector3& current) const {
    const auto& player = InGameNavMeshHelper::Player();
    const auto path = player.CalculatePath(current, next);
    if (!path || path->status != NavMeshPathStatus::Partial) return next;
    return player
        .CalcPathPartialPositionStrictly(
            current, next, NavMeshAreaMaskName::BREAKABLE,
            [this](auto&, const Vector3& from, const Vector3& to) -> std::optional<Vector3> {
                const auto obstacle = _agent->FindBreakableObject(from, to);
                return IsNullOrInvalidTarget(obstacle) ? std::nullopt
                                                       : std::optional(obstacle->TargetPosition());
            })
        .value_or(next);
}

void PartySubStateMoveStrategy::SearchTargets(const Vector3& position) {
    _currentTargets.clear();
    _agent->SearchTapTargets(position, _currentTargets);
    _searchPosition = position;
    _searchLength = _agent->SearchLength();
}

void PartySubStateMoveStrategy::UpdateActionTargetList() {
    _actionTargets->DisposeActionTargetList();
    if (_currentTargets.empty()) return;
    _actionTargets->SetActionTargetList(_currentTargets, _searchPosition, _searchLength);
}

void PartySubStateMoveStrategy::RequestMoveToTargetPosition(const Vector3& position,
                                                            std::function<void()> onChangeFailed) {
    _targetPosition = position;
    _agent->Move(position, MoveFormationType::Start);
    _requestReceiver->Request(PartyAISearchStateType::Move, {}, true,
                              [onChangeFailed](const std::string&) { onChangeFailed(); });
}

void PartySubStateMoveStrategy::UpdateTargetPosition(const Vector3& position, bool fromPad) {
    if (IsEnd()) return;
    _targetPosition = position;
    _agent->Move(position, fromPad ? MoveFormationType::ForceMove : MoveFormationType::Update);
}

// ---- Touches

void PartySubStateMoveStrategy::OnVirtualPad(const VirtualPadPartyMoveEventData& data) {
    const auto party = _agent->CurrentPosition();
    switch (data.State) {
        case VirtualPadState::None:
            return;
        case VirtualPadState::Down:
            return BeginFlagMove(party, data.GroundPosition);
        case VirtualPadState::NonDragUp:
            if (data.GroundPosition) MoveFlag(*data.GroundPosition);
            return EndTouch(true, true, false);
        case VirtualPadState::Drag:
            return DragMove(party, party + Vector3{data.DragVec.x, 0, data.DragVec.y} * 10);
        case VirtualPadState::Up:
            MoveFlag(party);
            return EndTouch(true, false, true);
        case VirtualPadState::Cancel:
            MoveFlag(party);
            return EndTouch(false, false, true);
    }
    throw ArgumentOutOfRangeException("The virtual pad has no such state");
}

void PartySubStateMoveStrategy::BeginFlagMove(const Vector3& movePoint,
                                              const std::optional<Vector3>& touchPoint) {
    ReleaseDragDash();
    if (touchPoint) {
        SearchTargets(*touchPoint);
        if (_agent->IsShowFlagVisual()) {
            _tapFlagEffect->ShowFlagBuildPoint(*touchPoint, _agent->SearchLength(), _currentTargets);
        }
    }
    _touchTiming->Dispose();
    _touchTiming->Add(std::make_shared<AutoReleaseObjectBinder>());  // the touch lasts
    _touchTiming->SetEscapeModeDisposable(_agent->StartEscapeMode());
    RequestMoveToTargetPosition(movePoint, [this] {
        _tapFlagEffect->ClearFlag(false);
        _touchTiming->Dispose();
    });
}

void PartySubStateMoveStrategy::MoveFlag(const Vector3& position) {
    SearchTargets(position);
    _tapFlagEffect->UpdateFlagBuildPoint(position, _currentTargets);
    UpdateTargetPosition(position, false);
}

// Nobody strikes while he runs. But a finger that leads nowhere, since enemies or a wall bar the way, holds
// nobody back from those who stand in reach. The party trembles there by more than half a unit. From time to
// time it tries the way again. Whom a blow has stopped goes on as soon as he can.
bool PartySubStateMoveStrategy::IsAtBay(const Vector3& partyPosition, const Vector3& direction) {
    constexpr float c_step = 1, c_sameWay = 0.8f, c_patience = 0.3f, c_nextTry = 1.5f;
    if ((partyPosition - _dragPosition).Magnitude() > c_step ||
        Vector3::Dot(direction, _dragDirection) < c_sameWay || _dragTime > c_nextTry || _agent->IsStopped()) {
        _dragPosition = partyPosition;
        _dragDirection = direction;
        _dragTime = 0;
    }
    _dragTime += TimeEx::GameDeltaTime();
    if (_dragTime < c_patience) return false;
    _touchTiming->SetEscapeModeDisposable(nullptr);
    return _agent->QueryTargetInAttackRange();
}

void PartySubStateMoveStrategy::DragMove(const Vector3& partyPosition, const Vector3& goal) {
    if (IsAtBay(partyPosition, (goal - partyPosition).Normalized())) return;
    if (IsEnd()) BeginFlagMove(goal, std::nullopt);
    if (!_dragDash) {
        _dragDash = _agent->StartDragDashMode();
        _touchTiming->Add(_dragDash);
    }
    if (_agent->IsSearchable() && _agent->IsMovable()) {
        _touchTiming->SetEscapeModeDisposable(_agent->StartEscapeMode());
    }
    SearchTargets(partyPosition);
    _tapFlagEffect->ConfirmFlagBuildPoint(false);
    UpdateTargetPosition(goal, true);
}

void PartySubStateMoveStrategy::EndTouch(bool isConfirmed, bool showFlag, bool isDragging) {
    _tapFlagEffect->ConfirmFlagBuildPoint(showFlag);
    if (isConfirmed) {
        UpdateActionTargetList();
        UpdateTargetPosition(_targetPosition, isDragging);
    }
    _touchTiming->Dispose();
    ReleaseDragDash();
    _dragDirection = {};
}

void PartySubStateMoveStrategy::ReleaseDragDash() {
    if (const auto held = std::exchange(_dragDash, nullptr)) held->Dispose();
}

}  // namespace game::battle
