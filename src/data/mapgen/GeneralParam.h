#pragma once

#include "data/mapgen/ConfigParam.h"
#include "data/mapgen/EnemyGroupParam.h"
#include "data/mapgen/FieldObject.h"
#include "data/rows/EnumMapGimmickType.h"

// What the server decided for one floor.
namespace game::data::mapgen {

struct MGGimmickCommonParam {
    float FixedPositionRate = 0;  // above 0: how far along the route the gimmick lies
    int OverwriteForbiddenStart = 0;
    int OverwriteForbiddenEnd = 0;

    FIELDS(MGGimmickCommonParam, FixedPositionRate, OverwriteForbiddenStart, OverwriteForbiddenEnd)
};

struct MGGimmickExtension_Area {
    MinMaxInt Length;  // rows
    FIELDS(MGGimmickExtension_Area, Length)
};

struct MGGimmickExtension_FieldObject {
    float Range = 0;
    std::string Path;  // of the model
    SerializableVector3 OffsetPosition;
    SerializableVector3 OffsetRotation;  // in degrees
    MinMax RandomRotation;

    FIELDS(MGGimmickExtension_FieldObject, Range, Path, OffsetPosition, OffsetRotation, RandomRotation)
};

struct MGGimmickExtensionParam {
    std::optional<MGGimmickExtension_Area> Area;
    std::optional<MGGimmickExtension_FieldObject> FieldObject;

    FIELDS(MGGimmickExtensionParam, Area, FieldObject)
};

struct MGGimmickParam {
    std::string GimmickID;
    EnumMapGimmickType Type = EnumMapGimmickType::None;
    EnumMapGimmickLayoutType LayoutType = EnumMapGimmickLayoutType::None;
    std::optional<mapgen::GimmickLayoutTypeParams> GimmickLayoutTypeParams;
    std::optional<MGGimmickCommonParam> Common;
    std::optional<MGGimmickExtensionParam> Extension;
    std::shared_ptr<const MGEnemyGroupParam> EnemyGroup;  // what encloses the player or flees

    bool IsSpecialType() const { return Type == EnumMapGimmickType::GameClearItem; }

    FIELDS(MGGimmickParam, GimmickID, Type, LayoutType, GimmickLayoutTypeParams, Common, Extension,
           EnemyGroup)
};

struct MGItemParam {
    std::string ItemId;
    std::string Path;  // of the model
    int Amount = 0;
    bool IsBaseItem = false;

    FIELDS(MGItemParam, ItemId, Path, Amount, IsBaseItem)
};

struct MGSeedParam {
    std::string Guid;  // 32 hexadecimal digits, or any other text form
    std::string Key;

    FIELDS(MGSeedParam, Guid, Key)
};

ENUM(EnumAlgorithmType, None, Default);

struct MGGeneralParam {
    EnumAlgorithmType AlgorithmType = EnumAlgorithmType::None;
    int MapLength = 56;  // rows
    float WallRate = 0.1f;
    int CoinCount = 20;
    float CoinAloneRate = 0;
    int BreakableCount = 20;
    float BreakableAloneRate = 0.5f;
    float GimmickRate = 1.0f;
    float RoadRate = 0.2f;
    float GroundProbability = 0.3f;
    float GroundFixedPositionRate = 0;  // above 0: how far from the start the ground lies
    MinMax DecorationMapLengthRate{0.4f, 0.8f};
    MinMax LocatorDecorationMapLengthRate{0.1f, 0.3f};
    MinMax LocatorDecorationWallRate{0.1f, 0.2f};
    MinMaxInt EnemyGroupCount{4, 6};
    MGSeedParam Seed;
    std::vector<std::shared_ptr<const FieldObject>> FieldObjects;  // the floor's breakables
    std::vector<std::shared_ptr<const MGEnemyGroupParam>> EnemyGroups;
    std::vector<std::shared_ptr<const MGGimmickParam>> GimmickParams;
    std::vector<MGItemParam> ItemParams;  // what coins can be

    // The length holds both areas and whole grounds afterwards.
    void Normalize(const TerrainParam& terrain);

    FIELDS(MGGeneralParam, AlgorithmType, MapLength, WallRate, CoinCount, CoinAloneRate, BreakableCount,
           BreakableAloneRate, GimmickRate, RoadRate, GroundProbability, GroundFixedPositionRate,
           DecorationMapLengthRate, LocatorDecorationMapLengthRate, LocatorDecorationWallRate,
           EnemyGroupCount, Seed, FieldObjects, EnemyGroups, GimmickParams, ItemParams)
};

}  // namespace game::data::mapgen
