/*
 * Brings the asset catalog up to date, works out how much is still to be fetched and fetches it,
 * either while the caller waits or in the background. DoPreDownloadSequence comes first, as both
 * later sequences size their download with Plan, which goes by the current catalog. They can
 * announce the size through Tell, hand the plan to Download and then load the world map resources.
 * Tell ends a sequence by throwing if the game stops or reboots meanwhile.
 */
#include "app/downloads/AssetDownloader.h"

#include "assets/catalog/WebRequestQueue.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "framework/text/TextParameters.h"
#include "net/api/ApiRequestHeaders.h"
#include "net/api/ExternalHost.h"
#include "net/api/NetworkEvents.h"
#include "screens/title/DownloadSequenceNotifier.h"
#include "services/IAppService.h"
#include "services/device/PerformanceEstimation.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::app {

using services::SpecEstimation;

namespace {

constexpr int64_t c_mebibyte = 1024 * 1024;
constexpr int64_t c_shownSteps = 10 * c_mebibyte;
constexpr int64_t c_bigData = 200 * c_mebibyte;

// Integer division drops the remainder, so sizes are rounded down to steps of 10 MiB: 37 MiB makes
// 3 steps and is passed on as 30 MiB.
std::string SizeText(int64_t size) { return GetBytesSizeText(size / c_shownSteps * c_shownSteps, true); }

}  // namespace

// Nothing is kept here: each call asks the resource manager anew, so a plan made before a catalog
// update must not be used after it.
assets::PreDownloadInfo AssetDownloader::Plan() {
    return assets::ResourceManager::GetInstance()->CreatePreDownloadInfo({PreLoadAssetKey}).Value;
}

int AssetDownloader::GetParallelCount() const {
    return _performanceEstimation->DevicePerformanceEstimate() == SpecEstimation::Low ? 10 : 20;
}

Task<bool> AssetDownloader::DoPreDownloadSequence(remote::ResourceAssetGetDefaultModel resourceAsset,
                                                  CancellationToken token) {
    const auto manager = assets::ResourceManager::GetInstance();
    manager->SetAssetNo(resourceAsset.VersionNo);
    _apiHeaderSetter->SetAdditionalRequestHeader(net::ApiRequestHeaders::AssetHash, resourceAsset.Hash);
    _apiHeaderSetter->SetAdditionalRequestHeader(net::ApiRequestHeaders::AssetVersion,
                                                 assets::ResourceManager::AssetVersion);
    const auto host = net::ExternalHostHolder::ExternalHostInfo()->AssetHost->Host();
    const auto folder = host.Resolve(resourceAsset.CatalogPath + "/" + GetPlatformName()).Text();
    co_await manager->UpdateMainContentCatalog(folder, CatalogName, std::move(token));
    // Measured after the catalog update, or the size would refer to the previous catalog. If the
    // update throws, the flag keeps its former value.
    _isNeedDownload = Plan().TotalSize > 0;
    co_return _isNeedDownload;
}

Task<assets::ResourceManagementResult<bool>> AssetDownloader::Download(
    assets::PreDownloadInfo info, Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
    CancellationToken token) {
    // Not a coroutine: the task goes straight to the caller, and the parameters may be gone before
    // the progress callback runs. Hence the callback has its own copy of the notifier, which may
    // be null.
    return assets::ResourceManager::GetInstance()->PreDownload(
        std::move(info), GetParallelCount(),
        [downloadSequenceNotifier](const assets::DownloadProgressInfo& progress) {
            if (downloadSequenceNotifier)
                downloadSequenceNotifier->UpdateSubStepProgress("asset_download", progress.Progress());
        },
        std::move(token));
}

