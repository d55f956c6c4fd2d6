#include "battle/field/SurveyPointCalculator.h"

#include "battle/flow/BattleMediators.h"
#include "battle/parties/Party.h"
#include "battle/units/UserCharacter.h"
#include "data/definition/BuffConstants.h"
#include "platform/math/Random.h"
#include "platform/math/Rounding.h"

namespace game::battle {

using BuffType = data::BuffConstants::BuffEffectType;

// What the buffs make of a value.
static double Buffed(const Ptr<world::IBuffModule>& buffModule, world::BuffEffectType type, double value) {
    if (!buffModule) return value;
    return buffModule->CalculateBuffValue(type, world::MultiValue(value)).DoubleValue;
}
static double Bonus(double rate, double base) { return std::max(rate * base - base, 0.0); }

int SurveyPointCalculator::LotteryAndCalcSurveyPoint(const Ptr<world::IBuffModule>& buffModule,
                                                     const ComboRates* comboRates, int comboCount,
                                                     const SurveyPointSource& source) {
    return LotteryDropSurveyPoint(buffModule, comboRates, comboCount)
               ? CalcLotterySurveyPoint(buffModule, source)
               : 0;
}

bool SurveyPointCalculator::LotteryDropSurveyPoint(const Ptr<world::IBuffModule>& buffModule,
                                                   const ComboRates* comboRates, int comboCount) {
    if (!comboRates || comboRates->empty()) return false;
    const auto found = comboRates->find(std::clamp(comboCount, 0, static_cast<int>(comboRates->size()) - 1));
    double rate = found == comboRates->end() ? 0 : found->second;
    if (buffModule)
        rate = static_cast<float>(Buffed(buffModule, BuffType::Group_SurveyPoint_LotteryRate, rate));
    return rate >= 1 || (rate > 0 && rate > Random::Value());
}

int SurveyPointCalculator::CalcLotterySurveyPoint(const Ptr<world::IBuffModule>& buffModule,
                                                  const SurveyPointSource& source) const {
    const double base = source.BasePoint;
    const double wisdomRate = 1 + std::max((source.PlayerWisdom - source.EnemyWisdom) / 200.0 * 0.5, 0.0);
    double total = Bonus(wisdomRate, base) + base;
    total += Buffed(buffModule, BuffType::Group_SurveyPoint_PointRate, base) - base;
    total += Bonus(source.HiddenTargetRate, base);
    total += Bonus(source.AdditionalRate, base);
    total += source.ExtraPoint;
    if (total >= 1 && !IsLeaderOfElement()) total = std::max(total * 0.5, 1.0);
    return static_cast<int>(RoundHalfAwayFromZero(std::max(total, 0.0)));
}

bool SurveyPointCalculator::IsLeaderOfElement() const {
    const auto party = _inGameMediator ? _inGameMediator->GetPlayerParty() : nullptr;
    const auto leader = party ? party->GetLeader() : nullptr;
    return leader && leader->IsDioramaElementsMatch();
}

double SurveyPointCalculator::CalcEnemyBuffSurveyPointAddValue(const Ptr<BaseCharacterController>& enemy,
                                                               double basePoint) {
    const auto buffs = enemy ? enemy->BuffModuleIfCreated() : nullptr;
    return Buffed(buffs, BuffType::Param_SurveyPoint_OwnerPointRate, basePoint) - basePoint;
}

}  // namespace game::battle
