/*
 * Declares a scene that learns from its entry parameter whom to show and whom to call when it
 * ends.
 */
#pragma once

#include "scenes/base/PageSceneBase.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class WorldMapEnemyEventViewController;
}
namespace game::world {
class QuestDiscovererController;
}

namespace game::scenes {

// Lies over the map while somebody on it shows his quest.
class WorldMapEnemyEvent final : public PageSceneBase {
public:
    struct CustomEntryParam {
        Ptr<world::QuestDiscovererController> QuestDiscovererController;
        // May be empty: EndScene tests it, calls it if it is there, and only then leaves.
        std::function<void()> OnEndEvent;
    };

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    Task<> StartScene() override;

private:
    void EndScene();

    Inject<IFactory<screens::WorldMapEnemyEventViewController>> _viewFactory;
};

}  // namespace game::scenes
