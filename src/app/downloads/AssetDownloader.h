/*
 * Declares the asset downloader behind screens::IAssetDownloader. Its caller refreshes the catalog
 * with DoPreDownloadSequence and then downloads in the foreground or in the background. Three
 * flags carry the state between these calls, two of them open to polling.
 */
#pragma once

#include "assets/loader/ResourceManager.h"
#include "platform/container/Inject.h"
#include "screens/title/Downloaders.h"

namespace game::net {
struct IApiHeaderSetter;
}
namespace game::services {
struct IAppService;
struct IPerformanceEstimation;
}  // namespace game::services
namespace game::ui {
struct IWorldMapResourceSource;
}

namespace game::app {

class AssetDownloader final : public Object, public Implements<screens::IAssetDownloader> {
public:
    // The single key that Plan asks about, so the announced size and the download cover what
    // belongs to it and nothing else.
    static constexpr const char* PreLoadAssetKey = "preload";
    static constexpr const char* CatalogName = "catalog_1.data";

    // A snapshot from the last DoPreDownloadSequence; a finished download doesn't reset it.
    bool IsNeedDownload() const override { return _isNeedDownload; }
    bool IsFinishDownloadAndLoad() const override { return _isFinishDownloadAndLoad; }
    Task<bool> DoPreDownloadSequence(remote::ResourceAssetGetDefaultModel resourceAsset,
                                     CancellationToken token) override;
    Task<bool> DoAssetDownloadSequence(Ptr<ui::RZUIViewController> parent,
                                       Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
                                       Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
                                       CodeBlockObserver& titleLoadingCodeBlockObserver,
                                       CancellationToken token) override;
    Task<> DoBackgroundAssetDownloadSequence(Ptr<ui::RZUIViewController> parent, bool isShowWarnDialog,
                                             Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
                                             Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
                                             CancellationToken token) override;
    void SetLowMaxDownloadSpeed() override;
    void SetDefaultMaxDownloadSpeed() override;

private:
    static assets::PreDownloadInfo Plan();
    int GetParallelCount() const;
    std::string WarningOf(int64_t size) const;
    // Returns only if the game goes on after the dialog. Otherwise it throws, so callers must let
    // the exception pass and not carry on.
    Task<> Tell(Ptr<ui::RZUIViewController> parent,
                Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer, std::string message);
    Task<assets::ResourceManagementResult<bool>> Download(
        assets::PreDownloadInfo info, Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
        CancellationToken token);
    Task<> BackgroundDownloadInternal(assets::PreDownloadInfo preDownloadInfo,
                                      Ptr<screens::IDownloadSequenceNotifier> downloadSequenceNotifier,
                                      CancellationToken token);

    Inject<net::IApiHeaderSetter> _apiHeaderSetter;
    Inject<ui::IWorldMapResourceSource> _worldMapResourceSource;
    Inject<services::IAppService> _appService;
    Inject<services::IPerformanceEstimation> _performanceEstimation;
    bool _isNeedDownload = false;
    // Goes from false to true once and bars a second background start; the foreground sequence
    // neither reads nor sets it.
    bool _isStartBackgroundDownload = false;
    // Set by the background path alone: at once if nothing is to be fetched, else after the world
    // map load.
    bool _isFinishDownloadAndLoad = false;
};

}  // namespace game::app
