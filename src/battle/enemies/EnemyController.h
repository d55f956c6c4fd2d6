#pragma once

#include "battle/ai/CharacterAIControllers.h"
#include "battle/field/FieldObject.h"
#include "battle/field/HideObject.h"
#include "battle/flow/HudPorts.h"
#include "battle/skills/SkillSequenceSelector.h"
#include "battle/units/Character.h"
#include "data/records/UserStageDrop.h"
#include "data/rows/EnemyRows.h"
#include "data/user/StatusCalculators.h"
#include "framework/async/AsyncFlow.h"

namespace game::world {
class BuffMonitor_Character;
}

namespace game::battle {

class AttackStrategy_NormalAttackBridge;
class EnemyController;
class EnemyGroupController;

// How it came to the field. Escape: to run away.
ENUM(EnemySpawnType, None, Escape, Summon, Enclose);

struct EnemyInitializeParam {
    mapgen::EnemyVariant EnemyVariant;
    const data::Enemy* EnemyMaster = &data::Enemy::Empty;
    Ptr<battle::EnemyGroupController> EnemyGroupController;
    world::Range OwnRange;
    world::Range AttackRange;
    world::Range EndChaseRange;
    world::Range OffsetEndChaseRange;  // on the way to its place around the target
    battle::TargetOffsetParam TargetOffsetParam;
    std::string NormalAttackId;
    std::optional<Vector3> SpawnPosition;
    std::optional<data::ObjectLabelParam> ObjectLabelParam;
    std::shared_ptr<const mapgen::MGEnemySpawnParam> SpawnParam;  // may be none
    Ptr<ICoveringOwnerGroup> CoveringOwnerGroup;
    data::EnemyMultiplierStatus EnemyMultiplierStatus;
};

// Told of each enemy that is ready.
struct EnemyInitializerNotificationParam {
    Ptr<EnemyController> Controller;
    Ptr<EnemyGroupController> GroupController;
    EnemyInitializeParam InitializeParam;
};

// One enemy of a battle. It wanders around its home until somebody comes near, chases and attacks him; a
// script may steer it as well. A boss calls children to its side, and they fall with it.
class EnemyController final
    : public Implements<BaseCharacterController, IHideTargetController, IHideStatusUpdateDelegate> {
public:
    static constexpr float BossChildEscapeDistance = 20, BossChildEscapeVelocity = 1;
    static constexpr int EnemyAttackTimesWaitNum = 1;
    static constexpr float SUMMON_INTERVAL_TIME = 5;

    // Of a skill that a script started. Waiting: it runs.
    enum class SkillFromScriptResultType { Waiting, NoHit, Hit };

    EnemyController();
    ~EnemyController() override;

    Task<> Initialize(EnemyInitializeParam param);
    Task<> PostInitialize();  // may run twice
    void UpdateScene() override;
    void LateUpdateScene() override;

    // Who it is
    const EnemyInitializeParam& InitializeParam() const { return _param; }
    const mapgen::EnemyVariant& EnemyVariant() const { return _param.EnemyVariant; }
    const data::Enemy& EnemyMaster() const { return *_param.EnemyMaster; }
    const data::Character& CharacterMaster() const { return EnemyMaster().CharacterMaster(); }
    const data::CharacterParameter& SubParam() const { return EnemyMaster().SubParam(); }
    const mapgen::MGEnemySpawnParam* CoreSpawnParam() const { return _param.SpawnParam.get(); }
    Ptr<battle::EnemyGroupController> EnemyGroupController() const { return _param.EnemyGroupController; }
    battle::EnemySpawnType EnemySpawnType() const { return _enemySpawnType; }
    const std::string& UniqueCharacterId() const override;
    const std::string& CharacterId() const override { return EnemyMaster().CharacterId; }
    bool IsBoss() const override { return EnemyMaster().IsBoss(); }
    bool IsInBossGroup() const override;
    bool IsStrongEnemy() const override { return EnemyMaster().IsStrong(); }
    bool IsSummoner() const { return IsBoss(); }
    bool IsSummonedSpawnEnemy() const { return _enemySpawnType == EnemySpawnType::Summon; }
    bool IsShiny() const { return EnemyVariant().ColorFlag; }
    bool IsInvalid() const { return IsCharacterStateFlag(CharacterStateFlag::Invalid); }
    const IEnemyCharacterStatus& EnemyStatus() const;     // with buffs
    const IEnemyCharacterStatus& RawEnemyStatus() const;  // without them
    const std::optional<data::UserStageDrop>& UserStageDrop() const { return _userStageDrop; }
    const std::optional<data::EnemyStatusCalculator>& EnemyStatusCalculator() const {
        return _enemyStatusCalculator;
    }

    EnemyStateFlag EnemyStateFlags{};
    bool IsEnemyStateFlag(EnemyStateFlag flags) const { return HasAny(EnemyStateFlags, flags); }
    void SetEnemyStateFlag(EnemyStateFlag flags, bool value) {
        EnemyStateFlags = WithFlags(EnemyStateFlags, flags, value);
    }
    void ClearCanSummoned() { SetEnemyStateFlag(EnemyStateFlag::CanSummoned, false); }
    [[nodiscard]] AutoReleaseHandle AutoReleaseEnemyStateFlag(EnemyStateFlag flags);

    // The gauge over its head; bosses have none.
    Ptr<ICharacterStatusUIPresenter> EnemyCharacterStatusUIPresenter;
    Ptr<ICharacterStatusUIPresenter> CharacterStatusUIPresenter() const override {
        return EnemyCharacterStatusUIPresenter;
    }
    static Vector3 HPGuageOffset() { return {0, 8, 0}; }

    // Its glitter, once, when it first comes into the picture.
    Task<> IfNecessaryPlayShinyEffect(ui::EffectType effectType);
    Task<> PlayShinyEffect(ui::EffectType effectType);

    // Hidden: nobody sees it until it is discovered.
    battle::HideValueObject HideValueObject;
    bool IsHideTarget() const { return HideValueObject.IsHideTarget; }
    bool IsHidden() const { return _isHidden; }
    void SetHideState(bool isHidden);
    void OnUpdateHideStatus(HideStatus status) override { SetHideState(IsHiddenStatus(status)); }
    void OnDiscover() override;

    // A boss that hasn't appeared yet does nothing and can't be hurt.
    void SetAutoReleaseBossHiddenFlag();
    void DisposeAutoReleaseBossHiddenFlag();
    bool IsBossHidden() const { return _autoReleaseBossHiddenFlag != nullptr; }

    // The end
    void OnDeadEnd() override;
    void DeadEnd();  // at once, without a staging
    void Die();
    void OnInGameEnd() override;

    // What it does by itself
    Ptr<battle::BaseAIController> BaseAIController() const override { return EnemyAIController(); }
    Ptr<battle::EnemyAIController> EnemyAIController() const;
    bool IsInBattle() const override { return EnemyAIController()->IsStateFlag(AIStateFlag::InBattle); }
    battle::TargetOwnerInfo TargetOwnerInfo() const override;
    float SearchDistance() const;
    float TargetSearchDistance_Default() const { return SearchDistance(); }
    float TargetSearchDistance_InBattle() const { return SearchDistance() + 100; }
    Ptr<ITarget> SearchTarget(const TargetSearchParam* param = nullptr) override;
    bool SearchTargetAndInBattle();  // looks as far as one in battle does
    void OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) override;
    const InGameNavMeshPathSamplingParam& SkillPathSamplingParam() const override;

