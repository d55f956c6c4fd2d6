/*
 * Ties the pad, the aiming step, auto mode and the skill mediator together, so that one object
 * decides when a party's skill begins and what follows it. Initialize has to come first, because
 * it stores the collaborators and creates the components that the other methods use without a
 * check. PostInitialize then registers this object with the aiming component, which reports back
 * through the notification overrides.
 */
#pragma once

#include "battle/ai/AutoModeSkillUseProcessor.h"
#include "battle/control/SkillSettingProcessor.h"
#include "battle/flow/BattleMediators.h"
#include "battle/parties/CharacterGroup.h"
#include "battle/parties/PartyPorts.h"

namespace game::battle {

class PartyBaseController;

// Timing and limits for skills used by auto mode; a default-constructed one holds the values given
// at the fields.
struct AutoSkillSelectSetting final : Object, Implements<IAutoSkillSelectSetting> {
    AutoSkillSelectSetting() = default;
    AutoSkillSelectSetting(float attackSkillUseCoolTimeDef, float skillUseCoolTime,
                           bool isExecuteSpecialSkillInBattleOnly)
        : _attackSkillUseCoolTimeDef(attackSkillUseCoolTimeDef),
          _skillUseCoolTime(skillUseCoolTime),
          _isExecuteSpecialSkillInBattleOnly(isExecuteSpecialSkillInBattleOnly) {}

    float AttackSkillUseCoolTimeDef() const override { return _attackSkillUseCoolTimeDef; }
    float SkillUseCoolTime() const override { return _skillUseCoolTime; }
    bool IsExecuteSpecialSkillInBattleOnly() const override { return _isExecuteSpecialSkillInBattleOnly; }

private:
    float _attackSkillUseCoolTimeDef = 3;
    // Seconds of game time, handed to HoldAutoSkill when a skill has ended.
    float _skillUseCoolTime = 2;
    bool _isExecuteSpecialSkillInBattleOnly = true;
};

// Carries out the skills of a party: aims those that the player or auto mode asks for, fires them, and pays
// for the special one.
class SkillProcessor final : public CancellationComponent,
                             public Implements<ISkillSettingsProcessorNotification> {
public:
    // Taken by value and moved into _param, which keeps the collaborators for as long as the
    // processor lives.
    struct InitializeParam {
        Ptr<PartyBaseController> Party;
        Ptr<IInGameStatus> InGameStatus;
        Ptr<ISkillMediator> SkillMediator;
        Ptr<ISkillProcessorNotification> SkillProcessorNotification;
        Ptr<IAutoSkillProcessorAgent> AutoSkillProcessorAgent;
        Ptr<battle::BattleCameraController> BattleCameraController;
        Ptr<ITensionGaugeStatus> TensionGaugeStatus;
        Ptr<IAutoModeMediator> AutoModeMediator;
        Ptr<IPartyActionTargets> ActionTargets;
        Ptr<ui::ISystemSePlayer> SePlayer;
        // A plain pointer that is not owned. Initialize dereferences it, so it must be set despite
        // the null default.
        const data::MstConst* MstConst = nullptr;
        Ptr<IVirtualPad> VirtualPad;
        Ptr<IVirtualPadEventProvider> VirtualPadEventProvider;
        Ref<battle::AutoSkillSelectSetting> AutoSkillSelectSetting;
    };

    void Initialize(InitializeParam param);
    void PostInitialize(const Ptr<ISkillSettingProcessorVisualizer>& visualizer);
    void UpdateProcess();  // last in the party's frame

    bool IsActive() const { return _skillSettingProcessor->IsActive(); }
    // Does nothing but drop the automatic choice when the member is missing or the skill isn't
    // available.
    void ExecuteUserCharacterSkill(int selectIndex, bool autoSelection);  // starts aiming
    // False while auto mode is selecting, even if the member's skill is available.
    bool IsSkillReadyByUserInteraction(int selectIndex) const;
    void SkillCancelAndResetSkillAutoUse();
    void OnFeverButtonClick();
    const Ptr<battle::SkillSettingProcessor>& SkillSettingProcessor() const { return _skillSettingProcessor; }

    void OnSkillCancel() override;
    void OnSkillExecute(const Vector3& waypoint, float timingRate,
                        const SkillSettingOwnerInfo& ownerInfo) override;
    // A failed automatic skill is dropped, and the next choice waits five seconds.
    void OnAutoSkillFail() override { HoldAutoSkill(5); }

private:
    void UpdateAutoSkill();
    // Unlike HoldAutoSkill, this also ends a running pause, so auto mode may choose again at the
    // next update.
    void ClearAutoUseSkillInfo() { _autoSkill.reset(), _pauseSkillInvokeTime = -1; }
    // Forgets the current choice and replaces what is left of an earlier pause instead of adding
    // to it: 1 second set while 4 remain leaves 1.
    void HoldAutoSkill(float seconds) { _autoSkill.reset(), _pauseSkillInvokeTime = seconds; }
    std::optional<Vector3> FeverTarget() const;

    // Ends with the skill. Nothing when nobody can carry it out.
    Task<> ExecuteAsync(Vector3 waypoint, float timingRate, SkillSettingOwnerInfo ownerInfo,
                        bool useSpecialSkill);
    // May return null, which ExecuteAsync treats as nobody to carry the skill out.
    Ptr<UserCharacterController> SpecialSkillExecutor() const;

    InitializeParam _param;
    Ptr<AutoModeSkillUseProcessor> _autoModeSkillUseProcessor;
    Ptr<battle::SkillSettingProcessor> _skillSettingProcessor;
    std::optional<UsableSkillInfo> _autoSkill;     // under way
    float _pauseSkillInvokeTime = -1;              // seconds until auto mode may choose the next one
    AutoReleaseHandle _ignoreDefaultBattleAction;  // while a skill is aimed
};

}  // namespace game::battle
