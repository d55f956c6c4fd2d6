#pragma once

#include <functional>

#include "battle/mapgen/Installations.h"
#include "data/mapgen/Ground.h"

namespace game::battle {

struct BasicParam;
struct TerrainGrid;

// A placed ground in the cells of its floor, and which special enemies it was given.
class GroundInGrid {
public:
    using AssignFlag = GroundPreferentiallyAssignFlag;
    using Filter = std::function<bool(Vector2Int cell)>;

    GroundInGrid(InstallationGround installation, int firstRow)
        : _installation(std::move(installation)), _firstRow(firstRow) {}

    const InstallationGround& Installation() const { return _installation; }
    int AttractRange() const { return _installation.Ground->AttractRange; }

    // Cells of the floor. Without such a cell the first one of the ground.
    Vector2Int GetStartIndex() const { return GetIndex(GroundFlag::Start); }
    Vector2Int GetEndIndex() const { return GetIndex(GroundFlag::End); }
    std::vector<Vector2Int> GetRouteList() const;  // column by column, as the next
    std::vector<Vector2Int> GetAssignableList(AssignFlag flag) const;

    // The more enemies the ground has, the less it takes another; once it refuses, it does so for good.
    bool LotteryAssignable(BasicParam& context);
    std::optional<Vector2Int> ChoiceAssignPosition(BasicParam& context, AssignFlag flag,
                                                   const Filter& filter) const;
    void Assign(AssignFlag flag);
    void SetDisallowAssign();
    float GetAssignProbability() const;
    int AssignedCount() const { return _assignedCount; }
    bool IsAssignable() const { return _isAssignable; }

private:
    Vector2Int GetIndex(GroundFlag flag) const;
    std::vector<Vector2Int> InFloor(std::vector<Vector2Int> cells) const;

    InstallationGround _installation;
    int _firstRow;
    AssignFlag _assigned = AssignFlag::None;
    int _assignedCount = 0;
    bool _isAssignable = true;
};

// The grounds of one floor, which all its generators share.
class GroundShareParam {
public:
    GroundInGrid& Get(const BasicParam& context, const InstallationGround& installation);

private:
    std::vector<std::unique_ptr<GroundInGrid>> _grounds;
};

}  // namespace game::battle
