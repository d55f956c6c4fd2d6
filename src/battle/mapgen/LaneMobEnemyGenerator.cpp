/*
 * Spreads the groups of ordinary enemies over the floor between its start and end. The normal area
 * is cut into slices, and each slice rates its 3x3 blocks as places for a group. Groups are first
 * assigned to slices, by their fixed position or by a weighted draw, and placed only when all are
 * assigned, because the weights depend on how many groups a slice already has. A group counts as
 * used once its enemies could really be added.
 */
#include <algorithm>

#include "battle/mapgen/EnemyGenerator.h"
#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/PseudoSdf.h"
#include "battle/mapgen/Terrain.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

using Flag = TerrainGridFlag;

constexpr int c_matrixSize = 3;  // cells of a block's side
constexpr int c_matrixMove = 2;  // blocks overlap by a cell
constexpr int c_maxLanes = 3;    // blocks beside each other, and lines of them along the floor

// A slice of the floor with its blocks, and the groups that it is to take.
class EnemyAssignHolder {
public:
    EnemyAssignHolder(const Terrain& terrain, const RectInt& area) : _area(area) {
        int lineScores[c_maxLanes] = {};
        const auto blocks = FindBlocks(terrain);
        for (int line = 0; line < c_maxLanes; ++line) {
            int usable = 0, blank = 0;
            for (const auto& block : blocks) {
                if (block.line != line || block.blankCount == 0) continue;
                ++usable;
                blank += block.blankCount;
            }
            _maxLaneOnLines = std::max(_maxLaneOnLines, usable);
            // The power of ten puts the number of usable blocks before their openness. Two fully
            // open blocks give 100 + 18 = 118, while three blocks with one open cell each give
            // 1000 + 3 = 1003. A block has 9 cells, so the openness of a line stays at 27 or less.
            lineScores[line] = static_cast<int>(std::pow(10, usable)) + blank;
        }
        for (const auto& block : blocks) {
            if (block.blankCount > 0)
                _spots.push_back(
                    {block.center, lineScores[block.line], CountRoute(terrain, block.center), block.line});
        }
        // Sorting by line in between keeps the blocks of two equally good lines from mixing.
        // Within a line the block with more of the route comes first.
        StableSort(_spots, ByDescending(&Spot::lineScore), By(&Spot::line), ByDescending(&Spot::routeScore));
    }

    bool IsValid() const { return _maxLaneOnLines > 0; }
    bool Contains(Vector2Int cell) const { return _area.Contains(cell); }
    // Each assigned group lowers the weight, so later draws lean towards emptier slices. It stops
    // at 0, as a negative weight would upset the draw.
    int Weight() const { return std::max(0, _maxLaneOnLines - GroupCount()); }
    int BlankSpot() const { return std::max(0, static_cast<int>(_spots.size()) - GroupCount()); }
    void Assign(const std::shared_ptr<const MGEnemyGroupParam>& group) { _groups.push_back(group); }

    // The best places first. With more groups than places, they begin anew.
    void Install(BasicParam& context, EnemyGroups& usedGroups) const {
        std::vector<Vector2Int> spots;
        // Five groups on three places give two rounds, six entries in all. The loop ends only if
        // there is a place, which IsValid() ensures before a slice is kept. An entry goes with
        // each placed group, so one is left for every group still to come.
        while (spots.size() < _groups.size()) {
            for (size_t i = 0; i < std::min(_groups.size(), _spots.size()); ++i)
                spots.push_back(_spots[i].cell);
        }
        for (const auto& group : _groups) {
            auto spot = spots.begin();
            if (group->FixedPositionRate > 0) {
                const int row = TargetCell(context.Terrain, group->FixedPositionRate).y;
                // With equal distances the first entry wins, which is the better place.
                spot = std::min_element(spots.begin(), spots.end(), [row](auto a, auto b) {
                    return std::abs(a.y - row) < std::abs(b.y - row);
                });
            }
            // After a failure the place stays in the list for the next group.
            if (!EnemyGenerator::AddEnemy(context, *spot, group)) continue;
            context.Terrain.SetGridFlag(*spot, Flag::EnemyGroup);
            usedGroups.push_back(group);
            spots.erase(std::find(spots.begin(), spots.end(), *spot));
        }
    }

    static Vector2Int TargetCell(const Terrain& terrain, float fixedPositionRate) {
        const auto& route = terrain.FixedRoutes();
        const int count = static_cast<int>(route.size());
        // On a route of 20 cells, 0.5 gives index 10. A rate of 1 gives 20, which is past the end
        // and becomes 19. The route must have cells, which Generate() checks first.
        const int index = Maths::FloorToInt(std::min(fixedPositionRate, 1.0f) * static_cast<float>(count));
        return route[std::min(index, count - 1)];
    }

private:
    struct Block {
        Vector2Int center;
        int line;
        int blankCount;  // 0 when an enemy can't stand in its middle
    };
    struct Spot {
        Vector2Int cell;
        int lineScore;   // how many blocks of the line are usable, then how open they are
        int routeScore;  // cells of the route in the block
        int line;
    };

