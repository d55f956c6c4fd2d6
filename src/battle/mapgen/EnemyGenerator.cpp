/*
 * Chooses places on a floor for its enemy groups. Four generators take turns, for bosses, strong
 * groups, groups tied to the route and lane groups; each is offered the groups left over that pass
 * its filter, and what it places is taken off the list. The generators find a position and leave
 * the rest to AddEnemy, which spreads the group in rings, marks the cells on the terrain and adds
 * the installation. These marks are shared state: later groups see them and keep off. Random
 * numbers are drawn along the way, so the order of calls affects the result.
 */
#include "battle/mapgen/EnemyGenerator.h"

#include <algorithm>

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/Terrain.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

using Flag = TerrainGridFlag;
using EnemyGroup = std::shared_ptr<const MGEnemyGroupParam>;

// Compares pointers, not contents: two groups with equal values count as different.
bool ContainsGroup(const EnemyGroups& groups, const EnemyGroup& group) {
    return std::find(groups.begin(), groups.end(), group) != groups.end();
}

struct EnemyPlace {
    Vector2 position;
    Vector2Int cell;
};

// The points of one ring; around a position only those where an enemy may stand.
void FindRingPlaces(const Terrain& terrain, std::optional<Vector2> position, float radius, int count,
                    float draw, std::vector<EnemyPlace>& places) {
    constexpr float c_twoPi = 6.2831855f;
    // One draw turns the whole ring by a part of a step, so the points stay evenly spaced. With 4
    // points a step is about 1.57 radians; a draw of 0.5 puts the first at about 0.79 and the next
    // at about 2.36.
    const float step = c_twoPi / static_cast<float>(count);
    places.clear();
    for (int i = 0; i < count; ++i) {
        const double angle = step * draw + step * static_cast<float>(i);
        // Sine goes to x and cosine to y, so angle 0 points along positive y.
        const Vector2 offset{radius * static_cast<float>(std::sin(angle)),
                             radius * static_cast<float>(std::cos(angle))};
        const auto offsetCell = Vector2Int::Floor(offset);
        // Without a centre the points are plain offsets around the origin. The terrain cannot be
        // asked about those, so all of them are kept.
        if (!position) {
            places.push_back({offset, offsetCell});
            continue;
        }
        const auto place = *position + offset;
        const Vector2 size = terrain.Size();
        // The lower edge belongs to the map and the upper does not: with a width of 20, x may be 0
        // but not 20.
        if (place.x < 0 || place.x >= size.x || place.y < 0 || place.y >= size.y) continue;
        const auto cell = Vector2Int::Floor(*position) + offsetCell;
        if (terrain.CheckSetEnemy(cell.x, cell.y)) places.push_back({place, cell});
    }
}

// Gives each item a random key and sorts by it, with one draw per item. Equal keys keep their
// order: A, B, C with keys 7, 2, 7 become B, A, C.
template <class T>
void Shuffle(std::vector<T>& items, Environment& environment) {
    std::vector<std::pair<int, T>> keyed;
    for (auto& item : items) keyed.emplace_back(environment.GetRandom(), std::move(item));
    StableSort(keyed, By(&std::pair<int, T>::first));
    for (size_t i = 0; i < items.size(); ++i) items[i] = std::move(keyed[i].second);
}

// Needs an index within the group's Spawns. Rotation and hiding are settled here, once for each
// enemy.
EnemySpawn CreateSpawn(BasicParam& context, const EnemyGroup& group, size_t index, Vector2 position) {
    auto& environment = context.Environment;
    const auto& hideLot = context.Parameters.Config.HideLotInfo;
    const auto& param = group->Spawns[index];
    // The pointer refers to an entry inside the group but shares ownership of the group, so the
    // entry stays valid as long as the spawn holds it.
    EnemySpawn spawn{{group, &param}, position, param.Rotation};
    // A negative rotation stands for any direction; only then is a number drawn.
    if (spawn.Rotation < 0) spawn.Rotation = environment.GetRandomFloat1() * 360;
    const auto condition = hideLot.ConditionFactory().CreateEnemy(param.EnemyVariant.EnemyId, param.IsHide,
                                                                  !group->GimmickEntries.empty());
    spawn.Hide = hideLot.LotHideValueObject(condition, environment);
    if (group->IsFlag(MGEnemyGroupFlag::Boss)) spawn.Hide = {};  // his entrance waits for whom everybody sees
    return spawn;
}

}  // namespace

