#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/mapgen/Values.h"
#include "data/rows/EnumDropItemType.h"
#include "platform/math/Quaternion.h"

namespace game::data::mapgen {

ENUM(FieldObjectType, None, Coin, Breakable, Decoration, LocatorDecoration, GameClearItem);
// AloneOnly: never in a cluster. ItemDrop: carries a drop item.
ENUM(FieldObjectFlag, AloneOnly = 1, ItemDrop = 2);

// What can be strewn over a floor, and how.
struct FieldObject {
    static constexpr float ConstOffsetRotation = 180.0f;

    FieldObjectType Type = FieldObjectType::None;
    std::string UID;  // the server's, of a single breakable
    std::string FieldBreakableId;
    float Range = 0;
    std::string Path;  // of the model
    Vector3 OffsetPosition;
    Quaternion OffsetRotation;
    MinMax RandomRotation;  // about the vertical axis, in degrees
    float OccurrenceWeight = 0;
    std::optional<EnumDropItemType> DropItemType;
    std::string DropItemId;
    int DropItemRank = 1;
    FieldObjectFlag Flags{};

    bool IsFlag(FieldObjectFlag flags) const;
    FieldObject CloneClearItemDrop() const;  // the same without its drop item

    FIELDS(FieldObject, Type, UID, FieldBreakableId, Range, Path, OffsetPosition, OffsetRotation,
           RandomRotation, OccurrenceWeight, DropItemType, DropItemId, DropItemRank, Flags)
};

// Definitions among which one is drawn by weight.
struct FieldObjectUnit {
    FieldObjectUnit() = default;
    explicit FieldObjectUnit(std::vector<std::shared_ptr<const FieldObject>> objects);

    std::vector<std::shared_ptr<const FieldObject>> Objects;
    std::vector<float> OccurrenceWeights;
    float TotalOccurrenceWeight = 0;

    bool IsEmpty() const { return Objects.empty(); }
};

// All definitions of one type.
struct FieldObjectList {
    FieldObjectList() = default;
    FieldObjectList(FieldObjectType type, std::vector<std::shared_ptr<const FieldObject>> objects);

    FieldObjectType Type = FieldObjectType::None;
    FieldObjectUnit Unit_Cluster;  // those that may stand in clusters
    FieldObjectUnit Unit_All;

    bool IsEmpty() const { return Unit_All.IsEmpty(); }
};

// An asset that is added to the built floor.
struct Decorate {
    std::string AssetName;
    std::string ObjectName;
    int Layer = -1;  // -1 leaves the asset's layers

    static std::optional<Decorate> Ground(const std::string& assetName);  // none without a name
    static std::optional<Decorate> Wall(const std::string& assetName);
};

struct DecorateParam {
    std::optional<Decorate> Ground;
    std::optional<Decorate> Wall;
};

}  // namespace game::data::mapgen
