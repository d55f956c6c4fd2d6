/*
 * Finds the hosts that requests go to and keeps the deployment in use. Hosts named by settings
 * pass through HostOf and CheckedHost at each question, so a bad address shows up when Host() is
 * called, not when its resolver is built. The deployment is one shared pointer that is replaced as
 * a whole, and WebPageAddress reads it anew on each call that needs a host.
 */
#include "net/api/ExternalHost.h"

#include "net/storage/EnvironmentName.h"
#include "platform/file/Path.h"
#include "platform/settings/Settings.h"

namespace game::net {

Uri CheckedHost(std::string_view address) {
    const Uri host(address);
    const bool isSafe = host.Scheme() == "https" || (host.Scheme() == "http" && host.IsLoopback());
    if (!isSafe) throw ArgumentException("Requests go only to https addresses, not to " + host.Text());
    return host;
}

// Settings::Get stands outside the try, so its own exceptions pass through unchanged. Only a
// failed check is wrapped, with the setting and the file named in the message.
static Uri HostOf(const char* setting) {
    const auto address = Settings::Get(setting);
    try {
        return CheckedHost(address);
    } catch (const Exception& error) {
        // The original error travels along as the cause; current_exception has to be taken inside
        // the handler.
        throw SettingException(std::string(setting) + " in the settings file '" + Settings::FilePath() +
                                   "' is no host: " + error.Message(),
                               std::current_exception());
    }
}

// The header makes the classes from the same list, so a new row there gets both its class and this
// body.
#define HOST_OF_SETTING(name, setting) \
    Uri name::Host() const { return HostOf(setting); }
HOST_SETTINGS(HOST_OF_SETTING)
#undef HOST_OF_SETTING

ExternalHostInfo::ExternalHostInfo(const std::string& env, Ref<IHostResolver> host,
                                   Ref<IHostResolver> bannerHost, Ref<IHostResolver> informationHost,
                                   Ref<IHostResolver> webHost, Ref<IHostResolver> dungeonScreenshotHost,
                                   Ref<IHostResolver> masterDataHost, Ref<IHostResolver> assetHost,
                                   bool isEnd)
    : Env(CheckedEnvironmentName(env)),
      Host(std::move(host)),
      BannerHost(std::move(bannerHost)),
      InformationHost(std::move(informationHost)),
      WebHost(std::move(webHost)),
      DungeonScreenshotHost(std::move(dungeonScreenshotHost)),
      MasterDataHost(std::move(masterDataHost)),
      AssetHost(std::move(assetHost)),
      IsEnd(isEnd) {}

namespace {

std::shared_ptr<const ExternalHostInfo>& CurrentHostInfo() {
    // Built at the first use. Creating these resolvers reads no setting yet.
    static std::shared_ptr<const ExternalHostInfo> s_info = std::make_shared<ExternalHostInfo>(
        ExternalHostHolder::Production, New<ProductionHostResolver>(), New<ProductionBannerHostResolver>(),
        New<ProductionInformationHostResolver>(), New<ProductionWebHostResolver>(),
        New<ProductionDungeonScreenshotHostResolver>(), New<ProductionMasterDataHostResolver>(),
        New<ProductionResourceHostResolver>(), false);
    return s_info;
}

}  // namespace

// The caller gets its own shared pointer, so the deployment it holds outlives a later replacement.
std::shared_ptr<const ExternalHostInfo> ExternalHostHolder::ExternalHostInfo() { return CurrentHostInfo(); }

// Null is accepted, and HasExternalHostResolver then returns false.
void ExternalHostHolder::SetExternalHostInfo(std::shared_ptr<const net::ExternalHostInfo> info) {
    CurrentHostInfo() = std::move(info);
}

// A path that starts with a scheme comes back unchanged; one such as "news/1" is joined to the web
// host.
std::string WebPageAddress(std::string_view path) {
    if (path.starts_with("http://") || path.starts_with("https://")) return std::string(path);
    const auto hosts = ExternalHostHolder::ExternalHostInfo();
    return Path::Combine(hosts ? hosts->WebHost->Host().Text() : std::string(), path);
}

}  // namespace game::net
