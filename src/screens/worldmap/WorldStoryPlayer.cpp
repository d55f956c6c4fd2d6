/*
 * Plays one story from loading to fade-out as a single coroutine. PlayAsync loads the scenario
 * with those it leads to, fills the story's memory, blocks input, creates the stage, binds the
 * services that the script may call and then runs the script. What has to be undone hangs on local
 * objects, so it is undone when the coroutine is left, be it by return, failure or cancellation.
 * The caller's own interruption runs beside the story and can end it through a linked cancellation
 * token.
 */
#include "screens/worldmap/WorldStoryPlayer.h"

#include "assets/loader/ResourceLoader.h"
#include "data/user/PlayerGetters.h"
#include "framework/async/AsyncFlow.h"
#include "framework/scenes/BackButton.h"
#include "platform/content/Asset.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "screens/story/AdvWorldMapStoryInstaller.h"
#include "screens/story/MenuPresenter.h"
#include "screens/worldmap/StoryServices.h"
#include "screens/worldmap/WorldMapInputBlocker.h"
#include "script/story/StoryMotions.h"
#include "script/story/StoryRunner.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/effects/PostEffectControllers.h"
#include "ui/effects/UIBlur.h"
#include "ui/viewkit/RZUICanvas.h"
#include "ui/widgets/Widget.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::screens {

constexpr const char* c_story = "Prefabs/StoryTeller/3DStoryTeller";
constexpr const char* c_overlay = "Prefabs/StoryTeller/3DStoryTeller_Overlay";

namespace {

// What the caller wants to happen in the middle of a story.
struct Interruption final : Object, Implements<world::IInterruptFuncPresenter> {
    Interruption(StoryInterruption function, const CancellationToken& token)
        : function(std::move(function)), end(CancellationTokenSource::Linked(token, {})) {}

    void Interrupt(std::function<void()> onClose) override { AsyncFlow::Run(Run(this, std::move(onClose))); }
    // Static, with a handle to the object, because the object may be gone once the function has
    // finished; hence the check after the wait. onClose runs after a success even then. After a
    // failure it does not run, and the story is cancelled instead.
    static Task<> Run(Ptr<Interruption> self, std::function<void()> onClose) {
        const auto failure = co_await wait::Outcome(AsyncFlow::Call(self->function));
        if (!failure) co_return onClose();
        if (!self) co_return;
        // Stored before the cancellation, which may wake PlayAsync at once; it must find the real
        // cause there.
        self->failure = failure;
        self->end.Cancel();
    }

    const StoryInterruption function;
    const CancellationTokenSource end;  // of the story
    std::exception_ptr failure;
};

// With all scenarios that it leads to. False when there is no such scenario.
Task<bool> LoadScenario(Ref<script::StoryRunner> runner, std::string id, CancellationToken token) {
    // This also ends circles. If a leads to b and b back to a, a was added before its sources were
    // followed, so the second visit returns here.
    if (runner->Story().HasScenario(id)) co_return true;
    const auto asset = co_await assets::ResourceLoader::GetAsset<TextAsset>(id, token, true);
    token.ThrowIfCancellationRequested();
    if (!asset) co_return false;
    const auto text = asset->GetOriginal(assets::HolderCollectionType::NoCollection);
    const auto sources = runner->Story().AddScenario(id, text->Text()).Sources();
    // The result is dropped on purpose of the return value below: a linked scenario that is
    // missing does not make this one count as missing.
    for (const auto& source : sources) co_await LoadScenario(runner, source, token);
    co_return true;
}

// It takes no touches any more, and holds up nobody.
Task<> FadeAway(Ptr<SceneObject> stage, ui::UIRootHolderRef layer) {
    // The layer is not used in the body, but as a parameter of the coroutine it is held until the
    // fade is over, so the stage does not lose its parent's holder halfway.
    constexpr float seconds = .12f;
    if (!stage) co_return;
    const auto group = stage->GetOrAddComponent<CanvasGroup>();
    group->SetBlocksTouches(false);
    co_await stage->GetOrAddComponent<script::Tweener>()->Tween(
        "alpha", group->Alpha(), 0.f, seconds, [group](float alpha) { group->SetAlpha(alpha); });
    // The stage may have been destroyed by others during the fade, so it is checked again.
    if (stage) Destroy(stage);
}

}  // namespace

