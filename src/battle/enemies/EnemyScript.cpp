/*
 * Carries out the longer actions of an enemy as coroutines that advance with the game's time, and
 * keeps what scripts may ask about them. Fleeing enemies either get a position for their AI or are
 * moved directly out of the map, and a boss can send its children away and end them afterwards. A
 * skill goes through checks, a ready effect, the same availability checks again and then the skill
 * mediator. Its outcome is kept per skill id in _skillFromScriptResults, which moves from Waiting
 * to Hit or NoHit and can be polled by scripts.
 */
#include <algorithm>

#include "battle/enemies/EnemyController.h"
#include "battle/flow/BattleMediators.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/BattleFormula.h"
#include "battle/units/BattleUtility.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/SkillRows.h"
#include "framework/core/TimeEx.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/ElementResources.h"
#include "platform/math/Random.h"
#include "platform/math/Rounding.h"
#include "ui/effects/EffectManager.h"
#include "world/buffs/BuffContainer.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// What scripts and stagings make an enemy do: flee, call its children, use a skill.
namespace game::battle {

// ---- Escape

void EnemyController::SetEscapePosition(std::optional<Vector3> position) {
    // The field keeps the position as it was asked for, while the AI gets the corrected one. If no
    // standing position is found, the AI gets the original. An empty position is passed on to
    // both.
    EscapePosition = position;
    if (position) {  // things may have been put there: it runs to where it can stand
        position = InGameNavMeshHelper::Enemy().CalcStandingPosition(*position).value_or(*position);
    }
    EnemyAIController()->SetEscapePosition(position);
}

// From now on it lives there.
void EnemyController::OnEscaped() {
    EnemyAIController()->SetEscapePosition({});
    EnemyAIController()->SetHomePositionCurrentPosition();
    SetSpawnPosition({});
    // The speed layer is released only on arrival, since it belongs to the flight. The turn below
    // is not awaited, so the caller goes on at once.
    DisposeAndNull(_autoRelease_SpeedLayer);
    TurnAround().Forget();
}

Task<> EnemyController::TurnAround() {
    const auto start = GetTransform()->Rotation().EulerAngles();
    const float turn = Random::Range(0, 2) == 0 ? 180.0f : -180.0f;
    for (float time = 0; time < 1;) {
        // Doubling the frame time makes the half turn last half a second. The cap lets it end
        // exactly at 180 degrees: from 0.9 with a frame of 0.1 s the sum would be 1.1, and the
        // enemy would turn too far.
        time = std::min(time + TimeEx::GameDeltaTime() * 2, 1.0f);
        MoveCharacterModule().SetMoveRotation(Quaternion::Euler(start.x, start.y + turn * time, start.z));
        co_await GetAppTask().Yield();
    }
}

Task<> EnemyController::EscapeFromMap(Vector3 basePosition, float distance, float velocity) {
    if (const auto buffs = BuffModuleIfCreated()) {
        // Buffs are dropped before it flees, except those flagged to outlast death.
        buffs->UnregisterBuffMatch([](const world::BuffContainer_Base& container) {
            return !container.IsFlag(world::BuffFlag::KeepDead);
        });
    }
    const auto task = GetAppTask();
    // A small random delay for each, so that children sent away together do not all jump in the
    // same frame.
    co_await task.DelaySecond(Random::Range(0.0f, 0.15f), TimeMode::GameTime);
    const auto motion = MotionPresenter();
    // Without a motion presenter both motions are skipped, but the smoke and the run still happen.
    if (motion) co_await motion->WaitPlayMotion(AnimationParam::AnimatorHash_Jump, 0, 0.9f);
    ui::EffectManager::GetInstance()->PlayForget(
        ui::EffectType::Game, "Field_Smoke", GetTransform()->Position(), {},
        ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(FieldElement())}));
    if (motion) co_await motion->WaitPlayMotion(AnimationParam::AnimatorHash_Dash);

    // RunAway writes the position directly, so the navigation agent must be off before it starts,
    // or the two would compete for the transform. The handle sits in a field, so it is not tied to
    // the end of this coroutine.
    SetDispose(_autoRelease_NavMesh_DisableAgent, NavMeshController()->AutoReleaseDisableAgent());
    co_await RunAway(basePosition, distance, velocity);
}

// To the left or to the right, away from the base.
Task<> EnemyController::RunAway(Vector3 basePosition, float distance, float velocity) {
    const auto ignoreRotation = AutoReleaseIgnoreMoveRotation();
    const auto transform = GetTransform();
    const auto start = transform->Position();
    // The sign of a cross product on the ground tells on which side of the line from the origin to
    // the base it stands. With the base at (0, 0, 1) and the enemy at (-2, 0, 1) the result is 1 *
    // -2 - 0 * 1 = -2, so it runs towards negative x.
    const bool isLeft = basePosition.z * start.x - basePosition.x * start.z < 0;
    const Vector3 way{isLeft ? -distance : distance, 0, 0};
    transform->SetRotation(Quaternion::LookRotation(way));
    UpdateMoveEffect(true);
    for (float time = 0; time < 1;) {
        // velocity is the share of the way covered per second, not metres: with 2, any distance
        // takes half a second. It must be above zero, or the loop would not end.
        time = std::min(time + TimeEx::GameDeltaTime() * velocity, 1.0f);
        transform->SetPosition(start + way * time);
        // No wait after the last step, so the caller continues in the frame of arrival.
        if (time < 1) co_await GetAppTask().Yield();
    }
    ignoreRotation->Dispose();
}

