#pragma once

namespace game::scenes {

// The game's engine scenes lie below "Scenes/": what stands in one is a template or file of its name. One
// without either is empty. Once for the run.
void InstallSceneFiles();

}  // namespace game::scenes
