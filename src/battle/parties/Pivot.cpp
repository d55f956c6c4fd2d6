/*
 * Moves the pivot that a party's formation is arranged around, and keeps the navigation agent, the
 * members' anchors and the avoidance size in step with it. Initialize has to come before
 * PostInitialize, which hands the agent the move module made there. An order to move goes to the
 * AI as its home, to the agent and to the members alike. In each UpdateScene the AI runs first,
 * then the speed, the agent and the formation, and last the check for members left behind. Speeds
 * reported by members and the braking of the pivot meet in one speed layer, which sets the agent's
 * rate.
 */
#include "battle/parties/Pivot.h"

#include <algorithm>
#include <cmath>

#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "battle/units/UserCharacter.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// How a party's pivot moves.
namespace game::battle {

namespace {

// As a square this means 0.00001 units of length, so only rounding noise counts as the same place.
constexpr float c_samePlace = 1e-10f;  // squared distance

bool IsSamePlace(const Vector3& a, const Vector3& b) { return (a - b).SqrMagnitude() < c_samePlace; }
const InGameNavMeshPathSamplingParam& OnFoot() { return InGameNavMeshHelper::Player(); }

// The ground isn't level by a hair. A way that ends at a wall may be shorter than that and lead down, but
// nobody lies down to look along it.
Quaternion LookAlong(const Vector3& way, const Quaternion& current) {
    // If no rotation can be drawn from the way, the current one stays.
    return world::MoveCharacterHelper::CalcLookRotation_Velocity(way, current, 0).value_or(current);
}

// Whether the way round to a blocked point still leads where the finger drags.
bool ValidateMoveDirection(const Vector3& expected, const Vector3& from, Vector3 to, float checkLength,
                           float threshold) {
    // A point off the mesh is moved onto it first; if there is nothing near, the path is tried
    // with the point as it is.
    to = OnFoot().SamplePosition(to).value_or(to);
    const auto path = OnFoot().CalculatePath(from, to);
    if (!path || path->status == NavMeshPathStatus::Invalid || path->corners.empty()) return false;
    const auto& corners = path->corners;
    if (corners.size() == 1)
        return !IsSamePlace(corners[0], from) &&
               Vector3::Dot(expected, (corners[0] - from).Normalized()) > threshold;
    // Each corner adds 1 if it lies straight ahead of the start, 0 if sideways and -1 if behind.
    // The sum is compared, not the mean, so two corners at 0.9 and 0.6 score 1.5. The length is
    // tested before a corner is counted: with 3 to check and stretches of 2, 2 and 5, the rest
    // goes 3, 1, -1, and the second corner still counts while the third doesn't.
    float score = 0;
    for (size_t i = 1; i < corners.size() && checkLength >= 0; ++i) {
        checkLength -= (corners[i] - corners[i - 1]).Magnitude();
        score += Vector3::Dot(expected, (corners[i] - from).Normalized());
    }
    return score > threshold;
}

}  // namespace

PivotController::~PivotController() = default;

Ptr<world::NavMeshController> PivotController::NavMeshController() { return _navMesh.GetAddComponent(this); }
Ptr<PartyAIController> PivotController::PartyAIController() { return _partyAI.GetAddComponent(this); }

// ---- Life

void PivotController::Initialize(InitializeParam param) {
    _param = std::move(param);
    // The agent stays off until OnInGameStart, so the transform can be placed directly here.
    NavMeshController()->SetEnabled(false);
    GetTransform()->SetLocalPosition(_param.DefaultPosition);
    GetTransform()->SetLocalRotation(Quaternion::Euler(_param.DefaultEulerAngles));
    const auto keeper = _formationKeeper.GetAddComponent(this);
    keeper->Initialize(_param.CenterAnchor);
    // The outer range gets an extra margin, the inner one is taken as it comes. The avoidance size
    // is renewed last, after both ranges have been stored.
    _subscriptions.push_back(keeper->OnUpdateFormationRange().Subscribe([this](const world::Range& outSide,
                                                                               const world::Range& inSide) {
        _outSidePartyRange =
            world::RangeSphere(outSide.GetSafeRadius() + GameConfigParam::PartyRangeOffset, outSide.Anchor());
        _inSidePartyRange = inSide;
        UpdateAvoidanceSize();
    }));
    _moveCharacterModule =
        New<world::MoveNavMeshCharacterModule>(GetTransform(), [this] { return NavMeshController(); });

    const auto ai = PartyAIController();
    ai->Setup(this);
    // The pivot's AI only steers: it neither attacks nor looks for targets, and a target to chase
    // has to be set from outside.
    ai->SetStateFlag(WithFlags(AIStateFlag::IgnoreAttack, AIStateFlag::TargetUnsearchable), true);
    ai->AddMoveStrategy(New<MoveStrategy_Stop>());
    // Read at each call, so the end of a chase or of the way home is measured from where the pivot
    // is then, as a point without size.
    const RangeGetter here = [this] { return world::RangePoint(GetTransform()); };
    MoveStrategyParam_Chase chase;
    chase.Getter_EndRange = here;
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_Chase>(chase));
    MoveStrategyParam_ToHome toHome;
    toHome.Getter_EndRange = here;
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ToHome>(toHome));
}

