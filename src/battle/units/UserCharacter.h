#pragma once

#include "battle/ai/CharacterAIControllers.h"
#include "battle/flow/BattleMediators.h"
#include "battle/flow/HudPorts.h"
#include "battle/parties/FormationKeeper.h"
#include "battle/parties/PartyFormationModel.h"
#include "battle/skills/SkillSequenceSelector.h"
#include "battle/units/BattleFormula.h"
#include "battle/units/BattleLoggers.h"
#include "battle/units/Character.h"
#include "data/rows/SkillRows.h"
#include "platform/math/Color.h"
#include "world/buffs/OrnamentBuffs.h"

namespace game::data {
struct UserDungeon;
}
namespace game::world {
class BuffMonitor_Character;
}

namespace game::battle {

class AttackStrategy_NormalAttackBridge;
class PartyBaseController;
struct ISkillSettingAgent;

// SkillPreCoolDown: the skill runs, so its wait doesn't begin yet.
ENUM(PlayerStateFlag, SkillPreCoolDown = 1);

struct PlayerInitializeParam {
    Ptr<battle::PartyBaseController> PartyBaseController;
    battle::PlayerType PlayerType = battle::PlayerType::None;
    UserPartyCharacterModel UserPartyCharacter;
    world::Range OwnRange;
    world::Range AttackRange;
    battle::TargetOffsetParam TargetOffsetParam;
    float TargetSearchDistance = 0;
    std::string NormalAttackId;
    world::OrnamentAdditionalBuffSetupParam OrnamentSetupParam;
    std::vector<UserPartyOrnamentModel> UserOrnaments;
    std::vector<data::LeaderSkillEffect> LeaderSkills;
    EnumElementType DioramaElement = EnumElementType::Unknown;  // of its place
    std::shared_ptr<const data::UserDungeon> UserDungeon;       // may be none
    float HideSearchRange = 0;
    Ptr<ICoveringOwnerGroup> CoveringOwnerGroup;
    battle::TargetType UserCharacterTargetType = battle::TargetType::Player;
    Ptr<IComboProcessor> ComboProcessor;
    Ptr<ITensionGaugeReceiver> TensionGaugeReceiver;
    Color32 HpGaugeColor;
    Ptr<IFormationAnchor> FormationAnchor;
    Ptr<IAttackDamageLogger> AttackDamageLogger;  // both may be none
    Ptr<IReceiveDamageLogger> ReceiveDamageLogger;
};

struct PlayerInitializerNotificationParam {
    Ptr<UserCharacterController> Controller;
    Ptr<battle::PartyBaseController> PartyBaseController;
    PlayerInitializeParam InitializeParam;
};

// Makes the members of a party, of the kind that the battle needs.
struct IPlayerInitializer {
    virtual ~IPlayerInitializer() = default;
    virtual Ptr<UserCharacterController> CreateController(const Ptr<SceneObject>& member) = 0;
    virtual Task<> PlayerInitialize(PlayerInitializerNotificationParam param) = 0;
    virtual Task<> PlayerPostInitialize(Ptr<UserCharacterController> player) = 0;
};

// A character of a user's party: of the player's own, or of the one that he fights. It keeps to its place in
// the formation, fights what comes near, and uses its skill when it is told to. A party that moves as one
// takes control of it.
class UserCharacterController : public BaseCharacterController {
public:
    static constexpr float IN_GAME_MOVE_TIME = 0.85f, IN_GAME_JUMP_DISTANCE = 4, IN_GAME_JUMP_TIME = 0.8f;
    static constexpr float UserCharacterSpeedUpRateOnDragMode = 1.1f;

    UserCharacterController();
    ~UserCharacterController() override;

    virtual Task<> Initialize(PlayerInitializeParam param);
    virtual Task<> PostInitialize();  // once all characters exist
    void UpdateScene() override;
    void PostUpdateScene() override;

