/*
 * Searches the cloud grid for cells on the border between cover and open ground. The searches of
 * CloudManager all draw on EdgeCells, directly or through GetCloudCentersInRect, and narrow its
 * cells by rectangle, by distance and chance, or by nearness to a target. CloudPositionSearcher
 * uses the rectangle search to find the cell beside a dungeon and counts it from the dungeon's own
 * cell.
 */
#include <algorithm>

#include "platform/collection/Sort.h"
#include "platform/math/Random.h"
#include "world/manager/CloudManager.h"
#include "world/manager/CloudPositionSearcher.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/RestrictCloudBounds.h"
#include "world/map/WorldMapCameraController.h"

namespace game::world {

// The centres, on the sea, of cells whose cover is as asked for and that have an open neighbour.
std::vector<Vector3> CloudManager::EdgeCells(const Vector3& center, float halfWidth, float halfHeight,
                                             bool isValid) const {
    // Both loops run over whole cells, from the index of the low edge to that of the high edge
    // inclusive. A centre can therefore lie outside the area asked for, which is why the callers
    // trim the result.
    const auto index = [&](float xz) { return _cloudCalculator->ToWideHeightValue(xz); };
    std::vector<Vector3> centers;
    for (int w = index(center.x - halfWidth); w <= index(center.x + halfWidth); ++w) {
        for (int h = index(center.z - halfHeight); h <= index(center.z + halfHeight); ++h) {
            if (_cloudChecker->IsValidNormalCloud(w, h) != isValid || !ReachablePositionCheck(w, h)) continue;
            const Vector3 cell{_cloudCalculator->ToWorldPosValue(w), 0, _cloudCalculator->ToWorldPosValue(h)};
            if (!_restrictCloudBoundsGetter->IsInsideCollider(cell)) centers.push_back(cell);
        }
    }
    return centers;
}

// Looks at the four side neighbours; a cell that touches open ground only across a corner does not
// count.
bool CloudManager::ReachablePositionCheck(int w, int h) const {
    const auto isOpen = [&](int column, int row) { return !_cloudChecker->IsValidNormalCloud(column, row); };
    return isOpen(w - 1, h) || isOpen(w + 1, h) || isOpen(w, h - 1) || isOpen(w, h + 1);
}

std::vector<Vector3> CloudManager::GetCloudCentersInRect(const Vector3& center, float width, float height,
                                                         bool isValidCloud) const {
    auto centers = EdgeCells(center, width / 2, height / 2, isValidCloud);
    std::erase_if(centers, [&](const Vector3& cell) {
        return std::abs(cell.x - center.x) > width / 2 || std::abs(cell.z - center.z) > height / 2;
    });
    return centers;
}

std::vector<Vector3> CloudManager::LotteryCloudPositionList(const Vector3& searchPos, float minSearchLength,
                                                            float maxSearchLength, bool isValid) const {
    constexpr int c_attempts = 100;
    auto cells = EdgeCells(searchPos, maxSearchLength, maxSearchLength, isValid);
    std::erase_if(cells, [&](const Vector3& cell) {
        return (cell.XZ() - searchPos.XZ()).SqrMagnitude() > maxSearchLength * maxSearchLength;
    });
    if (cells.empty()) return {};
    // The range is tested on the scattered place, not on the cell's centre, so a draw can miss it.
    // With a range of 20 to 50, a place at distance 15 is dropped and another cell is drawn. After
    // 100 misses the result is empty although there were cells.
    for (int i = 0; i < c_attempts; ++i) {
        const auto& cell = cells[static_cast<size_t>(Random::Range(0, static_cast<int>(cells.size())))];
        const Vector3 place = _cloudCalculator->CalcScatteringPos(cell.XZ());
        const float distance = Vector3::Distance(searchPos, place);
        if (minSearchLength <= distance && distance <= maxSearchLength) return {place};
    }
    return {};
}

std::optional<Vector3> CloudManager::LotteryCloudPosition(const Vector3& searchCenterPos,
                                                          float minSearchLength, float maxSearchLength,
                                                          bool isValid) const {
    const auto places = LotteryCloudPositionList(searchCenterPos, minSearchLength, maxSearchLength, isValid);
    return places.empty() ? std::nullopt : std::optional(places.front());
}

std::optional<Vector3> CloudManager::GetNearestCloudFromOpenedCloud(const Vector3& target) const {
    const Bounds open = WorldMapCameraMediator->WorldMapCameraController()->FocusedOpenedCloudArea();
    const Vector3 size = open.Size();
    Vector3 start = open.center;
    // The product is zero as soon as the area is flat on one axis. Such an area, or one whose
    // centre is covered, is no open place to start from, so the current position takes over; if
    // that is covered and not restricted, it is itself the answer.
    if (size.x * size.y * size.z == 0 || _cloudChecker->IsValidCloud(start)) {
        start = _currentPos;
        if (!_cloudChecker->IsValidRestrictCloud(start) && _cloudChecker->IsValidCloud(start)) return start;
    }

    const auto from = _cloudCalculator->CalcCloudGrid(start), to = _cloudCalculator->CalcCloudGrid(target);
    Bounds between{from.Center, from.HalfSize};
    between.Encapsulate(Bounds{to.Center, to.HalfSize});
    auto cells =
        GetCloudCentersInRect({between.center.x, 0, between.center.z}, between.Size().x, between.Size().z);
    const auto steps = [](const Vector3& a, const Vector3& b) {
        return std::abs(a.x - b.x) + std::abs(a.z - b.z);
    };
    const auto isNearerTo = [&](const Vector3& place) {
        return [&](const Vector3& a, const Vector3& b) { return steps(a, place) < steps(b, place); };
    };
    // Nearness to the target decides, and nearness to the start only breaks ties: a cell 20 from
    // the target goes before one 30 away, even if the latter adjoins the start. Distances add the
    // x and z differences, so offsets of 30 and 40 make 70.
    StableSort(cells, isNearerTo(target), isNearerTo(start));
    const auto found = std::ranges::find_if(cells, [&](const Vector3& cell) {
        return _cloudChecker->GetSpaceAroundCloud(_cloudCalculator->ToWideHeightValue(cell.x),
                                                  _cloudCalculator->ToWideHeightValue(cell.z)) !=
               EnumOpenSpaceAroundCloud::None;
    });
    return found == cells.end() ? std::nullopt : std::optional(*found);
}

// ---- Beside a dungeon

std::vector<Vector3> CloudPositionSearcher::SearchCloudNearUserDungeon(const Vector3& position) const {
    constexpr float c_width = 30, c_height = 40;
    // The rectangle is shifted towards lower z, yet the nearest cell is measured from the dungeon
    // itself.
    const Vector3 center = position - Vector3{0, 0, CloudCalculator->WorldMapCellSize / 8};
    const auto cells = CloudManager->GetCloudCentersInRect(center, c_width, c_height);
    // std::ranges::min needs at least one element.
    if (cells.empty()) return {};
    return {
        std::ranges::min(cells, {}, [&](const Vector3& cell) { return Vector3::Distance(cell, position); })};
}

std::vector<std::pair<Vector3, Vector2Int>> CloudPositionSearcher::SearchCloudNearUserDungeonWithIndex(
    const Vector3& position) const {
    const auto cellOf = [&](const Vector3& place) {
        return Vector2Int{CloudCalculator->ToWideHeightValue(place.x),
                          CloudCalculator->ToWideHeightValue(place.z)};
    };
    std::vector<std::pair<Vector3, Vector2Int>> found;
    // A dungeon in cell (12, 7) with a cloud in (11, 8) gives the index (-1, 1).
    for (const auto& cell : SearchCloudNearUserDungeon(position))
        found.emplace_back(cell, cellOf(cell) - cellOf(position));
    return found;
}

}  // namespace game::world
