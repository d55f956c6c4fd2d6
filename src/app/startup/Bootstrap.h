#pragma once

#include "framework/Platform.h"
#include "platform/camera/Camera.h"
#include "platform/scene/Component.h"
#include "platform/task/Task.h"
#include "platform/template/Serialized.h"

namespace game::app {

// Stands in the first scene: each time that one is loaded, the game boots.
class Bootstrap final : public Component {
public:
    static constexpr const char* SceneName = "Scenes/Bootstrap/Bootstrap";

protected:
    void OnStarted() override;

private:
    Task<> Boot();

    Serialized<Camera> _defaultCamera{"defaultCamera", Optional};
};

}  // namespace game::app
