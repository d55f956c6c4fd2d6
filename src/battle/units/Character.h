#pragma once

#include <map>

#include "battle/ai/AIMoveAction.h"
#include "battle/ai/Strategy.h"
#include "battle/units/BattleObject.h"
#include "battle/units/CharacterStatus.h"
#include "framework/pooling/AutoReleaseKeyProvider.h"
#include "framework/settings/GameEnums.h"
#include "framework/settings/MotionParams.h"
#include "world/buffs/BuffModule.h"
#include "world/buffs/IBuffAgent.h"
#include "world/movement/NavMeshMoveTypes.h"

namespace game::data {
struct SkillObjectActionEffectRemoveBuffDefinition;
}
namespace game::ui {
struct ISystemSePlayer;
}
namespace game::world {
class MoveCharacterModule;
class NavMeshController;
}  // namespace game::world

namespace game::battle {

class BaseAIController;
class FieldBreakableDirectionSetting;
class MoveStrategy_Stop;
class RepulsiveForceController;
class SkillExecutorController;
struct AIChangeTargetInfo;
struct IAIStrategyController;
struct ICharacterStatusUIPresenter;
struct IDamageVisual;
struct INavMeshPostAction;
struct ISkillMediator;

// DeadStart: decided in this frame; DeadWait: its staging runs; DeadEnd: that has ended. Invalid: out of
// play. Clear: the battle has ended for it.
ENUM(CharacterStateFlag, Active = 1, DeadStart = 2, DeadWait = 4, DeadEnd = 8, _DeadAll = 14,
     AllowHitFieldObject = 16, IgnoreChangeInBattleTarget = 32, IgnoreSetInBattleTarget = 64, Invalid = 256,
     Skill = 512, IgnoreDamage = 1024, Clear = 2048, StopAllAction = 4096, IgnoreUseSkill = 8192,
     IsInvincibleForTutorial = 16384);

ENUM(MovableStateType, Available, PriorityMoveOnly, DeadMoveOnly, Unavailable);
ENUM(MoveTargetPositionType, AIMove, NavMesh);
ENUM(MoveOptionFlag, Jump = 1, MovePending = 2, UseDioramaOffset = 4, Force = 8);

// How a character died.
class DyingInfo {
public:
    DyingInfo(AttackerInfo attacker, battle::DamageParam param, battle::AttackAction attackAction,
              float tensionValue);

