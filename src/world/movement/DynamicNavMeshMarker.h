#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"

namespace game::world {

// Stands on an object whose part in the navigation meshes may change while the game runs.
class DynamicNavMeshMarker final : public Component {
public:
    bool IsInvalid() const { return _isInvalid; }  // no longer part of them, for good
    void Invalidate() { _isInvalid = true; }

    bool IsInactive = false;  // no part of them for now

private:
    bool _isInvalid = false;
};

}  // namespace game::world
