#pragma once

#include "framework/async/Cancellation.h"

namespace game::world {

struct IWorldMapNpcDelegate {
    virtual ~IWorldMapNpcDelegate() = default;
    virtual void OnTrigger() = 0;  // somebody touched him
};

// Somebody on the map who has a story to tell.
class WorldMapNpcController final : public CancellationComponent {
public:
    void Setup(std::string actorId, std::string scenarioId) {
        _actorId = std::move(actorId);
        _scenarioId = std::move(scenarioId);
    }
    const std::string& ActorId() const { return _actorId; }
    const std::string& ScenarioId() const { return _scenarioId; }
    void SetTriggerDelegate(Ptr<IWorldMapNpcDelegate> delegate) { _delegate = std::move(delegate); }
    void Trigger() {
        if (_delegate) _delegate->OnTrigger();
    }

private:
    std::string _scenarioId, _actorId;
    Ptr<IWorldMapNpcDelegate> _delegate;
};

}  // namespace game::world
