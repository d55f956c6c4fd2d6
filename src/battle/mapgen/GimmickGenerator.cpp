/*
 * Places gimmicks in two passes: the game clear item goes to a fixed spot before the enemies are
 * generated, and the others go along the finished route afterwards. The second pass finds a range
 * for each gimmick, gets points from the searcher and turns them into installations. Both passes
 * mark cells on the terrain, which later searches and steps can read. Gimmicks that belong
 * together share a dynamic id from the environment.
 */
#include "battle/mapgen/GimmickGenerator.h"

#include <algorithm>

#include "battle/mapgen/EnemyGenerator.h"
#include "battle/mapgen/Environment.h"
#include "battle/mapgen/FieldObjectGenerator.h"
#include "battle/mapgen/GimmickAppearPositionSearcher.h"
#include "battle/mapgen/Parameters.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

using Flag = TerrainGridFlag;
using data::EnumMapGimmickType;

Vector2 MiddleOfRow(const BasicParam& context, int row) {
    return {static_cast<float>(context.Parameters.MapSize().x) * 0.5f, static_cast<float>(row)};
}

void PlaceGameClearItem(BasicParam& context, const MGGimmickParam& gimmick) {
    auto& [terrain, installations, environment, parameters] = context;
    // Without a look, or once the environment has _ValidClear, nothing is placed and nothing is
    // drawn.
    if (!gimmick.Extension || !gimmick.Extension->FieldObject ||
        environment.IsFlag(EnvironmentFlag::_ValidClear))
        return;
    const Vector2 position{static_cast<float>(parameters.MapSize().x) * 0.5f,
                           parameters.Config.Gimmick.GameClearItemPositionY};
    // The item may stand between cells, so the cell that contains it is marked: (4.5, 3.2) marks
    // (4, 3).
    terrain.SetGridFlag(Vector2Int::Floor(position), Flag::SpecialGimmick);
    // GeneratedDesignInfo reads its end position from here, unless FloorGenerator::End replaces it
    // for a friend or duel battle.
    terrain.SetEndPosition(position);

    const auto& look = *gimmick.Extension->FieldObject;
    FieldObject item;
    item.Type = FieldObjectType::GameClearItem;
    item.Path = look.Path;
    item.Range = look.Range;
    item.OffsetPosition = look.OffsetPosition;
    item.OffsetRotation = Quaternion::Euler(look.OffsetRotation);
    item.RandomRotation = look.RandomRotation;
    const float rotation =
        environment.GetRandomMinMax(item.RandomRotation) + FieldObject::ConstOffsetRotation;
    // Has to be worked out before the item is moved into the shared pointer below.
    const auto turned = GetRotationLimit4(rotation) * item.OffsetRotation;
    installations.AddFieldObject(
        {std::make_shared<const FieldObject>(std::move(item)), position, turned, {1, 1}});
    environment.SetFlag(EnvironmentFlag::ValidGameClearItem, true);
}

// Runs once for each point, so a crossing layout makes a separate gimmick with its own dynamic id
// for every free cell of the band.
void PlaceEvent(BasicParam& context, const GimmickAppearPoint& point, const MGGimmickParam& gimmick) {
    context.Terrain.SetGridFlag(point.Position, Flag::GimmickRoot);
    InstallationGimmick installation{gimmick.GimmickID, context.Environment.GenerateDynamicGimmickId(),
                                     point.Position};
    installation.PositionEvent =
        InstallationGimmick_PositionEvent{point.Position, gimmick.GimmickID, gimmick.Type};
    context.Installations.AddGimmick(std::move(installation));
}

