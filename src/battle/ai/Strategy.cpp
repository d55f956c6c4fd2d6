/*
 * Keeps the life cycle that strategies share and tells their events about it. AsSetup stores the
 * parameters and signs the strategy up with their cancellator; afterwards two flags, completed and
 * canceled, decide whether a cancellation still takes effect and what the exit reports. Beside it
 * stand the group cancellator, a timer and the range test from the owner's place.
 */
#include "battle/ai/Strategy.h"

#include <algorithm>

#include "framework/core/TimeEx.h"

namespace game::battle {

bool StrategyCancellator::AddStrategy(Ptr<ICancelStrategy> strategy) {
    if (!strategy || std::ranges::find(_strategies, strategy) != _strategies.end()) return false;
    _strategies.push_back(std::move(strategy));
    return true;
}

void StrategyCancellator::Cancel() {
    // The flag is set before the loop, so a strategy that calls back in here returns at once; the
    // copy below lets it add others without breaking the iteration.
    if (std::exchange(_isCancel, true)) return;
    for (const auto& strategy : std::vector(_strategies)) {
        if (strategy) strategy->Cancel();
    }
}

// Counts from now and does not add up: a delay of 2 set at time 10 lasts until just before 12,
// whatever was set earlier.
void StrategyTimer::UpdateTimer(float delayTime) { _endTime = TimeEx::GamePlayTime() + delayTime; }
bool StrategyTimer::IsInTime() const { return _endTime >= 0 && TimeEx::GamePlayTime() < _endTime; }

int64_t StrategyCore::UID() {
    // 0 stands for not assigned yet, so numbers start at 1 and are handed out on first use.
    static int64_t s_lastUID = 0;
    return _uid ? _uid : _uid = ++s_lastUID;
}

const std::string& StrategyCore::DefaultStrategyName() const {
    static const std::string s_none;
    return s_none;
}

void StrategyCore::SetInterface(Ptr<IAIAgent> agent, Ptr<IAIController> controller) {
    Agent = std::move(agent);
    Controller = std::move(controller);
}

void StrategyCore::AsSetup(std::shared_ptr<const StrategyParam_Base> param) {
    // Owns the object that the raw Param of StrategyOf points to, so it must be held as long as
    // that is read.
    BaseParam = std::move(param);
    _events = BaseParam ? BaseParam->EventParam : StrategyEventParam();
    AddCancellator(_events.Cancellator.get());
}

bool StrategyCore::AddCancellator(StrategyCancellator* cancellator) {
    return cancellator && !_isCompleted && !_isCanceled && cancellator->AddStrategy(this);
}

world::Range StrategyCore::OwnerRange() const {
    const auto owner = IsNullOrInvalidAgent(Agent) ? nullptr : ValidTarget(Agent->AIOwner());
    return owner ? owner->TargetRange() : world::Range();
}

Vector3 StrategyCore::OwnerPosition() const {
    const auto owner = IsNullOrInvalidAgent(Agent) ? nullptr : ValidTarget(Agent->AIOwner());
    return owner ? owner->TargetPosition() : Vector3::Zero;
}

bool StrategyCore::IsInRange(const world::Range& ownRange, const world::Range& otherRange,
                             const Vector3& otherPosition) const {
    if (!ownRange.IsValidRange() || !otherRange.IsValidRange()) return false;
    const auto position = OwnerPosition();
    const auto isBox = [](const world::Range& range) {
        return range.RangeType() == world::RangeType::Rectangle;
    };
    // A box stays with its anchor, so the other shape moves in its place.
    if (isBox(ownRange)) {
        // Keeps the offset between the two: with the owner at x 10, the other at 13 and the anchor
        // at 2, the other is tested at 13 - 10 + 2 = 5.
        return world::RangeHelper::CheckCollision(
            ownRange, otherRange, {{}, otherPosition - position + ownRange.Anchor()->Position()});
    }
    if (isBox(otherRange)) {
        return world::RangeHelper::CheckCollision(
            ownRange, otherRange, {{}, position - otherPosition + otherRange.Anchor()->Position()});
    }
    return world::RangeHelper::CheckCollision(ownRange, otherRange, {position, otherPosition});
}

void StrategyCore::OnEnterStrategy() {
    if (_events.EnterAction) _events.EnterAction();
}

void StrategyCore::OnExitStrategy() {
    if (!_events.ExitAction) return;
    // Both flags can be set, as SetCompleted does not look at the cancellation; the exit then
    // counts as cancelled.
    _events.ExitAction(_isCanceled    ? ExitStrategyType::Cancel
                       : _isCompleted ? ExitStrategyType::Completed
                                      : ExitStrategyType::Running);
}

void StrategyCore::SetCompleted() {
    // Set before the callbacks, so that a Cancel from one of them is refused.
    _isCompleted = true;
    OnCompleted();
}

void StrategyCore::ClearCompleted() {
    _isCompleted = false;
    OnClearCompleted();
}

bool StrategyCore::Cancel() {
    if (_isCompleted) return false;
    // Repeated calls return true as well, but only the first runs OnCancel.
    if (!std::exchange(_isCanceled, true)) OnCancel();
    return true;
}

void StrategyCore::OnCompleted() {
    if (_events.CompletedAction) _events.CompletedAction();
    OnEnd(EndStrategyType::Completed);
}

void StrategyCore::OnClearCompleted() {
    if (_events.ClearCompletedAction) _events.ClearCompletedAction();
}

void StrategyCore::OnEnd(EndStrategyType type) {
    if (_events.EndAction) _events.EndAction(type);
}

}  // namespace game::battle
