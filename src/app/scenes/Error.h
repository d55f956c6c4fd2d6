#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/task/Task.h"

namespace game::app {

// Where a restart leads after a failure. It waits for its end and asks for an ordinary one.
class Error final : public Component {
protected:
    void OnStarted() override;

private:
    Task<> RebootAgain();
};

}  // namespace game::app
