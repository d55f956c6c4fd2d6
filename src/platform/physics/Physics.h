#pragma once

#include <span>
#include <vector>

#include "platform/math/Bounds.h"
#include "platform/math/Quaternion.h"
#include "platform/object/Object.h"
#include "platform/scene/Layers.h"

namespace platform {

class Collider;
class SceneObject;

enum class QueryTriggerInteraction {
    UseGlobal = 0,  // as Physics::QueriesHitTriggers says
    Ignore = 1,
    Collide = 2,
};

struct RaycastHit {
    Vector3 point;
    Vector3 normal;
    float distance = 0;  // 0 when the cast starts inside the collider
    Ptr<Collider> collider;

    Ptr<SceneObject> GetSceneObject() const;
};

// Questions about the colliders that are switched on, as they are at this moment, and the passing of time for
// bodies. A query that fills a buffer gives the number of its entries in use; each collider comes once, in
// the order in which the colliders came into being, whatever their distance. For the main thread.
namespace Physics {

using Triggers = QueryTriggerInteraction;

int Raycast(const Ray& ray, float maxDistance, std::span<RaycastHit> hits, int layerMask = Layers::All,
            Triggers triggers = Triggers::UseGlobal);
int SphereCast(const Ray& ray, float radius, float maxDistance, std::span<RaycastHit> hits,
               int layerMask = Layers::All, Triggers triggers = Triggers::UseGlobal);
int OverlapBox(const Vector3& center, const Vector3& halfSize, const Quaternion& rotation,
               std::span<Ptr<Collider>> colliders, int layerMask = Layers::All,
               Triggers triggers = Triggers::UseGlobal);
int OverlapSphere(const Vector3& center, float radius, std::span<Ptr<Collider>> colliders,
                  int layerMask = Layers::All, Triggers triggers = Triggers::UseGlobal);

// The nearest hit.
bool RaycastNearest(const Ray& ray, float maxDistance, RaycastHit& hit, int layerMask = Layers::All,
                    Triggers triggers = Triggers::UseGlobal);
bool SphereCastNearest(const Ray& ray, float radius, float maxDistance, RaycastHit& hit,
                       int layerMask = Layers::All, Triggers triggers = Triggers::UseGlobal);
bool Linecast(const Vector3& from, const Vector3& to, RaycastHit& hit, int layerMask = Layers::All,
              Triggers triggers = Triggers::UseGlobal);

// All hits, nearest first.
void RaycastAll(const Ray& ray, float maxDistance, std::vector<RaycastHit>& hits, int layerMask = Layers::All,
                Triggers triggers = Triggers::UseGlobal);

// The edges of the colliders in an area, for pictures that explain what is where.
struct Edge {
    Vector3 from, to;
    bool isTrigger = false;
};
std::vector<Edge> Outlines(const Bounds& area, int layerMask = Layers::All);

// Switches for all queries. Back faces are those of meshes.
bool QueriesHitTriggers();
void SetQueriesHitTriggers(bool hit);
bool QueriesHitBackfaces();
void SetQueriesHitBackfaces(bool hit);

// Moves the bodies and tells of contacts. Without automatic simulation, time passes only here.
void Simulate(float seconds);
bool IsAutoSimulating();  // one step with each fixed step of the frame loop
void SetAutoSimulating(bool automatic);

}  // namespace Physics
}  // namespace platform
