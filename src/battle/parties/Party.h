#pragma once

#include "battle/ai/PartyStates.h"
#include "battle/ai/TargetSearchServiceHelper.h"
#include "battle/control/SkillProcessor.h"
#include "battle/parties/PartyPorts.h"
#include "battle/parties/Pivot.h"
#include "battle/skills/CharacterMoveTarget.h"
#include "battle/units/UserCharacter.h"

namespace game::data {
class MstConst;
class MstLeaderSkills;
}  // namespace game::data
namespace game::ui {
struct IBattleResourceSource;
}

namespace game::battle {

class ActionTargetListProcessor;
class AutoModeProcessor;
class BattleCameraStopProcessor;
class TapFlagEffect;
class VirtualPadProcessor;
struct IBattleSpecialSkillNotification;
struct ISkillSettingProcessorVisualizer;
struct ITapFlagPresenter;

// What a party is and with whom it works. It never changes.
struct PartyBaseSettings {
    battle::CharacterGroupFlag CharacterGroupFlag{};
    Ptr<IUserPartyFormationModel> FormationModel;
    Ptr<IAutoModeTargetCollection> AutoModeTargetCollection;
    Ptr<IAutoModeMediator> AutoModeMediator;
    Ptr<IAutoModeRouteNavigator> AutoModeRouteNavigator;
    Ptr<ISkillSettingProcessorVisualizer> SkillSettingProcessorVisualizer;  // may be none
    Ptr<IUserPartyUiMediator> UserPartyUiMediator;
    Ptr<IComboProcessor> ComboProcessor;
    Ptr<IFeverSkillProcessor> FeverSkillProcessor;
    TargetType UserCharacterTargetType = TargetType::Player;
    Color32 HpGaugeColor;
    bool IsEnableUserInput = false;               // touches and the pad steer it
    bool IsUseStartAnimation = false;             // its members leap into the field
    Ptr<IAttackDamageLogger> AttackDamageLogger;  // both may be none
    Ptr<IReceiveDamageLogger> ReceiveDamageLogger;
};

// The battle's services that a party uses.
struct PartyInitializeParam {
    Ptr<IPlayerInitializer> Initializer;
    std::shared_ptr<const data::UserDungeon> UserDungeon;
    const data::MstLeaderSkills* MstLeaderSkills = nullptr;
    float HideSearchRange = 0;
    std::optional<LazyGetter<Ptr<ITapFlagPresenter>>> TapFlagPresenterGetter;
    Ptr<battle::BattleCameraController> BattleCameraController;
    Ptr<ui::ISystemSePlayer> SePlayer;
    Ptr<IInGameStatus> InGameStatus;
    Ptr<ISkillMediator> SkillMediator;
    Ptr<IBattleSpecialSkillNotification> BattleSpecialSkillNotification;
    Ptr<ui::IBattleResourceSource> BattleResourceSource;
    Ptr<IAutoModeTargetCollection> HideTargetCollection;
    const data::MstConst* MstConst = nullptr;
    Ptr<IVirtualPad> VirtualPad;
};

// A party of user characters. It moves as one body around its pivot; its own AI decides whether it searches
// or fights, and its processors turn the player's touches into ways and skills. Its manager steps it through
// each frame.
class PartyBaseController
    : public Implements<CharacterGroupController<UserCharacterController>,
                        ICharacterControllerGroup<UserCharacterController>,
                        ICharacterControllerCollection<UserCharacterController>, IAutoModeOptionControl,
                        ITargetSearchServiceMediator, IAutoSkillProcessorAgent, ITouchProcessorAgent,
                        IVirtualPadProcessorAgent, IPartyStateSearchStrategyAgent,
                        IPartyStateBattleStrategyAgent, IPivotAgent, ICoveringOwnerGroup, IPartyActionTargets,
                        ISkillOwnerGroup, ISkillMovableParty, ISkillProcessorNotification, IAutoModeParty> {
public:
    using Group = CharacterGroupController<UserCharacterController>;
    using Member = Ptr<UserCharacterController>;
    using MemberList = std::vector<Member>;
    using CheckList = IPartySubStateBattleContinueAgent::CheckList;
    static constexpr float PartySearchRadius = 4.5f;

    // Decides whether the party goes into a fight with the candidates.
    struct IOptionalBattleEnterCondition {
        virtual ~IOptionalBattleEnterCondition() = default;
        virtual bool ConditionCheck(const MemberList& members, RelativeTargetFlags flags,
                                    const TargetCollection& targetCandidates, CheckList* checkList) const = 0;
    };

    PartyBaseController();
    ~PartyBaseController() override;

    void OnControllerCreated(PartyBaseSettings partyBaseSettings) {
        _settings = std::move(partyBaseSettings);
    }
    virtual Task<> Initialize(PartyInitializeParam param);
    Task<> PostInitialize(Ptr<IPlayerInitializer> initializer);
    Task<> OnInGameStart(CancellationToken cancellationToken);
    void Activate();
    void OnInGameEnd();
    void PlayProtectionEffect(EnumElementType groundElement);
    void OnGamePause();
    void OnGameResume();

    void UpdateScene() override;
    void PostUpdateScene() override;

    // Members and places
    Ptr<UserCharacterController> GetLeader() const override;
    Ptr<UserCharacterController> LeaderPlayer() const { return GetLeader(); }
    const MemberList& PlayerMember() const { return Controllers; }
    MemberList GetControllers() const override;
    std::vector<Ptr<BaseCharacterController>> GetMembers() const override;
    Member GetCharacter(int index) const { return GetController(index); }
    bool IsPlayerGroup() const override { return CharacterGroupFlag() == CharacterGroupFlag::Player; }
    bool IsGroupOf(battle::CharacterGroupFlag characterGroup) const {
        return (static_cast<int>(CharacterGroupFlag()) & ~static_cast<int>(characterGroup)) == 0;
    }
    battle::CharacterGroupFlag CharacterGroupFlag() const { return _settings.CharacterGroupFlag; }
    bool IsPlayerDeadAll() const;
    int MaxMemberCount() const override;
    const Ptr<PivotController>& Pivot() const { return _pivotController; }
    Ptr<Transform> PivotTransform() const override { return _pivotController->GetTransform(); }
    Ptr<ITarget> PivotTarget() const { return _pivotController; }
    world::Range PartyRange() const override { return _pivotController->PartyRange(); }
    float Speed() const { return _pivotController->Speed(); }
    Vector3 GetBasePosition() const override { return PivotTransform()->Position(); }
    bool IsInBattle() const override { return Group::IsInBattle(); }
    bool IsMoveCompleted() const override;
    bool IsInPartyRange(const Ptr<ITarget>& target) const;
    // Also true for who can't come along now.
    bool IsValidMemberInPartyRange(const Member& member) const;
    void Warp(const Vector3& position, std::optional<Vector3> forward = {});
    void ForceStopMove();
    void OnUpdateMemberSpeed(const Member& member, SpeedLayerType type, const SpeedLayerParam& param) {
        _pivotController->OnUpdateMemberSpeed(member, type, param);
    }

    const std::vector<UserPartyOrnamentModel>& UserPartyOrnaments() const { return _userPartyOrnaments; }
    const Ptr<IComboProcessor>& ComboProcessor() const { return _settings.ComboProcessor; }
    const Ptr<IUserPartyFormationModel>& FormationModel() const { return _settings.FormationModel; }
    Ptr<ITensionGaugeStatus> TensionGaugeStatus() const { return _settings.FeverSkillProcessor; }
    Ptr<world::BuffModule_PlayerGroup> BuffModulePlayerGroup();

    // What the player's finger tells the party.
    Ptr<IVirtualPadEventProvider> VirtualPadEvents() const;

    // Skills and the display
    Ref<ISkillSettingAgent> CreateSkillSettingAgent(const Member& member);
    void OnFeverButtonClick() { _skillProcessor->OnFeverButtonClick(); }
    bool IsSkillReadyByUserInteraction(int selectIndex) const {
        return _skillProcessor->IsSkillReadyByUserInteraction(selectIndex);
    }
    void OnStartSkillFromClick(int selectIndex, InGameUIClickType clickType);
    void SkillCancelAndResetSkillAutoUse() { _skillProcessor->SkillCancelAndResetSkillAutoUse(); }
    void QuitBattleUI() { SkillCancelAndResetSkillAutoUse(); }
    virtual Ref<battle::AutoSkillSelectSetting> AutoSkillSelectSetting() const;
    bool IsAutoSkillAvailable() const override;
    void OnRequestAutoSkill(const UsableSkillInfo& usableSkillInfo) override;
    bool IsIgnoreUserRequest() const;
    bool IsTouchDisableState() const override;
    bool IsVirtualPadMoveDisableState() const override { return IsTouchDisableState(); }
    bool IsSkillSelecting() const override;

    void OnStartSkillSelecting(const data::Skill& startSkill) override;
    void OnSkillExecuting() override { _skillSelectingStop = nullptr; }
    void OnEndSkillSelecting(bool cancel) override;
    void OnUpdateSkillSelectingStatus(int selectIndex, bool isValidTouch) override;
    bool OnUseSpecialSkill() override;
    void PlaySpecialSkillCutIn(std::function<Task<>()> onExecuteSkill) override;

    // The party as one that has a skill
    std::vector<Ptr<ISkillOwner>> Members() const override;
    const data::ObjectLabel& GroupLabel() const override;
    const data::IBaseObjectStatus* Status() const override;  // of the moment, until the next question
    bool IsGroupMovable() const override { return true; }

    // Skills that move the whole party
    bool IsPartyMoveSkillAvailable() const;
    bool IsInPartyMoveSkill() const;
    void OnCancelPartyMoveSkill(bool forceStop) override;
    Ptr<IAIStrategyController> AIStrategyController() const override;
    bool Raycast(const Vector3& targetPosition, NavMeshHit& hit) const override {
        return _pivotController->Raycast(targetPosition, hit);
    }
    Vector3 CalcWarpPoint(const Vector3& targetPosition) const override {
        return _pivotController->CalcWarpPoint(targetPosition);
    }
    void RequestRotation(const Vector3& forward) override { _pivotController->RequestRotation(forward); }
    [[nodiscard]] AutoReleaseHandle AutoReleasePartyControlFromSkill(
        const std::function<bool(const BaseCharacterController&)>& filter) override {
        return _pivotController->AutoReleaseControlPartyFormation(filter, false);
    }
    void OnChangeMemberSkillFlag(const Member& member, bool isSkill);

    // Auto mode
    bool IsAutoMode() const { return _settings.AutoModeMediator->IsActive(); }
    void SetAutoMode(bool active);
    void SetAutoModeBossMode(bool enable) {
        _settings.AutoModeMediator->SetFlag(AutoModeFlag::BossMode, enable);
    }
    void SetAutoModeStrongEnemyMode(bool enable) {
        _settings.AutoModeMediator->SetFlag(AutoModeFlag::StrongEnemyMode, enable);
    }
    bool IsOptionFlag(AutoModeOptionFlag flags) const override {
        return _settings.AutoModeMediator->IsOptionFlag(flags);
    }
    void SetOptionFlag(AutoModeOptionFlag flags, bool val) override {
        _settings.AutoModeMediator->SetOptionFlag(flags, val);
    }

    // Buffs. Of a unique one, only the last member who got it has it.
    Ptr<world::IBuffModule> BuffModule() override { return Group::BuffModule(); }
    Ptr<world::IBuffModule> BuffModuleIfCreated() const override { return Group::BuffModuleIfCreated(); }
    bool IsValidBuffTarget(world::BuffTarget target) const override;
    Ptr<ICoveringOwner> TryGetCoveringOwner() const override;

    // Knock-backs take the party along, if the pivot says so; otherwise it's the member's own.
    bool IsKnockBack(const Member& member, const AttackAction&) const {
        return _pivotController->IsKnockBack(member);
    }
    bool IsKnockBacking() const { return _pivotController->IsKnockBacking(); }
    bool OnKnockBack(const Member& member, const KnockBackParam& knockBackParam);

    // Searches of others among its members
    TargetSearchServiceHelper& SearchServiceHelper();
    void Search(std::vector<TargetSearchResultInfo>& results, const TargetSeachOwnInfo& ownInfo,
                const TargetSearchParam& param, float ownRadius) override {
        SearchServiceHelper().Search(results, ownInfo, param, ownRadius);
    }

    // Its own searches. The lists are cleared before; without a position, around the pivot.
    void SearchTargets(std::optional<Vector3> currentPosition, RelativeTargetFlags flags,
                       TargetCollection& targets) const;
    bool CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                              TargetCollection& targets) const override;
    bool IsValidAttackTarget(const Ptr<ITarget>& target,
                             RelativeTargetFlags flags = c_enemiesAndObjects) const;
    bool IsValidAttackEnemy(const Ptr<ITarget>& target) const {
        return IsValidAttackTarget(target, RelativeTargetFlags::OtherSideCharacter);
    }
    bool IsValidAttackFieldObject(const Ptr<ITarget>& target) const {
        return IsValidAttackTarget(target, RelativeTargetFlags::FieldObject);
    }

