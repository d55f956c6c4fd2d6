#pragma once

#include "platform/record/Enum.h"

namespace game::data {

ENUM(EnumMapGimmickType, None, EncloseEnemy, EscapeEnemy, GameClearItem, Normal);

// Where a gimmick is laid relative to the floor's route.
ENUM(EnumMapGimmickLayoutType, None, CrossingTheRoute, OnTheRoute, OutOfRoute);

}  // namespace game::data
