/*
 * Brings the local master data tables in line with a release and loads them. PreLoadMasterData
 * stores the manifest and lists the tables whose local digest differs; DownloadAndLoad waits for
 * that, checks the space, downloads the list in passes and then loads. Within a pass each file has
 * its own retries and timeout, while the pass as a whole is repeated only after a network error
 * and with consent. Tables that fail to load are deleted and fetched again before the next
 * attempt.
 */
#include "app/downloads/MasterDataDownloader.h"

#include "app/errors/FailureKind.h"
#include "data/master/ConstAccessors.h"
#include "data/master/MasterDataManager.h"
#include "data/user/OwnedCopies.h"
#include "framework/core/CodeBlockObserver.h"
#include "net/api/ApiRequestHeaders.h"
#include "net/api/ExternalHost.h"
#include "net/api/GameAPI.h"
#include "net/api/NetworkEvents.h"
#include "net/api/ResponseReaders.h"
#include "net/api/WebRequestErrors.h"
#include "net/http/HttpErrors.h"
#include "net/http/ServerApi.h"
#include "net/storage/MasterDataDownloadPathGetter.h"
#include "net/storage/MasterDataLocalFileStorage.h"
#include "platform/crypto/Hash.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/task/Waits.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "services/IAppService.h"
#include "services/crash/CrashReportCenter.h"
#include "services/device/DeviceSupport.h"

namespace game::app {

using namespace data;

namespace {

constexpr int c_comparisons = 20;  // at once
constexpr int c_downloads = 10;
// Counts loads, not repeats: three loads leave room for two rounds of fetching broken tables
// again.
constexpr int c_loadAttempts = 3;

// Judged by the text, as an IOException can have other causes. With other wording a full disk
// would pass for an ordinary write error.
bool IsDiskFull(const std::exception_ptr& error) {
    return IsAnyOf<IOException>(error) && Contains(MessageOf(error), "Disk full.");
}

// Decides whether IsRetry asks at all. The timeout thrown for a file that has used up its attempts
// counts too, so that case can also be retried.
bool IsNetworkError(const std::exception_ptr& error) {
    return IsAnyOf<net::NetworkTimeoutException, net::InternetNotReachableException>(error) ||
           net::WebRequestExceptionHandler::ShouldRetry(error) ||
           (IsAnyOf<IOException>(error) && Contains(MessageOf(error), "Network"));
}

}  // namespace

// The release

Task<MasterDataManifest> MasterDataDownloader::DownloadManifest(
    CancellationToken cancellationToken, remote::ResourceMasterGetDefaultModel resourceMasterGet) {
    const auto api = CreateMasterServerApi(60);
    // The next three settings are for the manifest alone; tables are requested with the client as
    // CreateMasterServerApi builds it. With the JSON reader registered for octet streams, a reply
    // of that type can be parsed into a manifest.
    api->EncryptionSettings = net::RZEncryptionSettingsCreator::Create();
    api->RequestIdFactory = New<net::FixedRequestIdFactory>(resourceMasterGet.Salt);
    api->DeserializerRegistry->Register(net::MimeTypes::Octet, New<net::JsonSerializer>());
    auto manifest = co_await api->Request<MasterDataManifest>(cancellationToken, resourceMasterGet.Url,
                                                              net::HTTPMethods::Get);
    // One bad name rejects the whole manifest, before PreLoadMasterData can store it.
    for (const auto& file : manifest.master_file_list) {  // they become paths
        if (!Path::IsPlainName(file.name))
            throw FormatException("The release names a file '" + file.name + "'");
    }
    co_return manifest;
}

Task<bool> MasterDataDownloader::PreLoadMasterData(CodeBlockObserver& codeBlockObserver,
                                                   CancellationToken cancellationToken,
                                                   remote::ResourceMasterGetDefaultModel,
                                                   MasterDataManifest manifest) {
    // Lowered first and raised last, so DownloadAndLoad, which waits for it, can't start on a
    // half-done comparison. If the comparison throws, it stays false and that wait lasts until its
    // token is cancelled.
    _isPreLoaded = false;
    codeBlockObserver.AddMarker("0-0-1-1 ResourceMasterGet");
    _manifest = std::move(manifest);
    MasterDataManager::GetInstance()->Binding(*_manifest);
    codeBlockObserver.AddMarker("0-0-1-2 MasterDataManifest");
    _apiHeaderSetter->SetAdditionalRequestHeader(net::ApiRequestHeaders::ReleaseKey, _manifest->release_key);
    _apiHeaderSetter->SetAdditionalRequestHeader(net::ApiRequestHeaders::MasterHash, _manifest->hash);
    co_await UpdateNeedDownload(std::move(cancellationToken));
    codeBlockObserver.AddMarker("0-0-1-3 GetDiffMasterFile");
    _isPreLoaded = true;
    co_return IsNeedDownload();
}

// What differs

Task<> MasterDataDownloader::UpdateNeedDownload(CancellationToken cancellationToken) {
    // Without a manifest the previous list stays, rather than becoming empty and looking up to
    // date.
    if (!_manifest) co_return;
    _diffMasterFileList =
        co_await GetDiffMasterFile(_manifest->master_file_list, std::move(cancellationToken));
}

// Runs at most 20 comparisons at once and gives the files in the order in which their comparisons
// ended, not in that of the manifest. The list is shared by pointer, so a comparison still running
// after another has thrown doesn't write into a dead local.
Task<MasterDataDownloader::Files> MasterDataDownloader::GetDiffMasterFile(
    Files masterFileList, CancellationToken cancellationToken) {
    const Semaphore slots(c_comparisons);
    const auto differing = std::make_shared<Files>();
    std::vector<Task<>> comparisons;
    for (auto& file : masterFileList) {
        comparisons.push_back(Compare(slots, std::move(file), differing, cancellationToken));
    }
    co_await wait::All(std::move(comparisons));
    co_return std::move(*differing);
}

Task<> MasterDataDownloader::Compare(Semaphore slots, MasterFile file, std::shared_ptr<Files> differing,
                                     CancellationToken cancellationToken) {
    // Named so that the slot is held until the function ends; a temporary would be gone before the
    // digest is read.
    const auto slot = co_await slots.GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, cancellationToken);
    const auto hash = co_await GetLocalMasterHash(file.name, cancellationToken);
    if (hash != file.md5) differing->push_back(std::move(file));
}

