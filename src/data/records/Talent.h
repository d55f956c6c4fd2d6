#pragma once

#include <string_view>

#include "platform/record/Fields.h"

namespace game::data {

// How gifted a character or an ornament is, by status.
struct Talent {
    int Hp = 0;
    int Attack = 0;
    int Defense = 0;
    int Speed = 0;
    int Wisdom = 0;
    int Luck = 0;

    // Of "Status_MaxHP", "Status_Attack" ...; 0 for others.
    int GetTalentLv(std::string_view effectType) const;
    FIELDS(Talent, Hp, Attack, Defense, Speed, Wisdom, Luck)
};

}  // namespace game::data
