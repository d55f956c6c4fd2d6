/*
 * Answers the public physics queries in two stages: ColliderWorld names the colliders near the ray
 * or box, then each PlacedCollider is tested exactly. Casts share Cast, which hands every hit to a
 * callback that keeps it and says whether to go on; overlaps share FillOverlaps. Candidates come
 * in collider order, not by distance, so only the nearest and sorted variants look at distance.
 * The candidate list is good until the next query, so callbacks must not start one.
 */
#include "platform/physics/Physics.h"

#include <algorithm>

#include "platform/physics/ColliderWorld.h"

namespace platform {

Ptr<SceneObject> RaycastHit::GetSceneObject() const {
    return collider ? collider->GetSceneObject() : nullptr;
}

namespace Physics {

namespace {

bool s_hitTriggers = true;
bool s_hitBackfaces = false;
bool s_autoSimulating = true;

// Calls take(hit) for the hit of each collider, in order, until it answers false.
// A ray is a sphere without radius.
template <class Take>
void Cast(Ray ray, float radius, float maxDistance, int layerMask, Triggers triggers, const Take& take) {
    // With length one, distances along the ray are true lengths whatever the caller passed in.
    ray.direction = ray.direction.Normalized();
    // Written as a negation so that a maxDistance of NaN is turned away along with negative ones.
    // A ray without direction hits nothing.
    if (ray.direction.SqrMagnitude() == 0 || !(maxDistance >= 0)) return;
    for (const auto& [order, placed] :
         ColliderWorld::Instance().Along(ray, radius, maxDistance, layerMask, triggers)) {
        RaycastHit hit;
        const bool isHit = radius > 0 ? placed->SphereCast(ray, radius, maxDistance, hit)
                                      : placed->Raycast(ray, maxDistance, hit);
        if (isHit && !take(hit)) return;
    }
}

int Fill(const Ray& ray, float radius, float maxDistance, std::span<RaycastHit> hits, int layerMask,
         Triggers triggers) {
    size_t count = 0;
    // The callback stores before it checks for room, so an empty span has to be caught here.
    if (hits.empty()) return 0;
    Cast(ray, radius, maxDistance, layerMask, triggers, [&](RaycastHit& hit) {
        hits[count++] = std::move(hit);
        // Stops at a full span. With two places and five colliders hit, the first two in collider
        // order are kept, even if others are nearer.
        return count < hits.size();
    });
    return static_cast<int>(count);
}

bool FindNearest(const Ray& ray, float radius, float maxDistance, RaycastHit& nearest, int layerMask,
                 Triggers triggers) {
    bool found = false;
    Cast(ray, radius, maxDistance, layerMask, triggers, [&](RaycastHit& hit) {
        // The first hit replaces whatever the caller left in nearest. On equal distances the
        // earlier collider stays, and without a hit nearest is untouched.
        if (!found || hit.distance < nearest.distance) nearest = std::move(hit);
        // The assignment is meant: it notes the hit and yields true, so the cast goes on to the
        // remaining colliders.
        return found = true;
    });
    return found;
}

template <class Overlaps>
int FillOverlaps(const Bounds& box, std::span<Ptr<Collider>> colliders, int layerMask, Triggers triggers,
                 const Overlaps& overlaps) {
    size_t count = 0;
    for (const auto& [order, placed] : ColliderWorld::Instance().Near(box, layerMask, triggers)) {
        // Checked before storing, which also covers an empty span.
        if (count == colliders.size()) break;
        if (overlaps(*placed)) colliders[count++] = &placed->Owner();
    }
    return static_cast<int>(count);
}

}  // namespace

int Raycast(const Ray& ray, float maxDistance, std::span<RaycastHit> hits, int layerMask, Triggers triggers) {
    return Fill(ray, 0, maxDistance, hits, layerMask, triggers);
}

int SphereCast(const Ray& ray, float radius, float maxDistance, std::span<RaycastHit> hits, int layerMask,
               Triggers triggers) {
    return Fill(ray, radius, maxDistance, hits, layerMask, triggers);
}

int OverlapBox(const Vector3& center, const Vector3& halfSize, const Quaternion& rotation,
               std::span<Ptr<Collider>> colliders, int layerMask, Triggers triggers) {
    Vector3 reach;
    for (int axis = 0; axis < 3; ++axis) {
        Vector3 edge;
        edge[axis] = halfSize[axis];
        edge = rotation * edge;
        // Sums what each turned half edge covers per axis, giving the upright box around the
        // turned one. Half size (2, 1, 1) turned by 90 degrees about z reaches (1, 2, 1). The
        // exact test follows in OverlapsBox.
        reach += {std::abs(edge.x), std::abs(edge.y), std::abs(edge.z)};
    }
    return FillOverlaps({center, reach}, colliders, layerMask, triggers, [&](const PlacedCollider& placed) {
        return placed.OverlapsBox(center, halfSize, rotation);
    });
}

int OverlapSphere(const Vector3& center, float radius, std::span<Ptr<Collider>> colliders, int layerMask,
                  Triggers triggers) {
    return FillOverlaps({center, Vector3::One * radius}, colliders, layerMask, triggers,
                        [&](const PlacedCollider& placed) { return placed.OverlapsSphere(center, radius); });
}

bool RaycastNearest(const Ray& ray, float maxDistance, RaycastHit& hit, int layerMask, Triggers triggers) {
    return FindNearest(ray, 0, maxDistance, hit, layerMask, triggers);
}

bool SphereCastNearest(const Ray& ray, float radius, float maxDistance, RaycastHit& hit, int layerMask,
                       Triggers triggers) {
    return FindNearest(ray, radius, maxDistance, hit, layerMask, triggers);
}

bool Linecast(const Vector3& from, const Vector3& to, RaycastHit& hit, int layerMask, Triggers triggers) {
    // The direction is normalized in Cast, so the length has to go along as maxDistance. Equal
    // ends leave no direction and find nothing.
    return FindNearest({from, to - from}, 0, Vector3::Distance(from, to), hit, layerMask, triggers);
}

void RaycastAll(const Ray& ray, float maxDistance, std::vector<RaycastHit>& hits, int layerMask,
                Triggers triggers) {
    hits.clear();
    Cast(ray, 0, maxDistance, layerMask, triggers, [&](RaycastHit& hit) {
        // Inserts behind hits of equal distance, so these stay in collider order: 5, 2, 5 becomes
        // 2, 5, 5 with the first 5 still ahead of the second.
        const auto place = std::ranges::upper_bound(hits, hit.distance, {}, &RaycastHit::distance);
        hits.insert(place, std::move(hit));
        return true;
    });
}

bool QueriesHitTriggers() { return s_hitTriggers; }
void SetQueriesHitTriggers(bool hit) { s_hitTriggers = hit; }
bool QueriesHitBackfaces() { return s_hitBackfaces; }
void SetQueriesHitBackfaces(bool hit) { s_hitBackfaces = hit; }
bool IsAutoSimulating() { return s_autoSimulating; }
void SetAutoSimulating(bool automatic) { s_autoSimulating = automatic; }

// Passes the step on without looking at s_autoSimulating.
void Simulate(float seconds) { ColliderWorld::Instance().Simulate(seconds); }

}  // namespace Physics
}  // namespace platform
