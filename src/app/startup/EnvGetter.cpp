/*
 * Fetches the list of server environments over HTTP and picks one entry from it. The public
 * methods differ in which host they ask and how they choose: one searches by name, the others take
 * the first entry. All go through RequestInternal, which sets up a fresh API client for each
 * request and derives the folder from the program's version.
 */
#include "app/startup/EnvGetter.h"

#include "framework/async/ExceptionHelper.h"
#include "net/api/ExternalHost.h"
#include "net/api/GameAPI.h"
#include "net/api/ResponseReaders.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/ServerApi.h"
#include "platform/crypto/Hash.h"
#include "platform/device/Application.h"
#include "platform/text/Text.h"

namespace game::app {

using namespace net;

static constexpr const char* c_envData = "env.data";
static constexpr const char* c_envSalt = "_c7d41b90";

// For version "1.2.0" the name is "v1.2.0" and the result "v1.2.0_" plus the MD5, in hex, of that
// name with the salt after it.
std::string EnvGetter::FolderOf(const std::string& version) {
    const auto name = "v" + version;
    return name + "_" + ToHex(Md5(BytesOf(name + c_envSalt)));
}

// The parameters come by value because the coroutine still needs them after it has been suspended.
Task<std::vector<data::Env>> EnvGetter::RequestInternal(Uri hostUri, std::string envData) {
    ServerApiSharedConfig::LogEnable = false;
    const auto folder = FolderOf(Application::Version());
    const auto api = New<ServerApi>();
    api->HostUri = hostUri;
    api->EncryptionSettings = RZEncryptionSettingsCreator::Create();
    api->RequestIdFactory = New<FixedRequestIdFactory>(folder);
    api->RequestTimeout = 90;
    api->Logger = New<RZAPILogger>();
    api->HTTPRequestFactory = DefaultHTTPRequestFactoryCreator::CreateDefaultHTTPRequestFactory();
    api->RequestAutoRetryProtocolFactory = New<RZRequestAutoRetryProtocolFactory>();
    api->DeserializerRegistry->Register(MimeTypes::Octet, New<JsonSerializer>());
    const auto path = folder + "/" + envData;
    CrashReporter::Log("env host " + hostUri.Text() + " data " + path + " combine " +
                       hostUri.Resolve(path).Text());
    co_return co_await api->Request<std::vector<data::Env>>({}, path, HTTPMethods::Get);
}

EnvGetter::Answer EnvGetter::First(Uri host) {
    const auto list = co_await RequestInternal(std::move(host), c_envData);
    // An empty list has no front, so it has to be told apart first.
    co_return list.empty() ? std::nullopt : std::optional(list.front());
}

EnvGetter::Answer EnvGetter::SetConnectionMarketingEnv() {
    for (const auto& env : co_await RequestInternal(EnvsHostResolver().Host(), c_envData)) {
        // Case doesn't matter, and the first match wins.
        if (EqualsIgnoringCase(env.env, "marketing")) co_return env;
    }
    co_return std::nullopt;
}
EnvGetter::Answer EnvGetter::SetConnectionDevelopmentEnv() { return First(EnvsHostResolver().Host()); }
EnvGetter::Answer EnvGetter::SetConnectionProductionEnv() {
    return First(ProductionEnvsHostResolver().Host());
}
EnvGetter::Answer EnvGetter::SetConnectionStagingEnv() { return First(StagingEnvsHostResolver().Host()); }

}  // namespace game::app
