/*
 * Declares the formulas of battle as static functions, and calculators behind one interface so
 * that damage and healing can be computed through the same call. Randomness comes in through
 * IRandomizer, so a fixed source can replace the engine's and make results repeatable. The
 * parameters for the wait between skills are a record with defaults, of which the player and enemy
 * versions replace just the greatest speed. Small tests for the type of game close the header.
 */
#pragma once

#include "battle/flow/InGameType.h"
#include "data/definition/MultiValue.h"
#include "data/definition/ObjectStatus.h"
#include "framework/settings/GameEnums.h"
#include "platform/object/Object.h"

namespace game::battle {

class BaseCharacterController;

template <class T>
struct IRandomizer {
    virtual ~IRandomizer() = default;
    virtual T Range(T min, T max) = 0;
};
struct EngineRandomizer final : IRandomizer<float> {
    float Range(float min, float max) override;
};

struct BattleFormula {
    // The weight of the squared logarithm of the luck difference in CriticalFormula.
    static constexpr float CriticalRate = 1.5f;

    static double AttackBaseDamage(int attackerLevelValue, int attackerAttackValue, float attackerSkillValue,
                                   int receiverDefenseValue);
    static double DamageRate(IRandomizer<float>& randomizer);              // 0.9 to 1.1
    static data::MultiValue Damage(double baseDamage, double damageRate);  // whole, at least 1
    static float CriticalFormula(float skillCritical, float attackerLuck, float receiverLuck);  // in percent
};

// Statuses may be absent and count as 0.
struct ICalculator {
    virtual ~ICalculator() = default;
    virtual data::MultiValue CalculateDamage(const data::IBaseObjectStatus* attackerStatus,
                                             const data::IBaseObjectStatus* receiverStatus, float rate) = 0;
};
class PhysicalAttackCalculator final : public ICalculator {
public:
    // Keeps a reference, so the randomizer has to outlive the calculator.
    explicit PhysicalAttackCalculator(IRandomizer<float>& randomizer) : _randomizer(randomizer) {}
    data::MultiValue CalculateDamage(const data::IBaseObjectStatus* attackerStatus,
                                     const data::IBaseObjectStatus* receiverStatus, float rate) override;

private:
    IRandomizer<float>& _randomizer;
};
// Both statuses are ignored and the rate is the amount. Unlike physical damage it has no random
// factor and no minimum of 1, so a negative rate stays negative, which DamageParam reads as damage
// to oneself.
struct HealCalculator final : ICalculator {
    data::MultiValue CalculateDamage(const data::IBaseObjectStatus*, const data::IBaseObjectStatus*,
                                     float rate) override {
        return rate;
    }
};

// How the status Speed shortens the wait between skills: by half at its greatest value.
struct SkillCoolTimeFormulaParam {
    float SpeedStatusMaxValue = 3000;
    float MaxAttenuationRate = 0.5f;
    float MinAttenuationRate = 0;
    float MinCoolTimeRate = 0.1f;  // of the skill's own wait: never shorter

    static SkillCoolTimeFormulaParam EnemyFormulaParam();
    static SkillCoolTimeFormulaParam PlayerFormulaParam();
};
// Takes two waits: the one after buffs, which speed shortens, and the skill's own, which sets the
// lower bound. The two variants below pass through the same function and so keep that bound as
// well.
struct SkillCoolTimeFormula {
    using Param = SkillCoolTimeFormulaParam;
    static float AttenuationRate(const Param& param, float buffCalculatedSpeed);
    static float SkillCoolTime(const Param& param, int buffCalculatedSpeed, float buffCoolTime,
                               float baseCoolTime);
    // Speed 0 gives the share 0, so the buffed wait stays whole as long as MinAttenuationRate is
    // 0.
    static float SkillCoolTimeWithoutSpeed(const Param& param, float buffCoolTime, float baseCoolTime) {
        return SkillCoolTime(param, 0, buffCoolTime, baseCoolTime);
    }
    // The skill's own wait takes the place of the buffed one, which leaves speed as the only
    // influence.
    static float SkillCoolTimeWithoutCtBuff(const Param& param, int buffCalculatedSpeed, float baseCoolTime) {
        return SkillCoolTime(param, buffCalculatedSpeed, baseCoolTime, baseCoolTime);
    }
};

// Yields a rate from 1.1 at speed 0 to 2.0 at 3000 and above.
struct CharacterMoveSpeedFormula {
    static constexpr float MoveSpeedMinRate = 1.1f;
    static constexpr float MoveSpeedMaxRate = 2.0f;
    static constexpr float SpeedStatusMaxValue = 3000;
    static float GetMoveSpeed(float speed);
};

struct ICoinGatCalculator {
    virtual ~ICoinGatCalculator() = default;
    virtual int CalcCoinCount(int count) const = 0;
};
// Hands the count back unchanged; a different rule for coins goes into another implementation of
// the interface.
struct DefaultCoinGetCalculator final : Object, ICoinGatCalculator {
    int CalcCoinCount(int count) const override { return count; }
};

constexpr bool IsAdventure(EnumInGameType type) { return type == EnumInGameType::Adventure; }
constexpr bool IsDuelBattle(EnumInGameType type) { return type == EnumInGameType::DuelBattle; }
// Covers friend and duel battles; a raid does not count as one.
constexpr bool IsPvPBattle(EnumInGameType type) {
    return type == EnumInGameType::FriendBattle || IsDuelBattle(type);
}
constexpr bool IsRaid(EnumInGameType type) { return type == EnumInGameType::Raid; }

}  // namespace game::battle
