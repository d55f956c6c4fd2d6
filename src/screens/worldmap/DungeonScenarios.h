/*
 * Lets a caller ask whether a dungeon has a story to play and then await it, with
 * isBeforePlayDungeon choosing the side in both calls.
 */
#pragma once

#include <memory>

#include "framework/Platform.h"
#include "platform/object/Object.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct UserDungeon;
}
namespace game::ui {
class RZUIViewController;
}
namespace game::world {
struct IWorldMapDungeonPresenter;
}

namespace game::screens {

// The stories that come before and after a dungeon.
struct IDungeonScenarioPlayer {
    virtual ~IDungeonScenarioPlayer() = default;
    virtual bool IsScenarioPlayable(const data::UserDungeon& userDungeon, bool isBeforePlayDungeon) const = 0;
    // The dungeon comes as a shared pointer, so that it outlives the wait, whereas the question
    // above needs it only for the call.
    virtual Task<> Play(Ptr<world::IWorldMapDungeonPresenter> presenter,
                        std::shared_ptr<const data::UserDungeon> userDungeon,
                        Ptr<ui::RZUIViewController> parent, bool isBeforePlayDungeon,
                        CancellationToken token) = 0;
};

}  // namespace game::screens
