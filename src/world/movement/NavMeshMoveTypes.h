#pragma once

#include "framework/math/Flags.h"

namespace game::world {

enum class NavMeshMoveType {
    Normal = 0,
    MovePending,  // follows the agent also while it is off the mesh or has no path yet
};

enum class NavMeshWarpFlag {
    None = 0,
    KeepOwnerPosition = 1,  // the agent goes alone
    KeepDestination = 2,
    KeepLastMove = 4,
    _KeepAll = 7,
};
constexpr NavMeshWarpFlag operator|(NavMeshWarpFlag a, NavMeshWarpFlag b) {
    return static_cast<NavMeshWarpFlag>(static_cast<int>(a) | static_cast<int>(b));
}

enum class SetTargetPositionAndStartResult { AgentDisabled = -1, Started = 0, InRange, SamePosition };

// Whether a move beside the agent's own may enter a link.
enum class MoveVelocityType { WithLink = 0, WithoutLink, _Max };

}  // namespace game::world
