#pragma once

#include <functional>

#include "battle/mapgen/Installations.h"
#include "battle/mapgen/Terrain.h"

namespace game::battle {

struct BasicParam;

// What field objects of all types have in common:
// they lie in rectangles of copies, between the floor's areas.
struct FieldObjectCluster {
    int AddCount = 0;  // cells to fill
    int ClusterMaxCount = 1;
    int ConsecutiveCount = 1;  // when no more cells are left, they form a line
    Vector2Int MaxCluster{1, 1};
    bool ResolveCluster = false;  // a cluster without room shrinks; otherwise its cells count as filled

    std::function<bool()> PreAdd;                                   // these two may be absent; false ends all
    std::function<bool(Vector2Int position, Vector2Int size)> Add;  // false: try another place
    std::function<bool()> PostAdd;

    void Place(BasicParam& context) const;

private:
    Vector2Int DrawSize(BasicParam& context, int remaining, int rows) const;
};

// Put one rectangle of copies there, if the terrain takes it.
bool AddFieldObject(BasicParam& context, TerrainGridFlag flag, Vector2Int position, Vector2Int size,
                    const FieldObjectUnit& unit);
bool AddFieldObject(BasicParam& context, TerrainGridFlag flag, Vector2Int position, Vector2Int size,
                    const std::shared_ptr<const FieldObject>& fieldObject);

}  // namespace game::battle
