/*
 * Holds a floor's description in two forms: the plain lists, ids and single rates that the server
 * sends, and the shared objects and ranges that the generator takes. The small records nest into
 * MapGenerateParam, where a gimmick can carry an enemy group and a group carries its spawns. Setup
 * leads from the first form to the second, so it has to run after a read and before the second
 * form is used. Create fills the second form directly from parameters that are already the
 * generator's.
 */
#pragma once

#include "data/mapgen/GeneralParam.h"

// The server's description of one floor.
namespace game::data {

struct HideParameter {
    float HideRate = 0;
    float HideRateRandomMin = 0;
    float HideRateRandomMax = 0;
    float HideBaseValueRandomMin = 0;
    float HideBaseValueRandomMax = 0;

    FIELDS(HideParameter, HideRate, HideRateRandomMin, HideRateRandomMax, HideBaseValueRandomMin,
           HideBaseValueRandomMax)
};

// Id identifies this one spawn and becomes its UID, while EnemyId says which enemy it is. Without
// an ElementType the enemy's element is Unknown.
struct MapGenerateEnemySpawn {
    std::optional<EnumDropItemType> DropItemType;
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string EnemyId;
    int Level = 0;  // 0: the dungeon's
    float Rotation = 0;
    std::string ObjectLabel;
    // Empty for no drop; otherwise Setup marks the spawn with the ItemDrop flag.
    std::string DropItemId;
    int DropItemRank = 0;
    int Amount = 0;  // of the dropped item
    bool IsHide = false;
    bool ColorFlag = false;

    FIELDS(MapGenerateEnemySpawn, DropItemType, ElementType, Id, EnemyId, Level, Rotation, ObjectLabel,
           DropItemId, DropItemRank, Amount, IsHide, ColorFlag)
};

struct MapGenerateGimmickEntry {
    std::string GimmickId;
    std::vector<float> Offset;  // x, y, z

    FIELDS(MapGenerateGimmickEntry, GimmickId, Offset)
};

struct MapGenerateEnemyGroup {
    std::string GroupId;
    float GroupRotation = 0;
    float EnemyDistance = 0;
    float FixedPositionRate = 0;
    std::vector<MapGenerateGimmickEntry> GimmickEntries;
    std::string Flags;  // names of MGEnemyGroupFlag
    // Their number becomes the group's EnemyCount.
    std::vector<MapGenerateEnemySpawn> Spawns;

    FIELDS(MapGenerateEnemyGroup, GroupId, GroupRotation, EnemyDistance, FixedPositionRate, GimmickEntries,
           Flags, Spawns)
};

struct MapGenerateFieldBreakable {
    std::optional<EnumDropItemType> DropItemType;
    std::optional<EnumElementType> ElementType;
    std::string Id;
    // Names the master row that supplies the model, its offset and its random rotation.
    std::string FieldBreakableId;
    // If not empty, ItemDrop is added to the flags of the master row.
    std::string DropItemId;
    int DropItemRank = 0;
    int Amount = 0;
    bool ColorFlag = false;

    FIELDS(MapGenerateFieldBreakable, DropItemType, ElementType, Id, FieldBreakableId, DropItemId,
           DropItemRank, Amount, ColorFlag)
};

struct MapGenerateGimmickCommon {
    float FixedPositionRate = 0;
    int OverwriteForbiddenStart = 0;
    int OverwriteForbiddenEnd = 0;

    FIELDS(MapGenerateGimmickCommon, FixedPositionRate, OverwriteForbiddenStart, OverwriteForbiddenEnd)
};

struct MapGenerateGimmickExtensionArea {
    // Used only with two values or more; a shorter list leaves the default range.
    std::vector<int> Length;  // least, most
    FIELDS(MapGenerateGimmickExtensionArea, Length)
};

struct MapGenerateGimmickExtensionFieldObject {
    float Range = 0;
    std::string Path;
    std::vector<float> OffsetPosition;
    std::vector<float> OffsetRotation;
    // Least and most, under the same rule as the area's Length.
    std::vector<float> RandomRotation;

    FIELDS(MapGenerateGimmickExtensionFieldObject, Range, Path, OffsetPosition, OffsetRotation,
           RandomRotation)
};

struct MapGenerateGimmickExtension {
    std::optional<MapGenerateGimmickExtensionArea> Area;
    std::optional<MapGenerateGimmickExtensionFieldObject> FieldObject;

