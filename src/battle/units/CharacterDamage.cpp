/*
 * Carries a hit on a character from the refusal checks to the end of its death scene. OnDamage
 * filters the hit, starts a knock-back if one is due, then applies HP or buff changes and shows
 * the result. When HP runs out, DamageHP goes through CallDeadStart, which stores DyingInfo before
 * anything else reacts to the death. PlayBlowAway and PlayDrop play the two death scenes and
 * finish in OnDeadEnd. Both DeadStart and BlowAway read DyingInfo, so it has to stay set until
 * OnRivive clears it.
 */
#include <cmath>

#include "battle/ai/AIController.h"
#include "battle/ai/PointStrategies.h"
#include "battle/units/AttackDamageEvent.h"
#include "battle/units/AttackerInfo.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/BuffHooks.h"
#include "battle/units/Character.h"
#include "battle/units/DamageVisual.h"
#include "battle/units/PartyGauges.h"
#include "battle/units/Staging.h"
#include "framework/async/AppTask.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/GameConfigParam.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectManager.h"
#include "world/buffs/BuffContainer.h"
#include "world/common/GameUtility.h"
#include "world/movement/NavMeshController.h"

// What attacks do to a battle character, up to its death.
namespace game::battle {

namespace {

constexpr float c_blowAwaySpeedNormal = 1;
constexpr float c_blowAwaySpeedExplosion = 0.7f;

DamageResult Refused(const DamageParam& param, DamageInvalidReasonType reason) {
    return {DamageResultType::Invalid, param.Type, 0, false, reason};
}

}  // namespace

// AttackerPosition reads the member Attacker, since the parameter has been moved from by then.
// Members initialise in declaration order, so Attacker must stay declared ahead of
// AttackerPosition. A null attacker, or one without a position, gives a default Vector3.
DyingInfo::DyingInfo(AttackerInfo attacker, battle::DamageParam param, battle::AttackAction attackAction,
                     float tensionValue)
    : Attacker(std::move(attacker)),
      Param(std::move(param)),
      AttackAction(std::move(attackAction)),
      AttackerPosition(Attacker ? Attacker->AttackerPosition().value_or(Vector3()) : Vector3()),
      TensionValue(tensionValue) {}

// Null when no getter is set, so callers test the result before using it.
Ptr<IDamageVisual> BaseCharacterController::DamageVisual() const {
    return DamageVisualGetter ? DamageVisualGetter->SafeGet() : nullptr;
}

// ---- Hits

DamageResult BaseCharacterController::OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                                               const AttackAction& attackAction,
                                               const Ptr<IDamageUIPresenter>& damageUIPresenter) {
    // Heals and hits from the same team are not hostile: they pass the invincibility check and
    // never pull the character into battle.
    const bool isHostile =
        param.Type != DamageType::Heal && !attacker->IsSameTeam(Ptr<BaseCharacterController>(this));
    // These checks come before any state changes. IsIgnoreDamage and IsDead turn away heals too,
    // so a heal cannot bring back a dead character here.
    if (IsIgnoreDamage()) return Refused(param, DamageInvalidReasonType::IgnoreDamage);
    if (isHostile && IsInvincible()) return Refused(param, DamageInvalidReasonType::Invincible);
    if (IsDead()) return Refused(param, DamageInvalidReasonType::Dead);

    auto action = attackAction.WithoutReceivers();  // its own flags
    const IAttackDamageEvent::Hit hit{attacker, param, action, damageUIPresenter};
    const auto damageEvent = action.EventParam.AttackDamageEvent;
    auto reason = DamageInvalidReasonType::Undefined;
    // The event may veto the hit and fill in the reason; at this point nothing has been moved,
    // targeted or subtracted.
    if (damageEvent && !damageEvent->OnPreDamage(*this, hit, reason)) return Refused(param, reason);

    // True only if a push was really started: KnockBack can still decline when the attacker has no
    // position or forward vector. The visual receives this flag.
    const bool isKnockBacked = IsKnockBack(action, param) && KnockBack(attacker, action, param);
    if (isHostile && !IsInBattle() && !action.IsFlag(AttackActionFlag::IgnoreSetTarget)) {
        SetTargetAndInBattle(attacker->GetCharacterController());
        CallBattleSynchronization();
    }

    const auto value = world::GameUtility::GetDamageFromMultiValue(param.Value);
    // Buff containers that implement the delegate hear of the hit before HP changes and before
    // this hit adds or removes buffs.
    BuffModule()->BuffAction([&](world::BuffContainer_Base& container) {
        if (auto* listener = dynamic_cast<IBuffOwnerDamageReceiveDelegate*>(&container))
            listener->OnDamageReceive(action, param);
    });

    // Captures action by reference, so an IgnoreMotion flag set further down is still seen when
    // the visual is finally called.
    const auto show = [&] {
        if (const auto visual = DamageVisual())
            visual->OnVisual(attacker, {param, action, isKnockBacked}, damageUIPresenter);
    };
    bool isDead = false;
    switch (param.Type) {
        case DamageType::HP:
            isDead = DamageHP(attacker, value, param, action);
            break;
        case DamageType::Heal:
            // A heal is negative damage: 50 becomes -50, and DamageHP then adds 50 HP.
            isDead = DamageHP(attacker, -value, param, action);
            break;
        case DamageType::Buff:
            RegisterBuff(attacker, value, param, action, damageUIPresenter);
            break;
        case DamageType::RemoveBuff:
            UnRegisterBuff(action);
            break;
        // Leaves HP and buffs alone and skips OnPostDamage. The visual is still shown, without
        // motion, and the result carries the value although its type is Invalid.
        case DamageType::CoveringReceive:
            action.SetFlag(AttackActionFlag::IgnoreMotion, true);
            show();
            return {DamageResultType::Invalid, param.Type, value, false, DamageInvalidReasonType::Undefined};
    }
    // Runs after the switch, so if the hit killed, the death has already been started by now.
    if (damageEvent) damageEvent->OnPostDamage(hit);
    if (IsSuperArmor()) action.SetFlag(AttackActionFlag::IgnoreMotion, true);
    show();
    return {DamageResultType::Hit, param.Type, value, isDead, DamageInvalidReasonType::Undefined};
}

