/*
 * Declares the retry that the title's downloads can ask for when no server environment is known
 * yet.
 */
#pragma once

#include "platform/container/Inject.h"
#include "screens/title/Downloaders.h"

namespace game::assets {
struct IBannerManagement;
}
namespace game::net {
class MasterDataDownloadPathGetter;
}
namespace game::services {
struct IAppService;
}

namespace game::app {

class AppServiceConnectionEnvRetrySetter final : public Object,
                                                 public Implements<screens::IConnectionEnvRetrySetter> {
public:
    Task<> RetrySetConnectionEnv() override;

private:
    // Does the search; the two members below are given its result only on success.
    Inject<services::IAppService> _appService;
    Inject<net::MasterDataDownloadPathGetter> _masterDataDownloadPathGetter;
    Inject<assets::IBannerManagement> _bannerManager;
};

}  // namespace game::app
