#pragma once

#include <string>

#include "assets/image/HttpCacheInfo.h"
#include "platform/file/Bytes.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::assets {

// The stored responses of one group: for each address a file with the body and one with what is known of it.
// The second one is written last and deleted first.
class HttpCaching {
public:
    void Initialize(const std::string& group);
    bool IsInitialized() const { return !_cacheDirectory.empty(); }

    HttpCacheInfo LoadInfo(const std::string& url) const;  // invalid without a stored response
    void UpdateInfo(const std::string& url, const HttpCacheInfo& info) const;
    Task<Bytes> LoadContentsAsync(std::string url, CancellationToken token) const;
    Task<> WriteContentsAsync(std::string url, Bytes contents, HttpCacheInfo info,
                              CancellationToken token) const;
    void Delete(const std::string& url) const;

    void Cleanup() const;  // above 16 MiB, the responses that nobody asked for longest go until 12 are left
    static void ClearAllCache();  // of all groups

private:
    std::string PathOf(const std::string& url, const char* extension) const;
    void DeleteHalves() const;

    std::string _cacheDirectory;
};

}  // namespace game::assets
