#pragma once

#include <optional>

#include "platform/object/Implements.h"
#include "platform/record/Value.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "services/ads/AdvertisingErrors.h"
#include "services/ads/Verification.h"

// Ads that the game shows itself, whoever brings them.
namespace game::services {

ENUM(AdUnitTypes, Reward, Interstitial, Unknown);

// Names an ad by the id that its caller chose. Only one that the agent gave out opens an ad.
class AdHandlingToken {
public:
    explicit AdHandlingToken(std::string adHandlingId) : _adHandlingId(std::move(adHandlingId)) {}
    const std::string& AdHandlingId() const { return _adHandlingId; }
    bool operator==(const AdHandlingToken& other) const { return _adHandlingId == other._adHandlingId; }

private:
    friend class AdMobAdvertisingAgent;
    std::string _adHandlingId;
    bool _isLoaded = false;
};

// Who has brought an ad, as far as it is known.
struct AdMobTrackEventExtractInfo {
    std::string AdapterClassName;
    std::string AdSourceName;
    std::string AdSourceId;
    std::string AdSourceInstanceName;
    std::string AdSourceInstanceId;
    std::vector<std::pair<std::string, std::string>> AdUnitMapping;
    std::exception_ptr AdError;
    int64_t LatencyMillis = 0;

    std::string ToString() const;
};
using IInAppAdvertisingTrackEventExtractInfo = AdMobTrackEventExtractInfo;

class InAppAdvertisingShowException final : public Exception {
public:
    InAppAdvertisingShowException(int code, std::string domain, std::string message)
        : Exception(std::move(message)), Code(code), Domain(std::move(domain)) {}
    std::string_view TypeName() const override { return "InAppAdvertisingShowException"; }
    const int Code;
    const std::string Domain;
};

// Told what happens to an ad while it is on the screen.
struct IInAppAdvertisingTrackEventListener {
    using Info = IInAppAdvertisingTrackEventExtractInfo;

    virtual ~IInAppAdvertisingTrackEventListener() = default;
    virtual void OnAdClicked(const std::string& adUnit, AdUnitTypes adUnitType, const AdHandlingToken& token,
                             const Info& extractInfo) = 0;
    virtual void OnAdFullScreenContentClosed(const std::string& adUnit, AdUnitTypes adUnitType,
                                             const AdHandlingToken& token, const Info& extractInfo) = 0;
    virtual void OnAdFullScreenContentFailed(const std::string& adUnit, AdUnitTypes adUnitType,
                                             const AdHandlingToken& token,
                                             const InAppAdvertisingShowException& exception,
                                             const Info& extractInfo) = 0;
    virtual void OnAdFullScreenContentOpened(const std::string& adUnit, AdUnitTypes adUnitType,
                                             const AdHandlingToken& token, const Info& extractInfo) = 0;
    virtual void OnAdImpressionRecorded(const std::string& adUnit, AdUnitTypes adUnitType,
                                        const AdHandlingToken& token, const Info& extractInfo) = 0;
    virtual void OnAdPaid(const std::string& adUnit, AdUnitTypes adUnitType, const AdHandlingToken& token,
                          const std::string& currencyCode, int64_t value, const Info& extractInfo) = 0;
};

// The consent is set before the initialisation, everything else comes after it.
struct IInAppAdvertisingAgent : Implements<IDisposable> {
    virtual bool IsInitialized() const = 0;
    virtual Task<> Initialize(CancellationToken cancellationToken) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetCredential(const std::string& credential) = 0;
    virtual Task<AdHandlingToken> LoadRewardedAd(CancellationToken cancellationToken, std::string adUnit,
                                                 std::string adHandlingId) = 0;
    // None when the token's ad is gone. One that is closed without its reward counts as cancelled.
    virtual Task<std::optional<SSVVerificationData>> ShowAdAsync(
        CancellationToken cancellationToken, AdHandlingToken adHandlingToken, SSVRewardData rewardData,
        std::string optionalData = {},
        Ptr<IInAppAdvertisingTrackEventListener> trackEventListener = nullptr) = 0;
    virtual bool IsLoadedAd(const std::string& adHandlingId) const = 0;  // and can be shown
    virtual Task<bool> WaitCompleteLoadAdAsync(CancellationToken cancellationToken,
                                               std::string adHandlingId) = 0;
    virtual void SetHasUserConsent(bool hasUserConsent) = 0;
    virtual void SetUSPrivacyCompliance(bool usPrivacyCompliance) = 0;
};

}  // namespace game::services
