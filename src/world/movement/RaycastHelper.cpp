/*
 * Finds obstacles and ground by casting a ray or a sphere at the scene's colliders. Cast holds how
 * to ask and does the work; the public functions fill one and hand it the places. Hits land at the
 * front of RaycastHitCache: counting and checking leave them there for the caller, while the
 * searches for a safe position or for ground empty the entries as they read them. In those
 * searches a sphere's position is its lowest point, not its centre.
 */
#include "world/movement/RaycastHelper.h"

#include <algorithm>
#include <span>

#include "platform/physics/Collider.h"

namespace game::world {

std::array<RaycastHit, 1024> RaycastHelper::RaycastHitCache;
std::array<Ptr<Collider>, 1024> RaycastHelper::OverlapColliderCache;

namespace {

// How a question is asked, apart from where.
struct Cast {
    // The public functions fill these four by position, so their order matters.
    float radius = 0;  // 0 for a ray
    std::optional<bool> hitBackfaces;
    int layerMask;
    QueryTriggerInteraction triggers;

    // For a sphere the start is its centre. The count tells how many entries at the front of the
    // cache belong to this cast; those behind may be left from an earlier one.
    int Run(const Vector3& start, const Vector3& way, float distance) const {
        // The backface setting belongs to the physics as a whole, so this guard puts the old value
        // back on return. The member reads it before the constructor's body sets the new one. When
        // the caller names no wish, backfaces are off, whatever the setting was.
        struct Backfaces {
            bool before = Physics::QueriesHitBackfaces();
            explicit Backfaces(bool hit) { Physics::SetQueriesHitBackfaces(hit); }
            ~Backfaces() { Physics::SetQueriesHitBackfaces(before); }
        } const backfaces(hitBackfaces.value_or(false));
        const Ray ray{start, way.Normalized()};
        auto& hits = RaycastHelper::RaycastHitCache;
        return radius > 0 ? Physics::SphereCast(ray, radius, distance, hits, layerMask, triggers)
                          : Physics::Raycast(ray, distance, hits, layerMask, triggers);
    }
    // A sphere begins with its lowest point there.
    int RunFrom(const Vector3& lowest, const Vector3& way, float distance) const {
        // Lifting by the radius turns the lowest point into the centre; a ray has radius 0 and
        // stays where it is.
        return Run(lowest + Vector3::Up * radius, way, distance);
    }

    // Short of the first hit; the target when there is none.
    Vector3 FindSafePosition(const Vector3& origin, const Vector3& target, float pushBack) const {
        const Vector3 way = target - origin;
        const int count = RunFrom(origin, way, way.Magnitude());
        if (count == 0) return target;
        float nearest = Maths::Infinity;
        // Relies on no order among the hits, and empties each entry once it is read.
        for (auto& hit : std::span(RaycastHelper::RaycastHitCache).first(static_cast<size_t>(count)))
            nearest = std::min(nearest, std::exchange(hit, {}).distance);
        // With a hit at 3 and a push back of 0.01 it ends 2.99 along the way. A hit at 0.005 would
        // give less than 0, so it stays at the origin instead of stepping back behind it.
        return origin + way.Normalized() * std::max(nearest - pushBack, 0.0f);
    }
    Vector3 FindSafePosition(const Vector3& origin, const Vector3& target, float liftedBy,
                             std::optional<float> pushBack) const {
        constexpr float c_pushBack = 0.01f;
        const Vector3 lift = Vector3::Up * liftedBy;
        const Vector3 reached = FindSafePosition(origin + lift, target + lift, pushBack.value_or(c_pushBack));
        // Comes down by the same lift, without push back, to rest on what it meets. Lifted by 1
        // from height 0, with a step 0.4 high under the end, it stops at 0.4; with nothing below
        // it is back at 0.
        return liftedBy == 0 ? reached : FindSafePosition(reached, reached - lift, 0);
    }

