/*
 * Takes a battle from its first subscriptions to the running timer, and answers what its state
 * allows. PreInitialize raises BattleStarting and prepares the camera, Initialize builds the
 * skills, players, enemies and the game over check for a floor, and InGameStart lowers the flag
 * again. The enemy manager may be missing, so the steps that need it are skipped in that case.
 * Most of the beginning consists of coroutines, in which each awaited step may rely on what the
 * steps before it have stored.
 */
#include "battle/flow/InGameManager.h"

#include "assets/loader/ResourceLoader.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/field/HideDiscovery.h"
#include "battle/flow/InGameModelPreLoader.h"
#include "battle/skills/SkillMasterDataResolver.h"
#include "data/mapgen/MapResource.h"
#include "data/user/GameSettings.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/settings/ModelResources.h"
#include "platform/template/Template.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"

// How a battle begins, and what state it is in.
namespace game::battle {

using Directing = InGameMediatorBattleDirectingType;

InGameManager::InGameManager() : _surveyPointEffectPlayer(New<SurveyPointEffectPlayer>()) {}
InGameManager::~InGameManager() = default;

void InGameManager::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // Each field is emptied before its object is disposed of, so a second pass, or a call that
    // comes back in meanwhile, finds null and does nothing.
    if (const auto player = std::exchange(_surveyPointEffectPlayer, nullptr)) player->Dispose();
    if (const auto skills = std::exchange(_skillManager, nullptr)) skills->Dispose();
    if (const auto list = std::exchange(_cameraAnimationList, nullptr)) list->Dispose();
}

Ptr<battle::InGameLogger> InGameManager::InGameLogger() {
    // Made on first demand, so it can be asked for before Initialize. Later calls return the same
    // object, which Initialize resets instead of replacing, so pointers held elsewhere stay good.
    if (!_inGameLogger) _inGameLogger = New<battle::InGameLogger>();
    return _inGameLogger;
}

// ---- Before the floor exists

Task<> InGameManager::PreInitialize(std::shared_ptr<data::UserDungeon> userDungeon, Ptr<IInGameTimer> timer,
                                    InGameModeParam inGameModeParam) {
    _inGameModeParam = std::move(inGameModeParam);
    // Read from the stored member, because the parameter has just been moved from.
    _enemyMultiplierStatus = _inGameModeParam.GetEnemyMultiplierStatus();
    // The subscriptions must stand before Initialize brings in the players and enemies, or their
    // notifications would pass unheard.
    WatchInitializedObjects();
    SetStateFlag(StateFlag::BattleStarting, true);
    _userDungeon = std::move(userDungeon);
    _timer = std::move(timer);
    // Comes after the dungeon is stored, since the dungeon may name the camera's animation list.
    co_await SetupBattleCamera();
}

// The battle manager hears of everybody first.
void InGameManager::WatchInitializedObjects() {
    _userCharacterManager->OnInitializedPlayer().Subscribe(this, [this](const auto& param) {
        _battleManager->OnInitializedPlayer(param.Controller);
        OnInitializedPlayer(param);
    });
    if (_enemyManager) {
        _enemyManager->OnInitializedEnemy().Subscribe(this, [this](const auto& param) {
            const auto& enemy = param.Controller;
            _battleManager->OnInitializedEnemy(
                enemy, param.GroupController,
                {enemy->IsBoss(), enemy->EnemySpawnType() == EnemySpawnType::Escape});
            OnInitializedEnemy(param);
        });
    }
    FieldObjectManager::GetInstance()->OnInitializedFieldObject().Subscribe(
        this, [this](const auto& param) { OnInitializedFieldObject(param); });
}

Task<> InGameManager::SetupBattleCamera() {
    const auto prefab = _battleResourceSource->GetBattleCameraPrefab();
    const auto camera = prefab ? Clone(*prefab) : nullptr;
    // Without a prefab there is no camera for the whole battle. The controller then stays null,
    // which is why SetInterface and SetupEnvironment check it.
    if (!camera) co_return;
    // The camera stays off while its list is loaded, which may take several frames, and is
    // switched on at the end when the list has been set.
    camera->SetActive(false);
    camera->SetName("BattleCamera");
    _battleCameraController = camera->GetComponent<battle::BattleCameraController>();

    const auto listName = _userDungeon ? _userDungeon->CameraAnimationListName : std::string();
    Ptr<ui::CameraAnimationInfoList> list;
    // A dungeon that names no list, or no dungeon at all, leads to the common list. A named list
    // is loaded, and if that yields nothing, the controller is given a null list.
    if (listName.empty()) {
        list = _battleResourceSource->GetCameraAnimationListSetting();
    } else {
        const auto content = co_await assets::ResourceLoader::GetAsset<ui::CameraAnimationInfoList>(
            listName, GetCancellationToken());
        // The field keeps the loaded content for as long as the camera uses its list. Setting up
        // the camera again releases the earlier content here, and OnDestroyed releases the last
        // one.
        if (const auto before = std::exchange(_cameraAnimationList, content)) before->Dispose();
        if (content) list = content->GetOriginal(assets::HolderCollectionType::NoCollection);
    }
    if (_battleCameraController)
        _battleCameraController->SetAnimationInfoList(Ref<ui::CameraAnimationInfoList>::Share(list));
    camera->SetActive(true);
}

