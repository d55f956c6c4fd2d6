#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"

namespace platform {
class Camera;
}

namespace game::scenes {

// Marks what holds the first scene's camera.
class DefaultCameraRoot final : public Component {};

// Keeps the first scene's camera until a scene has one of its own and removes it.
class DefaultCameraRemover final : public Object, public Implements<IDisposable> {
public:
    void SetCamera(const Ptr<Camera>& camera);  // none: nothing happens
    void RemoveCamera();
    void Dispose() override { RemoveCamera(); }

private:
    Ptr<SceneObject> _cameraRoot;
};

}  // namespace game::scenes