// Returns true just for the hit that starts the death. Heals leave TotalReceivedDamage untouched,
// and a character already in a _DeadAll state does not start dying again.
bool BaseCharacterController::DamageHP(const AttackerInfo& attacker, int64_t value, const DamageParam& param,
                                       const AttackAction& attackAction) {
    AddHP(-value);
    if (value > 0) TotalReceivedDamage += value;
    if (!IsDead() || IsCharacterStateFlag(CharacterStateFlag::_DeadAll)) return false;
    CallDeadStart(attacker, param, attackAction);
    return true;
}

void BaseCharacterController::AddHP(int64_t value) { SetHP(CharacterStatus().HP() + value); }
// The tutorial flag keeps HP at 1 or more: 30 HP minus 50 gives -20, stored as 1. The cap works at
// the other end: 80 plus 50 with a maximum of 100 is stored as 100.
void BaseCharacterController::SetHP(int64_t value) {
    if (IsCharacterStateFlag(CharacterStateFlag::IsInvincibleForTutorial))
        value = std::max<int64_t>(value, 1);
    CharacterStatus().SetHP(std::min(value, BaseStatus().MaxHP()));
}

// ---- Knock-back

bool BaseCharacterController::IsKnockBack(const AttackAction& attackAction,
                                          const DamageParam& damageParam) const {
    // Super armour and the owner role in covering rule out a push, even for a heavy hit. Otherwise
    // a heavy hit pushes without needing knock-back data of its own.
    if (IsSuperArmor() || damageParam.ExParam.CoveringRole == CoveringRole::Owner) return false;
    return attackAction.SkillParam.KnockBackParam.IsValid() || damageParam.IsHeavily;
}

