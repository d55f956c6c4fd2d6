#pragma once

#include <map>

#include "data/mapgen/FieldObject.h"
#include "data/mapgen/FloorPiece.h"
#include "data/mapgen/Ground.h"

// The kit of models that a floor is built from. The generator has its own form of each piece (data/mapgen),
// which a resource makes of its rows when it is built up.
namespace game::data {

namespace mapgen {
struct MGItemParam;
}

struct Wall {
    std::string Id;
    std::vector<std::string> Walls;  // a row of cells each
    std::string _RotateType;
    std::string ModelName;
    int DeviationCost = 0;
    int LocatorCount = 0;

    mapgen::WallRotateType RotateType() const;
    FIELDS(Wall, Id, Walls, _RotateType, ModelName, DeviationCost, LocatorCount)
};

struct Ground {
    std::string Id;
    std::vector<std::string> Hits;
    std::string _RotateType;
    std::string ModelName;
    int OverwriteForbiddenStart = 0;
    int OverwriteForbiddenEnd = 0;
    int AttractRange = 0;
    std::vector<std::string> Assigns;

    mapgen::GroundRotateType RotateType() const;
    FIELDS(Ground, Id, Hits, _RotateType, ModelName, OverwriteForbiddenStart, OverwriteForbiddenEnd,
           AttractRange, Assigns)
};

struct Road {
    std::string Id;
    std::vector<std::string> Roads;
    std::string _RotateType;
    std::string ModelName;

    mapgen::RoadRotateType RotateType() const;
    FIELDS(Road, Id, Roads, _RotateType, ModelName)
};

struct FieldObject {
    std::string Id;
    std::string _Type;
    float Range = 0;
    std::string Path;
    mapgen::SerializableVector3 OffsetPosition;
    mapgen::SerializableVector3 OffsetRotation;  // in degrees
    mapgen::MinMax RandomRotation;
    float OccurrenceWeight = 0;
    std::string _Flags;

    mapgen::FieldObjectType Type() const;
    mapgen::FieldObjectFlag Flags() const;
    mapgen::FieldObject CreateGeneratorObject() const;
    FIELDS(FieldObject, Id, _Type, Range, Path, OffsetPosition, OffsetRotation, RandomRotation,
           OccurrenceWeight, _Flags)
};

// The generator's form of all pieces.
struct MapResourceBuildupInfo {
    mapgen::WallList WallList;
    mapgen::GroundList GroundList;
    mapgen::RoadsList RoadsList;
    std::map<mapgen::FieldObjectType, mapgen::FieldObjectList> FieldObjectLists;

    // A piece that can't be built fails with its row's id.
    static std::shared_ptr<const MapResourceBuildupInfo> Create(const std::vector<Wall>& walls,
                                                                const std::vector<Ground>& grounds,
                                                                const std::vector<FieldObject>& fieldObjects,
                                                                const std::vector<Road>& roads);
    const mapgen::FieldObjectList* GetFieldObjectList(mapgen::FieldObjectType type) const;
};

struct OverrideMapResource {
    std::string Id;
    std::string SubBiomeName;
    std::string ModelName_Out;
    std::string ModelName_OutCorner_Start;
    std::string ModelName_OutCorner_End;
    std::vector<Wall> Walls;
    std::vector<Ground> Grounds;
    std::vector<FieldObject> FieldObjects;
    std::vector<Road> Roads;
    std::string BossMapGroundName;
    std::string BossMapWallName;
    std::shared_ptr<const MapResourceBuildupInfo> BI;

    bool IsEmpty() const { return Id.empty(); }
    void Buildup();
    FIELDS(OverrideMapResource, Id, SubBiomeName, ModelName_Out, ModelName_OutCorner_Start,
           ModelName_OutCorner_End, Walls, Grounds, FieldObjects, Roads, BossMapGroundName, BossMapWallName)
};

struct MapResource {
    std::string Id;
    std::string MapPath;  // the models' folder
    std::string ModelName_Start;
    std::string ModelName_Ground;
    std::string ModelName_Out;
    std::string ModelName_OutCorner_Start;
    std::string ModelName_OutCorner_End;
    int LocatorCount_Out = 0;
    int LocatorCount_OutCorner_Start = 0;
    int LocatorCount_OutCorner_End = 0;
    mapgen::SerializableVector3 Offset_Start;
    mapgen::SerializableVector3 Offset_Ground;
    mapgen::SerializableVector3 Offset_Out;
    mapgen::SerializableVector3 Offset_OutCorner_Start;
    mapgen::SerializableVector3 Offset_OutCorner_End;
    mapgen::SerializableVector3 Offset_StartPlayerRoot;
    mapgen::SerializableVector3 Rotation_Start;  // in degrees, as the others
    mapgen::SerializableVector3 Rotation_Ground;
    mapgen::SerializableVector3 Rotation_Out;
    mapgen::SerializableVector3 Rotation_OutCorner_Start;
    mapgen::SerializableVector3 Rotation_OutCorner_End;
    std::vector<Wall> Walls;
    std::vector<Ground> Grounds;
    std::vector<FieldObject> FieldObjects;
    std::vector<Road> Roads;
    std::string StageEffectName;
    std::string EnvironmentName;
    std::string BossMapGroundName;
    std::string BossMapWallName;
    std::shared_ptr<const MapResourceBuildupInfo> BI;

    bool IsEmpty() const { return Id.empty(); }
    void Buildup();  // nothing when it is built up already
    std::string GetMapPath(const std::string& name) const;

    // These want a resource that is built up.
    const mapgen::WallList& WallList() const { return BI->WallList; }
    const mapgen::GroundList& GroundList() const { return BI->GroundList; }
    const mapgen::RoadsList& RoadsList() const { return BI->RoadsList; }
    const mapgen::FieldObjectList* GetFieldObjectList(mapgen::FieldObjectType type) const {
        return BI->GetFieldObjectList(type);
    }

    // The first resource with the pieces of the others merged into its own by id; none of none.
    static std::optional<MapResource> Merge(const std::vector<const MapResource*>& resources);
    // What the override names takes the place of the resource's own. Without one the resource stays as it is.
    static MapResource Override(MapResource resource, const OverrideMapResource* overrideResource);
    // Coins become the floor's base item, where it has one.
    static MapResource OverrideCoin(MapResource resource, const std::vector<mapgen::MGItemParam>& items);

    FIELDS(MapResource, Id, MapPath, ModelName_Start, ModelName_Ground, ModelName_Out,
           ModelName_OutCorner_Start, ModelName_OutCorner_End, LocatorCount_Out, LocatorCount_OutCorner_Start,
           LocatorCount_OutCorner_End, Offset_Start, Offset_Ground, Offset_Out, Offset_OutCorner_Start,
           Offset_OutCorner_End, Offset_StartPlayerRoot, Rotation_Start, Rotation_Ground, Rotation_Out,
           Rotation_OutCorner_Start, Rotation_OutCorner_End, Walls, Grounds, FieldObjects, Roads,
           StageEffectName, EnvironmentName, BossMapGroundName, BossMapWallName)
};

}  // namespace game::data
