#include "screens/worldmap/WorldStoryPlayer.h"

#include "assets/loader/ResourceLoader.h"
#include "data/user/PlayerGetters.h"
#include "framework/async/AsyncFlow.h"
#include "platform/content/Asset.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "screens/worldmap/StoryServices.h"
#include "screens/worldmap/StoryWindow.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "script/story/StoryRunner.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/effects/PostEffectControllers.h"
#include "ui/effects/UIBlur.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<AdvWorldMessagePresenter> s_story{"Prefabs/StoryTeller/3DStoryTeller"};
static const Template<AdvWorldMessagePresenter> s_overlay{"Prefabs/StoryTeller/3DStoryTeller_Overlay"};
static const ComponentType<RZEffectPresenter> s_effectPresenter;

namespace {

// What the caller wants to happen in the middle of a story.
struct Interruption final : Object, Implements<world::IInterruptFuncPresenter> {
    Interruption(StoryInterruption function, const CancellationToken& token)
        : function(std::move(function)), end(CancellationTokenSource::Linked(token, {})) {}

    void Interrupt(std::function<void()> onClose) override { AsyncFlow::Run(Run(this, std::move(onClose))); }
    static Task<> Run(Ptr<Interruption> self, std::function<void()> onClose) {
        const auto failure = co_await wait::Outcome(AsyncFlow::Call(self->function));
        if (!failure) co_return onClose();
        if (!self) co_return;
        self->failure = failure;
        self->end.Cancel();
    }

    const StoryInterruption function;
    const CancellationTokenSource end;  // of the story
    std::exception_ptr failure;
};

Task<Ref<script::StoryRunner>> Load(std::string scenarioId, CancellationToken token) {
    const auto asset = co_await assets::ResourceLoader::GetAsset<TextAsset>(scenarioId, token, true);
    token.ThrowIfCancellationRequested();
    if (!asset) co_return nullptr;
    const auto runner = New<script::StoryRunner>();
    runner->Story().AddScenario(scenarioId,
                                asset->GetOriginal(assets::HolderCollectionType::NoCollection)->Text());
    co_return runner;
}

}  // namespace

Task<> WorldStoryPlayer::PlayAsync(std::string scenarioId, StoryVariables variables,
                                   StoryInterruption interruptFunc, bool isOverlay,
                                   CancellationToken cancellationToken) {
    const auto loading = Load(scenarioId, cancellationToken);
    const auto loadingFailure = co_await wait::Outcome(wait::WithoutResult(loading));
    cancellationToken.ThrowIfCancellationRequested();
    const auto runner = loadingFailure ? nullptr : loading.GetResult();
    if (!runner) {
        Log::Warning("シナリオが存在しませんでした。¥nシナリオを再生せずに進行します。");
        co_return;
    }
    auto& memory = runner->Story().Memory;
    memory.Set(TutorialStoryKeyword::UserName, _account->GetUserAccount().UserName);
    for (const auto& [name, value] : variables) memory.Set(name, value);

    const auto inputBlock = _inputBlocker->Block();
    const auto layer = _layerRoot->RequestPostCanvasRoot();  // plans and results lie there, too
    const auto window = co_await ui::CreateWidget<AdvWorldMessagePresenter>(
        (isOverlay ? s_overlay : s_story).Address(), layer->Root(), cancellationToken);
    if (!window) co_return;
    const auto story = window->GetSceneObject();
    const auto end = OnRelease([story] {
        if (story) Destroy(story);
    });

    const auto interruption = New<Interruption>(std::move(interruptFunc), cancellationToken);
    const auto audioPlayer = New<StoryAudioPlayer>(_bgmPlayer, _sePlayer);
    const auto postEffectPlayer = New<AdvUIPostEffectPlayer>(_blur, _postProcessLocker);
    const auto scenePresenter = New<RZScenePresenter>(_cameraPresenter);
    window->SetRunner(runner);
    auto& context = runner->Context();
    context.Bind<script::IMessagePresenter>(window);
    context.Bind<script::IAudioPlayer>(audioPlayer);
    context.Bind<script::IScenePresenter>(scenePresenter);
    context.Bind<world::IRZEffectPresenter>(story->GetComponentInChildren<RZEffectPresenter>(true));
    context.Bind<world::IUIPostEffectPlayer>(postEffectPlayer);
    context.Bind<world::IInterruptFuncPresenter>(interruption);
    context.Bind<world::IWorldActorPresenter>(_actorPresenter);
    context.Bind<world::IWorldCameraPresenter>(_cameraPresenter);
    context.Bind<world::IWorldMapVisualizer>(_visualizer);

    const auto failure = co_await wait::Outcome(runner->Run(scenarioId, interruption->end.Token()));
    if (!failure) co_return;
    // The player has the camera back, wherever the story left it.
    if (_cameraPresenter) _cameraPresenter->FocusToDefault(nullptr, EasingType::EaseInOutQuad);
    std::rethrow_exception(interruption->failure ? interruption->failure : failure);
}

}  // namespace game::screens
