/*
 * Takes in the attacks of a battle, turns them into damage, and runs the stagings for a boss, a
 * clear item and special skills. Attack hands an entry in and UpdateScene is the step that runs
 * once a frame. As the signatures chain, an entry goes from ResolveCoveringReceiver through
 * CalculateDamage to CountHit, and one Outcome carries the sums on to FinishAttack. Collaborators
 * come partly by injection and partly through SetupInterface, SetInterface and PostInitialize, so
 * a method that uses one of the latter needs the matching call first.
 */
#pragma once

#include <deque>
#include <map>

#include "battle/flow/BattleDirection.h"
#include "battle/flow/BattleMediators.h"
#include "battle/flow/InGameLogger.h"
#include "battle/units/BattleFormula.h"
#include "battle/units/BattleLoggers.h"
#include "battle/units/GameOverChecker.h"
#include "data/master/MapBgmPath.h"
#include "framework/async/AsyncFlow.h"
#include "ui/tutorial/ITutorialTrigger.h"

namespace game::data {
class MstConst;
}

namespace game::battle {

struct IBattleStatus {
    virtual ~IBattleStatus() = default;
    virtual Ptr<BaseCharacterController> LastAttackPlayer() const = 0;  // who killed the boss
};
struct IBattleNotification {
    virtual ~IBattleNotification() = default;
    virtual void NoticeInGameEnd() = 0;
};
struct IBattleSpecialSkillNotification {
    virtual ~IBattleSpecialSkillNotification() = default;
    // Cut-ins play one after the other; one that is no longer valid is left out.
    virtual void ShowSpecialSkillCutIn(CharacterGroupFlag characterGroupFlag,
                                       std::function<Task<>()> onExecuteSkill,
                                       std::function<bool()> isValid) = 0;
};

// Resolves all attacks of a battle, first come first served, once a frame; and lets the staging begin that
// its events call for.
class BattleManager : public CancellationComponent,
                      public Implements<IAttackMediator, IBattleStatus, IBattleEndChecker,
                                        IBattleNotification, IBattleSpecialSkillNotification> {
public:
    using DirectionPresenterGetter = LazyGetter<Ptr<IBattleDirectionPresenter>>;

    virtual void SetupInterface(Ptr<IInGameMediator> inGameMediator, Ptr<ISkillMediator> skillMediator,
                                Ptr<InGameLogger> inGameLogger);
    // Only the getter is stored, so the presenter itself need not exist yet when this is called.
    // Until then the optional member is empty.
    void SetInterface(DirectionPresenterGetter battleDirectionPresenterGetter) {
        _battleDirectionPresenter = std::move(battleDirectionPresenterGetter);
    }
    Task<> Initialize();
    Task<> PostInitialize(Ptr<IDamageUIPresenter> damageUIPresenter,
                          Ptr<IBattleAttackNotification> battleAttackNotification,
                          Ptr<IBattlePresentationMediator> battlePresentationMediator,
                          data::MapBgmPath bgmPath);

    // Characters are watched from the time they are ready.
    void OnInitializedPlayer(const Ptr<BaseCharacterController>& player);
    // The two flags are independent and both start as false, which describes an ordinary enemy.
    struct EnemyInfo {
        bool IsBoss = false;
        bool IsEscape = false;  // it came to run away
    };
    void OnInitializedEnemy(const Ptr<BaseCharacterController>& enemy, const Ptr<EnemyGroupController>& group,
                            const EnemyInfo& info);
    void OnHitGameClearItem(const Ptr<FieldObjectController>& item);

    void UpdateScene();
    // These three hooks are empty here, so a subclass overrides just the ones it needs and has no
    // base behaviour to call.
    virtual void OnGamePause() {}
    virtual void OnGameResume() {}
    virtual void OnUpdateGameSpeed() {}
    void InGameEnd() { CancelBattleActionAll(); }
    void OnExit() { CancelBattleActionAll(); }
    void CancelBattleActionAll(bool cancelSkillImmediately = true);  // also drops the waiting attacks

    // C++ takes a default argument from the static type, so the empty damage given here applies to
    // calls on a BattleManager, while a call through IAttackMediator uses what that interface
    // declares. An empty damage is not the same as a DamageParam of zero.
    void Attack(AttackerInfo attacker, AttackAction action, std::optional<DamageParam> damage = {}) override;
    Ptr<BaseCharacterController> LastAttackPlayer() const override;
    bool IsDestroyBoss() const override { return _isDestroyBoss; }
    bool IsDestroyItem() const override { return _isDestroyItem; }
    void NoticeInGameEnd() override;
    // Both callbacks are kept in a SpecialSkillRequest until the turn of the cut-in comes, so
    // whatever they capture must live that long.
    void ShowSpecialSkillCutIn(CharacterGroupFlag characterGroupFlag, std::function<Task<>()> onExecuteSkill,
                               std::function<bool()> isValid) override;

    // Reads straight through _inGameLogger, which must therefore be set before anyone asks for the
    // coins.
    int Coin() const { return _inGameLogger->Log().Coin; }
    void AddCoin(int count);
    Ptr<IInGameTimer> Timer() const { return _timer; }
    Ptr<IBattleDirectionPresenter> GetBattleDirectionPresenter() const;
    // Null until somebody assigns it. Holders share the object but cannot change it, since it is
    // const.
    std::shared_ptr<const DyingInfo> BossDyingInfo;

    // The background is out of focus meanwhile.
    Task<> PlayDoF();
    void StopDoF();

protected:
    Ptr<IBattlePresentationMediator> _battlePresentationMediator;

private:
    // The enum is written with its namespace because the member of the same name hides it inside
    // the struct.
    struct CalculatorInfo {
        std::shared_ptr<ICalculator> Calculator;
        battle::DamageType DamageType = battle::DamageType::HP;
    };
    // The status is a bare pointer that owns nothing, so a Covering is good for the hit at hand
    // and should not be stored.
    struct Covering {
        Ptr<IAttackReceiver> receiver;  // who takes the hit
        const data::IBaseObjectStatus* status = nullptr;
        bool isCovered = false;
    };
    // StrikeAll and CountHit take it by reference and add to it; FinishAttack gets it as const,
    // when the sums are complete.
    struct Outcome {  // of one attack
        int hitCount = 0;
        data::MultiValue total;
    };
    struct SpecialSkillRequest {
        CharacterGroupFlag Flag{};
        std::function<Task<>()> Execute;
        std::function<bool()> IsValid;
    };

    void ClearAttackEntries();
    // The entry comes by reference. One that points into _attackEntryQueue goes stale when a new
    // attack makes the vector grow, so keep that in mind before reading the entry after a step
    // that may queue more.
    void ExecuteAttackEntry(const AttackEntry& entry);
    void StrikeAll(const AttackEntry& entry, SkillHitTraceObject* trace, Outcome& outcome);
    // Being const, it leaves the manager's own members alone. No value means that there is nothing
    // to apply, which differs from a damage of zero.
    std::optional<DamageParam> CalculateDamage(const AttackEntry& entry, const CalculatorInfo& info,
                                               const Covering& covering, SkillHitTraceObject* trace) const;
    // Has to come before the calculation, because CalculateDamage wants the Covering and not just
    // the receiver that was aimed at.
    Covering ResolveCoveringReceiver(const AttackEntry& entry, const Ptr<IAttackReceiver>& receiver) const;
    void CountHit(const AttackEntry& entry, const Ptr<IAttackReceiver>& receiver, const DamageParam& param,
                  const DamageResult& result, SkillHitTraceObject* trace, Outcome& outcome);
    void FinishAttack(const AttackEntry& entry, const Outcome& outcome);
    // Points into _attackCalculators. Nodes of a std::map do not move when others are added, so
    // the pointer holds until its own entry is erased.
    const CalculatorInfo* GetCalculator(AttackActionType type) const;
    bool IsHeavilyDamage(DamageType damageType, const IAttackReceiver& receiver,
                         const data::MultiValue& damage) const;

    // The word struct in the parameter declares AIChangeTargetInfo in this namespace if no header
    // has done so before; a reference needs no more than that.
    void OnBossChangeTarget(const Ptr<BaseCharacterController>& enemy, const Ptr<EnemyGroupController>& group,
                            const struct AIChangeTargetInfo& info);
    void OnBossDeadStart(const Ptr<BaseCharacterController>& enemy, const Ptr<EnemyGroupController>& group);
    // The stagings take their pointers by value, so a coroutine keeps its own copies while it is
    // suspended and does not depend on the caller's variables.
    Task<> StageBossAppearance(Ptr<BaseCharacterController> enemy, Ptr<EnemyGroupController> group);
    Task<> StageBossDeath(Ptr<BaseCharacterController> enemy, Ptr<EnemyGroupController> group);
    Task<> StageGameClear(Ptr<FieldObjectController> item);
    Task<> PlaySpecialSkillCutIns(CancellationToken token);
    // The body is not in the header, so calls work only where the definition can be seen.
    template <class F>
    void TellSides(F&& f);

    Inject<IBattleManagerNotification> _playerNotification{"Player"};
    // Has the same interface type as the player's side, so the key tells them apart. Only this one
    // is Optional: code that addresses both sides must cope with its absence.
    Inject<IBattleManagerNotification> _enemyNotification{"Enemy", Optional};
    Inject<IInGameTimer> _timer;
    Inject<data::MstConst> _mstConst;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ISkillEffectLogger> _skillEffectLogger;
    Inject<IBattleStatusLogger> _battleStatusLogger;
    // For stagings; none in a battle without a display.
    Inject<IInGameUIUnderWindowPresenter> _underWindowPresenter{Optional};
    Inject<IInGameUIUpperWindowPresenter> _upperWindowPresenter{Optional};
    Inject<IInGameUIBossStatusPresenter> _bossStatusPresenter{Optional};
    Inject<ui::IGlobalBattleResourceSource> _globalBattleResourceSource{Optional};
    Inject<ui::IBattleResourceSource> _battleResourceSource{Optional};
    Inject<ui::IBgmPlayer> _bgmPlayer{Optional};
    Inject<ui::IUIBlur> _uiBlur{Optional};

    Ptr<IDamageUIPresenter> _damageUIPresenter;
    Ptr<IBattleAttackNotification> _battleAttackNotification;
    Ptr<ISkillMediator> _skillMediator;
    Ptr<InGameLogger> _inGameLogger;
    std::optional<DirectionPresenterGetter> _battleDirectionPresenter;
    data::MapBgmPath _mapBgmPath;

    EngineRandomizer _randomizer;
    std::map<AttackActionType, CalculatorInfo> _attackCalculators;
    std::vector<AttackEntry> _attackEntryQueue;
    // Moves forward instead of erasing at the front, which would shift the rest. With five entries
    // and a value of 2, entries 0 and 1 are done and entry 2 is next. It must go back to zero
    // whenever the queue is cleared.
    size_t _nextAttackEntry = 0;        // in the queue, which keeps its memory
    // A share and not an amount: 0.25 stands for 250 on a receiver whose greatest HP is 1000.
    float _heavilyDamageThreshold = 0;  // the share of the greatest HP
    bool _isDestroyBoss = false;
    bool _isDestroyItem = false;
    // A deque, since requests join at the back and leave at the front.
    std::deque<SpecialSkillRequest> _specialSkillRequests;
    AsyncFlow::CancellableTaskTokenSource _specialSkillCutIn;
    ui::EffectInfoRef _dofEffect;
};

}  // namespace game::battle
