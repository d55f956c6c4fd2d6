#pragma once

#include "world/map/IWorldMapCloudMediator.h"

namespace game::world {

class DungeonController;
class QuestDiscovererController;

// What stands on the map for a dungeon, and which clouds opened with it.
struct SetupQuestResult {
    bool IsSuccess = false;
    Ptr<DungeonController> CreatedDungeonController;
    CloudList HideCloudControllers;
    Ptr<QuestDiscovererController> CreatedQuestDiscovererController;

    void Dispose() {
        CreatedDungeonController = nullptr;
        CreatedQuestDiscovererController = nullptr;
        HideCloudControllers.clear();
    }
};

}  // namespace game::world
