/*
 * Runs moves that fade out by themselves. Set and Add put a move on the list, and Update, meant
 * for once a frame, advances each one and adds its step to one of two sums, with or without links,
 * which GetVelocity reads until the next Update. Whether a move fades out or is cancelled, it
 * passes through End, which tells its callback.
 */
#include "world/movement/ContinuationMove.h"

#include "framework/collections/CollectionHelper.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"

namespace game::world {

bool ContinuationMove::ActiveParam::Update(Vector3& outVector) {
    const Vector3 next =
        MathUtility::CustomSmoothDamp(_velocity, Vector3::Zero, _internalVelocity, _stopTime);
    // Without the flag the step is what the velocity lost: 10, 6, 3 gives steps of 4 and 3, which
    // add up towards the 10 asked for. With it, 10 over 0.02 seconds gives 0.2.
    outVector = HasAny(Flags, ContinuationMoveFlag::VelocityByDeltaTime) ? _velocity * TimeEx::GameDeltaTime()
                                                                         : _velocity - next;
    _velocity = next;
    // Both are tested because a step can be tiny while much speed is left. Once both are below the
    // limit, the last small step is dropped.
    if (outVector.Magnitude() >= _stopAmount || next.Magnitude() >= _stopAmount) return true;
    outVector = Vector3::Zero;
    End(ContinuationMoveStopType::Completed);
    return false;
}

void ContinuationMove::ActiveParam::End(ContinuationMoveStopType type) {
    _velocity = _internalVelocity = Vector3::Zero;
    // The callback is taken out before it runs, so a CancelAll from inside it can't call it a
    // second time.
    if (const auto onStop = std::exchange(_onStop, nullptr)) onStop(type);
}

bool ContinuationMove::Refuse(const OnStop& onStop, ContinuationMoveFlag flags) const {
    if (!_autoReleaseProvider_Disable || !_autoReleaseProvider_Disable->HasEnter()) return false;
    if (onStop && HasAny(flags, ContinuationMoveFlag::CallStopEvenDisable))
        onStop(ContinuationMoveStopType::Disable);
    return true;
}

bool ContinuationMove::Set(const Vector3& velocity, float stopTime, float stopAmount, OnStop onStop,
                           ContinuationMoveFlag flags) {
    // Checked before CancelAll, so a refused Set leaves the running moves alone. Add checks again,
    // as a cancelled move's callback may have disabled moves meanwhile.
    if (Refuse(onStop, flags)) return false;
    CancelAll();
    return Add(velocity, stopTime, stopAmount, std::move(onStop), flags);
}

bool ContinuationMove::Add(const Vector3& velocity, float stopTime, float stopAmount, OnStop onStop,
                           ContinuationMoveFlag flags) {
    if (Refuse(onStop, flags)) return false;
    _activeList.push_back(
        std::make_shared<ActiveParam>(velocity, stopTime, stopAmount, std::move(onStop), flags));
    return true;
}

void ContinuationMove::CancelAll() {
    const auto cancelled = std::exchange(_activeList, {});  // whoever hears of it may begin a new move
    for (const auto& move : cancelled) move->Cancel();
}

void ContinuationMove::Clear() {
    CancelAll();
    _velocities = {};
}

void ContinuationMove::Update() {
    _velocities = {};
    // The body erases from the list it walks, and callbacks may add to it, so a plain range-for
    // would not do here.
    ForeachCollection(_activeList, [this](const std::shared_ptr<ActiveParam>& move) {
        Vector3 velocity;
        if (!move->Update(velocity)) {
            std::erase(_activeList, move);
            return;
        }
        const auto type = HasAny(move->Flags, ContinuationMoveFlag::WithoutLink)
                              ? MoveVelocityType::WithoutLink
                              : MoveVelocityType::WithLink;
        _velocities[static_cast<size_t>(type)] += velocity;
    });
}

bool ContinuationMove::HasVelocity() const {
    // A move counts from the moment it is added, before its first Update; after CancelAll, this
    // frame's sums still count until they are reset.
    return !_activeList.empty() || GetVelocity(MoveVelocityType::WithLink) != Vector3::Zero ||
           GetVelocity(MoveVelocityType::WithoutLink) != Vector3::Zero;
}

AutoReleaseHandle ContinuationMove::AutoReleaseDisable() {
    // Made at the first request; until then Refuse takes the missing provider as enabled. It needs
    // no callback, since Refuse asks HasEnter each time.
    if (!_autoReleaseProvider_Disable)
        _autoReleaseProvider_Disable = std::make_shared<AutoReleaseProvider<>>(nullptr);
    return _autoReleaseProvider_Disable->CreateAutoRelease();
}

}  // namespace game::world
