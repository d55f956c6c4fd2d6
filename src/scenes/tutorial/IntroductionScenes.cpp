/*
 * Runs three cutscenes of the introduction: before the battle, after it, and on reaching the world
 * map. Each scene lets its base start, prepares cameras or transition, and plays a timeline. The
 * two battle scenes then exit with a note of where they came from, while the map scene opens the
 * global UI. The installers bind the timelines and cameras by id, which the scenes need before
 * they start.
 */
#include "scenes/tutorial/IntroductionScenes.h"

#include "battle/flow/BattleCameraController.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/animation/Timeline.h"
#include "platform/camera/Camera.h"
#include "platform/draw/Texture.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "scenes/base/EntryParams.h"
#include "scenes/transitions/SceneTransitions.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/widgets/TimelineHelper.h"
#include "usecases/battles/InGameResultInfos.h"
#include "world/map/IInitializeWaiter.h"

namespace game::scenes {

static const SceneType<IntroductionTutorial_BattleStart> s_battleStart;
static const SceneType<IntroductionTutorial_BattleEnd> s_battleEnd;
static const SceneType<IntroductionTutorial_WorldMapStart> s_worldMapStart;
static const Template<IntroductionTutorial_BattleStartInstaller> s_battleStartScene{
    "Scenes/InGame/IntroductionTutorial_BattleStart"};
static const Template<IntroductionTutorial_BattleEndInstaller> s_battleEndScene{
    "Scenes/InGame/IntroductionTutorial_BattleEnd"};
static const Template<IntroductionTutorial_WorldMapStartInstaller> s_worldMapStartScene{
    "Scenes/InGame/IntroductionTutorial_WorldMapStart"};

// Fills in the origin alone; BattleEnd adds its result to it afterwards.
static usecases::InGameSubSceneTransitionInfo EndOf(usecases::SceneFrom from) {
    usecases::InGameSubSceneTransitionInfo info;
    info.SceneFrom = from;
    return info;
}

Task<> IntroductionTutorial_BattleStart::StartScene() {
    co_await GameSceneBase::StartScene();
    // Without a main camera the setup is skipped, and the timeline plays all the same.
    if (const auto camera = Camera::Main()) {
        const auto size = camera->TargetSize();
        // The texture takes the size of the camera's target, with fractions cut off: 1080.5
        // becomes 1080.
        _cameraRT->Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        const auto data = CameraData::Of(_uiCamera);
        data->SetKind(CameraKind::Overlay);
        // An overlay camera draws as part of another camera's stack, so it is added to the main
        // one. A camera may have no stack, hence the check.
        if (auto* stack = CameraData::Of(camera)->Stack()) stack->push_back(_uiCamera);
    }
    co_await ui::TimelineHelper::PlayTimeline(_startDirector, GetCancellationToken());
    ExitForget(EndOf(usecases::SceneFrom::IntroductionTutorial_BattleStart));
}

Task<> IntroductionTutorial_BattleEnd::StartScene() {
    co_await GameSceneBase::StartScene();
    // The pointer form of any_cast gives null for an empty or different parameter and doesn't
    // throw, so the scene also starts without arguments and then leaves the battle camera alone.
    if (const auto* args = std::any_cast<IntroductionTutorial_BattleEndArgs>(&EntryParam());
        args && args->BattleCameraController)
        args->BattleCameraController->BattleCamera()->SetEnabled(false);
    // Not awaited, so StartScene is done while the timeline still plays. BattleStart does wait for
    // its own.
    Play().Forget();
}
Task<> IntroductionTutorial_BattleEnd::Play() {
    GameSceneManager::GetInstance()->RootInterface()->PauseRootScene().Forget();
    co_await ui::TimelineHelper::PlayTimeline(_endDirector, GetCancellationToken());
    auto end = EndOf(usecases::SceneFrom::IntroductionTutorial_BattleEnd);
    // The cover is started while this scene still stands and travels on in the result, so that
    // whoever takes over can end it. The right side is evaluated first, so the result info is made
    // once the transition has started.
    end.IntroductionTutorial_BattleEndResultInfo.emplace().Transition =
        co_await CreateAndStartTransition(DescribedType<MaskTransition>());
    ExitForget(std::move(end));
}

Task<> IntroductionTutorial_WorldMapStart::StartScene() {
    co_await GameSceneBase::StartScene();
    // The transition is taken off the scene and passed along, so that it isn't the current one
    // while Play waits for the map.
    Play(AbandonCurrentTransition()).Forget();  // it covers the map until there is one
}
Task<> IntroductionTutorial_WorldMapStart::Play(Ptr<ISceneTransition> transition) {
    while (!_initializeWaiter->IsFinishWorldMapNavMeshBuild)
        co_await wait::Yield(LoopTiming::Update, GetCancellationToken());
    // EndCurrentTransition works on the scene's current transition, so the one given up in
    // StartScene has to be put back first.
    SetCurrentTransition(transition);
    co_await EndCurrentTransition(true);

    {
        const auto wave = co_await _sePlayer->PlaySe(ui::SystemSeCue::tutorial_wave);
        // Runs when the block is left, also when the timeline is cancelled or throws, so the wave
        // doesn't sound on after it. There may be no sound to dispose of.
        const auto silence = OnRelease([wave] {
            if (wave) wave->Dispose();
        });
        co_await ui::TimelineHelper::PlayTimeline(_startDirector, GetCancellationToken());
    }
    // Held back until the timeline is over, so that what waits on this flag doesn't come up in the
    // middle of it.
    _initializeWaiter->IsWaitPostDungeonInfos = false;
    co_await _worldMapWireFrame->ToGlobalUI();
}

void IntroductionTutorial_BattleStartInstaller::InstallBindings() {
    // Has to exist before the binding below takes a pointer to it. It gets its size later, when
    // the scene starts.
    _cameraRT = New<RenderTexture>();
    Bind<Timeline>()
        .Instance(Ptr<Timeline>(_startDirector))
        .WithId("IntroductionTutorial_BattleStartDirector");
    Bind<Camera>().Instance(Ptr<Camera>(_uiCamera)).WithId("IntroductionTutorial_BattleStartUICamera");
    Bind<RenderTexture>()
        .Instance(Ptr<RenderTexture>(_cameraRT))
        .WithId("IntroductionTutorial_BattleStartCameraRT");
}
void IntroductionTutorial_BattleEndInstaller::InstallBindings() {
    // The id has to match the one that the scene asks for, since a Timeline is bound in each of
    // these installers.
    Bind<Timeline>().Instance(Ptr<Timeline>(_endDirector)).WithId("IntroductionTutorial_BattleEndDirector");
}
void IntroductionTutorial_WorldMapStartInstaller::InstallBindings() {
    Bind<Timeline>()
        .Instance(Ptr<Timeline>(_startDirector))
        .WithId("IntroductionTutorial_WorldMapStartDirector");
}

}  // namespace game::scenes
