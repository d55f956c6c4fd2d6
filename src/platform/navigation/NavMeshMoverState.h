#pragma once

#include <DetourLocalBoundary.h>
#include <DetourPathCorridor.h>

#include "platform/navigation/NavMeshMover.h"
#include "platform/navigation/NavMeshTiles.h"

namespace platform {

// What an agent knows while it takes part.
struct NavMeshMover::State {
    static constexpr int c_maxCorners = 4;
    static constexpr int c_maxNeighbours = 6;
    static constexpr float c_trespassCost = 100;

    enum class Plan { None, Waiting, Known };

    int number = 0;  // in the order of joining
    Vector3 position;
    Vector3 velocity;
    Vector3 desiredVelocity;
    Vector3 chosenVelocity;  // clear of others
    Vector3 push;

    Ptr<NavMeshData> mesh;  // none while it's off the mesh
    uint32_t meshVersion = 0;
    dtPathCorridor corridor;
    dtLocalBoundary walls;
    detail::AreaCosts costs{};
    dtQueryFilter filter;

    Vector3 destination;
    Plan plan = Plan::None;
    bool hasPath = false;
    bool isPartial = false;
    bool isCutShort = false;  // the corridor holds the first part only
    bool isStale = false;
    bool isStopped = false;
    bool isTrespassing = false;  // it stands where it may not walk
    float sinceTidied = 0;

    // The next corners, as Detour writes them.
    int cornerCount = 0;
    float corners[c_maxCorners * 3];
    unsigned char cornerFlags[c_maxCorners];
    dtPolyRef cornerPolygons[c_maxCorners];
    Vector3 Corner(int index) const {
        return {corners[index * 3], corners[index * 3 + 1], corners[index * 3 + 2]};
    }

    struct Passage {
        unsigned link = 0;
        Vector3 start;
        Vector3 end;
    };
    std::optional<Passage> passage;

    struct Neighbour {
        NavMeshMover* mover = nullptr;
        float distance = 0;
    };
    bool isCrowded = false;  // one of them is too near
    int neighbourCount = 0;
    Neighbour neighbours[c_maxNeighbours];

    detail::NavMeshTiles& Tiles() const { return mesh->Tiles(); }
    // The filter as the mesh needs it now. Whoever stands where one may not walk leaves by the shortest way.
    const dtQueryFilter& Filter(int areaMask) {
        const int ground = Tiles().AreaOf(corridor.getFirstPoly());
        const int groundMask = ground < 0 ? 0 : static_cast<int>(1u << ground);
        const bool wasTrespassing = std::exchange(isTrespassing, (groundMask & ~areaMask) != 0);
        if (isTrespassing != wasTrespassing) meshVersion = 0;  // the path may no longer hold
        filter = Tiles().Filter(areaMask | groundMask, costs);
        if (isTrespassing) filter.setAreaCost(ground, c_trespassCost);
        return filter;
    }
    detail::NavMeshTiles::Place Standing() const {
        const float* point = corridor.getPos();
        return {corridor.getFirstPoly(), {point[0], point[1], point[2]}};
    }
    std::span<const Vector3> RestOfWay(int maxCorners = 65535) const {
        const float* end = corridor.getTarget();
        return Tiles().Straighten(Standing().point, {end[0], end[1], end[2]}, corridor.getPath(),
                                  corridor.getPathCount(), maxCorners);
    }
    void StandAt(const detail::NavMeshTiles::Place& place) {
        corridor.reset(place.polygon, &place.point.x);
        position = place.point;
        passage.reset();
        DropPath();
    }
    void DropPath() {
        hasPath = isPartial = isCutShort = false;
        cornerCount = 0;
        const auto place = Standing();
        corridor.reset(place.polygon, &place.point.x);
    }
};

}  // namespace platform
