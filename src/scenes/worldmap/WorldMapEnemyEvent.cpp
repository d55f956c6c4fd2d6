/*
 * Runs a page scene that pushes one view over the map and leaves when that view calls back.
 * StartScene and EndScene both read the entry parameter, which carries what the view shows and
 * what is to be called at the end.
 */
#include "scenes/worldmap/WorldMapEnemyEvent.h"

#include "platform/container/Factory.h"
#include "scenes/bindings/SeaInstallers.h"
#include "screens/worldmap/EnemyEvent.h"
#include "ui/viewkit/PageNavigationController.h"

namespace game::scenes {

static const SceneType<WorldMapEnemyEvent> s_worldMapEnemyEvent;

std::vector<Ref<IInstaller>> WorldMapEnemyEvent::Installers() { return {New<WorldMapEnemyEventInstaller>()}; }

Task<> WorldMapEnemyEvent::StartScene() {
    co_await PageSceneBase::StartScene();
    const auto* entry = std::any_cast<CustomEntryParam>(&EntryParam());
    if (!entry) co_return EndScene();
    // The view may call this after the scene has gone, so the pointer is tested first.
    const auto end = [self = Ptr<WorldMapEnemyEvent>(this)] {
        if (self) self->EndScene();
    };
    co_await PageNavigationController()->Push(_viewFactory->Create({{end, entry->QuestDiscovererController}}),
                                              true);
}

void WorldMapEnemyEvent::EndScene() {
    const auto* entry = std::any_cast<CustomEntryParam>(&EntryParam());
    if (entry && entry->OnEndEvent) entry->OnEndEvent();
    ExitForget();
}

}  // namespace game::scenes
