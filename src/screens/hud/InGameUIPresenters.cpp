/*
 * Turns what the battle reports into calls on the widgets of the battle display. The base class
 * reaches them through Root(), so the same forwarding serves each kind of battle, while the
 * dungeon and player-versus-player classes load their own root and add what differs.
 * Initialization has to come first, because the other calls go through the root it creates. Party
 * members and enemy groups are handed to the widgets wrapped in view models, so the widgets
 * needn't know the battle controllers.
 */
#include "screens/hud/InGameUIPresenters.h"

#include <algorithm>

#include "battle/parties/Party.h"
#include "battle/units/UserCharacter.h"
#include "data/master/EnemyAccessors.h"
#include "data/rows/DungeonObjectRows.h"
#include "framework/settings/GameConfigParam.h"
#include "screens/hud/Announcements.h"
#include "screens/hud/UIPartsCombo.h"
#include "ui/common/UILayers.h"
#include "ui/layouts/GradeGauge.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::screens {

using namespace battle;

// ---- What a card and the bar above show

namespace {

// Reads from the controller at each call instead of keeping copies, so a card that asks again gets
// the current HP or cooldown. It shares ownership of the controller, and two setters write back to
// it.
class UnitCharacterStatusViewModel final : public Object, public Implements<IUnitCharacterStatusViewModel> {
public:
    explicit UnitCharacterStatusViewModel(Ptr<UserCharacterController> character)
        : _character(std::move(character)) {}

    game::EnumElementType EnumElementType() const override {
        return _character->UserCharacter().GetElementType();
    }
    bool IsLeader() const override { return _character->IsLeader(); }
    bool IsDead() const override { return _character->IsDead(); }
    bool IsInSkill() const override { return _character->IsInSkill(); }
    std::string IconName() const override { return _character->UserCharacter().MasterData->ModelName; }
    int Rank() const override { return _character->Rank(); }
    int Level() const override { return _character->UserCharacter().Level; }
    int64_t Hp() const override { return _character->BaseStatus().HP(); }
    int64_t MaxHp() const override { return _character->BaseStatus().MaxHP(); }
    float SkillCooldownTimeRate() const override { return _character->SkillCooldownTimeRate(); }
    float SkillCooldownTime() const override { return _character->SkillCooldownTime(); }
    bool IsColorDiff() const override { return _character->UserCharacter().ColorFlag; }
    // Goes the other way: the card hands its icon list to the character, which can then report
    // status changes to it.
    void SetStatusIconList(Ptr<ICharacterStatusIconPresenter> statusIconPresenter) override {
        _character->CharacterStatusIconPresenter = std::move(statusIconPresenter);
    }
    void SetSkillUiIndex(int skillUiIndex) override { _character->SkillUIIndex = skillUiIndex; }

private:
    Ptr<UserCharacterController> _character;
};

}  // namespace

// A short-lived view of one enemy group. It refers to the group without owning it, so it must not
// outlive it; the callers below build a new one for each call.
class InGameUIAdventurePresenter::EnemyStatusViewModel final : public IEnemyStatusViewModel {
public:
    explicit EnemyStatusViewModel(const EnemyGroupController& group)
        : _group(group), _status(group.EnemyGroupStatusInfo()) {}

    bool IsBossGroup() const override { return _group.IsBossGroup(); }
    bool IsCubeBoxBoss() const override { return _group.IsCubeBoxBoss(); }
    std::string EnemyLocalizeName() const override {
        const auto leader = _group.GetLeader();
        // A group may have no leader, and its name is then empty.
        return leader ? leader->EnemyMaster().LocalizeName() : "";
    }
    // The first match wins: a name set by the hard boss quest, then the format for inorganic
    // leaders, then an empty string. A quest with an empty override falls through to the leader's
    // check.
    std::string OverrideEnemyNameFormat() const override {
        const auto* quest = _group.HardBossQuestMaster();
        if (quest && !quest->OverrideBossNameLocalizeId.empty()) return quest->OverrideBossNameLocalizeId;
        const auto leader = _group.GetLeader();
        return leader && leader->EnemyMaster().IsFlag_InorganicMatter() ? "inorganic_matter_name_format" : "";
    }
    int64_t TotalHp() const override { return _status.TotalHP; }
    int64_t TotalMaxHp() const override { return _status.TotalMaxHP; }

private:
    const EnemyGroupController& _group;
    // Taken once in the constructor, so the total and the maximum come from the same moment. Later
    // damage shows only in a newly built view model.
    const EnemyGroupStatusInfo _status;
};

