/*
 * Brings asset bundles onto the device and reads assets out of them. A bundle location becomes a
 * resource, which opens a file of its own, else a matching cached copy, else downloads one,
 * checking size and hash while the blocks arrive. Asset locations then read their file from the
 * bundle of their first dependency on a worker. The cache and its marks of running downloads are
 * shared by all resources, so one that finds its bundle being downloaded waits and then looks into
 * the cache again. Damage found while reading clears the cached copy, and the asset provider loads
 * the bundle once more before it gives up.
 */
#include "assets/catalog/CustomAssetBundleProvider.h"

#include <fcntl.h>

#include "assets/catalog/CustomCaching.h"
#include "assets/catalog/LimitedFileStream.h"
#include "assets/catalog/NetworkStateObserver.h"
#include "assets/catalog/SeekableAesStream.h"
#include "assets/catalog/WebRequestQueue.h"
#include "assets/loader/ResourceManagementResult.h"
#include "platform/content/Asset.h"
#include "platform/crypto/Deflate.h"
#include "platform/file/Directory.h"
#include "platform/file/FileHandle.h"
#include "platform/log/Log.h"
#include "platform/object/Exception.h"
#include "platform/settings/Settings.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

constexpr int c_bundleTimeout = 40;  // seconds, unless the catalog says another

bool IsRemotePath(const std::string& path) {
    return path.starts_with("http://") || path.starts_with("https://");
}

bool IsEncryptedBundle(const ContentLocation& location) {
    return location.provider == CustomAssetBundleProvider::EncryptedName;
}

// A bundle named "ui" is cached as "ui.bundle". The extension matters: CustomCaching::Init deletes
// files that end in neither ".bundle" nor ".hash", and its list of cached bundles looks for this
// one.
std::string CacheNameOf(const BundleOptions& options) { return options.name + ".bundle"; }

// Writes a bundle beside its place in the cache and finds out whether it is the one that the catalog names.
class BundleReceiver final : public WebReceiver {
public:
    BundleReceiver(std::string path, const BundleOptions& options)
        : _file(std::move(path)), _size(options.size), _expectedHash(options.hash) {}

    void Begin(int responseCode, int64_t length) override {
        // Only a 2xx answer has the bundle as its body. The body of a 404, for example, is neither
        // counted, hashed nor written, and the failure is left to the request's result.
        _isBundle = responseCode >= 200 && responseCode < 300;
        _file.Begin(responseCode, length);
    }
    void Receive(ByteView block) override {
        if (!_isBundle) return;
        _received += static_cast<int64_t>(block.size());
        // Checked before the block is hashed or written, so the file never grows beyond the
        // catalog's size. With a size of 1000 and two blocks of 600 bytes, the second one is
        // refused.
        if (_received > _size) Refuse();
        _hash.Add(block);
        _file.Receive(block);
    }
    void Complete() override {
        // Receive has caught files that are too long; this catches those that are too short, and
        // those of the right size with other content. The receiver of the file only completes
        // after both checks.
        if (_isBundle && (_received != _size || AssetBundle::HashText(_hash) != _expectedHash)) Refuse();
        _file.Complete();
    }
    void Cancel() override { _file.Cancel(); }

    bool IsRefused() const { return _isRefused; }

private:
    // The flag is set before the throw, because TryDownload asks for it after the request has
    // ended, to tell a wrong file from other failures.
    [[noreturn]] void Refuse() {
        _isRefused = true;
        throw IOException("The host sent another file than the catalog names");
    }

    FileReceiver _file;
    // Fed block by block, so that the finished file needn't be read again to check it.
    Hash _hash{HashKind::Sha256};
    int64_t _size;
    std::string _expectedHash;
    int64_t _received = 0;
    bool _isBundle = false;
    // Atomic, so that it may be read on another thread than the one that receives.
    std::atomic<bool> _isRefused = false;
};

std::string LoadFailure(const std::string& url, const std::string& error) {
    return "CustomAssetBundleResource unable to load from url " + url + ", result='" + error + "'.";
}

}  // namespace

std::string CustomAssetBundleEncryptKeyProvider::ProvideKey() const {
    return Settings::Get("keys.CatalogPassword");
}

// The location must have bundle options, otherwise value() throws here; the other methods rely on
// that and don't check again. The name is made from the field, since the parameter has been moved
// from by then, so _location must stay declared before _cacheFileName.
CustomAssetBundleResource::CustomAssetBundleResource(ContentLocationRef location,
                                                     Ref<ICustomAssetBundleEncryptKeyProvider> keyProvider)
    : _location(std::move(location)),
      _keyProvider(std::move(keyProvider)),
      _cacheFileName(CacheNameOf(_location->bundle.value())) {}

