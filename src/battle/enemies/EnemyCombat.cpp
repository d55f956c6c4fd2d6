/*
 * Gives an enemy its behaviour in battle: it fills the AI with ways to move and attack, picks
 * targets, and answers whether a skill may reach it. The strategies hold callbacks into the enemy,
 * so they read its ranges and parameters at the time they ask, and they report back when a target
 * can't be reached or an escape is complete. A change of target switches the unlimited search on
 * or off, which later searches take into account. Temporary states are held as release handles:
 * keeping the handle keeps the state, and disposing of it ends the state.
 */
#include <charconv>

#include "battle/ai/AttackStrategy.h"
#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/EscortStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "battle/ai/PseudoAvoidance.h"
#include "battle/ai/TargetSearch.h"
#include "battle/buffs/BattleBuffFactory.h"
#include "battle/enemies/EnemyController.h"
#include "battle/enemies/EnemyGroupController.h"
#include "battle/flow/BattleMediators.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/skills/SkillEffectFilter.h"
#include "battle/units/AttackerInfo.h"
#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/SkillRows.h"
#include "framework/objects/ObjectUtility.h"
#include "platform/collection/ScratchList.h"

// What an enemy does by itself, whom it attacks, and which skills reach it.
namespace game::battle {

using data::BuffConstants;

// The enemy as filters of skills see it.
class EnemyController::EnemySkillFilteringTarget final : public Object,
                                                         public Implements<ISkillFilteringTarget> {
public:
    // Keeps a mere reference, so it must not outlive the controller. The uses below are
    // temporaries that last for one filter call.
    explicit EnemySkillFilteringTarget(const EnemyController& controller)
        : _controller(const_cast<EnemyController&>(controller)) {}

    Ptr<world::IBuffModule> BuffModule() const override { return _controller.BuffModule(); }
    int TribeId() const override {
        const auto& text = _controller.CharacterMaster().TribeId;
        int id = -1;
        const auto end = text.data() + text.size();
        // The whole text must be a number: "12" gives 12, while "12a" stops before the end and
        // gives -1, as do an empty text and a number too large for an int.
        return std::from_chars(text.data(), end, id).ptr == end && !text.empty() ? id : -1;
    }
    bool IsEscape() const override { return _controller.EnemySpawnType() == EnemySpawnType::Escape; }

private:
    EnemyController& _controller;
};

// ---- Moves and attacks

Ptr<EnemyAIController> EnemyController::EnemyAIController() const {
    // The component is fetched or added when first needed, so the set-up steps don't depend on
    // someone having created it. The const_cast is there because the getter itself is const.
    if (!_enemyAIController.IsValidComponent())
        _enemyAIController.GetAddComponent(const_cast<EnemyController*>(this));
    return _enemyAIController.ComponentIfValid();
}

// The way around whoever stands there, as seen from him.
static bool GetAvoidanceOffsets(const Ptr<ITarget>& target, const Ptr<IAIAgent>& agent,
                                std::vector<Vector3>& offsets) {
    const auto place = target->TargetPositionProvider();
    const auto route = place ? place->AvoidanceRoute() : nullptr;
    const auto owner = agent->AIOwner();
    if (!route || !owner) return false;
    const auto position = target->TargetPosition();
    ScratchList<Vector3> points;
    if (!route->TryGetRoute(owner->TargetPosition(), position, points, owner->TargetRange().GetSafeRadius(),
                            false, false, false)) {
        return false;
    }
    // Offsets are relative to the target: a route point at (8, 0, 3) around a target at (10, 0, 0)
    // gives (-2, 0, 3). Nothing is added before this loop, so on failure the caller's list is as
    // it was.
    for (const auto& point : points) offsets.push_back(point - position);
    return true;
}

void EnemyController::AddMoveStrategies() {
    const auto ai = EnemyAIController();
    // This getter and those below capture the enemy itself and run later, so it must outlive the
    // strategies. In return, a change to _param takes effect without adding the strategies again.
    const RangeGetter ownPoint = [this] { return world::RangePoint(GetTransform()); };
    ai->AddMoveStrategy(New<MoveStrategy_Stop>());

    MoveStrategyParam_ChaseParty chase;
    chase.Getter_EndRange = [this] { return _param.EndChaseRange; };
    chase.Getter_OffsetEndChaseRange = [this] { return _param.OffsetEndChaseRange; };
    chase.Getter_OffsetEndTargetRange = ownPoint;
    chase.Getter_DynamicTargetOffsets = GetAvoidanceOffsets;
    chase.OnDynamicTargetOffsetReachFailed = [this](const Ptr<ITarget>& target) { ReTarget(target); };
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ChaseToParty>(chase));

