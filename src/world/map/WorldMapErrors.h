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

}  // namespace game::world
