/*
 * Finds places where a quest marker can lie: near the navigation mesh, free in the quest grid, on
 * the ground and, unless clouds are wanted, outside them. A search draws a candidate,
 * ReSetMovablePosition moves it to a fitting spot, and CreateAndValidateSearchPositionResult then
 * judges the spot it was moved to. The answer holds a place even when the verdict is negative, so
 * callers have to look at both. SearchSurroundCloudGrid prepares the same steps for each cell near
 * a place and leaves the drawing to LotteryPosition.
 */
#include "world/map/WorldMapPositionSearcher.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "framework/settings/GameConstants.h"
#include "platform/math/Random.h"
#include "platform/physics/Collider.h"
#include "world/common/GameUtility.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/map/CloudChecker.h"
#include "world/map/IWorldMapDungeonPresenter.h"
#include "world/movement/BoundsUtility.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {

SearchPositionResult WorldMapPositionSearcher::SearchMovablePosition(
    const Vector3& searchCenterPosition, float minSearchLength, float maxSearchLength, bool containCloud,
    const Ptr<SceneObject>& modelUse, bool useLimit, const Vector3& limitMin, const Vector3& limitMax) const {
    std::optional<Vector3> candidate;
    if (!containCloud || Random::Value() != 1) {
        candidate = _worldMapCloudMediator->LotteryCloudPosition(searchCenterPosition, minSearchLength,
                                                                 maxSearchLength, containCloud);
    }
    // Reached when the lottery was skipped or found nothing. This fallback knows only the largest
    // distance, not the smallest.
    if (!candidate) candidate = RandomPlace(searchCenterPosition, maxSearchLength);
    const Vector3 size = GetOrAddModelSize(modelUse);
    // Judged after the correction, since moving the place may bring it into a cloud or onto
    // another marker.
    return CreateAndValidateSearchPositionResult(
        ReSetMovablePosition(*candidate, size, useLimit, limitMin, limitMax), containCloud, size);
}

// Picks a direction and scales both axes separately, each by 0.1 to 1, so the place lies between a
// tenth of maxLength and maxLength from the centre. With maxLength 50, angle 0 and a = 0.5 it lies
// 25 along x.
Vector3 WorldMapPositionSearcher::RandomPlace(const Vector3& center, float maxLength) {
    const float angle = Random::Range(0.0f, 2 * std::numbers::pi_v<float>);
    const float a = Random::Range(MinQuestDistRate, 1.0f), b = Random::Range(MinQuestDistRate, 1.0f);
    const Vector3 way{a * std::cos(angle) * maxLength, 0, b * std::sin(angle) * maxLength};
    return center + Vector3::ClampMagnitude(way, maxLength);
}

// ---- Corrections

Vector3 WorldMapPositionSearcher::ReSetMovablePosition(const IWorldMapDungeonPresenter& dungeonPresenter,
                                                       const IWorldMapQuestGrid& worldMapQuestGrid) const {
    return SetFloorPosition(worldMapQuestGrid.GetNearPosition(dungeonPresenter));
}
Vector3 WorldMapPositionSearcher::ReSetFloorPosition(
    const IWorldMapDungeonPresenter& dungeonPresenter) const {
    return SetFloorPosition(dungeonPresenter.Transform()->Position());
}
Vector3 WorldMapPositionSearcher::ReSetMovablePosition(const Vector3& targetPos, const Vector3& size,
                                                       bool useLimit, const Vector3& limitMin,
                                                       const Vector3& limitMax) const {
    return ReSetMovablePosition(targetPos, size, useLimit, limitMin, limitMax, false, nullptr);
}
// Moves the place onto the mesh of the given agent type, or leaves it where none is found within
// the distance. The quest grid isn't asked here.
Vector3 WorldMapPositionSearcher::ReSetMovablePosition(const Vector3& targetPos, int navMeshAgentTypeIndex,
                                                       float distance) const {
    return SetFloorPosition(
        GameUtility::GetNavMeshSamplePosition_Index(navMeshAgentTypeIndex, targetPos, distance)
            .value_or(targetPos));
}