    // Skills and buffs
    const data::Skill& Skill() const override;
    bool IsSkillAvailable() const override;
    Ptr<ISkillOwnerGroup> GetGroup() const override;
    int CalculateBuffCount(std::span<const data::SkillObjectActionEffectFilter> filters) const override;
    int BuffSlotLimitCount() const override { return IsBoss() ? 10 : 1; }
    bool IsValidBuffCreateId(world::BuffCreateId createId) const override;
    Ptr<ICoveringOwner> TryGetCoveringOwner() const override;

    // Escape: by its AI to a place, or in a straight run out of the picture.
    std::optional<Vector3> EscapePosition;
    bool IsEscapeCompleted = false;  // a script says so
    void SetEscapePosition(std::optional<Vector3> position);
    Task<> EscapeFromMap(Vector3 basePosition, float distance = BossChildEscapeDistance,
                         float velocity = BossChildEscapeVelocity);
    Task<> ChildrenEscapeFromMap(Vector3 basePosition, float distance = BossChildEscapeDistance,
                                 float velocity = BossChildEscapeVelocity);

    // A boss's children
    void AddChildEnemy(Ptr<EnemyController> child) { _childEnemys.push_back(std::move(child)); }
    int GetMaxSummon() const { return EnemyMaster().SummonNum; }
    int GetSummonedNumber() const { return static_cast<int>(_childEnemys.size()); }

