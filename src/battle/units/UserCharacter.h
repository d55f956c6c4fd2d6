#pragma once

#include "battle/units/Character.h"

namespace game::battle {

// A character of a user's party: of the player's own, or of the one that he fights.
class UserCharacterController : public BaseCharacterController {};

}  // namespace game::battle
