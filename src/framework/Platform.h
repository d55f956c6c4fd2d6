#pragma once

namespace platform {}

// The game speaks of the platform's types without naming the platform each time. A name of the game's own
// goes first.
namespace game {
using namespace platform;
}
