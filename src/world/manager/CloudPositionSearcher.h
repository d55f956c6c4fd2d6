#pragma once

#include <utility>
#include <vector>

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/math/Vector2Int.h"
#include "platform/math/Vector3.h"

namespace game::world {

class CloudCalculator;
class CloudManager;

// Finds the covered cell that is nearest to a dungeon.
class CloudPositionSearcher final : public Object {
public:
    std::vector<Vector3> SearchCloudNearUserDungeon(const Vector3& position) const;  // one at most
    // With its cell, counted from that of the dungeon.
    std::vector<std::pair<Vector3, Vector2Int>> SearchCloudNearUserDungeonWithIndex(
        const Vector3& position) const;

private:
    Inject<world::CloudManager> CloudManager;
    Inject<world::CloudCalculator> CloudCalculator;
};

}  // namespace game::world
