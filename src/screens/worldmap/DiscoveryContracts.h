#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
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

// What is played on the map after a battle.
namespace game::screens {

// One discovery; each needs a new player.
struct IWorldMapDiscoveryPlayer : Implements<IDisposable> {
    // Brings the dungeon onto the map, still unseen.
    virtual Task<> PreDoLoad(std::shared_ptr<data::UserDungeon> dungeon, CancellationToken token) = 0;
    virtual Task<> PlayDiscovery() = 0;
    // Only clouds give way: onInvalidCloud opens them. Needs no preparation.
    virtual Task<> DiscoveryEffectOnlyOpenCloud(std::string target, Vector3 cloudPos,
                                                std::function<void()> onInvalidCloud,
                                                CancellationToken token) = 0;
};

// Tells the player that there is no further main dungeon yet.
struct IWorldMapReachLatestMainDungeonPlayer {
    virtual ~IWorldMapReachLatestMainDungeonPlayer() = default;
    virtual Task<> PlayReachLatestMainDungeonEffect(Ptr<ui::RZUIViewController> parent,
                                                    std::string clearMainDungeonId) = 0;  // may be empty
};

// The stories that come before and after a dungeon.
struct IDungeonScenarioPlayer {
    virtual ~IDungeonScenarioPlayer() = default;
    virtual bool IsScenarioPlayable(const data::UserDungeon& userDungeon, bool isBeforePlayDungeon) const = 0;
    virtual Task<> Play(Ptr<world::IWorldMapDungeonPresenter> presenter,
                        std::shared_ptr<const data::UserDungeon> userDungeon,
                        Ptr<ui::RZUIViewController> parent, bool isBeforePlayDungeon,
                        CancellationToken token) = 0;
};

}  // namespace game::screens
