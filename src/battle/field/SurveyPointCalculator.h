#pragma once

#include <map>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace game::world {
class IBuffModule;
}

namespace game::battle {

class BaseCharacterController;
struct IInGameMediator;

// What a defeated enemy or a broken object is worth.
struct SurveyPointSource {
    int PlayerWisdom = 0;
    int EnemyWisdom = 0;
    double BasePoint = 0;
    double ExtraPoint = 0;        // as it is
    double HiddenTargetRate = 0;  // of the base; up to 1 it adds nothing, nor does the next
    double AdditionalRate = 0;
};

struct ISurveyPointCalculator {
    using ComboRates = std::map<int, double>;  // by the combo count, from 0 on; the last one counts for more

    virtual ~ISurveyPointCalculator() = default;
    // 0 when the draw fails, and always without rates. The buffs are those of the player's group.
    virtual int LotteryAndCalcSurveyPoint(const Ptr<world::IBuffModule>& buffModule,
                                          const ComboRates* comboRates, int comboCount,
                                          const SurveyPointSource& source) = 0;
    // What the enemy's own buffs add to its points; may be below 0.
    virtual double CalcEnemyBuffSurveyPointAddValue(const Ptr<BaseCharacterController>& enemy,
                                                    double basePoint) = 0;
};

class SurveyPointCalculator : public Object, public Implements<ISurveyPointCalculator> {
public:
    int LotteryAndCalcSurveyPoint(const Ptr<world::IBuffModule>& buffModule, const ComboRates* comboRates,
                                  int comboCount, const SurveyPointSource& source) override;
    double CalcEnemyBuffSurveyPointAddValue(const Ptr<BaseCharacterController>& enemy,
                                            double basePoint) override;

protected:
    virtual bool LotteryDropSurveyPoint(const Ptr<world::IBuffModule>& buffModule,
                                        const ComboRates* comboRates, int comboCount);
    virtual bool IsLeaderOfElement() const;  // the leader, its place and the dungeon have one element

private:
    int CalcLotterySurveyPoint(const Ptr<world::IBuffModule>& buffModule,
                               const SurveyPointSource& source) const;

    Inject<IInGameMediator> _inGameMediator{Optional};
};

// Of the first battle of all, which always yields points.
class DropSurveyPointCalculator_Tutorial_01_01_01 final : public SurveyPointCalculator {
protected:
    bool LotteryDropSurveyPoint(const Ptr<world::IBuffModule>&, const ComboRates*, int) override {
        return true;
    }
};

}  // namespace game::battle
