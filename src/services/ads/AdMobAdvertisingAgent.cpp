#include "services/ads/AdMobAdvertisingAgent.h"

#include <algorithm>

#include "framework/async/AppTask.h"
#include "framework/core/DebugLog.h"
#include "platform/log/Log.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "services/ads/AdTracking.h"

#define AD_LOG(...) DEBUG_PRINT(Message, "AdMobAdvertisingAgent", __VA_ARGS__)

namespace game::services {

namespace {

Ref<AdMobAdvertisingAgent>& SharedAgent() {
    static auto* agent = new Ref<AdMobAdvertisingAgent>;
    return *agent;
}

}  // namespace

// Keeps an id from being loaded twice.
class AdMobAdvertisingAgent::Reservation {
public:
    Reservation(AdMobAdvertisingAgent& owner, const std::string& id) : _owner(owner), _id(id) {
        owner._reservedIds.push_back(id);
    }
    Reservation(const Reservation&) = delete;
    ~Reservation() { std::erase(_owner._reservedIds, _id); }

private:
    AdMobAdvertisingAgent& _owner;
    std::string _id;
};

Ptr<AdMobAdvertisingAgent> AdMobAdvertisingAgent::Create(std::vector<Ref<IAdMobPartner>> partners) {
    auto& shared = SharedAgent();
    if (!shared) shared = New<AdMobAdvertisingAgent>(std::move(partners));
    return shared;
}

AdMobAdvertisingAgent::~AdMobAdvertisingAgent() {
    if (!_isDisposed) Dispose();
}

void AdMobAdvertisingAgent::CheckAlive() const {
    if (_isDisposed) throw ObjectDisposedException("AdMobAdvertisingAgent");
}
void AdMobAdvertisingAgent::CheckInitialized() const {
    CheckAlive();
    if (!_isInitialized)
        throw InAppAdvertisingInitializeException("AdMobAdvertisingAgent is not initialized");
}
void AdMobAdvertisingAgent::CheckNotInitialized() const {
    CheckAlive();
    if (_isInitialized)
        throw InAppAdvertisingInitializeException("AdMobAdvertisingAgent is already initialized");
}

void AdMobAdvertisingAgent::SetHasUserConsent(bool hasUserConsent) {
    CheckNotInitialized();
    for (const auto& partner : _partners) partner->SetHasUserConsent(hasUserConsent);
}
void AdMobAdvertisingAgent::SetUSPrivacyCompliance(bool usPrivacyCompliance) {
    CheckNotInitialized();
    for (const auto& partner : _partners) partner->SetUSPrivacyCompliance(usPrivacyCompliance);
}

Task<> AdMobAdvertisingAgent::Initialize(CancellationToken cancellationToken) {
    CheckNotInitialized();
    const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
    for (const auto& partner : _partners) co_await partner->Initialize(token);
    const auto status = co_await Sdk<IAds>::Get()->Initialize();
    cancellationToken.ThrowIfCancellationRequested();
    _isInitialized = true;
    AD_LOG("Initialize: AdMobAdvertisingAgent done. {0}", AdMobLog::DescribeStatus(status));
}

void AdMobAdvertisingAgent::SetUserId(const std::string& userId) {
    CheckInitialized();
    _userId = userId;
}
void AdMobAdvertisingAgent::SetCredential(const std::string& credential) {
    CheckInitialized();
    _credential = credential;
}

const AdMobAdvertisingAgent::CachedAdData* AdMobAdvertisingAgent::FindCached(const std::string& id) const {
    const auto found = std::ranges::find(_cachedAdData, id, &CachedAdData::AdHandlingId);
    return found == _cachedAdData.end() ? nullptr : &*found;
}
bool AdMobAdvertisingAgent::IsReserved(const std::string& id) const {
    return std::ranges::find(_reservedIds, id) != _reservedIds.end();
}

bool AdMobAdvertisingAgent::IsLoadedAd(const std::string& adHandlingId) const {
    CheckInitialized();
    const auto* cached = FindCached(adHandlingId);
    return cached && cached->Ad->CanShow();
}

// An ad that was never shown in time would keep its id for the rest of the run.
void AdMobAdvertisingAgent::DropUselessAd(const std::string& id) {
    const auto* cached = FindCached(id);
    if (cached && !cached->IsOnScreen && !cached->Ad->CanShow()) DestroyAd(id);
}

Task<AdHandlingToken> AdMobAdvertisingAgent::LoadRewardedAd(CancellationToken cancellationToken,
                                                            std::string adUnit, std::string adHandlingId) {
    CheckInitialized();
    DropUselessAd(adHandlingId);
    if (FindCached(adHandlingId))
        throw InAppAdvertisingLoadException(-1, "RewardedAd is already loaded: " + adHandlingId);
    if (IsReserved(adHandlingId))
        throw InAppAdvertisingLoadException(-1, "RewardedAd is already reserved: " + adHandlingId);
    AD_LOG("LoadRewardedAd: {0}", adHandlingId);
    const Reservation reservation(*this, adHandlingId);
    const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
    auto ad = co_await RequestAd(adUnit, token);
    AD_LOG("{0}", AdMobLog::DescribeResponse(ad->Response()));
    _cachedAdData.push_back({adUnit, adHandlingId, std::move(ad)});
    AdHandlingToken loaded(adHandlingId);
    loaded._isLoaded = true;
    co_return loaded;
}

Task<Ref<IFullScreenAd>> AdMobAdvertisingAgent::RequestAd(std::string adUnit, CancellationToken token) {
    const CompletionSource<Ref<IFullScreenAd>> answer;
    Sdk<IAds>::Get()->LoadRewardedAd(
        adUnit, [answer](Ref<IFullScreenAd> ad, const std::optional<AdError>& error) {
            if (ad && !error) {
                answer.TrySetResult(std::move(ad));
            } else {
                answer.TrySetException(std::make_exception_ptr(InAppAdvertisingLoadException(
                    error ? error->code : -1, error ? error->message : "ad is null")));
            }
        });
    co_return co_await wait::WithTokenResult(answer.Task(), token);
}

Task<bool> AdMobAdvertisingAgent::WaitCompleteLoadAdAsync(CancellationToken cancellationToken,
                                                          std::string adHandlingId) {
    if (IsReserved(adHandlingId)) {
        const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
        co_await wait::While([&] { return IsReserved(adHandlingId); }, LoopTiming::Update, token);
    }
    co_return IsLoadedAd(adHandlingId);
}

void AdMobAdvertisingAgent::DestroyAd(const std::string& id) {
    CheckInitialized();
    std::erase_if(_cachedAdData, [&](const CachedAdData& cached) {
        if (cached.AdHandlingId != id) return false;
        cached.Ad->End();
        return true;
    });
    AD_LOG("DestroyAd: {0} CacheCount: {1}", id, _cachedAdData.size());
}

SSVCustomData AdMobAdvertisingAgent::AttachVerification(IFullScreenAd& ad, const SSVRewardData& rewardData,
                                                        const std::string& optionalData) const {
    const auto customData =
        SSVCustomDataBuilder{_userId, _credential, rewardData.RewardType, rewardData.RewardId, optionalData}
            .Build();
    if (_userId.empty()) {
        Log::Warning("[AdMobAdvertisingAgent] SSV is not available: userId is null or empty");
    } else {
        ad.SetVerification(_userId, SSVCustomDataConverter::ConvertCustomDataString(customData));
    }
    return customData;
}

Task<std::optional<SSVVerificationData>> AdMobAdvertisingAgent::ShowAdAsync(
    CancellationToken cancellationToken, AdHandlingToken adHandlingToken, SSVRewardData rewardData,
    std::string optionalData, Ptr<IInAppAdvertisingTrackEventListener> trackEventListener) {
    CheckInitialized();
    const std::string id = adHandlingToken.AdHandlingId();
    const auto cached = std::ranges::find(_cachedAdData, id, &CachedAdData::AdHandlingId);
    if (!adHandlingToken._isLoaded || cached == _cachedAdData.end()) {
        Log::Warning("[AdMobAdvertisingAgent] Ad is not loaded: " + id);
        co_return std::nullopt;
    }
    const auto ad = cached->Ad;
    cached->IsOnScreen = true;

    // The listener hears of the end first; then the ad goes, and the caller may load the next one.
    const AdMobRewardedAdEventHandler tracking(cached->AdUnit, adHandlingToken, ad,
                                               std::move(trackEventListener));
    const auto destroy = [self = Ptr<AdMobAdvertisingAgent>(this), id] {
        if (self && !self->_isDisposed) self->DestroyAd(id);
    };
    const CompletionSource<> end;
    auto& events = ad->GetEvents();
    events.closed.Subscribe([destroy, end] {
        destroy();
        end.TrySetResult();
    });
    events.failed.Subscribe([destroy, end](const AdError& error) {
        destroy();
        end.TrySetException(std::make_exception_ptr(AdMobExceptionCreator::CreateShowException(error)));
    });

    const auto customData = AttachVerification(*ad, rewardData, optionalData);
    const auto hasReward = std::make_shared<bool>(false);
    ad->Show([hasReward](double amount, const std::string& type) {
        AD_LOG("RewardedAd.Show: amount: {0} type: {1}", amount, type);
        *hasReward = true;
    });
    co_await wait::WithToken(end.Task(),
                             CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token()));
    if (!*hasReward) throw OperationCanceledException("The ad was closed before its end");
    co_return SSVVerificationData{customData.IaaFrameworkCustomData.VerificationId,
                                  customData.VerificationDigest};
}

void AdMobAdvertisingAgent::Dispose() {
    if (_isDisposed) {
        Log::Warning("[AdMobAdvertisingAgent] Already disposed: AdMobAdvertisingAgent");
        return;
    }
    for (const auto& cached : _cachedAdData) cached.Ad->End();
    _cachedAdData.clear();
    _reservedIds.clear();
    _cancellationTokenSource.Cancel();
    _isDisposed = true;
    if (SharedAgent().Get() == this) SharedAgent() = nullptr;
}

}  // namespace game::services
