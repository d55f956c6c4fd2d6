#pragma once

#include "framework/math/Lottery.h"
#include "framework/math/Ranges.h"
#include "framework/math/SerializableVector.h"

namespace game::data::mapgen {

using game::MinMax;
using game::MinMaxInt;
using game::SerializableVector2Int;
using game::SerializableVector3;

}  // namespace game::data::mapgen
