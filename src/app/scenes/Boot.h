#pragma once

#include "framework/scenes/SceneBase.h"
#include "platform/container/Inject.h"

namespace game {
struct IMemoryCleaner;
}
namespace game::net {
class MasterDataDownloadPathGetter;
}
namespace game::services {
struct IAppService;
}
namespace game::world {
struct IMemoryCleanerScheduler;
}

namespace game::app {

struct IDeepLinkInitializer;

// What has to be there before the first screen. It has none of its own and leads on to the title.
class Boot final : public SceneBase {
protected:
    std::string LoadSceneName() const override { return "Scenes/Boot/Boot"; }
    bool IsMeasureFpsInThisScene() const override { return false; }
    Task<> StartScene() override;

private:
    void SetUpMasterData();
    void ListenForLinks();
    void GoToTitle();

    Inject<net::MasterDataDownloadPathGetter> _masterDataDownloadPathGetter;
    Inject<IMemoryCleaner> _memoryCleaner;
    Inject<world::IMemoryCleanerScheduler> _memoryCleanerScheduler;
    Inject<IDeepLinkInitializer> _deepLinkInitializer;
    Inject<services::IAppService> _appService;
};

}  // namespace game::app
