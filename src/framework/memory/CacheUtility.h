#pragma once

#include <array>
#include <atomic>
#include <string>

#include "framework/Platform.h"
#include "framework/pooling/CacheManager.h"
#include "platform/crypto/Hash.h"
#include "platform/file/Stream.h"

namespace game {

// Scratch objects for a moment, on any thread: work that repeats allocates nothing. They come empty, and go
// back when their handle ends.
//
//   const auto text = CacheUtility::GetCache_StringBuilder();
//   *text += "...";
class CacheUtility {
public:
    using ZBuffers = std::array<uint8_t, 2048>;  // for what is compressed piece by piece
    struct MD5Provider : Hash {
        MD5Provider() : Hash(HashKind::Md5) {}
    };
    template <class T>
    using Handle = typename CacheManager<T>::AutoRelease;

    [[nodiscard]] static Handle<ZBuffers> GetCache_ZBuffer();
    [[nodiscard]] static Handle<MD5Provider> GetCache_MD5Provider();
    [[nodiscard]] static Handle<MemoryStream> GetCache_MemoryStream();
    [[nodiscard]] static Handle<std::string> GetCache_StringBuilder();

    // How many idle ones are kept of those taken from now on; below 0 all.
    static inline std::atomic<int> MaxCacheSize_ZBuffer = -1;
    static inline std::atomic<int> MaxCacheSize_MD5Provider = -1;
    static inline std::atomic<int> MaxCacheSize_MemoryStream = -1;
    static inline std::atomic<int> MaxCacheSize_StringBuilder = -1;

    static int InactiveCount_ZBuffer();
    static int InactiveCount_MD5Provider();
    static int InactiveCount_MemoryStream();
    static int InactiveCount_StringBuilder();
};

}  // namespace game
