/*
 * Looks for the server environment again and passes what it finds to master data and banners.
 */
#include "app/services/ConnectionEnvRetrySetter.h"

#include "assets/image/BannerManager.h"
#include "net/api/ExternalHost.h"
#include "net/storage/MasterDataDownloadPathGetter.h"
#include "services/IAppService.h"

namespace game::app {

Task<> AppServiceConnectionEnvRetrySetter::RetrySetConnectionEnv() {
    co_await _appService->RetrySetConnectionEnv();
    // The call above can end without an environment. Throwing here leaves the path getter and
    // banner manager as they were.
    if (!net::ExternalHostHolder::Initialized)
        throw InvalidOperationException("There is no server environment for this version");
    const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
    _masterDataDownloadPathGetter->SetEnv(hosts->Env);
    _bannerManager->Initialize(hosts->BannerHost->Host().Text(), hosts->DungeonScreenshotHost->Host().Text());
}

}  // namespace game::app
