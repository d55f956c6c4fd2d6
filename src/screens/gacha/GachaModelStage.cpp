/*
 * Keeps a root object with a camera under it, which renders into the shared UI texture, and adds
 * models to that root on request.
 */
#include "screens/gacha/GachaModelStage.h"

#include "framework/objects/ComponentExtension.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "ui/resources/RenderTextureMisc.h"
#include "world/common/PlacementCreator.h"

namespace game::screens {

// The camera is created under _models, so _models has to stay declared before _camera.
GachaModelStage::GachaModelStage()
    : _models(SceneObject::Create("DioramaObj")),
      _camera(Instantiate<ui::RTCameraProvider>("Prefabs/UI/Common/RTCameraProvider", _models)) {
    if (_camera) _camera->EnableRenderTexture(true, ui::RenderTextureMisc::UIRT());
}
// The texture is released before the root goes, since the camera goes with it.
GachaModelStage::~GachaModelStage() {
    if (_camera) _camera->EnableRenderTexture(false);
    if (_models) Destroy(_models);
}

Task<Ptr<SceneObject>> GachaModelStage::Add(std::string modelName, EnumElementType element,
                                            DioramaPlacementType type, Ptr<ui::IDioramaResourceSource> source,
                                            CancellationToken token) const {
    const auto model = co_await New<world::PlacementCreator>()->Create(
        std::move(modelName), element, type, _models, std::move(source), true, std::move(token));
    // Without a model the caller gets null. Layers belong to single objects, so the children need
    // theirs set too.
    if (model) {
        SetLayerRecursively(model, Layers::Diorama);  // that the camera sees
        model->SetActive(true);
    }
    co_return model;
}

}  // namespace game::screens
