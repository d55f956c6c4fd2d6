#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::usecases {
class RaidDiscoveryUseCase;
}

namespace game::screens {

// Tells in which sea a raid has been found.
class RaidDiscoveryViewController final : public CommonWindow {
public:
    struct Args {
        std::string AreaId;
    };
    explicit RaidDiscoveryViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<usecases::RaidDiscoveryUseCase> _useCase;
};

}  // namespace game::screens
