#pragma once

#include <memory>

namespace game::usecases {
struct INewGetLazyDiscoveryPlayer;
}

namespace game::screens {

// Celebrates what is new to the player.
struct INewGetDiscoveryPlayer {
    virtual ~INewGetDiscoveryPlayer() = default;
    virtual std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> CreateLazyPlayer() = 0;
};

}  // namespace game::screens
