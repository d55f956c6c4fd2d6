/*
 * Declares the presenters through which a battle drives its display. A common base implements the
 * battle's interfaces by forwarding to the widgets under Root(), and derived classes supply the
 * root for a dungeon, a raid or a fight between players. Where a kind of battle lacks a feature,
 * its override is empty or returns false, so battle code can make the same calls everywhere. The
 * usual order is Initialization, then the party setup, then the start, and QuitUI at the end.
 */
#pragma once

#include "battle/enemies/EnemyGroupController.h"
#include "battle/units/InGameTimer.h"
#include "platform/container/Inject.h"
#include "screens/hud/InGameUIRootViewControllers.h"

namespace game::data {
class MstSurveyPointGrade;
}

// What the battle tells its display, for each kind of battle.
namespace game::screens {

// Holds what doesn't depend on the kind of battle. It keeps no display state of its own, so the
// widgets remain the one place where selection, combo and tension are kept.
class InGameUIPresenterBase
    : public Object,
      public Implements<battle::IInGameUIEntryPoint, battle::IInGameUISequenceDelegate,
                        battle::IInGameUIUpperWindowPresenter, battle::IInGameUIUnderWindowPresenter,
                        battle::IInGameUIAcquiredItemPresenter, battle::IInGameUIComboCountPresenter,
                        battle::IInGameUIBossStatusPresenter, battle::IInGameUIPlayerStatusPresenter,
                        battle::IInGameUIOpponentStatusPresenter, battle::IInGameUIAnnouncePresenter,
                        battle::IInGameUIOpponentNamePresenter> {
public:
    // Overridden for fights between players, where the start animation follows.
    void OnCompleteInGameStart() override { EndStartInUpper(); }
    // QuitUI is reached through the base type of the root, so a root with more to put away, such
    // as a joystick, can add its own steps.
    void OnQuitUI() override { Root().QuitUI(); }

    void SetOnOpenMenuInfo(std::function<void()> action) override;
    AutoReleaseHandle AutoReleaseHideUpperWindow(battle::UpperWindowTrigger inTrigger) override;
    void PlayStartInUpper() override { Root().UpperWindow().PlayStartInUpper(); }
    void EndStartInUpper() override { Root().UpperWindow().EndStartInUpper(); }
    AutoReleaseHandle AutoReleaseUninteractableMenuButton() override;
    AutoReleaseHandle AutoReleaseHideUnderWindow(battle::UnderWindowTrigger inTrigger) override;
    // The lower window's opening is played by the player's cards, not by the window itself.
    void PlayStartInUnder() override { Root().PlayerStatus().PlayStartInCard(); }
    AutoReleaseHandle AutoReleaseUninteractableUnderWindowButton() override;

    bool IsCountingUpCombo() const override;
    // Combo calls go straight to the widget, which also answers IsCountingUpCombo; nothing is
    // counted here.
    void ComboCountUp(int comboNum, bool isForceShowDamageRate, battle::ComboEvalulationType type) override;
    void ComboHide(float delaySec) override;
    void SetTotalDamage(int64_t damage) override;

    bool IsSelectingIndexPlayer() const override { return Root().PlayerStatus().IsSelectingIndex(); }
    void Update_PlayerStatus(int selectIndex, bool isValidSkill) override;
    void Setup_PlayerCardClickFunc(battle::CardClickAction action,
                                   battle::QueryCardClickable queryClickable) override;
    void ForceClickPlayerSkillButtonByAuto(const battle::UsableSkillInfo& skillInfo) override;
    bool EndPlayerSkill(battle::InGameUIEndSkillType type) override;
    void SetPlayerTensionGaugeNum(float gaugeNum) override;
    void Setup_PlayerFeverButtonClickAction(std::function<void()> action) override;

protected:
    // Derived classes return their own root here. It dereferences what Initialization stored, so
    // calls that use it must not come earlier.
    virtual InGameUIRootViewController& Root() const = 0;
    // Fills one set of cards from one party; the colour is what tells the player's HP gauges from
    // the opponent's. The party must not be null.
    Task<> SetupParty(UserCharacterStatusViewController& status, Ptr<battle::PartyBaseController> party,
                      Color32 hpGaugeColor);
    Task<> ShowRemainTime();  // until the display has gone

    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource;
    Inject<ui::IBattleResourceSource> _battleResourceSource;
    // Read by ShowRemainTime for the label and by the dungeon to decide whether to start that
    // loop.
    Inject<battle::IInGameTimeLimitTimer> _timeLimitTimer;
};

// The presenter for a dungeon and the base of the raid's. Beyond the common part it handles the
// auto button, clouds, survey points and the boss bar, and tells whether a given skill card is
// selected.
class InGameUIAdventurePresenter
    : public Implements<InGameUIPresenterBase, battle::IInGameUISkillIconStatusGetter> {
public:
    void Initialization() override;
    Task<> OnCompleteSetupUserCharacterGroups(std::vector<Ptr<battle::PartyBaseController>> playerControllers,
                                              std::string dungeonName) override;
    void PlayStartAnnounce(std::string dungeonNameText) override;  // nothing for a place without a name

    void SetAuto(bool isAuto) override { _root->BattleWindow().SetAuto(isAuto); }
    void SetOnClickAutoButton(std::function<bool()> action) override;
    // Comes from the root, whose lock for the retire button is handed out in Register.
    bool IsLockRetireButton() override { return _root->IsLockRetireButton(); }
    void EnableCloud(bool enable) override { _root->EnableCloud(enable); }
    void SetupTimer() override;
    void DisableAutoButton() override { _root->BattleWindow().DisableAutoButton(); }
    void SetAcquiredSurveyPoint(int totalSurveyPoint) override;
    void EnemyStatus_Set(Ptr<battle::EnemyGroupController> enemyGroupController, bool force) override;
    void EnemyStatus_Update() override;
    bool IsSelectingSkillState(int index) const override;

    // There is no opponent.
    bool IsSelectingIndexOpponent() const override { return false; }
    void Update_OpponentStatus(int, bool) override {}
    void Setup_OpponentCardClickFunc(battle::CardClickAction, battle::QueryCardClickable) override {}
    void ForceClickOpponentSkillButtonByAuto(const battle::UsableSkillInfo&) override {}
    // False, as there is no skill of an opponent that could be ended.
    bool EndOpponentSkill(battle::InGameUIEndSkillType) override { return false; }
    void SetOpponentTensionGaugeNum(float) override {}
    void Setup_OpponentFeverButtonClickAction(std::function<void()>) override {}
    void SetupOpponentName(const std::string&) override {}

    // Declared here and defined in the source file, so users of this header don't depend on how an
    // enemy group is turned into text and numbers.
    class EnemyStatusViewModel;

protected:
    // Takes the root as a parameter so that a raid can pass its own kind and keep the rest of the
    // loading.
    void Load(Ref<InGameUIAdventureRootViewController> root);
    InGameUIRootViewController& Root() const override { return *_root; }

    // Kept under its dungeon type, because Root() gives back the common type, which lacks the
    // battle window and the clouds.
    Ref<InGameUIAdventureRootViewController> _root;

private:
    Inject<ui::IUILockRegister> _uiLockRegister;
    Inject<ui::IUILayerSafeAreaRoot> _layerSafeAreaRoot;
    Inject<IVirtualPadSetter> _virtualPadSetter;
    Inject<data::MstSurveyPointGrade> _surveyPointGrade;
    // Shared ownership keeps the group alive while the view models refer to it. It may be null or
    // a group without a boss, so both are tested before the bar is touched.
    Ptr<battle::EnemyGroupController> _enemyGroup;  // of the bar above
};

// The server counts what is won.
class InGameUIRaidPresenter final : public InGameUIAdventurePresenter {
public:
    // Replaces the dungeon's version instead of extending it: no clouds are created and no buttons
    // are registered for locking.
    void Initialization() override { Load(New<InGameUIRaidRootViewController>()); }
    // Left empty so that points reported by the battle don't move a gauge here.
    void SetAcquiredSurveyPoint(int) override {}
};

// Both parties fight by themselves.
class InGameUIPvPPresenter final : public InGameUIPresenterBase {
public:
    void Initialization() override;
    Task<> OnCompleteSetupUserCharacterGroups(std::vector<Ptr<battle::PartyBaseController>> playerControllers,
                                              std::string dungeonName) override;
    void OnCompleteInGameStart() override;
    // The name is ignored: it plays the same animation as OnCompleteInGameStart, and each call
    // creates a new one.
    void PlayStartAnnounce(std::string) override { _root->PlayStartAnimation(_globalBattleResourceSource); }
    void PlayStartInUpper() override;
    // Writes into the loaded layout, so it needs Initialization to have run.
    void SetupOpponentName(const std::string& name) override { _root->SetOpponentName(name); }

