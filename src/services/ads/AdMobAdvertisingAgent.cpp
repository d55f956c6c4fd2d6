/*
 * Loads full-screen ads through the ads SDK, caches them under ids that the caller chooses, and
 * shows them. An id is reserved while its load is under way, then stands in the cache, and leaves
 * it when the ad closes, fails to show, is found stale or is destroyed by hand. Consent settings
 * belong before Initialize, user id, loading and showing after it, and the Check methods throw
 * when that order is broken. Loads and shows wait on the caller's token linked with the agent's
 * own, so Dispose ends those waits too.
 */
#include "services/ads/AdMobAdvertisingAgent.h"

#include <algorithm>

#include "framework/async/AppTask.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/CompletionSource.h"
#include "platform/task/Waits.h"
#include "services/ads/AdTracking.h"
#include "services/ads/ApplicationLog.h"

namespace game::services {

namespace {

Ref<AdMobAdvertisingAgent>& SharedAgent() {
    // Allocated once and never deleted, so the agent isn't torn down by static destructors at the
    // program's exit, when the things it uses may be gone already.
    static auto* agent = new Ref<AdMobAdvertisingAgent>;
    return *agent;
}

const char* NameOf(AdUnitTypes type) {
    return type == AdUnitTypes::Interstitial ? "InterstitialAd" : "RewardedAd";
}

// Waits, and says so when the wait is cancelled.
Task<> WaitFor(Task<> task, CancellationToken token, std::string name) {
    try {
        co_await wait::WithToken(std::move(task), std::move(token));
    } catch (const OperationCanceledException&) {
        AD_LOG("{0} canceled", name);
        throw;
    }
}

}  // namespace

// Keeps an id from being loaded twice.
class AdMobAdvertisingAgent::Reservation {
public:
    Reservation(AdMobAdvertisingAgent& owner, const std::string& id) : _owner(owner), _id(id) {
        owner._reservedIds.push_back(id);
    }
    Reservation(const Reservation&) = delete;
    // Runs on every way out of LoadAd, so an id is free again after a failed or cancelled load as
    // well. After Dispose has cleared the list it finds nothing to erase, which does no harm.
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

// Both checks below start with this one, so a disposed agent is reported as disposed and not as
// being in the wrong state of initialization.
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
    AD_LOG("SetHasUserConsent: {0}", hasUserConsent);
}
void AdMobAdvertisingAgent::SetUSPrivacyCompliance(bool usPrivacyCompliance) {
    CheckNotInitialized();
    for (const auto& partner : _partners) partner->SetUSPrivacyCompliance(usPrivacyCompliance);
    AD_LOG("SetUSPrivacyCompliance: {0}", usPrivacyCompliance);
}

Task<> AdMobAdvertisingAgent::Initialize(CancellationToken cancellationToken) {
    CheckAlive();
    AD_LOG("Initialize: AdMobAdvertisingAgent");
    CheckNotInitialized();
    const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
    // The partners start one after the other, and the ads SDK only when the last of them is done.
    // If one throws, the agent stays uninitialized and Initialize can be called again.
    for (const auto& partner : _partners) co_await partner->Initialize(token);
    const auto status = co_await Sdk<IAds>::Get()->Initialize();
    // The SDK's own start takes no token, so a cancellation during it is noticed only here, before
    // the agent counts as initialized.
    cancellationToken.ThrowIfCancellationRequested();
    AD_LOG("{0}", AdMobLog::DescribeStatus(status));
    _isInitialized = true;
    AD_LOG("Initialize: AdMobAdvertisingAgent done");
}

void AdMobAdvertisingAgent::SetUserId(const std::string& userId) {
    CheckInitialized();
    _userId = userId;
    AD_LOG("SetUserId: {0}", userId);
}
void AdMobAdvertisingAgent::SetCredential(const std::string& credential) {
    CheckInitialized();
    _credential = credential;
}

// The pointer leads into the vector and holds only until an ad is added to it or removed from it.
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
    // Being cached is not enough: a loaded ad may no longer be showable, and then it counts as not
    // loaded.
    return cached && cached->Ad->CanShow();
}

// An ad that was never shown in time would keep its id for the rest of the run.
void AdMobAdvertisingAgent::DropUselessAd(const std::string& id) {
    const auto* cached = FindCached(id);
    // An ad on screen is spared even when it can't be shown again. Its close or failure event
    // removes it, and until then LoadAd refuses the id as already loaded.
    if (cached && !cached->IsOnScreen && !cached->Ad->CanShow()) DestroyAd(id);
}

