#pragma once

#include "platform/scene/Component.h"

namespace game::world {

// Marks the lighthouse of an area.
class LighthouseController final : public platform::Component {};

}  // namespace game::world
