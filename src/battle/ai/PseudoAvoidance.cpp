/*
 * Corrects the movement of navigation agents after they have moved, through three separate post
 * actions. PseudoAvoidanceController pushes a character out of those with a lower priority number
 * and can lead it around them on a PseudoAvoidanceRoute, a ring of points.
 * RepulsiveForceController keeps units apart with a push that fades with distance. Both search for
 * bodies nearby and hand their result to the agent as a momentary move, a displacement on the
 * ground plane that is measured against the length of the agent's own move.
 * NavMeshPathResetController adds no movement but resets a path on which the agent turns back and
 * forth.
 */
#include "battle/ai/PseudoAvoidance.h"

#include <algorithm>
#include <cmath>

#include "battle/ai/Strategy.h"
#include "battle/ai/TargetSearch.h"
#include "battle/units/Character.h"
#include "framework/core/TimeEx.h"
#include "platform/collection/ScratchList.h"
#include "world/movement/NavMeshController.h"

namespace game::battle {

namespace {

// Compared with squared lengths, so it stands for a length of about 0.00001. The same test also
// serves to tell whether two points coincide.
constexpr float c_standsStill = 9.9999994e-11f;  // squared length

Vector3 OnGround(const Vector3& way) { return {way.x, 0, way.z}; }
bool IsStill(const Vector3& way) { return way.SqrMagnitude() < c_standsStill; }

}  // namespace

// ---- The ring

PseudoAvoidanceRoute::PseudoAvoidanceRoute(world::Range range, int resolution) : _range(std::move(range)) {
    // The ring is built from one radius, which only a sphere has in all directions.
    if (_range.RangeType() != world::RangeType::Sphere) throw NotImplementedException("未サポート");
    // Fewer than two points make no ring. The single default entry keeps the list from being
    // empty, which GetIndex relies on.
    if (resolution < 2) {
        _positionNormals.emplace_back();
        return;
    }
    for (int i = 0; i < resolution; ++i) {
        // Spreads the points evenly, turning degrees into radians: a resolution of 4 gives 0, 90,
        // 180 and 270 degrees. The second component of a normal is used as z in the world.
        const float angle = static_cast<float>(i) * (360.0f / static_cast<float>(resolution)) * 0.017453292f;
        _positionNormals.push_back({std::cos(angle), std::sin(angle)});
    }
}

Vector3 PseudoAvoidanceRoute::Center() const { return TargetSeachOwnInfo::FromRange(_range).Position(); }

int PseudoAvoidanceRoute::GetIndex(const Vector2& point, float radius) const {
    // Compares squared distances to the ring points at the given radius, with the point relative
    // to the centre. Of equally near ones the lowest index wins.
    const auto distance = [&](const Vector2& normal) { return (normal * radius - point).SqrMagnitude(); };
    return static_cast<int>(std::ranges::min_element(_positionNormals, {}, distance) -
                            _positionNormals.begin());
}

// The whole line counts, beyond both of its ends too.
bool PseudoAvoidanceRoute::IsIntersect(const Vector3& start, const Vector3& end, float radius) const {
    const auto way = OnGround(end - start);
    const auto toCenter = OnGround(Center() - start);
    const float lengths = way.Magnitude() * toCenter.Magnitude();
    // Distance from the centre to the line is the way to the centre times the sine of the angle
    // between them. With a way of (10, 0, 0) and the centre at (3, 0, 4) from the start, the
    // cosine is 0.6, the sine 0.8 and the distance 4, so a radius of 5 meets the line and one of 3
    // doesn't. A start on the centre or on the end counts as distance 0. The clamp keeps rounding
    // from giving acos a value it has no result for.
    const float cosine =
        lengths < 1e-15f ? 1 : std::clamp(Vector3::Dot(way, toCenter) / lengths, -1.0f, 1.0f);
    return toCenter.Magnitude() * std::sin(std::acos(cosine)) < radius;
}

bool PseudoAvoidanceRoute::TryGetRoute(const Vector3& start, const Vector3& end, std::vector<Vector3>& routes,
                                       float radiusOffset, bool includeStart, bool includeEnd,
                                       bool useOffsetOnly) const {
    const auto center = Center();
    // With useOffsetOnly the points in the list are relative to the centre, start and end
    // included; otherwise they are world positions.
    const auto base = useOffsetOnly ? Vector3() : center;
    const auto place = [&](const Vector3& point) { return useOffsetOnly ? point - center : point; };
    const float radius = _range.GetSafeRadius() + radiusOffset;

    routes.clear();
    if (includeStart) routes.push_back(place(start));
    const bool intersects = IsIntersect(start, end, radius);
    if (intersects) {
        const auto flat = [&](const Vector3& point) {
            return Vector2{point.x - center.x, point.z - center.z};
        };
        const int count = static_cast<int>(_positionNormals.size());
        const int last = GetIndex(flat(end), radius);
        int index = GetIndex(flat(start), radius);
        // Chooses the shorter way round. With 8 points, from index 1 to 6 there are 5 steps
        // upwards but 3 across zero, so the step is 7, which modulo 8 goes back by one: 1, 0, 7,
        // 6. Adding count - 1 avoids a negative index.
        const int between = std::abs(index - last);
        const bool isStraight = between < count - between;
        const int step = (index < last) == isStraight ? 1 : count - 1;
        for (;; index = (index + step) % count) {
            const auto& normal = _positionNormals[index];
            routes.push_back(base + Vector3{normal.x * radius, 0, normal.y * radius});
            // Checked after the point is added, so the last one is part of the route, and a start
            // and end nearest to the same point yield that point once.
            if (index == last) break;
        }
    }
    if (includeEnd) routes.push_back(place(end));
    return intersects;
}

Vector3 PseudoAvoidanceRoute::GetNearestPoint(const Vector3& point, float radiusOffset) const {
    const auto center = Center();
    const float radius = _range.GetSafeRadius() + radiusOffset;
    const auto& normal = _positionNormals[GetIndex({point.x - center.x, point.z - center.z}, radius)];
    return center + Vector3{normal.x * radius, 0, normal.y * radius};
}

// ---- Out of those who go first

int PseudoAvoidanceController::AvoidancePriority() const {
    // A provider takes precedence over the agent's own priority. Without one, the agent must be
    // set.
    return _pseudoAvoidanceParam.AvoidanceProvider
               ? _pseudoAvoidanceParam.AvoidanceProvider()
               : _pseudoAvoidanceParam.NavMeshController->AvoidancePriority();
}

void PseudoAvoidanceController::CheckAvoidance() {
    const auto& navMesh = _pseudoAvoidanceParam.NavMeshController;
    if (!navMesh || !navMesh->IsEnabled() ||
        _pseudoAvoidanceParam.RelativeTargetFlags == RelativeTargetFlags{}) {
        return;
    }
    using world::MoveVelocityType;
    // Adds up the agent's last move and the momentary and continuous moves, with and without
    // links, so that the search in CalcReflectionForce reaches as far as the unit really goes this
    // time.
    auto velocity = navMesh->AgentLastMoveVelocity();
    if (navMesh->HasMomentaryMove()) {
        velocity += navMesh->GetMomentaryMove(MoveVelocityType::WithoutLink) +
                    navMesh->GetMomentaryMove(MoveVelocityType::WithLink);
    }
    if (navMesh->HasContinuationMove()) {
        const auto& continuation = navMesh->GetContinuationMove();
        velocity += continuation.GetVelocity(MoveVelocityType::WithoutLink) +
                    continuation.GetVelocity(MoveVelocityType::WithLink);
    }
    if (IsStill(velocity)) return;
    // The expected position is passed along, so the velocity serves only for its length here.
    const auto force = CalcReflectionForce(velocity, navMesh->NextPosition(), EnableCheckPseudoAvoidancePath);
    if (force != Vector3::Zero) navMesh->AddMomentaryMove(MoveVelocityType::WithoutLink, force);
}

Vector3 PseudoAvoidanceController::CalcReflectionForce(const Vector3& velocity,
                                                       std::optional<Vector3> position,
                                                       bool checkPseudoAvoidancePath) const {
    // Also callable from outside, without the checks of CheckAvoidance: the range provider must be
    // set, and either a priority provider or the agent.
    const auto current = GetTransform()->Position();
    const auto next = position.value_or(current + velocity);
    const float step = velocity.Magnitude();
    const auto ownRange = _pseudoAvoidanceParam.OwnRangeProvider();

    ScratchList<Ptr<ITarget>> bodies;
    // Searches only as far around the own shape as this move is long, since bodies further off
    // can't be reached by it.
    TargetSearchService::GetInstance()->SearchTarget(
        TargetSeachOwnInfo::FromRange(ownRange), _pseudoAvoidanceParam.RelationChecker.get(),
        _pseudoAvoidanceParam.RelativeTargetFlags,
        TargetSearchParam::CreateWithOWParam(step, {}, nullptr, nullptr, {_pseudoAvoidanceParam.OwnTarget}),
        &bodies);
    const int ownPriority = AvoidancePriority();
    // Keeps living, active characters whose priority number is lower than the own one. Equals are
    // dropped, so two units of the same priority don't push each other here.
    std::erase_if(bodies, [&](const Ptr<ITarget>& body) {
        const auto character = ValidTarget(body) ? GetCharacterController(body) : nullptr;
        const auto state = character ? body->TargetState() : TargetState{};
        return !character || state.IsDead || !state.IsActive ||
               character->NavMeshController()->AvoidancePriority() >= ownPriority;
    });

    Vector3 force;
    for (const auto& body : bodies) {
        // The push is the overlap at the expected position: radii of 0.5 and 1 with centres 1.2
        // apart give 0.3, and from 1.5 on nothing. Exactly on the body's centre there is no
        // direction, so the side the unit comes from is taken, with the full radius.
        const float radius = ownRange.GetSafeRadius() + body->TargetRange().GetSafeRadius();
        const auto way = OnGround(next - body->TargetPosition());
        force += way != Vector3::Zero ? way.Normalized() * std::max(radius - way.Magnitude(), 0.0f)
                                      : OnGround(current - body->TargetPosition()).Normalized() * radius;
    }
    force.y = 0;
    // Going around is added only to an actual push; a unit that overlaps nobody keeps its course.
    if (force == Vector3::Zero || !checkPseudoAvoidancePath || bodies.empty()) return force;
    return force +
           AlongNearestRoute(bodies, current, next, ownRange.GetSafeRadius(), force.Magnitude(), step);
}

Vector3 PseudoAvoidanceController::AlongNearestRoute(const std::vector<Ptr<ITarget>>& bodies,
                                                     const Vector3& current, const Vector3& next,
                                                     float ownRadius, float force, float step) const {
    const auto& navMesh = *_pseudoAvoidanceParam.NavMeshController;
    Ptr<PseudoAvoidanceRoute> nearest;
    float nearestDistance = 0;
    for (const auto& body : bodies) {
        const auto provider = body->TargetPositionProvider();
        const auto route = provider ? provider->AvoidanceRoute() : nullptr;
        if (!route) continue;
        // Picks the ring whose nearest point lies closest to the expected position. The own radius
        // widens the ring so that the unit's whole shape fits past.
        const float distance = (route->GetNearestPoint(next, ownRadius) - next).SqrMagnitude();
        if (nearest && distance >= nearestDistance) continue;
        nearest = route;
        nearestDistance = distance;
    }
    ScratchList<Vector3> way;
    // Leaves out the start, so the list begins with the ring point nearest to the expected
    // position. When the line to the steering target misses the ring, there is nothing to go
    // around.
    if (!nearest || !nearest->TryGetRoute(next, navMesh.SteeringTarget(), way, ownRadius, false) ||
        way.empty())
        return {};
    // Follows the ring from its first point to the next entry, which is the steering target if the
    // route has a single ring point.
    const auto direction = (way.size() == 1 ? way[0] - current : way[1] - way[0]).Normalized();
    // Stays below the unit's own pace: at speed 5 and a frame of 0.02 seconds a full step is 0.1,
    // with an actual move of 0.05 the limit is 0.04. A weaker push lowers it further.
    const float limit = 0.8f * std::min(navMesh.AgentMoveSpeed() * TimeEx::GameDeltaTime(), step);
    return direction * std::min(force, limit);
}

// ---- Away from all

AutoReleaseHandle RepulsiveForceController::AutoReleaseIgnoreRepulsiveForceFlag(RelativeTargetFlags flags) {
    // The provider is created on first use. Its two callbacks set and clear flags in the ignore
    // mask, which GenerateRepulsiveForce takes out of the searched flags.
    if (!_autoReleaseProviderIgnoreRepulsiveForceFlag) {
        const auto set = [this](bool isSet) {
            return [this, isSet](const RelativeTargetFlags& flag) {
                _ignoreRepulsiveForceFlag = WithFlags(_ignoreRepulsiveForceFlag, flag, isSet);
            };
        };
        _autoReleaseProviderIgnoreRepulsiveForceFlag =
            std::make_shared<AutoReleaseFlagProvider<RelativeTargetFlags>>(AutoValidationAdapter(this),
                                                                           set(true), set(false));
    }
    return _autoReleaseProviderIgnoreRepulsiveForceFlag->CreateAutoRelease(flags);
}

void RepulsiveForceController::GenerateRepulsiveForce() {
    const auto& param = _repulsiveForceParam;
    const auto& navMesh = param.NavMeshController;
    const auto flags = WithFlags(param.RelativeTargetFlags, _ignoreRepulsiveForceFlag, false);
    if (!navMesh || !navMesh->IsEnabled() || flags == RelativeTargetFlags{}) return;
    const auto lastMove = navMesh->AgentLastMoveVelocity();
    if (!param.IsForceOnStop && IsStill(lastMove)) return;

    ScratchList<Ptr<ITarget>> bodies;
    TargetSearchService::GetInstance()->SearchTarget(
        TargetSeachOwnInfo::FromRange(param.OwnRange), param.RelationChecker.get(), flags,
        TargetSearchParam::CreateWithOWParam(param.Distance, {}, nullptr, nullptr, {param.OwnTarget}),
        &bodies);
    const auto current = GetTransform()->Position();
    Vector3 force;
    for (const auto& body : bodies) {
        if (!CheckValidRepulsiveForceTarget(body)) continue;
        const auto way = OnGround(current - body->TargetPosition());
        const float length = way.Magnitude();
        // Multiplying the way by power / length³ gives a push of power / length²: power 8 at
        // distance 2 has the factor 1 and a push of 2. ForcePowerMax caps the factor, not the
        // push. Bodies on the same spot give no direction and would divide by zero, so they are
        // left out.
        const float cube = length * length * length;
        if (cube > 0) force += way * std::min(param.ForcePower / cube, param.ForcePowerMax);
    }
    force.y = 0;
    if (IsStill(force)) return;

    const float fullStep = navMesh->AgentMoveSpeed() * TimeEx::GameDeltaTime();
    // The yardstick is the last move, at most a full step. A standing unit would get 0 and no
    // push, so IsForceOnStop substitutes the full step.
    float speed = std::min(fullStep, lastMove.Magnitude());
    if (speed == 0 && param.IsForceOnStop) speed = fullStep;
    // A push may take up at most 40 percent of that: with a yardstick of 0.06 it is cut to 0.024.
    if (force.Magnitude() > 0.4f * speed) force = force.Normalized() * (0.4f * speed);
    const auto together = force + lastMove;
    // The push may turn the move but not speed it up. If a move of 0.06 is pushed 0.024 straight
    // ahead, the sum of 0.084 is cut back to 0.06 and nothing remains to add.
    if (together.Magnitude() > speed) force = together.Normalized() * speed - lastMove;
    if (!IsStill(force)) navMesh->AddMomentaryMove(world::MoveVelocityType::WithoutLink, force);
}

bool RepulsiveForceController::CheckValidRepulsiveForceTarget(const Ptr<ITarget>& target) const {
    if (IsNullOrInvalidTarget(target)) return false;
    const auto character = GetCharacterController(target);
    // Targets that aren't characters have no priority to compare, so they push regardless.
    if (!character) return true;
    const auto& param = _repulsiveForceParam;
    const auto theirs = character->NavMeshController();
    if (!theirs->IsEnabled()) return false;
    const int own =
        param.AvoidanceProvider ? param.AvoidanceProvider() : param.NavMeshController->AvoidancePriority();
    // The lower number goes first and pushes the other. The ways are compared only between equals.
    if (theirs->AvoidancePriority() != own) return theirs->AvoidancePriority() < own;
    const auto remaining = [](const Ptr<IAIController>& ai) {
        return ai ? ai->MoveRemainingDistance() : std::nullopt;
    };
    const auto ownWay = remaining(param.AiController);
    const auto theirWay = remaining(target->QueryAIController());
    // A target with 3 left pushes a unit with 8 left, or one whose way is unknown. A target
    // without a known way doesn't push, and with equal known ways both give way.
    return theirWay && (!ownWay || *theirWay <= *ownWay);
}

// ---- Out of a loop

void NavMeshPathResetController::DoPostAction() {
    const auto& navMesh = _navMeshController;
    // While the path is being computed or is out of date its corners say nothing reliable, so the
    // remembered targets stay untouched.
    if (!navMesh || !navMesh->IsAgentMoving() || navMesh->IsPathPending() || navMesh->IsPathStale()) return;
    const auto steering = navMesh->SteeringTarget();
    const bool hasChanged = !IsStill(steering - _lastSteeringTarget);
    // Runs one call after a change of target. If the steering target went from A to B and the path
    // now leads to B and then back to A, the agent is going to and fro. The dot product isn't
    // normalized: 2 against an opposite 2 gives -4 and resets, while 0.5 against 0.5 gives only
    // -0.25.
    if (_prevFrameChangeTarget) {
        const auto corners = navMesh->Path().corners;
        if (corners.size() >= 3 && IsStill(corners[2] - _prevSteeringTarget) &&
            IsStill(corners[1] - _lastSteeringTarget) &&
            Vector3::Dot(navMesh->Velocity(), navMesh->DesiredVelocity()) <= -1) {
            navMesh->ResetPath();
        }
    }
    // Must follow the check, which compares with the targets remembered so far. An unchanged
    // target leaves both as they are, so they hold the last two different ones.
    if (hasChanged) _prevSteeringTarget = std::exchange(_lastSteeringTarget, steering);
    _prevFrameChangeTarget = hasChanged;
}

}  // namespace game::battle