Task<> CustomAssetBundleResource::Start(std::function<void(float)> progress) {
    const auto path = Catalogs::Resolve(_location->internalId);
    if (File::Exists(path)) {
        // A file at the resolved path is opened where it lies and never enters the cache.
        Open(path);
    } else {
        // One that began before a restart goes on.
        while (CustomCaching::IsDownloading(_cacheFileName)) co_await wait::Yield();
        // The cache is asked after the wait, so that a bundle which another resource has just
        // downloaded is used. Nothing is awaited between the end of the wait and the mark that
        // Download sets, so two resources can't both start.
        if (!OpenCached()) co_await Download(path, std::move(progress));
    }
    // Reached only when the bundle was opened or stored; a failed start throws before it and adds
    // nothing.
    ContentFiles::Add(this);
}

// An encrypted bundle is read through two streams, the decrypting one on top of the file's. The
// decryption takes the cache file name as well as the key, even for a file outside the cache, so
// changing how that name is made makes existing encrypted bundles unreadable.
void CustomAssetBundleResource::Open(const std::string& path) {
    std::shared_ptr<Stream> stream = std::make_shared<LimitedFileStream>(path);
    if (IsEncrypted()) {
        stream =
            std::make_shared<SeekableAesStream>(stream, _keyProvider->ProvideKey(), BytesOf(_cacheFileName));
    }
    _assetBundle = std::make_shared<AssetBundle>(std::move(stream));
}

// A bundle that was damaged on the device is downloaded again.
bool CustomAssetBundleResource::OpenCached() {
    // This compares only the recorded version, not the bundle's content. Damage shows when the
    // bundle is opened or read.
    if (!CustomCaching::Exists(_cacheFileName, _location->bundle->hash, IsEncrypted())) return false;
    try {
        Open(CustomCaching::GetCachePath(_cacheFileName));
        return true;
    } catch (const Exception& error) {
        Log::Warning("The bundle " + _cacheFileName + " can't be read from the cache: " + error.Message());
        // Removes the hash too, so that the cache no longer claims the bundle and Start goes on to
        // the download.
        CustomCaching::ClearCache(_cacheFileName);
        return false;
    }
}

const std::shared_ptr<const AssetBundle>& CustomAssetBundleResource::GetAssetBundle() {
    // Start has already opened a bundle that was on the device. After a download this happens at
    // the first use, from the place where Store has put the file.
    if (!_assetBundle) Open(CustomCaching::GetCachePath(_cacheFileName));
    return _assetBundle;
}

// Gives nothing both when the bundle lacks the file and when reading it fails. A failure also
// takes this resource out of use: bad data clears the cached copy, while a file error leaves the
// cache alone.
std::optional<Bytes> CustomAssetBundleResource::ReadFile(const std::string& path) {
    const auto& bundle = GetAssetBundle();
    if (!bundle->Contains(path)) return std::nullopt;
    try {
        return bundle->Read(path);
    } catch (const InvalidDataException&) {
        Discard();
    } catch (const IOException&) {
        Abandon();
    }
    return std::nullopt;
}

// The bundles on the device are as they were downloaded, so damage is rare and cured by a new download.
void CustomAssetBundleResource::Discard() {
    Log::Warning("The bundle " + _cacheFileName + " is damaged.");
    CustomCaching::ClearCache(_cacheFileName);
    MarkDestroyed();  // so that nobody else gets it
}

// Unlike Discard this keeps the cache's files, since a replaced file may be a newer bundle that is
// in order.
void CustomAssetBundleResource::Abandon() {
    Log::Warning("The file of the bundle " + _cacheFileName + " was deleted or replaced.");
    MarkDestroyed();
}

// Waiting for a network costs no retry; a failure although there is one does.
Task<> CustomAssetBundleResource::Download(std::string url, std::function<void(float)> progress) {
    // Start has found no file at this path, so what isn't a web address can't be had at all, and
    // retrying would not help.
    if (!IsRemotePath(url)) {
        throw IOException(std::string(c_invalidBundlePathText) + ": '" + url + "'.");
    }
    // Marks the bundle as being downloaded over all tries and the waits between them. The mark
    // goes when the coroutine ends, also by an exception.
    const CustomCaching::Download download(_cacheFileName);
    const auto address = Uri::TryParse(url).value_or(Uri());
    const int mostRetries = _location->bundle->retryCount;
    int retries = 0;
    while (true) {
        const auto error = co_await TryDownload(url, progress);
        if (error.empty()) co_return;
        // The order of the two conditions matters: without a network the counter isn't touched.
        // With two retries and a network, the first failure counts to 1, the second to 2, and the
        // third throws, which makes three tries. With none, the first failure throws.
        if (NetworkStateObserver::IsNetworkReach(address) && retries++ >= mostRetries) {
            throw IOException(std::string(c_bundleNetworkMark) + " " + LoadFailure(url, error));
        }
        Log::Write({LogType::Log,
                    "Web request {0} failed with error '{1}', retrying ({2}/{3})...",
                    {url, error, std::to_string(retries), std::to_string(mostRetries)},
                    nullptr});
        // The next try makes a new request that counts its bytes from the start.
        if (progress) progress(0);
        co_await NetworkStateObserver::WaitForNetworkReach(address);
    }
}

