/*
 * Drives the battle's managers through the scene's update calls and turns the end of the battle
 * into a result for the scenes. In each frame the characters move first, then CheckGameOver looks
 * for an end, and OnGameOver builds the result that fits the mode. State flags tie this together:
 * GameEnd stops further checks, and OnContinue takes GameOver back after a loss. The remaining
 * methods serve the battle with camera shake, culling planes and enemy spawns.
 */
#include "battle/field/FieldObjectManager.h"
#include "battle/field/HideDiscovery.h"
#include "battle/flow/InGameManager.h"
#include "battle/flow/SceneNotice.h"
#include "battle/units/BattleUtility.h"
#include "platform/task/Time.h"

// What a battle does in each frame, and how it ends.
namespace game::battle {
namespace {

// Those of the managers that there are, in their order.
template <class Users, class Enemies, class F>
void EachSide(const Users& users, const Enemies& enemies, F&& f) {
    // The managers need no common base class: the generic lambdas only ask that each has a method
    // of the same name.
    if (users) f(*users);
    if (enemies) f(*enemies);
    if (const auto fieldObjects = FieldObjectManager::GetInstance(false)) f(*fieldObjects);
}

}  // namespace

// The user character manager and the battle manager are used without a test, so they must be there
// before the first frame. The enemy manager may be missing.
void InGameManager::UpdateScene() {
    _userCharacterManager->UpdateScene();
    if (_enemyManager) _enemyManager->UpdateScene();
    // Comes after both sides have moved, so a defeat in this frame can end the battle in this
    // frame.
    CheckGameOver();
    if (_hideDiscoverProcessor && IsCharacterMovableState() && !IsStateFlag(StateFlag::BattleStarting))
        _hideDiscoverProcessor->UpdateScene();
    UpdateBattleState();
    _battleManager->UpdateScene();
    FieldObjectManager::GetInstance()->UpdateScene();
}
void InGameManager::PostUpdateScene() {
    EachSide(_userCharacterManager, _enemyManager, [](auto& side) { side.PostUpdateScene(); });
}
void InGameManager::LateUpdateScene() {
    EachSide(_userCharacterManager, _enemyManager, [](auto& side) { side.LateUpdateScene(); });
}
void InGameManager::OnGamePause() {
    EachSide(_userCharacterManager, _enemyManager, [](auto& side) { side.OnGamePause(); });
}
void InGameManager::OnGameResume() {
    EachSide(_userCharacterManager, _enemyManager, [](auto& side) { side.OnGameResume(); });
}
void InGameManager::OnUpdateGameSpeed() {
    EachSide(_userCharacterManager, _enemyManager, [](auto& side) { side.OnUpdateGameSpeed(); });
}
// Tests each manager, unlike UpdateScene, so it can also run when the battle was only partly set
// up.
void InGameManager::Exit() {
    if (_battleManager) _battleManager->OnExit();
    if (_userCharacterManager) _userCharacterManager->OnExit();
    if (_enemyManager) _enemyManager->OnExit();
}

void InGameManager::UpdateBattleState() {
    // The flag rises before the boss display is updated and falls after it, so that update still
    // runs with the flag set in the frame where the fight stops.
    if (!IsInBattleState() && _userCharacterManager->IsInBattle()) SetStateFlag(StateFlag::Battle, true);
    _bossStatusPresenter->EnemyStatus_Update();
    if (IsInBattleState() && !_userCharacterManager->IsInBattle()) SetStateFlag(StateFlag::Battle, false);
}

// ---- The end

void InGameManager::CheckGameOver() {
    // Without this the same result would be sent again in each later frame.
    if (IsStateFlag(StateFlag::GameEnd)) return;
    const auto type = _gameOverChecker->CheckGameOver();
    if (type == GameOverType::Win) {
        // Set before OnGameOver, so those who are notified already find the battle marked as
        // ended.
        SetStateFlag(StateFlag::GameClear, true);
        OnGameOver(type);
    } else if (type == GameOverType::Lose) {
        SetStateFlag(StateFlag::GameOver, true);
        OnGameOver(type);
        // Only a loss offers to continue, and only after its result has gone out.
        if (const auto presenter = _battleManager->GetBattleDirectionPresenter())
            presenter->StartContinueSequence();
    }
}

void InGameManager::OnGameOver(GameOverType type) {
    // Running skills are cancelled before the log is made. The log is then moved into the one
    // result that matches the mode; in any other mode nothing is sent.
    _userCharacterManager->SkillCancelAndResetSkillAutoUse();
    auto inGameLog = CreateInGameLog();
    if (IsAdventure(_inGameModeParam.Type)) {
        NotifyScenes(CreateAdventureResult(type, std::move(inGameLog)));
    } else if (IsRaid(_inGameModeParam.Type)) {
        NotifyScenes(CreateRaidResult(type, std::move(inGameLog)));
    } else if (IsPvPBattle(_inGameModeParam.Type)) {
        NotifyScenes(CreatePvPResult(type, std::move(inGameLog)));
    }
}

SceneCustom_InGameResultParam InGameManager::CreateAdventureResult(GameOverType type,
                                                                   data::InGameLog inGameLog) {
    // Only paused, whereas CreatePvPResult ends the timer and reads its end time.
    _timer->Pause();
    SceneCustom_InGameResultParam result;
    result.Type = type;
    result.JudgeType = _gameOverChecker->CheckGameOverJudgeType();
    result.UserDungeon = _userDungeon;
    result.UserStageDrops = _userStageDrops;
    result.InGameLog = std::move(inGameLog);
    result.BattleLog = CreateAndUpdateBattleLogs();
    result.InGameLogger = InGameLogger();
    result.ResetTimeLimit = _userDungeon && _userDungeon->IsMainDungeon();
    return result;
}

InGameRaidResultParam InGameManager::CreateRaidResult(GameOverType type, data::InGameLog inGameLog) {
    _timer->Pause();
    InGameRaidResultParam result;
    result.Type = type;
    result.JudgeType = _gameOverChecker->CheckGameOverJudgeType();
    result.UserDungeon = _userDungeon;
    result.Coin = _battleManager->Coin();
    result.TotalDamage = GetBossDamage();
    result.UserStageDrops = _userStageDrops;
    result.InGameLog = std::move(inGameLog);
    result.BattleLog = CreateAndUpdateBattleLogs();
    result.InGameLogger = InGameLogger();
    result.InGameModeParam = _inGameModeParam;
    // The receiver gets the manager itself and not a snapshot, so what it asks later reflects the
    // battle at that time.
    result.InGameMediator = this;
    result.EnemyMediator = _enemyManager;
    result.BattleNotification = _battleManager;
    result.BattlePresentationMediator = this;
    return result;
}

int64_t InGameManager::GetBossDamage() const {
    if (!_enemyManager) return 0;
    // Takes the first boss found and adds nothing up: with two bosses at 500 and 300 damage the
    // result is 500. A boss group that holds no boss is passed over, and without any boss the
    // damage is 0.
    for (const auto& group : _enemyManager->EnumerateEnemyGroup()) {
        if (!group || !group->IsBossGroup()) continue;
        for (const auto& enemy : group->Controllers) {
            if (enemy && enemy->IsBoss()) return enemy->TotalReceivedDamage;
        }
    }
    return 0;
}

InGamePvPResultParam InGameManager::CreatePvPResult(GameOverType type, data::InGameLog inGameLog) {
    // The timer has to end before its end time is read. That time then replaces the clear time in
    // the log.
    _timer->End();
    inGameLog.ClearTime = static_cast<int>(_timer->EndTime());
    InGamePvPResultParam result;
    result.Type = type;
    result.JudgeType = _gameOverChecker->CheckGameOverJudgeType();
    result.InGameModeParam = _inGameModeParam;
    result.InGameMediator = this;
    result.BattleNotification = _battleManager;
    result.BattlePresentationMediator = this;
    result.PlayerPartyGroup = GetParty(CharacterGroupFlag::Player);
    // The opponents are the group with the Friend flag.
    result.OpponentPartyGroup = GetParty(CharacterGroupFlag::Friend);
    // Both come from the logger's last entry, so victim and killer belong together. Both are null
    // when nobody has died.
    result.LastDeadCharacterController = InGameLogger()->GetLastDeadUserCharacter();
    result.LastKillCharacterController = InGameLogger()->GetLastUserCharacterKiller();
    result.InGameLog = std::move(inGameLog);
    result.BattleLog = CreateAndUpdateBattleLogs();
    result.UserDungeon = _userDungeon;
    return result;
}

void InGameManager::OnContinue() {
    // The party continues before the flag falls, so a later check doesn't meet a party that is
    // still defeated. GameClear is left alone: a win is not taken back.
    _userCharacterManager->OnContinue();
    SetStateFlag(StateFlag::GameOver, false);
    if (const auto presenter = _battleManager->GetBattleDirectionPresenter())
        presenter->EndContinueSequence();
}

// ---- Services

void InGameManager::OnPreAttack(const AttackEntry& entry) {
    const auto type = entry.Action.SkillParam.CameraShakeCreateType;
    if (type == CameraShakeCreateType::None || !_battleCameraController) return;
    _battleCameraController->SetShake(BattleUtility::GetCameraShakeParam(type, entry.Action));
}

const world::FrustumCullingInfo& InGameManager::GetFrustumCullingInfo(bool force) {
    const int64_t frame = Time::FrameCount();
    // The planes are gathered once per frame and shared by later callers. Use force when the
    // camera has moved since then. The reference leads to the member, so a later call changes what
    // the caller holds.
    if (!force && frame == _frustumFrame) return _frustum;
    _frustumFrame = frame;
    _frustum.Planes.clear();
    // Without a camera controller the list stays empty, and no planes of an earlier frame are left
    // in it.
    if (_battleCameraController) {
        const auto& planes = _battleCameraController->BattleCamera()->FrustumPlanes();
        _frustum.Planes.assign(planes.begin(), planes.end());
    }
    return _frustum;
}

void InGameManager::OnSpawnEnemy(data::SpawnEnemyType type,
                                 const std::vector<CreateEnemyUnitParam>& unitParams,
                                 const CreateEnemyGroupParam& groupParam) {
    if (!_enemyManager || (type != data::SpawnEnemyType::Mob && type != data::SpawnEnemyType::Boss)) return;
    const auto flags = type == data::SpawnEnemyType::Boss ? EnemyGroupCreateEnemyFlag::InvisibleSpawn
                                                          : EnemyGroupCreateEnemyFlag();
    // The caller's list is const and its spawn parameters are shared, so both the list and each
    // changed parameter are copied. Otherwise the new level would also reach others who hold the
    // same parameter.
    auto units = unitParams;
    for (auto& unit : units) {
        // Level 0 means that the dungeon decides: on level 40 a unit with 0 becomes 40, while one
        // with 12 keeps it.
        if (!_userDungeon || !unit.SpawnParam || unit.SpawnParam->Level != 0) continue;
        auto spawn = std::make_shared<data::mapgen::MGEnemySpawnParam>(*unit.SpawnParam);
        spawn->Level = static_cast<int>(_userDungeon->Level);  // as strong as the island
        unit.SpawnParam = std::move(spawn);
    }
    // Not awaited, so the enemies may not exist yet when this returns.
    _enemyManager->CreateEnemy(std::move(units), groupParam, flags).Forget();
}

void InGameManager::QuitBattleUI() {
    _userCharacterManager->QuitBattleUI();
    _sequenceDelegate->OnQuitUI();
}

}  // namespace game::battle
