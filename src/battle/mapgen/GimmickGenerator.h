#pragma once

#include "battle/mapgen/MapGenTypes.h"

namespace game::battle {

struct BasicParam;

// Places what happens on a floor: the item that clears it, ambushes, enemies that flee, and triggers.
class GimmickGenerator {
public:
    static void GenerateGimmickSpecial(BasicParam& context);  // before the enemies
    static void GenerateGimmickNormal(BasicParam& context);   // after them
};

}  // namespace game::battle
