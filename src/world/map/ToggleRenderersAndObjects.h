#pragma once

#include <vector>

#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class Renderer;
}

namespace game::world {

// Shows or hides what appears below its object later on, such as models that are still being loaded.
class ToggleRenderersAndObjects final : public platform::Component {
protected:
    void OnStarted() override { _previousObjectCount = Renderers().size(); }
    void OnUpdate() override;

private:
    std::vector<platform::Ptr<platform::Renderer>> Renderers() const;

    platform::Serialized<bool> _isVisible{"isVisible"};
    size_t _previousObjectCount = 0;
};

}  // namespace game::world