    const AttackerInfo Attacker;
    const battle::DamageParam Param;
    const battle::AttackAction AttackAction;
    const Vector3 AttackerPosition;  // at that moment; zero when he had none
    const float TensionValue;        // for the killer's side
};

struct CharacterControllerHelper {
    static world::NavMeshMoveType GetNavMeshMoveTypeFromFlag(MoveOptionFlag flags);
    static world::NavMeshMoveType GetNavMeshMoveTypeFromFlag(AIMoveOptionFlag flags);
};

// Every character that fights: of the player's party, of an opponent's, or an enemy. An AI drives it, skills
// take control of it, buffs change its numbers. What is changed for a while is a handle: the change ends with
// the last one.
class BaseCharacterController
    : public Implements<BaseBattleObjectController, IAIAgent, IAIQueryState, IAttackerOwner,
                        world::IBuffAgent, ISkillOwner, ISkillOwnerBuff, ICoveringOwner> {
public:
    template <class T>
    using Getter = std::optional<LazyGetter<Ptr<T>>>;

    enum class StartMotionType { Idle, Walk, Dash };
    static constexpr float MoveEffectStopAntiChatteringTime = 0.5f;
    static constexpr float DeadFinishFastSec = 0.16f;

    BaseCharacterController();
    ~BaseCharacterController() override;

    // Once, by the character's manager.
    void SetInterface(ObjectRendererPresenterGetterType objectRendererPresenterGetter,
                      std::optional<MotionPresenterGetterType> motionPresenterGetter,
                      std::optional<EventMediatorGetterType> eventMediatorGetter,
                      Getter<IAttackMediator> attackMediatorGetter, Getter<IDamageVisual> damageVisualGetter,
                      Getter<world::IBuffVFXCollectionFactory> buffVFXCollectionFactoryGetter,
                      Getter<ISkillMediator> skillMediatorGetter,
                      Ptr<ITargetRelationCheckerFactory> targetRelationResolver,
                      Ptr<ui::ISystemSePlayer> systemSePlayer);
    Task<> BaseInitialize(std::optional<Vector3> spawnPosition);
    Task<> BasePostInitialize();  // once it can navigate
    void Activate() { SetCharacterStateFlag(CharacterStateFlag::Active, true); }
    void Destroy() { SetCharacterStateFlag(CharacterStateFlag::Invalid, true); }  // takes it out of play
    void OnExit();
    virtual void OnInGameEnd();
    virtual void DisposeAutoReleaseGameEndAIStateInvalid();  // it can walk again

    void UpdateScene() override;
    void PostUpdateScene() override;

    // State -----------------------------------------------------------------------------------------------

    CharacterStateFlag CharacterStateFlags{};
    bool IsCharacterStateFlag(CharacterStateFlag flags) const { return HasAny(CharacterStateFlags, flags); }
    void SetCharacterStateFlag(CharacterStateFlag flags, bool val) {
        CharacterStateFlags = WithFlags(CharacterStateFlags, flags, val);
    }
    bool IsActive() const { return IsCharacterStateFlag(CharacterStateFlag::Active); }
    bool IsIgnoreDamage() const { return IsCharacterStateFlag(CharacterStateFlag::IgnoreDamage); }
    bool IsInSkill() const { return IsCharacterStateFlag(CharacterStateFlag::Skill); }
    bool IsValidPlayEffect() const override { return !IsCharacterStateFlag(CharacterStateFlag::Invalid); }
    bool IsDead() const override;
    bool IsInvincible() const;
    bool IsSuperArmor() const;

    BaseCharacterStatus& CharacterStatus() const;                       // what the battle writes
    BaseCharacterStatusProcessor& CharacterRawStatusProcessor() const;  // without buffs
    BaseCharacterStatusProcessor& CharacterStatusProcessor() const;     // with them
    const IBaseCharacterStatus& RawBaseStatus() const { return CharacterRawStatusProcessor(); }
    const IBaseCharacterStatus& BaseStatus() const { return CharacterStatusProcessor(); }
    const data::IBaseObjectStatus* QueryObjectStatus() const override;

    virtual const std::string& UniqueCharacterId() const;
    virtual const std::string& CharacterId() const;
    virtual int Rank() const { return 0; }
    virtual bool IsBoss() const { return false; }
    virtual bool IsInBossGroup() const { return false; }
    virtual bool IsStrongEnemy() const { return false; }  // not a boss, but nearly

    AttackerInfo QueryAttacker() const override;
    Ptr<IAttackReceiver> QueryAttackReceiver() const override;
    Ptr<IAIController> QueryAIController() const override;
    battle::TargetState TargetState() const override { return {IsDead(), IsActiveAndEnabled()}; }
    SkillObjectActionCollisionTargetType SkillCollisionTargetType() const override {
        return SkillObjectActionCollisionTargetType::Character;
    }
    bool IsValidAttacker() const override { return IsValidTarget(); }
    bool IsValidAgent() const override { return IsValidTarget(); }
    Ptr<BaseCharacterController> GetCharacterController() const override;

    // Where effects are attached. None of the model's own parts: its component.
    using BaseBattleObjectController::EffectTarget;
    ui::EffectTarget EffectTarget() const override { return EventOwnerEffectTarget(); }
    ui::EffectTarget GetEffectTarget(data::EnumCharacterMotionEffectAnchorType anchorType);
    using BaseBattleObjectController::PlayAttach;
    Task<ui::EffectInfoRef> PlayAttach(std::string effectPath,
                                       data::EnumCharacterMotionEffectAnchorType anchorType,
                                       ui::EffectType type,
                                       std::optional<ui::EffectSetupParam> setupParam = {},
                                       PlayEffectFlag flags = {}, CancellationToken token = {});
    void PlaySe(const std::string& cueName) const;
    Ptr<ui::CharacterModelSetting> CharacterModelSetting();
    Ptr<ui::CharacterModelSetting> CharacterModelSettingIfCreated() const;
    virtual Ptr<ICharacterStatusUIPresenter> CharacterStatusUIPresenter() const;  // may have none

    // Movement --------------------------------------------------------------------------------------------

    Ptr<world::NavMeshController> NavMeshController() const;  // added when it is missing
    world::MoveCharacterModule& MoveCharacterModule();
    void Warp(const Vector3& position, std::optional<Quaternion> rotation = {},
              std::optional<world::NavMeshWarpFlag> flags = {});
    void SetRotation(const Quaternion& rotation, bool useInterpolation = false);
    Vector3 SpawnPosition() const;
    void SetSpawnPosition(std::optional<Vector3> position);  // none: where it stands
    void SetSpawnPositionToHomePosition();
    void SetHomePosition(std::optional<Vector3> position);

    MovableStateType GetMovableState() const;
    bool IsMoving() const override;
    virtual bool HasOtherMove() const;
    bool HasContinuationMove() const override;
    bool IsMoveStuck() const override;
    void ClearMoveStuck() override;
    Ptr<PseudoAvoidanceRoute> AvoidanceRoute() const override;
    std::optional<float> NavMeshRemainingDistance() const override;
    float AgentMoveSpeed() const override;
    const InGameNavMeshPathSamplingParam& PathSamplingParam() const override;
    // While a skill moves it.
    virtual const InGameNavMeshPathSamplingParam& SkillPathSamplingParam() const = 0;
    virtual void MoveTargetPosition(std::optional<Vector3> targetPosition, MoveTargetPositionType type,
                                    MoveOptionFlag optionFlags = {});
    void OnMoveAction(const AIMoveAction& action) override;
    void OnCancelMoveSkill(bool forceStop);
    // From its party's middle, when that looks this way.
    virtual Vector3 GetFormationOffset(const Vector3& forward) const { return {}; }

    virtual float CalcMoveSpeedFromStatusSpeed(float speed) const;
    virtual float GetBaseStatusMoveSpeed() const;
    float GetMoveSpeed() const { return CalcMoveSpeedFromStatusSpeed(GetBaseStatusMoveSpeed()); }
    virtual void StartMotion(StartMotionType type);
    virtual void PlayJumpMotion();

    EnumElementType FieldElement() const;  // of the ground, unless somebody forces another

    // All targets of these kinds within the radius; the list is cleared before.
    bool CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                              std::vector<Ptr<ITarget>>& targets) const;
    bool HasSpecifiedSideTarget(RelativeTargetFlags flags) const;
    float FieldObjectSearchDistance = 0;

