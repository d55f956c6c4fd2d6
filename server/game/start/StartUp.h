#pragma once

#include <string>

namespace server {

class GameServer;

// What the game asks for until the player plays: the list of environments (this server alone), the master
// data and assets of the content folder, the time, the news and the player's data.
void ServeStartUp(GameServer& server, const std::string& contentFolder);

}  // namespace server
