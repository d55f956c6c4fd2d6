/*
 * Sets up a battle and then drives it. Initialize makes sure of a manned team, copies the dungeon
 * into _playedDungeon, wires the managers together, generates a floor and hands that floor in turn
 * to the map, the field objects, the diorama, the in-game manager and the gimmicks. Without a
 * floor it asks for a reboot and returns nullopt. Once it has finished, UpdateByFrame and
 * LateUpdateByFrame step the managers in a fixed order, and OnNotification passes on pause, resume
 * and speed changes. _playedDungeon ties the setup together: PreInitialize, GenerateFloor and the
 * map manager all work on that one copy.
 */
#include "usecases/battles/InGameUseCase.h"

#include "battle/field/FieldObjectManager.h"
#include "battle/field/Gimmick.h"
#include "battle/field/PhysicsManager.h"
#include "battle/flow/InGameManager.h"
#include "battle/mapgen/FloorCheck.h"
#include "battle/mapgen/MapManager.h"
#include "battle/mapgen/MapMaster.h"
#include "data/master/MasterDataManager.h"
#include "data/user/UserDataManager.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ServiceLocator.h"
#include "platform/camera/Camera.h"
#include "platform/log/Log.h"
#include "services/IAppService.h"
#include "ui/common/UILayers.h"
#include "ui/effects/EffectManager.h"
#include "ui/input/IGameInputService.h"
#include "usecases/settings/GameSettingUseCase.h"
#include "world/events/EventManager.h"

