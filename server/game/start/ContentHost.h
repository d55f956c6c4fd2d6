#pragma once

#include <string>

namespace server {

class GameServer;

// Offers the content folder as the game downloads it: packed anew when a player's game asks what there is and
// files have changed. Releases that a download has begun with stay.
void ServeContent(GameServer& server, const std::string& contentFolder);

}  // namespace server
