/*
 * Names the records of the floor description for the RECORDS macro, with the parts listed before
 * the records that hold them.
 */
#include "data/mapgen/MapGenerateParam.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(HideParameter, MapGenerateEnemySpawn, MapGenerateGimmickEntry, MapGenerateEnemyGroup,
        MapGenerateFieldBreakable, MapGenerateGimmickCommon, MapGenerateGimmickExtensionArea,
        MapGenerateGimmickExtensionFieldObject, MapGenerateGimmickExtension, MapGenerateGimmick, ItemData,
        MapGenerateParam)

}  // namespace game::data
