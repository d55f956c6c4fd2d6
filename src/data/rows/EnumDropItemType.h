/*
 * Lists the drop kinds, of which StageDrop::Buildup rejects Unknown.
 */
#pragma once

#include "platform/record/Enum.h"

namespace game::data {

ENUM(EnumDropItemType, Unknown, Character, Ornament, Item, Coin);

}  // namespace game::data
