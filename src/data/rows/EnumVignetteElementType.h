#pragma once

#include "data/rows/EnumElementType.h"

namespace game::data {

using EnumVignetteElementType = EnumElementType;  // in the picture book

}  // namespace game::data