// Gives the error when another try may help, and throws when it can't.
Task<std::string> CustomAssetBundleResource::TryDownload(std::string url,
                                                         std::function<void(float)> progress) {
    const auto options = *_location->bundle;
    // ClearAllCache removes the folder when nothing is being downloaded, so it may be missing.
    Directory::Create(CustomCaching::CacheRootPath());
    const auto path = CustomCaching::GetDownloadPath(_cacheFileName);
    const auto receiver = std::make_shared<BundleReceiver>(path, options);
    const auto request = New<WebRequest>(url);
    request->SetHeader("Connection", "keep-alive");
    // A timeout of 0, the catalog's default, becomes 40 seconds; one of 15 stays 15.
    request->SetTimeout(options.timeout < 1 ? c_bundleTimeout : options.timeout);
    request->SetReceiver(receiver);
    Log::Info("CustomAssetBundleResource.CreateWebRequest: " + url);
    // The callback refers to locals of this coroutine, which live on while Send is awaited. It
    // reports the share of the catalog's size, so 250 of 1000 bytes give 0.25; a size of 0 is left
    // out to avoid dividing by it.
    co_await WebRequestQueue::Send(request, [&request, &options, &progress] {
        if (progress && options.size > 0) {
            progress(static_cast<float>(request->DownloadedBytes()) / static_cast<float>(options.size));
        }
    });

    // Lost connections and refused files go back to Download as text for another try. Other
    // failures throw past its loop and use no retries. Download takes an empty text as success.
    if (request->Result() == WebResult::ConnectionError || receiver->IsRefused()) co_return request->Error();
    if (request->Result() != WebResult::Success) throw IOException(LoadFailure(url, request->Error()));
    // The data must reach the storage before Store writes the hash file, otherwise a power loss
    // could leave a hash that vouches for an incomplete bundle. Syncing can block for long, hence
    // the worker.
    co_await wait::OnWorker([path] { FileHandle(path, O_RDONLY).Sync(); });
    CustomCaching::Store(_cacheFileName, path, options.hash, IsEncrypted());
    co_return std::string();
}

// Gives 0 for locations without a bundle, for those not on a web address and for bundles cached in
// the expected version. Otherwise it is the whole size, since a partly downloaded file counts for
// nothing here.
int64_t CustomAssetBundleResource::ComputeSize(const ContentLocation& location) {
    if (!location.bundle || !IsRemotePath(Catalogs::Resolve(location.internalId))) return 0;
    const bool isThere = CustomCaching::Exists(CacheNameOf(*location.bundle), location.bundle->hash,
                                               IsEncryptedBundle(location));
    return isThere ? 0 : location.bundle->size;
}

Task<Ref<Object>> CustomAssetBundleProvider::Provide(ContentLocationRef location, const Type&,
                                                     std::vector<Ref<Object>>,
                                                     std::function<void(float)> progress) {
    // Without this check the resource would take the missing key provider to mean a plain bundle
    // and read enciphered bytes as such.
    if (IsEncryptedBundle(*location) && !_keyProvider) {
        throw InvalidOperationException("keyProvicer is not set");
    }
    const auto resource = New<CustomAssetBundleResource>(location, _keyProvider);
    co_await resource->Start(std::move(progress));
    co_return resource;
}

// Makes at most two tries. After a failed read the resource is marked destroyed, so the second try
// asks for the dependency anew, which opens or downloads the bundle again.
Task<Ref<Object>> BundledAssetProvider::Provide(ContentLocationRef location, const Type& type,
                                                std::vector<Ref<Object>> dependencies,
                                                std::function<void(float)>) {
    auto bundle = dependencies.at(0);
    for (bool isLastTry = false;; isLastTry = true) {
        const auto resource = Cast<CustomAssetBundleResource>(bundle);
        // A coroutine can't await inside a catch block, so the failure is kept and the reload
        // happens after it.
        std::exception_ptr failure;
        try {
            // The bundle is opened on this thread, before the worker starts. The worker gets its
            // own share of it, so the bundle stays open while it reads, even if the resource is
            // given up meanwhile.
            auto file = co_await wait::OnWorker([files = resource->GetAssetBundle(),
                                                 path = location->internalId] { return files->Read(path); });
            co_return co_await Catalogs::Make(type, std::move(file), location->primaryKey);
        } catch (const InvalidDataException&) {
            failure = std::current_exception();
            resource->Discard();
        } catch (const IOException&) {
            failure = std::current_exception();
            resource->Abandon();
        }
        // The second failure goes to the caller as it was thrown, after the resource has been
        // discarded or abandoned like the first.
        if (isLastTry) std::rethrow_exception(failure);
        bundle = co_await Catalogs::LoadDependency(location->dependencies.at(0));
    }
}

}  // namespace game::assets
