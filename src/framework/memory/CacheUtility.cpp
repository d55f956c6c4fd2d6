/*
 * Hands out pooled scratch objects: each getter passes its type's pool a reset action, or none,
 * and the size limit as it stands at that call.
 */
#include "framework/memory/CacheUtility.h"

namespace game {

namespace {

template <class T>
CacheManagerClassNew<T>& Pool() {
    // Built on the first call, which the language makes thread-safe; getter and counter of a type
    // reach the same pool because both come through here.
    static CacheManagerClassNew<T> pool;
    return pool;
}

}  // namespace

// No reset action is passed, so a caller must not count on zeroed bytes.
auto CacheUtility::GetCache_ZBuffer() -> Handle<ZBuffers> {
    return Pool<ZBuffers>().GetAutoReleaseCache(nullptr, MaxCacheSize_ZBuffer);
}
auto CacheUtility::GetCache_MD5Provider() -> Handle<MD5Provider> {
    return Pool<MD5Provider>().GetAutoReleaseCache([](MD5Provider& hash) { hash.Finish(); },
                                                   MaxCacheSize_MD5Provider);
}
auto CacheUtility::GetCache_MemoryStream() -> Handle<MemoryStream> {
    return Pool<MemoryStream>().GetAutoReleaseCache(
        [](MemoryStream& stream) {
            stream.SetLength(0);
            stream.SetPosition(0);
        },
        MaxCacheSize_MemoryStream);
}
auto CacheUtility::GetCache_StringBuilder() -> Handle<std::string> {
    return Pool<std::string>().GetAutoReleaseCache([](std::string& text) { text.clear(); },
                                                   MaxCacheSize_StringBuilder);
}

int CacheUtility::InactiveCount_ZBuffer() { return Pool<ZBuffers>().InactiveCount(); }
int CacheUtility::InactiveCount_MD5Provider() { return Pool<MD5Provider>().InactiveCount(); }
int CacheUtility::InactiveCount_MemoryStream() { return Pool<MemoryStream>().InactiveCount(); }
int CacheUtility::InactiveCount_StringBuilder() { return Pool<std::string>().InactiveCount(); }

}  // namespace game
