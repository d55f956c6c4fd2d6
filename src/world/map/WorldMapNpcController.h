#pragma once

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Serialized.h"

namespace game::world {

struct IWorldMapNpcDelegate {
    virtual ~IWorldMapNpcDelegate() = default;
    virtual void OnTrigger() = 0;  // somebody touched him
};

struct INpcController {
    virtual ~INpcController() = default;
    virtual const std::string& ActorId() const = 0;
    virtual const std::string& ScenarioId() const = 0;
    virtual void Trigger() = 0;
};

// Somebody on the map who has a story to tell.
class WorldMapNpcController final : public CancellationComponent, public Implements<INpcController> {
public:
    void Setup(std::string actorId, std::string scenarioId) {
        _actorId = std::move(actorId);
        _scenarioId = std::move(scenarioId);
    }
    const std::string& ActorId() const override { return _actorId; }
    const std::string& ScenarioId() const override { return _scenarioId; }
    const std::string& ComesAfter() const { return _comesAfter; }  // a main dungeon; none who is always there
    void SetTriggerDelegate(Ptr<IWorldMapNpcDelegate> delegate) { _delegate = std::move(delegate); }
    void Trigger() override {
        if (_delegate) _delegate->OnTrigger();
    }

private:
    Serialized<std::string> _scenarioId{"scenarioId"}, _actorId{"actorId"}, _comesAfter{"comesAfter"};
    Ptr<IWorldMapNpcDelegate> _delegate;
};

struct WorldMapNpcControllerFactory {
    // With the character's model; fails without one.
    static Task<Ptr<WorldMapNpcController>> Create(Ptr<SceneObject> parent, std::string charaAddress);
};

}  // namespace game::world
