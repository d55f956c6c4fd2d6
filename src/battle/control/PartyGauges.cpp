/*
 * Keeps two running scores for a party: a combo that grows with the hits reported and lapses when
 * its time window runs out, and a gauge that fills by weighted amounts and is spent in portions
 * the caller names. Both also work without a display. UpdateProcess has to run regularly, since
 * nothing else here ends a combo.
 */
#include "battle/control/PartyGauges.h"

#include <algorithm>

#include "battle/units/BattleUtility.h"
#include "framework/core/TimeEx.h"

namespace game::battle {

void ComboProcessor::AddComboCount(int count, const data::MultiValue& totalDamage) {
    _comboCount = std::min(_comboCount + count, GameConfigParam::Combo_MaxNum);
    _totalDamageOnCombo = _totalDamageOnCombo + totalDamage;
    _maxComboCount = std::max(_maxComboCount, _comboCount);
    _comboStartTime = TimeEx::GamePlayTime();
    if (!_comboCountPresenter) return;
    _comboCountPresenter->ComboCountUp(_comboCount, GameConfigParam::IsOverDamageRate(_comboCount),
                                       GameConfigParam::FindCombParam(_comboCount).EvalulationType);
}

void ComboProcessor::ResetComboTimer() {
    if (_comboCount > 0) _comboStartTime = TimeEx::GamePlayTime();
}

AttackRateParam ComboProcessor::CreateComboRate() const {
    AttackRateParam rate;
    // The looked-up rate is a bonus on top of normal power: 0.2 gives a Power of 1.2.
    rate.Power = 1 + GameConfigParam::GetDamageRate(_comboCount);
    return rate;
}

void ComboProcessor::UpdateProcess() {
    const float now = TimeEx::GamePlayTime();
    // While the display still counts up, the start of the window moves along with the clock, so
    // the full interval is left once the counting ends.
    if (_comboCountPresenter && _comboCountPresenter->IsCountingUpCombo()) {
        _comboStartTime = now;
        return;
    }
    // A combo whose age equals the interval exactly still lives; it ends on the first update
    // beyond that.
    if (_comboCount == 0 || now - _comboStartTime <= GameConfigParam::Combo_IntervalTime) return;
    const auto damage = _totalDamageOnCombo.LongValue;
    if (_comboCountPresenter) {
        if (_comboCount >= 2 && damage > 0) _comboCountPresenter->SetTotalDamage(damage);
        _comboCountPresenter->ComboHide(0);
    }
    _comboCount = 0;
    _totalDamageOnCombo = {};
}

namespace {

float TensionRate(GameConfigParam::TensionUpwardType type) {
    using Type = GameConfigParam::TensionUpwardType;
    switch (type) {
        case Type::EnemyAttack:
            return GameConfigParam::Tension_EnemyAttackUpwardValue;
        case Type::BreakFieldObject:
            return GameConfigParam::Tension_BreakFieldObjectUpwardValue;
        case Type::EnemyKill:
        case Type::Tutorial:
            return 1;
        default:
            return 0;
    }
}

}  // namespace

bool FeverSkillProcessor::IsFullTensionGaugeNum() const {
    return _tensionGaugeNum >= GameConfigParam::Tension_GaugeLimit;
}

void FeverSkillProcessor::AddTensionNum(float value, GameConfigParam::TensionUpwardType type) {
    if (value <= 0) return;
    // With a type rate of 1 and an add rate of 1.5, a value of 10 adds 15, cut off at the limit.
    _tensionGaugeNum = std::min<float>(GameConfigParam::Tension_GaugeLimit,
                                       _tensionGaugeNum + TensionRate(type) * value * _tensionGaugeAddRate);
    Show();
}

bool FeverSkillProcessor::UseTensionNum(float gaugeNum) {
    // All or nothing: a gauge that holds too little is left as it was.
    if (_tensionGaugeNum < gaugeNum) return false;
    _tensionGaugeNum -= gaugeNum;
    Show();
    return true;
}

void FeverSkillProcessor::Show() {
    if (_feverGaugeMediator) _feverGaugeMediator->SetTensionGaugeNum(_tensionGaugeNum);
}

}  // namespace game::battle
