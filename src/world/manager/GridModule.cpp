/*
 * Keeps track of who takes which cells of the ground and finds a free place near a taken one. A
 * box becomes a range of cell indices, and registering, testing and getting walk that range
 * through one shared helper. The map of cells is guarded by a recursive mutex, because the search
 * for a place calls the test while it holds the lock itself.
 */
#include "world/manager/GridModule.h"

#include <algorithm>

#include "framework/collections/WorkList.h"
#include "platform/collection/HashSet.h"

namespace game::world {

using Lock = std::lock_guard<std::recursive_mutex>;

// Rounds down and not towards zero, so cells keep their size on both sides of the origin: with a
// width of 2, x = -0.5 falls into cell -1 and x = 0.5 into cell 0.
Vector2Int GridModule::GetCellIndices(const Vector3& position) const {
    return Vector2Int::Floor({position.x / _cellWidth, position.z / _cellHeight});
}
Vector3 GridModule::GetCellCenter(Vector2Int cell) const {
    return {(static_cast<float>(cell.x) + 0.5f) * _cellWidth, 0,
            (static_cast<float>(cell.y) + 0.5f) * _cellHeight};
}

// By columns; until the function says false.
template <class F>
void GridModule::EachTouched(const Bounds& bounds, F&& isGoingOn) const {
    // Both ends count, so a box that ends just on a border takes the next cell as well: with a
    // width of 2, x from 0 to 4 touches columns 0, 1 and 2.
    const auto first = GetCellIndices(bounds.Min()), last = GetCellIndices(bounds.Max());
    for (int column = first.x; column <= last.x; ++column) {
        for (int row = first.y; row <= last.y; ++row) {
            if (!isGoingOn(Vector2Int{column, row})) return;
        }
    }
}

bool GridModule::CanSet(const Bounds& bounds, const Value& value, const IsIgnored& isIgnored) const {
    const Lock lock(_lockObject);
    bool canSet = true;
    EachTouched(bounds, [&](Vector2Int cell) {
        const auto* values = _grid.Find(cell);
        // Without a value nobody matches, so a taken cell blocks unless all in it are ignored.
        canSet = !values || std::ranges::all_of(*values, [&](const Value& each) {
            return (value && each == value) || (isIgnored && isIgnored(each));
        });
        return canSet;
    });
    return canSet;
}

Bounds GridModule::GetNearBounds(const Bounds& bounds, const Condition& condition, const Value& value,
                                 int searchLimit, const IsIgnored& isIgnored) const {
    const Lock lock(_lockObject);
    const WorkList<Vector2Int> queue;
    HashSet<Vector2Int> known;
    const auto enqueue = [&](Vector2Int cell) {
        if (known.Add(cell)) queue->push_back(cell);
    };
    enqueue(GetCellIndices(bounds.center));
    // Goes outwards by steps of two: after cell (5, 5) come (3, 3), (3, 5), (3, 7) and so on. A
    // limit of 9 covers the start and the first ring.
    for (size_t i = 0; i < queue->size() && i < static_cast<size_t>(searchLimit); ++i) {
        // A copy, because adding to the queue below can move its elements.
        const auto cell = queue.List()[i];
        const Bounds candidate{GetCellCenter(cell), bounds.extents};
        if (CanSet(candidate, value, isIgnored) && condition(candidate)) return candidate;
        for (const int column : {-2, 0, 2}) {
            for (const int row : {-2, 0, 2}) enqueue(cell + Vector2Int{column, row});
        }
    }
    return bounds;
}

void GridModule::Register(const Bounds& bounds, const Value& value) {
    const Lock lock(_lockObject);
    EachTouched(bounds, [&](Vector2Int cell) {
        auto& values = _grid[cell];
        // Registering the same box twice leaves one entry.
        if (!std::ranges::count(values, value)) values.push_back(value);
        return true;
    });
}

void GridModule::RemoveValue(const Value& value) {
    const Lock lock(_lockObject);
    _grid.RemoveAll([&](Vector2Int, std::vector<Value>& values) {
        std::erase(values, value);
        return values.empty();
    });
}

std::vector<GridModule::Value> GridModule::Get(const Bounds& bounds) const {
    const Lock lock(_lockObject);
    std::vector<Value> found;
    EachTouched(bounds, [&](Vector2Int cell) {
        if (const auto* values = _grid.Find(cell)) found.insert(found.end(), values->begin(), values->end());
        return true;
    });
    return found;
}

std::vector<GridModule::Value> GridModule::GetElementsInMultiElementCells() const {
    const Lock lock(_lockObject);
    std::vector<Value> found;
    for (const auto& [cell, values] : _grid) {
        if (values.size() < 2) continue;
        // Somebody who shares several cells is still listed once.
        for (const auto& value : values) {
            if (!std::ranges::count(found, value)) found.push_back(value);
        }
    }
    return found;
}

std::vector<IWorldMapQuestGrid::Cell> GridModule::Cells() const {
    const Lock lock(_lockObject);
    std::vector<IWorldMapQuestGrid::Cell> cells;
    for (const auto& [cell, values] : _grid)
        cells.push_back({Bounds::FromSize(GetCellCenter(cell), {_cellWidth, 1, _cellHeight}), values});
    return cells;
}

}  // namespace game::world
