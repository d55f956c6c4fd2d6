/*
 * Keeps downloaded bundles in one folder and tells whether a wanted version is there. A download
 * marks its name, writes to a path beside the final one and hands the file to Store, which
 * replaces the old bundle and records the hash that Exists compares later. The recorded hashes are
 * also kept in memory, so methods that change hash files must change both. Cleaning up, at the
 * start or on request, passes over the files of marked downloads.
 */
#include "assets/catalog/CustomCaching.h"

#include <algorithm>

#include "assets/loader/ResourceManager.h"
#include "platform/collection/HashMap.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/object/Exception.h"

namespace game::assets {

namespace {

// Becomes part of the recorded hash of encrypted bundles. Another number makes all of those in the
// cache count as missing, while plain ones remain valid.
int s_encryptVersion = 1;

// What hash files say that were read or written in this run.
HashMap<std::string, std::string>& BundleHashes() {
    static HashMap<std::string, std::string> hashes;
    return hashes;
}

// Used as a set; the values mean nothing. Marks aren't counted, so a name may have only one
// Download at a time: the first of two to end would remove the mark of both.
HashMap<std::string, bool>& RunningDownloads() {
    static auto* downloads = new HashMap<std::string, bool>;  // some may end after static objects
    return *downloads;
}

bool IsPartOfRunningDownload(const std::string& path) {
    const auto& names = RunningDownloads().Keys();
    return std::any_of(names.begin(), names.end(), [&](const std::string& name) {
        // Compares beginnings, so that files whose names merely continue the download path are
        // kept too, not just "ui.bundle.new" itself.
        return path.starts_with(CustomCaching::GetDownloadPath(name));
    });
}

// What a running download has written stays.
void DeleteFiles(bool (*isUnwanted)(std::string_view extension)) {
    for (const auto& path : Directory::GetFiles(CustomCaching::CacheRootPath())) {
        if (isUnwanted(Path::Extension(path)) && !IsPartOfRunningDownload(path)) File::Delete(path);
    }
}

std::string MakeActualHash(const std::string& hash, bool isEncrypted) {
    // With version 1 the hash "abc" is recorded as "abc/1" for an encrypted bundle and as "abc"
    // for a plain one, so neither passes for the other.
    return isEncrypted ? hash + "/" + std::to_string(s_encryptVersion) : hash;
}

std::string HashPath(const std::string& cacheFileName) {
    return CustomCaching::GetCachePath(cacheFileName) + ".hash";
}

}  // namespace

std::string CustomCaching::CacheRootPath() { return ResourceManager::CachePath_AssetBundles(); }

std::string CustomCaching::GetCachePath(const std::string& cacheFileName) {
    // A name must be a single part of a path, because files under the result are written and
    // deleted. The second test also refuses names such as "a..b". The paths of hash files and
    // downloads are built on this one and share the check.
    if (!Path::IsPlainName(cacheFileName) || cacheFileName.find("..") != std::string::npos) {
        throw ArgumentException("No name for a bundle: " + cacheFileName);
    }
    return Path::Combine(CacheRootPath(), cacheFileName);
}

void CustomCaching::Init(int version) {
    // The hash files are read again from here on, in case they have changed since.
    BundleHashes().Clear();
    s_encryptVersion = version;
    const auto root = CacheRootPath();
    if (!Directory::Exists(root)) {
        const auto legacy = Path::Combine(Folders::TemporaryCache(), "assetbundles");
        if (Directory::Exists(legacy)) Directory::Delete(legacy);
        Directory::Create(root);
    }
    // Removes "ui.bundle.new", for example, unless its download is still running.
    DeleteFiles([](std::string_view extension) {  // it was interrupted
        return extension != ".bundle" && extension != ".hash";
    });
}

// The files are looked at only until the hash is known; after that the remembered text decides.
// Another version gives false but deletes nothing, as Store clears the old bundle when the new one
// has come.
bool CustomCaching::Exists(const std::string& cacheFileName, const std::string& hash, bool isEncrypted) {
    auto* stored = BundleHashes().Find(cacheFileName);
    if (!stored) {
        const auto hashPath = HashPath(cacheFileName);
        if (!File::Exists(GetCachePath(cacheFileName)) || !File::Exists(hashPath)) return false;
        stored = &BundleHashes().Set(cacheFileName, File::ReadAllText(hashPath));
    }
    return *stored == MakeActualHash(hash, isEncrypted);
}

void CustomCaching::WriteHash(const std::string& cacheFileName, const std::string& hash, bool isEncrypted) {
    const auto text = MakeActualHash(hash, isEncrypted);
    // The file comes first, so that memory claims nothing if writing throws.
    File::WriteSafely(HashPath(cacheFileName), BytesOf(text));
    BundleHashes().Set(cacheFileName, text);
}

void CustomCaching::Store(const std::string& cacheFileName, const std::string& downloadedPath,
                          const std::string& hash, bool isEncrypted) {
    // The old hash must be gone before the data changes. An interruption after the move leaves a
    // bundle without a hash file, which Exists takes as missing.
    ClearCache(cacheFileName);
    File::Move(downloadedPath, GetCachePath(cacheFileName));
    WriteHash(cacheFileName, hash, isEncrypted);
}

CustomCaching::Download::Download(std::string cacheFileName) : _cacheFileName(std::move(cacheFileName)) {
    RunningDownloads().Set(_cacheFileName, true);
}
CustomCaching::Download::~Download() { RunningDownloads().Remove(_cacheFileName); }

bool CustomCaching::IsDownloading(const std::string& cacheFileName) {
    return RunningDownloads().Contains(cacheFileName);
}
std::string CustomCaching::GetDownloadPath(const std::string& cacheFileName) {
    return GetCachePath(cacheFileName) + ".new";
}

// Lists what data files there are, whether or not a hash file vouches for them.
std::vector<std::string> CustomCaching::GetCachedBundleList() {
    std::vector<std::string> names;
    if (!Directory::Exists(CacheRootPath())) return names;
    for (const auto& path : Directory::GetFiles(CacheRootPath(), "*.bundle")) {
        names.emplace_back(Path::FileName(path));
    }
    return names;
}

void CustomCaching::ClearCache(const std::string& cacheFileName) {
    // Store calls this for bundles that were never cached as well, so the entry and both files may
    // be missing.
    BundleHashes().Remove(cacheFileName);
    File::Delete(HashPath(cacheFileName));
    File::Delete(GetCachePath(cacheFileName));
}

void CustomCaching::ClearAllCache() {
    BundleHashes().Clear();
    if (!Directory::Exists(CacheRootPath())) return;
    DeleteFiles([](std::string_view) { return true; });
    // A running download still writes into the folder, so it stays until a later call.
    if (RunningDownloads().IsEmpty()) Directory::Delete(CacheRootPath());
}

}  // namespace game::assets
