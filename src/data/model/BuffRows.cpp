/*
 * Holds the level lookups and the status test of the buff rows, along with their shared empty
 * instances.
 */
#include "data/model/BuffRows.h"

#include <algorithm>

#include "data/model/Talent.h"
#include "framework/localization/Localization.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(Buff, BuffVfx)

const Buff Buff::Empty;
const BuffVfx BuffVfx::Empty;

template <class T>
static T ValueOfLevel(const std::vector<T>& values, int level) {
    // Levels count from 1 and stop at the last entry: with 10, 20, 30, level 2 gives 20 and level
    // 5 gives 30. The two tests guard the conversion to size_t and the subtraction of 1.
    return level < 1 || values.empty() ? T{} : values[std::min<size_t>(level, values.size()) - 1];
}

std::string Buff::LocalizeBuffDesc() const { return Localization::Get(BuffDescriptionTextId); }
double Buff::GetEffectValue(int level) const { return ValueOfLevel(EffectValues, level); }
float Buff::GetEffectTime(int level) const { return ValueOfLevel(EffectTimes, level); }
bool Buff::IsStatusBuff() const {
    constexpr std::string_view status[] = {"Status_MaxHP",  "Status_Attack", "Status_Defense",
                                           "Status_Wisdom", "Status_Luck",   "Status_Speed"};
    return std::ranges::find(status, EffectType) != std::end(status);
}

}  // namespace game::data