Vector3 WorldMapPositionSearcher::ReSetMovablePosition(
    const Vector3& targetPos, const Vector3& size, bool useLimit, const Vector3& limitMin,
    const Vector3& limitMax, bool allowOverlapQuest, const IgnoreDungeonFilterFunc& ignoreFilterFunc) const {
    // The limits bind only the starting point; the mesh and the grid may still move it past them.
    const Vector3 limited = useLimit ? LimitPosition(targetPos, limitMin, limitMax) : targetPos;
    const auto onMesh = GameUtility::GetNavMeshSamplePosition_Index(NavMeshAgentTypeIndex::QUEST, limited,
                                                                    QuestSamplePositionMaxDistance);
    // Without mesh in reach the limited place itself is tried.
    Bounds box = Bounds::FromSize(onMesh.value_or(limited), size);
    if (GridCanSetWithIgnoreFilter(box, allowOverlapQuest, ignoreFilterFunc))
        return SetFloorPosition(box.center);
    // When overlap is allowed this attempt is skipped and the search below starts from the
    // original box.
    if (!allowOverlapQuest) {
        box.center = _worldMapQuestGrid->GetNearPosition(box);
        // The suggested place is tested again before it is taken, as the nearest one need not be
        // free.
        if (_worldMapQuestGrid->CanSet(box, nullptr, IWorldMapQuestGrid::Except::DungeonController))
            return SetFloorPosition(box.center);
    }
    // Last resort, whose result isn't tested here. After a failed attempt above, the box is
    // already at the suggested place, so this search starts from there.
    return SetFloorPosition(_worldMapQuestGrid->GetNearPositionWithoutDungeonController(box));
}

// With limits 0 and 10, -3 becomes 3 and 12 becomes 8. One reflection brings a value back inside
// as long as it overshoots by no more than the width of the range. Height is left alone.
Vector3 WorldMapPositionSearcher::LimitPosition(const Vector3& pos, const Vector3& limitMin,
                                                const Vector3& limitMax) {
    const auto mirror = [](float value, float min, float max) {
        return value < min ? 2 * min - value : value > max ? 2 * max - value : value;
    };
    return {mirror(pos.x, limitMin.x, limitMax.x), pos.y, mirror(pos.z, limitMin.z, limitMax.z)};
}

// Only x and z of the place count; the height comes from a ray that runs from SearchY down to 0
// against the navigation layer.
Vector3 WorldMapPositionSearcher::SetFloorPosition(const Vector3& position) {
    return RaycastHelper::GetBetweenSafePositionRay({position.x, SearchY, position.z},
                                                    {position.x, 0, position.z}, 0, std::nullopt, true,
                                                    Layers::MaskOf(Layers::Navigation));
}

// May change the model: a box added here stays on it, and the next call finds it. No model gives a
// size of zero, so the grid is asked about a mere point.
Vector3 WorldMapPositionSearcher::GetOrAddModelSize(const Ptr<SceneObject>& modelUse) {
    if (!modelUse) return {};
    auto box = modelUse->GetComponentInChildren<BoxCollider>(true);
    if (!box) {
        box = modelUse->AddComponent<BoxCollider>();
        box->SetSize({});
    }
    return box->Size();
}

// ---- Judgements

SearchPositionResult WorldMapPositionSearcher::CreateAndValidateSearchPositionResult(
    const Vector3& targetPos, bool containCloud, const Vector3& boxColliderSize, bool allowOverlapQuest,
    const IgnoreDungeonFilterFunc& ignoreDungeonFilterFunc) const {
    // Where clouds are allowed the place always passes, without a look at the quest grid.
    if (containCloud) return {true, targetPos};
    // A second point, lower in z by a quarter of the cloud's depth, has to be clear too. With a z
    // scale of 8 it lies 2 lower.
    const Vector3 inFront = targetPos - Vector3{0, 0, 0.25f * _cloudCalculator->CloudDefaultScale().z};
    const bool isFree = !_cloudChecker->IsValidCloud(targetPos) && !_cloudChecker->IsValidCloud(inFront) &&
                        GridCanSetWithIgnoreFilter(Bounds::FromSize(targetPos, boxColliderSize),
                                                   allowOverlapQuest, ignoreDungeonFilterFunc);
    return {isFree, targetPos};
}