    // Damage and death ------------------------------------------------------------------------------------

    DamageResult OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                          const AttackAction& attackAction,
                          const Ptr<IDamageUIPresenter>& damageUIPresenter) override;
    int64_t TotalReceivedDamage = 0;  // heals don't count
    AttackerInfo LastKiller;
    std::shared_ptr<const battle::DyingInfo> DyingInfo;  // none while it lives
    bool IsKnockbacking() const;
    void CancelNormalAttack() { OnNormalAttackCanceled(); }
    void ResetDeadStateFlag() { SetCharacterStateFlag(CharacterStateFlag::_DeadAll, false); }
    virtual void OnDeadEnd();
    virtual void OnRivive();
    virtual void ClearAlpha();  // the model can't be seen
    virtual void RestoreAlpha();
    void PlayBreakEffectAndClearAlpha();

    // Skills ----------------------------------------------------------------------------------------------

    virtual const data::Skill& Skill() const;
    virtual const data::Skill& SpecialSkill() const;
    virtual std::shared_ptr<const RegisteredSkillSequenceData> SkillSequenceData() const {
        return _skillSequenceData;
    }
    virtual bool IsSkillAvailable() const;
    void CancelSkill(bool lockContextOnly);
    Task<> CacheSkillEffect(std::shared_ptr<const RegisteredSkillSequenceData> skillSequenceData);

    Vector3 GetPosition() const override { return GetSkillOwnerPosition(); }
    virtual Vector3 GetSkillOwnerPosition() const;
    float GetDirection() const override;
    Vector3 GetSize() const override;
    const data::IBaseObjectStatus& Status() const override { return BaseStatus(); }
    bool IsInSkillExecuting() const override;
    bool IsInSkillFollowing() const override;
    bool IsSkillMoveReady() const override;
    std::string DebugName() const override;
    Ptr<ISkillOwnerBuff> SkillOwnerBuff() const override;
    AutoReleaseHandle LockOnExecuting(const SkillOwnerLockParam& param) override;
    AutoReleaseHandle ApplyBuffEffect(const std::vector<std::string>& buffIds) override;
    AutoReleaseHandle OnHitAction(const SkillObjectActionHitResult& hitResult) override;

    // Buffs -----------------------------------------------------------------------------------------------

    Ptr<world::IBuffModule> BuffModule() override;  // made at its first use
    Ptr<world::IBuffModule> BuffModuleIfCreated() const override { return _buffModule; }
    Ptr<world::IBuffModule> QueryBuffModule() const override { return _buffModule; }
    int BuffSlotLimitCount() const override { return 0; }
    bool IsValidBuffTarget(world::BuffTarget target) const override;
    bool IsValidBuffCreateId(world::BuffCreateId createId) const override;
    void OnPreResistBuff(world::BuffEffectType effectType, bool overwriting) override {}
    bool ResistBuff(world::BuffEffectType effectType, float effectValue) override;
    void OnPostResistBuff(world::BuffEffectType effectType, float stackValue, float resistValue,
                          bool resisted) override;
    void OnRemoveBuff(world::BuffEffectType effectType) override;
    void ResetBuffResistant();
    // Those that an effect would remove; the list is cleared before.
    void GetFilteredRemoveBuff(world::BuffContainerList& buffList,
                               const data::SkillObjectActionEffectRemoveBuffDefinition& definition) const;

    using BaseBattleObjectController::QueryEventListener;
    Ptr<world::IEventListenerController> QueryEventListener() override { return this; }

    CoveringEffectTypeFlag EffectTypeFlag() const override;
    CoveringStatusTargetType StatusTargetType() const override;
    Ptr<ITarget> CoveringOwner() const override;

    // AI --------------------------------------------------------------------------------------------------

    virtual Ptr<battle::BaseAIController> BaseAIController() const { return _baseAIController; }
    void SetBaseAIController(Ptr<battle::BaseAIController> controller);
    Ptr<ITarget> AIOwner() const override;
    Ptr<IAIQueryState> QueryAIQueryState() const override;
    virtual Ptr<ITarget> CurrentTarget() const;
    void ResetTarget(bool resetKeepTarget);
    Ptr<ITarget> SearchTarget(const TargetSearchParam* param = nullptr) override { return nullptr; }
    bool SetTargetAndInBattle(const Ptr<ITarget>& target);
    void ChangeInBattleFromInBattleCharacter(const Ptr<BaseCharacterController>& inBattleCharacter);
    virtual bool IsInBattle() const { return false; }
    virtual bool IsSyncronizetedInBattle() const { return IsInBattle() && !IsDead(); }
    void OnChangeInBattle(bool isInBattle) override {}
    void OnAttackAction(const AttackAction& action) override;
    void OnAIAction(AIActionType action) override;
    void OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) override {}
    void OnChangeAttackStrategy(const std::string& currentName, const std::string& newName) override {}
    world::Range SearchRange, AttackRange, HideSearchRange;

    // What holds for a while ------------------------------------------------------------------------------

    [[nodiscard]] AutoReleaseHandle AutoReleaseFieldElement(EnumElementType param);
    [[nodiscard]] AutoReleaseHandle AutoReleaseInvincible();
    [[nodiscard]] AutoReleaseHandle AutoReleaseSuperArmor();
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreBuffCreateId(const std::string& createId);
    [[nodiscard]] AutoReleaseHandle AutoReleaseCharacterStateFlag(CharacterStateFlag flags);
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreBattleAction();
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreIdleAction();
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreDefaultBattleAction();
    [[nodiscard]] AutoReleaseHandle AutoReleaseStopAllAction();
    [[nodiscard]] AutoReleaseHandle AutoReleaseStopCharacterMove();
    [[nodiscard]] AutoReleaseHandle AutoReleaseStopCharacterAttack();
    [[nodiscard]] AutoReleaseHandle AutoReleaseSetAIStateFlag(AIStateFlag flags);
    [[nodiscard]] AutoReleaseHandle AutoReleaseForceSearchTarget();
    [[nodiscard]] AutoReleaseHandle AutoReleaseTargetUnsearchable();
    [[nodiscard]] AutoReleaseHandle AutoReleaseFieldObjectSearchDistance(float searchDistance);
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreRepulsiveForceFlag(RelativeTargetFlags flags);
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreMoveBraking();
    [[nodiscard]] AutoReleaseHandle AutoReleaseMoveBrakingMinSpeed();
    [[nodiscard]] AutoReleaseHandle AutoReleaseMoveBrakingParam(const MoveBrakingParam& param);
    [[nodiscard]] AutoReleaseHandle AutoReleaseIgnoreMoveRotation();
    [[nodiscard]] AutoReleaseHandle AutoReleaseSkillAreaMask();