// The dialog also goes when the game ends or starts anew, and then nothing follows.
Task<> AssetDownloader::Tell(Ptr<ui::RZUIViewController> parent,
                             Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
                             std::string message) {
    co_await commonConfirmDialogPlayer->PlayConfirmDialogAsync(parent, std::move(message));
    GlobalTask::GetCancellationToken().ThrowIfCancellationRequested();
    if (_appService->IsRebooting()) throw OperationCanceledException();
}

Task<bool> AssetDownloader::DoAssetDownloadSequence(
    Ptr<ui::RZUIViewController> parent, Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
    Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
    CodeBlockObserver& titleLoadingCodeBlockObserver, CancellationToken token) {
    auto info = Plan();
    if (info.TotalSize < 1) co_return false;
    titleLoadingCodeBlockObserver.AddMarker("PreDownloadAsset");
    co_await Tell(parent, commonConfirmDialogPlayer,
                  Localization::Get("data_download_size_text", SizeText(info.TotalSize)));
    const auto result = co_await Download(std::move(info), std::move(downloadSequenceNotifier), token);
    // A download can fail without throwing, so the result must be tested. The world map isn't
    // loaded then and the closing marker isn't set.
    if (!result.Value) {
        _appService->Reboot();
        co_return false;
    }
    co_await _worldMapResourceSource->Load(token);
    titleLoadingCodeBlockObserver.AddMarker("PreDownloadAsset", true);
    co_return true;
}

std::string AssetDownloader::WarningOf(int64_t size) const {
    auto message = Localization::Get("data_download_size_text_tutorial", SizeText(size));
    // Strictly more, and by the true size: 205 MiB is shown as 200 MiB and still gets this
    // paragraph, while exactly 200 MiB doesn't.
    if (size > c_bigData)
        message += "\n\n" + Localization::Get("data_download_size_text_tutorial_with_Big_data");
    if (_performanceEstimation->DevicePerformanceEstimate() != SpecEstimation::High)
        message += "\n\n" + Localization::Get("data_download_size_text_tutorial_with_spec_change");
    return message;
}

// Ends once the download is started, not when it is done. The caller's token is unnamed and has no
// effect, as the download runs on the global one.
Task<> AssetDownloader::DoBackgroundAssetDownloadSequence(
    Ptr<ui::RZUIViewController> parent, bool isShowWarnDialog,
    Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
    Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier, CancellationToken) {
    // Raised before the first suspension, so a second call returns at once even while the first
    // still waits for the dialog.
    if (std::exchange(_isStartBackgroundDownload, true)) co_return;
    auto info = Plan();
    if (info.TotalSize < 1) {
        // Nothing to fetch counts as finished; otherwise whoever polls the flag would wait for a
        // download that never starts.
        _isFinishDownloadAndLoad = true;
        co_return;
    }
    if (isShowWarnDialog) co_await Tell(parent, commonConfirmDialogPlayer, WarningOf(info.TotalSize));
    // It outlives the screens of a new player.
    AsyncFlow::Run(BackgroundDownloadInternal(std::move(info), std::move(downloadSequenceNotifier),
                                              GlobalTask::GetCancellationToken()));
}

Task<> AssetDownloader::BackgroundDownloadInternal(
    assets::PreDownloadInfo preDownloadInfo, Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
    CancellationToken token) {
    co_await Download(std::move(preDownloadInfo), std::move(downloadSequenceNotifier), token);
    co_await _worldMapResourceSource->Load(token);
    // Raised last: an exception or a cancellation in either await leaves it false.
    _isFinishDownloadAndLoad = true;
}

// The limit belongs to the request queue and not to this object, so it stays until it is set
// again. GetParallelCount is a separate limit, read when a download starts.
void AssetDownloader::SetLowMaxDownloadSpeed() { assets::WebRequestQueue::SetMaxConcurrentRequests(5); }
void AssetDownloader::SetDefaultMaxDownloadSpeed() {
    assets::WebRequestQueue::SetMaxConcurrentRequests(assets::WebRequestQueue::DefaultMaxRequest);
}

}  // namespace game::app
