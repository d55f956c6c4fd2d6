/*
 * Answers the two window interfaces with empty bodies, so that a battle can run without any
 * windows. Callbacks handed over are dropped and not stored, which means that no button or card
 * can ever trigger its action from here.
 */
#pragma once

#include "battle/flow/HudPorts.h"
#include "platform/object/Implements.h"

namespace game::battle {

// The windows above and below a battle, unseen and untouched.
struct SilentHud : Implements<IInGameUIUpperWindowPresenter, IInGameUIPlayerStatusPresenter> {
    void SetAuto(bool) override {}
    void SetOnOpenMenuInfo(std::function<void()>) override {}
    void SetOnClickAutoButton(std::function<bool()>) override {}
    bool IsLockRetireButton() override { return false; }
    // Nothing gets hidden, so there is nothing to release: the handle is null, as for the menu
    // button below.
    AutoReleaseHandle AutoReleaseHideUpperWindow(UpperWindowTrigger) override { return nullptr; }
    void PlayStartInUpper() override {}
    void EndStartInUpper() override {}
    AutoReleaseHandle AutoReleaseUninteractableMenuButton() override { return nullptr; }
    void EnableCloud(bool) override {}
    void SetupTimer() override {}
    void DisableAutoButton() override {}
    bool IsSelectingIndexPlayer() const override { return false; }
    void Update_PlayerStatus(int, bool) override {}
    void Setup_PlayerCardClickFunc(CardClickAction, QueryCardClickable) override {}
    void ForceClickPlayerSkillButtonByAuto(const UsableSkillInfo&) override {}
    // Always false, whatever the reason given for ending the skill.
    bool EndPlayerSkill(InGameUIEndSkillType) override { return false; }
    void SetPlayerTensionGaugeNum(float) override {}
    void Setup_PlayerFeverButtonClickAction(std::function<void()>) override {}
};

}  // namespace game::battle
