#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game::app {

// How long each file's next download may take, and when it has been tried often enough: a failure doubles the
// time, and beyond the limit there is no other attempt.
class MasterFileTimeoutManager {
public:
    static constexpr int MinTimeoutSeconds = 3;
    static constexpr int MaxTimeoutSeconds = 60;
    static constexpr int BaseTimeoutSeconds = 3;
    static constexpr int SizeBasedTimeoutPerMB = 1;

    void InitializeFileTimeout(const std::string& fileName, int64_t fileSizeBytes);
    int GetFileTimeout(const std::string& fileName) const;
    void IncrementTimeout(const std::string& fileName);  // after a failure; nothing for an unknown file
    int GetRetryCount(const std::string& fileName) const;
    int GetMaxRetryCount(const std::string& fileName) const;  // only told
    bool IsMaxRetryReached(const std::string& fileName) const {
        return GetFileTimeout(fileName) > MaxTimeoutSeconds;
    }
    static int CalculateMaxRetryCount(int initialTimeout);
    void RemoveFile(const std::string& fileName) { _files.erase(fileName); }
    void Clear() { _files.clear(); }

private:
    struct File {
        int timeout = MinTimeoutSeconds;
        int retryCount = 0;
        int maxRetryCount = CalculateMaxRetryCount(MinTimeoutSeconds);
    };
    File Find(const std::string& fileName) const;

    std::map<std::string, File> _files;
};

}  // namespace game::app
