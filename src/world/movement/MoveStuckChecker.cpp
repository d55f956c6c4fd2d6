/*
 * Keeps an anchor position with a start time and reports a mover that hasn't left the range around
 * that anchor before the timeout; the flags choose the clock and whether height counts.
 */
#include "world/movement/MoveStuckChecker.h"

#include "framework/core/TimeEx.h"
#include "platform/task/Time.h"

namespace game::world {

float MoveStuckChecker::GetCurrentTime() const {
    return Has(MoveStuskCheckerOptionFlag::UseRealTime) ? static_cast<float>(Time::SinceStart())
                                                        : TimeEx::GameTime();
}

Vector3 MoveStuckChecker::GetPositionDifference(const Vector3& from, const Vector3& to) const {
    const Vector3 difference = to - from;
    return Has(MoveStuskCheckerOptionFlag::UsePositionY) ? difference
                                                         : Vector3{difference.x, 0, difference.z};
}

bool MoveStuckChecker::CheckUpdateStuck(const Vector3& currentPosition) {
    const float now = GetCurrentTime();
    // The anchor stays put during small steps, so slow progress adds up: with a range of 1 and
    // steps of 0.4, the third step (1.2) starts the time anew.
    if (!_position || GetPositionDifference(*_position, currentPosition).Magnitude() > _param.StuckRange) {
        _position = currentPosition;
        _startTime = now;
        return false;
    }
    if (now - _startTime <= _param.Timeout) return false;
    // The anchor is kept, so a mover that still doesn't leave is reported again after another
    // timeout.
    _startTime = now;
    return IsStuck = true;
}

void MoveStuckChecker::ClearStuck() {
    IsStuck = false;
    _position.reset();
    _startTime = -1;
}

}  // namespace game::world
