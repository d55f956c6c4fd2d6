/*
 * Hands the four vector structs to the RECORDS macro.
 */
#include "framework/math/SerializableVector.h"

#include "platform/record/Records.h"

namespace game {

RECORDS(SerializableVector2, SerializableVector2Int, SerializableVector3, SerializableVector3Int)

}  // namespace game