    std::optional<Vector3> FindGround(const Vector3& position, std::optional<float> limit,
                                      std::optional<float> up, std::optional<float> down) const {
        // By default this looks from 500 above to 500 below, as the 1000 is counted from the top.
        const Vector3 top = position + Vector3::Up * up.value_or(500);
        const int count = RunFrom(top, Vector3::Down, down.value_or(1000));
        if (count == 0) return std::nullopt;
        std::optional<RaycastHit> nearest;
        const auto distanceOf = [&](const RaycastHit& hit) { return (hit.point - position).SqrMagnitude(); };
        for (auto& cached : std::span(RaycastHelper::RaycastHitCache).first(static_cast<size_t>(count))) {
            const auto hit = std::exchange(cached, {});
            const bool isTooHigh = limit && hit.point.y > position.y + *limit;
            if (hit.distance == 0 || isTooHigh) continue;  // at 0 it began inside
            // Nearest to the position, not to the top: from height 10, ground at 13 beats ground
            // at 6. With a limit of 2 the 13 lies above 12 and is skipped, so 6 wins.
            if (!nearest || distanceOf(hit) < distanceOf(*nearest)) nearest = hit;
        }
        if (!nearest) return position;
        // A sphere may touch an edge with its side, so the answer is where its lowest point
        // stopped, straight below the top, and not the contact point.
        return radius > 0 ? top + Vector3::Down * nearest->distance : nearest->point;
    }
};

}  // namespace

int RaycastHelper::GetHitCountBetweenRay(const Vector3& origin, const Vector3& target, float originOffsetY,
                                         std::optional<bool> hitBackfaces, int layerMask, Triggers triggers) {
    // The way is taken before the lift, so the offset raises both ends: with 1, a line between two
    // points at height 0 runs at height 1.
    const Vector3 way = target - origin;
    return Cast{0, hitBackfaces, layerMask, triggers}.RunFrom(origin + Vector3::Up * originOffsetY, way,
                                                              way.Magnitude());
}
bool RaycastHelper::CheckHitBetweenRay(const Vector3& origin, const Vector3& target, float originOffsetY,
                                       std::optional<bool> hitBackfaces, int layerMask, Triggers triggers) {
    return GetHitCountBetweenRay(origin, target, originOffsetY, hitBackfaces, layerMask, triggers) > 0;
}

int RaycastHelper::GetHitCountBetweenSphere(const Vector3& origin, const Vector3& target, float radius,
                                            float originOffsetY, std::optional<bool> hitBackfaces,
                                            int layerMask, Triggers triggers) {
    // Without this a radius of 0 would be cast as a ray.
    if (radius <= 0) return 0;
    const Vector3 way = target - origin;
    return Cast{radius, hitBackfaces, layerMask, triggers}.RunFrom(origin + Vector3::Up * originOffsetY, way,
                                                                   way.Magnitude());
}
bool RaycastHelper::CheckHitBetweenSphere(const Vector3& origin, const Vector3& target, float radius,
                                          float originOffsetY, std::optional<bool> hitBackfaces,
                                          int layerMask, Triggers triggers) {
    return GetHitCountBetweenSphere(origin, target, radius, originOffsetY, hitBackfaces, layerMask,
                                    triggers) > 0;
}

Vector3 RaycastHelper::GetBetweenSafePositionRay(const Vector3& origin, const Vector3& target,
                                                 float originOffsetY, std::optional<float> pushBackDitance,
                                                 std::optional<bool> hitBackfaces, int layerMask,
                                                 Triggers triggers) {
    return Cast{0, hitBackfaces, layerMask, triggers}.FindSafePosition(origin, target, originOffsetY,
                                                                       pushBackDitance);
}
Vector3 RaycastHelper::GetBetweenSafePositionSphere(const Vector3& origin, const Vector3& target,
                                                    float radius, float originOffsetY,
                                                    std::optional<float> pushBackDitance,
                                                    std::optional<bool> hitBackfaces, int layerMask,
                                                    Triggers triggers) {
    if (radius <= 0) return target;
    return Cast{radius, hitBackfaces, layerMask, triggers}.FindSafePosition(origin, target, originOffsetY,
                                                                            pushBackDitance);
}

std::optional<Vector3> RaycastHelper::FindGroundHitRay(
    const Vector3& position, std::optional<float> limitOffsetY, std::optional<float> upDistance,
    std::optional<float> downDistance, std::optional<bool> hitBackfaces, int layerMask, Triggers triggers) {
    return Cast{0, hitBackfaces, layerMask, triggers}.FindGround(position, limitOffsetY, upDistance,
                                                                 downDistance);
}
std::optional<Vector3> RaycastHelper::FindGroundHitSphere(
    const Vector3& position, float radius, std::optional<float> limitOffsetY, std::optional<float> upDistance,
    std::optional<float> downDistance, std::optional<bool> hitBackfaces, int layerMask, Triggers triggers) {
    return Cast{radius, hitBackfaces, layerMask, triggers}.FindGround(position, limitOffsetY, upDistance,
                                                                      downDistance);
}

bool RaycastHelper::CheckOnGroundRay(const Vector3& position, std::optional<bool> hitBackfaces, int layerMask,
                                     Triggers triggers) {
    return Cast{0, hitBackfaces, layerMask, triggers}.Run(position, Vector3::Down, Default_RaycastDistance) >
           0;
}
bool RaycastHelper::CheckOnGroundSphere(const Vector3& position, float radius,
                                        std::optional<bool> hitBackfaces, int layerMask, Triggers triggers) {
    // Run and not RunFrom, so here the position is the sphere's centre.
    return Cast{radius, hitBackfaces, layerMask, triggers}.Run(position, Vector3::Down,
                                                               Default_RaycastDistance) > 0;
}

void RaycastHelper::ClearCache() {
    // Drops the hits that counting and checking left behind.
    RaycastHitCache.fill({});
    OverlapColliderCache.fill(nullptr);
}

}  // namespace game::world
