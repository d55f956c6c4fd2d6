#pragma once

#include <map>

#include "tests/support/ServerStandIn.h"

namespace test {

// Notes what is asked, and answers at once with what was prepared, or else with an empty record.
class PreparedServer final : public ServerStandIn {
public:
    std::vector<std::string> requests;                   // "/api/friend/info 0 {...}": path, flags, body
    std::map<std::string, std::string> answers;          // JSON by path
    std::map<std::string, std::exception_ptr> failures;  // by path

    std::string TakeRequests() {
        std::string all;
        for (const auto& request : std::exchange(requests, {})) all += (all.empty() ? "" : "\n") + request;
        return all;
    }

private:
    std::string Answer(const Request& request) override {
        const auto& [path, body, flags] = request;
        requests.push_back(path + " " + std::to_string(static_cast<int>(flags)) + (body ? " " + *body : ""));
        if (failures.contains(path)) std::rethrow_exception(failures[path]);
        const auto answer = answers.find(path);
        return answer == answers.end() ? "" : answer->second;
    }
};

}  // namespace test
