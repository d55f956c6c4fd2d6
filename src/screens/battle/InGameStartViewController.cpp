#include "screens/battle/InGameStartViewController.h"

#include "battle/flow/InGameManager.h"
#include "battle/flow/SceneNotice.h"
#include "battle/mapgen/MapManager.h"
#include "battle/units/BattleUtility.h"
#include "framework/core/ServiceLocator.h"
#include "framework/settings/ElementResources.h"
#include "screens/routing/InGameWireFrames.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "ui/input/IGameInputService.h"
#include "usecases/battles/InGameUseCase.h"

namespace game::screens {

void InGameStartSePlayer::PlayStartLandingSe() {
    AsyncFlow::Run(_sePlayer->PlaySe(ui::SystemSeCue::ing_start_landing));
}

Task<> InGameStartViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    AsyncFlow::Run(PlayStartMotion(ViewToken()));
}

Task<> InGameStartViewController::PlayStartMotion(CancellationToken cancellationToken) {
    const auto directing = _args->InGameMediator->AutoReleaseBattleDirecting(
        battle::InGameMediatorBattleDirectingType::InGameStart);
    if (!_args->StartParam.InGameManager->BattleCameraController()) {
        _inGameStartWireFrame->EndStart();
        co_return;
    }
    co_await PlayLeap(std::move(cancellationToken));
    _inGameStartWireFrame->EndStart();
    _inGameUISequenceDelegate->OnCompleteInGameStart();
    battle::NotifyScenes(battle::IntroductionTutorial_BattleStartEnd());
}

Task<> InGameStartViewController::PlayLeap(CancellationToken cancellationToken) {
    const auto noControl = ServiceLocator<ui::IGameInputService>::Instance()->AutoReleaseDisableControll();
    co_await wait::Until([status = _args->InGameStartTransitionStatus] { return status->IsEndTransition(); },
                         LoopTiming::Update, cancellationToken);
    _startSePlayer->PlayStartLandingSe();
    co_await _battleManager->PlayDoF();
    _args->StartParam.UnderWindowPresenter->PlayStartInUnder();

    const auto camera = _args->StartParam.InGameManager->BattleCameraController();
    const auto cameraAnime = camera->AutoReleaseCameraAnime(battle::CameraAnimeType::InGameStart);
    constexpr float longestMotion = 0.4f;  // seconds; it goes on by itself
    co_await View()->GetAppTask().BreakableActionForSeconds(longestMotion,
                                                            _dioramaManager->CallMotion_StartIngame());
    _args->StartParam.UpperWindowPresenter->PlayStartInUpper();
    co_await PlayElements(cancellationToken);

    co_await _playerManager->JumpInGameStart(cancellationToken);
    co_await wait::While([camera] { return camera && camera->IsUnfinishedPlayingAnimation(); },
                         LoopTiming::Update, cancellationToken);
    _playerManager->OnEndPlayStartMotion();
}

// The elements of the ground, of the dungeon and of the party meet.
Task<> InGameStartViewController::PlayElements(CancellationToken cancellationToken) {
    const auto playerRoot = battle::MapManager::GetInstance()->PlayerRoot();
    if (!playerRoot) co_return;
    const auto play = [&](const char* effect, const std::string& alias) {
        ui::EffectManager::GetInstance()->PlayTargetForget(
            ui::EffectType::Game, effect, ui::EffectTarget(playerRoot),
            ui::EffectSetupParam::Create_PathFormat({alias, "5"}));
    };
    const auto& dungeon = _args->StartParam.UserDungeon;
    const auto dungeonElement = dungeon ? dungeon->Element() : EnumElementType::Unknown;
    const auto groundElement = battle::BattleObjectUtility::GetGroundElement(playerRoot->Position());
    const auto groundAlias = ElementResources::GetElementAlias(groundElement);
    const auto dungeonAlias = ElementResources::GetElementAlias(dungeonElement);
    play("Start_DioramaSet", "CMN");
    if (!groundAlias.empty()) play("Start_DioramaSet", groundAlias);
    const auto leader = _playerManager->LeaderPlayer();
    if (!dungeonAlias.empty() && leader && leader->InitializeParam().DioramaElement == dungeonElement)
        play("StartProtectionDiorama", dungeonAlias);
    _playerManager->PlayProtectionEffect(dungeonElement);
    co_await wait::Seconds(0.1f, false, LoopTiming::Update, std::move(cancellationToken));
}

}  // namespace game::screens
