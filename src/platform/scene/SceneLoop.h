#pragma once

#include <vector>

#include "platform/scene/Component.h"

namespace platform {

// Calls the components' hooks each frame, as steps of the frame loop. A hook that throws is logged and stops
// nothing.
class SceneLoop {
public:
    // Where in a frame it happens, for steps that belong before or after.
    static constexpr int c_updateOrder = 0;
    static constexpr int c_lateUpdateOrder = 1000;  // in PreLateUpdate, after the animators
    static constexpr int c_destroyOrder = 1000;     // in PostLateUpdateEnd, before drawing

    static void Install();  // once; the first scene object does it

    static void ApplicationPaused(bool paused);
    static void ApplicationFocused(bool focused);
    // Who ends the program begins with the first and finishes with the second. In between, what ends starts
    // nothing new.
    static void ApplicationQuit();
    static void ApplicationEnded();
    static bool IsQuitting();

private:
    friend class Component;
    friend class SceneObject;
    friend class EngineScene;
    friend void DestroyNow(const Ptr<Object>& object);

    static void KeepUntilFrameEnds(Ref<Object> ended);
    static void Enter(Component& component);
    static void Leave(Component& component);
    static void StartNew();
    static void Update();
    static void LateUpdate();
    static void DestroyDue();
};

}  // namespace platform
