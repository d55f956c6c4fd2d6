/*
 * Plans and runs the download of bundles ahead of their use. GetDownloadRequiredBundleInfos turns
 * addresses into a list of bundles with their sizes, and Run groups that list by address and loads
 * the groups side by side. All loads add their bytes to one shared DownloadBatch, which asks
 * DownloadVelocity for the rate and passes the sums to the report.
 */
#include "assets/catalog/BundleDownload.h"

#include <cmath>
#include <numeric>

#include "assets/catalog/CustomAssetBundleProvider.h"
#include "assets/catalog/ReleasedAssetNameLogger.h"
#include "framework/async/Semaphore.h"
#include "platform/collection/HashMap.h"
#include "platform/log/Log.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"

namespace game::assets {

namespace {

constexpr size_t c_downloadHistoryMaxSize = 30;  // frames
constexpr int c_concurrentPreDownload = 20;      // addresses

// What all downloads of one run report to.
struct DownloadBatch {
    ProgressData progress;
    std::shared_ptr<DownloadVelocity> velocity;
    BundleDownload::Report report;

    void Add(int64_t bytes) {
        progress.Downloaded += bytes;
        progress.BytePerSec = velocity->Add(bytes);
        Tell();
    }
    void Tell() const {
        // Calling a copy keeps the function alive even when the call itself leads to the member
        // being cleared.
        const auto tell = report;  // it may cancel the download, which then drops the report
        if (tell) tell(progress);
    }
};

Task<> DownloadBundle(DownloadBundleInfo info, std::shared_ptr<DownloadBatch> batch,
                      CancellationToken token) {
    const auto counted = std::make_shared<int64_t>(0);
    // The loader tells a fraction of the whole, while the batch wants new bytes. For a size of
    // 1000, fractions 0.25 and then 0.6 add 250 and 350.
    const auto count = [counted, batch, size = info.size](float fraction) {
        const auto downloaded = std::llround(static_cast<double>(fraction) * static_cast<double>(size));
        batch->Add(downloaded - std::exchange(*counted, downloaded));
    };
    co_await wait::WithToken(wait::WithoutResult(Catalogs::LoadDependency(info.assetBundleLocation, count)),
                             token);
    // The loader need not have told a fraction of 1, so the rest is added here; otherwise the sum
    // would stay short of the total.
    if (*counted < info.size) count(1);
}

Task<> DownloadEntry(std::vector<DownloadBundleInfo> bundles, std::shared_ptr<DownloadBatch> batch,
                     Semaphore slots, CancellationToken token) {
    // The slot is held until this coroutine ends. It limits addresses, not bundles: all bundles of
    // one address start together.
    const auto slot = co_await slots.GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, token);
    std::vector<Task<>> downloads;
    for (const auto& bundle : bundles) downloads.push_back(DownloadBundle(bundle, batch, token));
    co_await wait::All(std::move(downloads));
    // There is a first bundle, because Run creates a group only to put one into it.
    ReleasedAssetNameLogger::Log("DownloadTask_" + bundles.front().downloadEntry->primaryKey);
}

}  // namespace

// The history stays, so the rate of an earlier run carries over into the next; only the open frame
// starts anew.
void DownloadVelocity::Begin() {
    _currentFrame = Time::FrameCount();
    _currentFrameBaseTime = Time::SinceStart();
    _currentFrameSize = 0;
}

float DownloadVelocity::Add(int64_t bytes) {
    if (_currentFrame == Time::FrameCount()) {
        _currentFrameSize += bytes;
    } else {
        const auto now = Time::SinceStart();
        // The first bytes of a new frame close the one before. If 500 bytes came in a frame that
        // began at 10.0 s and the next bytes come at 10.5 s, {0.5, 500} is stored, which alone
        // gives 1000 bytes a second. The new bytes count once their own frame is closed.
        _history.push_back({now - std::exchange(_currentFrameBaseTime, now), _currentFrameSize});
        if (_history.size() > c_downloadHistoryMaxSize) _history.pop_front();
        _currentFrameSize = bytes;
        _currentFrame = Time::FrameCount();
    }
    Frame sum{};
    for (const auto& frame : _history) {
        sum.deltaTime += frame.deltaTime;
        sum.deltaSize += frame.deltaSize;
    }
    // Without closed frames the time is zero, and dividing by it has to be avoided.
    return sum.deltaTime < 1e-6 ? 0 : static_cast<float>(static_cast<double>(sum.deltaSize) / sum.deltaTime);
}

std::vector<DownloadBundleInfo> BundleDownload::GetDownloadRequiredBundleInfos(
    const std::vector<std::string>& keys) {
    HashMap<std::string, bool> asked;
    HashMap<const ContentLocation*, bool> seen;
    std::vector<DownloadBundleInfo> plan;
    for (const auto& key : keys) {
        const auto locations = Catalogs::Locate(key);
        asked.Add(key, !locations.empty());
        if (locations.empty()) Log::Warning("no key : " + key);
        for (const auto& location : locations) {
            for (const auto& dependency : location->dependencies) {
                // If A needs b1 and b2, and B needs b2 and b3, then b2 is planned for A alone. A
                // bundle of size 0 has nothing left to download and stays out of the plan.
                if (!seen.TryAdd(dependency.get(), true)) continue;
                const auto size = CustomAssetBundleResource::ComputeSize(*dependency);
                if (size > 0) plan.push_back({dependency, location, size});
            }
        }
    }
    return plan;
}

int64_t BundleDownload::TotalSize(const std::vector<DownloadBundleInfo>& plan) {
    // The start value must be 64 bits wide, since its type is the type in which the sum is kept.
    return std::accumulate(plan.begin(), plan.end(), int64_t(0),
                           [](int64_t sum, const auto& info) { return sum + info.size; });
}

Task<> BundleDownload::Run(std::vector<DownloadBundleInfo> plan, std::shared_ptr<DownloadVelocity> velocity,
                           Report report, CancellationToken token) {
    const auto batch =
        std::make_shared<DownloadBatch>(DownloadBatch{{0, TotalSize(plan), 0}, velocity, std::move(report)});
    batch->Tell();
    velocity->Begin();

    HashMap<std::string, std::vector<DownloadBundleInfo>> entries;
    for (const auto& info : plan) entries[info.downloadEntry->primaryKey].push_back(info);
    const Semaphore slots(c_concurrentPreDownload);
    const auto others = CancellationTokenSource::Linked({token});
    std::vector<Task<>> downloads;
    for (const auto& bundles : entries.Values()) {
        downloads.push_back(DownloadEntry(bundles, batch, slots, others.Token()));
    }
    const auto failure = co_await wait::Outcome(wait::All(std::move(downloads)));
    if (failure) {
        // Loads that have begun can still tell their progress after the cancellation, so the
        // report has to go before Cancel, or the caller would hear from a run that has failed.
        batch->report = nullptr;  // what others still wait for goes on
        others.Cancel();
        std::rethrow_exception(failure);
    }
    batch->progress.Downloaded = batch->progress.Total;
    batch->Tell();
}

}  // namespace game::assets
