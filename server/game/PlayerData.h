#pragma once

#include <string>

namespace server {

class GameServer;

// What players have and where they go: each owns a newcomer's first companions, and every main dungeon of the
// content folder is open to them.
void ServePlayerData(GameServer& server, const std::string& contentFolder);

}  // namespace server
