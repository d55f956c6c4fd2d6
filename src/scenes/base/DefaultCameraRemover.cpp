/*
 * Hangs a camera below a marked root that outlives scene loads, and later destroys that root.
 */
#include "scenes/base/DefaultCameraRemover.h"

#include "platform/camera/Camera.h"
#include "platform/scene/EngineScene.h"

namespace game::scenes {

void DefaultCameraRemover::SetCamera(const Ptr<Camera>& camera) {
    if (!camera) return;
    _cameraRoot = SceneObject::Create("DefaultCameraRoot");
    _cameraRoot->AddComponent<DefaultCameraRoot>();
    EngineScene::KeepAcrossLoads(*_cameraRoot);
    camera->GetSceneObject()->SetParent(_cameraRoot);
}

void DefaultCameraRemover::RemoveCamera() {
    // Searches by marker component instead of using _cameraRoot, so roots set up by another
    // instance go too; with none found, nothing happens.
    for (const auto& root : FindAll<DefaultCameraRoot>(true)) Destroy(root->GetSceneObject());
}

}  // namespace game::scenes
