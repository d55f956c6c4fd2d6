#pragma once

#include <DetourObstacleAvoidance.h>

#include <vector>

#include "platform/navigation/NavMeshMover.h"
#include "platform/navigation/NavMeshParticipant.h"

class dtQueryFilter;

namespace platform::detail {

// Moves all agents in step, always in the order in which they joined.
class NavMeshCrowd {
public:
    static constexpr float c_targetReach = 5;  // how far from the mesh a destination may lie

    static constexpr int c_corridorPolygons = 256;  // what an agent keeps of a longer way

    NavMeshCrowd();

    void Add(NavMeshMover& mover);
    void Remove(NavMeshMover& mover);

    void Update(float delta);

    void Settle(NavMeshMover& mover);  // on the mesh as it is now

    // Plans now, or later when this frame has planned enough.
    void RequestPath(NavMeshMover& mover);
    void ForgetPath(NavMeshMover& mover);  // that it waits for

    std::vector<const NavMeshBystander*> bystanders;

private:
    using State = NavMeshMover::State;
    struct Column {
        float x, z;
        int index;
    };

    void FindMesh(NavMeshMover& mover);
    bool FindGround(NavMeshMover& mover, const dtQueryFilter& filter);
    void PlanWaiting();
    void Plan(NavMeshMover& mover);
    void Steer(NavMeshMover& mover, float delta);
    void FindNeighbours();
    void Avoid(NavMeshMover& mover);
    void PushApart(float delta);
    void Follow(NavMeshMover& mover, float delta);

    std::vector<NavMeshMover*> _movers;   // none where one left during a step
    std::vector<NavMeshMover*> _walking;  // those on a mesh, in this step
    std::vector<NavMeshMover*> _crowded;  // those of them who overlap with somebody
    std::vector<NavMeshMover*> _waiting;  // for a path
    std::vector<Column> _columns;
    dtObstacleAvoidanceQuery _avoidance;
    int _budget = 0;
    int _lastNumber = 0;
};

}  // namespace platform::detail