void PivotController::RegisterAnchorPosition(const Ptr<UserCharacterController>& member,
                                             const Vector3& position) {
    _formationKeeper.GetAddComponent(this)->RegisterAnchorPosition(member, position);
}
Ptr<IFormationAnchor> PivotController::GetAnchor(const Ptr<UserCharacterController>& member) {
    return _formationKeeper.GetAddComponent(this)->GetAnchor(member);
}

void PivotController::PostInitialize() {
    // Comes first because the agent below takes its radius from the party's range, which follows
    // the formation.
    _formationKeeper.GetAddComponent(this)->PostInitialize();
    _targetRange = world::RangeSphere(0, GetTransform());

    const auto& profile = InGameNavMeshHelper::Party();
    const auto navMesh = NavMeshController();
    navMesh->Initialize(world::NavMeshAgentInfo::Create_Index(
        profile.AgentTypeIndex, GameConfigParam::NavMesh_BaseMoveSpeed, PartyRange().GetSafeRadius(), 2, 120,
        GameConfigParam::NavMeshAvoidancePriority_PartyPivot_Idle, false, profile.AreaMask,
        GameConfigParam::NavMesh_RotationThresholdSpeedRate));
    navMesh->SetInterface(_moveCharacterModule);
    navMesh->AccelerationParam = GameConfigParam::NavMesh_AccelerationParam_Party;
    navMesh->StopDistance = GameConfigParam::Party_NavMesh_StopDistance;
    _areaCost = profile.GetAutoReleaseObjectOverrideAreaCode(navMesh);

    PseudoAvoidanceParam avoidance;
    avoidance.NavMeshController = navMesh;
    // A function rather than a value, because the range changes with the formation.
    avoidance.OwnRangeProvider = [this] { return PartyRange(); };
    avoidance.OwnTarget = this;
    const auto members = PartyMembers();
    // The first member's checker stands for the whole party; without members none is set.
    if (!members.empty()) avoidance.RelationChecker = members.front()->TargetOwnerInfo().RelationChecker;
    avoidance.RelativeTargetFlags = RelativeTargetFlags::OtherSideCharacter;
    _pseudoAvoidance.GetAddComponent(this)->Initialize(std::move(avoidance));
    _pathReset.GetAddComponent(this)->Initialize(navMesh);
    // Both callbacks use their component without a null check, so the components must have been
    // added above before the agent moves for the first time.
    _subscriptions.push_back(
        navMesh->PostMoveAction().Subscribe([this] { _pseudoAvoidance.ComponentIfValid()->DoPostAction(); }));
    _subscriptions.push_back(
        navMesh->PostMoveAction().Subscribe([this] { _pathReset.ComponentIfValid()->DoPostAction(); }));
}

void PivotController::OnInGameStart(const Vector3& position) {
    // Placed before it is enabled, so that the agent doesn't start from the old position. The
    // members aren't moved along.
    Warp(position, false, false);
    NavMeshController()->SetEnabled(true);
}
void PivotController::OnInGameEnd() { NavMeshController()->StopAgent(); }
// The agent stays disabled while this handle is held; resuming lets go of it, and so does
// destruction during a pause.
void PivotController::OnGamePause() { SetDispose(_pause, NavMeshController()->AutoReleaseDisableAgent()); }
void PivotController::OnGameResume() { DisposeAndNull(_pause); }

