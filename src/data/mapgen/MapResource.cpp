/*
 * Builds the generator's pieces from the rows of a map kit and derives changed kits from existing
 * ones. Rows become pieces in MapResourceBuildupInfo::Create, and copies of a resource share the
 * result through BI. Buildup fills BI once, while Merge, Override and OverrideCoin change the rows
 * of a copy and then build BI anew, since the copied BI still describes the old rows. Where
 * Override or OverrideCoin return early, the resource keeps the BI it came with, which may be
 * none.
 */
#include "data/mapgen/MapResource.h"

#include <algorithm>

#include "data/mapgen/GeneralParam.h"
#include "data/rows/MergeArray.h"
#include "platform/collection/Sort.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(Wall, Ground, Road, FieldObject, OverrideMapResource, MapResource)

namespace {

// Tells which row a piece was built from when that fails.
template <class Row, class Build>
void ForEachRow(const char* kind, const std::vector<Row>& rows, Build build) {
    for (const auto& row : rows) {
        try {
            build(row);
        } catch (const Exception& error) {
            // The caught error goes along as the cause. A wall row with the id w1 gives the text
            // Wall "w1": followed by the first message. Errors that aren't an Exception pass
            // through without the row's id.
            throw FormatException(std::string(kind) + " \"" + row.Id + "\": " + error.Message(),
                                  std::current_exception());
        }
    }
}

template <class T>
void Append(std::vector<T>& list, std::vector<T> more) {
    list.insert(list.end(), std::move_iterator(more.begin()), std::move_iterator(more.end()));
}

// Serves both resource types, which name their row lists alike. BI gets a new object each time, so
// copies that share the old one keep it unchanged.
template <class Resource>
void BuildupPieces(Resource& resource) {
    resource.BI = MapResourceBuildupInfo::Create(resource.Walls, resource.Grounds, resource.FieldObjects,
                                                 resource.Roads);
}

template <class T>
void Replace(T& value, const T& other) {
    // Empty means not overridden, so an override can't clear a value. A list is exchanged as a
    // whole: one wall in the override replaces five in the resource and leaves one.
    if (!other.empty()) value = other;
}

}  // namespace

mapgen::WallRotateType Wall::RotateType() const { return ParseEnum<mapgen::WallRotateType>(_RotateType); }
mapgen::GroundRotateType Ground::RotateType() const {
    return ParseEnum<mapgen::GroundRotateType>(_RotateType);
}
mapgen::RoadRotateType Road::RotateType() const { return ParseEnum<mapgen::RoadRotateType>(_RotateType); }
mapgen::FieldObjectType FieldObject::Type() const { return ParseEnum<mapgen::FieldObjectType>(_Type); }
mapgen::FieldObjectFlag FieldObject::Flags() const { return ParseFlags<mapgen::FieldObjectFlag>(_Flags); }

mapgen::FieldObject FieldObject::CreateGeneratorObject() const {
    mapgen::FieldObject object;
    object.Type = Type();
    object.Path = Path;
    object.Range = Range;
    object.OffsetPosition = OffsetPosition;
    // The row holds an angle in degrees for each axis, but the generator's object takes a
    // quaternion.
    object.OffsetRotation = Quaternion::Euler(OffsetRotation);
    object.RandomRotation = RandomRotation;
    object.OccurrenceWeight = OccurrenceWeight;
    object.Flags = Flags();
    return object;
}

std::shared_ptr<const MapResourceBuildupInfo> MapResourceBuildupInfo::Create(
    const std::vector<Wall>& walls, const std::vector<Ground>& grounds,
    const std::vector<FieldObject>& fieldObjects, const std::vector<Road>& roads) {
    std::vector<std::shared_ptr<const mapgen::Wall>> wallPieces;
    ForEachRow("Wall", walls, [&](const Wall& row) {
        // Create returns a list, so one row may add several pieces, unlike a ground row, which
        // adds exactly one.
        Append(wallPieces, mapgen::Wall::Create(row.Walls, row.RotateType(), row.ModelName, row.DeviationCost,
                                                row.LocatorCount));
    });
    std::vector<std::shared_ptr<const mapgen::Ground>> groundPieces;
    ForEachRow("Ground", grounds, [&](const Ground& row) {
        groundPieces.push_back(std::make_shared<const mapgen::Ground>(
            row.ModelName, row.OverwriteForbiddenStart, row.OverwriteForbiddenEnd, row.Hits, row.AttractRange,
            row.RotateType(), row.Assigns));
    });
    std::vector<std::shared_ptr<const mapgen::Road>> roadPieces;
    ForEachRow("Road", roads, [&](const Road& row) {
        Append(roadPieces, mapgen::Road::Create(row.Roads, row.RotateType(), row.ModelName));
    });
    std::map<mapgen::FieldObjectType, std::vector<std::shared_ptr<const mapgen::FieldObject>>> objects;
    for (const auto& row : fieldObjects) {
        objects[row.Type()].push_back(
            std::make_shared<const mapgen::FieldObject>(row.CreateGeneratorObject()));
    }

    auto info = std::make_shared<MapResourceBuildupInfo>();
    info->WallList = mapgen::WallList(std::move(wallPieces));
    info->GroundList = mapgen::GroundList(std::move(groundPieces));
    info->RoadsList = mapgen::RoadsList(std::move(roadPieces));
    // Only types that occur in the rows get an entry here.
    for (auto& [type, list] : objects)
        info->FieldObjectLists[type] = mapgen::FieldObjectList(type, std::move(list));
    return info;
}

