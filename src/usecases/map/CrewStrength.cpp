/*
 * Adds up a strength from the levels and ranks of the crew and compares it with a bound set by the
 * dungeon's level.
 */
#include "usecases/map/CrewStrength.h"

#include <algorithm>

#include "data/records/UserDungeon.h"
#include "data/user/OwnedCopies.h"

namespace game::usecases {

bool IsAboveCrew(const data::UserDungeon& dungeon, const data::UserFormation& team) {
    constexpr int c_firstIslands = 8;
    constexpr float c_growth = 0.2f, c_mostForLevel = 4;
    if (dungeon.Level <= c_firstIslands) return false;
    float strength = 0;
    for (const auto& id : team.UserCharacterIds) {
        const auto member = id.empty() ? nullptr : data::UserCharacters().Get(id);
        if (member) strength += static_cast<float>(member->Level * (member->Rank + 1)) / 2;
    }
    const auto level = static_cast<float>(dungeon.Level);
    // The bound grows with the square of the level up to 20, then in proportion to it: level 10
    // gives 2 * 10 = 20, level 30 gives 4 * 30 = 120.
    return strength > 0 && strength < std::min(c_growth * level, c_mostForLevel) * level;
}

}  // namespace game::usecases
