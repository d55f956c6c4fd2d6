#pragma once

#include "battle/mapgen/HideLot.h"
#include "data/mapgen/FloorPiece.h"
#include "data/rows/EnumMapGimmickType.h"

namespace game::data::mapgen {
class Ground;
}

// What the generators placed on a floor. Positions count in cells, also between them.
namespace game::battle {

struct InstallationWall {
    int Id = 0;  // from 1, in the order of placement
    std::shared_ptr<const mapgen::Wall> Wall;
    Vector2Int Position;
};

struct InstallationRoad {
    std::shared_ptr<const mapgen::Road> Road;
    Vector2Int Position;
};

struct InstallationGround {
    std::shared_ptr<const mapgen::Ground> Ground;
    int Index = 0;  // the slot, counted from the start

    bool operator==(const InstallationGround&) const = default;
};

// What makes one cell of a field object differ from the others.
struct IndividualSetting {
    bool IsInvalid = false;  // nothing stands there
    std::string ModelPath;   // takes the place of the object's own
    int AcquisitionCount = 1;
};

struct InstallationFieldObject {
    std::shared_ptr<const mapgen::FieldObject> FieldObject;
    Vector2 Position;
    Quaternion Rotation;
    Vector2Int Size;         // a copy of the object stands on every cell
    int DropItemIndex = -1;  // the copy that carries the drop item
    HideValueObject Hide;
    // A cell each, most of them none.
    std::vector<std::shared_ptr<const IndividualSetting>> IndividualSettings;

    int CellCount() const { return Size.x * Size.y; }
    bool IsInvalid() const;  // every cell is
    int AcquisitionCount() const;
};

struct EnemySpawn {
    std::shared_ptr<const MGEnemySpawnParam> SpawnParam;
    Vector2 Position;
    float Rotation = 0;
    HideValueObject Hide;
};

struct InstallationEnemy {
    std::shared_ptr<const MGEnemyGroupParam> EnemyGroupParam;
    std::string ObjectGroupLabel;
    std::vector<EnemySpawn> Spawns;
};

enum class InstallationGimmickType { None, SpawnEnemy, PositionEvent };

struct InstallationGimmick_SpawnEnemy {
    InstallationEnemy Enemy;
    std::optional<data::EnumMapGimmickType> ExtensionGimmick;  // the type of the gimmick that it belongs to
};

struct InstallationGimmick_PositionEvent {
    Vector2 Position;
    std::string ObjectLabel;
    std::optional<data::EnumMapGimmickType> ExtensionGimmick;
};

struct InstallationGimmick {
    std::string GimmickId;
    std::string DynamicId;
    Vector2 Position;
    Vector3 Offset;                                            // in the world
    std::optional<InstallationGimmick_SpawnEnemy> SpawnEnemy;  // this or the next
    std::optional<InstallationGimmick_PositionEvent> PositionEvent;

    InstallationGimmickType Type() const {
        return SpawnEnemy      ? InstallationGimmickType::SpawnEnemy
               : PositionEvent ? InstallationGimmickType::PositionEvent
                               : InstallationGimmickType::None;
    }
};

enum class LocatorDecorationType { None, OutCorner_Start, OutCorner_End, Out, Wall };

struct InstallationLocatorDecoration {
    LocatorDecorationType Type = LocatorDecorationType::None;
    int Id = 0;  // of the model with the locator
    int LocatorIndex = 0;
    std::shared_ptr<const mapgen::FieldObject> FieldObject;
    Quaternion Rotation;
};

class Installations {
public:
    void Clear();

    void AddWall(std::shared_ptr<const Wall> wall, Vector2Int position);
    void AddRoad(std::shared_ptr<const Road> road, Vector2Int position) {
        _roads.push_back({std::move(road), position});
    }
    void AddGround(std::shared_ptr<const Ground> ground, int index) {
        _grounds.push_back({std::move(ground), index});
    }
    void AddFieldObject(InstallationFieldObject fieldObject);
    void AddEnemy(InstallationEnemy enemy) { _enemies.push_back(std::move(enemy)); }
    void AddGimmick(InstallationGimmick gimmick) { _gimmicks.push_back(std::move(gimmick)); }
    void AddLocatorDecoration(InstallationLocatorDecoration decoration) {
        _locatorDecorations.push_back(std::move(decoration));
    }

    // In the order of placement.
    const std::vector<InstallationWall>& EnumerateWall() const { return _walls; }
    const std::vector<InstallationRoad>& EnumerateRoads() const { return _roads; }
    const std::vector<InstallationGround>& EnumerateGround() const { return _grounds; }
    const std::vector<InstallationFieldObject>& EnumerateFieldObject() const { return _fieldObjects; }
    std::vector<InstallationFieldObject>& EnumerateFieldObject() { return _fieldObjects; }
    const std::vector<InstallationEnemy>& EnumerateEnemy() const { return _enemies; }
    const std::vector<InstallationGimmick>& EnumerateGimmick() const { return _gimmicks; }
    const std::vector<InstallationLocatorDecoration>& EnumerateLocatorDecoration() const {
        return _locatorDecorations;
    }

    int GetEnemyCount() const;  // with those that gimmicks bring
    int GetFieldBreakableCount() const;
    int GetCoinAcquisitionCount() const;

private:
    std::vector<InstallationWall> _walls;
    std::vector<InstallationRoad> _roads;
    std::vector<InstallationGround> _grounds;
    std::vector<InstallationFieldObject> _fieldObjects;
    std::vector<InstallationEnemy> _enemies;
    std::vector<InstallationGimmick> _gimmicks;
    std::vector<InstallationLocatorDecoration> _locatorDecorations;
};

}  // namespace game::battle