Task<AdHandlingToken> AdMobAdvertisingAgent::LoadRewardedAd(CancellationToken cancellationToken,
                                                            std::string adUnit, std::string adHandlingId) {
    return LoadAd(std::move(cancellationToken), std::move(adUnit), AdUnitTypes::Reward,
                  std::move(adHandlingId));
}
Task<AdHandlingToken> AdMobAdvertisingAgent::LoadInterstitialAd(CancellationToken cancellationToken,
                                                                std::string adUnit,
                                                                std::string adHandlingId) {
    return LoadAd(std::move(cancellationToken), std::move(adUnit), AdUnitTypes::Interstitial,
                  std::move(adHandlingId));
}

Task<AdHandlingToken> AdMobAdvertisingAgent::LoadAd(CancellationToken cancellationToken, std::string adUnit,
                                                    AdUnitTypes adUnitType, std::string adHandlingId) {
    CheckInitialized();
    // Comes before the look into the cache: a stale ad is destroyed here, so that its id can be
    // loaded anew instead of being refused.
    DropUselessAd(adHandlingId);
    const std::string name = NameOf(adUnitType);
    if (FindCached(adHandlingId))
        throw InAppAdvertisingLoadException(-1, name + " is already loaded: " + adHandlingId);
    if (IsReserved(adHandlingId))
        throw InAppAdvertisingLoadException(-1, name + " is already reserved: " + adHandlingId);
    const auto action = "Load" + name + ": " + adHandlingId;
    AD_LOG("{0}", action);
    // Taken before the first wait, so a second load of the same id throws while this one is under
    // way. It is released only when the coroutine ends, after the ad has entered the cache, so the
    // id is never missing from both lists in a successful load.
    const Reservation reservation(*this, adHandlingId);
    const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
    const auto request = RequestAd(adUnit, adUnitType);
    // Cancelling ends only this wait, since the SDK's request takes no token. An ad that arrives
    // afterwards is not put into the cache.
    co_await WaitFor(wait::WithoutResult(request), token, action);
    auto ad = request.GetResult();
    AD_LOG("{0}", AdMobLog::DescribeResponse(ad->Response()));
    _cachedAdData.push_back({adUnit, adUnitType, adHandlingId, std::move(ad)});
    AdHandlingToken loaded(adHandlingId);
    // ShowAdAsync turns away a token without this mark, even when its id is in the cache.
    loaded._isLoaded = true;
    co_return loaded;
}

Task<Ref<IFullScreenAd>> AdMobAdvertisingAgent::RequestAd(const std::string& adUnit, AdUnitTypes adUnitType) {
    const CompletionSource<Ref<IFullScreenAd>> answer;
    Sdk<IAds>::Get()->LoadAd(
        adUnitType == AdUnitTypes::Interstitial ? AdKind::Interstitial : AdKind::Rewarded, adUnit,
        [answer](Ref<IFullScreenAd> ad, const std::optional<AdError>& error) {
            // An error wins even when an ad comes with it. With neither ad nor error the load
            // fails with code -1 and "ad is null".
            if (ad && !error) {
                answer.TrySetResult(std::move(ad));
            } else {
                answer.TrySetException(std::make_exception_ptr(InAppAdvertisingLoadException(
                    error ? error->code : -1, error ? error->message : "ad is null")));
            }
        });
    return answer.Task();
}

Task<bool> AdMobAdvertisingAgent::WaitCompleteLoadAdAsync(CancellationToken cancellationToken,
                                                          std::string adHandlingId) {
    // An id that isn't being loaded is answered at once. After a failed load the reservation is
    // gone but nothing is cached, so the result is false and not the load's exception; only a
    // cancelled wait throws.
    if (IsReserved(adHandlingId)) {
        AD_LOG("WaitUntilLoaded: {0}", adHandlingId);
        const auto token = CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token());
        co_await wait::While([&] { return IsReserved(adHandlingId); }, LoopTiming::Update, token);
    }
    co_return IsLoadedAd(adHandlingId);
}

