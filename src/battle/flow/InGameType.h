/*
 * None is what a battle parameter holds before its type is set.
 */
#pragma once

#include "platform/record/Enum.h"

namespace game::battle {

ENUM(EnumInGameType, None, Adventure, FriendBattle, DuelBattle, Raid);

}  // namespace game::battle
