#pragma once

#include "battle/mapgen/FloorGenerator.h"

namespace platform {
class Painter;
}

// A floor from above, the end at the top: terrain, route, walls, grounds, roads, objects, enemies and
// gimmicks. The corner is in pixels.
void DrawFloor(platform::Painter& painter, const game::battle::FloorGenerator& floor,
               platform::Vector2 corner, float cellSize);
