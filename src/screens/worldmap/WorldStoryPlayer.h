#pragma once

#include "platform/container/Inject.h"
#include "screens/tutorial/TutorialStoryPlayer.h"

namespace game::ui {
struct IBgmPlayer;
struct ISystemSePlayer;
struct IUIBlur;
struct IUILayerRoot;
struct IUIPostProcessSourceLocker;
}  // namespace game::ui
namespace game::world {
struct IWorldActorPresenter;
struct IWorldCameraPresenter;
struct IWorldMapVisualizer;
}  // namespace game::world

namespace game::screens {

struct IInputBlocker;

// Plays a story over the map or a battle, which takes no input meanwhile. Without the story everything goes
// on at once. An interruption that fails ends the story, and the caller gets its failure.
class WorldStoryPlayer final : public Object, public Implements<IWorldStoryPlayer> {
public:
    Task<> PlayAsync(std::string scenarioId, StoryVariables variables, StoryInterruption interruptFunc,
                     bool isOverlay, CancellationToken cancellationToken) override;

private:
    Inject<IInputBlocker> _inputBlocker;
    Inject<data::IAccountGetter> _account;
    Inject<ui::IUILayerRoot> _layerRoot;
    Inject<world::IWorldActorPresenter> _actorPresenter;
    Inject<world::IWorldCameraPresenter> _cameraPresenter;
    Inject<world::IWorldMapVisualizer> _visualizer{Optional};
    Inject<ui::IUIBlur> _blur{Optional};
    Inject<ui::IUIPostProcessSourceLocker> _postProcessLocker{Optional};
    Inject<ui::IBgmPlayer> _bgmPlayer{Optional};
    Inject<ui::ISystemSePlayer> _sePlayer{Optional};
};

}  // namespace game::screens