// Reads the digest that CacheMasterData stored and doesn't hash the table itself. A table damaged
// later therefore passes here and is fetched anew only if loading reports it.
Task<std::string> MasterDataDownloader::GetLocalMasterHash(std::string fileName,
                                                           CancellationToken cancellationToken) {
    // Whoever clears the folder may be stopped between the table and its digest.
    if (!File::Exists(_masterDataDownloadPathGetter->GetMasterFilePath(fileName))) co_return "";
    const auto path = _masterDataDownloadPathGetter->GetMasterHashFilePath(fileName);
    co_return ToHex(
        co_await _masterDataLocalFileStorage->ReadLocalFileBytes(path, std::move(cancellationToken)));
}

bool MasterDataDownloader::IsDeviceStorageFull(uint64_t diffMasterFileSizeSum) const {
    std::exception_ptr error;
    const auto folder = _masterDataDownloadPathGetter->GetMasterDataPath();
    // A test write that fails for another reason doesn't prove a full disk, so the free space
    // decides then. Exactly as much as needed is enough.
    if (!_masterDataLocalFileStorage->WriteTest(folder, error, 1024) && IsDiskFull(error)) return true;
    return services::StorageSupport::GetAvailableFreeSpace() < diffMasterFileSizeSum;
}

// A table that the release lacks would be read from an older one, with the wrong key.
void MasterDataDownloader::DeleteUnusedMaster() const {
    if (!_manifest) return;
    for (const auto& path : Directory::GetFiles(_masterDataDownloadPathGetter->GetMasterDataPath())) {
        const auto isListed = [name = Path::FileName(path)](const MasterFile& file) {
            // Containing a listed name is enough, so files whose names are built from a table's
            // name stay as well: with "item" listed, "item.x" is kept.
            return name.find(file.name) != std::string_view::npos;
        };
        if (std::ranges::none_of(_manifest->master_file_list, isListed)) File::Delete(path);
    }
}

