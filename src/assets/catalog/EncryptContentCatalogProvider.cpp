/*
 * Loads content catalogs and finds out when the host has newer ones. Loading first asks the host
 * for the version, then opens the device's copy if it has that version or the host gave none, and
 * otherwise fetches the data and saves it. Both ways end in a locator, which is also registered
 * for reading single files. Updating goes through the same loading and exchanges the locator in
 * the catalogs' list afterwards. A locator's id is the path it was loaded from, which is why ids
 * can be passed on as paths.
 */
#include "assets/catalog/EncryptContentCatalogProvider.h"

#include "assets/catalog/WebRequestQueue.h"
#include "assets/loader/ResourceManager.h"
#include "platform/crypto/Hash.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/text/Text.h"

namespace game::assets {

namespace {

constexpr int c_catalogTimeout = 40;  // seconds
constexpr size_t c_longestHash = 128;

// Replaces the extension: "catalog_1.json" becomes "catalog_1.hash" or "catalog_1.data".
std::string WithExtension(const std::string& path, const char* extension) {
    return std::string(Path::WithoutExtension(path)) + extension;
}

// The device's copy: the version in one file, and each version's data under a name of its own.
struct CachedCatalog {
    std::string stem;
    std::string hashPath;

    explicit CachedCatalog(const std::string& path)
        : stem(Path::Combine(ResourceManager::CachePath_Catalog(),
                             EncryptContentCatalogProvider::CacheStem(path))),
          hashPath(stem + ".hash") {}

