#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/record/Fields.h"

// What proves to the game's server that an ad was watched for a certain reward.
namespace game::services {

// What the player is about to get.
struct SSVRewardData {
    std::string RewardType;
    std::string RewardId;
    FIELDS(SSVRewardData, RewardType, RewardId)
};

// Goes with the request for the reward.
struct SSVVerificationData {
    std::string VerificationId;
    std::string VerificationDigest;

    static SSVVerificationData Empty() { return {}; }
    FIELDS(SSVVerificationData, VerificationId, VerificationDigest)
};

struct SSVCustomFrameworkData {
    std::string RewardType;
    std::string RewardId;
    std::string VerificationId;
    FIELDS(SSVCustomFrameworkData, RewardType, RewardId, VerificationId)
};

// Reaches the server by way of the ad network.
struct SSVCustomData {
    SSVCustomFrameworkData IaaFrameworkCustomData;
    std::string OptionalData;
    std::string VerificationDigest;
    FIELDS(SSVCustomData, IaaFrameworkCustomData, OptionalData, VerificationDigest)
};

struct SSVCustomDataBuilder {
    std::string UserId;
    std::string Credential;  // known to the server as well, and never sent
    std::string RewardType;
    std::string RewardId;
    std::string OptionalData;

    SSVCustomData Build() const;  // with a new verification id each time

    // Whoever knows the credential can compute it again.
    static std::string GenerateVerificationDigest(const std::string& userId, const std::string& rewardType,
                                                  const std::string& rewardId,
                                                  const std::string& verificationId,
                                                  const std::string& credential);
};

struct SSVCustomDataConverter {
    static std::string ConvertCustomDataString(const SSVCustomData& data);
};

}  // namespace game::services