protected:
    using CounterProvider = std::shared_ptr<AutoReleaseProvider<>>;
    struct MoveEffectCreateParam {
        std::string_view EffectName;  // a literal
        EnumElementType Element{};
        bool IsValid() const { return !EffectName.empty(); }
    };

    void OnLateUpdate() override;
    void OnDestroyed() override;
    Ptr<ui::ModelSetting> CreateModelSetting() override;
    std::unique_ptr<world::AnimationEvent_Base> CreateAnimationEvent() override;
    world::LayerUpdateResult OnUpdateSpeed(const SpeedLayerParam& param) override;
    GamePauseContext CreateGamePauseContext() override;

    virtual std::unique_ptr<BaseCharacterStatus> CreateCharacterStatus() const = 0;
    virtual std::unique_ptr<BaseCharacterStatusProcessor> CreateCharacterRawStatusProcessor() const;
    virtual std::unique_ptr<BaseCharacterStatusProcessor> CreateCharacterStatusProcessor() const;
    virtual AttackerInfo CreateAttackerInfo() const = 0;
    virtual Ref<world::BuffModule_Base> CreateBuffModule() { return nullptr; }
    virtual Ref<world::MoveCharacterModule> CreateMoveCharacterModule();
    virtual std::vector<Ptr<INavMeshPostAction>> CreateNavMeshPostAction() { return {}; }
    virtual std::shared_ptr<const battle::DyingInfo> CreateDyingInfo(
        const AttackerInfo& attacker, const DamageParam& param, const AttackAction& attackAction) const = 0;

    // Parts of a frame.
    virtual void UpdateBuff();
    virtual void UpdateBuffActionSpeed(world::IBuffModule& updatedBuffModule);
    void SetBuffActionSpeed(float speed);
    virtual void UpdateStatus();
    virtual void UpdateMove();
    virtual void UpdateMotion();
    virtual void UpdateMoveEffect(bool moving);
    virtual MoveEffectCreateParam QueryMoveEffectCreateParam();
    virtual void UpdateMovePositionAndRotation();
    virtual void CheckHitFieldObject();
    virtual void OnHitFieldObject(const Ptr<FieldObjectController>& fieldObject) {}
    virtual std::optional<Quaternion> GetMoveCharacterFallbackRotation() const;

    virtual void OnChangeTarget(const AIChangeTargetInfo& changeTargetInfo);
    virtual void CallBattleSynchronization() {}
    Ptr<ITarget> SearchTargetInternal(RelativeTargetFlags serviceFlag, const TargetSearchParam& param) const;
    virtual void OnSkillStart(const SkillOwnerLockParam& skillOwnerLockParam) {}
    virtual void OnSkillEnd(const SkillOwnerLockParam& skillOwnerLockParam) {}

    virtual bool IsKnockBack(const AttackAction& attackAction, const DamageParam& damageParam) const;
    bool KnockBack(const AttackerInfo& attacker, const AttackAction& attackAction,
                   const DamageParam& damageParam);
    virtual void OnKnockBack(const KnockBackParam& knockBackParam) { ApplyKnockBack(knockBackParam); }
    void ApplyKnockBack(const KnockBackParam& knockBackParam);
    virtual void OnNormalAttackCanceled() {}
    void AddHP(int64_t value);
    void SetHP(int64_t value);
    virtual void DeadStart(const AttackerInfo& attacker, const DamageParam& param,
                           const AttackAction& attackAction);
    virtual void PlayDeadPhase() {}  // stages the death; OnDeadEnd ends it
    Task<> PlayBlowAway(Vector3 currentPos, Vector3 diffPos, CancellationToken token);
    Task<> PlayDrop(std::string dropEffectName, std::string dropModelName, int dropSound, bool approvalStop);

    Ptr<battle::SkillExecutorController> SkillExecutorController() const { return _skillExecutorController; }
    Ptr<IDamageVisual> DamageVisual() const;

    Getter<IAttackMediator> AttackMediatorGetter;
    Getter<IDamageVisual> DamageVisualGetter;
    Getter<world::IBuffVFXCollectionFactory> BuffVFXCollectionFactoryGetter;
    Getter<ISkillMediator> SkillMediatorGetter;
    Ptr<ui::ISystemSePlayer> SystemSePlayer;
    std::shared_ptr<const RegisteredSkillSequenceData> _skillSequenceData;
    Ptr<RepulsiveForceController> _repulsiveForceController;  // may be none