    // The version is text from the host and may not suit a file name, so 16 digits of its SHA-256
    // stand for it. As each version has its own name, writing a new one leaves the old data
    // untouched.
    std::string DataPath(const std::string& hash) const {
        return stem + "." + ToHex(Sha256(BytesOf(hash))).substr(0, 16) + ".data";
    }
    std::string Hash() const {  // empty without a whole copy
        const auto hash = File::Exists(hashPath) ? File::ReadAllText(hashPath) : std::string();
        return File::Exists(DataPath(hash)) ? hash : std::string();
    }
    // The version comes last, so that after an interruption the copy from before still serves.
    void Write(ByteView data, const std::string& hash) const {
        const auto dataPath = DataPath(hash);
        Directory::Create(ResourceManager::CachePath_Catalog());
        File::WriteSafely(dataPath, data);
        File::WriteSafely(hashPath, BytesOf(hash));
        // Only now does the hash file point to the new data, so the older data can go. The dot
        // after the stem limits this to the same catalog's files.
        for (const auto& old : Directory::GetFiles(ResourceManager::CachePath_Catalog(), "*.data")) {
            if (old.starts_with(stem + ".") && old != dataPath) File::Delete(old);
        }
    }
};

Ref<ContentCatalogLocator> MakeLocator(const std::string& path, const std::string& hash,
                                       const ContentCatalog& catalog) {
    // The locator's constructor throws for a catalog that it refuses, so such a one is never
    // registered.
    auto locator = New<ContentCatalogLocator>(path, hash, catalog);
    ContentFiles::Add(locator);
    return locator;
}

// Empty when the host can't be asked.
Task<std::string> LoadHash(std::string path) {
    try {
        const auto data = co_await DataProvider::Load(WithExtension(path, ".hash"));
        // An answer of more than 128 bytes is taken for something other than a version and counts
        // as unknown. Trimming removes a line break at the end, which would make equal versions
        // differ.
        co_return data.size() <= c_longestHash ? std::string(Trim(TextOf(data))) : std::string();
    } catch (const IOException& error) {
        Log::Warning("The version of the catalog " + path + " is unknown: " + error.Message());
        co_return std::string();
    }
}

}  // namespace

// A file on this machine goes before the network, and a path that is neither a file nor a web
// address throws. Failed requests throw an IOException too, which LoadHash turns into an unknown
// version.
Task<Bytes> DataProvider::Load(std::string path) {
    if (File::Exists(path)) co_return co_await File::ReadAllBytesAsync(path, {});
    if (!path.starts_with("http://") && !path.starts_with("https://")) {
        throw IOException("Invalid path in DataProvider: '" + path + "'.");
    }
    const auto request = New<WebRequest>(path);
    request->SetTimeout(c_catalogTimeout);
    co_await WebRequestQueue::Send(request);
    if (request->Result() != WebResult::Success) {
        throw IOException("DataProvider unable to load from url " + path + ", result='" + request->Error() +
                          "'.");
    }
    co_return request->TakeData();
}

// The extension is made the same before hashing, so "x/catalog_1.json" and "x/catalog_1.data"
// share a stem, while the same file name in another folder gets a different one.
std::string EncryptContentCatalogProvider::CacheStem(const std::string& path) {
    return ToHex(Sha256(BytesOf(WithExtension(path, ".hash")))).substr(0, 16);
}

Task<Ref<IContentLocator>> EncryptContentCatalogProvider::Load(std::string path) {
    try {
        co_return co_await LoadCachedOrRemote(path);
    } catch (const OperationCanceledException&) {
        // Passed on unchanged, so that a cancelled load doesn't look like a failure that should be
        // tried again.
        throw;
    } catch (const Exception& error) {
        throw IOException(std::string(c_catalogTextMark) + " " + path + ": " + error.Message(),
                          std::current_exception());
    }
}

Task<Ref<IContentLocator>> EncryptContentCatalogProvider::LoadCachedOrRemote(std::string path) {
    const auto remoteHash = co_await LoadHash(path);
    const CachedCatalog copy(path);
    const auto copiedHash = copy.Hash();
    // With a copy of version "a1", the host's answer "a1" or none at all uses the copy, and "b2"
    // fetches the new data. Without a whole copy the data is always fetched.
    if (!copiedHash.empty() && (remoteHash.empty() || remoteHash == copiedHash)) {
        try {
            co_return co_await LoadCached(path, copiedHash);
        } catch (const OperationCanceledException&) {
            throw;
        } catch (const Exception& error) {
            Log::Warning("The device's copy of the catalog " + path + " is damaged: " + error.Message());
            // Without its hash file the copy no longer counts, so the next load won't try it
            // again. This one goes on to the host below.
            File::Delete(copy.hashPath);
        }
    }
    co_return co_await LoadRemote(path, remoteHash);
}

Task<Ref<IContentLocator>> EncryptContentCatalogProvider::LoadCached(std::string path, std::string hash) {
    // The key is asked for on this thread while the captures are made; the worker only reads and
    // opens the file.
    const auto catalog = co_await wait::OnWorker(
        [dataPath = CachedCatalog(path).DataPath(hash), hash, password = _keyProvider->ProvideKey()] {
            return ContentCatalog::Open(File::ReadAllBytes(dataPath), hash, password);
        });
    co_return MakeLocator(path, hash, catalog);
}

Task<Ref<IContentLocator>> EncryptContentCatalogProvider::LoadRemote(std::string path, std::string hash) {
    const auto data = co_await DataProvider::Load(WithExtension(path, ".data"));
    // The references stay valid because this coroutine waits for the worker to finish.
    const auto catalog = co_await wait::OnWorker([&data, &hash, password = _keyProvider->ProvideKey()] {
        return ContentCatalog::Open(data, hash, password);
    });
    // Made before the copy is written, so that a catalog which can't be opened or is refused never
    // replaces the one on the device.
    const auto locator = MakeLocator(path, hash, catalog);
    co_await wait::OnWorker([&] { CachedCatalog(path).Write(data, hash); });
    co_return locator;
}

Task<std::vector<std::string>> EncryptContentCatalogProvider::CheckForUpdates() {
    std::vector<std::string> ids;
    // Goes through a copy of the list, since other code may change the list while a version is
    // awaited.
    for (const auto& locator : std::vector(Catalogs::Locators())) {
        const auto catalog = Cast<ContentCatalogLocator>(locator);
        if (!catalog) continue;
        const auto hash = co_await LoadHash(catalog->LocatorId());
        // An unknown version isn't reported, so being offline doesn't look like an update.
        if (!hash.empty() && hash != catalog->Hash()) ids.push_back(catalog->LocatorId());
    }
    co_return ids;
}

Task<> EncryptContentCatalogProvider::Update(std::vector<std::string> ids) {
    for (const auto& id : ids) {
        // Loaded before the old locator is removed: if this throws, the old one stays in use. Ids
        // earlier in the list are already updated by then.
        const auto updated = co_await Load(id);
        // The copy is needed because Remove changes the list, and it keeps each locator alive
        // during the call. Nothing is awaited between Remove and Add, so other coroutines on this
        // thread don't find the catalog missing.
        for (const auto& locator : std::vector(Catalogs::Locators())) {
            if (locator->LocatorId() == id) Catalogs::Remove(*locator);
        }
        Catalogs::Add(updated);
    }
}

}  // namespace game::assets