// Downloads

Task<screens::MasterDataDownloadResult> MasterDataDownloader::DownloadAndLoad(
    Progress onDownloadProgress, CancellationToken cancellationToken) {
    co_await wait::Until([this] { return _isPreLoaded; }, LoopTiming::Update, cancellationToken);
    if (!_manifest) co_return screens::MasterDataDownloadResult::ResourceMasterFailed;
    // Success here means that nothing had to be fetched; this path doesn't load the tables.
    if (!IsNeedDownload()) co_return screens::MasterDataDownloadResult::Success;

    uint64_t size = 0;
    // A negative size counts as zero. Cast to unsigned, it would become a huge number and look
    // like a full disk.
    for (const auto& file : _diffMasterFileList)
        size += static_cast<uint64_t>(std::max<int64_t>(file.size, 0));
    if (IsDeviceStorageFull(size)) throw IOException("Disk full.");

    const auto report = [onDownloadProgress](int current, int total) {
        if (onDownloadProgress) onDownloadProgress(current, total);
    };
    // Downloads fill 70% of the progress and loading the rest: of 10 files, 5 done give 3 (3.5 cut
    // off) and 10 give 7. The last report, after loading, gives 10 of 10.
    co_await RetryableDownloadMaster(
        [report](int current, int total) { report(static_cast<int>(current * 0.7), total); },
        cancellationToken);
    co_await LoadMasterData(cancellationToken);
    const int count = static_cast<int>(_diffMasterFileList.size());
    report(count, count);
    co_return screens::MasterDataDownloadResult::Success;
}

// Each pass fetches what still differs, with fresh timeouts and a fresh counter. After a failed
// one the next runs one download fewer at once: 10, then 9, down to 1, as with 0 no file would get
// a slot.
Task<> MasterDataDownloader::RetryableDownloadMaster(Progress onDownloadProgress,
                                                     CancellationToken cancellationToken) {
    auto files = _diffMasterFileList;
    int concurrentlyCount = c_downloads;
    while (!cancellationToken.IsCancellationRequested() && !files.empty()) {
        _timeoutManager.Clear();
        for (const auto& file : files) _timeoutManager.InitializeFileTimeout(file.name, file.size);
        _downloadCount = 0;

        const auto pass = CancellationTokenSource::Linked(cancellationToken, {});
        const auto error = co_await wait::Outcome(
            DownloadMaster(files, concurrentlyCount, onDownloadProgress, pass.Token()));
        if (!error) co_return;
        // Stops what still runs from the failed pass; it would otherwise go on beside the next one
        // and raise its counter.
        pass.Cancel();
        if (cancellationToken.IsCancellationRequested()) co_return;
        if (!co_await IsRetry(error)) {
            _appService->Reboot();
            co_return;
        }
        concurrentlyCount = std::max(concurrentlyCount - 1, 1);
        // Files finished before the failure now have a matching digest and drop out of the next
        // pass.
        co_await UpdateNeedDownload(cancellationToken);
        files = _diffMasterFileList;
    }
}

Task<> MasterDataDownloader::DownloadMaster(Files files, int concurrentlyCount, Progress onDownloadProgress,
                                            CancellationToken cancellationToken) {
    const Semaphore slots(concurrentlyCount);
    const int count = static_cast<int>(files.size());
    std::vector<Task<>> downloads;
    for (auto& file : files) {
        downloads.push_back(
            DownloadInSlot(slots, std::move(file), onDownloadProgress, count, cancellationToken));
    }
    co_await wait::All(std::move(downloads));
}

Task<> MasterDataDownloader::DownloadInSlot(Semaphore slots, MasterFile file, Progress onProgress,
                                            int masterFileCount, CancellationToken cancellationToken) {
    // Swallowing the cancellation lets a cancelled pass end without an error, so it isn't taken
    // for a failure that needs a retry.
    try {
        const auto slot = co_await slots.GetWaitSemaphoreAutoEntry(1, LoopTiming::Update, cancellationToken);
        co_await RetryDownloadSingleFile(std::move(file), std::move(onProgress), masterFileCount,
                                         cancellationToken);
    } catch (const OperationCanceledException&) {
        // Whoever cancelled it knows.
    }
}

