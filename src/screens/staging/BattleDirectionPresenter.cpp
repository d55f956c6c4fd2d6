/*
 * Directs the staged moments of a battle and keeps them from running into each other.
 * SetupInterface has to come before PostInitialize, which reads the mediator to prepare one cut-in
 * per party group and then builds the player for boss entrances. After that a staging is a
 * coroutine that keeps its holds in local handles, so leaving the scope by return or exception
 * gives them back. Two flags make entrances and cut-ins wait for one another, while a third turns
 * a new ending away as long as one is running.
 */
#include "screens/staging/BattleDirectionPresenter.h"

#include <algorithm>

#include "battle/enemies/EnemyGroupController.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleManager.h"
#include "framework/core/ServiceLocator.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/settings/GameConfigParam.h"
#include "screens/staging/BossAppearancePlayer.h"
#include "screens/staging/SpecialSkillCutInDirection.h"
#include "ui/common/UILayers.h"
#include "ui/input/IGameInputService.h"

namespace game::screens {

using namespace battle;

// Defined here because the header only declares BossAppearancePlayer and
// SpecialSkillCutInDirection; their full types are known in this file.
BattleDirectionPresenter::BattleDirectionPresenter() = default;
BattleDirectionPresenter::~BattleDirectionPresenter() = default;

void BattleDirectionPresenter::SetupInterface(Ptr<IInGameMediator> inGameMediator,
                                              Ptr<IBattleManagerNotification> battleManagerNotification,
                                              Ptr<IBattleStatus> battleStatus) {
    _inGameMediator = std::move(inGameMediator);
    _battleManagerNotification = std::move(battleManagerNotification);
    _battleStatus = std::move(battleStatus);
}

// Must have finished before BossAppearance is called, since _bossAppearancePlayer is set only
// after all cut-ins have been awaited.
Task<> BattleDirectionPresenter::PostInitialize(BattleDirectionParam param) {
    _param = std::move(param);
    std::vector<Task<Ptr<SpecialSkillCutInDirection>>> creations;
    for (const auto& group : _inGameMediator->GetPartyCollection()->GetGroups()) {
        // A group that is no PartyBaseController gives null here and is filed under the Player
        // flag.
        const auto party = Cast<PartyBaseController>(group);
        std::vector<data::CharacterVariant> characters;
        for (const auto& character : group->GetControllers())
            characters.push_back(character->UserCharacter().CharacterVariant);
        creations.push_back(SpecialSkillCutInDirection::Create(
            party ? party->CharacterGroupFlag() : CharacterGroupFlag::Player, std::move(characters),
            _param.GlobalBattleResourceSource, _param.BattleResourceSource, _param.UIBlur, GetSceneObject()));
    }
    _specialSkillCutInDirections = co_await GetAppTask().WhenAll(std::move(creations));
    // ShowSpecialSkillCutIn dereferences the entries while it searches, so creations that came to
    // nothing are dropped.
    std::erase(_specialSkillCutInDirections, nullptr);
    _bossAppearancePlayer =
        New<BossAppearancePlayer>(GetAppTask(), _param, _inGameMediator, _battleManagerNotification);
}

void BattleDirectionPresenter::OnUpdate() {
    // BossAppearance inserts only groups that test true; an entry that tests false here has gone
    // since.
    std::erase_if(_bossAppearanceGroups, [](const auto& group) { return !group; });
}

void BattleDirectionPresenter::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _bossAppearanceGroups.clear();
}

// Callers use the result unchecked, so the presentation mediator has to be an
// IBattleCameraMediator too.
Ptr<BattleCameraController> BattleDirectionPresenter::Camera() const {
    return Cast<IBattleCameraMediator>(_param.BattlePresentationMediator)->BattleCameraController();
}

void BattleDirectionPresenter::QuitBattleUI() {
    _param.BattlePresentationMediator->QuitBattleUI();
    for (const auto& character : _inGameMediator->GetPlayerParty()->GetControllers()) {
        if (const auto gauge = character->CharacterStatusUIPresenter()) gauge->HideHPGauge();
    }
}

// Nobody gives up a battle that is as good as won.
AutoReleaseHandle BattleDirectionPresenter::BeginEnding() {
    _isEnding = true;
    // The menu button's handle travels inside the release function, so one handle gives back both.
    // The caller must keep it until the ending is over: once it is dropped, _isEnding falls and
    // another ending can start.
    return OnRelease([this, menuButton = _param.UpperWindowPresenter->AutoReleaseUninteractableMenuButton()] {
        _isEnding = false;
        menuButton->Dispose();
    });
}

// ---- Bosses

bool BattleDirectionPresenter::IsAlreadyAppeared(const Ptr<EnemyGroupController>& group) const {
    return group && _bossAppearanceGroups.contains(group);
}

// The group counts as appeared from the call on, not from the moment the boss is seen: it is
// entered before the first wait, so a second call made meanwhile returns at once.
Task<> BattleDirectionPresenter::BossAppearance(Ptr<BaseCharacterController> enemy,
                                                Ptr<EnemyGroupController> group, std::string bossBgm) {
    const auto boss = Cast<EnemyController>(enemy);
    // The insertion stands last in the condition, so a call with a missing or unsuitable enemy
    // does not use up the group's one entrance.
    if (!enemy || !boss || !group || !_bossAppearanceGroups.insert(group).second) co_return;
    // The own flag goes up only after the wait. Raised before it, an entrance and a cut-in could
    // each wait for the other without end.
    co_await GetAppTask().FastWaitWhile([this] { return _isInCutIn; });
    _isBossAppearing = true;
    const auto end = OnRelease([this] { _isBossAppearing = false; });
    co_await _bossAppearancePlayer->PlayBossAppearance(boss, group, bossBgm);
}