// One that is destroyed on its way keeps nobody waiting.
static Task<> UntilGone(Task<> escape) {
    try {
        // Only cancellation is swallowed. Any other exception still reaches WhenAll and the boss's
        // coroutine.
        co_await std::move(escape);
    } catch (const OperationCanceledException&) {
    }
}

Task<> EnemyController::ChildrenEscapeFromMap(Vector3 basePosition, float distance, float velocity) {
    if (!IsBoss()) co_return;
    std::vector<Task<>> escapes;
    for (const auto& child : _childEnemys) {
        if (child) escapes.push_back(UntilGone(child->EscapeFromMap(basePosition, distance, velocity)));
    }
    co_await GetAppTask().WhenAll(std::move(escapes));
    // Loops over a copy, so that a death which changes the boss's list cannot break the loop. Each
    // child is tested again because it may have been destroyed during the run.
    for (const auto& child : std::vector(_childEnemys)) {
        if (child) child->DeadEnd();
    }
}

// ---- Children

void EnemyController::UpdateChildren() {
    // Drops pointers to children that are gone already, and destroys the objects of those that
    // still exist but are no longer valid.
    std::erase_if(_childEnemys, [](const Ptr<EnemyController>& child) {
        if (child && !child->IsInvalid()) return false;
        if (child) platform::Destroy(child->GetSceneObject());
        return true;
    });
    // The timer stands still while the enemy is dead or has its full number of children. If 0.5 s
    // were left when the limit was reached, 0.5 s are still left when a place becomes free.
    if (IsDead() || GetSummonedNumber() >= GetMaxSummon()) return;
    _summonIntervalTimer -= TimeEx::GameDeltaTime();
    if (_summonIntervalTimer > 0) return;
    _summonIntervalTimer = SUMMON_INTERVAL_TIME;
    // This only gives permission to summon. No child is made here.
    SetEnemyStateFlag(EnemyStateFlag::CanSummoned, true);
}

// ---- Skills of scripts

static const data::Skill& SkillOf(const std::string& skillId) {
    // The id must belong to a row, since the row is returned by reference.
    return *data::Master<data::SkillMasterData>().Get(skillId);
}

void EnemyController::PrepareSkillFromScript(const std::string& skillId) {
    if (const auto skills = SkillMediator(); skills && !skillId.empty())
        skills->RegisterSkill(this, SkillOf(skillId));
}

bool EnemyController::IsInReach(const data::Skill& skill, const Vector3& waypoint) const {
    // A sum of zero or less means no limit. With a length of 5 and a variable part of 2, a
    // waypoint exactly 7 away is still in reach.
    const float reach = skill.SelectableLength + skill.VariableMax;
    return reach <= 0 || (waypoint - TargetPosition()).Magnitude() <= reach;
}

Task<> EnemyController::UseCharacterSkillFromScript(std::string skillId, Vector3 waypoint, float timingRate,
                                                    std::function<void(bool)> onCompletedAction,
                                                    std::optional<float> preEffectTime) {
    const auto& skill = skillId.empty() ? Skill() : SkillOf(skillId);
    const auto skills = SkillMediator();
    const auto complete = [&](bool isStarted) {
        if (onCompletedAction) onCompletedAction(isStarted);
    };
    if (skill.IsEmpty() || !skills) {
        complete(false);
        co_return;
    }
    // A lambda because the answer is needed twice, before and after the ready effect, and can
    // change in between.
    const auto isAvailable = [&] { return !skills->IsIgnoreSkillExecution() && IsSkillAvailable(); };
    const auto refuse = [&] {
        // Stored under the id of the skill itself, as skillId is empty when the enemy's own skill
        // is meant.
        _skillFromScriptResults[skill.SkillId] = SkillFromScriptResultType::NoHit;
        complete(false);
    };
    const bool isWaiting = GetSkillFromScriptResult(skill.SkillId) == SkillFromScriptResultType::Waiting;
    if (!isAvailable() || !IsInReach(skill, waypoint) || isWaiting) {
        refuse();
        co_return;
    }

    IgnoreAssemble();
    // Set before the first wait, so that a script polling meanwhile sees an open result and a
    // second use of this skill is refused.
    _skillFromScriptResults[skill.SkillId] = SkillFromScriptResultType::Waiting;
    MoveStrategyParam_AimToPoint aim;
    aim.lookAtPoint = waypoint;
    EnemyAIController()->AddPriorityMoveStrategy(CreateStrategy<MoveStrategy_AimToPoint>(aim));
    // One second if nothing is given. Zero or less skips the effect, and the skill is launched
    // without any wait.
    if (const float seconds = preEffectTime.value_or(1); seconds > 0) co_await ShowSkillReady(seconds);
    if (!isAvailable()) {
        // Without this the result would stay at Waiting, and later uses of the skill would be
        // refused. The reach is not tested a second time.
        refuse();
        DisposeAndNull(_ignoreAssembleOnSkill);
        co_return;
    }
    ExecuteSkillFromScript(skill, waypoint, timingRate, onCompletedAction);
    // Reports the launch, not the end. The same callback also went along with the skill, so it can
    // be called again.
    complete(true);
}

