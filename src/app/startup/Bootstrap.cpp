/*
 * Boots the game from a component in the first scene. When it starts, it has the container inject
 * the app interface, hands over the scene's camera and waits for the app to initialize; its scene
 * object is destroyed only after that succeeds.
 */
#include "app/startup/Bootstrap.h"

#include "app/startup/AppInterface.h"
#include "app/startup/GameProgram.h"
#include "framework/scenes/BaseSceneManager.h"
#include "platform/container/Container.h"
#include "platform/template/Template.h"
#include "scenes/base/DefaultCameraRemover.h"

namespace game::app {

static const Template<Bootstrap> s_bootstrap{Bootstrap::SceneName};

void Bootstrap::OnStarted() { Boot().Forget(); }

Task<> Bootstrap::Boot() {
    const auto app = AppInterface::GetInstance();
    const auto project = ApplicationContainer::Get();
    project->InjectNow(app);
    project->Resolve<scenes::DefaultCameraRemover>()->SetCamera(_defaultCamera);
    // Nothing that could tell the player of it is there yet.
    if (const auto failure = co_await wait::Outcome(app->AppInitialize())) {
        // A failure that isn't fatal ends the boot quietly, and this object stays in the scene.
        if (ExceptionHelper::IsFatalException(failure)) GameProgram::Fail(failure);
        co_return;
    }
    Destroy(GetSceneObject());
}

}  // namespace game::app
