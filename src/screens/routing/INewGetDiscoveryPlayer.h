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
    // One of many leaves by itself, so that nobody has to close a row of windows.
    virtual Task<> PlayDiscovery(Ptr<ui::RZUIViewController> parent,
                                 std::vector<data::ObtainItemEntryModel> entries, bool isOneOfMany,
                                 CancellationToken token) = 0;
};

}  // namespace game::screens
