#pragma once

#include "platform/container/Inject.h"
#include "screens/tutorial/TutorialStoryPlayer.h"

namespace game::script {
class StoryRunner;
}
namespace game::ui {
class RZUICanvas;
struct IAudioVolumeControl;
struct IBgmPlayer;
struct IJinglePlayer;
struct ISystemSePlayer;
struct IUIBlur;
struct IUILayerRoot;
struct IUIPostProcessSourceLocker;
}  // namespace game::ui
namespace game::usecases {
class GameSettingUseCase;
}
namespace game::world {
struct IWorldActorPresenter;
struct IWorldCameraPresenter;
struct IWorldMapVisualizer;
}  // namespace game::world

namespace game::screens {

class AdvResourcesAssetSource;
struct IInputBlocker;

// Plays a story over the map or a battle, which takes no input meanwhile. Without the story everything goes
// on at once. The player may skip it. An interruption that fails ends the story, and the caller gets its
// failure.
class WorldStoryPlayer final : public Object, public Implements<IWorldStoryPlayer> {
public:
    Task<> PlayAsync(std::string scenarioId, StoryVariables variables, StoryInterruption interruptFunc,
                     bool isOverlay, CancellationToken cancellationToken) override;

private:
    static Task<bool> LoadStory(Ref<script::StoryRunner> runner, Ref<AdvResourcesAssetSource> assets,
                                std::string scenarioId, CancellationToken token);
    void KeepVolumes();

    Inject<IInputBlocker> _inputBlocker;
    Inject<data::IAccountGetter> _account;
    Inject<ui::IUILayerRoot> _layerRoot;
    Inject<ui::RZUICanvas> _systemCanvas{"SystemCanvas", Optional};
    Inject<world::IWorldActorPresenter> _actorPresenter;
    Inject<world::IWorldCameraPresenter> _cameraPresenter;
    Inject<world::IWorldMapVisualizer> _visualizer{Optional};
    Inject<ui::IUIBlur> _blur{Optional};
    Inject<ui::IUIPostProcessSourceLocker> _postProcessLocker{Optional};
    Inject<ui::IBgmPlayer> _bgmPlayer{Optional};
    Inject<ui::ISystemSePlayer> _sePlayer{Optional};
    Inject<ui::IJinglePlayer> _jinglePlayer{Optional};
    Inject<ui::IAudioVolumeControl> _volumes{Optional};
    Inject<usecases::GameSettingUseCase> _settings{Optional};
};

}  // namespace game::screens
