/*
 * Sets up a user's character from its parameters and then runs its buffs, target search, skill
 * checks and cooldown. Initialize stores the parameters, registers the skills, fills the status
 * and adds the strategies, while PostInitialize prepares navigation and the force that keeps
 * characters apart. UpdateScene then counts the cooldown down, and the skill methods read that
 * same time to say whether the skill may start. The party is looked up when needed, and much of
 * the code also works without one.
 */
#include "battle/units/UserCharacter.h"

#include <algorithm>
#include <charconv>

#include "battle/ai/AttackStrategy.h"
#include "battle/ai/EscortStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "battle/ai/PseudoAvoidance.h"
#include "battle/ai/TargetSearch.h"
#include "battle/buffs/BattleBuffFactory.h"
#include "battle/control/SkillSettingAgents.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/parties/Party.h"
#include "battle/skills/SkillEffectFilter.h"
#include "battle/units/AttackerInfo.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/Footing.h"
#include "data/master/CharacterAccessors.h"
#include "data/records/UserDungeon.h"
#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "world/buffs/BuffContainerKinds.h"
#include "world/buffs/BuffMonitor.h"
#include "world/buffs/OrnamentPower.h"
#include "world/common/CharacterUtility.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"
#include "world/movement/RaycastHelper.h"

