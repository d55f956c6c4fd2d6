/*
 * Keeps the enemy groups of a battle in one list and those now fighting in a second. Other systems
 * reach them through the interfaces it implements: target search, lookup by label, creation,
 * skills and attacks. Creation and set-up are coroutines, so frames can pass and the lists can
 * change while a caller waits for them. It is a skill and attack mediator itself and also holds
 * one of each. A derived class changes how enemies come about through the virtual generating steps
 * and QueryEnemyInitializer.
 */
#pragma once

#include "battle/ai/AutoMode.h"
#include "battle/ai/TargetSearchServiceHelper.h"
#include "battle/enemies/EnemyCreation.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/flow/BattleDirection.h"
#include "platform/container/Inject.h"

namespace game::battle {

// Used only by reference in this header, so their names are enough and the full types need not be
// included.
struct GeneratedInfo;
struct InstallationEnemy;

// Owns the enemies of a battle, group by group, and answers for all of them. The battle's scene has a kind of
// its own, which initialises them.
class EnemyManager
    : public CancellationComponent,
      public Implements<ITargetSearchServiceMediator, ISkillMediator, IAttackMediator, IHideObjectCollection,
                        ILabeledCharacterGroupCollection<EnemyGroupController>,
                        ILabeledCharacterCollection<EnemyController>, IEnemyCreateFunction,
                        IAutoModeTargetCollection, IBattleManagerNotification, IEnemyMediator> {
public:
    using Groups = std::vector<Ptr<EnemyGroupController>>;
    using Enemies = std::vector<Ptr<EnemyController>>;
    static constexpr const char* DefaultEnemyGroupId = "DefaultEnemyGroup";

    void SetInterface(Ptr<IBattleCameraMediator> battleCameraMediator, Ptr<ISkillMediator> skillMediator,
                      Ptr<IAttackMediator> attackMediator);
    // Makes the floor's enemies. The quest may be none.
    Task<> Initialize(const GeneratedInfo& generatedInfo, int stageLv, bool isCubeBoxBoss,
                      const data::HardBossQuest* hardBossQuest,
                      data::EnemyMultiplierStatus enemyMultiplierStatus);
    Task<> PostInitialize();
    // False from construction on, so a caller can ask at any time, even before Initialize was
    // started.
    bool IsInitialized() const { return _isInitialized; }
    Event<const EnemyInitializerNotificationParam&>& OnInitializedEnemy() { return _onInitializedEnemy; }

    // Each frame, in this order.
    void UpdateScene();
    void PostUpdateScene();
    void LateUpdateScene();

    void ActivateAll();
    void KillAllNormal();  // but for the company of a boss
    // The pause, resume and speed hooks do nothing in this class. A derived class that reacts to
    // them has no base behaviour to call.
    virtual void OnGamePause() {}
    virtual void OnGameResume() {}
    virtual void OnUpdateGameSpeed() {}
    virtual void OnExit();
    void OnStartBossBattleDemo(const Ptr<BaseCharacterController>& enemy,
                               const Ptr<EnemyGroupController>& group) override;
    // The interface demands both ends of the demo, but its end needs no work here.
    void OnEndBossBattleDemo(const Ptr<BaseCharacterController>& enemy) override {}
    void OnInGameEnd() override;

    // Hands out the live list, not a copy. Creating a group while looping over it can invalidate
    // the loop, so copy it first if the loop body may do that.
    const Groups& EnumerateEnemyGroup() const override { return _enemyGroupControllers; }
    // Builds a new vector on each call. The caller may keep or change it freely, but should not
    // ask again for every step of a loop.
    Enemies EnumerateEnemy() const;                       // who lives, group by group
    Ptr<EnemyGroupController> LastInBattleGroup() const;  // that began to fight last; may be none
    Ptr<EnemyGroupController> GetGroupMatchLabelFirst(const data::ObjectLabelParam& label) const;
    void GetMatchLabelList(Enemies& list, const data::ObjectLabelParam& label) const override;
    void GetGroupMatchLabelList(Groups& list, const data::ObjectLabelParam& label) const override;
    Ptr<IBattleCameraMediator> BattleCameraMediator;
    // No row and an empty row both mean that there is no such quest. Ask this before reading
    // _hardBossQuest, which may be null.
    bool IsHardBossQuest() const { return _hardBossQuest && !_hardBossQuest->IsEmpty(); }

    // The parameters are taken by value because the coroutine can outlive the caller's own
    // objects. The resulting pointer may be empty, and scripts take that as a failure.
    Task<Ptr<EnemyController>> CreateEnemy(CreateEnemyUnitParam unitParam,
                                           std::optional<CreateEnemyGroupParam> groupParam = {}) override;
    Task<Enemies> CreateEnemy(std::vector<CreateEnemyUnitParam> unitParams,
                              std::optional<CreateEnemyGroupParam> groupParam = {},
                              EnemyGroupCreateEnemyFlag flags = {}) override;

    // The script that steers a boss. In quests against hard bosses its skill decides.
    world::EventEntryParam CreateOverrideBossAIParam(const data::Enemy& enemyMaster) const;
    // Static, unlike CreateOverrideBossAIParam: it works from the enemy's row alone and cannot
    // take the battle's quest into account.
    static std::string SelectOverrideAIName(const data::Enemy& enemyMaster);

    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override;
    void SearchAutoModeTargets(std::vector<Ptr<ITarget>>& targets, AutoModeFlag flags) override;
    void RemoveInvalidOrDiscoveredHideObject() override;
    void GetHideObjects(std::vector<Ptr<IHideObjectController>>& hides) override;

    SkillData RegisterSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) override;
    SkillData RegisterNormalSkill(const Ptr<ISkillOwner>& owner,
                                  const data::NormalAttackSkill& normalAttackSkill) override;
    SkillData RegisterSpecialSkill(const Ptr<ISkillOwner>& owner, const data::Skill& skill) override;
    void UnregisterSkill(const Ptr<ISkillOwner>& owner) override;
    // Two callbacks with different meanings: the first tells whether the skill was completed, the
    // second whether it hit. EnemyController::ExecuteSkillFromScript relies on the first coming
    // with false when the skill fails before it begins.
    void ExecuteSkillFromScript(const Ptr<ISkillOwner>& owner, const data::Skill& skill,
                                const Vector3& wayPoint, float timingRate,
                                std::function<void(bool)> onCompletedAction,
                                std::function<void(bool)> onHitCompletedAction, int sequenceIndex) override;
    void Execute(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                 const SkillRangeResult& skillRangeResult, Completed onCompleted, int sequenceIndex) override;
    void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>& owner, const Vector3& targetPosition) override;
    void CancelSkill(const Ptr<ISkillOwner>& owner, SkillSequenceType skillSequenceType,
                     bool lockContextOnly) override;
    void CancelAll(bool immediately) override;
    // Enemies ask this repeatedly while they show that a skill is coming, and once more before
    // they launch it, so it should stay cheap and without side effects.
    bool IsIgnoreSkillExecution() const override;
    void Attack(AttackerInfo attacker, AttackAction action, std::optional<DamageParam> damage = {}) override;

