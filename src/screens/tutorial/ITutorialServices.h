#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "ui/tutorial/UILayoutTutorialFunctionRelease.h"

namespace game::data {
struct UserDungeon;
}

namespace game::screens {

// Announces what has just been set free. The announcement stays until the handle ends.
struct ITutorialFunctionReleasePlayer {
    virtual ~ITutorialFunctionReleasePlayer() = default;
    virtual Task<AutoReleaseHandle> Show(ui::TutorialFunctionReleaseType type, std::function<void()> onTapped,
                                         CancellationToken token) = 0;
};

// The first quests of all, which come from the tables and not from the server.
struct ITutorialDungeonCreator {
    virtual ~ITutorialDungeonCreator() = default;
    virtual std::vector<data::UserDungeon> CreatePopUpDungeons() const = 0;
};

}  // namespace game::screens
