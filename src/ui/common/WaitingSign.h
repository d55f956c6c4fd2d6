#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/scene/Component.h"
#include "platform/task/Task.h"

namespace game::ui {

class RZUICanvas;
struct IUILoading;

// Shows the loading sign once the player has waited for a moment because the server is silent, unless a
// screen shows it already. That holds for every request that isn't asked besides.
class WaitingSign final : public Component {
protected:
    void OnUpdate() override;

private:
    Task<> Show();
    bool IsShownElsewhere() const;

    Inject<IUILoading> _loading;
    Inject<RZUICanvas> _systemCanvas{"SystemCanvas"};
    float _waited = 0;  // seconds, for the answers that are missing now
    bool _isShown = false;
};

}  // namespace game::ui
