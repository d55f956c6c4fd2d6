#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"

namespace game::world {

// Marks what stands on a floor's border and takes no part in navigation: it keeps its own layer.
class NoNavigationComponent final : public Component {};

}  // namespace game::world
