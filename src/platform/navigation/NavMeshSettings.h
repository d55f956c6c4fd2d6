#pragma once

namespace platform {

// How the mesh of one agent type is built. Lengths are in world units.
struct NavMeshBuildSettings {
    int agentTypeId = 0;
    float agentRadius = 0.5f;
    float agentHeight = 2;
    float agentSlope = 45;  // the steepest ground it walks on, in degrees
    float agentClimb = 0.4f;
    float voxelSize = 0.5f / 3;  // a third of the radius lets an agent through a gap as wide as itself
    int tileSize = 256;          // in voxels; what changes is rebuilt tile by tile
    float minRegionArea = 2;     // smaller islands are left out

    bool operator==(const NavMeshBuildSettings&) const = default;
};

// What the ground is: an index that filters and costs count by. The others are the program's own.
struct NavMeshArea {
    static constexpr int Walkable = 0;
    static constexpr int NotWalkable = 1;
    static constexpr int Jump = 2;
    static constexpr int Count = 32;
    static constexpr int AllMask = -1;
};

}  // namespace platform
