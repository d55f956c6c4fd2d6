#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/record/Value.h"
#include "platform/task/Task.h"

namespace platform {

struct AdError {
    int code = 0;
    std::string domain;
    std::string message;
};

// A network's part in finding an ad.
struct AdapterResponse {
    std::string adapterClassName;
    std::string adSourceName;
    std::string adSourceId;
    std::string adSourceInstanceName;
    std::string adSourceInstanceId;
    std::vector<std::pair<std::string, std::string>> adUnitMapping;
    std::optional<AdError> adError;
    int64_t latencyMillis = 0;
};

// What the networks have said to a request.
struct AdResponse {
    std::string mediationAdapterClassName;
    std::vector<AdapterResponse> adapters;
    std::optional<AdapterResponse> loadedAdapter;  // that brings the ad
};

struct AdapterStatus {
    std::string adapterClassName;
    std::string state;
    int latency = 0;
    std::string description;
};

ENUM(AdKind, Rewarded, Interstitial);

// An ad that fills the screen, once. Only a rewarded one is verified and calls onReward.
class IFullScreenAd {
public:
    struct Events {
        Event<> clicked;
        Event<const std::string&, int64_t> paid;  // currency code and amount
        Event<> impressionRecorded;
        Event<> closed;
        Event<const AdError&> failed;
        Event<> opened;
    };

    virtual ~IFullScreenAd() = default;
    virtual bool CanShow() const = 0;  // false when it was shown, and some time after it was loaded
    virtual void SetVerification(const std::string& userId, const std::string& customData) = 0;
    virtual void Show(std::function<void(double amount, const std::string& type)> onReward) = 0;
    virtual AdResponse Response() const = 0;
    virtual Events& GetEvents() = 0;
    virtual void End() = 0;
};

class IAds {
public:
    using Answer = std::function<void(Ref<IFullScreenAd>, const std::optional<AdError>&)>;

    static Ref<IAds> StandIn();
    virtual ~IAds() = default;
    // What a network has to know of the player's choices before the initialisation.
    virtual void SetNetworkOption(std::string_view network, std::string_view name, const Value& value) = 0;
    virtual Task<std::vector<AdapterStatus>> Initialize() = 0;
    virtual void LoadAd(AdKind kind, const std::string& adUnit, Answer answer) = 0;
};

// Ads that last a second. Tests choose what goes wrong.
class LocalAds final : public Object, public Implements<IAds> {
public:
    class Ad;

    void SetNetworkOption(std::string_view network, std::string_view name, const Value& value) override;
    Task<std::vector<AdapterStatus>> Initialize() override;
    void LoadAd(AdKind kind, const std::string& adUnit, Answer answer) override;

    bool hasAds = true;
    bool isLate = false;       // loads wait for AnswerNow
    bool closesEarly = false;  // without the reward
    bool isExpired = false;    // ads that were loaded can't be shown any more
    void AnswerNow();

    PropertyMap networkOptions;              // "network name" to value
    std::vector<std::string> verifications;  // the custom data of the rewarded ads that were shown

private:
    std::vector<std::pair<AdKind, Answer>> _waiting;
};

}  // namespace platform
