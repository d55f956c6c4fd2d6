/*
 * Loads banners and dungeon screenshots from two hosts and keeps their textures by path.
 * Initialize has to come first, as it sets the hosts and also trims their disk caches when the
 * last trimming is long enough ago. A request then goes through GetImage to the store of textures,
 * for which Load gets the bytes by way of the host's HTTP cache and makes the texture. After
 * Dispose, requests get null.
 */
#include "assets/image/BannerManager.h"

#include "assets/catalog/ASTC.h"
#include "platform/file/Path.h"
#include "platform/file/Preferences.h"
#include "platform/log/Log.h"
#include "platform/record/Enum.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/web/WebRequest.h"

namespace game::assets {

namespace {

const ComponentType<BannerManager> s_bannerManager;

constexpr const char* c_lastCleanupKey = "BannerManager/LastCacheCleanupAt";
constexpr double c_hoursBetweenCleanups = 24;

std::string NameOf(HttpRequestCachingBehaviourResult result) {
    // Indexed by the enum's value, so the names have to stand in the order of the enum.
    constexpr const char* c_names[] = {"UseOrigin", "UseCacheNoRefresh", "UseCacheAndRefresh", "Error"};
    return c_names[static_cast<int>(result)];
}

Ref<Texture> MakeTexture(const Bytes& file, const std::string& path) {
    auto texture =
        Path::Extension(path) == ".astc" ? ASTC::MakeFromBytes(file) : Texture::FromBytes(file, path);
    texture->name = path;  // tells loaders what they show
    texture->wrap = TextureWrap::Clamp;
    return texture;
}

}  // namespace

BannerManager::BannerManager()
    : _textures(New<LoadedAssets>([](const std::string&) {}, " has been been automatically retrieved.")) {}

BannerManager::HostRef BannerManager::MakeHost(const std::string& host) {
    const auto made = std::make_shared<HostCacheInfo>();
    made->Host = host;
    made->HttpCache.Initialize(host);
    return made;
}

void BannerManager::Initialize(const std::string& bannerHost, const std::string& dungeonScreenshotHost) {
    if (_isManagementDisposed) Log::Warning("banner manger is already disposed.");
    _bannerHost = MakeHost(bannerHost);
    _dungeonScreenshotHost = MakeHost(dungeonScreenshotHost);
    CleanupCachingIfNeed();
}

// The first run has nothing to compare with and just notes the time. After 23 hours the old note
// stays, so frequent starts do not put the cleanup off; after 24 the caches are trimmed. If
// reading the time or trimming throws, a new note is written all the same, and the next try is a
// day away.
void BannerManager::CleanupCachingIfNeed() {
    const auto now = DateTimeOffset::Now();
    const auto store = [&] { Preferences::Set(c_lastCleanupKey, ToText(now, "O")); };
    if (!Preferences::Has(c_lastCleanupKey)) return store();
    try {
        const auto last = Parse<DateTimeOffset>(Preferences::Get(c_lastCleanupKey));
        if ((now - last).TotalHours() < c_hoursBetweenCleanups) return;
        Log::Info("CleanupCaching >>>>>>> ");
        ClearCache();
        Log::Info("End CleanupCaching");
    } catch (const Exception& error) {
        Log::Warning("banner manger cache cleanup failed. " + error.Message());
    }
    store();
}

void BannerManager::ClearCache() {
    for (const auto& host : {_bannerHost, _dungeonScreenshotHost}) {
        if (host) host->HttpCache.CleanupCache();
    }
}

Task<AssetReferenceRef> BannerManager::GetBanner(CancellationToken token, std::string path,
                                                 LoadProgress progress) {
    return GetImage(_bannerHost, std::move(path), std::move(progress), std::move(token));
}
Task<AssetReferenceRef> BannerManager::GetDungeonScreenshot(CancellationToken token, std::string path,
                                                            LoadProgress progress) {
    return GetImage(_dungeonScreenshotHost, std::move(path), std::move(progress), std::move(token));
}

// The host is held by value through the whole load, so a new Initialize does not take it away from
// one under way.
Task<AssetReferenceRef> BannerManager::GetImage(HostRef host, std::string path, LoadProgress progress,
                                                CancellationToken token) {
    if (_isManagementDisposed) {
        Log::Warning("asset manger is already disposed.");
        co_return nullptr;
    }
    if (!host || host->Host.empty()) throw InvalidOperationException("banner manager not initialized.");
    co_return co_await _textures->Get(
        DescribedType<Texture>(), path,
        [this, host, path](LoadProgress report) { return Load(host, path, std::move(report)); },
        std::move(progress), LinkedToken(token));
}

Task<Ref<Object>> BannerManager::Load(HostRef host, std::string path, LoadProgress progress) {
    std::optional<Bytes> file;
    try {
        file = co_await RequestOrCache(host, path, progress);
    } catch (const HttpCacheLoadFailException& error) {
        Log::Warning(error.Message() + " : retry request to" + path);
    }
    // The second try stands outside the handler because C++ allows no co_await in a catch block.
    // It is made once, after a cache failure; an IOException or a second failure goes on to
    // whoever waits.
    if (!file) {
        progress(0);
        file = co_await RequestOrCache(host, path, progress);
    }
    co_return MakeTexture(*file, path);
}

Task<Bytes> BannerManager::RequestOrCache(HostRef host, std::string path, LoadProgress progress) {
    const auto request = New<WebRequest>(Path::Combine(host->Host, path));
    // The component's own token is passed, not a caller's: the texture is for everyone who shows
    // it, and one of them giving up must not end the request.
    auto result = co_await host->HttpCache.RequestOrCacheAsync(request, progress, GetCancellationToken());
    Log::Info(NameOf(result.CachingBehaviourResult) + ": " + path);
    // Turned into an exception so that the answer to a failed request is not taken for a picture.
    if (request->Result() == WebResult::ConnectionError || request->Result() == WebResult::ProtocolError) {
        throw IOException(request->Error());
    }
    co_return std::move(result.Data);
}

void BannerManager::Dispose() {
    // OnDestroyed comes here even after an explicit Dispose; the flag lets the store be disposed
    // just once.
    if (std::exchange(_isManagementDisposed, true)) return;
    _textures->Dispose();
}

void BannerManager::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    Dispose();
}

}  // namespace game::assets