// ---- All battles

Task<> InGameUIPresenterBase::SetupParty(UserCharacterStatusViewController& status,
                                         Ptr<PartyBaseController> party, Color32 hpGaugeColor) {
    UserCharacterStatusViewController::ViewModels characters;
    // Empty slots are skipped and the cards close up: a party of A, null, C gives two cards, with
    // C in second place.
    for (const auto& member : party->Controllers)
        if (member) characters.push_back(New<UnitCharacterStatusViewModel>(member));
    return status.SetupCharacterIconUI(std::move(characters), true, hpGaugeColor, _battleResourceSource);
}

// Copies the remaining time to the label on each turn of the loop. It ends at once if the layout
// has no such label.
Task<> InGameUIPresenterBase::ShowRemainTime() {
    const auto timeLimit = Root().UpperWindow().TimeLimit();
    while (timeLimit && _timeLimitTimer) {
        timeLimit->SetRemainTime(_timeLimitTimer->RemainTime());
        // Hands control back between two updates; without it the loop would never let anything
        // else run.
        co_await wait::Yield();
    }
}

void InGameUIPresenterBase::SetOnOpenMenuInfo(std::function<void()> action) {
    // Replaces the earlier action, so one listener is served at a time.
    Root().UpperWindow().OnMenuInfo = std::move(action);
}
AutoReleaseHandle InGameUIPresenterBase::AutoReleaseHideUpperWindow(UpperWindowTrigger inTrigger) {
    // The window is hidden through the returned handle, so the caller has to keep it for as long
    // as the hiding should last.
    return Root().UpperWindow().AutoReleaseHide(inTrigger);
}
AutoReleaseHandle InGameUIPresenterBase::AutoReleaseUninteractableMenuButton() {
    return Root().UpperWindow().AutoReleaseUninteractableMenuButton();
}
AutoReleaseHandle InGameUIPresenterBase::AutoReleaseHideUnderWindow(UnderWindowTrigger inTrigger) {
    return Root().UnderWindow().AutoReleaseHide(inTrigger);
}
AutoReleaseHandle InGameUIPresenterBase::AutoReleaseUninteractableUnderWindowButton() {
    return Root().UnderWindow().AutoReleaseUninteractableUnderWindowButton();
}

bool InGameUIPresenterBase::IsCountingUpCombo() const { return Root().Combo().IsCountingUp(); }
void InGameUIPresenterBase::ComboCountUp(int comboNum, bool isForceShowDamageRate,
                                         ComboEvalulationType type) {
    Root().Combo().CountUp(comboNum, isForceShowDamageRate, type);
}
void InGameUIPresenterBase::ComboHide(float delaySec) { Root().Combo().Hide(delaySec); }
void InGameUIPresenterBase::SetTotalDamage(int64_t damage) { Root().Combo().SetTotalDamage(damage); }

void InGameUIPresenterBase::Update_PlayerStatus(int selectIndex, bool isValidSkill) {
    Root().PlayerStatus().UpdateStatus(selectIndex, isValidSkill);
}
void InGameUIPresenterBase::Setup_PlayerCardClickFunc(CardClickAction action,
                                                      QueryCardClickable queryClickable) {
    Root().PlayerStatus().Setup_CardClickFunc(std::move(action), std::move(queryClickable));
}
void InGameUIPresenterBase::ForceClickPlayerSkillButtonByAuto(const UsableSkillInfo& skillInfo) {
    Root().PlayerStatus().ForceClickSkillButtonByAuto(skillInfo);
}
bool InGameUIPresenterBase::EndPlayerSkill(InGameUIEndSkillType type) {
    return Root().PlayerStatus().EndSkill(type);
}
void InGameUIPresenterBase::SetPlayerTensionGaugeNum(float gaugeNum) {
    Root().PlayerStatus().SetTensionGaugeNum(gaugeNum);
}
void InGameUIPresenterBase::Setup_PlayerFeverButtonClickAction(std::function<void()> action) {
    Root().PlayerStatus().Setup_FeverButtonClickAction(std::move(action));
}

