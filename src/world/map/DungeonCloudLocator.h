#pragma once

#include "framework/Platform.h"
#include "platform/scene/Transform.h"
#include "platform/template/Serialized.h"

namespace game::world {

// The points whose cells lose their clouds together: with a dungeon's marker, or in a closed part of the sea.
class DungeonCloudLocator final : public Component {
public:
    Serialized<std::vector<Transform>> locatorList{"locatorList"};
};

}  // namespace game::world
