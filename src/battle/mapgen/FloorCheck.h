#pragma once

#include "battle/mapgen/MapGenTypes.h"
#include "platform/object/Exception.h"

namespace game::data {
struct MapGenerateConfig;
struct MapResource;
}  // namespace game::data
namespace game::data::mapgen {
struct MGGeneralParam;
}

namespace game::battle {

// A floor can't be made; the message names the row that is at fault.
EXCEPTION(MapGenerateException, Exception);

// Throws MapGenerateException when the generator could not work with these: sizes below 0 or beyond all
// sense, no room between the areas, references to nothing.
void CheckFloor(const data::MapGenerateConfig& config, const data::MapResource& mapResource,
                const MGGeneralParam& generalParam);

}  // namespace game::battle
