#pragma once

#include <string>

namespace server {

class GameServer;

// What players have, do and find: each owns a newcomer's first companions and knows the first main dungeon of
// the content folder. Who clears one finds the next. A request is a function and a row of the table in the
// source.
void ServePlayerData(GameServer& server, const std::string& contentFolder);

}  // namespace server
