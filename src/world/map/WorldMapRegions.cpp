/*
 * Gives the biomes and sections of the map their ids and falls back on constants from the master
 * data where none is set or found.
 */
#include "world/map/WorldMapRegions.h"

#include "data/master/ConstAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/rows/WorldMapRows.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/text/Format.h"

namespace game::world {

static const ComponentType<BiomeController> s_biomeControllerType;
static const ComponentType<SectionController> s_sectionControllerType;

static std::string ConstantOf(const char* key) { return New<data::MstConst>()->GetValueString(key); }

std::string BiomeController::ID() const { return _id->empty() ? ConstantOf("DEFAULT_BIOME_ID") : _id.Get(); }
// A place without a biome and a biome without an id both give the default.
std::string BiomeController::GetBiomeName(const Vector3& position) {
    const auto biome = WorldMapUtility::GetController<BiomeController>(position.x, position.z);
    return biome ? biome->ID() : ConstantOf("DEFAULT_BIOME_ID");
}

// The serialized value is an asset key, not the id itself: the first master row with that key
// supplies the id, and an unknown key gives the default.
std::string SectionController::ID() const {
    if (_id->empty()) return GetDefaultSectionId();
    for (const auto& row : data::Master<data::WorldMapSectionMasterData>().GetAll()) {
        if (row.AssetKey == _id.Get()) return row.SectionId;
    }
    return GetDefaultSectionId();
}
std::string SectionController::GetDefaultSectionId() { return ConstantOf("DEFAULT_SECTION_ID"); }
std::string SectionController::GetDefaultSectionId(const std::string& areaId) {
    // Takes what follows the last underscore: "area_03" gives "03". Without an underscore npos + 1
    // wraps to 0 and the whole id is used.
    return Localization::Get("base_section_id", areaId.substr(areaId.rfind('_') + 1));
}

}  // namespace game::world
