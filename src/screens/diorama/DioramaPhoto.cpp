/*
 * Points a camera at the spot where a team stands and lets it draw into a texture, with one camera
 * object that is made at the first Show and kept until Hide.
 */
#include "screens/diorama/DioramaPhoto.h"

#include "framework/core/ComponentCache.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/template/Template.h"
#include "ui/common/RTCameraProvider.h"
#include "world/map/WorldMapSettings.h"

namespace game::screens {

void DioramaPhoto::Show(Ptr<RenderTexture> texture, const Vector3& lotPosition) {
    if (!_camera) _camera = Instantiate<ui::RTCameraProvider>("Prefabs/UI/Common/RTCameraProvider");
    std::optional<ui::CameraParam> camera;
    // Without these settings the camera is started with no parameters of its own.
    if (const auto settings = FindObjectCache_Force<world::WorldMapSettings>::Get("WorldMapSettings")) {
        const auto& param = settings->UserStatusUI_RTCameraParam();
        camera = {param.FOV, param.Position + lotPosition, param.Rotaion};
    }
    if (_camera) _camera->EnableRenderTexture(true, std::move(texture), camera);
}
void DioramaPhoto::Hide() {
    // Emptying _camera first lets Hide run again without effect, as the destructor does after an
    // earlier call, and lets a later Show make a new camera.
    if (_camera) Destroy(std::exchange(_camera, nullptr)->GetSceneObject());
}

}  // namespace game::screens
