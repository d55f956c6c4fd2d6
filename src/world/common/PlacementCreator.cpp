#include "world/common/PlacementCreator.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::world {

static void PutAtOrigin(const SceneObject& object) {
    object.GetTransform()->SetLocalPosition(Vector3::Zero);
    object.GetTransform()->SetLocalRotation(Quaternion::Identity);
}

// The model is only for show: nothing touches it, and it is seen when it is whole.
Task<Ptr<SceneObject>> PlacementCreator::Create(std::string modelName, EnumElementType element,
                                                DioramaPlacementType type, Ptr<SceneObject> parent,
                                                Ptr<ui::IDioramaResourceSource> dioramaResourceSource,
                                                bool onBox, CancellationToken token) {
    const bool isCharacter = type == DioramaPlacementType::Character;
    const auto address = (isCharacter ? "Prefabs/Characters/" : "Prefabs/Objects/") + modelName;
    const auto model = co_await assets::ResourceLoader::InstantiateAsset(address, parent, token);
    if (!model) co_return nullptr;
    model->SetActive(false);
    if (parent) PutAtOrigin(*model);
    if (isCharacter && onBox) CreateBase(element, model, dioramaResourceSource);
    for (const auto& collider : model->GetComponentsInChildren<Collider>(true)) collider->SetEnabled(false);
    model->SetActive(true);
    co_return model;
}

Ptr<SceneObject> PlacementCreator::CreateBase(EnumElementType element, Ptr<SceneObject> parent,
                                              Ptr<ui::IDioramaResourceSource> dioramaResourceSource) {
    try {
        const auto base = Clone(*dioramaResourceSource->GetDioramaBasePrefab(element), parent);
        PutAtOrigin(*base);
        return base;
    } catch (const Exception&) {
        return nullptr;  // it stands without one
    }
}

}  // namespace game::world
