/*
 * Turns statuses into the numbers of a battle: damage, critical chance, the wait between skills
 * and move speed. Damage goes through three steps, a base from both statuses, a random factor,
 * then rounding and bounds. The speed formulas share one pattern: the speed as a share from 0 to 1
 * of a greatest value, then a straight line between two rates.
 */
#include "battle/units/BattleFormula.h"

#include <algorithm>
#include <cmath>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/GeneralRows.h"
#include "platform/math/Random.h"
#include "platform/text/Number.h"

namespace game::battle {

namespace {

SkillCoolTimeFormulaParam ParamWithMaxSpeed(const char* key, float def) {
    const auto* row = data::Master<data::ConstMasterData>().Get(key);
    SkillCoolTimeFormulaParam param;
    // A missing row, an empty one and a text that is not a number all lead to the default.
    param.SpeedStatusMaxValue = !row || row->IsEmpty() ? def : TryParse<float>(row->Value).value_or(def);
    return param;
}

}  // namespace

float EngineRandomizer::Range(float min, float max) { return Random::Range(min, max); }

double BattleFormula::AttackBaseDamage(int attackerLevelValue, int attackerAttackValue,
                                       float attackerSkillValue, int receiverDefenseValue) {
    const int level = std::max(attackerLevelValue, 1);
    const auto attack = static_cast<float>(std::max(attackerAttackValue, 0));
    // Negative statuses are raised to 0, and the divisor below is at least 1, so a defense of 2 or
    // less has no effect and there is no division by zero.
    const auto defense = static_cast<float>(std::max(receiverDefenseValue, 0));
    const float share = attack * attackerSkillValue / std::max(defense / 2, 1.0f);
    // Each level above the first adds 5 percent. Level 11, attack 100, a skill value of 1.5 and
    // defense 50 give a share of 150 / 25 = 6, then 1.5 * 6 + 2 = 11.
    return std::max((1 + 0.05 * (level - 1)) * share + 2, 0.0);
}

double BattleFormula::DamageRate(IRandomizer<float>& randomizer) { return randomizer.Range(0.9f, 1.1f); }

data::MultiValue BattleFormula::Damage(double baseDamage, double damageRate) {
    // Cutting to four decimals before rounding up keeps tiny errors of the multiplication from
    // adding a whole point: 10.00004 stays 10, while 10.45 becomes 11. The upper bound is the
    // greatest 32-bit integer.
    const double whole = std::max(std::ceil(std::floor(baseDamage * damageRate * 10000) / 10000), 1.0);
    return static_cast<int64_t>(std::min(whole, 2147483647.0));
}

float BattleFormula::CriticalFormula(float skillCritical, float attackerLuck, float receiverLuck) {
    const float difference = std::max(attackerLuck, 0.0f) - std::max(receiverLuck, 0.0f);
    // A receiver with as much luck or more adds nothing, which also keeps the logarithm away from
    // 0 and below. A lead of 100 gives 2 digits and adds 1.5 * 2 * 2 = 6 percent.
    const float digits = difference > 0 ? std::log10(difference) : 0;
    return std::max(skillCritical, 0.0f) + CriticalRate * digits * digits;
}

data::MultiValue PhysicalAttackCalculator::CalculateDamage(const data::IBaseObjectStatus* attackerStatus,
                                                           const data::IBaseObjectStatus* receiverStatus,
                                                           float rate) {
    // With no attacker status the base is 2, which the random factor turns into 2 or 3 after
    // rounding up.
    const double base = BattleFormula::AttackBaseDamage(attackerStatus ? attackerStatus->Level() : 0,
                                                        attackerStatus ? attackerStatus->Attack() : 0, rate,
                                                        receiverStatus ? receiverStatus->Defense() : 0);
    return BattleFormula::Damage(base, BattleFormula::DamageRate(_randomizer));
}

SkillCoolTimeFormulaParam SkillCoolTimeFormulaParam::EnemyFormulaParam() {
    return ParamWithMaxSpeed("ENEMY_SKILL_COOL_TIME_STATUS_MAX_VALUE", 3000);
}
SkillCoolTimeFormulaParam SkillCoolTimeFormulaParam::PlayerFormulaParam() {
    return ParamWithMaxSpeed("PLAYER_SKILL_COOL_TIME_STATUS_MAX_VALUE", 8000);
}

float SkillCoolTimeFormula::AttenuationRate(const Param& param, float buffCalculatedSpeed) {
    // The result is the part of the wait that remains, not the part taken off. With the default
    // parameters a speed of 1500 is a share of 0.5, and 1 - 0.25 leaves 0.75.
    const float share = Maths::Clamp01(buffCalculatedSpeed / param.SpeedStatusMaxValue);
    return Maths::Clamp01(
        1 - (param.MinAttenuationRate + (param.MaxAttenuationRate - param.MinAttenuationRate) * share));
}

float SkillCoolTimeFormula::SkillCoolTime(const Param& param, int buffCalculatedSpeed, float buffCoolTime,
                                          float baseCoolTime) {
    // The lower bound comes from the unbuffed wait. At a rate of 0.75, a buffed wait of 8 and a
    // base of 10 give 6; a buffed wait of 1 would give 0.75 and is raised to 1.
    const float least = std::max(param.MinCoolTimeRate * baseCoolTime, 0.0f);
    return std::max(AttenuationRate(param, static_cast<float>(buffCalculatedSpeed)) * buffCoolTime, least);
}

float CharacterMoveSpeedFormula::GetMoveSpeed(float speed) {
    // A speed of 1500 is half way and gives 1.1 + 0.9 * 0.5 = 1.55; above 3000 nothing more is
    // gained.
    const float share = Maths::Clamp01(speed / SpeedStatusMaxValue);
    return MoveSpeedMinRate + (MoveSpeedMaxRate - MoveSpeedMinRate) * share;
}

}  // namespace game::battle