// ---- In a dungeon

void InGameUIAdventurePresenter::Load(Ref<InGameUIAdventureRootViewController> root) {
    _root = std::move(root);
    _root->LoadBattleUI(ui::GameUIManager::GetInstance()->CanvasRoot(), _globalBattleResourceSource);
    _root->SetupJoyStick(*_virtualPadSetter);
    const auto gauge = _root->BattleWindow().GradeGauge();
    // A layout without a gauge is done here, so any step that doesn't concern the gauge belongs
    // above this line.
    if (!gauge) return;
    std::vector<int> thresholds;
    for (const auto& grade : _surveyPointGrade->GetAll()) thresholds.push_back(grade.SurveyPoint);
    // The table's order isn't relied on: points of 300, 100, 200 reach the gauge as 100, 200, 300.
    std::ranges::sort(thresholds);
    gauge->SetupThreshold(ui::GradeGaugeThresholdInfo::CreateGradeInfoAddMax(std::move(thresholds)));
}
void InGameUIAdventurePresenter::Initialization() {
    Load(New<InGameUIAdventureRootViewController>());
    // Both steps follow Load, since Register reads buttons of the layout that Load creates. A raid
    // goes without them, and EnableCloud then does nothing there.
    _root->Cover(_layerSafeAreaRoot, _globalBattleResourceSource);
    _root->Register(*_uiLockRegister);
}

Task<> InGameUIAdventurePresenter::OnCompleteSetupUserCharacterGroups(
    std::vector<Ptr<PartyBaseController>> playerControllers, std::string dungeonName) {
    // Only the first party gets cards. With an empty list the cards are left out, but the
    // announcement is still shown, after the cards when there are any.
    if (!playerControllers.empty())
        co_await SetupParty(_root->PlayerStatus(), playerControllers.front(), UIParam::PlayerHpColor);
    PlayStartAnnounce(std::move(dungeonName));
}
void InGameUIAdventurePresenter::PlayStartAnnounce(std::string dungeonNameText) {
    if (dungeonNameText.empty()) return;
    const auto announce = UILayoutAnnounceStart::Create(_globalBattleResourceSource);
    announce->Set(dungeonNameText);
    announce->Show();
}

void InGameUIAdventurePresenter::SetOnClickAutoButton(std::function<bool()> action) {
    _root->BattleWindow().SetOnClickAutoButton(std::move(action));
}
void InGameUIAdventurePresenter::SetupTimer() {
    // Without a limit the loop isn't started at all, and the label is left as it is.
    if (_timeLimitTimer->HasTimeLimit()) AsyncFlow::Run(ShowRemainTime());
}
void InGameUIAdventurePresenter::SetAcquiredSurveyPoint(int totalSurveyPoint) {
    // The gauge is asked for again on each call, and a layout without one ignores the points.
    if (const auto gauge = _root->BattleWindow().GradeGauge())
        gauge->SetPointAndPlayGaugeAnimation(totalSurveyPoint);
}
bool InGameUIAdventurePresenter::IsSelectingSkillState(int index) const {
    // Compares with the card selected at this moment, so at most one index gives true.
    return _root->PlayerStatus().CurrentSelectIndex() == index;
}