bool WorldMapPositionSearcher::GridCanSetWithIgnoreFilter(
    const Bounds& dungeonBounds, bool allowOverlapQuest,
    const IgnoreDungeonFilterFunc& ignoreDungeonFilterFunc) const {
    if (_worldMapQuestGrid->CanSet(dungeonBounds)) return true;
    if (!ignoreDungeonFilterFunc) return false;
    // An occupied place still passes if everything it overlaps is a dungeon marker that the filter
    // accepts; one other object is enough to refuse it. An empty list of overlaps passes as well.
    return std::ranges::all_of(_worldMapQuestGrid->GetOverlapped(dungeonBounds), [&](const auto& value) {
        const auto marker = Cast<IWorldMapDungeonPresenter>(value);
        return marker && ignoreDungeonFilterFunc(marker, allowOverlapQuest);
    });
}

// ---- Cells near a place

std::vector<SearchCloudSubset> WorldMapPositionSearcher::SearchSurroundCloudGrid(
    const Vector3& basePosition, int gridNumW, int gridNumH, const Ptr<SceneObject>& modelUse,
    const BoundsGenerator& boundsGenerator, bool isValidCloud) const {
    const Vector3 size = GetOrAddModelSize(modelUse);
    const auto& grid = *_cloudCalculator;
    const float cell = grid.WorldMapCellSize;
    const auto cellOf = [&](const Vector3& place) {
        return Vector2Int{grid.ToWideHeightValue(place.x), grid.ToWideHeightValue(place.z)};
    };
    // The returned subsets carry this search beyond the call, so it holds a Ptr to the searcher
    // and a copy of the size instead of referring to locals.
    const Ptr<const WorldMapPositionSearcher> self = this;
    const auto search = [self, size](const Vector3& place, bool containCloud, bool allowOverlapQuest,
                                     const IgnoreDungeonFilterFunc& filter) {
        // No limits are given, as LotteryPosition has already drawn the place from the cell's
        // bounds.
        const Vector3 position =
            self->ReSetMovablePosition(place, size, false, {}, {}, allowOverlapQuest, filter);
        return self->CreateAndValidateSearchPositionResult(position, containCloud, size, allowOverlapQuest,
                                                           filter);
    };

    std::vector<SearchCloudSubset> subsets;
    // The rectangle is centred on the cell of the base position. With a cell size of 4 and
    // gridNumW 2 its width argument is 10; the extra half cell keeps cell centres off the rim.
    const auto centers = _worldMapCloudMediator->GetCloudCentersInRect(
        grid.CalcCloudGrid(basePosition).Center, cell * (static_cast<float>(gridNumW) + 0.5f),
        cell * (static_cast<float>(gridNumH) + 0.5f), isValidCloud);
    for (const auto& center : centers) {
        auto limits = boundsGenerator({center, Vector3::One * grid.WorldMapCellHalfSize});
        // The generator may leave nothing of a cell, and then there is no room to draw a place
        // from.
        if (BoundsUtility::Volume(limits) <= 0) continue;
        // The relative index counts cells from the base: cell (7, 3) seen from (5, 4) is (2, -1).
        subsets.emplace_back(basePosition, grid.CalcCloudGrid(center), std::move(limits),
                             cellOf(center) - cellOf(basePosition), isValidCloud, search);
    }
    return subsets;
}

// The distance stays squared, which is enough for comparing: an offset of (3, 0, 4) gives 25, not
// 5.
SearchCloudSubset::SearchCloudSubset(const Vector3& searchRootPosition, const world::CloudGrid& cloudGrid,
                                     std::vector<Bounds> limitBounds, Vector2Int relativeIndex,
                                     bool isValidCloud, SearchFunc searchFunc)
    : CloudGrid(cloudGrid),
      RelativeIndex(relativeIndex),
      SqrDistanceFromSearchRoot((cloudGrid.Center - searchRootPosition).SqrMagnitude()),
      LimitBounds(std::move(limitBounds)),
      _isValidCloud(isValidCloud),
      _searchFunc(std::move(searchFunc)) {}

// Every call draws a new place, so repeating it after a refusal can succeed. The height is passed
// as 0 because the floor search replaces it.
SearchPositionResult SearchCloudSubset::LotteryPosition(
    bool allowOverlapQuest, const IgnoreDungeonFilterFunc& ignoreDungeonFilterFunc) const {
    const Vector3 place = BoundsUtility::Random(LimitBounds);
    return _searchFunc({place.x, 0, place.z}, _isValidCloud, allowOverlapQuest, ignoreDungeonFilterFunc);
}

}  // namespace game::world
