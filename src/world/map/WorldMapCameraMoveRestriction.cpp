/*
 * Decides how far a move of the map's view may go before the clouds stop it, and draws the view
 * back when it was let go too far out. The area in force is a grid cell with two margins round it;
 * AdjustMoveDelta renews it for each move, looks for the next cell with RaycastMove and shortens
 * the step if need be. The repulsion works from the same target position and yields a part of the
 * way back with each Update. SetupWorldCamera must come first, as it supplies the camera's
 * position and creates the repulsion.
 */
#include "world/map/WorldMapCameraMoveRestriction.h"

#include "framework/core/TimeEx.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/GameConstants.h"
#include "world/common/GameUtility.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"

namespace game::world {

static Bounds Grown(const Bounds& box, float distance) {
    // Extents are half sizes, so the distance is added on each side: extents of 50 grown by 10
    // make a box 120 wide. The height stays.
    return {box.center, box.extents + Vector3{distance, 0, distance}};
}

// ---- Springing back

using Repulsion = WorldMapCameraMoveRestriction::WorldMapCameraCloudRepulsionVelocity;

bool Repulsion::StartRepulsion() {
    const Vector3 target = _owner.TargetPosition();
    const Bounds safe = _owner.NearestSafeBounds();
    const Vector3 size = safe.Size();
    if (size.x * size.y * size.z == 0 || safe.Contains(target)) {
        Reset();
        return false;
    }
    _goalPosition = safe.ClosestPoint(target);
    _moveVelocity = (*_goalPosition - target).XZ();
    // A way shorter than the stopping velocity returns false but keeps its goal, and the next
    // Update covers it in one step.
    return _stopVelocity <= _moveVelocity.Magnitude();
}

void Repulsion::Update() {
    _moveDelta = {};
    if (!_goalPosition) return;
    _moveVelocity = (*_goalPosition - _owner.TargetPosition()).XZ();
    if (_moveVelocity.Magnitude() < _stopVelocity) {
        _moveDelta = std::exchange(_moveVelocity, Vector2());
        _goalPosition.reset();
    } else {
        // With 10 units left and a share of 0.2, this frame moves 2 and the next one 1.6, ever
        // slower, until the rest falls below the stopping velocity and is taken whole.
        _moveDelta = _moveVelocity * Maths::Clamp01(GameConfigParam::WorldMapCameraCloudRepulsionPower *
                                                    TimeEx::GameDeltaTime());
    }
}

void Repulsion::Reset() {
    _moveVelocity = _moveDelta = {};
    _goalPosition.reset();
}

// ---- Where the view may be

void WorldMapCameraMoveRestriction::SetupWorldCamera(const Vector3& startPosition,
                                                     std::function<Vector3()> getCameraPosition,
                                                     const std::function<Vector3()>& getCameraForward) {
    _getCameraPosition = std::move(getCameraPosition);
    _basePosition = startPosition;
    const Vector3 forward = getCameraForward().Normalized();
    // Follows the line of sight to the height of the start: from height 90 to 0 with a forward of
    // (0, -0.6, 0.8) it is 150 long, which makes the offset (0, -90, 120). This is worked out
    // once, so the camera must keep its height and rotation.
    const float distance = forward.y == 0 ? 0 : (startPosition.y - _getCameraPosition().y) / forward.y;
    _cameraToTargetOffset = forward * distance;
    _repulsionVelocity = New<WorldMapCameraCloudRepulsionVelocity>(*this);
    _focusedOpenedBounds = NearestOpenedArea(TargetPosition());
}

Vector3 WorldMapCameraMoveRestriction::TargetPosition() const {
    const Vector3 target = _getCameraPosition() + _cameraToTargetOffset;
    return {target.x, _basePosition.y, target.z};
}

MoveArea WorldMapCameraMoveRestriction::AreaAt(const Vector3& position) const {
    const auto cell = _cloudCalculator->CalcCloudGrid(position);
    const Bounds cloud{{cell.Center.x, _basePosition.y, cell.Center.z}, cell.HalfSize};
    constexpr auto c_offset = GameConfigParam::WorldMapCameraMoveOffset;
    return {cloud, Grown(cloud, c_offset.Max), Grown(cloud, c_offset.Min)};
}

MoveArea WorldMapCameraMoveRestriction::NearestOpenedArea(const Vector3& target) const {
    if (_focusedOpenedBounds.CloudArea.Contains(target)) return _focusedOpenedBounds;
    if (!_cloudChecker->IsValidCloud(target)) return AreaAt(target);
    // Looks round a clouded target for a place on the ships' navigation mesh in ever wider
    // circles: with cells of 50 the radii are 100, 200, 300 and so on. If none is found, the last
    // area stays in force.
    const float radius = 2 * _cloudCalculator->WorldMapCellSize;
    for (int i = 1; i <= CloudMaxSearchCount; ++i) {
        const auto open = GameUtility::GetNavMeshSamplePosition_Index(NavMeshAgentTypeIndex::SHIP, target,
                                                                      radius * static_cast<float>(i));
        if (open) return AreaAt(*open);
    }
    return _focusedOpenedBounds;
}

// A finger only moves the view within the area.
// When the view has travelled by itself, the area is another one.
MoveArea WorldMapCameraMoveRestriction::AreaInForce() const {
    const Vector3 target = TargetPosition();
    return _focusedOpenedBounds.MovableArea.Contains(target) ? _focusedOpenedBounds
                                                             : NearestOpenedArea(target);
}

WorldMapCameraMoveDelta WorldMapCameraMoveRestriction::AdjustMoveDelta(
    Vector2 moveDelta, WorldMapCameraMoveRestrictionType restrictionType) {
    using Type = WorldMapCameraMoveRestrictionType;
    const Vector3 target = TargetPosition();
    _focusedOpenedBounds = NearestOpenedArea(target);
    const Vector3 destination = target + Vector3{moveDelta.x, 0, moveDelta.y};
    if (!_focusedOpenedBounds.MovableArea.Contains(destination))
        _focusedOpenedBounds = RaycastMove(_focusedOpenedBounds, destination);
    const auto& [cloud, movable, safe] = _focusedOpenedBounds;
    if (safe.Contains(destination)) return WorldMapCameraMoveDelta::Free(moveDelta);
    if (movable.Contains(destination) && !_cloudChecker->IsValidCloud(destination))
        return WorldMapCameraMoveDelta::Free(moveDelta);

    // A running repulsion counts as well, because it begins outside the safe box, which would cut
    // off its steps.
    const bool mayLeave =
        restrictionType == Type::AllowTemporaryMovableArea || _repulsionVelocity->IsMoving();
    if (!mayLeave) {
        _repulsionVelocity->Reset();
        if (restrictionType != Type::RestrictMovableArea)
            throw ArgumentOutOfRangeException("restrictionType");
    }
    const Bounds& limits = mayLeave ? movable : safe;
    if (limits.Contains(destination)) return WorldMapCameraMoveDelta::Free(moveDelta);
    // From x 40 by 30 with the edge at 55, the destination 70 is pulled back to 55, so the
    // restricted step is 15.
    return {moveDelta, (limits.ClosestPoint(destination) - target).XZ(), true};
}

// Goes from cell to cell towards the destination, and stops at the first cloud.
MoveArea WorldMapCameraMoveRestriction::RaycastMove(const MoveArea& area, Vector3 destination) const {
    if (area.CloudArea.Contains(destination)) return area;
    const auto& grid = *_cloudCalculator;
    // With a cell 100 wide the probe ends 100 from the centre, in the middle of the next cell, and
    // the reach at 150, that cell's far edge. So each step lands in a neighbour, and the walk ends
    // once the destination is in the cell or beside it.
    Bounds probe = Grown(area.CloudArea, grid.WorldMapCellHalfSize);
    Bounds reach = Grown(area.CloudArea, grid.WorldMapCellSize);
    while (!reach.Contains(destination)) {
        const Vector3 next = probe.ClosestPoint(destination);
        if (_cloudChecker->IsValidCloud(next)) {
            destination = next;
            break;
        }
        const Vector3 center = grid.CalcCloudGrid(next).Center;
        const Vector3 place{center.x, probe.center.y, center.z};
        if (place == probe.center) break;  // the destination lies at another height
        probe.center = reach.center = place;
    }

    const auto cellOf = [&](const Vector3& place) {
        return std::pair(grid.ToWideHeightValue(place.x), grid.ToWideHeightValue(place.z));
    };
    const auto [fromW, fromH] = cellOf(probe.center);
    const auto [toW, toH] = cellOf(destination);
    // Of the cells between the end of the walk and the destination, a clear one that holds the
    // destination wins with 0, otherwise the one with the nearest centre. If all are clouded, the
    // walk's last cell stays.
    Vector3 best = probe.center;
    float bestScore = Maths::Infinity;
    for (int w = std::min(fromW, toW); w <= std::max(fromW, toW); ++w) {
        for (int h = std::min(fromH, toH); h <= std::max(fromH, toH); ++h) {
            if (_cloudChecker->IsValidCloud(w, h)) continue;
            const Vector3 center = grid.ToCloudPos(w, h);
            const bool isThere = Bounds{center, area.CloudArea.extents}.Contains(destination);
            const float score = isThere ? 0 : Vector3::Distance(center, destination);
            if (score >= bestScore) continue;
            best = center;
            bestScore = score;
        }
    }
    return AreaAt(best);
}

}  // namespace game::world
