#pragma once

#include "framework/async/Cancellation.h"
#include "platform/physics/Collider.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {

class WorldMapAreaController;

// Something that belongs to an area: it stands below the area's object, or is that object.
class WorldMapAreaChildController : public CancellationComponent {
public:
    Ptr<WorldMapAreaController> FindParent() const;
};

struct WorldMapUtility {
    static constexpr float RayY = 20;

    // The part of an area that lies under a point of the map. What secret areas have counts before the
    // others.
    template <class T>
    static Ptr<T> GetController(float x, float z) {
        Ptr<T> best;
        float bestDistance = std::numeric_limits<float>::max();
        const int count = CountHits(x, z);
        for (int i = 0; i < count; ++i) {
            const auto hit = std::exchange(RaycastHelper::RaycastHitCache[size_t(i)], {});
            const auto found = hit.collider->GetComponent<T>();
            const float distance = (hit.point - Vector3{x, RayY, z}).SqrMagnitude();
            if (!found || (best && !CanReplace(*best, *found, bestDistance, distance))) continue;
            best = found;
            bestDistance = distance;
        }
        return best;
    }

private:
    static int CountHits(float x, float z);
    static bool CanReplace(const WorldMapAreaChildController& current,
                           const WorldMapAreaChildController& candidate, float currentDistance,
                           float candidateDistance);
};

// A region of an area, which places on the map belong to.
template <class T>
class BaseWorldMapObjectController : public WorldMapAreaChildController {
public:
    Ptr<WorldMapAreaController> WorldMapArea;  // the owner

    void Setup(Ptr<WorldMapAreaController> area) { WorldMapArea = std::move(area); }
    virtual std::string ID() const { return {}; }
    static std::string GetID(float x, float z) {  // empty where there is none
        const auto region = WorldMapUtility::GetController<T>(x, z);
        return region ? region->ID() : "";
    }
    static std::string GetID(const Vector3& position) { return GetID(position.x, position.z); }
};

}  // namespace game::world
