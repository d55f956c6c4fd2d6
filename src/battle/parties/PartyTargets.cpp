/*
 * Decides whom the members of a party attack and puts them into the modes that the party AI asks
 * for. Searches run around a point, and the relation checker of the leader or of the searching
 * member settles who matches the flags. CheckTargetInAttackRange is the core: it settles whether
 * the party may fight, then drops targets out of reach, then gives members without a target a new
 * one. That order matters, since a member who still holds a valid target is passed over when
 * targets are handed out. The pivot has a target of its own for chasing, which can open the fight
 * when the front row hasn't reached anybody yet.
 */
#include <algorithm>

#include "battle/control/ActionTargetListProcessor.h"
#include "battle/field/FieldObject.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/parties/Party.h"
#include "battle/units/BattleUtility.h"
#include "platform/collection/ScratchList.h"
#include "platform/collection/Sort.h"
#include "platform/physics/Physics.h"
#include "platform/scene/SceneObject.h"
#include "world/common/GameUtility.h"
#include "world/movement/NavMeshController.h"

// Whom a party fights, and what its AI has it do.
namespace game::battle {

namespace {

void SearchAround(const UserCharacterController& searcher, const TargetSeachOwnInfo& own,
                  RelativeTargetFlags flags, float distance, std::vector<Ptr<ITarget>>& targets) {
    // Without a relation checker nothing is searched and the list keeps what it held, so callers
    // empty it first.
    const auto checker = searcher.TargetOwnerInfo().RelationChecker;
    if (!checker) return;
    TargetSearchService::GetInstance()->SearchTarget(
        own, checker.get(), flags, TargetSearchParam::CreateWithOWParam(distance), &targets);
}

// The current target is dereferenced unchecked; callers must have ruled out a null one.
bool IsInReach(const UserCharacterController& member) {
    return world::RangeHelper::CheckCollision(member.AttackRange, member.CurrentTarget()->TargetRange());
}

}  // namespace

// The fight is on once everybody in the front row has reached a target.
class PartyBaseController::FrontCharacterBattleEnterCondition final : public IOptionalBattleEnterCondition {
public:
    bool ConditionCheck(const MemberList& members, RelativeTargetFlags flags,
                        const TargetCollection& targetCandidates, CheckList* checkList) const override {
        MemberList front;
        std::ranges::copy_if(members, std::back_inserter(front),
                             [](const Member& member) { return member->IsFrontCharacter(); });
        // This check hands out targets as it goes. Sharing is allowed, so one enemy in reach of
        // the whole front row is enough. If the fight is refused after all, the caller takes these
        // targets back through its forced reset. An empty front row passes, as none_of holds for
        // an empty list.
        AssignTargetInAttackRange(front, flags, &targetCandidates, checkList, true);
        return std::ranges::none_of(
            front, [](const Member& member) { return IsNullOrInvalidTarget(member->CurrentTarget()); });
    }
};

// ---- Searches

void PartyBaseController::SearchTargets(std::optional<Vector3> currentPosition, RelativeTargetFlags flags,
                                        TargetCollection& targets) const {
    targets.clear();
    if (const auto leader = GetLeader()) {
        SearchAround(*leader, TargetSeachOwnInfo::FromPosition(currentPosition.value_or(GetBasePosition())),
                     flags, PartySearchRadius, targets);
    }
}
// Replaces the contents of targets even when it returns false; without a leader the answer is an
// empty list.
bool PartyBaseController::CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                                               TargetCollection& targets) const {
    targets.clear();
    if (const auto leader = GetLeader())
        SearchAround(*leader, TargetSeachOwnInfo::FromPosition(GetBasePosition()), flags, radius, targets);
    return !targets.empty();
}

bool PartyBaseController::IsValidAttackTarget(const Ptr<ITarget>& target, RelativeTargetFlags flags) const {
    // The leader is looked up only for a destroyable target, and a missing leader or checker ends
    // in false rather than in a null access.
    const auto leader = BattleUtility::IsValidDestroyableTarget(target) ? GetLeader() : nullptr;
    const auto checker = leader ? leader->TargetOwnerInfo().RelationChecker : nullptr;
    return checker && checker->IsMatch(target, flags);
}

// ---- Into the fight

bool PartyBaseController::CheckInBattle() const { return _inGameStatus->IsInBattleState() || IsInBattle(); }