Task<bool> MasterDataDownloader::IsRetry(std::exception_ptr error) {
    if (!IsNetworkError(error)) co_return false;
    co_return co_await _masterDataResultEvent->OnMasterDataNetworkError(error) ==
        net::MasterDataErrorOperation::Retry;
}

// One file

Task<> MasterDataDownloader::RetryDownloadSingleFile(MasterFile masterFile, Progress onProgress,
                                                     int masterFileCount,
                                                     CancellationToken cancellationToken) {
    while (!cancellationToken.IsCancellationRequested()) {
        if (_timeoutManager.IsMaxRetryReached(masterFile.name))
            throw net::NetworkTimeoutException("Max retry count reached for file: " + masterFile.name);
        try {
            co_await DownloadSingleFile(masterFile, cancellationToken);
            _timeoutManager.RemoveFile(masterFile.name);
            onProgress(++_downloadCount, masterFileCount);
            co_return;
        } catch (const OperationCanceledException&) {
            // Has to precede the catch-all, which would log the cancellation and count it as a
            // failed attempt.
            throw;
        } catch (...) {
            NoteFailure(masterFile, std::current_exception());
            // The last attempt passes on its own error, so IsRetry can judge by its type and text.
            // The check at the top serves a file that is at its limit before it is tried.
            if (_timeoutManager.IsMaxRetryReached(masterFile.name)) throw;
        }
    }
}

void MasterDataDownloader::NoteFailure(const MasterFile& masterFile, const std::exception_ptr& error) {
    const auto& name = masterFile.name;
    // Comes first, so that the log and the limit check in RetryDownloadSingleFile see the values
    // after this failure.
    _timeoutManager.IncrementTimeout(name);
    _appService->CrashReportCenter()->Log(
        Format("Error DownloadMaster: {0}, Timeout: {1}s, RetryCount: {2}/{3}, MaxReached: {4}, "
               "Exception: {5}",
               name, _timeoutManager.GetFileTimeout(name), _timeoutManager.GetRetryCount(name),
               _timeoutManager.GetMaxRetryCount(name),
               _timeoutManager.IsMaxRetryReached(name) ? "True" : "False", MessageOf(error)));
}

Task<> MasterDataDownloader::DownloadSingleFile(MasterFile masterFile, CancellationToken cancellationToken) {
    // A new client for each attempt, because the timeout differs from file to file and NoteFailure
    // changes it between attempts.
    const auto api = CreateMasterServerApi(_timeoutManager.GetFileTimeout(masterFile.name));
    const auto bytes = co_await api->Request<Bytes>(
        std::move(cancellationToken), FormatMasterFileURL(masterFile.name), net::HTTPMethods::Get);
    CacheMasterData(masterFile.name, bytes);
}

Ref<net::ServerApi> MasterDataDownloader::CreateMasterServerApi(int timeoutSeconds) const {
    const auto api = New<net::ServerApi>();
    api->HostUri = net::ExternalHostHolder::ExternalHostInfo()->MasterDataHost->Host();
    api->RequestTimeout = timeoutSeconds;
    api->Logger = New<net::RZAPILogger>();
    api->HTTPRequestFactory = Ref<net::IHTTPRequestFactory>::Share(_httpRequestFactory);
    api->RequestAutoRetryProtocolFactory = New<net::RZRequestAutoRetryProtocolFactory>();
    return api;
}

// Needs _manifest to be set. Release key "r1", hash "h2" and table "t" give "r1/h2/t", relative to
// the host from CreateMasterServerApi.
std::string MasterDataDownloader::FormatMasterFileURL(const std::string& masterFileName) const {
    return _manifest->release_key + "/" + _manifest->hash + "/" + masterFileName;
}

