#pragma once

#include "framework/utility/Lottery.h"
#include "framework/utility/Ranges.h"
#include "framework/utility/SerializableVector.h"

namespace game::data::mapgen {

using game::MinMax;
using game::MinMaxInt;
using game::SerializableVector2Int;
using game::SerializableVector3;

}  // namespace game::data::mapgen
