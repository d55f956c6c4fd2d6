#pragma once

#include "framework/scenes/SceneTransition.h"
#include "platform/object/Implements.h"

namespace platform {
class CanvasScaler;
class SceneObject;
}  // namespace platform

namespace game::app {

// Makes transitions from "SceneTransition/KIND/NAME" and lays them over everything, on a canvas that goes
// with the factory.
class SceneTransitionFactory final : public Object, public Implements<ISceneTransitionFactory, IDisposable> {
public:
    // Without a name, the one that is named like its kind.
    Task<Ptr<ISceneTransition>> CreateTransition(const Type& transitionType, Ptr<SceneBase> scene,
                                                 std::string transitionName) override;
    void SetupParentCanvas();
    void Dispose() override;

private:
    Ptr<SceneObject> _parentCanvas;
    Ptr<CanvasScaler> _canvasScaler;  // none on a canvas that was there already
};

}  // namespace game::app