bool BaseCharacterController::KnockBack(const AttackerInfo& attacker, const AttackAction& attackAction,
                                        const DamageParam& damageParam) {
    // Both values are required whatever the direction type, so an attacker lacking either one
    // causes no push.
    const auto attackerPosition = attacker->AttackerPosition();
    const auto attackerForward = attacker->AttackerForward();
    if (!attackerPosition || !attackerForward) return false;

    auto knockBack = attackAction.SkillParam.KnockBackParam;
    // A heavy hit without its own data falls back to the configured power and stop interval,
    // directed away from the attacker.
    if (!knockBack.IsValid()) {
        if (!damageParam.IsHeavily) return false;
        knockBack = {AttackKnockBackDirectionType::Normal,
                     GameConfigParam::HeavilyDamageKnockBackPower,
                     GameConfigParam::HeavilyDamageKnockBackStopInterval,
                     {},
                     {}};
    }
    const auto position = GetTransform()->Position();
    Vector3 direction;
    switch (knockBack.DirectionType) {
        case AttackKnockBackDirectionType::Normal:
            // Points from the attacker to this character: from (0,0,0) to (3,0,4) gives
            // (0.6,0,0.8).
            direction = (position - *attackerPosition).Normalized();
            break;
        case AttackKnockBackDirectionType::Forward:
            direction = *attackerForward;
            break;
        case AttackKnockBackDirectionType::Direction:
            direction = knockBack.CalcDirectionFromHitPosition(position);
            break;
        default:
            throw ArgumentOutOfRangeException("DirectionType");
    }
    OnKnockBack({knockBack.Power, knockBack.StopInterval, direction});
    return true;
}

void BaseCharacterController::ApplyKnockBack(const KnockBackParam& knockBackParam) {
    BattleUtility::ApplyKnockBack(
        NavMeshController(), MotionPresenter(), knockBackParam,
        [this](float stopInterval, world::ContinuationMoveStopType type) {
            // The pause follows only a slide that ran to completion; an interrupted slide or a
            // zero interval adds none.
            if (stopInterval > 0 && type == world::ContinuationMoveStopType::Completed)
                StandStill(stopInterval);
        });
    OnNormalAttackCanceled();
}

// After the slide, before the AI moves it on.
void BaseCharacterController::StandStill(float interval) {
    const auto ai = BaseAIController();
    // A stop left from an earlier knock-back is cancelled first, so pauses do not pile up.
    // Comparing addresses singles out that one strategy and spares other stops; the member must
    // therefore keep the old object until the cancel is done.
    if (_knockBackStopStrategy) {
        ai->CancelPriorityMoveStrategy(
            [before = _knockBackStopStrategy.Get()](const IMoveStrategy& strategy) {
                return dynamic_cast<const MoveStrategy_Stop*>(&strategy) == before;
            });
    }
    MoveStrategyParam_Stop param;
    param.StopInterval = interval;
    _knockBackStopStrategy = CreateStrategy<MoveStrategy_Stop>(param);
    ai->AddPriorityMoveStrategy(_knockBackStopStrategy);
}

// Covers the pause set up by StandStill, not the slide before it; false as long as no pause was
// ever created.
bool BaseCharacterController::IsKnockbacking() const {
    return _knockBackStopStrategy && !_knockBackStopStrategy->IsEnd();
}

// ---- Death

void BaseCharacterController::CallDeadStart(const AttackerInfo& attacker, const DamageParam& param,
                                            const AttackAction& attackAction) {
    // DyingInfo and the DeadStart flag are set before the listeners are called, so listeners can
    // already rely on both.
    DyingInfo = CreateDyingInfo(attacker, param, attackAction);
    SetCharacterStateFlag(CharacterStateFlag::DeadStart, true);
    CallEventListener({world::EventSubscribeType::Character_DeadStart, {}}, attacker);
    CancelSkill(false);
    DeadStart(attacker, param, attackAction);
}

