/*
 * Takes the game through start-up one step after another and then exits with the title as the next
 * scene. The waits make the order binding: master data gets its interface before links and
 * analytics are started, and the title comes only when all of them are done.
 */
#include "app/scenes/Boot.h"

#include "app/downloads/RepositoryFactory.h"
#include "app/services/DeepLinkReceiver.h"
#include "app/startup/AppInterface.h"
#include "framework/memory/MemoryCleaner.h"
#include "net/api/ExternalHost.h"
#include "scenes/base/EntryParams.h"
#include "scenes/worldmap/WorldMap.h"
#include "services/analytics/AdjustAgent.h"
#include "world/common/EntrySceneController.h"
#include "world/common/MemoryCleanerScheduler.h"

namespace game::app {

static const SceneType<Boot> s_boot;

constexpr int c_memoryCleaningInterval = 600;  // seconds

Task<> Boot::StartScene() {
    co_await SceneBase::StartScene();
    co_await AppInterface::GetInstance()->UnloadRebootScene();
    _appService->SetAdditionalRequestHeaders();
    SetUpMasterData();
    _memoryCleanerScheduler->Register(_memoryCleaner, c_memoryCleaningInterval);
    co_await _deepLinkInitializer->Initialize(GetCancellationToken());
    // Set before analytics starts, so that a link delivered during that start finds its listener.
    ListenForLinks();
    co_await _appService->AnalyticsCenter()->StartAnalytics(GetCancellationToken());
    GoToTitle();
}

// Without a server, the folder is set when a screen has found one.
void Boot::SetUpMasterData() {
    // Otherwise AppServiceConnectionEnvRetrySetter sets it later.
    if (net::ExternalHostHolder::Initialized)
        _masterDataDownloadPathGetter->SetEnv(net::ExternalHostHolder::ExternalHostInfo()->Env);
    data::MasterDataManager::AllowCreate();
    data::MasterDataManager::GetInstance()->SetInterface(
        {New<RepositoryFactory>(Ptr<net::MasterDataDownloadPathGetter>(_masterDataDownloadPathGetter))});
}

void Boot::ListenForLinks() {
    const auto attribution = _appService->AnalyticsCenter()->GetAgent<services::AdjustAgent>();
    // Captures the initializer and not this scene, which exits soon after while links can still
    // arrive.
    attribution->OnSetUrl = [links = Ptr<IDeepLinkInitializer>(_deepLinkInitializer)](const auto& url) {
        if (links) links->SetDeepLinkURL(url);
    };
}

void Boot::GoToTitle() {
    // Root::EndSubSceneNotify reads this controller from the exit result and enters WorldMap with
    // the title's parameters, taking over the transition.
    ExitForget(world::MakeEntrySceneController<scenes::WorldMap>(
                   {EntrySceneFlag::TakeOverTransition, scenes::TitleEntryParam()}),
               AbandonCurrentTransition());
}

}  // namespace game::app
