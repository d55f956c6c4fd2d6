#include "battle/field/FieldObjectManager.h"

namespace game::battle {

bool FieldObjectManager::AddController(const std::string& id, const Ptr<FieldObjectController>& controller) {
    if (!_fieldObjectControllers.Add(id, controller)) return false;
    const auto onChange = [self = Ptr<FieldObjectManager>(this), controller] {
        if (self) self->OnUpdateDynamicNavMesh(controller);
        return static_cast<bool>(self);
    };
    controller->AddEventListener({world::EventSubscribeType::FieldObject_UpdateDynamicNavMesh, {}},
                                 world::EventListenerHelper::Func(onChange));
    OnUpdateController();
    if (controller->HasRealTimeNavMeshObject()) OnUpdateDynamicNavMesh(controller);
    return true;
}

Task<> FieldObjectManager::PostInitialize() {
    _searchServiceHelper.SetCacheOrigin(MapManager::GetInstance()->MapOrigin);
    co_return;
}

void FieldObjectManager::UpdateScene() {
    std::vector<std::string> gone;
    for (const auto& [id, controller] : _fieldObjectControllers) {
        if (!controller) gone.push_back(id);
    }
    for (const auto& id : gone) _fieldObjectControllers.Remove(id);
    if (!gone.empty()) OnUpdateController();
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->UpdateScene();
}

void FieldObjectManager::PostUpdateScene() {
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->PostUpdateScene();
    _searchServiceHelper.SetCacheValidity(!std::exchange(_isDirtyController, false));
}

void FieldObjectManager::LateUpdateScene() {
    for (const auto& [id, controller] : CachedEnumerateObject()) controller->LateUpdateScene();
}

CachedLinkedListEnumeratorGetter<FieldObjectManager::ControllerPair>
FieldObjectManager::CachedEnumerateObject(bool includeNull) const {
    return _fieldObjectControllers.CachedEnumerator(
        includeNull ? nullptr : +[](const ControllerPair& pair) { return static_cast<bool>(pair.second); });
}

void FieldObjectManager::GetObjectList(std::vector<Ptr<FieldObjectController>>& list,
                                       bool includeNull) const {
    for (const auto& [id, controller] : CachedEnumerateObject(includeNull)) list.push_back(controller);
}
void FieldObjectManager::GetTargetList(std::vector<Ptr<ITarget>>& list, TargetCandidateFlag,
                                       bool includeNull) const {
    for (const auto& [id, controller] : CachedEnumerateObject(includeNull)) list.push_back(controller);
}

}  // namespace game::battle
