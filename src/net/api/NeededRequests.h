#pragma once

namespace game::net {

// How many requests are on their way now without which the player can't go on.
int NeededRequests();

}  // namespace game::net