// How a user's character is set up, what its status and its skill are, and whom it attacks.
namespace game::battle {

using data::BuffConstants;
using EffectType = BuffConstants::BuffEffectType;

// The character as filters of skills see it.
class UserCharacterController::SkillFilteringTarget final : public Object,
                                                            public Implements<ISkillFilteringTarget> {
public:
    // Keeps a bare reference, so it must not outlive the character. The methods below make one on
    // the stack for a single filter call.
    explicit SkillFilteringTarget(UserCharacterController& character) : _character(character) {}

    Ptr<world::IBuffModule> BuffModule() const override { return _character.BuffModule(); }
    int TribeId() const override {
        const auto& text = _character.UserCharacter().MasterData->TribeId;
        int id = -1;
        const auto end = text.data() + text.size();
        // The whole text has to be a number: "12" gives 12, while "12a" and an empty text give -1.
        // Digits too large for an int leave id untouched, so they give -1 as well.
        return std::from_chars(text.data(), end, id).ptr == end && !text.empty() ? id : -1;
    }
    bool IsEscape() const override { return false; }

private:
    UserCharacterController& _character;
};

UserCharacterController::UserCharacterController() = default;
UserCharacterController::~UserCharacterController() = default;

// ---- Set-up

Task<> UserCharacterController::Initialize(PlayerInitializeParam param) {
    // Comes first because the steps below, and the methods they call, read _param. The argument is
    // moved from and must not be used afterwards.
    _param = std::move(param);
    OwnRange = _param.OwnRange;
    co_await BaseInitialize({});
    if (PartyBaseController()) {
        // The handler runs at once for the settings stored so far, so the party hears of them too.
        // It looks the party up again at each call instead of holding on to the one found here.
        SpeedLayer().AddSpeedHandler([this](SpeedLayerType type, const SpeedLayerParam& speed) {
            if (const auto party = PartyBaseController()) party->OnUpdateMemberSpeed(this, type, speed);
        });
    }

    const auto skills = SkillMediatorGetter ? SkillMediatorGetter->SafeGet() : nullptr;
    if (skills) {
        // The result is kept for SkillSequenceData. Without a mediator _skillData is not set here,
        // and SkillSequenceData answers null while it is empty.
        _skillData = skills->RegisterSkill(this, Skill());
        skills->RegisterSpecialSkill(this, SpecialSkill());
    }
    _skillSelector.emplace(Skill());
    // Has to run before the cooldown is worked out below, because BaseSkillCooldownTime reads the
    // speed from the base status.
    InitializeStatus();
    SetCharacterStateFlag(CharacterStateFlag::AllowHitFieldObject, true);

    SearchRange = world::RangeSphere(_param.TargetSearchDistance, GetTransform());
    AttackRange = _param.AttackRange;
    // This range is centred on the party's pivot, unlike SearchRange, which follows the character
    // itself.
    if (const auto party = PartyBaseController())
        HideSearchRange = world::RangeSphere(_param.HideSearchRange, party->PivotTransform());
    // The first cooldown is a part of the full one. With an initial rate of 0.5, a cut of 0.2 and
    // a full time of 10, it starts at 3. A cut larger than the rate is held at 0, so no time is
    // left to wait.
    _skillCooldownTime =
        BaseSkillCooldownTime() *
        std::clamp(UserCharacter().InitialSkillCoolDownRate - Skill().InitialCooldownTimeCutRate, 0.0f, 1.0f);
    const auto ai = PlayerAIController();
    ai->SetHomePosition(world::RaycastHelper::FindGroundHitRay(GetTransform()->Position()));
    ai->SetTargetOffsetParam(_param.TargetOffsetParam);
    AddStrategies();
}

Task<> UserCharacterController::PostInitialize() {
    const auto navMesh = NavMeshController();
    const auto& profile = InGameNavMeshHelper::Player();
    const float scale =
        world::CharacterUtility::GetCharaScaleSize(UserCharacter().MasterData->IngameModelScaleType);
    // The radius is divided by the model's scale: 0.6 at a scale of 1.2 is passed as 0.5. The
    // scale must therefore not be 0.
    navMesh->Initialize(world::NavMeshAgentInfo::Create_Index(
        profile.AgentTypeIndex, 11, UserCharacter().CharacterRadius / scale, 2, 120,
        GameConfigParam::NavMeshAvoidancePriority_PartyMember, true, profile.AreaMask, 0.05f));
    navMesh->SetInterface(&MoveCharacterModule());
    navMesh->AccelerationParam = GameConfigParam::NavMesh_AccelerationParam_Player;
    navMesh->StopDistance = 0.2f;
    PlayerAIController()->SetStateFlag(AIStateFlag::MovableDead, true);
    // Follows the navigation set-up, because it hands the same controller to the repulsion and
    // reads the avoidance priority from it.
    KeepApart();
    co_await BasePostInitialize();
}

// Whoever has a target stays where he is. So he has to step aside when a skill carries somebody into him.
void UserCharacterController::KeepApart() {
    const auto repulsion = GetSceneObject()->AddComponent<RepulsiveForceController>();
    RepulsiveForceParam param;
    param.NavMeshController = NavMeshController();
    param.OwnRange = world::RangeSphere(0, GetTransform());
    param.OwnTarget = this;
    param.AiController = PlayerAIController();
    param.RelationChecker = TargetOwnerInfo().RelationChecker;
    param.RelativeTargetFlags = RelativeTargetFlags::MySideCharacter;
    param.Distance = 1.1f;  // from his middle to the other one's body
    param.ForcePower = param.ForcePowerMax = 10;
    param.IsForceOnStop = true;
    // Read whenever it is asked for, so it stays one above the agent's number even when that
    // changes: 50 gives 51.
    param.AvoidanceProvider = [this] { return NavMeshController()->AvoidancePriority() + 1; };
    repulsion->Initialize(std::move(param));
    // UpdateScene uses this without a null check, so PostInitialize has to come this far before a
    // frame in which the character stands still with a target.
    _repulsiveForceController = repulsion;
}

Ptr<PlayerAIController> UserCharacterController::PlayerAIController() const {
    // Made at the first request and found again afterwards. Adding a component changes the object,
    // hence the const_cast in this const getter. The player type is read through the lambda, so it
    // reflects _param at the time of asking.
    if (!_playerAIController.IsValidComponent()) {
        auto* self = const_cast<UserCharacterController*>(this);
        _playerAIController.GetAddComponent(self)->Setup(self, [self] { return self->_param.PlayerType; });
    }
    return _playerAIController.ComponentIfValid();
}

bool UserCharacterController::IsDioramaElementsMatch() const {
    // Three elements have to agree: the character's, the diorama's and the dungeon's. A character
    // without an element, or a missing dungeon record, counts as no match.
    const auto& element = UserCharacter().ElementType;
    return element && *element == _param.DioramaElement && _param.UserDungeon &&
           _param.UserDungeon->ElementType == *element;
}

std::unique_ptr<BaseCharacterStatus> UserCharacterController::CreateCharacterStatus() const {
    return std::make_unique<PlayerCharacterStatus>();
}
std::unique_ptr<BaseCharacterStatusProcessor> UserCharacterController::CreateCharacterStatusProcessor()
    const {
    // Wraps the processor the base class makes, so the player's version builds on the common one.
    return std::make_unique<PlayerCharacterStatusProcessor>(
        *BaseCharacterController::CreateCharacterStatusProcessor());
}
const IPlayerCharacterStatus& UserCharacterController::PlayerStatus() const {
    // The unchecked cast relies on CreateCharacterStatusProcessor returning this very type. Change
    // the two together.
    return static_cast<const PlayerCharacterStatusProcessor&>(CharacterStatusProcessor());
}

void UserCharacterController::InitializeStatus() {
    RegisterStartBuffs();
    const auto& model = UserCharacter();
    auto& status = CharacterStatus();
    status.SetRank(model.Rank);
    status.SetLevel(model.Level);
    status.SetAttack(model.CalcAttack);
    status.SetDefense(model.CalcDefense);
    status.SetWisdom(model.CalcWisdom);
    status.SetLuck(model.CalcLuck);
    status.SetSpeed(model.CalcSpeed);
    status.SetMaxHP(static_cast<int>(model.CalcMaxHP));
    // Must follow SetMaxHP: the HP is filled from the greatest HP that was just stored, so the
    // character begins at full health.
    status.SetHP(BaseStatus().MaxHP());
}

namespace {

void KeepDead(world::BuffContainer_Base& container) { container.SetFlags(world::BuffFlag::KeepDead, true); }

world::BuffCreateParam LastingBuff() {
    world::BuffCreateParam param;
    // Both hooks set the flag. RegisterLeaderSkill replaces SetupAction with its own and therefore
    // calls KeepDead itself.
    param.SetupAction = param.SubSetupAction = KeepDead;
    return param;
}

}  // namespace

// They all outlive the character's death and the end of the battle.
void UserCharacterController::RegisterStartBuffs() {
    const auto module = BuffModule();
    std::vector<world::OrnamentBuffSetupInfo> ornaments;
    std::vector<data::IUserRawOrnamentBuff> raw;
    // Both lists are filled in the order of UserOrnaments, and the level lookup below depends on
    // raw matching it index for index.
    for (const auto& ornament : _param.UserOrnaments) {
        world::AddOrnamentBuffs(ornaments, ornament.OrnamentBuff, ornament.Level);
        raw.push_back(ornament.OrnamentBuff);
    }
    world::OrnamentBuffSetupper::SetupOrnamentBuffs(module, ornaments, KeepDead);
    const auto additional = _param.OrnamentSetupParam.CreateSetupperInfo(
        raw, [&](const auto& ornament) { return _param.UserOrnaments[&ornament - raw.data()].Level; });
    world::OrnamentBuffSetupper::SetupOrnamentBuffs(module, additional, KeepDead);

    for (const auto& leaderSkill : _param.LeaderSkills) RegisterLeaderSkill(leaderSkill);
    if (IsDioramaElementsMatch())
        module->RegisterCreateBuff(world::BuffId(BuffConstants::BuiltinBuffId::ElementMatch), LastingBuff());
    const auto& explorer = UserCharacter().ExplorerPowerBuffs;
    if (explorer && explorer->GetBuffs()) {
        for (const auto& id : *explorer->GetBuffs()) module->RegisterCreateBuff(id, LastingBuff());
    }
}

void UserCharacterController::RegisterLeaderSkill(const data::LeaderSkillEffect& leaderSkill) {
    const bool isForGroup = leaderSkill.ExParam.GetParam_Int("GroupBuff") >= 1;
    const auto party = PartyBaseController();
    // A leader skill whose GroupBuff is 1 or more goes to the party's buff module. Without a party
    // it falls back to the character's own, so it is still registered.
    const auto module = isForGroup && party ? party->BuffModule() : BuffModule();
    auto param = LastingBuff();
    // Captures an element of _param.LeaderSkills by reference, so that list must not be changed
    // while the action can still run. The extra parameters go to monitoring containers, and other
    // kinds just get the flag.
    param.SetupAction = [&leaderSkill](world::BuffContainer_Base& container) {
        KeepDead(container);
        if (auto* monitoring = dynamic_cast<world::BuffContainer_Monitoring*>(&container))
            monitoring->SetExternalExParam(leaderSkill.ExParam);
    };
    module->RegisterCreateBuff(world::BuffId(leaderSkill.BuffId), param);
}

Ref<world::BuffModule_Base> UserCharacterController::CreateBuffModule() {
    const auto visuals = BuffVFXCollectionFactoryGetter ? BuffVFXCollectionFactoryGetter->SafeGet() : nullptr;
    // The monitor and the module need each other. The monitor is made first, since the module
    // takes it as an observer, and learns of the module through Setup once that exists.
    _buffMonitor = New<BuffMonitor_Player>(PlayerStatus());
    auto module = New<world::BuffModule_Player>(
        Ptr<world::IBuffAgent>(this), Ptr<world::IEventListenerCaller>(this),
        visuals ? visuals->Create(this) : nullptr, Ptr<world::IBuffMonitorObserver>(_buffMonitor),
        [this](world::BuffFactory_Player& factory) {
            factory.AddCreateBuffFunc(BuffExtensionFactory_BattleCharacter(this, AttackMediatorGetter));
        });
    _buffMonitor->Setup(module);
    return module;
}

// ---- What it does by itself

void UserCharacterController::AddStrategies() {
    const auto ai = PlayerAIController();
    const RangeGetter ownPoint = [this] { return world::RangePoint(GetTransform()); };
    ai->AddMoveStrategy(New<MoveStrategy_Stop>());
    MoveStrategyParam_ToHome toHome;
    toHome.Getter_EndRange = ownPoint;
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ToHome>(toHome));

