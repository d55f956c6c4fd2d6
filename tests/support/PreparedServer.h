#pragma once

#include <map>

#include "framework/core/ServiceLocator.h"
#include "net/api/NetworkManager.h"
#include "net/api/ResponseReaders.h"

namespace test {

// Stands in the server's place: notes what is asked, and answers at once with what was prepared, or else with
// an empty record.
class PreparedServer final : public platform::Object,
                             public platform::Implements<game::net::IGameAPIService> {
public:
    PreparedServer() { game::ServiceLocator<game::net::IGameAPIService>::Bind(this); }
    ~PreparedServer() override { game::ServiceLocator<game::net::IGameAPIService>::Unbind(this); }

    std::vector<std::string> requests;                   // "/api/friend/info 0 {...}": path, flags, body
    std::map<std::string, std::string> answers;          // JSON by path
    std::map<std::string, std::exception_ptr> failures;  // by path

    std::string TakeRequests() {
        std::string all;
        for (const auto& request : std::exchange(requests, {})) all += (all.empty() ? "" : "\n") + request;
        return all;
    }

    platform::Task<bool> SigninPost(platform::CancellationToken) override { co_return true; }
    platform::Task<> DeleteAuthenticationData() override { return {}; }
    platform::Task<> UpdateIdToken(std::string, platform::CancellationToken) override { return {}; }

protected:
    platform::Task<> RequestRecord(game::net::APIRequestType type, std::string path,
                                   const platform::ValueType& recordType, const void* record,
                                   game::net::APIRequestFlag flags,
                                   platform::Ref<game::net::IAPIResultStorage> storage,
                                   platform::CancellationToken token) override {
        const bool isGet = type == game::net::APIRequestType::Get;
        requests.push_back(path + " " + std::to_string(static_cast<int>(flags)) +
                           (isGet ? "" : " " + game::net::WriteRequestJson(recordType, record)));
        return Answer(path, std::move(storage), std::move(token));
    }
    platform::Task<> RequestInternal(game::net::APIRequestType, std::string,
                                     std::optional<game::net::APIPayload>, std::optional<platform::WebForm>,
                                     game::net::APIRequestFlag, platform::Ref<game::net::IAPIResultStorage>,
                                     platform::CancellationToken) override {
        throw platform::NotSupportedException("Requests without a record aren't prepared.");
    }

private:
    platform::Task<> Answer(std::string path, platform::Ref<game::net::IAPIResultStorage> storage,
                            platform::CancellationToken token) {
        token.ThrowIfCancellationRequested();
        if (failures.contains(path)) std::rethrow_exception(failures[path]);
        if (answers.contains(path) && storage->Target().IsWanted())
            game::net::ReadJsonBody(answers[path], storage->Target());
        storage->Complete();
        co_return;
    }
};

}  // namespace test
