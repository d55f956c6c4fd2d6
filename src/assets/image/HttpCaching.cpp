/*
 * Keeps web responses on disk as pairs of files named by a hash of the URL, in a directory per
 * group. Initialize has to run first, since PathOf builds on its directory. The .info file vouches
 * for the .data file: LoadInfo finds nothing without it, so writing and deleting are ordered to
 * leave at worst a body without a record. Cleanup removes such leftovers before it trims by size.
 */
#include "assets/image/HttpCaching.h"

#include <algorithm>

#include "platform/crypto/Hash.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

constexpr int64_t c_minCacheSize = 12 << 20;
constexpr int64_t c_maxCacheSize = 16 << 20;
constexpr const char* c_infoExtension = ".info";
constexpr const char* c_dataExtension = ".data";

std::string HttpCacheRoot() { return Path::Combine(Folders::TemporaryCache(), "webrequest"); }

// The hash gives a name of hex digits that fits the file system, whatever characters the URL
// holds.
std::string KeyOf(std::string text) {
    for (char& c : text) {
        if (static_cast<unsigned char>(c) >= 0x80) c = '?';
    }
    return ToHex(Md5(BytesOf(text)));
}

std::string OtherHalf(const std::string& path, const char* extension) {
    return std::string(Path::WithoutExtension(path)) + extension;
}

}  // namespace

void HttpCaching::Initialize(const std::string& group) {
    _cacheDirectory = Path::Combine(HttpCacheRoot(), KeyOf(group));
    Directory::Create(_cacheDirectory);
}

std::string HttpCaching::PathOf(const std::string& url, const char* extension) const {
    if (!IsInitialized()) throw InvalidOperationException("HTTP Caching not initialized.");
    return Path::Combine(_cacheDirectory, KeyOf(url) + extension);
}

HttpCacheInfo HttpCaching::LoadInfo(const std::string& url) const {
    const auto path = PathOf(url, c_infoExtension);
    if (!File::Exists(path)) return HttpCacheInfo::Invalid();
    // An unreadable record counts as none, so the body is asked for from the host again.
    try {
        return HttpCacheInfo::Deserialize(File::ReadAllText(path));
    } catch (const Exception&) {
        Log::Warning("Load HTTP CacheInfo failed.");
        return HttpCacheInfo::Invalid();
    }
}

void HttpCaching::UpdateInfo(const std::string& url, const HttpCacheInfo& info) const {
    File::WriteSafely(PathOf(url, c_infoExtension), BytesOf(info.Serialize()));
}

Task<Bytes> HttpCaching::LoadContentsAsync(std::string url, CancellationToken token) const {
    try {
        // Awaited here and not handed on, so that this try catches a failed read.
        co_return co_await File::ReadAllBytesAsync(PathOf(url, c_dataExtension), token);
    } catch (...) {
        Log::Warning("Load HTTP Cache contents cata failed.");
        throw;
    }
}

Task<> HttpCaching::WriteContentsAsync(std::string url, Bytes contents, HttpCacheInfo info,
                                       CancellationToken token) const {
    // The old record goes first: if the write then fails or is cancelled, no record is left that
    // describes a missing or different body.
    File::Delete(PathOf(url, c_infoExtension));
    const auto path = PathOf(url, c_dataExtension);
    co_await wait::OnWorker([&] { File::WriteSafely(path, contents); }, token);
    UpdateInfo(url, info);
}

void HttpCaching::Delete(const std::string& url) const {
    if (!IsInitialized()) return;
    // A failure is logged and not thrown, since callers delete while they handle another error.
    try {
        File::Delete(PathOf(url, c_infoExtension));
        File::Delete(PathOf(url, c_dataExtension));
    } catch (const Exception&) {
        Log::Warning("Delete HTTP Cache failed.");
    }
}

void HttpCaching::DeleteHalves() const {
    for (const auto& path : Directory::GetFiles(_cacheDirectory)) {
        const auto* other = Path::Extension(path) == c_infoExtension ? c_dataExtension : c_infoExtension;
        if (!File::Exists(OtherHalf(path, other))) File::Delete(path);
    }
}

void HttpCaching::Cleanup() const {
    if (!IsInitialized()) throw InvalidOperationException("HTTP Caching not initialized.");
    // ClearAllCache may have removed the directory while _cacheDirectory is still set.
    if (!Directory::Exists(_cacheDirectory)) return;
    DeleteHalves();
    // Compared member by member in this order: the oldest access comes first, path and size settle
    // ties.
    struct Stored {
        FileTime lastAccess;
        std::string path;
        int64_t size;
        auto operator<=>(const Stored&) const = default;
    };
    std::vector<Stored> stored;
    int64_t total = 0;
    for (const auto& path : Directory::GetFiles(_cacheDirectory, "*.data")) {
        stored.push_back({File::LastAccessTime(path), path, File::Size(path)});
        total += stored.back().size;
    }
    // The gap between the limits keeps small excesses from causing a trim each time. With four
    // bodies of 5 MiB, 20 is above 16, so the two oldest go (15, then 10) and 10 ends the loop.
    if (total <= c_maxCacheSize) return;
    std::sort(stored.begin(), stored.end());
    for (const auto& each : stored) {
        if (total <= c_minCacheSize) return;
        File::Delete(OtherHalf(each.path, c_infoExtension));
        File::Delete(each.path);
        total -= each.size;
    }
}

void HttpCaching::ClearAllCache() {
    if (Directory::Exists(HttpCacheRoot())) Directory::Delete(HttpCacheRoot());
}

}  // namespace game::assets
