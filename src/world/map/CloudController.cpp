/*
 * Runs two separate states of a cell: whether it is covered, with its collider, obstacle and
 * navigation marker, and whether it has a borrowed model. Valid and Invalid change the first, Show
 * and Hide the second; a model can be shown only on a covered cell, but opening the cell doesn't
 * take it away.
 */
#include "world/map/CloudController.h"

#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/effects/EffectManager.h"
#include "world/movement/NavMeshManager.h"

namespace game::world {

static const Template<CloudController> s_cloudColliderTemplate{"Prefabs/World/CloudCollider"};

// ---- The model

void CloudController::Show() {
    if (_isShow || !_isValid || !CreateModelEvent) return;
    _model = CreateModelEvent(this);
    _isShow = true;
}

Task<> CloudController::Hide(bool isAnim) {
    if (_isShow) co_await HideInternal(isAnim);
}

Task<> CloudController::HideInternal(bool isAnim) {
    // With nobody to take the model back, it stays and the cell still counts as shown.
    if (!RemoveModelEvent) co_return;
    if (isAnim && _model) {
        co_await LoadHideCloudEffect();
        co_await PlayHideCloud();
        // During the waits above another Hide may have returned the model; going on would return
        // it twice.
        if (!_isShow) co_return;  // somebody else was quicker
    }
    // Both fields are cleared before the call, so that a Show from inside RemoveModelEvent isn't
    // undone afterwards.
    const auto model = std::exchange(_model, nullptr);
    _isShow = false;
    RemoveModelEvent(model);
}

Task<> CloudController::LoadHideCloudEffect() {
    const auto effects = ui::EffectManager::GetInstance();
    if (effects) co_await effects->PlayTarget(HideCloudEffectName, ui::EffectTarget(_model));
}

Task<> CloudController::PlayHideCloud() {
    const auto animator = _model ? _model->GetComponentInChildren<Animator>() : nullptr;
    if (!animator) co_return;
    constexpr auto c_end = AnimationParam::AnimatorHash_Discovery_Cloud_Hide;
    animator->Play(c_end);
    co_await GetAppTask().WaitUntil(
        [animator] { return ui::AnimationUtility::CheckAnimatorPlayEnd(animator, c_end); });
}

// ---- The cell

void CloudController::Valid() {
    // A new cell starts out covered, so Valid does nothing until Invalid has run once.
    if (_isValid) return;
    _isValid = true;
    ValidNavMesh();
    SetBlocking(true);
}

void CloudController::Invalid() {
    if (!_isValid) return;
    _isValid = false;
    InvalidNavMesh();
    SetBlocking(false);
}

void CloudController::SetBlocking(bool isBlocking) {
    if (_obstacle) _obstacle->SetEnabled(isBlocking);
    _collider->SetEnabled(isBlocking);
    // The layer changes along with the collider, since rays and sphere casts choose their targets
    // by layer.
    _collider->GetSceneObject()->SetLayer(isBlocking ? Layers::Navigation : Layers::IgnoreRaycast);
}

void CloudController::ValidNavMesh() {
    // Destroyed at once, so that the marker is already gone when the cache is cleared and the next
    // look finds the new state.
    DestroyNow(GetComponent<DynamicNavMeshMarker>());
    ForgetMarker();
}
void CloudController::InvalidNavMesh() {
    GetSceneObject()->GetOrAddComponent<DynamicNavMeshMarker>()->Invalidate();
    ForgetMarker();
}
// Whoever builds the meshes remembers whether there was one.
void CloudController::ForgetMarker() const {
    if (const auto meshes = NavMeshManager::GetInstance(false)) meshes->RemoveMarkerCache(_collider);
}

void CloudController::SetEnabledCollider(bool isEnabled) {
    if (!_collider) return;
    // Switching off works for open cells too. They need no change of layer, as Invalid has already
    // set it.
    if (!isEnabled) _collider->SetEnabled(false);
    if (!_isValid) return;
    _collider->SetEnabled(isEnabled);
    _collider->GetSceneObject()->SetLayer(isEnabled ? Layers::Navigation : Layers::IgnoreRaycast);
}

}  // namespace game::world
