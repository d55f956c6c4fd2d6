#pragma once

#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"

namespace game::ui {
struct IGlobalMenuInputInterrupter;
}
namespace game::world {
class WorldMapInputController;
}

namespace game::screens {

// Keeps the player's hands off the map and the global menu while anybody holds a handle.
struct IInputBlocker {
    virtual ~IInputBlocker() = default;
    [[nodiscard]] virtual AutoReleaseHandle Block() = 0;
};

class WorldMapInputBlocker final : public Object, public Implements<IInputBlocker> {
public:
    WorldMapInputBlocker();
    AutoReleaseHandle Block() override { return _provider->CreateAutoRelease(); }

    Inject<ui::IGlobalMenuInputInterrupter> GlobalMenuInputInterrupter;
    Inject<world::WorldMapInputController> WorldMapInputController;

private:
    std::shared_ptr<AutoReleaseProvider<>> _provider;
    AutoReleaseObjectBinder _interruptions;  // while it is blocked
};

}  // namespace game::screens