    MoveStrategyParam_Escort escort;
    escort.Getter_EndRange = ownPoint;
    escort.StopDistance = 0.4f;
    // Without a formation anchor the escort keeps its default target transform.
    if (_param.FormationAnchor) escort.TargetTransform = _param.FormationAnchor->GetPositionAsTransform();
    escort.MoveBreakingParamProvider = [this] {
        return AutoReleaseMoveBrakingParam(GameConfigParam::MoveBrakingParam_PlayerCharacterPartyMove);
    };
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_Escort>(escort));

    MoveStrategyParam_AimToTarget aim;
    aim.Getter_EndRange = ownPoint;
    aim.flags = AIMoveOptionFlag::UseInterpolationToRotation;
    // Asks for the target at each call, so the aim follows a change of target without a new
    // strategy.
    aim.lookAtTargetFunc = [this] { return CurrentTarget(); };
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_AimToTarget>(aim));
    AddNormalAttack();
}

void UserCharacterController::AddNormalAttack() {
    const auto skills = SkillMediatorGetter ? SkillMediatorGetter->SafeGet() : nullptr;
    const auto& attack = *data::Master<data::NormalAttackSkillMasterData>().Get(_param.NormalAttackId);
    // Without a mediator, or with an empty master entry, the character gets no normal attack.
    // _normalAttackBridge then stays unset, which is why OnNormalAttackCanceled checks it.
    if (!skills || attack.IsEmpty()) return;
    skills->RegisterNormalSkill(this, attack);
    AttackStrategyParam_NormalAttackBridge param;
    param.SkillOwner = this;
    param.SkillMediatorGet = [skills] { return skills; };
    // A getter and not a copy, so a later change of AttackRange reaches the strategy.
    param.Getter_AttackRange = [this] { return AttackRange; };
    param.AttackSkillParam.emplace();
    param.AttackSkillParam->DelayTime = attack.AttackInterval;
    param.AttackSkillParam->DelayTimeBuffEffectType = EffectType::Param_NormalAttackDelayTime.Raw();
    // The bridge is kept as well as handed to the AI, so that a cancelled attack can be passed on
    // to it.
    _normalAttackBridge = CreateStrategy<AttackStrategy_NormalAttackBridge>(param);
    PlayerAIController()->AddAttackStrategy(_normalAttackBridge);
}

