#pragma once

#include "data/master/MasterDataManifest.h"
#include "platform/task/Cancellation.h"
#include "remote/account/GameModels.h"

namespace game {
class CodeBlockObserver;
}
namespace game::ui {
class RZUIViewController;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui

// What the start of the game fetches before there is a world. Observers outlive the calls.
namespace game::screens {

struct IDownloadSequenceNotifier;

ENUM(MasterDataDownloadResult, Success = 0, NetworkError = 1, ResourceMasterFailed = 2, Cancel = 3);

// Keeps the fixed tables on this machine in step with the server's release.
struct IMasterDataDownloader {
    using Progress = std::function<void(int current, int total)>;

    virtual ~IMasterDataDownloader() = default;
    virtual bool IsNeedDownload() const = 0;  // some files differ from the release
    // Compares the files with the manifest; true when something must be downloaded.
    virtual Task<bool> PreLoadMasterData(CodeBlockObserver& codeBlockObserver,
                                         CancellationToken cancellationToken,
                                         remote::ResourceMasterGetDefaultModel resourceMasterGet,
                                         data::MasterDataManifest manifest) = 0;
    // Waits for the comparison, then fetches what differs and loads all tables.
    virtual Task<MasterDataDownloadResult> DownloadAndLoad(Progress onDownloadProgress,
                                                           CancellationToken cancellationToken) = 0;
    virtual Task<> LoadMasterData(CancellationToken cancellationToken) = 0;
    virtual Task<data::MasterDataManifest> DownloadManifest(
        CancellationToken cancellationToken, remote::ResourceMasterGetDefaultModel resourceMasterGet) = 0;
    virtual Task<> UpdateNeedDownload(CancellationToken cancellationToken) = 0;
};

// Fetches the content that the game needs before the world map.
struct IAssetDownloader {
    virtual ~IAssetDownloader() = default;
    virtual bool IsNeedDownload() const = 0;
    virtual bool IsFinishDownloadAndLoad() const = 0;  // of the background download
    // Loads the catalog; true when something must be downloaded.
    virtual Task<bool> DoPreDownloadSequence(remote::ResourceAssetGetDefaultModel resourceAsset,
                                             CancellationToken token) = 0;
    // Tells the player how much it is and fetches it. False when there was nothing, or when it failed and the
    // game starts anew.
    virtual Task<bool> DoAssetDownloadSequence(Ptr<ui::RZUIViewController> parent,
                                               Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
                                               Ptr<IDownloadSequenceNotifier> downloadSequenceNotifier,
                                               CodeBlockObserver& titleLoadingCodeBlockObserver,
                                               CancellationToken token) = 0;
    // The same while the player does something else; the first call counts.
    virtual Task<> DoBackgroundAssetDownloadSequence(
        Ptr<ui::RZUIViewController> parent, bool isShowWarnDialog,
        Ptr<ui::ICommonConfirmDialogPlayer> commonConfirmDialogPlayer,
        Ptr<IDownloadSequenceNotifier> downloadSequenceNotifier, CancellationToken token) = 0;
    virtual void SetLowMaxDownloadSpeed() = 0;
    virtual void SetDefaultMaxDownloadSpeed() = 0;
};

// For screens that find no server: looks for its addresses once more.
struct IConnectionEnvRetrySetter {
    virtual ~IConnectionEnvRetrySetter() = default;
    virtual Task<> RetrySetConnectionEnv() = 0;
};

}  // namespace game::screens
