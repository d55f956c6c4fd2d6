/*
 * Resolves attacks and stages the turning points of a battle. Attacks wait in a queue until
 * UpdateScene; each then passes through notification, covering, damage calculation, the receiver's
 * OnDamage, logging and the combo count. Listeners put on characters during setup record deaths
 * and, for a boss, start the staging of its appearance and end, which runs in detached tasks.
 * SetupInterface, Initialize and PostInitialize have to come before attacks are resolved, because
 * the logger and notification they store are used without a null test. Special skill cut-ins have
 * their own queue and play one after another.
 */
#include "battle/units/BattleManager.h"

#include <algorithm>

#include "battle/ai/AIController.h"
#include "battle/enemies/EnemyController.h"
#include "battle/field/FieldObject.h"
#include "battle/flow/SceneNotice.h"
#include "battle/skills/HitTrace.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/Character.h"
#include "battle/units/PartyGauges.h"
#include "battle/units/Staging.h"
#include "data/master/ConstAccessors.h"
#include "framework/core/ScopeEnd.h"
#include "platform/math/Random.h"
#include "platform/task/Waits.h"
#include "ui/effects/EffectManager.h"
#include "world/common/GameUtility.h"

namespace game::battle {

using data::BuffConstants;
using EffectType = BuffConstants::BuffEffectType;
using world::EventListenerHelper;
using world::EventPayload;
using world::EventSubscribeType;

void BattleManager::SetupInterface(Ptr<IInGameMediator>, Ptr<ISkillMediator> skillMediator,
                                   Ptr<InGameLogger> inGameLogger) {
    _skillMediator = std::move(skillMediator);
    _inGameLogger = std::move(inGameLogger);
}

Task<> BattleManager::Initialize() {
    _heavilyDamageThreshold = _mstConst->GetValueFloat(data::MstConstKeyDef::HEAVILY_DAMAGE_THRESHOLED);
    const auto physical = std::make_shared<PhysicalAttackCalculator>(_randomizer);
    // The DamageType beside each calculator steers the later steps: Attack and Buff share a
    // formula, but only HP goes on to combo, critical and reduction. An action type absent from
    // this table strikes only when its entry brings its own damage, and then nobody can cover it.
    _attackCalculators = {{AttackActionType::Attack, {physical, DamageType::HP}},
                          {AttackActionType::Heal, {std::make_shared<HealCalculator>(), DamageType::Heal}},
                          {AttackActionType::Buff, {physical, DamageType::Buff}},
                          {AttackActionType::RemoveBuff, {physical, DamageType::RemoveBuff}}};
    co_return;
}

Task<> BattleManager::PostInitialize(Ptr<IDamageUIPresenter> damageUIPresenter,
                                     Ptr<IBattleAttackNotification> battleAttackNotification,
                                     Ptr<IBattlePresentationMediator> battlePresentationMediator,
                                     data::MapBgmPath bgmPath) {
    // All four are stored before the wait below, so they are in place while the presenter is still
    // being prepared.
    _damageUIPresenter = std::move(damageUIPresenter);
    _battleAttackNotification = std::move(battleAttackNotification);
    _battlePresentationMediator = std::move(battlePresentationMediator);
    _mapBgmPath = std::move(bgmPath);
    if (const auto presenter = GetBattleDirectionPresenter()) {
        co_await presenter->PostInitialize(
            {_underWindowPresenter, _upperWindowPresenter, _bossStatusPresenter, _battlePresentationMediator,
             _globalBattleResourceSource, _battleResourceSource, _bgmPlayer, _uiBlur});
    }
}

// Null means a battle without staging; boss death and game clear then set their end flags at once.
Ptr<IBattleDirectionPresenter> BattleManager::GetBattleDirectionPresenter() const {
    return _battleDirectionPresenter ? _battleDirectionPresenter->SafeGet() : nullptr;
}

void BattleManager::AddCoin(int count) {
    if (count > 0) _inGameLogger->AddCoin(count);
}

template <class F>
void BattleManager::TellSides(F&& f) {
    // The enemy side is optional and hears first; the player side is required.
    if (_enemyNotification) f(*_enemyNotification);
    f(*_playerNotification);
}
void BattleManager::NoticeInGameEnd() {
    TellSides([](IBattleManagerNotification& side) { side.OnInGameEnd(); });
}

Ptr<BaseCharacterController> BattleManager::LastAttackPlayer() const {
    // One branch is nullptr, so the conditional makes a new value, which the const reference keeps
    // alive to the end of the method. The result is null before a boss has died and when its last
    // blow came from no user character.
    const auto& attacker = BossDyingInfo ? BossDyingInfo->Attacker : nullptr;
    return attacker && attacker->IsUserCharacter() ? attacker->GetCharacterController() : nullptr;
}

void BattleManager::CancelBattleActionAll(bool cancelSkillImmediately) {
    // Requests go first, so that the cut-in being cancelled finds no next one to play. Attacks are
    // cleared last, which also drops those queued while skills are cancelled.
    _specialSkillRequests.clear();
    _specialSkillCutIn.Cancel();
    if (_skillMediator) _skillMediator->CancelAll(cancelSkillImmediately);
    ClearAttackEntries();
}

// ---- The queue

void BattleManager::Attack(AttackerInfo attacker, AttackAction action, std::optional<DamageParam> damage) {
    // ExecuteAttackEntry tests this again, since an attacker can become invalid before UpdateScene
    // gets to the entry.
    if (IsNullOrInvalidAttacker(attacker)) return;
    _attackEntryQueue.push_back({std::move(attacker), std::move(action), std::move(damage)});
}

// Attacks that come meanwhile are resolved too.
void BattleManager::ClearAttackEntries() {
    // Both are reset together: an index left at 3 over an empty queue would skip the next three
    // attacks.
    _attackEntryQueue.clear();
    _nextAttackEntry = 0;
}
void BattleManager::UpdateScene() {
    // The size is read anew each round. With two entries, the first of which queues a third, the
    // loop runs three times.
    while (_nextAttackEntry < _attackEntryQueue.size()) {
        // Moved to a local because resolving it may add to the queue or clear it, and a reference
        // to the element could then dangle.
        const auto entry = std::move(_attackEntryQueue[_nextAttackEntry++]);
        ExecuteAttackEntry(entry);
    }
    ClearAttackEntries();
}

void BattleManager::ExecuteAttackEntry(const AttackEntry& entry) {
    if (IsNullOrInvalidAttacker(entry.Attacker)) return;
    const auto& action = entry.Action;
    const auto trace =
        action.ActionType == AttackActionType::Attack ? action.SkillParam.SkillHitTraceObject : nullptr;
    // Covers the early return below: a NotificationOnly attack strikes nobody and gets no
    // OnPostAttack, yet its trace still has to be closed.
    const ScopeEnd completeTrace([&] {
        if (trace) trace->Dispose();
    });
    if (!action.IsFlag(AttackActionFlag::IgnoreNotification)) _battleAttackNotification->OnPreAttack(entry);
    if (action.IsFlag(AttackActionFlag::NotificationOnly)) return;

    // Declared before finish, which refers to it and runs when the scope is left.
    Outcome outcome;
    // Guards run in reverse order, so this one closes the trace before FinishAttack, and
    // completeTrace then calls Dispose once more.
    const ScopeEnd finish([&] {
        if (trace) trace->Dispose();
        FinishAttack(entry, outcome);
    });
    StrikeAll(entry, trace.get(), outcome);
}

void BattleManager::StrikeAll(const AttackEntry& entry, SkillHitTraceObject* trace, Outcome& outcome) {
    const auto* calculator = GetCalculator(entry.Action.ActionType);
    // The cast cuts toward zero, so 0.9 counts as nothing and 1.2 does not. Without the flag even
    // a hit of 0 goes through.
    const auto isNothing = [&](const data::MultiValue& damage) {
        return entry.Action.IsFlag(AttackActionFlag::SkipZeroDamage) &&
               static_cast<int64_t>(damage.DoubleValue) == 0;
    };
    for (const auto& receiver : entry.Action.Receivers) {
        if (!receiver || !receiver->IsValidReceiver()) continue;
        const auto covering = ResolveCoveringReceiver(entry, receiver);
        // Damage brought by the entry is used as it stands, without combo, critical or reduction,
        // though it can still be redirected to whoever covers.
        const auto damage = entry.Damage ? entry.Damage
                            : calculator ? CalculateDamage(entry, *calculator, covering, trace)
                                         : std::nullopt;
        if (!damage || isNothing(damage->Value)) continue;
        // The covered receiver gets a notice of 0 whose result is neither counted nor logged. It
        // comes after the checks above, so a skipped hit is not announced.
        if (covering.isCovered) {
            const DamageParam notice{DamageType::CoveringReceive, 0, false, false, {CoveringRole::Receiver}};
            receiver->OnDamage(entry.Attacker, notice, entry.Action, _damageUIPresenter);
        }
        const auto result =
            covering.receiver->OnDamage(entry.Attacker, *damage, entry.Action, _damageUIPresenter);
        CountHit(entry, covering.receiver, *damage, result, trace, outcome);
    }
}

const BattleManager::CalculatorInfo* BattleManager::GetCalculator(AttackActionType type) const {
    const auto found = _attackCalculators.find(type);
    return found == _attackCalculators.end() ? nullptr : &found->second;
}

// What a hit takes: the formula's damage, more for a combo, a critical hit or a sleeping receiver, less what
// he is protected by.
std::optional<DamageParam> BattleManager::CalculateDamage(const AttackEntry& entry,
                                                          const CalculatorInfo& info,
                                                          const Covering& covering,
                                                          SkillHitTraceObject* trace) const {
    const auto& action = entry.Action;
    const auto* attackerStatus =
        action.StatusParam.Status ? action.StatusParam.Status.get() : entry.Attacker->Status();
    // The formula reads covering.status, which may still be that of the covered receiver, while
    // the luck below belongs to the one who takes the hit.
    auto damage = info.Calculator->CalculateDamage(attackerStatus, covering.status, action.RateParam.Rate());
    const auto* receiverStatus = covering.receiver->QueryObjectStatus();
    const auto luck = [](const data::IBaseObjectStatus* status) {
        return status ? static_cast<float>(status->Luck()) : 0;
    };
    const float chance = BattleFormula::CriticalFormula(action.SkillParam.Critical, luck(attackerStatus),
                                                        luck(receiverStatus));
    bool isCritical = false;
    if (info.DamageType == DamageType::HP) {
        // Bonuses are added up and applied once: a combo rate of 1.2, a critical hit and sleep
        // give 1 + 0.2 + 0.5 + 0.15 = 1.85, so 1000 becomes 1850, not the 2070 of multiplying
        // them. A combo rate below 1 adds nothing.
        double multiplier = 1;
        if (const auto combo = entry.Attacker->ComboProcessor())
            multiplier += std::max(combo->CreateComboRate().Rate() - 1, 0.0f);
        // The chance is in percent: 25 passes for draws up to 25, and 100 passes for every draw.
        isCritical = chance >= Random::Range(0.0f, 100.0f);
        if (isCritical) {
            multiplier += 0.5;
            if (trace) trace->RecordCritical();
        }
        const auto buffs = covering.receiver->QueryBuffModule();
        if (buffs && buffs->FindBuffExists_EffectType(EffectType::Condition_Sleep)) multiplier += 0.15;
        damage = damage * data::MultiValue(multiplier);
        if (buffs && buffs->FindBuffExists_EffectType(EffectType::Damage_Reduction)) {
            // Worked out from the damage already raised. A reduction of 300 leaves 1550 of 1850;
            // one of 2000 leaves 0 and not a negative value.
            const auto reduction = buffs->CalculateBuffValue(EffectType::Damage_Reduction, damage);
            damage = data::MultiValue(std::max(damage.DoubleValue - reduction.DoubleValue, 0.0));
        }
    }
    return DamageParam{info.DamageType,
                       damage,
                       isCritical,
                       IsHeavilyDamage(info.DamageType, *covering.receiver, damage),
                       {covering.isCovered ? CoveringRole::Owner : CoveringRole::None}};
}

// Measures the final damage as a share of max HP, and reaching the threshold is enough: were it
// 0.25, 500 of 2000 would be heavy and 499 not. Other damage types leave status null and give
// false, and the test of max HP keeps zero out of the division.
bool BattleManager::IsHeavilyDamage(DamageType damageType, const IAttackReceiver& receiver,
                                    const data::MultiValue& damage) const {
    const auto* status = damageType == DamageType::HP ? receiver.QueryObjectStatus() : nullptr;
    return status && status->MaxHP() >= 1 &&
           static_cast<float>(damage.DoubleValue / static_cast<double>(status->MaxHP())) >=
               _heavilyDamageThreshold;
}

// Somebody who covers the receiver takes the hit, unless it comes from his own side.
BattleManager::Covering BattleManager::ResolveCoveringReceiver(const AttackEntry& entry,
                                                               const Ptr<IAttackReceiver>& receiver) const {
    Covering covering{receiver, receiver->QueryObjectStatus(), false};
    const auto owner = receiver->TryGetCoveringOwner();
    const auto target = owner ? ValidTarget(owner->CoveringOwner()) : nullptr;
    const auto ownerReceiver = target ? target->QueryAttackReceiver() : nullptr;
    const auto* info = GetCalculator(entry.Action.ActionType);
    // Whoever covers must be a valid receiver and not the receiver himself, who would otherwise
    // get both the notice and the hit.
    if (!ownerReceiver || ownerReceiver == receiver || !ownerReceiver->IsValidReceiver() || !info ||
        entry.Attacker->IsSameTeam(target)) {
        return covering;
    }
    const auto flags = owner->EffectTypeFlag();
    // Heal and RemoveBuff match neither case, so they stay with the receiver whatever the flags
    // say.
    const bool coversDamage =
        info->DamageType == DamageType::HP && HasAny(flags, CoveringEffectTypeFlag::Damage);
    const bool coversBuff =
        info->DamageType == DamageType::Buff && HasAny(flags, CoveringEffectTypeFlag::Buff);
    if (!coversDamage && !coversBuff) return covering;
    covering.receiver = ownerReceiver;
    covering.isCovered = true;
    // Otherwise the damage is worked out from the covered receiver's status and only then dealt to
    // the owner.
    if (coversDamage && owner->StatusTargetType() == CoveringStatusTargetType::Owner)
        covering.status = ownerReceiver->QueryObjectStatus();
    return covering;
}

void BattleManager::CountHit(const AttackEntry& entry, const Ptr<IAttackReceiver>& receiver,
                             const DamageParam& param, const DamageResult& result, SkillHitTraceObject* trace,
                             Outcome& outcome) {
    // Normal attacks stay out of the outcome, so they raise neither combo nor tension in
    // FinishAttack.
    if (entry.Action.SkillParam.SkillSequenceType != SkillSequenceType::NormalAttack && result.IsHit()) {
        if (result.DamageType == DamageType::HP) {
            outcome.total = BattleUtility::CountTotalDamage(
                outcome.total, world::GameUtility::GetDamageFromMultiValue(result.Value));
            if (result.IsDead && trace) trace->RecordDead();
        }
        ++outcome.hitCount;
    }
    const auto character = Cast<BaseCharacterController>(receiver);
    if (character) {
        _skillEffectLogger->AddDamageLog(entry.Attacker, character, param, result, entry.Action,
                                         _timer->ElapsedTime());
    }
    const auto logger = entry.Attacker->AttackDamageLogger();
    // What an attacker does to himself is not credited to him as dealt damage.
    if (logger && !entry.Attacker->IsSameCharacter(character))
        logger->AddAttackDamage(entry.Attacker, param, result);
}

void BattleManager::FinishAttack(const AttackEntry& entry, const Outcome& outcome) {
    const auto& action = entry.Action;
    const auto combo = entry.Attacker->ComboProcessor();
    // CountHit also counts landed heals and buffs, so the action type has to be tested before the
    // combo rises.
    const bool countsAsHit = action.ActionType != AttackActionType::Heal &&
                             action.ActionType != AttackActionType::Buff &&
                             action.ActionType != AttackActionType::RemoveBuff;
    if (!action.IsFlag(AttackActionFlag::IgnoreComboCount) && countsAsHit && combo && outcome.hitCount != 0) {
        // Comes before MaxComboCount is read, so the log gets the new peak. A special skill raises
        // the combo but not the gauge; three hits of another skill pass 3 to it.
        combo->AddComboCount(outcome.hitCount, outcome.total);
        _inGameLogger->SetComboCount(combo->MaxComboCount());
        const auto gauge = entry.Attacker->TensionGaugeReceiver();
        if (gauge && action.SkillParam.SkillSequenceType != SkillSequenceType::SpecialSkill) {
            gauge->AddTensionNum(static_cast<float>(outcome.hitCount),
                                 GameConfigParam::TensionUpwardType::EnemyAttack);
        }
    }
    // Sent last, so listeners find combo and gauge already updated.
    if (!action.IsFlag(AttackActionFlag::IgnoreNotification)) _battleAttackNotification->OnPostAttack(entry);
}

// ---- Who appears and who dies

void BattleManager::OnInitializedPlayer(const Ptr<BaseCharacterController>& player) {
    // The payload may hold no attacker or an empty one; the death is then logged with null in that
    // place.
    player->AddEventListener({EventSubscribeType::Character_DeadStart, {}},
                             EventListenerHelper::Func([this, player](const EventPayload& payload) {
                                 _battleStatusLogger->AddAndUpdateCharacter(*player);
                                 const auto* attacker = payload.Value<AttackerInfo>();
                                 _inGameLogger->AddAttackerAndDeadUserCharacter(
                                     attacker && *attacker ? (*attacker)->GetCharacterController() : nullptr,
                                     player);
                             }));
}

namespace {

// Sets the last blow alone against the full base HP, not against what was left. With 1000 HP a
// blow of 1200 passes and one of 900 does not. For type Heal the sign is turned, so -1200 passes
// as 1200.
bool IsOneHit(const BaseCharacterController& boss) {
    const auto& dying = boss.DyingInfo;
    if (!dying || (dying->AttackAction.ActionType != AttackActionType::Attack &&
                   dying->AttackAction.ActionType != AttackActionType::Heal)) {
        return false;
    }
    const auto amount = static_cast<int64_t>(dying->Param.Value.DoubleValue);
    return (dying->Param.Type == DamageType::Heal ? -amount : amount) >= boss.BaseStatus().MaxHP();
}

}  // namespace

void BattleManager::OnInitializedEnemy(const Ptr<BaseCharacterController>& enemy,
                                       const Ptr<EnemyGroupController>& group, const EnemyInfo& info) {
    // Captured by value, because the listener runs after the references passed to this method may
    // be gone.
    enemy->AddEventListener({EventSubscribeType::Character_DeadStart, {}},
                            EventListenerHelper::Func([this, enemy, group, info] {
                                // Recorded before OnBossDeadStart tells both sides of the end, so
                                // the boss's numbers are in the log by then.
                                _battleStatusLogger->AddAndUpdateCharacter(*enemy);
                                if (info.IsEscape) _inGameLogger->SetupIsEscapeEnemyDestroyed();
                                if (!info.IsBoss) return;
                                if (IsOneHit(*enemy)) _inGameLogger->SetupIsBossOneHitKnockOut();
                                OnBossDeadStart(enemy, group);
                            }));
    if (!info.IsBoss) return;
    if (const auto boss = Cast<EnemyController>(enemy)) boss->SetAutoReleaseBossHiddenFlag();
    enemy->AddEventListener({EventSubscribeType::Character_ChangeTarget, {}},
                            EventListenerHelper::Func([this, enemy, group](const EventPayload& payload) {
                                if (const auto* change = payload.Value<AIChangeTargetInfo>())
                                    OnBossChangeTarget(enemy, group, *change);
                            }));
}

// It appears when it first sees somebody.
void BattleManager::OnBossChangeTarget(const Ptr<BaseCharacterController>& enemy,
                                       const Ptr<EnemyGroupController>& group,
                                       const AIChangeTargetInfo& info) {
    const auto presenter = GetBattleDirectionPresenter();
    // Only a step from no target to a valid one goes on: none to A does, A to B and A to none do
    // not.
    if (info.Old.IsValid() || !info.New.IsValid() || !presenter || presenter->IsAlreadyAppeared(group))
        return;
    NotifyScenes(BattleNearEndAreaEvent{true});
    TellSides([&](IBattleManagerNotification& side) { side.OnStartBossBattleDemo(enemy, group); });
    if (_tutorialTrigger->IsIntroduction()) {
        NotifyScenes(IntroductionTutorial_BattleEndInfo());
        return;
    }
    StageBossAppearance(enemy, group).Forget();
}

// The pointers are taken by value because the caller lets the task go with Forget. They are copied
// into the coroutine, where references could outlive what they refer to.
Task<> BattleManager::StageBossAppearance(Ptr<BaseCharacterController> enemy,
                                          Ptr<EnemyGroupController> group) {
    const auto presenter = GetBattleDirectionPresenter();
    if (!_timer->IsStartedTimer()) {  // it stands where the crew lands, which comes first
        co_await wait::Until([this] { return _timer->IsStartedTimer(); }, LoopTiming::Update,
                             GetCancellationToken());
        // Asked again, because the group may have appeared during the wait.
        if (presenter->IsAlreadyAppeared(group)) co_return;
    }
    _timer->Pause();
    co_await GoOnAfter(presenter->BossAppearance(enemy, group, _mapBgmPath.BossBgm), [this] {
        // The timer was paused for the staging and has to run again before the boss battle is
        // started on it.
        _timer->Resume();
        NotifyScenes(IntroductionTutorial_BossBattleStart());
        _timer->StartBossBattle();
    });
}

void BattleManager::OnBossDeadStart(const Ptr<BaseCharacterController>& enemy,
                                    const Ptr<EnemyGroupController>& group) {
    // Set before the notice goes out, so that LastAttackPlayer can already answer whoever asks
    // during OnInGameEnd.
    BossDyingInfo = enemy ? enemy->DyingInfo : nullptr;
    NoticeInGameEnd();
    StageBossDeath(enemy, group).Forget();
}

Task<> BattleManager::StageBossDeath(Ptr<BaseCharacterController> enemy, Ptr<EnemyGroupController> group) {
    // Handed to both the presenter and GoOnAfter, so it may run twice; setting a flag bears that,
    // and anything added here must too.
    const auto endAction = [this] { _isDestroyBoss = true; };
    _timer->Pause();
    _timer->EndBossBattle();
    NotifyScenes(IntroductionTutorial_BossBattleEnd());
    const auto presenter = GetBattleDirectionPresenter();
    if (!presenter) co_return endAction();
    co_await GoOnAfter(presenter->BossDeadStart(enemy, group, endAction, GetCancellationToken()), endAction);
}

void BattleManager::OnHitGameClearItem(const Ptr<FieldObjectController>& item) {
    NoticeInGameEnd();
    StageGameClear(item).Forget();
}
Task<> BattleManager::StageGameClear(Ptr<FieldObjectController> item) {
    // Works like StageBossDeath with a flag of its own, but leaves the timer alone.
    const auto endAction = [this] { _isDestroyItem = true; };
    const auto presenter = GetBattleDirectionPresenter();
    if (!presenter) co_return endAction();
    co_await GoOnAfter(presenter->GameClearStart(item, GetCancellationToken()), endAction);
}

// ---- Cut-ins of special skills

void BattleManager::ShowSpecialSkillCutIn(CharacterGroupFlag characterGroupFlag,
                                          std::function<Task<>()> onExecuteSkill,
                                          std::function<bool()> isValid) {
    _specialSkillRequests.push_back({characterGroupFlag, std::move(onExecuteSkill), std::move(isValid)});
    // One runner plays them all: while it is busy, a new request just joins the queue and the loop
    // picks it up.
    if (_specialSkillCutIn.IsRunning()) return;
    AsyncFlow::CancellableTaskRun(
        _specialSkillCutIn, [this](CancellationToken token) { return PlaySpecialSkillCutIns(token); },
        GetCancellationToken());
}

Task<> BattleManager::PlaySpecialSkillCutIns(CancellationToken token) {
    while (!_specialSkillRequests.empty()) {
        // Taken out before the wait, during which the queue may grow or be cleared.
        const auto request = std::move(_specialSkillRequests.front());
        _specialSkillRequests.pop_front();
        const auto presenter = GetBattleDirectionPresenter();
        // Validity is asked when the turn comes, not when the request was made. A request dropped
        // here is not passed to the presenter, nor is its Execute.
        if (!presenter || !request.IsValid()) continue;
        co_await presenter->ShowSpecialSkillCutIn(request.Flag, request.Execute);
        // Ends the loop after a cancel even if the presenter returned normally, so no further
        // request is played by this run.
        token.ThrowIfCancellationRequested();
    }
}

// ---- Out of focus

Task<> BattleManager::PlayDoF() {
    // The assignment below replaces the pointer, so an effect still playing has to be stopped
    // first.
    StopDoF();
    const auto effects = ui::EffectManager::GetInstance();
    if (effects) _dofEffect = co_await effects->Create(ui::EffectType::Game, "@DoF");
    if (_dofEffect) _dofEffect->Play();
}
void BattleManager::StopDoF() {
    // The field is emptied before Stop, so a second call finds null and does nothing.
    if (const auto effect = std::exchange(_dofEffect, nullptr)) effect->Stop();
}

}  // namespace game::battle
