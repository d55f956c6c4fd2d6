/*
 * Chooses where the party goes in auto mode and keeps the choice in _targetInfo. UpdateState
 * clears it while auto mode is off or paused, keeps a target that is still valid and otherwise
 * calls UpdateTarget. That compares the best field object, enemy and hide target, each picked by
 * Nearest with the navigator's distances, and falls back to a point of the route. Initialize must
 * come before the first active update, as party, navigator and target collection are used without
 * a null check; the hide target collection may be null.
 */
#include "battle/ai/AutoModeProcessor.h"

#include "battle/field/FieldObjectManager.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/core/TimeEx.h"
#include "platform/collection/ScratchList.h"

namespace game::battle {

namespace {

constexpr float c_targetPositionRange = 1;  // within which a point of the route is reached

bool IsLivingTarget(const Ptr<ITarget>& target) {
    return !IsNullOrInvalidTarget(target) && !target->TargetState().IsDead;
}

}  // namespace

void AutoModeProcessor::Initialize(Ptr<IAutoModeParty> party, Ptr<IAutoModeTargetCollection> targetCollection,
                                   Ptr<IAutoModeRouteNavigator> autoModeRouteNavigator,
                                   Ptr<IAutoModeTargetCollection> hideTargetCollection) {
    _party = std::move(party);
    _targetCollection = std::move(targetCollection);
    _routeNavigator = std::move(autoModeRouteNavigator);
    _hideTargetCollection = std::move(hideTargetCollection);
}

void AutoModeProcessor::OnDestroyed() {
    _sleepDisable = nullptr;
    CancellationComponent::OnDestroyed();
}

// ---- Switches

void AutoModeProcessor::SetActive(bool active) {
    if (active == IsActive()) return;
    SetFlag(AutoModeFlag::Active, active);
    // SetFlag clears the target only while auto mode is active, which it no longer is at this
    // point.
    if (!active) _targetInfo = {};
}

void AutoModeProcessor::SetFlag(AutoModeFlag flags, bool val) {
    Flags = WithFlags(Flags, flags, val);
    ClearTargetInfo();
    // The new handle is created before the assignment drops the old one, so changing another flag
    // while active leaves no gap.
    _sleepDisable = IsActive() ? AutoReleaseScreenNeverSleep() : nullptr;
}

void AutoModeProcessor::ClearTargetInfo() {
    if (IsActive()) _targetInfo = {};
}

// ---- The target

bool AutoModeProcessor::TargetInfo::IsValid() const {
    // A point has no life that could end; whether it has been reached or become unusable is for
    // IsPointLeft to decide.
    if (Kind == TargetKind::Position) return true;
    if (Kind != TargetKind::FieldObject) return IsLivingTarget(Target);
    const auto object = GetFieldObjectController(Target);
    return object && object->IsValidHit();
}

std::optional<Vector3> AutoModeProcessor::TargetInfo::TargetPosition() const {
    if (!IsValid()) return std::nullopt;
    return Kind == TargetKind::Position ? Position : Target->TargetPosition();
}

Ptr<ITarget> AutoModeProcessor::TargetEnemy() const {
    return _targetInfo.Kind == TargetKind::Enemy && _targetInfo.IsValid() ? _targetInfo.Target : nullptr;
}

void AutoModeProcessor::UpdateState() {
    if (!IsActive() || _pauseRemainingTime > 0) {
        // The pause runs down only here. With 0.05 s left and a frame of 0.1 s it becomes 0, yet
        // this frame still has no target; the search resumes with the next update.
        _pauseRemainingTime = std::max(0.0f, _pauseRemainingTime - TimeEx::GameDeltaTime());
        _targetInfo = {};
    } else if (_targetInfo.Kind == TargetKind::Position || !_targetInfo.IsValid()) {
        // A valid enemy or object is kept without a new search, even if a better one appears. A
        // point is looked at again in each update.
        UpdateTarget();
    }
}

bool AutoModeProcessor::IsPointLeft(const Vector3& currentPosition) const {
    // Only the party's height is dropped, so points of the route are expected at y 0. A party at
    // (3, 2, 4) has reached (3.6, 0, 4.6), since 0.36 + 0.36 is below 1.
    const Vector3 onGround{currentPosition.x, 0, currentPosition.z};
    return (_targetInfo.Position - onGround).SqrMagnitude() < c_targetPositionRange * c_targetPositionRange ||
           !_routeNavigator->IsValidTargetPosition(_targetInfo.Position);
}

void AutoModeProcessor::UpdateTarget() {
    const auto current = _party->GetBasePosition();
    // After a change of options the way to a point is given up, so that objects now wanted are
    // searched at once and not only when it is reached.
    if (_oldOptionFlags && *_oldOptionFlags != OptionFlags) _targetInfo = {};
    _routeNavigator->OnPreUpdateTarget(current);
    _oldOptionFlags = OptionFlags;

    // An enemy also interrupts the way to a point, everything else waits until that is reached.
    const auto enemy = SearchEnemy(current);
    bool isReached = false;
    if (_targetInfo.Kind == TargetKind::Position) {
        if (!enemy) isReached = IsPointLeft(current);
        if (!enemy && !isReached) return;
    }
    _targetInfo = {};

    const bool isBossMode = IsFlag(AutoModeFlag::BossMode);
    // Boss mode leaves only the enemy. The order matters for equal z, where the earlier entry
    // wins.
    const TargetInfo candidates[] = {
        {TargetKind::FieldObject, isBossMode ? nullptr : SearchFieldObject(current)},
        {TargetKind::Enemy, enemy},
        {TargetKind::HideTarget, isBossMode ? nullptr : SearchHideTarget(current)}};
    // The party advances towards larger z: who lies farthest back comes first.
    float back = 0;
    for (const auto& candidate : candidates) {
        if (!candidate.Target) continue;
        const float z = candidate.Target->TargetPosition().z;
        // With an object at z 12, an enemy at 9 and a hide target at 9, the enemy replaces the
        // object and the hide target doesn't replace the enemy. The start value of back is never
        // compared, so negative z works too.
        if (_targetInfo.Target && z >= back) continue;
        _targetInfo = candidate;
        back = z;
    }
    if (_targetInfo.Target) return;
    // The route moves on only after its point was left. After a fight or a pickup the party
    // returns to the current point.
    const auto point = isReached ? _routeNavigator->TryToGetNextTargetPoint(current)
                                 : _routeNavigator->TryToGetCurrentTargetPoint(current);
    if (point) _targetInfo = {TargetKind::Position, nullptr, *point};
}

// ---- Candidates

Ptr<ITarget> AutoModeProcessor::Nearest(const std::vector<Ptr<ITarget>>& candidates,
                                        RelativeTargetFlags targetFlags, const Vector3& currentPosition) {
    Ptr<ITarget> nearest;
    float nearestDistance = 0;
    for (const auto& candidate : candidates) {
        if (IsNullOrInvalidTarget(candidate)) continue;
        const auto distance =
            _routeNavigator->CalcTargetDistance(targetFlags, currentPosition, candidate, Flags);
        // The first candidate with a distance is taken however far it is, and equal ones don't
        // replace it: of 8, absent, 5 and 5 the third wins.
        if (!distance || (nearest && *distance >= nearestDistance)) continue;
        nearest = candidate;
        nearestDistance = *distance;
    }
    return nearest;
}

Ptr<ITarget> AutoModeProcessor::SearchEnemy(const Vector3& currentPosition) {
    // Boss mode looks for enemies even when the option for them is off.
    if (!IsFlag(AutoModeFlag::BossMode) && !IsOptionFlag(AutoModeOptionFlag::TargetEnemy)) return nullptr;
    ScratchList<Ptr<ITarget>> candidates;
    _targetCollection->SearchAutoModeTargets(candidates, Flags);
    return Nearest(candidates, RelativeTargetFlags::OtherSideCharacter, currentPosition);
}

Ptr<ITarget> AutoModeProcessor::SearchFieldObject(const Vector3& currentPosition) {
    const bool picksUp = IsOptionFlag(AutoModeOptionFlag::PickUpItems);
    const bool breaks = IsOptionFlag(AutoModeOptionFlag::SmashBO);
    const auto objects = FieldObjectManager::Instance();
    if ((!picksUp && !breaks) || !objects) return nullptr;
    ScratchList<Ptr<ITarget>> candidates;
    for (const auto& [id, object] : objects->CachedEnumerateObject()) {
        const auto type = object->Type();
        const bool isItem = type == FieldObjectType::Coin || type == FieldObjectType::DropItem;
        const bool isWanted = (isItem && picksUp) || (type == FieldObjectType::Breakable && breaks);
        // The hit test is the one TargetInfo::IsValid applies, so a chosen object isn't dropped
        // again for failing it at once.
        if (isWanted && object->IsValidHit()) candidates.push_back(object);
    }
    return Nearest(candidates, RelativeTargetFlags::FieldObject, currentPosition);
}

Ptr<ITarget> AutoModeProcessor::SearchHideTarget(const Vector3& currentPosition) {
    // 7 is 1 + 2 + 4, that is PickUpItems, SmashBO and TargetEnemy; UseSkill, 8, is no reason to
    // look for hide targets.
    constexpr auto c_any = static_cast<AutoModeOptionFlag>(7);
    if (!IsOptionFlag(c_any) || !_hideTargetCollection) return nullptr;
    ScratchList<Ptr<ITarget>> candidates;
    _hideTargetCollection->SearchAutoModeTargets(candidates, Flags);
    return Nearest(candidates, RelativeTargetFlags::FieldObject, currentPosition);
}

}  // namespace game::battle
