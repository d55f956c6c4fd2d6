#include "scenes/ingame/InGame.h"

#include "assets/font/FontController.h"
#include "battle/flow/InGameModelPreLoader.h"
#include "battle/skills/InGameFxPreLoader.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/Factory.h"
#include "scenes/base/DefaultCameraRemover.h"
#include "scenes/bindings/CommonInstallers.h"
#include "scenes/bindings/InGameInstallers.h"
#include "scenes/ingame/MainBattleManagers.h"
#include "scenes/ingame/MainEnvironmentManager.h"
#include "screens/battle/InGameViewController.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/UIBlur.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "ui/viewkit/PageNavigationController.h"
#include "world/common/MemoryCleanerScheduler.h"

// How a battle's scene begins and ends.
namespace game::scenes {

using namespace battle;
using enum GameOverJudgeType;

static const SceneType<InGame> s_inGame;

std::vector<Ref<IInstaller>> InGame::Installers() {
    return {New<CommonInstaller>(), New<InGameMainInstaller>(EntryParam()),
            AssetInstaller::Load("Installers/TopBGInstaller"),
            AssetInstaller::Load("Installers/UI_CanvasInstaller")};
}

Task<> InGame::StartScene() {
    co_await GameSceneBase::StartScene();
    _defaultCameraRemover->RemoveCamera();
    co_await _fontController->TryReset(GetCancellationToken());
    co_await _memoryCleanerScheduler->Execute();
    _uiEntryPoint->Initialization();
    SetUpBattleSingletons(GetContainer());
    Cast<MainBattleManager>(_inGameManager->BattleManager())->SetTapGuard(_tapGuard);
    ui::UIKitInitializer::Initialize(_uiBlur, _uiLayerRoot, _topBgPresenter);
    ui::EffectManager::GetInstance()->SetupEffectRoot();
    const auto screen = _inGameViewFactory->Create({BeginBattle(), _inGameManager});
    co_await PageNavigationController()->Push(screen, true);
}

// ---- The kinds of battles

InGame::ScreenParam InGame::BeginBattle() {
    return std::visit([this](const auto& entry) { return Begin(entry); }, BattleOf(EntryParam()));
}

InGame::ScreenParam InGame::Begin(const InGameEntryParam& entry) {
    _bgmPlayer->PlayBgm(entry.MapBgmPath.Bgm);
    const auto& dungeon = *entry.UserDungeon;
    auto mode = InGameModeParam::CreateAdventureParam(
        {entry.ReceiveExplorerPowerFundPassLevel, entry.SurveyPointComboRates, entry.MapBgmPath,
         data::EnemyMultiplierStatus::CreateParam(dungeon.MainDungeonId,
                                                  entry.DungeonEndAnalyzeModel.FixedQuestId,
                                                  dungeon.WorldMapSectionId, dungeon.DifficultyLevel)});
    InGameRuleParam rules{0, {PlayerPartyEliminated, DestroyBossOrItem}};
    if (dungeon.IsMainDungeon() && dungeon.PlayLimitTime > 0) {
        rules = {float(dungeon.PlayLimitTime), {PlayerPartyEliminated, DestroyBossOrItem, TimeUpDefeated}};
        _timeLimitTimer->Setup(rules.TimeLimit);
    }
    return {entry.UserDungeon, std::move(mode), std::move(rules)};
}

InGame::ScreenParam InGame::Begin(const RaidEntryParam& entry) {
    const auto& raid = entry.Battle;
    _bgmPlayer->PlayBgm(entry.MapBgmPath.Bgm);
    _timeLimitTimer->Setup(raid.TimeLimit);
    return {
        entry.UserDungeon,
        InGameModeParam::CreateRaidParam({raid.ReceiveExplorerPowerFundPassLevel, entry.SurveyPointComboRates,
                                          entry.MapBgmPath, raid.TimeLimit, raid.BossMaxHp, raid.BossHp}),
        {raid.TimeLimit, {PlayerPartyEliminated, DestroyBossOrItem, TimeUpEscape}}};
}

static InGameRuleParam PvPRules(float timeLimit) {
    return {timeLimit, {PlayerPartyEliminated, OpponentPartyEliminated, TimeUpAliveCount}};
}

InGame::ScreenParam InGame::Begin(const FriendBattleEntryParam& entry) {
    const auto& battle = entry.Battle;
    _bgmPlayer->PlayBgm(battle.MapBgmPath);
    _timeLimitTimer->Setup(battle.TimeLimit);
    if (_opponentNamePresenter) _opponentNamePresenter->SetupOpponentName(battle.FriendName);
    InGameFriendBattleParam mode;
    mode.OpponentUserId = battle.FriendId;
    mode.UserFriendFormation = entry.UserFriendFormation;
    mode.PlayerReceiveExplorerPowerFundPassLevel = battle.PlayerReceiveExplorerPowerFundPassLevel;
    mode.OpponentReceiveExplorerPowerFundPassLevel = battle.FriendReceiveExplorerPowerFundPassLevel;
    mode.PartyDamageRankingGetter = _damageRankingGetter;
    mode.MapBgmPath = battle.MapBgmPath;
    mode.TimeLimit = battle.TimeLimit;
    return {entry.UserDungeon, InGameModeParam::CreateFriendBattleParam(std::move(mode)),
            PvPRules(battle.TimeLimit)};
}

InGame::ScreenParam InGame::Begin(const DuelBattleEntryParam& entry) {
    const auto& duel = entry.Battle;
    _bgmPlayer->PlayBgm(duel.MapBgmPath);
    _timeLimitTimer->Setup(duel.TimeLimit);
    if (_opponentNamePresenter) _opponentNamePresenter->SetupOpponentName(duel.OpponentUserName);
    InGameDuelBattleParam mode;
    mode.OpponentUserId = duel.OpponentUserId;
    mode.UserFriendFormation = entry.UserFriendFormation;
    mode.PlayerReceiveExplorerPowerFundPassLevel = duel.PlayerReceiveExplorerPowerFundPassLevel;
    mode.OpponentReceiveExplorerPowerFundPassLevel = duel.OpponentReceiveExplorerPowerFundPassLevel;
    mode.PartyDamageRankingGetter = _damageRankingGetter;
    mode.MapBgmPath = duel.MapBgmPath;
    mode.GroundAssetName = duel.GroundAssetName;
    mode.WallAssetName = duel.WallAssetName;
    return {entry.UserDungeon, InGameModeParam::CreateDuelBattleParam(std::move(mode)),
            PvPRules(duel.TimeLimit)};
}

// ---- The end

Task<> InGame::DestroyScene(DestroySceneType type) {
    CodeBlockObserver observer("InGame.DestroyScene");
    observer.AddMarker("0-Start");
    if (_fxPreLoader) _fxPreLoader->Dispose();  // they are missing when the scene couldn't even be made
    if (_modelPreLoader) _modelPreLoader->Dispose();
    if (const auto root = GameSceneManager::GetInstance()->RootInterface()) co_await root->ResumeRootScene();
    observer.AddMarker("3-GameSceneManager.GetInstance().RootInterface.ResumeScene");
    co_await GameSceneBase::DestroyScene(type);
    observer.AddMarker("4-Base.DestroyScene");
    SingletonHelper::CallEvent_DestroyAndReset("ExitInGame");
    if (const auto effects = ui::EffectManager::Instance()) effects->Dispose();
    if (const auto environment = Cast<MainEnvironmentManager>(ui::EnvironmentManager::Instance()))
        environment->ExitInGame();
    observer.AddMarker("5-End");
}

}  // namespace game::scenes
