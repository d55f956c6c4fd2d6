#pragma once

#include "data/definition/ObjectStatus.h"
#include "data/records/Talent.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EnemyRows.h"

// Turns rows, level and rank into the values that the game shows and fights with.
namespace game::data {

struct GrowthGroupCalculator {
    // Between the bounds by the rate; the default when one of them is 0.
    static int64_t CalcStatus(int64_t min, int64_t max, float growRate, float rankRate, int64_t defaultValue);
};

// A character as its row and the rank make it, without what is special about one copy.
struct CharacterStatusCalculatorCore {
    const data::Character* Character = nullptr;
    int Level = 0;
    const data::VignetteCharacterMultiplier* VignetteCharacterMultiplier = nullptr;  // of the rank

    int64_t CalcStatus(StatusType statusType) const;  // HP is MaxHP
};

class CharacterStatusCalculator {
public:
    CharacterStatusCalculator(int rank, int level, data::CharacterVariant characterVariant,
                              const data::Talent& talent);

    int64_t CalcMaxHP() const { return Calc(StatusType::MaxHP); }
    int CalcAttack() const { return static_cast<int>(Calc(StatusType::Attack)); }
    int CalcDefense() const { return static_cast<int>(Calc(StatusType::Defence)); }
    int CalcWisdom() const { return static_cast<int>(Calc(StatusType::Wisdom)); }
    int CalcLuck() const { return static_cast<int>(Calc(StatusType::Luck)); }
    int CalcSpeed() const { return static_cast<int>(Calc(StatusType::Speed)); }

    int Rank() const { return _rank; }
    const data::CharacterVariant& CharacterVariant() const { return _characterVariant; }
    const data::Talent& Talent() const { return _talent; }

private:
    int64_t Calc(StatusType statusType) const;

    int _rank;
    data::CharacterVariant _characterVariant;
    data::Talent _talent;
    CharacterStatusCalculatorCore _core;
};

class EnemyStatusCalculator {
public:
    // The multiplier value belongs to the dungeon, and may be none.
    EnemyStatusCalculator(const Character& characterMaster, const Enemy& enemyMaster, int level,
                          const EnemyMultiplierValue* enemyMultiplierValue)
        : _characterMaster(characterMaster),
          _enemyMaster(enemyMaster),
          _level(level),
          _enemyMultiplierValue(enemyMultiplierValue) {}

    int64_t CalcMaxHP() const { return static_cast<int64_t>(Calc(StatusType::MaxHP)); }
    int CalcAttack() const { return static_cast<int>(Calc(StatusType::Attack)); }
    int CalcDefense() const { return static_cast<int>(Calc(StatusType::Defence)); }
    int CalcWisdom() const { return static_cast<int>(Calc(StatusType::Wisdom)); }
    int CalcLuck() const { return static_cast<int>(Calc(StatusType::Luck)); }
    int CalcSpeed() const { return static_cast<int>(Calc(StatusType::Speed)); }

private:
    float Calc(StatusType statusType) const;

    const Character& _characterMaster;
    const Enemy& _enemyMaster;
    int _level;
    const EnemyMultiplierValue* _enemyMultiplierValue;
};

}  // namespace game::data