void InGameManager::SetInterface(
    battle::BattleCameraController::CameraAnimationGetter cameraAnimationPresenterGetter,
    battle::BattleCameraController::MotionGetter cameraMotionPresenterGetter,
    LazyGetter<Ptr<ITapFlagPresenter>> tapFlagPresenterGetter) {
    // The controller is made in PreInitialize. If this ran earlier, the check would pass over the
    // camera and both getters would be lost without a sign.
    if (_battleCameraController) {
        _battleCameraController->SetInterface(std::move(cameraAnimationPresenterGetter),
                                              std::move(cameraMotionPresenterGetter));
    }
    // This manager fills the first three places itself, once for each role it plays towards the
    // characters.
    _userCharacterManager->SetInterface(
        {this, this, this, _battleManager, std::move(tapFlagPresenterGetter), _sePlayer});
    if (_enemyManager) _enemyManager->SetInterface(this, this, _battleManager);
    FieldObjectManager::GetInstance()->SetInterface(this);
}

// ---- On the floor

Task<> InGameManager::Initialize(GeneratedInfo generatedInfo, InGameRuleParam inGameRuleParam,
                                 data::EnemyMultiplierStatus enemyMultiplierStatus,
                                 CodeBlockObserver& codeBlockObserver) {
    co_await _battleManager->Initialize();
    codeBlockObserver.AddMarker("5-1-9 InGameUseCase.InitializeBattleManager");
    CreateSkillManager();
    // Not awaited: the battle goes on while the environment loads, and the camera receives it
    // whenever it is ready.
    SetupEnvironment(generatedInfo).Forget();
    co_await PreloadGimmicks(generatedInfo);

    std::vector<Ptr<IHideObjectCollection>> hidden;
    if (_enemyManager) hidden.push_back(_enemyManager);
    hidden.push_back(FieldObjectManager::GetInstance());
    // Needed by InitializePlayers below, which hands it to the user character manager. The enemies
    // are searched only if there is an enemy manager, the floor's objects in either case.
    _hideDiscoverProcessor = New<HideDiscoverProcessor>(_userCharacterManager, std::move(hidden));
    // From here to the logger's reset, what an earlier floor left behind is dropped. It has to
    // happen before the new players and enemies come in, so that nothing they cause is wiped out.
    // The reset also makes sure that _inGameLogger exists for the direct uses that follow.
    _userStageDrops.clear();
    _countedCoins.clear();
    _floorWisdom.reset();
    _flyingSurveyPoints = 0;
    InGameLogger()->Reset();

    co_await InitializePlayers(generatedInfo);
    codeBlockObserver.AddMarker("5-1-11 InGameUseCase.InitializePlayerManager");
    if (_enemyManager) co_await InitializeEnemies(generatedInfo, enemyMultiplierStatus);
    codeBlockObserver.AddMarker("5-1-12 InGameUseCase.InitializeEnemyManager");
    // Waits for InitializePlayers, because the parties to be watched come from the user character
    // manager.
    SetupGameOverChecker(inGameRuleParam);
    // These totals are read from the generated design, not counted as things appear. Without
    // installations they stay as the reset left them.
    if (const auto& installations = generatedInfo.DesignInfo.Installations) {
        _inGameLogger->SetPopEnemyCountWithOutSummon(installations->GetEnemyCount());
        _inGameLogger->SetPopFieldBreakableObjectCount(installations->GetFieldBreakableCount());
        _inGameLogger->SetPopCoinCount(installations->GetCoinAcquisitionCount());
    }
}

