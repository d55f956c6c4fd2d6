#pragma once

#include "world/buffs/OrnamentBuffs.h"

namespace game::world {

// One of the buffs that ornaments give, at the level of its ornament. Those of ornaments of a kind belong to
// one group, and only the strongest one counts, wherever it stands.
struct OrnamentPower {
    const data::Buff* Row = nullptr;  // none when nobody has it
    int Level = 1;

    static OrnamentPower StrongestOf(std::span<const OrnamentBuffSetupInfo> infos, const std::string& group);
    double Strength() const;  // within its group
    bool operator==(const OrnamentPower&) const = default;
};

// Adds what the ornament gives to everybody.
void AddOrnamentBuffs(std::vector<OrnamentBuffSetupInfo>& infos, const data::IUserRawOrnamentBuff& ornament,
                      int level);

}  // namespace game::world
