/*
 * Changes the layers in a tree of objects and hands back the old ones, so that the caller can undo
 * the change with Restore.
 */
#include "world/movement/LayerUtility.h"

namespace game::world {

void LayerState::Restore() const {
    for (const auto& [object, layer] : Layers) {
        if (object) object->SetLayer(layer);
    }
}

LayerState LayerUtility::SetLayer(const Ptr<SceneObject>& object, int layer) {
    LayerState state;
    if (!object) return state;
    object->Each([&](SceneObject& each) {
        state.Layers.emplace_back(&each, each.Layer());
        each.SetLayer(layer);
    });
    return state;
}

LayerState LayerUtility::SetLayerForChildren(const Ptr<SceneObject>& object, int layer) {
    if (!object) return {};
    const int own = object->Layer();
    LayerState state = SetLayer(object, layer);
    object->SetLayer(own);
    // Relies on Each visiting the object itself first: that entry goes, so Restore won't touch the
    // object.
    state.Layers.erase(state.Layers.begin());
    return state;
}

}  // namespace game::world
