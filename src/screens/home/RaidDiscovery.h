#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class UserDungeons;
}
namespace game::usecases {
class RaidDiscoveryUseCase;
}
namespace game::world {
struct IWorldMapSelectObjectDelegate;
class WorldMapManager;
}  // namespace game::world

namespace game::screens {

// Leads from a window that leaves to the plan of the raid.
class WayToRaid final : public Object {
public:
    bool IsOpen() const;
    Task<> Go(Task<> leaving);

private:
    Inject<data::UserDungeons> _userDungeons;
    Inject<world::WorldMapManager> _worldMapManager;
    Inject<world::IWorldMapSelectObjectDelegate> _selection;
};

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
    Inject<WayToRaid> _wayToRaid;
};

}  // namespace game::screens