    bool IsSelectingIndexOpponent() const override { return _root->OpponentStatus().IsSelectingIndex(); }
    void Update_OpponentStatus(int selectIndex, bool isValidSkill) override;
    void Setup_OpponentCardClickFunc(battle::CardClickAction action,
                                     battle::QueryCardClickable queryClickable) override;
    void ForceClickOpponentSkillButtonByAuto(const battle::UsableSkillInfo& skillInfo) override;
    bool EndOpponentSkill(battle::InGameUIEndSkillType type) override;
    void SetOpponentTensionGaugeNum(float gaugeNum) override;
    void Setup_OpponentFeverButtonClickAction(std::function<void()> action) override;

    // Nothing of this is here.
    void SetAuto(bool) override {}
    void SetOnClickAutoButton(std::function<bool()>) override {}
    // Retiring is never reported as locked here.
    bool IsLockRetireButton() override { return false; }
    void EnableCloud(bool) override {}
    void SetupTimer() override {}  // it runs from the beginning
    void DisableAutoButton() override {}
    void SetAcquiredSurveyPoint(int) override {}
    void EnemyStatus_Set(Ptr<battle::EnemyGroupController>, bool) override {}
    void EnemyStatus_Update() override {}

protected:
    // Hides the concrete type from the base class; calls for the opponent's cards use _root
    // directly.
    InGameUIRootViewController& Root() const override { return *_root; }

private:
    Ref<InGameUIPvPRootViewController> _root;
};

}  // namespace game::screens
