/*
 * Translates the cells of a placed ground into cells of its floor and keeps count of the enemies
 * assigned to it. A caller asks LotteryAssignable, gets a cell from ChoiceAssignPosition and
 * records the result with Assign, since choosing alone changes nothing. The count lowers the
 * chance of the next lottery.
 */
#include "battle/mapgen/GroundInGrid.h"

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/Terrain.h"

namespace game::battle {

// Only the row shifts; columns are the same in ground and floor.
std::vector<Vector2Int> GroundInGrid::InFloor(std::vector<Vector2Int> cells) const {
    for (auto& cell : cells) cell.y += _firstRow;
    return cells;
}

Vector2Int GroundInGrid::GetIndex(GroundFlag flag) const {
    Vector2Int cell;
    _installation.Ground->TryGetIndex(flag, cell);
    return {cell.x, cell.y + _firstRow};
}

std::vector<Vector2Int> GroundInGrid::GetRouteList() const {
    return InFloor(_installation.Ground->GetIndexList(GroundFlag::Route));
}

std::vector<Vector2Int> GroundInGrid::GetAssignableList(AssignFlag flag) const {
    return InFloor(_installation.Ground->GetIndexList(flag));
}

bool GroundInGrid::LotteryAssignable(BasicParam& context) {
    if (!_isAssignable) return false;
    // The first enemy is accepted without a draw.
    if (_assignedCount == 0) return true;
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::Ground);
    const bool isAssignable = context.Environment.GetRandomFloat1() <= GetAssignProbability();
    if (!isAssignable) SetDisallowAssign();
    return isAssignable;
}

// An empty filter admits all cells. Without a fitting cell it returns before drawing.
std::optional<Vector2Int> GroundInGrid::ChoiceAssignPosition(BasicParam& context, AssignFlag flag,
                                                             const Filter& filter) const {
    auto cells = GetAssignableList(flag);
    std::erase_if(cells, [&](auto cell) { return filter && !filter(cell); });
    if (cells.empty()) return std::nullopt;
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::Ground);
    return cells[context.Environment.GetRandom(static_cast<int>(cells.size()))];
}

void GroundInGrid::Assign(AssignFlag flag) {
    if (!_isAssignable) return;
    _assigned = WithFlags(_assigned, flag);
    ++_assignedCount;
}

void GroundInGrid::SetDisallowAssign() {
    // A ground with no flag assigned yet stays open, even when told to close.
    if (_assigned != AssignFlag::None) _isAssignable = false;
}

float GroundInGrid::GetAssignProbability() const {
    return 1.0f / std::sqrt(std::exp2(static_cast<float>(_assignedCount)));
}

// Entries are made on first request and held by pointer, so references handed out earlier stay
// valid as the list grows.
GroundInGrid& GroundShareParam::Get(const BasicParam& context, const InstallationGround& installation) {
    for (const auto& ground : _grounds) {
        if (ground->Installation() == installation) return *ground;
    }
    const int firstRow = context.Terrain.GroundIndexToGridPositionY(installation.Index);
    return *_grounds.emplace_back(std::make_unique<GroundInGrid>(installation, firstRow));
}

}  // namespace game::battle
