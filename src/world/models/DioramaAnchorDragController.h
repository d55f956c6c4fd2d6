#pragma once

#include <functional>

#include "framework/settings/GameEnums.h"
#include "platform/event/PointerEvent.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class BoxCollider;
}

namespace game::world {

// The flat area below a place of a diorama. It tells when something that is dragged comes over the place.
class DioramaAnchorDragController final : public Component,
                                          public IPointerEnterHandler,
                                          public IPointerExitHandler {
public:
    void SetBounds(DioramaPlacementType type, bool expand);  // as what may stand there needs it

    Ptr<BoxCollider> Collider;
    std::function<void()> OnEnter, OnExit;

    void OnPointerEnter(PointerEvent&) override {
        if (OnEnter) OnEnter();
    }
    void OnPointerExit(PointerEvent&) override {
        if (OnExit) OnExit();
    }

private:
    Serialized<Vector3> _expandDeltaSize{"expandDeltaSize", Vector3{1, 0, 1}};
};

}  // namespace game::world
