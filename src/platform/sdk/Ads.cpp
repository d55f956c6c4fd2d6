#include "platform/sdk/Ads.h"

#include "platform/scene/EngineScene.h"
#include "platform/scene/Layers.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"

namespace platform {

// In front of all that the game shows.
static Ptr<SceneObject> ShowFilm() {
    // Null when the template can't be instantiated; Play then waits and rewards all the same, just
    // without a picture.
    const auto film = Instantiate("builtin/Device/Advertisement");
    if (!film) return nullptr;
    // A scene change during the ad would otherwise take the film away.
    EngineScene::KeepAcrossLoads(*film);
    film->SetLayer(Layers::UI);  // keeps touches from the map
    const auto canvas = film->GetOrAddComponent<Canvas>();
    canvas->SetKind(CanvasKind::Overlay);
    canvas->SetSortingOrder(32'000);
    film->GetOrAddComponent<CanvasScaler>()->SetReferenceResolution({1080, 1920});
    return film;
}

class LocalAds::Ad final : public Object, public Implements<IFullScreenAd> {
public:
    Ad(Ptr<LocalAds> owner, AdKind kind) : _owner(std::move(owner)), _kind(kind) {}

    // Expiry is read from the owner, so the switch acts on all its loaded ads at once.
    bool CanShow() const override { return !_isUsed && !_owner->isExpired; }
    void SetVerification(const std::string&, const std::string& customData) override {
        _customData = customData;
    }
    // Returns without waiting for the film. For a rewarded ad that plays to its end onReward must
    // be callable, since Play calls it unchecked.
    void Show(std::function<void(double, const std::string&)> onReward) override {
        if (CanShow()) {
            Play(std::move(onReward)).Forget();
        } else {
            _events.failed.Raise({1, "ads", "The ad has been shown or is too old"});
        }
        // Set only after CanShow was asked, and also after a refusal, so an ad that failed as too
        // old can't be tried again.
        _isUsed = true;
    }
    AdResponse Response() const override {
        const AdapterResponse local{
            .adapterClassName = "LocalAds", .adSourceName = "Local", .adSourceId = "local"};
        // The one local source is both the list of those asked and the one that brought the ad.
        return {local.adapterClassName, {local}, local};
    }
    Events& GetEvents() override { return _events; }
    void End() override { _isUsed = true; }

private:
    static constexpr float c_length = 4;  // seconds

    Task<> Play(std::function<void(double, const std::string&)> onReward) {
        const bool isRewarded = _kind == AdKind::Rewarded;
        // Noted before the film, so an ad that closes early leaves its custom data here too.
        if (isRewarded) _owner->verifications.push_back(_customData);
        _events.opened.Raise();
        _events.impressionRecorded.Raise();
        if (!_owner->closesEarly) {
            const auto film = ShowFilm();
            co_await wait::Seconds(c_length, true);
            if (film) Destroy(film);
            // The reward comes before closed, so a listener to closed can already tell whether it
            // was earned.
            if (isRewarded) onReward(1, "reward");
        }
        co_await wait::Yield();
        _events.closed.Raise();
    }

    Ptr<LocalAds> _owner;
    AdKind _kind;
    Events _events;
    std::string _customData;
    bool _isUsed = false;
};

Ref<IAds> IAds::StandIn() { return New<LocalAds>(); }

Task<std::vector<AdapterStatus>> LocalAds::Initialize() {
    co_return std::vector<AdapterStatus>{{.adapterClassName = "LocalAds", .state = "Ready"}};
}

void LocalAds::SetNetworkOption(std::string_view network, std::string_view name, const Value& value) {
    // The joined key means that setting the same option again replaces its value.
    networkOptions[std::string(network) + " " + std::string(name)] = value;
}

void LocalAds::LoadAd(AdKind kind, const std::string&, Answer answer) {
    _waiting.emplace_back(kind, std::move(answer));
    // Unless isLate is set, the answer comes before LoadAd returns, together with any requests
    // still waiting from before.
    if (!isLate) AnswerNow();
}

void LocalAds::AnswerNow() {
    // The queue is emptied first, so an answer that loads another ad adds to a new queue and not
    // to the one being walked.
    for (const auto& [kind, answer] : std::exchange(_waiting, {})) {
        if (hasAds) {
            answer(New<Ad>(Ptr<LocalAds>(this), kind), std::nullopt);
        } else {
            answer(nullptr, AdError{3, "ads", "No ad is there"});
        }
    }
}

}  // namespace platform
