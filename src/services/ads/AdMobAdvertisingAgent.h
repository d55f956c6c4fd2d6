/*
 * Declares the agent that loads, keeps and shows full-screen ads for the whole program. Callers
 * get it from Create, initialize it, load an ad under an id of their own, and hand the token they
 * receive to ShowAdAsync. An ad serves for one showing, after which its id is free for the next
 * load. Dispose is final for an agent: afterwards its other operations throw, apart from the plain
 * state queries.
 */
#pragma once

#include "services/ads/MediationPartners.h"

namespace platform {
class IFullScreenAd;
}

namespace game::services {

// Loads ads and keeps them until they are shown. A rewarded one gives back what proves that it was watched,
// an interstitial one nothing but SSVVerificationData::Empty.
class AdMobAdvertisingAgent final : public Object, public Implements<IInAppAdvertisingAgent> {
public:
    // The one agent of the program, until somebody disposes it. Its partners are those of the first call.
    static Ptr<AdMobAdvertisingAgent> Create(std::vector<Ref<IAdMobPartner>> partners);
    ~AdMobAdvertisingAgent() override;

    bool IsInitialized() const override { return _isInitialized; }
    bool IsDisposed() const { return _isDisposed; }
    Task<> Initialize(CancellationToken cancellationToken) override;
    void SetUserId(const std::string& userId) override;
    void SetCredential(const std::string& credential) override;
    Task<AdHandlingToken> LoadRewardedAd(CancellationToken cancellationToken, std::string adUnit,
                                         std::string adHandlingId) override;
    Task<AdHandlingToken> LoadInterstitialAd(CancellationToken cancellationToken, std::string adUnit,
                                             std::string adHandlingId);
    // Gives nullopt when the token or the cache has no loaded ad for it, and throws when the ad
    // fails to show, the wait is cancelled or a rewarded ad closes without its reward.
    Task<std::optional<SSVVerificationData>> ShowAdAsync(
        CancellationToken cancellationToken, AdHandlingToken adHandlingToken, SSVRewardData rewardData,
        std::string optionalData = {},
        Ptr<IInAppAdvertisingTrackEventListener> trackEventListener = nullptr) override;
    bool IsLoadedAd(const std::string& adHandlingId) const override;
    Task<bool> WaitCompleteLoadAdAsync(CancellationToken cancellationToken,
                                       std::string adHandlingId) override;
    void SetHasUserConsent(bool hasUserConsent) override;
    void SetUSPrivacyCompliance(bool usPrivacyCompliance) override;
    void DestroyAd(const std::string& id);
    void Dispose() override;

private:
    struct CachedAdData {
        std::string AdUnit;
        AdUnitTypes AdUnitType;
        std::string AdHandlingId;
        Ref<IFullScreenAd> Ad;
        // Set when the showing starts and not taken back: the entry is removed instead. It keeps
        // DropUselessAd from ending an ad that is being watched.
        bool IsOnScreen = false;
    };
    // Lets the platform's object construction reach the private constructor, which keeps other
    // code to Create.
    template <class T, class... Args>
    friend T* platform::Construct(Args&&...);
    class Reservation;

    explicit AdMobAdvertisingAgent(std::vector<Ref<IAdMobPartner>> partners)
        : _partners(std::move(partners)) {}

    void CheckAlive() const;
    void CheckInitialized() const;
    void CheckNotInitialized() const;
    const CachedAdData* FindCached(const std::string& id) const;
    bool IsReserved(const std::string& id) const;
    void DropUselessAd(const std::string& id);
    Task<AdHandlingToken> LoadAd(CancellationToken cancellationToken, std::string adUnit,
                                 AdUnitTypes adUnitType, std::string adHandlingId);
    static Task<Ref<IFullScreenAd>> RequestAd(const std::string& adUnit, AdUnitTypes adUnitType);
    // Reads the entry before it returns and keeps no reference to it, so the cache may change
    // while the task is pending.
    Task<> BindDestroyAdToAdDataEvent(const CachedAdData& cached);  // ends with the ad, which is then gone
    Task<SSVVerificationData> ShowRewarded(Ref<IFullScreenAd> ad, std::string id, SSVRewardData rewardData,
                                           std::string optionalData, Task<> end);
    SSVCustomData AttachVerification(IFullScreenAd& ad, const SSVRewardData& rewardData,
                                     const std::string& optionalData) const;

    std::vector<Ref<IAdMobPartner>> _partners;
    std::vector<CachedAdData> _cachedAdData;
    std::vector<std::string> _reservedIds;  // their loads are under way
    // Cancelled only by Dispose and never renewed, so it serves the agent's whole life. A caller's
    // cancellation touches only the caller's own wait.
    CancellationTokenSource _cancellationTokenSource;
    std::string _userId;
    std::string _credential;
    bool _isInitialized = false;
    bool _isDisposed = false;
};

}  // namespace game::services
