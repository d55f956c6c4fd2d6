/*
 * Turns a row of the game's data into the parameters for entering an event, parsing its flags from
 * text.
 */
#include "world/events/EventTypes.h"

#include "data/rows/EnemyRows.h"
#include "framework/math/EnumFlag.h"

namespace game::world {

// The values fill the fields by position, so their order must match EventEntryParam.
EventEntryParam EventEntryParam::FromMaster(const data::EventEntryParamMaster& row) {
    return {row.EventName, row.DynamicId, ParseStringToEnumFlag<EventFlag>(row.EventFlags),
            ParseStringToEnumFlag<StopFlag>(row.StopFlags),
            ParseStringToEnumFlag<ScriptSourceFlag>(row.ScriptSourceFlags)};
}

}  // namespace game::world
