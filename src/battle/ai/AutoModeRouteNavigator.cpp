/*
 * Measures how far along the floor a target lies, as the path length from a fixed point at the
 * floor's start rather than from the party. CalcTargetDistance first pushes the front line
 * forward, and BackLineZ derives from it the line behind which targets get no distance. What
 * remains is looked up in one of two distance maps or measured through the nav mesh.
 * OnPreUpdateTarget clears dead and invalid targets out of both maps.
 */
#include "battle/ai/AutoModeRouteNavigator.h"

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/mapgen/Terrain.h"

namespace game::battle {

AutoModeRouteNavigator::AutoModeRouteNavigator(std::shared_ptr<const Terrain> terrain)
    : _terrain(std::move(terrain)),
      _lastMapTargetPoint(_terrain->MapPositionToWorld(_terrain->EndPosition())) {
    const auto area = _terrain->NormalAreaRect();
    const auto zOf = [&](int x, int y) {
        return _terrain->MapPositionToWorld({static_cast<float>(x), static_cast<float>(y)}).z;
    };
    _bossMapStartPointZ = zOf(area.x, area.y);
    // The two lines come from opposite corners of the normal area, this one moved on by half the
    // depth of the start area.
    _inGameMapStartPointZ =
        zOf(area.x + area.width, area.y + area.height + _terrain->TerrainParam().StartAreaSize.y / 2);
}

bool AutoModeRouteNavigator::IsValidTargetPosition(const Vector3& position) const {
    // Exact comparison works because both target point getters hand out this same stored value.
    return position == _lastMapTargetPoint;
}

void AutoModeRouteNavigator::OnPreUpdateTarget(const Vector3&) {
    const auto isGone = [](const Ptr<ITarget>& target, const auto&) {
        return IsNullOrInvalidTarget(target) || target->TargetState().IsDead;
    };
    _fieldObjectDistanceMap.RemoveAll(isGone);
    _enemyDistanceMap.RemoveAll(isGone);
}

std::optional<float> AutoModeRouteNavigator::CalcTargetDistance(RelativeTargetFlags targetFlags,
                                                                const Vector3& currentPosition,
                                                                const Ptr<ITarget>& target,
                                                                AutoModeFlag autoModeFlag) {
    // The front line only ever grows, so targets given up don't count again when the party walks
    // back.
    _characterFrontLineZ = std::max(_characterFrontLineZ, currentPosition.z);
    if (HasAny(targetFlags, RelativeTargetFlags::OtherSideCharacter)) {
        // In boss mode the straight distance from the party counts; neither the back line nor the
        // map plays a part.
        if (HasAny(autoModeFlag, AutoModeFlag::BossMode))
            return (target->TargetPosition() - currentPosition).Magnitude();
        return CalcEnemyDistance(target);
    }
    if (HasAny(targetFlags, RelativeTargetFlags::FieldObject)) return CalcFieldObjectDistance(target);
    return std::nullopt;
}

float AutoModeRouteNavigator::BackLineZ() const {
    // With a start line at 0 and a boss line at 200, a front line of 20 gives 0, 100 gives 72 and
    // 250 gives 200.
    return std::max(_inGameMapStartPointZ,
                    std::min(_bossMapStartPointZ, _characterFrontLineZ - SearchLineBackZ));
}

std::optional<float> AutoModeRouteNavigator::RouteDistance(const Vector3& position, bool allowPartial) const {
    // The path starts at a point that doesn't depend on the party, which is why stored distances
    // stay usable while the party moves.
    return InGameNavMeshHelper::AllPath().RootScan({0, position.y, _inGameMapStartPointZ}, position,
                                                   allowPartial);
}

// Measured anew when the enemy has left the place where it was.
std::optional<float> AutoModeRouteNavigator::CalcEnemyDistance(const Ptr<ITarget>& target) {
    const auto position = target->TargetPosition();
    const auto* known = _enemyDistanceMap.Find(target);
    const bool isBehind = position.z < BackLineZ();
    if (known && !isBehind &&
        (position - known->Position).Magnitude() < target->TargetRange().GetSafeRadius())
        return known->Distance;
    // The old entry goes first, so an enemy that is behind or can't be reached leaves nothing
    // stale and is measured again next time.
    _enemyDistanceMap.Remove(target);
    const auto distance = isBehind ? std::nullopt : RouteDistance(position, false);
    if (distance) _enemyDistanceMap.Set(target, {position, *distance});
    return distance;
}

std::optional<float> AutoModeRouteNavigator::CalcFieldObjectDistance(const Ptr<ITarget>& target) {
    const auto position = target->TargetPosition();
    if (position.z < BackLineZ()) {
        _fieldObjectDistanceMap.Remove(target);
        return std::nullopt;
    }
    // Unlike enemies, objects keep their first distance without a check of their position; a
    // failed measurement isn't stored.
    if (const auto* known = _fieldObjectDistanceMap.Find(target)) return *known;
    const auto distance = RouteDistance(position, true);
    if (distance) _fieldObjectDistanceMap.Set(target, *distance);
    return distance;
}

}  // namespace game::battle
