#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::ui {
class RZUIViewController;
}

// Battles that were interrupted, at the next start of the game: on with them, or an end. True when the player
// is on his way into the battle.
namespace game::screens {

struct IResumeInGameSequencer {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IResumeInGameSequencer() = default;
    virtual Task<bool> DoSequence(Parent parent, CancellationToken token, bool isEnableRetire) = 0;
};

struct IResumeDuelBattleSequencer {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IResumeDuelBattleSequencer() = default;
    virtual Task<bool> DoSequence(Parent parent, CancellationToken token) = 0;
};

}  // namespace game::screens
