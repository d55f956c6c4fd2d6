#pragma once

namespace game {

// How many tasks run now for which AsyncFlow keeps the player's hands off something.
int RunningActivities();

}  // namespace game