    MoveStrategyParam_Escape escape;
    escape.Getter_EndRange = ownPoint;
    escape.EventParam.CompletedAction = [this] { OnEscaped(); };
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_Escape>(escape));

    MoveStrategyParam_ToHome toHome;
    toHome.Getter_EndRange = ownPoint;
    toHome.Getter_RandomHomeRange = [] { return 5.0f; };
    toHome.Getter_RandomInterval = [] { return MinMax{3, 3.5f}; };
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ToHome>(toHome));
}

void EnemyController::AddAttackStrategies() {
    const auto& attack = *data::Master<data::NormalAttackSkillMasterData>().Get(_param.NormalAttackId);
    // An empty row means no normal attack: no skill is registered and no bridge is created, which
    // is why OnNormalAttackCanceled checks for one.
    if (attack.IsEmpty()) return;
    if (const auto skills = SkillMediator()) skills->RegisterNormalSkill(this, attack);
    AttackStrategyParam_NormalAttackBridge param;
    param.SkillOwner = this;
    // Passed as a getter and not as a pointer, so the strategy gets the mediator that exists when
    // it asks, or null.
    param.SkillMediatorGet = [this] { return SkillMediator(); };
    param.Getter_AttackRange = [this] { return AttackRange; };
    param.AttackConditionParam = AttackConditionParam{EnemyAttackTimesWaitNum, {}};
    param.AttackSkillParam.emplace();
    param.AttackSkillParam->DelayTime = attack.AttackInterval;
    param.AttackSkillParam->DelayTimeBuffEffectType =
        BuffConstants::BuffEffectType::Param_NormalAttackDelayTime.Raw();
    _normalAttackBridge = CreateStrategy<AttackStrategy_NormalAttackBridge>(param);
    EnemyAIController()->AddAttackStrategy(_normalAttackBridge);
}

void EnemyController::OnNormalAttackCanceled() {
    if (_normalAttackBridge) _normalAttackBridge->CancelAttack();
}

void EnemyController::OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) {
    const bool isEscape = newName == MoveStrategyName::Escape;
    if (isEscape || newName == MoveStrategyName::Chase) PlayJumpMotion();
    // Entering Escape takes a speed layer of 1.2, and leaving it gives the layer back. The new
    // strategy is tested first, so a change from Escape to Escape doesn't end up without the
    // layer.
    if (isEscape) {
        SetDispose(_autoRelease_SpeedLayer, AutoReleaseSpeedLayer(SpeedLayerParam::Create(1.2f)));
    } else if (currentName == MoveStrategyName::Escape) {
        DisposeAndNull(_autoRelease_SpeedLayer);
    }
}

// ---- Targets

TargetOwnerInfo EnemyController::TargetOwnerInfo() const {
    // The qualified name is needed because the method hides the type of the same name inside the
    // class. CreateDyingInfo does the same for DyingInfo.
    battle::TargetOwnerInfo info;
    info.TargetType = TargetType::Enemy;
    if (TargetRelationCheckerFactory)
        info.RelationChecker = TargetRelationCheckerFactory->Create(info.TargetType);
    info.CurrentTarget = CurrentTarget();
    info.BattleObjectController = const_cast<EnemyController*>(this);
    return info;
}

float EnemyController::SearchDistance() const {
    // A boss or an inorganic enemy searches within 28, whatever its own data says. For others the
    // body's radius is added: a distance of 10 and a radius of 0.5 give 10.5.
    return IsBoss() || IsInorganic() ? 28 : SubParam().SearchDistance + EnemyMaster().CharacterRadius;
}

Ptr<ITarget> EnemyController::SearchTarget(const TargetSearchParam* param) {
    std::optional<SearchFlag> flags;
    TargetSearchParam infinite;
    if (IsEnemyStateFlag(EnemyStateFlag::InfinitySearch)) {
        flags = SearchFlag::InfinityDistance;
        if (param) {
            // The caller's flags are kept and the infinite one is added to them. This happens on a
            // local copy because the parameter is const; the copy is declared outside the block so
            // that it still exists during the search.
            infinite = *param;
            infinite.SearchFlag = WithFlags(param->SearchFlag.value_or(SearchFlag()), *flags);
            param = &infinite;
        }
    }
    const auto found =
        SearchTargetInternal(RelativeTargetFlags::OtherSideCharacter,
                             TargetSearchParam::CreateWithOWParam(SearchDistance(), flags, nullptr, param));
    // If nothing is found the current target is returned, so a non-null result doesn't prove that
    // the search found someone.
    return found ? found : CurrentTarget();
}

