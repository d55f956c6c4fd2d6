#pragma once

#include "framework/settings/GameEnums.h"

namespace game::data {

using game::EnumElementType;

}  // namespace game::data