    FIELDS(MapGenerateGimmickExtension, Area, FieldObject)
};

struct MapGenerateGimmick {
    std::string GimmickId;
    // Cast to the enum as it is, without a range check.
    int GimmickType = 0;  // an EnumMapGimmickType
    std::optional<MapGenerateGimmickCommon> Common;
    // Left out, it counts as an extension with neither part.
    std::optional<MapGenerateGimmickExtension> Extension;
    // Its spawns without a level of their own get the dungeon's, like those of the floor's groups.
    std::optional<MapGenerateEnemyGroup> EnemyGroup;

    FIELDS(MapGenerateGimmick, GimmickId, GimmickType, Common, Extension, EnemyGroup)
};

struct ItemData {
    std::string ItemId;
    int Amount = 0;

    FIELDS(ItemData, ItemId, Amount)
};

struct MapGenerateParam {
    std::optional<mapgen::EnumAlgorithmType> AlgorithmType;
    std::vector<std::string> MapResourceIds;
    std::vector<std::string> DynamicIds;
    std::string ConfigId;
    int MapLength = 0;
    float WallRate = 0;
    float RoadRate = 0;
    int CoinCount = 0;
    int BreakableCount = 0;
    float BreakableAloneRate = 0;
    float GimmickRate = 0;
    // The server sends one value where the generator wants a range, so Setup uses it for both
    // ends. The same goes for the two locator rates and EnemyGroupCount.
    float DecorationMapLengthRate = 0;
    float LocatorDecorationMapLengthRate = 0;
    float LocatorDecorationWallRate = 0;
    int EnemyGroupCount = 0;
    float HideRate = 0;
    // Setup copies it to SeedParam without hyphens. If it is empty, SeedParam stays as it was.
    std::string Seed;
    std::vector<MapGenerateEnemyGroup> MapGenerateEnemyGroups;
    std::vector<MapGenerateGimmick> MapGenerateGimmicks;
    std::vector<MapGenerateFieldBreakable> MapGenerateFieldBreakables;
    // The member hides the type of the same name inside this struct, hence the data:: in front.
    std::optional<data::HideParameter> HideParameter;
    float GroundProbability = 0;
    float GroundFixedPositionRate = 0;
    // When present, its Amount replaces CoinCount in Setup. When absent, Setup makes one from
    // CoinCount if that is at least 1.
    std::optional<ItemData> InGameItem;
    // Setup overwrites it with the level it is given.
    int DungeonLevel = 0;
    float CoinAloneRate = 0;

    // Made of the server's lists when the floor is set up; never read from the server.
    mapgen::MinMax DecorationMapLengthRateMinMax;
    mapgen::MinMax LocatorDecorationMapLengthRateMinMax;
    mapgen::MinMax LocatorDecorationWallRateMinMax;
    mapgen::MinMaxInt EnemyGroupCountMinMax;
    mapgen::MGSeedParam SeedParam;
    // This list and the next two are cleared and rebuilt by each Setup, so entries added by hand
    // before it are lost.
    std::vector<std::shared_ptr<const mapgen::FieldObject>> FieldObjects;
    std::vector<std::shared_ptr<const mapgen::MGEnemyGroupParam>> EnemyGroups;
    std::vector<std::shared_ptr<const mapgen::MGGimmickParam>> GimmickParams;
    std::vector<mapgen::MGItemParam> ItemParams;
    // Replaced only when Setup is given an override; otherwise the earlier value remains.
    std::vector<std::string> OverrideMapResourceUniqueIds;

    bool IsEmpty() const { return MapResourceIds.empty(); }
    // Makes the generator's input of the server's lists and the rows that they name.
    void Setup(int level, const std::optional<std::vector<std::string>>& overrideMapResourceUniqueIds = {});
    // The other way round, for floors that the server doesn't know.
    static MapGenerateParam Create(std::vector<std::string> mapResourceIds,
                                   std::vector<std::string> dynamicIds, std::string configId,
                                   const mapgen::MGGeneralParam& generalParam);

    FIELDS(MapGenerateParam, AlgorithmType, MapResourceIds, DynamicIds, ConfigId, MapLength, WallRate,
           RoadRate, CoinCount, BreakableCount, BreakableAloneRate, GimmickRate, DecorationMapLengthRate,
           LocatorDecorationMapLengthRate, LocatorDecorationWallRate, EnemyGroupCount, HideRate, Seed,
           MapGenerateEnemyGroups, MapGenerateGimmicks, MapGenerateFieldBreakables, HideParameter,
           GroundProbability, GroundFixedPositionRate, InGameItem, DungeonLevel, CoinAloneRate)
};

}  // namespace game::data