bool PartyBaseController::CheckTargetInAttackRange(
    RelativeTargetFlags assignTargetFlags, const TargetCollection* assignCandidates, CheckList* checkList,
    const IOptionalBattleEnterCondition* optionalBattleEnterCondition) const {
    auto members = GetControllers();
    std::erase_if(members, [](const Member& member) { return member->IsDead(); });
    // Shortest reach chooses first. Say reaches are 2 and 8, enemies stand at 1 and 6, and each
    // goes to one member: if the long reach chose first it could take the near enemy and leave the
    // other member with nobody. The stable sort keeps party order among equal reaches.
    StableSort(members, [](const Member& a, const Member& b) {
        return a->AttackRange.GetSafeRadius() < b->AttackRange.GetSafeRadius();
    });

    bool enters = true;
    if (optionalBattleEnterCondition &&
        !optionalBattleEnterCondition->ConditionCheck(
            members, assignTargetFlags, assignCandidates ? *assignCandidates : TargetCollection(),
            checkList)) {
        // The condition failed, but the party still enters if the pivot's target is alive and
        // touches the party's range.
        const auto target = ValidTarget(_pivotController->CurrentTarget());
        enters = target && !target->TargetState().IsDead &&
                 world::RangeHelper::CheckCollision(PartyRange(), target->TargetRange());
    }
    // Runs even when the party doesn't enter, because then it must take the target from every
    // living member, including those the condition has just assigned.
    const bool keeps = ResetOutRangeTarget(members, checkList, !enters);
    if (!enters) return false;
    // Assigning stands left of the || on purpose of order: the other way round, one member keeping
    // a target would leave the free ones without any.
    return AssignTargetInAttackRange(members, assignTargetFlags, assignCandidates, checkList) || keeps;
}

bool PartyBaseController::ResetOutRangeTarget(const MemberList& members, CheckList* assignList,
                                              bool forceReset) {
    bool keepsAny = false;
    for (const auto& member : members) {
        const auto target = member->CurrentTarget();
        // Must come before IsInReach, which needs a target to measure against.
        if (IsNullOrInvalidTarget(target)) continue;
        if (forceReset || !IsInReach(*member)) {
            member->ResetTarget(!forceReset);
            continue;
        }
        if (assignList) assignList->emplace_back(member, target);
        keepsAny = true;
    }
    return keepsAny;
}

// Of candidates, each member gets another one, or shares one that nobody else is left for.
bool PartyBaseController::AssignTargetInAttackRange(const MemberList& members, RelativeTargetFlags flags,
                                                    const TargetCollection* targetCandidates,
                                                    CheckList* checkList, bool allowSameTarget) {
    ScratchList<Ptr<ITarget>> unassigned, taken, found;
    if (targetCandidates) unassigned.assign(targetCandidates->begin(), targetCandidates->end());
    // The order of the search result decides, not that of the list: with found C, A and a list of
    // A, B the answer is A.
    const auto firstOf = [&](const std::vector<Ptr<ITarget>>& list) -> Ptr<ITarget> {
        const auto hit = std::ranges::find_first_of(found, list);
        return hit == found.end() ? nullptr : *hit;
    };
    bool hasAny = false;
    for (const auto& member : members) {
        if (!IsNullOrInvalidTarget(member->CurrentTarget())) continue;
        found.clear();
        SearchAround(*member, TargetSeachOwnInfo::FromPosition(member->TargetPosition()), flags,
                     member->AttackRange.GetSafeRadius(), found);
        Ptr<ITarget> target;
        // A null candidate list means anyone found will do, and members may then share freely. An
        // empty list means nobody may be attacked. With candidates A and B both in reach of three
        // members, the first two get one each, and the third gets one of them again only if
        // allowSameTarget is set.
        if (targetCandidates) {
            target = firstOf(unassigned);
            if (!target && allowSameTarget) target = firstOf(taken);
        } else if (!found.empty()) {
            target = found.front();
        }
        // A member that refuses the target leaves it in unassigned for the next one.
        if (IsNullOrInvalidTarget(target) || !member->SetTargetAndInBattle(target)) continue;
        // A shared target is no longer in unassigned, so it doesn't enter taken twice.
        if (std::erase(unassigned, target) > 0) taken.push_back(target);
        if (checkList) checkList->emplace_back(member, target);
        hasAny = true;
    }
    return hasAny;
}

// ---- What the AI has it do

// One handle for what the function takes from every member.
template <class F>
AutoReleaseHandle PartyBaseController::BindMembers(F&& take, AutoReleaseHandle more) {
    std::vector<AutoReleaseHandle> handles;
    if (more) handles.push_back(std::move(more));
    for (const auto& member : GetControllers()) take(*member, handles);
    return std::make_shared<AutoReleaseObjectBinder>(std::move(handles));
}

AutoReleaseHandle PartyBaseController::StartPartySearchMode() {
    // The handle covers only what is pushed into it. Dropping the target happens once and doesn't
    // come back when the handle is released.
    return BindMembers([](auto& member, auto& handles) {
        handles.push_back(member.AutoReleaseTargetUnsearchable());
        member.ResetTarget(true);
    });
}
AutoReleaseHandle PartyBaseController::StartEscapeMode() {
    return BindMembers([](auto& member, auto& handles) {
        member.ResetTarget(true);
        handles.push_back(member.AutoReleaseIgnoreDefaultBattleAction());
        handles.push_back(member.AutoReleaseTargetUnsearchable());
    });
}
AutoReleaseHandle PartyBaseController::StartDragDashMode() {
    return BindMembers(
        [](auto& member, auto& handles) { handles.push_back(member.AutoReleaseObjectSpeedUpFromParty()); },
        _pivotController->AutoReleaseObjectIgnoreAreaCost());
}
AutoReleaseHandle PartyBaseController::StartMoveMode() {
    auto moveMode = _pivotController->AutoReleasePartyFormationMoveMode();
    return BindMembers(
        [](auto& member, auto& handles) {
            handles.push_back(member.NavMeshController()->AutoReleaseMaximizeAcceleration());
            member.ResetTarget(true);
        },
        std::move(moveMode));
}

