/*
 * Computes the angle of a timed turn from the elapsed game time, which a loop begun by OnStart
 * advances with each fixed step, and keeps the last reported position of a flying object together
 * with its state.
 */
#include "battle/skills/OwnerMediators.h"

#include <algorithm>

#include "framework/async/AsyncFlow.h"
#include "framework/core/TimeEx.h"

namespace game::battle {

SkillOwnerRotationMediator::SkillOwnerRotationMediator(
    float startAngle, float rotateTime, float targetAngle,
    data::SkillSequenceStartConditionDefinition startConditionDefinition)
    : Implements(std::move(startConditionDefinition)),
      _startAngle(startAngle),
      _rotateTime(rotateTime),
      _targetAngle(targetAngle) {}

float SkillOwnerRotationMediator::GetCurrentAngle() const {
    if (!_isRunning || _rotateTime <= 0) return _startAngle + _targetAngle;
    // The target is relative to the start: from 30 by 90 in a time of 0.5 gives 75 at 0.25 and
    // ends at 120.
    return _startAngle + _targetAngle * std::clamp(_elapsedTime / _rotateTime, 0.0f, 1.0f);
}

void SkillOwnerRotationMediator::OnStart(CancellationToken token) {
    _elapsedTime = 0;
    // A start during a turn only rewinds it; a second loop would count each step twice.
    if (!std::exchange(_isRunning, true)) AsyncFlow::Run(Turn(std::move(token)));
}

Task<> SkillOwnerRotationMediator::Turn(CancellationToken token) {
    while (_isRunning) {
        co_await wait::Yield(LoopTiming::FixedUpdate, token);
        _elapsedTime += TimeEx::GameFixedDeltaTime();
        if (_elapsedTime >= _rotateTime) _isRunning = false;
    }
}

void SkillOwnerPositionMediator::SetPosition(const Vector3& position) {
    _position = position;
    // A position that comes after the completion is still stored, but does not bring the state
    // back to Running.
    if (_currentState == ConnectSequenceState::Wait) _currentState = ConnectSequenceState::Running;
}

void SkillOwnerPositionMediator::SetComplete(const Vector3& position) {
    _position = position;
    _currentState = ConnectSequenceState::Completed;
}

}  // namespace game::battle
