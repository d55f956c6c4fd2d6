/*
 * Brings up the title in a fixed order: base scene, fonts, sound, end of the splash, cameras,
 * page. The slow loading runs while the splash is still up, and the title page is pushed last,
 * when what it draws and plays with is ready. The observer's markers split the time between these
 * steps.
 */
#include "scenes/title/Title.h"

#include "assets/font/FontController.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/LifeComponents.h"
#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "scenes/base/DefaultCameraRemover.h"
#include "scenes/bindings/TitleInstallers.h"
#include "scenes/transitions/SceneTransitions.h"
#include "screens/title/TitleScreen.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/PageNavigationController.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::scenes {

static const SceneType<Title> s_title;

std::vector<Ref<IInstaller>> Title::Installers() { return {New<TitleInstaller>()}; }

Task<> Title::StartScene() {
    CodeBlockObserver observer("6-Title");
    co_await GameSceneBase::StartScene();
    observer.AddMarker("6-1 StartScene");
    co_await _fontLoader->LoadFontsAsync(GetCancellationToken());
    observer.AddMarker("6-2 LoadFontsAsync");
    co_await InitializeSound();
    observer.AddMarker("6-4 InitializeSound");
    // Looked at once per update. A splash that ended during the loading costs no further wait, and
    // the token ends the wait if the scene goes away first.
    co_await wait::Until([this] { return _splashWaiter->IsFinishSplash(); }, LoopTiming::Update,
                         GetCancellationToken());
    observer.AddMarker("6-5 WaitFinishSplash");
    _fontController->Reset();
    observer.AddMarker("6-6 Reset");
    _defaultCameraRemover->RemoveCamera();
    AwakeInactive::ActiveAll();
    _uiCameraProvider->OverlayOnCamera(_sceneCamera);
    co_await PageNavigationController()->Push(_titleViewControllerFactory->Create(), true);
}

// The first sound of all takes its time; nobody hears this one.
Task<> Title::InitializeSound() {
    const auto settings = GameSettings()->GetGameSettingControl()->GameSettingData.GameSettingContent;
    // Init comes before the volume is read below, so that the value kept is the player's own
    // setting.
    _audioInitializer->Init(settings.BgmVolume, settings.SeVolume, settings.VoiceVolume);
    const float volume = _audioVolumeControl->SeVolume();
    _audioVolumeControl->SetSeVolume(0);
    const auto sound = co_await _sePlayer->PlaySe(ui::SystemSeCue::sys_tap_01);
    // The sound is let go while the volume is still 0. The other way round, what is left of it
    // could be heard.
    sound->Dispose();
    _audioVolumeControl->SetSeVolume(volume);
}

Task<> Title::DestroyScene(DestroySceneType type) {
    co_await GameSceneBase::DestroyScene(type);
    // Comes after the base has taken the scene down, so that its teardown doesn't meet singletons
    // that are already reset.
    SingletonHelper::CallEvent_DestroyAndReset("ExitTitle");
}

Task<Ptr<ISceneTransition>> Title::CreateTitleTransition() {
    return CreateTransition(DescribedType<MaskTransition>());
}

}  // namespace game::scenes
