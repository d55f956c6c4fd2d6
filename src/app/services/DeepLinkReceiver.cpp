/*
 * Keeps the latest link that opened the game, reads an invite code out of it and builds links that
 * carry such a code. Initialize has to run before GetInviteCode can find anything. Building links
 * needs only the analytics profile, not the stored link.
 */
#include "app/services/DeepLinkReceiver.h"

#include "net/api/ExternalHost.h"
#include "platform/device/Application.h"
#include "platform/log/Log.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "platform/web/Uri.h"
#include "services/analytics/AdjustAgent.h"

namespace game::app {

namespace {

// The real link within a tracker's; none when it can't be read.
std::string LinkWithin(const std::string& trackerUrl) {
    const auto url = Uri::TryParse(trackerUrl);
    if (!url || url->Query().empty()) return {};
    // The query begins with its question mark, which is cut off before splitting.
    for (const auto& pair : Split(url->Query().substr(1), "&")) {
        const auto equals = pair.find('=');
        if (equals == std::string::npos ||
            UnescapeUri(pair.substr(0, equals)) != DeepLinkReceiver::AdjDeepLinkKey)
            continue;
        // The link is escaped twice within the tracker's: "%252F" becomes "%2F" and then "/".
        return UnescapeUri(UnescapeUri(pair.substr(equals + 1)));
    }
    return {};
}

bool IsWordCharacter(char c) {
    // Bytes from 0x80 up belong to UTF-8 letters and count as part of a word. The cast is needed
    // because isalnum is undefined for negative values.
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || static_cast<unsigned char>(c) >= 0x80;
}

Task<Ref<services::AnalyticsProfileAsset>> LoadAnalyticsProfile(CancellationToken token) {
    const auto profile = co_await services::LoadProfile("Fernwick/AnalyticsBridge/AnalyticsProfile",
                                                        TypeOf<services::AnalyticsProfileAsset>(), token);
    co_return Ref<services::AnalyticsProfileAsset>::Share(Cast<services::AnalyticsProfileAsset>(profile));
}

std::string EncodedLink(const services::AdjustAgentProfileAsset& profile, const std::string& inviteCode) {
    // Escaped as a whole, so that its own "?" or "&" can't break up the address it is put into.
    return EscapeUriPart(Format(profile.DeepLinkScheme, inviteCode));
}

}  // namespace

Task<> DeepLinkReceiver::Initialize(CancellationToken) {
    _opened = Application::UrlOpened().Subscribe(
        this, [this](const std::string& url) { OnDeepLinkActivated(url); });
    // A link that launched the game came before the subscription, so it is fetched here.
    if (!Application::OpenedUrl().empty()) OnDeepLinkActivated(Application::OpenedUrl());
    return {};
}

void DeepLinkReceiver::OnDeepLinkActivated(const std::string& url) {
    Log::Info("Deeplink URL content: " + url);
    _deepLinkURL = url;
}

std::optional<std::string> DeepLinkReceiver::GetInviteCode() const {
    const bool isTracker = _deepLinkURL.find(AdjDeepLinkKey) != std::string::npos;
    const auto link = isTracker ? LinkWithin(_deepLinkURL) : _deepLinkURL;
    for (auto slash = link.find('/'); slash != std::string::npos; slash = link.find('/', slash + 1)) {
        auto end = slash + 1;
        while (end < link.size() && IsWordCharacter(link[end])) ++end;
        if (end > slash + 1 && (end == link.size() || link[end] == '?'))
            return link.substr(slash + 1, end - slash - 1);
    }
    return std::nullopt;
}

Task<std::string> DeepLinkReceiver::CreateInviteCodeUrl(std::string inviteCode, CancellationToken token) {
    const auto profile = co_await LoadAnalyticsProfile(std::move(token));
    const auto attribution = profile->GetAgentProfile<services::AdjustAgentProfileAsset>();
    co_return Format(net::WebPageAddress(attribution->DeepLinkTrackerURL),
                     EncodedLink(*attribution, inviteCode));
}

Task<std::pair<std::string, std::string>> DeepLinkReceiver::CreateInviteParamForLine(
    std::string inviteCode, CancellationToken token) {
    Ref<services::AnalyticsProfileAsset> profile;
    try {
        profile = co_await LoadAnalyticsProfile(std::move(token));
    } catch (const FileNotFoundException&) {
        // Without a profile both strings are empty; in CreateInviteCodeUrl the same exception
        // reaches the caller.
        co_return {};
    }
    const auto attribution = profile->GetAgentProfile<services::AdjustAgentProfileAsset>();
    if (!attribution) co_return {};
    co_return {attribution->LineInviteMessageTemplateId, EncodedLink(*attribution, inviteCode)};
}

}  // namespace game::app
