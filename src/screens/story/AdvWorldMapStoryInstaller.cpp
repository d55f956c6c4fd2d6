/*
 * Connects a story's presenters with the runner that drives them. Install first gives the
 * presenters what they need and then binds them to the runner's context by interface, so whoever
 * resolves one there gets it ready for use. It must run before the story starts.
 */
#include "screens/story/AdvWorldMapStoryInstaller.h"

#include "platform/template/Template.h"
#include "screens/story/ActorPresenter.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "screens/story/AdvWorldMessagePresenter.h"
#include "screens/story/ImagePresenter.h"
#include "screens/story/MenuPresenter.h"
#include "screens/story/MessageLogPresenter.h"
#include "screens/story/ScenePresenter.h"
#include "screens/story/ScreenEffectPresenter.h"
#include "screens/story/SelectionPresenter.h"
#include "screens/story/VideoPlayer.h"
#include "screens/story/VideoPresenter.h"
#include "screens/worldmap/StoryServices.h"
#include "script/story/StoryRunner.h"

namespace game::screens {

// Both prefabs carry this same component, so a change to its serialized fields concerns the two of
// them.
static const Template<AdvWorldMapStoryInstaller> s_story{"Prefabs/StoryTeller/3DStoryTeller"};
static const Template<AdvWorldMapStoryInstaller> s_overlay{"Prefabs/StoryTeller/3DStoryTeller_Overlay"};

void AdvWorldMapStoryInstaller::Install(Ptr<script::StoryRunner> runner, const Surroundings& surroundings) {
    const auto& assets = surroundings.assetSource;
    // Scene, images, screen effects and actors share this one time, so a change of pace reaches
    // them together.
    const auto time = runner->Time();
    _scenePresenter->Inject(assets, time, surroundings.worldCamera);
    _imagePresenter->Inject(assets, time);
    _screenEffectPresenter->Inject(time);
    _actorPresenter->Inject(assets, time);
    _videoPresenter->Inject(assets);
    _videoPresenter->Player()->SetSound(surroundings.jinglePlayer);
    _messagePresenter->Inject(runner);
    _messageLogPresenter->Inject(runner);
    // The menu works on the message window and the log, so it receives both directly; neither it
    // nor the log is bound below.
    _menuPresenter->Inject(runner, _messagePresenter, _messageLogPresenter);

    // No audio player is bound here. The message presenter looks for one in this context and plays
    // no voices if there is none.
    auto& context = runner->Context();
    context.Bind<script::IScenePresenter>(_scenePresenter);
    context.Bind<script::IImagePresenter>(_imagePresenter);
    context.Bind<script::IScreenEffectPresenter>(_screenEffectPresenter);
    context.Bind<script::IActorPresenter>(_actorPresenter);
    context.Bind<script::IVideoPresenter>(_videoPresenter);
    context.Bind<script::ISelectionPresenter>(_selectionPresenter);
    context.Bind<script::IMessagePresenter>(_messagePresenter);
    context.Bind<world::IRZEffectPresenter>(_rzEffectPresenter);
}

}  // namespace game::screens
