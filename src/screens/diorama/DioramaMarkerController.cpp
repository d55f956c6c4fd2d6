/*
 * Puts markers on the places of a diorama, colours them and takes them away again. Setup loads one
 * template for each marker type and publishes them together, and until then requests to show a
 * marker are ignored. Both Show methods go through Create, which enters the marker's animator in
 * _markers under the order of its place; ChangeColor and DeleteAllMarker work from that map alone.
 */
#include "screens/diorama/DioramaMarkerController.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace game::screens {

static const ComponentType<DioramaMarkerController> s_dioramaMarkerController;

Task<> DioramaMarkerController::Setup(Vector3 offset) {
    _offset = offset;
    // The array is shared with the loads, so it lives as long as any of them still writes to it.
    // It reaches _markerResourcesRC only when all have ended, and Create never sees a half-filled
    // set.
    const auto templates = std::make_shared<std::array<Template, c_types>>();
    std::vector<Task<>> loads;
    for (int type = 0; type < c_types; ++type) loads.push_back(Load(static_cast<Type>(type), templates));
    co_await wait::All(std::move(loads));
    _markerResourcesRC = std::move(*templates);
}

Task<> DioramaMarkerController::Load(Type type, std::shared_ptr<std::array<Template, c_types>> templates) {
    // Indexed by Type, so the names must keep the order of the enum: LeaderChange is 0,
    // NormalSelect is 3.
    constexpr const char* c_names[] = {
        EffectNames::Training_LeaderChangeMarkerId, EffectNames::Training_NormalChangeMarkerId,
        EffectNames::Training_LeaderSelectMarkerId, EffectNames::Training_NormalSelectMarkerId};
    (*templates)[type] = co_await assets::ResourceLoader::GetAsset<SceneObject>(
        std::string(EffectNames::Training_DioramaEffectsResourcePath) + c_names[type],
        GetCancellationToken());
}

void DioramaMarkerController::Create(int order, const Ptr<Transform>& target, Type type,
                                     std::optional<Vector3> scale) {
    const auto& original = _markerResourcesRC[type];
    // A place that has a marker keeps it, even when another type is asked for; DeleteAllMarker has
    // to come first to change it.
    if (!original || !target || _markers.contains(order)) return;
    const auto marker = original->Instantiate(target->GetSceneObject());
    // The marker is a child of its place, so these values are relative to it: it follows the place
    // and stands off by _offset.
    marker->GetTransform()->SetLocalPosition(_offset);
    marker->GetTransform()->SetLocalRotation(Quaternion::Identity);
    marker->GetTransform()->SetLocalScale(scale.value_or(Vector3::One));
    _markers[order] = marker->GetOrAddComponent<Animator>();
}

void DioramaMarkerController::ShowChangeMarkers(const std::vector<Model>& targets, bool existsLeader,
                                                std::optional<Vector3> scale) {
    for (const auto& target : targets) {
        // Place 0 is the leader's, but only when there is a leader. With orders 0, 1 and 2 and
        // existsLeader false, all three get the normal marker.
        Create(target.Order, target.Node, existsLeader && target.Order == 0 ? LeaderChange : NormalChange,
               scale);
    }
}
void DioramaMarkerController::ShowSelectMarker(int order, const Ptr<Transform>& target, bool leader,
                                               std::optional<Vector3> scale) {
    Create(order, target, leader ? LeaderSelect : NormalSelect, scale);
}

void DioramaMarkerController::ChangeColor(int order, bool highlight) {
    const auto place = _markers.find(order);
    // An order without a marker is ignored, and so is one whose animator has gone.
    if (place == _markers.end() || !place->second) return;
    const auto& marker = place->second;
    marker->Play(highlight ? AnimationParam::AnimatorHash_DioramaMarkerSelect
                           : AnimationParam::AnimatorHash_DioramaMarkerDefault,
                 marker->LayerIndex("ColorLayer"));
}

void DioramaMarkerController::DeleteAllMarker() {
    // The map is emptied before the objects are destroyed, so every place can be marked anew at
    // once.
    for (const auto& [order, marker] : std::exchange(_markers, {})) {
        if (marker) Destroy(marker->GetSceneObject());
    }
}

void DioramaMarkerController::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    _markerResourcesRC = {};
}

}  // namespace game::screens