const mapgen::FieldObjectList* MapResourceBuildupInfo::GetFieldObjectList(
    mapgen::FieldObjectType type) const {
    const auto found = FieldObjectLists.find(type);
    // The pointer leads into this object's own map, so it holds only as long as the info does. A
    // type without rows gives none, which callers have to expect.
    return found == FieldObjectLists.end() ? nullptr : &found->second;
}

void OverrideMapResource::Buildup() {
    if (!BI) BuildupPieces(*this);
}

void MapResource::Buildup() {
    // Rows that change after the first build aren't noticed here, so code that changes them has to
    // go through BuildupPieces instead.
    if (!BI) BuildupPieces(*this);
}

std::string MapResource::GetMapPath(const std::string& name) const {
    // Folder a and name b give a/b. Without a folder the name stays bare, with no slash in front.
    return MapPath.empty() ? name : MapPath + "/" + name;
}

std::optional<MapResource> MapResource::Merge(const std::vector<const MapResource*>& resources) {
    if (resources.empty()) return std::nullopt;
    // Whatever isn't a list of pieces, such as Id, MapPath and the offsets, comes from the first
    // resource alone, so the order of the input matters. Each pointer must be set.
    auto merged = *resources.front();
    for (size_t i = 1; i < resources.size(); ++i) {
        MergeById(merged.Walls, resources[i]->Walls);
        MergeById(merged.Grounds, resources[i]->Grounds);
        MergeById(merged.FieldObjects, resources[i]->FieldObjects);
        MergeById(merged.Roads, resources[i]->Roads);
    }
    BuildupPieces(merged);
    return merged;
}

MapResource MapResource::Override(MapResource resource, const OverrideMapResource* overrideResource) {
    // An override without an Id counts as none, even if other fields of it are filled.
    if (!overrideResource || overrideResource->IsEmpty()) return resource;
    Replace(resource.ModelName_Out, overrideResource->ModelName_Out);
    Replace(resource.ModelName_OutCorner_Start, overrideResource->ModelName_OutCorner_Start);
    Replace(resource.ModelName_OutCorner_End, overrideResource->ModelName_OutCorner_End);
    Replace(resource.BossMapGroundName, overrideResource->BossMapGroundName);
    Replace(resource.BossMapWallName, overrideResource->BossMapWallName);
    Replace(resource.Walls, overrideResource->Walls);
    Replace(resource.Grounds, overrideResource->Grounds);
    Replace(resource.FieldObjects, overrideResource->FieldObjects);
    Replace(resource.Roads, overrideResource->Roads);
    BuildupPieces(resource);
    return resource;
}

MapResource MapResource::OverrideCoin(MapResource resource, const std::vector<mapgen::MGItemParam>& items) {
    const auto isCoin = [](const FieldObject& row) { return row.Type() == mapgen::FieldObjectType::Coin; };
    const auto& objects = resource.FieldObjects;
    // Without items or without a coin row there is nothing to exchange, and BI isn't rebuilt.
    if (items.empty() || std::none_of(objects.begin(), objects.end(), isCoin)) return resource;
    const auto baseItem =
        std::find_if(items.begin(), items.end(), [](const auto& item) { return item.IsBaseItem; });
    // The first base item wins. If there is none, the rows stay as they are, but the pieces are
    // still built below.
    if (baseItem != items.end()) {
        // The sort is stable, so both groups keep their inner order: coin1, x, coin2, y become x,
        // y, coin1, coin2.
        StableSort(resource.FieldObjects, By(isCoin));  // coins last
        for (auto& row : resource.FieldObjects) {
            if (!isCoin(row)) continue;
            // Only Id and Path change. The row keeps its type, so the item still lands in the list
            // for coins, with the coin's range, offsets and weight.
            row.Id = baseItem->ItemId;
            row.Path = baseItem->Path;
        }
    }
    BuildupPieces(resource);
    return resource;
}

}  // namespace game::data
