/*
 * Converts a data row into the request that the generator takes, and bundles the finished parts of
 * a floor into one result. The request is filled field by field, with defaults where the row
 * leaves a value out. The result shares the parts with the generator and works out the end
 * position in the world once, when it is made.
 */
#include "battle/mapgen/GenerateParam.h"

#include "battle/mapgen/Terrain.h"

namespace game::battle {

GenerateParam::GenerateParam(const data::MapGenerateParam& param, EnumInGameType inGameType,
                             data::EnemyMultiplierStatus enemyMultiplierStatus, const std::string& mapName)
    : MapResourceIds(param.MapResourceIds),
      OverrideMapResourceUniqueIds(param.OverrideMapResourceUniqueIds),
      DungeonLevel(param.DungeonLevel),
      HideParameter(param.HideParameter),
      InGameType(inGameType),
      EnemyMultiplierStatus(std::move(enemyMultiplierStatus)) {
    // An empty name or configuration id keeps the default that the header gives the member, here
    // "BattleField" and below "Default".
    if (!mapName.empty()) MapName = mapName;
    if (!param.ConfigId.empty()) ConfigId = param.ConfigId;

    auto& general = GeneralParam;
    // A row without an algorithm gets the default one, the only one for which FloorGenerator has
    // steps.
    general.AlgorithmType = param.AlgorithmType.value_or(EnumAlgorithmType::Default);
    general.MapLength = param.MapLength;
    general.WallRate = param.WallRate;
    general.CoinCount = param.CoinCount;
    general.CoinAloneRate = param.CoinAloneRate;
    general.BreakableCount = param.BreakableCount;
    general.BreakableAloneRate = param.BreakableAloneRate;
    general.GimmickRate = param.GimmickRate;
    general.RoadRate = param.RoadRate;
    general.GroundProbability = param.GroundProbability;
    general.GroundFixedPositionRate = param.GroundFixedPositionRate;
    general.DecorationMapLengthRate = param.DecorationMapLengthRateMinMax;
    general.LocatorDecorationMapLengthRate = param.LocatorDecorationMapLengthRateMinMax;
    general.LocatorDecorationWallRate = param.LocatorDecorationWallRateMinMax;
    general.EnemyGroupCount = param.EnemyGroupCountMinMax;
    // The values are taken over as they are; FloorGenerator::SetupParam normalizes its own stored
    // request before it uses the seed.
    general.Seed = param.SeedParam;
    general.FieldObjects = param.FieldObjects;
    general.EnemyGroups = param.EnemyGroups;
    general.GimmickParams = param.GimmickParams;
    general.ItemParams = param.ItemParams;
}

// The end position is read through the member Terrain, as the argument has been moved from by
// then. That works because Terrain is declared before EndPosition. Without a terrain the position
// stays at its default, and a later SetEndPosition on the terrain doesn't change it.
GeneratedDesignInfo::GeneratedDesignInfo(std::shared_ptr<const battle::Terrain> terrain,
                                         std::shared_ptr<const battle::Installations> installations,
                                         std::shared_ptr<const data::MapResource> mapResource)
    : Terrain(std::move(terrain)),
      Installations(std::move(installations)),
      MapResource(std::move(mapResource)),
      EndPosition(Terrain ? Terrain->MapPositionToWorld(Terrain->EndPosition()) : Vector3()) {}

}  // namespace game::battle
