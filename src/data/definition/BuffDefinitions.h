#pragma once

#include "framework/Platform.h"
#include "platform/record/Enum.h"

namespace game::data {

// How the value of a buff enters a status.
ENUM(EffectReflectType, None, PreAdd, PostAdd, StackMultiply, AddMultiply, AddMultiply_StepBuff, _Max);
ENUM(BuffTarget, None, All, Player, Enemy);
ENUM(EnumBuffEffectCategory, None, Buff, Debuff, GoodStatus, BadStatus, System);

}  // namespace game::data