void UserCharacterController::OnNormalAttackCanceled() {
    if (_normalAttackBridge) _normalAttackBridge->CancelAttack();
}

// Built anew at each call, so CurrentTarget is the one of that moment and a stored copy grows old.
// RelationChecker stays unset without a factory, so users have to check it, as SearchTarget does.
TargetOwnerInfo UserCharacterController::TargetOwnerInfo() const {
    battle::TargetOwnerInfo info;
    info.TargetType = _param.UserCharacterTargetType;
    if (TargetRelationCheckerFactory)
        info.RelationChecker = TargetRelationCheckerFactory->Create(info.TargetType);
    info.CurrentTarget = CurrentTarget();
    info.BattleObjectController = const_cast<UserCharacterController*>(this);
    return info;
}

// Helps whoever of its party fights already.
Ptr<ITarget> UserCharacterController::SearchTarget(const TargetSearchParam* param) {
    // Maps a member of its own side to the foe that member is fighting. If B attacks X, then
    // foeOf(B) gives X, and X becomes the candidate in place of B. The character itself is passed
    // over, and so is a member without a valid target.
    const auto foeOf = [this](const Ptr<ITarget>& member) -> Ptr<ITarget> {
        if (IsNullOrInvalidTarget(member) || member == Ptr<ITarget>(this)) return nullptr;
        const auto info = member->TargetOwnerInfo();
        const auto target = ValidTarget(info.CurrentTarget);
        // The relation is judged with the member's own checker. A member whose target is on his
        // own side, as with a helping skill, yields no foe.
        const bool isFoe = target && info.RelationChecker &&
                           info.RelationChecker->IsMatch(target, RelativeTargetFlags::OtherSideCharacter);
        return isFoe ? target : nullptr;
    };
    return SearchTargetInternal(
        RelativeTargetFlags::MySideCharacter,
        TargetSearchParam::CreateWithOWParam(0, SearchFlag::InfinityDistance, foeOf, param));
}

