#pragma once

#include "framework/Platform.h"
#include "platform/object/Exception.h"

namespace game::world {

// What the map is drawn with is missing.
class ShipResourceNotFoundException : public Exception {
public:
    ShipResourceNotFoundException() : Exception("Ship resource not found.") {}
    std::string_view TypeName() const override { return "ShipResourceNotFoundException"; }
};

// A dungeon's model doesn't move as it should; the map goes on without.
EXCEPTION(DungeonControllerAnimationException, Exception);

}  // namespace game::world