Task<> WorldStoryPlayer::PlayAsync(std::string scenarioId, StoryVariables variables,
                                   StoryInterruption interruptFunc, bool isOverlay,
                                   CancellationToken cancellationToken) {
    const auto runner = New<script::StoryRunner>();
    const auto assets = New<AdvResourcesAssetSource>();
    // Loading comes before input is blocked and before anything is put on screen, so a missing
    // story leaves nothing to undo.
    if (!co_await LoadStory(runner, assets, scenarioId, cancellationToken)) {
        Log::Warning("シナリオが存在しませんでした。¥nシナリオを再生せずに進行します。");
        co_return;
    }
    auto& memory = runner->Story().Memory;
    memory.Set(TutorialStoryKeyword::UserName, _account->GetUserAccount().UserName);
    for (const auto& [name, value] : variables) memory.Set(name, value);

    // Locals go in reverse order of their declaration: the fade starts first, then the back button
    // is given free, and this block goes last.
    const auto inputBlock = _inputBlocker->Block();
    const BackButtonHold backButton;                         // it would close what lies behind
    const auto layer = _layerRoot->RequestPostCanvasRoot();  // plans lie there, too; results above them
    // Without a system canvas an overlay story falls back to the ordinary layer.
    const auto parent = isOverlay && _systemCanvas ? _systemCanvas->GetSceneObject() : layer->Root();
    const auto stage = co_await ui::CreateWidget<AdvWorldMapStoryInstaller>(isOverlay ? c_overlay : c_story,
                                                                            parent, cancellationToken);
    if (!stage) co_return;
    // Set up as soon as there is a stage, so that each later way out, an exception included,
    // starts the fade. The lambda keeps the layer beyond this method.
    const auto end =
        OnRelease([story = stage->GetSceneObject(), layer] { AsyncFlow::Run(FadeAway(story, layer)); });

    const auto interruption = New<Interruption>(std::move(interruptFunc), cancellationToken);
    const auto audioPlayer = New<StoryAudioPlayer>(_bgmPlayer, _sePlayer);
    const auto postEffectPlayer = New<AdvUIPostEffectPlayer>(_blur, _postProcessLocker);
    stage->Install(runner, {assets, _cameraPresenter, _jinglePlayer});
    // The menu gets a handle that can run empty, as its callback may come after the player is
    // gone.
    stage->Menu()->SetVolumes(_volumes, [self = Ptr<WorldStoryPlayer>(this)] {
        if (self) self->KeepVolumes();
    });
    auto& context = runner->Context();
    context.Bind<script::IAudioPlayer>(audioPlayer);
    context.Bind<world::IUIPostEffectPlayer>(postEffectPlayer);
    context.Bind<world::IInterruptFuncPresenter>(interruption);
    context.Bind<world::IWorldActorPresenter>(_actorPresenter);
    context.Bind<world::IWorldCameraPresenter>(_cameraPresenter);
    context.Bind<world::IWorldMapVisualizer>(_visualizer);
    context.SetUndo("camera", [camera = Ptr<world::IWorldCameraPresenter>(_cameraPresenter)] {
        if (camera) camera->FocusToDefault(nullptr, EasingType::EaseInOutQuad);
    });

    const auto failure = co_await wait::Outcome(runner->Run(scenarioId, interruption->end.Token()));
    // A failed interruption shows up in the runner as a mere cancellation, so its stored failure
    // takes precedence. Any other failure, such as the caller's own cancellation, is passed on as
    // it is.
    if (failure) std::rethrow_exception(interruption->failure ? interruption->failure : failure);
}

// A scenario that can't be read counts as missing.
Task<bool> WorldStoryPlayer::LoadStory(Ref<script::StoryRunner> runner, Ref<AdvResourcesAssetSource> assets,
                                       std::string scenarioId, CancellationToken token) {
    // The task is kept in a variable because its result is read later, after the wait has turned a
    // possible exception into a value.
    const auto loading = LoadScenario(runner, scenarioId, token);
    const auto failure = co_await wait::Outcome(wait::WithoutResult(loading));
    // Must come before the failure is judged; otherwise a cancelled load would be logged as
    // unreadable and taken for a missing story.
    token.ThrowIfCancellationRequested();
    if (failure) Log::Warning("A story can't be read: " + LogEntry{.exception = failure}.Text());
    if (failure || !loading.GetResult()) co_return false;
    // Outside the guarded wait above: a failure here reaches the caller of PlayAsync instead of
    // counting as a missing scenario.
    co_await assets->Load(runner->Story().Assets(), token);
    co_return true;
}

void WorldStoryPlayer::KeepVolumes() {
    if (_settings) _settings->UpdateGameSettingLocal();
}

}  // namespace game::screens
