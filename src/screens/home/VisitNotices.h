#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

// What other features tell the player when he comes to the home screen. Each ends when he has seen it, at
// once when there is nothing to tell. Whoever has such a notice binds it in HomeViewInstaller.
namespace game::screens {

struct ILoginBonusOpener {
    virtual ~ILoginBonusOpener() = default;
    virtual Task<> Open(Ptr<ui::RZUIViewController> parent, CancellationToken token) = 0;
};

// Of rewards that went to the present box.
struct IUserRouletteUnreadRewardNotifier {
    virtual ~IUserRouletteUnreadRewardNotifier() = default;
    virtual Task<> NotifyIfUnreadAsync(Ptr<ui::RZUIViewController> parent, CancellationToken token) = 0;
    virtual Task<> NotifyIfCumulativeRewardAsync(Ptr<ui::RZUIViewController> parent,
                                                 CancellationToken token) = 0;
};

}  // namespace game::screens
