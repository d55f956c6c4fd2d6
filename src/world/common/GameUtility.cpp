/*
 * Gathers stateless helpers for navigation, sphere casts, positions, times and weighted draws,
 * along with a cached lookup of motion conditions. The navigation functions that take an index
 * translate it into an agent id and build one filter from it and the area mask, so that sampling
 * and path search work on the same areas. Failure is mostly told by an empty optional or -1, but
 * some functions throw on input they cannot use. Static data lives in the motion tables, which are
 * built on first use, and in the hit buffer of the sphere cast.
 */
#include "world/common/GameUtility.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/camera/Camera.h"
#include "platform/collection/HashMap.h"
#include "platform/collection/Sort.h"
#include "platform/math/Bounds.h"
#include "platform/math/Random.h"
#include "platform/scene/EngineScene.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"

namespace game::world {
namespace {

NavMeshFilter FilterOf(int agentTypeID, int areaMask) {
    return {.agentTypeId = agentTypeID, .areaMask = areaMask};
}
int IdOf(int agentTypeIndex) { return NavMesh::SettingsByIndex(agentTypeIndex).agentTypeId; }

// The member pointer chooses which of the two hashes is gathered. Zeros are dropped so that the
// condition never lists a hash of 0.
std::vector<int> WithoutZeros(std::span<const MotionPriorityParam> params, int MotionPriorityParam::*hash) {
    std::vector<int> hashes;
    for (const auto& param : params) {
        if (param.*hash != 0) hashes.push_back(param.*hash);
    }
    return hashes;
}

// A motion denies those that rank higher; the highest ones deny each other.
std::optional<MotionConditionParam> ConditionByPriority(const MotionId& id) {
    // Sorted once, on the first call; later changes to the priority list are not seen here.
    static const auto s_sorted = [] {
        auto list = MotionParamList::PriorityParamList();
        StableSort(list, [](const auto& a, const auto& b) { return a.Priority > b.Priority; });
        return list;
    }();
    const auto hash =
        id.IdType == MotionIdType::Name ? &MotionPriorityParam::NameHash : &MotionPriorityParam::TriggerId;
    // The id is compared with names or with triggers, never with both. Among entries with the same
    // hash, the one with the largest priority number is found.
    const auto found = std::ranges::find(s_sorted, id.Id, hash);
    if (found == s_sorted.end()) return std::nullopt;
    // Skips the rest of the same priority, so what follows has smaller numbers, which rank higher.
    // With priorities 3, 2 and 1, the motion of 3 denies those of 2 and 1, and that of 2 denies
    // that of 1.
    auto denied = std::find_if(found, s_sorted.end(),
                               [&](const auto& param) { return param.Priority != found->Priority; });
    // Nothing ranks higher, so the range starts at the motion itself, which thereby denies itself
    // too.
    if (denied == s_sorted.end()) denied = found;
    const std::span<const MotionPriorityParam> rest(denied, s_sorted.end());
    return MotionConditionParam{MotionConditionType::Deny, WithoutZeros(rest, &MotionPriorityParam::NameHash),
                                WithoutZeros(rest, &MotionPriorityParam::TriggerId)};
}

}  // namespace

// ---- Navigation

std::optional<Vector3> GameUtility::GetNavMeshSamplePosition_ID(int agentTypeID,
                                                                const Vector3& targetPosition,
                                                                float maxDistance, int areaMask) {
    const auto hit = NavMesh::SamplePosition(targetPosition, maxDistance, FilterOf(agentTypeID, areaMask));
    return hit ? std::optional(hit->position) : std::nullopt;
}
std::optional<Vector3> GameUtility::GetNavMeshSamplePosition_Index(int agentTypeIndex,
                                                                   const Vector3& targetPosition,
                                                                   float maxDistance, int areaMask) {
    return GetNavMeshSamplePosition_ID(IdOf(agentTypeIndex), targetPosition, maxDistance, areaMask);
}

std::optional<Vector3> GameUtility::CalcNavMeshSamplePath_Index(int agentTypeIndex,
                                                                const Vector3& targetPosition,
                                                                float maxDistance, int areaMask) {
    const auto sample = GetNavMeshSamplePosition_Index(agentTypeIndex, targetPosition, maxDistance, areaMask);
    if (!sample) return std::nullopt;
    // The path runs from the target to the sample, the reverse of the other overloads, to learn
    // whether the sample can be reached from there.
    const auto path =
        NavMesh::CalculatePath(targetPosition, *sample, FilterOf(IdOf(agentTypeIndex), areaMask));
    if (path.status == NavMeshPathStatus::Complete) return sample;
    // An incomplete path ends at its last corner, which is as far as one gets towards the sample.
    return path.corners.empty() ? targetPosition : path.corners.back();
}

std::optional<NavMeshPath> GameUtility::CalcNavMeshSamplePath_Index(int agentTypeIndex,
                                                                    const Vector3& sourcePosition,
                                                                    const Vector3& targetPosition,
                                                                    int areaMask) {
    auto path =
        NavMesh::CalculatePath(sourcePosition, targetPosition, FilterOf(IdOf(agentTypeIndex), areaMask));
    // A partial path is handed out as well, so callers that need to arrive must check its status.
    if (path.status == NavMeshPathStatus::Invalid) return std::nullopt;
    return path;
}

std::optional<Vector3> GameUtility::CalcNavMeshSamplePath_IndexPosition(int agentTypeIndex,
                                                                        const Vector3& sourcePosition,
                                                                        const Vector3& targetPosition,
                                                                        int areaMask) {
    const auto path = CalcNavMeshSamplePath_Index(agentTypeIndex, sourcePosition, targetPosition, areaMask);
    if (!path || path->corners.empty()) return std::nullopt;
    // A complete path gives the target as it was passed in, not the last corner.
    return path->status == NavMeshPathStatus::Complete ? targetPosition : path->corners.back();
}

bool GameUtility::NavMeshRaycast_ID(int agentTypeID, const Vector3& source, const Vector3& target,
                                    NavMeshHit& hit, int areaMask) {
    return NavMesh::Raycast(source, target, hit, FilterOf(agentTypeID, areaMask));
}
bool GameUtility::NavMeshRaycast_Index(int agentTypeIndex, const Vector3& source, const Vector3& target,
                                       NavMeshHit& hit, int areaMask) {
    return NavMeshRaycast_ID(IdOf(agentTypeIndex), source, target, hit, areaMask);
}

void GameUtility::SphereCastInSteps(const Vector3& from, const Vector3& to, float radius, float resolution,
                                    int layerMask, QueryTriggerInteraction triggers,
                                    const std::function<bool(std::span<const RaycastHit>)>& isFound) {
    // One buffer serves all calls, so isFound must not start another cast while it reads the hits,
    // nor keep the span.
    static std::array<RaycastHit, 8> s_hits;
    const float distance = Vector3::Distance(from, to);
    // A resolution of 0.5 makes steps of 4, so a distance of 10 is cast as 4, 4 and 2. Without a
    // resolution, one cast covers the whole way.
    const float step = resolution > 0 ? resolution * static_cast<float>(s_hits.size()) : distance;
    const Vector3 direction = (to - from).Normalized();
    // With no distance the loop does not run at all, so neither a step of 0 nor the division by
    // the distance can do harm.
    for (float rest = distance; rest > 0; rest -= step) {
        const Vector3 origin = Vector3::Lerp(from, to, (distance - rest) / distance);
        const int count = Physics::SphereCast({origin, direction}, radius, std::min(rest, step), s_hits,
                                              layerMask, triggers);
        // Steps go from the start to the end, so stopping at the first find leaves out only hits
        // of later steps.
        if (isFound(std::span(s_hits).first(static_cast<size_t>(count)))) break;
    }
    // Hits of this cast do not linger in the static buffer until the next one.
    s_hits.fill({});
}

// ---- Places

Vector3 GameUtility::CalcCenterPos(std::span<const Vector3> positions) {
    Vector3 sum;
    for (const auto& position : positions) sum += position;
    // The check keeps the division away from a size of 0.
    return positions.empty() ? sum : sum / static_cast<float>(positions.size());
}

Vector3 GameUtility::CalcOutBoxCenterPos(std::span<const Vector3> positions) {
    if (positions.empty()) throw InvalidOperationException("There is no box around no positions");
    // Starts at the first position, since a default box would draw the origin in. For x of 0, 0
    // and 10 the centre is 5, while CalcCenterPos gives about 3.3.
    Bounds box{positions.front(), {}};
    for (const auto& position : positions) box.Encapsulate(position);
    return box.center;
}

Vector3 GameUtility::RandomInsideCircleXZ(const Vector3& center, float radius) {
    // The distance is drawn evenly, not by area: half of the points fall within half the radius,
    // which is a quarter of the circle.
    const float angle = Random::Range(0.0f, 2 * std::numbers::pi_v<float>),
                distance = Random::Range(0.0f, radius);
    return {center.x + distance * std::cos(angle), center.y, center.z + distance * std::sin(angle)};
}

std::vector<Vector3> GameUtility::OptimizeLinePoints(std::vector<Vector3> points, float threshold) {
    // Without this, a single point would come out twice, as the first and as the last.
    if (points.size() <= 1) return points;
    std::vector<Vector3> kept{points.front()};
    for (size_t i = 1; i + 1 < points.size(); ++i) {
        // This is twice the way from the point to the middle between its neighbours. For x of 0, 1
        // and 3 it is 0 - 2 + 3 = 1, so an unevenly spaced point stays even on a straight line.
        // The neighbours are the original ones, whether or not they were kept.
        const Vector3 bend = points[i - 1] - points[i] * 2 + points[i + 1];
        if (bend.Magnitude() > threshold) kept.push_back(points[i]);
    }
    kept.push_back(points.back());
    return kept;
}

// ---- Everything else

const std::optional<MotionConditionParam>& GameUtility::GetAutoMotionConditionParam(
    const MotionId& motionId) {
    // Starts with the table of conditions, so an entry there takes precedence over the priorities.
    static auto s_conditions = [] {
        HashMap<MotionId, std::optional<MotionConditionParam>> conditions;
        for (const auto& [id, param] : MotionParamList::ConditionList()) conditions.Set(id, param);
        return conditions;
    }();
    if (const auto* known = s_conditions.Find(motionId)) return *known;
    // An empty result is stored too, so an unknown motion is searched for only once.
    return s_conditions.Set(motionId, ConditionByPriority(motionId));
}

std::string GameUtility::FloatToFormatTime(float seconds, bool isFormatFew) {
    constexpr float c_formatMaxTime = 5999.99f;
    // The cap keeps the minutes at two digits: anything longer shows as 99:59:99.
    seconds = std::min(seconds, c_formatMaxTime);
    const int whole = MathUtility::SafeFloatToInt(seconds);
    // The hundredths come from the fraction alone: 90.25 gives 90 whole seconds and 25, thus
    // "01:30:25".
    const int few = MathUtility::SafeFloatToInt((seconds - std::trunc(seconds)) * 100);
    return isFormatFew ? Format("{0:D2}:{1:D2}:{2:D2}", whole / 60, whole % 60, few)
                       : Format("{0:D2}:{1:D2}", whole / 60, whole % 60);
}

Vector2 GameUtility::StringToVector2(std::string_view text) {
    if (text.empty()) return Vector2::Zero;
    // Parentheses are removed only as a pair.
    if (text.starts_with('(') && text.ends_with(')')) text = text.substr(1, text.size() - 2);
    const auto parts = Split(text, ",");
    // Fewer than two parts throw, while parts after the second are ignored.
    if (parts.size() < 2) throw IndexOutOfRangeException("A vector needs two numbers: " + std::string(text));
    return {Parse<float>(parts[0]), Parse<float>(parts[1])};
}

int GameUtility::RandomSelectIndexFromWeight(std::span<const int> weights, const IntRange& range) {
    if (weights.empty()) return -1;
    const auto draw = [&](int max) { return range ? range(0, max) : Random::Range(0, max); };
    int sum = 0;
    for (const int weight : weights) sum += weight;
    // When the weights add up to 0, each index is equally likely.
    if (sum == 0) return draw(static_cast<int>(weights.size()));
    int rest = draw(sum);
    for (size_t i = 0; i < weights.size(); ++i) {
        // Weights 2, 0 and 3 draw from 0 to 4. A draw of 3 goes to 1, stays 1, then falls to -2
        // and gives index 2; a weight of 0 is never the one that takes it below zero.
        rest -= weights[i];
        if (rest < 0) return static_cast<int>(i);
    }
    // Reached only when the drawn number is not below the sum, which a range passed in by the
    // caller might return.
    return -1;
}

Ptr<Camera> GameUtility::GetFrontCamera() {
    const auto object = FindSceneObject("FrontCamera");  // what a scene's file lists lies below one root
    return object ? object->GetComponent<Camera>() : nullptr;
}

}  // namespace game::world
