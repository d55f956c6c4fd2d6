#include "world/common/PlacementCreator.h"

#include <algorithm>
#include <functional>

#include "assets/loader/ResourceLoader.h"
#include "platform/camera/Renderer.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/ModelDetails.h"

namespace game::world {

static void PutAtOrigin(const SceneObject& object) {
    object.GetTransform()->SetLocalPosition(Vector3::Zero);
    object.GetTransform()->SetLocalRotation(Quaternion::Identity);
}

// Whoever is shown fills the same room, be it a hare or a whale: boards, ships and small cameras are made for
// it. Only a fight shows how large somebody really is.
static void FitIntoRoom(const SceneObject& model) {
    constexpr Vector3 c_room{1.45f, 2.2f, 1.9f};  // to the sides, up, to the front and back
    constexpr float c_mostGrowth = 1.05f;
    const auto root = model.GetTransform(), parent = root->Parent();
    root->SetParent(nullptr, false);  // measured where nothing turns or scales it
    Vector3 reach;
    for (const auto& renderer : model.GetComponentsInChildren<Renderer>(true)) {
        if (!renderer->HasShape() || renderer->IsSoft() || renderer->IsTransparent()) continue;
        const Bounds bounds = renderer->WorldBounds();
        const Vector3 &low = bounds.Min(), &high = bounds.Max();
        reach = Vector3::Max(reach, {std::max(-low.x, high.x), high.y, std::max(-low.z, high.z)});
    }
    root->SetParent(parent, false);
    if (!(reach.y > 0)) return;
    const float scale = std::min({c_mostGrowth, c_room.x / reach.x, c_room.y / reach.y, c_room.z / reach.z});
    for (size_t i = 0; i < root->ChildCount(); ++i) {
        const auto part = root->Child(i);
        part->SetLocalPosition(part->LocalPosition() * scale);
        part->SetLocalScale(part->LocalScale() * scale);
    }
}

// It stands without a box that isn't there.
template <class FindBox>
static Ptr<SceneObject> PutBox(FindBox find, Ptr<SceneObject> parent) {
    try {
        const auto box = Clone(*find(), std::move(parent));
        PutAtOrigin(*box);
        return box;
    } catch (const Exception&) {
        return nullptr;
    }
}

// The place below has the colour of somebody's element. A fight needs wide stands, here they would hide it.
static void NarrowStand(const SceneObject& model) {
    constexpr float c_widest = 1.5f;
    const auto stand = model.Find("model/Figure/Stand");
    if (!stand) return;
    auto scale = stand->GetTransform()->LocalScale();
    scale.x = std::min(scale.x, c_widest);
    scale.z = std::min(scale.z, c_widest);
    stand->GetTransform()->SetLocalScale(scale);
}

// The model is only for show: nothing touches it, and it is seen when it is whole.
static Task<Ptr<SceneObject>> CreateModel(std::string modelName, DioramaPlacementType type,
                                          Ptr<SceneObject> parent,
                                          std::function<void(const Ptr<SceneObject>&)> putBox,
                                          CancellationToken token) {
    const bool isCharacter = type == DioramaPlacementType::Character;
    const auto address = (isCharacter ? "Prefabs/Characters/" : "Prefabs/Objects/") + modelName;
    const auto model = co_await assets::ResourceLoader::InstantiateAsset(address, parent, token);
    if (!model) co_return nullptr;
    model->SetActive(false);
    if (parent) PutAtOrigin(*model);
    if (isCharacter) {
        ModelDetails::Show(*model);
        NarrowStand(*model);
        FitIntoRoom(*model);
    } else {
        model->GetTransform()->Rotate({0, 180, 0});  // things are built with their front to the other side
    }
    if (isCharacter && putBox) putBox(model);
    for (const auto& collider : model->GetComponentsInChildren<Collider>(true)) collider->SetEnabled(false);
    model->SetActive(true);
    co_return model;
}

Task<Ptr<SceneObject>> PlacementCreator::Create(std::string modelName, EnumElementType element,
                                                DioramaPlacementType type, Ptr<SceneObject> parent,
                                                Ptr<ui::IDioramaResourceSource> dioramaResourceSource,
                                                bool onBox, CancellationToken token) {
    std::function<void(const Ptr<SceneObject>&)> putBox;
    if (onBox) {
        putBox = [=](const Ptr<SceneObject>& model) {
            PutBox([&] { return dioramaResourceSource->GetDioramaBasePrefab(element); }, model);
        };
    }
    return CreateModel(std::move(modelName), type, std::move(parent), std::move(putBox), std::move(token));
}
Task<Ptr<SceneObject>> PlacementCreator::CreateWithCmnBox(
    std::string modelName, DioramaPlacementType type, Ptr<SceneObject> parent,
    Ptr<ui::IDioramaResourceSource> dioramaResourceSource, CancellationToken token) {
    const auto putBox = [=](const Ptr<SceneObject>& model) {
        PutBox([&] { return dioramaResourceSource->GetDioramaCmnBasePrefab(); }, model);
    };
    return CreateModel(std::move(modelName), type, std::move(parent), putBox, std::move(token));
}

Ptr<SceneObject> PlacementCreator::CreateBase(EnumElementType element, Ptr<SceneObject> parent,
                                              Ptr<ui::IDioramaResourceSource> dioramaResourceSource) {
    return PutBox([&] { return dioramaResourceSource->GetDioramaBasePrefab(element); }, std::move(parent));
}

}  // namespace game::world