// Moves the boss bar to another group. Setting the same group again does nothing unless forced;
// null takes the bar's icons away from the last boss.
void InGameUIAdventurePresenter::EnemyStatus_Set(Ptr<EnemyGroupController> enemyGroupController, bool force) {
    if (!force && enemyGroupController == _enemyGroup) return;
    const auto previous = std::exchange(_enemyGroup, std::move(enemyGroupController));
    // The old group lets go of the icons before the new one receives them. When A is forced again,
    // it is cleared here and set again below; the other way round it would end with none.
    if (previous && previous->IsBossGroup()) previous->CharacterStatusIconPresenter = nullptr;
    // A group without a boss is still remembered, although the bar isn't filled for it.
    // EnemyStatus_Update then leaves the bar alone too.
    if (!_enemyGroup || !_enemyGroup->IsBossGroup()) return;
    _root->BattleWindow().EnemyStatus_Set(EnemyStatusViewModel(*_enemyGroup));
    _enemyGroup->CharacterStatusIconPresenter = _root->BattleWindow().BossStatusIcon();
}
void InGameUIAdventurePresenter::EnemyStatus_Update() {
    // Builds a fresh view model, because the HP totals are fixed when it is constructed.
    if (_enemyGroup && _enemyGroup->IsBossGroup())
        _root->BattleWindow().EnemyStatus_Update(EnemyStatusViewModel(*_enemyGroup));
}

// ---- Against another player

void InGameUIPvPPresenter::Initialization() {
    _root = New<InGameUIPvPRootViewController>();
    _root->LoadBattleUI(ui::GameUIManager::GetInstance()->CanvasRoot(), _globalBattleResourceSource);
    // Started after the layout is loaded, since the loop first asks the upper window for its
    // label. There is no check for a time limit here, unlike in SetupTimer of the dungeon.
    AsyncFlow::Run(ShowRemainTime());
}

Task<> InGameUIPvPPresenter::OnCompleteSetupUserCharacterGroups(
    std::vector<Ptr<PartyBaseController>> playerControllers, std::string) {
    // The first party is the player's own and the rest go to the opponent's cards: with two
    // parties, index 0 gets PlayerHpColor and index 1 OpponentHpColor.
    for (size_t i = 0; i < playerControllers.size(); ++i) {
        auto& status = i == 0 ? _root->PlayerStatus() : _root->OpponentStatus();
        co_await SetupParty(status, playerControllers[i],
                            i == 0 ? UIParam::PlayerHpColor : UIParam::OpponentHpColor);
        // The buttons are locked once the cards of that party have been set up, and the next party
        // follows after that.
        status.SetSkillButtonInteractable(false);
    }
}
// Ends the opening of the upper window as the base class does, then adds the start animation.
void InGameUIPvPPresenter::OnCompleteInGameStart() {
    EndStartInUpper();
    _root->PlayStartAnimation(_globalBattleResourceSource);
}
void InGameUIPvPPresenter::PlayStartInUpper() {
    InGameUIPresenterBase::PlayStartInUpper();
    // The opponent's cards sit in the upper window, so they come in with it; the player's own
    // belong to PlayStartInUnder.
    _root->OpponentStatus().PlayStartInCard();
}

// From here on the calls mirror the player's ones in the base class, with the opponent's cards as
// their target.
void InGameUIPvPPresenter::Update_OpponentStatus(int selectIndex, bool isValidSkill) {
    _root->OpponentStatus().UpdateStatus(selectIndex, isValidSkill);
}
void InGameUIPvPPresenter::Setup_OpponentCardClickFunc(CardClickAction action,
                                                       QueryCardClickable queryClickable) {
    _root->OpponentStatus().Setup_CardClickFunc(std::move(action), std::move(queryClickable));
}
void InGameUIPvPPresenter::ForceClickOpponentSkillButtonByAuto(const UsableSkillInfo& skillInfo) {
    _root->OpponentStatus().ForceClickSkillButtonByAuto(skillInfo);
}
bool InGameUIPvPPresenter::EndOpponentSkill(InGameUIEndSkillType type) {
    // The result comes from the opponent's cards, whereas the dungeon, having none, answers false.
    return _root->OpponentStatus().EndSkill(type);
}
void InGameUIPvPPresenter::SetOpponentTensionGaugeNum(float gaugeNum) {
    _root->OpponentStatus().SetTensionGaugeNum(gaugeNum);
}
void InGameUIPvPPresenter::Setup_OpponentFeverButtonClickAction(std::function<void()> action) {
    _root->OpponentStatus().Setup_FeverButtonClickAction(std::move(action));
}

}  // namespace game::screens