    int GroupCount() const { return static_cast<int>(_groups.size()); }

    // The blocks fill the lanes and lines one by one, however many the slice has beside each other; those
    // beyond the last line don't count.
    std::vector<Block> FindBlocks(const Terrain& terrain) const {
        std::vector<Block> blocks;
        // Starting two cells apart, a slice 7 cells wide has blocks at x = 0, 2 and 4. The size
        // check keeps the whole block inside the slice.
        for (int y = 0; y + c_matrixSize <= _area.height; y += c_matrixMove) {
            for (int x = 0; x + c_matrixSize <= _area.width; x += c_matrixMove) {
                if (blocks.size() == c_maxLanes * c_maxLanes) return blocks;
                const auto center = _area.Position() + Vector2Int{x + 1, y + 1};
                const int blank =
                    IsBlocked(terrain, center) ? 0 : CountCells(terrain, center, [](const TerrainGrid& grid) {
                        return !grid.IsFlag(Flag::Hit | Flag::Unreachable);
                    });
                blocks.push_back({center, static_cast<int>(blocks.size()) / c_maxLanes, blank});
            }
        }
        return blocks;
    }

    static bool IsBlocked(const Terrain& terrain, Vector2Int cell) {
        return terrain.GetGrid(cell)->IsFlag(Flag::Hit | Flag::Unreachable);
    }
    static int CountRoute(const Terrain& terrain, Vector2Int center) {
        return CountCells(terrain, center, [](const TerrainGrid& grid) { return grid.IsFlag(Flag::Route); });
    }
    template <class Match>
    static int CountCells(const Terrain& terrain, Vector2Int center, Match match) {
        int count = 0;
        for (int x = center.x - 1; x <= center.x + 1; ++x) {
            for (int y = center.y - 1; y <= center.y + 1; ++y) count += match(*terrain.GetGrid(x, y));
        }
        return count;
    }

    RectInt _area;
    int _maxLaneOnLines = 0;
    std::vector<Spot> _spots;
    EnemyGroups _groups;
};

// By the places that are left on the best lines, then by all that are left, then any.
EnemyAssignHolder& Lottery(std::vector<EnemyAssignHolder>& holders, Environment& environment) {
    for (const auto weight : {&EnemyAssignHolder::Weight, &EnemyAssignHolder::BlankSpot}) {
        int total = 0;
        for (const auto& holder : holders) total += (holder.*weight)();
        if (total < 1) continue;
        int draw = environment.GetRandom(total);
        for (auto& holder : holders) {
            // With weights 2, 0 and 1, a draw of 0 or 1 takes the first slice and a draw of 2 the
            // third. A slice of weight 0 can't be hit, as it leaves the draw unchanged.
            draw -= (holder.*weight)();
            if (draw < 0) return holder;
        }
    }
    return holders[environment.GetRandom(static_cast<int>(holders.size()))];
}

std::vector<EnemyAssignHolder> CreateEnemyAssignHolders(const Terrain& terrain) {
    std::vector<EnemyAssignHolder> holders;
    const auto area = terrain.NormalAreaRect();
    if (area.height < 0) return holders;
    for (const auto& slice : SplitNormalArea(area, terrain.TerrainParam().GroundLength)) {
        EnemyAssignHolder holder(terrain, slice);
        if (holder.IsValid()) holders.push_back(std::move(holder));
    }
    return holders;
}

}  // namespace

bool LaneMobEnemyGenerator::Filter(const MGEnemyGroupParam& enemyGroup) const {
    return !enemyGroup.IsFlag(MGEnemyGroupFlag::Boss);
}

bool LaneMobEnemyGenerator::Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                                     EnemyGroups& usedGroups) const {
    if (context.Terrain.FixedRoutes().empty()) return false;
    auto holders = CreateEnemyAssignHolders(context.Terrain);
    if (holders.empty()) return false;
    for (const auto& group : enemyGroups) {
        auto holder = holders.end();
        if (group->FixedPositionRate > 0) {
            const auto target = EnemyAssignHolder::TargetCell(context.Terrain, group->FixedPositionRate);
            // The slice with the target cell may have been dropped for want of places, or the cell
            // may lie outside them all. Then the group joins the draw like any other.
            holder = std::find_if(holders.begin(), holders.end(),
                                  [&](const auto& each) { return each.Contains(target); });
        }
        (holder != holders.end() ? *holder : Lottery(holders, context.Environment)).Assign(group);
    }
    for (const auto& holder : holders) holder.Install(context, usedGroups);
    return !usedGroups.empty();
}

}  // namespace game::battle