    const PlayerInitializeParam& InitializeParam() const { return _param; }
    const UserPartyCharacterModel& UserCharacter() const { return _param.UserPartyCharacter; }
    Ptr<battle::PartyBaseController> PartyBaseController() const { return _param.PartyBaseController; }
    bool IsLeader() const { return _param.PlayerType == PlayerType::Leader; }
    bool IsDioramaElementsMatch() const;  // of itself, its place and the dungeon
    const std::string& UniqueCharacterId() const override { return UserCharacter().UniqueId; }
    const std::string& CharacterId() const override { return UserCharacter().MasterData->CharacterId; }
    int Rank() const override { return UserCharacter().Rank; }
    const IPlayerCharacterStatus& PlayerStatus() const;  // with buffs

    // Skills and their wait
    PlayerStateFlag PlayerStateFlags{};
    bool IsPlayerStateFlag(PlayerStateFlag flags) const { return HasAny(PlayerStateFlags, flags); }
    const data::Skill& Skill() const override { return *UserCharacter().SkillMasterData; }
    const data::Skill& SpecialSkill() const override { return *UserCharacter().SpecialSkillMasterData; }
    std::shared_ptr<const RegisteredSkillSequenceData> SkillSequenceData() const override;
    int CurrentSkillSequenceIndex() const { return _skillSelector ? _skillSelector->CurrentIndex() : 0; }
    bool HasPartyMoveSkill() const;
    float SkillCooldownTime() const { return _skillCooldownTime; }
    float BaseSkillCooldownTime() const;
    float SkillCooldownTimeRate() const;  // 0: ready; what waits is never shown full or empty
    bool IsSkillCooldown() const;
    bool IsSkillAvailable() const override;
    void SetDefaultSkillCooldownTime(bool preCoolDown);
    void ResetSkillCooldown() { _skillCooldownTime = 0; }
    int SkillUIIndex = -1;  // its card
    Ref<ISkillSettingAgent> SkillSettingAgent();
    Vector3 GetSkillOwnerPosition() const override;
    Ptr<ISkillOwnerGroup> GetGroup() const override;
    int CalculateBuffCount(std::span<const data::SkillObjectActionEffectFilter> filters) const override;

    // Gauges over its head and buffs on its card; both may be none.
    Ptr<ICharacterStatusUIPresenter> CharacterStatusUIPresenter() const override {
        return _characterStatusUIPresenter;
    }
    void SetCharacterStatusUIPresenter(Ptr<ICharacterStatusUIPresenter> presenter) {
        _characterStatusUIPresenter = std::move(presenter);
    }
    Ptr<ICharacterStatusIconPresenter> CharacterStatusIconPresenter;
    static Vector3 HPGuageOffset() { return {0, -2, 0}; }

    // In the party
    [[nodiscard]] AutoReleaseHandle AutoReleaseControlFromParty(bool keepCurrentAction);
    bool IsInPartyControl() const { return _controlFromParty && _controlFromParty->HasEnter(); }
    [[nodiscard]] AutoReleaseHandle AutoReleaseObjectSpeedUpFromParty();
    bool IsDragSpeedUp() const { return _speedUpMode && _speedUpMode->HasEnter(); }
    Vector3 GetFormationOffset(const Vector3& forward) const override;
    bool IsFrontCharacter() const;
    void SetCurrentPositionToHomePosition() { SetHomePosition(GetTransform()->Position()); }
    void PlaySkillMotion(int nameHash);

    // The battle's beginning and end
    void SetupInGameStart(const Ptr<Transform>& parent);
    Task<> JumpInGameStart(Ptr<Transform> parent, Vector3 landingPoint);
    void PlayShinyEffect();
    void PlayProtectionEffect(EnumElementType groundElement);
    void PlayHealContinueEffect();
    void OnInGameEnd() override;
    void DisposeAutoReleaseGameEndAIStateInvalid() override;
    void Revival();