void BaseCharacterController::DeadStart(const AttackerInfo& attacker, const DamageParam& param,
                                        const AttackAction& attackAction) {
    LastKiller = attacker;
    const auto& lethal = DyingInfo->AttackAction;
    // Only a kill by an attack from a Skill sequence earns the attacker tension, and only if it
    // has a gauge receiver.
    if (lethal.ActionType == AttackActionType::Attack &&
        lethal.SkillParam.SkillSequenceType == SkillSequenceType::Skill) {
        if (const auto gauge = attacker->TensionGaugeReceiver())
            gauge->AddTensionNum(DyingInfo->TensionValue, GameConfigParam::TensionUpwardType::EnemyKill);
    }
    BaseAIController()->OnDeadStart();
    if (_buffModule) {
        // The predicate selects what to remove, so buffs flagged KeepDead outlive the death.
        _buffModule->UnregisterBuffMatch([](const world::BuffContainer_Base& container) {
            return !container.IsFlag(world::BuffFlag::KeepDead);
        });
    }
}

// Last step of both death scenes, reached through GoOnAfter in PlayBlowAway and PlayDrop.
void BaseCharacterController::OnDeadEnd() {
    SetCharacterStateFlag(CharacterStateFlag::DeadWait, false);
    SetCharacterStateFlag(WithFlags(CharacterStateFlag::DeadEnd, CharacterStateFlag::Invalid), true);
}

// Others make way for it again.
void BaseCharacterController::OnRivive() {
    DyingInfo = nullptr;
    DisposeAndNull(_autoRelease_DeadDisableAvoidance);
}

// ClearAlpha and RestoreAlpha share one handle slot, so the newer alpha request takes the place of
// the older.
void BaseCharacterController::ClearAlpha() {
    if (const auto alpha = ObjectAlpha()) SetDispose(_autoRelease_DeadAlpha, alpha->AutoRelease(0));
}
void BaseCharacterController::RestoreAlpha() {
    if (const auto alpha = ObjectAlpha()) SetDispose(_autoRelease_DeadAlpha, alpha->AutoRelease(1));
}

Task<> BaseCharacterController::PlayBlowAway(Vector3 currentPos, Vector3 diffPos, CancellationToken token) {
    return GoOnAfter(BlowAway(currentPos, diffPos, token), [this] { OnDeadEnd(); });
}
Task<> BaseCharacterController::PlayDrop(std::string dropEffectName, std::string dropModelName, int dropSound,
                                         bool approvalStop) {
    return GoOnAfter(Drop(std::move(dropEffectName), std::move(dropModelName), dropSound, approvalStop),
                     [this] { OnDeadEnd(); });
}

// The body flies off; the character itself stays where it fell.
Task<> BaseCharacterController::BlowAway(Vector3 currentPos, Vector3 diffPos, CancellationToken token) {
    const auto detached = AutoReleaseDetachModel();
    // Kept in a member rather than a local, because it must outlast this coroutine until OnRivive
    // releases it.
    SetDispose(_autoRelease_DeadDisableAvoidance,
               NavMeshController()->AutoReleaseAvoidancePriority(
                   NavMeshAvoidanceSpecialPriority_DisableAvoidance::GetPriority()));
    // Read before the first suspension, so the flight no longer depends on DyingInfo once it is
    // under way.
    const bool isExplosion =
        DyingInfo->AttackAction.SkillParam.SkillSequenceType == SkillSequenceType::SpecialSkill;
    // The cleanup sits in a guard so that it also runs when the token cancels the flight midway.
    // It puts the model back at the start point before reattaching it, and uses detached, which
    // must be declared first.
    const auto land = OnRelease([&] {
        if (Model()) Model()->GetTransform()->SetPosition(currentPos);
        detached->Dispose();
        ClearAlpha();
        if (const auto visual = DamageVisual()) visual->HideHPGauge();
    });

    if (const auto motion = MotionPresenter()) {
        // Drops a walk trigger that may still be pending, so it cannot compete with the death
        // motion.
        motion->ResetMotionTrigger(AnimationParam::TriggerHash_Walk);
        motion->SetMotionTrigger(isExplosion ? AnimationParam::TriggerHash_SkillDead
                                             : AnimationParam::TriggerHash_EnemyDead);
        motion->SetMotionTrigger(AnimationParam::TriggerHash_DeadColor);
    }
    if (SystemSePlayer) SystemSePlayer->PlaySe("ing_en_dead_01").Forget();

    const float speed = isExplosion ? c_blowAwaySpeedExplosion : c_blowAwaySpeedNormal;
    for (float time = 0; time < 1;) {
        // Clamping to 1 makes the last step land exactly on currentPos plus diffPos, whatever the
        // frame time.
        time = std::min(time + TimeEx::GameDeltaTime() * speed, 1.0f);
        const float out = MathUtility::Easing(time, 1, EasingType::EaseOutSine);
        // An explosion covers height early and distance late: at time 0.5 the sine curves give
        // about 0.71 of diffPos.y but 0.29 of x and z. A normal death uses the same curve for all
        // three, giving a straight line.
        const float across = isExplosion ? MathUtility::Easing(time, 1, EasingType::EaseInSine) : out;
        // Checked again each frame, as the model may be gone after a yield.
        if (Model()) {
            Model()->GetTransform()->SetPosition(
                currentPos + Vector3{across * diffPos.x, out * diffPos.y, across * diffPos.z});
        }
        if (time < 1) co_await GetAppTask().Yield(token);
    }
}

