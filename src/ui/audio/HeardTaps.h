#pragma once

#include <cstdint>
#include <functional>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace platform {
class SceneObject;
}

namespace game::ui {

// Each tap that does something is heard: with a sound that its button brings or its handler plays, or else
// with the usual one.
class HeardTaps {
public:
    // Does what a tap on the widget is for.
    static void Follow(const Ptr<SceneObject>& widget, const std::function<void()>& action);

    static void NoteSound() { ++s_sounds; }  // a sound of the screens was asked for
    static int64_t Sounds() { return s_sounds; }

private:
    static int64_t s_sounds;
};

}  // namespace game::ui