// The digest comes last: a file without one is downloaded again.
void MasterDataDownloader::CacheMasterData(const std::string& fileName, ByteView bytes) const {
    _masterDataLocalFileStorage->WriteFile(_masterDataDownloadPathGetter->GetMasterFilePath(fileName), bytes);
    // The digest is computed from the received bytes and not copied from the manifest, so a wrong
    // reply shows up as different in the next comparison.
    _masterDataLocalFileStorage->WriteFile(_masterDataDownloadPathGetter->GetMasterHashFilePath(fileName),
                                           Md5(bytes));
}

// Loading

Task<> MasterDataDownloader::LoadMasterData(CancellationToken cancellationToken) {
    CodeBlockObserver observer("MasterDataDownloader.LoadMasterData");
    const auto tables = MasterDataManager::GetInstance();
    DeleteUnusedMaster();
    int attempt = 1;
    const auto mark = [&](const char* step) {
        observer.AddMarker("LoadAttempt-" + std::to_string(attempt) + "-" + step);
    };
    for (;; ++attempt) {
        mark("Start");
        co_await tables->PreloadMasterFiles(cancellationToken);
        mark("PreloadMasterFiles");
        auto failed = co_await tables->LoadAsync(cancellationToken);
        mark("LoadAsync");
        if (failed.empty()) break;
        // Tested before fetching again, so on the third load a single failed table is enough to
        // throw, whether the release lists it or not.
        if (attempt == c_loadAttempts) {
            throw MasterDataNotFoundException("Master data load failed for files: " + Join(failed, ", ") +
                                              ". Please check your network connection or try again later.");
        }
        const auto unknown = co_await RedownloadFailedFiles(failed, cancellationToken);
        mark("RedownloadFailedFiles");
        // Goes on without the failed tables if the release lists none of them, as another round
        // would change nothing. With two failed and one unknown, 1 and 2 differ and the tables are
        // loaded again; if just the unknown one fails then, 1 equals 1 and the loop ends.
        if (unknown.size() == failed.size()) break;
    }
    ObservabilityKit::SetMaxEventPoolSize(_mstConst->GetValue("NEW_RELIC_MAX_EVENT_POOL_SIZE", 100));
    // The yields hand control back to the update loop, so the steps after loading don't run in one
    // stretch.
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    mark("ObservabilityKit");
    _userCharacters->UpdateAllRankUpAvailability();
    co_await wait::Yield(LoopTiming::Update, cancellationToken);
    _userOrnaments->UpdateAllRankUpAvailability();
    mark("UpdateRankUpAvailability");
}

// Gives those that the release doesn't list.
Task<std::vector<std::string>> MasterDataDownloader::RedownloadFailedFiles(
    std::vector<std::string> failedFileNames, CancellationToken cancellationToken) {
    std::vector<std::string> unknown;
    for (const auto& fileName : failedFileNames) {
        // Only a table that the release lacks is collected; any other error, such as a failed
        // download, ends the whole load.
        try {
            co_await RedownloadSingleFile(fileName, cancellationToken);
        } catch (const ManifestNotFoundException&) {
            unknown.push_back(fileName);
        }
    }
    co_return unknown;
}

Task<> MasterDataDownloader::RedownloadSingleFile(std::string fileName, CancellationToken cancellationToken) {
    if (!_manifest) throw InvalidOperationException("Manifest is not available for redownload");
    const auto& files = _manifest->master_file_list;
    const auto found = std::ranges::find(files, fileName, &MasterFile::name);
    // Checked before anything is deleted, so an unlisted table keeps its files.
    if (found == files.end())
        throw ManifestNotFoundException("Master file '" + fileName + "' not found in manifest.");
    // Both go before the download: if that fails, the table is missing and the next comparison
    // lists it again.
    for (const auto& path : {_masterDataDownloadPathGetter->GetMasterFilePath(fileName),
                             _masterDataDownloadPathGetter->GetMasterHashFilePath(fileName)}) {
        if (File::Exists(path)) File::Delete(path);
    }
    co_await DownloadSingleFile(*found, std::move(cancellationToken));
}

}  // namespace game::app
