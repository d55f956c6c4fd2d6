#pragma once

#include <functional>

#include "battle/ai/AutoMode.h"
#include "battle/parties/PartySkillPorts.h"
#include "battle/units/PartyGauges.h"
#include "data/rows/SkillRows.h"
#include "platform/task/Task.h"

// What a party and its processors ask of each other.
namespace game::battle {

struct UsableSkillInfo;

// One switch for all that auto mode does to a party.
struct IAutoModeMediator : Implements<IAutoModeControl, IAutoModeOptionControl> {
    virtual void AddAutoModeControls(Ptr<IAutoModeControl> autoModeControl) = 0;
    virtual void AddAutoModeOptionControls(Ptr<IAutoModeOptionControl> autoModeOptionControl) = 0;
};

// The display of the party's cards.
struct IUserPartyUiMediator {
    virtual ~IUserPartyUiMediator() = default;
    virtual void OnEndSkillSelecting(bool cancel) = 0;
    virtual void OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) = 0;
    virtual void OnRequestAutoSkill(const UsableSkillInfo& usableSkillInfo) = 0;
    virtual void OnStartSkillSelecting(const data::Skill& startSkill) = 0;
    virtual bool IsSelectingIndex() const = 0;
};

struct ITensionGaugeConsumer {
    virtual ~ITensionGaugeConsumer() = default;
    virtual bool UseTensionNum(float gaugeNum) = 0;  // false when there isn't enough
};
struct IFeverSkillProcessor : Implements<ITensionGaugeStatus, ITensionGaugeReceiver, ITensionGaugeConsumer> {
    virtual void UpdateProcess() = 0;
};

struct ITouchProcessorAgent {
    virtual ~ITouchProcessorAgent() = default;
    virtual bool IsTouchDisableState() const = 0;
};
struct IVirtualPadProcessorAgent {
    virtual ~IVirtualPadProcessorAgent() = default;
    virtual bool IsVirtualPadMoveDisableState() const = 0;
    virtual bool IsSkillSelecting() const = 0;
};

struct IAutoSkillProcessorAgent {
    virtual ~IAutoSkillProcessorAgent() = default;
    virtual bool IsAutoSkillAvailable() const = 0;
    virtual void OnRequestAutoSkill(const UsableSkillInfo& usableSkillInfo) = 0;
};
struct ISkillProcessorNotification {
    virtual ~ISkillProcessorNotification() = default;
    virtual void OnStartSkillSelecting(const data::Skill& startSkill) = 0;
    virtual void OnSkillExecuting() = 0;
    virtual void OnEndSkillSelecting(bool cancel) = 0;
    virtual void OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) = 0;
    virtual bool OnUseSpecialSkill() = 0;  // pays for it; false when it can't begin
    virtual void PlaySpecialSkillCutIn(std::function<Task<>()> onExecuteSkill) = 0;
};

}  // namespace game::battle