private:
    struct MoveEffectParam {
        MoveEffectCreateParam CreateParam;
        ui::EffectInfoRef EffectInfo;
        void Invalidate();
    };

    Task<> BlowAway(Vector3 currentPos, Vector3 diffPos, CancellationToken token);
    Task<> Drop(std::string dropEffectName, std::string dropModelName, int dropSound, bool approvalStop);

    bool UpdateMoveEffectMoving();
    Task<> StartMoveEffect(MoveEffectCreateParam param);
    void UpdateGroundElement();

    bool OnPreDamage(const AttackerInfo& attacker, const DamageParam& param,
                     const AttackAction& attackAction);
    bool DamageHP(const AttackerInfo& attacker, int64_t value, const DamageParam& param,
                  const AttackAction& attackAction);
    void CallDeadStart(const AttackerInfo& attacker, const DamageParam& param,
                       const AttackAction& attackAction);
    void StandStill(float interval);
    void RegisterBuff(const AttackerInfo& attacker, int64_t value, const DamageParam& param,
                      const AttackAction& attackAction, const Ptr<IDamageUIPresenter>& damageUIPresenter);
    void UnRegisterBuff(const AttackAction& attackAction);
    float GetConditionResistValue(world::BuffEffectType effectType, float probability) const;

    mutable GetComponentCache<world::NavMeshController> _navMesh;
    mutable std::unique_ptr<BaseCharacterStatus> _characterStatus;
    mutable std::unique_ptr<BaseCharacterStatusProcessor> _characterRawStatusProcessor;
    mutable std::unique_ptr<BaseCharacterStatusProcessor> _characterStatusProcessor;
    mutable AttackerInfo _attacker;
    Ref<world::MoveCharacterModule> _moveCharacterModule;
    mutable std::unique_ptr<InGameNavMeshPathSamplingParam> _pathSamplingParam;
    Ref<battle::SkillExecutorController> _skillExecutorController;
    Ref<PseudoAvoidanceRoute> _pseudoAvoidanceRoute;
    Ref<world::BuffModule_Base> _buffModule;
    Ptr<battle::BaseAIController> _baseAIController;
    Subscription _changeTarget;
    std::vector<Subscription> _navMeshPostActions;

    EnumElementType _fieldElement = EnumElementType::Unknown;
    EnumElementType _groundElement = EnumElementType::Unknown;
    std::optional<Vector3> _spawnPosition;
    std::map<data::EnumCharacterMotionEffectAnchorType, ui::EffectTarget> _anchoredEffectTargets;
    MoveEffectParam _moveEffect;
    float _moveEffectStopTime = -1;  // when it was last seen moving
    Ref<MoveStrategy_Stop> _knockBackStopStrategy;
    std::map<std::string, float> _buffStockValue;      // of a bad status that was resisted so far
    std::map<std::string, float> _buffToleranceValue;  // grows each time it takes hold
    std::optional<MoveBrakingParam> _moveBrakingParam;

    AutoReleaseHandle _autoRelease_DeadAlpha;
    AutoReleaseHandle _autoRelease_DeadDisableAvoidance;
    AutoReleaseHandle _autoRelease_GameEnd_AIStateFlag_Invalid;
    AutoReleaseHandle _autoRelease_AIStateFlag_IgnoreIdleAction;
    AutoReleaseHandle _autoRelease_AIStateFlag_TargetUnsearchable;

    std::shared_ptr<AutoReleaseStackProvider<EnumElementType>> _autoReleaseProvider_FieldElement;
    CounterProvider _autoReleaseProvider_Invincible;
    CounterProvider _autoReleaseProvider_SuperArmor;
    std::shared_ptr<AutoReleaseKeyProvider<std::string>> _autoReleaseProviderIgnoreBuffCreateIds;
    std::shared_ptr<AutoReleaseFlagProvider<CharacterStateFlag>> _autoReleaseProvider_CharacterStateFlag;
    std::shared_ptr<AutoReleaseStackProvider<float>> _autoReleaseProvider_FieldObjectSearchDistance;
    CounterProvider _autoReleaseProvider_IgnoreMoveBraking;
    CounterProvider _autoReleaseProvider_MoveBrakingMinSpeed;
    std::shared_ptr<AutoReleaseStackProvider<MoveBrakingParam>> _autoReleaseProvider_MoveBrakingParam;
    CounterProvider _autoReleaseProvider_IgnoreMoveRotation;
};

}  // namespace game::battle
