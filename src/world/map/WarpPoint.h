#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/Transform.h"

namespace game::world {

struct IWarpPoint {
    virtual ~IWarpPoint() = default;
    virtual Vector3 GetPosition() const = 0;
};

// A place in the scene that ships can be put at.
class WarpPoint final : public Component, public Implements<IWarpPoint> {
public:
    Vector3 GetPosition() const override { return GetTransform()->Position(); }
};

}  // namespace game::world