// ---- Attacks

AttackerInfo UserCharacterController::CreateAttackerInfo() const {
    return AttackerInfoFactory::CreateAttackerInfo(
        const_cast<UserCharacterController*>(this),
        {_param.UserCharacterTargetType, _param.ComboProcessor, _param.TensionGaugeReceiver,
         _param.AttackDamageLogger, UniqueCharacterId(), CharacterId(), Skill().LocalizeName()});
}

std::shared_ptr<const DyingInfo> UserCharacterController::CreateDyingInfo(
    const AttackerInfo& attacker, const DamageParam& param, const AttackAction& attackAction) const {
    return std::make_shared<const battle::DyingInfo>(attacker, param, attackAction,
                                                     UserCharacter().DefeatRewardTensionNum);
}

DamageResult UserCharacterController::OnDamage(const AttackerInfo& attacker, const DamageParam& param,
                                               const AttackAction& attackAction,
                                               const Ptr<IDamageUIPresenter>& damageUIPresenter) {
    // The base class applies the damage first, because the logger needs its result.
    const auto result = BaseCharacterController::OnDamage(attacker, param, attackAction, damageUIPresenter);
    if (_param.ReceiveDamageLogger) _param.ReceiveDamageLogger->AddReceiveDamage(*this, param, result);
    return result;
}

Ptr<ICoveringOwner> UserCharacterController::TryGetCoveringOwner() const {
    return _param.CoveringOwnerGroup ? _param.CoveringOwnerGroup->TryGetCoveringOwner() : nullptr;
}