    battle::TargetOwnerInfo TargetOwnerInfo() const override;
    Ptr<battle::BaseAIController> BaseAIController() const override { return PlayerAIController(); }
    Ptr<battle::PlayerAIController> PlayerAIController() const;
    bool IsInBattle() const override { return PlayerAIController()->IsStateFlag(AIStateFlag::InBattle); }
    Ptr<ITarget> SearchTarget(const TargetSearchParam* param = nullptr) override;
    const InGameNavMeshPathSamplingParam& SkillPathSamplingParam() const override;
    int BuffSlotLimitCount() const override { return 3; }
    Ptr<ICoveringOwner> TryGetCoveringOwner() const override;
    Ptr<PseudoAvoidanceRoute> AvoidanceRoute() const override;
    bool HasOtherMove() const override {
        return BaseCharacterController::HasOtherMove() || IsInPartyControl();
    }
    float GetBaseStatusMoveSpeed() const override;
    void OnMoveAction(const AIMoveAction& action) override;
    DamageResult OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                          const AttackAction& attackAction,
                          const Ptr<IDamageUIPresenter>& damageUIPresenter) override;

protected:
    void OnDestroyed() override;
    bool OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                const SkillObjectActionHitCheckParam& checkParam) const override;
    std::unique_ptr<BaseCharacterStatus> CreateCharacterStatus() const override;
    std::unique_ptr<BaseCharacterStatusProcessor> CreateCharacterStatusProcessor() const override;
    AttackerInfo CreateAttackerInfo() const override;
    Ref<world::BuffModule_Base> CreateBuffModule() override;
    std::shared_ptr<const battle::DyingInfo> CreateDyingInfo(const AttackerInfo& attacker,
                                                             const DamageParam& param,
                                                             const AttackAction& attackAction) const override;
    void UpdateBuffActionSpeed(world::IBuffModule& updatedBuffModule) override;
    void UpdateMotion() override;
    void UpdateMoveEffect(bool moving) override;
    void OnHitFieldObject(const Ptr<FieldObjectController>& fieldObject) override;
    void CallBattleSynchronization() override;
    bool IsKnockBack(const AttackAction& attackAction, const DamageParam& damageParam) const override;
    void OnKnockBack(const KnockBackParam& knockBackParam) override;
    void OnNormalAttackCanceled() override;
    void OnSkillStart(const SkillOwnerLockParam& skillOwnerLockParam) override;
    void OnSkillEnd(const SkillOwnerLockParam& skillOwnerLockParam) override;
    void PlayDeadPhase() override;

private:
    class SkillFilteringTarget;

    void InitializeStatus();
    void RegisterStartBuffs();
    void RegisterLeaderSkill(const data::LeaderSkillEffect& leaderSkill);
    void AddStrategies();
    void AddNormalAttack();
    void RefreshMoveEffect();
    void KeepApart();
    Task<> KeepSkillMotion(int nameHash);
    Task<> FlyIn(Ptr<Transform> parent, Vector3 landingPoint);

    PlayerInitializeParam _param;
    Ptr<ICharacterStatusUIPresenter> _characterStatusUIPresenter;
    mutable GetComponentCache<battle::PlayerAIController> _playerAIController;
    ISkillMediator::SkillData _skillData;
    std::optional<SkillSequenceSelector> _skillSelector;
    float _skillCooldownTime = 0;  // in seconds
    Ref<AttackStrategy_NormalAttackBridge> _normalAttackBridge;
    Ref<world::BuffMonitor_Character> _buffMonitor;
    Ref<ISkillSettingAgent> _skillSettingAgent;
    std::shared_ptr<AutoReleaseProvider<bool>> _controlFromParty;  // the value: its action goes on
    std::shared_ptr<AutoReleaseProvider<>> _speedUpMode;
    bool _moveEffectEnableSelf = false;

    AutoReleaseHandle _autoRelease_NavMesh_DisableAgent;
    AutoReleaseHandle _autoRelease_FieldObjectSearchDistance;
    AutoReleaseHandle _autoRelease_Skill_ExecutorMotionSpeed;
    AutoReleaseHandle _autoRelease_GameEnd;
};

class PlayerController final : public UserCharacterController {
public:
    void EnableInvincibleForTutorial() {
        SetCharacterStateFlag(CharacterStateFlag::IsInvincibleForTutorial, true);
    }
};

// Of an opponent's party. Nobody stages the death of those who fall last.
class PvpCharacterController final : public UserCharacterController {
public:
    void SetIsPartyEliminated(bool isPartyEliminated) { _isPartyEliminated = isPartyEliminated; }

protected:
    void PlayDeadPhase() override;

private:
    bool _isPartyEliminated = false;
};

}  // namespace game::battle
