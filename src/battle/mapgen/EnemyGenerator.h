#pragma once

#include "battle/mapgen/Installations.h"

namespace game::battle {

struct BasicParam;

// Groups of which each generator places those that it can. What it leaves goes to the next one.
using EnemyGroups = std::vector<std::shared_ptr<const MGEnemyGroupParam>>;

class IEnemyGenerator {
public:
    virtual ~IEnemyGenerator() = default;
    virtual bool Filter(const MGEnemyGroupParam& enemyGroup) const = 0;  // whether such a group is for it
    // Appends the groups that it placed. False when none was: then all of them stay for the next generator.
    virtual bool Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                          EnemyGroups& usedGroups) const = 0;
};

// Places the enemies of a floor.
class EnemyGenerator {
public:
    static void GenerateEnemy(BasicParam& context);

    // Puts a group on rings around a place. False when nobody finds room.
    static bool AddEnemy(BasicParam& context, Vector2 position,
                         const std::shared_ptr<const MGEnemyGroupParam>& groupParam);

    struct Spawn {
        EnemySpawn spawn;
        Vector2Int cell;
    };
    // Where the group's enemies would stand. Without a position they stand around (0, 0), whatever the floor
    // is like there; a single one stands on the position itself.
    static std::vector<Spawn> CreateSpawnList(BasicParam& context, std::optional<Vector2> position,
                                              const std::shared_ptr<const MGEnemyGroupParam>& groupParam,
                                              bool single);
    static InstallationEnemy CreateInstallation(const std::shared_ptr<const MGEnemyGroupParam>& groupParam,
                                                const std::string& dynamicId, std::vector<Spawn> spawns);
};

// The boss, before the floor's end.
class BossEnemyGenerator final : public IEnemyGenerator {
public:
    bool Filter(const MGEnemyGroupParam& enemyGroup) const override;
    bool Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                  EnemyGroups& usedGroups) const override;
};

// Strong groups, on the floor's grounds.
class UniqueMapEnemyGenerator final : public IEnemyGenerator {
public:
    bool Filter(const MGEnemyGroupParam& enemyGroup) const override;
    bool Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                  EnemyGroups& usedGroups) const override;
};

// Groups with a fixed place along the route.
class RouteMobEnemyGenerator final : public IEnemyGenerator {
public:
    bool Filter(const MGEnemyGroupParam& enemyGroup) const override;
    bool Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                  EnemyGroups& usedGroups) const override;
};

// All others, spread over the floor's open places.
class LaneMobEnemyGenerator final : public IEnemyGenerator {
public:
    bool Filter(const MGEnemyGroupParam& enemyGroup) const override;
    bool Generate(BasicParam& context, const EnemyGroups& enemyGroups,
                  EnemyGroups& usedGroups) const override;
};

}  // namespace game::battle