// Says whether a skill's effect may reach this character. It has to be alive, have a buff to lose
// if the effect removes buffs, be among those the target flags mean, and pass the effect's
// filters. The first test that fails settles it.
bool UserCharacterController::OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                                     const SkillObjectActionHitCheckParam& checkParam) const {
    using Target = data::SkillObjectActionEffectTargetFlag;
    if (IsDead()) return false;
    if (!checkParam.RemoveBuff().IsEmpty()) {
        world::BuffContainerList removable;
        // An effect that removes buffs does not apply when none of the character's buffs match its
        // filter.
        GetFilteredRemoveBuff(removable, checkParam.RemoveBuff());
        if (removable.empty()) return false;
    }
    const auto flags = checkParam.TargetFlag();
    const auto group = skillOwner->GetGroup();
    // The label and the identity of the group must both fit. A skill owner without a group is not
    // of the own party, so the enemy flags decide for him.
    const bool isOwnParty = group && group->GroupLabel().HasLabel("@Player") && group == GetGroup();
    bool isMeant = false;
    if (isOwnParty) {
        const bool isSelf =
            skillOwner == Ptr<IReadOnlySkillOwner>(const_cast<UserCharacterController*>(this));
        // Self and Party exclude each other here. An effect with just Party passes over its owner,
        // and one meant for the whole party needs both flags.
        isMeant = HasAny(flags, isSelf ? Target::Self : Target::Party);
    } else {
        // LeaderEnemy reaches the leader alone, while Enemy reaches any member.
        isMeant = HasAny(flags, Target::Enemy) || (IsLeader() && HasAny(flags, Target::LeaderEnemy));
    }
    if (!isMeant) return false;
    SkillFilteringTarget self(const_cast<UserCharacterController&>(*this));
    return SkillEffectFilter::Filtering(checkParam.EffectFilters, self);
}

int UserCharacterController::CalculateBuffCount(
    std::span<const data::SkillObjectActionEffectFilter> filters) const {
    SkillFilteringTarget self(const_cast<UserCharacterController&>(*this));
    return SkillEffectFilter::FilteringCount(filters, self);
}

// ---- Its skill

std::shared_ptr<const RegisteredSkillSequenceData> UserCharacterController::SkillSequenceData() const {
    // A negative index turns into a huge size_t and fails the bounds check below, so -1 gives null
    // like an index past the end.
    const auto index = static_cast<size_t>(CurrentSkillSequenceIndex());
    return _skillData && index < _skillData->Sequences.size() ? _skillData->Sequences[index].SequenceData
                                                              : nullptr;
}
bool UserCharacterController::HasPartyMoveSkill() const {
    const auto data = SkillSequenceData();
    return data && data->IsIncludePartyMove;
}

Ptr<ISkillOwnerGroup> UserCharacterController::GetGroup() const { return PartyBaseController(); }
Vector3 UserCharacterController::GetSkillOwnerPosition() const {
    const auto party = PartyBaseController();
    // While a skill that moves the party is running, the party's base position stands in for the
    // character's own. Outside the skill, or without a party, the base class decides.
    return party && IsInSkill() && HasPartyMoveSkill() ? party->GetBasePosition()
                                                       : BaseCharacterController::GetSkillOwnerPosition();
}
const InGameNavMeshPathSamplingParam& UserCharacterController::SkillPathSamplingParam() const {
    return InGameNavMeshHelper::PlayerSkill();
}

Ref<ISkillSettingAgent> UserCharacterController::SkillSettingAgent() {
    // Made at the first request and shared by later callers.
    if (!_skillSettingAgent) _skillSettingAgent = New<UserCharacterSkillSettingAgent>(this);
    return _skillSettingAgent;
}

float UserCharacterController::BaseSkillCooldownTime() const {
    // The formula's parameters are fetched once for all characters, at the first call. Later
    // changes to their source are not picked up.
    static const auto s_formula = SkillCoolTimeFormulaParam::PlayerFormulaParam();
    const float coolTime = Skill().CooldownTime;
    // The time is worked out afresh at each call from the base speed and the current buffs. It can
    // therefore differ from the value _skillCooldownTime was started with.
    return SkillCoolTimeFormula::SkillCoolTime(s_formula, BaseStatus().Speed(),
                                               BuffSkillCoolTimeCalculator::CalcBuffSkillCoolTimeValue(
                                                   const_cast<UserCharacterController&>(*this), coolTime),
                                               coolTime);
}