void InGameManager::CreateSkillManager() {
    _skillMasterDataResolver = New<SkillMasterDataResolver>();
    // One resolver object serves as two of the skill manager's dependencies, and this manager is
    // itself another.
    _skillManager = New<SkillManager>(GetAppTask(), _skillMasterDataResolver, _skillMasterDataResolver,
                                      _skillBehaviorResolver, this, _skillManagerLogger);
}

// Takes a copy of the info because nobody awaits this task: a reference into Initialize could
// dangle once that has finished.
Task<> InGameManager::SetupEnvironment(GeneratedInfo generatedInfo) {
    const auto& mapResource = generatedInfo.DesignInfo.MapResource;
    // A map resource with an empty name means no environment at all. Only when the map resource
    // itself is missing does the dungeon's element choose the path, with Unknown standing in if
    // there is no dungeon either.
    if (mapResource && mapResource->EnvironmentName.empty()) co_return;
    const auto path = mapResource ? EnvironmentResources::ResourcePath + mapResource->EnvironmentName
                                  : std::string(EnvironmentResources::GetResourcePath(
                                        _userDungeon ? _userDungeon->Element() : EnumElementType::Unknown));
    const auto environment =
        co_await assets::ResourceLoader::InstantiateAsset(path, nullptr, GetCancellationToken());
    if (environment && _battleCameraController) _battleCameraController->SetEnvironment(environment);
}

// Whom gimmicks bring must not stall the battle.
Task<> InGameManager::PreloadGimmicks(GeneratedInfo generatedInfo) {
    // The loads are gathered and then awaited together instead of one after another. A variant
    // that occurs twice is requested twice, and one without a path is passed over.
    std::vector<Task<>> loads;
    const auto& installations = generatedInfo.DesignInfo.Installations;
    if (!installations) co_return;
    for (const auto& gimmick : installations->EnumerateGimmick()) {
        if (!gimmick.SpawnEnemy) continue;
        for (const auto& spawn : gimmick.SpawnEnemy->Enemy.Spawns) {
            const auto path = EnemyGroupController::GetModelResourceFullPath(spawn.SpawnParam->EnemyVariant);
            if (!path.empty()) loads.push_back(_inGameModelPreLoader->PreLoad(path, GetCancellationToken()));
        }
    }
    co_await GetAppTask().WhenAll(std::move(loads));
}

Task<> InGameManager::InitializePlayers(const GeneratedInfo& generatedInfo) {
    co_await _userCharacterManager->Initialize(_userDungeon, generatedInfo, _inGameModeParam, _battleManager,
                                               _hideDiscoverProcessor);
    // The party can be asked only after the manager's Initialize has been awaited.
    if (const auto party = GetPlayerParty())
        _inGameLogger->SetDiscoverySkillIds(party->FormationModel()->GetDiscoverySkillIds());
    if (!_gameSettingControl) co_return;
    const auto& settings = _gameSettingControl->GameSettingData.GameSettingContent;
    // This is the user character manager seen through a narrower interface, so the four settings
    // end up there.
    const auto options = AutoModeOptionControl();
    options->SetOptionFlag(AutoModeOptionFlag::TargetEnemy, settings.InitialAutoModeEnemy);
    options->SetOptionFlag(AutoModeOptionFlag::PickUpItems, settings.InitialAutoModeItem);
    options->SetOptionFlag(AutoModeOptionFlag::SmashBO, settings.InitialAutoModeBreakable);
    options->SetOptionFlag(AutoModeOptionFlag::UseSkill, settings.InitialAutoModeSkill);
}

// Not a coroutine itself: it works out the arguments and passes on the enemy manager's own task.
// Without a dungeon the level is -1, the ornament boss flag is false and the quest is null. With a
// dungeon the quest is looked up only if its id is not empty.
Task<> InGameManager::InitializeEnemies(const GeneratedInfo& generatedInfo,
                                        data::EnemyMultiplierStatus enemyMultiplierStatus) {
    const auto* dungeon = _userDungeon.get();
    const auto* hardBossQuest = dungeon && !dungeon->HardBossQuestId.empty()
                                    ? _mstHardBossQuests->Get(dungeon->HardBossQuestId)
                                    : nullptr;
    return _enemyManager->Initialize(generatedInfo, dungeon ? dungeon->Level : -1,
                                     dungeon && dungeon->IsDungeonTypeOrnamentBoss(), hardBossQuest,
                                     enemyMultiplierStatus);
}

// Returns the first party of the group and skips empty places; null if the group has none.
Ptr<PartyBaseController> InGameManager::GetParty(CharacterGroupFlag group) const {
    for (const auto& party : _userCharacterManager->GetParties()) {
        if (party && party->CharacterGroupFlag() == group) return party;
    }
    return nullptr;
}

