/*
 * Builds the data that accompanies a rewarded ad and writes it as text for the ad network. Build
 * makes a fresh id, signs it together with the reward and the user, and the converter turns the
 * result into JSON and then Base64.
 */
#include "services/ads/Verification.h"

#include "framework/core/DebugLog.h"
#include "platform/crypto/Base64.h"
#include "platform/crypto/Hash.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"
#include "platform/text/Guid.h"

namespace game::services {

RECORDS(SSVRewardData, SSVVerificationData, SSVCustomFrameworkData, SSVCustomData)

SSVCustomData SSVCustomDataBuilder::Build() const {
    // Made once and used twice: the id in the data must be the one in the digest, or the digest
    // can't be computed again.
    const auto verificationId = ToText(Guid::New());
    return {{RewardType, RewardId, verificationId},
            OptionalData,
            GenerateVerificationDigest(UserId, RewardType, RewardId, verificationId, Credential)};
}

std::string SSVCustomDataBuilder::GenerateVerificationDigest(const std::string& userId,
                                                             const std::string& rewardType,
                                                             const std::string& rewardId,
                                                             const std::string& verificationId,
                                                             const std::string& credential) {
    // The order and the underscores are part of the agreement with the server. User u1, reward
    // coin and 5, id v and credential c give the MD5 of "u1_coin_5_v_c" in hex.
    return ToHex(
        Md5(BytesOf(userId + "_" + rewardType + "_" + rewardId + "_" + verificationId + "_" + credential)));
}

std::string SSVCustomDataConverter::ConvertCustomDataString(const SSVCustomData& data) {
    const auto json = WriteJson(data, {.keys = KeyStyle::LowerFirst});
    DEBUG_PRINT(Message, "", "SSVCustomDataConverter.ConvertCustomDataString: {0}", json);
    return ToBase64(BytesOf(json));
}

}  // namespace game::services
