/*
 * Registers a builder that fills engine scenes named below "Scenes/" by instantiating their own
 * name, and declines other names by returning false.
 */
#include "scenes/base/SceneFiles.h"

#include "framework/Platform.h"
#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"

namespace game::scenes {

void InstallSceneFiles() {
    // A local static is initialised once, so repeated calls add no second builder.
    [[maybe_unused]] static const bool s_isInstalled = [] {
        EngineScene::AddBuilder([](const std::string& name, EngineScene&) {
            if (!name.starts_with("Scenes/")) return false;
            Instantiate(name);
            return true;
        });
        return true;
    }();
}

}  // namespace game::scenes
