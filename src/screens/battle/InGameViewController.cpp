#include "screens/battle/InGameViewController.h"

#include "battle/field/FieldObjectManager.h"
#include "battle/flow/InGameManager.h"
#include "battle/mapgen/MapManager.h"
#include "battle/units/DamageVisual.h"
#include "data/user/GameSettings.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/memory/MemoryUtility.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/task/Waits.h"
#include "screens/hud/DamageUIPresenter.h"
#include "screens/routing/InGameWireFrames.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/battles/InGameResultInfos.h"

namespace game::screens {

using battle::CharacterGroupFlag, battle::EnumInGameType, battle::MapManager;

// The start: each step builds on those before it

Task<> InGameViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    CodeBlockObserver observer("5-InGame");
    const auto token = ViewToken();
    co_await SetAssetLoadPriority(LoadPriority::High);
    co_await wait::Until([source = Ptr<ui::IBattleResourceSource>(
                              _battleResourceSource)] { return source->IsBattleLoadFinished(); },
                         LoopTiming::Update, token);
    if (!_battleResourceSource->ValidateBattleResource())
        throw NullReferenceException("Not found BattleResource For RemoteResourceSource");

    const auto initialized = co_await _inGameViewDelegate->OnInitialize(observer, Param().InGameModeParam,
                                                                        Param().RuleParam, token);
    if (!initialized) co_return;  // the game starts anew
    observer.AddMarker("5-1 InitializedResultParam");
    co_await PlayStartMapMotion();
    observer.AddMarker("5-2 playStartMapMotion");
    co_await SetupDisplay();
    observer.AddMarker("5-3 CreateUI");
    co_await PostInitialize(observer);
    SetupUpperWindow();
    co_await SetAssetLoadPriority(LoadPriority::Normal);
    _homeBattleProcessMeasurementModule->Stop();
    ShowStart();
}

// The party waits on its diorama, and the camera looks there.
Task<> InGameViewController::PlayStartMapMotion() {
    const auto map = MapManager::GetInstance();
    const auto playerRoot = map->PlayerRoot();
    if (!playerRoot) co_return;

    co_await _dioramaManager->CreateDioramaBase(playerRoot->Position(), _battleResourceSource);
    for (const auto& character : Manager()->GetPlayerParty()->PlayerMember())
        character->SetupInGameStart(
            _dioramaManager->GetDioramaAnchor(character->UserCharacter().PlacementIndex));

    const auto camera = Manager()->BattleCameraController();
    camera->SetMapObject(map->BattleField());
    camera->SetInitializeTarget(playerRoot);
    camera->PlayAnimationCamera(battle::CameraAnimeType::InGameStartWait);
    camera->SetShakeSettingEnable(
        Manager()->GameSettingControl()->GameSettingData.GameSettingContent.InitialCameraShakeFlag);
}

Task<> InGameViewController::SetupDisplay() {
    co_await _inGameUISequenceDelegate->OnCompleteSetupUserCharacterGroups(
        Manager()->UserCharacterManager()->GetParties(),
        Param().UserDungeon ? Param().UserDungeon->GetLocalizeText() : "");
    _damageUIPresenter = DamageUIPresenter::Create(Manager()->BattleCameraController()->BattleCamera(),
                                                   _globalBattleResourceSource);
    switch (Param().InGameModeParam.Type) {
        case EnumInGameType::Adventure:
        case EnumInGameType::Raid:
            _upperWindowPresenter->SetOnOpenMenuInfo([this] { OnMenuInfo(); });
            break;
        case EnumInGameType::FriendBattle:
        case EnumInGameType::DuelBattle:
            _upperWindowPresenter->SetOnOpenMenuInfo([this] { OnPause(); });
            break;
        default:
            throw ArgumentOutOfRangeException("A battle needs a mode");
    }
}

// Players fight each other to the same music throughout.
static data::MapBgmPath GetBgmPath(const battle::InGameModeParam& mode) {
    switch (mode.Type) {
        case EnumInGameType::Adventure:
            return mode.AdventureParam->MapBgmPath;
        case EnumInGameType::Raid:
            return mode.RaidParam->MapBgmPath;
        case EnumInGameType::FriendBattle:
        case EnumInGameType::DuelBattle:
            return {mode.PvPParam()->MapBgmPath, ""};
        default:
            throw ArgumentOutOfRangeException("A battle needs a mode");
    }
}

Task<> InGameViewController::PostInitialize(CodeBlockObserver& observer) {
    co_await Manager()->BattleManager()->PostInitialize(_damageUIPresenter, Manager(), Manager(),
                                                        GetBgmPath(Param().InGameModeParam));
    observer.AddMarker("5-4 battleManager.PostInitialize");
    co_await MapManager::GetInstance()->PostInitialize();
    observer.AddMarker("5-5 mapManager.PostInitialize");
    co_await Manager()->PostInitialize(observer);
    co_await battle::FieldObjectManager::GetInstance()->PostInitialize();
    observer.AddMarker("5-8 fieldObjectManager.PostInitialize");
}

// Main dungeons are played by hand.
void InGameViewController::SetupUpperWindow() {
    const bool isMainDungeon = Param().UserDungeon && Param().UserDungeon->IsMainDungeon();
    const auto& setting = Manager()->GameSettingControl()->GameSettingData.GameSettingContent;
    if (isMainDungeon) {
        _upperWindowPresenter->DisableAutoButton();
    } else if (setting.InitialAutoModeContinue && setting.InitialAutoMode) {
        _upperWindowPresenter->SetAuto(true);
        Manager()->UserCharacterManager()->SetAutoMode(true);
    }
    _upperWindowPresenter->EnableCloud(Param().UserDungeon && Param().UserDungeon->InCloud);
    _upperWindowPresenter->SetupTimer();
}