bool EnemyController::SearchTargetAndInBattle() {
    if (IsCharacterStateFlag(CharacterStateFlag::IgnoreSetInBattleTarget)) return false;
    TargetSearchParam param;
    param.SearchDistance = TargetSearchDistance_InBattle();
    const auto target = SearchTarget(&param);
    return target && SetTargetAndInBattle(target);
}

// When the way to its target is blocked.
void EnemyController::ReTarget(const Ptr<ITarget>& unreachable) {
    const auto target = ValidTarget(SearchTarget());
    // SearchTarget may fall back to the very target that couldn't be reached. That one is refused
    // here, or the AI would be sent after it again.
    if (target && target != unreachable) EnemyAIController()->SetCurrentTarget(target);
}

void EnemyController::OnChangeTarget(const AIChangeTargetInfo& changeTargetInfo) {
    BaseCharacterController::OnChangeTarget(changeTargetInfo);
    using Type = data::EnemySearchTargetType;
    const auto type = EnemyMaster().EnemySearchTargetType();
    // Auto means unlimited search for a boss and normal search for others. A type that matches
    // neither branch leaves the handle as it is. The handle is taken only if none is held, so
    // repeated target changes don't take it twice.
    if (type == Type::ActiveInfinity || (type == Type::Auto && IsBoss())) {
        if (!_autoRelease_InfinitySearch)
            _autoRelease_InfinitySearch = AutoReleaseEnemyStateFlag(EnemyStateFlag::InfinitySearch);
    } else if (type == Type::Normal || type == Type::Auto) {
        DisposeAndNull(_autoRelease_InfinitySearch);
    }
}

void EnemyController::CallBattleSynchronization() {
    if (const auto group = EnemyGroupController()) group->BattleSynchronization();
}
const InGameNavMeshPathSamplingParam& EnemyController::SkillPathSamplingParam() const {
    return InGameNavMeshHelper::EnemySkill();
}

// ---- Hits

AttackerInfo EnemyController::CreateAttackerInfo() const {
    return AttackerInfoFactory::CreateAttackerInfo(
        const_cast<EnemyController*>(this),
        {TargetType::Enemy, {}, {}, {}, UniqueCharacterId(), CharacterId(), Skill().LocalizeName()});
}
std::shared_ptr<const DyingInfo> EnemyController::CreateDyingInfo(const AttackerInfo& attacker,
                                                                  const DamageParam& param,
                                                                  const AttackAction& attackAction) const {
    return std::make_shared<const battle::DyingInfo>(attacker, param, attackAction, EnemyMaster().TensionNum);
}
bool EnemyController::IsKnockBack(const AttackAction& attackAction, const DamageParam& damageParam) const {
    return !IsInorganic() && BaseCharacterController::IsKnockBack(attackAction, damageParam);
}
Ptr<ICoveringOwner> EnemyController::TryGetCoveringOwner() const {
    return _param.CoveringOwnerGroup ? _param.CoveringOwnerGroup->TryGetCoveringOwner() : nullptr;
}

