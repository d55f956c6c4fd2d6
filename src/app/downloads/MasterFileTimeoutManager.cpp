/*
 * Gives each file a download time that grows with its size, doubles it after a failure and reports
 * how many failures fit within the limit. InitializeFileTimeout creates the entry,
 * IncrementTimeout changes it, and the getters read a copy through Find.
 */
#include "app/downloads/MasterFileTimeoutManager.h"

#include <algorithm>
#include <cmath>

namespace game::app {

// Counts the doublings until the time exceeds 60 seconds. From 3: log2(20) is about 4.3, so 4 + 1
// = 5 (6, 12, 24, 48, 96). The argument must be positive.
int MasterFileTimeoutManager::CalculateMaxRetryCount(int initialTimeout) {
    return static_cast<int>(std::floor(std::log2(60.0 / initialTimeout))) + 1;
}

void MasterFileTimeoutManager::InitializeFileTimeout(const std::string& fileName, int64_t fileSizeBytes) {
    // Rounds up to whole megabytes: 2.5 MB counts as 3 and gives 3 + 3 = 6 seconds. An empty file
    // counts as one megabyte and gets 4.
    const int megabytes = static_cast<int>(std::ceil(static_cast<double>(fileSizeBytes) / 1024 / 1024));
    const int timeout =
        std::max(MinTimeoutSeconds, BaseTimeoutSeconds + std::max(1, megabytes) * SizeBasedTimeoutPerMB);
    // Replaces an existing entry, so its retries start again at 0.
    _files[fileName] = {std::min(timeout, MaxTimeoutSeconds), 0, CalculateMaxRetryCount(timeout)};
}

// An unknown file gets the defaults: 3 seconds, no retries, and 5 as the most.
MasterFileTimeoutManager::File MasterFileTimeoutManager::Find(const std::string& fileName) const {
    const auto found = _files.find(fileName);
    return found == _files.end() ? File() : found->second;
}

int MasterFileTimeoutManager::GetFileTimeout(const std::string& fileName) const {
    return Find(fileName).timeout;
}
int MasterFileTimeoutManager::GetRetryCount(const std::string& fileName) const {
    return Find(fileName).retryCount;
}
int MasterFileTimeoutManager::GetMaxRetryCount(const std::string& fileName) const {
    return Find(fileName).maxRetryCount;
}

void MasterFileTimeoutManager::IncrementTimeout(const std::string& fileName) {
    const auto found = _files.find(fileName);
    if (found == _files.end()) return;
    ++found->second.retryCount;
    // Not capped here, because IsMaxRetryReached waits for a time above 60.
    found->second.timeout *= 2;
}

}  // namespace game::app