void InGameViewController::ShowStart() {
    _inGameWireFrame->ShowInGameStart({.InGameManager = Manager(),
                                       .InGameModeParam = Param().InGameModeParam,
                                       .UserDungeon = Param().UserDungeon,
                                       .UpperWindowPresenter = _upperWindowPresenter,
                                       .UnderWindowPresenter = _underWindowPresenter});
}

// The menus: who has won can't give up any more

bool InGameViewController::HasEnded() const {
    return Manager()->IsStateFlag(battle::InGameManager::StateFlag::GameEnd);
}

void InGameViewController::OnMenuInfo() {
    if (HasEnded()) return;
    _inGameWireFrame->ShowInGameMenu(this,
                                     {.UserDungeon = Param().UserDungeon,
                                      .BattleCameraController = Manager()->BattleCameraController(),
                                      .InGameLogger = Manager()->InGameLogger(),
                                      .GameSettingControl = Manager()->GameSettingControl(),
                                      .Timer = Manager()->Timer(),
                                      .AutoModeOptionControl = Manager()->AutoModeOptionControl()},
                                     _upperWindowPresenter->IsLockRetireButton());
}

void InGameViewController::OnPause() {
    if (HasEnded()) return;
    const auto party = [this](CharacterGroupFlag group) -> Ptr<battle::PartyBaseController> {
        for (const auto& each : Manager()->UserCharacterManager()->GetParties()) {
            if (each && each->CharacterGroupFlag() == group) return each;
        }
        return nullptr;
    };
    const auto logger = Manager()->InGameLogger();
    _inGameWireFrame->ShowInGamePause(this,
                                      {.Type = GameOverType::Lose,
                                       .JudgeType = GameOverJudgeType::Retire,
                                       .InGameModeParam = Param().InGameModeParam,
                                       .InGameMediator = Manager(),
                                       .BattleNotification = Manager()->BattleManager(),
                                       .BattlePresentationMediator = Manager(),
                                       .PlayerPartyGroup = party(CharacterGroupFlag::Player),
                                       .OpponentPartyGroup = party(CharacterGroupFlag::Friend),
                                       .LastDeadCharacterController = logger->GetLastDeadUserCharacter(),
                                       .LastKillCharacterController = logger->GetLastUserCharacterKiller(),
                                       .InGameLog = Manager()->CreateInGameLog(),
                                       .BattleLog = Manager()->CreateAndUpdateBattleLogs(),
                                       .UserDungeon = Param().UserDungeon});
}

// The battle runs and ends

void InGameViewController::UpdateByFrame() {
    RZUIViewController::UpdateByFrame();
    _inGameViewDelegate->OnUpdateByFrame();
}

void InGameViewController::LateUpdateByFrame() {
    RZUIViewController::LateUpdateByFrame();
    _inGameViewDelegate->OnLateUpdateByFrame();
}

void InGameViewController::OnNotification(SceneNotificationType notificationType,
                                          const SceneArguments& params) {
    RZUIViewController::OnNotification(notificationType, params);
    if (notificationType == SceneNotificationType::Custom && !params.empty()) Route(params.front());
    _inGameViewDelegate->OnNotification(notificationType, params);
}

void InGameViewController::Route(const SceneArgument& notice) {
    if (const auto* result = std::any_cast<battle::SceneCustom_InGameResultParam>(&notice)) {
        _inGameWireFrame->ShowInGameResult(*result);
    } else if (const auto* raid = std::any_cast<battle::InGameRaidResultParam>(&notice)) {
        _inGameWireFrame->ShowRaidResult(*raid);
    } else if (const auto* pvp = std::any_cast<battle::InGamePvPResultParam>(&notice)) {
        _inGameWireFrame->ShowPvPResult(*pvp);
    } else if (std::any_cast<usecases::SceneCustom_InGameRetireParam>(&notice)) {
        _autoReleasePauseScene = GameSceneManager::GetInstance()->AutoReleasePauseScene();
    }
}

void InGameViewController::EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                                             const SceneArgument& resultParam) {
    RZUIViewController::EndSubSceneNotify(std::move(endScene), endStatus, resultParam);
    const auto* info = std::any_cast<usecases::InGameSubSceneTransitionInfo>(&resultParam);
    if (!info) return;
    using usecases::SceneFrom;
    switch (info->SceneFrom) {
        case SceneFrom::Start:
            return _inGameViewDelegate->OnEndInGameStart();
        case SceneFrom::Result:
            if (std::holds_alternative<usecases::InGameResultInfo>(info->Result.value()) ||
                std::holds_alternative<usecases::InGameRaidResultInfo>(*info->Result))
                Manager()->GameSettingControl()->SaveAutoMode();
            return _inGameWireFrame->ToGlobalMenu(*info->Result);
        case SceneFrom::Continued:
            return _inGameViewDelegate->OnContinued();
        case SceneFrom::IntroductionTutorial_BattleStart:
            return;
        default:
            throw ArgumentOutOfRangeException("No part of a battle ends like this");
    }
}

Task<> InGameViewController::ViewDidDisappear() {
    co_await RZUIViewController::ViewDidDisappear();
    if (const auto numbers = std::exchange(_damageUIPresenter, nullptr)) numbers->Dispose();
}

void InGameViewController::ViewDidUnload() {
    _autoReleasePauseScene = nullptr;
    RZUIViewController::ViewDidUnload();
}

}  // namespace game::screens
