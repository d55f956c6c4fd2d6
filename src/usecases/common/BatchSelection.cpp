/*
 * Names the header's three structs with FIELDS to the record macro.
 */
#include "usecases/common/BatchSelection.h"

#include "platform/record/Records.h"

namespace game::usecases {

RECORDS(BatchSelectionModel, BatchSelectionModelData, LineInfoData)

}  // namespace game::usecases
