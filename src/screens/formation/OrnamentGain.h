#pragma once

#include <map>
#include <string>

namespace game::data {
struct UserFormation;
}

namespace game::screens {

// What a team really has of one of the player's ornaments in it. Of those of a kind only the best one counts,
// and some powers sleep on the wrong place.
struct OrnamentGain {
    using Values = std::map<std::string, double>;  // of its buffs, by their groups

    Values Real;
    bool IsAny = true;  // whether the team would miss it

    OrnamentGain(const std::string& ornamentId, const data::UserFormation& team);
};

}  // namespace game::screens
