#pragma once

#include "battle/mapgen/HideLot.h"
#include "data/definition/ObjectLabel.h"
#include "platform/math/Quaternion.h"
#include "platform/task/Task.h"

// How gimmicks, scripts and the floor ask for enemies.
namespace game::battle {

class EnemyController;
class EnemyGroupController;

struct CreateEnemyUnitParam {
    mapgen::EnemyVariant EnemyVariant;
    Vector3 Position;
    std::optional<Quaternion> Rotation;  // in its group
    std::optional<Vector3> Scale;
    std::optional<data::ObjectLabelParam> ObjectLabelParam;
    std::shared_ptr<const mapgen::MGEnemySpawnParam> SpawnParam;
    battle::HideValueObject HideValueObject;
};

// Where they go: to this group, to the first one that has a label, or to a new one.
struct CreateEnemyGroupParam {
    Ptr<EnemyGroupController> GroupController;
    std::string GroupId;
    float Rotation = 0;  // in degrees, of a new group
    std::optional<data::ObjectLabelParam> ObjectLabelParam;
    std::shared_ptr<const mapgen::MGEnemyGroupParam> EnemyGroupParam;  // of the floor's plan

    static CreateEnemyGroupParam Create_GroupId(
        std::string groupId, float rotation = 0, std::optional<data::ObjectLabelParam> objectLabelParam = {},
        std::shared_ptr<const mapgen::MGEnemyGroupParam> enemyGroupParam = nullptr) {
        return {nullptr, std::move(groupId), rotation, std::move(objectLabelParam),
                std::move(enemyGroupParam)};
    }
};

// IgnoreSamplePosition: exactly there, not at the nearest place to stand. InvisibleSpawn: nobody sees it
// until its motion shows it.
ENUM(EnemyGroupCreateEnemyFlag, IgnoreSamplePosition = 1, InvisibleSpawn = 2);

struct IEnemyCreateFunction {
    virtual ~IEnemyCreateFunction() = default;
    // None when it can't be made.
    virtual Task<Ptr<EnemyController>> CreateEnemy(CreateEnemyUnitParam unitParam,
                                                   std::optional<CreateEnemyGroupParam> groupParam = {}) = 0;
    // One for each unit, in their order; none at all without a group to put them in.
    virtual Task<std::vector<Ptr<EnemyController>>> CreateEnemy(
        std::vector<CreateEnemyUnitParam> unitParams, std::optional<CreateEnemyGroupParam> groupParam = {},
        EnemyGroupCreateEnemyFlag flags = {}) = 0;
};

struct IEnemyMediator {
    virtual ~IEnemyMediator() = default;
    virtual const std::vector<Ptr<EnemyGroupController>>& EnumerateEnemyGroup() const = 0;
};

}  // namespace game::battle
