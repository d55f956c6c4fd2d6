/*
 * Creates placement models asynchronously and keeps the one being dragged, which hangs under a
 * root that SetPosition moves. A drag starts from the list or from the ground; its model then
 * leaves by being taken, put back or destroyed, and EndDrag clears the rest. Creation takes time
 * and can fail, so the hand may be empty in the middle of a drag. The translucent copy uses the
 * same creator, but has its own cancellation source.
 */
#include "screens/training/TrainingPickup.h"

#include "platform/camera/Renderer.h"
#include "platform/scene/Layers.h"
#include "platform/scene/SceneObject.h"
#include "screens/diorama/DioramaPlacementController.h"
#include "screens/training/TrainingGround.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "usecases/training/PlacementGetters.h"
#include "usecases/training/TrainingIconsEntity.h"

namespace game::screens {

Task<Ptr<IDioramaPlacementPresenter>> TrainingDioramaCreator::CreatePlacement(
    std::string materialId, Ptr<SceneObject> root, bool isBox, CancellationToken cancellationToken) {
    constexpr Vector3 c_pickupCharaPosition{0, 0.5f, 0};
    const auto icon = _trainingIconsEntity->GetUIPlacementIconModel(materialId);
    // An unknown id gives null, as does a model that can't be created; both callers in this
    // namespace then stop quietly.
    if (!icon) co_return nullptr;
    const auto type = icon->DioramaPlacementType();
    const auto info = _trainingPlacementInfoGetter->GetPlacementInfo(type, icon->UniqueId);
    const auto model = co_await DioramaPlacementController::Create(
        info.ModelName, info.Element, type, root, isBox, _dioramaResourceSource, cancellationToken);
    if (!model) co_return nullptr;
    // A character is given a position half a unit up; other types get none.
    model->Setup(
        {type, icon->UniqueId}, icon->Element,
        type == DioramaPlacementType::Character ? std::optional(c_pickupCharaPosition) : std::nullopt);
    Layers::SetTree(*model->PlacementObject(), Layers::Front3D);
    co_return model;
}

static constexpr Vector3 c_outOfSight{0, 0, 100000};

TrainingPickup::TrainingPickup() : _root(SceneObject::Create("PickupRoot")) {}

void TrainingPickup::Dispose() {
    // Creation is cancelled before the root is destroyed, since it builds the model under that
    // root.
    _creation.Cancel();
    _placement = nullptr;
    if (_root) Destroy(_root);
}

void TrainingPickup::SetPickUpFromIconList(std::string uniqueId) {
    // The flag falls before anything else, so a drop that comes before the new model is ready
    // doesn't take it for a finished one.
    _isFromIconList = false;
    if (const auto last = TakePlacement()) last->Destroy();
    // An anchor left from the last drag would otherwise count as the place of this drop.
    EnterGroundAnchorWhilePickup = nullptr;
    AsyncFlow::CancellableTaskRun(
        _creation, [this, uniqueId](CancellationToken token) { return CreateModel(uniqueId, token); });
}

Task<> TrainingPickup::CreateModel(std::string uniqueId, CancellationToken token) {
    const auto model = co_await _trainingDioramaCreator->CreatePlacement(uniqueId, _root, true, token);
    if (!model) co_return;
    _placement = model;
    // The root is moved away before the flag says the model is ready; the next SetPosition brings
    // it into view.
    SetPosition(c_outOfSight);
    _isFromIconList = true;
}

void TrainingPickup::SetPickupFromGroundAnchor(int order, Placement target,
                                               std::optional<Vector3> rootPosition) {
    _placement = target;
    _fromOrder = order;
    EnterGroundAnchorWhilePickup = nullptr;
    // Without a position the root stays where the last drag left it.
    if (rootPosition) SetPosition(*rootPosition);
    if (const auto model = target->PlacementObject()) {
        // The parent must be read before SetParent replaces it; BackPickup needs it.
        _formerParent = model->Parent();
        model->SetParent(_root, false);
        Layers::SetTree(*model, Layers::Front3D);
    }
}

void TrainingPickup::BackPickup() {
    // Empties the hand in any case, then undoes the pickup: layer, visibility, parent. Has to run
    // before EndDrag, which forgets the former parent.
    const auto placement = TakePlacement();
    const auto model = placement ? placement->PlacementObject() : nullptr;
    if (!model) return;
    Layers::SetTree(*model, Layers::Default);
    model->SetActive(true);
    placement->SetParent(_formerParent);
}

void TrainingPickup::SetPickupPlacementActive(bool active) {
    if (const auto model = _placement ? _placement->PlacementObject() : nullptr) model->SetActive(active);
}
void TrainingPickup::SetPosition(const Vector3& position) { _root->GetTransform()->SetPosition(position); }

void TrainingPickup::DisposePickupPlacement() {
    // Cancelled first, or a late creation could fill the hand again after it was emptied.
    _creation.Cancel();
    if (const auto placement = TakePlacement()) placement->Destroy();
}

void TrainingPickup::EndDrag() {
    // The placement and its order aren't touched here; whoever ends the drag has to have taken
    // them already.
    _formerParent = nullptr;
    _isFromIconList = false;
}

void RankUpPlaceholder::Show(std::string uniqueId, Ptr<SceneObject> place) {
    // The same id again changes nothing, so repeated calls don't restart the creation. The place
    // isn't compared.
    if (uniqueId == _uniqueId) return;
    _uniqueId = std::move(uniqueId);
    _creation.Cancel();
    if (const auto last = std::exchange(_placement, nullptr)) last->Destroy();
    // An empty id stops here with the old copy gone, which is how Dispose clears up.
    if (_uniqueId.empty() || !place) return;
    AsyncFlow::CancellableTaskRun(_creation,
                                  [this, place](CancellationToken token) { return Create(place, token); });
}

Task<> RankUpPlaceholder::Create(Ptr<SceneObject> place, CancellationToken token) {
    constexpr float c_translucent = 0.45f;
    const auto model = co_await _trainingDioramaCreator->CreatePlacement(_uniqueId, place, false, token);
    if (!model) co_return;
    _placement = model;
    for (const auto& renderer : place->GetComponentsInChildren<Renderer>(true)) {
        Color color = renderer->GetColor();
        // Scales the alpha that is there: 1 becomes 0.45, and 0.5 becomes 0.225. The loop covers
        // the renderers below the place, not just those of the new model.
        color.a *= c_translucent;
        renderer->SetColor(color);
    }
    co_await model->MoveIn(place, EnumElementType::Unknown, true, nullptr, nullptr, token);
}

}  // namespace game::screens
