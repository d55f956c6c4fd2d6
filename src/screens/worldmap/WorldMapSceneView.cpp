/*
 * Switches the whole map scene on and off as one, finds places on it and has pictures taken of it.
 * WorldMapRootView gathers the components below its root into lists and later switches what is in
 * them, so collecting has to come before switching. WorldMapSceneViewController joins that
 * collection, the map camera and the physics simulation under one switch.
 * WorldMapCaptureController reaches the camera through the view controller that last called
 * SetupCapture.
 */
#include "screens/worldmap/WorldMapSceneView.h"

#include <algorithm>

#include "platform/animation/Animator.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshAgent.h"
#include "platform/physics/Collider.h"
#include "platform/physics/Physics.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"
#include "ui/effects/PostEffectFeatures.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/map/IWorldMapCloudMediator.h"
#include "world/map/LandmarkController.h"
#include "world/map/WorldMapCameraController.h"

namespace game::screens {

static const ComponentType<WorldMapRootView> s_rootView;

// The root view

void WorldMapRootView::CollectionWorldMapObjects() {
    // Emptied first, so that collecting again doesn't list a component twice. Collect while the
    // map is on: what is disabled at that moment drops out of the lists and isn't switched on
    // again with the rest.
    _renderers.clear();
    _colliders.clear();
    _navMeshControllers.clear();
    _animators.clear();
    Collect(*GetSceneObject());
}

template <class T>
static void AddEnabled(const SceneObject& object, std::vector<Ptr<T>>& list) {
    // Takes one component of each type per object, so an object adds at most one entry to a list.
    const auto component = object.GetComponent<T>();
    if (component && component->IsEnabled()) list.push_back(component);
}

// Goes depth first and adds only children, so the components on the root object itself stay out of
// the lists.
void WorldMapRootView::Collect(const SceneObject& parent) {
    for (const auto& child : parent.Children()) {
        Collect(*child);
        AddEnabled(*child, _renderers);
        AddEnabled(*child, _colliders);
        AddEnabled(*child, _navMeshControllers);
        AddEnabled(*child, _animators);
    }
}

template <class T>
static void EnableAll(const std::vector<Ptr<T>>& components, bool isEnabled) {
    for (const auto& component : components) {
        // Only existing components were added, so an empty entry here is one whose object has gone
        // since.
        if (component) component->SetEnabled(isEnabled);
    }
}

void WorldMapRootView::SetEnableChildComponent(bool isEnabled) {
    EnableAll(_renderers, isEnabled);
    EnableAll(_colliders, isEnabled);
    EnableAll(_navMeshControllers, isEnabled);
    // Has to come before the animators are disabled, because the flag governs what disabling them
    // does to the pose.
    for (const auto& animator : _animators) {  // models that stand still do so in their usual pose
        if (animator && !isEnabled) animator->SetWritesDefaultsOnDisable(true);
    }
    EnableAll(_animators, isEnabled);
    // Set before HideNewcomers, which returns at once unless the map is hidden. Things that came
    // after collecting thus vanish in this same call.
    _isHidden = !isEnabled;
    HideNewcomers();
}

// Boards of other scenes stand at the same place.
void WorldMapRootView::HideNewcomers() {
    if (!_isHidden) return;
    // Newcomers join the list so that the next switch to on brings them back. With 40 known and 3
    // added, entries 40 to 42 are disabled, and only after the walk over all renderers has ended.
    const size_t known = _renderers.size();
    for (auto* renderer : Renderer::All()) {
        if (renderer->GetSceneObject()->IsChildOf(*GetSceneObject())) _renderers.push_back(renderer);
    }
    for (size_t i = known; i < _renderers.size(); ++i) _renderers[i]->SetEnabled(false);
}
// Late in the frame, so that what was added during its updates is hidden before drawing.
void WorldMapRootView::OnLateUpdate() { HideNewcomers(); }

// The map

void WorldMapSceneViewController::SetupCapture() {
    _captureController->SetupWorldMapSceneViewController(this);
}

void WorldMapSceneViewController::SetEnableWorldMap(bool isEnabled) {
    if (const auto camera = GetWorldMapCamera()) camera->SetEnabled(isEnabled);
    _worldMapObjectCollection->SetEnableChildComponent(isEnabled);
    Physics::SetAutoSimulating(isEnabled);
}

bool WorldMapSceneViewController::IsEnableWorldMap() const {
    // Asks the camera alone. SetEnableWorldMapCamera in WorldMapViewController therefore changes
    // this answer too, though the map's objects and physics stay as they were.
    const auto camera = GetWorldMapCamera();
    return camera && camera->IsEnabled();
}

void WorldMapSceneViewController::SetBaseCamera(const Ptr<Camera>& baseCamera) {
    const auto camera = GetWorldMapCamera();
    if (camera) {
        ui::PostEffectFeature::AddToSceneOverlay(camera);
        CameraData::Of(camera)->SetRendersPostProcessing(true);
    }
    // No base camera means no stack, and the map camera is then only prepared. The search keeps a
    // repeated call with the same base from stacking it twice.
    auto* stack = baseCamera ? CameraData::Of(baseCamera)->Stack() : nullptr;
    if (stack && camera && std::ranges::find(*stack, camera) == stack->end()) stack->push_back(camera);
}

Ptr<Camera> WorldMapSceneViewController::GetWorldMapCamera() const { return _model->WorldMapCamera; }

Ptr<world::WorldMapCameraController> WorldMapSceneViewController::GetWorldMapCameraController() const {
    const auto camera = GetWorldMapCamera();
    return camera ? camera->GetComponent<world::WorldMapCameraController>() : nullptr;
}

void WorldMapSceneViewController::SetFreeCamera() {
    if (const auto controller = GetWorldMapCameraController()) controller->FreeCamera();
}
void WorldMapSceneViewController::SetLockCamera() {
    if (const auto controller = GetWorldMapCameraController()) controller->LockCamera();
}

Vector3 WorldMapSceneViewController::GetLighthousePosition() const {
    return _model->Lighthouse ? _model->Lighthouse->GetTransform()->Position() : Vector3::Zero;
}

// Looks through the landmarks present at the time of the call; if two share a key, the first one
// found counts.
static Vector3 PositionOfLandmark(std::string_view assetKey) {
    for (const auto& landmark : FindAll<world::LandmarkController>()) {
        if (landmark->AssetKey().Value == assetKey) return landmark->GetTransform()->Position();
    }
    return Vector3::Zero;
}
Vector3 WorldMapSceneViewController::GetStrandedShipPosition() const {
    return PositionOfLandmark("tutorial_StrandedShip");
}
Vector3 WorldMapSceneViewController::GetTutorialSmokePosition() const {
    return PositionOfLandmark("tutorial_Smoke");
}

Ptr<world::LandmarkController> WorldMapSceneViewController::GetTutorialNearFreeClueLandmark(
    const Vector3& basePos) const {
    auto landmarks = FindAll<world::LandmarkController>();
    // True from the validator means that clouds cover the spot, so what remains is in view.
    std::erase_if(landmarks, [&](const auto& landmark) {
        return _cloudValidator->IsValidCloudView(landmark->GetTransform()->Position());
    });
    // Distances of 5, 3 and 9 pick the second, and a tie goes to the earlier one. An empty list
    // gives end(), which mustn't be dereferenced.
    const auto nearest = std::ranges::min_element(landmarks, {}, [&](const auto& landmark) {
        return (landmark->GetTransform()->Position() - basePos).Magnitude();
    });
    return nearest != landmarks.end() ? *nearest : nullptr;
}

// Its pictures

Ref<Texture> WorldMapCaptureController::GetCaptureTexture2D(const Vector3& target,
                                                            world::CaptureType captureType) {
    // Null both before a map has registered and when its camera is missing. Passing itself gives
    // the camera controller a place to leave textures, which stay until they are disposed
    // together.
    const auto camera = _viewController ? _viewController->GetWorldMapCameraController() : nullptr;
    return camera ? camera->GetCaptureTexture2D(target, *this, captureType) : nullptr;
}

}  // namespace game::screens
