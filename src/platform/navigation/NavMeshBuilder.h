#pragma once

#include <vector>

#include "platform/math/Bounds.h"
#include "platform/navigation/NavMeshData.h"
#include "platform/navigation/NavMeshSource.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace platform {

// Makes meshes from sources. Where surfaces meet, the higher area wins, and what is not walkable beats all.
class NavMeshBuilder {
public:
    static Ref<NavMeshData> Build(const NavMeshBuildSettings& settings,
                                  const std::vector<NavMeshSource>& sources, const Bounds& localBounds,
                                  const Vector3& position = {}, const Quaternion& rotation = {});

    // Brings a mesh to what these sources give; only tiles in which something changed are built again.
    static void Update(NavMeshData& data, const NavMeshBuildSettings& settings,
                       const std::vector<NavMeshSource>& sources, const Bounds& localBounds);
    // The same on a worker. The old mesh answers until the new one is there, also after a cancellation.
    // Updates of one mesh take effect in the order of their calls.
    static Task<> UpdateAsync(Ptr<NavMeshData> data, NavMeshBuildSettings settings,
                              std::vector<NavMeshSource> sources, Bounds localBounds,
                              CancellationToken token = {});
};

}  // namespace platform
