#pragma once

#include <string>
#include <vector>

namespace game::assets {

// The bundles on this device: a flat folder with a data file and a hash file for each. Only a bundle whose
// hash file says the expected version counts; it is written last and deleted first. Main thread only.
class CustomCaching {
public:
    static std::string CacheRootPath();
    static std::string GetCachePath(const std::string& cacheFileName);

    static void Init(int version = 1);  // the encryption version is part of every encrypted bundle's own
    static bool Exists(const std::string& cacheFileName, const std::string& hash, bool isEncrypted);
    static void WriteHash(const std::string& cacheFileName, const std::string& hash, bool isEncrypted);
    // Takes over a downloaded file that was checked.
    static void Store(const std::string& cacheFileName, const std::string& downloadedPath,
                      const std::string& hash, bool isEncrypted);

    // While one lives, a restart of the game leaves the bundle's files alone, and others wait for it.
    class Download {
    public:
        explicit Download(std::string cacheFileName);
        Download(const Download&) = delete;
        ~Download();

    private:
        std::string _cacheFileName;
    };
    static bool IsDownloading(const std::string& cacheFileName);
    static std::string GetDownloadPath(const std::string& cacheFileName);

    static std::vector<std::string> GetCachedBundleList();  // the names of the data files
    static void ClearCache(const std::string& cacheFileName);
    static void ClearAllCache();
};

}  // namespace game::assets