// The order matters: a group that passes several filters goes to the first generator that places
// it, and one that could not be placed is offered to the later ones. What is left after the last
// is dropped.
void EnemyGenerator::GenerateEnemy(BasicParam& context) {
    static const BossEnemyGenerator boss;
    static const UniqueMapEnemyGenerator uniqueMap;
    static const RouteMobEnemyGenerator routeMob;
    static const LaneMobEnemyGenerator laneMob;
    static const IEnemyGenerator* const generators[] = {&boss, &uniqueMap, &routeMob, &laneMob};

    // Kept in a named variable, so it lasts until all generators are done.
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::Enemy);
    auto remaining = context.Parameters.General.EnemyGroups;
    for (const auto* generator : generators) {
        EnemyGroups offered, used;
        std::copy_if(remaining.begin(), remaining.end(), std::back_inserter(offered),
                     [&](const auto& group) { return generator->Filter(*group); });
        // The used list counts only if the generator reports success; after a failure its groups
        // stay on offer.
        if (generator->Generate(context, offered, used))
            std::erase_if(remaining, [&](const auto& group) { return ContainsGroup(used, group); });
        if (remaining.empty()) return;
    }
}

// Picks places for a group, which may be fewer than asked for. A single enemy stands on the
// position itself, without a look at the terrain. Otherwise rings are tried from the inside out,
// with more points on each: for 3 enemies at distance 1, the first has 3 points at radius 2, the
// second 6 at radius 4.
std::vector<EnemyGenerator::Spawn> EnemyGenerator::CreateSpawnList(BasicParam& context,
                                                                   std::optional<Vector2> position,
                                                                   const EnemyGroup& groupParam,
                                                                   bool single) {
    const auto& group = *groupParam;
    std::vector<Spawn> spawns;
    const size_t wanted = single ? 1 : std::max(group.EnemyCount, 0);
    // Each enemy needs an entry of its own in Spawns: with 5 wanted and 3 entries, only 3 are
    // placed. A negative EnemyCount counts as 0, and then no ring is tried.
    const size_t count = std::min(wanted, group.Spawns.size());
    if (single) {
        if (count == 0) return spawns;
        const auto place = position.value_or(Vector2());
        spawns.push_back({CreateSpawn(context, groupParam, 0, place), Vector2Int::Floor(place)});
        return spawns;
    }

    std::vector<EnemyPlace> places;
    for (int ring = 1; ring <= context.Parameters.Config.Enemy.RadiusLevelMax && spawns.size() < count;
         ++ring) {
        const float draw = context.Environment.GetRandomFloat1();
        const float radius = static_cast<float>(ring * 2) * group.Distance;
        // Gives up once a ring is as wide as the map, keeping what was found. With a width of 20
        // and a distance of 2, radii 4 to 16 are tried and 20 is not.
        if (radius >= static_cast<float>(context.Parameters.MapSize().x)) return spawns;
        FindRingPlaces(context.Terrain, position, radius, group.EnemyCount * ring, draw, places);
        // Mixes the places only if some will stay empty; otherwise the free ones would always be
        // those at the end of the circle. The subtraction cannot go below zero, since the loop
        // runs only while fewer than wanted are placed.
        if (wanted - spawns.size() < places.size()) Shuffle(places, context.Environment);
        for (const auto& place : places) {
            if (spawns.size() == count) break;
            // The number placed so far is also the index of the next entry, so entries are used in
            // order even when places are skipped.
            spawns.push_back({CreateSpawn(context, groupParam, spawns.size(), place.position), place.cell});
        }
    }
    return spawns;
}

InstallationEnemy EnemyGenerator::CreateInstallation(const EnemyGroup& groupParam,
                                                     const std::string& dynamicId,
                                                     std::vector<Spawn> spawns) {
    InstallationEnemy enemy{groupParam, GetIdWithDynamic(dynamicId, groupParam->GroupId)};
    for (auto& spawn : spawns) enemy.Spawns.push_back(std::move(spawn.spawn));
    return enemy;
}

// Returns false if no enemy found a place, and then neither terrain nor installations have
// changed. A group placed only in part counts as placed. Bosses get just their first entry, right
// on the position.
bool EnemyGenerator::AddEnemy(BasicParam& context, Vector2 position, const EnemyGroup& groupParam) {
    auto spawns = CreateSpawnList(context, position, groupParam, groupParam->IsFlag(MGEnemyGroupFlag::Boss));
    if (spawns.empty()) return false;
    // Marked before the next group is handled, so that its search finds these cells taken.
    for (const auto& spawn : spawns) context.Terrain.SetGridFlag(spawn.cell, Flag::Enemy);

    auto dynamicId = context.Environment.GenerateDynamicGimmickId();
    // Reads the dynamic id, so it must come before the id is moved into the gimmick below. Group
    // label and gimmick thus share one id.
    auto enemy = CreateInstallation(groupParam, dynamicId, std::move(spawns));
    if (groupParam->GimmickEntries.empty()) {
        context.Installations.AddEnemy(std::move(enemy));
        return true;
    }
    // Only the first gimmick entry is used. The enemies then belong to the gimmick and are not
    // added as an installation of their own.
    const auto& entry = groupParam->GimmickEntries.front();
    InstallationGimmick gimmick{entry.GimmickId, std::move(dynamicId), position, entry.Offset};
    gimmick.SpawnEnemy = InstallationGimmick_SpawnEnemy{std::move(enemy)};
    context.Installations.AddGimmick(std::move(gimmick));
    return true;
}

