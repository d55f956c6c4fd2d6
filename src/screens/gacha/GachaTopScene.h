#pragma once

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace platform {
class SceneObject;
}

namespace game::screens {

// Where the gachas' first screen puts things into its scene.
struct GachaScenaViewBinding {
    Ptr<SceneObject> BackGroundRoot;
};

}  // namespace game::screens
