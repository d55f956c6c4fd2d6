#include "scenes/bindings/WorldMapViewInstallers.h"

#include "scenes/bindings/WorldAndUIBlockControl.h"
#include "screens/title/WorldMapInitializer.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/WorldMapPresenter.h"
#include "screens/worldmap/WorldMapViewController.h"

namespace game::scenes {

using namespace screens;

void WorldMapViewInstaller::InstallBindings() {
    BindWithInterfaces<WorldMapInitializer>().Single().IfNotBound();
    BindWithInterfaces<WorldMapPresenter, WorldMapViewController>().Single();
    BindInterfaces<TutorialStoryPlayer>().Single().IfNotBound();
    BindInterfaces<WorldAndUIBlockControl<WorldMapViewController>>().Cached();
}

}  // namespace game::scenes
