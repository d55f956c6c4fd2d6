#pragma once

#include "framework/settings/MotionParams.h"
#include "platform/scene/Component.h"

namespace game::world {

// Of the history's scene: the camera that draws a player's status into a texture.
class HistorySettings final : public Component {
public:
    CameraParam UserStatusUI_RTCameraParam;
};

}  // namespace game::world