void PivotController::OnDestroyed() {
    DisposeAndNull(_pause);
    DisposeAndNull(_partyKnockBack);
    DisposeAndNull(_navMeshRadius);
    CancellationComponent::OnDestroyed();
}

void PivotController::UpdateScene() {
    // The order counts. Braking is worked out from the AI's state and must be set before the agent
    // moves; the anchors follow the pivot's new position; and CheckWarp compares members with
    // those fresh anchors.
    PartyAIController()->UpdateAI();
    UpdateMove();
    const auto navMesh = NavMeshController();
    navMesh->UpdateScene();
    UpdateFormation();
    CheckWarp();
}

void PivotController::UpdateFormation() {
    // A disabled agent is taken as a pivot off the ground.
    const bool isOnGround = Cast<Component>(NavMeshController())->IsEnabled();
    _formationKeeper.GetAddComponent(this)->UpdateFormation(!isOnGround);
}

void PivotController::UpdateMovePositionAndRotation() { _moveCharacterModule->UpdateMove(); }

void PivotController::UpdateAvoidanceSize() {
    const auto range = PartyRange();
    // The agent's radius and the avoidance route are renewed from the same range, so that the two
    // agree on the party's size.
    SetDispose(_navMeshRadius, NavMeshController()->AutoReleaseAgentRadius(range.GetSafeRadius()));
    _avoidanceRoute = New<PseudoAvoidanceRoute>(range, GameConfigParam::CharacterPseudoAvoidanceResolution);
}

// ---- Speed

float PivotController::Speed() const {
    const auto members = PartyMembers();
    double sum = 0;
    for (const auto& member : members) sum += member->BaseStatus().Speed();
    // The plain mean: 2, 4 and 6 give 4. An empty party gives 0 instead of a division by zero.
    return members.empty() ? 0 : static_cast<float>(sum / static_cast<double>(members.size()));
}

SpeedLayer& PivotController::SpeedLayer() {
    if (!_speedLayer) {
        _speedLayer = std::make_unique<battle::SpeedLayer>();
        _speedLayer->SetUpdateFunc([this](const SpeedLayerParam& param) {
            // The limit applies to the merged rate: 3 with a limit of 2 would become 2. Turning
            // has no such limit.
            NavMeshController()->SetSpeedRate(
                std::min(param.GetValidMove(1), GameConfigParam::PartyMoveSpeedLimit));
            // The layer is built on first use, which may come before Initialize has made the
            // module.
            if (_moveCharacterModule) _moveCharacterModule->SetRotationSpeedRate(param.GetValidMotion(1));
            return world::LayerUpdateResult::Completed;
        });
    }
    return *_speedLayer;
}

// As fast as the fastest of them, layer by layer.
void PivotController::OnUpdateMemberSpeed(const Ptr<UserCharacterController>& member, SpeedLayerType type,
                                          const SpeedLayerParam& param) {
    auto& speeds = _memberSpeeds[type];
    const auto found = std::ranges::find(speeds, member, [](const auto& entry) { return entry.first; });
    if (found != speeds.end()) {
        found->second = param;
    } else {
        speeds.emplace_back(member, param);
    }
    // These two are recorded but not passed on. The pivot's own Move layer is written by
    // UpdateMove in every update and would overwrite a value set here.
    if (type == SpeedLayerType::Active || type == SpeedLayerType::Move) return;

    // A factor nobody states stays unset. Otherwise a member whose entry leaves it out counts as
    // 1, so 0.5 beside an unset one gives 1, while 0.5 and 0.8 give 0.8: the pivot slows down only
    // if everyone in the list does. A member that has never reported for this layer isn't in the
    // list. Motion and Move are worked out separately and may come from different members.
    const auto fastest = [&](std::optional<float> SpeedLayerParam::*factor) -> std::optional<float> {
        const auto states = [&](const auto& entry) { return (entry.second.*factor).has_value(); };
        if (std::ranges::none_of(speeds, states)) return std::nullopt;
        float highest = 0;
        for (const auto& entry : speeds) highest = std::max(highest, (entry.second.*factor).value_or(1));
        return highest;
    };
    SpeedLayer().SetSpeed(type, SpeedLayerParam::Create({}, fastest(&SpeedLayerParam::Motion),
                                                        fastest(&SpeedLayerParam::Move)));
}

