/*
 * Declares the downloader of the master data tables and the state that its steps share.
 * DownloadManifest only returns a release; PreLoadMasterData stores it and lists what differs,
 * DownloadAndLoad fetches and loads that, and LoadMasterData can be called by itself if nothing
 * differs. The private coroutines take files, names and semaphores by value, since they may run on
 * after the caller's loop has moved to the next file.
 */
#pragma once

#include "app/downloads/MasterFileTimeoutManager.h"
#include "framework/async/Semaphore.h"
#include "net/http/HttpInterfaces.h"
#include "platform/container/Inject.h"
#include "screens/title/Downloaders.h"

namespace game::data {
class MstConst;
class UserCharacters;
class UserOrnaments;
}  // namespace game::data
namespace game::net {
class MasterDataDownloadPathGetter;
class ServerApi;
struct IApiHeaderSetter;
struct IMasterDataLocalFileStorage;
struct IMasterDataResultEvent;
}  // namespace game::net
namespace game::services {
struct IAppService;
}

namespace game::app {

// Fetches only the tables that differ, and goes on where it was interrupted. A lost network is for the player
// to decide on; whatever else goes wrong starts the game anew.
class MasterDataDownloader final : public Object, public Implements<screens::IMasterDataDownloader> {
public:
    // A broken file isn't in the release any more.
    EXCEPTION(ManifestNotFoundException, Exception);

    // Also false before the first comparison, while the list is still empty. A finished download
    // doesn't empty the list, so the answer changes only with the next UpdateNeedDownload.
    bool IsNeedDownload() const override { return !_diffMasterFileList.empty(); }
    // Gives true if something has to be fetched. It works from the manifest alone and ignores
    // resourceMasterGet.
    Task<bool> PreLoadMasterData(CodeBlockObserver& codeBlockObserver, CancellationToken cancellationToken,
                                 remote::ResourceMasterGetDefaultModel resourceMasterGet,
                                 data::MasterDataManifest manifest) override;
    // Waits for PreLoadMasterData, so it may be started before that has finished. The progress
    // function may be empty; too little space throws an IOException.
    Task<screens::MasterDataDownloadResult> DownloadAndLoad(Progress onDownloadProgress,
                                                            CancellationToken cancellationToken) override;
    Task<> LoadMasterData(CancellationToken cancellationToken) override;
    Task<data::MasterDataManifest> DownloadManifest(
        CancellationToken cancellationToken,
        remote::ResourceMasterGetDefaultModel resourceMasterGet) override;
    Task<> UpdateNeedDownload(CancellationToken cancellationToken) override;

private:
    using Files = std::vector<data::MasterFile>;

    // What differs
    Task<Files> GetDiffMasterFile(Files masterFileList, CancellationToken cancellationToken);
    Task<> Compare(Semaphore slots, data::MasterFile file, std::shared_ptr<Files> differing,
                   CancellationToken cancellationToken);
    Task<std::string> GetLocalMasterHash(std::string fileName, CancellationToken cancellationToken);
    bool IsDeviceStorageFull(uint64_t diffMasterFileSizeSum) const;
    void DeleteUnusedMaster() const;

    // Downloads, in passes until nothing differs
    Task<> RetryableDownloadMaster(Progress onDownloadProgress, CancellationToken cancellationToken);
    Task<> DownloadMaster(Files files, int concurrentlyCount, Progress onDownloadProgress,
                          CancellationToken cancellationToken);
    Task<> DownloadInSlot(Semaphore slots, data::MasterFile file, Progress onProgress, int masterFileCount,
                          CancellationToken cancellationToken);
    // False for anything but a network error, without asking; the caller then reboots.
    Task<bool> IsRetry(std::exception_ptr error);

    // One file
    Task<> RetryDownloadSingleFile(data::MasterFile masterFile, Progress onProgress, int masterFileCount,
                                   CancellationToken cancellationToken);
    Task<> DownloadSingleFile(data::MasterFile masterFile, CancellationToken cancellationToken);
    void NoteFailure(const data::MasterFile& masterFile, const std::exception_ptr& error);
    void CacheMasterData(const std::string& fileName, ByteView bytes) const;
    Ref<net::ServerApi> CreateMasterServerApi(int timeoutSeconds) const;
    std::string FormatMasterFileURL(const std::string& masterFileName) const;

    // Broken ones
    Task<std::vector<std::string>> RedownloadFailedFiles(std::vector<std::string> failedFileNames,
                                                         CancellationToken cancellationToken);
    // Throws ManifestNotFoundException for a table that the release lacks. RedownloadFailedFiles
    // needs this very type to tell such tables from failed downloads.
    Task<> RedownloadSingleFile(std::string fileName, CancellationToken cancellationToken);

    Inject<net::IMasterDataLocalFileStorage> _masterDataLocalFileStorage;
    Inject<net::MasterDataDownloadPathGetter> _masterDataDownloadPathGetter;
    Inject<net::IApiHeaderSetter> _apiHeaderSetter;
    Inject<net::IMasterDataResultEvent> _masterDataResultEvent;
    Inject<services::IAppService> _appService;
    Inject<net::IHTTPRequestFactory> _httpRequestFactory;
    Inject<data::MstConst> _mstConst;
    Inject<data::UserCharacters> _userCharacters;
    Inject<data::UserOrnaments> _userOrnaments;

    // Cleared and filled anew at the start of each pass; a file leaves it once it is stored.
    MasterFileTimeoutManager _timeoutManager;
    // Empty until PreLoadMasterData. FormatMasterFileURL reads it unchecked, so no table may be
    // requested earlier.
    std::optional<data::MasterDataManifest> _manifest;
    // Replaced as a whole by UpdateNeedDownload, also between passes, so its size can change
    // during DownloadAndLoad.
    Files _diffMasterFileList;
    bool _isPreLoaded = false;
    int _downloadCount = 0;  // of the current pass
};

}  // namespace game::app
