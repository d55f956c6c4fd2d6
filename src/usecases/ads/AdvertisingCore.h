#pragma once

#include "framework/async/Cancellation.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "services/ads/AdvertisingAgent.h"
#include "usecases/ads/UnreceivedRewards.h"

namespace game::remote {
class IaaRemoteLogic;
}
namespace game::services {
struct IIAAAnalyzer;
}
namespace game::ui {
struct IBgmPlayer;
}

namespace game::usecases {

struct AdvertisingUnit {
    std::string UniqueId;
    std::string AndroidAdUnit;  // as the ad network calls it
    std::string IOSAdUnit;

    const std::string& AdUnit() const;  // of the platform that the game runs on
};

// Ads that the player watches for a reward. One is loaded ahead at the start, every other one when it is
// wanted.
class AdvertisingCore final
    : public Implements<CancellationComponent, services::IInAppAdvertisingTrackEventListener> {
public:
    Task<> InitializeAndLoadAd(std::string userId);
    Task<> ReadStart(CancellationToken token);  // tells the server that an ad begins
    // Gives what proves to the server that it was watched. The proof is also kept until the reward has come.
    Task<services::SSVVerificationData> ShowRewardAd(services::SSVRewardData ssvRewardData,
                                                     std::string userId, std::string situationId,
                                                     EnumAdRewardType adRewardType,
                                                     std::map<std::string, std::string> optionalData,
                                                     CancellationToken token);
    const std::string& GetAdUnit() const { return _advertisingUnit.AdUnit(); }

protected:
    void OnCreated() override;
    void OnDestroyed() override;

    void OnAdClicked(const std::string&, services::AdUnitTypes, const services::AdHandlingToken&,
                     const Info&) override {}
    void OnAdFullScreenContentClosed(const std::string& adUnit, services::AdUnitTypes adUnitType,
                                     const services::AdHandlingToken&, const Info& extractInfo) override;
    void OnAdFullScreenContentFailed(const std::string&, services::AdUnitTypes,
                                     const services::AdHandlingToken&,
                                     const services::InAppAdvertisingShowException&, const Info&) override {}
    void OnAdFullScreenContentOpened(const std::string& adUnit, services::AdUnitTypes adUnitType,
                                     const services::AdHandlingToken&, const Info& extractInfo) override;
    void OnAdImpressionRecorded(const std::string&, services::AdUnitTypes, const services::AdHandlingToken&,
                                const Info&) override {}
    void OnAdPaid(const std::string&, services::AdUnitTypes, const services::AdHandlingToken&,
                  const std::string&, int64_t, const Info&) override {}

private:
    Task<> Initialize(std::string userId);
    Task<> LoadAd();
    Task<> Prepare(std::string userId, CancellationToken token);
    Task<services::SSVVerificationData> Show(services::SSVRewardData ssvRewardData, CancellationToken token);

    Inject<services::IIAAAnalyzer> _iaaAnalyzer;
    Inject<remote::IaaRemoteLogic> _iaaRemoteLogic;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<UnreceivedRewardsStorage> _unreceivedRewards;
    Ptr<services::IInAppAdvertisingAgent> _agent;
    AdvertisingUnit _advertisingUnit;
    std::string _situationId;
    std::optional<services::AdHandlingToken> _adHandlingToken;  // of the ad that is ready
    bool _isInitializeAndLoading = false;
};

}  // namespace game::usecases