// It falls into a cube that lies there for a while.
Task<> BaseCharacterController::Drop(std::string dropEffectName, std::string dropModelName, int dropSound,
                                     bool approvalStop) {
    const auto motion = MotionPresenter();
    if (motion) {
        motion->PlayMotion(AnimationParam::AnimatorHash_EnemyDead);
        motion->SetMotionTrigger(AnimationParam::TriggerHash_DeadColor);
    }
    std::vector<AutoReleaseHandle> held{NavMeshController()->GetContinuationMove().AutoReleaseDisable()};
    ui::EffectInfoRef cube;
    // Captures held and cube by reference, so handles added and a cube created later are cleaned
    // up as well.
    const auto after = OnRelease([&] {
        if (cube) cube->Stop();
        for (const auto& handle : held) handle->Dispose();
        if (motion) motion->SetMotionTrigger(AnimationParam::TriggerHash_RecoverColor);
    });
    // Replaces the block on continuation moves with a detached model and a move speed of 0.
    if (approvalStop) {
        held[0]->Dispose();
        held.push_back(AutoReleaseDetachModel());
        held.push_back(AutoReleaseSpeedLayer(SpeedLayerParam::Create_Move(0)));
    }
    SetDispose(_autoRelease_DeadDisableAvoidance,
               NavMeshController()->AutoReleaseAvoidancePriority(
                   NavMeshAvoidanceSpecialPriority_DisableAvoidance::GetPriority()));
    if (motion)
        co_await motion->WaitMotionCompletionWithTimeout(AnimationParam::AnimatorHash_EnemyDead,
                                                         DeadFinishFastSec);

    const auto effects = ui::EffectManager::GetInstance();
    const auto bone = CharacterModelSetting()->GetBone(ui::CharacterModelSetting::Locator::Effect);
    co_await effects->Play(ui::EffectType::Game, dropEffectName, bone->Position());
    // The body is hidden only after the awaited effect call returns, so the effect can cover its
    // disappearance.
    ClearAlpha();
    // Without a model name there is neither cube nor drop sound, but the delay at the end still
    // applies.
    if (!dropModelName.empty()) {
        cube = co_await effects->Play(ui::EffectType::Game, dropModelName, ModelRoot()->Position(),
                                      GameConfigParam::ModelDefaultRotation);
        const auto node = cube ? cube->Main_Node() : nullptr;
        const auto animator = node ? node->GetComponentInChildren<Animator>() : nullptr;
        if (animator) animator->Play(AnimationParam::AnimatorHash_DeadCube_Player);
        if (dropSound > 0 && SystemSePlayer) SystemSePlayer->PlaySe(ui::SystemSeCue(dropSound)).Forget();
    }
    if (const auto visual = DamageVisual()) visual->HideHPGauge();
    // The cube lies for four seconds of game time; then the guard stops it and OnDeadEnd follows.
    co_await GetAppTask().DelaySecond(4, TimeMode::GameTime);
}

}  // namespace game::battle
