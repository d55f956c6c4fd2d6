#pragma once

namespace server {

class GameServer;

// Lets a player take his game to another device with an id and a password. Both are forgotten when the server
// ends.
void ServeDeviceLinks(GameServer& server);

}  // namespace server
