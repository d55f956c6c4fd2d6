#pragma once

#include <mutex>

#include "platform/collection/HashMap.h"
#include "platform/math/Vector2Int.h"
#include "world/manager/IWorldMapQuestGrid.h"

namespace game::world {

// Square cells on the ground and who is in them. Only taken cells are kept, so a question costs what its box
// touches, however many others there are.
class GridModule {
public:
    using Value = QuestGridValue;
    using IsIgnored = std::function<bool(const Value&)>;  // who doesn't count
    using Condition = std::function<bool(const Bounds&)>;

    GridModule(float cellWidth, float cellHeight) : _cellWidth(cellWidth), _cellHeight(cellHeight) {}

    std::vector<IWorldMapQuestGrid::Cell> Cells() const;
    Vector2Int GetCellIndices(const Vector3& position) const;
    Vector3 GetCellCenter(Vector2Int cell) const;

    // Every cell of the box is empty, or holds the value alone.
    bool CanSet(const Bounds& bounds, const Value& value, const IsIgnored& isIgnored = nullptr) const;
    // The box on the nearest free cell that suits, every second one being tried; the box itself without one.
    Bounds GetNearBounds(const Bounds& bounds, const Condition& condition, const Value& value,
                         int searchLimit, const IsIgnored& isIgnored = nullptr) const;
    void Register(const Bounds& bounds, const Value& value);
    std::vector<Value> Get(const Bounds& bounds) const;  // somebody in several cells comes several times
    std::vector<Value> GetElementsInMultiElementCells() const;
    void RemoveValue(const Value& value);

private:
    template <class F>
    void EachTouched(const Bounds& bounds, F&& isGoingOn) const;

    // The usual one lets many cells of a large sea collide.
    struct CellHash {
        size_t operator()(Vector2Int cell) const {
            return static_cast<size_t>(static_cast<uint32_t>(cell.x)) << 32 | static_cast<uint32_t>(cell.y);
        }
    };

    float _cellWidth, _cellHeight;
    HashMap<Vector2Int, std::vector<Value>, CellHash> _grid;
    mutable std::recursive_mutex _lockObject;
};

}  // namespace game::world
