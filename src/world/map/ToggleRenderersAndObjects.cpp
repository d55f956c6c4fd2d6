/*
 * Gives all the object's renderers the state of _isVisible whenever their number differs from the
 * last count; those present at the start keep their own state until then.
 */
#include "world/map/ToggleRenderersAndObjects.h"

#include "framework/Platform.h"
#include "platform/camera/Renderer.h"

namespace game::world {

std::vector<Ptr<Renderer>> ToggleRenderersAndObjects::Renderers() const {
    return GetSceneObject()->GetComponentsInChildren<Renderer>();
}

void ToggleRenderersAndObjects::OnUpdate() {
    const auto renderers = Renderers();
    if (renderers.size() == _previousObjectCount) return;
    _previousObjectCount = renderers.size();
    for (const auto& renderer : renderers) renderer->SetEnabled(_isVisible);
}

}  // namespace game::world
