#pragma once

#include <mutex>
#include <set>
#include <string>

namespace server {

// Decides whether a player gets the reward for an ad that he says he has watched. Each ad counts once. Any
// thread may ask.
class AdVerification {
public:
    explicit AdVerification(std::string credential) : _credential(std::move(credential)) {}

    bool Grant(const std::string& userId, const std::string& rewardType, const std::string& rewardId,
               const std::string& verificationId, const std::string& verificationDigest);

private:
    std::string _credential;
    std::mutex _lock;
    std::set<std::string> _granted;
};

}  // namespace server
