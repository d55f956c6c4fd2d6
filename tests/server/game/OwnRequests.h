#pragma once

#include "framework/core/ServiceLocator.h"
#include "net/api/NetworkManager.h"
#include "net/api/ResponseReaders.h"
#include "net/api/ServerErrors.h"
#include "platform/record/Json.h"
#include "server/game/GameServer.h"

namespace server {

// Takes what the game's remote logics ask to a server, in their own words. Its refusals come as the errors
// that the game knows.
class OwnRequests final : public platform::Object, public platform::Implements<game::net::IGameAPIService> {
public:
    OwnRequests(GameServer& server, std::string accessToken) : _server(server) {
        _headers.Append("Access-Token", std::move(accessToken));
        game::ServiceLocator<game::net::IGameAPIService>::Bind(this);
    }
    ~OwnRequests() override { game::ServiceLocator<game::net::IGameAPIService>::Unbind(this); }

    platform::Task<bool> SigninPost(platform::CancellationToken) override { co_return true; }
    platform::Task<> DeleteAuthenticationData() override { return {}; }
    platform::Task<> UpdateIdToken(std::string, platform::CancellationToken) override { return {}; }

protected:
    platform::Task<> RequestRecord(game::net::APIRequestType type, std::string path,
                                   const platform::ValueType& recordType, const void* record,
                                   game::net::APIRequestFlag,
                                   platform::Ref<game::net::IAPIResultStorage> storage,
                                   platform::CancellationToken) override {
        const bool isGet = type == game::net::APIRequestType::Get;
        return Ask({.method = isGet ? "GET" : "POST",
                    .path = std::move(path),
                    .headers = _headers,
                    .body = isGet ? "" : game::net::WriteRequestJson(recordType, record)},
                   std::move(storage));
    }
    platform::Task<> RequestInternal(game::net::APIRequestType, std::string,
                                     std::optional<game::net::APIPayload>, std::optional<platform::WebForm>,
                                     game::net::APIRequestFlag, platform::Ref<game::net::IAPIResultStorage>,
                                     platform::CancellationToken) override {
        throw platform::NotSupportedException("No remote logic sends anything but records.");
    }

private:
    platform::Task<> Ask(ApiRequest request, platform::Ref<game::net::IAPIResultStorage> storage) {
        const auto answer = _server.Answer(request);
        if (answer.status != 200) {
            const auto refusal = platform::ReadJson<game::net::ServerErrorContent>(answer.body);
            game::net::ApplicationErrorReader::Translate(refusal.errorCode, refusal.message, refusal.startAt,
                                                         refusal.endAt);
        }
        if (storage->Target().IsWanted()) game::net::ReadJsonBody(answer.body, storage->Target());
        storage->Complete();
        co_return;
    }

    GameServer& _server;
    platform::Headers _headers;
};

}  // namespace server
