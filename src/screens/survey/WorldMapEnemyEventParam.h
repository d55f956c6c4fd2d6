#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::world {
class QuestDiscovererController;
}

namespace game::screens {

// Somebody of the map has shown himself, and a scene of his own tells of it.
struct WorldMapEnemyEventParam {
    std::function<void()> EndScene;
    Ptr<world::QuestDiscovererController> QuestDiscoverer;
};

}  // namespace game::screens
