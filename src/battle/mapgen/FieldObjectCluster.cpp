/*
 * Fills a band of rows with rectangles of copies. Place gets a size from DrawSize, tries random
 * positions through the caller's Add, and goes on until AddCount cells are counted or a callback
 * or lack of room ends it. The AddFieldObject overloads do the work behind Add: the terrain must
 * take the rectangle before the object is installed. The draws come from the current stream, so
 * callers must hold a random scope, and another order of draws gives another floor for the same
 * seed.
 */
#include "battle/mapgen/FieldObjectCluster.h"

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/FieldObjectGenerator.h"
#include "battle/mapgen/Parameters.h"

namespace game::battle {

namespace {

void Install(BasicParam& context, Vector2Int position, Vector2Int size,
             const std::shared_ptr<const FieldObject>& fieldObject, bool isDropping) {
    auto& environment = context.Environment;
    const auto& hideLot = context.Parameters.Config.HideLotInfo;
    InstallationFieldObject installation{fieldObject, position, {}, size};
    installation.Hide =
        hideLot.LotHideValueObject(hideLot.ConditionFactory().CreateFieldObject(*fieldObject), environment);
    const float rotation = environment.GetRandomMinMax(fieldObject->RandomRotation);
    installation.Rotation =
        GetRotationLimit4(rotation + FieldObject::ConstOffsetRotation) * fieldObject->OffsetRotation;
    if (isDropping) installation.DropItemIndex = environment.GetRandom(size.x * size.y);
    context.Installations.AddFieldObject(std::move(installation));
}

}  // namespace

// Cuts toward zero: 135 becomes 90, -135 becomes -90 and 89 becomes 0. An angle that is not finite
// gives no turn.
Quaternion GetRotationLimit4(float rotation) {
    constexpr float c_quarter = 90;
    const float turns = std::trunc(rotation / c_quarter);
    return Quaternion::Euler(0, std::isfinite(turns) ? turns * c_quarter : 0, 0);
}

// The first side of the largest cluster counts along the floor, the second across.
Vector2Int FieldObjectCluster::DrawSize(BasicParam& context, int remaining, int rows) const {
    auto& environment = context.Environment;
    const auto drawSide = [&](int max) {
        return max >= 2 ? ToInt(environment.GetRandomFloat1() * static_cast<float>(max)) + 1 : 1;
    };
    int along = 1, across = 1;
    if (remaining > ConsecutiveCount) {
        along = drawSide(MaxCluster.x);
        across = drawSide(MaxCluster.y);
        // At least 1, so that the loop below can end. It shortens only a side that is longer than
        // 1: from 3 along and 4 across with a limit of 6, the 12 cells become 9 or 8, and so on
        // down to 6 or fewer.
        const int most = std::min(remaining, std::max(ClusterMaxCount, 1));
        while (int64_t(along) * across > most) {
            const bool isAcross = along == 1 || (across > 1 && environment.GetRandomFloat1() < 0.5f);
            --(isAcross ? across : along);
        }
    } else if (ConsecutiveCount >= 2) {
        (environment.GetRandomFloat1() < 0.5f ? along : across) = remaining;
    }
    // A line may be cut here: 5 cells across a map 3 wide give 3, and Place then asks again for
    // the other 2.
    return {std::min(across, context.Parameters.MapSize().x), std::min(along, rows)};
}

void FieldObjectCluster::Place(BasicParam& context) const {
    auto& environment = context.Environment;
    const auto& terrainParam = context.Parameters.Config.Terrain;
    const auto& param = context.Parameters.Config.FieldObject;
    const auto [mapWidth, mapLength] = context.Parameters.MapSize();
    // Row numbers grow from the end area toward the start area. The count of rows is one too high
    // on purpose of the draw below, whose bound is exclusive: with 50 rows, areas of 5 and no
    // offsets, firstRow is 5 and rows is 41, so a single cell gets a y from 5 to 44.
    const int firstRow = terrainParam.EndAreaSize.y + param.EndLengthOffset;
    const int rows = mapLength - terrainParam.StartAreaSize.y - param.StartLengthOffset + 1 - firstRow;
    if (mapWidth == 0 || rows <= 0) return;

    const auto tryAdd = [&](Vector2Int size, int attempts) {
        for (int i = 0; i < attempts; ++i) {
            const int x = environment.GetRandom(mapWidth + 1 - size.x);
            const int y = firstRow + environment.GetRandom(rows - size.y);
            if (Add({x, y}, size)) return true;
        }
        return false;
    };
    for (int sum = 0; sum < AddCount;) {
        auto size = DrawSize(context, AddCount - sum, rows);
        if (PreAdd && !PreAdd()) return;
        while (true) {
            // A shrinking cluster gets ten times the attempts once it is down to one cell. If that
            // fails too, size.x drops to 0 and Place ends, though cells remain to be filled.
            // Without ResolveCluster the loop runs once, and PostAdd is called even if nothing was
            // placed.
            const bool isLastChance = ResolveCluster && size == Vector2Int::One;
            if (tryAdd(size, isLastChance ? param.TryAddCount * 10 : param.TryAddCount) || !ResolveCluster)
                break;
            const bool isAcross = size.y == 1 || (size.x > 1 && environment.GetRandomFloat1() < 0.5f);
            --(isAcross ? size.x : size.y);
            if (size.x < 1 || size.y < 1) return;
        }
        if (PostAdd && !PostAdd()) return;
        sum += size.x * size.y;
    }
}

bool AddFieldObject(BasicParam& context, TerrainGridFlag flag, Vector2Int position, Vector2Int size,
                    const FieldObjectUnit& unit) {
    // Tested before the terrain is asked, since a rectangle that it has taken needs an object to
    // go with it.
    if (unit.TotalOccurrenceWeight <= 0 || unit.IsEmpty()) return false;
    if (!context.Terrain.TryAddFieldObject(flag, position, size)) return false;
    const int drawn = unit.Objects.size() == 1
                          ? 0
                          : LotteryWeight(unit.OccurrenceWeights, context.Environment.GetRandomFloat1(),
                                          unit.TotalOccurrenceWeight);
    Install(context, position, size, unit.Objects[drawn], false);
    return true;
}

bool AddFieldObject(BasicParam& context, TerrainGridFlag flag, Vector2Int position, Vector2Int size,
                    const std::shared_ptr<const FieldObject>& fieldObject) {
    if (!context.Terrain.TryAddFieldObject(flag, position, size)) return false;
    // Only objects given directly get a DropItemIndex, which picks one cell of the rectangle.
    Install(context, position, size, fieldObject, true);
    return true;
}

}  // namespace game::battle
