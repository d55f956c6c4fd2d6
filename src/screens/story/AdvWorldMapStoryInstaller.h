/*
 * Declares the component that holds references to a story's presenters and wires them up in a
 * single Install call. What belongs to the world around the story comes in through Surroundings,
 * while the presenters themselves come from the serialized fields.
 */
#pragma once

#include "framework/Platform.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace game::script {
class StoryRunner;
}
namespace game::ui {
struct IJinglePlayer;
}
namespace game::world {
struct IWorldCameraPresenter;
}

namespace game::screens {

class ActorPresenter;
class AdvResourcesAssetSource;
class AdvWorldMessagePresenter;
class ImagePresenter;
class MenuPresenter;
class MessageLogPresenter;
class RZEffectPresenter;
class ScenePresenter;
class ScreenEffectPresenter;
class SelectionPresenter;
class VideoPresenter;

// A story's stage, on which all of its presenters stand.
class AdvWorldMapStoryInstaller final : public Component {
public:
    struct Surroundings {
        Ptr<AdvResourcesAssetSource> assetSource;
        // Only the scene presenter receives the camera.
        Ptr<world::IWorldCameraPresenter> worldCamera;
        // This becomes the sound of the video presenter's player.
        Ptr<ui::IJinglePlayer> jinglePlayer;
    };
    void Install(Ptr<script::StoryRunner> runner, const Surroundings& surroundings);
    // The menu isn't bound in the runner's context, so this is the way to reach it.
    Ptr<MenuPresenter> Menu() const { return _menuPresenter; }

private:
    Serialized<ScenePresenter> _scenePresenter{"scenePresenter"};
    Serialized<ImagePresenter> _imagePresenter{"imagePresenter"};
    Serialized<ScreenEffectPresenter> _screenEffectPresenter{"screenEffectPresenter"};
    Serialized<AdvWorldMessagePresenter> _messagePresenter{"messagePresenter"};
    Serialized<ActorPresenter> _actorPresenter{"actorPresenter"};
    Serialized<VideoPresenter> _videoPresenter{"videoPresenter"};
    Serialized<SelectionPresenter> _selectionPresenter{"selectionPresenter"};
    Serialized<MessageLogPresenter> _messageLogPresenter{"messageLogPresenter"};
    Serialized<MenuPresenter> _menuPresenter{"menuPresenter"};
    // The key here is shorter than the member's name, so it can't be derived from it as with the
    // other fields.
    Serialized<RZEffectPresenter> _rzEffectPresenter{"effectPresenter"};
};

}  // namespace game::screens
