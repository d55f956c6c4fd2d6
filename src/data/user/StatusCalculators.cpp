/*
 * Computes the status values of characters and enemies from the same growth curves. GrowthOf picks
 * the bounds and the curve of a status, the master table gives the rate for rarity and level, and
 * CalcStatus interpolates and applies the rank rate. Characters then get their talents and the
 * ability rate of their variant, enemies their own multiplier and an optional flat addition.
 * Fractions are dropped or rounded up along the way, so the order of the steps affects the result.
 */
#include "data/user/StatusCalculators.h"

#include <cmath>

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/master/TalentCalculator.h"

namespace game::data {

namespace {
struct Growth {
    int64_t min;
    int64_t max;
    StatusCurveType curve;
};

// HP and MaxHP share one growth. An unlisted status throws here, so the fallback to HP in the
// helpers below never yields a value for one.
Growth GrowthOf(const Character& character, StatusType statusType) {
    const CharacterParameter& row = character.SubParam();
    switch (statusType) {
        case StatusType::MaxHP:
        case StatusType::HP:
            return {row.MinHP, row.MaxHP, row.EnumGrowTypeHP()};
        case StatusType::Attack:
            return {row.MinAttack, row.MaxAttack, row.EnumGrowTypeAttack()};
        case StatusType::Defence:
            return {row.MinDefense, row.MaxDefense, row.EnumGrowTypeDefense()};
        case StatusType::Wisdom:
            return {row.MinWisdom, row.MaxWisdom, row.EnumGrowTypeWisdom()};
        case StatusType::Luck:
            return {row.MinLuck, row.MaxLuck, row.EnumGrowTypeLuck()};
        case StatusType::Speed:
            return {row.MinSpeed, row.MaxSpeed, row.EnumGrowTypeSpeed()};
    }
    throw ArgumentOutOfRangeException("statusType: " + EnumText(statusType));
}

// Rows with a multiplier for each status name them alike.
template <class Row>
float MultiplierOf(const Row& row, StatusType statusType) {
    switch (statusType) {
        case StatusType::Attack:
            return row.AttackMultiplier;
        case StatusType::Defence:
            return row.DefenseMultiplier;
        case StatusType::Wisdom:
            return row.WisdomMultiplier;
        case StatusType::Luck:
            return row.LuckMultiplier;
        case StatusType::Speed:
            return row.SpeedMultiplier;
        default:
            return row.HpMultiplier;
    }
}

int TalentLevelOf(const Talent& talent, StatusType statusType) {
    switch (statusType) {
        case StatusType::Attack:
            return talent.Attack;
        case StatusType::Defence:
            return talent.Defense;
        case StatusType::Wisdom:
            return talent.Wisdom;
        case StatusType::Luck:
            return talent.Luck;
        case StatusType::Speed:
            return talent.Speed;
        default:
            return talent.Hp;
    }
}

int64_t CurveValue(const Character& character, int level, StatusType statusType, float rankRate) {
    const auto [min, max, curve] = GrowthOf(character, statusType);
    const float rate = Master<GrowthGroupMasterData>().GetRate(curve, character.Rarity, level);
    // A status with a 0 bound comes out as 0, whatever the level.
    return GrowthGroupCalculator::CalcStatus(min, max, rate, rankRate, 0);
}
}  // namespace

int64_t GrowthGroupCalculator::CalcStatus(int64_t min, int64_t max, float growRate, float rankRate,
                                          int64_t defaultValue) {
    if (min == 0 || max == 0) return defaultValue;
    // With bounds 100 and 300, rate 0.5 and rank rate 1.5 this is (0.5 * 200 + 100) * 1.5 = 300.
    // The cast drops a fraction, and the rate isn't clamped.
    return static_cast<int64_t>(
        (static_cast<double>(growRate) * static_cast<double>(max - min) + static_cast<double>(min)) *
        static_cast<double>(rankRate));
}

int64_t CharacterStatusCalculatorCore::CalcStatus(StatusType statusType) const {
    return CurveValue(*Character, Level, statusType, MultiplierOf(*VignetteCharacterMultiplier, statusType));
}

// _core reads the member, as the parameter has been moved from by then. Members are set up in the
// order of their declaration, so _core has to stay declared after _characterVariant.
CharacterStatusCalculator::CharacterStatusCalculator(int rank, int level,
                                                     data::CharacterVariant characterVariant,
                                                     const data::Talent& talent)
    : _rank(rank),
      _characterVariant(std::move(characterVariant)),
      _talent(talent),
      _core{&_characterVariant.GetCharacter(), level,
            Master<VignetteCharacterMultiplierMasterData>().GetByRank(rank)} {}

int64_t CharacterStatusCalculator::Calc(StatusType statusType) const {
    // Talents are added before the ability rate, so it scales them too, and the result is rounded
    // up: (300 + 10) * 1.25 = 387.5 gives 388.
    const int64_t value =
        _core.CalcStatus(statusType) + TalentCalculator(Master<TalentRankBonusMasterData>().GetAll())
                                           .CalcTalentStatus(TalentLevelOf(_talent, statusType), _rank);
    return static_cast<int64_t>(std::ceil(static_cast<float>(value) * _characterVariant.GetAbilityRate()));
}

// The rank rate is 1 here. The dungeon's value is added after the enemy's multiplier and isn't
// scaled by it: 200 * 1.5 + 30 = 330. A fraction stays until the public methods cast it away.
float EnemyStatusCalculator::Calc(StatusType statusType) const {
    const auto value = static_cast<float>(CurveValue(_characterMaster, _level, statusType, 1));
    const float added = _enemyMultiplierValue ? MultiplierOf(*_enemyMultiplierValue, statusType) : 0;
    return value * MultiplierOf(_enemyMaster, statusType) + added;
}

}  // namespace game::data
