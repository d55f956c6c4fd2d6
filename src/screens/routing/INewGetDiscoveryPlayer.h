#pragma once

#include <memory>
#include <vector>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct ObtainItemEntryModel;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
struct INewGetLazyDiscoveryPlayer;
}

namespace game::screens {

// Celebrates what is new to the player.
struct INewGetDiscoveryPlayer {
    virtual ~INewGetDiscoveryPlayer() = default;
    virtual std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> CreateLazyPlayer() = 0;
    virtual Task<> PlayDiscovery(Ptr<ui::RZUIViewController> parent,
                                 std::vector<data::ObtainItemEntryModel> entries,
                                 CancellationToken token) = 0;
};

}  // namespace game::screens
