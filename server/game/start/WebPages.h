#pragma once

#include <string>

namespace server {

class GameServer;

// The pages that the game's menus open: help, terms and what the law wants to be told.
void ServeWebPages(GameServer& server, const std::string& contentFolder);

}  // namespace server
