#pragma once

#include <cstdint>

#include "framework/Platform.h"
#include "platform/task/Task.h"

namespace game {
struct ISceneTransition;
}
namespace game::ui {
class RZUIViewController;
}

// What the scenes of the footer's tabs offer to their pages.
namespace game::screens {

// The transition that brought a tab in covers the screen until the first page is ready and ends it:
//   if (const auto cover = _wireFrame->AbandonCurrentTransition())
//       _wireFrame->EndCurrentTransition(cover).Forget();
struct ITabWireFrame {
    virtual ~ITabWireFrame() = default;
    virtual Ptr<ISceneTransition> AbandonCurrentTransition() = 0;
    virtual Task<> EndCurrentTransition(Ptr<ISceneTransition> transition) = 0;
};

struct IFormationWireFrame : virtual ITabWireFrame {};
struct IShopWireFrame : virtual ITabWireFrame {};

struct ITrainingWireFrame : virtual ITabWireFrame {
    virtual bool IsEndTransition() const = 0;
};

struct IExplorerTrainingWireFrame : virtual ITabWireFrame {
    using Parent = Ptr<ui::RZUIViewController>;
    // The levels are those of the pass up to which the player has taken his rewards. Ends when the window has
    // gone.
    virtual Task<> ToExplorerTrainingDetail(Parent parent, int64_t receiveExplorerPowerFundPassLevel) = 0;
    virtual Task<> ToExplorerTrainingDetail(Parent parent, int64_t prevReceiveExplorerPowerFundPassLevel,
                                            int64_t receiveExplorerPowerFundPassLevel) = 0;
    virtual Task<Ptr<ISceneTransition>> CreateTransition() = 0;  // covers the page already
};

}  // namespace game::screens
