#pragma once

#include "net/api/ServerErrors.h"
#include "platform/record/Json.h"
#include "server/game/GameServer.h"
#include "tests/support/ServerStandIn.h"

namespace server {

// Takes what the game's remote logics ask to a server, in their own words. Its refusals come as the errors
// that the game knows.
class OwnRequests final : public test::ServerStandIn {
public:
    OwnRequests(GameServer& server, std::string accessToken) : _server(server) {
        _headers.Append("Access-Token", std::move(accessToken));
    }

private:
    std::string Answer(const Request& request) override {
        auto answer = _server.Answer({.method = request.body ? "POST" : "GET",
                                      .path = request.path,
                                      .headers = _headers,
                                      .body = request.body.value_or("")});
        if (answer.status != 200) {
            const auto refusal = platform::ReadJson<game::net::ServerErrorContent>(answer.body);
            game::net::ApplicationErrorReader::Translate(refusal.errorCode, refusal.message, refusal.startAt,
                                                         refusal.endAt);
        }
        return std::move(answer.body);
    }

    GameServer& _server;
    platform::Headers _headers;
};

}  // namespace server
