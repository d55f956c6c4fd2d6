#pragma once

#include "battle/mapgen/MapGeneratorManager.h"

namespace game::battle {

// What the kind of battle means for its floor.
struct MapGenerateMode {
    struct RaidBoss {
        int MaxHp = 0;
        int Hp = 0;
    };
    struct DuelAssets {
        std::string Ground;
        std::string Wall;
    };

    EnumInGameType Type = EnumInGameType::None;
    data::EnemyMultiplierStatus EnemyMultiplierStatus;
    std::optional<RaidBoss> Raid;
    std::optional<DuelAssets> Duel;
};

// The floor as a battle gets it.
struct GeneratedInfo {
    Ptr<Transform> MapRoot;        // of the object "Map", below which the floor hangs
    Ptr<SceneObject> BattleField;  // the floor
    GeneratedDesignInfo DesignInfo;

    bool IsGeneratedMap() const { return !DesignInfo.IsEmpty(); }
};

enum class GenerateMapType { RandomGenerate, None };

// How a battle asks for its floor.
class MapSceneObjectGenerator {
public:
    // The dungeon's parameter must be set up. A raid writes its boss's hit points into it. Throws
    // MapGenerateException when there can be no such floor.
    static Task<GeneratedInfo> GenerateMapSceneObject(
        GenerateMapType type, MapGenerateMode mode, std::shared_ptr<data::MapGenerateParam> mapGenerateParam,
        CancellationToken cancellationToken);

    // None when the dungeon lists no map resources.
    static std::optional<GenerateParam> CreateGenerateParam(const MapGenerateMode& mode,
                                                            data::MapGenerateParam& mapGenerateParam);
    // None leaves the map resource's own.
    static std::optional<DecorateParam> CreateDecorateParam(const MapGenerateMode& mode);
};

}  // namespace game::battle
