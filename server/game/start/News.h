#pragma once

#include "data/requests/NoticeRequests.h"
#include "net/api/Endpoints.h"
#include "server/game/Visit.h"

namespace server {

class GameServer;

// The news page: the events that go on, and what everybody should know of this server.
void ServeNews(GameServer& server, const std::string& contentFolder);

// What a player is told once, when he has come far enough for it.
std::vector<game::data::InGameNotice> NoticesFor(const Visit& visit);
game::data::IgnListGetDefaultResponse GetNotices(Visit& visit, const game::data::IgnListGetRequest& request);
game::data::EmptyResponse ReadNotices(Visit& visit, const game::data::IgnReadPostRequest& request);

}  // namespace server
