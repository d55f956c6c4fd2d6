/*
 * Points a camera at a texture, places it and switches it on or off. Each provider reads the
 * camera's view when it is created and uses it again whenever a call brings none. The first
 * provider falls back to a texture of its own, the second takes what it is given.
 */
#include "ui/common/RTCameraProvider.h"

#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/template/Template.h"

namespace game::ui {

static const Template<RTCameraProvider> s_provider{"Prefabs/UI/Common/RTCameraProvider"};
static const Template<RuntimeRTCameraProvider> s_runtimeProvider{"Prefabs/UI/Common/RuntimeRTCameraProvider"};

CameraParam CameraParam::Of(const Camera& camera) {
    return {camera.FieldOfView(), camera.GetTransform()->Position(), camera.GetTransform()->EulerAngles()};
}
void CameraParam::ApplyTo(Camera& camera) const {
    camera.SetFieldOfView(FOV);
    camera.GetTransform()->SetPositionAndRotation(Position, Quaternion::Euler(Rotaion));
}

void RTCameraProvider::OnCreated() {
    _renderTexture = New<RenderTexture>(640, 640, "Model");
    // Taken once, so a call without a view goes back to this one and not to the last caller's.
    if (_camera) _RTCameraParam = CameraParam::Of(*_camera);
}

void RTCameraProvider::EnableRenderTexture(bool enable, Ptr<RenderTexture> overwriteRT,
                                           std::optional<CameraParam> cameraParam) {
    if (!_camera) return;
    _camera->SetTargetTexture(overwriteRT ? overwriteRT : _renderTexture);
    cameraParam.value_or(_RTCameraParam).ApplyTo(*_camera);
    _camera->GetSceneObject()->SetActive(enable);
    if (_light) _light->GetSceneObject()->SetActive(enable);
}

void RuntimeRTCameraProvider::OnCreated() {
    if (_camera) _RTCameraParam = CameraParam::Of(*_camera);
}
void RuntimeRTCameraProvider::OnDestroyed() {
    // The camera lets go of the texture before the hold on it is dropped.
    if (_camera) _camera->SetTargetTexture(nullptr);
    _renderTexture = nullptr;
}

void RuntimeRTCameraProvider::EnableRenderTexture(bool enable, Ref<platform::RenderTexture> overwriteRT,
                                                  int layer, std::optional<CameraParam> cameraParam) {
    if (!_camera) return;
    _camera->SetTargetTexture(overwriteRT);
    // The old texture is let go only now that the camera has its new target.
    _renderTexture = std::move(overwriteRT);
    // Keeps the low bits, a wrap that needs a Count that is a power of two: with 32, layer 33
    // would become 1.
    _camera->SetCullingMask(Layers::MaskOf(layer & (Layers::Count - 1)));
    cameraParam.value_or(_RTCameraParam).ApplyTo(*_camera);
    _camera->GetSceneObject()->SetActive(enable);
}

}  // namespace game::ui
