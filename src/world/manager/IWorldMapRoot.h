#pragma once

#include "framework/Platform.h"
#include "platform/scene/SceneObject.h"

namespace game::world {

// Below which everything on the map lies.
struct IWorldMapRoot {
    virtual ~IWorldMapRoot() = default;
    virtual Ptr<platform::SceneObject> WorldMapRoot() const = 0;
};

}  // namespace game::world
