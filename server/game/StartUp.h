#pragma once

#include <string>

namespace server {

class GameServer;

// What the game asks for before the player can do anything: the list of environments (this server alone), the
// master data and assets of the content folder, the time and the news.
void ServeStartUp(GameServer& server, const std::string& contentFolder);

}  // namespace server
