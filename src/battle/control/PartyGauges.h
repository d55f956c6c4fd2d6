#pragma once

#include "battle/flow/HudPorts.h"
#include "battle/parties/CharacterGroup.h"
#include "battle/parties/PartyPorts.h"

// What a party gets for its hits.
namespace game::battle {

// A hit within three seconds of the last one goes on with the combo. The window waits for the display.
class ComboProcessor final : public Object, public Implements<IComboProcessor> {
public:
    explicit ComboProcessor(Ptr<IInGameUIComboCountPresenter> comboCountPresenter)  // may be none
        : _comboCountPresenter(std::move(comboCountPresenter)) {}

    void AddComboCount(int count, const data::MultiValue& totalDamage) override;
    void ResetComboTimer() override;
    AttackRateParam CreateComboRate() const override;
    void UpdateProcess() override;
    int CurrentComboCount() const override { return _comboCount; }
    int MaxComboCount() const override { return _maxComboCount; }  // of the whole battle

private:
    Ptr<IInGameUIComboCountPresenter> _comboCountPresenter;
    int _comboCount = 0;
    int _maxComboCount = 0;
    data::MultiValue _totalDamageOnCombo;
    float _comboStartTime = 0;
};

struct IFeverGaugeMediator {
    virtual ~IFeverGaugeMediator() = default;
    virtual void SetTensionGaugeNum(float gaugeNum) = 0;
};

// Hits fill the gauge; the special skill takes all of it.
class FeverSkillProcessor final : public Object, public Implements<IFeverSkillProcessor> {
public:
    FeverSkillProcessor(Ptr<IFeverGaugeMediator> feverGaugeMediator, float tensionGaugeAddRate)
        : _feverGaugeMediator(std::move(feverGaugeMediator)), _tensionGaugeAddRate(tensionGaugeAddRate) {}

    void PostInitialize() { Show(); }
    void UpdateProcess() override {}
    bool IsFullTensionGaugeNum() const override;
    float TensionGaugeNum() const override { return _tensionGaugeNum; }
    void AddTensionNum(float value, GameConfigParam::TensionUpwardType type) override;
    bool UseTensionNum(float gaugeNum) override;

private:
    void Show();

    Ptr<IFeverGaugeMediator> _feverGaugeMediator;  // may be none
    float _tensionGaugeAddRate;
    float _tensionGaugeNum = 0;
};

}  // namespace game::battle
