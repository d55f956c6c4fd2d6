#pragma once

#include "framework/core/ServiceLocator.h"
#include "net/api/NetworkManager.h"
#include "net/api/ResponseReaders.h"

namespace test {

// Takes what the game asks of its server, as long as it lives.
class ServerStandIn : public platform::Object, public platform::Implements<game::net::IGameAPIService> {
public:
    ServerStandIn() { game::ServiceLocator<game::net::IGameAPIService>::Bind(this); }
    ~ServerStandIn() override { game::ServiceLocator<game::net::IGameAPIService>::Unbind(this); }

    platform::Task<bool> SigninPost(platform::CancellationToken) override { co_return true; }
    platform::Task<> DeleteAuthenticationData() override { return {}; }
    platform::Task<> UpdateIdToken(std::string, platform::CancellationToken) override { return {}; }

protected:
    struct Request {
        std::string path;
        std::optional<std::string> body;  // none when it only gets something
        game::net::APIRequestFlag flags;
    };
    // The answer's body, empty for an empty record. Refusals are exceptions.
    virtual std::string Answer(const Request& request) = 0;

private:
    platform::Task<> RequestRecord(game::net::APIRequestType type, std::string path,
                                   const platform::ValueType& recordType, const void* record,
                                   game::net::APIRequestFlag flags,
                                   platform::Ref<game::net::IAPIResultStorage> storage,
                                   platform::CancellationToken token) override {
        Request request{std::move(path), {}, flags};
        if (type != game::net::APIRequestType::Get)
            request.body = game::net::WriteRequestJson(recordType, record);
        const auto answer = Answer(request);
        token.ThrowIfCancellationRequested();
        if (!answer.empty() && storage->Target().IsWanted())
            game::net::ReadJsonBody(answer, storage->Target());
        storage->Complete();
        co_return;
    }
    platform::Task<> RequestInternal(game::net::APIRequestType, std::string,
                                     std::optional<game::net::APIPayload>, std::optional<platform::WebForm>,
                                     game::net::APIRequestFlag, platform::Ref<game::net::IAPIResultStorage>,
                                     platform::CancellationToken) override {
        throw platform::NotSupportedException("Only requests with a record are answered here.");
    }
};

}  // namespace test
