#pragma once

#include "framework/settings/MotionParams.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Serialized.h"

namespace game::world {

// Lies on the scene's object "WorldMapSettings".
class WorldMapSettings final : public platform::Component {
public:
    // How the player's diorama is photographed for the status panel.
    const CameraParam& UserStatusUI_RTCameraParam() const { return _userStatusUI_RTCameraParam; }

private:
    platform::Serialized<CameraParam> _userStatusUI_RTCameraParam{"UserStatusUI_RTCameraParam"};
};

}  // namespace game::world
