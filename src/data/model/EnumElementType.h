/*
 * Declares the element values from Unknown to Max through ENUM.
 */
#pragma once

#include "platform/record/Enum.h"

namespace game::data {

ENUM(EnumElementType, Unknown, Green, Blue, Brown, Red, Yellow, Purple, Max);

}  // namespace game::data