    // For scripts
    void PrepareSkillFromScript(const std::string& skillId);
    Task<> UseCharacterSkillFromScript(std::string skillId, Vector3 waypoint, float timingRate,
                                       std::function<void(bool)> onCompletedAction,
                                       std::optional<float> preEffectTime = {});
    SkillFromScriptResultType GetSkillFromScriptResult(const std::string& skillId) const;
    int GetSkillCoolTimeScript();  // seconds
    float GetSkillCircleRangeRadiusScript() const;
    void SetLockingTargetScript(const Vector3& position);

protected:
    void OnDestroyed() override;
    std::unique_ptr<BaseCharacterStatus> CreateCharacterStatus() const override;
    std::unique_ptr<BaseCharacterStatusProcessor> CreateCharacterRawStatusProcessor() const override;
    std::unique_ptr<BaseCharacterStatusProcessor> CreateCharacterStatusProcessor() const override;
    AttackerInfo CreateAttackerInfo() const override;
    Ref<world::BuffModule_Base> CreateBuffModule() override;
    std::shared_ptr<const battle::DyingInfo> CreateDyingInfo(const AttackerInfo& attacker,
                                                             const DamageParam& param,
                                                             const AttackAction& attackAction) const override;
    bool OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                const SkillObjectActionHitCheckParam& checkParam) const override;
    void OnChangeTarget(const AIChangeTargetInfo& changeTargetInfo) override;
    void CallBattleSynchronization() override;
    bool IsKnockBack(const AttackAction& attackAction, const DamageParam& damageParam) const override;
    void OnNormalAttackCanceled() override;
    void OnSkillStart(const SkillOwnerLockParam& skillOwnerLockParam) override;
    void OnSkillEnd(const SkillOwnerLockParam& skillOwnerLockParam) override;
    void DeadStart(const AttackerInfo& attacker, const DamageParam& param,
                   const AttackAction& attackAction) override;
    void PlayDeadPhase() override;

private:
    class EnemySkillFilteringTarget;

    bool IsInorganic() const { return EnemyMaster().IsFlag_InorganicMatter(); }
    void InitializeStatus(int level);
    float MeasureHeight();
    void AddMoveStrategies();
    void AddAttackStrategies();
    void ReTarget(const Ptr<ITarget>& unreachable);
    void CheckInBattle();
    void UpdateHPGuage();
    void UpdateChildren();
    Task<> Appear(CancellationToken token);
    Ptr<ISkillMediator> SkillMediator() const;
    void UnregisterSkill();
    void IgnoreAssemble();
    void OnEscaped();
    Task<> TurnAround();
    Task<> RunAway(Vector3 basePosition, float distance, float velocity);
    bool IsInReach(const data::Skill& skill, const Vector3& waypoint) const;
    Task<> ShowSkillReady(float seconds);
    void ExecuteSkillFromScript(const data::Skill& skill, const Vector3& waypoint, float timingRate,
                                const std::function<void(bool)>& onCompletedAction);

    EnemyInitializeParam _param;
    battle::EnemySpawnType _enemySpawnType = battle::EnemySpawnType::None;
    mutable const data::Skill* _skill = nullptr;
    mutable GetComponentCache<battle::EnemyAIController> _enemyAIController;
    Ref<world::BuffMonitor_Character> _buffMonitor;
    std::optional<data::EnemyStatusCalculator> _enemyStatusCalculator;
    std::optional<data::UserStageDrop> _userStageDrop;
    std::shared_ptr<AutoReleaseFlagProvider<EnemyStateFlag>> _autoReleaseProvider_EnemyStateFlag;
    Vector3 _hpBarPosition{0, 2, 0};  // of the gauge, from its feet
    bool _isInBattle = false;         // as last seen
    bool _isHidden = false;
    Ref<AttackStrategy_NormalAttackBridge> _normalAttackBridge;

    bool _isPlayShinyEffect = false;
    CancellationTokenSource _shinyEffectTokenSource;     // none once it is over
    AsyncFlow::CancellableTaskTokenSource _tokenSource;  // of its discovery

    std::vector<Ptr<EnemyController>> _childEnemys;
    float _summonIntervalTimer = SUMMON_INTERVAL_TIME;
    std::map<std::string, SkillFromScriptResultType> _skillFromScriptResults;
    std::map<std::string, SkillSequenceSelector> _skillSelectSequenceInfos;

    AutoReleaseHandle _autoRelease_NavMesh_DisableAgent;
    AutoReleaseHandle _autoRelease_InfinitySearch;
    AutoReleaseHandle _autoRelease_SpeedLayer;  // while it flees
    AutoReleaseHandle _autoReleaseBossHiddenFlag;
    AutoReleaseHandle _autoRelease_Hide;
    AutoReleaseHandle _ignoreAssembleOnSkill;
};

}  // namespace game::battle
