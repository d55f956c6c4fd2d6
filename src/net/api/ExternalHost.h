#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/web/Uri.h"

namespace game::net {

// An address that the game sends requests to. Only this machine is reached without encryption; anything else
// throws ArgumentException.
Uri CheckedHost(std::string_view address);

struct IHostResolver {
    virtual ~IHostResolver() = default;
    virtual Uri Host() const = 0;
};

class HostResolver final : public Object, public Implements<IHostResolver> {
public:
    explicit HostResolver(Uri host) : _host(std::move(host)) {}
    Uri Host() const override { return _host; }
    void SetHost(Uri host) { _host = std::move(host); }

private:
    Uri _host;
};
using MasterDataHostResolver = HostResolver;

// The addresses that the settings name, read at each question.
#define HOST_SETTINGS(HOST)                                                  \
    HOST(ProductionHostResolver, "hosts.api")                                \
    HOST(ProductionBannerHostResolver, "hosts.banner")                       \
    HOST(ProductionInformationHostResolver, "hosts.information")             \
    HOST(ProductionWebHostResolver, "hosts.web")                             \
    HOST(ProductionDungeonScreenshotHostResolver, "hosts.dungeonScreenshot") \
    HOST(ProductionMasterDataHostResolver, "hosts.masterData")               \
    HOST(ProductionResourceHostResolver, "hosts.resource")                   \
    HOST(EnvsHostResolver, "hosts.environments")                             \
    HOST(ProductionEnvsHostResolver, "hosts.productionEnvironments")         \
    HOST(StagingEnvsHostResolver, "hosts.stagingEnvironments")

#define HOST_RESOLVER(name, setting)                                     \
    class name final : public Object, public Implements<IHostResolver> { \
    public:                                                              \
        Uri Host() const override;                                       \
    };
HOST_SETTINGS(HOST_RESOLVER)
#undef HOST_RESOLVER
using EnvsHostResolverOverseas = StagingEnvsHostResolver;

// The servers of one deployment of the game.
class ExternalHostInfo {
public:
    // The environment's name becomes part of paths: letters, digits, "-" and "_" only.
    ExternalHostInfo(const std::string& env, Ref<IHostResolver> host, Ref<IHostResolver> bannerHost,
                     Ref<IHostResolver> informationHost, Ref<IHostResolver> webHost,
                     Ref<IHostResolver> dungeonScreenshotHost, Ref<IHostResolver> masterDataHost,
                     Ref<IHostResolver> assetHost, bool isEnd);

    const std::string Env;
    const Ref<IHostResolver> Host;
    const Ref<IHostResolver> BannerHost;
    const Ref<IHostResolver> InformationHost;
    const Ref<IHostResolver> WebHost;
    const Ref<IHostResolver> DungeonScreenshotHost;
    const Ref<IHostResolver> MasterDataHost;
    const Ref<IHostResolver> AssetHost;
    const bool IsEnd;
};

struct ExternalMasterDataHostInfo {
    std::string Env;
    Ref<IHostResolver> Host;
};

// The deployment in use: the one of the settings until the start-up has read the list of environments.
class ExternalHostHolder {
public:
    static constexpr const char* Production = "Production";

    static std::shared_ptr<const net::ExternalHostInfo> ExternalHostInfo();
    static void SetExternalHostInfo(std::shared_ptr<const net::ExternalHostInfo> info);
    static bool HasExternalHostResolver() { return ExternalHostInfo() != nullptr; }

    static inline bool Initialized = false;
};

// A page on the web host of the deployment in use. One that lies elsewhere names its host itself.
std::string WebPageAddress(std::string_view path);

}  // namespace game::net
