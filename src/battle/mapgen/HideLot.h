#pragma once

#include <memory>

#include "battle/mapgen/MapGenTypes.h"
#include "data/mapgen/EnemyGroupParam.h"
#include "data/mapgen/FieldObject.h"

namespace game::data {
struct EnemyMultiplierStatus;
struct HideParameter;
}  // namespace game::data

// Some coins, rare breakables and rare enemies start hidden, and are found by those who are wise enough.
namespace game::battle {

class Environment;
class IMapMaster;

struct HideValueObject {
    bool IsHideTarget = false;
    float HideValue = 0;  // what a search must overcome
};

struct HideCondition {
    bool IsHideCandidate = false;
    bool IsForceHideTarget = false;
};

class HideConditionFactory {
public:
    explicit HideConditionFactory(std::shared_ptr<const IMapMaster> master) : _master(std::move(master)) {}

    HideCondition CreateEnemy(const std::string& enemyId, bool isHide, bool fromGimmick) const;
    HideCondition CreateFieldObject(const FieldObject& fieldObject) const;

private:
    std::shared_ptr<const IMapMaster> _master;
};

class HideLotInfo {
public:
    HideLotInfo(const data::HideParameter* hideParameter, int mapEnemyWisdomAverage,
                HideConditionFactory conditionFactory);

    const HideConditionFactory& ConditionFactory() const { return _conditionFactory; }

    // Draws nothing for what is no candidate, else the rate, whether it hides unless it must, and the value.
    HideValueObject LotHideValueObject(const HideCondition& hideCondition, Environment& environment) const;

private:
    float _hideRate = 0;
    MinMax _rateDeflection;
    MinMax _valueDeflection;
    int _mapEnemyWisdomAverage;
    HideConditionFactory _conditionFactory;
};

// The mean wisdom of all enemies that the groups hold; 0 without any.
int CalcMapEnemyWisdomAverage(const std::vector<std::shared_ptr<const MGEnemyGroupParam>>& enemyGroupParams,
                              const data::EnemyMultiplierStatus& statusParam, const IMapMaster& master);

}  // namespace game::battle