protected:
    // Null means that this class brings no initializer of its own, so whoever uses the result must
    // test it.
    virtual Ptr<IEnemyInitializer> QueryEnemyInitializer() { return nullptr; }
    // The generated data comes by reference into a coroutine, so it must stay alive until the task
    // has finished, not just until the call returns.
    virtual Task<> GenerateFromGeneratedParam(const GeneratedInfo& generatedInfo);
    virtual Task<> GenerateFromGeneratedParam_CreateGroup(const GeneratedInfo& generatedInfo,
                                                          const InstallationEnemy& installationEnemy);

private:
    template <class F>
    void EachGroup(F&& f) const;
    template <class F>
    void EachEnemy(F&& f) const;
    TargetSearchServiceHelper& SearchServiceHelper();
    void OnChangeInBattle(const Ptr<EnemyGroupController>& group);
    Task<> HideOutEnemy(Ptr<EnemyController> enemy);
    // None for an id that no row has, unless it begins with "@".
    Task<Ptr<EnemyGroupController>> CreateGroup(CreateEnemyGroupParam param);
    // The id is copied but the row is a reference, so the row must outlast every wait inside.
    Task<> EnemyGroupInitialize(Ptr<EnemyGroupController> group, std::string enemyGroupId,
                                const data::EnemyGroup& enemyGroupMaster,
                                std::optional<data::ObjectLabelParam> objectLabelParam = {});

    // Optional, so a battle without a checker is valid and each use has to test for it.
    Inject<IHideStatusChecker> _hideStatusChecker{Optional};
    Event<const EnemyInitializerNotificationParam&> _onInitializedEnemy;
    Ptr<ISkillMediator> _skillMediator;
    Ptr<IAttackMediator> _attackMediator;

    Groups _enemyGroupControllers;
    // Points to the same groups as the list above, so a group that leaves the battle for good must
    // not linger in either.
    Groups _inBattleGroupControllerList;  // the latest first
    std::vector<Subscription> _groupEvents;
    int64_t _enemyGroupIdCounter = 0;  // of the last group
    bool _isDirtyController = false;   // somebody came or went in this frame
    bool _isInitialized = false;

    // -1 stands for a level that has not been given yet.
    int _stageLv = -1;
    bool _isCubeBoxBoss = false;
    // A plain pointer that owns nothing: the row must live for as long as the manager can read it.
    const data::HardBossQuest* _hardBossQuest = nullptr;
    data::EnemyMultiplierStatus _enemyMultiplierStatus;
    // Optional, so that the manager can exist before its helper does.
    std::optional<TargetSearchServiceHelper> _searchServiceHelper;
};

}  // namespace game::battle
