/*
 * Prepares a rewarded ad, shows it and keeps the proof of having seen it. InitializeAndLoadAd can
 * do the slow part ahead of time; ShowRewardAd goes through Prepare, which waits for such a run
 * and makes up for whatever is still lacking, and then through Show. The two share _agent,
 * _adHandlingToken and the flag _isInitializeAndLoading. While an ad is on, the agent reports back
 * to this object, which passes its opening and closing on to the analyzer.
 */
#include "usecases/ads/AdvertisingCore.h"

#include "framework/core/ApplicationUtility.h"
#include "framework/settings/Credentials.h"
#include "platform/settings/Settings.h"
#include "platform/task/Waits.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "services/ads/AdMobAdvertisingAgent.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "ui/audio/IBgmPlayer.h"

namespace game::usecases {

using namespace services;

const std::string& AdvertisingUnit::AdUnit() const {
    // Every platform other than Android gets the iOS unit.
    return GetPlatformName() == "Android" ? AndroidAdUnit : IOSAdUnit;
}

void AdvertisingCore::OnCreated() {
    _advertisingUnit = {"BasicRewarded", Settings::Get("ads.rewardedUnit.Android"),
                        Settings::Get("ads.rewardedUnit.iOS")};
}

void AdvertisingCore::OnDestroyed() {
    if (_agent) _agent->Dispose();
    CancellationComponent::OnDestroyed();
}

// After a failure it begins with a new agent, since the old one refuses to hear of the consent again.
Task<> AdvertisingCore::Initialize(std::string userId) {
    if (_agent && _agent->IsInitialized()) co_return;
    // An agent is still here at this point only if its initialization didn't complete; it is
    // disposed of before its place is taken.
    if (_agent) _agent->Dispose();
    std::vector<Ref<IAdMobPartner>> partners;
    partners.push_back(New<AppLovinPartner>());
    partners.push_back(New<PanglePartner>());
    partners.push_back(New<IronSourcePartner>());
    partners.push_back(New<MetaAudienceNetworkPartner>());
    _agent = AdMobAdvertisingAgent::Create(std::move(partners));
    _agent->SetUSPrivacyCompliance(true);
    _agent->SetHasUserConsent(true);  // what he has agreed to is the consent form's
    co_await _agent->Initialize(GetCancellationToken());
    _agent->SetUserId(userId);
    _agent->SetCredential(Credentials::Ad_Verification());
}

Task<> AdvertisingCore::LoadAd() {
    // Emptied first, so that a load that throws leaves no old token behind and Prepare loads
    // again.
    _adHandlingToken.reset();
    _adHandlingToken =
        co_await _agent->LoadRewardedAd(GetCancellationToken(), GetAdUnit(), _advertisingUnit.UniqueId);
}

Task<> AdvertisingCore::InitializeAndLoadAd(std::string userId) {
    struct Running {
        bool& flag;
        explicit Running(bool& flag) : flag(flag) { flag = true; }
        // Runs on an exception too; if the flag stayed set, Prepare would wait until its token was
        // cancelled.
        ~Running() { flag = false; }
    } running(_isInitializeAndLoading);
    co_await Initialize(std::move(userId));
    co_await LoadAd();
}

Task<> AdvertisingCore::ReadStart(CancellationToken token) {
    return _iaaRemoteLogic->IaaReadStartPost(std::move(token));
}

Task<SSVVerificationData> AdvertisingCore::ShowRewardAd(SSVRewardData ssvRewardData, std::string userId,
                                                        std::string situationId,
                                                        EnumAdRewardType adRewardType,
                                                        std::map<std::string, std::string> optionalData,
                                                        CancellationToken token) {
    // Kept in a member because the callbacks for opening and closing have no parameter for it.
    _situationId = std::move(situationId);
    try {
        co_await Prepare(std::move(userId), token);
    } catch (...) {
        // No ad has opened here: a failed preparation is sent as the same event, with the error's
        // message where a real opening has "ad_play". The caller still gets the exception.
        _iaaAnalyzer->SendAdFullScreenContentOpened(GetAdUnit(), _situationId, "Reward", std::nullopt,
                                                    MessageOf(std::current_exception()));
        throw;
    }
    auto proof = co_await Show(std::move(ssvRewardData), token);
    // Written down before the caller gets the proof, under the type of the reward, together with
    // the optional data that belongs to it.
    _unreceivedRewards->Edit([&](IAAUnreceivedRewardsDataList& list) {
        list.SetUnreceivedRewardsData(adRewardType, {.VerificationId = proof.VerificationId,
                                                     .VerificationDigest = proof.VerificationDigest,
                                                     .OptionalData = std::move(optionalData)});
    });
    // The token is spent with this ad, so the next Prepare finds none and loads a new one.
    _adHandlingToken.reset();
    co_return proof;
}

Task<> AdvertisingCore::Prepare(std::string userId, CancellationToken token) {
    // Waiting for the run under way avoids a second agent beside it. That run may have failed, so
    // the checks below are made afresh and not taken from its outcome.
    if (_isInitializeAndLoading)
        co_await wait::Until([this] { return !_isInitializeAndLoading; }, LoopTiming::Update, token);
    if (!_agent || !_agent->IsInitialized()) co_await Initialize(std::move(userId));

    const auto& id = _advertisingUnit.UniqueId;
    // A token alone isn't enough: the agent must still hold the ad that it stands for.
    if (!_adHandlingToken || !_agent->IsLoadedAd(id)) co_await LoadAd();
    if (!_agent->IsLoadedAd(id) || !co_await _agent->WaitCompleteLoadAdAsync(GetCancellationToken(), id))
        throw InAppAdvertisingLoadException(-1, "advertising agent load rewarded ad failed.");
}

Task<SSVVerificationData> AdvertisingCore::Show(SSVRewardData ssvRewardData, CancellationToken token) {
    struct Silence {
        Ptr<ui::IBgmPlayer> player;
        // Member initializers run before the constructor's body, so the name of the music is read
        // before StopBgm. It relies on player being declared first.
        std::string music = player->GetCurrentBgm();
        explicit Silence(Ptr<ui::IBgmPlayer> from) : player(std::move(from)) { player->StopBgm(); }
        // The music comes back on each way out of Show, whether by proof or by exception, unless
        // the player has gone or nothing was playing.
        ~Silence() {
            if (player && !music.empty()) player->PlayBgm(music, true, true);
        }
    } silence(_bgmPlayer);
    // The last argument makes this object the listener, whose two callbacks stand below.
    const auto proof = co_await _agent->ShowAdAsync(GetCancellationToken(), *_adHandlingToken,
                                                    std::move(ssvRewardData), {}, this);
    // A missing or empty proof counts as a failed show, so ShowRewardAd records no reward for it.
    if (!proof || *proof == SSVVerificationData::Empty()) throw AdvertisingShowException();
    co_await wait::Seconds(0.1f, false, LoopTiming::Update, token);
    co_return *proof;
}

void AdvertisingCore::OnAdFullScreenContentOpened(const std::string& adUnit, AdUnitTypes adUnitType,
                                                  const AdHandlingToken&, const Info& extractInfo) {
    _iaaAnalyzer->SendAdFullScreenContentOpened(adUnit, _situationId, EnumText(adUnitType),
                                                extractInfo.AdSourceId, "ad_play");
}
void AdvertisingCore::OnAdFullScreenContentClosed(const std::string& adUnit, AdUnitTypes adUnitType,
                                                  const AdHandlingToken&, const Info& extractInfo) {
    _iaaAnalyzer->SendAdFullScreenContentClosed(adUnit, _situationId, EnumText(adUnitType),
                                                extractInfo.AdSourceId);
}

}  // namespace game::usecases