// Ends the ad and then drops its entry; an id that isn't cached changes nothing. The id must not
// refer to the string inside the entry itself, because erasing moves the entries while it is still
// being compared.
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
    // Without a user id the ad is still shown, only without verification data set on it. The
    // custom data is returned in both cases, as ShowRewarded takes its result from it.
    if (_userId.empty()) {
        ApplicationLog::LogWarning("SSV is not available: userId is null or empty");
        AD_LOG("SSV is not available: {0}", rewardData.RewardId);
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
        ApplicationLog::LogWarning("Ad is not loaded: " + id);
        co_return std::nullopt;
    }
    // This reference keeps the ad alive after DestroyAd has dropped the entry. The entry itself is
    // read only before the first wait, since loads and closings change the vector afterwards.
    const auto ad = cached->Ad;
    const bool isRewarded = cached->AdUnitType == AdUnitTypes::Reward;
    cached->IsOnScreen = true;

    // The listener hears of the end first; then the ad goes, and the caller may load the next one.
    const AdMobTrackEventHandler tracking(cached->AdUnit, cached->AdUnitType, adHandlingToken, ad,
                                          std::move(trackEventListener));
    // Bound before Show, so that an ad that fails or closes at once isn't missed. Cancelling ends
    // the wait but doesn't close the ad: it stays cached as on screen until its own event removes
    // it.
    const auto end = WaitFor(BindDestroyAdToAdDataEvent(*cached),
                             CreateOptimizedLinkedToken(cancellationToken, _cancellationTokenSource.Token()),
                             "ShowAdAsync: " + id);
    if (isRewarded)
        co_return co_await ShowRewarded(ad, id, std::move(rewardData), std::move(optionalData), end);
    ad->Show(nullptr);
    co_await end;
    co_return SSVVerificationData::Empty();
}

Task<SSVVerificationData> AdMobAdvertisingAgent::ShowRewarded(Ref<IFullScreenAd> ad, std::string id,
                                                              SSVRewardData rewardData,
                                                              std::string optionalData, Task<> end) {
    const auto customData = AttachVerification(*ad, rewardData, optionalData);
    // Shared with the callback, which may still be called when a cancelled wait has already ended
    // this coroutine and its locals.
    const auto hasReward = std::make_shared<bool>(false);
    ad->Show([hasReward, id](double amount, const std::string& type) {
        AD_LOG("RewardedAd.Show: {0} amount: {1} type: {2}", id, amount, type);
        *hasReward = true;
    });
    co_await end;
    // Closing the ad early is reported as a cancellation, whereas a failure to show has already
    // been thrown by the wait above.
    if (!*hasReward) {
        AD_LOG("RewardedAd.Show: {0} reward is Cancelled", id);
        throw OperationCanceledException("The ad was closed before its end");
    }
    co_return SSVVerificationData{customData.IaaFrameworkCustomData.VerificationId,
                                  customData.VerificationDigest};
}

Task<> AdMobAdvertisingAgent::BindDestroyAdToAdDataEvent(const CachedAdData& cached) {
    // The id is copied because destroying the ad also destroys the entry it came from. The
    // disposed state is checked because DestroyAd would throw on a disposed agent, here in the
    // middle of an event.
    const auto destroy = [self = Ptr<AdMobAdvertisingAgent>(this), id = cached.AdHandlingId] {
        if (self && !self->_isDisposed) self->DestroyAd(id);
    };
    const CompletionSource<> end;
    const char* name = NameOf(cached.AdUnitType);
    auto& events = cached.Ad->GetEvents();
    events.closed.Subscribe([=] {
        AD_LOG("{0}.OnAdFullScreenContentClosed", name);
        // Before the result is set: whoever resumes from the wait may load the same id at once,
        // and would be refused while the entry still stood.
        destroy();
        end.TrySetResult();
    });
    events.failed.Subscribe([name, destroy, end](const AdError& error) {
        ApplicationLog::LogError(Format("{0}.OnAdFullScreenContentFailed: {1}", name, error.message));
        destroy();
        end.TrySetException(std::make_exception_ptr(AdMobExceptionCreator::CreateShowException(error)));
    });
    return end.Task();
}

void AdMobAdvertisingAgent::Dispose() {
    if (_isDisposed) {
        ApplicationLog::LogWarning("Already disposed: AdMobAdvertisingAgent");
        return;
    }
    for (const auto& cached : _cachedAdData) cached.Ad->End();
    _cachedAdData.clear();
    _reservedIds.clear();
    _cancellationTokenSource.Cancel();
    // Set before the shared reference is let go. If that was the last one, the destructor runs
    // within the next statement and must find the agent disposed, or it would call Dispose again.
    _isDisposed = true;
    // Another agent in the shared place is left alone. Once it is empty, the next Create makes a
    // new agent with the partners it is given.
    if (SharedAgent().Get() == this) SharedAgent() = nullptr;
}

}  // namespace game::services
