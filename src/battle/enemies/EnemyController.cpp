/*
 * Carries an enemy from spawn to removal. Set-up has two awaited stages: the first stores the
 * parameters and derives the spawn type, status values, ranges and AI from them, and the second
 * configures the navigation agent. In each frame an active enemy compares its battle state with
 * the last one noted, to show or hide its health gauge, and one that is shiny may play its effect
 * a single time. Hiding rests on release handles that are bound together and end together. On
 * death the skills are unregistered and an ordinary enemy drops its item or is blown away, while
 * the end of a boss also ends its children.
 */
#include "battle/enemies/EnemyController.h"

#include "battle/ai/AttackStrategy.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/BattleMediators.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/Footing.h"
#include "data/rows/SkillRows.h"
#include "framework/objects/ObjectUtility.h"
#include "platform/log/Log.h"
#include "platform/math/Rounding.h"
#include "platform/window/Screen.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "world/buffs/BuffMonitor.h"
#include "world/common/CharacterUtility.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// How an enemy is set up, what each frame does to it, how it hides and dies.
namespace game::battle {

EnemyController::EnemyController() = default;
EnemyController::~EnemyController() = default;

// ---- Set-up

static EnemySpawnType SpawnTypeOf(const mapgen::MGEnemySpawnParam* spawn) {
    using Flag = mapgen::MGEnemySpawnFlag;
    // The first matching flag wins, so a spawn marked both Summon and Escape counts as Summon.
    if (!spawn) return EnemySpawnType::None;
    if (spawn->IsFlag(Flag::Summon)) return EnemySpawnType::Summon;
    if (spawn->IsFlag(Flag::Escape)) return EnemySpawnType::Escape;
    return spawn->IsFlag(Flag::Enclose) ? EnemySpawnType::Enclose : EnemySpawnType::None;
}

Task<> EnemyController::Initialize(EnemyInitializeParam param) {
    // The steps below and the strategies' callbacks read _param, so it must be filled before
    // anything else runs.
    _param = std::move(param);
    co_await BaseInitialize(_param.SpawnPosition);
    const auto* spawn = CoreSpawnParam();
    _enemySpawnType = SpawnTypeOf(spawn);
    if (const auto skills = SkillMediator(); skills && !Skill().IsEmpty())
        skills->RegisterSkill(this, Skill());
    OwnRange = _param.OwnRange;
    // A spawn level of 0 or less counts as 1, and so does having no spawn data.
    InitializeStatus(spawn ? std::max(spawn->Level, 1) : 1);

    SearchRange = world::RangeSphere(SearchDistance(), GetTransform());
    AttackRange = _param.AttackRange;
    const auto ai = EnemyAIController();
    ai->SetHomePosition(GetTransform()->Position());
    ai->SetTargetOffsetParam(_param.TargetOffsetParam);
    // Inorganic enemies still get their strategies below; what sets them apart is the state taken
    // here.
    if (IsInorganic()) {
        AddFixedAutoRelease(AutoReleaseIgnoreMoveRotation());
        AddFixedAutoRelease(AutoReleaseSetAIStateFlag(AIStateFlag::_IgnoreMoveAndAttack));
    }
    AddMoveStrategies();
    AddAttackStrategies();

    // A label from the parameters replaces the one in the master row; the two are not combined.
    if (_param.ObjectLabelParam) {
        ObjectLabel().AddLabel(*_param.ObjectLabelParam);
    } else if (!EnemyMaster().ObjectLabel.empty()) {
        ObjectLabel().AddLabel(EnemyMaster().ObjectLabel);
    }
    _hpBarPosition = {0, MeasureHeight(), 0};
    // Without spawn data there is no drop, and PlayDeadPhase then blows an ordinary enemy away
    // instead.
    if (spawn) {
        _userStageDrop =
            data::UserStageDrop::Create(spawn->UID, spawn->DropItemType, spawn->DropItemId,
                                        spawn->DropItemRank, spawn->DropItemCount, &_param.EnemyVariant);
    }
}

void EnemyController::InitializeStatus(int level) {
    const auto& row = EnemyMaster();
    const auto* spawn = CoreSpawnParam();
    _enemyStatusCalculator.emplace(CharacterMaster(), row, level,
                                   _param.EnemyMultiplierStatus.GetStatus(row.GetEnemyType()));
    const auto& calculator = *_enemyStatusCalculator;
    auto& status = CharacterStatus();
    status.SetRank(0);
    status.SetLevel(level);
    // For inorganic enemies only maximum HP and defense are set, from the row's multipliers and
    // fixed base values. The calculator's results are not used for them here.
    if (IsInorganic()) {
        status.SetMaxHP(ToInt(row.HpMultiplier * GameConfigParam::Enemy_InorganicMatterHP));
        status.SetDefense(ToInt(row.DefenseMultiplier * GameConfigParam::Enemy_InorganicMatterDefense));
    } else {
        status.SetMaxHP(calculator.CalcMaxHP());
        status.SetAttack(calculator.CalcAttack());
        status.SetDefense(calculator.CalcDefense());
        status.SetWisdom(calculator.CalcWisdom());
        status.SetLuck(calculator.CalcLuck());
        status.SetSpeed(calculator.CalcSpeed());
    }
    // The maximum must be settled first, because HP falls back to it. An OverrideMaxHp of 500
    // alone starts the enemy at 500 of 500; with an OverrideHp of 200 it starts at 200 of 500.
    if (spawn && spawn->OverrideMaxHp) status.SetMaxHP(*spawn->OverrideMaxHp);
    status.SetHP(spawn && spawn->OverrideHp ? *spawn->OverrideHp : status.MaxHP());
}

float EnemyController::MeasureHeight() {
    const auto model = CharacterModelSetting();
    auto top = model ? model->GetBone(ui::CharacterModelSetting::Locator::EffectTop) : nullptr;
    if (!top) {
        // A missing model or bone doesn't stop the set-up: the enemy's own transform stands in,
        // and the warning names the enemy.
        Log::Warning("EnemyModelSetting.Locator.EffectTop is null. EnemyID=" + EnemyMaster().EnemyId);
        top = GetTransform();
    }
    return top->Position().y;
}

Task<> EnemyController::PostInitialize() {
    const auto& profile = InGameNavMeshHelper::Enemy();
    const float scale = world::CharacterUtility::GetCharaScaleSize(CharacterMaster().IngameModelScaleType);
    // Inorganic is tested before boss, so an enemy that is both gets the inorganic priority.
    const int priority = IsInorganic() ? GameConfigParam::NavMeshAvoidancePriority_InorganicMatter
                         : IsBoss()    ? GameConfigParam::NavMeshAvoidancePriority_Boss
                                       : GameConfigParam::NavMeshAvoidancePriority_Default;
    const auto navMesh = NavMeshController();
    // The radius is divided by the model's scale: a radius of 0.6 at a scale of 1.5 is passed as
    // 0.4, which times the scale is 0.6 again.
    navMesh->Initialize(world::NavMeshAgentInfo::Create_Index(profile.AgentTypeIndex, 11,
                                                              EnemyMaster().CharacterRadius / scale, 2, 120,
                                                              priority, true, profile.AreaMask, 0.3f));
    navMesh->SetInterface(&MoveCharacterModule());
    co_await BasePostInitialize();
}

std::unique_ptr<BaseCharacterStatus> EnemyController::CreateCharacterStatus() const {
    return std::make_unique<EnemyCharacterStatus>();
}
std::unique_ptr<BaseCharacterStatusProcessor> EnemyController::CreateCharacterRawStatusProcessor() const {
    return std::make_unique<EnemyCharacterStatusProcessor>(
        *BaseCharacterController::CreateCharacterRawStatusProcessor());
}
std::unique_ptr<BaseCharacterStatusProcessor> EnemyController::CreateCharacterStatusProcessor() const {
    return std::make_unique<EnemyCharacterStatusProcessor>(
        *BaseCharacterController::CreateCharacterStatusProcessor());
}

// ---- Who it is

const std::string& EnemyController::UniqueCharacterId() const {
    return CoreSpawnParam() ? CoreSpawnParam()->UID : BaseCharacterController::UniqueCharacterId();
}
bool EnemyController::IsInBossGroup() const {
    const auto group = EnemyGroupController();
    return group && group->IsBossGroup();
}
const IEnemyCharacterStatus& EnemyController::EnemyStatus() const {
    // The cast is unchecked and relies on CreateCharacterStatusProcessor building this very type.
    // RawEnemyStatus depends on CreateCharacterRawStatusProcessor in the same way, so each pair
    // must change together.
    return static_cast<const EnemyCharacterStatusProcessor&>(CharacterStatusProcessor());
}
const IEnemyCharacterStatus& EnemyController::RawEnemyStatus() const {
    return static_cast<const EnemyCharacterStatusProcessor&>(CharacterRawStatusProcessor());
}

AutoReleaseHandle EnemyController::AutoReleaseEnemyStateFlag(EnemyStateFlag flags) {
    // The provider is made on first need and then serves all later requests. Its two callbacks set
    // the flag and clear it again, so callers hold a handle and needn't clear the flag themselves.
    if (!_autoReleaseProvider_EnemyStateFlag) {
        _autoReleaseProvider_EnemyStateFlag = std::make_shared<AutoReleaseFlagProvider<EnemyStateFlag>>(
            AutoValidationAdapter(this), [this](EnemyStateFlag flag) { SetEnemyStateFlag(flag, true); },
            [this](EnemyStateFlag flag) { SetEnemyStateFlag(flag, false); });
    }
    return _autoReleaseProvider_EnemyStateFlag->CreateAutoRelease(flags);
}

// ---- A frame

void EnemyController::UpdateScene() {
    // The base update runs for an inactive enemy too, unlike in LateUpdateScene; only the steps
    // after the check are skipped.
    BaseCharacterController::UpdateScene();
    if (!IsActive()) return;
    if (IsBoss() && !IsIgnoreDamage()) UpdateChildren();
    CheckInBattle();
    UpdateHPGuage();
    if (!IsBoss()) IfNecessaryPlayShinyEffect(ui::EffectType::Game).Forget();
}

void EnemyController::LateUpdateScene() {
    if (IsActive()) BaseCharacterController::LateUpdateScene();
}

void EnemyController::CheckInBattle() {
    // Goes on only when the state has changed. While the enemy is hidden the change isn't noted,
    // so it is still pending when the enemy is shown and is handled then.
    if (IsInBattle() == _isInBattle || _isHidden) return;
    _isInBattle = !_isInBattle;
    // The new state is already noted at this point, so a change that comes while the enemy is
    // dead, or before it has a presenter, is not made up for later.
    if (IsDead() || IsCharacterStateFlag(CharacterStateFlag::Clear) || !EnemyCharacterStatusUIPresenter)
        return;
    if (_isInBattle) {
        EnemyCharacterStatusUIPresenter->DispHPGuage(EnemyStatus().HP(), EnemyStatus().MaxHP(),
                                                     GetTransform()->Position() + _hpBarPosition, {0, 8});
    } else {
        EnemyCharacterStatusUIPresenter->HideHPGauge();
    }
}

void EnemyController::UpdateHPGuage() {
    if (!EnemyCharacterStatusUIPresenter) return;
    EnemyCharacterStatusUIPresenter->UpdateHPGuage(EnemyStatus().HP(), EnemyStatus().MaxHP(), {}, false);
    EnemyCharacterStatusUIPresenter->SetHPGuagePosition(Footing::PlaceOf(*this) + _hpBarPosition, {0, 8});
}

Task<> EnemyController::IfNecessaryPlayShinyEffect(ui::EffectType effectType) {
    // The effect plays once per enemy. DeadStart clears the token source, so an enemy that has
    // begun to die doesn't start it any more.
    if (!IsShiny() || _isPlayShinyEffect || !_shinyEffectTokenSource) co_return;
    const auto group = EnemyGroupController();
    const auto cameras = group ? group->BattleCameraMediator() : nullptr;
    const auto camera = cameras ? cameras->BattleCameraController() : nullptr;
    if (!camera) co_return;
    const auto point = camera->BattleCamera()->WorldToScreenPoint(GetTransform()->Position());
    // The point tested lies a tenth of the screen's height above the enemy: on a screen 1000 high,
    // y = 400 is tested as 500. If the test fails nothing is marked, and the next frame tries
    // again.
    if (!camera->IsViewportPointUnder({point.x, point.y + Screen::Height() * 0.1f})) co_return;
    // Set before the await, because UpdateScene calls this again in the next frame while the
    // effect is still running.
    _isPlayShinyEffect = true;
    co_await PlayShinyEffect(effectType);
    CancelDisposeAndNull(_shinyEffectTokenSource);
}
Task<> EnemyController::PlayShinyEffect(ui::EffectType effectType) {
    co_await PlayAttach("StartShinyEnemy", EffectTarget(), effectType, {}, {},
                        _shinyEffectTokenSource.Token());
}

// ---- Hidden

void EnemyController::SetHideState(bool isHidden) {
    _isHidden = isHidden;
    if (isHidden) {
        NavMeshController()->StopAgent();
        // The three states are bound into one handle, so showing the enemy again ends them
        // together and none can be left behind.
        SetDispose(_autoRelease_Hide,
                   std::make_shared<AutoReleaseObjectBinder>(std::vector<AutoReleaseHandle>{
                       AutoReleaseCharacterStateFlag(CharacterStateFlag::IgnoreChangeInBattleTarget),
                       NavMeshController()->AutoReleaseDisableAgent(), AutoReleaseStopAllAction()}));
    } else {
        DisposeAndNull(_autoRelease_Hide);
    }
    if (Model()) Model()->SetActive(!isHidden);
}

void EnemyController::OnDiscover() {
    // Appear runs under _tokenSource, which OnDestroyed cancels. The enemy stays hidden while the
    // effect plays, and SetHideState follows only after that.
    AsyncFlow::CancellableTaskRun(_tokenSource, [this](CancellationToken token) { return Appear(token); });
}
Task<> EnemyController::Appear(CancellationToken token) {
    co_await ui::EffectManager::GetInstance()->Play(ui::EffectType::Game, "HiddenOBJ_Appear_000",
                                                    GetTransform()->Position(), {}, {}, token);
    SetHideState(false);
}

void EnemyController::SetAutoReleaseBossHiddenFlag() {
    // Separate from SetHideState: this blocks damage and actions but touches neither the model,
    // the navigation agent nor _isHidden.
    SetDispose(
        _autoReleaseBossHiddenFlag,
        std::make_shared<AutoReleaseObjectBinder>(std::vector<AutoReleaseHandle>{
            AutoReleaseCharacterStateFlag(CharacterStateFlag::IgnoreDamage), AutoReleaseStopAllAction()}));
}
void EnemyController::DisposeAutoReleaseBossHiddenFlag() { DisposeAndNull(_autoReleaseBossHiddenFlag); }

// ---- The end

void EnemyController::DeadStart(const AttackerInfo& attacker, const DamageParam& param,
                                const AttackAction& attackAction) {
    BaseCharacterController::DeadStart(attacker, param, attackAction);
    UnregisterSkill();
    // Stops a shiny effect that is still playing and, with the source gone, prevents a new one.
    CancelDisposeAndNull(_shinyEffectTokenSource);
}

// A boss's death is staged by the battle. Others leave what they carry, or fly off.
void EnemyController::PlayDeadPhase() {
    // Comes before the check for a boss, so the agent is disabled for bosses as well.
    SetDispose(_autoRelease_NavMesh_DisableAgent, NavMeshController()->AutoReleaseDisableAgent());
    if (IsBoss()) return;
    if (EnemyCharacterStatusUIPresenter) EnemyCharacterStatusUIPresenter->HideHPGauge();
    const auto cube = _userStageDrop ? _userStageDrop->EffectCubeModelName() : std::string();
    // The name is empty when there is no drop, so past this check _userStageDrop is known to be
    // set.
    if (!cube.empty()) {
        PlayDrop(_userStageDrop->DropEffectName(), cube, static_cast<int>(ui::SystemSeCue::ing_cube_drop),
                 true)
            .Forget();
        return;
    }
    // DyingInfo is read without a check, so it must have been set before this phase begins.
    const auto [start, way] = BattleUtility::GetBrowAwayParameters(GetTransform(), *DyingInfo);
    PlayBlowAway(start, way, GetCancellationToken()).Forget();
}

void EnemyController::OnDeadEnd() {
    BaseCharacterController::OnDeadEnd();
    // DeadEnd gets here without passing through DeadStart, so the skills have to be unregistered
    // here too. After an ordinary death this is the second call.
    UnregisterSkill();
    if (!IsBoss()) return;
    // Walks over a copy, so the loop stays valid even if a child's end changes the list. A child
    // that is itself a boss goes on to end its own children.
    for (const auto& child : std::vector(_childEnemys)) {
        if (child) child->DeadEnd();
    }
}
void EnemyController::DeadEnd() {
    SetHP(0);
    OnDeadEnd();
}
void EnemyController::Die() {
    // Marks the enemy as dead without calling DeadStart or OnDeadEnd here, so this method stages
    // no death and doesn't walk through a boss's children.
    SetCharacterStateFlag(CharacterStateFlag::DeadEnd, true);
    SetHP(0);
    UnregisterSkill();
}

void EnemyController::OnInGameEnd() {
    if (EnemyCharacterStatusUIPresenter) EnemyCharacterStatusUIPresenter->HideHPGauge();
    BaseCharacterController::OnInGameEnd();
}

void EnemyController::OnDestroyed() {
    BaseCharacterController::OnDestroyed();
    DisposeAndNull(_autoRelease_NavMesh_DisableAgent);
    DisposeAndNull(_autoRelease_InfinitySearch);
    DisposeAndNull(_autoRelease_SpeedLayer);
    DisposeAndNull(_autoRelease_Hide);
    CancelDisposeAndNull(_shinyEffectTokenSource);
    // Cancels the work started by OnDiscover, which would otherwise go on to call SetHideState on
    // an enemy that is being removed.
    _tokenSource.Cancel();
    if (EnemyCharacterStatusUIPresenter) EnemyCharacterStatusUIPresenter->Destroy();
}

}  // namespace game::battle
