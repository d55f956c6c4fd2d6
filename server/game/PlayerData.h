#pragma once

#include <string>
#include <vector>

namespace server {

class GameServer;

// Answers what the game asks for a player, from the tables of the content folder and what is remembered of
// him. A request is a function and a row of the table in the source.
void ServePlayerData(GameServer& server, const std::string& contentFolder);
std::vector<std::string> AnsweredPaths();  // all that the table names

}  // namespace server