    // Gives targets to who has none, those with the shortest reach first; true when anybody has one in reach.
    // The candidates, the list of what was given and the condition may be none.
    bool CheckTargetInAttackRange(RelativeTargetFlags assignTargetFlags,
                                  const TargetCollection* assignCandidates, CheckList* checkList,
                                  const IOptionalBattleEnterCondition* optionalBattleEnterCondition) const;
    static bool ResetOutRangeTarget(const MemberList& members, CheckList* assignList, bool forceReset);
    static bool AssignTargetInAttackRange(const MemberList& members, RelativeTargetFlags flags,
                                          const TargetCollection* targetCandidates, CheckList* checkList,
                                          bool allowSameTarget = false);
    bool CheckInBattle() const;

    // What its AI has it do
    [[nodiscard]] AutoReleaseHandle StartPartySearchMode() override;
    bool IsInBattleState() const override { return CheckInBattle(); }
    bool TryToAttackActionTargets(const TargetCollection& targets) override;
    bool IsArriveAtFlagPoint(const Vector3& flagPoint) const override;
    Vector3 CurrentPosition() const override { return GetBasePosition(); }
    [[nodiscard]] AutoReleaseHandle StartEscapeMode() override;
    [[nodiscard]] AutoReleaseHandle StartDragDashMode() override;
    [[nodiscard]] AutoReleaseHandle StartMoveMode() override;
    void Move(const Vector3& targetPosition, MoveFormationType formationType) override;
    void SearchTapTargets(const Vector3& targetPosition, TargetCollection& targets) override {
        SearchTargets(targetPosition, c_enemiesAndObjects, targets);
    }
    float SearchLength() const override { return PartySearchRadius; }
    bool IsSearchable() const override { return !IsIgnoreUserRequest(); }
    bool IsMovable() const override;
    bool IsStopped() const override { return _pivotController->IsStopped(); }
    bool IsShowFlagVisual() const override { return _settings.IsEnableUserInput; }
    Ptr<ITarget> FindBreakableObject(const Vector3& currentPosition,
                                     const Vector3& targetPosition) const override;
    bool IsVirtualPadDragPartyMoveSpeedUp() const override { return true; }
    bool IsVirtualPadDragIgnoreAreaCost() const override { return true; }
    [[nodiscard]] AutoReleaseHandle Stop() override;
    bool QueryTargetInAttackRange() override;
    [[nodiscard]] AutoReleaseHandle ChaseOnRange() override;
    bool SetChaseActionTargets(const TargetCollection& targets) override;
    void ClearBattleTargets() override;
    [[nodiscard]] AutoReleaseHandle LockPartyFormation() override { return Stop(); }
    bool QueryTargetInAttackRange(CheckList* checkList) override;
    std::vector<Ptr<ITarget>> ValidEnemies() const override;

protected:
    void OnDestroyed() override;
    Ref<world::BuffModule_Base> CreateBuffModule() override;
    void OnUpdateController() override;

private:
    static constexpr auto c_enemiesAndObjects = static_cast<RelativeTargetFlags>(6);
    class FrontCharacterBattleEnterCondition;
    class SpecialSkillStatus;