void PlaceEnclosingEnemies(BasicParam& context, const GimmickAppearPoint& point,
                           const MGGimmickParam& gimmick) {
    const auto& group = gimmick.EnemyGroup;
    if (!group || group->GimmickEntries.empty()) return;
    // The spawns come first: if there are none, the function leaves before it has marked a cell or
    // used up a dynamic id.
    auto spawns = EnemyGenerator::CreateSpawnList(context, std::nullopt, group, false);
    if (spawns.empty()) return;

    // The mark keeps later enclosing and escaping enemies off this cell, unless their place is
    // fixed.
    context.Terrain.SetGridFlag(point.Position, Flag::GimmickRoot);
    const auto& entry = group->GimmickEntries.front();
    InstallationGimmick installation{entry.GimmickId, context.Environment.GenerateDynamicGimmickId(),
                                     MiddleOfRow(context, point.Position.y), entry.Offset};
    // The enemies get the same dynamic id as the gimmick. It is read here, before the installation
    // is moved away.
    installation.SpawnEnemy = InstallationGimmick_SpawnEnemy{
        EnemyGenerator::CreateInstallation(group, installation.DynamicId, std::move(spawns)), gimmick.Type};
    context.Installations.AddGimmick(std::move(installation));
}

// Marks the route up to the first cell beyond the row, and tells that cell.
Vector2Int MarkEscapeRoute(Terrain& terrain, int routeIndex, int row) {
    const auto& route = terrain.FixedRoutes();
    // For rows 20, 19, 18 and 17, a start at index 1 and the row 18, the cells in 19 and 18 are
    // marked and the one in 17 is returned.
    for (size_t i = routeIndex; i < route.size(); ++i) {
        if (route[i].y < row) return route[i];
        terrain.SetGridFlag(route[i], Flag::EnemyRoute);
    }
    // Reached when no cell lies beyond the row, as when the escape row is the route's last; the
    // marks then run to the end of the route.
    return route.back();
}

// Two gimmicks: the enemy appears at one, and has escaped when it reaches the other.
void PlaceEscapingEnemy(BasicParam& context, const GimmickAppearPoint& point, const MGGimmickParam& gimmick) {
    auto& [terrain, installations, environment, parameters] = context;
    const auto& group = gimmick.EnemyGroup;
    // The first entry is for the appearance and the second for the escape, so fewer than two can't
    // work. A length of 0 to 0 counts as no escape area.
    if (!group || group->GimmickEntries.size() < 2 || !gimmick.Extension || !gimmick.Extension->Area) return;
    const auto& length = gimmick.Extension->Area->Length;
    if (length.Min == 0 && length.Max == 0) return;
    auto spawns = EnemyGenerator::CreateSpawnList(context, point.Position, group, true);
    if (spawns.empty()) return;

    terrain.SetGridFlag(point.Position, Flag::GimmickRoot);
    // Both gimmicks get this one id, which ties the escape to the enemies that appeared.
    const auto dynamicId = environment.GenerateDynamicGimmickId();
    // Rows fall along the route, so the length is subtracted. From row 40 a length of 12 leads to
    // row 28; from row 8 it would lead to -4, and the route's last row is taken instead.
    const int escapeRow =
        std::max(point.Position.y - environment.GetRandomMinMaxInt(length), terrain.FixedRoutes().back().y);
    const auto escapeEnd = MarkEscapeRoute(terrain, point.RouteIndex, escapeRow);

    const auto& from = group->GimmickEntries[0];
    const auto& to = group->GimmickEntries[1];
    InstallationGimmick appearance{from.GimmickId, dynamicId, MiddleOfRow(context, point.Position.y),
                                   from.Offset};
    appearance.SpawnEnemy = InstallationGimmick_SpawnEnemy{
        EnemyGenerator::CreateInstallation(group, dynamicId, std::move(spawns)), gimmick.Type};
    InstallationGimmick escape{to.GimmickId, dynamicId, MiddleOfRow(context, escapeRow), to.Offset};
    // The event takes the route cell just beyond the escape row, or the last cell, while the
    // gimmick stands in the middle of the row itself. Its label is that of the group's first
    // spawn, not the gimmick's id as in PlaceEvent.
    escape.PositionEvent =
        InstallationGimmick_PositionEvent{escapeEnd, group->Spawns.front().ObjectLabel, gimmick.Type};
    installations.AddGimmick(std::move(appearance));
    installations.AddGimmick(std::move(escape));
}

