#pragma once

#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "usecases/login/InviteUseCases.h"

namespace game::services {
struct AdjustAgentProfileAsset;
}

namespace game::app {

struct IDeepLinkInitializer {
    virtual ~IDeepLinkInitializer() = default;
    virtual Task<> Initialize(CancellationToken token) = 0;
    virtual void SetDeepLinkURL(const std::string& url) = 0;
};

// Keeps the link by which the player came last, and makes those that he sends to friends.
class DeepLinkReceiver final : public Object,
                               public Implements<IDeepLinkInitializer, usecases::IDeepLinkReceiver> {
public:
    static constexpr const char* AdjDeepLinkKey = "adj_deep_link";  // holds the real link in a tracker's one

    Task<> Initialize(CancellationToken token) override;
    void SetDeepLinkURL(const std::string& url) override { _deepLinkURL = url; }

    const std::string& GetRawDeepLinkURL() const { return _deepLinkURL; }
    // The last part of the link; none for a link without one, or that can't be read.
    std::optional<std::string> GetInviteCode() const override;
    Task<std::string> CreateInviteCodeUrl(std::string inviteCode, CancellationToken token) override;
    // The message's template and its link; both empty without a profile.
    Task<std::pair<std::string, std::string>> CreateInviteParamForLine(std::string inviteCode,
                                                                       CancellationToken token);

private:
    void OnDeepLinkActivated(const std::string& url);

    std::string _deepLinkURL;
    Subscription _opened;
};

}  // namespace game::app
