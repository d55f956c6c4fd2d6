#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct SessionResult;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::usecases {
struct InGameResultInfo;
}

namespace game::screens {

// How the start of the map, what is played on it after a battle, and the home screen wait for each other.
struct IHomeWaiter {
    virtual ~IHomeWaiter() = default;
    bool IsWaitInitializeWorldMap = false;  // the map's objects come after the result's first page
    bool IsPrepareHome = false;
    bool IsFinishBattleResultEnd = false;
    bool IsOnStartCompleted = false;
};

// Shows a battle's result on the map and the new dungeons that it has opened.
struct IWorldMapResultAndDiscoveryController {
    using Parent = Ptr<ui::RZUIViewController>;

    virtual ~IWorldMapResultAndDiscoveryController() = default;
    virtual Task<> PlayDiscovery(Parent parent, CancellationToken token) = 0;  // without a result
    virtual Task<> PlayDiscoveryIfInGameResultExists(Parent parent, usecases::InGameResultInfo info,
                                                     CancellationToken token) = 0;
    virtual Task<> PlayDiscoveryIfInGameResultExists(Parent parent,
                                                     std::optional<data::SessionResult> sessionResult,
                                                     CancellationToken token) = 0;
    virtual Task<> WaitFinishPlaying() = 0;
    virtual void SetWaitFinishPlaying() = 0;
};

}  // namespace game::screens