bool EnemyController::OnSkillApplicableCheck(const Ptr<IReadOnlySkillOwner>& skillOwner,
                                             const SkillObjectActionHitCheckParam& checkParam) const {
    using Target = data::SkillObjectActionEffectTargetFlag;
    const auto ownGroup = GetGroup();
    // Without a group of its own the enemy can't be told apart as friend or foe of the skill's
    // owner, so no skill applies.
    if (IsDead() || !ownGroup || IsHidden() || IsBossHidden()) return false;
    if (!checkParam.RemoveBuff().IsEmpty()) {
        world::BuffContainerList removable;
        GetFilteredRemoveBuff(removable, checkParam.RemoveBuff());
        // A skill that removes buffs applies only if this enemy bears at least one buff that its
        // filter picks.
        if (removable.empty()) return false;
    }

    const auto flags = checkParam.TargetFlag();
    const auto group = skillOwner->GetGroup();
    // One relation is chosen, and the skill's flags must include it. For a player's skill the rank
    // decides: a boss is tested as LeaderEnemy and not as Enemy, and that comes before the test
    // for a strong enemy. An owner without a group, or with a group that is neither this one nor
    // labelled @Player, is refused.
    Target meant;
    if (group == ownGroup) {
        const bool isSelf = skillOwner == Ptr<IReadOnlySkillOwner>(const_cast<EnemyController*>(this));
        meant = isSelf ? Target::Self : Target::Party;
    } else if (group && group->GroupLabel().HasLabel("@Player")) {
        meant = IsBoss() ? Target::LeaderEnemy : IsStrongEnemy() ? Target::StrongEnemy : Target::Enemy;
    } else {
        return false;
    }
    return HasAny(flags, meant) &&
           SkillEffectFilter::Filtering(checkParam.EffectFilters, EnemySkillFilteringTarget(*this));
}

// ---- Skills and buffs

Ptr<ISkillMediator> EnemyController::SkillMediator() const {
    // Null when no getter is set, so callers must check the result before they use it.
    return SkillMediatorGetter ? SkillMediatorGetter->SafeGet() : nullptr;
}
void EnemyController::UnregisterSkill() {
    if (const auto skills = SkillMediator()) skills->UnregisterSkill(this);
}

const data::Skill& EnemyController::Skill() const {
    // Looked up at the first call and then kept, so later calls don't go back to the master data.
    if (!_skill) _skill = data::Master<data::SkillMasterData>().Get(EnemyMaster().SkillId);
    return *_skill;
}
bool EnemyController::IsSkillAvailable() const {
    return !IsInSkill() && !IsCharacterStateFlag(CharacterStateFlag::IgnoreUseSkill) && !IsDead() &&
           !IsKnockbacking();
}
Ptr<ISkillOwnerGroup> EnemyController::GetGroup() const { return EnemyGroupController(); }

int EnemyController::CalculateBuffCount(std::span<const data::SkillObjectActionEffectFilter> filters) const {
    return SkillEffectFilter::FilteringCount(filters, EnemySkillFilteringTarget(*this));
}

// Nobody pulls it along while it acts.
void EnemyController::IgnoreAssemble() {
    SetDispose(_ignoreAssembleOnSkill,
               AutoReleaseIgnoreBuffCreateId(std::string(BuffConstants::BuffCreateId_Raw::Assemble)));
}
void EnemyController::OnSkillStart(const SkillOwnerLockParam& skillOwnerLockParam) {
    BaseCharacterController::OnSkillStart(skillOwnerLockParam);
    // OnSkillEnd drops the handle taken here. A start without its matching end would leave the
    // enemy ignoring Assemble buffs.
    IgnoreAssemble();
}
void EnemyController::OnSkillEnd(const SkillOwnerLockParam& skillOwnerLockParam) {
    BaseCharacterController::OnSkillEnd(skillOwnerLockParam);
    DisposeAndNull(_ignoreAssembleOnSkill);
}
bool EnemyController::IsValidBuffCreateId(world::BuffCreateId createId) const {
    // Inorganic enemies refuse Assemble at all times, in a skill or not; the base class decides
    // the rest.
    return !(IsInorganic() && createId == BuffConstants::BuffCreateId::Assemble) &&
           BaseCharacterController::IsValidBuffCreateId(createId);
}

Ref<world::BuffModule_Base> EnemyController::CreateBuffModule() {
    const auto visuals = BuffVFXCollectionFactoryGetter ? BuffVFXCollectionFactoryGetter->SafeGet() : nullptr;
    // The monitor comes first because the module takes it as its observer. It can be told of the
    // module only afterwards, through Setup, so these steps can't be swapped.
    _buffMonitor = New<BuffMonitor_Enemy>(EnemyStatus());
    auto module = New<world::BuffModule_Enemy>(
        Ptr<world::IBuffAgent>(this), Ptr<world::IEventListenerCaller>(this),
        visuals ? visuals->Create(this) : nullptr, Ptr<world::IBuffMonitorObserver>(_buffMonitor),
        [this](world::BuffFactory_Enemy& factory) {
            factory.AddCreateBuffFunc(BuffExtensionFactory_BattleCharacter(this, AttackMediatorGetter));
        });
    _buffMonitor->Setup(module);
    return module;
}

}  // namespace game::battle
