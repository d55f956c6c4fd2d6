/*
 * Raises a floor's MapLength to what its start and end areas need and rounds it up to whole steps.
 */
#include "data/mapgen/GeneralParam.h"

#include <algorithm>

#include "platform/record/Records.h"

namespace game::data::mapgen {

RECORDS(TerrainParam, FieldObjectParam, EnemyParam, GimmickParam, GimmickLayoutTypeCrossing,
        GimmickLayoutTypeParams)
RECORDS(MGGimmickCommonParam, MGGimmickExtension_Area, MGGimmickExtension_FieldObject,
        MGGimmickExtensionParam, MGGimmickParam, MGItemParam, MGSeedParam, MGGeneralParam)

void MGGeneralParam::Normalize(const TerrainParam& terrain) {
    constexpr int c_step = 7;
    const int least = std::max(MapLength, terrain.StartAreaSize.y + terrain.EndAreaSize.y);
    // With 60 rows needed, (60 + 6) / 7 * 7 gives 63; 56 stays 56.
    MapLength = (least + c_step - 1) / c_step * c_step;
}

}  // namespace game::data::mapgen
