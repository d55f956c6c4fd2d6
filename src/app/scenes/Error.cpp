/*
 * Waits until the reboot under way is over and then starts another; without an AppInterface it
 * does nothing.
 */
#include "app/scenes/Error.h"

#include "app/startup/AppInterface.h"
#include "platform/template/Template.h"

namespace game::app {

static const Template<Error> s_error{AppInterface::ERROR_SCENE_NAME};

void Error::OnStarted() { RebootAgain().Forget(); }

Task<> Error::RebootAgain() {
    const auto app = AppInterface::Instance();
    if (!app) co_return;
    co_await wait::While([app] { return app->IsRebooting(); });
    app->Reboot();
}

}  // namespace game::app
