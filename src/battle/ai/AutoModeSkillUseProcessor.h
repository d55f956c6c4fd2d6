#pragma once

#include "battle/ai/AutoUsableSkillSelector.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"

namespace game::battle {

// Names the skill that a party in auto mode uses next: the leader's special one when the gauge is full,
// otherwise that of the member who has had the fewest turns. The party's skill processor asks for it, uses it
// and tells when that has begun.
class AutoModeSkillUseProcessor final : public CancellationComponent,
                                        public Implements<IAutoModeControl, IAutoModeOptionControl> {
public:
    void Initialize(Ptr<IAutoSkillSelectSetting> autoSkillSelectSetting,
                    Ptr<ITensionGaugeStatus> tensionGaugeStatus,  // may be none
                    Ptr<Camera> battleCamera, Ptr<IAutoModeParty> party, Ptr<IInGameStatus> inGameStatus,
                    Ptr<IPartyActionTargets> actionTargets, const data::MstConst& mstConst);

    AutoModeFlag Flags{};
    AutoModeOptionFlag OptionFlags{};
    bool IsActive() const override { return IsFlag(AutoModeFlag::Active); }
    void SetActive(bool active) override { SetFlag(AutoModeFlag::Active, active); }
    bool IsFlag(AutoModeFlag flags) const override { return HasAny(Flags, flags); }
    void SetFlag(AutoModeFlag flags, bool val) override { Flags = WithFlags(Flags, flags, val); }
    bool IsOptionFlag(AutoModeOptionFlag flags) const override { return HasAny(OptionFlags, flags); }
    void SetOptionFlag(AutoModeOptionFlag flags, bool val) override {
        OptionFlags = WithFlags(OptionFlags, flags, val);
    }

    void UpdateState();
    const std::optional<UsableSkillInfo>& TargetSkill() const { return _targetSkill; }
    void OnExecuteAutoSkill(const UsableSkillInfo& info);

private:
    struct SkillUseCountData {
        int Index = 0;  // of the member in the party
        int UseCount = 0;
    };

    bool IsSpecialSkillReady() const;
    std::optional<UsableSkillInfo> ChooseSkill();

    Ptr<IAutoSkillSelectSetting> _setting;
    Ptr<ITensionGaugeStatus> _tensionGaugeStatus;
    Ptr<Camera> _battleCamera;
    Ptr<IAutoModeParty> _party;
    std::optional<AutoUsableSkillSelector> _autoUsableSkillSelector;
    std::vector<SkillUseCountData> _skillUseCounts;  // the fewest first
    std::optional<UsableSkillInfo> _targetSkill;
    float _attackSkillUseCoolTime = 0;  // seconds until the next attack skill
};

}  // namespace game::battle