AutoReleaseHandle PartyBaseController::Stop() {
    return _pivotController->AutoReleaseStopPartyFormation(false, false);
}
AutoReleaseHandle PartyBaseController::ChaseOnRange() {
    return _pivotController->AutoReleaseChasePartyFormation();
}

bool PartyBaseController::TryToAttackActionTargets(const TargetCollection& targets) {
    // Until the whole front row has a target, only the pivot's target, as set by
    // SetChaseActionTargets, can open the fight.
    const FrontCharacterBattleEnterCondition condition;
    return CheckTargetInAttackRange(c_enemiesAndObjects, &targets, nullptr, &condition);
}
bool PartyBaseController::QueryTargetInAttackRange() { return QueryTargetInAttackRange(nullptr); }
// More than a question: members lose targets out of reach and are given new ones from any
// characters of the other side.
bool PartyBaseController::QueryTargetInAttackRange(CheckList* checkList) {
    return CheckTargetInAttackRange(RelativeTargetFlags::OtherSideCharacter, nullptr, checkList, nullptr);
}

bool PartyBaseController::SetChaseActionTargets(const TargetCollection& targets) {
    if (const auto current = ValidTarget(_pivotController->CurrentTarget())) {
        // A current target that is still on the list is kept even if another has come nearer, so
        // the chase doesn't swing between enemies.
        if (std::ranges::find(targets, current) != targets.end()) return true;
        // Cleared before the search, so that the pivot holds no stale target if nobody is found.
        _pivotController->ClearTarget();
    }
    const auto nearest = _pivotController->SearchNearestTarget(targets);
    if (IsNullOrInvalidTarget(nearest)) return false;
    _pivotController->SetTarget(nearest, true);
    return true;
}
void PartyBaseController::ClearBattleTargets() {
    for (const auto& member : GetControllers()) member->ResetTarget(true);
    // The pivot has to be cleared too, since its target alone can let the party into a fight.
    _pivotController->ClearTarget();
}
std::vector<Ptr<ITarget>> PartyBaseController::ValidEnemies() const {
    return _partyStateSearchStrategy->ValidEnemies();
}

bool PartyBaseController::IsArriveAtFlagPoint(const Vector3& flagPoint) const {
    // Touching the point with the edge of the party's range is enough; the pivot needn't stand on
    // it.
    return world::RangeHelper::CheckCollision(flagPoint, PartyRange());
}
bool PartyBaseController::IsMovable() const {
    // The dead don't hold the party back, and a party without members counts as movable.
    return std::ranges::all_of(GetControllers(), [](const Member& member) {
        return member->IsDead() || member->GetMovableState() == MovableStateType::Available;
    });
}

void PartyBaseController::Move(const Vector3& targetPosition, MoveFormationType formationType) {
    auto flags = MoveOptionFlag::UseDioramaOffset;
    if (formationType == MoveFormationType::ForceMove) {
        _pivotController->ForceMove(targetPosition, flags);
        return;
    }
    // Only a start from rest gets the jump; a Start given during a move is sent on without it.
    if (formationType == MoveFormationType::Start && IsMoveCompleted())
        flags = WithFlags(flags, MoveOptionFlag::Jump);
    _pivotController->MoveFormation(targetPosition, flags);
}

Ptr<ITarget> PartyBaseController::FindBreakableObject(const Vector3& currentPosition,
                                                      const Vector3& targetPosition) const {
    constexpr float c_resolution = 4;
    const float radius = NavMesh::SettingsByIndex(InGameNavMeshHelper::Player().AgentTypeIndex).agentRadius;
    // Lifts the sphere by its own radius: with 0.5 its centre runs 0.5 above the ground, so it
    // skims the floor instead of being half sunk in it.
    const Vector3 lift(0, radius, 0);
    return world::GameUtility::PhysicsSphereCast(
        currentPosition + lift, targetPosition + lift, radius, c_resolution,
        [](const RaycastHit& hit) -> Ptr<ITarget> {
            // A hit on anything without this component, such as a plain wall, or on an object
            // already broken yields null.
            const auto object = hit.GetSceneObject()->GetComponent<FieldObjectController>();
            return object && object->IsValidHit() && !object->IsBreaked ? Ptr<ITarget>(object) : nullptr;
        },
        Layers::MaskOf(Layers::Navigation), QueryTriggerInteraction::Ignore);
}

}  // namespace game::battle
