#pragma once

#include "data/mapgen/Values.h"

// The battle speaks of what a floor is made of (data/mapgen) without naming the floor below. A name of the
// battle's own goes first.
namespace game::battle {
namespace mapgen = data::mapgen;
using namespace mapgen;
}  // namespace game::battle
