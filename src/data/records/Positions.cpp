/*
 * Defines the shared empty position and tests coordinates against the bounds of the world.
 */
#include "data/records/Positions.h"

#include <algorithm>
#include <cmath>

#include "platform/record/Records.h"

namespace game::data {

RECORDS(DungeonPosition, PositionLotteryParameter, SampledPosition, PositionSamplingResult)

const DungeonPosition DungeonPosition::Empty;

bool DungeonPosition::InvalidPosition() const {
    // Each coordinate is tested by itself, and the bound already lies outside: {999, 0, -1000} is
    // invalid, {999, 0, 999} is not. An empty list gives false.
    return std::ranges::any_of(Position, [](float value) { return std::abs(value) >= 1000; });
}

}  // namespace game::data