namespace game::usecases {

using battle::FieldObjectManager;
using battle::GimmickManager;
using battle::MapGeneratorManager;
using battle::MapManager;

// The order of the steps counts: each builds on those before it.
Task<std::optional<InGameInitializedResultParam>> InGameUseCase::Initialize(
    CodeBlockObserver& codeBlockObserver, battle::InGameModeParam inGameModeParam,
    battle::InGameRuleParam inGameRuleParam, CancellationToken cancellationToken) {
    _inGameManager->SetControl(_gameSettingUseCase->GetGameSettingControl());
    // Runs before any manager is set up, so that the steps below already find the formation index
    // it may have changed.
    CheckFormation();
    codeBlockObserver.AddMarker("5-1-1 InGameUseCase");

    // A copy made for this battle: whatever is changed through _playedDungeon leaves the injected
    // _userDungeon as it was. It has to exist before GenerateFloor, which reads MapGenerateParam
    // from it.
    _playedDungeon = std::make_shared<data::UserDungeon>(*_userDungeon);
    co_await _inGameManager->PreInitialize(_playedDungeon, _timer, inGameModeParam);
    codeBlockObserver.AddMarker("5-1-2 InGameUseCase.PreInitialize");
    WireManagers();

    // The result stays in this coroutine's frame until the end, so *floor remains valid across the
    // awaits below.
    const auto floor = co_await GenerateFloor(inGameModeParam, cancellationToken);
    if (!floor) {
        // A missing floor ends the setup here, with the managers wired but the map and field
        // objects not yet initialized. The caller must not start stepping frames after a nullopt.
        _appService->RebootError();
        co_return std::nullopt;
    }
    codeBlockObserver.AddMarker("5-1-4 InGameUseCase.GenerateMapSceneObject");
    const auto map = MapManager::GetInstance();
    const auto fieldObjects = FieldObjectManager::GetInstance();
    co_await map->Initialize(_playedDungeon, *floor);
    codeBlockObserver.AddMarker("5-1-5 InGameUseCase.InitializeMapManager");
    co_await fieldObjects->Initialize(*floor);
    codeBlockObserver.AddMarker("5-1-6 InGameUseCase.InitializeFieldObjectManager");
    // The second pass over map and field objects starts only when both have finished their first
    // Initialize, and the map again goes first.
    co_await map->InitializeAfterFixedMap();
    codeBlockObserver.AddMarker("5-1-7 InGameUseCase.InitializeAfterFixedMap");
    fieldObjects->InitializeAfterFixedMap();
    codeBlockObserver.AddMarker("5-1-7(1) fieldObjectManager.InitializeAfterFixedMap");
    _dioramaController->Setup(floor->MapRoot);
    codeBlockObserver.AddMarker("5-1-8 InGameUseCase.SetupDioramaManager");

    // Gets the same enemy multiplier status that GenerateModeOf put into the generation mode, so
    // floor and battle agree on it.
    co_await _inGameManager->Initialize(*floor, inGameRuleParam, inGameModeParam.GetEnemyMultiplierStatus(),
                                        codeBlockObserver);
    codeBlockObserver.AddMarker("5-1-10 InGameUseCase.InitializeInGameManager");
    _uiCameraProvider->OverlayOnCamera(Camera::Main());
    co_await world::EventManager::GetInstance()->Initialize();
    codeBlockObserver.AddMarker("5-1-13 InGameUseCase.InitializeEventManager");
    co_await GimmickManager::GetInstance()->Initialize(*floor);
    codeBlockObserver.AddMarker("5-1-14 InGameUseCase.InitializeGimmickManager");
    co_return InGameInitializedResultParam{battle::GenerateMapType::RandomGenerate};
}

// Nobody goes into a battle with an empty team.
void InGameUseCase::CheckFormation() const {
    // A current team with somebody in it is kept. Otherwise the formations are loaded again and
    // the first manned team becomes current: with teams empty, empty, manned, the index becomes 2.
    // If no team is manned, or there are none, it falls back to 0, so an empty team is still
    // possible afterwards.
    auto& formations = data::UserDataManager::GetInstance()->UserFormationData;
    const auto current = formations.CurrentFormation();
    if (current && !current->IsEmptyPlacement()) return;
    formations.Load();
    const auto teams = formations.GetAll();
    const auto manned =
        std::ranges::find_if(teams, [](const auto& team) { return !team->IsEmptyPlacement(); });
    formations.CurrentIndex = manned == teams.end() ? 0 : static_cast<int>(manned - teams.begin());
}

// Connects the managers before the floor is generated. The in-game manager is passed twice to the
// battle manager because it fills two of its interfaces, and the gimmick manager gets its
// interface set before its own SetupInterface runs.
void InGameUseCase::WireManagers() const {
    _battleManager->SetupInterface(_inGameManager, _inGameManager, _inGameManager->InGameLogger());
    const auto gimmicks = GimmickManager::GetInstance();
    gimmicks->SetInterface(_inGameManager);
    gimmicks->SetupInterface();
    _inGameManager->SetupInterface();
    const auto map = MapManager::GetInstance();
    map->SetInterface(_inGameManager);
    // Registers the field object manager with the map as the source for the InGameCharacter kind
    // of nav mesh.
    map->AddUpdateNavMesh(battle::NavMeshSourceType::InGameCharacter, FieldObjectManager::GetInstance());
    // One MapMaster serves as both interfaces of the generator, and a new one is made for each
    // battle.
    const auto master = std::make_shared<battle::MapMaster>();
    MapGeneratorManager::GetInstance()->SetInterface(master, master);
}

// Translates the battle's mode into what the generator takes. Raid and Duel start empty and are
// filled independently, each only if the mode carries its parameter.
static battle::MapGenerateMode GenerateModeOf(const battle::InGameModeParam& mode) {
    battle::MapGenerateMode generateMode{mode.Type, mode.GetEnemyMultiplierStatus(), {}, {}};
    if (const auto& raid = mode.RaidParam) generateMode.Raid = {raid->BossMaxHp, raid->BossHp};
    if (const auto& duel = mode.DuelBattleParam)
        generateMode.Duel = {duel->GroundAssetName, duel->WallAssetName};
    return generateMode;
}

Task<std::optional<battle::GeneratedInfo>> InGameUseCase::GenerateFloor(battle::InGameModeParam mode,
                                                                        CancellationToken token) {
    // Stands before the parameter check, so it takes place even when no floor can be made.
    data::MasterDataManager::GetInstance()->RemoveDynamicAll();
    if (!_playedDungeon->MapGenerateParam) co_return std::nullopt;
    try {
        // The generator gets the shared dungeon together with a raw pointer to the parameter
        // inside it. MapGenerateParam must therefore not be reset or replaced while this await is
        // running.
        auto floor = co_await battle::MapSceneObjectGenerator::GenerateMapSceneObject(
            battle::GenerateMapType::RandomGenerate, GenerateModeOf(mode),
            {_playedDungeon, &*_playedDungeon->MapGenerateParam}, token);
        // A result without a BattleField counts as a failure too and ends in the same nullopt as a
        // MapGenerateException. Exceptions of other types are not caught here and reach whoever
        // awaits Initialize.
        if (floor.BattleField) co_return floor;
    } catch (const battle::MapGenerateException& error) {
        Log::Warning("There is no floor for the battle: " + std::string(error.what()));
    }
    co_return std::nullopt;
}

// ---- Each frame

void InGameUseCase::UpdateByFrame() {
    // Input is taken in first, so the managers below run after it within the same frame. The
    // in-game manager is stepped on both sides of the map: UpdateScene before it, PostUpdateScene
    // once the map is up to date.
    ServiceLocator<ui::IGameInputService>::Instance()->UpdateInput();
    GimmickManager::GetInstance()->UpdateScene();
    world::EventManager::GetInstance()->UpdateScene();
    battle::PhysicsManager::GetInstance()->UpdateScene();
    _inGameManager->UpdateScene();
    MapManager::GetInstance()->UpdateScene();
    _inGameManager->PostUpdateScene();
}

void InGameUseCase::LateUpdateByFrame() {
    _inGameManager->LateUpdateScene();
    MapManager::GetInstance()->LateUpdateScene();
}

// Reacts to three kinds of notification and ignores the others.
void InGameUseCase::OnNotification(SceneNotificationType notificationType, const SceneArguments&) {
    // Calls f on each of the four managers that exists at the moment; a missing one is skipped. As
    // f is a generic lambda, it is compiled for each manager's type, so all four classes need
    // OnGamePause, OnGameResume and OnUpdateGameSpeed.
    const auto tell = [&](auto&& f) {
        if (_inGameManager) f(*_inGameManager);
        if (const auto effects = ui::EffectManager::Instance()) f(*effects);
        if (const auto map = MapManager::Instance()) f(*map);
        if (_battleManager) f(*_battleManager);
    };
    if (notificationType == SceneNotificationType::PrePauseAll) {
        tell([](auto& manager) { manager.OnGamePause(); });
    } else if (notificationType == SceneNotificationType::PostResumeAll) {
        tell([](auto& manager) { manager.OnGameResume(); });
    } else if (notificationType == SceneNotificationType::UpdateGameSpeed) {
        tell([](auto& manager) { manager.OnUpdateGameSpeed(); });
    }
}

void InGameUseCase::OnEndInGameStart() { _inGameManager->InGameStart(); }
void InGameUseCase::OnContinued() { _inGameManager->OnContinue(); }

}  // namespace game::usecases