float UserCharacterController::SkillCooldownTimeRate() const {
    const float base = BaseSkillCooldownTime();
    // An available skill has no time left, so this gives 0.
    if (IsSkillAvailable()) return base <= 0 ? 0 : _skillCooldownTime / base;
    // An unavailable skill is kept within the clamp's bounds. With 3 of 12 left it gives 0.25, and
    // one blocked for another reason after its time ran out gets the lower bound instead of the
    // bare quotient 0. A base of 0 or less is answered with 1, which avoids the division.
    return base <= 0 ? 1
                     : std::clamp(_skillCooldownTime / base, MathUtility::MachineEpsilon_Float1,
                                  MathUtility::MachineEpsilon_Float0_9);
}

bool UserCharacterController::IsSkillCooldown() const {
    // The flag counts as cooldown whatever the time says, because UpdateScene does not count down
    // while it is set.
    return _skillCooldownTime > 0 || IsPlayerStateFlag(PlayerStateFlag::SkillPreCoolDown);
}

bool UserCharacterController::IsSkillAvailable() const {
    if (!BaseCharacterController::IsSkillAvailable() || IsSkillCooldown()) return false;
    const auto party = PartyBaseController();
    // A party that is being knocked back blocks the skills of its members. A skill that moves the
    // party also needs the party's consent. Without a party neither condition applies.
    return !party ||
           (!party->IsKnockBacking() && (!HasPartyMoveSkill() || party->IsPartyMoveSkillAvailable()));
}

void UserCharacterController::SetDefaultSkillCooldownTime(bool preCoolDown) {
    // With true the full time is set but held, and a later call with false releases it and starts
    // again from the full time.
    PlayerStateFlags = WithFlags(PlayerStateFlags, PlayerStateFlag::SkillPreCoolDown, preCoolDown);
    _skillCooldownTime = BaseSkillCooldownTime();
}

void UserCharacterController::OnSkillStart(const SkillOwnerLockParam& skillOwnerLockParam) {
    BaseCharacterController::OnSkillStart(skillOwnerLockParam);
    // The party is told after the base class has dealt with the start, and OnSkillEnd keeps the
    // same order.
    if (const auto party = PartyBaseController()) party->OnChangeMemberSkillFlag(this, true);
}
void UserCharacterController::OnSkillEnd(const SkillOwnerLockParam& skillOwnerLockParam) {
    BaseCharacterController::OnSkillEnd(skillOwnerLockParam);
    if (const auto party = PartyBaseController()) party->OnChangeMemberSkillFlag(this, false);
    // The next sequence is chosen when the character's own ordinary skill ends. Being locked by
    // somebody else's skill, or ending another type of sequence, leaves the choice as it is.
    if (skillOwnerLockParam.IsOwner && skillOwnerLockParam.SkillSequenceType == SkillSequenceType::Skill &&
        _skillSelector) {
        _skillSelector->SelectSequenceIndex();
    }
}

// ---- A frame

void UserCharacterController::UpdateScene() {
    BaseCharacterController::UpdateScene();
    // The push is applied just while the character stands still with a valid target. One that
    // moves is left to its navigation.
    if (!IsMoving() && !IsNullOrInvalidTarget(CurrentTarget())) _repulsiveForceController->DoPostAction();
    // The time stands still while the character is inactive or the flag holds it. It stops at 0:
    // with 0.01 left and a frame of 0.03 the result is 0, not a negative time.
    if (IsActive() && !IsPlayerStateFlag(PlayerStateFlag::SkillPreCoolDown))
        _skillCooldownTime = std::max(0.0f, _skillCooldownTime - TimeEx::GameDeltaTime());
    // Placed after the base update, so the gauge follows where the character stands in this frame.
    if (_characterStatusUIPresenter)
        _characterStatusUIPresenter->SetHPGuagePosition(Footing::PlaceOf(*this) + HPGuageOffset());
}

}  // namespace game::battle
