/*
 * Determines which enemies and field objects may start hidden, and draws whether they do and how
 * hard they are to find. The factory turns an enemy or object into a condition, which
 * LotHideValueObject then combines with the hide rates and the mean enemy wisdom of the map. That
 * mean is passed in at construction, so it must be worked out first.
 */
#include "battle/mapgen/HideLot.h"

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/IMapMaster.h"
#include "data/mapgen/MapGenerateParam.h"

namespace game::battle {

HideCondition HideConditionFactory::CreateEnemy(const std::string& enemyId, bool isHide,
                                                bool fromGimmick) const {
    // An enemy without a known rarity is no candidate, even when isHide is set.
    const auto rarity = _master->EnemyRarity(enemyId);
    if (!rarity) return {};
    // From a gimmick the force flag may still be set, but the lot checks the candidate flag first
    // and so ignores it.
    return {!fromGimmick && (isHide || *rarity > 1), isHide};
}

HideCondition HideConditionFactory::CreateFieldObject(const FieldObject& fieldObject) const {
    if (fieldObject.Type == FieldObjectType::Coin) return {true};
    if (fieldObject.Type != FieldObjectType::Breakable || fieldObject.FieldBreakableId.empty()) return {};
    return {_master->BreakableRarity(fieldObject.FieldBreakableId).value_or(0) > 1};
}

HideLotInfo::HideLotInfo(const data::HideParameter* hideParameter, int mapEnemyWisdomAverage,
                         HideConditionFactory conditionFactory)
    : _mapEnemyWisdomAverage(mapEnemyWisdomAverage), _conditionFactory(std::move(conditionFactory)) {
    // Without parameters the hide rate stays 0.
    if (!hideParameter) return;
    _hideRate = hideParameter->HideRate;
    _rateDeflection = {hideParameter->HideRateRandomMin, hideParameter->HideRateRandomMax};
    _valueDeflection = {hideParameter->HideBaseValueRandomMin, hideParameter->HideBaseValueRandomMax};
}

HideValueObject HideLotInfo::LotHideValueObject(const HideCondition& hideCondition,
                                                Environment& environment) const {
    if (!hideCondition.IsHideCandidate) return {};
    // The deflection is relative to the rate: 0.2 with a draw of 0.5 gives 0.3.
    const float rate = _hideRate + _hideRate * environment.GetRandomMinMax(_rateDeflection);
    const bool isHidden = hideCondition.IsForceHideTarget || environment.GetRandomFloat1() < rate;
    const float deflection = environment.GetRandomMinMax(_valueDeflection) * _mapEnemyWisdomAverage;
    // The value is filled in even when the target isn't hidden. A mean of 50 with a deflection of
    // 0.1 gives 55.
    return {isHidden, static_cast<float>(_mapEnemyWisdomAverage + ToInt(deflection))};
}

// Weighs each spawn equally, not each group: wisdoms of 10 and 20 in one group and 60 in another
// give 30. Group pointers must not be null.
int CalcMapEnemyWisdomAverage(const std::vector<std::shared_ptr<const MGEnemyGroupParam>>& enemyGroupParams,
                              const data::EnemyMultiplierStatus& statusParam, const IMapMaster& master) {
    int64_t sum = 0, count = 0;
    for (const auto& group : enemyGroupParams) {
        for (const auto& spawn : group->Spawns) {
            sum += master.EnemyWisdom(spawn, statusParam);
            ++count;
        }
    }
    return count == 0 ? 0 : ToInt(static_cast<double>(sum) / static_cast<double>(count));
}

}  // namespace game::battle
