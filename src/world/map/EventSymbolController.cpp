/*
 * Places an event's mark on the map and finds the spot for its label. SetInterface must come
 * before StartShowUI, which otherwise does nothing.
 */
#include "world/map/EventSymbolController.h"

#include "platform/camera/Renderer.h"
#include "world/map/IWorldMapDungeonUIPresenter.h"

namespace game::world {

void EventSymbolController::Initialize(std::string id, const Vector3& centerPosition) {
    _id = std::move(id);
    GetTransform()->SetPosition(centerPosition);
}
void EventSymbolController::SetInterface(Ptr<IWorldMapDungeonUIPresenter> dungeonUIPresenter) {
    _dungeonUIPresenter = std::move(dungeonUIPresenter);
}
void EventSymbolController::StartShowUI() {
    if (_dungeonUIPresenter) _dungeonUIPresenter->StartShow();
}

Vector3 EventSymbolController::UiLocatorPosition() const {
    if (_uiLocator) return _uiLocator->Position();
    const auto place = CenterPosition();
    const auto model = GetSceneObject()->GetComponentInChildren<Renderer>();
    // With bounds that end at y 3 and a height of 1.3, the label goes to y 4.3, over the mark's
    // own x and z. Without a renderer no height is added.
    return model ? Vector3{place.x, model->WorldBounds().Max().y + _uiLocatorHeight, place.z} : place;
}

}  // namespace game::world
