#pragma once

#include <functional>

#include "framework/Platform.h"
#include "platform/event/PointerEvent.h"
#include "platform/scene/Component.h"

namespace game::world {

// Part of a sign that floats over the map. A tap belongs to it and not to what lies below; a drag that begins
// here moves the map. So the map's input tells them apart, and not the sign.
class MapTouchArea final : public Component, public IPointerClickHandler {
public:
    // Over a part of the screen, instead of its button, which would keep drags.
    static void PutOn(const Ptr<SceneObject>& part, std::function<void()> onTap);

    std::function<void()> OnTap;

    void OnPointerClick(PointerEvent&) override {}
};

}  // namespace game::world
