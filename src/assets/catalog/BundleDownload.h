#pragma once

#include <deque>
#include <functional>

#include "framework/Platform.h"
#include "platform/content/Catalogs.h"
#include "platform/task/Cancellation.h"

namespace game::assets {

struct ProgressData {
    int64_t Downloaded = 0;
    int64_t Total = 0;
    float BytePerSec = 0;
};

// How fast bytes came in the last 30 frames in which any came.
class DownloadVelocity {
public:
    void Begin();
    float Add(int64_t bytes);  // gives the rate in bytes a second

private:
    struct Frame {
        double deltaTime;
        int64_t deltaSize;
    };
    std::deque<Frame> _history;
    int64_t _currentFrame = 0;
    double _currentFrameBaseTime = 0;
    int64_t _currentFrameSize = 0;
};

// A bundle that is still to be downloaded, and the address that it was first needed for.
struct DownloadBundleInfo {
    ContentLocationRef assetBundleLocation;
    ContentLocationRef downloadEntry;
    int64_t size = 0;
};

// Downloads in advance what some addresses need, each bundle once.
class BundleDownload {
public:
    using Report = std::function<void(const ProgressData&)>;

    // A key that no catalog knows gives a warning; one that comes twice is an error.
    static std::vector<DownloadBundleInfo> GetDownloadRequiredBundleInfos(
        const std::vector<std::string>& keys);
    static int64_t TotalSize(const std::vector<DownloadBundleInfo>& plan);

    // Ends with the first failure.
    static Task<> Run(std::vector<DownloadBundleInfo> plan, std::shared_ptr<DownloadVelocity> velocity,
                      Report report, CancellationToken token);
};

}  // namespace game::assets