    Task<> InitializeControllers(const PartyInitializeParam& param);
    void CreatePivot(const world::IDioramaSetPresenter& dioramaSet);
    Member CreateMember(const PartyInitializeParam& param,
                        const IUserPartyFormationModel::CharacterSpec& spec);
    PlayerInitializeParam CreateMemberParam(const PartyInitializeParam& param, const Member& member,
                                            const IUserPartyFormationModel::CharacterSpec& spec,
                                            const std::vector<EnumElementType>& dioramaElements) const;
    std::vector<data::LeaderSkillEffect> UsableLeaderSkills(
        const data::MstLeaderSkills& mstLeaderSkills,
        const IUserPartyFormationModel::CharacterSpec& spec) const;
    void InitializeProcessors(const PartyInitializeParam& param);
    void SetupBuffEventListener();
    void WatchPartyMoveSkill();
    template <class F>
    AutoReleaseHandle BindMembers(F&& take, AutoReleaseHandle more = nullptr);

    PartyBaseSettings _settings;
    std::vector<UserPartyOrnamentModel> _userPartyOrnaments;
    Ptr<IInGameStatus> _inGameStatus;
    Ptr<IBattleSpecialSkillNotification> _specialSkillNotification;

    Ref<PartyAIStateController> _aiStateController;
    Ptr<PartyStateSearchStrategy> _partyStateSearchStrategy;
    Ptr<PartyStateBattleStrategy> _partyStateBattleStrategy;
    Ptr<PivotController> _pivotController;
    Ptr<SkillProcessor> _skillProcessor;
    Ptr<BattleCameraStopProcessor> _battleCameraStopProcessor;
    Ref<VirtualPadProcessor> _virtualPadProcessor;
    Ref<ActionTargetListProcessor> _actionTargetListProcessor;
    Ref<TapFlagEffect> _tapFlagEffect;

    std::optional<TargetSearchServiceHelper> _searchServiceHelper;
    bool _isDirtyController = false;
    mutable std::unique_ptr<SpecialSkillStatus> _specialSkillStatus;
    std::vector<Member> _memberInSkills;
    std::vector<AutoReleaseHandle> _memberPauses;
    AutoReleaseHandle _inSkillMemberAny;    // the formation is in its skill mode
    AutoReleaseHandle _skillSelectingStop;  // and stands while a skill is aimed
};

}  // namespace game::battle
