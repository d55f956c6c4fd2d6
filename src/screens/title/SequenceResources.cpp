#include "assets/image/BannerManager.h"
#include "data/master/ConstAccessors.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "remote/account/GameRemoteLogic.h"
#include "screens/title/Downloaders.h"
#include "screens/title/WorldMapInitializeSequenceFromTitle.h"
#include "services/device/PerformanceEstimation.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/settings/GameSettingUseCase.h"

// Brings tables and content in step with the server's release: asked for early, while the player looks at the
// title or comes aboard, and there when the map needs it.
namespace game::screens {

// The first start

static usecases::GraphicsQuality ConvertToQuality(services::SpecEstimation estimate) {
    using enum services::SpecEstimation;
    switch (estimate) {
        case Low:
            return usecases::GraphicsQuality::Low;
        case Middle:
            return usecases::GraphicsQuality::Middle;
        default:
            return usecases::GraphicsQuality::High;
    }
}

// Once on each device, and only downwards.
void WorldMapInitializeSequenceFromTitle::CheckLowSpecIfNecessary() {
    const auto settings = _gameSettings->CreateGameSettingModel();
    if (settings.IsCheckedLowSpec) return;
    const auto quality = ConvertToQuality(_performanceEstimation->DevicePerformanceEstimate());
    if (quality < settings.GraphicsQuality) {
        _gameSettings->ChangeGraphicsSetting(quality);
        if (quality == usecases::GraphicsQuality::Low) _gameSettings->ChangeFpsSetting(30);
        _gameSettings->ApplyGameSetting("Scenes/Title/Title");
    }
    _gameSettings->FinishLowSpecCheck();
    _gameSettings->UpdateGameSettingLocal();
}

// What the server has, and what of it is here

void WorldMapInitializeSequenceFromTitle::DoPrepareResourceAndBannerInitialize() {
    AsyncFlow::Run(PrepareResource(GlobalTask::GetCancellationToken()));
    const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
    _bannerManager->Initialize(hosts ? hosts->BannerHost->Host().Text() : "",
                               hosts ? hosts->DungeonScreenshotHost->Host().Text() : "");
}

// A failure waits for those who need the resources. The player may never tap, and then nobody hears of it.
Task<> WorldMapInitializeSequenceFromTitle::PrepareResource(CancellationToken token) {
    if (const auto failure = co_await wait::Outcome(CompareResources(token))) {
        _resourcesPrepared.TrySetException(failure);
        co_await wait::Outcome(_resourcesPrepared.Task());
    } else {
        _resourcesPrepared.TrySetResult();
    }
}

Task<> WorldMapInitializeSequenceFromTitle::CompareResources(CancellationToken token) {
    _resourceMasterGet = co_await _resourceRemoteLogic->ResourceMasterGet(token);
    _resourceAssetGet = co_await _resourceRemoteLogic->ResourceAssetGet(token);
    const auto manifest = co_await _masterDataDownloader->DownloadManifest(token, _resourceMasterGet);
    co_await wait::All(PreLoadMaster(manifest, token), PreLoadAssets(token));
}

Task<> WorldMapInitializeSequenceFromTitle::PreLoadMaster(data::MasterDataManifest manifest,
                                                          CancellationToken token) {
    CodeBlockObserver observer("0-0-1-MasterPreLoad");
    _isPreLoadMasterData =
        !co_await _masterDataDownloader->PreLoadMasterData(observer, token, _resourceMasterGet, manifest);
}

Task<> WorldMapInitializeSequenceFromTitle::PreLoadAssets(CancellationToken token) {
    co_await wait::WithToken(_loggedIn.Task(), token);
    CodeBlockObserver observer("0-0-2-AssetPreLoad");
    observer.AddMarker("0-0-2-1 PreDownloadStart");
    if (!co_await _assetDownloader->DoPreDownloadSequence(_resourceAssetGet, token))
        observer.AddMarker("0-0-2-2 PreLoadAssetBundleStart");
}

// The tables

// In the background, when nothing has changed.
Task<> WorldMapInitializeSequenceFromTitle::LoadMasterData(CancellationToken token) {
    co_await wait::WithToken(_resourcesPrepared.Task(), token);
    if (!_isPreLoadMasterData) co_return;
    CodeBlockObserver observer("MasterDataLoad");
    co_await _masterDataDownloader->LoadMasterData(token);
    IsFinishMasterDataLoad = true;
    observer.AddMarker("MasterDataLoad-End");
}

Task<> WorldMapInitializeSequenceFromTitle::DoMasterDownloadSequence(CodeBlockObserver& titleLoading,
                                                                     CancellationToken token) {
    titleLoading.AddMarker("PreMasterDataDownload");
    co_await _masterDataDownloader->DownloadAndLoad(
        [notifier = Ptr<IDownloadSequenceNotifier>(_notifier)](int current, int max) {
            notifier->UpdateSubStepProgress("master_download", static_cast<float>(current) / max);
        },
        token);
    if (_masterDataDownloader->IsNeedDownload()) IsFinishMasterDataLoad = true;
    co_await wait::Until([this] { return IsFinishMasterDataLoad; }, LoopTiming::Update, token);
    co_await _masterDataDownloader->UpdateNeedDownload(token);
    titleLoading.AddMarker("MasterDataDownload", true);
    Localization::SetTextMaster(_mstTexts.Get());
    EndTitleLoad();
}

// What the map is made of

Task<> WorldMapInitializeSequenceFromTitle::DoRemoteAssetPreloadSequence(CancellationToken token) {
    CodeBlockObserver observer("1-Title ResourceCache");
    co_await wait::Seconds(0.1f, false, LoopTiming::Update, token);
    observer.AddMarker("1-Delay");
    co_await wait::WithToken(_resourcesPrepared.Task(), token);
    observer.AddMarker("2-WaitPrepareResource");
    co_await _worldMapResourceSource->Load(token);
    observer.AddMarker("1-3 Load");
    IsFinishAssetLoad = true;
    observer.AddMarker("3-StartCacheRemoteAssetIfNecessary");
}

}  // namespace game::screens