// It slows down over the last steps.
void PivotController::UpdateMove() {
    const auto& braking = GameConfigParam::MoveBrakingParam_Party;
    // No rate means no braking, and None then takes the last one back. The clamp keeps the pivot
    // from creeping: with a minimum of 0.3, a rate of 0.1 becomes 0.3.
    const auto rate = PartyAIController()->TryCalcMoveBrakingSpeedRate(braking, 0);
    SpeedLayer().SetSpeed(SpeedLayerType::Move, rate ? SpeedLayerParam::Create_Move(std::clamp(
                                                           *rate, braking.MinSpeed, braking.MaxSpeed))
                                                     : SpeedLayerParam::None);
}

// ---- Ways

void PivotController::SendMembers(const Vector3& target, MoveOptionFlag flags) {
    for (const auto& member : PartyMembers())
        member->MoveTargetPosition(target, MoveTargetPositionType::AIMove, flags);
    // CheckWarp does nothing until the keeper is in this mode.
    _formationKeeper.GetAddComponent(this)->ChangeActualGravityMode();
}

void PivotController::MoveFormation(const Vector3& target, MoveOptionFlag flags) {
    PartyAIController()->SetHomePosition(target);
    NavMeshController()->SetTargetPositionAndStart(
        target, CharacterControllerHelper::GetNavMeshMoveTypeFromFlag(flags));
    SendMembers(target, flags);
}

void PivotController::ForceMove(Vector3 target, MoveOptionFlag flags) {
    const auto position = GetTransform()->Position();
    NavMeshHit hit;
    // The raycast is true when a wall lies between. A target equal to the position is left out, as
    // it has no direction to follow.
    if (!IsSamePlace(target, position) && OnFoot().Raycast(position, target, hit)) {
        const auto direction = (target - position).Normalized();
        const bool leadsOn = ValidateMoveDirection(
            direction, position, target, GameConfigParam::VirtualPadFuzzyWallDetectionLength,
            GameConfigParam::VirtualPadFuzzyWallDetectionScoreThreshold);
        if (!leadsOn) {
            // Stops short along the line to the wall: 4 units away with a factor of 0.9 would
            // leave 3.6. If the path round still leads on, the target is kept as it was.
            target = position + (hit.position - position) *
                                    GameConfigParam::VirtualPadFuzzyWallDetectionCorrectionDistance;
        }
    }
    PartyAIController()->SetHomePosition(target);
    // Tested again, because the correction may have brought the target back to where the pivot
    // stands.
    if (!IsSamePlace(target, position)) {
        const auto direction = (target - position).Normalized();
        const auto forward = GetTransform()->Forward();
        RequestRotation(direction);
        // The last argument is true when the way leads more than a quarter turn from the view,
        // height aside: forward (0, 0, 1) and direction (0.6, 0, -0.8) give -0.8.
        NavMeshController()->ForceMove(direction, GameConfigParam::NavMesh_ForceMoveSpeedRate,
                                       direction.x * forward.x + direction.z * forward.z < 0);
    }
    SendMembers(target, flags);
}

void PivotController::RequestRotation(const Vector3& forward) {
    // Only hands the rotation to the module, whereas Warp turns the transform at once.
    _moveCharacterModule->SetMoveRotation(LookAlong(forward, GetTransform()->Rotation()));
}

