#pragma once

#include <memory>

#include "battle/mapgen/MapGenTypes.h"

namespace game::data::mapgen {
class Ground;
class GroundList;
}  // namespace game::data::mapgen

namespace game::battle {

struct BasicParam;

// Gives a floor a ready-made stretch, or none. It comes before the route, which leads through it.
class GroundGenerator {
public:
    static void GenerateGround(BasicParam& context, const GroundList& groundList);

private:
    static void SetGround(BasicParam& context, const std::shared_ptr<const Ground>& ground);
};

}  // namespace game::battle