void EnemyController::ExecuteSkillFromScript(const data::Skill& skill, const Vector3& waypoint,
                                             float timingRate,
                                             const std::function<void(bool)>& onCompletedAction) {
    const auto& id = skill.SkillId;
    // The pointer and the id are captured as copies: the callback can run long after this method
    // has returned, when the enemy may be gone.
    const auto settle = [self = Ptr<EnemyController>(this), id](bool isHit) {
        if (!self) return;
        self->_skillFromScriptResults[id] =
            isHit ? SkillFromScriptResultType::Hit : SkillFromScriptResultType::NoHit;
    };
    // A skill that fails before it begins never says whether it hit.
    const auto onCompleted = [self = Ptr<EnemyController>(this), id, settle,
                              onCompletedAction](bool isCompleted) {
        if (!isCompleted && self && self->GetSkillFromScriptResult(id) == SkillFromScriptResultType::Waiting)
            settle(false);
        if (onCompletedAction) onCompletedAction(isCompleted);
    };
    // Each skill keeps its own selector, made at its first use. The current index goes to this
    // use, and the next one is chosen only afterwards.
    auto& selector = _skillSelectSequenceInfos.try_emplace(id, skill).first->second;
    SkillMediator()->ExecuteSkillFromScript(this, skill, waypoint, timingRate, onCompleted, settle,
                                            selector.CurrentIndex());
    selector.SelectSequenceIndex();
}

// It stands, glows and is heard, until something keeps it from the skill.
Task<> EnemyController::ShowSkillReady(float seconds) {
    const auto lock = LockOnExecuting({true, SkillFlag::SuperArmor, SkillSequenceType::Skill});
    // Releases the lock however the coroutine ends, also when it is cancelled during a wait.
    const auto end = OnRelease([lock] {
        if (lock) lock->Dispose();
    });
    const auto effect = co_await BattleUtility::PlaySkillReadyEffect(this, ui::EffectType::Object);
    PlaySe("ing_skill_activation");
    // Counted from after the effect has been loaded, so loading does not shorten the display. At
    // game time 10 with one second to show, it ends at 11 at the latest.
    const float until = TimeEx::GameTime() + seconds;
    co_await GetAppTask().WaitUntil([&] {
        return TimeEx::GameTime() >= until || !effect || !effect->Main_IsPlaying() ||
               SkillMediator()->IsIgnoreSkillExecution() ||
               IsCharacterStateFlag(CharacterStateFlag::IgnoreUseSkill) || IsDead();
    });
    if (effect) effect->Stop(false, true);
}

EnemyController::SkillFromScriptResultType EnemyController::GetSkillFromScriptResult(
    const std::string& skillId) const {
    const auto found = _skillFromScriptResults.find(skillId.empty() ? Skill().SkillId : skillId);
    // A skill that was not used yet counts as NoHit, so the two cannot be told apart here.
    return found == _skillFromScriptResults.end() ? SkillFromScriptResultType::NoHit : found->second;
}

int EnemyController::GetSkillCoolTimeScript() {
    static const auto s_formula = SkillCoolTimeFormulaParam::EnemyFormulaParam();
    const auto base = static_cast<float>(EnemyMaster().SkillCoolTime);
    const float buffed = BuffSkillCoolTimeCalculator::CalcBuffSkillCoolTimeValue(*this, base);
    const float time = SkillCoolTimeFormula::SkillCoolTimeWithoutSpeed(s_formula, buffed, base);
    // Halves go to the even number, so 2.5 becomes 2 and 3.5 becomes 4. At least 1 is returned:
    // 0.4 rounds to 0 and is raised to 1.
    return std::max(ToInt(RoundHalfToEven(time)), 1);
}

float EnemyController::GetSkillCircleRangeRadiusScript() const { return Skill().CircleRangeRadius(); }

void EnemyController::SetLockingTargetScript(const Vector3& position) {
    const auto direction = position - GetTransform()->Position();
    // A zero vector has no direction to look in, so an enemy already at the point keeps its
    // rotation.
    if (direction != Vector3()) SetRotation(Quaternion::LookRotation(direction));
}

}  // namespace game::battle