// Returns without calling endAction if an argument is missing, the enemy is no EnemyController or
// an ending is running. The group is only tested, not passed on.
Task<> BattleDirectionPresenter::BossDeadStart(Ptr<BaseCharacterController> enemy,
                                               Ptr<EnemyGroupController> group,
                                               std::function<void()> endAction, CancellationToken token) {
    const auto boss = Cast<EnemyController>(enemy);
    if (!enemy || !boss || !group || _isEnding) co_return;
    co_await PlayBossDeadStart(boss, std::move(endAction), LinkedToken(token));
}

// ---- Victory

Task<> BattleDirectionPresenter::GameClearStart(Ptr<FieldObjectController> gameClearItem,
                                                CancellationToken token) {
    // A second ending is dropped, not queued.
    if (!gameClearItem || _isEnding) co_return;
    co_await PlayGameClear(gameClearItem, LinkedToken(token));
}

Task<> BattleDirectionPresenter::PlayGameClear(Ptr<FieldObjectController> item, CancellationToken token) {
    // Comes before anything is awaited, so no other ending gets in between the test in
    // GameClearStart and the flag. Being the first local, it is also released last, after the
    // camera and the input are free again.
    const auto ending = BeginEnding();
    QuitBattleUI();
    _inGameMediator->KillAllNormalEnemy();
    const auto camera = Camera();
    const auto directing =
        _inGameMediator->AutoReleaseBattleDirecting(InGameMediatorBattleDirectingType::GameOver);
    const auto taps = _tapGuard->CanvasTapGuard();
    const auto input = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
    const auto target = camera->AutoReleaseOverrideTarget(item->GetTransform());
    const auto control = camera->AutoReleaseCameraControl_SetForBossDead();
    const auto offset = camera->AutoReleaseActiveTargetOffset(ArrangePlayerCameraOffset);
    co_await ArrangePlayer(item->GetTransform()->Position(), token);
}

// ---- Special skills

// The fight stands still until the skill begins.
Task<> BattleDirectionPresenter::ShowSpecialSkillCutIn(CharacterGroupFlag flag,
                                                       std::function<Task<>()> execute) {
    co_await GetAppTask().FastWaitWhile([this] { return _isBossAppearing; });
    _isInCutIn = true;
    const auto end = OnRelease([this] { _isInCutIn = false; });
    const auto upperWindow =
        _param.UpperWindowPresenter->AutoReleaseHideUpperWindow(UpperWindowTrigger::AllIn);
    const auto underWindow = _param.UnderWindowPresenter->AutoReleaseHideUnderWindow(UnderWindowTrigger::In);
    // Held by this local and by the copy in goOn. Whichever way the cut-in ends, the speed is
    // given back, even if goOn is never called.
    const auto speed = GameSceneManager::GetInstance()->AutoReleaseGameSpeed(
        GameConfigVariableParam::GameSpeed_SpecialSkill);
    const auto taps = _tapGuard->CanvasTapGuard();
    const auto input = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();

    const auto direction = std::ranges::find(_specialSkillCutInDirections, flag,
                                             [](const auto& each) { return each->CharacterGroupFlag; });
    if (direction == _specialSkillCutInDirections.end()) co_return;
    // The characters of a cut-in were fixed in PostInitialize, so the party's present members are
    // handed over each time to leave out those who have fallen since.
    for (const auto& group : _inGameMediator->GetPartyCollection()->GetGroups()) {
        const auto party = Cast<PartyBaseController>(group);
        if (party && party->CharacterGroupFlag() == flag) (*direction)->LeaveOutFallen(party->GetMembers());
    }
    // Called by the cut-in when the skill is to begin: normal speed has to return first, or the
    // skill itself would run at the cut-in's speed. The other holds stay until the whole cut-in is
    // over.
    const auto goOn = [speed, execute] {
        speed->Dispose();
        return execute();
    };
    co_await (*direction)->ShowSpecialSkillCutIn(goOn, flag == CharacterGroupFlag::Friend);
}

// ---- The offer to go on

void BattleDirectionPresenter::StartContinueSequence() {
    // Lets go of handles from an earlier start first, so that a repeated start does not hold a
    // window twice, even for a moment.
    EndContinueSequence();
    _autoReleaseHideUpperWindow =
        _param.UpperWindowPresenter->AutoReleaseHideUpperWindow(UpperWindowTrigger::AllIn);
    _autoReleaseHideUnderWindow =
        _param.UnderWindowPresenter->AutoReleaseHideUnderWindow(UnderWindowTrigger::In);
}
// Does no harm without a start, as the handles are then empty already.
void BattleDirectionPresenter::EndContinueSequence() {
    _autoReleaseHideUpperWindow = nullptr;
    _autoReleaseHideUnderWindow = nullptr;
}

}  // namespace game::screens