// Adventures and raids watch the player's party alone, fights between users watch the player's and
// the friend's side. Any other mode throws, so a new mode has to be given a branch here before it
// can be started.
void InGameManager::SetupGameOverChecker(const InGameRuleParam& inGameRuleParam) {
    GameOverCheckerInfo info;
    if (IsAdventure(_inGameModeParam.Type) || IsRaid(_inGameModeParam.Type)) {
        info.PlayerCharacterController = GetPlayerParty();
    } else if (IsPvPBattle(_inGameModeParam.Type)) {
        info = {GetParty(CharacterGroupFlag::Player), GetParty(CharacterGroupFlag::Friend)};
    } else {
        throw ArgumentException("There is no battle of the type " + EnumText(_inGameModeParam.Type));
    }
    _gameOverChecker->Setup(std::move(info), inGameRuleParam);
}

Task<> InGameManager::PostInitialize(CodeBlockObserver& codeBlockObserver) {
    // Initialize has reset the logger by now, so the display starts from the counts of this floor.
    _acquiredItemPresenter->SetAcquiredSurveyPoint(InGameLogger()->Log().SurveyPoint);
    co_await _userCharacterManager->PostInitialize(_gameSettingControl);
    codeBlockObserver.AddMarker("5-6 playerManager.PostInitialize");
    if (_enemyManager) co_await _enemyManager->PostInitialize();
    codeBlockObserver.AddMarker("5-7 enemyManager.PostInitialize");
    co_await PreloadCommonFx();
    SkillWarming();
}

void InGameManager::InGameStart() {
    // Everybody is active before the timer runs, so the time spent on activation is not counted.
    // Lowering BattleStarting comes last, and until then IsIgnoreSkillExecution refuses skills.
    _userCharacterManager->ActivateAll();
    if (_enemyManager) _enemyManager->ActivateAll();
    _timer->Start();
    SetStateFlag(StateFlag::BattleStarting, false);
}

// ---- State

AutoReleaseHandle InGameManager::AutoReleaseStateFlag(StateFlag flags) {
    if (!_stateFlagProvider) {
        // The provider does not touch the flags itself. It works through the two callbacks, the
        // first of which raises a flag and the second lowers it.
        _stateFlagProvider = std::make_shared<AutoReleaseFlagProvider<StateFlag>>(
            AutoValidationAdapter(this), [this](StateFlag flag) { SetStateFlag(flag, true); },
            [this](StateFlag flag) { SetStateFlag(flag, false); });
    }
    return _stateFlagProvider->CreateAutoRelease(flags);
}

AutoReleaseHandle InGameManager::AutoReleaseIgnoreSkillExecution() {
    return TakeHandle(_ignoreSkillProvider, this);
}

AutoReleaseHandle InGameManager::AutoReleaseBattleDirecting(Directing directingType) {
    // Only the first directing interrupts the fight. If another begins while the flag is up, it
    // merely gets a handle, so actions started on purpose during the staging are not cancelled.
    // The test must therefore come before the handle is made, which raises the flag.
    if (!IsStateFlag(StateFlag::BattleDirecting)) {
        _userCharacterManager->SkillCancelAndResetSkillAutoUse();
        // The argument is false for BossDefeated and PvpEnd and true for the other directings.
        _battleManager->CancelBattleActionAll(directingType != Directing::BossDefeated &&
                                              directingType != Directing::PvpEnd);
        _userCharacterManager->ForceStopMoveAllGroups();
    }
    return AutoReleaseStateFlag(StateFlag::BattleDirecting);
}

// Stricter than IsCharacterMovableState: BattleStarting and a held ignore handle stop skills, but
// neither of them stops movement.
bool InGameManager::IsIgnoreSkillExecution() const {
    return !IsCharacterMovableState() || IsStateFlag(StateFlag::BattleStarting) ||
           (_ignoreSkillProvider && _ignoreSkillProvider->HasEnter());
}
bool InGameManager::IsCharacterMovableState() const {
    // GameEnd covers both GameOver and GameClear, so either outcome is enough to stop the
    // characters.
    return !IsStateFlag(StateFlag::GameEnd) && !IsStateFlag(StateFlag::BattleDirecting);
}

void InGameManager::KillAllNormalEnemy() {
    if (_enemyManager) _enemyManager->KillAllNormal();
}

}  // namespace game::battle
