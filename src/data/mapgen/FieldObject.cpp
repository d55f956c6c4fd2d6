/*
 * Builds the lists from which field objects are drawn by weight, copies objects without their
 * drop, and names the assets that decorate a floor.
 */
#include "data/mapgen/FieldObject.h"

#include "framework/math/Flags.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"

namespace game::data::mapgen {

RECORDS(FieldObject)

bool FieldObject::IsFlag(FieldObjectFlag flags) const { return HasAny(Flags, flags); }

FieldObject FieldObject::CloneClearItemDrop() const {
    auto clone = *this;
    clone.DropItemType = std::nullopt;
    clone.DropItemId.clear();
    // The flag has to go along with the type and id, or the copy would still claim to carry an
    // item. DropItemRank stays as it was.
    clone.Flags = WithFlags(Flags, FieldObjectFlag::ItemDrop, false);
    return clone;
}

FieldObjectUnit::FieldObjectUnit(std::vector<std::shared_ptr<const FieldObject>> objects)
    : Objects(std::move(objects)) {
    double total = 0;
    for (const auto& object : Objects) {
        // Index for index the same as Objects, so a drawn weight leads back to its object.
        OccurrenceWeights.push_back(object->OccurrenceWeight);
        total += object->OccurrenceWeight;
    }
    TotalOccurrenceWeight = static_cast<float>(total);
}

FieldObjectList::FieldObjectList(FieldObjectType type,
                                 std::vector<std::shared_ptr<const FieldObject>> objects)
    : Type(type) {
    // Filled before objects is moved into Unit_All below. Objects marked AloneOnly end up in
    // Unit_All alone; the others are shared by both units.
    std::vector<std::shared_ptr<const FieldObject>> cluster;
    for (const auto& object : objects) {
        if (!object->IsFlag(FieldObjectFlag::AloneOnly)) cluster.push_back(object);
    }
    Unit_Cluster = FieldObjectUnit(std::move(cluster));
    Unit_All = FieldObjectUnit(std::move(objects));
}

std::optional<Decorate> Decorate::Ground(const std::string& assetName) {
    if (assetName.empty()) return std::nullopt;
    return Decorate{assetName, "Ground"};
}

std::optional<Decorate> Decorate::Wall(const std::string& assetName) {
    constexpr int c_wallLayer = 30;
    if (assetName.empty()) return std::nullopt;
    return Decorate{assetName, "Wall", c_wallLayer};
}

}  // namespace game::data::mapgen
