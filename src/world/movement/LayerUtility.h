#pragma once

#include <utility>
#include <vector>

#include "framework/Platform.h"
#include "platform/scene/SceneObject.h"

namespace game::world {

// The layers that objects had, in the order of the tree.
struct LayerState {
    std::vector<std::pair<Ptr<SceneObject>, int>> Layers;

    void Restore() const;  // of those that still live; as often as needed
};

// Moves a whole tree to another layer, or only what lies below the object.
struct LayerUtility {
    static LayerState SetLayer(const Ptr<SceneObject>& object, int layer);
    static LayerState SetLayerForChildren(const Ptr<SceneObject>& object, int layer);
};

}  // namespace game::world