void PivotController::Warp(Vector3 position, bool withCharacters, bool checkAvoidance,
                           std::optional<Vector3> forward) {
    const auto start = GetTransform()->Position();
    if (checkAvoidance && position != start) {
        const auto force = _pseudoAvoidance.GetAddComponent(this)->CalcReflectionForce(position - start);
        if (force != Vector3::Zero) {
            position += force;
            // The push may point through a wall, so the place is taken from a path that begins at
            // the start; without one the pushed position stands.
            position = OnFoot().CalcPathPartialPosition(start, position).value_or(position);
        }
    }
    if (!IsSamePlace(position, start)) GetTransform()->SetPosition(position);
    if (forward) GetTransform()->SetRotation(LookAlong(*forward, GetTransform()->Rotation()));
    const auto navMesh = NavMeshController();
    // Compares with the agent's own position, which can differ even when the transform hasn't
    // moved.
    if (!IsSamePlace(navMesh->RawNextPosition(), GetTransform()->Position())) {
        navMesh->Warp(GetTransform()->Position());
        // A move still pending belongs to the old place and could pull the pivot back there.
        _moveCharacterModule->SetMovePosition(std::nullopt);
    }
    PartyAIController()->SetHomePosition(position);
    if (!withCharacters) return;
    UpdateFormation();  // here are other walls
    for (const auto& member : PartyMembers()) {
        const auto place = CalcMemberPosition(member, position);
        // Without a given direction the members are passed no rotation.
        member->Warp(place, forward ? std::optional(GetTransform()->Rotation()) : std::nullopt);
        member->SetHomePosition(place);
    }
}

Vector3 PivotController::CalcMemberPosition(const Ptr<UserCharacterController>& member,
                                            const Vector3& position) {
    const auto offset = GetAnchor(member)->GetOffsetPosition(GetTransform()->Forward());
    // A partial path is allowed, so a member whose place lies behind a wall is put at the last
    // point that can be reached.
    return CalcTargetPositionInNavMesh(position, position + offset, true, false);
}

Vector3 PivotController::CalcWarpPoint(const Vector3& target) {
    // Here a partial path isn't enough: a target that can't be fully reached gives back the
    // pivot's own position.
    return CalcTargetPositionInNavMesh(GetTransform()->Position(), target, false, true);
}
bool PivotController::Raycast(const Vector3& target, NavMeshHit& hit) {
    return NavMeshController()->Raycast(target, hit);
}

Vector3 PivotController::CalcTargetPositionInNavMesh(const Vector3& base, const Vector3& destination,
                                                     bool allowPartial, bool sampleDestination) {
    // Remembers one answer, valid only if all four inputs match. Falling back to base isn't stored
    // and is worked out again each time.
    const auto& last = _reachablePoint;
    if (last && IsSamePlace(last->base, base) && IsSamePlace(last->destination, destination) &&
        last->allowPartial == allowPartial && last->sampleDestination == sampleDestination) {
        return last->result;
    }
    const auto path = OnFoot().CalculatePath(base, destination);
    if (!path || path->status == NavMeshPathStatus::Invalid) {
        const auto sample = sampleDestination ? OnFoot().SamplePosition(destination) : std::nullopt;
        // Passes false for sampling, so this goes at most one call deeper.
        return sample ? CalcTargetPositionInNavMesh(base, *sample, allowPartial, false) : base;
    }
    if ((path->status == NavMeshPathStatus::Partial && !allowPartial) || path->corners.empty()) return base;
    _reachablePoint = {base, destination, allowPartial, sampleDestination, path->corners.back()};
    return path->corners.back();
}

// Back to a member who can't follow.
void PivotController::CheckWarp() {
    const auto range = PartyRange();
    if (CharacterIsInFullControl() || !range.IsValidRange() ||
        !_formationKeeper.GetAddComponent(this)->IsActualGravityMode()) {
        return;
    }
    // Squared to match the distance below: a radius of 3 gives 9, and a member 4 away from its
    // anchor, at 16, is too far.
    const float limit = range.GetSafeRadius() * range.GetSafeRadius();
    for (const auto& member : PartyMembers()) {
        if (member->IsDead()) continue;
        const auto state = member->GetMovableState();
        const bool isHeld = state == MovableStateType::PriorityMoveOnly ||
                            state == MovableStateType::Unavailable || member->IsMoveStuck();
        const auto anchor = GetAnchor(member);
        const auto position = member->GetTransform()->Position();
        // Both must hold: a member far off but free to move can still catch up by itself.
        if (!isHeld || (anchor->GetPosition() - position).SqrMagnitude() <= limit) continue;
        // Places the pivot so that the anchor lands on the member: at 10 with an offset of 2 the
        // pivot goes to 8. Avoidance may still shift it.
        Warp(position - anchor->GetOffsetPosition(), false, true);
        // One warp moves all the anchors, so distances for the remaining members have to wait for
        // the next update.
        return;
    }
}

}  // namespace game::battle
