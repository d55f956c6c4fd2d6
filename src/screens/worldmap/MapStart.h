#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::world {
class WorldMapNpcController;
}

// What the start of the map asks of the map's screen.
namespace game::screens {

class WorldMapViewController;

// Somebody on the map who tells a story when he is touched.
struct INpc {
    virtual ~INpc() = default;
    virtual const std::string& ScenarioId() const = 0;
};
struct INpcTrigger {
    virtual ~INpcTrigger() = default;
    virtual void OnTrigger(Ptr<INpc> npc) = 0;
};

struct IWorldMapStartActors {
    virtual ~IWorldMapStartActors() = default;
    virtual void SetNpcTrigger(Ptr<INpcTrigger> npcTrigger) = 0;  // of all who come from now on
    virtual void AddNpc(Ptr<world::WorldMapNpcController> npc) = 0;
};

struct IWorldMapStartView {
    virtual ~IWorldMapStartView() = default;
    virtual Ptr<WorldMapViewController> ViewController() = 0;
    virtual CancellationToken GetViewCancellationToken() const = 0;
    virtual void SetEnableWorldMapCamera(bool enable) = 0;
    virtual Task<> PlayDoF() = 0;
    virtual void SetUpTapPin(CancellationToken token) = 0;
};

}  // namespace game::screens