RouteRange FindRange(const BasicParam& context, const MGGimmickParam& gimmick, RouteRange usual) {
    if (!gimmick.Common) return usual;
    const auto& common = *gimmick.Common;
    // A fixed rate wins over the forbidden rows and gives a range of one place. On a route of 50
    // cells, 0.5 gives index 25, and 1 would give 50 but is held at 49.
    if (common.FixedPositionRate > 0) {
        const int count = static_cast<int>(context.Terrain.FixedRoutes().size());
        const float rate = std::min(common.FixedPositionRate, 1.0f);
        const int index = std::min(ToInt(rate * static_cast<float>(count)), count - 1);
        return {index, index};
    }
    // A value below 1 means not set, for each end on its own: 12 at the start and 0 at the end
    // combine 12 with the configured end.
    if (common.OverwriteForbiddenStart < 1 && common.OverwriteForbiddenEnd < 1) return usual;
    const auto& config = context.Parameters.Config.Gimmick;
    return GimmickAppearPositionSearcher::GetStartAndEndRouteIndex(
        context, common.OverwriteForbiddenStart < 1 ? config.ForbiddenStart : common.OverwriteForbiddenStart,
        common.OverwriteForbiddenEnd < 1 ? config.ForbiddenEnd : common.OverwriteForbiddenEnd);
}

// The search for enemy gimmicks refuses cells with a gimmick root, while the layout searches
// don't, so the enemies choose first.
int PlacementOrder(const std::shared_ptr<const MGGimmickParam>& gimmick) {
    return gimmick->Type == EnumMapGimmickType::EscapeEnemy    ? 0
           : gimmick->Type == EnumMapGimmickType::EncloseEnemy ? 1
                                                               : 2;
}

}  // namespace

void GimmickGenerator::GenerateGimmickSpecial(BasicParam& context) {
    // The guard has to live until the loop is over, because placing the item draws a rotation.
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::GimmickSpecial);
    for (const auto& gimmick : context.Parameters.General.GimmickParams) {
        if (gimmick->Type == EnumMapGimmickType::GameClearItem) PlaceGameClearItem(context, *gimmick);
    }
}

void GimmickGenerator::GenerateGimmickNormal(BasicParam& context) {
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::GimmickNormal);
    const auto& config = context.Parameters.Config.Gimmick;
    const auto usual = GimmickAppearPositionSearcher::GetStartAndEndRouteIndex(context, config.ForbiddenStart,
                                                                               config.ForbiddenEnd);
    // Without a usual range no gimmick is placed, not even one that brings a range of its own.
    if (usual.start < 0 || usual.end < 0) return;

    // A copy is sorted, so the request keeps its order. The sort is stable: gimmicks of equal rank
    // are placed in the order of the request, which keeps the draws the same for a seed.
    auto gimmicks = context.Parameters.General.GimmickParams;
    StableSort(gimmicks, By(PlacementOrder));
    for (const auto& gimmick : gimmicks) {
        // Special types are left to GenerateGimmickSpecial.
        if (gimmick->IsSpecialType()) continue;
        const auto range = FindRange(context, *gimmick, usual);
        // A gimmick's own forbidden rows can leave nothing of the route; only that gimmick is
        // skipped then.
        if (range.start < 0 || range.end < 0) continue;
        // The points are all found before the first is placed, so the marks of one gimmick don't
        // affect its own other points.
        for (const auto& point :
             GimmickAppearPositionSearcher::GetGimmickAppearPoints(*gimmick, context, range)) {
            if (gimmick->Type == EnumMapGimmickType::EncloseEnemy)
                PlaceEnclosingEnemies(context, point, *gimmick);
            else if (gimmick->Type == EnumMapGimmickType::EscapeEnemy)
                PlaceEscapingEnemy(context, point, *gimmick);
            else if (gimmick->Type == EnumMapGimmickType::Normal)
                PlaceEvent(context, point, *gimmick);
        }
    }
}

}  // namespace game::battle
