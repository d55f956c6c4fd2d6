/*
 * Checks the digest that comes with an ad claim, and remembers the ids already granted.
 */
#include "server/game/rewards/AdVerification.h"

#include "platform/crypto/Hash.h"

namespace server {

bool AdVerification::Grant(const std::string& userId, const std::string& rewardType,
                           const std::string& rewardId, const std::string& verificationId,
                           const std::string& verificationDigest) {
    const auto seed = userId + "_" + rewardType + "_" + rewardId + "_" + verificationId + "_" + _credential;
    if (platform::ToHex(platform::Md5(platform::BytesOf(seed))) != verificationDigest) return false;
    // The digest is checked first, so a wrong one doesn't use up the id. insert tells whether the
    // id was new.
    std::lock_guard guard(_lock);
    return _granted.insert(verificationId).second;
}

}  // namespace server
