#pragma once

#include <functional>
#include <map>
#include <string>

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::data {
struct IAccountGetter;
}
namespace game::world {
struct IOtherShipActionOperator;
struct IUserShipStopper;
}  // namespace game::world

namespace game::screens {

using StoryVariables = std::map<std::string, std::string>;
using StoryInterruption = std::function<Task<>()>;  // what the story waits for where its text says so

// Plays scenes over the world map.
struct IWorldStoryPlayer {
    virtual ~IWorldStoryPlayer() = default;
    virtual Task<> PlayAsync(std::string scenarioId, StoryVariables variables,
                             StoryInterruption interruptFunc, bool isOverlay,
                             CancellationToken cancellationToken) = 0;
};
using world::IOtherShipActionOperator;
using world::IUserShipStopper;

// The names that the scenes of the tutorial know.
struct TutorialStoryKeyword {
    static constexpr const char* UserName = "UserName";  // always there
    static constexpr const char* CharacterName = "CharacterName";
    static constexpr const char* EnemyName = "EnemyName";
};

// Plays a scene of the tutorial while all ships wait.
struct ITutorialStoryPlayer {
    virtual ~ITutorialStoryPlayer() = default;
    virtual Task<> PlayAsync(std::string scenarioId, StoryVariables variables = {},
                             CancellationToken cancellationToken = {}) = 0;
};

class TutorialStoryPlayer final : public Object, public Implements<ITutorialStoryPlayer> {
public:
    Task<> PlayAsync(std::string scenarioId, StoryVariables variables,
                     CancellationToken cancellationToken) override;

    Inject<IWorldStoryPlayer> WorldStoryPlayer;
    Inject<IOtherShipActionOperator> OtherShipActionOperator;
    Inject<IUserShipStopper> UserShipStopper;
    Inject<data::IAccountGetter> Account;
};

}  // namespace game::screens
