#pragma once

#include <string>

namespace server {

class GameServer;

// The news page: the events that go on, and what everybody should know of this server.
void ServeNews(GameServer& server, const std::string& contentFolder);

}  // namespace server