bool BossEnemyGenerator::Filter(const MGEnemyGroupParam& enemyGroup) const {
    return enemyGroup.IsFlag(MGEnemyGroupFlag::Boss);
}

bool BossEnemyGenerator::Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                                  EnemyGroups& usedGroups) const {
    if (enemyGroups.empty()) return false;
    // Only the first boss group is taken. If placing it fails, the false below makes the caller
    // ignore this entry.
    usedGroups.push_back(enemyGroups.front());
    // Half the map's width: 15 gives x 7.5, which is cell 7 for the flag.
    const Vector2 position{static_cast<float>(context.Parameters.MapSize().x) * 0.5f,
                           context.Parameters.Config.Enemy.BossPositionY};
    if (!EnemyGenerator::AddEnemy(context, position, enemyGroups.front())) return false;
    context.Terrain.SetGridFlag(Vector2Int::Floor(position), Flag::EnemyGroup);
    // The end of the floor moves to the boss, but only once he has been placed.
    context.Terrain.SetEndPosition(position);
    context.Environment.SetFlag(EnvironmentFlag::ValidBoss, true);
    return true;
}

bool UniqueMapEnemyGenerator::Filter(const MGEnemyGroupParam& enemyGroup) const {
    return enemyGroup.IsFlag(MGEnemyGroupFlag::Strong);
}

bool UniqueMapEnemyGenerator::Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                                       EnemyGroups& usedGroups) const {
    constexpr auto c_strong = GroundPreferentiallyAssignFlag::StrongEnemy;
    const auto& terrain = context.Terrain;
    // A cell outside the grid has no entry and counts as not free, just like one on a route or
    // with an enemy.
    const auto isFree = [&](Vector2Int cell) {
        const auto* grid = terrain.GetGrid(cell);
        return grid && !grid->IsFlag(Flag::EnemyRoute | Flag::Enemy);
    };
    std::vector<GroundInGrid*> grounds;
    for (const auto& installation : context.Installations.EnumerateGround()) {
        auto& ground = context.Parameters.Share.Ground.Get(context, installation);
        if (ground.IsAssignable()) grounds.push_back(&ground);
    }
    // Grounds with the fewest assignments come first, which spreads the groups; equal ones keep
    // their order.
    StableSort(grounds, By([](const GroundInGrid* ground) { return ground->AssignedCount(); }));

    auto remaining = enemyGroups;
    for (auto* ground : grounds) {
        for (const auto& group : remaining) {
            // A lost draw, or no free cell, ends this ground and goes on to the next. A group that
            // fails to fit is only skipped here and stays in line for later grounds.
            if (!ground->LotteryAssignable(context)) break;
            const auto cell = ground->ChoiceAssignPosition(context, c_strong, isFree);
            if (!cell) break;
            if (!EnemyGenerator::AddEnemy(context, *cell, group)) continue;
            context.Terrain.SetGridFlag(*cell, Flag::EnemyGroup);
            ground->Assign(c_strong);
            usedGroups.push_back(group);
        }
        // Done after the inner loop, because erasing inside it would invalidate the iteration over
        // remaining.
        std::erase_if(remaining, [&](const auto& group) { return ContainsGroup(usedGroups, group); });
    }
    return !usedGroups.empty();
}

bool RouteMobEnemyGenerator::Filter(const MGEnemyGroupParam& enemyGroup) const {
    // Strong groups are not excluded: one that found no ground may still be placed on the route if
    // it has a rate.
    return !enemyGroup.IsFlag(MGEnemyGroupFlag::Boss) && enemyGroup.FixedPositionRate > 0;
}

bool RouteMobEnemyGenerator::Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                                      EnemyGroups& usedGroups) const {
    const auto& route = context.Terrain.FixedRoutes();
    // An empty route has to be ruled out first, since the lowest and highest cells are
    // dereferenced below.
    if (route.empty() || enemyGroups.empty()) return false;
    const auto [lowest, highest] =
        std::minmax_element(route.begin(), route.end(), [](auto a, auto b) { return a.y < b.y; });
    const int minY = lowest->y, maxY = highest->y;

    // Placed in random order, since earlier groups take cells that later ones might want.
    auto groups = enemyGroups;
    Shuffle(groups, context.Environment);
    for (const auto& group : groups) {
        const float rate = std::min(group->FixedPositionRate, 1.0f);
        // The rate runs from the highest row down to the lowest. With rows 10 to 40, a rate of 0.2
        // gives 40 - 6 = 34, and a rate of 1 or more gives 10.
        const int row = maxY - Maths::RoundToInt(rate * static_cast<float>(maxY - minY));
        const auto found =
            std::find_if(route.begin(), route.end(), [row](auto cell) { return cell.y == row; });
        const auto cell = found == route.end() ? Vector2Int() : *found;
        if (!EnemyGenerator::AddEnemy(context, cell, group)) continue;
        context.Terrain.SetGridFlag(cell, Flag::EnemyGroup);
        usedGroups.push_back(group);
    }
    return !usedGroups.empty();
}

}  // namespace game::battle
