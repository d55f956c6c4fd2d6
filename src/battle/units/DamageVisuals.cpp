/*
 * Turns a hit into what the player sees: motions, gauge, sparks, camera shake and flying numbers.
 * CharacterDamageVisual::OnVisual sets the order and calls hooks that the enemy and player classes
 * fill in, and the result of HitEffectVisual decides whether the later steps run. BaseDamageVisual
 * adds a timed process that runs beside this and is prolonged, not doubled, by further hits.
 * AsSetup has to supply the controller first, since OnVisual does nothing without it.
 */
#include "battle/units/DamageVisuals.h"

#include "battle/enemies/EnemyGroupController.h"
#include "battle/flow/BattleCameraController.h"
#include "battle/flow/HudPorts.h"
#include "battle/units/Footing.h"
#include "battle/units/UserCharacter.h"
#include "data/master/MasterDataHelpers.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/math/Random.h"
#include "platform/math/Rounding.h"
#include "ui/effects/EffectManager.h"
#include "world/common/GameUtility.h"

namespace game::battle {

// ---- What lasts

void BaseDamageVisual::OnVisual(const AttackerInfo&, const DamageVisualParam&,
                                const Ptr<IDamageUIPresenter>&) {
    if (ProcessTime <= 0) return;
    // A timer of 0 or more marks a running process, and Process sets it back to -1. With a
    // ProcessTime of 0.5 and hits at 10.0 and 10.3, the second hit only moves the start, so one
    // process lasts until 10.8.
    const bool isRunning = _startTimer >= 0;
    _visualTime = ProcessTime;
    _startTimer = TimeEx::GameTime();
    // Started after the timer is set, because the loop in Process measures from it. Nobody waits
    // for the task.
    if (!isRunning) Process().Forget();
}

Task<> BaseDamageVisual::Process() {
    // The error is kept and rethrown at the end because co_await is not allowed inside a catch
    // handler, and OnEndProcess must run after a failure or cancellation too.
    std::exception_ptr error;
    try {
        // The timer is already running, so time spent here counts towards the visual. If it takes
        // longer than ProcessTime, OnProcess is never called.
        co_await OnStartProcess();
        while (TimeEx::GameTime() - _startTimer < _visualTime) {
            GetCancellationToken().ThrowIfCancellationRequested();
            const auto result = co_await OnProcess();
            if (result == ProcessResult::End) break;
            // With a result that is neither End nor Continue the loop goes on without yielding, so
            // OnProcess must then have waited by itself.
            if (result == ProcessResult::Continue) co_await GetAppTask().Yield();
        }
    } catch (...) {
        error = std::current_exception();
    }
    // Reset before the wait below, so a hit that arrives during OnEndProcess starts a new process
    // instead of prolonging one that is ending.
    _startTimer = -1;
    co_await OnEndProcess();
    if (error) std::rethrow_exception(error);
}

// ---- A character that is hit

void CharacterDamageVisual::AsSetup(Ptr<BaseCharacterController> characterController,
                                    Ptr<battle::BattleCameraController> battleCameraController) {
    // The camera controller may be null; Shake then does nothing.
    CharacterController = std::move(characterController);
    _battleCameraController = std::move(battleCameraController);
}

Task<BaseDamageVisual::ProcessResult> CharacterDamageVisual::OnProcess() {
    // Death ends the visual before its time is up.
    co_return !CharacterController || CharacterController->IsDead() ? ProcessResult::End
                                                                    : ProcessResult::Continue;
}

void CharacterDamageVisual::OnVisual(const AttackerInfo& attacker, const DamageVisualParam& param,
                                     const Ptr<IDamageUIPresenter>& damageUIPresenter) {
    if (!CharacterController) return;
    const bool isDamage = param.DamageParam.Type == DamageType::HP;
    // A target already dead gets neither the timed visual nor the damage motion, but the steps
    // below still run for it.
    if (isDamage && !CharacterController->IsDead()) {
        BaseDamageVisual::OnVisual(attacker, param, damageUIPresenter);
        PlayDamageMotion(param);
    }
    // Called for every damage type; the hooks choose which ones matter to their gauge.
    OnUpdateHpGauge(param);
    const float radius = GetCharacterScaledRadius();
    const bool hasSparks = HitEffectVisual::PlayHitEffect(
        attacker, param.DamageParam, param.AttackAction, CharacterController->EffectTarget(),
        Footing::PlaceOf(*CharacterController), radius, CharacterController->IsDead());
    // Without sparks, as when the attacker has no position, there is no shake and no number
    // either. Heals get sparks but stop here.
    if (!hasSparks || !isDamage) return;
    // Played on its own layer and outside the checks of PlayDamageMotion, so it also appears on a
    // knocked-back target or with IgnoreMotion.
    if (const auto motion = CharacterController->MotionPresenter())
        motion->PlayMotion(world::PlayMotionInfo(AnimationParam::AnimatorHash_PlayeDamage, "Color Layer"));
    OnPlayAdditionalEffect(param);
    OnShowDamageText(param, damageUIPresenter, radius);
}

// It also breaks off an attack.
void CharacterDamageVisual::PlayDamageMotion(const DamageVisualParam& param) const {
    // Shared by all characters and built at the first hit that needs it. If no condition can be
    // made it stays empty, and the next such hit tries again.
    static std::optional<MotionConditionParam> s_normalDamageCondition;
    const auto motion = CharacterController->MotionPresenter();
    if (!motion || param.IsKnockBacked || param.AttackAction.IsFlag(AttackActionFlag::IgnoreMotion)) return;
    if (!s_normalDamageCondition) {
        s_normalDamageCondition = world::GameUtility::GetAutoMotionConditionParam(
            MotionId::Create_Name(AnimationParam::AnimatorHash_DamageS));
        if (s_normalDamageCondition) {
            // Added only when the condition is made; outside this block the shared lists would
            // grow with each hit.
            s_normalDamageCondition->NameHashs.push_back(AnimationParam::AnimatorHash_Attack);
            s_normalDamageCondition->TriggerIds.push_back(AnimationParam::TriggerHash_Attack);
        }
    }
    motion->PlayMotion(AnimationParam::AnimatorHash_DamageS, s_normalDamageCondition, 0, {});
}

void CharacterDamageVisual::Shake(const CameraShakeParam& shakeParam) const {
    if (_battleCameraController) _battleCameraController->SetShake(shakeParam);
}

void CharacterDamageVisual::ShowDamageText(const Ptr<IDamageUIPresenter>& presenter,
                                           const DamageParam& damageParam, float radius,
                                           bool isPlayer) const {
    // The draws come before the null test, so the number of random draws does not depend on
    // whether there is a presenter.
    const auto side = Random::Range(0, 2) == 0 ? ShowDamageType::Left : ShowDamageType::Right;
    const float x = Random::Range(-1.5f, 1.5f), y = Random::Range(0.0f, 4.0f);
    if (!presenter) return;
    // The number appears up to 1.5 to either side and between half the radius and that plus 4 in
    // height: with a radius of 2, from 1 to 5 above the character's place.
    presenter->ShowDamageText(ToLong(damageParam.Value.DoubleValue),
                              Footing::PlaceOf(*CharacterController) + Vector3{x, radius * 0.5f + y, 0}, side,
                              isPlayer, damageParam.Critical);
}

// ---- Enemies

Ptr<EnemyDamageVisual> EnemyDamageVisual::AsSetup(Ptr<EnemyController> enemyController,
                                                  Ptr<BattleCameraController> battleCameraController) {
    // The base gets a copy before the pointer is moved into the typed member; in the other order
    // it would receive an empty one.
    CharacterDamageVisual::AsSetup(enemyController, std::move(battleCameraController));
    _enemyController = std::move(enemyController);
    return this;
}
void EnemyDamageVisual::OnUpdateHpGauge(const DamageVisualParam&) {
    // The gauge is updated through the group, and an enemy without a group is skipped.
    if (const auto group = _enemyController->EnemyGroupController()) group->UpdateHPGuage();
}
float EnemyDamageVisual::GetCharacterScaledRadius() const {
    return data::EnemyMasterDataHelper::GetCharacterScaledRadius(_enemyController->EnemyMaster(),
                                                                 *GetTransform());
}
void EnemyDamageVisual::OnPlayAdditionalEffect(const DamageVisualParam& param) {
    // Death takes precedence over the skill shake, so a boss killed by a skill causes neither. A
    // living enemy shakes the camera only when hit by an attack other than a normal one.
    if (_enemyController->IsDead()) {
        if (!_enemyController->IsBoss()) Shake(GameConfigParam::CameraShake_EnemyDamageVisual_Dead);
    } else if (param.AttackAction.ActionType == AttackActionType::Attack &&
               param.AttackAction.SkillParam.SkillSequenceType != SkillSequenceType::NormalAttack) {
        Shake(GameConfigParam::CameraShake_EnemyDamageVisual_AttackSkill);
    }
}
void EnemyDamageVisual::OnShowDamageText(const DamageVisualParam& param,
                                         const Ptr<IDamageUIPresenter>& presenter, float radius) {
    if (!param.AttackAction.IsFlag(AttackActionFlag::IgnoreDamageText))
        ShowDamageText(presenter, param.DamageParam, radius, false);
}

// ---- Characters of users

Ptr<PlayerDamageVisual> PlayerDamageVisual::AsSetup(Ptr<UserCharacterController> playerController,
                                                    Ptr<BattleCameraController> battleCameraController) {
    // Copy first, move second, as for enemies.
    CharacterDamageVisual::AsSetup(playerController, std::move(battleCameraController));
    _playerController = std::move(playerController);
    return this;
}
void PlayerDamageVisual::HideHPGauge() {
    // May be called before AsSetup, hence the test of the controller.
    const auto gauge = CharacterController ? CharacterController->CharacterStatusUIPresenter() : nullptr;
    if (gauge) gauge->HideHPGauge();
}

void PlayerDamageVisual::OnUpdateHpGauge(const DamageVisualParam& param) {
    const auto type = param.DamageParam.Type;
    const auto gauge = CharacterController->CharacterStatusUIPresenter();
    // Other damage types leave the gauge as it is, and so does a character without a presenter.
    if (!gauge || (type != DamageType::HP && type != DamageType::Heal)) return;
    const auto& status = _playerController->PlayerStatus();
    const auto hp = status.HP(), maxHP = status.MaxHP();
    const bool isHeal = type == DamageType::Heal;
    gauge->DispHPGuage(hp, maxHP,
                       Footing::PlaceOf(*_playerController) + UserCharacterController::HPGuageOffset());
    // Only a heal that fills the gauge passes a display time. A heal to 800 of 800 passes
    // HPGuageDispTime; a heal to 500 of 800, or damage, passes none.
    gauge->UpdateHPGuage(hp, maxHP, isHeal && hp >= maxHP ? std::optional(HPGuageDispTime) : std::nullopt,
                         isHeal);
}

float PlayerDamageVisual::GetCharacterScaledRadius() const {
    const auto scale = GetTransform()->LocalScale();
    // The height scale is ignored. A scale of (1, 3, 1.5) with a radius of 0.4 gives 1.5 * 0.4 =
    // 0.6.
    return std::max(scale.x, scale.z) * _playerController->UserCharacter().CharacterRadius;
}
void PlayerDamageVisual::OnPlayAdditionalEffect(const DamageVisualParam& param) {
    // The dying character's class picks the shake through DeadShake. For a living one, super armor
    // suppresses the knock-back shake.
    if (_playerController->IsDead()) {
        Shake(DeadShake());
    } else if (param.IsKnockBacked && !_playerController->IsSuperArmor()) {
        Shake(GameConfigParam::CameraShake_CancelSkill);
    }
}
void PlayerDamageVisual::OnShowDamageText(const DamageVisualParam& param,
                                          const Ptr<IDamageUIPresenter>& presenter, float) {
    // The reverse of enemies: numbers show only when the attack forces them, not unless it forbids
    // them.
    if (!param.AttackAction.IsFlag(AttackActionFlag::ForceDamageText)) return;
    // The radius passed in goes unused; the height of the text is based on the master data radius
    // instead.
    ShowDamageText(presenter, param.DamageParam,
                   data::CharacterMasterDataHelper::GetCharacterScaledRadius(
                       *_playerController->UserCharacter().MasterData, *GetTransform()),
                   true);
}
const CameraShakeParam& PlayerDamageVisual::DeadShake() const {
    return GameConfigParam::CameraShake_PlayerDamageVisual_Dead;
}
const CameraShakeParam& FriendDamageVisual::DeadShake() const {
    return GameConfigParam::CameraShake_FriendDamageVisual_Dead;
}

// ---- Sparks

bool HitEffectVisual::PlayHitEffect(const AttackerInfo& attacker, const DamageParam& damageParam,
                                    const AttackAction& attackAction, const ui::EffectTarget& effectTarget,
                                    const Vector3& targetPosition, float targetScaleRadius, bool isDead) {
    constexpr auto c_type = ui::EffectType::Game;
    const auto effects = ui::EffectManager::GetInstance();
    // Covering has its own effect attached to the target. The false returned below keeps OnVisual
    // from adding a number or shake.
    if (damageParam.Type == DamageType::CoveringReceive)
        effects->PlayAttachForget(c_type, "Hit_Covered_000", effectTarget);
    if (damageParam.Type == DamageType::CoveringReceive || damageParam.Type == DamageType::Buff) return false;
    // Both a missing attacker and one without a position end here, as the sparks need a side to
    // appear on.
    const auto attackerPosition = attacker ? attacker->AttackerPosition() : std::nullopt;
    if (!attackerPosition) return false;

    // On the side of the attacker.
    auto direction = (*attackerPosition - targetPosition).Normalized();
    // Flattened after normalizing, so a height difference pulls the sparks inwards. An offset of
    // (3, 4, 0) becomes (0.6, 0, 0), and with a radius of 2 they appear 0.6 from the target
    // instead of 1.
    direction.y = 0;
    const auto position = targetPosition + direction * (targetScaleRadius * 0.5f);
    // A path from the skill wins over the defaults, and a dead target selects the big variant. If
    // that path is empty, a heal uses its own effect and other hits the matching default.
    const auto choose = [&](const std::string& small, const std::string& big, const char* defaultSmall,
                            const char* defaultBig) {
        const auto& path = isDead ? big : small;
        if (!path.empty()) return path;
        // The explicit std::string gives both returns the same type, which the lambda's deduced
        // return type requires.
        return std::string(damageParam.IsHeal() ? "Skill_Heal3" : isDead ? defaultBig : defaultSmall);
    };
    const auto& skill = attackAction.SkillParam;
    const auto hit = choose(skill.HitEffectSmallPath, skill.HitEffectBigPath, "Hit_Small", "Hit_Big");
    // An attached effect is tied to the target; otherwise it plays at the computed point.
    if (skill.IsHitEffectToCharacter) {
        effects->PlayAttachForget(c_type, hit, effectTarget);
    } else {
        effects->PlayForget(c_type, hit, position);
    }
    // Played in addition to the hit effect, and at the computed point even when that one is
    // attached.
    if (damageParam.Critical) {
        effects->PlayForget(c_type,
                            choose(skill.CriticalEffectSmallPath, skill.CriticalEffectBigPath,
                                   "Hit_CriticalSmall", "Hit_CriticalBig"),
                            position);
    }
    return true;
}

}  // namespace game::battle
